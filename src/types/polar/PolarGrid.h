#pragma once

#include "types/polar/PGraph.h"

// The disc with lines and names of the angles and rings at the values of the radii. A stacked polar chart has
// a hole in the middle and its values once more on a scale below.
void DrawPolarGrid(PGraph &chart, DeviceContext &dc);
