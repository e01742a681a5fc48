// Where ticks lie and which of them have numbers.
#include "graph2d/layout/AxisView.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace {

// Limits of 3 and 53 on a length of 500 give 10 units per value. Equal limits are not caught here:
// Scale(5, 5, 500) divides by zero and holds an infinite factor, which one test relies on.
DrawnScale Scale(double min, double max, double length)
{
    DrawnScale scale;
    scale.Min = min;
    scale.Max = max;
    scale.UnitsPerValue = length / (max - min);
    return scale;
}

std::vector<double> MajorValues(const std::vector<AxisTick> &ticks)
{
    std::vector<double> values;
    for (const AxisTick &tick : ticks) {
        if (tick.Major)
            values.push_back(tick.Value);
    }
    return values;
}

void ExpectValues(const std::vector<double> &values, const std::vector<double> &expected)
{
    // A different count ends this helper before the loop can index past the shorter list, but the
    // calling test goes on.
    ASSERT_EQ(values.size(), expected.size());
    // The tolerance is relative to the expected value, so an expected 0 must be met exactly.
    for (size_t i = 0; i < values.size(); ++i)
        EXPECT_NEAR(values[i], expected[i], std::abs(expected[i]) * 1e-9) << "tick " << i;
}

} // namespace

TEST(LinearTicks, ValuesAndPlaces)
{
    // Steps are given in hundredths: 200 is a tick every 2 and 1000 a major one every 10. The
    // first multiple of 2 above 3 is 4, at (4 - 3) x 10 = 10, and 4 to 52 makes 25 ticks.
    const auto ticks = LinearTicks(Scale(3, 53, 500), 200, 1000, 500, false);
    ASSERT_TRUE(ticks);
    EXPECT_DOUBLE_EQ(ticks->front().Value, 4);
    EXPECT_DOUBLE_EQ(ticks->front().Offset, 10);
    EXPECT_EQ(ticks->size(), 25u);
    ExpectValues(MajorValues(*ticks), {10, 20, 30, 40, 50});
}

TEST(LinearTicks, EndsOnTicksAreKept)
{
    // Neither -0.3 / 0.1 nor 0.3 / 0.1 is a whole number in binary.
    const auto ticks = LinearTicks(Scale(-0.3, 0.3, 600), 10, 10, 601, false);
    ASSERT_TRUE(ticks);
    ExpectValues(MajorValues(*ticks), {-0.3, -0.2, -0.1, 0, 0.1, 0.2, 0.3});
    // Both steps are 0.1 here, so every tick is major and index 3 is the middle one. It must be a
    // true zero, not a tiny remainder of the sums.
    EXPECT_EQ((*ticks)[3].Value, 0);
}

TEST(LinearTicks, CountedFromTheMinimum)
{
    // The last argument starts the count at the minimum instead of at multiples of the step: 3.7 +
    // 2 + 2 = 7.7, and 9.7 would lie past 8.7.
    const auto ticks = LinearTicks(Scale(3.7, 8.7, 500), 100, 200, 500, true);
    ASSERT_TRUE(ticks);
    ExpectValues(MajorValues(*ticks), {3.7, 5.7, 7.7});
    EXPECT_EQ(ticks->front().Offset, 0);
}

TEST(LinearTicks, OnlyWhereTheDataLie)
{
    DrawnScale scale = Scale(0, 100, 500);
    scale.DataSpanMin = 20;
    scale.DataSpanMax = 60;
    // The axis runs to 100 with a major step of 20, but 0, 80 and 100 lie outside the data span.
    // Ticks on both ends of the span stay.
    const auto ticks = LinearTicks(scale, 1000, 2000, 500, false);
    ASSERT_TRUE(ticks);
    ExpectValues(MajorValues(*ticks), {20, 40, 60});
}

