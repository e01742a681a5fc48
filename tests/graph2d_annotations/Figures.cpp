// Graph annotations: where figures and texts stand, and what entries that belong together draw.
#include "AnnotatedChart.h"
#include "types/graph/Graph.h"
#include "types/polar/PGraph.h"
#include "types/sgraph/SGraph.h"

#include <cmath>
#include <limits>
#include <random>

namespace {

POINT Center(const HotSpot &spot)
{
    return {(spot.left + spot.right) / 2, (spot.top + spot.bottom) / 2};
}

void ExpectNear(POINT found, POINT expected, const char *what)
{
    EXPECT_NEAR(found.x, expected.x, 1) << what;
    EXPECT_NEAR(found.y, expected.y, 1) << what;
}

} // namespace

TEST(Figures, StandAtTheValuesOfTheirScale)
{
    AnnotatedChart<SGraph> chart(2);
    chart.RightAxisSubsetCounts[0] = 1;
    chart.Note(30, 5, 4);
    chart.Note(30, 5, 1004);
    chart.Note(30, 50, 1004); // beyond the right scale
    chart.Note(100, 100, 4);
    chart.Note(30, 5, 4, "", 3); // there is no such axis
    chart.Build();
    const std::vector<HotSpot> spots = chart.Spots(HotSpotGraphAnnotation);
    ASSERT_EQ(spots.size(), 3u);
    ExpectNear(Center(spots[0]), chart.At(30, 5), "left scale");
    ExpectNear(Center(spots[1]), chart.At(30, 50), "right scale");
    EXPECT_EQ(spots[2].id1, 3) << "the end of an axis belongs to it";
}

TEST(Figures, MoveWithTheirPoints)
{
    AnnotatedChart<Graph> chart;
    chart.Note(7, 50, 4);
    chart.DefaultPlotSet.PointsPerPage = 4;
    chart.PointPage = 6;
    chart.Build();
    ASSERT_EQ(chart.Spots(HotSpotGraphAnnotation).size(), 1u);
    // The second of four points with half a spacing at both ends.
    ExpectNear(Center(chart.Spots(HotSpotGraphAnnotation)[0]), chart.At(37.5, 50), "page from point 6 on");

    chart.DefaultPlotSet.RandomPointsOn = 1;
    chart.DefaultPlotSet.RandomPointsToGraph = {1, 6, 8, 9};
    chart.Build();
    ASSERT_EQ(chart.Spots(HotSpotGraphAnnotation).size(), 1u);
    ExpectNear(Center(chart.Spots(HotSpotGraphAnnotation)[0]), chart.At(37.5, 50), "the second chosen point");
}

TEST(Figures, AreDrawnFromSeveralEntries)
{
    struct Entry {
        double X, Y;
        int Type;
    };
    const struct {
        const char *Name;
        std::vector<Entry> Entries;
        POINT Probe;
        bool IsDrawn;
    } cases[] = {
        {"line", {{10, 50, 43}, {30, 50, 45}}, {20, 50}, true},
        {"line that a symbol interrupts", {{10, 50, 43}, {5, 5, 92}, {30, 50, 45}}, {20, 50}, true},
        {"nothing to continue", {{20, 50, 45}}, {20, 50}, false},
        {"line that leaves the graph", {{10, 50, 43}, {50, 80, 45}, {-10, 20, 45}}, {20, 50}, true},
        {"piece beside the graph", {{-20, 50, 43}, {-5, 50, 45}, {45, 80, 45}}, {20, 65}, true},
        {"filled rectangle", {{10, 80, 46}, {40, 20, 47}, {0, 0, 55}}, {20, 50}, true},
        {"corners the wrong way round", {{40, 20, 46}, {10, 80, 47}, {0, 0, 55}}, {20, 50}, false},
        {"corner missing", {{40, 20, 47}, {0, 0, 55}}, {20, 50}, false},
        {"polygon", {{5, 20, 74}, {20, 90, 75}, {40, 20, 76}}, {20, 50}, true},
        {"polygon without a beginning", {{5, 20, 75}, {20, 90, 75}, {40, 20, 76}}, {20, 50}, false},
        {"unknown type", {{20, 50, 300}}, {20, 50}, false},
        {"type for other charts", {{20, 50, 30004}}, {20, 50}, false},
    };
    for (const auto &test : cases) {
        for (int rounds : {0, 35}) { // texts placed in one pass or in two
            AnnotatedChart<SGraph> chart;
            chart.LabelPlacementRounds = rounds;
            for (const Entry &entry : test.Entries)
                chart.Note(entry.X, entry.Y, entry.Type);
            const Pixels picture = chart.Build();
            EXPECT_EQ(HasInk(picture, chart.At(test.Probe.x, test.Probe.y)), test.IsDrawn) << test.Name;
        }
    }
}

