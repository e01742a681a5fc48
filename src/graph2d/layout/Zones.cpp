// Fills what lies beyond the upper and lower limit of the first left scale with a pattern, and names it.
#include "chart/Rounding.h"
#include "graph2d/BaseGrph.h"

#include <algorithm>
#include <cmath>

namespace {

// Where a limit lies in the graph; beyond the visible range it is at the edge.
int LimitY(const BaseGrph &chart, double limit)
{
    const DrawnScale &scale = chart.LeftDrawn[0];
    const double value = !scale.Log ? limit : limit > 0 ? std::log10(limit) : -HUGE_VAL;
    const RECT &graph = chart.GraphRect;
    const double y = graph.bottom - (value - scale.Min) * scale.UnitsPerValue;
    return std::clamp(TruncToInt(y), int(graph.top), std::max(int(graph.top), int(graph.bottom)));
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

    const int center = (GraphRect.left + GraphRect.right) / 2;
    const int gap = size.Height / 10, captionHeight = size.Height + gap;
    const auto draw = [&](int top, int bottom, int captionY, const std::string &caption) {
        if (bottom <= top)
            return;
        dc.SetBkMode(OPAQUE);
        dc.Rectangle(GraphRect.left, top, GraphRect.right, bottom);
        dc.SetBkMode(TRANSPARENT);
        if (bottom - top >= captionHeight)
            DrawLabelText(dc, center, captionY, caption);
    };
    if (upper) {
        const int y = LimitY(*this, UpperZone.Limit);
        draw(GraphRect.top, y, y - captionHeight, UpperZone.Text);
    }
    if (lower) {
        const int y = LimitY(*this, LowerZone.Limit);
        draw(y, GraphRect.bottom, y + gap, LowerZone.Text);
    }
}
