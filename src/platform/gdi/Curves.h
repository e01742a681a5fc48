// Ellipses as points, for outlines with dashes.
#pragma once

#include "qcplatform.h"

#include <vector>

// Pixels on the ellipse in a box, counter-clockwise from one ray to the other. The rays run from the middle
// of the box through the points; where both are the same, the curve is closed.
std::vector<POINT> &CurvePoints(const RECT &box, POINT start, POINT end, double pixelsPerStep = 4);
// The same all around a box with round corners: the quarters of an ellipse of this size.
std::vector<POINT> &RoundBoxPoints(const RECT &box, POINT corner, double pixelsPerStep = 4);
