// What the pop-up menu of every chart offers, and what its commands store.
#include "Host.h"
#include "chart/menu/CommonRows.h"
#include "platform/user/Menu.h"

#include <QApplication>
#include <QMenu>
#include <QTimer>

#include <set>

namespace {

// Checks which commands the pop-up menu holds and what choosing one stores in the chart. The
// fixture builds the menu from the chart's current settings, really shows it for a moment and
// collects the command numbers from the Qt widgets. Tests change a setting, build again and count
// the commands in a range of numbers. The last test sends commands straight to the chart and looks
// at the style sets instead.
class Menus : public testing::Test {
protected:
    ~Menus() override { DestroyMenu(menu); }

    HMENU Build()
    {
        DestroyMenu(menu);
        menu = MakePopupMenu(chart);
        commands.clear();
        // TrackPopupMenu does not return while the menu is open. The timer fires inside its event
        // loop, reads the entries and closes the popup, without which the test would wait forever.
        QTimer::singleShot(0, [this] {
            QWidget *const popup = QApplication::activePopupWidget();
            for (const QAction *entry : popup->findChildren<QAction *>())
                commands.insert(entry->data().toInt());
            popup->close();
        });
        TrackPopupMenu(menu, host.ChartHandle, {});
        return menu;
    }
    // How many of the commands from `first` on are in the menu.
    int CountOf(int first, int count)
    {
        // The set is sorted, so the distance between the two bounds is the number of commands from
        // first up to, but not including, first + count.
        return int(std::distance(commands.lower_bound(first), commands.lower_bound(first + count)));
    }

    Host host;
    LoggedChart &chart = *host.Chart;
    HMENU menu = 0;
    std::set<int> commands; // of the sub-menus, too
};

TEST_F(Menus, OfferAsManyDecimalsAsAllowed)
{
    // A limit of 3 offers 0 to 3 decimals, hence four entries. Even a limit of 0 leaves three, and
    // anything above 7 ends at eight.
    for (const auto &[most, entries] : {std::pair{0, 3}, {3, 4}, {7, 8}, {50, 8}}) {
        chart.MaxPrecisionOffered = most;
        Build();
        EXPECT_EQ(CountOf(PrecisionCommand, 8), entries) << most;
    }
}

TEST_F(Menus, LeaveOutWhatIsNotOffered)
{
    const struct {
        int MenuOffers::*Setting;
        int First;
        int Count;
    } cases[] = {
        {&MenuOffers::BitmapGradientStyles, BitmapGradientCommand, 1},
        {&MenuOffers::QuickStyles, QuickStyleCommand + 1, 12},
        {&MenuOffers::ViewingStyle, ViewingStyleCommand, 3},
        {&MenuOffers::DataShadows, DataShadowsCommand, 3},
        {&MenuOffers::Maximize, MaximizeCommand, 1},
        {&MenuOffers::Help, HelpCommand, 1},
    };
    for (const auto &c : cases) {
        // The menu is first built with the offer in place. Otherwise a wrong command number would
        // also count 0 below and pass.
        Build();
        EXPECT_EQ(CountOf(c.First, c.Count), c.Count) << c.First;
        chart.MenuItemSettings.*c.Setting = 0;
        Build();
        EXPECT_EQ(CountOf(c.First, c.Count), 0) << c.First;
    }
}

TEST_F(Menus, TakeTheHostsEntries)
{
    // A text without a bar is an entry of its own, with item 0. With bars, the first part is the
    // title of a sub-menu and the items count from 1. An empty part still uses up its number, so
    // in "T|One||Three" the last item is 3.
    const struct {
        const char *Text;
        int Entries; // added to the main menu
        std::vector<int> Items;
    } cases[] = {
        {"Plain", 1, {0}},           {"|", 1, {}}, {"Title|One", 0, {}}, {"Title|One|Two", 1, {1, 2}},
        {"T|One||Three", 1, {1, 3}},
    };
    const int own = MenuItemCount(Build());
    for (const auto &c : cases) {
        // Places 0 to 3 exist; a text for place 4 must be ignored.
        for (unsigned place : {0, 3, 4}) {
            SCOPED_TRACE(c.Text + std::to_string(place));
            chart.CustomMenu = {};
            chart.CustomMenu.Texts.Add(c.Text);
            chart.CustomMenu.Placements = {place};
            const bool exists = place < 4;
            EXPECT_EQ(MenuItemCount(Build()), own + (exists ? c.Entries : 0));
            for (int item = 0; item < CustomMenuSlots; ++item) {
                const bool expected = std::find(c.Items.begin(), c.Items.end(), item) != c.Items.end();
                EXPECT_EQ(commands.contains(CustomMenuCommand + item), exists && expected) << item;
            }
        }
    }
}

// Commands are numbered for 30 menus of 29 items: what is beyond them would run into other commands.
TEST_F(Menus, IgnoreWhatHasNoCommand)
{
    const int own = MenuItemCount(Build());
    std::string items = "Title";
    for (int i = 0; i < 40; ++i)
        items += "|Item";
    for (int i = 0; i < 40; ++i)
        chart.CustomMenu.Texts.Add(items);
    // One check mark for 40 menus: the list may be shorter than that of the texts.
    chart.CustomMenu.Checks = {1};
    EXPECT_EQ(MenuItemCount(Build()), own + 30);
    // Of the 40 items in the first menu only 29 are left, and of the 40 menus only 30.
    EXPECT_EQ(CountOf(CustomMenuCommand, CustomMenuSlots), 29);
    EXPECT_FALSE(commands.contains(LastCustomMenuCommand + 1));
}

TEST_F(Menus, StoreWhatTheUserChose)
{
    // With this off, the user's choices go to the custom set and the default set stays as it was.
    chart.UserChangesToDefaultSet = 0;
    chart.DefaultStyleSet.LabelFont.Face = "Courier New"; // which the user left as it was
    host.Send(WM_COMMAND, PrecisionCommand + 5);
    EXPECT_EQ(chart.CustomStyleSet.NumericPrecision, 5);
    // The custom set begins as a copy of the default one, so what was not chosen keeps its value.
    EXPECT_EQ(chart.CustomStyleSet.LabelFont.Face, "Courier New");
    EXPECT_EQ(chart.DefaultStyleSet.NumericPrecision, 3);
    EXPECT_EQ(chart.WorkingStyle.NumericPrecision, 5);
    EXPECT_TRUE(chart.CustomStyleSetValid && chart.ChangedByUser);
    // Repeating the choice causes neither a new image nor a notification.
    EXPECT_EQ(host.Send(WM_COMMAND, PrecisionCommand + 5), "") << "it is the choice already";

    host.Send(WM_COMMAND, QuickStyleCommand + 6);
    EXPECT_EQ(chart.WorkingColors.GraphBackColor, chart.DefaultStyleSet.ChartColors.GraphBackColor)
        << "a quick style shows, whose settings it changes";

    // The number is taken apart again into menu and item: 3 * CustomMenuSlots + 2 is item 2 of
    // menu 3.
    host.Send(WM_COMMAND, CustomMenuCommand + 3 * CustomMenuSlots + 2);
    EXPECT_EQ(chart.CustomMenuChoice.Menu, 3);
    EXPECT_EQ(chart.CustomMenuChoice.Item, 2);
}

} // namespace
