// Steps and number formats of all scales, for axes of real sizes.
#include "TestChart.h"

#include <cmath>

namespace {

// A Y axis as the layout leaves it: `length` units high, numbers 12 units high and 6 wide.
struct Layout : Graph {
    Layout(double width, int length)
    {
        ImageSize = LogicalExtent = {800, 600};
        TextSize = {12, 6};
        VisibleAxes = {0};
        SetScale(LeftDrawn[0], width, length);
        XDrawn.Length = length;
    }
    // `width` is a span of values and `length` a span of units, so 100 values on 400 units give 4
    // units per value. It is static so that the tests can also prepare X scales and scales of
    // other charts with it.
    static void SetScale(DrawnScale &drawn, double width, int length)
    {
        drawn.Width = width;
        drawn.Length = length;
        drawn.UnitsPerValue = length / width;
        drawn.Used = 1;
    }
};

// Drawn steps are kept in hundredths of a value: a step of 10 is stored as 1000. The tolerance is
// a fraction of the expected step, so that 1e299 and 1e-301 are compared equally strictly.
void ExpectSteps(const DrawnScale &drawn, double major, double minor)
{
    EXPECT_NEAR(drawn.MajorTickStep / 100, major, major * 1e-9);
    EXPECT_NEAR(drawn.MinorTickStep / 100, minor, minor * 1e-9);
}

} // namespace

// A step grows as the room shrinks: for 100 values on 400 units, 10 takes 40 units, while on 60
// units a step of 20 would take just 12, the height of a number, and 50 is chosen. Major steps
// that begin with 1 or 5 are divided into five minor ones, those with 2 into four. The format has
// the decimals of the major step, so 0.2 with minor steps of 0.05 gives "%.1f". For 1e-301 fixed
// decimals are given up for "%.15g".
TEST(TickSteps, FollowWidthAndRoom)
{
    const struct {
        double Width;
        int Length;
        double Major, Minor;
        const char *Format;
    } cases[] = {
        {100, 400, 10, 2, "%.0f"},          {50, 400, 5, 1, "%.0f"},
        {7, 400, 0.5, 0.1, "%.1f"},         {2, 400, 0.2, 0.05, "%.1f"},
        {25, 400, 2, 0.5, "%.0f"},          {100, 100, 20, 5, "%.0f"},
        {100, 60, 50, 10, "%.0f"},          {100, 20, 50, 10, "%.0f"},
        {1e-5, 400, 1e-6, 2e-7, "%.6f"},    {1e-8, 400, 1e-9, 2e-10, "%.9f"},
        {1e300, 400, 1e299, 2e298, "%.0f"}, {1e-300, 400, 1e-301, 2e-302, "%.15g"},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Width << " on " << c.Length);
        Layout chart(c.Width, c.Length);
        chart.ComputeAxisTicks(0, TickAxisType::Left);
        ExpectSteps(chart.LeftDrawn[0], c.Major, c.Minor);
        EXPECT_EQ(chart.LeftDrawn[0].LabelFormat, c.Format);
    }
}

// With FractionSteps a small width is divided by powers of two: 1 on 400 units gives 1/8, which
// takes 50 units, with minor steps of 1/32. The decimals suffice to write such a step exactly,
// five for 0.03125. A width of 100 gets the same steps as without the setting.
TEST(TickSteps, Fractions)
{
    const struct {
        double Width;
        int Length;
        double Major, Minor;
        const char *Format;
    } cases[] = {
        {1, 400, 0.125, 0.03125, "%.3f"},
        {4, 400, 0.5, 0.1, "%.3f"},
        {0.1, 400, 0.03125, 0.015625, "%.5f"},
        {100, 400, 10, 2, "%.0f"},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Width);
        Layout chart(c.Width, c.Length);
        chart.LeftAxis[0].FractionSteps = 1;
        chart.ComputeAxisTicks(0, TickAxisType::Left);
        ExpectSteps(chart.LeftDrawn[0], c.Major, c.Minor);
        EXPECT_EQ(chart.LeftDrawn[0].LabelFormat, c.Format);
    }
}