TEST(LinearTicks, TooManyOrBrokenGiveNone)
{
    const double nan = std::numeric_limits<double>::quiet_NaN();
    // A step of 1 over a million values is refused as a whole rather than cut short.
    EXPECT_FALSE(LinearTicks(Scale(0, 1e6, 500), 100, 100, 500, false));
    EXPECT_FALSE(LinearTicks(Scale(0, 100, 500), 0, 100, 500, false));
    EXPECT_FALSE(LinearTicks(Scale(0, 100, 500), -100, 100, 500, false));
    EXPECT_FALSE(LinearTicks(Scale(nan, 100, 500), 100, 100, 500, false));
    EXPECT_FALSE(LinearTicks(Scale(5, 5, 500), 100, 100, 500, false));
}

TEST(DecadeTicks, NumberedValues)
{
    // Numbers thin out as the range grows: 1 to 1000 keeps only powers of ten, 1 to 50 also even
    // multiples. The step may change at a power: 790 to 1250 goes by 50 up to 1000 and by 100
    // after it.
    const struct {
        double Low, High;
        std::vector<double> Numbered;
    } cases[] = {
        {1, 1000, {1, 10, 100, 1000}},
        {0.5, 200, {1, 10, 100}},
        {0.9, 11, {1, 2, 4, 6, 8, 10}},
        {1.002, 10.02, {2, 4, 6, 8, 10}},
        {1, 50, {1, 2, 4, 6, 8, 10, 20, 40}},
        {0.02, 0.5, {0.02, 0.04, 0.06, 0.08, 0.1, 0.2, 0.4}},
        {2, 6, {2, 3, 4, 5, 6}},
        {2, 2.5, {2, 2.1, 2.2, 2.3, 2.4, 2.5}},
        {790, 1250, {800, 850, 900, 950, 1000, 1100, 1200}},
        {998, 1004.5, {998, 999, 1000, 1001, 1002, 1003, 1004}},
        {0.092, 0.151, {0.1, 0.11, 0.12, 0.13, 0.14, 0.15}},
        {0.001, 1, {0.001, 0.01, 0.1, 1}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Low << " to " << c.High);
        std::vector<double> values;
        // The range is passed as decimal logarithms, while the table holds plain values.
        for (const DecadeTick &tick : DecadeTicks({std::log10(c.Low), std::log10(c.High)}, {0, 0}, 7)) {
            EXPECT_NEAR(tick.Value, std::pow(10, tick.Log), tick.Value * 1e-9);
            if (tick.Numbered)
                values.push_back(tick.Value);
        }
        ExpectValues(values, c.Numbered);
    }
}

TEST(DecadeTicks, MinorMarksOnlyOnFewDecades)
{
    const auto marks = [](double decades) {
        size_t count = 0;
        for (const DecadeTick &tick : DecadeTicks({0, decades}, {0, 0}, 7))
            count += tick.Marked;
        return count;
    };
    // Three decades have nine marks each and one at the end, 3 x 9 + 1 = 28. Seven decades keep
    // only their powers of ten, 7 + 1 = 8.
    EXPECT_EQ(marks(3), 28u);
    EXPECT_EQ(marks(7), 8u);
}

// Deep zooms and senseless ranges end at once.
TEST(DecadeTicks, AnyRangeIsBounded)
{
    const double inf = std::numeric_limits<double>::infinity();
    const double nan = std::numeric_limits<double>::quiet_NaN();
    const double two = std::log10(2.0);
    const Range ranges[] = {
        {two, std::log10(2.000000001)},
        {two, two},
        {0, 1e-15},
        {3, 3},
        {1, 100},
        {-1e9, 1e9},
        {1e9, 2e9},
        {inf, inf},
        {-inf, inf},
        {nan, 1},
        {0, nan},
        {5, 2},
        {-308, 308},
        {two, two + 1e-13},
    };
    for (const Range &range : ranges)
        EXPECT_LT(DecadeTicks(range, {0, 0}, 7).size(), 7000u) << range.Min << " to " << range.Max;
    // The bound alone would also pass with empty lists, so a deep but sensible zoom must still
    // give ticks.
    EXPECT_GT(DecadeTicks({two, std::log10(2.0000001)}, {0, 0}, 7).size(), 2u);
}
