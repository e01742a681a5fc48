// The pop-up menu of an SGraph.
#include "graph2d/interact/MenuRows.h"
#include "types/sgraph/SGraph.h"

namespace {

using enum PlotMethod;
// The stick entry carries the AreaStacked code, and the plot table in SGraph.cpp answers that code
// with DrawSticks. Both places must keep the same code, or the entry would pick another drawing.
constexpr MenuRow methodRows[] = {
    RowsInPlace(MethodRows<Points, Line, Step, Bar, Area>),
    StickRow(AreaStacked), // which an SGraph has not
    RowsInPlace(MethodRows<BestFitLine, BestFitCurve, PointsLine, PointsSpline, Spline, Bubble, Ribbon,
                           ContourLines, ContourColors>),
    RowsInPlace(HighLowRows),
};

// The line is offered as soon as one of the three switches above it can be; with all of them off
// it would stand at the top of the submenu with nothing to divide. ExtendPolarTicks counts because
// it is the flag that offers the X tick switch in gridRows.
int OfferLineBelowSwitches(const RBaseEnt &chart)
{
    const MenuOffers &offers = chart.MenuItemSettings;
    return offers.GridInFront || offers.ExtendYTicks || offers.ExtendPolarTicks ? Shown : NotOffered;
}
int &XTickExtension(RBaseEnt &chart, SettingCopy)
{
    // The cast is not checked at run time. It holds because MenuRows of SGraph, a BaseGrph, hands
    // out these rows.
    return static_cast<BaseGrph &>(chart).XAxis.TickExtension;
}
constexpr MenuRow gridRows[] = {
    GridInFrontSwitch,
    YTickExtensionSwitch,
    MenuSwitch(62244, ExtendXTicksCommand, Choice<XTickExtension>, Offered<&MenuOffers::ExtendPolarTicks>),
    MenuLine(OfferLineBelowSwitches),
    RowsInPlace(GridLinesRows),
    RowsInPlace(GridLineStyleRows),
};

constexpr MenuRow menuRows[] = {
    HostEntries(0),         ViewingStyleMenu,
    BorderStyleMenu,        FontSizeMenu,
    AxisLegendMenu,         LegendSwitch,
    PrecisionMenu,          Submenu(MethodTitle, methodRows, OfferMethods),
    DataShadowsMenu,        Submenu(GridTitle, gridRows, Offered<&MenuOffers::GridLines>),
    MultiAxisMenu,          DataLabelsSwitch,
    ComparisonsSwitch,      MarkPointsSwitch,
    TableAnnotationsSwitch, AnnotationsSwitch,
    UndoZoomEntry,          RowsInPlace(LastRows),
};

} // namespace

std::span<const MenuRow> SGraph::MenuRows() const
{
    return menuRows;
}
