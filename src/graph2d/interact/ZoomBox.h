// The box that the user draws to see a part of the graph larger.
#pragma once

#include "graph2d/BaseGrph.h"

// Begins a box at a window point where that is possible; `keys` are the MK_ flags of the press.
void BeginZoomBox(BaseGrph &chart, int keys, POINT client);
