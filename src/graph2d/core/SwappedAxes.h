// Whether the bottom and the top X axis change places in the image.
#pragma once

#include "graph2d/core/ShownScales.h"

// Dates always stand below the graph, and the other axis above it.
inline bool XAxesSwapped(const BaseGrph &chart)
{
    return chart.XAxisPositionsSwapped && !HasDates(chart);
}
