// The pen of grid lines, by the style that a host has chosen.
#pragma once

#include "chart/ChartRecord.h"

inline Pen GridPen(int style, const LineWidths &widths, COLORREF color)
{
    enum { Thick = 1, Dotted = 2, Dashed = 3, OneUnit = 4 };
    switch (style) {
    case Thick:
        return {Pen::Solid, widths.Thick, color};
    case Dotted:
        return {Pen::Dot, widths.Thin, color};
    case Dashed:
        return {Pen::Dash, widths.Thin, color};
    case OneUnit:
        return {Pen::Solid, 1, color};
    default:
        return {Pen::Solid, widths.Thin, color};
    }
}
