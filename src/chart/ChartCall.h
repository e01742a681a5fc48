// Keeps a chart in memory while one of its operations runs. A notification is a call into the host, which may
// destroy the chart before it returns: handle and window then go at once, the object itself when the
// outermost operation has left.
#pragma once

#include "chart/RBaseEnt.h"

class ChartCall {
public:
    explicit ChartCall(RBaseEnt &target) : chart(target) { ++chart.openCalls; }
    ~ChartCall()
    {
        if (--chart.openCalls == 0 && chart.destroyed)
            delete &chart;
    }
    ChartCall(const ChartCall &) = delete;
    ChartCall &operator=(const ChartCall &) = delete;

    // False after the host destroyed the chart: the operation must return without touching it further.
    bool Alive() const { return !chart.destroyed; }

    // Ends the chart. Its handle must be free already.
    void Destroy()
    {
        if (chart.destroyed)
            return;
        chart.destroyed = true;
        CloseDialogs(chart);
        if (chart.HasWindow())
            DestroyWindow(chart.Handle());
    }

private:
    RBaseEnt &chart;
};
