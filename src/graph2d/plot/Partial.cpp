// Draws a range of points over the picture that the window shows, so that growing data need no new image.
#include "chart/image/PartialImage.h"
#include "graph2d/plot/PlotCore.h"

namespace {

// Positions stay those of the whole image while a range is drawn.
class PartialRedraw {
public:
    // Lives for one redraw. The points are cut to the range from first up to, not including, end,
    // and the chart is told of the full list until the destructor runs.
    PartialRedraw(BaseGrph &target, DeviceContext &context, int firstPoint, int endPoint)
        : chart(target), dc(context), first(firstPoint), end(endPoint)
    {
        chart.FullVisiblePointList = chart.VisiblePointList;
    }
    // Runs on every way out of the redraw, so neither the full list nor the clip of the last band
    // outlives it.
    ~PartialRedraw()
    {
        chart.FullVisiblePointList = nullptr;
        dc.RemoveClip();
    }

    // Some subsets are not drawn, because all their points count.
    bool NeedsNewImage() const { return needsNewImage; }

    // One stack serves the whole band, because a stacked method in a later call goes on from the
    // heights that an earlier one left there.
    void DrawBand(int position)
    {
        StackBuild stack;
        if (chart.SubsetMethods.IsEmpty()) {
            Draw(position, PlotCall::AllSubsets, stack, false);
            if (!chart.WorkingPlotSet.ComparisonAsNormal)
                Draw(position, PlotCall::AllSubsets, stack, true);
            return;
        }
        // Each step is as long as the run just drawn. SubsetsDrawnTogether returns at least 1, so
        // the loop ends and no subset is drawn twice.
        const int places = chart.VisibleAxisSubsets[size_t(position)].GetSize();
        for (int place = 0; place < places; place += chart.SubsetsDrawnTogether(position, place))
            Draw(position, place, stack, false);
    }

private:
    void Draw(int position, int place, StackBuild &stack, bool comparison)
    {
        const bool all = place == PlotCall::AllSubsets;
        // For a pass over all subsets the first one stands in for the rest: without methods of
        // their own, the method depends on the axis and the comparison flag alone.
        const int subset = int(chart.VisibleAxisSubsets[size_t(position)][all ? 0 : place]);
        const PlotMethod method = chart.MethodOfSubset(position, subset, comparison);
        const PlotFunction draw = FindPlotFunction(chart, method, comparison);
        if (!draw)
            return;
        const PointUpdate update = TraitsOf(method, chart.ObjectType).Update;
        NCUIntArray points;
        // A line that reaches the first new point starts at the point before. With first 10 and
        // end 12 the list becomes 9, 10, 11. Point 0 has none before it, and going back from there
        // would wrap around as an unsigned number.
        const bool before = update == PointUpdate::WithSegmentBefore && first > 0;
        for (int point = first - before; point < end; ++point)
            points.Add(uint32_t(point));
        const PlotCall call = {.Target = dc,
                               .Stack = stack,
                               .Points = points,
                               .Position = position,
                               .Method = method,
                               .SubsetPosition = place,
                               .RunLength = all ? 1 : chart.SubsetsDrawnTogether(position, place),
                               .Comparison = comparison,
                               .Partial = true};
        // A method that needs the whole image draws nothing here. It asks for a new image only if
        // the call has subsets to draw, so that an empty comparison pass does not cause a rebuild.
        if (update != PointUpdate::WholeImage)
            draw(chart, call);
        else if (!chart.SubsetsToPlot(call, MonochromeRule::Shades).empty())
            needsNewImage = true;
    }

    BaseGrph &chart;
    DeviceContext &dc;
    const int first, end;
    bool needsNewImage = false;
};

// The same part of the picture as in a whole image, but never more than the graph: what lies around it is not
// drawn again.
void ClipToPlot(const BaseGrph &chart, DeviceContext &dc, int position, const RECT &client)
{
    // Logical units become client pixels, counted from 0, 0. The added 1 keeps the last column and
    // row, since a clip rectangle ends in front of its right and lower edge.
    const auto toClient = [&](const RECT &area) {
        const Extent image = chart.LogicalExtent;
        return RECT{MapExtent(area.left, image.Width, client.right),
                    MapExtent(area.top, image.Height, client.bottom),
                    MapExtent(area.right, image.Width, client.right) + 1,
                    MapExtent(area.bottom, image.Height, client.bottom) + 1};
    };
    const bool isPolar = chart.ObjectType == QCPGRAPH;
    // This comes first because ClipToBand leaves the clip alone while data clipping is off or
    // suspended; the graph is then still the limit.
    dc.SetClipRect(toClient(chart.GraphRect));
    if (!isPolar)
        chart.ClipToBand(dc, position, client);
    else if (!chart.DataClippingOff && chart.PolarMode != StackedPolarView && !chart.Zoomed)
        dc.SetClipEllipse(toClient(chart.PlotRect));
}

} // namespace

bool BaseGrph::PartialResetImage(int firstPoint, int pointCount)
{
    // The result is true here as well, so it does not tell a caller whether something was drawn.
    if (BuildInProgress || !Drawable || !VisiblePointList)
        return true;
    CheckSizes();
    const PointRange points = CutToPoints(*this, firstPoint, pointCount);
    bool needsNewImage = false;
    DrawOverPicture(*this, [&](DeviceContext &dc, const RECT &client) {
        // Declared inside the callback, so that its destructor takes the clip off while the device
        // context is still at hand.
        PartialRedraw redraw(*this, dc, points.First, points.End);
        for (int position = 0; position < VisibleAxes.GetSize(); ++position) {
            ClipToPlot(*this, dc, position, client);
            redraw.DrawBand(position);
        }
        needsNewImage = redraw.NeedsNewImage();
    });
    // What could be drawn is already on the picture; the flags are only raised here, and a request
    // made elsewhere stays.
    if (needsNewImage)
        NeedsReinitialize = NeedsResetImage = 1;
    return true;
}
