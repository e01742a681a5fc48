// What the entries of the 2-D types do beyond setting a value: the places of the legend, and leaving the
// zoom.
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
    if (chart.ObjectType == QCPGRAPH)
        BeginUserChange(chart); // there it counts as a change of the settings
    chart.ChangedByUser = 1;
    chart.RefreshAfterUserChange();
    if (call.Alive())
        chart.NotifyParent(NotifyZoomUndone);
    return false; // the host has heard of it already
}
