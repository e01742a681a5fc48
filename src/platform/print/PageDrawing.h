// Lines, areas and letters of drawing calls on a page.
#pragma once

#include "platform/gdi/DrawingTarget.h"

struct _cairo;

// Dashes and hatches are as long and as wide on paper as on a common screen.
void DrawOnPage(_cairo *page, int pixelsPerInch, const ContextState &state, const DrawingCall &call);

void AddBox(_cairo *page, const RECT &box);
void AddEllipse(_cairo *page, const RECT &box);
void SetColor(_cairo *page, COLORREF color, double opacity = 1);
