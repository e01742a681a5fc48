// While a window is resized its chart changes little by little: more room never gives less.
#include "SampleChart.h"
#include "chart/text/TextHeight.h"

namespace {

// Holds a plain function pointer, so the lambdas in the tables cannot capture anything and must
// work on the chart alone.
struct Case {
    const char *Name;
    void (*Apply)(BaseGrph &);
};

// Goes by the chart's present number of points, so data have to be set before the names.
void NamePoints(BaseGrph &chart, const std::string &name)
{
    for (int i = 0; i < chart.PointCount; ++i)
        chart.PointLabels.SetAtGrow(i, name);
}

const Case cases[] = {
    {"names that turn", [](BaseGrph &c) { NamePoints(c, "Heat exchangers"); }},
    {"turned names in large texts",
     [](BaseGrph &c) {
         NamePoints(c, "Heat exchangers and spare parts");
         c.DefaultPlotSet.PointLabelOrientation = 1;
         c.DefaultStyleSet.FontSizeSetting = 0;
         c.TextScale = 1.5f;
     }},
    {"data table",
     [](BaseGrph &c) {
         NamePoints(c, "Control units");
         c.DefaultStyleSet.GraphTableDisplay = 2;
         c.DefaultStyleSet.FontSizeSetting = 0;
     }},
    {"fixed texts between lines",
     [](BaseGrph &c) {
         c.FixedFontSize = 1;
         for (NCLabelArray &lines : c.ExtraTitleLines)
             for (const char *line : {"Source", "checked", "printed"})
                 lines.Add(line);
     }},
    {"tables in three bands",
     [](BaseGrph &c) {
         StackAxes(c, 3, false);
         c.MultiAxisStyle = 1;
         for (size_t band = 0; band < 3; ++band) {
             TableAnnotation &table = c.Tables[band];
             table.Shown = table.Columns = 1;
             table.Rows = 6;
             // Puts one table of six rows into the band of each axis, which takes height from all
             // three.
             table.Location = 100 + int(band);
         }
     }},
    {"three axes",
     [](BaseGrph &c) {
         StackAxes(c, 3, true);
         c.MultiAxisStyle = 1;
     }},
};

struct Look {
    int Text, Height, Width;
};

// Returns copies of the sizes, which stay valid when the same chart is built again for the next
// size.
Look LookOf(BaseGrph &chart, Extent size)
{
    Build(chart, size);
    const RECT &graph = chart.GraphRect;
    return {chart.TextSize.Height, graph.bottom - graph.top, graph.right - graph.left};
}

} // namespace

// One chart is built 401 times for each series, a unit larger every time, and compared with the
// size before. Two chart types, six cases, two directions and three fixed sides make 72 series.
// One side stays fixed so that a loss can be traced to the other.
TEST(Resizing, NeverGivesLessForMoreRoom)
{
    constexpr int narrow = 220, wide = 620, other[] = {220, 330, 640};
    for (int type : {QCGRAPH, QCSGRAPH}) {
        for (const Case &c : cases) {
            for (bool wider : {false, true}) {
                for (int fixed : other) {
                    const auto chart = MakeChart(type);
                    c.Apply(*chart);
                    // Zeros let the first size pass, as it has nothing to be compared with.
                    Look before = {};
                    for (int length = narrow; length <= wide; ++length) {
                        const Extent size = wider ? Extent{length, fixed} : Extent{fixed, length};
                        SCOPED_TRACE(testing::Message() << c.Name << ", type " << type << ", " << size.Width
                                                        << " x " << size.Height);
                        const Look now = LookOf(*chart, size);
                        // Written in whole numbers: a text of 20 may fall to 18 in one step, but
                        // not lower. ASSERT ends the test at the first failure, so that the many
                        // following sizes are not reported as well.
                        ASSERT_GE(10 * now.Text, 9 * before.Text); // a table may take its room
                        // The graph may jump, for example when names turn or a row is added, but
                        // not to less than half of what it had a unit before.
                        ASSERT_GE(2 * now.Height, before.Height);
                        ASSERT_GE(2 * now.Width, before.Width);
                        // The comparison with the size before would allow a slow decline, so the
                        // graph must also keep a sixth of the image: 55 units of 330.
                        ASSERT_GE(6 * now.Height, size.Height);
                        for (int position = 0; position < chart->VisibleAxes.GetSize(); ++position)
                            ASSERT_GE(chart->LeftDrawn[size_t(position)].Length, 10);
                        before = now;
                    }
                }
            }
        }
    }
}

