// What the pop-up menu offers: the shared sub-menus by the chart's settings, and the entries of the host.
#include "Host.h"
#include "chart/menu/Commands.h"
#include "platform/user/Menu.h"

namespace {

class Menus : public testing::Test {
protected:
    HMENU Build()
    {
        chart.BuildCommonMenus();
        chart.PopupMenu[MainMenu] = CreatePopupMenu();
        return chart.PopupMenu[MainMenu];
    }

    Host host;
    LoggedChart &chart = *host.Chart;
};

TEST_F(Menus, OfferAsManyDecimalsAsAllowed)
{
    for (const auto &[most, entries] : {std::pair{0, 3}, {3, 4}, {7, 8}, {50, 8}}) {
        chart.MaxPrecisionOffered = most;
        Build();
        EXPECT_EQ(MenuItemCount(chart.PopupMenu[PrecisionMenu]), entries) << most;
    }
}

TEST_F(Menus, LeaveOutWhatIsNotOffered)
{
    chart.MenuItemSettings.BitmapGradientStyles = 0;
    chart.MenuItemSettings.DataShadows = 0;
    Build();
    EXPECT_FALSE(HasMenuItem(chart.PopupMenu[ViewingStyleMenu], BitmapGradientCommand));
    EXPECT_TRUE(HasMenuItem(chart.PopupMenu[ViewingStyleMenu], QuickStyleCommand + 12));
    EXPECT_EQ(chart.PopupMenu[DataShadowsMenu], 0);
    chart.MenuItemSettings.QuickStyles = 0;
    Build();
    EXPECT_FALSE(HasMenuItem(chart.PopupMenu[ViewingStyleMenu], QuickStyleCommand + 12));
}

TEST_F(Menus, TakeTheHostsEntries)
{
    const struct {
        const char *Text;
        int Entries; // added to the main menu
        std::vector<int> Items;
    } cases[] = {
        {"Plain", 1, {0}},           {"|", 1, {}}, {"Title|One", 0, {}}, {"Title|One|Two", 1, {1, 2}},
        {"T|One||Three", 1, {1, 3}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Text);
        chart.CustomMenu = {};
        chart.CustomMenu.Texts.Add(c.Text);
        const HMENU menu = Build();
        chart.AppendCustomMenus(1);
        EXPECT_EQ(MenuItemCount(menu), 0); // another place
        chart.AppendCustomMenus(0);
        EXPECT_EQ(MenuItemCount(menu), c.Entries);
        for (int item = 0; item < CustomMenuSlots; ++item) {
            const bool expected = std::find(c.Items.begin(), c.Items.end(), item) != c.Items.end();
            EXPECT_EQ(HasMenuItem(menu, CustomMenuCommand + item), expected) << item;
        }
    }
}

// Commands are numbered for 30 menus of 29 items: what is beyond them would run into other commands.
TEST_F(Menus, IgnoreWhatHasNoCommand)
{
    std::string items = "Title";
    for (int i = 0; i < 40; ++i)
        items += "|Item";
    for (int i = 0; i < 40; ++i)
        chart.CustomMenu.Texts.Add(items);
    chart.CustomMenu.Checks = {1};
    const HMENU menu = Build();
    chart.AppendCustomMenus(0);
    chart.UpdateCustomMenuState();
    EXPECT_EQ(MenuItemCount(menu), 30);
    EXPECT_EQ(MenuItemCount(chart.CustomSubmenus[0]), 29);
    EXPECT_FALSE(HasMenuItem(menu, LastCustomMenuCommand + 1));
}

TEST_F(Menus, StoreWhatTheUserChose)
{
    chart.UserChangesToDefaultSet = 0;
    chart.WorkingStyle.LabelFont.Face = "Courier New";
    host.Send(WM_COMMAND, PrecisionCommand + 5);
    EXPECT_EQ(chart.CustomStyleSet.NumericPrecision, 5);
    EXPECT_EQ(chart.CustomStyleSet.LabelFont.Face, "Courier New");
    EXPECT_EQ(chart.DefaultStyleSet.NumericPrecision, 3);

    host.Send(WM_COMMAND, CustomMenuCommand + 3 * CustomMenuSlots + 2);
    EXPECT_EQ(chart.CustomMenuChoice.Menu, 3);
    EXPECT_EQ(chart.CustomMenuChoice.Item, 2);
}

} // namespace
