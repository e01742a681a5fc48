// The range of every scale: ends, margins, logarithms, exponents, stacks and limits.
#include "TestChart.h"

#include <cmath>

namespace {

// The tolerance is a billionth of the expected end, which suits 1e300 as well as 1e-300. An
// expected 0 must be met exactly.
void ExpectRange(const AxisScale &scale, double min, double max)
{
    EXPECT_NEAR(scale.RangeMin, min, std::abs(min) * 1e-9);
    EXPECT_NEAR(scale.RangeMax, max, std::abs(max) * 1e-9);
}

} // namespace

TEST(AxisRanges, OfData)
{
    // The margin is 5 percent of the span: 10 to 20 becomes 9.5 to 20.5. It stops at zero when the
    // data lie on one side of it, so 0.2 to 20, with a margin of 0.99, starts at 0 and not at
    // -0.79. Equal values are first spread by a tenth to each side: 5 gives 4.5 to 5.5, and the
    // margin of 0.05 makes that 4.45 to 5.55.
    const struct {
        const char *What;
        std::vector<double> Values;
        // Zeros are spread to -1 and 1 instead, and a tenth of 5e-324 rounds to zero, so that
        // value goes the same way. Missing, NaN and infinite values are skipped; when nothing is
        // left, the range is 0 to 100 without a margin.
        double Min, Max;
    } cases[] = {
        {"margins", {10, 12, 20}, 9.5, 20.5},
        {"zero is not crossed from above", {0.2, 20}, 0, 20.99},
        {"zero is not crossed from below", {-20, -0.2}, -20.99, 0},
        {"zero stays", {0, 50}, 0, 52.5},
        {"across zero", {-10, 10}, -11, 11},
        {"all equal", {5, 5, 5}, 4.45, 5.55},
        {"all zero", {0, 0}, -1.1, 1.1},
        {"one point", {-7}, -7.77, -6.23},
        {"all missing", {Missing, Missing}, 0, 100},
        {"some missing", {Missing, 10, 20}, 9.5, 20.5},
        {"no numbers", {NotANumber, Infinity, -Infinity}, 0, 100},
        {"some no numbers", {NotANumber, 10, Infinity, 20, -Infinity}, 9.5, 20.5},
        {"tiny", {1e-300, 3e-300}, 0.9e-300, 3.1e-300},
        {"tiny and huge", {1e-300, 1e300}, 0, 1.05e300},
        {"smallest", {5e-324, 5e-324}, -1.1, 1.1},
        {"huge and equal", {1e300, 1e300}, 0.89e300, 1.11e300},
        {"huge on both sides", {-1e300, 1e300}, -1.1e300, 1.1e300},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.What);
        With<Graph> chart({c.Values});
        EXPECT_TRUE(chart.Reinitialize());
        ExpectRange(chart.LeftAxis[0], c.Min, c.Max);
        EXPECT_EQ(chart.LeftAxis[0].ManualMin, chart.LeftAxis[0].RangeMin);
        EXPECT_EQ(chart.LeftAxis[0].ManualMax, chart.LeftAxis[0].RangeMax);
        // The ends in use are written back, and the next run must not build upon them.
        EXPECT_TRUE(chart.Reinitialize());
        ExpectRange(chart.LeftAxis[0], c.Min, c.Max);
    }
}

TEST(AxisRanges, MarginsOfHosts)
{
    for (const auto &[percent, max] : {std::pair(0, 40.0), {20, 46.0}, {-20, 34.0}}) {
        With<Graph> chart({{10, 40}});
        chart.RangeMarginPercent = percent;
        EXPECT_TRUE(chart.Reinitialize());
        ExpectRange(chart.LeftAxis[0], 10 - (max - 40), max);
    }
}

