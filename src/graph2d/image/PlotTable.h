// What Graph and SGraph have in common in their tables of plotting methods.
#pragma once

#include "graph2d/BaseGrph.h"

// Lines and steps share PlotLine and differ only in the form passed. The free functions here have
// one signature, so that one kind of table entry fits them all.
inline void DrawLines(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotLine(call, LineForm::Joined);
}

inline void DrawSteps(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotLine(call, LineForm::Steps);
}

inline void DrawAreas(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotAreaRibbon(call);
}

inline void DrawPoints(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotPoints(call);
}

inline void DrawBars(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotBars(call);
}

inline void DrawHighLow(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotHighLow(call);
}

// Gives a bare true a readable name where it is passed.
constexpr bool ForComparison = true;
