// The charts of the process by their handles, and the frame that every exported function with a chart handle
// shares.
#pragma once

#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "platform/kernel/Turn.h"

#include <memory>
#include <utility>
#include <vector>

// Ends the chart that it owns: the window at once, the object when no operation runs on it any more.
struct EndChart {
    void operator()(RBaseEnt *chart) const { ChartCall(*chart).Destroy(); }
};
using ChartOwner = std::unique_ptr<RBaseEnt, EndChart>;

// The chart behind a handle; null for a number that is none.
RBaseEnt *FindChart(int handle);

// The handles of all charts.
std::vector<int> ChartHandles();

// A new chart of one of the five types with its defaults; null for another type or when the defaults fail.
ChartOwner MakeChart(int objectType);

// Gives a chart the data and settings of another one of its type; the caller reinitialises it.
void CopyChart(RBaseEnt &from, RBaseEnt &to);

// Where a chart is shown; without a parent it has no window.
struct ChartPlace {
    unsigned Style = 0;
    RECT Rect = {};
    HWND Parent = 0;
    int ControlId = 0;
};

// Gives the chart its window and its handle. 0 when there is no chart or the window cannot be made: the chart
// is gone then.
int RegisterChart(ChartOwner chart, const ChartPlace &place);

// Reinitialises a chart after all of its settings have changed, and draws it when it is wanted. Without
// memory for that it has its settings all the same, and the next paint tries again.
void Rebuild(RBaseEnt &chart, bool withImage);

// Has the window that shows the chart painted soon. What happens within a paint is in its picture already.
void ShowChange(RBaseEnt &chart);

// Runs the body with the chart and returns its result as an int. An unknown handle is reported and gives the
// failure value; so does every exception, because none may leave an exported function.
template <typename Body> int withChart(int handle, int failure, Body &&body)
try {
    const Turn turn;
    RBaseEnt *chart = FindChart(handle);
    if (!chart) {
        Report(Diagnostic::InvalidHandle);
        return failure;
    }
    ChartCall call(*chart);
    return int(std::forward<Body>(body)(*chart));
} catch (...) {
    return failure;
}
