// Bitmaps for the rest of the layer: their pixels, shared with the contexts that have them selected.
#pragma once

#include "qcplatform.h"

#include <memory>

class Surface;

std::shared_ptr<Surface> FindBitmap(HBITMAP bitmap); // null for a dead handle
bool DeleteBitmap(HBITMAP bitmap);
