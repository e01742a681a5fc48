// The box that the user draws to see a part of the graph larger.
#include "chart/ChartCall.h"
#include "chart/Rounding.h"
#include "chart/interact/Drag.h"
#include "graph2d/interact/Zoom.h"

#include <algorithm>

namespace {

RECT ToWindow(const BaseGrph &chart, const RECT &area)
{
    // The client area starts at 0, so right and bottom are its width and height.
    const RECT client = chart.GetChartClientRect();
    const Extent image = chart.LogicalExtent;
    return {MapExtent(area.left, image.Width, client.right), MapExtent(area.top, image.Height, client.bottom),
            MapExtent(area.right, image.Width, client.right),
            MapExtent(area.bottom, image.Height, client.bottom)};
}

// A box that chooses one direction only is as long as the graph in the other one.
struct FreeDirections {
    bool Across;
    bool Down;
};
FreeDirections DirectionsOf(const BaseGrph &chart)
{
    const bool x = ZoomsX(chart), values = ZoomsValues(chart);
    // ZoomsX and ZoomsValues speak of axes, the result of directions on the screen. With
    // horizontal bars the X axis runs down, so the two change places.
    return chart.HorizontalBarMode ? FreeDirections{values, x} : FreeDirections{x, values};
}

// start stays where the button was pressed and end follows the mouse, both in window pixels; they
// become places of the image when the button is released. In a direction that is not free, the box
// runs from edge to edge of the graph. As Invert flips pixels, Move and Drop call it with the old
// end before they change anything.
class ZoomBox : public Drag {
public:
    ZoomBox(BaseGrph &owner, POINT press)
        : chart(owner), graph(ToWindow(owner, owner.GraphRect)),
          free(DirectionsOf(owner)), start{free.Across ? press.x : graph.left + 1,
                                           free.Down ? press.y : graph.top + 1},
          end(start)
    {
    }

    bool Move(POINT client) override
    {
        // A direction that is not free gets its far edge here, on the first Move, so a press
        // without one leaves a box of no size.
        const POINT next = {
            free.Across ? std::clamp(client.x, graph.left - 1, graph.right + 1) : graph.right + 1,
            free.Down ? std::clamp(client.y, graph.top - 2, graph.bottom + 1) : graph.bottom + 1};
        InvertInWindow(chart, *this);
        end = next;
        InvertInWindow(chart, *this);
        return false;
    }
    void Drop(int keys, POINT client) override
    {
        ChartCall call(chart);
        InvertInWindow(chart, *this);
        // A measured line may have any length. Measure passes the button release on by itself, so
        // it returns before the call at the end.
        const bool counts = chart.KeepZoomOnEmpty == LineMeasured || IsLargeEnough();
        if (counts && chart.KeepZoomOnEmpty)
            return Measure(keys, client);
        if (counts)
            ZoomInto(chart, Corners());
        // A box that is too small ends as a normal button release. ZoomInto notifies the host, so
        // Alive is asked before the chart is used again.
        if (call.Alive())
            chart.OnLButtonUp(keys, client);
    }
    void Cancel() override { InvertInWindow(chart, *this); }
    std::optional<int> Cursor() const override
    {
        return chart.KeepZoomOnEmpty == LineMeasured ? std::nullopt
                                                     : std::optional(CursorOfBox(chart, IsLargeEnough()));
    }
    void Invert(DeviceContext &dc) const override
    {
        // The user may draw upwards or to the left, so the edges are sorted first.
        const RECT box = {std::min(start.x, end.x), std::min(start.y, end.y), std::max(start.x, end.x),
                          std::max(start.y, end.y)};
        if (chart.KeepZoomOnEmpty == LineMeasured)
            InvertLines(dc, std::array{start, end});
        else if (chart.ZoomBoxInverted)
            dc.InvertRect(box);
        else
            InvertLines(dc, std::array<POINT, 5>{{{box.left, box.top},
                                                  {box.right, box.top},
                                                  {box.right, box.bottom},
                                                  {box.left, box.bottom},
                                                  {box.left, box.top}}});
    }

private:
    bool IsLargeEnough() const
    {
        const Extent least = chart.ZoomBoxMinSize;
        return std::abs(end.x - start.x) >= least.Width && std::abs(end.y - start.y) >= least.Height;
    }
    POINT ToImage(int x, int y) const { return chart.ClientToLogical({x, y}).value_or(POINT{}); }
    // Values grow upwards, and downwards along the points of horizontal bars.
    ZoomCorners Corners() const
    {
        // Drawn from (40, 90) to (20, 30) in the window, the box has its highest values at (40,
        // 30) and its lowest at (20, 90). With horizontal bars they are at (40, 90) and (20, 30).
        const auto [left, right] = std::minmax(start.x, end.x);
        const auto [top, bottom] = std::minmax(start.y, end.y);
        const bool lies = chart.HorizontalBarMode;
        return {ToImage(right, lies ? bottom : top), ToImage(left, lies ? top : bottom)};
    }
    // The line leads from the highest values to the lowest ones, wherever they stand.
    void Measure(int keys, POINT client)
    {
        ChartCall call(chart);
        // The values are noted before the host hears of them, and the button release goes ahead of
        // the notice.
        MeasureZoom(chart, chart.KeepZoomOnEmpty == LineMeasured
                               ? ZoomCorners{ToImage(start.x, start.y), ToImage(end.x, end.y)}
                               : Corners());
        chart.OnLButtonUp(keys, client);
        if (call.Alive())
            chart.NotifyParent(NotifyZoomDone);
    }

    BaseGrph &chart;
    const RECT graph; // in the window
    const FreeDirections free;
    // Members are initialized in the order of declaration: start needs graph and free, and end
    // copies start.
    const POINT start;
    POINT end;
};

// Where points or the graph itself can be clicked, a box needs the Shift key.
bool IsFreePlace(BaseGrph &chart, int keys, POINT client)
{
    const int type = chart.FindHotSpot(client).type;
    return !type || (type == HotSpotGraphArea && (keys & MK_SHIFT));
}

bool IsInBand(const BaseGrph &chart, POINT client)
{
    const auto inside = [client](const RECT &area) {
        return client.x > area.left && client.x < area.right && client.y > area.top && client.y < area.bottom;
    };
    if (!inside(ToWindow(chart, chart.GraphRect)))
        return false;
    if (!ZoomsValues(chart))
        return true;
    // When values are zoomed, the press has to lie within the frame of a band; between frames no
    // box begins.
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        if (inside(ToWindow(chart, chart.AxisFrameRect[size_t(i)])))
            return true;
    }
    return false;
}

} // namespace

void BaseGrph::BeginZoom(int keys, POINT client)
{
    // Random points rule out a zoom but not measuring, which leaves the scales as they are.
    const bool allowed =
        ZoomDirection && !HistogramMode && (!WorkingPlotSet.RandomPointsOn || KeepZoomOnEmpty);
    if (allowed && IsFreePlace(*this, keys, client) && IsInBand(*this, client))
        BeginDrag(*this, std::make_shared<ZoomBox>(*this, client));
}
