// What the entries of the 2-D types do beyond setting a value: the places of the legend, and leaving the
// zoom. And which settings a change by the user stores.
#include "chart/ChartCall.h"
#include "graph2d/core/ContourScale.h"
#include "graph2d/interact/MenuRows.h"
#include "graph2d/interact/Zoom.h"

#include <algorithm>

namespace {

enum LegendStyles { UnderSample = 0, BesideSample = 1, InsideAxes = 2, OutsideAxes = 3, InsideCompact = 4 };

// A legend that comes back from inside the axes, or goes there again, looks as it did before.
void RememberLegendStyles(BaseGrph &chart)
{
    if (chart.RememberedSideLegendStyle == -1)
        chart.RememberedSideLegendStyle = std::min<int>(chart.LegendStyle, BesideSample);
    if (chart.RememberedInsideLegendStyle == -1)
        chart.RememberedInsideLegendStyle = chart.LegendStyle;
}

} // namespace

int ReadAxisLegend(RBaseEnt &chart)
{
    if (IsLegendHidden(chart))
        return LegendHidden;
    switch (chart.LegendStyle) {
    case UnderSample:
    case BesideSample:
        return chart.LegendLocation;
    case InsideAxes:
    case InsideCompact:
        return LegendInsideAxes;
    default:
        return LegendOutsideAxes;
    }
}

bool ChooseAxisLegend(RBaseEnt &target, int choice)
{
    auto &chart = static_cast<BaseGrph &>(target);
    RememberLegendStyles(chart);
    if (choice <= LegendRight) {
        if (choice != LegendHidden)
            chart.LegendStyle = chart.RememberedSideLegendStyle;
        return ChooseLegendSide(chart, choice);
    }
    if (choice == LegendInsideAxes) {
        const bool compact = chart.RememberedInsideLegendStyle == InsideCompact;
        chart.LegendStyle = compact ? InsideCompact : InsideAxes;
    } else {
        chart.LegendStyle = OutsideAxes;
        chart.MultiAxisStyle = 1; // only separated axes leave room beside them
    }
    if (chart.MenuItemSettings.ShowLegend)
        chart.ShowLegend = 1;
    return true;
}

// The bands of contours have one place for their legend.
int OfferLegendInside(const RBaseEnt &target)
{
    const auto &chart = static_cast<const BaseGrph &>(target);
    return HasContours(chart) ? NotOffered : Shown;
}

int OfferLegendOutside(const RBaseEnt &target)
{
    const auto &chart = static_cast<const BaseGrph &>(target);
    const NCUIntArray &bands =
        chart.AxisGroupCounts.IsEmpty() ? chart.AxisSubsetCounts : chart.AxisGroupCounts;
    return bands.GetSize() > 1 ? OfferLegendInside(chart) : int(NotOffered);
}

int OfferUndoZoom(const RBaseEnt &target)
{
    const auto &chart = static_cast<const BaseGrph &>(target);
    const int offer = chart.MenuItemSettings.UndoZoom;
    if (!chart.ZoomDirection || !offer)
        return NotOffered;
    return chart.Zoomed ? offer : int(Greyed);
}

bool UndoZoomByUser(RBaseEnt &target, int)
{
    auto &chart = static_cast<BaseGrph &>(target);
    if (!chart.ZoomDirection)
        return true;
    ChartCall call(chart);
    LeaveZoom(chart);
    if (chart.ObjectType == QCPGRAPH) {
        FinishUserChange(chart);
    } else {
        chart.ChangedByUser = chart.CustomStyleSetValid = 1;
        chart.RefreshAfterUserChange();
    }
    if (call.Alive())
        chart.NotifyParent(NotifyZoomUndone);
    return false; // the host has heard of it already
}

namespace {

enum StoringTypes : unsigned { None = 0, OfGraph = 1, OfSGraph = 2, OfPGraph = 4, Scattered = 6, All = 7 };

unsigned TypeOf(const BaseGrph &chart)
{
    return chart.ObjectType == QCGRAPH ? OfGraph : chart.ObjectType == QCSGRAPH ? OfSGraph : OfPGraph;
}

// Which settings join a change in the user's copy, and which in the host's.
constexpr struct {
    int PlotSet::*Setting;
    unsigned WithUsers;
    unsigned WithHosts;
} storedSettings[] = {
    {&PlotSet::GridLines, All, All},
    {&PlotSet::GridInFront, All, All},
    {&PlotSet::PointLabelOrientation, OfGraph | OfSGraph, OfGraph | OfSGraph},
    {&PlotSet::ComparisonAsNormal, All, OfGraph},
    {&PlotSet::IncludeDataLabels, Scattered, None},
    {&PlotSet::RandomPointsOn, OfGraph, OfGraph},
    {&PlotSet::TableAllSubsets, OfGraph, OfGraph},
};

void StoreMethods(const BaseGrph &chart, PlotSet &stored)
{
    const PlotSet &inEffect = chart.WorkingPlotSet;
    const size_t axes = chart.ObjectType == QCPGRAPH ? 1 : inEffect.AxisMethod.size();
    std::copy_n(inEffect.AxisMethod.begin(), axes, stored.AxisMethod.begin());
    std::copy_n(inEffect.ComparisonMethod.begin(), axes, stored.ComparisonMethod.begin());
}

// Images of lying bars have no table, but the choice stays for other methods.
int ChosenTableDisplay(BaseGrph &chart)
{
    const int inEffect = chart.WorkingStyle.GraphTableDisplay;
    return chart.HorizontalBarMode && inEffect == GraphOnly
               ? InStyleSet<&StyleSet::GraphTableDisplay>(chart, CopyInUse(chart))
               : inEffect;
}

} // namespace

void BaseGrph::StoreSettings()
{
    RBaseEnt::StoreSettings();
    const bool forHost = UserChangesToDefaultSet;
    const unsigned type = TypeOf(*this);
    const int pointsPerPage =
        ChosenPlotSet().PointsPerPage; // the copy in effect counts them when all are shown
    PlotSet &plot = forHost ? DefaultPlotSet : CustomPlotSet;
    for (const auto &row : storedSettings) {
        if (type & (forHost ? row.WithHosts : row.WithUsers))
            plot.*row.Setting = WorkingPlotSet.*row.Setting;
    }
    if (forHost && type != OfGraph)
        return;
    StoreMethods(*this, plot);
    StyleSet &style = forHost ? DefaultStyleSet : CustomStyleSet;
    style.MarkDataPoints = WorkingStyle.MarkDataPoints;
    style.SpareFlag = WorkingStyle.SpareFlag;
    if (type == OfGraph) {
        plot.PointsPerPage = pointsPerPage;
        style.GraphTableDisplay = ChosenTableDisplay(*this);
    }
    if (forHost || StyleSetSelector)
        return;
    // With his first change the user also takes over what the host chose to show.
    CustomPlotSet.RandomSubsetsToGraph = DefaultPlotSet.RandomSubsetsToGraph;
    if (type == OfGraph)
        CustomPlotSet.RandomPointsToGraph = DefaultPlotSet.RandomPointsToGraph;
}
