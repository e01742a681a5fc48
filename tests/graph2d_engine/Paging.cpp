// Which subsets and points a page shows.
#include "TestChart.h"

namespace {

struct Paged : With<Graph> {
    // The values are all 1, as paging depends on the numbers of subsets and points alone.
    Paged(int subsets, int points) : With(Subsets(size_t(subsets), std::vector<double>(size_t(points), 1))) {}
};

} // namespace

TEST(Paging, Subsets)
{
    // A page moves on by one subset, so 10 subsets with 3 per page make 10 - 3 + 1 = 8 pages.
    // Staying subsets leave the paged ones and follow them on every page: with subset 4 staying, 9
    // remain, which makes 7 pages, and page 4 starts at the fourth of them: 3, 5, 6, then 4. Page
    // 99 does not exist and falls back to the first.
    const struct {
        int PerPage;
        Indexes Staying;
        int Special, Pages, Page;
        Indexes Shown;
    } cases[] = {
        {3, {}, 0, 8, 1, {0, 1, 2}},
        {3, {}, 0, 8, 8, {7, 8, 9}},
        {3, {0}, 0, 7, 1, {1, 2, 3, 0}},
        {3, {0}, 0, 7, 7, {7, 8, 9, 0}},
        {3, {4}, 0, 7, 4, {3, 5, 6, 4}},
        {3, {4}, 0, 7, 3, {2, 3, 5, 4}},
        {3, {9, 2}, 2, 5, 5, {5, 6, 7, 9, 2}}, // subset 8 stands for comparison
        {9, {0, 5}, 0, 1, 1, {1, 2, 3, 4, 6, 7, 8, 9, 0, 5}},
        {3, {}, 0, 8, 99, {0, 1, 2}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::PrintToString(c.Shown));
        Paged chart(10, 2);
        chart.ComparisonSubsetCounts[0] = c.Special;
        chart.DefaultStyleSet.SubsetsPerPage = c.PerPage;
        for (uint32_t subset : c.Staying)
            chart.DefaultPlotSet.RandomSubsetsToGraph.Add(subset);
        chart.SubsetPage = c.Page;
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(chart.SubsetPageCount, c.Pages);
        EXPECT_EQ(Items(*chart.SubsetsInUse), c.Shown);
        EXPECT_EQ(Items(chart.VisibleAxisSubsets[0]), c.Shown);
    }
}

TEST(Paging, Points)
{
    // Pages of points overlap too: 100 points with 10 per page can start at 91 places. Unlike with
    // subsets, a page beyond the end stops at the last start, so 200 becomes 91, and -5 becomes 1.
    const struct {
        int Points, PerPage, Page;
        bool StartAtEnd;
        uint32_t First;
    } cases[] = {
        {100, 10, 1, false, 0},  {100, 10, 91, false, 90}, {100, 10, 200, false, 90},
        {100, 10, -5, false, 0}, {100, 10, 1, true, 90},   {40000, 100, 1, true, 39900},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Points << ", page " << c.Page);
        Paged chart(1, c.Points);
        chart.DefaultPlotSet.PointsPerPage = c.PerPage;
        chart.PointPage = c.Page;
        chart.GoToLastPointPage = c.StartAtEnd;
        EXPECT_TRUE(chart.Reinitialize());
        chart.BuildVisiblePoints();
        EXPECT_TRUE(chart.HorzScrollActive);
        EXPECT_EQ(chart.VisiblePointList->GetSize(), c.PerPage);
        EXPECT_EQ((*chart.VisiblePointList)[0], c.First);
        // PointPage counts from 1 and is written back, so the host sees the corrected page and not
        // the one it asked for.
        EXPECT_EQ(chart.PointPage, int(c.First) + 1);
        // The X scale counts places within the page. It runs from 0.5 to 10.5 for ten points,
        // wherever the page starts.
        EXPECT_EQ(chart.XDrawn.Min, 0.5);
        EXPECT_EQ(chart.XDrawn.Max, c.PerPage + 0.5);
    }
}

// A scroll bar has fewer positions than a long chart has pages.
TEST(Paging, ScaledPositions)
{
    Paged chart(1, 40000);
    chart.DefaultPlotSet.PointsPerPage = 100;
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_EQ(chart.PointScrollScale, 2);
    // There are 40000 - 100 + 1 = 39901 starting points. In steps of 2 they are 0, 2 and so on to
    // 39900, which makes 19951 positions.
    EXPECT_EQ(chart.PointScrollPositions, 19951);

    chart.PointPage = 5001;
    EXPECT_TRUE(chart.ReinitializeCustoms());
    EXPECT_EQ(chart.PointScrollPosition, 1); // it holds until the host moves the page, which clears it
    chart.PointScrollPosition = 0;
    EXPECT_TRUE(chart.ReinitializeCustoms());
    // Page 5001 starts at point 5000, and 5000 / 2 + 1 = 2501.
    EXPECT_EQ(chart.PointScrollPosition, 2501);
}

TEST(Paging, OffWhenEverythingFits)
{
    // Zero means no paging, and 5 and 9 hold all five points. One is not taken as a page size
    // either, and the whole chart is shown.
    const int settings[] = {0, 1, 5, 9};
    for (int perPage : settings) {
        Paged chart(3, 5);
        chart.DefaultPlotSet.PointsPerPage = perPage;
        chart.DefaultStyleSet.SubsetsPerPage = 3;
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_FALSE(chart.HorzScrollActive) << perPage;
        EXPECT_FALSE(chart.VertScrollActive);
        EXPECT_EQ(chart.VisiblePointList->GetSize(), 5);
    }
}
