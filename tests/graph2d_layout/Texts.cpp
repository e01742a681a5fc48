// Whatever is set, every image has a graph, and its texts neither touch each other nor leave the picture.
#include "SampleChart.h"

namespace {

// Appends the index, so that labels differ: length 10 and point 399 give 14 characters. It goes by
// the counts of the chart, so it has to follow a SetData that changes them.
void NameLong(BaseGrph &chart, int length)
{
    for (int i = 0; i < chart.SubsetCount; ++i)
        chart.SubsetLabels.SetAtGrow(i, std::string(size_t(length), 'n') + ' ' + std::to_string(i));
    for (int i = 0; i < chart.PointCount; ++i)
        chart.PointLabels.SetAtGrow(i, std::string(size_t(length), 'p') + ' ' + std::to_string(i));
}

// Uses entries 0 and 3 of one array and 1 of the other, so that gaps between the axes in use occur
// too.
void ShowExtraAxes(BaseGrph &chart)
{
    for (ExtraAxisRec *axis : {&chart.ExtraAxes[0], &chart.ExtraAxes[3], &chart.ExtraTopAxes[1]}) {
        axis->Placement = 0;
        axis->Max = 5;
    }
}

// Apply is a plain function pointer, so its lambdas cannot capture anything. It runs on a chart
// from MakeChart, before Build; Name appears in the trace of a failure.
struct Setting {
    const char *Name;
    void (*Apply)(BaseGrph &);
};

// An entry added here is tested by KeepsTextsApartAndInside with both chart types at each size,
// and by ForgetsTheImageBefore with an SGraph.
const Setting settings[] = {
    {"plain", [](BaseGrph &) {}},
    {"long names", [](BaseGrph &c) { NameLong(c, 30); }},
    {"turned labels",
     [](BaseGrph &c) {
         NameLong(c, 15);
         c.DefaultPlotSet.PointLabelOrientation = 1;
     }},
    {"many points",
     [](BaseGrph &c) {
         // The data comes first, since NameLong labels as many points as the chart has by then.
         // The values reach 399e9.
         SetData(c, 2, 400, [](int, int point) { return point * 1e9; });
         NameLong(c, 10);
     }},
    {"large numbers",
     [](BaseGrph &c) {
         c.AutoExponent = 0;
         // The values reach 8 * 1.5e14 = 1.2e15.
         SetData(c, 2, 9, [](int, int point) { return point * 1.5e14; });
     }},
    {"small numbers",
     [](BaseGrph &c) {
         c.AutoExponent = 0;
         // Negative values down to 8 * -2e-7 = -1.6e-6, so a sign adds to the many decimals.
         SetData(c, 2, 9, [](int, int point) { return point * -2e-7; });
     }},
    {"six separated axes on both sides",
     [](BaseGrph &c) {
         StackAxes(c, 6, true);
         c.MultiAxisStyle = 1;
     }},
    {"three axes without gaps", [](BaseGrph &c) { StackAxes(c, 3, true); }},
    {"six axes side by side",
     [](BaseGrph &c) {
         StackAxes(c, 6, true);
         // One group holds all six axes; the counts of the groups add up to the number of axes, as
         // with {4, 2} below.
         c.AxisGroupCounts = {6};
         c.LegendLocation = 1;
     }},
    {"groups with titles and numbers left out",
     [](BaseGrph &c) {
         StackAxes(c, 6, true);
         c.AxisGroupCounts = {4, 2};
         // The right axes take these in reverse, so each axis has two different displays: 4 and 6
         // on axis 0, 1 and 3 on axis 1, and so on.
         constexpr int displays[] = {4, 1, 0, 2, 3, 6};
         for (size_t i = 0; i < 6; ++i)
             c.LeftAxis[i].Display = c.RightAxis[5 - i].Display = displays[i];
     }},
    {"legends in the bands",
     [](BaseGrph &c) {
         StackAxes(c, 3, false);
         c.LegendStyle = 3;
         c.MultiAxisStyle = 1;
     }},
    {"legends beside the bands",
     [](BaseGrph &c) {
         StackAxes(c, 3, false);
         c.LegendStyle = 5;
     }},
    {"legends beside the bands of a narrow graph",
     [](BaseGrph &c) {
         StackAxes(c, 3, false);
         c.LegendStyle = 5;
         c.GraphAspectRatio = 1.5f;
     }},
    {"numbers at the edge of a group",
     [](BaseGrph &c) {
         StackAxes(c, 3, false);
         c.AxisGroupCounts = {3};
         // Axis 0 keeps its default display, so the group mixes two kinds.
         c.LeftAxis[1].Display = c.LeftAxis[2].Display = 6;
     }},
    {"legend beside horizontal bars",
     [](BaseGrph &c) {
         NameLong(c, 8);
         c.LegendStyle = 5;
         // An SGraph gets just the labels and the legend style here.
         if (c.ObjectType == QCGRAPH)
             c.DefaultPlotSet.AxisMethod[0] = int(PlotMethod::HorzBar);
     }},
    {"turned names at the edge of the image",
     [](BaseGrph &c) {
         NameLong(c, 8);
         c.YAxisPositionsSwapped = c.DefaultPlotSet.PointLabelOrientation = 1;
         c.DefaultPlotSet.AxisMethod[0] = int(PlotMethod::Area);
     }},
    {"swapped axes, legend below",
     [](BaseGrph &c) {
         c.XAxisPositionsSwapped = c.YAxisPositionsSwapped = c.TopXAxis.ForceShown = 1;
         c.RightAxis[0].ForceShown = 1;
         c.LegendLocation = 1;
     }},
    {"turned numbers",
     [](BaseGrph &c) {
         c.MinorSpacingRule = c.RightAxis[0].ForceShown = c.TopXAxis.ForceShown = 1;
         c.DefaultPlotSet.PointLabelOrientation = 1;
     }},
    {"extra axes", ShowExtraAxes},
    {"turned numbers of extra axes",
     [](BaseGrph &c) {
         ShowExtraAxes(c);
         // ShowExtraAxes set these to 5, so this has to follow it; the larger range makes longer
         // numbers. ExtraAxes[3] keeps its 5.
         c.ExtraAxes[0].Max = c.ExtraTopAxes[1].Max = 5e6f;
         c.DefaultPlotSet.PointLabelOrientation = 1;
     }},
    {"sixty entries above",
     [](BaseGrph &c) { SetData(c, 60, 4, [](int subset, int point) { return subset * point; }); }},
    {"sixty entries at the right",
     [](BaseGrph &c) {
         // Sixty subsets mean sixty legend entries, while four points keep the data small.
         SetData(c, 60, 4, [](int subset, int point) { return subset * point; });
         c.LegendLocation = 3;
         c.LegendStyle = 1;
     }},
    {"texts of fixed size", [](BaseGrph &c) { c.FixedFontSize = 1; }},
    {"six axes in texts of fixed size",
     [](BaseGrph &c) {
         StackAxes(c, 6, true);
         c.FixedFontSize = c.MultiAxisStyle = 1;
     }},
    {"a fixed proportion",
     [](BaseGrph &c) {
         c.GraphAspectRatio = 0.6f;
         NameLong(c, 25);
     }},
    {"nothing above the graph",
     [](BaseGrph &c) {
         c.MainTitle.clear();
         c.Subtitle.clear();
         c.ShowLegend = 0;
     }},
    {"only axes above the graph",
     [](BaseGrph &c) {
         c.MainTitle.clear();
         c.Subtitle.clear();
         c.LegendLocation = 1;
         c.TopXAxis.ForceShown = 1;
         // The comparison gives 1 for a Graph and 0 for an SGraph.
         c.XAxisPositionsSwapped = c.ObjectType == QCGRAPH;
     }},
    {"a long title of the axis that has no subset in view",
     [](BaseGrph &c) {
         c.XAxis.Title = "Distance from the harbour";
         c.ExtraTitleLines[1].Add("Source: the office");
         if (c.ObjectType == QCSGRAPH) {
             c.LastSubsetsCount = 1;
             // Subsets count from 0, so this is the last of the three that MakeChart adds.
             c.DefaultPlotSet.RandomSubsetsToGraph = {2};
         }
     }},
    {"legend and table on one side",
     [](BaseGrph &c) {
         c.TablesShown = c.Tables[0].Shown = 1;
         c.Tables[0].Rows = c.Tables[0].Columns = 1;
         // Legend and table get the same location on purpose, so that they compete for the room.
         c.Tables[0].Location = c.LegendLocation = 2;
         c.Tables[0].CellTexts.Add("Measured");
     }},
    {"a title in the corner of the table",
     [](BaseGrph &c) {
         c.Subtitle = "on the left|";
         c.XAxis.Display = 4;
         // Becomes 1 for a Graph and 0 for an SGraph.
         c.DefaultStyleSet.GraphTableDisplay = c.ObjectType == QCGRAPH;
     }},
    {"number templates",
     [](BaseGrph &c) {
         SetData(c, 2, 9, [](int, int point) { return point * 1e5; });
         c.AutoExponent = 0;
         // The words around the number make even short numbers wide, on both axes.
         c.LeftAxis[0].NumberTemplate = c.XAxis.NumberTemplate = "about |,.00| litres";
     }},
};

} // namespace

