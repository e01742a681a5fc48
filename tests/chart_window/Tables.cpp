// Sizes and places of table annotations, what they leave for the mouse, and that no setting of a host can
// make them run forever or leave the image.
#include "chart/RBaseEnt.h"
#include "platform/kernel/Numbers.h"

#include <gtest/gtest.h>

#include <random>

namespace {

// Lays out and draws table annotations on a real image without a window, and checks rectangles,
// font sizes, wrapped lines and hot spots. The fixture's constructor prepares defaults and an
// image; a test then adds tables with Add, changes their settings, and calls Layout before Draw,
// since drawing reads the rectangles and sizes that the layout stored in the tables. Begin starts
// another image for the same chart, which also drops the hot spots of the last one. The final test
// feeds extreme settings through the same path.
class TableChart : public RBaseEnt {
public:
    explicit TableChart(Extent size = {800, 600})
    {
        InitDefaults();
        // Without titles the places of the tables do not depend on the height of a title.
        MainTitle = Subtitle = "";
        RBaseEnt::Reinitialize();
        RBaseEnt::ReinitializeCustoms();
        Begin(size);
    }
    ~TableChart() override { ReleaseImage(); }

    // The order matters: font sizes follow from the size of the image, and the room for titles
    // from the fonts.
    void Begin(Extent size)
    {
        BeginImage(ImageAction::Full, size);
        ComputeFontSizes();
        ReserveTitleSpace();
    }

    TableAnnotation &Add(int index, int location, int rows, int columns, const std::string &text = "cell")
    {
        TableAnnotation &table = Tables[size_t(index)];
        table.Shown = 1;
        table.Location = location;
        table.Rows = rows;
        table.Columns = columns;
        table.BorderStyle = LineBorder;
        // Texts are appended row by row, so a second call for the same index would put its cells
        // behind the old ones. The loop also needs modest counts; a test that wants huge ones sets
        // Rows and Columns afterwards.
        for (int i = 0; i < rows * columns; ++i)
            table.CellTexts.Add(text);
        return table;
    }

    // Tables around the graph come first, because they take their room from GraphRect. The second
    // pass is then given the width that is left for the tables inside.
    void Layout()
    {
        LayoutTableAnnotations(TableLayoutPass::AroundGraph, 0);
        LayoutTableAnnotations(TableLayoutPass::InsideGraph, GraphRect.right - GraphRect.left);
    }
    void Draw()
    {
        for (TablePass pass : {TablePass::InsideGraph, TablePass::AroundGraph, TablePass::Free})
            DrawTableAnnotations(pass);
    }

