// Entries that several chart types have in their pop-up menus; each type puts them in its own order.
#pragma once

#include "chart/HelpTopics.h"
#include "chart/menu/Commands.h"
#include "chart/menu/MenuRow.h"

#include <algorithm>
#include <array>

// Viewing style, with the quick styles below

constexpr MenuChoice ViewingStyleChoice = RepeatableChoice<InStyleSet<&StyleSet::ViewingStyle>>;
// Where symbols make no difference, both monochrome styles are one.
constexpr MenuChoice PlainStyleChoice = {
    [](RBaseEnt &c) { return std::min<int>(c.WorkingStyle.ViewingStyle, Monochrome); },
    ViewingStyleChoice.Choose};

// Always returns true, so choosing the style that is already checked applies it again and still
// counts as a change.
inline bool ChooseQuickStyle(RBaseEnt &chart, int style)
{
    ChangeQuickStyle(chart, style);
    return true;
}
constexpr MenuChoice QuickStyleChoice = {[](RBaseEnt &c) { return c.QuickStyle; }, ChooseQuickStyle};
// A switch, so RunCommand passes the negated flag. The flag is stored first and the current quick
// style is then applied again, which makes the new flag part of that same change.
constexpr MenuChoice BitmapGradientChoice = {[](RBaseEnt &c) { return c.BitmapGradientStyles; },
                                             [](RBaseEnt &c, int on) {
                                                 c.BitmapGradientStyles = on;
                                                 return ChooseQuickStyle(c, c.QuickStyle);
                                             }};

// Styles count from 1. The texts start at the first style and the commands one below it: style 3
// has text 62230 and command QuickStyleCommand + 3.
constexpr MenuRow QuickStyleRow(int style)
{
    constexpr int firstText = 62228;
    return MenuEntry(firstText + style - 1, QuickStyleCommand + style, QuickStyleChoice, style,
                     Offered<&MenuOffers::QuickStyles>);
}
// Needs both host settings. Without quick styles the gradient switch and the line below it are
// gone, whatever BitmapGradientStyles says.
inline int OfferBitmapStyles(const RBaseEnt &chart)
{
    return chart.MenuItemSettings.QuickStyles ? chart.MenuItemSettings.BitmapGradientStyles : NotOffered;
}
// These rows stand in place at the end of both style tables. With QuickStyles at 0 none of them is
// added, not even the lines, so the sub-menu then ends with the viewing styles.
inline constexpr MenuRow QuickStyleRows[] = {
    MenuLine(Offered<&MenuOffers::QuickStyles>),
    MenuSwitch(62243, BitmapGradientCommand, BitmapGradientChoice, OfferBitmapStyles),
    MenuLine(OfferBitmapStyles),
    QuickStyleRow(1),
    QuickStyleRow(2),
    QuickStyleRow(3),
    QuickStyleRow(4),
    QuickStyleRow(5),
    QuickStyleRow(6),
    QuickStyleRow(7),
    QuickStyleRow(8),
    QuickStyleRow(9),
    QuickStyleRow(10),
    QuickStyleRow(11),
    QuickStyleRow(12),
};
// The third style has a command of its own instead of ViewingStyleCommand + 2.
inline constexpr MenuRow ViewingStyleRows[] = {
    MenuEntry(61993, ViewingStyleCommand, ViewingStyleChoice, InColor),
    MenuEntry(61994, ViewingStyleCommand + 1, ViewingStyleChoice, Monochrome),
    MenuEntry(61995, MonochromeSymbolsCommand, ViewingStyleChoice, MonochromeWithSymbols),
    RowsInPlace(QuickStyleRows),
};
// Uses the same command numbers as ViewingStyleRows but another choice. This works because
// RunCommand searches the chart's own rows before commonRows, so a chart with this table gets its
// own version.
inline constexpr MenuRow PlainStyleRows[] = {
    MenuEntry(61993, ViewingStyleCommand, PlainStyleChoice, InColor),
    MenuEntry(61994, ViewingStyleCommand + 1, PlainStyleChoice, Monochrome),
    RowsInPlace(QuickStyleRows),
};
constexpr int ViewingStyleTitle = 62011;
constexpr MenuRow ViewingStyleMenu =
    Submenu(ViewingStyleTitle, ViewingStyleRows, Offered<&MenuOffers::ViewingStyle>);
// For charts without point symbols.
constexpr MenuRow PlainStyleMenu =
    Submenu(ViewingStyleTitle, PlainStyleRows, Offered<&MenuOffers::ViewingStyle>);

// Border, font size, decimals, shadows

constexpr MenuChoice BorderStyleChoice = Choice<Single<&ChartRecord::GraphBorderStyle>>;
// The enum values are part of the command numbers, so renumbering the borders would also change
// the commands that keys and hosts send.
inline constexpr MenuRow BorderStyleRows[] = {
    MenuEntry(62210, BorderStyleCommand + NoBorder, BorderStyleChoice, NoBorder),
    MenuEntry(62211, BorderStyleCommand + LineBorder, BorderStyleChoice, LineBorder),
    MenuEntry(62212, BorderStyleCommand + ShadowBorder, BorderStyleChoice, ShadowBorder),
    MenuEntry(62213, BorderStyleCommand + InsetBorder, BorderStyleChoice, InsetBorder),
};
constexpr MenuRow BorderStyleMenu = Submenu(62214, BorderStyleRows, Offered<&MenuOffers::BorderStyle>);

