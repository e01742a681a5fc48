// The host's own figures and texts at places in the box.
#pragma once

#include "types/graph3d/BoxScene.h"

enum class FigureDepth { BehindData, BeforeData };

// Draws them when the host wants them at this depth.
void DrawGraphAnnotations3D(const BoxScene &scene, FigureDepth depth);
