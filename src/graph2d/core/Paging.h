// What the positions of the scroll bars stand for while a chart shows some subsets or points at a time.
#pragma once

#include "graph2d/BaseGrph.h"

// The bar that turns pages of subsets, or moves the values of a zoomed chart.
inline int SubsetBar(const BaseGrph &chart)
{
    return chart.HorizontalBarMode ? SB_HORZ : SB_VERT;
}
// The bar that turns pages of points, or moves the X range of a zoomed SGraph.
inline int PointBar(const BaseGrph &chart)
{
    return chart.HorizontalBarMode ? SB_VERT : SB_HORZ;
}

// The pages hold the subsets that neither stay on all of them nor stand at the end of the first axis for
// comparison.
int CountMovingSubsets(BaseGrph &chart);

inline int LastPointPage(const BaseGrph &chart)
{
    return chart.PointCount - chart.WorkingPlotSet.PointsPerPage + 1;
}

// The page of points at a position of the bar. Both ends of the bar show complete pages.
int PageAtPosition(const BaseGrph &chart, int position);
