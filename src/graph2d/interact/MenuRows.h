// Entries that the 2-D types share in their pop-up menus: plotting methods, grid, legend, axes, zoom.
#pragma once

#include "chart/menu/CommonRows.h"
#include "graph2d/interact/OfferedMethods.h"

// The copy argument picks the working, the default or the customized plot set, and the result is a
// reference to the member there. So this one function serves Choice for reading as well as for
// writing. The cast holds only for 2-D charts, which keeps rows built on it out of other menus.
template <int PlotSet::*Field> int &InPlotSet(RBaseEnt &chart, SettingCopy copy)
{
    auto &graph = static_cast<BaseGrph &>(chart);
    return CopyOf(graph.WorkingPlotSet, graph.DefaultPlotSet, graph.CustomPlotSet, copy).*Field;
}

// Plotting method, of the only axis

inline int &FirstAxisMethod(RBaseEnt &chart, SettingCopy copy)
{
    auto &graph = static_cast<BaseGrph &>(chart);
    // Only axis 0 is reached, so these rows fit a chart with a single axis; OfferMethods withholds
    // the submenu from the others.
    return CopyOf(graph.WorkingPlotSet, graph.DefaultPlotSet, graph.CustomPlotSet, copy).AxisMethod[0];
}
constexpr MenuRow MethodRow(int text, PlotMethod method, OfferRule offer)
{
    // The command is the base number plus the code of the method. Two rows with the same code
    // share a command, so their offer rules have to keep them from showing together.
    return MenuEntry(text, PlottingMethodCommand + int(method), Choice<FirstAxisMethod>, int(method), offer);
}
// The search runs while compiling. For a method that offeredMethods lacks it would read the end of
// the table, which is no constant expression, so the build stops there.
template <PlotMethod Method>
constexpr const OfferedMethod &OfferOf = *std::ranges::find(offeredMethods, Method, &OfferedMethod::Method);

template <PlotMethod Method> constexpr MenuRow MethodRowOf()
{
    // Method is a template argument, so the lambda captures nothing and can serve as a plain
    // function. Text and command are fixed while compiling; only this question waits for the
    // chart.
    return MethodRow(OfferOf<Method>.MenuText, Method, [](const RBaseEnt &chart) {
        return OfferOf<Method>.IsOffered(static_cast<const BaseGrph &>(chart)) ? int(Shown) : int(NotOffered);
    });
}
// The rows stand in the order of the template arguments, not in that of offeredMethods.
template <PlotMethod... Methods> constexpr std::array MethodRows = {MethodRowOf<Methods>()...};

// Sticks have no code of their own: each type that draws them uses one which it has no other use for.
inline int OfferSticks(const RBaseEnt &chart)
{
    return static_cast<const BaseGrph &>(chart).AllowMethod.Stick ? Shown : NotOffered;
}
constexpr MenuRow StickRow(PlotMethod code)
{
    return MethodRow(62053, code, OfferSticks);
}
// High-low figures are called by their values: 1 and 2 high and low, 3 with close, 4 with open, 5 candle
// sticks.
template <int Type> int HighLowOffered(const RBaseEnt &chart)
{
    // Type 2 counts as 1, and numbers outside 0 to 5 become 6. So 2 shows the row with
    // HighLowOffered<1>, while -1 and 7 show the one with HighLowOffered<6>. Type 0 matches none
    // of the rows below.
    constexpr int undefined = 6;
    const int type = static_cast<const BaseGrph &>(chart).AxisHighLowType[0];
    const int named = type == 2 ? 1 : type < 0 || type > 5 ? undefined : type;
    return named == Type ? Shown : NotOffered;
}
// All five write the same method and share its command; they differ in text and rule. The rules
// exclude each other, so at most one of them is on the menu.
inline constexpr MenuRow HighLowRows[] = {
    MethodRow(62031, PlotMethod::HighLow, HighLowOffered<1>),
    MethodRow(62032, PlotMethod::HighLow, HighLowOffered<3>),
    MethodRow(62033, PlotMethod::HighLow, HighLowOffered<4>),
    MethodRow(62034, PlotMethod::HighLow, HighLowOffered<5>),
    MethodRow(62035, PlotMethod::HighLow, HighLowOffered<6>),
};
constexpr int MethodTitle = 62036;
inline int OfferMethods(const RBaseEnt &chart)
{
    const auto &graph = static_cast<const BaseGrph &>(chart);
    const bool oneAxis = graph.AxisSubsetCounts.GetSize() == 1;
    return graph.AllowMethodMenu && oneAxis ? graph.MenuItemSettings.PlotMethod : int(NotOffered);
}

// Grid

constexpr MenuRow GridInFrontSwitch = MenuSwitch(
    62039, GridInFrontCommand, Choice<InPlotSet<&PlotSet::GridInFront>>, Offered<&MenuOffers::GridInFront>);
// All axes follow the first one.
constexpr MenuChoice YTickExtension = {
    [](RBaseEnt &c) { return static_cast<BaseGrph &>(c).LeftAxis[0].TickExtension; },
    [](RBaseEnt &c, int on) {
        // The switch reads its state from the first axis alone, so the others have to be written
        // with it or its mark would not hold for them.
        for (AxisScale &axis : static_cast<BaseGrph &>(c).LeftAxis)
            axis.TickExtension = on;
        return true;
    }};
