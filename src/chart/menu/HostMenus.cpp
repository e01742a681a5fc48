// The host's entries in the pop-up menu. Each text is one entry, a separator, or a sub-menu title with its
// items.
#include "chart/menu/HostMenus.h"
#include "chart/menu/Commands.h"
#include "chart/text/Parts.h"
#include "platform/user/Menu.h"

#include <algorithm>

namespace {

constexpr int MostMenus = 30;

enum ItemState : unsigned { Enabled = 0, Greyed = 1, NotShown = 2 };

// Slot 0 of a menu is the menu itself.
struct Slot {
    const CustomMenu &Menus;
    int Menu;
    int Item;

    int Index() const { return Menu * CustomMenuSlots + Item; }
    int Command() const { return CustomMenuCommand + Index(); }
    bool IsShown() const { return Menus.States.GetAt(Index()) != NotShown; }
    // States other than that one count only for hosts that also give check marks.
    bool IsGreyed() const { return !Menus.Checks.IsEmpty() && Menus.States.GetAt(Index()) == Greyed; }
    bool IsChecked() const { return Menus.Checks.GetAt(Index()) == 1; }
};

void AppendEntry(HMENU menu, const Slot &slot, const std::string &text)
{
    AppendMenuItem(menu, slot.Command(), text);
    CheckMenuItem(menu, slot.Command(), slot.IsChecked());
    EnableMenuItem(menu, slot.Command(), !slot.IsGreyed());
}

HMENU MakeSubmenu(const Slot &title, const std::vector<std::string_view> &parts)
{
    const HMENU submenu = CreatePopupMenu();
    const int items = std::min(int(parts.size()), CustomMenuSlots); // the title takes the first slot
    for (int item = 1; item < items; ++item) {
        const Slot slot = {title.Menus, title.Menu, item};
        const std::string_view text = parts[size_t(item)];
        if (slot.IsShown() && text.empty())
            AppendMenuSeparator(submenu);
        else if (slot.IsShown())
            AppendEntry(submenu, slot, std::string(text));
    }
    return submenu;
}

} // namespace

void AppendHostMenus(const RBaseEnt &chart, HMENU mainMenu, int place)
{
    const CustomMenu &menus = chart.CustomMenu;
    const int count = std::min(menus.Texts.GetSize(), MostMenus);
    for (int menu = 0; menu < count; ++menu) {
        const Slot slot = {menus, menu, 0};
        if (int(menus.Placements.GetAt(menu)) != place || !slot.IsShown())
            continue;
        const std::string text = Readable(chart, menus.Texts.GetAt(menu));
        const std::vector<std::string_view> parts = SplitText(text, chart.SeparatorCharacter());
        constexpr size_t titleAndOneItem = 2; // too little for a sub-menu: nothing is added
        if (parts.size() == 1) {
            AppendEntry(mainMenu, slot, text);
        } else if (text.size() == 1) {
            AppendMenuSeparator(mainMenu);
        } else if (parts.size() > titleAndOneItem) {
            const HMENU submenu = MakeSubmenu(slot, parts);
            AppendSubmenu(mainMenu, submenu, std::string(parts.front()));
            EnableSubmenu(mainMenu, submenu, !slot.IsGreyed());
        }
    }
}
