// What the scales show in an image.
#include "TestChart.h"

#include <numeric>

namespace {

// A reinitialised chart whose image build has marked the scales that it draws.
template <typename Chart> struct Built : With<Chart> {
    explicit Built(const Subsets &subsets) : With<Chart>(subsets)
    {
        // The image build normally marks the scales. Here the X scale and the first left one are
        // marked by hand, so a test that looks at another scale has to set its Used itself.
        this->XDrawn.Used = 1;
        this->LeftDrawn[0].Used = 1;
    }
    // The ranges build on the lists of Reinitialize, so a failure there skips the second step.
    // Tests that change just the zoom afterwards call PrepareDrawRanges alone.
    bool Prepare() { return this->Reinitialize() && this->PrepareDrawRanges(); }
};

void ExpectDrawn(const DrawnScale &drawn, double min, double max)
{
    // The tolerance absorbs rounding in the margins. Width is stored beside the ends, so it is
    // checked to agree with them.
    EXPECT_NEAR(drawn.Min, min, 1e-9);
    EXPECT_NEAR(drawn.Max, max, 1e-9);
    EXPECT_NEAR(drawn.Width, max - min, 1e-9);
}

std::vector<double> OneTo(int count)
{
    std::vector<double> values(size_t(count), 0.0);
    std::iota(values.begin(), values.end(), 1);
    return values;
}

} // namespace

TEST(DrawRanges, DataInAPartOfTheAxis)
{
    Built<Graph> chart({{10, 20}});
    // Without the margin the axis would run exactly from 10 to 20, which leaves the expansion as
    // the one thing that moves its ends.
    chart.RangeMarginPercent = 0;
    AxisScale &axis = chart.LeftAxis[0];
    axis.ExpandLowPercent = 50;
    axis.ExpandShiftPercent = 25;
    EXPECT_TRUE(chart.Prepare());
    // The data take 50 percent of the axis, so its width doubles from 10 to 20. A shift of 25
    // percent puts 5 of these units below the data: 10 - 5 = 5 and 5 + 20 = 25.
    ExpectDrawn(chart.LeftDrawn[0], 5, 25);
    EXPECT_EQ(chart.LeftDrawn[0].DataSpanMin, 10);
    EXPECT_EQ(chart.LeftDrawn[0].DataSpanMax, 20);
    // Two points lie at 1 and 2, with half a unit of room on either side.
    ExpectDrawn(chart.XDrawn, 0.5, 2.5);

    // A negative percentage switches the expansion off. The scale returns to the plain data range,
    // and the data span kept from the previous call has to be cleared.
    axis.ExpandLowPercent = -50;
    EXPECT_TRUE(chart.Prepare());
    ExpectDrawn(chart.LeftDrawn[0], 10, 20);
    EXPECT_EQ(chart.LeftDrawn[0].DataSpanMax, 0);
}

TEST(DrawRanges, Stacks)
{
    // The order matters: these values go into StackedSide and StackedPercentSide as 0, 1 and 2.
    enum { None, Left, Right };
    const struct {
        int Side, PercentSide;
        // The stacks are 10 + 20 = 30 and 20 + 40 = 60 high, and 5 percent of room above 60 gives
        // 63. Stacks in percent end at 100 and get 2 more.
        double Top;
    } cases[] = {{Left, None, 63}, {Left, Left, 102}, {Right, None, 63}, {Right, Right, 102}};
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Side << ", " << c.PercentSide);
        Built<Graph> chart({{10, 20}, {20, 40}});
        chart.NoStacking = 0;
        chart.RightDrawn[0].Used = 1;
        chart.StackedSide = c.Side;
        chart.StackedPercentSide = c.PercentSide;
        // Both sides ask for a logarithmic scale. Stacks start at zero, which has no logarithm, so
        // the drawn scale is expected to stay linear.
        chart.LeftAxis[0].ScaleControl = chart.RightAxis[0].ScaleControl = 2;
        EXPECT_TRUE(chart.Prepare());
        const DrawnScale &drawn = c.Side == Right ? chart.RightDrawn[0] : chart.LeftDrawn[0];
        ExpectDrawn(drawn, 0, c.Top);
        EXPECT_FALSE(drawn.Log);
    }
}

TEST(DrawRanges, Histogram)
{
    // Pairs of value count and expected bins. The step from 29 to 30 values pins the place where 7
    // bins become 9, and 250 and 400 values share 15.
    const std::pair<int, int> cases[] = {{1, 7}, {29, 7}, {30, 9}, {150, 13}, {250, 15}, {400, 15}};
    for (const auto &[values, bins] : cases) {
        SCOPED_TRACE(values);
        Built<Graph> chart({OneTo(values)});
        chart.HistogramMode = 1;
        EXPECT_TRUE(chart.Prepare());
        EXPECT_EQ(chart.HistogramBins, bins);
        const NCFloatArray &counts = chart.HistogramCounts;
        // The sum shows that no value is lost between two bins or counted twice, the largest one
        // included.
        EXPECT_EQ(std::accumulate(counts.begin(), counts.end(), 0.0f), float(values));
        // The X scale is one unit longer than the number of bins, so 7 bins are drawn from 0 to 8.
        ExpectDrawn(chart.XDrawn, 0, bins + 1);
        ExpectDrawn(chart.LeftDrawn[0], 0, chart.HistogramTop);
    }

    // Values outside a fixed range belong to its ends, also where they have no logarithm.
    Built<Graph> chart({{-5, 0, 1, 10, 100, 1000, Missing, NotANumber}});
    chart.HistogramMode = 1;
    chart.LeftAxis[0].ScaleControl = 2;
    chart.LeftAxis[0].RangeMode = 3;
    chart.LeftAxis[0].ManualMin = 1;
    EXPECT_TRUE(chart.Prepare());
    // The counts fit a range from 1 to 100: -5, 0 and 1 go to the first bin, 10 lies halfway in
    // the logarithm and so in the fourth of seven, and 100 and 1000 go to the last. Missing and
    // NotANumber are not counted, which leaves 6 of the 8 values.
    EXPECT_EQ(Items(chart.HistogramCounts), (std::vector<float>{3, 0, 0, 1, 0, 0, 2}));
}

