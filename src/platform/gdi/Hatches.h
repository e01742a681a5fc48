// The lines of a hatch, for those who draw each one.
#pragma once

#include "platform/gdi/Objects.h"

#include <span>
#include <vector>

// Where the lines of one direction lie in a polygon, in pairs of ends. They go on in the areas beside it.
std::vector<POINT> HatchLines(std::span<const POINT> corners, Brush::HatchStyle direction, int distance);
