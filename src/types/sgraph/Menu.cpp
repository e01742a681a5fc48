// The pop-up menu of an SGraph.
#include "graph2d/interact/MenuRows.h"
#include "types/sgraph/SGraph.h"

namespace {

// Sticks have the code of stacked areas, which an SGraph has not.
constexpr PlotMethod Stick = PlotMethod::AreaStacked;

constexpr MenuRow methodRows[] = {
    MethodRow(62017, PlotMethod::Points, MethodOffered<&MethodOffers::Point>),
    MethodRow(62014, PlotMethod::Line, MethodOffered<&MethodOffers::Line>),
    MethodRow(62138, PlotMethod::Step, MethodOffered<&MethodOffers::Step>),
    MethodRow(62015, PlotMethod::Bar, MethodOffered<&MethodOffers::Bar>),
    MethodRow(62018, PlotMethod::Area, MethodOffered<&MethodOffers::Area>),
    MethodRow(62053, Stick, MethodOffered<&MethodOffers::Stick>),
    MethodRow(62023, PlotMethod::BestFitLine, MethodOffered<&MethodOffers::BestFitLine>),
    MethodRow(62025, PlotMethod::BestFitCurve, MethodOffered<&MethodOffers::BestFitCurve>),
    MethodRow(62027, PlotMethod::PointsLine, MethodOffered<&MethodOffers::PointsLine>),
    MethodRow(62028, PlotMethod::PointsSpline, MethodOffered<&MethodOffers::PointsSpline>),
    MethodRow(62029, PlotMethod::Spline, MethodOffered<&MethodOffers::Spline>),
    MethodRow(62054, PlotMethod::Bubble, MethodOffered<&MethodOffers::Bubble>),
    MethodRow(62144, PlotMethod::Ribbon, MethodOffered<&MethodOffers::Ribbon>),
    MethodRow(62145, PlotMethod::ContourLines, MethodOffered<&MethodOffers::ContourLines>),
    MethodRow(62146, PlotMethod::ContourColors, MethodOffered<&MethodOffers::ContourColors>),
    RowsInPlace(HighLowRows),
};

int OfferLineBelowSwitches(const RBaseEnt &chart)
{
    const MenuOffers &offers = chart.MenuItemSettings;
    return offers.GridInFront || offers.ExtendYTicks || offers.ExtendPolarTicks ? Shown : NotOffered;
}
int &XTickExtension(RBaseEnt &chart, SettingCopy)
{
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
