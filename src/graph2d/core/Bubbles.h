// Bubbles, which need more room at the ends of the scales than other methods.
#pragma once

#include "graph2d/BaseGrph.h"
#include "graph2d/core/SubsetRoles.h"

#include <span>

inline bool ShowsBubbles(const BaseGrph &chart)
{
    const std::span firstAxis(chart.ChosenPlotSet().AxisMethod.data(), 1);
    return chart.AllowMethod.Bubble && chart.ObjectType == QCSGRAPH &&
           AnyMethod(chart, firstAxis, [](PlotMethod method) { return method == PlotMethod::Bubble; });
}

// Radius of the largest bubble, in parts of the image's width.
inline float LargestBubble(const Graph2DRecord &chart)
{
    enum { Small = 0, Large = 2 };
    return chart.BubbleSize == Small ? 0.034f : chart.BubbleSize == Large ? 0.075f : 0.05f;
}
