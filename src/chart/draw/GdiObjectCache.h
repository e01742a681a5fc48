// The pens and brushes that one drawing step may use. Their number is bounded: a full table hands out the
// entry of the nearest colour instead of a new one.
#pragma once

#include "platform/gdi/Objects.h"

#include <vector>

struct GdiObjectCache {
    std::vector<Pen> Pens;
    std::vector<Brush> Brushes;
    std::vector<Brush> HatchBrushes;
};
