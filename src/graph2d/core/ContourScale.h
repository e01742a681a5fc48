// The levels of a 2-D chart's contours, which its legend shows, too.
#pragma once

#include "chart/axes/ContourLevels.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/PlotMethods.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/core/SubsetRoles.h"

// Contours are drawn, or the menu offers them: then there is a scale for them, and the subsets are the lines
// of a grid.
inline bool HasContours(const BaseGrph &chart)
{
    const bool areDrawn =
        chart.ObjectType == QCSGRAPH && AnyMethod(chart, chart.ChosenPlotSet().AxisMethod, IsContour);
    return areDrawn || chart.AllowMethod.ContourLines || chart.AllowMethod.ContourColors;
}

// By the step that ComputeAxisTicks has found for the contour scale.
inline ContourLevels LevelsOfContours(const BaseGrph &chart)
{
    const bool fromMinimum =
        chart.ContourBandsFromMinimum || (chart.ContourManualStep != 0 && MinFixed(chart.ContourRangeMode));
    return MakeContourLevels({chart.ContourRangeMin, chart.ContourRangeMax},
                             chart.ContourDrawn.MajorTickStep / 100, fromMinimum);
}

// How their values are written.
std::string FormatOfLevels(const BaseGrph &chart, const ContourLevels &levels);
