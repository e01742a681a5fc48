// The host's entries in the pop-up menu. Each text is one entry, a separator, or a sub-menu title with its
// items.
#include "chart/RBaseEnt.h"
#include "chart/menu/Commands.h"
#include "chart/text/Parts.h"
#include "platform/user/Menu.h"

#include <algorithm>

namespace {

constexpr int MostMenus = 30;

// The numbers differ from those of MenuOffer: 0 is an enabled entry here but an absent one there.
enum ItemState : unsigned { Enabled = 0, Greyed = 1, NotShown = 2 };

// States and Checks are flat lists in which each menu has CustomMenuSlots places in a row. Slot 0
// is the menu itself, the others are its items.
unsigned StateOf(const RBaseEnt &chart, int menu, int item)
{
    return chart.CustomMenu.States.GetAt(menu * CustomMenuSlots + item);
}

// OnCommand undoes this sum by division, so both must use the same slot count.
int CommandOf(int menu, int item)
{
    return CustomMenuCommand + menu * CustomMenuSlots + item;
}

// Fills a new sub-menu from the parts after the title; an empty part becomes a separator.
HMENU MakeSubmenu(const RBaseEnt &chart, int menu, const std::vector<std::string_view> &parts)
{
    const HMENU submenu = CreatePopupMenu();
    const int items = std::min(int(parts.size()), CustomMenuSlots); // the title takes the first slot
    for (int item = 1; item < items; ++item) {
        // A skipped item keeps its number, so the commands of the items after it do not shift.
        if (StateOf(chart, menu, item) == NotShown)
            continue;
        const std::string_view text = parts[size_t(item)];
        if (text.empty())
            AppendMenuSeparator(submenu);
        else
            AppendMenuItem(submenu, CommandOf(menu, item), std::string(text));
    }
    return submenu;
}

// Reaches the item through the main menu by its command, for entries of sub-menus too.
void MarkItem(const RBaseEnt &chart, int menu, int item)
{
    const unsigned state = StateOf(chart, menu, item);
    if (state == NotShown)
        return;
    const HMENU mainMenu = chart.PopupMenu[MainMenu];
    const int command = CommandOf(menu, item);
    CheckMenuItem(mainMenu, command, chart.CustomMenu.Checks.GetAt(menu * CustomMenuSlots + item) == 1);
    EnableMenuItem(mainMenu, command, state != Greyed);
}

} // namespace

void RBaseEnt::AppendCustomMenus(int placement)
{
    const HMENU mainMenu = PopupMenu[MainMenu];
    const int menus = std::min(CustomMenu.Texts.GetSize(), MostMenus);
    // Keeps the handles that calls for other placements have stored. New places are null, which
    // UpdateCustomMenuState reads as no sub-menu.
    CustomSubmenus.resize(size_t(menus));
    for (int menu = 0; menu < menus; ++menu) {
        if (int(CustomMenu.Placements.GetAt(menu)) != placement || StateOf(*this, menu, 0) == NotShown)
            continue;
        const std::string &text = CustomMenu.Texts.GetAt(menu);
        const std::vector<std::string_view> parts = SplitText(text, SeparatorCharacter());
        constexpr size_t titleAndOneItem = 2; // too little for a sub-menu: nothing is added
        // Comes before the test for a single character: a one-letter text has one part and becomes
        // an entry, while a lone separator character splits and becomes a line.
        if (parts.size() == 1) {
            AppendMenuItem(mainMenu, CommandOf(menu, 0), text);
        } else if (text.size() == 1) {
            AppendMenuSeparator(mainMenu);
        } else if (parts.size() > titleAndOneItem) {
            const HMENU submenu = MakeSubmenu(*this, menu, parts);
            AppendSubmenu(mainMenu, submenu, std::string(parts.front()));
            CustomSubmenus[size_t(menu)] = submenu;
        }
    }
}

void RBaseEnt::UpdateCustomMenuState()
{
    // Without check marks the states are not applied either, so nothing is greyed.
    if (CustomMenu.Checks.IsEmpty())
        return;
    for (int menu = 0; menu < int(CustomSubmenus.size()); ++menu) {
        const HMENU submenu = CustomSubmenus[size_t(menu)];
        if (!submenu) {
            MarkItem(*this, menu, 0);
            continue;
        }
        for (int item = 1; item < CustomMenuSlots; ++item)
            MarkItem(*this, menu, item);
        // A title has no command of its own in the menu, so it is enabled through the sub-menu's
        // handle.
        const unsigned state = StateOf(*this, menu, 0);
        if (state != NotShown)
            EnableSubmenu(PopupMenu[MainMenu], submenu, state != Greyed);
    }
}
