// Lines and texts at values of the axes, and which tables of an axis a host may have drawn.
#include "AnnotatedChart.h"
#include "frame/Charts.h"
#include "graph2d_plot/PlotChart.h"
#include "types/graph/Graph.h"
#include "types/polar/PGraph.h"
#include "types/sgraph/SGraph.h"

#include <cmath>
#include <cstring>

namespace {

// Where annotations have left ink: i inside the graph, else l, r, a, b for left, right, above, below.
template <typename Type>
std::string Sides(const AnnotatedChart<Type> &chart, const Pixels &picture, Extent size)
{
    const RECT &graph = chart.GraphRect;
    // Above and below span the whole width and left and right only the height of the graph, so ink
    // in a corner counts as a or b. The 1 added to right and bottom leaves the last column and row
    // of the graph out of the search.
    const struct {
        char Name;
        RECT Area;
    } sides[] = {{'l', {0, graph.top, graph.left, graph.bottom}},
                 {'r', {graph.right + 1, graph.top, size.Width, graph.bottom}},
                 {'a', {0, 0, size.Width, graph.top}},
                 {'b', {0, graph.bottom + 1, size.Width, size.Height}}};
    // The inside is never searched: i means that none of the four strips has ink. Letters come in
    // the order of the table, so ink on the left and above gives "la".
    std::string found;
    for (const auto &side : sides) {
        if (HasInk(picture, side.Area))
            found += side.Name;
    }
    return found.empty() ? "i" : found;
}

} // namespace

TEST(LineAnnotations, WriteTheirTextsAtTheSideOfTheirCode)
{
    constexpr Extent size = {600, 400};
    // Sides holds one letter for each round of the two inner loops: Y then X value with upright
    // bars, then Y and X value with lying ones. "|L" with "liai" puts the text of a Y value on the
    // left, that of an X value inside, and once bars lie the Y text above and the X text inside
    // again.
    const struct {
        const char *Code;
        const char *Sides; // values of Y and X axis, the same while bars lie
    } cases[] = {{"", "iiii"},   {"|c", "iiii"}, {"|r", "iiii"}, {"|t", "iiii"},
                 {"|b", "iiii"}, {"|L", "liai"}, {"|R", "ribi"}, {"|T", "laar"},
                 {"|B", "rbbl"}, {"|H", "laar"}, {"|h", "rbbl"}};
    for (const auto &test : cases) {
        std::string sides;
        for (bool lying : {false, true}) {
            for (bool ofYAxis : {true, false}) {
                // The text of one line must come first, because the one of two lines is compared
                // with the letter that the first has just added to sides.
                for (const char *text : {"MMM", "MMM\nMM"}) {
                    AnnotatedChart<Graph> chart;
                    chart.MarginSample1 = chart.MarginSample2 = chart.MarginSample3 = chart.MarginSample4 =
                        "MMMMM";
                    if (lying) {
                        chart.AllowMethod.HorzBar = 1;
                        chart.DefaultPlotSet.AxisMethod[0] = int(PlotMethod::HorzBar);
                    }
                    chart.XAxis.Display = chart.LeftAxis[0].Display = 1; // numbers would cover the texts
                    chart.Add(ofYAxis ? chart.HorzLineAnnotations : chart.VertLineAnnotations, 5.5,
                              test.Code + std::string(text));
                    // Sides takes the chart by reference and reads GraphRect in its body, so it
                    // sees the rectangle as it is after Build, in whatever order the arguments are
                    // evaluated.
                    const std::string found = Sides(chart, chart.Build(size), size);
                    // A single line records its side and is judged with the whole string below.
                    // Two lines must leave ink on exactly the same one side, so text spilling into
                    // a second strip fails here.
                    if (!std::strchr(text, '\n'))
                        sides += found;
                    else
                        EXPECT_EQ(found, sides.substr(sides.size() - 1)) << test.Code << " on two lines";
                }
            }
        }
        EXPECT_EQ(sides, test.Sides) << test.Code;
    }
}

