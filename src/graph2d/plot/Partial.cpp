// Draws a range of points over the picture that the window shows, so that growing data need no new image.
#include "chart/image/KeptSurface.h"
#include "graph2d/plot/PlotCore.h"

namespace {

struct RedrawnMethod {
    PlotMethod Method;
    void (*Draw)(BaseGrph &chart, const PlotCall &call);
    bool ForComparison; // comparison subsets may use it, too
    bool Connected;     // the segment that leads into the range is drawn again
};

void DrawPoints(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotPoints(call);
}
void DrawBars(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotBars(call);
}
void DrawHighLow(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotHighLow(call);
}

// Other methods depend on all points: their charts need a complete image.
constexpr RedrawnMethod redrawnMethods[] = {
    {PlotMethod::Line, [](BaseGrph &chart, const PlotCall &call) { chart.PlotLine(call, LineForm::Joined); },
     true, true},
    {PlotMethod::Step, [](BaseGrph &chart, const PlotCall &call) { chart.PlotLine(call, LineForm::Steps); },
     true, true},
    {PlotMethod::Ribbon, [](BaseGrph &chart, const PlotCall &call) { chart.PlotAreaRibbon(call); }, true,
     true},
    {PlotMethod::PointsLine, DrawPoints, true, true},
    {PlotMethod::Points, DrawPoints, true, false},
    {PlotMethod::Bar, DrawBars, false, false},
    {PlotMethod::BarStacked, DrawBars, false, false},
    {PlotMethod::BarStackedPercent, DrawBars, false, false},
    {PlotMethod::HighLow, DrawHighLow, false, false},
    {PlotMethod::HighLowBars, DrawHighLow, false, false},
    {PlotMethod::HighLowSticks, DrawHighLow, false, false},
    {PlotMethod::HighLowClose, DrawHighLow, false, false},
    {PlotMethod::OpenHighLowClose, DrawHighLow, false, false},
    {PlotMethod::CandleStick, DrawHighLow, false, false},
};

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
        for (const RedrawnMethod &row : redrawnMethods) {
            if (row.Method != method || (comparison && !row.ForComparison))
                continue;
            NCUIntArray points;
            for (int point = row.Connected && first > 0 ? first - 1 : first; point < end; ++point)
                points.Add(uint32_t(point));
            row.Draw(chart, {.Target = dc,
                             .Stack = stack,
                             .Points = points,
                             .Position = position,
                             .Method = method,
                             .SubsetPosition = place,
                             .RunLength = all ? 1 : chart.SubsetsDrawnTogether(position, place),
                             .Comparison = comparison,
                             .Partial = true});
        }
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
