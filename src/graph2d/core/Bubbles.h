#pragma once

#include "graph2d/Graph2DRecord.h"

// Radius of the largest bubble, in parts of the image's width.
inline float LargestBubble(const Graph2DRecord &chart)
{
    enum { Small = 0, Large = 2 };
    return chart.BubbleSize == Small ? 0.034f : chart.BubbleSize == Large ? 0.075f : 0.05f;
}
