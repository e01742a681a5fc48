// The mouse on a polar chart. Zooming: a box with the proportions of the graph is seen as large as the graph.
#include "chart/interact/Mouse.h"
#include "chart/ChartCall.h"
#include "chart/Rounding.h"
#include "chart/interact/Drag.h"
#include "graph2d/interact/Prompts.h"
#include "graph2d/interact/Zoom.h"
#include "types/polar/PGraph.h"

#include <algorithm>
#include <cmath>

namespace {

// The box runs from the press to the mouse, both kept in client coordinates, and is shown by
// inverting pixels. Inverting again restores them, so `end` may change only between two
// inversions, and Drop and Cancel need one more to remove the box.
class PolarZoomBox : public Drag {
public:
    PolarZoomBox(PGraph &owner, POINT press) : chart(owner), start(press), end(press) {}

    bool Move(POINT client) override
    {
        const std::optional<POINT> from = chart.ClientToLogical(start), to = chart.ClientToLogical(client);
        // Without a place in the image the box stays as it was last drawn.
        if (!from || !to)
            return false;
        InvertInWindow(chart, *this);
        end = KeepProportions(*from, *to);
        InvertInWindow(chart, *this);
        return false;
    }
    void Drop(int keys, POINT client) override
    {
        ChartCall call(chart);
        // The box is removed before zooming, while `end` and the image are still those it was
        // drawn with. ZoomInto then rebuilds the image and notifies the parent, so the chart may
        // be used afterwards only if it is still alive.
        InvertInWindow(chart, *this);
        if (const std::optional<RECT> box = Box())
            ZoomInto(*box);
        if (call.Alive())
            chart.OnLButtonUp(keys, client);
    }
    void Cancel() override { InvertInWindow(chart, *this); }
    std::optional<int> Cursor() const override { return CursorOfBox(chart, Box().has_value()); }
    void Invert(DeviceContext &dc) const override
    {
        const auto [left, right] = std::minmax(start.x, end.x);
        const auto [top, bottom] = std::minmax(start.y, end.y);
        if (chart.ZoomBoxInverted)
            return dc.InvertRect({left, top, right, bottom});
        InvertLines(dc, std::array<POINT, 5>{
                            {{left, top}, {right, top}, {right, bottom}, {left, bottom}, {left, top}}});
    }

private:
    // The box ends inside the grid and is as wide and high as the graph, only smaller.
    POINT KeepProportions(POINT from, POINT to) const
    {
        const RECT &grid = chart.PlotRect, &graph = chart.GraphRect;
        // The right and bottom edges lie outside the grid, hence the 1 taken off. The inner
        // maximum keeps the limits in order for an empty grid, as std::clamp requires.
        double x = std::clamp(to.x, grid.left, std::max(grid.left, grid.right - 1)) - from.x;
        double y = std::clamp(to.y, grid.top, std::max(grid.top, grid.bottom - 1)) - from.y;
        const double proportion = double(graph.right - graph.left) / std::max(graph.bottom - graph.top, 1);
        // The side that is too long is shortened, so the box stays within the limits above. In a
        // graph of 800 by 400 the proportion is 2: a move by 300 and -100 keeps y and cuts x to
        // 200. The signs keep the direction of the drag.
        if (std::abs(x) < std::abs(y) * proportion)
            y = std::copysign(std::abs(x) / proportion, y);
        else
            x = std::copysign(std::abs(y) * proportion, x);
        const RECT client = chart.GetChartClientRect();
        return {MapExtent(from.x + TruncToInt(x), chart.LogicalExtent.Width, client.right),
                MapExtent(from.y + TruncToInt(y), chart.LogicalExtent.Height, client.bottom)};
    }

    // In the image; nothing when it is too small.
    std::optional<RECT> Box() const
    {
        const std::optional<POINT> from = chart.ClientToLogical(start), to = chart.ClientToLogical(end);
        if (!from || !to)
            return std::nullopt;
        const auto [left, right] = std::minmax(from->x, to->x);
        const auto [top, bottom] = std::minmax(from->y, to->y);
        // LayOut sets this least size anew with each layout. Both sides of the box must reach it,
        // or Drop does not zoom.
        const Extent least = chart.ZoomBoxMinSize;
        return right - left >= least.Width && bottom - top >= least.Height
                   ? std::optional(RECT{left, top, right, bottom})
                   : std::nullopt;
    }

    void ZoomInto(const RECT &box)
    {
        const RECT &grid = chart.PlotRect, &graph = chart.GraphRect;
        // The layout reads the place of the box as shares of the grid, which still fit when the
        // image gets another size.
        chart.PolarZoomOrigin = {box.left - grid.left, box.top - grid.top};
        chart.PolarZoomFractions = {float(chart.PolarZoomOrigin.x) / float(grid.right - grid.left),
                                    float(chart.PolarZoomOrigin.y) / float(grid.bottom - grid.top)};
        // ApplyZoom adds this share of the width on either side. A graph of 800 and a box of 200
        // give (4 - 1) / 2 = 1.5, and the grid becomes 1 + 2 * 1.5 = 4 times as wide.
        chart.PolarZoomFactor = (float(graph.right - graph.left) / float(box.right - box.left) - 1) / 2;
        chart.ZoomTopAxis = chart.ZoomBottomAxis = 0;
        chart.ZoomAxes = {0};
        ChartCall call(chart);
        // Has to be set before the image is built, because the layout enlarges the grid only while
        // Zoomed is set.
        chart.Zoomed = chart.ChangedByUser = 1;
        chart.ResetImage(ImageAction::Full, {});
        if (!call.Alive() || !chart.RequestRepaint())
            return;
        chart.InvalidateOutput();
        chart.NotifyParent(NotifyZoomDone);
    }

    PGraph &chart;
    const POINT start;
    POINT end;
};

} // namespace

void PGraph::OnLButtonDown(int keys, POINT client)
{
    if (AnswersMouse(*this))
        BaseGrph::OnLButtonDown(keys, client);
}

// Cursors that follow the mouse are for axes that run across and up.
void PGraph::OnMouseMove(int keys, POINT client)
{
    ChartCall call(*this);
    ShowMousePrompt(*this, client, CornerOfMousePrompt(*this));
    if (call.Alive())
        RBaseEnt::OnMouseMove(keys, client);
}

// A zoomed chart has to be shown whole again before the next box.
void PGraph::BeginZoom(int keys, POINT client)
{
    const std::optional<POINT> at = ClientToLogical(client);
    if (!at || Zoomed || !ZoomDirection || WorkingPlotSet.RandomPointsOn || !Contains(PlotRect, *at))
        return;
    const int type = FindHotSpot(client).type;
    // When the graph area is itself a hot spot, a press on it finds a type, so Shift marks the
    // start of a box instead.
    if (GraphAreaHotSpot ? (keys & MK_SHIFT) != 0 : type == 0)
        BeginDrag(*this, std::make_shared<PolarZoomBox>(*this, client));
}