// A larger number means smaller text.
enum FontSizeSettings { LargeText = 0, MediumText = 1, SmallText = 2 }; // hosts set smaller ones, too
// Reads any setting above SmallText as SmallText, so that entry is checked for 5 as well.
// ChooseOther compares with the unclamped setting: choosing the small entry while the setting is 5
// therefore stores 2 and counts as a change.
constexpr MenuChoice FontSizeChoice = {
    [](RBaseEnt &c) { return std::min<int>(c.WorkingStyle.FontSizeSetting, SmallText); },
    ChooseOther<InStyleSet<&StyleSet::FontSizeSetting>>};
// The line has the same rule as the switch above it, so both go together and the sizes never start
// below a stray separator.
inline constexpr MenuRow FontSizeRows[] = {
    MenuSwitch(62218, FixedFontCommand, Choice<Single<&ChartRecord::FixedFontSize>>,
               Offered<&MenuOffers::FixedFont>),
    MenuLine(Offered<&MenuOffers::FixedFont>),
    MenuEntry(61996, FontSizeCommand, FontSizeChoice, LargeText),
    MenuEntry(61997, FontSizeCommand + 1, FontSizeChoice, MediumText),
    MenuEntry(61998, FontSizeCommand + 2, FontSizeChoice, SmallText),
};
constexpr MenuRow FontSizeMenu = Submenu(62012, FontSizeRows, Offered<&MenuOffers::FontSize>);

// Up to two decimals are offered whatever the limit is. With MaxPrecisionOffered at 4 the entries
// 0 to 4 are shown and 5 to 7 are not; with 0 the entries 0 to 2 remain.
template <int Decimals> int OfferDecimals(const RBaseEnt &chart)
{
    constexpr int always = 2;
    return Decimals <= std::max(chart.MaxPrecisionOffered, always) ? Shown : NotOffered;
}
// Decimals is a template argument because an OfferRule is a plain function that gets only the
// chart, so each row needs its own instance of OfferDecimals. Three decimals give text 62164 and
// command PrecisionCommand + 3.
template <int Decimals> constexpr MenuRow PrecisionRow()
{
    constexpr int firstText = 62161;
    return MenuEntry(firstText + Decimals, PrecisionCommand + Decimals,
                     Choice<InStyleSet<&StyleSet::NumericPrecision>>, Decimals, OfferDecimals<Decimals>);
}
// The table ends at 7, so a higher MaxPrecisionOffered adds no entries.
inline constexpr MenuRow PrecisionRows[] = {
    PrecisionRow<0>(), PrecisionRow<1>(), PrecisionRow<2>(), PrecisionRow<3>(),
    PrecisionRow<4>(), PrecisionRow<5>(), PrecisionRow<6>(), PrecisionRow<7>(),
};
constexpr MenuRow PrecisionMenu = Submenu(62013, PrecisionRows, Offered<&MenuOffers::Precision>);

// Repeatable: choosing the checked entry stores the value again and returns true.
constexpr MenuChoice DataShadowsChoice = RepeatableChoice<InStyleSet<&StyleSet::DataShadows>>;
inline constexpr MenuRow DataShadowsRows[] = {
    MenuEntry(62198, DataShadowsCommand, DataShadowsChoice, NoDataShadows),
    MenuEntry(62199, DataShadowsCommand + 1, DataShadowsChoice, FlatDataShadows),
    MenuEntry(62200, DataShadowsCommand + 2, DataShadowsChoice, ThreeDimensionalData),
};
constexpr MenuRow DataShadowsMenu = Submenu(62037, DataShadowsRows, Offered<&MenuOffers::DataShadows>);

// Legend: a sub-menu of places, or only a switch

// The place of the legend, or that it is hidden; Graph and SGraph know more places.
enum LegendChoice { LegendHidden = -1, LegendTop, LegendBottom, LegendLeft, LegendRight };

