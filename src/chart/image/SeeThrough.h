#pragma once

#include "chart/RBaseEnt.h"

// The picture leaves pixels to what lies behind it.
inline bool IsSeeThrough(const RBaseEnt &chart)
{
    const auto &colors = chart.WorkingColors;
    return colors.DeskBackColor == Transparent || colors.GraphBackColor == Transparent ||
           (colors.TableAreaBackColor == Transparent && chart.WorkingStyle.GraphTableDisplay);
}
