// The look of annotations of all kinds, and how the mouse finds them.
#pragma once

#include "chart/Shapes.h"
#include "containers/DataArrays.h"
#include "containers/RectArrays.h"

struct ChartRecord;

// The colour of an entry. 1 and an empty list stand for the graph foreground; monochrome charts use black or
// white.
COLORREF AnnotationColor(const ChartRecord &chart, const NCDWordArray &colors, int index);

// A text size in percent of the chart text.
CharSize PercentOfText(const ChartRecord &chart, double percent);

// Marks a rectangle for the mouse, unless it is empty.
void AddAnnotationHotSpot(ChartRecord &chart, const RECT &rect, HotSpotType type, int index);
