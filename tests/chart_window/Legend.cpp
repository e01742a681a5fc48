// Where the items of the common legend stand.
#include "chart/RBaseEnt.h"

#include <gtest/gtest.h>

namespace {

// Checks where the legend puts its items, without a window. The helper class prepares a chart by
// hand up to the point where a legend can be placed: defaults, an open image, font sizes, a fixed
// graph area and a list of measured items. A test then sets how many items go in a row or column,
// lets the legend be placed and reads the positions from the hot spots of the labels.
class LegendChart : public RBaseEnt {
public:
    LegendChart(int items, int location, int style)
    {
        InitDefaults();
        SubsetCount = items;
        RBaseEnt::Reinitialize();
        RBaseEnt::ReinitializeCustoms();
        LegendHotSpots = 1;
        LegendLocation = location;
        LegendStyle = style;
        BeginImage(ImageAction::Full, {800, 600});
        ComputeFontSizes();
        ReserveTitleSpace();
        LegendTextSize = TextSize;
        // Set last, because the steps above may change it. The expected positions in the tests
        // rest on these numbers.
        GraphRect = {100, 100, 700, 500};
        for (int i = 0; i < items; ++i) {
            LegendItem item;
            item.Id = i;
            item.Sample = 101;
            LegendColumnPitch = MeasureLegendItem(item, std::nullopt);
            LegendItems.push_back(item);
        }
    }
    // Ends what BeginImage started in the constructor.
    ~LegendChart() override { ReleaseImage(); }

    // Left edges of the labels, in order.
    std::vector<int> Labels() const
    {
        std::vector<int> lefts;
        for (const HotSpot &spot : HotSpotLists[SubsetLabelSpots])
            lefts.push_back(spot.left);
        return lefts;
    }
    // The argument is an index into the hot spots, which differs from that of the item once an
    // item has left no spot.
    int Middle(int item) const
    {
        const HotSpot spot = HotSpotLists[SubsetLabelSpots].GetAt(item);
        return (spot.left + spot.right) / 2;
    }
};

TEST(Legend, SpacesRowsEvenly)
{
    LegendChart chart(5, 1, 0);
    chart.LegendRowCounts[0] = {3, 2};
    chart.PositionLegend(590);
    // The graph is 600 wide, so three columns of 200 have their centres at 200, 400 and 600. The
    // second row keeps these columns, and item 4, its second one, stands at 400.
    EXPECT_NEAR(chart.Middle(0), 200, 1);
    EXPECT_NEAR(chart.Middle(1), 400, 1);
    EXPECT_NEAR(chart.Middle(4), 400, 1);
    EXPECT_EQ(chart.HotSpotLists[SubsetLabelSpots].GetAt(4).bottom, 590);
    // The given 590 is the bottom of the last row, and the row above it ends two text heights
    // higher.
    EXPECT_EQ(chart.HotSpotLists[SubsetLabelSpots].GetAt(0).bottom, 590 - 2 * chart.LegendTextSize.Height);
}

TEST(Legend, KeepsThePlaceOfAnEmptySample)
{
    LegendChart chart(3, 9, 0); // an unknown location counts as the bottom
    chart.LegendRowCounts[0] = {3};
    chart.LegendItems[1].Sample = 900;
    chart.PositionLegend(590);
    // The item without a sample leaves no hot spot, so spot 1 is the third item. It still stands
    // at 600, in the third column, and has not moved up.
    ASSERT_EQ(chart.HotSpotLists[SubsetLabelSpots].GetSize(), 2);
    EXPECT_NEAR(chart.Middle(1), 600, 1);
}

TEST(Legend, StandsBesideTheGraph)
{
    for (int location : {2, 3}) {
        LegendChart chart(4, location, 1);
        chart.LegendColumnCounts = {4};
        chart.PositionLegend(0);
        const std::vector<int> lefts = chart.Labels();
        ASSERT_EQ(lefts.size(), 4u);
        // Equal left edges show that all four stand in one column.
        EXPECT_EQ(lefts, std::vector<int>(4, lefts[0]));
        const HotSpot first = chart.HotSpotLists[SubsetLabelSpots].GetAt(0);
        EXPECT_EQ(first.top, 100);
        // Location 2 is left of the graph, which begins at 100, and location 3 is on the right,
        // inside the image of 800.
        EXPECT_TRUE(location == 2 ? first.left > 0 && first.left < 100
                                  : first.left > 600 && first.right <= 800);
    }
}

TEST(Legend, FlowsInRows)
{
    LegendChart chart(3, 0, 1);
    chart.LegendRowCounts[0] = {2, 1};
    chart.DrawLegend(80);
    const std::vector<int> lefts = chart.Labels();
    ASSERT_EQ(lefts.size(), 3u);
    // The third label begins a new row and therefore stands under the first.
    EXPECT_EQ(lefts[0], lefts[2]);
    EXPECT_GT(lefts[1], chart.HotSpotLists[SubsetLabelSpots].GetAt(0).right);
}

} // namespace
