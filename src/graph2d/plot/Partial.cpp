// Draws a range of points over the picture that the window shows, so that growing data need no new image.
#include "chart/image/KeptSurface.h"
#include "graph2d/plot/PlotCore.h"

namespace {

// Positions stay those of the whole image while a range is drawn.
class PartialRedraw {
public:
    PartialRedraw(BaseGrph &target, DeviceContext &context, int firstPoint, int endPoint)
        : chart(target), dc(context), first(firstPoint), end(endPoint)
    {
        chart.PartialRedrawActive = 1;
        chart.FullVisiblePointList = chart.VisiblePointList;
    }
    ~PartialRedraw()
    {
        chart.PartialRedrawActive = 0;
        chart.FullVisiblePointList = nullptr;
        dc.RemoveClip();
    }

    void DrawBand(int position)
    {
        StackBuild stack;
        if (chart.SubsetMethods.IsEmpty()) {
            Draw(position, PlotCall::AllSubsets, stack, false);
            if (!chart.WorkingPlotSet.ComparisonAsNormal)
                Draw(position, PlotCall::AllSubsets, stack, true);
            return;
        }
        const int places = chart.VisibleAxisSubsets[size_t(position)].GetSize();
        for (int place = 0; place < places; place += chart.SubsetsDrawnTogether(position, place))
            Draw(position, place, stack, false);
    }

private:
    void Draw(int position, int place, StackBuild &stack, bool comparison)
    {
        const bool all = place == PlotCall::AllSubsets;
        const int subset = int(chart.VisibleAxisSubsets[size_t(position)][all ? 0 : place]);
        const PlotMethod method = chart.MethodOfSubset(position, subset, comparison);
        const PlotFunction draw = FindPlotFunction(chart, method, comparison);
        const PointUpdate update = TraitsOf(method, chart.ObjectType).Update;
        if (!draw || update == PointUpdate::WholeImage)
            return;
        NCUIntArray points;
        const bool before = update == PointUpdate::WithSegmentBefore && first > 0;
        for (int point = first - before; point < end; ++point)
            points.Add(uint32_t(point));
        draw(chart, {.Target = dc,
                     .Stack = stack,
                     .Points = points,
                     .Position = position,
                     .Method = method,
                     .SubsetPosition = place,
                     .RunLength = all ? 1 : chart.SubsetsDrawnTogether(position, place),
                     .Comparison = comparison,
                     .Partial = true});
    }

    BaseGrph &chart;
    DeviceContext &dc;
    const int first, end;
};

} // namespace

bool BaseGrph::PartialResetImage(int firstPoint, int pointCount)
{
    if (BuildInProgress || !Drawable || !VisiblePointList)
        return true;
    CheckSizes();
    const int first = std::clamp(firstPoint, 0, PointCount);
    const int end = int(std::clamp<int64_t>(int64_t(firstPoint) + pointCount, first, PointCount));

    // A window that has not painted the image yet, or keeps no picture, builds it again with the new points.
    KeptSurface surface(MemoryDC, MemoryBitmap);
    const bool isShown = surface.Context() && !ImageChanged;
    if (HasWindow() && !isShown) {
        NeedsResetImage = 1;
        return true;
    }
    if (DeviceContext *dc = surface.Context()) {
        const RECT client = GetChartClientRect();
        MapImage(*dc, {client.right, client.bottom});
        PartialRedraw redraw(*this, *dc, first, end);
        for (int position = 0; position < VisibleAxes.GetSize(); ++position) {
            ClipToBand(*dc, position, client);
            redraw.DrawBand(position);
        }
    }
    ImageChanged = NeedsReinitialize = NeedsResetImage = 0;
    return true;
}
