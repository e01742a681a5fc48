// The pop-up menu of a chart type is a table of these rows. The menu is made from them each time it opens,
// and a command finds its row by number, whether the row is in the menu at that moment or not.
#pragma once

#include "chart/state/UserSettings.h"

#include <span>

// Whether an entry is in the menu. Hosts also set other values than these; all mean Shown.
enum MenuOffer : int { NotOffered = 0, Shown = 1, Greyed = 2 };
using OfferRule = int (*)(const RBaseEnt &chart);

// What entries show and change.
struct MenuChoice {
    int (*Read)(RBaseEnt &chart) = nullptr; // the value in effect; without it no entry is checked
    // Takes the value of an entry. False: there is nothing to store and to draw.
    bool (*Choose)(RBaseEnt &chart, int value) = nullptr;
};

struct MenuRow {
    enum Kind { Line, Entry, Submenu, InPlace, HostEntries };
    static constexpr int OnOff = -1000; // the entry switches a setting between 0 and 1

    Kind What = Line;
    int Text = 0;              // number of the text
    int Command = 0;           // HostEntries: their place, 0-3 from the top
    OfferRule Offer = nullptr; // none: always there
    MenuChoice Choice = {};
    int Value = OnOff;
    std::span<const MenuRow> Rows = {}; // of a sub-menu, or in place of this row
};

// The menu that the chart's user would see now. The caller destroys it.
HMENU MakePopupMenu(RBaseEnt &chart);

// The rows of the tables.

constexpr MenuRow MenuLine(OfferRule offer = nullptr)
{
    return {MenuRow::Line, 0, 0, offer};
}
constexpr MenuRow MenuEntry(int text, int command, MenuChoice choice, int value, OfferRule offer = nullptr)
{
    return {MenuRow::Entry, text, command, offer, choice, value};
}
constexpr MenuRow MenuSwitch(int text, int command, MenuChoice choice, OfferRule offer = nullptr)
{
    return MenuEntry(text, command, choice, MenuRow::OnOff, offer);
}
constexpr MenuRow Submenu(int title, std::span<const MenuRow> rows, OfferRule offer)
{
    return {MenuRow::Submenu, title, 0, offer, {}, 0, rows};
}
constexpr MenuRow RowsInPlace(std::span<const MenuRow> rows, OfferRule offer = nullptr)
{
    return {MenuRow::InPlace, 0, 0, offer, {}, 0, rows};
}
constexpr MenuRow HostEntries(int place)
{
    return {MenuRow::HostEntries, 0, place};
}

// Offers: a host setting, alone or with another setting that must not be 0.

template <int MenuOffers::*Setting> int Offered(const RBaseEnt &chart)
{
    return chart.MenuItemSettings.*Setting;
}
// Greyed only together with the sub-menu that it stands in.
template <int MenuOffers::*Setting> int PresentWhile(const RBaseEnt &chart)
{
    return Offered<Setting>(chart) ? Shown : NotOffered;
}
template <int MenuOffers::*Setting, auto Condition, class Chart = RBaseEnt>
int OfferedWhile(const RBaseEnt &chart)
{
    return static_cast<const Chart &>(chart).*Condition ? Offered<Setting>(chart) : NotOffered;
}

// Choices: a setting with its copies. The value in effect is no choice, except where choosing it again
// counts.

template <UserSetting Setting> int ReadSetting(RBaseEnt &chart)
{
    return Setting(chart, SettingCopy::InEffect);
}
template <UserSetting Setting> bool ChooseAgain(RBaseEnt &chart, int value)
{
    ChangeSetting(chart, Setting, value);
    return true;
}
template <UserSetting Setting> bool ChooseOther(RBaseEnt &chart, int value)
{
    return ReadSetting<Setting>(chart) != value && ChooseAgain<Setting>(chart, value);
}
template <UserSetting Setting> constexpr MenuChoice Choice = {ReadSetting<Setting>, ChooseOther<Setting>};
template <UserSetting Setting>
constexpr MenuChoice RepeatableChoice = {ReadSetting<Setting>, ChooseAgain<Setting>};
