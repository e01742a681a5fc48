// What the user can move on a 2-D chart. Each function begins its drag when one is possible at that window
// point.
#pragma once

#include "graph2d/BaseGrph.h"

// The text of an annotation that points at its place.
bool BeginAnnotationDrag(BaseGrph &chart, POINT client);

// The border between two stacked axes.
bool BeginSeparatorDrag(BaseGrph &chart, POINT client);