// Builds a new chart for each combination of type, setting and size, so that no setting acts on
// the next.
TEST(Layout, KeepsTextsApartAndInside)
{
    // From images so small that many texts may fall below the legible height of FindCollisions to
    // very large ones, with flat and tall shapes between.
    constexpr Extent sizes[] = {{100, 100},  {150, 100},  {250, 400},  {640, 480},
                                {1600, 400}, {700, 1500}, {5000, 5000}};
    for (int type : {QCGRAPH, QCSGRAPH}) {
        for (const Setting &setting : settings) {
            for (const Extent &size : sizes) {
                SCOPED_TRACE(std::string(type == QCGRAPH ? "Graph, " : "SGraph, ") + setting.Name + ", " +
                             std::to_string(size.Width) + " x " + std::to_string(size.Height));
                const auto chart = MakeChart(type);
                setting.Apply(*chart);
                Build(*chart, size);
                // FindCollisions finds nothing in a chart without texts, so an image without a
                // layout would pass if this did not ask for at least one.
                EXPECT_GT(chart->HotSpotLists[TitlesAndNumbers].GetSize(), 0) << "no layout";
                // Comparing with an empty text makes a failure print every collision, with names
                // and places.
                EXPECT_EQ(FindCollisions(*chart), "");
            }
        }
    }
}

