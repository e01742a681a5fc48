// Repainting a part of the chart after its image has changed, and drawing over it.
#pragma once

#include "chart/RBaseEnt.h"

#include <functional>

// Takes logical units. A window that shows the chart in the place of its own is asked to paint.
void RepaintArea(const RBaseEnt &chart, RECT area);

// Draws at once on the window that shows the chart; the next painting does not know of it.
void DrawOnWindow(const RBaseEnt &chart, const std::function<void(DeviceContext &)> &draw);

// Copies a part of the kept picture to the window, which the context must be of; pixels. False when none is
// kept.
bool RestorePicture(const RBaseEnt &chart, DeviceContext &window, const RECT &area);
