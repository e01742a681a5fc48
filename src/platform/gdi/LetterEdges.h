// Letters as polygons, for formats that cannot name them.
#pragma once

#include "platform/gdi/DeviceContext.h"

#include <cstdint>
#include <vector>

struct Typeface;

// Points from the letter's place on the base line, y downwards, with an em of this size. Areas that turn
// against each other cut holes. None for a blank.
std::vector<std::vector<RealPoint>> FindLetterEdges(const Typeface &face, uint32_t glyph, double size);
