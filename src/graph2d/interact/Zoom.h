// Zooming into a part of the axes, and back. There is one step back: to the view before the first zoom.
#pragma once

#include "graph2d/BaseGrph.h"

// The next ReinitializeCustoms shows the whole axes again, and the pages that were shown before.
void LeaveZoom(BaseGrph &chart);
