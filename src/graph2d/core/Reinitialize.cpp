// From what the host has set to what layout and drawing read: checked settings, lists of subsets and axes,
// ranges, pages. Reinitialize does all of it, ReinitializeCustoms what a scroll, a zoom or a choice of the
// user changes.
#include "chart/Diagnostics.h"
#include "chart/FlagScope.h"
#include "chart/state/IndexLists.h"
#include "graph2d/core/BarSpacing.h"
#include "graph2d/core/Bubbles.h"
#include "graph2d/core/Paging.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/core/Statistics.h"
#include "graph2d/core/SubsetRoles.h"
#include "graph2d/interact/Zoom.h"
#include "platform/kernel/Processor.h"

#include <algorithm>

namespace {

constexpr uint32_t MostAxes = 6;

// A legend outside stands beside each band, which only separated axes have.
void CheckLegendStyle(BaseGrph &chart)
{
    enum { InsideBands = 2, OutsideBands = 3 };
    if (chart.LegendStyle == OutsideBands && !chart.MultiAxisStyle)
        chart.LegendStyle = InsideBands;
}

// No pages where one would show all subsets.
void DropSinglePages(BaseGrph &chart)
{
    for (StyleSet *set : {&chart.DefaultStyleSet, &chart.CustomStyleSet}) {
        if (set->SubsetsPerPage >= chart.SubsetCount)
            set->SubsetsPerPage = 0;
    }
}

void CheckSettings(BaseGrph &chart)
{
    if (chart.RememberedInsideLegendStyle == -1)
        chart.RememberedInsideLegendStyle = chart.LegendStyle;
    CheckLegendStyle(chart);
    if (chart.AxisSeparationPercent < 0 || chart.AxisSeparationPercent > 300)
        chart.AxisSeparationPercent = 100;
    if (chart.LogDecadeLimit <= 0)
        chart.LogDecadeLimit = 7;
    if (chart.AreaPercent == 0)
        chart.AreaPercent = 100;
    DropSinglePages(chart);
}

// Zeros in a list that got its length in advance are no values yet.
template <typename List> bool HasValues(const BaseGrph &chart, const List &list)
{
    return !list.IsEmpty() && (list.GetSize() < chart.FirstCellsInAdvance ||
                               std::any_of(list.begin(), list.end(), [](auto value) { return value != 0; }));
}

// Numbers of subsets that do not make up the whole chart are replaced by one axis with all of them.
void CheckAxisCounts(BaseGrph &chart)
{
    NCUIntArray &counts = chart.AxisSubsetCounts;
    if (counts.GetSize() > int(MostAxes))
        counts.SetSize(int(MostAxes));
    uint64_t sum = 0;
    bool valid = true;
    for (uint32_t count : counts) {
        sum += count;
        valid = valid && count != 0;
    }
    if (!valid || sum != uint64_t(chart.SubsetCount)) {
        counts = {uint32_t(chart.SubsetCount)};
        chart.AxisProportions.RemoveAll();
    }
}

// What several axes leave no room for.
void DropSingleAxisFeatures(BaseGrph &chart)
{
    if (chart.AxisSubsetCounts.GetSize() < 2)
        return;
    chart.AllowMethod.Histogram = 0;
    chart.AllowMethod.HorzBar = 0;
    chart.AllowMethod.Bubble = 0;
    chart.AutoStatCodes.RemoveAll();
    chart.LimitZoneMode = 0;
    chart.DefaultStyleSet.SubsetsPerPage = 0;
    chart.CustomStyleSet.SubsetsPerPage = 0;
    chart.NoSubsetScrolling = 1;
}

void AddRun(NCUIntArray &list, int first, int count)
{
    for (int i = 0; i < count; ++i)
        list.Add(uint32_t(first + i));
}

// The last subsets of an axis are measured by its right scale, those before them are comparison subsets.
void ListAxisSubsets(BaseGrph &chart)
{
    int first = 0;
    for (size_t axis = 0; axis < MostAxes; ++axis) {
        const int count = int(chart.AxisSubsetCounts[int(axis)]);
        int comparison = 0, right = 0;
        if (count > 0) { // settings of axes without subsets wait for their return
            comparison = std::max(chart.ComparisonSubsetCounts[axis], 0);
            right = std::max(chart.RightAxisSubsetCounts[axis], 0);
            if (int64_t(comparison) + right > count)
                comparison = right = 0;
            chart.ComparisonSubsetCounts[axis] = comparison;
            chart.RightAxisSubsetCounts[axis] = right;
        }
        const int special = comparison + right;
        chart.AxisSubsetLists[axis].RemoveAll();
        chart.SpecialSubsetLists[axis].RemoveAll();
        chart.RightAxisSubsetLists[axis].RemoveAll();
        AddRun(chart.AxisSubsetLists[axis], first, count);
        AddRun(chart.SpecialSubsetLists[axis], first + count - special, special);
        AddRun(chart.RightAxisSubsetLists[axis], first + count - right, right);
        first += count;
    }

    int &last = chart.LastSubsetsCount;
    if (last < 0 || last >= chart.SubsetCount)
        last = 0;
    chart.LastSubsets.RemoveAll();
    AddRun(chart.LastSubsets, chart.SubsetCount - last, last);
}

void ListAxisGroups(BaseGrph &chart)
{
    const uint32_t axes = uint32_t(chart.AxisSubsetCounts.GetSize());
    uint32_t first = 0;
    for (size_t group = 0; group < MostAxes; ++group) {
        const uint32_t count = std::min(chart.AxisGroupCounts[int(group)], axes - first);
        chart.AxisGroupLists[group].RemoveAll();
        AddRun(chart.AxisGroupLists[group], int(first), int(count));
        first += count;
    }
}

// Comparison and right-hand subsets whose points are all equal: limits and averages.
void ListFlatSubsets(BaseGrph &chart)
{
    chart.FlatSubsets.RemoveAll();
    if (!chart.PointIndexX || chart.NoFlatSubsetList)
        return;
    for (const NCUIntArray &list : chart.SpecialSubsetLists) {
        for (uint32_t subset : list) {
            const double first = chart.YAt(chart.Cell(int(subset), 0));
            int point = 1;
            for (; point < chart.PointCount; ++point) {
                const double value = chart.YAt(chart.Cell(int(subset), point));
                if (value != first && value != chart.NullValue)
                    break;
            }
            if (point == chart.PointCount)
                chart.FlatSubsets.Add(subset);
        }
    }
}

void CheckSteps(BaseGrph &chart)
{
    VisitScales(chart, [](AxisScale &scale) {
        for (double *step : {&scale.ManualMajorStep, &scale.ManualMinorStep}) {
            if (!(*step > 0))
                *step = 1.0;
        }
    });
}

void CheckPlotSet(BaseGrph &chart, PlotSet &set, StyleSet &style)
{
    const int points = chart.PointCount;
    const int axes = chart.AxisSubsetCounts.GetSize();
    set.PointsPerPage = chart.ObjectType == QCGRAPH ? std::min(set.PointsPerPage, points) : points;
    if (set.PointsPerPage < 2)
        set.PointsPerPage = 0;

    if (chart.PointIndexX && chart.NoStacking) {
        std::replace_if(
            set.AxisMethod.begin(), set.AxisMethod.begin() + std::min(axes, int(MostAxes)),
            [](int method) { return NeedsStacking(PlotMethod(method)); }, int(PlotMethod::Line));
    }
    if (!chart.PointIndexX)
        style.GraphTableDisplay = 0;
}

// The subsets of a high-low figure are shown together. The host's number counts again with other methods.
int SubsetsPerPage(BaseGrph &chart, const PlotSet &set, const StyleSet &style)
{
    const bool isFigure = chart.AxisSubsetCounts.GetSize() < 2 && chart.AxisHighLowType[0] &&
                          set.AxisMethod[0] == int(PlotMethod::HighLow);
    return !isFigure && CountMovingSubsets(chart) > 0 ? style.SubsetsPerPage : 0;
}

void TakeSettingsIntoEffect(BaseGrph &chart)
{
    DropSinglePages(chart);
    CheckPlotSet(chart, chart.DefaultPlotSet, chart.DefaultStyleSet);
    CheckPlotSet(chart, chart.CustomPlotSet, chart.CustomStyleSet);

    PlotSet &set = chart.ChosenPlotSet();
    const StyleSet &style = chart.ChosenStyleSet();
    DropBeyond(set.RandomSubsetsToGraph, chart.SubsetCount, Diagnostic::InvalidSubsetToGraph);
    if (set.RandomPointsOn)
        DropBeyond(set.RandomPointsToGraph, chart.PointCount, Diagnostic::InvalidPointToGraph);

    const NCUIntArray &subsets = set.RandomSubsetsToGraph, &points = set.RandomPointsToGraph;
    const int perPage = SubsetsPerPage(chart, set, style);
    chart.SubsetsInUse = perPage >= 1        ? &chart.PageSubsetList
                         : subsets.IsEmpty() ? &chart.SubsetList
                                             : &subsets;
    const bool tableShowsAll = set.TableAllSubsets && set.AxisMethod[0] != int(PlotMethod::Histogram);
    chart.TableSubsetsInUse = tableShowsAll ? &chart.SubsetList : chart.SubsetsInUse;
    const bool allPoints = set.PointsPerPage == 0 || set.PointsPerPage == chart.PointCount;
    if (set.RandomPointsOn)
        chart.VisiblePointList = points.IsEmpty() ? &chart.PointList : &points;
    else
        chart.VisiblePointList = allPoints ? &chart.PointList : &chart.PagePointList;

    PlotSet &working = chart.WorkingPlotSet;
    working = set;
    for (int &method : working.AxisMethod) {
        if (chart.ObjectType == QCGRAPH && chart.NoStacking)
            method = int(WithoutStacking(PlotMethod(method)));
    }
    working.RandomSubsetsToGraph.RemoveAll();
    working.RandomPointsToGraph.RemoveAll();
    if (!chart.DataLabelsAllowed)
        working.IncludeDataLabels = 0;
    if (set.RandomPointsOn)
        working.PointsPerPage = chart.VisiblePointList->GetSize();
    else if (working.PointsPerPage == 0)
        working.PointsPerPage = chart.PointCount;
    chart.WorkingStyle.SubsetsPerPage = perPage;
    chart.WorkingStyle.GraphTableDisplay = style.GraphTableDisplay;

    // A subset with a scale choice in its method does not turn the chart.
    const auto horizontal = [](uint32_t method) {
        return method >= uint32_t(PlotMethod::HorzBar) &&
               method <= uint32_t(PlotMethod::HorzBarStackedPercent);
    };
    chart.HorizontalBarMode = horizontal(uint32_t(working.AxisMethod[0])) ||
                              std::any_of(chart.SubsetMethods.begin(), chart.SubsetMethods.end(), horizontal);
}

void CopyPlotSet(const BaseGrph &chart, const PlotSet &from, PlotSet &to)
{
    NCUIntArray points = std::move(to.RandomPointsToGraph);
    to = from;
    if (chart.ObjectType != QCGRAPH) // where nobody chooses points
        to.RandomPointsToGraph = std::move(points);
}

} // namespace

