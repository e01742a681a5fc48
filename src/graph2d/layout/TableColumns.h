// Which points have a column in the data table.
#pragma once

#include "graph2d/BaseGrph.h"

// Where a date axis leaves points out, the columns stand under its dates, not under every nth point.
inline bool HasColumnsUnderDates(const BaseGrph &chart)
{
    return chart.DateTimeMode && chart.PointLabelCount && !chart.HistogramMode &&
           chart.WorkingStyle.GraphTableDisplay == GraphAndTable;
}
