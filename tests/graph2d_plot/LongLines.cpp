// Lines and sticks with many points in each column of pixels: few corners show the same.
#include "PlotChart.h"
#include "chart_drawing/Drawing.h"
#include "graph2d/plot/Lines.h"
#include "platform/gdi/Picture.h"
#include "types/graph/Graph.h"
#include "types/sgraph/SGraph.h"

#include <random>

namespace {

// PlotChart leaves a margin of 40 on each side, so the band is 220 pixels wide. The 40000 points
// of the first test put about 180 points in each column.
constexpr Extent Size = {300, 200};

struct Case {
    const char *Name;
    PlotMethod Method;
    int LineType;
    bool BreaksAtNulls = false;
    // A fraction from 0 to 1: 0.01 turns about one value in a hundred into Missing.
    double MissingShare = 0;
};

std::vector<double> Noise(int points, double missingShare)
{
    // The fixed seed gives the same values on every run, so a failure can be repeated.
    std::mt19937 random(1);
    std::vector<double> values;
    for (int i = 0; i < points; ++i) {
        const double value = 10 * std::sin(i * 10.0 / points) + double(random() % 1000) / 100;
        // The second random number is drawn even when nothing is to be missing. The values that
        // remain are therefore the same for every share.
        values.push_back(random() % 100000 < missingShare * 100000 ? Missing : value);
    }
    return values;
}

// The same with every corner.
template <class Type> void DrawPointByPoint(PlotChart<Type> &chart, DeviceContext &dc, const Case &test)
{
    StackBuild stack;
    const PlotCall call = {dc, stack, *chart.VisiblePointList, 0, test.Method};
    const PlottedSubset subset = chart.SubsetsToPlot(call, MonochromeRule::LineTypes)[0];
    chart.SelectCachedPen(dc, test.LineType, 0, subset.Color);
    const LineForm form = test.Method == PlotMethod::Step ? LineForm::Steps : LineForm::Joined;
    std::vector<POINT> piece;
    for (LineWalk line(chart, call, subset, {.Form = form}); line.Next();) {
        const POINT place = PlaceOf(line.Point());
        if (test.Method == PlotMethod::AreaStacked) { // sticks of an SGraph
            // Each stick stands alone, from its point to the foot that the map gives for it, so
            // nothing is collected in the piece.
            const POINT stick[] = {place, line.Points().Map.Foot(place)};
            dc.Polyline(stick);
            continue;
        }
        // A point that is not joined ends the piece before it. The first point must come as not
        // joined, since the step below reads the last corner of the piece.
        if (!line.Joined) {
            dc.Polyline(piece);
            piece.clear();
        } else if (form == LineForm::Steps) {
            // A step runs level to the new x first: from (10, 50) to (12, 30) it passes (12, 50).
            piece.push_back({place.x, piece.back().y});
        }
        piece.push_back(place);
    }
    // No further point comes to end the last piece, so it is drawn here.
    dc.Polyline(piece);
}

// Records what the chart draws, checks that it took few corners, and compares the picture pixel by
// pixel with the one that DrawPointByPoint makes. Both halves are needed: few corners alone could
// lose detail, and equal pixels alone could come from drawing everything.
template <class Type> void ExpectTheSame(PlotChart<Type> &chart, const Case &test)
{
    SCOPED_TRACE(test.Name);
    chart.SubsetLineTypes.SetAt(0, uint32_t(test.LineType));
    chart.BreakLineAtNulls = test.BreaksAtNulls;
    chart.LayOut(test.Method, Size);
    // The picture to compare with has no shadows, so the chart must not draw them either.
    chart.WorkingStyle.DataShadows = 0;

    DeviceContext *const recording = CreateMetaFile();
    chart.Plot(*recording, test.Method);
    const HMETAFILE picture = CloseMetaFile(recording);
    size_t corners = 0;
    FindPicture(picture)->Read([&]<class Entry>(const Entry &entry) {
        if constexpr (std::is_same_v<Entry, DrawingCall>)
            corners += entry.What == Shape::Polyline ? entry.Points.size() : 0;
    });
    // For 40000 points fewer than 4000 corners may remain.
    EXPECT_LT(corners, size_t(chart.PointCount) / 10);

    const Pixels shown(picture, Size),
        expected(Size, [&](DeviceContext &dc) { DrawPointByPoint(chart, dc, test); });
    DeleteMetaFile(picture);
    int different = 0;
    for (int y = 0; y < Size.Height; ++y) {
        for (int x = 0; x < Size.Width; ++x)
            different += shown.At(x, y) != expected.At(x, y);
    }
    EXPECT_EQ(different, 0);
}

} // namespace

TEST(LongLines, LookAsIfDrawnPointByPoint)
{
    constexpr int points = 40000;
    const Case cases[] = {
        {"thin line", PlotMethod::Line, 0},
        {"wide line", PlotMethod::Line, 6},
        {"joined across missing points", PlotMethod::Line, 0, false, 0.01},
        {"broken by missing points", PlotMethod::Line, 0, true, 0.001},
        {"steps", PlotMethod::Step, 9},
    };
    for (const Case &test : cases) {
        PlotChart<Graph> graph({Noise(points, test.MissingShare)});
        ExpectTheSame(graph, test);

        std::vector<double> x;
        // Points 0 to 98 share x = 1, point 99 stands at 1.5, and point 100 begins the next group
        // at 2.
        for (int i = 0; i < points; ++i)
            x.push_back(1 + std::floor(i / 100.0) + (i % 100 == 99 ? 0.5 : 0)); // ascending, with gaps
        PlotChart<SGraph> sorted({Noise(points, test.MissingShare)}, x);
        ExpectTheSame(sorted, test);
    }
    std::vector<double> x;
    // Whole-number division keeps x at 1 up to point 142, and point 143 moves to 2. After 90 the x
    // starts again at 1, three times in all, so later sticks fall on columns that are already
    // drawn.
    for (int i = 0; i < points; ++i)
        x.push_back(1 + i * 7 / 1000 % 90);
    PlotChart<SGraph> sticks({Noise(points, 0)}, x);
    ExpectTheSame(sticks, {"sticks", PlotMethod::AreaStacked, 9});
}

// Two places in turns: each visit leaves a hot spot, but only the last symbol can be seen.
TEST(CrowdedSymbols, AreDrawnOnceAndAllClickable)
{
    constexpr int points = 100;
    std::vector<double> x, y;
    for (int i = 0; i < points; ++i) {
        x.push_back(i % 2 ? 10 : 20);
        y.push_back(i % 2 ? 5 : 8);
    }
    PlotChart<SGraph> chart({y}, x);
    chart.DataHotSpots = 1;
    chart.SubsetPointTypes.SetAt(0, 5); // filled squares
    chart.LayOut(PlotMethod::Points, Size);
    DeviceContext *const recording = CreateMetaFile();
    chart.Plot(*recording, PlotMethod::Points);
    const HMETAFILE picture = CloseMetaFile(recording);
    int squares = 0;
    FindPicture(picture)->Read([&]<class Entry>(const Entry &entry) {
        if constexpr (std::is_same_v<Entry, DrawingCall>)
            squares += entry.What == Shape::Rectangle;
    });
    DeleteMetaFile(picture);
    // One square for each of the two places, while the next line still wants a hot spot for each
    // of the 100 points.
    EXPECT_EQ(squares, 2);
    EXPECT_EQ(chart.HotSpotLists[DataSpots].GetSize(), points);
}