// Turned numbers at the ends of an axis move into the graph only where the next ones leave room.
TEST(Layout, ShowsTurnedNumbersAtTheEnds)
{
    for (int type : {QCGRAPH, QCSGRAPH}) {
        // Small steps in height change the room between the numbers bit by bit, so that the ends
        // are met both with and without room.
        for (int height = 250; height < 500; height += 10) {
            const auto chart = MakeChart(type);
            // Subset 0 stays at 10000 and subset 1 climbs to 10000 + 80000 * 7 / 7 = 90000, the
            // same range as the manual one below.
            SetData(*chart, 2, 8, [](int subset, int point) { return 10000 + 80000 * subset * point / 7.0; });
            chart->MinorSpacingRule = 1;
            chart->AutoExponent = 0;
            chart->LeftAxis[0].RangeMode = 3;
            chart->LeftAxis[0].ManualMin = 10000;
            chart->LeftAxis[0].ManualMax = 90000;
            Build(*chart, {400, height});
            const CHotSpotArray &texts = chart->HotSpotLists[TitlesAndNumbers];
            const auto numbers = std::count_if(texts.begin(), texts.end(), [](const HotSpot &spot) {
                return spot.type == HotSpotLeftNumber;
            });
            // Read after Build, as the test sets no step itself.
            const int step = int(chart->LeftAxis[0].ManualMajorStep);
            // The multiples of the step from 10000 to 90000: those up to 90000 less those up to
            // 9999. A step of 20000 gives 4 - 0 = 4 numbers, a step of 10000 gives 9.
            EXPECT_EQ(numbers, 90000 / step - 9999 / step) << height;
            EXPECT_EQ(FindCollisions(*chart), "") << height;
        }
    }
}

// A 0 above a 40 does not read as 400.
TEST(Layout, KeepsTurnedNumbersOfJoinedAxesApart)
{
    for (int axes : {2, 3}) {
        for (int height = 250; height < 500; height += 10) {
            const auto chart = MakeChart(QCGRAPH);
            StackAxes(*chart, axes, false);
            chart->MinorSpacingRule = 1;
            // The same range on every axis puts the 0 of one axis next to the 40 of its neighbour.
            for (AxisScale &scale : chart->LeftAxis) {
                scale.RangeMode = 3;
                scale.ManualMin = 0;
                scale.ManualMax = 40;
            }
            Build(*chart, {400, height});
            std::vector<HotSpot> numbers;
            for (const HotSpot &spot : chart->HotSpotLists[TitlesAndNumbers]) {
                if (spot.type == HotSpotLeftNumber)
                    numbers.push_back(spot);
            }
            // Sorted from top to bottom, whatever the order of the hot spots, so that neighbours
            // in the list are neighbours in the image.
            std::ranges::sort(numbers, {}, &HotSpot::top);
            // The numbers run along the axis, so half a letter's width must stay free between
            // them. An overlap gives a negative distance and fails as well.
            for (size_t i = 1; i < numbers.size(); ++i)
                EXPECT_GE(numbers[i].top - numbers[i - 1].bottom, chart->TextSize.Width / 2) << height;
        }
    }
}

