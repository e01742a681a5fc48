// Numbers and titles of the axes, around the box, and the angle at which it is seen.
#pragma once

#include "types/graph3d/BoxScene.h"

// Texts that would cover those of an axis before are left out.
void DrawBoxTexts(const BoxScene &scene);

// In the corner, when the host wants it.
void DrawAngle(const BoxScene &scene);