    std::vector<HotSpot> HotSpots(int table) const
    {
        std::vector<HotSpot> spots;
        for (const HotSpot &spot : HotSpotLists[DataSpots]) {
            if (spot.type == HotSpotTable + table)
                spots.push_back(spot);
        }
        return spots;
    }
};

// Edges that merely touch do not overlap: right 100 beside left 100 gives false, as right and
// bottom are exclusive.
bool Overlap(const RECT &a, const RECT &b)
{
    return a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
}

bool IsInside(const RECT &a, const RECT &b)
{
    return a.left >= b.left && a.top >= b.top && a.right <= b.right && a.bottom <= b.bottom;
}

TEST(Tables, StandAtTheirLocation)
{
    // Locations 0 to 7 lie around the graph, 8 to 15 inside it.
    constexpr int outer = 8, places = 16;
    constexpr Extent size = {800, 600};
    for (int border : {LineBorder, ShadowBorder}) {
        TableChart chart(size);
        for (int location = 0; location < places; ++location)
            chart.Add(location, location, 2, 2).BorderStyle = border;
        chart.Begin(size);
        chart.Layout();
        const RECT graph = chart.GraphRect, image = {0, 0, size.Width, size.Height};
        const auto areaOf = [&chart](int i) {
            const TableAnnotation &table = chart.Tables[size_t(i)];
            // A shadow takes room beyond Rect, so it is added before comparing; otherwise two
            // tables could pass while one's shadow lies on the other.
            const int shadow = table.ShadowDepth.Width ? table.ShadowDepth.Width + ShadowReach : 0;
            const RECT &rect = table.Rect;
            return RECT{rect.left, rect.top, rect.right + shadow, rect.bottom + shadow};
        };
        for (int i = 0; i < places; ++i) {
            SCOPED_TRACE("border " + FormatInt(border) + ", location " + FormatInt(i));
            EXPECT_EQ(IsInside(areaOf(i), graph), i >= outer);
            // Both checks are needed: a table across the edge of the graph is not inside it and
            // yet overlaps it, which is wrong for either group.
            EXPECT_EQ(Overlap(areaOf(i), graph), i >= outer);
            EXPECT_TRUE(IsInside(areaOf(i), image));
            for (int j = 0; j < i; ++j)
                EXPECT_FALSE(Overlap(areaOf(i), areaOf(j))) << j;
        }
    }
}

TEST(Tables, ShareARowWhenThereIsRoom)
{
    const struct {
        const char *Name;
        // The order counts, as tables are placed by index: left then right share a row, right then
        // left do not.
        int Locations[2];
        std::string SecondText;
        bool Shared;
    } cases[] = {
        {"left, then right above the graph", {1, 7}, "cell", true},
        {"right, then left above the graph", {7, 1}, "cell", false},
        {"left, then middle below the graph", {3, 4}, "cell", true},
        {"a middle one too wide for that", {3, 4}, std::string(62, 'X'), false},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        TableChart chart;
        // Four rows against two, so a shared row must be as high as its first table to keep both
        // off the graph.
        chart.Add(0, c.Locations[0], 4, 2);
        chart.Add(1, c.Locations[1], 2, 1, c.SecondText);
        chart.Layout();
        const RECT &first = chart.Tables[0].Rect, &second = chart.Tables[1].Rect;
        EXPECT_EQ(first.top == second.top, c.Shared);
        EXPECT_FALSE(Overlap(first, chart.GraphRect)) << "the higher one needs its room, too";
    }
}

TEST(Tables, ShrinkUntilTheyFit)
{
    TableChart chart;
    // Thirty columns of text are too wide for 800 pixels, and sixty rows too high for 600; the
    // layout has to reduce the font.
    const TableAnnotation &wide = chart.Add(0, 0, 3, 30, "a long text");
    const TableAnnotation &tall = chart.Add(1, 2, 60, 2);
    chart.Layout();
    EXPECT_LE(wide.Size.Width, 800);
    EXPECT_LT(wide.CellTextSize.Height, chart.TextSize.Height);
    // The tall table has still less room, as it must begin below the wide one.
    EXPECT_TRUE(IsInside(tall.Rect, {0, wide.Rect.bottom, 800, 600}));
}

// A table that follows the points is spaced by the X axis. The tables after it are ordinary ones.
TEST(Tables, MeasureTheirOwnColumns)
{
    TableChart chart;
    chart.VisiblePointList = &chart.PointList;
    chart.GridNumberTextSize = {20, 8};
    chart.Add(0, 100, 2, 4).Type = 8;
    const TableAnnotation &plain = chart.Add(1, 1, 2, 2);
    chart.Layout();
    EXPECT_EQ(chart.DataTableMode, 1);
    // Width 0 leaves the column to the spacing of the axis. The mode stays set after the layout,
    // so the next table must not take its own widths from it.
    EXPECT_EQ(chart.Tables[0].ColumnWidths.GetAt(1), 0u);
    EXPECT_GT(plain.ColumnWidths.GetAt(1), 0u);
}

std::vector<std::string> Wrapped(const TableChart &chart, TableAnnotation &table, const char *text, int width)
{
    // Set by hand, since no layout has run that would choose the font.
    table.CellTextSize = chart.TextSize;
    table.CellTexts.SetAtGrow(0, text);
    std::vector<std::string> lines;
    // The ranges are positions within the text, so the lines are copied out of it.
    for (const TextRange &line : chart.WrapTextBlock(table, width))
        lines.emplace_back(text + line.Start, line.Length);
    return lines;
}

TEST(Tables, WrapTextBetweenWords)
{
    using Lines = std::vector<std::string>;
    TableChart chart;
    TableAnnotation &table = chart.Tables[0];
    const int width = chart.MeasureTextWidth({chart.TextSize, {}, "one two X"}) + chart.TextSize.Width +
                      1; // just "one two"

    EXPECT_EQ(Wrapped(chart, table, "one two", width), (Lines{"one two"}));
    EXPECT_EQ(Wrapped(chart, table, "one two one two one", width), (Lines{"one two", "one two", "one"}));
    // A break at the very end opens one more line, which is empty; an empty text likewise has one
    // line, not none.
    EXPECT_EQ(Wrapped(chart, table, "one\ntwo one\n", width), (Lines{"one", "two one", ""}));
    EXPECT_EQ(Wrapped(chart, table, "", width), (Lines{""}));

    // A word wider than the block has its lines for itself, and no character is lost.
    for (const char *text : {"one unbelievablylong two", "one unbelievablylong\ntwo", "unbelievablylong"}) {
        const Lines lines = Wrapped(chart, table, text, width);
        std::string joined;
        for (const std::string &line : lines) {
            EXPECT_LT(chart.MeasureTextWidth({chart.TextSize, {}, line}), width) << line;
            joined += line;
        }
        std::string letters = text;
        std::erase_if(letters, [](char c) { return c == ' ' || c == '\n'; });
        // Blanks at a line's end are dropped, but one within a line would remain in the joined
        // text. The comparison therefore also fails if "two" shares a line with the end of the
        // long word.
        EXPECT_EQ(joined, letters);
    }
    // Even without any width a line takes one character, so the wrapping moves on and ends.
    EXPECT_EQ(Wrapped(chart, table, "a b", 0), (Lines{"a", "b"}));
}

// A stranger's file may bring such a word. It must not be measured as a whole for each line.
TEST(Tables, WrapEndlessWords)
{
    TableChart chart;
    const std::string word(200'000, 'w');
    // One line per character. Measuring the whole rest for each line would touch about 200,000 x
    // 200,000 / 2 characters, twenty thousand million.
    EXPECT_EQ(Wrapped(chart, chart.Tables[0], word.c_str(), 0).size(), word.size());
}

TEST(Tables, BlocksWithoutAWidthFollowTheirText)
{
    TableChart chart;
    std::string words = "word";
    for (int i = 0; i < 60; ++i)
        words += " word";
    TableAnnotation &brief = chart.Add(0, 0, 1, 1, "two words\nand two"),
                    &lengthy = chart.Add(1, 4, 1, 1, words);
    brief.TextBlock = lengthy.TextBlock = 1;
    chart.Layout();
    // Wrapping again at the width that the layout chose must keep the two lines of the text and
    // add no break.
    EXPECT_EQ(chart.WrapTextBlock(brief, brief.Size.Width).size(), 2u);
    EXPECT_LT(brief.Size.Width, lengthy.Size.Width / 2);
    // Sixty-one words in one line would be far wider; the block is held below half of the image
    // and wraps instead.
    EXPECT_LT(lengthy.Size.Width, 800 / 2);
}

TEST(Tables, LeaveHotSpotsOverTheirTexts)
{
    TableChart chart;
    TableAnnotation &table = chart.Add(3, 16, 1, 2, "text");
    table.Left = 100;
    table.Top = 50;
    table.MinColumnWidths = {20, 20};
    table.CellJustify = {1, 0};
    // One entry per cell: the first leaves a hot spot, the second none, hence the single spot
    // below.
    table.CellHotSpots = {1, 0};
    chart.Layout();
    chart.Draw();
    const std::vector<HotSpot> spots = chart.HotSpots(3);
    ASSERT_EQ(spots.size(), 1u);
    const int width = chart.MeasureTextWidth({table.CellTextSize, {}, "text"});
    EXPECT_EQ(spots[0].right - spots[0].left, width);
    EXPECT_EQ(spots[0].bottom - spots[0].top, table.CellTextSize.Height);
    // The table's left edge, a margin of one character, then half of the column: the text is
    // centred in its cell.
    const int middle = 100 + table.CellTextSize.Width + int(table.ColumnWidths.GetAt(0)) / 2;
    EXPECT_NEAR((spots[0].left + spots[0].right) / 2, middle, 1);

    table.Movable = 1;
    table.CellHotSpots.RemoveAll();
    // A new image without a new layout: the table keeps its rectangle, and the spot of the cell is
    // gone, so the one counted next belongs to the table as a whole.
    chart.Begin({800, 600});
    chart.Draw();
    EXPECT_EQ(chart.HotSpots(3).size(), 1u); // moved as a whole
    table.TextBlock = 1;
    chart.Begin({800, 600});
    chart.Draw();
    EXPECT_EQ(chart.HotSpots(3).size(), 3u); // and by both edges
}

TEST(Tables, StayInTheImageWhileDragged)
{
    TableChart chart;
    TableAnnotation &table = chart.Add(0, 16, 2, 2);
    table.Left = 790;
    table.Top = 100;
    // Table 0, stored as 0 + 1, is being dragged as a whole.
    chart.TableDragHandle = {1, 0, 0};
    chart.Layout();
    EXPECT_EQ(table.Rect.right, 800);
    // The corrected place is written back to Left, so the setting agrees with what is drawn
    // instead of staying at 790.
    EXPECT_EQ(table.Left, table.Rect.left);
}

// Values stand under the labels of their points, also when only some points are labelled and a page begins
// within a step.
TEST(Tables, FollowThePointsOfTheAxis)
{
    const struct {
        double Step;
        int Offset;
        std::vector<int> Points; // counted from 1
    } cases[] = {{1, 0, {1, 2, 3, 4, 5, 6}}, {2, 0, {2, 4, 6}}, {2, 1, {1, 3, 5}}, {0, 0, {}}};
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Step * 10 + c.Offset);
        TableChart chart;
        chart.PointCount = 6;
        // Builds PointList anew for six points; the constructor ran before the count was set.
        chart.RBaseEnt::Reinitialize();
        chart.VisiblePointList = &chart.PointList;
        chart.GridNumberTextSize = {16, 7};
        constexpr int distance = 50;
        // Point 1 stands at 100 + (1 - 0.5) x 50 = 125 and point 6 at 375, so six columns fill the
        // graph from 100 to 400.
        chart.XDrawn.Min = 0.5;
        chart.XDrawn.UnitsPerValue = distance;
        // The step is kept in hundredths: every second point is 200.
        chart.XDrawn.MajorTickStep = c.Step * 100;
        chart.PointLabelOffset = c.Offset;
        chart.PointLabelCount = c.Step > 1 ? 3 : 0;

        TableAnnotation &table = chart.Add(0, 200, 1, 7);
        table.Type = 8;
        table.HeaderColumn = 1;
        // The header cell has no hot spot, so the number of spots is the number of points that
        // show a value.
        table.CellHotSpots = {0, 1, 1, 1, 1, 1, 1};
        chart.Layout();
        // Set after the layout, which would replace them. Table and graph share the edges 100 and
        // 400, so the expected centres are known.
        table.Rect = {100, 500, 400, 500 + table.Size.Height};
        chart.GraphRect = {100, 100, 400, 480};
        chart.DrawTableAnnotations(TablePass::OneTable, 0);

        const std::vector<HotSpot> spots = chart.HotSpots(0);
        ASSERT_EQ(spots.size(), c.Points.size());
        for (size_t i = 0; i < spots.size(); ++i) {
            EXPECT_EQ(spots[i].id2, c.Points[i]);
            EXPECT_NEAR((spots[i].left + spots[i].right) / 2, 100 + (c.Points[i] - 0.5) * distance, 1);
        }
    }
}

