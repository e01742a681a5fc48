// What the image of a Graph has of its own: the table of its plotting methods, stacking, and axes that
// horizontal bars exchange.
#include "types/Graph.h"

#include <algorithm>

namespace {

// One polyline per subset is much faster, but cannot show gaps, point colours or hours that are left out.
void DrawLines(BaseGrph &chart, const PlotCall &call)
{
    constexpr double noGap = 1e30f;
    // One subset with a wide line lowers the limit for the whole call. With 5000 points and thin
    // lines the fast way is taken; a single subset of type 5 among them sends all of them to
    // PlotLine.
    constexpr int mostPoints = 32000, mostWithWideLines = 1000;
    const auto isWide = [&chart](uint32_t subset) {
        const uint32_t type = chart.SubsetLineTypes[int(subset)];
        return type >= 5 && type != 12 && type != 13;
    };
    // A MaxXGap of 1e30 or more counts as no limit, so that lines may join points however far
    // apart.
    const bool plain = !chart.DailyWindowMode && chart.PointColors.IsEmpty() && !chart.HistogramMode &&
                       !chart.BreakLineAtNulls && chart.MaxXGap >= noGap;
    const NCUIntArray &subsets = chart.VisibleAxisSubsets[size_t(call.Position)];
    const int limit = std::any_of(subsets.begin(), subsets.end(), isWide) ? mostWithWideLines : mostPoints;
    // Comparison subsets skip the limits of point count and target size, but still have to be
    // plain.
    if (plain && (call.Comparison || (!chart.TargetImageSize.Width && call.Points.GetSize() <= limit)))
        chart.PlotAreaRibbon(call);
    else
        chart.PlotLine(call, LineForm::Joined);
}

void DrawSteps(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotLine(call, LineForm::Steps);
}

void DrawAreas(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotAreaRibbon(call);
}

void DrawPoints(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotPoints(call);
}

// While the host has selected points, lines and curves are fitted to those.
void DrawFit(BaseGrph &chart, const PlotCall &call)
{
    if (!chart.WorkingPlotSet.RandomPointsOn)
        return chart.PlotPoints(call);
    // The call arrives const, so the changed method goes into a copy. The caller's call keeps the
    // method under which its row was found.
    PlotCall shown = call;
    shown.Method =
        call.Method == PlotMethod::BestFitLine ? PlotMethod::BestFitLineShown : PlotMethod::BestFitCurveShown;
    chart.PlotPoints(shown);
}

void DrawBars(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotBars(call);
}

// The counts of several subsets would hide each other as bars.
void DrawHistogram(BaseGrph &chart, const PlotCall &call)
{
    if (chart.SubsetsInUse->GetSize() == 1)
        chart.PlotBars(call);
    else
        chart.PlotLine(call, LineForm::Joined);
}

void DrawHighLow(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotHighLow(call);
}

void DrawStackedAreas(BaseGrph &chart, const PlotCall &call)
{
    // The cast holds because this table is handed on by Graph::ResetImage alone, so the chart is a
    // Graph here.
    static_cast<Graph &>(chart).PlotStackedArea(call);
}

constexpr bool Comparison = true;

// Rows are found by their method, so their order is free, and a method without a row draws
// nothing. The third value admits the method to the comparison pass. The fourth makes Stacks()
// true and decides whether the areas or the bars of the band collect the sums.
const std::vector<PlotTableRow> plotTable = {
    {PlotMethod::Line, DrawLines, Comparison},
    {PlotMethod::Bar, DrawBars},
    {PlotMethod::Points, DrawPoints, Comparison},
    {PlotMethod::Area, DrawAreas},
    {PlotMethod::AreaStacked, DrawStackedAreas, false, StackKind::Areas},
    {PlotMethod::AreaStackedPercent, DrawStackedAreas, false, StackKind::Areas},
    {PlotMethod::BarStacked, DrawBars, false, StackKind::Bars},
    {PlotMethod::BarStackedPercent, DrawBars, false, StackKind::Bars},
    {PlotMethod::BestFitLine, DrawFit, Comparison},
    {PlotMethod::BestFitLineShown, DrawPoints, Comparison},
    {PlotMethod::Histogram, DrawHistogram},
    {PlotMethod::HighLow, DrawHighLow},
    {PlotMethod::BestFitCurve, DrawFit, Comparison},
    {PlotMethod::BestFitCurveShown, DrawPoints, Comparison},
    {PlotMethod::PointsSpline, DrawPoints, Comparison},
    {PlotMethod::Spline, DrawPoints, Comparison},
    {PlotMethod::PointsLine, DrawPoints, Comparison},
    {PlotMethod::HorzBar, DrawBars},
    {PlotMethod::HorzBarStacked, DrawBars, false, StackKind::Bars},
    {PlotMethod::HorzBarStackedPercent, DrawBars, false, StackKind::Bars},
    {PlotMethod::Step, DrawSteps, Comparison},
    {PlotMethod::Ribbon, DrawAreas, Comparison},
    {PlotMethod::HighLowBars, DrawHighLow},
    {PlotMethod::HighLowSticks, DrawHighLow},
    {PlotMethod::HighLowClose, DrawHighLow},
    {PlotMethod::OpenHighLowClose, DrawHighLow},
    {PlotMethod::CandleStick, DrawHighLow},
    {PlotMethod::StackedLines, DrawStackedAreas, false, StackKind::Areas},
    {PlotMethod::StackedPercentLines, DrawStackedAreas, false, StackKind::Areas},
};

bool Stacks(PlotMethod method)
{
    return std::any_of(plotTable.begin(), plotTable.end(), [method](const PlotTableRow &row) {
        return row.Method == method && row.Stack != StackKind::None;
    });
}

// ChooseStacking asks Stacks() first, so a method added here also needs a stacking row in the
// table, or it has no effect.
bool StacksPercent(PlotMethod method)
{
    return method == PlotMethod::AreaStackedPercent || method == PlotMethod::BarStackedPercent ||
           method == PlotMethod::HorzBarStackedPercent || method == PlotMethod::StackedPercentLines;
}

// Comparison subsets cannot be stacked: when nothing else is shown, the chart goes back to all subsets.
void LeaveComparisonOnly(BaseGrph &chart)
{
    const NCUIntArray &special = chart.SpecialSubsetLists[0];
    // An empty list passes this test too, so a chart without subsets in use also goes back to all
    // of them.
    if (!std::all_of(chart.SubsetsInUse->begin(), chart.SubsetsInUse->end(),
                     [&special](uint32_t subset) { return special.Contains(subset); }))
        return;
    if (chart.StyleSetSelector)
        chart.CustomPlotSet.RandomSubsetsToGraph.RemoveAll();
    // Both pointers now refer to the chart's own list; nothing is copied, and later changes of
    // SubsetList show through them.
    chart.SubsetsInUse = chart.TableSubsetsInUse = &chart.SubsetList;
}

} // namespace

