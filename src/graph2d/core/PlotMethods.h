// What a plotting method is. Legend, layout, ranges and drawing read it here; which function draws a method
// stands in the table of the chart type.
#pragma once

#include "graph2d/core/Methods.h"

// How the legend shows a subset.
enum class LegendSample { Box, Symbol, Stroke };

// The room that figures need between the first or last point and the end of a point axis.
enum class EndRoom { ForLines, ForBars, ForAreas };

// What new points change in an image that stays. Methods that depend on all points need a new image.
enum class PointUpdate { WholeImage, ItsPoints, WithSegmentBefore };

// Subsets that stand on one another; bars and areas of one band each have their own stack.
enum class StackKind { None, Bars, Areas };

struct MethodTraits {
    static constexpr int AllAlike = 0;

    PlotMethod Method;
    int Priority = 2; // the highest is drawn first, below everything else
    LegendSample Sample = LegendSample::Box;
    EndRoom Ends = EndRoom::ForLines;
    bool Hatched = false; // filled with the hatches of the subsets
    PointUpdate Update = PointUpdate::WholeImage;
    int Together = 1; // neighbouring subsets in one figure; AllAlike: as many as have the method
    StackKind Stack = StackKind::None; // see WithoutStacking
    bool Percent = false;              // stacks to 100 percent
};

const MethodTraits &TraitsOf(PlotMethod method);

// The same for a chart type: where a Graph stacks areas, an SGraph has sticks.
const MethodTraits &TraitsOf(PlotMethod method, int chartType);

inline bool IsStacked(PlotMethod method)
{
    return TraitsOf(method).Stack != StackKind::None;
}
inline bool IsPercent(PlotMethod method)
{
    return TraitsOf(method).Percent;
}

constexpr bool IsContour(PlotMethod method)
{
    return method == PlotMethod::ContourLines || method == PlotMethod::ContourColors;
}

// What a Graph without stacking draws.
inline PlotMethod WithoutStacking(PlotMethod method)
{
    const bool lies = method == PlotMethod::HorzBarStacked || method == PlotMethod::HorzBarStackedPercent;
    return !IsStacked(method) ? method : lies ? PlotMethod::HorzBar : PlotMethod::Line;
}

// A Graph without stacking does not even keep these.
constexpr bool NeedsStacking(PlotMethod method)
{
    return method >= PlotMethod::AreaStacked && method <= PlotMethod::BarStackedPercent;
}
