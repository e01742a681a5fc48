// The look that areas and stacked areas share.
#pragma once

#include "graph2d/plot/PlotCore.h"

#include <span>

COLORREF AreaOutlineColor(const BaseGrph &chart, const PlottedSubset &subset);

// Selects the hatch or the colour of a subset.
void SelectAreaFill(BaseGrph &chart, DeviceContext &dc, const PlottedSubset &subset);

// Draws a face behind each piece of a line, with the selected pen and brush.
void DrawFacesBehind(DeviceContext &dc, std::span<const POINT> line, POINT depth);

// Symbols in a contrasting colour inside the area, along its edge.
void DrawSymbolsBelow(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset,
                      std::span<const POINT> edge);
