// Subsets that the chart computes.
#include "TestChart.h"

namespace {

std::vector<double> Values(const BaseGrph &chart, int subset)
{
    // The values are read in the present order of the points, which a Pareto statistic changes.
    // Missing ones are returned as they are stored.
    std::vector<double> values;
    for (int point = 0; point < chart.PointCount; ++point)
        values.push_back(chart.YAt(chart.Cell(subset, point)));
    return values;
}

void Transfer(BaseGrph &from, BaseGrph &to, StatePart part)
{
    // One archive collects the state, and a second one made from its bytes is read. SerializeState
    // works in both directions, so both calls need the same part.
    Archive stored;
    from.SerializeState(stored, part);
    Archive source(stored.Bytes());
    to.SerializeState(source, part);
}

void Ask(BaseGrph &chart, const Subsets &data, const Indexes &codes)
{
    SetValues(chart, data);
    // Codes left from an earlier request or loaded with a state would otherwise be computed as
    // well.
    chart.AutoStatCodes.RemoveAll();
    for (uint32_t code : codes)
        chart.AutoStatCodes.Add(code);
    EXPECT_TRUE(chart.Reinitialize());
}

} // namespace

TEST(Statistics, Values)
{
    // Codes below 51 give one number for the whole chart, the others one for each point. Over 1,
    // 3, 3 and 9 the mean is 4 and the deviation is the root of 36 / 3, which is 3.464102. Code 5
    // adds it twice. At the first point 1 and 3 have the mean 2 and the deviation 1.414214: code
    // 55 adds it once, and code 60 takes it away three times.
    const struct {
        uint32_t Code;
        std::vector<double> Expected;
    } cases[] = {
        {1, {1, 1}},
        {2, {9, 9}},
        {3, {4, 4}},
        {5, {4 + 2 * 3.464102, 4 + 2 * 3.464102}},
        {51, {4, 12}},
        {52, {1, 3}},
        {53, {3, 9}},
        {54, {2, 6}},
        {55, {3.414214, 10.242641}},
        {60, {-2.242641, -6.727922}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Code);
        // The comparison subset is left out.
        With<Graph> chart({{1, 3}, {3, 9}, {1000, 1000}});
        chart.ComparisonSubsetCounts[0] = 1;
        chart.AutoStatCodes = {c.Code};
        EXPECT_TRUE(chart.Reinitialize());
        // The result is read as subset 3, behind the comparison subset, so the test must stop here
        // if it was not added.
        ASSERT_EQ(chart.SubsetCount, 4);
        for (int point = 0; point < 2; ++point)
            EXPECT_NEAR(Values(chart, 3)[size_t(point)], c.Expected[size_t(point)], 1e-6);
    }
}

TEST(Statistics, JoinTheChartOnce)
{
    With<Graph> chart({{1, 2, 3, 4}, {1, 2, 3, 4}, {1, 2, 3, 4}});
    // Code 0 stands for no statistic and adds no subset, so three codes make two new subsets.
    chart.AutoStatCodes = {3, 0, 51};
    // The first run empties the codes. The second one has to keep the computed subsets without
    // adding them again.
    for (int run = 0; run < 2; ++run) {
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(chart.SubsetCount, 5);
        EXPECT_EQ(Items(chart.AxisSubsetCounts), Indexes{5});
        EXPECT_EQ(Items(chart.SpecialSubsetLists[0]), (Indexes{3, 4}));
        EXPECT_EQ(chart.SubsetLabels.GetAt(3), "* Avg all pts");
        EXPECT_EQ(chart.SubsetLabels.GetAt(4), "* Sum per pt");
        EXPECT_TRUE(chart.AutoStatCodes.IsEmpty());
    }
    // Several axes have no place for them.
    With<Graph> axes({{1, 2}, {1, 2}});
    axes.AxisSubsetCounts = {1, 1};
    axes.AutoStatCodes = {3};
    EXPECT_TRUE(axes.Reinitialize());
    EXPECT_EQ(axes.SubsetCount, 2);

    // Nor have subsets with X values of their own, also when these come later.
    With<SGraph> points({{1, 2}});
    points.DataArrays[DataX].RemoveAll();
    EXPECT_TRUE(points.Reinitialize());
    SetXValues(points, {1, 2});
    points.AutoStatCodes = {3};
    EXPECT_TRUE(points.Reinitialize());
    EXPECT_EQ(points.SubsetCount, 1);
}

