// High-low figures: which values they show, where the mouse finds them, and the colours of candle sticks.
#include "chart_drawing/Drawing.h"
#include "graph2d_plot/PlotChart.h"
#include "types/graph/Graph.h"

namespace {

constexpr Extent Size = {600, 400};
// The numbers go straight to the chart, so they must not be changed. Subsets are taken in order:
// high and low for all, then the close for Close, or open and close for the last two.
enum Type { Bar = 1, Stick = 2, Close = 3, OpenClose = 4, Candle = 5 };

// Sets the figure and asks for hot spots before anything is drawn. Place reads the finished
// layout, so Draw has to be called first. Its x counts points from 1, while hot spots count them
// from 0.
class HighLowChart : public PlotChart<Graph> {
public:
    HighLowChart(const Subsets &values, int type) : PlotChart(values)
    {
        AxisHighLowType[0] = type;
        DataHotSpots = 1;
    }
    Pixels Draw(Extent size = Size)
    {
        LayOut(PlotMethod::HighLow, size);
        return {size, [&](DeviceContext &dc) { Plot(dc, PlotMethod::HighLow); }};
    }
    POINT Place(double x, double y) const { return PlaceMap(*this, 0, AxesOfSubset(0, 0)).At(x, y); }
};

} // namespace

TEST(HighLow, LeavesAHotSpotOnEveryValue)
{
    const PlotChart<Graph>::Subsets values = {{9, 8, 7}, {2, 3, 1}, {4, Missing, 2}, {6, 5, 5}};
    const struct {
        Type Figure;
        std::vector<int> Subsets; // at the first and last point
        bool MiddleShown;         // its third value is missing
    } cases[] = {{Bar, {0, 1}, true},
                 {Stick, {0, 1}, true},
                 {Close, {0, 1, 2}, false},
                 {OpenClose, {0, 1, 2, 3}, false},
                 {Candle, {0, 1, 2, 3}, false}};
    for (const auto &test : cases) {
        HighLowChart chart(values, test.Figure);
        const Pixels picture = chart.Draw();
        // Both lists are compared with their order: point by point, and within a point by subset.
        std::vector<std::pair<int, int>> wanted, found;
        for (int point : {0, 1, 2}) {
            for (int subset : test.Subsets) {
                // A figure that needs the missing third value is left out whole, its high and low
                // included. Bar and Stick do not use that value and still appear.
                if (point != 1 || test.MiddleShown)
                    wanted.emplace_back(point, subset);
            }
        }
        for (const HotSpot &spot : chart.HotSpotLists[DataSpots]) {
            found.emplace_back(spot.id2, spot.id1);
            // The spot names its subset and point, which leads back to the value it stands for;
            // its middle must be within a pixel of that value's height.
            const POINT place = chart.Place(spot.id2 + 1, values[size_t(spot.id1)][size_t(spot.id2)]);
            EXPECT_LE(std::abs(place.y - (spot.top + spot.bottom) / 2), 1) << test.Figure;
        }
        EXPECT_EQ(found, wanted) << test.Figure;
        // At 7.5 the middle point has only the line between its low of 3 and high of 8, so the
        // pixel is white when the figure is left out.
        const POINT middle = chart.Place(2, 7.5);
        EXPECT_EQ(picture.At(middle.x, middle.y) != 0xFFFFFF, test.MiddleShown) << test.Figure;
    }
}

TEST(HighLow, FillsCandlesByTheirDirection)
{
    const struct {
        const char *Name;
        int SubsetColors, ViewingStyle;
        // The first candle opens at 3 and closes at 7, the second the other way round. In one
        // colour the rising body is filled with that of subset 0 and the falling one is hollow.
        // With subset colours they take those of close and open.
        int Rises, Falls; // subset of the colour; -1 the graph's
    } cases[] = {{"one colour", 0, 0, 0, -1}, {"those of open and close", 1, 0, 3, 2}};
    for (const auto &test : cases) {
        HighLowChart chart({{9, 9}, {1, 1}, {3, 7}, {7, 3}}, Candle);
        chart.HighLowSubsetColors = test.SubsetColors;
        const Pixels picture = chart.Draw();
        const auto colorOf = [&](int subset) {
            return subset < 0 ? chart.WorkingColors.GraphBackColor : chart.SubsetColors[subset];
        };
        // Height 5 is inside both bodies, which span 3 to 7.
        const POINT rising = chart.Place(1, 5), falling = chart.Place(2, 5);
        EXPECT_EQ(picture.At(rising.x, rising.y), colorOf(test.Rises)) << test.Name;
        EXPECT_EQ(picture.At(falling.x, falling.y), colorOf(test.Falls)) << test.Name;
        // Height 8 is between the body and the high of 9, where the wick keeps the first subset's
        // colour in both cases.
        const POINT wick = chart.Place(1, 8);
        EXPECT_EQ(picture.At(wick.x, wick.y), chart.SubsetColors[0]) << test.Name;
    }
}

// Bodies in the colour of the graph are seen by their outline, which grows with the lines of the axes.
TEST(HighLow, OutlinesHollowBodiesAtAnySize)
{
    for (const Extent &size : {Size, Extent{2400, 1600}}) {
        HighLowChart chart({{9, 9}, {1, 1}, {3, 7}, {7, 3}}, Candle);
        chart.DefaultStyleSet.DataShadows = 0;
        const Pixels picture = chart.Draw(size);
        // The walk goes from the middle of the last, falling body to the right edge of the graph.
        // It crosses one side of the outline, so the count is that line's width; a wick running
        // through the body would add to it.
        const POINT body = chart.Place(2, 5);
        int outline = 0;
        for (int x = body.x; x < chart.GraphRect.right; ++x)
            outline += picture.At(x, body.y) == chart.SubsetColors[0];
        EXPECT_EQ(outline, chart.LineWidths.Thin) << size.Width;
    }
}