TEST(AxisRanges, FixedEnds)
{
    enum { Automatic, MinFixed, MaxFixed, BothFixed };
    // The data run from 10 to 20. A free end gets its margin from the span to the fixed one: -5 to
    // 20 is 25, so the maximum is 21.25. A fixed minimum of 40 lies above the data, so the ends
    // change places: 20 to 40, and 41 with the margin. Equal ends move 0.1 to each side.
    const struct {
        const char *What;
        int Mode;
        double ManualMin, ManualMax, Min, Max;
    } cases[] = {
        {"minimum", MinFixed, -5, 0, -5, 21.25}, {"maximum", MaxFixed, 0, 30, 9, 30},
        {"both", BothFixed, 2, 3, 2, 3},         {"minimum above the data", MinFixed, 40, 0, 20, 41},
        {"equal", BothFixed, 7, 7, 6.9, 7.1},    {"reversed", BothFixed, 10, 0, 0, 10},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.What);
        With<Graph> chart({{10, 20}});
        AxisScale &scale = chart.LeftAxis[0];
        scale.RangeMode = c.Mode;
        scale.ManualMin = c.ManualMin;
        scale.ManualMax = c.ManualMax;
        // Fixed ends are given in ManualMin and ManualMax, the same fields into which the ends in
        // use are written back. Ends that were swapped or widened must therefore come out the same
        // when they are read again.
        for (int run = 0; run < 3; ++run) {
            EXPECT_TRUE(chart.Reinitialize());
            ExpectRange(scale, c.Min, c.Max);
        }
    }

    for (int mode : {MinFixed, MaxFixed}) { // bars of 5 that begin at 5 would not be seen
        With<Graph> flat({{5, 5}});
        flat.LeftAxis[0].RangeMode = mode;
        flat.LeftAxis[0].ManualMin = flat.LeftAxis[0].ManualMax = 5;
        EXPECT_TRUE(flat.Reinitialize());
        ExpectRange(flat.LeftAxis[0], mode == MinFixed ? 4.5 : 4.45, mode == MinFixed ? 5.55 : 5.5);
    }
    With<Graph> idle({{0, 0}}); // zeros have room on the free side only
    idle.LeftAxis[0].RangeMode = MinFixed;
    idle.LeftAxis[0].ManualMin = 0;
    EXPECT_TRUE(idle.Reinitialize());
    ExpectRange(idle.LeftAxis[0], 0, 1.05);
}

TEST(AxisRanges, UnusableEndsFail)
{
    With<Graph> chart({{10, 20}});
    chart.LeftAxis[0].RangeMode = 3;
    chart.LeftAxis[0].ManualMax = NotANumber;
    EXPECT_FALSE(chart.Reinitialize());
    EXPECT_FALSE(chart.Drawable);
    // The test leaves the NaN in ManualMax. The automatic mode takes no end from it, so the chart
    // recovers without being built anew.
    chart.LeftAxis[0].RangeMode = 0;
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_TRUE(chart.Drawable);
    ExpectRange(chart.LeftAxis[0], 9.5, 20.5);
}

TEST(AxisRanges, Logarithmic)
{
    enum { Automatic, Linear, Log };
    // RangeMin and RangeMax of a logarithmic scale are exponents of ten: 1 to 10000 spans 0 to 4,
    // the margin is 0.2, and the lower end stops at 0. The automatic choice takes logarithms for
    // these four decades but not for the three of 1 to 1000. Zero and negative values have no
    // logarithm, so the scale is linear even where logarithms are asked for.
    const struct {
        int Control;
        double Low, High;
        bool IsLog;
        double Min, Max;
    } cases[] = {
        {Automatic, 1, 10000, true, 0, 4.2},   {Automatic, 1, 1000, false, 0, 1049.95},
        {Automatic, 0, 1e6, false, 0, 1.05e6}, {Linear, 1, 1e6, false, 0, 1.05e6 - 0.05},
        {Log, 10, 100, true, 0.95, 2.05},      {Log, -1, 100, false, -6.05, 105.05},
        {Log, 1e-300, 1e300, true, -330, 330},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Low << " to " << c.High << ", control " << c.Control);
        With<Graph> chart({{c.Low, c.High}});
        AxisScale &scale = chart.LeftAxis[0];
        scale.ScaleControl = c.Control;
        for (int run = 0; run < 2; ++run) {
            EXPECT_TRUE(chart.Reinitialize());
            EXPECT_EQ(bool(scale.Log), c.IsLog);
            ExpectRange(scale, c.Min, c.Max);
        }
        // The host reads data values, which it can fix.
        EXPECT_LE(scale.ManualMin, c.Low);
        // In the last case the range ends at 330, and 10 to the power of 330 is beyond a double.
        // ManualMax must still hold an end that the run with fixed ends below accepts.
        EXPECT_GE(scale.ManualMax, c.High);
        scale.RangeMode = 3;
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(bool(scale.Log), c.IsLog);
    }
}

