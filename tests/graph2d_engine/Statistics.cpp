// Subsets that the chart computes.
#include "TestChart.h"

namespace {

std::vector<double> Values(const BaseGrph &chart, int subset)
{
    std::vector<double> values;
    for (int point = 0; point < chart.PointCount; ++point)
        values.push_back(chart.YAt(chart.Cell(subset, point)));
    return values;
}

} // namespace

TEST(Statistics, Values)
{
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
        ASSERT_EQ(chart.SubsetCount, 4);
        for (int point = 0; point < 2; ++point)
            EXPECT_NEAR(Values(chart, 3)[size_t(point)], c.Expected[size_t(point)], 1e-6);
    }
}

TEST(Statistics, JoinTheChartOnce)
{
    With<Graph> chart({{1, 2, 3, 4}, {1, 2, 3, 4}, {1, 2, 3, 4}});
    chart.AutoStatCodes = {3, 0, 51};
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
    EXPECT_EQ(Values(chart, 2), (std::vector<double>{6, Missing}));
    EXPECT_EQ(Values(chart, 3), (std::vector<double>{6, Missing}));
    EXPECT_EQ(Values(chart, 4), (std::vector<double>{6, Missing}));
    EXPECT_EQ(Values(chart, 5), (std::vector<double>{Missing, Missing})); // one value has no deviation

    // Zeros are data, although they are missing as long as the host says nothing else.
    With<Graph> zeros({{6, 0}, {0, 0}});
    zeros.NullValue = 0;
    zeros.AutoStatCodes = {54, 3};
    EXPECT_TRUE(zeros.Reinitialize());
    EXPECT_EQ(Values(zeros, 2), (std::vector<double>{3, 0}));
    EXPECT_EQ(Values(zeros, 3), (std::vector<double>{1.5, 1.5}));

    With<Graph> pareto({{3, Missing, 1}});
    pareto.AutoStatCodes = {90};
    EXPECT_TRUE(pareto.Reinitialize());
    EXPECT_EQ(Values(pareto, 1), (std::vector<double>{25, 100, 100}));

    // Equal numbers have no deviation, whatever their squares round to.
    With<Graph> equal(Subsets(10, {0.1}));
    equal.AutoStatCodes = {55};
    EXPECT_TRUE(equal.Reinitialize());
    EXPECT_NEAR(Values(equal, 10)[0], 0.1, 1e-7);
}

// Hosts that show live data set them again and again, with the same statistics.
TEST(Statistics, NewDataHaveThemOnce)
{
    With<Graph> chart({{1, 2}, {3, 4}, {5, 6}});
    chart.ComparisonSubsetCounts[0] = 1;
    for (uint32_t code : {3, 54, 91, 3}) {
        SetValues(chart, {{1, 2}, {3, 4}, {5, 6}});
        chart.AutoStatCodes = {code};
        EXPECT_TRUE(chart.Reinitialize());
        const bool pareto = code == 91;
        EXPECT_EQ(chart.ComparisonSubsetCounts[0], pareto ? 1 : 2) << code;
        EXPECT_EQ(chart.RightAxisSubsetCounts[0], pareto ? 3 : 0) << code;
        if (code == 3) {
            EXPECT_EQ(Values(chart, 3), (std::vector<double>{2.5, 2.5}));
        }
    }
    SetValues(chart, {{1, 2}, {3, 4}});
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_EQ(chart.ComparisonSubsetCounts[0], 1);
}

TEST(Statistics, NewDataHaveTheirOwnOrderAndScale)
{
    With<Graph> chart({{1, 3, 2}});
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
    EXPECT_GT(chart.RightAxis[0].RangeMax, 300);
}

TEST(Statistics, Pareto)
{
    With<Graph> chart({{3, 9, 1}});
    chart.PointLabels.RemoveAll();
    chart.PointLabels.Add("a");
    chart.PointLabels.Add("b"); // the third one is made up
    chart.AutoStatCodes = {2, 91};
    EXPECT_TRUE(chart.Reinitialize());
    ASSERT_EQ(chart.SubsetCount, 3);
    EXPECT_EQ(Values(chart, 0), (std::vector<double>{9, 3, 1}));
    EXPECT_EQ(chart.PointLabels.GetAt(0), "b");
    EXPECT_EQ(chart.PointLabels.GetAt(1), "a");
    EXPECT_EQ(chart.PointLabels.GetAt(2), "3");
    EXPECT_EQ(Values(chart, 1), (std::vector<double>{9, 9, 9}));
    EXPECT_NEAR(Values(chart, 2)[0], 900.0 / 13, 1e-9);
    EXPECT_NEAR(Values(chart, 2)[2], 100, 1e-9);
    EXPECT_EQ(chart.SubsetLabels.GetAt(2).substr(0, 2), "* ");
    EXPECT_EQ(Items(chart.RightAxisSubsetLists[0]), Indexes{2});
    EXPECT_EQ(chart.RightAxis[0].Title, "Percentage");
    EXPECT_EQ(chart.RightAxis[0].RangeMax, 103);
}