TEST(FigureTexts, StandAtTheSideOfTheirCode)
{
    const struct {
        const char *Code;
        int Across, Down; // -1 left or above, 0 centred, 1 right or below
        bool IsVertical;
    } cases[] = {
        {"|r", -1, -1, false},  {"|l", 1, -1, false}, {"|R", -1, 1, false},       {"|L", 1, 1, false},
        {"|C", 0, 1, false},    {"|s", -1, 1, true},  {"|m", 1, 1, true},         {"|S", 1, -1, true},
        {"|M", -1, -1, true},   {"|d", -1, 0, true},  {"|D", 1, 0, true},         {"|e", 0, -1, true},
        {"|E", 0, 1, true},     {"|x", 0, -1, false}, {"|H60|50|", 1, -1, false}, {"|V60|50|", 1, -1, true},
        {"|H60", 0, -1, false},
    };
    const auto side = [](int low, int high, int point) {
        return low >= point - 1 ? 1 : high <= point + 1 ? -1 : 0;
    };
    for (const auto &test : cases) {
        AnnotatedChart<SGraph> chart;
        chart.Note(std::string(test.Code).ends_with('|') ? 20 : 60, 50, 0, test.Code + std::string("MMMMM"));
        const Pixels picture = chart.Build();
        ASSERT_EQ(chart.Spots(HotSpotGraphAnnotation).size(), 1u) << test.Code;
        const HotSpot spot = chart.Spots(HotSpotGraphAnnotation)[0];
        const POINT point = chart.At(60, 50);
        EXPECT_EQ(side(spot.left, spot.right, point.x), test.Across) << test.Code;
        EXPECT_EQ(side(spot.top, spot.bottom, point.y), test.Down) << test.Code;
        EXPECT_EQ(spot.bottom - spot.top > spot.right - spot.left, test.IsVertical) << test.Code;

        const RECT text = {spot.left - 1, spot.top, spot.right + 1, spot.bottom}, graph = chart.GraphRect;
        EXPECT_TRUE(HasInk(picture, text)) << test.Code;
        for (const RECT &around : {RECT{graph.left, graph.top, graph.right, text.top},
                                   RECT{graph.left, text.bottom, graph.right, graph.bottom},
                                   RECT{graph.left, text.top, text.left, text.bottom},
                                   RECT{text.right, text.top, graph.right, text.bottom}})
            EXPECT_FALSE(HasInk(picture, around)) << test.Code << " is written beside its hot spot";
    }
}

