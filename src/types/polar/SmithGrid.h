#pragma once

#include "types/polar/PGraph.h"

// The rings of equal resistance and the arcs of equal reactance, all through one end of the disc.
void DrawSmithGrid(PGraph &chart, DeviceContext &dc);
