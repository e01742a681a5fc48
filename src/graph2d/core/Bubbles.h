// Bubbles, which need more room at the ends of the scales than other methods.
#pragma once

#include "graph2d/BaseGrph.h"

#include <algorithm>

inline bool ShowsBubbles(const BaseGrph &chart)
{
    const auto isBubble = [](uint32_t stored) {
        return ReadSubsetMethod(stored).Method == PlotMethod::Bubble;
    };
    if (!chart.AllowMethod.Bubble || chart.ObjectType != QCSGRAPH)
        return false;
    return chart.SubsetMethods.IsEmpty()
               ? isBubble(uint32_t(chart.ChosenPlotSet().AxisMethod[0]))
               : std::any_of(chart.SubsetMethods.begin(), chart.SubsetMethods.end(), isBubble);
}

// Radius of the largest bubble, in parts of the image's width.
inline float LargestBubble(const Graph2DRecord &chart)
{
    enum { Small = 0, Large = 2 };
    return chart.BubbleSize == Small ? 0.034f : chart.BubbleSize == Large ? 0.075f : 0.05f;
}
