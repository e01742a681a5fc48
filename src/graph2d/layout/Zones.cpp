// Fills what lies beyond the upper and lower limit of the first left scale with a pattern, and names it.
#include "chart/Rounding.h"
#include "graph2d/BaseGrph.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

// Where a limit lies in the graph, down or, under lying bars, across; beyond the visible range it is at the
// edge.
int LimitPlace(const BaseGrph &chart, double limit)
{
    const DrawnScale &scale = chart.LeftDrawn[0];
    const double value = !scale.Log ? limit : limit > 0 ? std::log10(limit) : -HUGE_VAL;
    const RECT &graph = chart.GraphRect;
    const double length = (value - scale.Min) * scale.UnitsPerValue;
    const auto within = [](double place, int low, int high) {
        return std::clamp(TruncToInt(place), low, std::max(low, high));
    };
    return chart.HorizontalBarMode ? within(graph.left + length, graph.left, graph.right)
                                   : within(graph.bottom - length, graph.top, graph.bottom);
}

// Fills the zone with dots, but not behind its name. No dot is cut: they lie in a grid of their own.
void DrawDots(DeviceContext &dc, const RECT &zone, const RECT &name)
{
    constexpr int grid = 8;
    const RECT free = {name.left / grid * grid, name.top / grid * grid, (name.right / grid + 1) * grid,
                       (name.bottom / grid + 1) * grid};
    const RECT gap = Intersection(zone, free);
    const std::array<RECT, 4> around = {{{zone.left, zone.top, zone.right, gap.top},
                                         {zone.left, gap.top, gap.left, gap.bottom},
                                         {gap.right, gap.top, zone.right, gap.bottom},
                                         {zone.left, gap.bottom, zone.right, zone.bottom}}};
    if (!HasArea(name) || !HasArea(gap))
        return dc.FillRect(zone, Brush::Dots());
    for (const RECT &part : around) {
        if (HasArea(part))
            dc.FillRect(part, Brush::Dots());
    }
}

} // namespace

void BaseGrph::DrawLimitZones(DeviceContext &dc)
{
    enum { Upper = 1, Lower = 2, Both = 3 };
    const bool upper = UpperZone.Shown && (LimitZoneMode == Upper || LimitZoneMode == Both);
    const bool lower = LowerZone.Shown && (LimitZoneMode == Lower || LimitZoneMode == Both);
    if ((!upper && !lower) || !LeftDrawn[0].Used)
        return;

    StateGuard guard(dc);
    const CharSize size = {Scaled(TextSize.Height, 0.85f), Scaled(TextSize.Width, 0.85f)};
    dc.SelectFont(CreateChartFont(size, WorkingStyle.LabelFont));
    SetTextColor(dc, WorkingColors.GraphForeColor);
    dc.SetTextAlign(TA_CENTER | TA_TOP);
    dc.SelectPen({Pen::Solid, 1, WorkingColors.GraphForeColor});
    const COLORREF back = WorkingColors.GraphBackColor;
    dc.SelectBrush(back == Transparent ? Brush::Hollow() : Brush::Solid(back));
    dc.SetBkMode(TRANSPARENT);

    const RECT &graph = GraphRect;
    const auto draw = [&](const LimitZone &zone, bool isUpper) {
        const int limit = LimitPlace(*this, zone.Limit);
        RECT area = graph;
        if (HorizontalBarMode)
            (isUpper ? area.left : area.right) = limit;
        else
            (isUpper ? area.bottom : area.top) = limit;
        if (!HasArea(area))
            return;
        dc.Rectangle(area);

        // The name stands at the limit, where the zone has room for it.
        const std::string name = Readable(*this, zone.Text);
        const int gap = size.Height / 10, height = size.Height + gap;
        const int width = MeasureTextWidth({size, WorkingStyle.LabelFont, name}) + size.Width;
        POINT top = {(graph.left + graph.right) / 2, isUpper ? limit - height : limit + gap};
        if (HorizontalBarMode)
            top = {isUpper ? limit + width / 2 : limit - width / 2, (graph.top + graph.bottom - height) / 2};
        const bool fits =
            HorizontalBarMode ? area.right - area.left >= width : area.bottom - area.top >= height;
        const RECT place = {top.x - width / 2, top.y, top.x + width / 2, top.y + size.Height};
        DrawDots(dc, {area.left + 1, area.top + 1, area.right - 1, area.bottom - 1},
                 fits && !name.empty() ? place : RECT{});
        if (fits)
            DrawLabelText(dc, top.x, top.y, name);
    };
    if (upper)
        draw(UpperZone, true);
    if (lower)
        draw(LowerZone, false);
}