TEST(AxisRanges, XScales)
{
    With<SGraph> chart({{1, 2, 3}, {4, 5, 6}});
    SetXValues(chart, {1, 100, 10000});
    chart.XAxis.ScaleControl = 0;
    // The last subset belongs to the top axis. Only the bottom axis was set to choose its kind, so
    // the same X values give logarithms below and a linear scale above.
    chart.LastSubsetsCount = 1;
    for (int run = 0; run < 2; ++run) {
        ASSERT_TRUE(chart.Reinitialize());
        EXPECT_TRUE(chart.XAxis.Log);
        ExpectRange(chart.XAxis, -0.2, 4.2);
        EXPECT_FALSE(chart.TopXAxis.Log);
        ExpectRange(chart.TopXAxis, 0, 10000 + 499.95);
        EXPECT_EQ(chart.HalfXSpacing, 1); // decades
    }
    SetXValues(chart, {10000, Missing, 1}); // backwards
    ASSERT_TRUE(chart.Reinitialize());
    EXPECT_EQ(chart.HalfXSpacing, 2);
    SetXValues(chart, {1, 100, 10000});

    // Without subsets of its own the top axis repeats the bottom one.
    chart.LastSubsetsCount = 0;
    chart.TopXAxis.ForceShown = 1;
    ASSERT_TRUE(chart.Reinitialize());
    EXPECT_TRUE(chart.TopXAxis.Log);
    ExpectRange(chart.TopXAxis, -0.2, 4.2);

    // Without any X value both keep what they had.
    SetXValues(chart, {Missing, Missing, Missing});
    // ManualMin is a data value, about 0.63, although the scale itself began at -0.2. Repeated
    // runs must not convert it from one to the other again.
    for (int run = 0; run < 3; ++run) {
        ASSERT_TRUE(chart.Reinitialize());
        EXPECT_NEAR(chart.XAxis.ManualMin, std::pow(10, -0.2), 1e-9);
    }
}

TEST(AxisRanges, SubsetsByTheirScales)
{
    With<Graph> chart({{0, 10}, {0, 1000}, {0, 2000}});
    chart.SubsetMethods = {0, 1000, 2000};
    ASSERT_TRUE(chart.Reinitialize());
    ExpectRange(chart.LeftAxis[0], 0, 10.5);
    ExpectRange(chart.RightAxis[0], 0, 2100);

    With<Graph> axes({{0, 1}, {0, 10}, {0, 100}, {0, 1000}});
    // The first axis has subset 0 and the second the other three, the last of which goes to its
    // right scale. The right scale of the first axis has no subset of its own and repeats the left
    // one.
    axes.AxisSubsetCounts = {1, 3};
    axes.RightAxisSubsetCounts[1] = 1;
    ASSERT_TRUE(axes.Reinitialize());
    ExpectRange(axes.LeftAxis[0], 0, 1.05);
    ExpectRange(axes.RightAxis[0], 0, 1.05);
    ExpectRange(axes.LeftAxis[1], 0, 105);
    ExpectRange(axes.RightAxis[1], 0, 1050);
}

TEST(AxisRanges, Exponents)
{
    // Exponents go by the largest magnitude and in steps of three: 123456 gives 3, but 99000 still
    // gives 0. Neither the sign nor a small value beside a large one matters. For 2e-310 the
    // exponent stops at -306, because one step further would need a factor of 1e309, which no
    // double can hold.
    const struct {
        double Low, High;
        int Exponent;
    } cases[] = {
        {0, 123456, 3},  {0, 1e6, 6},         {0, 99000, 0},          {-2e6, 5, 6},    {0.001, 0.005, -3},
        {-0.004, 0, -3}, {0.001, 0.02, 0},    {1e-300, 2e-300, -300}, {0, 1e300, 300}, {1e-310, 2e-310, -306},
        {-5e9, -2e5, 9}, {-0.002, -2e-8, -3},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Low << " to " << c.High);
        With<Graph> chart({{c.Low, c.High}});
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(chart.LeftAxis[0].Exponent, c.Exponent);
        EXPECT_EQ(chart.YDataD[1], c.High);
    }
    With<Graph> chart({{0, 5}});
    chart.LeftAxis[0].Exponent = 6; // of earlier data
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_EQ(chart.LeftAxis[0].Exponent, 0);
    chart.AutoExponent = 0;
    chart.LeftAxis[0].ExponentSetting = 3;
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_EQ(chart.LeftAxis[0].Exponent, 3);
    EXPECT_EQ(chart.XAxis.Exponent, 0);

    // Whoever switches the automatic ones off sees whole numbers at once, or has an exponent of his own.
    With<Graph> large({{0, 5e6}});
    // With 0 the host writes nothing, and the 6 that the automatic run left in Exponent must go.
    // With 3 it writes a number of its own, which has to outlast further runs.
    for (int own : {0, 3}) {
        large.AutoExponent = 1;
        EXPECT_TRUE(large.Reinitialize());
        EXPECT_EQ(large.LeftAxis[0].Exponent, 6);
        large.AutoExponent = 0;
        if (own) {
            large.LeftAxis[0].Exponent = own;
            large.LeftAxis[0].KeepWrittenExponent();
        }
        for (int run = 0; run < 2; ++run) {
            EXPECT_TRUE(large.Reinitialize());
            EXPECT_EQ(large.LeftAxis[0].Exponent, own);
        }
    }
}

