// Pixels in another size.
#pragma once

#include "platform/gdi/Surface.h"

// A part of the source as it looks when it is stretched to a size. Only some of the result is asked for.
Surface Stretched(Surface &source, const RECT &part, POINT size, const RECT &wanted, bool isSmooth);
