/*
 * Sizes, thins out and labels data points. Hot spots pass through NextMark, which drops those that
 * crowd the one before. For labels, SelectDataLabelFont comes first, and the size it returns goes
 * to DrawDataLabel, which measures and places the text and leaves the writing to DrawDataLabelAt.
 */
#include "chart/draw/DataPoints.h"

#include "chart/Rounding.h"

#include <algorithm>

int DataSymbolSize(const RBaseEnt &chart, int setting, float tiny)
{
    enum { Small = 0, Large = 2, Tiny = 3 };
    const float share = setting == Small   ? 0.003f
                        : setting == Large ? 0.007f
                        : setting == Tiny  ? tiny
                                           : 0.0045f;
    const int least = setting == Small || setting == Tiny ? 1 : 2; // others would be missed in small pictures
    // Medium symbols in a width of 1000 get 4 from 4.5; in a width of 300 they would get 1 and are
    // raised to 2.
    return std::max(TruncToInt(float(chart.LogicalExtent.Width) * share), least);
}

int DataMarkSize(const RBaseEnt &chart, float shareOfWidth, int larger)
{
    const int size =
        TruncToInt(float(chart.LogicalExtent.Width) * shareOfWidth * (1 + 0.125f * float(larger)));
    // The least size is 2 for settings 0 and 1, and 3 for setting 2.
    return std::max(size, 2 + larger / 2);
}

std::optional<RECT> NextMark(const RECT &mark, const RECT &area, RECT &last)
{
    const RECT visible = Intersection(mark, area);
    if (HasArea(Intersection(mark, last)) || !HasArea(visible))
        return std::nullopt;
    // Only an accepted mark is remembered. Of marks from 0 to 4, 3 to 7 and 6 to 10 the second is
    // dropped, and the third is kept because it is compared with the first.
    last = visible;
    return visible;
}

void AddDataHotSpot(RBaseEnt &chart, const RECT &mark, const RECT &area, RECT &last, int subset, int point)
{
    if (const auto spot = NextMark(mark, area, last))
        chart.HotSpotLists[DataSpots].Add(
            {spot->left, spot->top, spot->right, spot->bottom, HotSpotDataPoint, subset, point});
}

CharSize SelectDataLabelFont(RBaseEnt &chart, DeviceContext &dc)
{
    const CharSize size = {Scaled(chart.TextSize.Height, 0.85f), Scaled(chart.TextSize.Width, 0.85f)};
    dc.SelectFont(chart.CreateChartFont(size, chart.WorkingStyle.LabelFont));
    chart.SetTextColor(dc, chart.WorkingColors.GraphForeColor);
    dc.SetBkMode(TRANSPARENT);
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    return size;
}

void DrawDataLabel(RBaseEnt &chart, DeviceContext &dc, CharSize size, POINT point, Extent gap, DataLabel kind,
                   const std::string &text)
{
    const int width = chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text});
    RECT place = {};
    chart.PlaceLabelRect(place, {point, gap, {width, size.Height}}, LabelPlacement::FreeCorner);
    DrawDataLabelAt(chart, dc, place, kind, text);
}

void DrawDataLabelAt(RBaseEnt &chart, DeviceContext &dc, const RECT &place, DataLabel kind,
                     const std::string &text)
{
    if (kind == DataLabel::Values && !chart.DataLabelAreas.IsFree(place))
        return;
    // The place is recorded in both lists even for the host's own texts, so later values keep
    // clear of them.
    for (LabelAreas *areas : {&chart.DataLabelAreas, &chart.LabelOccupancy})
        areas->Add(place);
    chart.DrawLabelText(dc, place.left, place.top, text);
}
