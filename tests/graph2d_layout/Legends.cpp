// Which entries a legend has, in which order and colour, and how they are divided into rows and columns.
#include "SampleChart.h"
#include "chart/legend/LegendCodes.h"

#include <numeric>

namespace {

enum { Above = 0, AtLeft = 2 };

// Gives the ids in the order of the entries, so a comparison checks both choice and order.
std::vector<int> Entries(const BaseGrph &chart)
{
    std::vector<int> ids;
    for (const LegendItem &item : chart.LegendItems)
        ids.push_back(item.Id);
    return ids;
}

int Sum(const std::vector<int> &counts)
{
    return std::accumulate(counts.begin(), counts.end(), 0);
}

// White counts as empty. Right and bottom edges are not part of the area, so an empty rectangle
// has no ink.
bool HasInk(const Pixels &picture, const RECT &area)
{
    for (int y = area.top; y < area.bottom; ++y) {
        for (int x = area.left; x < area.right; ++x) {
            if (picture.At(x, y) != 0xFFFFFF)
                return true;
        }
    }
    return false;
}

// Id of the first entry that the host adds, far above the subset numbers used here.
constexpr int HostEntry = 10000;

} // namespace

// Each case changes a fresh chart before it is built. A lone subset gets no entry unless the host
// lists it.
TEST(Legend, ListsWhatTheImageShows)
{
    const struct {
        const char *Name;
        int Subsets;
        void (*Apply)(BaseGrph &);
        std::vector<int> Ids;
    } cases[] = {
        {"all", 3, [](BaseGrph &) {}, {0, 1, 2}},
        {"switched off", 3, [](BaseGrph &c) { c.ShowLegend = 0; }, {}},
        {"a lone subset", 1, [](BaseGrph &) {}, {}},
        {"a lone subset that is listed", 1, [](BaseGrph &c) { c.LegendSubsets = {0}; }, {0}},
        {"in the order of the host",
         5,
         [](BaseGrph &c) {
             // Of five subsets there is none with number 9, and the second 1 is a duplicate: both
             // are skipped, and the order of the rest is kept.
             c.LegendSubsets = {3, 1, 9, 1};
         },
         {3, 1}},
        {"none", 3, [](BaseGrph &c) { c.LegendSubsets = {uint32_t(-1)}; }, {}},
        {"subsets that are not drawn",
         3,
         [](BaseGrph &c) {
             // Subset 1 is left out of the legend by its method of 1999, while its neighbours keep
             // their own ids.
             c.SubsetMethods = {0, 1999, 3};
         },
         {0, 2}},
        {"behind a high-low figure",
         5,
         [](BaseGrph &c) {
             // The figure of type 3 takes the first three subsets, so the entries start with
             // subset 3.
             c.DefaultPlotSet.AxisMethod[0] = int(PlotMethod::HighLow);
             c.AxisHighLowType[0] = 3;
         },
         {3, 4}},
        {"entries of the host",
         1,
         [](BaseGrph &c) {
             c.DefaultStyleSet.ShowAnnotations = 1;
             c.ExtraLegendTypes = {0, 1900}; // the second one belongs to the right scale
             c.ExtraLegendLabels.Add("limit");
         },
         {HostEntry}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        const auto chart = MakeChart(QCGRAPH, c.Subsets);
        c.Apply(*chart);
        Build(*chart, {600, 400});
        EXPECT_EQ(Entries(*chart), c.Ids);
        // The row counts must agree with the entries, also when there are none and the sum is 0.
        EXPECT_EQ(Sum(chart->LegendRowCounts[0]), int(c.Ids.size()));
    }
}

// In monochrome the shade of a bar depends on its place among all bars, listed or not.
TEST(Legend, HasTheColoursOfTheData)
{
    for (int viewingStyle : {0, 1}) {
        const auto chart = MakeChart(QCGRAPH, 4);
        chart->DefaultStyleSet.ViewingStyle = viewingStyle;
        chart->DefaultPlotSet.AxisMethod[0] = int(PlotMethod::Bar);
        // Subsets 1 and 3 stand at places 0 and 1 of the legend. Shades chosen by those places
        // would differ from the bars, so the expected colours are asked for by subset number.
        chart->LegendSubsets = {1, 3};
        Build(*chart, {600, 400});
        ASSERT_EQ(chart->LegendItems.size(), 2u);
        EXPECT_EQ(chart->LegendItems[0].Color, chart->ColorInBand(0, 1, MonochromeRule::Shades));
        EXPECT_EQ(chart->LegendItems[1].Color, chart->ColorInBand(0, 3, MonochromeRule::Shades));
    }
}

// White lines and bars on black, with the legend on white.
TEST(Legend, CanBeSeenBesideDarkGraphs)
{
    for (const PlotMethod method : {PlotMethod::Line, PlotMethod::Bar}) {
        for (const int style : {0, 1, 5}) {
            SCOPED_TRACE(testing::Message() << "method " << int(method) << ", style " << style);
            const auto chart = MakeChart(QCGRAPH, 2);
            chart->DefaultStyleSet.ViewingStyle = 1;
            // These colours apply because ViewingStyle is 1. White taken over from the graph would
            // vanish on the legend's white ground, which is what the search for ink detects.
            chart->DefaultStyleSet.MonochromeColors.GraphBackColor = 0;
            chart->DefaultStyleSet.MonochromeColors.GraphForeColor = 0xFFFFFF;
            chart->DefaultPlotSet.AxisMethod[0] = int(method);
            chart->LegendStyle = style;
            Build(*chart, {600, 400});
            const Pixels picture(chart->ImageMetafile, {600, 400});
            const HotSpot label = chart->HotSpotLists[SubsetLabelSpots].begin()[0];
            const int height = label.bottom - label.top;
            const RECT text = {label.left, label.top, label.right, label.bottom};
            // The sample has no hot spot, so its area is derived from the label's. In style 0 it
            // lies above the label: a label from 40 to 52 is 12 high, and its sample is sought
            // from 28 to 40. In the other styles it is sought to the left, over twice the label's
            // height.
            const RECT sample = style == 0
                                    ? RECT{label.left, label.top - height, label.right, label.top}
                                    : RECT{label.left - 2 * height, label.top, label.left, label.bottom};
            EXPECT_TRUE(HasInk(picture, text));
            EXPECT_TRUE(HasInk(picture, sample));
        }
    }
}

// The sample code of a point is its type plus one in most cases: 4 gives 5 and 72 gives 73. For
// type 0 it also depends on the point size, with 13, 1 and 25 for sizes 0, 1 and 2. Lines have
// codes of their own, and a bar has 0 whatever the type.
TEST(Legend, SamplesFollowMethodAndType)
{
    const struct {
        PlotMethod Method;
        int PointSize;
        int Type; // of point or line
        int Sample;
    } cases[] = {
        {PlotMethod::Points, 1, 0, 1},     {PlotMethod::Points, 0, 0, 13}, {PlotMethod::Points, 2, 0, 25},
        {PlotMethod::Points, 2, 72, 73},   {PlotMethod::Line, 1, 0, 38},   {PlotMethod::Line, 1, 9, 87},
        {PlotMethod::PointsLine, 1, 4, 5}, {PlotMethod::Bar, 1, 4, 0},
    };
    for (const auto &c : cases) {
        const auto chart = MakeChart(QCGRAPH);
        chart->DefaultPlotSet.AxisMethod[0] = int(c.Method);
        chart->PointSize = c.PointSize;
        // Both lists get the type, so that the method alone decides which of them counts.
        chart->SubsetPointTypes = chart->SubsetLineTypes = {uint32_t(c.Type)};
        Build(*chart, {600, 400});
        EXPECT_EQ(chart->LegendItems.at(0).Sample, c.Sample)
            << "method " << int(c.Method) << " type " << c.Type;
    }
}

// Long names become smaller, and their column with them.
TEST(Legend, ColumnsLeaveTheImageToTheGraph)
{
    for (int type : {QCGRAPH, QCSGRAPH}) {
        for (int width = 300; width <= 900; width += 100) {
            const auto chart = MakeChart(type);
            chart->LegendStyle = 5; // a column beside the axis
            chart->SubsetLabels.Add("Deliveries by month and region, in thousands of euros");
            Build(*chart, {width, 400});
            const HotSpot &name = chart->HotSpotLists[SubsetLabelSpots].begin()[0];
            // At a width of 600 the graph must keep more than 200 units, and fewer than 100 may
            // lie between the name and the graph. The second bound catches a column that keeps the
            // room of the long name after its text has shrunk.
            EXPECT_GT(chart->GraphRect.right - chart->GraphRect.left, width / 3) << width;
            EXPECT_LT(chart->GraphRect.left - name.right, width / 6) << width;
        }
    }
}

// With 61 subsets the legend is dropped as a whole and not cut to 60 entries. The image is only
// 300 wide, so that long lists have to be broken into several lines.
TEST(Legend, RowsAndColumnsHoldSixtyEntriesAtMost)
{
    for (int location : {int(Above), int(AtLeft)}) {
        for (int style : {0, 1}) {
            for (int subsets : {2, 17, 60, 61}) {
                SCOPED_TRACE(std::to_string(location) + " " + std::to_string(style) + " " +
                             std::to_string(subsets));
                const auto chart = MakeChart(QCGRAPH, subsets);
                chart->LegendLocation = location;
                chart->LegendStyle = style;
                Build(*chart, {300, 400});
                // A legend above the graph is counted by rows, one at its side by columns.
                const std::vector<int> &lines =
                    location == Above ? chart->LegendRowCounts[0] : chart->LegendColumnCounts;
                EXPECT_EQ(Sum(lines), subsets > 60 ? 0 : subsets);
                // The hot spots show that the counted names were also drawn.
                EXPECT_EQ(int(chart->HotSpotLists[SubsetLabelSpots].GetSize()), subsets > 60 ? 0 : subsets);
            }
        }
    }
}

// Bands normally begin at a multiple of the step: 2.5 goes down to 2 and -2.5 down to -3, which
// makes four bands up to 6 and 1. With FromMinimum they begin at the lowest value itself, 2.5. An
// excess as small as 0.0005 over 3 opens no further band.
TEST(Legend, ListsTheBandsOfContours)
{
    const struct {
        double Low, High;
        int FromMinimum;
        std::string First, Last;
        int Count;
    } cases[] = {
        {2.5, 6, 0, "2 to 3", "5 to 6", 4},
        {-2.5, 1, 0, "-3 to -2", "0 to 1", 4},
        {2.5, 5.5, 1, "2.5 to 3.5", "4.5 to 5.5", 3},
        {1, 3.0005, 0, "1 to 2", "2 to 3", 2},
    };
    for (const auto &c : cases) {
        const auto chart = MakeChart(QCSGRAPH);
        chart->AllowMethod.ContourColors = 1;
        // The working set is filled directly because this test calls ListContourBands without
        // building an image.
        chart->WorkingPlotSet.AxisMethod[0] = int(PlotMethod::ContourColors);
        chart->ContourRangeMin = c.Low;
        chart->ContourRangeMax = c.High;
        chart->ContourManualStep = 1;
        chart->ContourBandsFromMinimum = c.FromMinimum;
        chart->ListContourBands();
        ASSERT_EQ(chart->SubsetLabels.GetSize(), c.Count) << c.First;
        EXPECT_EQ(chart->SubsetLabels.GetAt(0), c.First);
        EXPECT_EQ(chart->SubsetLabels.GetAt(c.Count - 1), c.Last);
        // Each band becomes a legend entry, as a subset would.
        EXPECT_EQ(chart->LegendSubsets.GetSize(), c.Count);
    }
}

// A colour scale is wanted, but contours are not allowed: there are no bands.
TEST(Legend, ColourScaleWithoutBands)
{
    const auto chart = MakeChart(QCSGRAPH);
    chart->DefaultPlotSet.AxisMethod[0] = int(PlotMethod::ContourColors);
    chart->ContourLegendScale = 1;
    Build(*chart, {600, 400});
    // Titles and numbers among the hot spots show that the image was still drawn.
    EXPECT_GT(chart->HotSpotLists[TitlesAndNumbers].GetSize(), 0);
}

// A second column would leave the names less room, which are turned for want of it.
TEST(Legend, TakesTheRoomOfItsRowsOnly)
{
    const auto chart = MakeChart(QCGRAPH, 4, 6);
    chart->LegendStyle = 1;
    chart->FixedFontSize = 1;
    for (const char *label : {"Hardware", "Software", "Services", "Licences"})
        chart->SubsetLabels.Add(label);
    for (int width = 140; width < 240; width += 3) {
        for (int height = 140; height < 240; height += 4) {
            // The same chart is rebuilt in 34 widths and 25 heights, so anything left over from
            // the size before would show up too.
            Build(*chart, {width, height});
            // Two rows of a text 10 high must take exactly 20. A larger band would mean that it
            // was measured for a division into rows that was given up later.
            EXPECT_EQ(chart->LegendBandHeight[0],
                      int(chart->LegendRowCounts[0].size()) * chart->LegendTextSize.Height)
                << width << " x " << height;
        }
    }
}

TEST(Legend, StaysInOneColumnBesideTurnedNames)
{
    const auto chart = MakeChart(QCGRAPH, 4, 12);
    chart->LegendLocation = 3;
    chart->DefaultStyleSet.FontSizeSetting = 0;
    for (int point = 0; point < 12; ++point)
        chart->PointLabels.SetAtGrow(point, "Transport and storage");
    Build(*chart, {640, 400});
    // Makes sure that the names are turned, without which the next check would not test the
    // intended case.
    EXPECT_TRUE(chart->PointLabelsVertical);
    // The braces make a list of one column with four entries, not a list of four columns.
    EXPECT_EQ(chart->LegendColumnCounts, std::vector<int>{4});
}

// The few wide columns of a data table move the graph with its titles inwards.
TEST(Legend, ColumnsStandBetweenTitlesAndNumbersOverTables)
{
    const auto chart = MakeChart(QCGRAPH, 6, 2);
    chart->LegendStyle = LegendsInColumns;
    chart->DefaultPlotSet.AxisMethod[0] = int(PlotMethod::Area);
    chart->DefaultStyleSet.GraphTableDisplay = 2;
    chart->DefaultStyleSet.FontSizeSetting = 0;
    Build(*chart, {480, 320});
    // The result is a text that names the overlapping parts, so an empty one means that there are
    // none.
    EXPECT_EQ(FindCollisions(*chart), "");
}