// Graph and desk may be dark and bright.
TEST(LineAnnotations, WriteTextsWithoutColourLikeThoseAroundThem)
{
    constexpr int line = 0, axisMark = 7, ticksOnly = 3;
    for (const int type : {line, axisMark}) {
        for (const bool outside : {true, false}) {
            SCOPED_TRACE(testing::Message() << type << (outside ? " outside" : " inside"));
            AnnotatedChart<Graph> chart;
            // Ink is given to the desk's fore colour alone, so that finding it tells which colour
            // the text has taken.
            chart.DefaultStyleSet.ChartColors.DeskForeColor = Ink;
            chart.MarginSample1 = "MMMMM";
            chart.XAxis.Display = chart.LeftAxis[0].Display = ticksOnly;
            chart.Add(chart.HorzLineAnnotations, 55, outside ? "|LMMM" : "MMM", type);
            // Colours are removed after Add, so that the annotation is left without one and has to
            // borrow.
            chart.HorzLineAnnotations.Colors.RemoveAll();
            const Pixels picture = chart.Build();
            // One comparison serves both rounds: text outside must show the desk's colour left of
            // the graph, and text inside must leave nothing there.
            EXPECT_EQ(HasInk(picture, {0, 0, chart.GraphRect.left, 400}), outside);
            // Holds for both rounds: neither the mark itself nor a text inside the graph may take
            // the colour of the desk.
            EXPECT_FALSE(HasInk(picture, chart.GraphRect));
        }
    }
}

TEST(LineAnnotations, AreFoundWhereTheyAreDrawn)
{
    AnnotatedChart<SGraph> chart;
    // 0 and 100 are the ends of the scale, 101 lies beyond it and NaN lies nowhere. The last two
    // must yield no hot spot.
    for (double value : {0.0, 40.0, 100.0, 101.0, std::nan("")}) {
        chart.Add(chart.HorzLineAnnotations, value, "");
        chart.Add(chart.VertLineAnnotations, value, "");
    }
    // The flags count by annotation: 0 and 40 have hot spots, 100 is switched off, which leaves
    // two across. The upright lines have no flags set here and keep three, for 0, 40 and 100.
    chart.HorzLineHotSpotFlags = {1, 1, 0};
    const Pixels picture = chart.Build();
    const std::vector<HotSpot> across = chart.Spots(HotSpotHorzLine), upright = chart.Spots(HotSpotVertLine);
    ASSERT_EQ(across.size(), 2u);
    ASSERT_EQ(upright.size(), 3u);
    const RECT &graph = chart.GraphRect;
    const POINT place = chart.At(40, 40);
    // id1 is the index in the order of adding, so the line at 40 is number 1.
    EXPECT_EQ(across[1].id1, 1);
    EXPECT_TRUE(across[1].left == graph.left && across[1].right == graph.right);
    // The spot must reach past the line on both sides, since a strip as thin as the line would be
    // hard to hit.
    EXPECT_TRUE(across[1].top < place.y && across[1].bottom > place.y);
    EXPECT_TRUE(upright[1].top == graph.top && upright[1].bottom == graph.bottom);
    EXPECT_TRUE(upright[1].left < place.x && upright[1].right > place.x);
    // Each point lies on one line only, away from the crossing at 40, 40, so each line has to
    // prove itself.
    EXPECT_TRUE(HasInk(picture, chart.At(70, 40)) && HasInk(picture, chart.At(40, 70)));
}

