// From settings to what drawing reads, quick styles, and the buttons of the customisation sheet.
#include "Host.h"
#include "chart/Customize.h"

namespace {

// Changes settings of a chart and checks the values that drawing reads afterwards. Reinitialize
// brings lists in line with the counts, ReinitializeCustoms limits numbers and takes the chosen
// style set into effect, and SetQuickStyle writes colours and gradients into the default set. The
// last tests follow the sheet: what its buttons do to the style set and the log, and how its tabs
// are numbered.
TEST(Settings, KeepListsInStepWithTheCounts)
{
    Host host;
    LoggedChart &chart = *host.Chart;
    chart.SubsetCount = 0;
    chart.PointCount = 5;
    // More labels than either count, so that cutting a list shows in its size.
    for (int i = 0; i < 10; ++i) {
        chart.SubsetLabels.Add("s");
        chart.PointLabels.Add("p");
    }
    chart.Reinitialize();
    EXPECT_EQ(chart.SubsetCount, 1);
    EXPECT_EQ(chart.SubsetList, (NCUIntArray{0}));
    EXPECT_EQ(chart.PointList.GetSize(), 5);
    EXPECT_EQ(chart.SubsetLabels.GetSize(), 1);
    // Past the end of the list, which now has one entry, a name is made from the index plus one.
    EXPECT_EQ(chart.SubsetLabels.GetLabel(3), "Subset 4");
    EXPECT_EQ(chart.PointLabels.GetSize(), 10); // only a Graph cuts them
    chart.ObjectType = QCGRAPH;
    chart.Reinitialize();
    EXPECT_EQ(chart.PointLabels.GetSize(), 5);
}

TEST(Settings, TakeTheChosenSetIntoEffect)
{
    Host host;
    LoggedChart &chart = *host.Chart;
    chart.StyleSetSelector = 1;
    chart.CustomStyleSet.NumericPrecision = 9;
    chart.CustomStyleSet.ViewingStyle = 2;
    chart.CustomStyleSet.MonochromeColors.DeskForeColor = 0x123456;
    // The range is 20 to 500: 10 is raised and 600 cut, but a negative size becomes 500, not 20.
    for (const auto &[set, expected] : {std::pair{10, 20}, {100, 100}, {600, 500}, {-5, 500}}) {
        chart.AnnotationTextSize = set;
        chart.ReinitializeCustoms();
        EXPECT_EQ(chart.AnnotationTextSize, expected);
    }
    // A precision of 9 falls back to 1, and the number format follows it.
    EXPECT_EQ(chart.CustomStyleSet.NumericPrecision, 1);
    EXPECT_EQ(chart.NumberFormat, "%.1f");
    EXPECT_EQ(chart.WorkingColors.DeskForeColor, 0x123456u);
    EXPECT_EQ(chart.MonochromeSymbols, 1);
}

TEST(Settings, ApplyQuickStyles)
{
    Host host;
    LoggedChart &chart = *host.Chart;
    chart.SetQuickStyle(10);
    EXPECT_EQ(chart.DefaultStyleSet.ChartColors.GraphBackColor, 0x52102Fu);
    // Numbers without a style leave the last one, 10, in effect.
    for (int ignored : {13, -1}) {
        chart.SetQuickStyle(ignored);
        EXPECT_EQ(chart.QuickStyle, 10);
    }
    chart.BitmapGradientStyles = 1;
    chart.SetQuickStyle(6); // dark desk, dark texts on light bands
    EXPECT_EQ(chart.DeskBitmap.Name, "1705");
    EXPECT_EQ(chart.AxisGradient[5].EndColor, 0x145014u);
    EXPECT_EQ(chart.DefaultStyleSet.ChartColors.GraphForeColor, 0xFFFFFFu); // a pie's texts stand on the desk
    chart.ObjectType = QCGRAPH;
    chart.SetQuickStyle(6);
    EXPECT_EQ(chart.DefaultStyleSet.ChartColors.GraphForeColor, 0u);
    chart.SetQuickStyle(4);
    EXPECT_EQ(chart.AxisGradient[5].Style, 0);
}

TEST(Settings, FollowTheButtonOfTheSheet)
{
    const struct {
        int Button;
        int UserChangesToDefaultSet;
        int StyleSetSelector;
        const char *Expected;
    } cases[] = {
        {OkButton, 1, 0, "F79 image F86"},
        {OkButton, 0, 1, "F79 image F86"},
        {OriginalButton, 0, 0, "F79 image F86"},
        {CancelButton, 0, 1, ""},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Button);
        Host host;
        host.Chart->StyleSetSelector = 1;
        host.Chart->UserChangesToDefaultSet = c.UserChangesToDefaultSet;
        host.Chart->FinishCustomize(c.Button);
        EXPECT_EQ(host.Log, c.Expected);
        EXPECT_EQ(host.Chart->StyleSetSelector, c.StyleSetSelector);
    }
}

TEST(Settings, NumberTheTabsThatAreShown)
{
    Host host;
    LoggedChart &chart = *host.Chart;
    EXPECT_EQ(chart.GetCustomizePageIndex(2935), 2); // General, Font, Color
    chart.UserChangesToDefaultSet = 0;
    // Tabs count from 0 and hidden ones are skipped, so one more tab before Color moves it from 2
    // to 3.
    EXPECT_EQ(chart.GetCustomizePageIndex(2935), 3); // and the slices
    chart.ObjectType = QCSGRAPH3D;
    EXPECT_EQ(chart.GetCustomizePageIndex(2931), 1);
    EXPECT_EQ(chart.GetCustomizePageIndex(2932), 0);
}

} // namespace
