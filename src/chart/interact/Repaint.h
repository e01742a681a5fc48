// Repainting a part of the chart after its image has changed.
#pragma once

#include "chart/RBaseEnt.h"

// Takes logical units. A window that shows the chart in the place of its own is asked to paint.
void RepaintArea(const RBaseEnt &chart, RECT area);
