/*
 * Draws the data of one axis at a time and works out beforehand what that drawing relies on.
 * PlotData asks once for all subsets together, or goes through them in runs when they have methods
 * of their own; both ways end in Plot, which looks up the plot function for the method and calls
 * it. The remaining functions leave their results in the chart: the order of the subsets, the
 * scales in use, the clamping range and whether hot spots are allowed.
 */
#include "graph2d/image/PlotData.h"

#include "chart/FlagScope.h"
#include "graph2d/plot/PlotCore.h"

#include <algorithm>

namespace {

void Plot(BaseGrph &chart, DeviceContext &dc, int position, int place, int runLength, StackBuild &bars,
          StackBuild &areas)
{
    const NCUIntArray &subsets = chart.VisibleAxisSubsets[size_t(position)];
    const bool comparison = chart.ComparisonPass != 0;
    // A negative place is raised to 0 here, so the first subset of the axis then decides the
    // method; the call below still gets the place unchanged.
    const PlotMethod method = chart.MethodOfSubset(position, int(subsets[std::max(place, 0)]), comparison);
    const PlotFunction draw = FindPlotFunction(chart, method, comparison);
    if (!draw)
        return;
    chart.SubsetColorIndex = 0;
    draw(chart, {.Target = dc,
                 .Stack = TraitsOf(method).Stack == StackKind::Areas ? areas : bars,
                 .Points = *chart.VisiblePointList,
                 .Position = position,
                 .Method = method,
                 .SubsetPosition = place,
                 .RunLength = runLength,
                 .Comparison = comparison});
}

} // namespace

void PlotData(BaseGrph &chart, DeviceContext &dc, int position)
{
    constexpr int manySubsets = 250;
    // One pair serves the whole axis: Plot gets both by reference in the normal pass, the
    // comparison pass and each run, and the next axis starts with new ones.
    StackBuild bars, areas;
    chart.ComparisonPass = 0; // a host may have set it
    if (chart.SubsetMethods.IsEmpty()) {
        Plot(chart, dc, position, PlotCall::AllSubsets, 1, bars, areas);
        if (!chart.WorkingPlotSet.ComparisonAsNormal) {
            // Plot reads this flag to pick the comparison function, so it must be up before the
            // call.
            const FlagScope comparing(chart.ComparisonPass);
            Plot(chart, dc, position, PlotCall::AllSubsets, 1, bars, areas);
        }
        return;
    }

    const NCUIntArray &subsets = chart.VisibleAxisSubsets[size_t(position)];
    if (subsets.GetSize() > manySubsets) {
        chart.AllocGdiCaches();
        chart.SharedGdiCaches = 1;
    }
    // Each run must hold at least one subset, or the loop would not end. Runs of 2, 1 and 3 start
    // at places 0, 2 and 3.
    for (int place = 0; place < subsets.GetSize();) {
        const int together = chart.SubsetsDrawnTogether(position, place);
        Plot(chart, dc, position, place, together, bars, areas);
        place += together;
    }
    if (chart.SharedGdiCaches) {
        chart.SharedGdiCaches = 0;
        chart.FreeGdiCaches();
    }
}

void SortByPriority(BaseGrph &chart)
{
    if (chart.SubsetMethods.IsEmpty() || chart.KeepSubsetOrder)
        return;
    struct Ranked {
        uint32_t Subset;
        int Priority;
    };
    for (int position = 0; position < chart.VisibleAxes.GetSize(); ++position) {
        NCUIntArray &subsets = chart.VisibleAxisSubsets[size_t(position)];
        std::vector<Ranked> order;
        for (const uint32_t subset : subsets)
            order.push_back(
                {subset, chart.GetPlotMethodPriority(chart.MethodOfSubset(position, int(subset), false))});
        // Equal priorities keep their order: subsets 4, 5, 6 with priorities 1, 3, 1 become 5, 4,
        // 6.
        std::stable_sort(order.begin(), order.end(),
                         [](const Ranked &a, const Ranked &b) { return a.Priority > b.Priority; });
        subsets.RemoveAll();
        for (const Ranked &ranked : order)
            subsets.Add(ranked.Subset);
    }
}

// A scale is shown when a subset is measured by it, or when the host wants it beside the other one.
void FindScalesInUse(BaseGrph &chart)
{
    DrawnScale &bottom = chart.XDrawn, &top = chart.TopXDrawn;
    // With PointIndexX, ForceShown cannot bring up the top scale, but a subset measured by it
    // still does so below.
    bottom.Used = chart.PointIndexX;
    top.Used = !chart.PointIndexX && chart.TopXAxis.ForceShown;
    chart.AnyLeftAxisInUse = chart.AnyRightAxisInUse = 0;
    chart.MainSubsetCount = {};
    // Slots beyond the visible axes are visited too, so that their scales lose flags from an
    // earlier layout.
    for (size_t i = 0; i < chart.LeftDrawn.size(); ++i) {
        DrawnScale &left = chart.LeftDrawn[i], &right = chart.RightDrawn[i];
        left.Used = right.Used = 0;
        if (int(i) >= chart.VisibleAxes.GetSize())
            continue;
        const size_t axis = std::min(size_t(chart.VisibleAxes[int(i)]), chart.RightAxis.size() - 1);
        for (uint32_t subset : chart.VisibleAxisSubsets[i]) {
            const SubsetAxes axes = chart.AxesOfSubset(int(i), int(subset));
            (axes.TopX ? top : bottom).Used = 1;
            (axes.Side == AxisSide::Right ? right : left).Used = 1;
            chart.MainSubsetCount[i] += !chart.SpecialSubsetLists[axis].Contains(subset);
        }
        const bool histogram = i == 0 && chart.ObjectType == QCGRAPH &&
                               chart.WorkingPlotSet.AxisMethod[0] == int(PlotMethod::Histogram);
        left.Used |= histogram; // it counts on the left scale
        right.Used = (right.Used || chart.RightAxis[axis].ForceShown) && !histogram;
        chart.AnyLeftAxisInUse |= left.Used;
        chart.AnyRightAxisInUse |= right.Used;
    }
}

long long ValuesInView(const BaseGrph &chart)
{
    const long long points = chart.VisiblePointList ? chart.VisiblePointList->GetSize() : 0;
    // The product is formed in 64 bits because points is a long long: 100000 subsets of 100000
    // points would overflow an int.
    return chart.SubsetsInUse ? chart.SubsetsInUse->GetSize() * points : 0;
}

void PreparePlotting(BaseGrph &chart)
{
    // With a width of 1000 and a margin of 50, X is kept from -50 to 1050.
    chart.PlotClampMinX = chart.PlotClampMinY = -float(chart.PlotClipMargin);
    chart.PlotClampMaxX = float(double(chart.LogicalExtent.Width) + chart.PlotClipMargin);
    chart.PlotClampMaxY = float(double(chart.LogicalExtent.Height) + chart.PlotClipMargin);
    chart.DataHotSpotsAllowed = ValuesInView(chart) <= chart.DataHotSpotLimit;
}
