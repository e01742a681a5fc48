// Where bars stand, how far they reach, and what they look like.
#include "chart_drawing/Drawing.h"
#include "graph2d_plot/PlotChart.h"
#include "types/graph/Graph.h"
#include "types/sgraph/SGraph.h"

#include <cmath>

namespace {

constexpr Extent Size = {600, 400};
constexpr COLORREF White = 0xFFFFFF;

// The layout comes first and uses the same size as the picture, since plotting relies on the
// places it sets. Callers that only want the hot spots drop the returned picture.
template <typename Type> Pixels Draw(PlotChart<Type> &chart, PlotMethod method)
{
    chart.LayOut(method, Size);
    return {Size, [&](DeviceContext &dc) { chart.Plot(dc, method); }};
}

// A bar in the unit of the value scale, as its hot spot shows it.
struct Reach {
    int Subset, Point;
    double From, To;

    bool operator==(const Reach &other) const
    {
        // Hot spots have whole pixels, so a value read back from one is slightly off. With 100
        // percent on 300 pixels, one pixel is 0.33. The bar ends in the tables differ by 1 or
        // more, so a wrong end still shows.
        constexpr double pixel = 0.4; // of the widest range
        return Subset == other.Subset && Point == other.Point && std::abs(From - other.From) < pixel &&
               std::abs(To - other.To) < pixel;
    }
};
// GoogleTest finds this by the namespace of Reach and prints readable bars in place of raw bytes
// when a comparison fails.
void PrintTo(const Reach &bar, std::ostream *out)
{
    *out << bar.Subset << "/" << bar.Point << ": " << bar.From << " - " << bar.To;
}

// Turns drawn pixels back into values, so a test can compare bars with its data. The bars stay in
// the order in which they were drawn, and the comparisons depend on that order.
template <typename Type> std::vector<Reach> ReachOfBars(PlotChart<Type> &chart, PlotMethod method)
{
    // Hot spots must be asked for before drawing, because plotting is what fills the list.
    chart.DataHotSpots = 1;
    Draw(chart, method);
    std::vector<Reach> bars;
    const DrawnScale &scale = chart.LeftDrawn[0];
    const RECT &graph = chart.GraphRect;
    for (const HotSpot &spot : chart.HotSpotLists[DataSpots]) {
        const bool lies = chart.HorizontalBarMode;
        // Pixel rows grow downwards, so standing bars are measured up from the bottom of the graph
        // and lying ones from its left. With 30 units per value and a minimum of -3, a top 210
        // pixels up is -3 + 7 = 4.
        const int low = lies ? spot.left - graph.left : graph.bottom - spot.bottom;
        const int high = lies ? spot.right - graph.left : graph.bottom - spot.top;
        bars.push_back({spot.id1, spot.id2, scale.Min + low / scale.UnitsPerValue,
                        scale.Min + high / scale.UnitsPerValue});
    }
    return bars;
}

// Mode 3 goes with the two manual limits. Call this before the layout, which works out the scale.
void SetRange(BaseGrph &chart, double min, double max)
{
    chart.LeftAxis[0].RangeMode = 3;
    chart.LeftAxis[0].ManualMin = min;
    chart.LeftAxis[0].ManualMax = max;
}

// Left edge and width of every bar of a point.
std::vector<std::pair<int, int>> PlacesOfBars(PlotChart<Graph> &chart, PlotMethod method, int point)
{
    chart.DataHotSpots = 1;
    Draw(chart, method);
    std::vector<std::pair<int, int>> places;
    for (const HotSpot &spot : chart.HotSpotLists[DataSpots]) {
        if (spot.id2 == point)
            places.emplace_back(spot.left, spot.right - spot.left);
    }
    return places;
}

} // namespace