void BaseGrph::CheckSizes()
{
    RBaseEnt::CheckSizes();
    for (int *size : {&AxisAnnotationTextSize, &LineAnnotationTextSize})
        *size = std::clamp(*size, 20, 500);
    constexpr int mostRows = 20, mostLabels = 1000;
    KeepWithin(MultiLinePointLabels, 0, mostRows);
    for (TickLimits *limits : {&XTickLimits, &TopXTickLimits, &ContourTickLimits})
        KeepWithin(limits->MaxGridLabels, 0, mostLabels);
    for (auto *sides : {&LeftTickLimits, &RightTickLimits}) {
        for (TickLimits &limits : *sides)
            KeepWithin(limits.MaxGridLabels, 0, mostLabels);
    }
    constexpr double widestGap = 1000; // characters
    for (double *gap : {&LeftMarginFactor, &RightMarginFactor, &YNumberBandExtra, &YNumberGap,
                        &XNumberBandExtra, &XNumberGap})
        KeepWithin(*gap, -widestGap, widestGap);
    constexpr float widestPad = 1000; // point spacings
    for (float *pad : {&LineXPad, &AreaXPad, &BarXPad})
        KeepWithin(*pad, 0.0f, widestPad);
    constexpr int mostPercent = 10000;
    VisitScales(*this, [](AxisScale &scale) {
        scale.CheckExponents();
        KeepWithin(scale.ExpandLowPercent, 0, mostPercent);
        KeepWithin(scale.ExpandShiftPercent, -mostPercent, mostPercent);
    });

    KeepWithin(MarkerScale, 0, 2);
    KeepWithin(MonoSymbolSpacing, 0, 9);
    KeepWithin(ContourLabelSpacing, 0, 9);
    if (ObjectType == QCGRAPH && std::abs(BarWidth) > 0) // neither automatic nor NaN
        KeepWithin(BarWidth, 0.25, 1.5);
    enum { Small = 0, Medium = 1, Large = 2 }; // bubbles
    if (BubbleSize != Small && BubbleSize != Large)
        BubbleSize = Medium;
}

