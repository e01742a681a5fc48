// The levels of a 2-D chart's contours, which its legend shows, too.
#pragma once

#include "chart/axes/ContourLevels.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/ScaleRange.h"

// By the step that ComputeAxisTicks has found for the contour scale.
inline ContourLevels LevelsOfContours(const BaseGrph &chart)
{
    const bool fromMinimum =
        chart.ContourBandsFromMinimum || (chart.ContourManualStep != 0 && MinFixed(chart.ContourRangeMode));
    return MakeContourLevels({chart.ContourRangeMin, chart.ContourRangeMax},
                             chart.ContourDrawn.MajorTickStep / 100, fromMinimum);
}
