// Moving the border between two stacked axes: one becomes higher, the other one lower.
#include "chart/ChartCall.h"
#include "chart/Rounding.h"
#include "chart/interact/Drag.h"
#include "graph2d/interact/Drags.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int SharesMoved = NotifyAxisSeparatorMoved - 1; // the host's own list of shares stays as it is

// Axes of a group share a band.
int BandOf(const BaseGrph &chart, int position)
{
    int band = 0;
    // Counts how often the lower edge changes up to the position: bottoms of 100, 100 and 200 give
    // the bands 0, 0 and 1. Position 0 is band 0 without a look at the rectangles.
    for (int i = 1; i <= position; ++i)
        band += chart.AxisRects[size_t(i)].bottom != chart.AxisRects[size_t(i) - 1].bottom;
    return band;
}

int PlotHeight(const RECT &area)
{
    return area.bottom - area.top;
}

bool AreEqual(const NCFloatArray &a, const NCFloatArray &b)
{
    return std::equal(a.begin(), a.end(), b.begin(), b.end());
}

// The line is drawn by inverting pixels, so a second Invert at the same y takes it away again.
// Move and Drop therefore invert before y or the image changes. y is in window pixels, while the
// limits that SetLimits leaves in the chart are in units of the image.
class SeparatorDrag : public Drag {
public:
    SeparatorDrag(BaseGrph &owner, int grabbed) : chart(owner), y(grabbed) {}

    bool Move(POINT client) override
    {
        const SeparatorDragLimits &limits = chart.SeparatorDragLimits;
        // In a low graph the margins of the two bands can cross. std::clamp needs its bounds in
        // order; with this maximum the line then stays at UpperLimit.
        const int lowest = std::max(limits.UpperLimit, limits.LowerLimit);
        InvertInWindow(chart, *this);
        y = std::clamp<int>(client.y, ToWindow(limits.UpperLimit), ToWindow(lowest));
        InvertInWindow(chart, *this);
        return false;
    }
    void Drop(int, POINT) override
    {
        InvertInWindow(chart, *this);
        Resize();
    }
    void Cancel() override { InvertInWindow(chart, *this); }
    void Invert(DeviceContext &dc) const override
    {
        const int width = chart.GetChartClientRect().right;
        const auto across = [&](int x) { return MapExtent(x, chart.LogicalExtent.Width, width); };
        InvertLines(dc, std::array<POINT, 2>{
                            {{across(chart.GraphRect.left) + 1, y}, {across(chart.GraphRect.right) - 1, y}}});
    }
    std::optional<int> Cursor() const override { return chart.CursorSettings.Separator; }

private:
    int ToWindow(int unit) const
    {
        return MapExtent(unit, chart.LogicalExtent.Height, chart.GetChartClientRect().bottom);
    }

    // How much of its height the band keeps that becomes lower.
    void Resize()
    {
        constexpr float still = 0.05f; // of the upper band: the user has changed his mind
        const SeparatorDragLimits &limits = chart.SeparatorDragLimits;
        NCFloatArray &shares = chart.DrawnAxisProportions;
        const int band = limits.Group;
        const RECT &above = chart.AxisFrameRect[size_t(limits.Separator)];
        const RECT &below = chart.AxisFrameRect[size_t(limits.BelowBand)];
        const float aboveHeight = float(std::max(ToWindow(above.bottom) - ToWindow(above.top), 1));
        const float belowHeight = float(std::max(ToWindow(below.bottom) - ToWindow(below.top), 1));
        // Positive when the border went down. The minimum of 1 in both heights keeps the divisions
        // below valid for a band without height.
        const float moved = float(y - ToWindow(above.bottom));
        if (std::abs(moved) < still * aboveHeight || band + 1 >= shares.GetSize())
            return;

        const float both = shares[band] + shares[band + 1], graph = float(PlotHeight(chart.GraphRect));
        float upper = 0;
        // The band that shrinks is scaled by the part of its height that is left, and the other
        // one takes the rest of both. Shares 0.6 and 0.4 with 300 and 200 pixels: 100 up gives the
        // upper band 0.6 * (1 - 100/300) = 0.4; 50 down gives the lower band 0.4 * (1 - 50/200) =
        // 0.3 and the upper one 0.7.
        if (moved < 0) {
            upper = std::max(shares[band] * (1 + moved / aboveHeight),
                             float(limits.UpperLimit - above.top) / graph);
        } else {
            const float lower = shares[band + 1] * (1 - moved / belowHeight);
            upper = both - std::max(lower, float(below.bottom - limits.LowerLimit) / graph);
        }
        // The least share can exceed what both bands have together; neither share may become
        // negative.
        upper = std::clamp(upper, 0.0f, both);

        // shares refers to the drawn list itself, so both comparisons have to come before SetAt.
        // Afterwards the lists would no longer match and neither would follow.
        const bool hostFollows = AreEqual(chart.AxisProportions, shares),
                   zoomFollows = AreEqual(chart.ZoomAxisProportions, shares);
        shares.SetAt(band, upper);
        shares.SetAt(band + 1, both - upper);
        if (hostFollows)
            chart.AxisProportions = shares;
        if (zoomFollows)
            chart.ZoomAxisProportions = shares;

        ChartCall call(chart);
        chart.ChangedByUser = 1;
        chart.ResetImage(ImageAction::Full, {});
        if (call.Alive() && chart.NotifyParent(hostFollows ? int(NotifyAxisSeparatorMoved) : SharesMoved) &&
            chart.RequestRepaint())
            chart.InvalidateOutput();
    }