constexpr MenuRow YTickExtensionSwitch =
    MenuSwitch(62241, ExtendYTicksCommand, YTickExtension, Offered<&MenuOffers::ExtendYTicks>);

constexpr MenuChoice GridLinesChoice = Choice<InPlotSet<&PlotSet::GridLines>>;
inline constexpr MenuRow GridLinesRows[] = {
    MenuEntry(61999, GridLinesCommand, GridLinesChoice, AllGridLines),
    MenuEntry(62000, GridLinesCommand + 1, GridLinesChoice, YGridLines),
    MenuEntry(62001, GridLinesCommand + 2, GridLinesChoice, XGridLines),
    MenuEntry(62002, GridLinesCommand + 3, GridLinesChoice, NoGridLines),
};
constexpr MenuChoice GridLineStyleChoice = Choice<Single<&Graph2DRecord::GridLineStyle, BaseGrph>>;
inline constexpr MenuRow GridLineStyleRows[] = {
    MenuLine(),
    MenuEntry(62223, GridLineStyleCommand, GridLineStyleChoice, 0),
    MenuEntry(62224, GridLineStyleCommand + 1, GridLineStyleChoice, 1),
    MenuEntry(62225, GridLineStyleCommand + 2, GridLineStyleChoice, 2),
    MenuEntry(62226, GridLineStyleCommand + 3, GridLineStyleChoice, 3),
    MenuEntry(62227, GridLineStyleCommand + 4, GridLineStyleChoice, 4),
};
constexpr int GridTitle = 62038;

// Legend of Graph and SGraph, which also stands inside the axes or beside them

enum AxisLegend { LegendInsideAxes = LegendRight + 1, LegendOutsideAxes };
// Joins two settings into one list: a hidden legend comes first, then the styles beside the graph
// give their location, and the remaining styles give one of the two values of AxisLegend.
int ReadAxisLegend(RBaseEnt &chart);
// Choices up to LegendRight go on to ChooseLegendSide, the two larger ones set the legend style
// instead. AxisLegend therefore has to be numbered after LegendRight.
bool ChooseAxisLegend(RBaseEnt &chart, int choice);
int OfferLegendInside(const RBaseEnt &chart);
// Takes more than one band of axes, counted by groups where there are any and by axes otherwise.
// Contours rule it out as they do the place inside.
int OfferLegendOutside(const RBaseEnt &chart);
constexpr MenuChoice AxisLegendChoice = {ReadAxisLegend, ChooseAxisLegend};
inline constexpr auto AxisLegendSideRows = LegendRowsFor(AxisLegendChoice);
inline constexpr MenuRow AxisLegendRows[] = {
    RowsInPlace(AxisLegendSideRows),
    MenuEntry(62221, LegendInsideCommand, AxisLegendChoice, LegendInsideAxes, OfferLegendInside),
    MenuEntry(62222, LegendOutsideCommand, AxisLegendChoice, LegendOutsideAxes, OfferLegendOutside),
};
constexpr MenuRow AxisLegendMenu = Submenu(LegendTitle, AxisLegendRows, Offered<&MenuOffers::LegendStyle>);

// Axes, data and annotations

constexpr MenuChoice MultiAxisChoice = Choice<Single<&Graph2DRecord::MultiAxisStyle, BaseGrph>>;
inline constexpr MenuRow MultiAxisRows[] = {
    MenuEntry(62215, MultiAxisCommand, MultiAxisChoice, 0),
    MenuEntry(62216, MultiAxisCommand + 1, MultiAxisChoice, 1),
};
constexpr MenuRow MultiAxisMenu = Submenu(62217, MultiAxisRows, Offered<&MenuOffers::AxisStyle>);

constexpr MenuRow DataLabelsSwitch =
    MenuSwitch(62055, DataLabelsCommand, Choice<InPlotSet<&PlotSet::IncludeDataLabels>>,
               OfferedWhile<&MenuOffers::DataLabels, &Graph2DRecord::DataLabelsAllowed, BaseGrph>);
inline int OfferComparisons(const RBaseEnt &chart)
{
    const bool none = static_cast<const BaseGrph &>(chart).SpecialSubsetLists[0].IsEmpty();
    return none ? int(NotOffered) : chart.MenuItemSettings.ComparisonsAsNormal;
}
constexpr MenuRow ComparisonsSwitch =
    MenuSwitch(62043, ComparisonsCommand, Choice<InPlotSet<&PlotSet::ComparisonAsNormal>>, OfferComparisons);
constexpr MenuRow MarkPointsSwitch =
    MenuSwitch(62044, MarkPointsCommand, Choice<InStyleSet<&StyleSet::MarkDataPoints>>,
               Offered<&MenuOffers::MarkDataPoints>);

// Zoom

bool UndoZoomByUser(RBaseEnt &chart, int);
// Where zooming is off the entry is left out; where it is on but the chart is not zoomed, it is
// greyed.
int OfferUndoZoom(const RBaseEnt &chart);
// Undoing is an action without a state, so there is no function to read one, and UndoZoomByUser
// ignores the 0.
constexpr MenuRow UndoZoomEntry =
    MenuEntry(62046, UndoZoomCommand, {nullptr, UndoZoomByUser}, 0, OfferUndoZoom);
