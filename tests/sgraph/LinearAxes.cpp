// The numbers of linear X axes.
#include "ScienceChart.h"
#include "graph2d/core/Bubbles.h"
#include "platform/kernel/Numbers.h"

#include <set>

// Whatever the values, with a power of ten taken out of them or without.
TEST(LinearXAxes, NumbersAreDistinctAndKeepTheirSize)
{
    // The pairs include spans that are tiny beside their values, such as half a unit at a billion,
    // where numbers with too few digits would all read alike.
    const struct {
        double Low, High;
    } ranges[] = {{0, 5e8}, {1e5, 1.2e5}, {2460000, 2460001}, {1e9, 1e9 + 0.5}, {-3e12, 4e12}, {1e-9, 5e-8}};
    for (const auto &[low, high] : ranges) {
        for (int width : {300, 420, 3000}) {
            for (int exponents : {0, 1}) {
                SCOPED_TRACE(testing::Message()
                             << low << " to " << high << ", " << width << " wide, exponents " << exponents);
                const ScienceChart chart({width, width / 2});
                chart.SetData(1, {low, high}, {1, 2});
                // No range begins or ends at -1, so the 0 that opens the first range still counts
                // as data.
                chart.SetNumber(QCP_dNULLXVALUE, -1);
                chart.Set({{QCP_nAUTOEXPONENT, exponents}});
                ASSERT_TRUE(chart.Build());
                const SGraph &graph = chart.Chart();
                const std::vector<ScienceChart::Number> numbers = chart.XNumbers();
                EXPECT_GE(numbers.size(), 2u);
                std::set<std::string> texts;
                for (size_t i = 0; i < numbers.size(); ++i) {
                    const auto &[value, area] = numbers[i];
                    // The areas must have the full height of the axis numbers, so numbers that
                    // were shrunk to fit would fail here.
                    EXPECT_EQ(area.bottom - area.top, graph.AxisNumberSize().Height);
                    // The text is made again as the axis shows it, with its power of ten taken
                    // out: with an exponent of 8, 5e8 is written as 5. Equal texts fall together
                    // in the set, which the count after the loop then reveals.
                    texts.insert(FormatNumber(graph.XDrawn.LabelFormat,
                                              TimesPowerOfTen(value, -graph.XAxis.Exponent)));
                    // The first two numbers give the step, so comparing starts with the third. The
                    // tolerance is a thousandth of the range, which is 20 for 1e5 to 1.2e5.
                    if (i > 1) {
                        EXPECT_NEAR(value - numbers[i - 1].Value, numbers[1].Value - numbers[0].Value,
                                    (high - low) * 1e-3);
                    }
                }
                EXPECT_EQ(texts.size(), numbers.size());
            }
        }
    }
}

// A host may give no X values.
TEST(PointAxes, NumberThePointsAtTheBottomAndAtTheTop)
{
    for (int points : {4, 40}) {
        const ScienceChart chart({600, 400});
        for (unsigned list : {QCP_faXDATA, QCP_daXDATA})
            QCvset(chart.Handle, list, nullptr, 0);
        // With two subsets and the last one on the other axis, the bottom and the top get one
        // subset each, and both must number the points by themselves.
        chart.Set({{QCP_nSUBSETS, 2}, {QCP_nPOINTS, points}, {QCP_nLASTSUBSETS, 1}});
        const std::vector<float> y(size_t(2 * points), 3);
        QCvset(chart.Handle, QCP_faYDATA, y.data(), int(y.size()));
        ASSERT_TRUE(chart.Build());

        const SGraph &graph = chart.Chart();
        std::vector<double> below, above;
        for (const auto &[value, area] : chart.XNumbers()) {
            (area.top >= graph.GraphRect.bottom ? below : above).push_back(value);
            // The place follows from the scale as drawn: the distance from its minimum, times the
            // pixels for one unit, counted from the left edge of the graph.
            const double x = graph.GraphRect.left + (value - graph.XDrawn.Min) * graph.XDrawn.UnitsPerValue;
            if (area.right < 599) { // the last one may have been moved into the picture
                EXPECT_NEAR((area.left + area.right) / 2.0, x, 2) << value;
            }
        }
        // Four points are few enough to be numbered one by one, while forty get a number at every
        // fifth, beginning with 5 and not with 1.
        EXPECT_EQ(below, points == 4 ? std::vector<double>({1, 2, 3, 4})
                                     : std::vector<double>({5, 10, 15, 20, 25, 30, 35, 40}));
        EXPECT_EQ(above, below);
    }
}

