// Lines and polygons cut to a rectangle, with the same picture inside of it.
#pragma once

#include "qcplatform.h"

#include <span>
#include <vector>

// The pieces that lie inside, edges included.
std::vector<std::vector<POINT>> CutPolyline(std::span<const POINT> points, const RECT &box);
// What lies outside is moved onto the edges of the rectangle.
std::vector<POINT> CutPolygon(std::span<const POINT> corners, const RECT &box);
