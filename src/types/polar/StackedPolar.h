#pragma once

#include "types/polar/PGraph.h"

// The values of every angle, one behind the other from the middle outward, and the key of the subsets.
void DrawStackedPolar(PGraph &chart, DeviceContext &dc);