TEST(Bars, ReachFromTheirBaseToTheirValue)
{
    using Chart = PlotChart<Graph>;
    // A missing value gives no bar, so its point is absent from the expected list. In stacks
    // positive and negative values pile up apart: 3, -2 and 4 give 0 to 3, -2 to 0 and 3 to 7.
    // Shares use absolute sizes: 7 and -7 are 50 each, and a point whose values are all zero has
    // no bars.
    const struct {
        const char *Name;
        PlotMethod Method;
        Chart::Subsets Values;
        std::function<void(Chart &)> Set;
        std::vector<Reach> Bars;
    } cases[] = {
        {"from zero, in both directions",
         PlotMethod::Bar,
         {{4, -3, 0, Missing, 5}},
         {},
         {{0, 0, 0, 4}, {0, 1, -3, 0}, {0, 4, 0, 5}}},
        {"from the low end",
         PlotMethod::Bar,
         {{4, -3, 5}},
         [](Chart &chart) {
             // Without zero as the base, bars stand on the low limit: -3 reaches from -4 up to -3
             // instead of down from 0. In the case after this one zero lies above the range, so
             // bars hang from -5, the limit nearest to it.
             chart.BarsFromZero[0] = 0;
             SetRange(chart, -4, 6);
         },
         {{0, 0, -4, 4}, {0, 1, -4, -3}, {0, 2, -4, 5}}},
        {"from the high end when all is below zero",
         PlotMethod::Bar,
         {{-10, -50}},
         [](Chart &chart) { SetRange(chart, -60, -5); },
         {{0, 0, -10, -5}, {0, 1, -50, -5}}},
        {"from a value of their own",
         PlotMethod::Bar,
         {{2, 6, 0}},
         [](Chart &chart) {
             // Each point has its own base and the value is the other end. A value of 2 with a
             // base of 5 covers 2 to 5, as the lower end is listed first.
             chart.DataArrays[DataZ] = {5, 1, 4};
         },
         {{0, 0, 2, 5}, {0, 1, 1, 6}, {0, 2, 0, 4}}},
        {"stacked on both sides of zero",
         PlotMethod::BarStacked,
         {{3, 1}, {-2, Missing}, {4, 2}},
         {},
         {{0, 0, 0, 3}, {1, 0, -2, 0}, {2, 0, 3, 7}, {0, 1, 0, 1}, {2, 1, 1, 3}}},
        {"stacked from a start value",
         PlotMethod::BarStacked,
         {{3, 1}, {4, 2}},
         [](Chart &chart) {
             // Here the start is added to: 2 + 3 ends the first bar at 5 and 5 + 4 the second at
             // 9. Floating bars would take 3 and 4 as ends.
             chart.DataArrays[DataZ] = {2, 5};
             chart.StackFromZData = 1;
         },
         {{0, 0, 2, 5}, {1, 0, 5, 9}, {0, 1, 5, 6}, {1, 1, 6, 8}}},
        {"in shares of a hundred; nothing has none",
         PlotMethod::BarStackedPercent,
         {{1, 0, 7}, {3, 0, -7}},
         {},
         {{0, 0, 0, 25}, {1, 0, 25, 100}, {0, 2, 0, 50}, {1, 2, 50, 100}}},
        {"lying", PlotMethod::HorzBar, {{4, -3, 5}}, {}, {{0, 0, 0, 4}, {0, 1, -3, 0}, {0, 2, 0, 5}}},
        {"lying and stacked",
         PlotMethod::HorzBarStacked,
         {{3}, {-2}, {4}},
         {},
         {{0, 0, 0, 3}, {1, 0, -2, 0}, {2, 0, 3, 7}}},
    };
    for (const auto &test : cases) {
        Chart chart(test.Values);
        // Cases without a setup hold an empty function, and calling that would throw.
        if (test.Set)
            test.Set(chart);
        // Both floating bars and stack starts come from the Z data, so the flag must exclude the
        // second use. It is set after the setup, which fills both.
        chart.FloatingBars = !chart.DataArrays[DataZ].IsEmpty() && !chart.StackFromZData;
        EXPECT_EQ(ReachOfBars(chart, test.Method), test.Bars) << test.Name;
    }
}

TEST(Bars, ShareTheSlotOfTheirPoint)
{
    // 520 pixels for four points: a slot is 520 / 4 / 2.75 x 2 wide.
    const PlotChart<Graph>::Subsets three = {{5, 5, 5, 5}, {5, 5, 5, 5}, {5, 5, 5, 5}};
    const struct {
        const char *Name;
        PlotMethod Method;
        // Zero leaves the width to the slot. Other values are shares of the 130 pixels between
        // points: 1 takes all of them, and 0.1 is raised to 0.25, which gives 32.
        double Width; // of BarWidth
        std::vector<uint32_t> Methods;
        // Edges are rounded, not widths, so neighbours meet without gaps: 57 + 31 = 88 and 88 + 32
        // = 120.
        std::vector<std::pair<int, int>> Places;
        // The chart writes the raised share back to its own field, while 0 stays 0.
        double WidthKept;
    } cases[] = {
        {"side by side", PlotMethod::Bar, 0, {}, {{57, 31}, {88, 32}, {120, 31}}, 0},
        {"stacked", PlotMethod::BarStacked, 0, {}, {{57, 94}, {57, 94}, {57, 94}}, 0},
        {"as wide as their spacing", PlotMethod::BarStacked, 1, {}, {{40, 130}, {40, 130}, {40, 130}}, 1},
        {"never narrower", PlotMethod::BarStacked, 0.1, {}, {{88, 32}, {88, 32}, {88, 32}}, 0.25},
    };
    for (const auto &test : cases) {
        PlotChart<Graph> chart(three);
        chart.BarWidth = test.Width;
        EXPECT_EQ(PlacesOfBars(chart, test.Method, 0), test.Places) << test.Name;
        EXPECT_EQ(chart.BarWidth, test.WidthKept) << test.Name;
    }
}

