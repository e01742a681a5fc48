// The pop-up menu of a Graph.
#include "graph2d/interact/MenuRows.h"
#include "types/graph/Graph.h"

namespace {

using enum PlotMethod;
constexpr MenuRow methodRows[] = {
    RowsInPlace(
        MethodRows<Line, Step, Bar, HorzBar, HorzBarStacked, HorzBarStackedPercent, Points, Area, BarStacked,
                   BarStackedPercent, AreaStacked, AreaStackedPercent, BestFitLine, BestFitLineShown,
                   BestFitCurve, BestFitCurveShown, PointsLine, PointsSpline, Spline, Histogram, Ribbon>),
    RowsInPlace(HighLowRows),
};

// The line separates the two switches above it from the grid rows. If neither switch is offered it
// has to go too, or the submenu would begin with a line.
int OfferLineBelowSwitches(const RBaseEnt &chart)
{
    const MenuOffers &offers = chart.MenuItemSettings;
    return offers.GridInFront || offers.ExtendYTicks ? Shown : NotOffered;
}
constexpr MenuRow gridRows[] = {
    GridInFrontSwitch,          YTickExtensionSwitch,           MenuLine(OfferLineBelowSwitches),
    RowsInPlace(GridLinesRows), RowsInPlace(GridLineStyleRows),
};

constexpr MenuChoice displayChoice = Choice<InStyleSet<&StyleSet::GraphTableDisplay>>;
// The commands count up from GraphTableCommand in step with the rows, and all three rows share one
// choice. A new row needs both its own command and its own value.
constexpr MenuRow displayRows[] = {
    MenuEntry(62003, GraphTableCommand, displayChoice, GraphOnly),
    MenuEntry(62004, GraphTableCommand + 1, displayChoice, TableOnly),
    MenuEntry(62005, GraphTableCommand + 2, displayChoice, GraphAndTable),
};
constexpr MenuChoice tableChoice = Choice<InPlotSet<&PlotSet::TableAllSubsets>>;
constexpr MenuRow tableRows[] = {
    MenuEntry(62009, WhatToTableCommand, tableChoice, 0),
    MenuEntry(62010, WhatToTableCommand + 1, tableChoice, 1),
};

// The cast to BaseGrph is unchecked; it holds because these rows are reached only through the menu
// of a Graph, which derives from it.
int OfferSlantedLabels(const RBaseEnt &chart)
{
    return static_cast<const BaseGrph &>(chart).DateTimeMode ? NotOffered : Shown;
}
constexpr MenuChoice orientationChoice = Choice<InPlotSet<&PlotSet::PointLabelOrientation>>;
// Command offset and orientation value run together from 0 to 3. Only the last row has a condition
// of its own, so a chart in date mode keeps the first three.
constexpr MenuRow orientationRows[] = {
    MenuEntry(62006, LabelOrientationCommand, orientationChoice, 0),
    MenuEntry(62007, LabelOrientationCommand + 1, orientationChoice, 1),
    MenuEntry(62008, LabelOrientationCommand + 2, orientationChoice, 2),
    MenuEntry(62254, LabelOrientationCommand + 3, orientationChoice, 3, OfferSlantedLabels),
};

// The rows appear in the order of this array. The submenus refer to the arrays above, which
// therefore have to be defined first and need static storage.
constexpr MenuRow menuRows[] = {
    HostEntries(0),
    ViewingStyleMenu,
    BorderStyleMenu,
    FontSizeMenu,
    AxisLegendMenu,
    LegendSwitch,
    PrecisionMenu,
    Submenu(MethodTitle, methodRows, OfferMethods),
    DataShadowsMenu,
    Submenu(GridTitle, gridRows, Offered<&MenuOffers::GridLines>),
    MultiAxisMenu,
    Submenu(62040, displayRows, OfferedWhile<&MenuOffers::GraphTable, &ChartRecord::GraphTableEnabled>),
    Submenu(62041, tableRows, OfferedWhile<&MenuOffers::WhatToTable, &ChartRecord::GraphTableEnabled>),
    Submenu(62042, orientationRows, Offered<&MenuOffers::LabelOrientation>),
    ComparisonsSwitch,
    MarkPointsSwitch,
    TableAnnotationsSwitch,
    AnnotationsSwitch,
    UndoZoomEntry,
    RowsInPlace(LastRows),
};

} // namespace

std::span<const MenuRow> Graph::MenuRows() const
{
    // The caller gets a view and no copy; it stays valid because the array lives as long as the
    // program.
    return menuRows;
}