TEST(Statistics, MissingValues)
{
    With<Graph> chart({{6, Missing}, {Missing, Missing}});
    chart.AutoStatCodes = {54, 52, 53, 56};
    EXPECT_TRUE(chart.Reinitialize());
    // The first point has the one value 6, which is its mean, minimum and maximum alike. The
    // second has none, and its result is missing too.
    EXPECT_EQ(Values(chart, 2), (std::vector<double>{6, Missing}));
    EXPECT_EQ(Values(chart, 3), (std::vector<double>{6, Missing}));
    EXPECT_EQ(Values(chart, 4), (std::vector<double>{6, Missing}));
    EXPECT_EQ(Values(chart, 5), (std::vector<double>{Missing, Missing})); // one value has no deviation

    // Zeros are data, although they are missing as long as the host says nothing else.
    With<Graph> zeros({{6, 0}, {0, 0}});
    zeros.NullValue = 0;
    zeros.AutoStatCodes = {54, 3};
    EXPECT_TRUE(zeros.Reinitialize());
    // The zeros count: (6 + 0) / 2 = 3 at the first point, and 6 / 4 = 1.5 over the whole chart.
    EXPECT_EQ(Values(zeros, 2), (std::vector<double>{3, 0}));
    EXPECT_EQ(Values(zeros, 3), (std::vector<double>{1.5, 1.5}));

    With<Graph> pareto({{3, Missing, 1}});
    pareto.AutoStatCodes = {90};
    EXPECT_TRUE(pareto.Reinitialize());
    // Code 90 adds up from the smallest value: 1 of 4 is 25 percent, and with 3 it is 100. The
    // missing value goes to the end and adds nothing.
    EXPECT_EQ(Values(pareto, 1), (std::vector<double>{25, 100, 100}));

    // Equal numbers have no deviation, whatever their squares round to.
    With<Graph> equal(Subsets(10, {0.1}));
    equal.AutoStatCodes = {55};
    EXPECT_TRUE(equal.Reinitialize());
    // A variance that rounds to slightly below zero would have no root, and the result would be no
    // number, which fails this check.
    EXPECT_NEAR(Values(equal, 10)[0], 0.1, 1e-7);
}

// Hosts that show live data set them again and again, with the same statistics.
TEST(Statistics, NewDataHaveThemOnce)
{
    With<Graph> chart({{1, 2}, {3, 4}, {5, 6}});
    chart.ComparisonSubsetCounts[0] = 1;
    // The codes change between the runs, and the last one repeats the first after a Pareto chart,
    // so counts that were not put back would show.
    for (uint32_t code : {3, 54, 91, 3}) {
        SetValues(chart, {{1, 2}, {3, 4}, {5, 6}});
        chart.AutoStatCodes = {code};
        EXPECT_TRUE(chart.Reinitialize());
        const bool pareto = code == 91;
        // The host has one comparison subset and a statistic makes it two. If the former one were
        // not taken back, the count would grow with each run. The Pareto subset is counted on the
        // right axis instead.
        EXPECT_EQ(chart.ComparisonSubsetCounts[0], pareto ? 1 : 2) << code;
        EXPECT_EQ(chart.RightAxisSubsetCounts[0], pareto ? 3 : 0) << code;
        if (code == 3) {
            // The mean covers 1, 2, 3 and 4. The third subset is for comparison and stays out of
            // it.
            EXPECT_EQ(Values(chart, 3), (std::vector<double>{2.5, 2.5}));
        }
    }
    SetValues(chart, {{1, 2}, {3, 4}});
    EXPECT_TRUE(chart.Reinitialize());
    // Without codes the host's own count is left.
    EXPECT_EQ(chart.ComparisonSubsetCounts[0], 1);
}

TEST(Statistics, NewDataHaveTheirOwnOrderAndScale)
{
    With<Graph> chart({{1, 3, 2}});
    // The largest value is the second one, so its label comes first. On the second run the labels
    // have to start from 1, 2, 3 again: sorted once more from the order 2, 3, 1, they would put
    // "3" in front. Code 0 shows that order and title return.
    for (uint32_t code : {91, 91, 0}) {
        SetValues(chart, {{1, 3, 2}});
        chart.AutoStatCodes = {code};
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(chart.PointLabels.GetLabel(0), code ? "2" : "1");
        EXPECT_EQ(chart.RightAxis[0].Title, code ? "Percentage" : "Right Y Axis #1");
    }
    SetValues(chart, {{1, 3, 2}, {1, 300, 2}});
    chart.RightAxisSubsetCounts[0] = 1;
    EXPECT_TRUE(chart.Reinitialize());
    // The Pareto run before had fixed the right scale for percentages. Had that stayed, 300 would
    // lie outside it.
    EXPECT_GT(chart.RightAxis[0].RangeMax, 300);
}

