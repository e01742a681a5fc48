// Bands of stacked axes, and what they give to legends and tables.
#include "SampleChart.h"

namespace {

// Shows axes in a graph from 100 to 500.
std::unique_ptr<BaseGrph> MakeBands(const NCFloatArray &shares)
{
    auto chart = MakeChart(QCSGRAPH);
    chart->GraphRect = {100, 100, 500, 500};
    chart->TextSize = {20, 8};
    chart->DrawnAxisProportions = shares;
    // Axes are numbered from 0, one for each share. A test with groups replaces this list
    // afterwards, since its shares belong to groups.
    chart->VisibleAxes.RemoveAll();
    for (int axis = 0; axis < shares.GetSize(); ++axis)
        chart->VisibleAxes.Add(uint32_t(axis));
    return chart;
}

using Edges = std::vector<std::pair<int, int>>;

// Divides the graph anew at each call, so a test can change a setting and ask again. The result is
// ordered by position in VisibleAxes.
Edges PlotEdges(BaseGrph &chart)
{
    chart.DivideIntoBands();
    Edges edges;
    for (size_t i = 0; i < size_t(chart.VisibleAxes.GetSize()); ++i)
        edges.push_back({chart.AxisRects[i].top, chart.AxisRects[i].bottom});
    return edges;
}

// The reference points into the chart, so its Rect shows the outcome of the latest PlotEdges call.
// Only `height` matters to the stacking of these one-cell tables.
TableAnnotation &AddTable(BaseGrph &chart, size_t index, int location, int type, int height)
{
    TableAnnotation &table = chart.Tables[index];
    table.Shown = table.Rows = table.Columns = 1;
    table.Location = location;
    table.Type = type;
    table.BorderStyle = LineBorder;
    table.Size = {height, 50};
    table.CellTextSize = {12, 5};
    return table;
}

} // namespace

// Half of the 400 units is 200, hence the edge at 300. MultiAxisStyle 1 opens a gap of 20 there,
// the text height, taken equally from both bands.
TEST(Bands, ShareTheHeightOfTheGraph)
{
    const auto chart = MakeBands({0.5f, 0.5f});
    EXPECT_EQ(PlotEdges(*chart), (Edges{{100, 300}, {300, 500}}));
    chart->MultiAxisStyle = 1;
    EXPECT_EQ(PlotEdges(*chart), (Edges{{100, 290}, {310, 500}}));

    const auto grouped = MakeBands({0.6f, 0.4f});
    grouped->VisibleAxes = {0, 1, 2};
    grouped->AxisGroupCounts = {2, 1};
    grouped->VisibleGroups = {0, 1};
    // Axes 0 and 1 form one group and lie over each other in the same band of 0.6 * 400 = 240
    // units.
    grouped->VisibleGroupAxes[0] = {0, 1};
    grouped->VisibleGroupAxes[1] = {2};
    EXPECT_EQ(PlotEdges(*grouped), (Edges{{100, 340}, {100, 340}, {340, 500}}));
}

TEST(Bands, HoldTheirLegends)
{
    enum { Inside = 2, Outside = 3 };
    for (int style : {Inside, Outside}) {
        const auto chart = MakeBands({0.5f, 0.5f});
        chart->LegendStyle = style;
        // The 30 units are taken from the band that has the legend; the second keeps its 200. The
        // frame encloses the legend in one style and begins below it in the other.
        chart->LegendBandHeight = {30, 0};
        EXPECT_EQ(PlotEdges(*chart), (Edges{{130, 300}, {300, 500}}));
        EXPECT_EQ(chart->AxisFrameRect[0].top, style == Inside ? 100 : 130);
    }
}

TEST(Bands, StackTheirTables)
{
    constexpr int around = 200, inside = 100, overPlot = 400, secondAxis = 1;
    const auto chart = MakeBands({0.5f, 0.5f});
    // A location is the place plus the axis, here 201. Types 1 and 3 share a row, and 101 opens
    // the next one.
    const TableAnnotation &left = AddTable(*chart, 0, around + secondAxis, 1, 24);
    const TableAnnotation &right = AddTable(*chart, 1, around + secondAxis, 3, 36);
    const TableAnnotation &next = AddTable(*chart, 2, around + secondAxis, 101, 10);
    const Edges edges = PlotEdges(*chart);
    EXPECT_EQ(edges[0], std::make_pair(100, 300)) << "has no tables";
    // The first row is as high as its highest table, 36, the second adds 10, and a third of the
    // cell text's height, 4, separates them from the plot: 350.
    EXPECT_EQ(edges[1].first, 300 + 36 + 10 + 12 / 3);
    EXPECT_EQ(left.Rect.top, right.Rect.top) << "side by side";
    EXPECT_EQ(left.Rect.bottom, right.Rect.bottom);
    EXPECT_LT(left.Rect.right, right.Rect.left);
    EXPECT_EQ(next.Rect.top, right.Rect.bottom) << "in the next row";
    EXPECT_EQ(chart->AxisFrameRect[1].top, edges[1].first) << "the frame begins below them";

    // The tables are moved on the same chart. Those over the plot take no height from it, and the
    // one inside pushes down the plot but not the frame.
    chart->Tables[1].Location = chart->Tables[2].Location = overPlot + secondAxis;
    chart->Tables[0].Location = inside + secondAxis;
    const int top = PlotEdges(*chart)[1].first;
    EXPECT_GE(top, left.Rect.bottom) << "only the inner one takes room";
    EXPECT_EQ(chart->AxisFrameRect[1].top, 300) << "inside the frame";
    EXPECT_GE(right.Rect.top, top);
    EXPECT_EQ(next.Rect.top, right.Rect.bottom);
}