TEST(Resizing, LongNamesOfFewPointsLeaveTheGraphItsHeight)
{
    constexpr Extent size = {520, 360};
    for (int display : {0, 2}) {
        const auto chart = MakeChart(QCGRAPH, 1, 6);
        chart->DefaultStyleSet.GraphTableDisplay = display;
        // Taken before a name is changed and used as the measure for all lengths, so that small
        // losses cannot add up unseen.
        const Look first = LookOf(*chart, size);
        for (size_t letters = 1; letters < 60; ++letters) {
            SCOPED_TRACE(testing::Message() << letters << " letters, display " << display);
            // Just one of the six names grows, up to 59 letters. It must neither shrink the other
            // texts nor cost the graph more than a tenth of its height, with or without the table.
            chart->PointLabels.SetAtGrow(2, std::string(letters, 'n'));
            const Look now = LookOf(*chart, size);
            ASSERT_EQ(now.Text, first.Text);
            ASSERT_GE(10 * now.Height, 9 * first.Height);
            ASSERT_EQ(FindCollisions(*chart), "");
        }
    }
}

// Other texts and the graph become smaller before names are cut or too small to be read.
TEST(PointLabels, LongNamesStayWholeAndReadable)
{
    const std::vector<std::string> offices = {"North", "South", "East", "West", "Centre", "Islands"};
    const std::vector<std::string> mixed = {"Norway", "Spain",  "Austria, South Tyrol and Liechtenstein",
                                            "France", "Poland", "Malta"};
    for (const auto &[prefix, names] :
         {std::pair{"Regional office for statistics, ", offices}, std::pair{"", mixed}}) {
        const auto chart = MakeChart(QCGRAPH, 1, 12);
        // The six names are used twice over the twelve points. In the mixed list a single long
        // name recurs among short ones.
        for (int i = 0; i < chart->PointCount; ++i)
            chart->PointLabels.SetAtGrow(i, prefix + names[size_t(i) % names.size()]);
        for (int width = 400; width <= 900; width += 9) {
            SCOPED_TRACE(testing::Message() << prefix << names[0] << ", width " << width);
            const Look look = LookOf(*chart, {width, 400});
            // The sum is 0 when the two values cancel each other out, which is the sign here that
            // the names have all the room they need and are not cut.
            EXPECT_EQ(chart->PointNameBand + chart->LongestPointName, 0);
            // Names may be smaller than the other texts, down to six tenths of them, but not below
            // 7: a text of 15 allows 9, and one of 10 allows 7 instead of 6.
            EXPECT_GE(chart->PointLabelTextSize.Height, std::max(6 * look.Text / 10, 7));
            // The graph must keep 140 of the 400 units, so the names cannot gain their size at its
            // expense alone.
            EXPECT_GE(look.Height, 0.35 * 400);
            EXPECT_EQ(FindCollisions(*chart), "");
        }
    }
}

// Turned ones would take half of it.
TEST(PointLabels, StayLevelAboveSmallerTextsOrCut)
{
    const struct {
        const char *Name;
        int Subsets, Points, FontSize;
        Extent Size;
        // The first case demands 384 of 480 units, the second 75 of 150.
        double Share; // of the graph in the image's height
    } cases[] = {
        {"all texts become a little smaller", 1, 8, 1, {640, 480}, 0.8},
        {"the smallest texts in a low image", 3, 6, 0, {300, 150}, 0.5},
    };
    for (const auto &test : cases) {
        const auto chart = MakeChart(QCGRAPH, test.Subsets, test.Points);
        chart->DefaultStyleSet.FontSizeSetting = test.FontSize;
        // The number at the end makes each name different while the lengths stay equal.
        for (int i = 0; i < test.Points; ++i)
            chart->PointLabels.SetAtGrow(i, "Regional office for statistics and resea" + std::to_string(i));
        EXPECT_GE(LookOf(*chart, test.Size).Height, test.Share * test.Size.Height) << test.Name;
        EXPECT_FALSE(chart->PointLabelsVertical) << test.Name;
    }
}