    BaseGrph &chart;
    int y; // in the window
};

// What can be clicked above a separator goes first.
std::optional<int> FindSeparator(BaseGrph &chart, POINT client)
{
    const int top = chart.FindHotSpot(client).type;
    const std::optional<POINT> at = chart.ClientToLogical(client);
    if (!at || (top && top != HotSpotGraphArea && top != HotSpotXAxisOrSeparator))
        return std::nullopt;
    // The X axis has a hot spot of the same type as the separators. Its top edge, half a text
    // height above the bottom of the graph, tells it apart.
    const int xAxis = chart.GraphRect.bottom - chart.TextSize.Height / 2;
    for (const HotSpot &spot : chart.HotSpotLists[AxesAndSeparators]) {
        if (spot.type == HotSpotXAxisOrSeparator && spot.top != xAxis && Contains(spot, *at))
            return spot.id2;
    }
    return std::nullopt;
}

// Each band keeps an eighth of the graph.
bool SetLimits(BaseGrph &chart, int separator)
{
    constexpr double bandsInGraph = 8.333333;
    const int positions = chart.VisibleAxes.GetSize();
    int below = separator + 1, height = 0;
    // Axes of the same band are passed over, so below becomes the first axis of the next band.
    // Under the last band there is none, and no drag begins.
    while (below < positions && BandOf(chart, below) == BandOf(chart, separator))
        ++below;
    if (separator < 0 || below >= positions)
        return false;
    for (int i = 0; i < positions; ++i) {
        if (i == 0 || BandOf(chart, i) != BandOf(chart, i - 1))
            height += PlotHeight(chart.AxisRects[size_t(i)]);
    }
    const RECT &upper = chart.AxisRects[size_t(separator)], &lower = chart.AxisRects[size_t(below)];
    // What the lower frame has beyond its plot keeps its height. With the plot bottom at 900, a
    // frame of 400 and a plot of 350, base is 850, and a margin of 60 stops the border at 790.
    const int base = lower.bottom - PlotHeight(chart.AxisFrameRect[size_t(below)]) + PlotHeight(lower);
    // Plot heights of 500 in total give a margin of 60, which is twelve percent.
    const int margin = TruncToInt(height / bandsInGraph);
    chart.SeparatorDragLimits = {.UpperLimit = upper.top + margin,
                                 .LowerLimit = base - margin,
                                 .Separator = separator,
                                 .BelowBand = below,
                                 .Group = BandOf(chart, separator)};
    return true;
}

} // namespace

bool BeginSeparatorDrag(BaseGrph &chart, POINT client)
{
    if (!chart.SeparatorHotSpots || chart.HistogramMode || chart.HorizontalBarMode)
        return false;
    const std::optional<int> separator = FindSeparator(chart, client);
    if (!separator || !SetLimits(chart, *separator))
        return false;
    const auto drag = std::make_shared<SeparatorDrag>(chart, client.y);
    BeginDrag(chart, drag);
    // Draws the line for the first time. Move begins with an Invert that is meant to erase;
    // without this call it would leave a line at the old place.
    InvertInWindow(chart, *drag);
    return true;
}