// Hosts know where the graph lies in a chart without special wishes, and place things beside it.
TEST(Layout, LeavesTheRoomOfItsTexts)
{
    // The legend takes two rows by default, and so does the X axis with its title. Moving the
    // legend below therefore turns 2 and 2 into 0 and 4, and hiding the texts of the X axis leaves
    // 2 and 0.
    const struct {
        const char *Name;
        void (*Apply)(BaseGrph &);
        int TextsAbove, TextsBelow; // legend rows and X axis, in text heights
    } cases[] = {
        {"plain", [](BaseGrph &) {}, 2, 2},
        {"legend below", [](BaseGrph &c) { c.LegendLocation = 1; }, 0, 4},
        {"legend in one row", [](BaseGrph &c) { c.LegendStyle = 1; }, 1, 2},
        {"no legend", [](BaseGrph &c) { c.ShowLegend = 0; }, 0, 2},
        {"no texts below", [](BaseGrph &c) { c.XAxis.Display = 3; }, 2, 0},
    };
    for (const auto &c : cases) {
        for (const Extent &size : {Extent{640, 480}, Extent{1600, 1000}}) {
            SCOPED_TRACE(std::string(c.Name) + ", " + std::to_string(size.Width));
            const auto chart = MakeChart(QCGRAPH);
            c.Apply(*chart);
            Build(*chart, size);
            // The height comes first in a CharSize, so the order of these names matters.
            const auto [height, width] = chart->TextSize;
            const RECT &graph = chart->GraphRect;
            // Main title, subtitle and a gap. A height of 16 gives 24 + 16 + 4 = 44; with two
            // legend rows and the sixth below, the graph of the plain chart starts at 44 + 32 + 2
            // = 78.
            const int titles = int(height * 1.5) + height + height / 4;
            // Depends on the location alone, so the sixth is also expected where the legend is
            // switched off but its location is still 0.
            const int aboveLegend = chart->LegendLocation == 0 ? height / 6 : 0, margin = width * 3 / 4;
            EXPECT_EQ(graph.top, titles + c.TextsAbove * height + aboveLegend);
            // A tenth of a text's height is allowed for rounding. In an image 480 high with texts
            // of 16 this means 480 - 32 - 8 = 440, give or take 1.
            EXPECT_NEAR(graph.bottom, size.Height - c.TextsBelow * height - height / 2, height / 10);
            // One text height for the turned axis title, then the numbers. Their width is taken
            // from the chart, since it depends on the font.
            EXPECT_EQ(graph.left, height + chart->LeftLabelWidths[0] + margin);
            EXPECT_EQ(graph.right, size.Width - chart->ShadowDepth.Width - margin);
        }
    }
}

// The same chart at the same size always looks the same, whatever it showed before.
TEST(Layout, ForgetsTheImageBefore)
{
    // Joins names and upper left corners in the order of the hot spots, so a changed order or
    // number of texts shows up too.
    const auto places = [](BaseGrph &chart) {
        std::string found;
        for (const PlacedText &text : TextsOf(chart))
            found +=
                text.Name + ' ' + std::to_string(text.Area.left) + ' ' + std::to_string(text.Area.top) + '\n';
        return found;
    };
    for (const Setting &setting : settings) {
        SCOPED_TRACE(setting.Name);
        // One chart goes straight to the setting; the other first shows six axes in an image of
        // another shape.
        const auto fresh = MakeChart(QCSGRAPH), used = MakeChart(QCSGRAPH);
        StackAxes(*used, 6, true);
        Build(*used, {200, 900});
        // Undoes what StackAxes changed and repeats the default data of MakeChart. Any difference
        // left in the settings would show as a difference of the images.
        used->AxisSubsetCounts.RemoveAll();
        used->RightAxisSubsetCounts = {};
        SetData(*used, 3, 12, [](int subset, int point) { return 20.0 * subset + 7.0 * point + 3; });
        // Plain pointers, because an initializer list would have to copy the unique_ptrs, which
        // cannot be copied.
        for (const auto &chart : {fresh.get(), used.get()}) {
            setting.Apply(*chart);
            Build(*chart, {640, 480});
        }
        EXPECT_EQ(places(*used), places(*fresh));
    }
}