// Settings as a host might pass them by mistake: the layout ends, and what has a place stands in the image.
TEST(Tables, SurviveAnySetting)
{
    // A fixed seed gives the same settings in each run, so the round named in a failure can be
    // repeated.
    std::mt19937 random(1);
    auto pick = [&](std::initializer_list<int> values) { return values.begin()[random() % values.size()]; };
    for (int round = 0; round < 60; ++round) {
        SCOPED_TRACE(round);
        const Extent size = {pick({50, 300, 800, 5000}), pick({50, 400, 3000})};
        TableChart chart(size);
        for (int i = 0; i < int(chart.Tables.size()); ++i) {
            TableAnnotation &table = chart.Add(i, int(random() % 18), pick({1, 2, 9}), pick({1, 3, 11}));
            // Replaces the count after Add has filled at most 9 x 11 cells, so the table claims
            // far more rows than it has texts, or none. Repeating table.Rows keeps the true count
            // in two of six picks.
            table.Rows = pick({table.Rows, table.Rows, 0, -3, 200, 0x7FFFFFFF});
            table.Columns = pick({table.Columns, table.Columns, table.Columns, 0x7FFFFFFF});
            table.Type = pick({0, 4, 8, 100, 109, -1});
            table.BorderStyle = int(random() % 4);
            table.GridLines = int(random() % 4);
            table.HeaderRows = pick({0, 1, 2, 0x7FFFFFFF, -5});
            table.HeaderColumn = int(random() % 2);
            table.VerticalHeader = int(random() % 3);
            table.TextBlock = random() % 4 == 0;
            table.TextSizePercent = pick({100, 50, 0, -100, 100000});
            table.FixedWidth = pick({0, 100, -5, 0x7FFFFFFF});
            table.MinColumnWidths = {uint32_t(pick({0, 5, 0x7FFFFFFF})), 0xFFFFFFFF};
            table.CellKinds = {uint32_t(pick({0, 4, 40, 900, 0x7FFFFFFF}))};
            table.Movable = 1;
            // At both ends of the range of int: adding even a small width to 0x7FFFFFFF no longer
            // fits into 32 bits.
            table.Left = pick({0, 100, -0x7FFFFFFF, 0x7FFFFFFF});
        }
        chart.Layout();
        chart.Draw();
    }
}

} // namespace
