// The charts of the process by their handles, and the frame that every exported function with a chart handle
// shares.
#pragma once

#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"

#include <memory>
#include <utility>
#include <vector>

// The chart behind a handle; null for a number that is none.
RBaseEnt *FindChart(int handle);

// The handles of all charts.
std::vector<int> ChartHandles();

// A new chart of one of the five types with its defaults, not yet registered; null for another type or when
// the defaults fail.
std::unique_ptr<RBaseEnt> MakeChart(int objectType);

// Runs the body with the chart and returns its result as an int. An unknown handle is reported and gives the
// failure value; so does every exception, because none may leave an exported function.
template <typename Body> int withChart(int handle, int failure, Body &&body)
{
    RBaseEnt *chart = FindChart(handle);
    if (!chart) {
        Report(Diagnostic::InvalidHandle);
        return failure;
    }
    ChartCall call(*chart);
    try {
        return int(std::forward<Body>(body)(*chart));
    } catch (...) {
        return failure;
    }
}