// Texts of a fixed size become smaller beside a wide table, as the table does, but not more than they must.
TEST(Layout, StaysLegibleBesideWideTables)
{
    constexpr int legible = 5;
    const auto chart = MakeChart(QCGRAPH);
    chart->FixedFontSize = chart->TablesShown = 1;
    TableAnnotation &table = chart->Tables[0];
    table.Shown = table.Rows = 1;
    // Two columns at location 2; the shared number has no meaning beyond this.
    table.Columns = table.Location = 2;
    for (int column = 0; column < 2; ++column)
        table.CellTexts.Add("Measured by the office");
    Build(*chart, {400, 300});
    // Both limits are needed: text that stays large could leave no graph, and a wide graph could
    // come from text too small to read.
    EXPECT_GE(chart->TextSize.Height, legible);
    EXPECT_GE(chart->GraphRect.right - chart->GraphRect.left, 100);
}

// The highest number stands half above the graph.
TEST(Layout, KeepsNumbersClearOfTablesAbove)
{
    // Values of the table's location, one for each side on which the Y axis can stand.
    constexpr int left = 1, right = 7;
    for (int border : {ShadowBorder, LineBorder, InsetBorder}) {
        for (int location : {left, right}) {
            SCOPED_TRACE("border " + std::to_string(border) + ", location " + std::to_string(location));
            const auto chart = MakeChart(QCGRAPH);
            SetData(*chart, 1, 2, [](int, int point) { return 75 + 100 * point; }); // from 70 to 180
            // Moves the numbers to the side of the table, so that they stand below it in both
            // cases.
            chart->YAxisPositionsSwapped = location == right;
            TableAnnotation &table = chart->Tables[0];
            table.Shown = table.Rows = table.Columns = 1;
            table.Location = location;
            table.BorderStyle = border;
            table.CellTexts.Add("Measured by the office");
            Build(*chart, {600, 400});
            // Starts at the image's height. If there are no numbers, it stays there and the first
            // check below fails.
            int highest = 400;
            for (const HotSpot &spot : chart->HotSpotLists[TitlesAndNumbers]) {
                if (spot.type == HotSpotLeftNumber || spot.type == HotSpotRightNumber)
                    highest = std::min(highest, spot.top);
            }
            // Makes sure that the highest number does rise above the graph; otherwise the next
            // check would prove little.
            EXPECT_LT(highest, chart->GraphRect.top);
            // The table's shadow counts as part of the table.
            EXPECT_GE(highest, table.Rect.bottom + table.ShadowDepth.Height);
        }
    }
}

// Checks the order from top to bottom: frame of the first axis, its table, data table. The table
// may touch the data table but not the frame.
TEST(Layout, PutsTablesOfAnAxisAboveTheDataTable)
{
    constexpr int aroundBand = 200, atItsBottom = 4, graphAndTable = 2;
    const auto chart = MakeChart(QCGRAPH);
    chart->DefaultStyleSet.GraphTableDisplay = graphAndTable;
    TableAnnotation &table = chart->Tables[0];
    table.Shown = table.Columns = 1;
    table.Rows = 2;
    table.Location = aroundBand;
    table.Type = atItsBottom;
    Build(*chart, {600, 400});
    EXPECT_GT(table.Rect.top, chart->AxisFrameRect[0].bottom);
    EXPECT_LE(table.Rect.bottom, chart->DataTableRect.top);
}

TEST(Layout, LeavesHeightOverLabelsOfSeveralRows)
{
    const auto chart = MakeChart(QCGRAPH);
    SetData(*chart, 3, 8, [](int subset, int point) { return 10 + 3 * subset + point; });
    for (int point = 0; point < 8; ++point)
        chart->PointLabels.SetAtGrow(point, point == 3 ? "in|rows" : "Gross profit");
    // Several rows of labels, together with the enlarged numbers and titles below, ask for much of
    // an image only 250 high.
    chart->MultiLinePointLabels = 3;
    chart->GridNumberScale = chart->AxisTitleSizeFactor = 1.3f;
    Build(*chart, {900, 250});
    // The graph keeps at least 250 / 6 = 41 pixels of height.
    EXPECT_GE(chart->GraphRect.bottom - chart->GraphRect.top, 250 / 6);
}