bool Graph::ResetImage(ImageAction action, Extent size)
{
    return BuildImage(action, size, plotTable);
}

// Runs again in each layout pass, so it has to decide from the settings alone and not from what
// the pass before left.
void Graph::ChooseStacking()
{
    enum Side { LeftScale = 1, RightScale = 2 };
    // Sets the three stacking fields to zero and therefore has to come before the lines that fill
    // them.
    BaseGrph::ChooseStacking();
    HistogramMode = WorkingPlotSet.AxisMethod[0] == int(PlotMethod::Histogram);

    // A method that does not stack leaves the sides as they are; one that does overwrites them. If
    // the axis stacks on the left and a subset on the right scale stacks as well, StackedSide goes
    // from 1 to 2.
    const auto stack = [this](PlotMethod method, int side) {
        if (!Stacks(method))
            return;
        StackedSide = side;
        if (StacksPercent(method)) {
            StackedPercentSide = side;
            // With percentages the table lists the subsets that the chart shows, since the shares
            // refer to those.
            WorkingPlotSet.TableAllSubsets = 0;
            TableSubsetsInUse = SubsetsInUse;
        }
    };
    const PlotMethod method = PlotMethod(WorkingPlotSet.AxisMethod[size_t(StackedAxis)]);
    stack(method, LeftScale);
    if (Stacks(method) && !VertScrollActive)
        LeaveComparisonOnly(*this);
    if (SubsetMethods.IsEmpty())
        return;
    for (int i = 0; i < VisibleAxes.GetSize(); ++i) {
        // VisibleAxes holds axis numbers, while the subset lists go by position. StackedAxis is a
        // number, so it is compared with the entry and not with i.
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
    // A logarithmic scale takes the ordinary way even with horizontal bars.
    if (HorizontalBarMode && !side.Drawn.Log)
        DrawHorzBarValueAxis(dc, side.Side, pass);
    else
        BaseGrph::DrawYAxis(dc, side, pass);
}

void Graph::DrawXAxes(DeviceContext &dc, AxisPass pass)
{
    constexpr int lastDrawn = 3; // AxisScale.Display
    // Dates are asked for before horizontal bars and win when both modes are on. Unlike the method
    // of BaseGrph, this one draws no top axis and no extra axes.
    if (DateTimeMode) {
        if (XAxis.Display <= lastDrawn)
            DrawDateTimeXAxis(dc, pass);
    } else if (HorizontalBarMode) {
        DrawHorzBarPointAxis(dc, pass);
    } else {
        DrawXAxis(dc, ViewXAxis(XAxisKind::Bottom), pass);
    }
}