// Takes the choice as a parameter so that the same texts and commands can work on another way of
// storing the place. The hide entry uses PresentWhile: a ShowLegend offer of Greyed leaves it
// enabled here, since only the whole sub-menu can be greyed.
constexpr std::array<MenuRow, 5> LegendRowsFor(MenuChoice choice)
{
    return {MenuEntry(62204, HideLegendCommand, choice, LegendHidden, PresentWhile<&MenuOffers::ShowLegend>),
            MenuEntry(62205, LegendLocationCommand, choice, LegendTop),
            MenuEntry(62206, LegendLocationCommand + 1, choice, LegendBottom),
            MenuEntry(62207, LegendLocationCommand + 2, choice, LegendLeft),
            MenuEntry(62208, LegendLocationCommand + 3, choice, LegendRight)};
}
// A legend counts as hidden only where the menu offers ShowLegend. Elsewhere LegendSideChoice
// reports the stored side even while the legend is off.
inline bool IsLegendHidden(const RBaseEnt &chart)
{
    return chart.MenuItemSettings.ShowLegend && !chart.ShowLegend;
}
// Hides the legend or moves it to a side. A hidden one appears only where the menu can hide it again.
inline bool ChooseLegendSide(RBaseEnt &chart, int choice)
{
    if (choice == LegendHidden) {
        // Must be read before the flag is cleared. Hiding a hidden legend returns false, so
        // nothing is stored or drawn.
        const bool changes = chart.ShowLegend;
        chart.ShowLegend = 0;
        return changes;
    }
    chart.LegendLocation = choice;
    if (chart.MenuItemSettings.ShowLegend)
        chart.ShowLegend = 1;
    // Also true for the side already in effect, so choosing it again counts.
    return true;
}
constexpr MenuChoice LegendSideChoice = {
    [](RBaseEnt &c) { return IsLegendHidden(c) ? int(LegendHidden) : c.LegendLocation; }, ChooseLegendSide};
// Needs static storage, because LegendMenu keeps only a span over these rows.
inline constexpr auto LegendSideRows = LegendRowsFor(LegendSideChoice);
constexpr int LegendTitle = 62209;
constexpr MenuRow LegendMenu = Submenu(LegendTitle, LegendSideRows, Offered<&MenuOffers::LegendStyle>);
// The switch stands in for the sub-menu: it goes when LegendStyle is offered, and otherwise
// follows ShowLegend. With LegendStyle 0 and ShowLegend 2 it is there but greyed.
inline int OfferLegendSwitch(const RBaseEnt &chart)
{
    return chart.MenuItemSettings.LegendStyle ? int(NotOffered) : chart.MenuItemSettings.ShowLegend;
}
constexpr MenuRow LegendSwitch =
    MenuSwitch(62219, ShowLegendCommand, Choice<Single<&ChartRecord::ShowLegend>>, OfferLegendSwitch);

// Annotations

constexpr MenuRow TableAnnotationsSwitch =
    MenuSwitch(62220, TableAnnotationsCommand, Choice<Single<&ChartRecord::TablesShown>>,
               Offered<&MenuOffers::TableAnnotations>);
// When AllowAnnotations is 0 the entry is absent, even if the host offers it.
constexpr MenuRow AnnotationsSwitch =
    MenuSwitch(62045, AnnotationsCommand, Choice<InStyleSet<&StyleSet::ShowAnnotations>>,
               OfferedWhile<&MenuOffers::Annotations, &ChartRecord::AllowAnnotations>);

// Dialogs and the host's entries, which end every menu

constexpr MenuRow MaximizeEntry =
    MenuEntry(62047, MaximizeCommand, {nullptr, [](RBaseEnt &c, int) { return c.ShowMaximized(), false; }}, 0,
              OfferedWhile<&MenuOffers::Maximize, &ChartRecord::AllowMaximize>);
// Without Read the entry is never checked. The comma expression runs the dialog and then yields
// false, so RunCommand's caller has nothing to store, draw or report.
constexpr MenuChoice CustomizeAction = {nullptr,
                                        [](RBaseEnt &c, int) { return c.ShowCustomizeDialog(), false; }};
constexpr MenuRow CustomizeEntry =
    MenuEntry(62048, CustomizeCommand, CustomizeAction, 0,
              OfferedWhile<&MenuOffers::Customize, &ChartRecord::AllowCustomize>);
// The value 0 keeps this row from being a switch. With OnOff, RunCommand would call Read, which is
// null here.
constexpr MenuRow ExportEntry =
    MenuEntry(62049, ExportCommand, {nullptr, [](RBaseEnt &c, int) { return c.RunExport(), false; }}, 0,
              OfferedWhile<&MenuOffers::Export, &ChartRecord::AllowExport>);
// Combines the host's setting with the rule for the help file, and the file can only restrict it.
// Menu 1 with file Greyed gives Greyed, menu 2 with file Shown stays 2, and menu 0 stays absent in
// any case.
inline int OfferHelpEntry(const RBaseEnt &chart)
{
    const int byMenu = chart.MenuItemSettings.Help, byFile = OfferHelp(chart);
    return byMenu == NotOffered || byFile == Shown ? byMenu : byFile;
}
constexpr MenuChoice HelpAction = {
    nullptr, [](RBaseEnt &c, int) { return ShowHelp(c, ChartTopics.Of(c.ObjectType)), false; }};
// The line has no rule of its own; it disappears with the entry because LastRows puts both in
// place under OfferHelpEntry.
inline constexpr MenuRow HelpRows[] = {MenuLine(),
                                       MenuEntry(62050, HelpCommand, HelpAction, 0, OfferHelpEntry)};
// Holds the host's places 1 to 3. Place 0 belongs at the top, where commonRows has it.
inline constexpr MenuRow LastRows[] = {
    HostEntries(1), MenuLine(Offered<&MenuOffers::Separator>), HostEntries(2), MaximizeEntry, CustomizeEntry,
    ExportEntry,    RowsInPlace(HelpRows, OfferHelpEntry),     HostEntries(3),
};