// Limits of 0 and 100 on a scale from 0 to 100.
TEST(LineAnnotations, AreSeenAtTheEndsOfTheirAxis)
{
    for (int border = 0; border < 4; ++border) {
        AnnotatedChart<SGraph> chart;
        chart.GraphBorderStyle = border;
        // Pointers let the loop add to the chart's own two lists instead of to copies.
        for (ValueAnnotations *lines : {&chart.HorzLineAnnotations, &chart.VertLineAnnotations}) {
            for (double value : {0.0, 100.0})
                chart.Add(*lines, value, "");
        }
        const Pixels picture = chart.Build();
        // The search goes a few pixels to either side, across the line, so a line at the very end
        // may stand slightly beside its exact place.
        constexpr int near = 4;
        // Only the first pair spells out its type, from which the element type of the list is
        // deduced; the braces after it follow. 0, 45 and 100, 45 lie on the upright lines, the
        // other two on the level ones, and 45 keeps clear of the corners where lines meet.
        for (const auto &[x, y] : {std::pair(0, 45), {100, 45}, {45, 0}, {45, 100}}) {
            const POINT at = chart.At(x, y);
            const bool isLevel = x == 45;
            const RECT across = isLevel ? RECT{at.x, at.y - near, at.x + 1, at.y + near}
                                        : RECT{at.x - near, at.y, at.x + near, at.y + 1};
            EXPECT_TRUE(HasInk(picture, across)) << "border " << border << " at " << x << "," << y;
        }
    }
}

TEST(LineAnnotations, LeaveOutTheGapsBetweenBands)
{
    AnnotatedChart<SGraph> chart(2);
    chart.AxisSubsetCounts = {1, 1};
    chart.MultiAxisStyle = 1;
    chart.Add(chart.VertLineAnnotations, 30, "", 5);
    const Pixels picture = chart.Build();
    const int x = chart.At(30, 0).x;
    // Looks at single pixels in the column of the line, so the line has to stand exactly at the x
    // that At gives for 30.
    const auto isDrawn = [&](int y) { return HasInk(picture, POINT{x, y}); };
    // Twenty pixels inside each band are far enough from its edge to tell the line from a frame.
    EXPECT_TRUE(isDrawn(chart.AxisRects[0].bottom - 20) && isDrawn(chart.AxisRects[1].top + 20));
    // The gap is measured between the frames, and its middle is the point farthest from both.
    EXPECT_FALSE(isDrawn((chart.AxisFrameRect[0].bottom + chart.AxisFrameRect[1].top) / 2));
}

TEST(AxisAnnotations, ShareTheRoomAlongTheirAxis)
{
    // One text, equal values, crowds at the lower and the upper end, values out of order with 140
    // beyond the scale, and far more texts than there is room for.
    const std::vector<double> cases[] = {{50},
                                         {50, 50, 50},
                                         {0, 1, 2},
                                         {97, 98, 99, 100},
                                         {60, 20, 61, 19, 5, 140},
                                         std::vector<double>(300, 42.0)};
    for (const auto &values : cases) {
        AnnotatedChart<SGraph> chart;
        for (double value : values) {
            chart.Add(chart.XAxisAnnotations, value, "MM");
            chart.Add(chart.YAxisAnnotations, value, "MM");
        }
        chart.Build();
        const RECT &graph = chart.GraphRect;
        for (HotSpotType type : {HotSpotXAnnotation, HotSpotYAnnotation}) {
            const bool alongX = type == HotSpotXAnnotation;
            const std::vector<HotSpot> spots = chart.Spots(type);
            // Some texts may be left out for lack of room, so only their presence is asked for,
            // not their number.
            ASSERT_FALSE(spots.empty());
            double before = -1;
            // Y values grow upward while pixels grow downward, so places along the Y axis are
            // negated to grow with the value too. A text from top 318 to bottom 330 begins at -330
            // and ends at -318, and the next one must have its bottom at 318 or above.
            int end = alongX ? graph.left : -graph.bottom; // of the text before, along the axis
            for (const HotSpot &spot : spots) {
                EXPECT_GE(alongX ? spot.left : -spot.bottom, end) << "texts cover each other";
                end = alongX ? spot.right : -spot.top;
                // id1 leads back to the value as it was added, so the order of the spots is
                // checked even for unsorted input. Equal values may follow each other.
                EXPECT_GE(values[size_t(spot.id1)], before)
                    << "texts stand in another order than their values";
                before = values[size_t(spot.id1)];
            }
            EXPECT_LE(end, alongX ? graph.right : -graph.top);
            // Picks the cases of one and of three texts at 50, which have room on both sides and
            // so can be centred as a group.
            if (values.size() <= 3 && values[0] == 50) {
                const POINT place = chart.At(50, 50);
                // By now end belongs to the last text, so this is the middle of the whole group.
                // For Y it is a negated top: with bottom 210 and top 190, end is -190 and the
                // middle is (210 + 190) / 2 = 200.
                const int middle = alongX ? (spots[0].left + end) / 2 : (spots[0].bottom - end) / 2;
                EXPECT_NEAR(middle, alongX ? place.x : place.y, 2) << "texts are not centred on their value";
            }
        }
    }
}