// The value above the highest bar, on a scale that ends there.
TEST(FigureTexts, AreWholeWhileTheirPointIsInView)
{
    const auto sizeAt = [](double x, double y, const std::string &text) {
        AnnotatedChart<SGraph> chart;
        chart.Note(x, y, 0, text);
        const Pixels picture = chart.Build();
        const std::vector<HotSpot> spots = chart.Spots(HotSpotGraphAnnotation);
        if (spots.empty())
            return Extent{};
        EXPECT_TRUE(HasInk(picture, RECT{spots[0].left, spots[0].top, spots[0].right, spots[0].bottom}));
        return Extent{spots[0].right - spots[0].left, spots[0].bottom - spots[0].top};
    };
    for (const char *code : {"", "|A", "|l", "|r", "|L", "|R", "|C", "|s", "|m", "|S", "|M", "|e", "|E"}) {
        const std::string text = std::string(code) + "98.6";
        const Extent whole = sizeAt(50, 50, text);
        for (const auto &[x, y] : {std::pair(50, 99), {50, 100}, {0, 0}, {100, 0}, {1, 50}, {100, 100}}) {
            const Extent size = sizeAt(x, y, text);
            EXPECT_TRUE(size.Width == whole.Width && size.Height == whole.Height) << text << x << "," << y;
        }
    }
    EXPECT_LT(sizeAt(50, 50, "|H99|50|98.6").Width, sizeAt(50, 50, "|H50|50|98.6").Width)
        << "moved by the user";
}

TEST(FigureTexts, AreWholeAroundPolarCharts)
{
    std::vector<int> widths;
    for (const auto &[angle, radius] : {std::pair(0, 50), {0, 100}, {180, 100}}) {
        AnnotatedChart<PGraph> chart;
        chart.Note(angle, radius, 0, angle == 0 ? "|LA long text" : "|RA long text");
        chart.Build({300, 300});
        const std::vector<HotSpot> spots = chart.Spots(HotSpotGraphAnnotation);
        ASSERT_EQ(spots.size(), 1u) << angle;
        widths.push_back(spots[0].right - spots[0].left);
    }
    EXPECT_EQ(widths, std::vector<int>(3, widths[0]));
}

TEST(FigureTexts, KeepClearOfEachOther)
{
    const struct {
        int Placement, Shown;
    } cases[] = {{0, 6}, {1, 4}, {2, 1}, {5, 1}, {99, 4}};
    for (const auto &test : cases) {
        AnnotatedChart<SGraph> chart;
        chart.AnnotationTextPlacement = test.Placement;
        for (int i = 0; i < 6; ++i)
            chart.Note(50, 50, 37, "pointer");
        chart.Build();
        const std::vector<HotSpot> texts = chart.Spots(HotSpotGraphAnnotation);
        EXPECT_EQ(int(texts.size()), test.Shown) << "placement " << test.Placement;
        for (const HotSpot &a : texts) {
            for (const HotSpot &b : texts)
                EXPECT_TRUE(a.id1 == b.id1 || a.right <= b.left || b.right <= a.left || a.bottom <= b.top ||
                            b.bottom <= a.top)
                    << "placement " << test.Placement;
        }
    }
}

// The edge of the graph leaves the outermost line no room for its name.
TEST(FigureTexts, NameTheEndsOfLinesSideBySide)
{
    for (const char *code : {"|l", "|r", "|L", "|R", "|x", "|C"}) {
        for (const double edge : {0, 100}) {
            for (const double next : {3, 4, 5, 6}) {
                for (const int first : {0, 1}) {
                    SCOPED_TRACE(testing::Message() << code << ", edge " << edge << ", next line after "
                                                    << next << ", first " << first);
                    const double ends[] = {edge, std::abs(edge - next)};
                    AnnotatedChart<SGraph> chart;
                    for (const int line : {first, 1 - first})
                        chart.Note(90, ends[line], 0, code + std::string(line ? "Germany" : "France"));
                    chart.Build();
                    const std::vector<HotSpot> names = chart.Spots(HotSpotGraphAnnotation);
                    ASSERT_EQ(names.size(), 2u);
                    constexpr int blank = 2; // or two names would read as one
                    EXPECT_TRUE(names[0].right + blank <= names[1].left ||
                                names[1].right + blank <= names[0].left || names[0].bottom <= names[1].top ||
                                names[1].bottom <= names[0].top);
                    const int height = names[0].bottom - names[0].top;
                    EXPECT_NEAR(Center(names[size_t(first)]).y, chart.At(90, edge).y, 2 * height);
                }
            }
        }
    }
}

