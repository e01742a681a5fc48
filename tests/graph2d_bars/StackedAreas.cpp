// Stacked areas and lines, and what no data may do to any figure of this folder.
#include "chart_drawing/Drawing.h"
#include "graph2d_plot/PlotChart.h"
#include "types/graph/Graph.h"
#include "types/sgraph/SGraph.h"

#include <random>

namespace {

constexpr Extent Size = {600, 400};
using Chart = PlotChart<Graph>;

Pixels Draw(Chart &chart, PlotMethod method)
{
    chart.LayOut(method, Size);
    return {Size, [&](DeviceContext &dc) { chart.Plot(dc, method); }};
}

// The subsets whose colours lie above each other at a point, from below.
std::vector<int> Layers(const Chart &chart, const Pixels &picture, int point)
{
    std::vector<int> layers;
    // Points count from 0 here but stand at 1, 2, 3 on the X axis, so point 1 is looked up at 2.
    const POINT foot = PlaceMap(chart, 0, chart.AxesOfSubset(0, 0)).At(point + 1, 0);
    for (int y = chart.GraphRect.bottom - 2; y > chart.GraphRect.top; --y) {
        // Colours that belong to no subset, such as the background, add nothing. A run of one
        // colour is listed once, but a subset that shows again above another one is listed again,
        // so a broken stack cannot pass for a whole one.
        for (int subset = 0; subset < chart.SubsetCount; ++subset) {
            if (picture.At(foot.x, y) == chart.SubsetColors[subset] &&
                (layers.empty() || layers.back() != subset))
                layers.push_back(subset);
        }
    }
    return layers;
}

} // namespace

TEST(StackedAreas, StandOnOneAnother)
{
    // The picture is sampled at point 1, where the values are 2, Missing, 3 and 1. Subset 1 has no
    // height there and the others close up: 0 to 2, 2 to 5 and 5 to 6, which gives the layers 0,
    // 2, 3. With one comparison subset the last one is not stacked, which leaves 0, 2.
    const Chart::Subsets values = {{1, 2, 3}, {2, Missing, 2}, {3, 3, 3}, {1, 1, 1}};
    const struct {
        const char *Name;
        Chart::Subsets Values;
        int Comparison; // subsets at the end that take no part
        // Listed from the bottom of the picture up. Negative values hang from zero, so they come
        // in reverse and the last subset is the lowest.
        std::vector<int> Layers;
    } cases[] = {
        {"but for a missing value", values, 0, {0, 2, 3}},
        {"without comparison subsets", values, 1, {0, 2}},
        {"over a missing value", {{1, Missing, 3}, {2, 2, 2}}, 0, {1}},
        {"hanging down", {{-1, -2, -3}, {-2, -2, -2}, {-1, -1, -1}}, 0, {2, 1, 0}},
        {"without an empty subset", {{1, 2, 3}, {Missing, Missing, Missing}, {3, 3, 3}}, 0, {0, 2}},
    };
    for (const auto &test : cases) {
        for (int shadows : {0, 1, 2}) {
            Chart chart(test.Values);
            chart.ComparisonSubsetCounts[0] = test.Comparison;
            chart.DefaultStyleSet.DataShadows = shadows;
            const Pixels picture = Draw(chart, PlotMethod::AreaStacked);
            EXPECT_EQ(Layers(chart, picture, 1), test.Layers) << test.Name << ", shadows " << shadows;
        }
    }
}

