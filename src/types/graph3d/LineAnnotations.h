// Lines of the host at values of an axis, across the floor or around the back walls, with their texts.
#pragma once

#include "types/graph3d/EdgeTexts.h"

void DrawLineAnnotations3D(const BoxScene &scene, DataCoordinate axis);

// Where their texts stand; the numbers of the axis make room.
std::vector<PlacedText> PlacesOfLineTexts(const BoxScene &scene, DataCoordinate axis);
int WidestLineText(const SGraph3D &chart, DataCoordinate axis);