// Data that the chart scales itself are scaled once, and everything measured with them follows.
TEST(AxisRanges, DataScaledInPlace)
{
    With<Graph> chart({{1e6, 2e6}, {3e6, Missing}});
    chart.ScaleDataInPlace = 1;
    chart.NoStacking = 0;
    chart.LimitZoneMode = 3;
    chart.UpperZone.Limit = 2.5e6;
    chart.LowerZone.Limit = 0.9e6;
    // The first run divides by 1e6. After it the data are 1 to 3, which alone would give the
    // exponent 0, so later runs have to keep the 6 and must not divide again. Limits and totals
    // share the new unit: the stack at the first point is 1 + 3 = 4.
    for (int run = 0; run < 3; ++run) {
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(chart.LeftAxis[0].Exponent, 6);
        EXPECT_DOUBLE_EQ(chart.YDataD[0], 1);
        EXPECT_DOUBLE_EQ(chart.YDataD[2], 3);
        // Compared exactly, because a Missing that was divided along with the data would turn into
        // an ordinary number.
        EXPECT_EQ(chart.YDataD[3], Missing);
        EXPECT_NEAR(chart.UpperZone.Limit, 2.5, 1e-6);
        EXPECT_NEAR(chart.LowerZone.Limit, 0.9, 1e-6);
        EXPECT_NEAR(chart.StackedTotals[0], 4, 1e-6);
    }

    With<Graph> late({{0, 4e6}});
    EXPECT_TRUE(late.Reinitialize());
    late.ScaleDataInPlace = 1;
    EXPECT_TRUE(late.Reinitialize());
    EXPECT_EQ(late.LeftAxis[0].Exponent, 6); // not on top of that of the numbers before

    With<SGraph> bars({{1, 2}});
    bars.ScaleDataInPlace = 1;
    SetXValues(bars, {1e6, 3e6});
    for (int run = 0; run < 2; ++run) {
        EXPECT_TRUE(bars.Reinitialize());
        EXPECT_NEAR(bars.HalfXSpacing, 1, 1e-6);
    }

    With<Graph> huge({{1e299, 1e300}});
    huge.ScaleDataInPlace = 1;
    EXPECT_TRUE(huge.Reinitialize());
    EXPECT_NEAR(huge.YDataD[1], 1, 1e-9);

    With<Graph> floating({{2e6, 3e6}});
    floating.ScaleDataInPlace = 1;
    floating.FloatingBars = 1;
    floating.DataArrays[DataZ] = {1e6f, 2e6f};
    for (int run = 0; run < 3; ++run) {
        EXPECT_TRUE(floating.Reinitialize());
        EXPECT_NEAR(floating.YDataD[0], 2, 1e-6);
        EXPECT_NEAR(floating.DataArrays[DataZ][0], 1, 1e-6);
    }
}

