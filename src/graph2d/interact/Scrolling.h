// Scrolls that the chart makes itself, in the ways of its scroll bars: the host is asked first.
#pragma once

#include "graph2d/BaseGrph.h"

// Shows a Graph from this point on (from 1).
void ScrollToPage(BaseGrph &chart, int page);

// Moves the X range of a zoomed SGraph: 0 to the low end of the axis, ZoomPositions to the high end.
void ScrollToPosition(BaseGrph &chart, int position);
