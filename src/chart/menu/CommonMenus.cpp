// The sub-menus that all chart types offer. Each type puts them into its main menu, in its own order.
#include "chart/RBaseEnt.h"
#include "chart/menu/Commands.h"
#include "platform/kernel/Resources.h"
#include "platform/user/Menu.h"

#include <algorithm>
#include <span>

namespace {

// Pairs what the host is told with what the user reads. Settings with several values use a base
// command plus the value.
struct Entry {
    int Command;
    int Text; // number of a string
};

// The commands run on without a gap, 52999 to 53001, though the last has a name of its own.
constexpr Entry viewingStyles[] = {
    {ViewingStyleCommand, 61993},
    {ViewingStyleCommand + 1, 61994},
    {MonochromeSymbolsCommand, 61995},
};
constexpr Entry bitmapGradient[] = {{BitmapGradientCommand, 62243}};
// Starts at + 1 because the base number itself is ShowLegendCommand.
constexpr Entry quickStyles[] = {
    {QuickStyleCommand + 1, 62228},  {QuickStyleCommand + 2, 62229},  {QuickStyleCommand + 3, 62230},
    {QuickStyleCommand + 4, 62231},  {QuickStyleCommand + 5, 62232},  {QuickStyleCommand + 6, 62233},
    {QuickStyleCommand + 7, 62234},  {QuickStyleCommand + 8, 62235},  {QuickStyleCommand + 9, 62236},
    {QuickStyleCommand + 10, 62237}, {QuickStyleCommand + 11, 62238}, {QuickStyleCommand + 12, 62239},
};
constexpr Entry fixedFont[] = {{FixedFontCommand, 62218}};
constexpr Entry fontSizes[] = {
    {FontSizeCommand, 61996},
    {FontSizeCommand + 1, 61997},
    {FontSizeCommand + 2, 61998},
};
// The place in this table is the number of decimals. BuildCommonMenus cuts the menu off by count,
// so the order must stay.
constexpr Entry precisions[] = {
    {PrecisionCommand, 62161},     {PrecisionCommand + 1, 62162}, {PrecisionCommand + 2, 62163},
    {PrecisionCommand + 3, 62164}, {PrecisionCommand + 4, 62165}, {PrecisionCommand + 5, 62166},
    {PrecisionCommand + 6, 62167}, {PrecisionCommand + 7, 62168},
};
// The upper bound is the last index of the table, which keeps the cut within its eight entries.
constexpr int leastDecimals = 2, mostDecimals = 7;
constexpr Entry dataShadows[] = {
    {DataShadowsCommand, 62198},
    {DataShadowsCommand + 1, 62199},
    {DataShadowsCommand + 2, 62200},
};
constexpr Entry hideLegend[] = {{HideLegendCommand, 62204}};
constexpr Entry legendLocations[] = {
    {LegendLocationCommand, 62205},
    {LegendLocationCommand + 1, 62206},
    {LegendLocationCommand + 2, 62207},
    {LegendLocationCommand + 3, 62208},
};
constexpr Entry borderStyles[] = {
    {BorderStyleCommand + NoBorder, 62210},
    {BorderStyleCommand + LineBorder, 62211},
    {BorderStyleCommand + ShadowBorder, 62212},
    {BorderStyleCommand + InsetBorder, 62213},
};

// Texts are loaded whenever a menu is built, not kept with the tables.
void Append(HMENU menu, std::span<const Entry> entries)
{
    for (const Entry &entry : entries)
        AppendMenuItem(menu, entry.Command, LoadString(entry.Text));
}

// The caller owns the menu. Those made here end up in PopupMenu, which BuildCommonMenus clears at
// its next run.
HMENU MakeMenu(std::span<const Entry> entries)
{
    const HMENU menu = CreatePopupMenu();
    Append(menu, entries);
    return menu;
}

// The gradient entry depends on two offers: without quick styles it is left out even if it is
// offered itself. Separators are added only where another group follows.
HMENU MakeViewingStyleMenu(const MenuOffers &offers)
{
    const HMENU menu = MakeMenu(viewingStyles);
    if (!offers.QuickStyles)
        return menu;
    AppendMenuSeparator(menu);
    if (offers.BitmapGradientStyles) {
        Append(menu, bitmapGradient);
        AppendMenuSeparator(menu);
    }
    Append(menu, quickStyles);
    return menu;
}

HMENU MakeFontSizeMenu(const MenuOffers &offers)
{
    const HMENU menu = CreatePopupMenu();
    if (offers.FixedFont) {
        Append(menu, fixedFont);
        AppendMenuSeparator(menu);
    }
    Append(menu, fontSizes);
    return menu;
}

// The four locations are listed in any case; ShowLegend decides only about the entry that hides
// the legend.
HMENU MakeLegendMenu(const MenuOffers &offers)
{
    const HMENU menu = CreatePopupMenu();
    if (offers.ShowLegend)
        Append(menu, hideLegend);
    Append(menu, legendLocations);
    return menu;
}

} // namespace

void RBaseEnt::BuildCommonMenus()
{
    // A sub-menu that no chart type put into its main menu would stay behind.
    for (HMENU &menu : PopupMenu) {
        if (menu)
            DestroyMenu(menu);
        // Set to 0 at once, since the return below or a withdrawn offer would otherwise leave the
        // handle of a destroyed menu here.
        menu = 0;
    }
    CustomSubmenus.clear();
    // Old menus are gone by now, so a chart without a window or pop-up menu ends with none.
    // Further down, a 0 in PopupMenu likewise means that the sub-menu is not offered.
    if (!HasWindow() || !AllowPopupMenu)
        return;
    const MenuOffers &offers = MenuItemSettings;
    if (offers.ViewingStyle)
        PopupMenu[ViewingStyleMenu] = MakeViewingStyleMenu(offers);
    if (offers.FontSize)
        PopupMenu[FontSizeMenu] = MakeFontSizeMenu(offers);
    if (offers.Precision) {
        // The host's limit is brought into 2 to 7, and one more entry is shown because 0 decimals
        // counts too. A limit of 4 gives five entries, 0 gives three, and 12 gives all eight.
        const int decimals = std::clamp(MaxPrecisionOffered, leastDecimals, mostDecimals);
        PopupMenu[PrecisionMenu] = MakeMenu(std::span(precisions).first(size_t(decimals) + 1));
    }
    if (offers.DataShadows)
        PopupMenu[DataShadowsMenu] = MakeMenu(dataShadows);
    if (offers.LegendStyle)
        PopupMenu[LegendMenu] = MakeLegendMenu(offers);
    if (offers.BorderStyle)
        PopupMenu[BorderStyleMenu] = MakeMenu(borderStyles);
}