TEST(HighLow, NarrowHollowBodiesAreNoGaps)
{
    for (int points : {50, 90, 150}) {
        // Every candle opens at 7 and closes at 3, so all bodies are hollow and have only their
        // outline to be seen by.
        const auto all = [points](double value) { return std::vector<double>(size_t(points), value); };
        HighLowChart chart({all(9), all(1), all(7), all(3)}, Candle);
        chart.DefaultStyleSet.DataShadows = 0;
        const Pixels picture = chart.Draw();
        for (int point = 1; point <= points; ++point) {
            const POINT body = chart.Place(point, 5);
            int colored = 0;
            // As the candles get narrower there is little or no room inside the outline, yet
            // something near the middle must keep the colour.
            for (int x = body.x - 3; x <= body.x + 3; ++x)
                colored += picture.At(x, body.y) == chart.SubsetColors[0];
            EXPECT_GT(colored, 0) << "point " << point << " of " << points;
        }
    }
}

// A year of prices: low figures are seen between high ones.
TEST(HighLow, CrowdedOnesLeaveTheirNeighboursAlone)
{
    constexpr int points = 250;
    std::vector<double> high, low(points, 1), open(points, 2), close;
    for (int i = 0; i < points; ++i) {
        // Highs alternate between 5 and 9. At height 7 the figures with even index have ended
        // while both neighbours still pass, so colour there has spilled over from beside.
        high.push_back(i % 2 ? 9 : 5);
        close.push_back(i % 2 ? 8 : 4);
    }
    for (int type : {Bar, Stick, Close, OpenClose, Candle}) {
        HighLowChart chart({high, low, open, close}, type);
        // With 80 pixels beside the graph, 760 are left for 250 points, about 3 for each.
        const Pixels picture = chart.Draw({840, 400});
        for (int i = 0; i < points; i += 2) {
            const POINT above = chart.Place(i + 1, 7);
            EXPECT_EQ(picture.At(above.x, above.y), 0xFFFFFFu) << type << ", point " << i;
        }
    }
}

// From two pixels a point on: they have no ticks that need more.
TEST(HighLow, SticksAndBarsKeepApart)
{
    for (double distance : {2.02, 2.3, 2.8, 3.3, 3.9, 4.4, 5.7}) {
        // The picture is 680 wide to leave 600 for the points. Rounding the count down keeps the
        // real distance from falling below the wanted one.
        const auto points = size_t(600 / distance);
        for (int type : {Bar, Stick}) {
            HighLowChart chart({std::vector<double>(points, 9), std::vector<double>(points, 1)}, type);
            const Pixels picture = chart.Draw({680, 400});
            for (int point = 1; point < int(points); ++point) {
                const POINT from = chart.Place(point, 5), to = chart.Place(point + 1, 5);
                int free = 0;
                // Halfway up only the upright lines cross this row. One white pixel from a line up
                // to the next is enough to tell them apart.
                for (int x = from.x; x < to.x; ++x)
                    free += picture.At(x, from.y) == 0xFFFFFF;
                ASSERT_GT(free, 0) << type << ": " << distance << " a point, at " << point;
            }
        }
    }
}

// From two pixels a point on, also in narrow pictures.
TEST(HighLow, CrowdedOnesTellOpenAndClose)
{
    constexpr double high = 9, low = 1, open = 3, middle = 5, close = 7;
    for (const Extent &size : {Extent{240, 400}, Extent{1000, 400}}) {
        for (double distance : {2.1, 2.6, 3.4, 4.2}) {
            const auto points = size_t((size.Width - 80) / distance);
            const auto all = [&](double value) { return std::vector<double>(points, value); };
            // Draws a whole chart of equal figures and tests one pixel of the middle one, shifted
            // sideways by the last argument to hit a tick instead of the line.
            const auto isDrawn = [&](int type, bool rises, double value, int beside) {
                // The third subset is the close for Close, otherwise the open. Falling figures
                // swap the two values, opening at 7 and ending at 3.
                const double third = type == Close || !rises ? close : open;
                HighLowChart chart({all(high), all(low), all(third), all(rises ? close : open)}, type);
                const Pixels picture = chart.Draw(size);
                const POINT at = chart.Place(double(points / 2), value);
                return picture.At(at.x + beside, at.y) == chart.SubsetColors[0];
            };
            const auto name = ::testing::Message() << size.Width << " wide, " << distance << " a point";
            for (int type : {Close, OpenClose}) {
                // The close is a tick to the right and the open one to the left. The same column
                // halfway up must stay free, or the tick could not be told from a thick line.
                EXPECT_TRUE(isDrawn(type, true, close, 1)) << name;
                EXPECT_FALSE(isDrawn(type, true, middle, 1)) << name;
            }
            EXPECT_TRUE(isDrawn(OpenClose, true, open, -1)) << name;
            // At the narrowest distance the centre alone tells the direction: filled when rising,
            // empty when falling.
            EXPECT_TRUE(isDrawn(Candle, true, middle, 0)) << name;
            EXPECT_FALSE(isDrawn(Candle, false, middle, 0)) << name;
        }
    }
}

// A figure never takes values from beside the chart's subsets.
TEST(HighLow, NeedsAllItsSubsets)
{
    // Even the simplest figures need a high and a low, so a single subset leaves no hot spots for
    // any type.
    for (int type : {Bar, Stick, Close, OpenClose, Candle}) {
        HighLowChart chart({{9, 8}}, type);
        chart.Draw();
        EXPECT_TRUE(chart.HotSpotLists[DataSpots].IsEmpty()) << type;
    }
}