// The heights of a grid count all the same.
TEST(PointAxes, CarryContours)
{
    const ScienceChart chart({400, 300});
    for (unsigned list : {QCP_faXDATA, QCP_daXDATA})
        QCvset(chart.Handle, list, nullptr, 0);
    chart.Set({{QCP_nSUBSETS, 2}, {QCP_nPOINTS, 3}, {QCP_nALLOWCONTOURCOLORS, 1}, {QCP_nAXISMETHOD, 24}});
    // The lower row has the height 250 and the upper one 350, so with a step of 50 the boundary of
    // two colors, 300, lies halfway between them.
    const std::vector<float> y = {1, 1, 1, 2, 2, 2}, z = {250, 250, 250, 350, 350, 350};
    QCvset(chart.Handle, QCP_faYDATA, y.data(), int(y.size()));
    QCvset(chart.Handle, QCP_faZDATA, z.data(), int(z.size()));
    const COLORREF colors[] = {0x112233, 0x445566, 0x778899};
    QCvset(chart.Handle, QCP_dwaSUBSETCOLORS, colors, 3);
    chart.SetNumber(QCP_dCONTOURSTEP, 50);
    ASSERT_TRUE(chart.Build());
    const RECT &graph = chart.Chart().GraphRect;
    const int middle = (graph.left + graph.right) / 2, height = graph.bottom - graph.top;
    const RgbImage image = chart.Picture();
    // A third of the way up the height is about 283, below the boundary, and a third of the way
    // down it is about 317, above it. Both places are well away from the boundary, so a few pixels
    // of margin do not matter.
    EXPECT_EQ(ColorAt(image, middle, graph.bottom - height / 3), colors[0]);
    EXPECT_EQ(ColorAt(image, middle, graph.top + height / 3), colors[1]);
}

TEST(LinearXAxes, BarsOfTheTopAxisAreMeasuredByIt)
{
    for (int onTop : {0, 1}) {
        const ScienceChart chart({600, 400});
        chart.SetData(2, {10, 20, 30, 40, 10, 20, 30, 40}, {1, 2, 3, 4, 1, 2, 3, 4});
        // Just one of the two subsets is drawn, which is why four bars are expected below and not
        // eight.
        const unsigned shown = 1;
        QCvset(chart.Handle, QCP_naSUBSETSTOGRAPH1, &shown, 1);
        chart.Set(
            {{QCP_nAXISMETHOD, int(PlotMethod::Bar)}, {QCP_nPOINTHOTSPOTS, 1}, {QCP_nLASTSUBSETS, onTop}});
        ASSERT_TRUE(chart.Build());
        const RECT &graph = chart.Chart().GraphRect;
        const std::vector<HotSpot> bars = chart.HotSpots(DataSpots, HotSpotDataPoint);
        ASSERT_EQ(bars.size(), 4u) << onTop;
        // Four points share the width, so a bar has to fill more than a third of its quarter. In a
        // graph 480 pixels wide that is more than 40 pixels.
        for (const HotSpot &bar : bars)
            EXPECT_GT(bar.right - bar.left, (graph.right - graph.left) / 12) << onTop << ", " << bar.id2;
    }
}

TEST(TopXAxes, AloneHaveWholeBarsThatKeepApart)
{
    for (const int scale : {1, 2}) {
        const ScienceChart chart({600, 400});
        // The values are a decade apart: evenly spaced on a logarithmic scale, but on a linear one
        // 1 and 10 are just 9 of 999 units apart, where bars overlap most easily.
        chart.SetData(1, {1, 10, 100, 1000}, {1, 2, 3, 4});
        chart.Set({{QCP_nAXISMETHOD, int(PlotMethod::Bar)},
                   {QCP_nPOINTHOTSPOTS, 1},
                   {QCP_nLASTSUBSETS, 1},
                   {QCP_nTOPXSCALE, scale}});
        ASSERT_TRUE(chart.Build());
        const std::vector<HotSpot> bars = chart.HotSpots(DataSpots, HotSpotDataPoint);
        ASSERT_EQ(bars.size(), 4u) << scale;
        // This is the right end of the bar before, at first the edge of the graph. It checks both
        // that the first bar is not cut off and that later ones do not overlap, though they may
        // touch.
        int end = chart.Chart().GraphRect.left;
        for (const HotSpot &bar : bars) {
            EXPECT_GE(bar.left, end) << scale << ", " << bar.id2;
            // Rounding to whole pixels may make a bar one pixel wider or narrower than the second
            // one.
            EXPECT_NEAR(bar.right - bar.left, bars[1].right - bars[1].left, 1) << scale << ", " << bar.id2;
            end = bar.right;
        }
        EXPECT_LT(end, chart.Chart().GraphRect.right) << scale;
    }
}

