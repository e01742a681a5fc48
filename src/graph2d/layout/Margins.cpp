// The step of the layout that takes the strips around the graph from what the titles have left of the image.
#include "chart/Rounding.h"
#include "chart/legend/LegendCodes.h"
#include "chart/tables/Cells.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/layout/PointLabelLines.h"

#include <algorithm>

namespace {

int HeightOfLegendColumns(const BaseGrph &chart)
{
    const std::vector<int> &columns = chart.LegendColumnCounts;
    const int lines = chart.LegendStyle == LabelUnderSample ? 2 : 1;
    return columns.empty() ? 0 : columns.front() * lines * chart.LegendTextSize.Height;
}

} // namespace

void LayoutPass::TakeMargins()
{
    BaseGrph &c = Chart;
    RECT &graph = c.GraphRect;
    if (c.LegendLocation == LegendAtLeft)
        graph.left += c.LegendWidth;
    else if (c.LegendLocation == LegendAtRight)
        graph.right -= c.LegendWidth;
    TakeXStrips();
    TakeYStrips();
}

void LayoutPass::TakeXStrips()
{
    BaseGrph &c = Chart;
    RECT &graph = c.GraphRect;
    const int shadow = c.ShadowDepth.Height, display = c.WorkingStyle.GraphTableDisplay;
    if (display == TableOnly) {
        graph.top = std::max<int>(graph.top, c.TextSize.Height / 4); // where the labels of the points begin
        graph.bottom -= shadow;
        return;
    }
    const int axesAbove = c.XAxisRoom(true);
    const int legendAbove = c.LegendLocation == LegendAbove ? LegendHeight() : 0;
    graph.top += axesAbove + legendAbove;
    const int legendGap = c.TextSize.Height / 6;
    if (c.LegendLocation == LegendAbove && c.LegendStyle < LegendsInBands)
        graph.top += legendGap;
    if (c.LegendLocation == LegendBelow)
        graph.bottom -= LegendHeight() + (display ? legendGap : 0);
    if (display)
        graph.bottom -= c.DataTableHeight + c.BottomStrips.Labels + c.BottomStrips.Ticks +
                        c.GridNumberTextSize.Height / 2 + ShadowRoom(c.ShadowDepth).Height +
                        (c.LongXAxisTitle ? c.BottomStrips.Title : 0);
    else
        graph.bottom -= std::max(c.XAxisRoom(false), shadow);

    // The chart's titles, in whose gap all this ends, may be missing. Half of the numbers at the ends of a
    // Y axis stands beside the graph.
    const int half = c.AxisNumberSize().Height / 2;
    graph.top = std::max<int>(graph.top, axesAbove ? axesAbove + legendAbove + c.GapAboveAxes()
                                                   : EndOfTablesAboveNumbers() + half);
    graph.bottom = std::min<int>(graph.bottom, c.LogicalExtent.Height - half);
}

// The strips that stand at this edge of the graph.
const AxisStrips &LayoutPass::StripsAt(AxisSide edge) const
{
    const bool swapped = Chart.YAxisPositionsSwapped && !Chart.HorizontalBarMode;
    return (edge == AxisSide::Left) != swapped ? Chart.LeftStrips : Chart.RightStrips;
}

// The frame of a table above the graph, or its shadow, would cut the highest number of a Y axis below it.
int LayoutPass::EndOfTablesAboveNumbers() const
{
    const BaseGrph &c = Chart;
    const AxisStrips &atLeft = StripsAt(AxisSide::Left), &atRight = StripsAt(AxisSide::Right);
    int end = 0;
    for (const TableAnnotation &table : c.Tables) {
        const bool isAbove =
            table.Location == TopLeft || table.Location == TopMiddle || table.Location == TopRight;
        if (!isAbove || table.BorderStyle == NoBorder || !TableCells(c, table).IsShown())
            continue;
        if ((atLeft.Labels && table.Rect.left < c.GraphRect.left + atLeft.Title + atLeft.Labels) ||
            (atRight.Labels && table.Rect.right > c.GraphRect.right - atRight.Title - atRight.Labels))
            end = std::max<int>(end, table.Rect.bottom + ShadowRoom(table.ShadowDepth).Height);
    }
    return end;
}

