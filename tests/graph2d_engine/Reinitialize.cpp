// Settings of the host become checked settings and lists.
#include "TestChart.h"

#include "chart/Diagnostics.h"

#include <algorithm>

namespace {

// As many subsets as given, each with three points.
struct Chart : With<Graph> {
    explicit Chart(int subsets) : With(Subsets(size_t(subsets), {1, 2, 3})) {}
};

// It stands outside the function because the lambda that counts has no captures and can reach only
// such a variable.
int reported = 0;

// Counts the diagnostics of a call.
template <typename Call> int CountDiagnostics(Call &&call)
{
    // Each call starts from zero, and the output and the switch are put back after it, so that
    // tests which follow are neither counted nor reported.
    reported = 0;
    DiagnosticsEnabled = 1;
    SetDebugOutput([](const char *) { ++reported; });
    call();
    SetDebugOutput(nullptr);
    DiagnosticsEnabled = 0;
    return reported;
}

} // namespace

TEST(Reinitialize, SubsetsPerAxis)
{
    // The counts have to add up to the number of subsets, or a single axis takes them all. The sum
    // of 0xFFFFFFFF and 8 wraps to 7 in 32 bits and must not pass for a match. Six counts that
    // cover six subsets stand, and what follows them is dropped. Eight axes are refused although
    // their sum is right.
    const struct {
        int Subsets;
        Indexes Given, Used;
    } cases[] = {
        {7, {}, {7}},
        {7, {3, 4}, {3, 4}},
        {7, {3, 3}, {7}},
        {7, {7, 0}, {7}},
        {7, {0xFFFFFFFF, 8}, {7}},
        {6, {1, 1, 1, 1, 1, 1, 5, 5}, {1, 1, 1, 1, 1, 1}},
        {8, {1, 1, 1, 1, 1, 1, 1, 1}, {8}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::PrintToString(c.Given));
        Chart chart(c.Subsets);
        for (uint32_t count : c.Given)
            chart.AxisSubsetCounts.Add(count);
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(Items(chart.AxisSubsetCounts), c.Used);
        EXPECT_EQ(chart.VisibleAxes.GetSize(), int(c.Used.size()));
        EXPECT_EQ(chart.DrawnAxisProportions.GetSize(), int(c.Used.size()));
    }
}

TEST(Reinitialize, AxisProportions)
{
    // The shares are kept when there is one for each axis and they add up to 1. A share of 0.03 is
    // refused even with a right sum, and so is one that is no number. The axes then divide the
    // height equally.
    const struct {
        std::vector<float> Given, Used;
    } cases[] = {
        {{0.3f, 0.7f}, {0.3f, 0.7f}},       {{}, {0.5f, 0.5f}},
        {{0.97f, 0.03f}, {0.5f, 0.5f}},     {{0.4f, 0.4f}, {0.5f, 0.5f}},
        {{0.3f, 0.3f, 0.4f}, {0.5f, 0.5f}}, {{float(NotANumber), 0.5f}, {0.5f, 0.5f}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::PrintToString(c.Given));
        Chart chart(4);
        chart.AxisSubsetCounts = {2, 2};
        for (float share : c.Given)
            chart.AxisProportions.Add(share);
        EXPECT_TRUE(chart.Reinitialize());
        // The refused shares are also replaced in the host's own setting, not just in the drawn
        // ones.
        EXPECT_EQ(Items(chart.AxisProportions), c.Used);
        EXPECT_EQ(Items(chart.DrawnAxisProportions), c.Used);
    }

    // A hidden axis leaves its room to the others.
    Chart chart(3);
    chart.AxisSubsetCounts = {1, 1, 1};
    chart.AxisProportions = {0.2f, 0.2f, 0.6f};
    chart.DefaultPlotSet.RandomSubsetsToGraph = {0, 2};
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_EQ(Items(chart.VisibleAxes), (Indexes{0, 2}));
    // The list goes by the place among the visible axes, so place 1 holds the subset of axis 2.
    EXPECT_EQ(Items(chart.VisibleAxisSubsets[1]), Indexes{2});
    // The visible shares are divided by their sum of 0.8: 0.2 / 0.8 = 0.25 and 0.6 / 0.8 = 0.75.
    EXPECT_FLOAT_EQ(chart.DrawnAxisProportions[0], 0.25f);
    EXPECT_FLOAT_EQ(chart.DrawnAxisProportions[1], 0.75f);
}