// Neither large images nor the distance of the points change a width that the host gives in pixels.
// The first and the last bars of an SGraph are whole, as wide as those between them, on every kind of X axis.
TEST(Bars, HaveRoomAtBothEndsOfAnXAxis)
{
    for (bool log : {false, true}) {
        // Powers of ten are as evenly spaced on the log axis as 1, 2, 3 on the linear one, so one
        // width fits all bars in both rounds.
        PlotChart<SGraph> chart({{3, 5, 4}, {2, 6, 3}},
                                log ? std::vector<double>{1, 10, 100} : std::vector<double>{1, 2, 3});
        chart.XAxis.ScaleControl = log ? 2 : 1;
        chart.DataHotSpots = 1;
        Draw(chart, PlotMethod::Bar);
        const RECT &graph = chart.GraphRect;
        // Starting at the edge of the graph makes the first comparison check that the first bar is
        // not cut off; later ones check that bars do not overlap.
        int last = graph.left, width = 0;
        for (const HotSpot &spot : chart.HotSpotLists[DataSpots]) {
            width = width ? width : spot.right - spot.left;
            EXPECT_NEAR(spot.right - spot.left, width, 1);
            EXPECT_GE(spot.left, last);
            last = spot.right;
        }
        // Two subsets of three points. A lost end bar would pass the loop unseen.
        EXPECT_EQ(chart.HotSpotLists[DataSpots].GetSize(), 6);
        EXPECT_LT(last, graph.right);
    }
}

TEST(Bars, KeepTheirWidthInPixels)
{
    for (int wanted : {1, 3, 16}) {
        PlotChart<Graph> chart({{5, 5, 5, 5}});
        chart.DataHotSpots = chart.BarWidthInPixels = 1;
        chart.BarPixelWidth = wanted;
        // The shared Draw is fixed to the small size, so this test lays out and plots on its own.
        // Four points this far apart would otherwise have very wide bars.
        chart.LayOut(PlotMethod::Bar, {2400, 400});
        const Pixels picture({2400, 400}, [&](DeviceContext &dc) { chart.Plot(dc, PlotMethod::Bar); });
        ASSERT_EQ(chart.HotSpotLists[DataSpots].GetSize(), 4) << wanted;
        for (const HotSpot &spot : chart.HotSpotLists[DataSpots])
            EXPECT_EQ(spot.right - spot.left, wanted) << "point " << spot.id2;
    }
}

TEST(Bars, NarrowOnesAreAsWideAsTheHostWants)
{
    for (double share : {0.25, 0.5, 1.0}) {
        PlotChart<Graph> chart({std::vector<double>(30, 5)});
        chart.DataHotSpots = 1;
        chart.BarWidth = share;
        Draw(chart, PlotMethod::Bar);
        // The scale is known only after drawing. With 520 pixels for 30 points, a share of 0.25
        // would be about 4.3 pixels, and rounding both edges explains the tolerance.
        const double wanted = share * chart.XDrawn.UnitsPerValue;
        for (const HotSpot &spot : chart.HotSpotLists[DataSpots])
            EXPECT_NEAR(spot.right - spot.left, wanted, 1.5) << share << ", point " << spot.id2;
    }
}

TEST(Bars, StacksAndSingleBarsShareASlot)
{
    // The stack is drawn first, in two calls, and takes the first place.
    PlotChart<Graph> chart({{4, 4}, {1, 2}, {5, 5}, {2, 1}});
    chart.NoStacking = 0;
    chart.DataHotSpots = 1;
    chart.SubsetMethods = {uint32_t(PlotMethod::Bar), uint32_t(PlotMethod::BarStacked),
                           uint32_t(PlotMethod::Bar), uint32_t(PlotMethod::BarStacked)};
    // This test takes the chart's own path to an image instead of plotting one method, because the
    // methods differ by subset.
    chart.Reinitialize();
    ASSERT_TRUE(chart.ResetImage(ImageAction::Full, Size));
    std::vector<HotSpot> spots;
    for (const HotSpot &spot : chart.HotSpotLists[DataSpots]) {
        // The list may hold spots of other types, and one point is enough to see the order.
        if (spot.type == HotSpotDataPoint && spot.id2 == 0)
            spots.push_back(spot);
    }
    ASSERT_EQ(spots.size(), 4u);
    // These are references into spots in drawing order: the stacked subsets 1 and 3, then the
    // single bars 0 and 2. The list must not change while they are in use.
    const auto &[below, above, first, second] = std::tie(spots[0], spots[1], spots[2], spots[3]);
    EXPECT_EQ(std::vector({below.id1, above.id1, first.id1, second.id1}), std::vector({1, 3, 0, 2}));
    EXPECT_EQ(below.left, above.left);
    // The upper bar of the stack begins exactly where the lower one ends.
    EXPECT_EQ(below.top, above.bottom);
    EXPECT_NEAR(below.right, first.left, 1) << "widths are whole pixels";
    EXPECT_NEAR(first.right, second.left, 1);
}