// An SGraph has no histograms, but settings may come from a Graph.
TEST(RightScales, StandBesideTheirSubsets)
{
    for (int method : {0, 10}) {
        const ScienceChart chart({400, 300});
        // The second subset lies in the hundreds and the first below 4, and it is the second that
        // gets the right axis.
        chart.SetData(2, {1, 2, 3, 1, 2, 3}, {1, 2, 3, 500, 600, 700});
        chart.Set({{QCP_nRIGHTAXISSUBSETS, 1}, {QCP_nAXISMETHOD, method}});
        ASSERT_TRUE(chart.Build());
        EXPECT_TRUE(chart.Chart().RightDrawn[0].Used) << method;
    }
}

TEST(ExtraAxes, WithoutARangeHaveNoNumbers)
{
    const ScienceChart chart({400, 300});
    chart.SetData(1, {1, 2, 3}, {1, 2, 3});
    ASSERT_TRUE(chart.Build());
    // The count without an extra axis is what both passes are measured against.
    const size_t usual = chart.XNumbers().size();
    // The real range, 5 to 10, comes first. In the second pass the range is empty, 5 to 5, and the
    // count must fall back, so numbers left over from the first pass would fail too.
    for (float max : {10.0f, 5.0f}) {
        ExtraAxisRec axis = {};
        axis.Size = sizeof axis;
        axis.Min = 5;
        axis.Max = max;
        QCvset(chart.Handle, QCP_structEXTRAAXIS, &axis, 1);
        ASSERT_TRUE(chart.Build());
        EXPECT_EQ(chart.XNumbers().size() > usual, max > axis.Min);
    }
}

// A line along an end of the X axis is seen, too.
TEST(LinearXAxes, ShowWhatLiesAtTheirEnds)
{
    constexpr COLORREF ink = 0x0000FF;
    const ScienceChart chart({500, 300});
    // The line climbs at X = 1, crosses at Y = 8 and falls at X = 9. With the range set to 1 to 9,
    // both upright parts run along the very edges of the graph.
    chart.SetData(1, {1, 1, 9, 9}, {2, 8, 8, 2});
    chart.SetXRange(1, 9);
    QCvset(chart.Handle, QCP_dwaSUBSETCOLORS, &ink, 1);
    ASSERT_TRUE(chart.Build());
    const RgbImage image = chart.Picture();
    const RECT &graph = chart.Chart().GraphRect;
    const int y = (graph.top + graph.bottom) / 2;
    // The right side of a RECT is exclusive, so right - 2 is one pixel inside the last column,
    // just as left + 1 is one inside the first.
    EXPECT_EQ(ColorAt(image, graph.left + 1, y), ink);
    EXPECT_EQ(ColorAt(image, graph.right - 2, y), ink);
}

// The largest bubbles at both ends of their scales, whether the host has chosen bubbles or a user.
TEST(Bubbles, HaveRoomBesideZero)
{
    const ScienceChart chart({600, 400});
    // The big bubbles stand at the lowest and highest X, and the first also at the lowest Y. As 18
    // and 2 are near zero, a scale that simply began at zero would cut into them.
    chart.SetData(1, {18, 300, 890}, {2, 60, 90}, {5, 1, 5});
    chart.Set({{QCP_nALLOWBUBBLE, 1}, {QCP_nAXISMETHOD, int(PlotMethod::Points)}});
    ASSERT_TRUE(chart.Build());
    SGraph &graph = chart.Chart();
    const double min = graph.XAxis.RangeMin, max = graph.XAxis.RangeMax;
    // Going to points and back shows that the room for bubbles is given up again and does not pile
    // up.
    for (const PlotMethod method : {PlotMethod::Bubble, PlotMethod::Points, PlotMethod::Bubble}) {
        graph.DefaultPlotSet.AxisMethod[0] = int(method);
        graph.ReinitializeCustoms();
        ASSERT_TRUE(graph.ResetImage(ImageAction::Full, {600, 400}));
        if (method == PlotMethod::Points) {
            EXPECT_EQ(graph.XAxis.RangeMin, min);
            EXPECT_EQ(graph.XAxis.RangeMax, max);
            continue;
        }
        // The size is a share of the image, so its width of 600 turns it into pixels, to be
        // compared with the distances of the centers from the ends of the scales.
        const double radius = LargestBubble(graph) * 600;
        EXPECT_GT((18 - graph.XDrawn.Min) * graph.XDrawn.UnitsPerValue, radius);
        EXPECT_GT((graph.XDrawn.Max - 890) * graph.XDrawn.UnitsPerValue, radius);
        EXPECT_GT((2 - graph.LeftDrawn[0].Min) * graph.LeftDrawn[0].UnitsPerValue, radius);
    }
}