// Texts at Y values belong to the first axis, wherever that stands.
TEST(AxisAnnotations, StayWithTheirAxis)
{
    enum { Both, OnlySecond, Swapped };
    for (const int shown : {Both, OnlySecond, Swapped}) {
        AnnotatedChart<Graph> chart;
        chart.SubsetCount = 2;
        chart.AxisSubsetCounts = {1, 1};
        if (shown == OnlySecond)
            chart.DefaultPlotSet.RandomSubsetsToGraph = {1};
        chart.YAxisPositionsSwapped = shown == Swapped;
        chart.Add(chart.YAxisAnnotations, 50, "MM");
        chart.Build();
        const std::vector<HotSpot> spots = chart.Spots(HotSpotYAnnotation);
        // With only the second subset drawn the first axis is absent, and its text goes with it
        // instead of moving to the other axis. The loop below then has nothing to compare.
        ASSERT_EQ(spots.size(), shown == OnlySecond ? 0u : 1u);
        const int middle = (chart.GraphRect.left + chart.GraphRect.right) / 2;
        for (const HotSpot &spot : spots)
            EXPECT_EQ(spot.left > middle, shown == Swapped);
    }
}

TEST(AxisAnnotations, KeepTheirLookAheadInBounds)
{
    // 0 is raised to 5 and 1000 is lowered to 200, but -1 goes to the upper bound, not to the
    // lower one.
    for (const auto &[given, kept] : {std::pair{0, 5}, {1000, 200}, {-1, 200}, {30, 30}}) {
        AnnotatedChart<SGraph> chart;
        chart.AxisAnnotationLookAhead = given;
        chart.Add(chart.XAxisAnnotations, 50, "text");
        chart.Build();
        // Build writes the corrected value back into the field, so the host reads what is really
        // used.
        EXPECT_EQ(chart.AxisAnnotationLookAhead, kept);
    }
}