// Bars, high-low figures and candles of an SGraph are as wide. They must not cover one another.
TEST(AxisRanges, HalfDistanceOfPoints)
{
    // Order and missing values don't matter. A single close pair need not decide: 10, 40, 70, 73,
    // 100, 130 has gaps of 30, 30, 3, 27 and 30 and gets half of 30. In the row from 10 to 63 the
    // gap of 1 comes three times, so the bars must fit it and the half is 0.5. Equal X values
    // count as no gap; if there are no others, 1 is taken.
    const struct {
        std::vector<double> X;
        double Half;
    } cases[] = {
        {{1, 2, 5, 10, 20}, 0.5},
        {{20, 10, 5, 2, 1}, 0.5},
        {{5, 1, 20, 2, 10}, 0.5},
        {{Missing, 10, 25, 75, 125}, 7.5},
        {{1950, 1990, 2000, 2010, 2015, 2020}, 2.5},
        {{10, 20, 30, 31, 32, 33, 43, 53, 63}, 0.5}, // some stand together
        {{5, 8, 9, 10, 11}, 0.5},                    // from Friday on
        {{3, 3, 3.25, 3.5, 9}, 0.125},               // two readings at once, and a night
        {{10, 40, 70, 73, 100, 130}, 15},            // one more between others
        {{10, 10.5, 40.5, 70.5, 100.5}, 15},         // the first one was taken twice
        {{1, 3, 13, 23, 33, 43, 53, 63, 73, 83, 93, 103}, 5},
        {{9, 1, 5, 3, 7}, 1},
        {{1, 4, 9, 14}, 2.5}, // uneven, but apart
        {{4, 9}, 2.5},
        {{4, 4, 4}, 1},
    };
    for (const auto &c : cases) {
        With<SGraph> chart({std::vector<double>(c.X.size(), 1)});
        SetXValues(chart, c.X);
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(chart.HalfXSpacing, c.Half) << testing::PrintToString(c.X);
    }

    // Lines don't mind, and the bottom axis measures the bars of both.
    const struct {
        const char *What;
        std::vector<unsigned> Methods;
        std::vector<double> First, Second;
        // The dense line has points 1 apart, but only the bars at 10, 20, 30 and 40 count, which
        // gives 5. Bars of two subsets share one width: 3, 6, 9, 12 and 3, 4, 5, 6 give 0.5. A
        // single 3.1 next to 3 does not make them all thin, so 1.5 stays.
        double Half;
    } pairs[] = {
        {"bars above", {3001, 1}, {1, 2, 3, 4}, {10, 20, 30, 40}, 5},
        {"a line over bars", {0, 1}, {1, 12, Missing, Missing}, {1, 4, 8, 12}, 2},
        {"a dense line over bars", {0, 1}, {1, 2, 3, 4}, {10, 20, 30, 40}, 5},
        {"bars among bars", {1, 1}, {3, 6, 9, 12}, {3, 4, 5, 6}, 0.5},
        {"two bars among others", {1, 1}, {3, 6, 9, 12}, {3, 3.1, Missing, Missing}, 1.5},
        {"lines", {0, 0}, {3, 6, 9, 12}, {3, 4, 5, 6}, 1.5},
    };
    for (const auto &c : pairs) {
        With<SGraph> chart({{1, 2, 3, 4}, {1, 2, 3, 4}});
        chart.XDataDouble = 1;
        for (const auto *values : {&c.First, &c.Second}) {
            for (const double x : *values)
                chart.XDataD.Add(x);
        }
        for (const unsigned method : c.Methods)
            chart.SubsetMethods.Add(method);
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(chart.HalfXSpacing, c.Half) << c.What;
    }
}