// A host may be started anew between its data.
TEST(Statistics, LoadedChartsGoOnLikeOthers)
{
    const Subsets data = {{10, 12, 11}, {20, 21, 29}, {90, 70, 80}},
                  more = {{1, 3, 2}, {5, 4, 6}, {9, 9, 7}, {8, 2, 3}};
    for (const Indexes &codes : {Indexes{3}, {54, 2, 58}, {91}, {1, 90}}) {
        for (int own = 0; own < 2; ++own) { // comparison subsets of the host
            // New data come with as many subsets and the same codes, with more subsets and the
            // same codes, or with more subsets and no statistics at all.
            for (const auto &[later, again] : {std::pair{data, codes}, {more, codes}, {more, Indexes{}}}) {
                SCOPED_TRACE(testing::Message() << codes.front() << ", " << own << ", " << later.size());
                // The first chart lives on without a break and sets the standard. The state
                // reaches the third by way of the second, so what tells computed subsets from the
                // host's has to survive being loaded and stored again.
                With<Graph> chart(data), loaded({{1, 2}}), twice({{1, 2}});
                chart.ComparisonSubsetCounts[0] = own;
                Ask(chart, data, codes);
                Transfer(chart, loaded, StatePart::Full);
                // This run has no new data. It must not forget which subsets were computed before
                // the state is passed on.
                EXPECT_TRUE(loaded.Reinitialize());
                Transfer(loaded, twice, StatePart::Full);
                Ask(chart, later, again);
                Ask(twice, later, again);
                EXPECT_EQ(twice.SubsetCount, chart.SubsetCount);
                EXPECT_EQ(twice.ComparisonSubsetCounts[0], chart.ComparisonSubsetCounts[0]);
                EXPECT_EQ(twice.RightAxisSubsetCounts[0], chart.RightAxisSubsetCounts[0]);
                EXPECT_EQ(twice.RightAxis[0].RangeMode, chart.RightAxis[0].RangeMode);
                EXPECT_EQ(twice.PointLabels.GetLabel(0), chart.PointLabels.GetLabel(0));
                for (int subset = 0; subset < chart.SubsetCount; ++subset)
                    EXPECT_EQ(Values(twice, subset), Values(chart, subset)) << subset;
            }
        }
    }
}

TEST(Statistics, LoadedChartsTellTheHostsSubsetsFromTheirOwn)
{
    // The last subset of the second set is exactly the average of the other two, so its values
    // alone cannot tell whether the chart computed it.
    const Subsets data = {{1, 2}, {3, 4}, {5, 9}}, mean = {{1, 2}, {3, 4}, {2, 3}};
    const struct {
        const char *What;
        Subsets Data;
        int Compared;
        Indexes Codes;
        const char *Name; // of the last subset, given by the host
        StatePart Part;
        Indexes Again;
        int Kept; // comparison subsets beside the new data
    } cases[] = {
        {"an average of the host's", mean, 1, {}, "Mean", StatePart::Full, {}, 1},
        {"settings without data", data, 0, {3}, nullptr, StatePart::SettingsOnly, {3}, 1},
        {"those of a chart without statistics", data, 1, {}, nullptr, StatePart::SettingsOnly, {}, 1},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.What);
        With<Graph> chart(c.Data), loaded({{1, 2}});
        chart.ComparisonSubsetCounts[0] = c.Compared;
        Ask(chart, c.Data, c.Codes);
        // The name replaces the label after the run. Computed subsets have labels that start with
        // an asterisk, and this one does not.
        if (c.Name)
            chart.SubsetLabels.SetAtGrow(chart.SubsetCount - 1, c.Name);
        Transfer(chart, loaded, c.Part);
        // In the cases without codes the host's comparison subset has to remain. If it were taken
        // for a computed one, the count would drop to 0. In the case with code 3 the old average
        // must go before the new one comes, or there would be 2.
        Ask(loaded, c.Codes.empty() ? Subsets{{1, 2}, {3, 4}, {5, 6}, {7, 8}} : data, c.Again);
        EXPECT_EQ(loaded.ComparisonSubsetCounts[0], c.Kept);
    }
}

TEST(Statistics, Pareto)
{
    With<Graph> chart({{3, 9, 1}});
    chart.PointLabels.RemoveAll();
    chart.PointLabels.Add("a");
    chart.PointLabels.Add("b"); // the third one is made up
    // The maximum becomes subset 1 and the Pareto line subset 2, in the order of the codes.
    chart.AutoStatCodes = {2, 91};
    EXPECT_TRUE(chart.Reinitialize());
    ASSERT_EQ(chart.SubsetCount, 3);
    // Code 91 sorts from the largest value down, and the labels move along with their points: 9
    // was the second point and brings "b" to the front.
    EXPECT_EQ(Values(chart, 0), (std::vector<double>{9, 3, 1}));
    EXPECT_EQ(chart.PointLabels.GetAt(0), "b");
    EXPECT_EQ(chart.PointLabels.GetAt(1), "a");
    EXPECT_EQ(chart.PointLabels.GetAt(2), "3");
    EXPECT_EQ(Values(chart, 1), (std::vector<double>{9, 9, 9}));
    // The line adds up shares of the total 9 + 3 + 1 = 13, so it starts at 9 / 13, about 69
    // percent, and reaches 100 at the last point.
    EXPECT_NEAR(Values(chart, 2)[0], 900.0 / 13, 1e-9);
    EXPECT_NEAR(Values(chart, 2)[2], 100, 1e-9);
    EXPECT_EQ(chart.SubsetLabels.GetAt(2).substr(0, 2), "* ");
    // Just the Pareto line goes to the right axis. The maximum stays with the data on the left.
    EXPECT_EQ(Items(chart.RightAxisSubsetLists[0]), Indexes{2});
    EXPECT_EQ(chart.RightAxis[0].Title, "Percentage");
    // The percentages end at 100, and the scale leaves 3 above them.
    EXPECT_EQ(chart.RightAxis[0].RangeMax, 103);
}