TEST(Bars, CrowdedOnesShowTheirHighestValues)
{
    // Ten points for each column of pixels; the second subset stands in front.
    constexpr int points = 5200, missing = 2600;
    PlotChart<Graph>::Subsets values(2, std::vector<double>(points));
    for (int i = 0; i < points; ++i) {
        // One point in ten is 9 and the rest are 1, so a column that showed its last or average
        // value would be too low.
        values[0][size_t(i)] = i % 10 == 3 ? 9 : 1;
        values[1][size_t(i)] = i < missing ? 5 : Missing;
    }
    PlotChart<Graph> chart(values);
    SetRange(chart, 0, 10);
    const Pixels picture = Draw(chart, PlotMethod::Bar);
    const PlaceMap map(chart, 0, chart.AxesOfSubset(0, 0));
    // The ends and the place where the second subset stops are left out, since a column of pixels
    // there may mix both states.
    for (int i = 20; i < points - 20; ++i) {
        if (std::abs(i - missing) < 20)
            continue;
        const COLORREF front = i < missing ? chart.SubsetColors[1] : chart.SubsetColors[0];
        // 4.5 is inside the front bars, 8.5 is above their 5 but below the 9 behind them, and 9.5
        // is above everything. Once the front subset is missing, the one behind shows at 4.5 too.
        const POINT low = map.At(i, 4.5), high = map.At(i, 8.5), above = map.At(i, 9.5);
        ASSERT_EQ(picture.At(low.x, low.y), front) << i;
        ASSERT_EQ(picture.At(high.x, high.y), chart.SubsetColors[0]) << i;
        ASSERT_EQ(picture.At(above.x, above.y), White) << i;
    }
}

TEST(Bars, BlocksHaveDarkerSides)
{
    PlotChart<Graph> chart({{4, 5}});
    chart.DefaultStyleSet.DataShadows = 2;
    chart.DataHotSpots = 1;
    chart.SubsetColors.SetAt(0, Rgb(200, 100, 40));
    const Pixels picture = Draw(chart, PlotMethod::Bar);
    // The hot spot covers only the front face, so the side of the block begins just right of it.
    const HotSpot front = chart.HotSpotLists[DataSpots].GetAt(0);
    const int middle = (front.top + front.bottom) / 2;
    EXPECT_EQ(picture.At((front.left + front.right) / 2, middle), Rgb(200, 100, 40));
    // The side has three quarters of the front colour: 200, 100, 40 become 150, 75, 30.
    EXPECT_EQ(picture.At(front.right + 2, middle), Rgb(150, 75, 30));
    // The side slants upwards, so it is still there one pixel above the front.
    EXPECT_EQ(picture.At(front.right + 2, front.top - 1), Rgb(150, 75, 30));
}

// In one image all bars of a band are shaded or none; hatched bars never are.
TEST(Bars, AreShadedWhenTheFirstOneIs)
{
    const struct {
        const char *Name;
        // The least width in pixels for shading. These bars pass 20 but not 200, and 0 turns
        // shading off altogether.
        int Minimum;
        NCUIntArray Hatches;
        // Each 1 stands for a shaded subset. A hatched first bar rules out shading for the whole
        // band, while a hatched second one loses only its own.
        std::vector<uint32_t> ShadedSubsets;
    } cases[] = {
        {"wide enough", 20, {}, {1, 1}},
        {"too narrow", 200, {}, {}},
        {"hatched first", 20, {Brush::Cross, 99}, {}},
        {"hatched second", 20, {99, Brush::Cross}, {1}},
        {"never", 0, {}, {}},
    };
    for (const auto &test : cases) {
        PlotChart<Graph> chart({{4, 5}, {3, 2}});
        chart.BarShadeMinimum = test.Minimum;
        chart.SubsetHatchStyles = test.Hatches;
        // Both lists are emptied so that what they hold afterwards comes from this drawing alone.
        chart.ShadedBarSubsets.RemoveAll();
        chart.BarShadeStates.RemoveAll();
        Draw(chart, PlotMethod::Bar);
        EXPECT_EQ(std::vector(chart.ShadedBarSubsets.begin(), chart.ShadedBarSubsets.end()),
                  test.ShadedSubsets)
            << test.Name;
    }
}
