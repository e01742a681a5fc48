// The data cursor: which point it marks and how mouse and keys move it. CursorFigure.h has how it looks.
#pragma once

#include "graph2d/BaseGrph.h"

constexpr bool StandsAtPoint(int mode)
{
    return mode >= LineAtPoint && mode <= LineAtPointAndHeight;
}
// It belongs to a subset, too, and says the values of the point.
constexpr bool HasValues(int mode)
{
    return mode >= LineAtPoint && mode <= BoxAtPoint;
}

// A line across all subsets.
constexpr bool CrossesSubsets(int mode)
{
    return mode == LineAtPoint || mode == LineAtPointAndHeight;
}

// The numbers that hosts read follow the positions in the lists; what follows the mouse stays.
void RefreshNumbers(BaseGrph &chart);

// A click on a data point.
void PlaceDataCursor(BaseGrph &chart, POINT client);

// The mouse moved: free lines go with it.
void FollowWithDataCursor(BaseGrph &chart, POINT client);
