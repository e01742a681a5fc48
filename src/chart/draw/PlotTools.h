// The drawing tools of one plotting step.
#pragma once

#include "chart/RBaseEnt.h"

// Pens and brushes of one step, unless the image build holds them for many. The target gets its
// state back at the end.
class PlotTools {
public:
    PlotTools(RBaseEnt &target, DeviceContext &dc) : state(dc), chart(target)
    {
        if (!chart.SharedGdiCaches)
            chart.AllocGdiCaches();
        dc.SetBkMode(TRANSPARENT);
    }
    ~PlotTools()
    {
        if (!chart.SharedGdiCaches)
            chart.FreeGdiCaches();
    }

private:
    StateGuard state;
    RBaseEnt &chart;
};
