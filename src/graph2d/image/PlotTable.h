// What Graph and SGraph have in common in their tables of plotting methods.
#pragma once

#include "graph2d/BaseGrph.h"

#include <algorithm>

// One polyline per subset is much faster, but cannot show gaps, point colours or hours that are left out.
inline void DrawLines(BaseGrph &chart, const PlotCall &call)
{
    constexpr double noGap = 1e30f;
    constexpr int mostPoints = 32000, mostWithWideLines = 1000;
    const auto isWide = [&chart](uint32_t subset) {
        const uint32_t type = chart.SubsetLineTypes[int(subset)];
        return type >= 5 && type != 12 && type != 13;
    };
    const bool plain = !chart.DailyWindowMode && chart.PointColors.IsEmpty() && !chart.HistogramMode &&
                       !chart.BreakLineAtNulls && chart.MaxXGap >= noGap;
    const NCUIntArray &subsets = chart.VisibleAxisSubsets[size_t(call.Position)];
    const int limit = std::any_of(subsets.begin(), subsets.end(), isWide) ? mostWithWideLines : mostPoints;
    if (plain && (call.Comparison || (!chart.TargetImageSize.Width && call.Points.GetSize() <= limit)))
        chart.PlotAreaRibbon(call);
    else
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

constexpr bool ForComparison = true;