// On a PGraph the values are radii, and figures stand at an angle.
TEST(PolarAnnotations, LieAroundTheCentre)
{
    PlotChart<PGraph> chart({{0, 100}}, {0, 360});
    constexpr Extent size = {400, 400};
    chart.LayOut(PlotMethod::Line, size);
    // Set after LayOut, to replace what it worked out: the centre is now 200, 200 and the radius
    // 100 pixels, so a value of 50 lies 50 pixels from the centre.
    chart.PlotRect = {100, 100, 300, 300};
    chart.LeftDrawn[0].Min = 0;
    chart.LeftDrawn[0].Max = 100;
    chart.LeftDrawn[0].UnitsPerValue = chart.XDrawn.UnitsPerValue = 1; // radius of the chart / 100
    chart.GraphAnnotationX = {90};
    chart.GraphAnnotationY = {80};
    chart.GraphAnnotationTypes = {4};
    chart.GraphAnnotationColors = {Ink};
    AnnotatedChart<PGraph>::Add(chart.HorzLineAnnotations, 50, "");
    // Both passes are drawn, so the test does not depend on which of them a line of this type
    // belongs to.
    const Pixels picture(size, [&](DeviceContext &dc) {
        chart.DrawHorzLineAnnotations(dc, LinePass::WithData);
        chart.DrawHorzLineAnnotations(dc, LinePass::OverAxes);
        chart.DrawGraphAnnotations(dc);
    });
    // The first point is the figure at angle 90 and radius 80, straight above the centre: 200 - 80
    // = 120. The others lie on the circle of radius 50; 235, 235 is 35 to the right and 35 down,
    // about 49.5 away.
    for (POINT point : {POINT{200, 120}, {250, 200}, {200, 150}, {150, 200}, {200, 250}, {235, 235}})
        EXPECT_TRUE(HasInk(picture, point)) << point.x << ", " << point.y;
    // The circle is an outline, so its centre stays blank.
    EXPECT_FALSE(HasInk(picture, POINT{200, 200}));
}

TEST(AxisTables, AreDrawnForTheHostWhileTheirAxisIsShown)
{
    const WNDCLASSA windowClass = {0, DefWindowProcA, "TableHost"};
    RegisterClassA(&windowClass);
    const HWND window = CreateWindowExA(0, "TableHost", "", WS_OVERLAPPEDWINDOW, 0, 0, 600, 500, 0, 0);
    auto owner = ChartOwner(new AnnotatedChart<SGraph>(3));
    // Taken before the owner is moved into RegisterChart; only ownership moves, and the chart
    // stays where it is.
    auto &chart = static_cast<AnnotatedChart<SGraph> &>(*owner);
    chart.AxisSubsetCounts = {1, 1, 1};
    const int handle = RegisterChart(std::move(owner), {WS_VISIBLE, {0, 0, 400, 300}, window, 1});
    ASSERT_TRUE(handle);

    // Axes 0 and 2 are visible below. The last digit of a location from 100 on is the axis, or the
    // group if there are groups: 202 means axis 2, which is shown, and 101 means axis 1, which is
    // not. With groups {1, 2}, group 1 holds axes 1 and 2, and axis 2 is enough to have the table
    // at 401 drawn.
    const struct {
        const char *Name;
        int Location, IsShown;
        NCUIntArray Groups;
        bool IsDrawn;
    } cases[] = {
        {"around the graph", 5, 1, {}, true},
        {"at a shown axis", 100, 1, {}, true},
        {"beside it", 202, 1, {}, true},
        {"at a hidden axis", 101, 1, {}, false},
        {"no such place", 500, 1, {}, false},
        {"hidden itself", 100, 0, {}, false},
        {"at a group with a shown axis", 401, 1, {1, 2}, true},
        {"at a group of hidden axes", 101, 1, {1, 1, 1}, false},
    };
    for (const auto &test : cases) {
        chart.AxisGroupCounts = test.Groups;
        ASSERT_TRUE(chart.Reinitialize());
        // Set after Reinitialize, so that every case begins with axis 1 hidden, whatever the
        // rebuild leaves here.
        chart.VisibleAxes = {0, 2};
        TableAnnotation &table = chart.Tables[4];
        table.Shown = test.IsShown;
        table.Rows = table.Columns = 1;
        table.Location = test.Location;
        table.BackColor = Ink;
        table.CellTextSize = {20, 8};
        table.Rect = {100, 50, 200, 70};
        // Nothing but the table is drawn into this picture, so any ink is its background.
        const Pixels picture({400, 300}, [&](DeviceContext &dc) { QCdrawtable(handle, 4, dc.Handle()); });
        EXPECT_EQ(HasInk(picture, RECT{0, 0, 400, 300}), test.IsDrawn) << test.Name;
    }
    QCdestroy(handle);
    DestroyWindow(window);
}