// Turned ones would take half of its height.
TEST(PointLabels, NamesThatAreStillLegibleLeaveTheGraphItsHeight)
{
    const auto chart = MakeChart(QCGRAPH, 1, 8);
    // The names run from "ages 10 to 14" to "ages 45 to 49", all equally long, so no single one
    // decides the size.
    for (int i = 0; i < chart->PointCount; ++i)
        chart->PointLabels.SetAtGrow(i, "Hospital admissions, ages " + std::to_string(5 * i + 10) + " to " +
                                            std::to_string(5 * i + 14) + " years");
    for (int width = 540; width <= 800; width += 10) {
        // The graph keeps 238 of the 340 units, and the next check shows that this was not gained
        // by cutting names.
        EXPECT_GE(LookOf(*chart, {width, 340}).Height, 0.7 * 340) << width;
        EXPECT_EQ(chart->PointNameBand + chart->LongestPointName, 0) << width;
    }
}

// A single longer one may meet its neighbours then, also at the edges of the image.
TEST(PointLabels, NamesCanBeReadThatAreAsLongAsTheSampleOfTheHost)
{
    // The long name stands at the first point, inside, and at the last of the 18, since at both
    // ends the edge of the image limits it as well.
    for (int longName : {0, 6, 17}) {
        const auto chart = MakeChart(QCGRAPH, 1, 18);
        NamePoints(*chart, "North");
        chart->PointLabels.SetAtGrow(longName, "The one with the remarkably long name");
        // The text size is to follow this sample, not the longest name, which would otherwise make
        // all the names tiny.
        chart->PointLabelSizingText = "North";
        for (int width = 440; width < 1000; width += 20) {
            Build(*chart, {width, width * 4 / 7});
            EXPECT_GE(chart->PointLabelTextSize.Height, LegibleGraphHeight)
                << "name " << longName << ", width " << width;
        }
    }
}

// The edges of the image move the names at both ends inward.
TEST(PointLabels, LongNamesStandSideBySide)
{
    const Case kinds[] = {
        {"names", [](BaseGrph &) {}},
        {"pages",
         [](BaseGrph &c) {
             SetData(c, 1, 12, [](int, int point) { return point; });
             c.DefaultPlotSet.PointsPerPage = 6;
         }},
        {"names with room for a sample",
         [](BaseGrph &c) { c.PointLabelSizingText = "Regional office for statistics, North"; }},
        {"names of two lines",
         [](BaseGrph &c) {
             // The bar divides each name into its two lines, of which the second is the long one.
             c.MultiLinePointLabels = 2;
             NamePoints(c, "Offices|Regional office for statistics, North");
         }},
        {"cut names",
         [](BaseGrph &c) {
             c.TextScale = 1.5f;
             NamePoints(c, "Regional office for statistics and research, North and Islands");
         }},
        {"names of some points above a table",
         [](BaseGrph &c) {
             // The 40 points must exist before NamePoints runs. There are too many for a label at
             // each, so only some of the names are drawn.
             SetData(c, 1, 40, [](int, int point) { return point; });
             NamePoints(c, "Regional office for statistics, North");
             c.DefaultStyleSet.GraphTableDisplay = 2;
         }},
    };
    // The very large widths come first, so the same chart then has to shrink to 240 and must not
    // keep anything measured for them.
    std::vector<int> widths = {9600, 15000};
    for (int width = 240; width <= 900; width += 20)
        widths.push_back(width);
    for (const Case &kind : kinds) {
        for (int points = 3; points <= 7; ++points) {
            const auto chart = MakeChart(QCGRAPH, 1, points);
            chart->LeftAxis[0].Display = 3; // leaves the names no room beside the graph
            // Points 1, 4 and so on get a short name, so long names meet both short and long
            // neighbours.
            for (int i = 0; i < points; ++i)
                chart->PointLabels.SetAtGrow(i, i % 3 == 1 ? "Islands"
                                                           : "Regional office for statistics, North");
            // Comes after the names above, because some kinds replace them or the data.
            kind.Apply(*chart);
            for (int width : widths) {
                Build(*chart, {width, width * 2 / 3});
                const CHotSpotArray &names = chart->HotSpotLists[PointLabelSpots];
                // Entry i is compared with entry i - 2, so even and odd entries are checked as two
                // separate sequences. The loop begins at 2 for that reason.
                for (int i = 2; i < names.GetSize(); ++i) {
                    const HotSpot before = names.GetAt(i - 2), name = names.GetAt(i);
                    // Touching edges are allowed, since the right edge lies just outside a spot.
                    // Names with different tops stand in different rows and may overlap sideways.
                    EXPECT_TRUE(before.right <= name.left || before.top != name.top)
                        << kind.Name << ", " << points << " points, width " << width;
                }
            }
        }
    }
}
