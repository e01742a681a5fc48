// Letters as outlines, for pages that are larger than any surface.
#pragma once

#include "platform/gdi/Fonts.h"

#include <QPainterPath>

// All letters of a level text around its reference point.
QPainterPath PathOf(const TextLine &line);
