// The numbers of polar and Smith grids.
#pragma once

#include "types/polar/PGraph.h"

// A number that the host may rewrite; `kind` as CustomGridNumberRec.Kind. Of a negated one, the host gets the
// text with its minus and the value without.
std::string GridLabel(PGraph &chart, double value, int decimals, int kind, bool offered,
                      bool negated = false);

// Writes a text at a place of the grid, on the graph's colour when it crosses lines.
void DrawGridLabel(PGraph &chart, DeviceContext &dc, POINT at, unsigned alignment, const std::string &text,
                   bool covers);
