// Fills what lies beyond the upper and lower limit of the first left scale with a pattern, and names it.
#include "chart/Rounding.h"
#include "graph2d/BaseGrph.h"

#include <algorithm>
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
    dc.SetBkColor(WorkingColors.GraphBackColor);
    dc.SetTextAlign(TA_CENTER | TA_TOP);
    dc.SelectPen({Pen::Solid, 1, WorkingColors.GraphForeColor});
    dc.SelectBrush(Brush::Dots());
    const int zoneMode = WorkingColors.GraphBackColor == Transparent ? TRANSPARENT : OPAQUE;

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
        dc.SetBkMode(zoneMode);
        dc.Rectangle(area);
        dc.SetBkMode(TRANSPARENT);

        // The name stands at the limit, where the zone has room for it.
        const std::string name = Readable(*this, zone.Text);
        const int gap = size.Height / 10, height = size.Height + gap;
        if (HorizontalBarMode) {
            const int width = MeasureTextWidth({size, WorkingStyle.LabelFont, name}) + size.Width;
            if (area.right - area.left >= width)
                DrawLabelText(dc, isUpper ? limit + width / 2 : limit - width / 2,
                              (graph.top + graph.bottom - height) / 2, name);
        } else if (area.bottom - area.top >= height) {
            DrawLabelText(dc, (graph.left + graph.right) / 2, isUpper ? limit - height : limit + gap, name);
        }
    };
    if (upper)
        draw(UpperZone, true);
    if (lower)
        draw(LowerZone, false);
}
