// What shows between the lines of hatched areas.
#pragma once

#include "chart/RBaseEnt.h"

// The colour of the graph, or that of the desk behind it. Bitmaps and gradients have none.
inline COLORREF ColorBehindData(const RBaseEnt &chart)
{
    constexpr COLORREF white = 0xFFFFFF;
    for (COLORREF color : {chart.WorkingColors.GraphBackColor, chart.WorkingColors.DeskBackColor}) {
        if (color != Transparent)
            return color;
    }
    return white;
}

inline void FillHatchGaps(const RBaseEnt &chart, DeviceContext &dc)
{
    dc.SetBkMode(OPAQUE);
    dc.SetBkColor(chart.HatchBackColor == NoColor ? ColorBehindData(chart) : chart.HatchBackColor);
}