TEST(Reinitialize, AxisGroups)
{
    Chart chart(4);
    chart.AxisSubsetCounts = {1, 1, 1, 1};
    // The first group takes two of the four axes. The second asks for far more than the two that
    // are left and gets just these, so nothing remains for the third.
    chart.AxisGroupCounts = {2, 0xFFFFFFFF, 3};
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_EQ(Items(chart.AxisGroupLists[0]), (Indexes{0, 1}));
    EXPECT_EQ(Items(chart.AxisGroupLists[1]), (Indexes{2, 3}));
    EXPECT_TRUE(chart.AxisGroupLists[2].IsEmpty());
    EXPECT_EQ(Items(chart.VisibleGroups), (Indexes{0, 1}));
    // The heights are shared among groups here, not axes: four axes in two groups give two
    // entries.
    EXPECT_EQ(Items(chart.DrawnAxisProportions), (std::vector<float>{0.5f, 0.5f}));

    // A group without axes takes no height, also while another one is hidden.
    chart.AxisGroupCounts = {0, 2, 2};
    // Subset 3 lies on the last axis. That hides the second group with the axes 0 and 1, while the
    // third stays because one of its two axes is still visible.
    chart.DefaultPlotSet.RandomSubsetsToGraph = {3};
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_EQ(Items(chart.VisibleGroups), Indexes{2});
    EXPECT_EQ(Items(chart.DrawnAxisProportions), std::vector<float>{1});
}

TEST(Reinitialize, ComparisonAndRightHandSubsets)
{
    // The second axis owns the subsets 2 to 6. Those on the right are its last ones, and the
    // comparison subsets come just before them: 1 and 2 give 4, then 5 and 6. A negative
    // comparison count is taken as zero. Counts that together exceed the five subsets leave both
    // lists empty, also where their sum would overflow an int.
    const struct {
        int Comparison, Right;
        Indexes Special, OnTheRight;
    } cases[] = {
        {0, 0, {}, {}},  {1, 2, {4, 5, 6}, {5, 6}}, {0, 1, {6}, {6}},        {5, 3, {}, {}},
        {-5, 8, {}, {}}, {-1, 1, {6}, {6}},         {0x7FFFFFFF, 1, {}, {}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Comparison << ", " << c.Right);
        Chart chart(7);
        chart.AxisSubsetCounts = {2, 5};
        chart.ComparisonSubsetCounts[1] = c.Comparison;
        chart.RightAxisSubsetCounts[1] = c.Right;
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(Items(chart.SpecialSubsetLists[1]), c.Special);
        EXPECT_EQ(Items(chart.RightAxisSubsetLists[1]), c.OnTheRight);
        // The subsets rise from 1 to 3, so none of them is flat.
        EXPECT_EQ(Items(chart.FlatSubsets), Indexes{});
    }
}

TEST(Reinitialize, FlatSubsets)
{
    With<Graph> chart({{1, 1}, {5, 5}, {5, Missing}, {Missing, 5}, {5, 6}});
    // The last four subsets serve for comparison. Subset 0 is constant too, but it is not one of
    // them and stays out of the list.
    chart.ComparisonSubsetCounts[0] = 4;
    EXPECT_TRUE(chart.Reinitialize());
    // A missing value at the end does not break a flat line, while one at the start does.
    EXPECT_EQ(Items(chart.FlatSubsets), (Indexes{1, 2}));
}

TEST(Reinitialize, ChosenSubsetsAndPoints)
{
    Chart chart(5);
    chart.DefaultPlotSet.RandomSubsetsToGraph = {0, 9, 2};
    chart.DefaultPlotSet.RandomPointsOn = 1;
    chart.DefaultPlotSet.RandomPointsToGraph = {7, 2, 3, 0};
    // Each index out of range is reported and skipped: subset 9 of five, and the points 7 and 3 of
    // three. The others keep the order in which they were given, so point 2 comes before point 0.
    EXPECT_EQ(CountDiagnostics([&] { EXPECT_TRUE(chart.Reinitialize()); }), 3);
    EXPECT_EQ(Items(*chart.SubsetsInUse), (Indexes{0, 2}));
    EXPECT_EQ(Items(*chart.VisiblePointList), (Indexes{2, 0}));
    // The chosen points form one page, which is why there is nothing to scroll.
    EXPECT_EQ(chart.WorkingPlotSet.PointsPerPage, 2);
    EXPECT_FALSE(chart.HorzScrollActive);

    // The user's set takes over as a whole.
    chart.StyleSetSelector = 1;
    // The choice of subsets and points stays behind in the default set. With the user's set in
    // force it is not looked at, so its wrong indexes cause no diagnostics now.
    chart.CustomPlotSet.TableAllSubsets = 1;
    chart.CustomPlotSet.AxisMethod[0] = int(PlotMethod::HorzBar);
    EXPECT_EQ(CountDiagnostics([&] { EXPECT_TRUE(chart.ReinitializeCustoms()); }), 0);
    EXPECT_EQ(chart.SubsetsInUse->GetSize(), 5);
    EXPECT_EQ(chart.VisiblePointList->GetSize(), 3);
    EXPECT_TRUE(chart.HorizontalBarMode);
}

