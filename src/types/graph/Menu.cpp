// The pop-up menu of a Graph.
#include "graph2d/interact/MenuRows.h"
#include "types/graph/Graph.h"

namespace {

// Stacks of 100 percent need values of one sign.
int OfferPercentStacks(const RBaseEnt &target)
{
    const auto &chart = static_cast<const BaseGrph &>(target);
    return chart.NoStacking || chart.NoPercentStacking ? NotOffered : Shown;
}
int OfferStackedAreas(const RBaseEnt &target)
{
    const bool fromZ = static_cast<const BaseGrph &>(target).StackFromZData;
    return fromZ ? int(NotOffered) : OfferPercentStacks(target);
}
int OfferStackedBars(const RBaseEnt &target)
{
    return static_cast<const BaseGrph &>(target).NoStacking ? NotOffered : Shown;
}
int OfferHorzPercentBars(const RBaseEnt &target)
{
    const auto &chart = static_cast<const BaseGrph &>(target);
    return chart.AllowMethod.HorzBarStacked && !chart.NoPercentStacking ? Shown : NotOffered;
}

constexpr MenuRow methodRows[] = {
    MethodRow(62014, PlotMethod::Line, MethodOffered<&MethodOffers::Line>),
    MethodRow(62138, PlotMethod::Step, MethodOffered<&MethodOffers::Step>),
    MethodRow(62015, PlotMethod::Bar, MethodOffered<&MethodOffers::Bar>),
    MethodRow(62016, PlotMethod::HorzBar, MethodOffered<&MethodOffers::HorzBar>),
    MethodRow(62134, PlotMethod::HorzBarStacked, MethodOffered<&MethodOffers::HorzBarStacked>),
    MethodRow(62135, PlotMethod::HorzBarStackedPercent, OfferHorzPercentBars),
    MethodRow(62017, PlotMethod::Points, MethodOffered<&MethodOffers::Point>),
    MethodRow(62018, PlotMethod::Area, MethodOffered<&MethodOffers::Area>),
    MethodRow(62019, PlotMethod::BarStacked, OfferStackedBars),
    MethodRow(62020, PlotMethod::BarStackedPercent, OfferPercentStacks),
    MethodRow(62021, PlotMethod::AreaStacked, OfferStackedAreas),
    MethodRow(62022, PlotMethod::AreaStackedPercent, OfferPercentStacks),
    MethodRow(62023, PlotMethod::BestFitLine, MethodOffered<&MethodOffers::BestFitLine>),
    MethodRow(62024, PlotMethod::BestFitLineShown, MethodOffered<&MethodOffers::BestFitLine2>),
    MethodRow(62025, PlotMethod::BestFitCurve, MethodOffered<&MethodOffers::BestFitCurve>),
    MethodRow(62026, PlotMethod::BestFitCurveShown, MethodOffered<&MethodOffers::BestFitCurve2>),
    MethodRow(62027, PlotMethod::PointsLine, MethodOffered<&MethodOffers::PointsLine>),
    MethodRow(62028, PlotMethod::PointsSpline, MethodOffered<&MethodOffers::PointsSpline>),
    MethodRow(62029, PlotMethod::Spline, MethodOffered<&MethodOffers::Spline>),
    MethodRow(62030, PlotMethod::Histogram, MethodOffered<&MethodOffers::Histogram>),
    MethodRow(62144, PlotMethod::Ribbon, MethodOffered<&MethodOffers::Ribbon>),
    RowsInPlace(HighLowRows),
};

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

int OfferSlantedLabels(const RBaseEnt &chart)
{
    return static_cast<const BaseGrph &>(chart).DateTimeMode ? NotOffered : Shown;
}
constexpr MenuChoice orientationChoice = Choice<InPlotSet<&PlotSet::PointLabelOrientation>>;
constexpr MenuRow orientationRows[] = {
    MenuEntry(62006, LabelOrientationCommand, orientationChoice, 0),
    MenuEntry(62007, LabelOrientationCommand + 1, orientationChoice, 1),
    MenuEntry(62008, LabelOrientationCommand + 2, orientationChoice, 2),
    MenuEntry(62254, LabelOrientationCommand + 3, orientationChoice, 3, OfferSlantedLabels),
};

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
    return menuRows;
}