// At once when the user chooses them, too: the host's next rebuild changes nothing.
TEST(AxisRanges, OnlyShownBarsDecideTheirWidth)
{
    const auto nothing = [](SGraph &) {};
    // The points of the first subset are 10 apart, those of the second 1. A half of 0.5 therefore
    // means that the second counts, and 5 that only the first does. One subset per page still
    // gives 0.5, so the width is the same on both pages.
    const struct {
        const char *What;
        void (*Host)(SGraph &);
        void (*User)(SGraph &);
        double Half;
    } cases[] = {
        {"all are shown", nothing, nothing, 0.5},
        {"a comparison curve", [](SGraph &c) { c.ComparisonSubsetCounts[0] = 1; }, nothing, 5},
        {"a curve on the right scale", [](SGraph &c) { c.RightAxisSubsetCounts[0] = 1; }, nothing, 5},
        {"bars for comparison, which are not drawn",
         [](SGraph &c) {
             c.ComparisonSubsetCounts[0] = 1;
             c.DefaultPlotSet.ComparisonMethod[0] = int(PlotMethod::Bar);
         },
         nothing, 5},
        {"compared as normal", [](SGraph &c) { c.ComparisonSubsetCounts[0] = 1; },
         [](SGraph &c) { c.DefaultPlotSet.ComparisonAsNormal = 1; }, 0.5},
        {"hidden", nothing, [](SGraph &c) { c.DefaultPlotSet.RandomSubsetsToGraph = {0}; }, 5},
        {"a curve on another axis",
         [](SGraph &c) {
             c.AxisSubsetCounts = {1, 1};
         },
         [](SGraph &c) { c.DefaultPlotSet.AxisMethod[1] = int(PlotMethod::Line); }, 5},
        {"high-low figures",
         [](SGraph &c) {
             c.SubsetMethods = {uint32_t(PlotMethod::HighLowSticks), 0};
         },
         nothing, 5},
        {"pages", nothing, [](SGraph &c) { c.DefaultStyleSet.SubsetsPerPage = 1; }, 0.5},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.What);
        With<SGraph> chart({{1, 2, 3, 4}, {1, 2, 3, 4}});
        chart.XDataDouble = 1;
        for (const double x : {10, 20, 30, 40, 1, 2, 3, 4})
            chart.XDataD.Add(x);
        chart.DefaultPlotSet.AxisMethod.fill(int(PlotMethod::Bar));
        c.Host(chart);
        EXPECT_TRUE(chart.Reinitialize());
        c.User(chart);
        // The user's change comes after the full run, so this call alone has to bring the new
        // width.
        EXPECT_TRUE(chart.ReinitializeCustoms());
        EXPECT_EQ(chart.HalfXSpacing, c.Half);
        const double end = chart.XAxis.RangeMax;
        // SavedMax is the end without room for bars. The room is added to it afresh, so when the
        // half goes from 0.5 to 5, the room becomes 2.5 and not 0.25 and 2.5 together.
        EXPECT_EQ(end, chart.XAxis.SavedMax + c.Half / 2);
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(chart.HalfXSpacing, c.Half);
        EXPECT_EQ(chart.XAxis.RangeMax, end);
    }
}

TEST(AxisRanges, RoomForBarsWithoutData)
{
    With<SGraph> chart({{Missing, Missing}});
    SetXValues(chart, {Missing, Missing});
    chart.DefaultPlotSet.AxisMethod[0] = int(PlotMethod::Bar);
    for (int run = 0; run < 3; ++run) {
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_TRUE(chart.PrepareDrawRanges());
        // Without data the scale runs from 0 to 100 and the half distance is 1, so bars get 0.5 at
        // each end. Were the room added to ends already widened, the second run would give -1 and
        // 101.
        ExpectRange(chart.XAxis, -0.5, 100.5);
    }
}

TEST(AxisRanges, LimitZones)
{
    // Limits within the data change nothing. With 8 and 22 the range reaches 2.9 beyond each
    // limit, so that there is some zone to see. At 0 and 50 they are too far from data of 10 to
    // 20: the zones are hidden and the range keeps its plain margins.
    const struct {
        double Lower, Upper;
        bool LowerShown, UpperShown;
        double Min, Max;
    } cases[] = {
        {12, 18, true, true, 9.5, 20.5},
        {8, 22, true, true, 5.1, 24.9},
        {0, 50, false, false, 9.5, 20.5},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Lower << " and " << c.Upper);
        With<Graph> chart({{10, 20}});
        chart.LimitZoneMode = 3;
        chart.LowerZone.Limit = c.Lower;
        chart.UpperZone.Limit = c.Upper;
        for (int run = 0; run < 2; ++run) {
            EXPECT_TRUE(chart.Reinitialize());
            EXPECT_EQ(bool(chart.LowerZone.Shown), c.LowerShown);
            EXPECT_EQ(bool(chart.UpperZone.Shown), c.UpperShown);
            ExpectRange(chart.LeftAxis[0], c.Min, c.Max);
            EXPECT_EQ(chart.UpperZone.Limit, c.Upper);
        }
    }
}