// One chart goes through all the stages, and each setting stays on for the later ones, so the
// order of the blocks matters.
TEST(TickSteps, SettingsOfTheHost)
{
    Layout chart(7, 400);
    AxisScale &axis = chart.LeftAxis[0];
    const DrawnScale &drawn = chart.LeftDrawn[0];

    // Automatic steps are written back.
    chart.ComputeAllAxisTicks();
    // The host's fields hold plain values, not hundredths: 0.5 here is 50 in `drawn`.
    EXPECT_EQ(axis.ManualMajorStep, 0.5);
    EXPECT_EQ(axis.ManualMinorStep, 0.1);
    EXPECT_EQ(drawn.LabelDecimals, 2);

    // The 0.5 found before is raised to 1. The minor step of 0.5 shows that just the major one
    // must be whole.
    chart.LeftTickLimits[0].IntegerSteps = 1;
    chart.ComputeAllAxisTicks();
    ExpectSteps(drawn, 1, 0.5);

    // With 7 values on the axis a step of 1 gives more than three labels, so a limit of 3 leads to
    // 5. A negative limit acts as none and brings back the steps of 1 and 0.5.
    for (int limit : {3, -3}) {
        chart.LeftTickLimits[0].MaxGridLabels = limit;
        chart.ComputeAllAxisTicks();
        ExpectSteps(drawn, limit == 3 ? 5 : 1, limit == 3 ? 1 : 0.5);
    }

    // Manual steps take precedence over IntegerSteps, which is still on: 1.25 is kept.
    axis.ManualSpacing = 1;
    axis.ManualMajorStep = 1.25;
    axis.ManualMinorStep = 0.25;
    chart.ComputeAllAxisTicks();
    ExpectSteps(drawn, 1.25, 0.25);
    EXPECT_EQ(drawn.LabelFormat, "%.2f");
    // Minor steps that would miss the major ones are left out.
    for (const auto &[major, given, used] :
         {std::array{3.0, 2.0, 3.0}, {2.5, 1, 2.5}, {0.5, 2, 0.5}, {1, 0.333, 1.0 / 3}}) {
        axis.ManualMajorStep = major;
        axis.ManualMinorStep = given;
        chart.ComputeAllAxisTicks();
        // 2 does not divide 3, so the minor step becomes the major one and adds no ticks. 0.333
        // goes into 1 about 3.003 times, which counts as three, and is corrected to exactly 1/3.
        ExpectSteps(drawn, major, used);
    }
    // Steps too many to draw are replaced, the host's setting stays.
    axis.ManualMajorStep = 1e-9;
    chart.ComputeAllAxisTicks();
    // In values this is a step above 0.1, where 1e-9 would have made 7 billion steps on this axis.
    EXPECT_GT(drawn.MajorTickStep, 10);
    EXPECT_EQ(axis.ManualMajorStep, 1e-9);

    axis.Numbers.MinDecimals = 20;
    chart.ComputeAllAxisTicks();
    // The 20 decimals asked for are cut to nine.
    EXPECT_EQ(drawn.LabelFormat, "%.9f");
}

TEST(TickSteps, ExponentsShortenNumbers)
{
    Layout chart(200000, 400);
    // Numbers are shown in millions: a step of 20000, which takes 40 of the 400 units, reads 0.02
    // and needs two decimals. In HistogramMode the left numbers have no decimals in spite of the
    // exponent.
    chart.LeftAxis[0].Exponent = 6;
    chart.ComputeAxisTicks(0, TickAxisType::Left);
    EXPECT_EQ(chart.LeftDrawn[0].LabelFormat, "%.2f");
    chart.HistogramMode = 1;
    chart.ComputeAxisTicks(0, TickAxisType::Left);
    EXPECT_EQ(chart.LeftDrawn[0].LabelFormat, "%.0f");
}

// Where numbers stand in line with their axis, the longest of them needs its room.
TEST(TickSteps, NumbersInLine)
{
    enum { OfX, OfLyingBars, Turned };
    // Digits are 6 units wide. 50000 on 300 units with steps of 5000 would leave 30 units for each
    // number, exactly the width of its five digits, so lying bars get 10000. Turned numbers want
    // more: 100 on 300 units has steps of 20 instead of 10. An exponent of 9 shortens 1e9 to one
    // digit, and the step falls from 5e8 to 2e8.
    const struct {
        int Numbers;
        double High;
        int Length;
        double Step;
        int Exponent = 0;
    } cases[] = {
        {OfX, 50000, 450, 5000},          {OfX, 12345678, 600, 2e6}, {OfLyingBars, 100, 300, 10},
        {OfLyingBars, 50000, 300, 10000}, {Turned, 100, 300, 20},    {Turned, 1e9, 300, 5e8},
        {Turned, 1e9, 300, 2e8, 9},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Numbers << ": " << c.High << " on " << c.Length);
        Layout chart(1, c.Length);
        chart.ObjectType = c.Numbers == OfX ? QCSGRAPH : QCGRAPH;
        chart.HorizontalBarMode = c.Numbers == OfLyingBars;
        chart.MinorSpacingRule = c.Numbers == Turned;
        chart.LeftAxis[0].Exponent = c.Exponent;
        DrawnScale &drawn = c.Numbers == OfX ? chart.XDrawn : chart.LeftDrawn[0];
        Layout::SetScale(drawn, c.High, c.Length);
        chart.XDrawn.Length = c.Length;
        // The upper end of the scale has the longest number, whose width decides the step.
        drawn.Max = c.High;
        chart.ComputeAxisTicks(0, c.Numbers == OfX ? TickAxisType::BottomX : TickAxisType::Left);
        EXPECT_NEAR(drawn.MajorTickStep / 100, c.Step, c.Step * 1e-9);
    }
}

