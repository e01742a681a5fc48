// How the mouse moves the data cursor. Keys and hosts move it through the operations of the chart.
#pragma once

#include "graph2d/BaseGrph.h"

// A click on a data point.
void PlaceDataCursor(BaseGrph &chart, POINT client);

// The mouse moved: free lines go with it.
void FollowWithDataCursor(BaseGrph &chart, POINT client);
