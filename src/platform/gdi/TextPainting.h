// Texts on surfaces.
#pragma once

#include "platform/gdi/DrawingTarget.h"

void PaintText(Surface &surface, const ContextState &state, const DrawingCall &text);
