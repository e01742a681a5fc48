// What the image of a Graph has of its own: the table of its plotting methods, stacking, and axes that
// horizontal bars exchange.
#include "graph2d/core/ShownScales.h"
#include "graph2d/image/PlotTable.h"
#include "types/graph/Graph.h"

#include <algorithm>

namespace {

// While the host has selected points, lines and curves are fitted to those.
void DrawFit(BaseGrph &chart, const PlotCall &call)
{
    if (!chart.WorkingPlotSet.RandomPointsOn)
        return chart.PlotPoints(call);
    // Only the method differs in the copy, so PlotPoints still gets the subsets and the axis of
    // the original call. Any method that is not BestFitLine takes the curve branch, which is
    // enough because DrawFit is entered in the table for the two fits only.
    PlotCall shown = call;
    shown.Method =
        call.Method == PlotMethod::BestFitLine ? PlotMethod::BestFitLineShown : PlotMethod::BestFitCurveShown;
    chart.PlotPoints(shown);
}

// The counts of several subsets would hide each other as bars.
void DrawHistogram(BaseGrph &chart, const PlotCall &call)
{
    if (chart.SubsetsInUse->GetSize() == 1)
        chart.PlotBars(call);
    else
        chart.PlotLine(call, LineForm::Joined);
}

// The cast is unchecked. It holds because this function is visible in this source alone and stands
// only in the table that Graph::PlotTable hands out.
void DrawStackedAreas(BaseGrph &chart, const PlotCall &call)
{
    static_cast<Graph &>(chart).PlotStackedArea(call);
}

// Several methods share a function, so such a function has to read the method from the call it
// gets. None of the stacked methods carries ForComparison, which agrees with LeaveComparisonOnly
// below; a new stacked row should leave it out as well.
constexpr PlotTableRow plotTable[] = {
    {PlotMethod::Line, DrawLines, ForComparison},
    {PlotMethod::Bar, DrawBars},
    {PlotMethod::Points, DrawPoints, ForComparison},
    {PlotMethod::Area, DrawAreas},
    {PlotMethod::AreaStacked, DrawStackedAreas},
    {PlotMethod::AreaStackedPercent, DrawStackedAreas},
    {PlotMethod::BarStacked, DrawBars},
    {PlotMethod::BarStackedPercent, DrawBars},
    {PlotMethod::BestFitLine, DrawFit, ForComparison},
    {PlotMethod::BestFitLineShown, DrawPoints, ForComparison},
    {PlotMethod::Histogram, DrawHistogram},
    {PlotMethod::HighLow, DrawHighLow},
    {PlotMethod::BestFitCurve, DrawFit, ForComparison},
    {PlotMethod::BestFitCurveShown, DrawPoints, ForComparison},
    {PlotMethod::PointsSpline, DrawPoints, ForComparison},
    {PlotMethod::Spline, DrawPoints, ForComparison},
    {PlotMethod::PointsLine, DrawPoints, ForComparison},
    {PlotMethod::HorzBar, DrawBars},
    {PlotMethod::HorzBarStacked, DrawBars},
    {PlotMethod::HorzBarStackedPercent, DrawBars},
    {PlotMethod::Step, DrawSteps, ForComparison},
    {PlotMethod::Ribbon, DrawAreas, ForComparison},
    {PlotMethod::HighLowBars, DrawHighLow},
    {PlotMethod::HighLowSticks, DrawHighLow},
    {PlotMethod::HighLowClose, DrawHighLow},
    {PlotMethod::OpenHighLowClose, DrawHighLow},
    {PlotMethod::CandleStick, DrawHighLow},
    {PlotMethod::StackedLines, DrawStackedAreas},
    {PlotMethod::StackedPercentLines, DrawStackedAreas},
};

// Comparison subsets cannot be stacked: when nothing else is shown, the chart goes back to all subsets.
void LeaveComparisonOnly(BaseGrph &chart)
{
    // The test is also true for an empty SubsetsInUse, so a chart that shows nothing goes back to
    // all subsets too.
    const NCUIntArray &special = chart.SpecialSubsetLists[0];
    if (!std::all_of(chart.SubsetsInUse->begin(), chart.SubsetsInUse->end(),
                     [&special](uint32_t subset) { return special.Contains(subset); }))
        return;
    if (chart.StyleSetSelector)
        chart.CustomPlotSet.RandomSubsetsToGraph.RemoveAll();
    // Both pointers move together so that graph and table keep listing the same subsets. They
    // point at the chart's own list and nothing is copied.
    chart.SubsetsInUse = chart.TableSubsetsInUse = &chart.SubsetList;
}

} // namespace

bool Graph::ResetImage(ImageAction action, Extent size)
{
    return BuildImage(action, size);
}

std::span<const PlotTableRow> Graph::PlotTable() const
{
    return plotTable;
}

void Graph::ChooseStacking()
{
    enum Side { LeftScale = 1, RightScale = 2 };
    // The base class goes first so that what is set below has the last word.
    BaseGrph::ChooseStacking();
    HistogramMode = WorkingPlotSet.AxisMethod[0] == int(PlotMethod::Histogram);

    // A method that is not stacked changes nothing, so each stacked one overwrites what an earlier
    // one set. A percent stack on the left followed by a plain stack on the right leaves
    // StackedSide at 2 and StackedPercentSide at 1.
    const auto stack = [this](PlotMethod method, int side) {
        if (!IsStacked(method))
            return;
        StackedSide = side;
        if (IsPercent(method)) {
            StackedPercentSide = side;
            TableSubsetsInUse = SubsetsInUse;
        }
    };
    const PlotMethod method = PlotMethod(WorkingPlotSet.AxisMethod[size_t(StackedAxis)]);
    stack(method, LeftScale);
    if (IsStacked(method) && !VertScrollActive)
        LeaveComparisonOnly(*this);
    if (SubsetMethods.IsEmpty())
        return;
    // The index i is a place among the visible axes, not the number of an axis: the entry at that
    // place is compared with StackedAxis, while the subset lists are looked up by i.
    for (int i = 0; i < VisibleAxes.GetSize(); ++i) {
        if (int(VisibleAxes[i]) != StackedAxis)
            continue;
        for (uint32_t subset : VisibleAxisSubsets[size_t(i)]) {
            const bool right = AxesOfSubset(i, int(subset)).Side == AxisSide::Right;
            stack(MethodOfSubset(i, int(subset), false), right ? RightScale : LeftScale);
        }
    }
}

void Graph::DrawYAxis(DeviceContext &dc, const YSide &side, AxisPass pass)
{
    if (HorizontalBarMode)
        DrawHorzBarValueAxis(dc, side.Side, pass);
    else
        BaseGrph::DrawYAxis(dc, side, pass);
}

void Graph::DrawXAxes(DeviceContext &dc, AxisPass pass)
{
    // Horizontal bars are tested before dates: a dated chart with such bars gets the point axis,
    // and HasDateNames then supplies the dates as names of the points.
    if (HorizontalBarMode) {
        DrawHorzBarPointAxis(dc, pass);
    } else if (ShowsDates(*this)) {
        if (ShowsScale(XAxis.Display))
            DrawDateTimeXAxis(dc, pass);
    } else {
        DrawXAxis(dc, ViewXAxis(XAxisKind::Bottom), pass);
    }
}