TEST(DrawRanges, Zoom)
{
    Built<SGraph> chart({{0, 10}, {0, 20}, {0, 30}});
    SetXValues(chart, {0, 1});
    chart.AxisSubsetCounts = {1, 1, 1};
    for (DrawnScale &drawn : chart.LeftDrawn)
        drawn.Used = 1;
    EXPECT_TRUE(chart.Reinitialize());
    chart.Zoomed = 1;
    chart.ZoomDirection = 3;
    chart.ZoomAxes = {0, 1, 2};
    chart.XDrawn.ZoomMin = 0.5;
    // The window is a millionth wide, far more than the tolerance of ExpectDrawn, so a widened one
    // would be noticed.
    chart.XDrawn.ZoomMax = 0.500001;
    for (int i = 0; i < 3; ++i) {
        // The windows 0 to 5, 1 to 6 and 2 to 7 differ, so a window given to the wrong axis shows.
        chart.LeftDrawn[size_t(i)].ZoomMin = i;
        chart.LeftDrawn[size_t(i)].ZoomMax = i + 5;
    }
    EXPECT_TRUE(chart.ReinitializeCustoms());
    EXPECT_TRUE(chart.PrepareDrawRanges());
    ExpectDrawn(chart.XDrawn, 0.5, 0.500001);
    ExpectDrawn(chart.LeftDrawn[1], 1, 6);
    std::swap(chart.LeftDrawn[1].ZoomMin, chart.LeftDrawn[1].ZoomMax); // the ends come in either order
    EXPECT_TRUE(chart.PrepareDrawRanges());
    ExpectDrawn(chart.LeftDrawn[1], 1, 6);

    // An axis that loses its subset takes no window from the others.
    chart.DefaultPlotSet.RandomSubsetsToGraph = {0, 2};
    EXPECT_TRUE(chart.ReinitializeCustoms());
    EXPECT_TRUE(chart.PrepareDrawRanges());
    // LeftDrawn goes by the place among the visible axes. With axis 1 hidden, the second place
    // belongs to axis 2, whose window from 2 to 7 has to move there with it.
    ExpectDrawn(chart.LeftDrawn[1], 2, 7);

    chart.ScaleDataInPlace = 1;
    EXPECT_TRUE(chart.PrepareDrawRanges());
    // With ScaleDataInPlace the narrow window is not kept: its lower end moves from 0.5 down by
    // 0.000004, four times the width asked for.
    EXPECT_NEAR(chart.XDrawn.Min, 0.499996, 1e-9);
}

// While the scales follow the data in view, a zoom along X leaves out what lies beside it.
TEST(DrawRanges, DataInView)
{
    Built<SGraph> chart({{1, 2, 3, 4, 100}, {500, 500, 500, 500, 500}});
    SetXValues(chart, {10, 100, 1000, 10000, 100000});
    chart.XAxis.ScaleControl = 2;
    chart.UseVisibleLists = 1;
    // The second subset is not drawn, so its values of 500 must not reach the scale.
    chart.DefaultPlotSet.RandomSubsetsToGraph = {0};
    EXPECT_TRUE(chart.Prepare());
    // The margin is 5 percent of 100 - 1, which gives 100 + 4.95 at the top. The same margin would
    // take the lower end to -3.95, but it stops at 0.
    ExpectDrawn(chart.LeftDrawn[0], 0, 104.95);

    chart.Zoomed = 1;
    chart.ZoomDirection = 1;
    // On a logarithmic axis the window is given in logarithms. The points lie at 1 to 5, so 1.5 to
    // 4.5 keeps the middle three.
    chart.XDrawn.ZoomMin = 1.5;
    chart.XDrawn.ZoomMax = 4.5;
    EXPECT_TRUE(chart.PrepareDrawRanges());
    ExpectDrawn(chart.XDrawn, 1.5, 4.5);
    // The points in view have the values 2, 3 and 4, and 5 percent of their span of 2 is 0.1 on
    // either side.
    ExpectDrawn(chart.LeftDrawn[0], 1.9, 4.1);
}

TEST(DrawRanges, ScalesWithoutWidthFail)
{
    Built<SGraph> chart({{1, 2}});
    SetXValues(chart, {1, 2});
    EXPECT_TRUE(chart.Prepare());
    chart.Zoomed = 1;
    // The chart has been prepared once without trouble, so the failure below comes from this
    // window, whose ends are equal.
    chart.LeftDrawn[0].ZoomMin = chart.LeftDrawn[0].ZoomMax;
    EXPECT_FALSE(chart.PrepareDrawRanges());
}