// Subsets with methods of their own come in a call each, but look the same.
TEST(StackedAreas, NeedNotComeInOneCall)
{
    for (PlotMethod method :
         {PlotMethod::AreaStacked, PlotMethod::AreaStackedPercent, PlotMethod::StackedLines}) {
        // Goes through Reinitialize and ResetImage and reads the finished ImageMetafile, where
        // Draw calls LayOut and Plot itself. The two builds differ in SubsetMethods alone.
        const auto build = [method](bool ownMethods) {
            Chart chart({{1, 2, 3}, {2, Missing, 2}, {3, 3, 3}});
            chart.NoStacking = 0;
            if (ownMethods)
                chart.SubsetMethods = {uint32_t(method), uint32_t(method), uint32_t(method)};
            chart.DefaultPlotSet.AxisMethod[0] = int(method);
            chart.Reinitialize();
            EXPECT_TRUE(chart.ResetImage(ImageAction::Full, Size));
            return Pixels(chart.ImageMetafile, Size);
        };
        const Pixels together = build(false), apart = build(true);
        int different = 0;
        for (int y = 0; y < Size.Height; ++y) {
            for (int x = 0; x < Size.Width; ++x)
                different += together.At(x, y) != apart.At(x, y);
        }
        EXPECT_EQ(different, 0) << int(method);
    }
}

namespace {

constexpr double Infinite = std::numeric_limits<double>::infinity(),
                 NotANumber = std::numeric_limits<double>::quiet_NaN();
// 1e300 is far beyond float and int, and Infinite and -Infinite in one stack add up to no number.
constexpr double OddValues[] = {0, -1, 1e300, -1e300, 1e-300, Infinite, -Infinite, NotANumber, Missing, 3};

template <typename Type> void BuildAtRandom(std::mt19937 &random, PlotMethod method, Extent size, int points)
{
    // Taken by remainder, since the C++ standard fixes the numbers of mt19937 but not those of its
    // distributions. The count must be above 0.
    const auto choose = [&random](int count) { return int(random() % unsigned(count)); };
    const auto oddValue = [&] { return OddValues[choose(std::size(OddValues))]; };
    typename PlotChart<Type>::Subsets values(5, std::vector<double>(size_t(points)));
    for (std::vector<double> &subset : values)
        std::generate(subset.begin(), subset.end(), oddValue);
    std::vector<double> xValues(values[0].size());
    std::generate(xValues.begin(), xValues.end(), [&] { return choose(3) ? choose(points) : oddValue(); });

    PlotChart<Type> chart(values, xValues);
    chart.NoStacking = choose(4) == 0;
    chart.DefaultPlotSet.AxisMethod[0] = int(method);
    chart.AxisHighLowType[0] = choose(7);
    chart.DefaultStyleSet.DataShadows = choose(3);
    chart.DefaultStyleSet.ViewingStyle = choose(3);
    chart.LeftAxis[0].ScaleControl = choose(3);
    chart.BarWidth = oddValue();
    chart.BarPixelWidth = (choose(3) - 1) * 1000000000;
    chart.BarWidthInPixels = choose(2);
    chart.BarShadeMinimum = choose(2);
    chart.FloatingBars = choose(2);
    chart.StackFromZData = choose(2);
    chart.DataHotSpots = 1;
    // The results are ignored, because a chart with such data may be refused. What counts is that
    // the calls come back and leave no hot spot inside out.
    chart.Reinitialize();
    chart.ResetImage(ImageAction::Full, size);
    for (const HotSpot &spot : chart.HotSpotLists[DataSpots])
        ASSERT_TRUE(spot.left <= spot.right && spot.top <= spot.bottom) << int(method);
}

} // namespace

TEST(BarsAndAreas, TakeWhateverTheyAreGiven)
{
    // One generator runs through all the charts, so what a chart gets depends on those before it.
    // To meet a failing one again, the loops have to start from the beginning.
    std::mt19937 random(5);
    for (int method = 0; method <= int(PlotMethod::StackedPercentLines); ++method) {
        for (Extent size : {Extent{1, 1}, Extent{30, 20}, Extent{5000, 5000}}) {
            for (int points : {1, 2, 700}) {
                BuildAtRandom<Graph>(random, PlotMethod(method), size, points);
                BuildAtRandom<SGraph>(random, PlotMethod(method), size, points);
            }
        }
    }
}