TEST(TickSteps, XAxes)
{
    SGraph chart;
    chart.ImageSize = chart.LogicalExtent = {800, 600};
    chart.TextSize = {12, 6};
    chart.AllowMethod.ContourColors = 1;
    chart.ContourRangeMin = 0;
    chart.ContourRangeMax = 7;
    chart.ExtraAxes[2].Placement = 0;
    chart.ExtraTopAxes[1].Placement = 0;
    chart.ExtraTopAxes[1].TickStep = 25;
    for (DrawnScale *drawn : {&chart.XDrawn, &chart.TopXDrawn, &chart.ExtraDrawn[2], &chart.ExtraTopDrawn[1]})
        Layout::SetScale(*drawn, 100, 200);
    chart.ComputeAllAxisTicks();
    ExpectSteps(chart.XDrawn, 50, 10);
    ExpectSteps(chart.TopXDrawn, 50, 10);
    ExpectSteps(chart.ExtraDrawn[2], 20, 5);
    // The step set for this axis is used as it is. Equal major and minor steps mean that there are
    // no minor ticks.
    ExpectSteps(chart.ExtraTopDrawn[1], 25, 25);
    ExpectSteps(chart.ContourDrawn, 0.5, 0.1);
    EXPECT_EQ(chart.ContourDrawn.LabelFormat, "%.1f");

    chart.ContourMaxDecimals = 1;
    // A manual contour step below zero counts as none, so the steps stay as they were.
    chart.ContourManualStep = -1;
    chart.XZeroPad = 1;
    chart.XAxis.Numbers.MinDecimals = 1;
    chart.ComputeAllAxisTicks();
    ExpectSteps(chart.ContourDrawn, 0.5, 0.1);
    EXPECT_EQ(chart.ContourDrawn.LabelFormat, "%.0f");
    EXPECT_EQ(chart.XDrawn.LabelFormat, "%03.1f");

    // On a logarithmic scale the width of 100 no longer matters: 50 and 10 become 1 and 1.
    chart.XDrawn.Log = 1;
    chart.ComputeAllAxisTicks();
    ExpectSteps(chart.XDrawn, 1, 1);
}

// Whatever the layout measured, the search ends with a usable step.
TEST(TickSteps, AnyLayoutHasSteps)
{
    for (double width : {0.0, -50.0, 1e-310, 1e-5, 1.0, 123.4, 1e308, Infinity, NotANumber}) {
        for (double units : {0.0, -1.0, 1e-300, 0.5, 1e300, NotANumber}) {
            for (int fractions : {0, 1}) {
                SCOPED_TRACE(testing::Message() << width << ", " << units << ", " << fractions);
                Layout chart(1, 300);
                // Both fields are set directly, because SetScale would derive one from the other
                // and these contradictory pairs could not arise.
                chart.LeftDrawn[0].Width = width;
                chart.LeftDrawn[0].UnitsPerValue = units;
                chart.LeftAxis[0].FractionSteps = fractions;
                chart.LeftTickLimits[0].IntegerSteps = 1;
                chart.ComputeAxisTicks(0, TickAxisType::Left);
                // IntegerSteps makes 1 the smallest step, 100 in hundredths, less a little for
                // rounding. A NaN fails this comparison, but infinity passes it and needs the next
                // check.
                EXPECT_GE(chart.LeftDrawn[0].MajorTickStep, 99.99);
                EXPECT_TRUE(std::isfinite(chart.LeftDrawn[0].MajorTickStep));
            }
        }
    }
}
