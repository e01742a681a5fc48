// The pop-up menu: its marks follow the settings each time it opens, and its commands change them.
#include "chart/ChartCall.h"
#include "chart/menu/Commands.h"
#include "platform/user/Menu.h"

#include <algorithm>

namespace {

constexpr int Greyed = 2; // value of an offer

// One of several entries in a row is checked.
void CheckOneOf(HMENU menu, int firstCommand, int count, int chosen)
{
    for (int i = 0; i < count; ++i)
        CheckMenuItem(menu, firstCommand + i, i == chosen);
}

void MarkStyles(RBaseEnt &chart, HMENU menu)
{
    const MenuOffers &offers = chart.MenuItemSettings;
    if (offers.QuickStyles) {
        constexpr int quickStyles = 12;
        if (offers.BitmapGradientStyles) {
            CheckMenuItem(menu, BitmapGradientCommand, chart.BitmapGradientStyles);
            EnableMenuItem(menu, BitmapGradientCommand, offers.BitmapGradientStyles != Greyed);
        }
        CheckOneOf(menu, QuickStyleCommand + 1, quickStyles, chart.QuickStyle - 1);
        for (int style = 1; style <= quickStyles; ++style)
            EnableMenuItem(menu, QuickStyleCommand + style, offers.QuickStyles != Greyed);
    }
    if (offers.ViewingStyle) {
        int &style = chart.WorkingStyle.ViewingStyle;
        if (style == MonochromeWithSymbols && !HasMenuItem(menu, MonochromeSymbolsCommand))
            style = Monochrome;
        CheckOneOf(menu, ViewingStyleCommand, 3, style);
        EnableSubmenu(menu, chart.PopupMenu[ViewingStyleMenu], offers.ViewingStyle != Greyed);
    }
}

// Settings that are chosen from a sub-menu, by the number of the entry.
void MarkChoices(RBaseEnt &chart, HMENU menu)
{
    const MenuOffers &offers = chart.MenuItemSettings;
    const StyleSet &style = chart.WorkingStyle;
    const struct {
        int Offer;
        MenuPlace Place;
        int FirstCommand;
        int Count;
        int Chosen;
    } choices[] = {
        {offers.FontSize, FontSizeMenu, FontSizeCommand, 3, std::min(style.FontSizeSetting, 2)},
        {offers.Precision, PrecisionMenu, PrecisionCommand, 8, style.NumericPrecision},
        {offers.DataShadows, DataShadowsMenu, DataShadowsCommand, 3, style.DataShadows},
        {offers.BorderStyle, BorderStyleMenu, BorderStyleCommand, 4, chart.GraphBorderStyle},
    };
    for (const auto &choice : choices) {
        if (!choice.Offer)
            continue;
        CheckOneOf(menu, choice.FirstCommand, choice.Count, choice.Chosen);
        EnableSubmenu(menu, chart.PopupMenu[choice.Place], choice.Offer != Greyed);
    }
}

// Settings that one entry switches on and off.
void MarkSwitches(const RBaseEnt &chart, HMENU menu)
{
    const MenuOffers &offers = chart.MenuItemSettings;
    const struct {
        int Offer;
        int Command;
        bool On;
    } switches[] = {
        {offers.FixedFont, FixedFontCommand, chart.FixedFontSize != 0},
        {chart.AllowAnnotations ? offers.Annotations : 0, AnnotationsCommand,
         chart.WorkingStyle.ShowAnnotations != 0},
        {offers.TableAnnotations, TableAnnotationsCommand, chart.TablesShown != 0},
    };
    for (const auto &entry : switches) {
        if (!entry.Offer)
            continue;
        CheckMenuItem(menu, entry.Command, entry.On);
        EnableMenuItem(menu, entry.Command, entry.Offer != Greyed);
    }
}

void MarkLegend(const RBaseEnt &chart, HMENU menu)
{
    const MenuOffers &offers = chart.MenuItemSettings;
    // Graph and SGraph mark their own legend menu, which also has the places inside the axes.
    const bool marksItself = chart.ObjectType == QCGRAPH || chart.ObjectType == QCSGRAPH;
    if (offers.LegendStyle && !marksItself) {
        const bool hidden = offers.ShowLegend && !chart.ShowLegend;
        if (offers.ShowLegend)
            CheckMenuItem(menu, HideLegendCommand, hidden);
        CheckOneOf(menu, LegendLocationCommand, 4, hidden ? -1 : chart.LegendLocation);
        EnableSubmenu(menu, chart.PopupMenu[LegendMenu], offers.LegendStyle != Greyed);
    } else if (offers.ShowLegend) {
        CheckMenuItem(menu, ShowLegendCommand, chart.ShowLegend);
        EnableMenuItem(menu, ShowLegendCommand, offers.ShowLegend != Greyed);
    }
}

void GreyDialogs(const RBaseEnt &chart, HMENU menu)
{
    const MenuOffers &offers = chart.MenuItemSettings;
    const struct {
        int Offer;
        int Command;
    } entries[] = {
        {offers.Maximize, MaximizeCommand},
        {chart.ObjectType == QCSGRAPH3D ? 0 : offers.Customize, CustomizeCommand},
        {offers.Export, ExportCommand},
        {offers.Help, HelpCommand},
    };
    for (const auto &entry : entries) {
        if (entry.Offer)
            EnableMenuItem(menu, entry.Command, entry.Offer != Greyed);
    }
}

void OpenHelp(const RBaseEnt &chart)
{
    constexpr struct {
        int ObjectType;
        int Topic;
    } topics[] = {
        {QCGRAPH, 10}, {QCSGRAPH, 130}, {QCPGRAPH, 130}, {QCPIECHART, 220}, {QCSGRAPH3D, 400},
    };
    for (const auto &entry : topics) {
        if (entry.ObjectType == chart.ObjectType)
            ShowHelp(chart.HelpFile, entry.Topic);
    }
}

// False when it already was the choice.
bool Choose(int &setting, int choice)
{
    const bool changes = setting != choice;
    setting = choice;
    return changes;
}

void Toggle(int &setting)
{
    setting = !setting;
}

// What a command does. `choice` counts from the first command of the rule. False: there is nothing to store
// and to draw.
struct CommandRule {
    int First;
    int Count;
    bool (*Run)(RBaseEnt &chart, int choice);
};
constexpr CommandRule commandRules[] = {
    {MaximizeCommand, 1, [](RBaseEnt &c, int) { return c.ShowMaximized(), false; }},
    {ExportCommand, 1, [](RBaseEnt &c, int) { return c.RunExport(), false; }},
    {ColorDialogCommand, 1, [](RBaseEnt &c, int) { return c.LaunchColorDialog(), true; }},
    {FontDialogCommand, 1, [](RBaseEnt &c, int) { return c.LaunchFontDialog(), true; }},
    {CustomizeCommand, 1, [](RBaseEnt &c, int) { return c.ShowCustomizeDialog(), false; }},
    {HelpCommand, 1, [](RBaseEnt &c, int) { return OpenHelp(c), false; }},

    {ViewingStyleCommand, 3, [](RBaseEnt &c, int i) { return c.WorkingStyle.ViewingStyle = i, true; }},
    {FontSizeCommand, 3, [](RBaseEnt &c, int i) { return Choose(c.WorkingStyle.FontSizeSetting, i); }},
    {DataShadowsCommand, 3, [](RBaseEnt &c, int i) { return c.WorkingStyle.DataShadows = i, true; }},
    {PrecisionCommand, 8, [](RBaseEnt &c, int i) { return Choose(c.WorkingStyle.NumericPrecision, i); }},
    {BorderStyleCommand, 4, [](RBaseEnt &c, int i) { return Choose(c.GraphBorderStyle, i); }},
    {QuickStyleCommand + 1, 12, [](RBaseEnt &c, int i) { return c.SetQuickStyle(i + 1), true; }},

    {AnnotationsCommand, 1, [](RBaseEnt &c, int) { return Toggle(c.WorkingStyle.ShowAnnotations), true; }},
    {FixedFontCommand, 1, [](RBaseEnt &c, int) { return Toggle(c.FixedFontSize), true; }},
    {TableAnnotationsCommand, 1, [](RBaseEnt &c, int) { return Toggle(c.TablesShown), true; }},
    {BitmapGradientCommand, 1,
     [](RBaseEnt &c, int) {
         Toggle(c.BitmapGradientStyles);
         c.SetQuickStyle(c.QuickStyle);
         return true;
     }},
};

} // namespace

