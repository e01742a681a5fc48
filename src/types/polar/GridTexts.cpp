#include "types/polar/GridTexts.h"

#include "platform/kernel/Numbers.h"

std::string GridLabel(PGraph &chart, double value, int decimals, int kind, bool offered)
{
    const std::string noTemplate, format = "%." + FormatInt(decimals) + "f";
    const NumberLayout noLayout;
    const GridNumberStyle style = {
        .Format = format, .Template = noTemplate, .Layout = noLayout, .OfferedToHost = offered, .Kind = kind};
    return GridNumberText(chart, style, {.Value = value}).Text;
}

void DrawGridLabel(PGraph &chart, DeviceContext &dc, POINT at, unsigned alignment, const std::string &text,
                   bool covers)
{
    const COLORREF back = chart.WorkingColors.GraphBackColor;
    dc.SetBkColor(back);
    dc.SetBkMode(covers && back != Transparent ? OPAQUE : TRANSPARENT);
    dc.SetTextAlign(alignment);
    chart.DrawLabelText(dc, at.x, at.y, text);
    dc.SetBkMode(TRANSPARENT);
}
