// The numbers of polar and Smith grids.
#pragma once

#include "chart/axes/GridNumber.h"
#include "types/polar/PGraph.h"

// A number that is written as it is; `kind` as CustomGridNumberRec.Kind. The host may rewrite it.
std::string GridLabel(PGraph &chart, double value, int decimals, int kind, bool offered);

// Writes a text at a place of the grid, on the graph's colour when it crosses lines.
void DrawGridLabel(PGraph &chart, DeviceContext &dc, POINT at, unsigned alignment, const std::string &text,
                   bool covers);