bool BaseGrph::Reinitialize()
{
    ReleaseWideRegisters();
    try {
        CheckSizes();
        CheckSettings(*this);
        // A Graph never has X positions of its own; the other types lose them with their X data.
        PointIndexX =
            ObjectType == QCGRAPH || (!HasValues(*this, DataArrays[DataX]) && !HasValues(*this, XDataD));
        ForgetAddedSubsets(*this);
        CheckAxisCounts(*this);
        DropSingleAxisFeatures(*this);
        if (AxisSubsetCounts.GetSize() > 1 && AxisGroupCounts.GetSize() != 1)
            VertZoomScroll = 0;
        ListAxisSubsets(*this);
        if (!SubsetMajorCells)
            AutoStatCodes.RemoveAll();
        if (!AutoStatCodes.IsEmpty()) {
            BuildAutoStatSubsets();
            ListAxisSubsets(*this);
        }
        ListAxisGroups(*this);

        RBaseEnt::Reinitialize();
        ListFlatSubsets(*this);
        if (!UseVisibleLists && !ComputeAxisRanges()) {
            Drawable = 0;
            return false;
        }
    } catch (...) {
        return FailToReinitialize();
    }
    return ReinitializeCustoms();
}

bool BaseGrph::ReinitializeCustoms()
{
    bool zoomUndone = false;
    try {
        // While scroll bars come and go the window changes its size; the image then waits for the caller.
        const FlagScope holdSizeHandling(SizeHandlingHeld);
        CheckLegendStyle(*this);
        WorkingAxis = 0;
        if (ObjectType == QCGRAPH && DateTimeMode)
            FillDateData();
        CheckSteps(*this);
        DropSingleAxisFeatures(*this);
        if (!SubsetMajorCells)
            AutoStatCodes.RemoveAll();

        RBaseEnt::ReinitializeCustoms();
        TakeSettingsIntoEffect(*this);
        PreparePages();
        while (!ListVisibleAxes()) {
            LeaveZoom(*this);
            zoomUndone = true;
            TakeSettingsIntoEffect(*this);
            PreparePages();
        }
        // A user may have chosen them, or others in their place.
        if (ShowsBubbles(*this) != (RoomForBubbles != 0) && !UseVisibleLists && !ComputeAxisRanges()) {
            Drawable = 0;
            return false;
        }
        if (!UseVisibleLists) // else the image finds the ranges
            FindBarSpacing(*this);
        LeaveRoomForBars(*this);
    } catch (...) {
        return FailToReinitialize();
    }
    // The host may change or destroy the chart now, so everything else is done.
    if (zoomUndone && !NotifyParent(NotifyZoomUndone))
        return false;
    return TellReinitialized();
}

void BaseGrph::StartUsersSettings()
{
    RBaseEnt::StartUsersSettings();
    CopyPlotSet(*this, DefaultPlotSet, CustomPlotSet);
    SavedPaging[2] = SavedPaging[1]; // a zoom that ends later gives them back
}

void BaseGrph::EndUsersSettings()
{
    RBaseEnt::EndUsersSettings();
    CopyPlotSet(*this, CustomPlotSet, DefaultPlotSet);
    SavedPaging[1] = SavedPaging[2];
}

int BaseGrph::GetPlotMethodPriority(PlotMethod method)
{
    return TraitsOf(ReadSubsetMethod(uint32_t(method)).Method).Priority;
}
