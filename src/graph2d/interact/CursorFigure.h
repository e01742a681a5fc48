// What stands over the picture in inverted pixels: the data cursor, and the figure of a drag.
#pragma once

#include "graph2d/BaseGrph.h"

#include <functional>

// Draws on the window below those figures: they would leave traces where the pixels under them change.
void DrawBelowFigures(BaseGrph &chart, const std::function<void(DeviceContext &)> &draw);