// They need not leave room for a zone, but show one that begins within their margin. Only limits in use
// count.
TEST(AxisRanges, LimitZonesOfLogarithms)
{
    enum { Upper = 1, Lower = 2, BothZones = 3 };
    const struct {
        int Mode;
        // The scale ends at 5.2, or about 158000, so a zone from 110000 shows and one from 200000
        // does not. It starts at 0.8, or about 6.3, so 9 shows and 1 does not. A limit of 0 rules
        // out logarithms, but only where the mode uses it.
        double Lower, Upper;
        bool Log, LowerShown, UpperShown;
    } cases[] = {
        {Upper, 0, 1000, true, false, true},      {Upper, 0, 110000, true, false, true},
        {Upper, 0, 200000, true, false, false},   {Lower, 100, 0, true, true, true},
        {Lower, 9, 0, true, true, true},          {Lower, 1, 0, true, false, true},
        {BothZones, 100, 1000, true, true, true}, {BothZones, 0, 1000, false, true, true},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Mode << ": " << c.Lower << " and " << c.Upper);
        With<Graph> chart({{10, 100000}});
        chart.LeftAxis[0].ScaleControl = 2;
        chart.LimitZoneMode = c.Mode;
        chart.LowerZone.Limit = c.Lower;
        chart.UpperZone.Limit = c.Upper;
        EXPECT_TRUE(chart.Reinitialize());
        EXPECT_EQ(bool(chart.LeftAxis[0].Log), c.Log);
        if (c.Log)
            ExpectRange(chart.LeftAxis[0], 0.8, 5.2);
        EXPECT_TRUE(!(c.Mode & Lower) || bool(chart.LowerZone.Shown) == c.LowerShown);
        EXPECT_TRUE(!(c.Mode & Upper) || bool(chart.UpperZone.Shown) == c.UpperShown);
    }
}

TEST(AxisRanges, StackedTotals)
{
    // Totals add magnitudes: 3 and -2 give 5, as do 1 and 4. The range goes by signed sums, from
    // -2 at the first point to 5 at the second, and 5 percent of these 7 is the margin of 0.35.
    With<Graph> chart({{3, 1}, {-2, 4}, {10, 10}});
    chart.NoStacking = 0;
    chart.ComparisonSubsetCounts[0] = 1; // stands beside the stack
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_EQ(chart.StackedTotals, (std::vector<double>{5, 5}));
    EXPECT_TRUE(chart.NoPercentStacking);
    EXPECT_NEAR(chart.StackedRangeMin, -2.35, 1e-9);
    EXPECT_NEAR(chart.StackedRangeMax, 5.35, 1e-9);

    // Subsets with own methods: only the stacked ones of the first stacked axis count.
    With<Graph> methods({{1, 1}, {2, 2}, {4, 4}, {8, 8}});
    methods.NoStacking = 0;
    methods.AxisSubsetCounts = {1, 3};
    methods.SubsetMethods = {0, 31, 0, 20};
    EXPECT_TRUE(methods.Reinitialize());
    EXPECT_EQ(methods.StackedAxis, 1);
    // On the second axis, subsets 1 and 3 have stacked methods and add up to 2 + 8. Subset 2 is
    // not stacked, and subset 0 belongs to the first axis.
    EXPECT_EQ(methods.StackedTotals, (std::vector<double>{10, 10}));

    With<Graph> unstacked({{3, 1}});
    EXPECT_TRUE(unstacked.Reinitialize());
    EXPECT_TRUE(unstacked.StackedTotals.empty());
}

TEST(AxisRanges, WidestNumber)
{
    With<Graph> chart({{0, 123457}});
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_NEAR(chart.WidestValue, 123.457, 1e-9);
    EXPECT_EQ(chart.WidestValueLength, 7);
}

TEST(AxisRanges, DailyWindow)
{
    With<SGraph> chart({{1, 2}});
    SetXValues(chart, {36526.375, 36539.6875}); // Saturday, 1 January 2000, to Friday
    chart.DateTimeMode = 1;
    chart.DailyWindowMode = 1;
    chart.DateStart = 0.375;
    chart.DailyWindowEnd = 0.6875;
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_EQ(chart.DailyGap, 0.6875);
    EXPECT_EQ(chart.FirstSunday, 36527);
    EXPECT_EQ(chart.DailyWindowStartHour * 60 + chart.DailyWindowStartMinute, 9 * 60);
    EXPECT_EQ(chart.DailyWindowEndHour * 60 + chart.DailyWindowEndMinute, 16 * 60 + 30);
    // Thirteen days lie between the two dates. The four weekend days drop out whole, and the other
    // nine lose a night of 0.6875 each.
    EXPECT_NEAR(chart.CompressedXMax, 36539.6875 - 9 * 0.6875 - 4, 1e-9); // two weekends

    // Numbers that are no dates end as soon.
    SetXValues(chart, {-1e300, 1e300});
    // At 1e300 adding a day changes nothing, so a search from day to day would never end. The
    // result is not checked; the call has to return.
    chart.Reinitialize();
    EXPECT_EQ(chart.FirstSunday, 0);
}
