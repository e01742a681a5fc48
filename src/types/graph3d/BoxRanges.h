// Range, scale and steps of the three axes of the box, from the data and the host's settings.
#pragma once

#include "types/graph3d/Graph3DRecord.h"

// PolyMode
enum PolyKind : int { SurfaceAtNextBuild = 0, Surface = 1, Bars = 2, HostPolygons = 3, Scatter = 4 };

// Bars and scattered points stand alone, and each may be missing. What a surface joins are heights, which may
// well be 0: there only another null value means a gap.
inline bool HasSinglePoints(int polyMode)
{
    return polyMode == Bars || polyMode == Scatter;
}

// The ends of the X, Y and Z values.
std::array<Range, 3> RangesOfData(const ChartRecord &chart, const Graph3DRecord &solid);

// May take powers of ten out of the data. False: an axis has no width, and there is nothing to draw.
bool FindBoxRanges(ChartRecord &chart, Graph3DRecord &solid);
