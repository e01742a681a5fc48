// Which points have a column in the data table.
#pragma once

#include "graph2d/core/ShownScales.h"

// Where a date axis leaves points out, the columns stand under its dates, not under every nth point.
inline bool HasColumnsUnderDates(const BaseGrph &chart)
{
    return ShowsDates(chart) && chart.PointLabelCount &&
           chart.WorkingStyle.GraphTableDisplay == GraphAndTable;
}
