// The pop-up menu: made from the rows of the chart type when it opens, with the marks of the settings in
// effect. Its commands change them, and reach the chart from keys and hosts, too.
#include "chart/ChartCall.h"
#include "chart/Rounding.h"
#include "chart/menu/CommonRows.h"
#include "chart/menu/HostMenus.h"
#include "platform/kernel/Resources.h"
#include "platform/user/Menu.h"

namespace {

// A switch is checked for any value but 0, other entries only for their own value: with three
// decimals in effect only the row with Value 3 is checked.
bool IsChecked(RBaseEnt &chart, const MenuRow &row)
{
    if (!row.Choice.Read)
        return false;
    const int inEffect = row.Choice.Read(chart);
    return row.Value == MenuRow::OnOff ? inEffect != 0 : inEffect == row.Value;
}

void AppendRows(RBaseEnt &chart, HMENU menu, std::span<const MenuRow> rows)
{
    for (const MenuRow &row : rows) {
        // Only Greyed disables an entry; another host value such as 5 adds it enabled.
        const int offer = row.Offer ? row.Offer(chart) : Shown;
        if (offer == NotOffered)
            continue;
        switch (row.What) {
        case MenuRow::Line:
            AppendMenuSeparator(menu);
            break;
        case MenuRow::Entry:
            AppendMenuItem(menu, row.Command, LoadString(row.Text));
            CheckMenuItem(menu, row.Command, IsChecked(chart, row));
            EnableMenuItem(menu, row.Command, offer != Greyed);
            break;
        case MenuRow::Submenu: {
            const HMENU submenu = CreatePopupMenu();
            AppendRows(chart, submenu, row.Rows);
            // From here the sub-menu belongs to its parent, so destroying the top menu destroys it
            // too.
            AppendSubmenu(menu, submenu, LoadString(row.Text));
            EnableSubmenu(menu, submenu, offer != Greyed);
            break;
        }
        // The rule decides only whether the rows are there. Greyed is not passed on to them.
        case MenuRow::InPlace:
            AppendRows(chart, menu, row.Rows);
            break;
        case MenuRow::HostEntries:
            AppendHostMenus(chart, menu, row.Command);
            break;
        }
    }
}

// Searches depth first and ignores the offers, so commands of absent entries still work.
const MenuRow *FindCommand(std::span<const MenuRow> rows, int command)
{
    for (const MenuRow &row : rows) {
        // The kind must be tested as well, because HostEntries rows keep their place in Command.
        if (row.What == MenuRow::Entry && row.Command == command)
            return &row;
        if (const MenuRow *found = FindCommand(row.Rows, command))
            return found;
    }
    return nullptr;
}

// What every chart understands, although it may stand in no menu.
constexpr MenuRow commonRows[] = {
    HostEntries(0),        ViewingStyleMenu, BorderStyleMenu, FontSizeMenu,           LegendMenu,
    LegendSwitch,          PrecisionMenu,    DataShadowsMenu, TableAnnotationsSwitch, AnnotationsSwitch,
    RowsInPlace(LastRows),
};
// These rows are only searched, never added to a menu, so they need no text. Both return true, and
// OnCommand goes on to FinishUserChange.
constexpr MenuRow commandsWithoutEntry[] = {
    MenuEntry(0, ColorDialogCommand, {nullptr, [](RBaseEnt &c, int) { return c.LaunchColorDialog(), true; }},
              0),
    MenuEntry(0, FontDialogCommand, {nullptr, [](RBaseEnt &c, int) { return c.LaunchFontDialog(), true; }},
              0),
};

// False: there is nothing to store and to draw.
bool RunCommand(RBaseEnt &chart, int command)
{
    // The order matters: the first table with the command wins, so a chart's own variant of a row
    // goes before the common one.
    for (std::span<const MenuRow> rows : {chart.MenuRows(), std::span<const MenuRow>(commonRows),
                                          std::span<const MenuRow>(commandsWithoutEntry)}) {
        const MenuRow *row = FindCommand(rows, command);
        if (!row)
            continue;
        // A switch gets the opposite of what is in effect: 0 becomes 1, anything else becomes 0.
        const bool switches = row->Value == MenuRow::OnOff;
        return row->Choice.Choose(chart, switches ? !row->Choice.Read(chart) : row->Value);
    }
    // A number in no table counts as a change, too.
    return true;
}

} // namespace

HMENU MakePopupMenu(RBaseEnt &chart)
{
    const HMENU menu = CreatePopupMenu();
    AppendRows(chart, menu, chart.MenuRows());
    return menu;
}

std::span<const MenuRow> RBaseEnt::MenuRows() const
{
    return commonRows;
}

bool RBaseEnt::ShowPopupMenu(POINT client)
{
    ChartCall call(*this);
    if (!HasWindow() || !AllowPopupMenu || !Drawable)
        return false;
    constexpr int besideMouse = 3;
    RECT window = {};
    GetWindowRect(OutputWindow(), &window);
    const HMENU menu = MakePopupMenu(*this);
    // The mouse position is relative to the window, the menu needs screen coordinates: left 200
    // and x 50 give 253. Adding as double keeps the sum from overflowing an int.
    const bool shown = TrackPopupMenu(menu, Handle(),
                                      {TruncToInt(double(window.left) + client.x + besideMouse),
                                       TruncToInt(double(window.top) + client.y + besideMouse)});
    DestroyMenu(menu);
    return shown;
}

// Returns true for each number in the menu range, even when the command changes nothing; false
// leaves the others to the caller.
bool RBaseEnt::OnCommand(int id)
{
    if (id < FirstMenuCommand || id > LastMenuCommand)
        return false;
    // A command can run dialogs, so Alive is asked after RunCommand and before the chart is used
    // again.
    ChartCall call(*this);
    if (id >= CustomMenuCommand && id <= LastCustomMenuCommand) {
        // Splits the number into menu and item: slot 2 * CustomMenuSlots + 5 gives menu 2, item 5.
        // The choice is stored before the parent is told.
        const int slot = id - CustomMenuCommand;
        CustomMenuChoice = {slot / CustomMenuSlots, slot % CustomMenuSlots};
        NotifyParent(NotifyCustomMenu);
    } else if (RunCommand(*this, id) && call.Alive() && FinishUserChange(*this)) {
        NotifyParent(NotifyMenuCommand);
    }
    return true;
}