void LayoutPass::TakeYStrips()
{
    BaseGrph &c = Chart;
    RECT &graph = c.GraphRect;
    const AxisStrips &atLeft = StripsAt(AxisSide::Left), &atRight = StripsAt(AxisSide::Right);
    // The numbers of axes that share a band have their titles between them.
    const bool shared = !c.AxisGroupCounts.IsEmpty();
    int left = atLeft.Labels + (shared ? 0 : atLeft.Title);
    int right = atRight.Labels + (shared ? 0 : atRight.Title) + c.ShadowDepth.Width;

    if (c.WorkingStyle.GraphTableDisplay) {
        // The names of the table's rows may reach under a legend that ends above them.
        const bool under =
            c.LegendLocation == LegendAtLeft && HeightOfLegendColumns(c) < graph.bottom - graph.top;
        left = std::max(left, SubsetLabelWidth - (under ? c.LegendWidth : 0));
    } else if (c.HorizontalBarMode) {
        right = std::max(right, 3 * c.TextSize.Width);
    } else if (c.ObjectType == QCGRAPH ? !c.PointLabelsVertical && !ShowsDates(c) : !c.XNumbersVertical()) {
        // Texts at the ends of the X axis need some room where no axis stands beside them.
        const int beside = 3 * std::max(atLeft.Ticks, atRight.Ticks);
        left += atLeft.Ticks == 0 && SampleRoom.left == 0 ? beside : 0;
        right += c.ObjectType != QCGRAPH && atRight.Ticks == 0 && SampleRoom.right == 0 ? beside : 0;
    }
    graph.left += left + TruncToInt(c.TextSize.Width * c.LeftMarginFactor);
    graph.right -= std::max(right, PointLabelOverhang()) + TruncToInt(c.TextSize.Width * c.RightMarginFactor);
}

// How far the label of the last point may reach beyond the graph.
int LayoutPass::PointLabelOverhang() const
{
    BaseGrph &c = Chart;
    if (c.ObjectType != QCGRAPH || c.HorizontalBarMode || (c.PointLabelsVertical && !c.PointLabelsSlanted))
        return 0;
    if (ShowsDates(c)) // their labels keep within the image
        return 0;
    const int gap = 3 * c.PointLabelTextSize.Width;
    if (c.PointLabelsSlanted)
        return TruncToInt(c.MeasurePointLabels().Width * SlantCosine) - gap;
    // Much room beside the graph is left only for what reaches beyond it: the last point stands inside.
    constexpr double muchRoom = 0.05, leastGraph = 0.75; // of the image's width
    const int width = c.LogicalExtent.Width, half = c.HalfPointLabel();
    const double inside = c.PointAxisPad * leastGraph * width / std::max(c.VisiblePointList->GetSize(), 1);
    return std::min(half - gap, TruncToInt(std::max(half - inside, muchRoom * width)));
}

void LayoutPass::KeepAspectRatio()
{
    RECT &graph = Chart.GraphRect;
    const double width = graph.right - graph.left, height = graph.bottom - graph.top;
    const double ratio = Chart.GraphAspectRatio;
    Chart.AspectTrim = 0;
    if (width <= 0 || height <= 0 || !(ratio > 0))
        return;
    const int trimX = TruncToInt(std::max(width - height / ratio, 0.0) / 2);
    Chart.AspectTrim = trimX;
    const int trimY = TruncToInt(std::max(height - width * ratio, 0.0) / 2);
    graph = {graph.left + trimX, graph.top + trimY, graph.right - trimX, graph.bottom - trimY};
}

void LayoutPass::InsetPointAxis()
{
    BaseGrph &c = Chart;
    RECT &graph = c.GraphRect;
    TableEdges = graph;
    if (!c.PointIndexX)
        return;
    const int length = c.HorizontalBarMode ? graph.bottom - graph.top : graph.right - graph.left;
    c.XDrawn.UnitsPerValue = length / c.XDrawn.Width;
    if (c.WorkingStyle.GraphTableDisplay) {
        const int inset = RoomOfOuterColumns(length);
        graph.left += inset;
        graph.right -= inset;
        return;
    }
    constexpr float halfPoint = 0.5f;
    if (c.PointAxisPad >= halfPoint)
        return;
    if (const int half = HalfOuterLabel()) {
        graph.left = std::max<int>(graph.left, half);
        graph.right = std::min<int>(graph.right, c.LogicalExtent.Width - half);
    }
    if (!c.PointLabelsVertical) {
        graph.left += TruncToInt(c.TextSize.Width * c.ImageMargins.Left / 100.0);
        graph.right -= TruncToInt(c.TextSize.Width * c.ImageMargins.Right / 100.0);
    }
}

// How far the names of the first and the last point reach beyond them. Short ones find room in the margins.
int LayoutPass::HalfOuterLabel() const
{
    BaseGrph &c = Chart;
    if (!HasNumberStrip(c.XAxis.Display) || c.HorizontalBarMode)
        return 0;
    const CharSize size = c.PointLabelTextSize;
    if (c.PointLabelsVertical) // their letters stand in the middle, slanted ones begin with a corner
        return c.PointLabelsSlanted ? size.Height : size.Height - Scaled(size.Width, 1.25f);
    const int half = ShowsDates(c) ? 0 : c.HalfPointLabel();
    return half > 2 * c.TextSize.Width ? half : 0;
}