// A low band, as a zoom may leave it, does not make the titles of all others small.
TEST(Layout, LeavesOutTitlesThatNobodyCanRead)
{
    constexpr int legible = 8;
    const auto chart = MakeChart(QCGRAPH);
    StackAxes(*chart, 4, false);
    // The shares add up to 1. Axis 2 gets a twentieth, at most 22 of the 440 pixels.
    chart->AxisProportions = {0.4f, 0.4f, 0.05f, 0.15f};
    Build(*chart, {640, 440});
    std::vector<int> titled;
    for (const HotSpot &spot : chart->HotSpotLists[TitlesAndNumbers]) {
        if (spot.type != HotSpotYTitle)
            continue;
        titled.push_back(spot.id1);
        // Axis titles are turned, so their letter height is the width of the area.
        EXPECT_GE(spot.right - spot.left, legible);
    }
    // Axis 2 has lost its title, but axis 3 with its 15 percent keeps one. Order and duplicates
    // count as well.
    EXPECT_EQ(titled, (std::vector<int>{0, 1, 3}));
}

// The title of axis 0 grows letter by letter while axis 1 keeps its own, which shows whether one
// long title makes the other small.
TEST(Layout, CutsLongAxisTitlesInPlaceOfMakingAllSmall)
{
    constexpr int legible = 8;
    const auto chart = MakeChart(QCGRAPH);
    StackAxes(*chart, 2, false);
    for (size_t length = 5; length <= 100; ++length) {
        chart->LeftAxis[0].Title = std::string(length, 'n');
        Build(*chart, {500, 300});
        const int full = chart->AxisTitleSize().Height;
        int titles = 0;
        for (const HotSpot &spot : chart->HotSpotLists[TitlesAndNumbers]) {
            if (spot.type != HotSpotYTitle)
                continue;
            ++titles;
            const RECT &band = chart->AxisRects[size_t(spot.id1)];
            // A turned title runs along the band, so its length is the height of the area.
            EXPECT_LE(spot.bottom - spot.top, band.bottom - band.top) << length;
            // The long title may shrink down to the legible size; the other must keep three
            // quarters of the full height.
            EXPECT_GE(spot.right - spot.left, spot.id1 == 0 ? legible : full * 3 / 4) << length;
        }
        // The checks in the loop pass when there is no title at all, so both are counted.
        EXPECT_EQ(titles, 2) << length;
    }
}

// The texts stand beyond the ticks of lines that look like those of the grid.
TEST(Layout, LeavesRoomForTextsAtTheEndsOfLines)
{
    constexpr uint32_t gridLine = 8;
    const std::string text = "|RTarget 22";
    for (int percent : {75, 150}) {
        // No type, the type of grid lines, and the same with 1000 added.
        for (uint32_t type : {0u, gridLine, gridLine + 1000}) {
            const auto chart = MakeChart(QCGRAPH);
            ValueAnnotations &lines = chart->HorzLineAnnotations;
            lines.Shown = 1;
            lines.Values.Add(22);
            lines.Types.Add(type);
            lines.Texts.Add(text);
            // The sample is the text without its two leading characters, the same part that is
            // measured below.
            chart->MarginSample3 = text.substr(2);
            chart->LineAnnotationTextSize = percent;
            Build(*chart, {500, 300});
            // Annotation texts have a size of their own, here below or above that of the chart's
            // other texts.
            const CharSize size = {Scaled(chart->TextSize.Height, float(percent) / 100),
                                   Scaled(chart->TextSize.Width, float(percent) / 100)};
            const int width = chart->MeasureTextWidth({size, chart->WorkingStyle.LabelFont, text.substr(2)});
            // Type 0 asks for half a letter of the annotation; the other two ask for a tick of one
            // letter of the chart's normal size plus the shadow.
            const int tick = type ? chart->TextSize.Width + chart->ShadowDepth.Width : size.Width / 2;
            // From the graph to the right edge of the image: shadow, tick, half a letter as a gap,
            // then the text.
            EXPECT_GE(500 - chart->GraphRect.right, chart->ShadowDepth.Width + tick + size.Width / 2 + width)
                << percent << " %, type " << type;
        }
    }
}
