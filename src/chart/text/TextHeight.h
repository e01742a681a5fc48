// Sizes of texts, made from their height.
#pragma once

#include "chart/Rounding.h"
#include "chart/Shapes.h"

class RBaseEnt;

inline CharSize TextOfHeight(int height)
{
    return {height, Scaled(height, WidthPerHeight)};
}

// That of an image's texts before it was rounded, for limits that a growing image should cross only once.
double ExactTextHeight(const RBaseEnt &chart);
