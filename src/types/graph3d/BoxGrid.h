// The box around the data: floor and back walls with the grid, and its edges.
#pragma once

#include "types/graph3d/BoxScene.h"

// The floor with X, the walls with Y, and the grid lines of the axis on them.
void DrawBoxGrid(const BoxScene &scene, DataCoordinate axis);

// All edges stand behind the data; the nearer ones are drawn again over them.
enum class BoxEdges { All, BeforeData };
void DrawBoxEdges(const BoxScene &scene, BoxEdges edges);