TEST(Reinitialize, SubsetsWithoutXValues)
{
    With<SGraph> chart({{1, 2, 3}});
    chart.DataArrays[DataX].RemoveAll();
    EXPECT_TRUE(chart.Reinitialize());
    // Without X values the points are placed by their number. The flag is worked out again on each
    // run and goes off as soon as there are X values.
    EXPECT_TRUE(chart.PointIndexX);
    SetXValues(chart, {10, 20, 30});
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_FALSE(chart.PointIndexX);
    // The largest X is 30, and the margin is 5 percent of the span of 20.
    EXPECT_EQ(chart.XAxis.RangeMax, 31);
}

// A zoom that leaves no subset ends, and the pages of before come back.
TEST(Reinitialize, EmptyZoomIsUndone)
{
    for (bool keep : {false, true}) {
        Chart chart(2);
        chart.AxisSubsetCounts = {1, 1};
        EXPECT_TRUE(chart.Reinitialize());
        chart.Zoomed = 1;
        chart.ZoomDirection = 3;
        chart.ZoomAxes = {1};
        // These are the pages to return to. The 2 in front shows up as PointPage below when the
        // zoom is undone.
        chart.SavedPaging = {2, 2, 0};
        chart.KeepZoomOnEmpty = keep;
        EXPECT_TRUE(chart.ReinitializeCustoms());
        EXPECT_TRUE(chart.Zoomed);
        // With KeepZoomOnEmpty the zoom does not narrow the visible axes. Otherwise just the
        // zoomed axis is left.
        EXPECT_EQ(Items(chart.VisibleAxes), keep ? (Indexes{0, 1}) : Indexes{1});

        // The zoomed axis 1 loses its only subset here, which empties the zoom.
        chart.DefaultPlotSet.RandomSubsetsToGraph = {0};
        EXPECT_TRUE(chart.ReinitializeCustoms());
        EXPECT_EQ(bool(chart.Zoomed), keep);
        EXPECT_EQ(Items(chart.VisibleAxes), Indexes{0});
        EXPECT_EQ(chart.PointPage, keep ? 1 : 2);
        // Whatever was held while the zoom was undone has to be released, on both paths.
        EXPECT_EQ(chart.SizeHandlingHeld, 0);
    }
}

TEST(Reinitialize, HorizontalZoomFollowsTheSubsets)
{
    With<Graph> chart({{0, 10}, {0, 100}, {0, 1000}});
    chart.AxisSubsetCounts = {1, 1, 1};
    EXPECT_TRUE(chart.Reinitialize());
    chart.Zoomed = 1;
    chart.ZoomDirection = 1;
    // The zoom runs along X and no axes were named for it, so its list of axes has to follow the
    // subsets that are drawn.
    chart.DefaultPlotSet.RandomSubsetsToGraph = {1, 2};
    EXPECT_TRUE(chart.ReinitializeCustoms());
    EXPECT_EQ(Items(chart.ZoomAxes), (Indexes{1, 2}));
    EXPECT_EQ(Items(chart.DrawnAxisProportions), (std::vector<float>{0.5f, 0.5f}));
    // The first place now belongs to axis 1, whose data end at 100. The window takes the whole
    // range with its margin of 5 percent, hence 105, and 1050 for the axis after it.
    EXPECT_EQ(chart.LeftDrawn[0].ZoomMax, 105);
    EXPECT_EQ(chart.LeftDrawn[1].ZoomMax, 1050);
}

TEST(PlotMethodPriority, AreasAndBarsLieUnderLines)
{
    // Pairs of method number and priority. The numbers are cast, so that a value like -1 can be
    // asked for as well. It gets 2, the same as 4005.
    const std::pair<int, int> cases[] = {{3, 20}, {1003, 20}, {2022, 19}, {4, 15}, {3007, 12}, {1, 10},
                                         {28, 8}, {17, 7},    {2, 5},     {21, 1}, {4005, 2},  {-1, 2}};
    for (const auto &[method, priority] : cases)
        EXPECT_EQ(BaseGrph::GetPlotMethodPriority(PlotMethod(method)), priority) << method;
}