bool RBaseEnt::ShowPopupMenu(POINT client)
{
    const HMENU menu = PopupMenu[MainMenu];
    if (!menu)
        return false;
    MarkStyles(*this, menu);
    MarkChoices(*this, menu);
    MarkSwitches(*this, menu);
    MarkLegend(*this, menu);
    GreyDialogs(*this, menu);

    constexpr int besideMouse = 3;
    RECT window = {};
    GetWindowRect(OutputWindow(), &window);
    return TrackPopupMenu(menu, Handle(),
                          {window.left + client.x + besideMouse, window.top + client.y + besideMouse});
}

bool RBaseEnt::OnCommand(int id)
{
    if (id < FirstMenuCommand || id > LastMenuCommand)
        return false;
    ChartCall call(*this);
    if (id >= CustomMenuCommand && id <= LastCustomMenuCommand) {
        const int slot = id - CustomMenuCommand;
        CustomMenuChoice = {slot / CustomMenuSlots, slot % CustomMenuSlots};
        NotifyParent(NotifyCustomMenu);
        return true;
    }
    const auto rule = std::find_if(std::begin(commandRules), std::end(commandRules),
                                   [id](const auto &r) { return id >= r.First && id < r.First + r.Count; });
    if (rule != std::end(commandRules) && !rule->Run(*this, id - rule->First))
        return true;
    if (call.Alive()) {
        StoreWorkingStyle();
        OnPopupMenuCommand(id);
    }
    return true;
}

void RBaseEnt::OnPopupMenuCommand(int)
{
}
