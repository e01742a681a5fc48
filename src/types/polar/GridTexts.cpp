/*
 * Turns a grid value into text, which the host may replace, and writes such text over the grid.
 */
#include "types/polar/GridTexts.h"

#include "platform/kernel/Numbers.h"

std::string GridLabel(PGraph &chart, double value, int decimals, int kind, bool offered, bool negated)
{
    std::string text = FormatFixed(negated ? -value : value, decimals);
    chart.LocalizeDecimalPoint(text);
    return offered ? chart.ExchangeGridNumber(kind, 0, value, text) : text;
}

void DrawGridLabel(PGraph &chart, DeviceContext &dc, POINT at, unsigned alignment, const std::string &text,
                   bool covers)
{
    const COLORREF back = chart.WorkingColors.GraphBackColor;
    dc.SetBkColor(back);
    // A transparent graph has no colour to put behind the text, so lines stay visible through it.
    dc.SetBkMode(covers && back != Transparent ? OPAQUE : TRANSPARENT);
    dc.SetTextAlign(alignment);
    chart.DrawLabelText(dc, at.x, at.y, text);
    dc.SetBkMode(TRANSPARENT);
}
