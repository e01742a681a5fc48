// Lines of the host at values of an axis, across the floor or around the back walls, with their texts.
#pragma once

#include "types/graph3d/BoxScene.h"

void DrawLineAnnotations3D(const BoxScene &scene, DataCoordinate axis);