// Names without a letter lie over their points, and move only as far as they must.
TEST(FigureTexts, WithoutALetterStayAtTheEndsOfTheirLines)
{
    AnnotatedChart<SGraph> chart;
    for (const double end : {30, 70})
        chart.Note(100, end, 0, "United Kingdom");
    chart.Build();
    const std::vector<HotSpot> names = chart.Spots(HotSpotGraphAnnotation);
    ASSERT_EQ(names.size(), 2u);
    for (const HotSpot &name : names)
        EXPECT_NEAR(name.right, chart.GraphRect.right, 2);
}

TEST(FigureTexts, StayAtTheirBarsInACrowd)
{
    AnnotatedChart<Graph> chart;
    for (int point = 1; point <= chart.PointCount; ++point)
        chart.Note(point, 100, 0, "|x100.000 %");
    chart.Build({400, 300});
    const std::vector<HotSpot> values = chart.Spots(HotSpotGraphAnnotation);
    ASSERT_EQ(values.size(), 11u);
    for (const HotSpot &value : values)
        EXPECT_NEAR(Center(value).x, chart.At((value.id1 + 0.5) * 100 / 11, 100).x, 1) << value.id1;
}

// Whatever a host puts into the lists: the drawing ends, and stays inside the graph.
TEST(Annotations, NeverLeaveTheGraph)
{
    constexpr double infinite = std::numeric_limits<double>::infinity();
    const double oddValues[] = {0,      -1,  1e300, -1e300, infinite, -infinite, std::nan(""),
                                1e-300, 100, 50,    99.9};
    const std::string texts[] = {"",
                                 "|",
                                 "|r",
                                 "|H",
                                 "|H1|",
                                 "|V1e999|x|text",
                                 "|H50|50|moved",
                                 "text",
                                 "two\nlines",
                                 std::string(5000, 'M'),
                                 "\xff\xfe",
                                 "|\xc3\xa4",
                                 "|Eupright"};
    std::mt19937 random(3);
    const auto choose = [&](const auto &list) -> const auto &
    {
        return list[random() % std::size(list)];
    };
    for (int round = 0; round < 60; ++round) {
        AnnotatedChart<SGraph> chart;
        const Extent size = round % 3 == 0 ? Extent{100, 100} : Extent{500, 300};
        chart.XAxis.ScaleControl = chart.LeftAxis[0].ScaleControl = round % 2 ? 2 : 1;
        if (round % 2)
            chart.XAxis.ManualMin = chart.LeftAxis[0].ManualMin = 1;
        const Pixels before = chart.Build(size);

        chart.AnnotationSizeScale = choose(oddValues);
        chart.AnnotationTextPlacement = int(random() % 8) - 1;
        chart.LabelPlacementRounds = int(random() % 4) * 60 - 60;
        chart.ArrowSymbolOffset = int(random() % 2);
        chart.AxisAnnotationLookAhead = int(random() % 400) - 100;
        for (int i = 0; i < 150; ++i) {
            const auto value = [&] { return random() % 3 ? double(random() % 120) - 10 : choose(oddValues); };
            chart.Note(value(), value(), int(random() % 110) - 2 + (random() % 9 ? 0 : 1000), choose(texts));
            chart.GraphAnnotationTextSizes.Add(float(choose(oddValues)));
            for (ValueAnnotations *list : {&chart.HorzLineAnnotations, &chart.VertLineAnnotations})
                chart.Add(*list, value(), random() % 2 ? "|ctext" : std::string(300, 'x'), int(random() % 7));
            for (ValueAnnotations *list : {&chart.XAxisAnnotations, &chart.YAxisAnnotations})
                chart.Add(*list, value(), choose(texts));
        }
        const Pixels after = chart.Build(size);
        const RECT graph = chart.GraphRect;
        int changed = 0;
        for (int y = 0; y < size.Height; ++y) {
            for (int x = 0; x < size.Width; ++x) {
                const bool inside =
                    x >= graph.left && x <= graph.right && y >= graph.top && y <= graph.bottom;
                changed += !inside && before.At(x, y) != after.At(x, y);
            }
        }
        EXPECT_EQ(changed, 0) << "round " << round;
    }
}
