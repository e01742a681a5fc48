// The pop-up menu of a PGraph. What it calls its grid depends on the view.
#include "graph2d/interact/MenuRows.h"
#include "types/polar/PolarLayout.h"

namespace {

// The casts in these rules hold because the rows are returned by PGraph::MenuRows, and a PGraph is
// a BaseGrph.
bool IsSmithChart(const RBaseEnt &chart)
{
    return IsSmith(static_cast<const BaseGrph &>(chart).PolarMode);
}
bool IsStacked(const RBaseEnt &chart)
{
    return static_cast<const BaseGrph &>(chart).PolarMode == StackedPolarView;
}
int OfferSmith(const RBaseEnt &chart)
{
    return IsSmithChart(chart) ? Shown : NotOffered;
}
int OfferPolar(const RBaseEnt &chart)
{
    return IsSmithChart(chart) ? NotOffered : Shown;
}
// Stacked polar charts have one way to be drawn.
template <OfferRule Offer> int UnlessStacked(const RBaseEnt &chart)
{
    return IsStacked(chart) ? int(NotOffered) : Offer(chart);
}
// The counterpart of UnlessStacked: of two rows wrapped one in each, at most one shows, so one can
// stand in for the other.
template <OfferRule Offer> int WhileStacked(const RBaseEnt &chart)
{
    return IsStacked(chart) ? Offer(chart) : int(NotOffered);
}

constexpr MenuRow methodRows[] = {
    RowsInPlace(MethodRows<PlotMethod::Points, PlotMethod::Line>),
    StickRow(PlotMethod::Bar),
    RowsInPlace(MethodRows<PlotMethod::PointsLine>),
};
int OfferPolarMethods(const RBaseEnt &chart)
{
    const auto &graph = static_cast<const BaseGrph &>(chart);
    return graph.AllowMethodMenu && !IsStacked(chart) ? graph.MenuItemSettings.PlotMethod : int(NotOffered);
}

// The two rows for ring labels work the same switch and differ in their text; View picks the one
// for the current view. The test relies on NotOffered being zero.
template <OfferRule View> int OfferRingLabels(const RBaseEnt &chart)
{
    return View(chart) ? chart.MenuItemSettings.GridInFront : int(NotOffered);
}
// Here GridInFront says whether radius labels are shown; PolarImage::Draw puts the grid below the
// data whatever its value.
constexpr MenuChoice ringLabels = Choice<InPlotSet<&PlotSet::GridInFront>>;
// Y values are radii, so the ticks along the radius belong to the left axis; those of the degrees
// below belong to XAxis.
constexpr MenuChoice radiusTicks = {
    [](RBaseEnt &c) { return static_cast<BaseGrph &>(c).LeftAxis[0].TickExtension; },
    [](RBaseEnt &c, int on) { return static_cast<BaseGrph &>(c).LeftAxis[0].TickExtension = on, true; }};
constexpr MenuChoice degreeTicks = {
    [](RBaseEnt &c) { return static_cast<BaseGrph &>(c).XAxis.TickExtension; },
    [](RBaseEnt &c, int on) { return static_cast<BaseGrph &>(c).XAxis.TickExtension = on, true; }};
// Reads the same three host settings as the switches above the line, so that the submenu does not
// begin with a line when none of them is offered.
int OfferLineBelowSwitches(const RBaseEnt &chart)
{
    const MenuOffers &offers = chart.MenuItemSettings;
    return offers.GridInFront || offers.ExtendYTicks || offers.ExtendPolarTicks ? Shown : NotOffered;
}
// Smith and polar rows use the same commands and values under different names. Their offer rules
// must stay exclusive, or two rows with one command would show together.
constexpr MenuRow gridRows[] = {
    MenuSwitch(62067, GridInFrontCommand, ringLabels, OfferRingLabels<OfferSmith>),
    MenuSwitch(62066, GridInFrontCommand, ringLabels, OfferRingLabels<OfferPolar>),
    MenuSwitch(62246, ExtendXTicksCommand, radiusTicks, Offered<&MenuOffers::ExtendYTicks>),
    MenuSwitch(62245, ExtendYTicksCommand, degreeTicks, Offered<&MenuOffers::ExtendPolarTicks>),
    MenuLine(OfferLineBelowSwitches),
    MenuEntry(62063, GridLinesCommand, GridLinesChoice, AllGridLines, OfferSmith),
    MenuEntry(62064, GridLinesCommand + 1, GridLinesChoice, YGridLines, OfferSmith),
    MenuEntry(62065, GridLinesCommand + 2, GridLinesChoice, XGridLines, OfferSmith),
    MenuEntry(62060, GridLinesCommand, GridLinesChoice, AllGridLines, OfferPolar),
    MenuEntry(62061, GridLinesCommand + 1, GridLinesChoice, YGridLines, OfferPolar),
    MenuEntry(62062, GridLinesCommand + 2, GridLinesChoice, XGridLines, OfferPolar),
    MenuEntry(62002, GridLinesCommand + 3, GridLinesChoice, NoGridLines),
    RowsInPlace(GridLineStyleRows),
};

// Works on a copy, so the shared row keeps its own rule. The new rule replaces the old one and
// does not add to it, which is why the rules passed below name the host's setting again.
constexpr MenuRow Unless(MenuRow row, OfferRule offer)
{
    row.Offer = offer;
    return row;
}
constexpr MenuRow menuRows[] = {
    HostEntries(0),
    Unless(ViewingStyleMenu, UnlessStacked<Offered<&MenuOffers::ViewingStyle>>),
    Unless(PlainStyleMenu, WhileStacked<Offered<&MenuOffers::ViewingStyle>>),
    BorderStyleMenu,
    FontSizeMenu,
    LegendMenu,
    LegendSwitch,
    PrecisionMenu,
    Submenu(MethodTitle, methodRows, OfferPolarMethods),
    Unless(DataShadowsMenu, UnlessStacked<Offered<&MenuOffers::DataShadows>>),
    Unless(DataLabelsSwitch,
           UnlessStacked<OfferedWhile<&MenuOffers::DataLabels, &Graph2DRecord::DataLabelsAllowed, BaseGrph>>),
    Unless(MarkPointsSwitch, UnlessStacked<Offered<&MenuOffers::MarkDataPoints>>),
    Submenu(GridTitle, gridRows, Offered<&MenuOffers::GridLines>),
    ComparisonsSwitch,
    TableAnnotationsSwitch,
    AnnotationsSwitch,
    UndoZoomEntry,
    RowsInPlace(LastRows),
};

} // namespace

std::span<const MenuRow> PGraph::MenuRows() const
{
    return menuRows;
}
