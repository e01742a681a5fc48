// Whether the bottom and the top X axis change places in the image.
#pragma once

#include "graph2d/Graph2DRecord.h"

// Dates always stand below the graph, and the other axis above it.
inline bool XAxesSwapped(const Graph2DRecord &chart)
{
    return chart.XAxisPositionsSwapped && !chart.DateTimeMode;
}
