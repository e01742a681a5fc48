// The step of the layout that takes the strips around the graph from what the titles have left of the image.
#include "chart/Rounding.h"
#include "chart/legend/LegendCodes.h"
#include "graph2d/BaseGrph.h"

#include <algorithm>
#include <cmath>

namespace {

enum TableDisplay { TableOnly = 1 };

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
    KeepPointLabelsInImage();
}

void LayoutPass::TakeXStrips()
{
    BaseGrph &c = Chart;
    RECT &graph = c.GraphRect;
    const int shadow = c.ShadowDepth.Height, display = c.WorkingStyle.GraphTableDisplay;
    if (display == TableOnly) {
        graph.bottom -= shadow;
        return;
    }
    const int legend = LegendHeight() ? LegendHeight() + c.TextSize.Height / 6 : 0;
    graph.top += c.XAxisRoom(true) + (c.LegendLocation == LegendAbove ? legend : 0);
    graph.bottom -= c.LegendLocation == LegendBelow ? legend : 0;
    if (display)
        graph.bottom -= c.DataTableHeight + c.BottomStrips.Labels + shadow + c.BottomStrips.Ticks +
                        c.GridNumberTextSize.Height / 2 + (c.LongXAxisTitle ? c.BottomStrips.Title : 0);
    else
        graph.bottom -= std::max(c.XAxisRoom(false), shadow);

    // Half of the numbers at the ends of a Y axis stands beside the graph.
    const int half = c.AxisNumberSize().Height / 2;
    graph.top = std::max<int>(graph.top, EntryRect.top + half);
    graph.bottom = std::min<int>(graph.bottom, c.LogicalExtent.Height - half);
}

void LayoutPass::TakeYStrips()
{
    BaseGrph &c = Chart;
    RECT &graph = c.GraphRect;
    const bool swapped = c.YAxisPositionsSwapped && !c.HorizontalBarMode;
    const AxisStrips &atLeft = swapped ? c.RightStrips : c.LeftStrips;
    const AxisStrips &atRight = swapped ? c.LeftStrips : c.RightStrips;
    // The numbers of axes that share a band have their titles between them. A title ends where the outer
    // margin does.
    const auto room = [&c](const AxisStrips &strips, double marginFactor) {
        const int margin = TruncToInt(c.TextSize.Width * marginFactor);
        return strips.Labels + (c.AxisGroupCounts.IsEmpty() ? strips.Title : 0) +
               (strips.Title ? std::max(margin, strips.Ticks) : margin);
    };
    int left = room(atLeft, c.LeftMarginFactor);
    const int right = room(atRight, c.RightMarginFactor) + c.ShadowDepth.Width;
    if (c.WorkingStyle.GraphTableDisplay) {
        // The names of the table's rows may reach under the legend.
        const int legend = c.LegendLocation == LegendAtLeft ? c.LegendWidth : 0;
        left = std::max(left, SubsetLabelWidth + c.GridNumberTextSize.Width - legend);
    }
    graph.left += left;
    graph.right -= right;
    if (c.WorkingStyle.GraphTableDisplay)
        return;

    // Numbers at the ends of the X axis need some room where no axis stands beside them.
    const int beside = 3 * std::max(atLeft.Ticks, atRight.Ticks);
    if (c.HorizontalBarMode) {
        graph.right -= std::max(3 * c.TextSize.Width - right, 0);
    } else if (c.ObjectType != QCGRAPH && c.XNumbersVertical()) {
        const int height = c.AxisNumberSize().Height;
        graph.left = std::max<int>(graph.left, EntryRect.left + height);
        graph.right = std::min<int>(graph.right, EntryRect.right - height);
    } else if (c.ObjectType != QCGRAPH) {
        graph.left += atLeft.Ticks == 0 && SampleRoom.left == 0 ? beside : 0;
        graph.right -= atRight.Ticks == 0 && SampleRoom.right == 0 ? beside : 0;
    }
}

// The labels of the first and the last point are centred under them and may be wider than their part of the
// axis. Slanted ones run to the right.
void LayoutPass::KeepPointLabelsInImage()
{
    BaseGrph &c = Chart;
    const CharSize size = c.PointLabelTextSize;
    if (c.ObjectType != QCGRAPH || c.HorizontalBarMode || c.HistogramMode || c.DateTimeMode ||
        !HasNumberStrip(c.XAxis.Display) || (c.PointLabelsVertical && !c.PointLabelsSlanted))
        return;
    constexpr float cosine = 0.819152f; // of 35 degrees
    const int widest = c.MeasurePointLabels().Width;
    const int toLeft = c.PointLabelsSlanted ? 0 : widest / 2;
    const int toRight = c.PointLabelsSlanted ? Scaled(widest, cosine) + 3 * size.Width : widest / 2;

    const double step = c.XDrawn.MajorTickStep / 100;
    const double first = c.PointLabelOffset ? c.PointLabelOffset : step;
    const double last = first + (std::max(c.PointLabelCount, 1) - 1) * step;
    const double end = c.PointLabelCount ? last : c.VisiblePointList->GetSize();
    const double before = (first - c.XDrawn.Min) / c.XDrawn.Width,
                 behind = (c.XDrawn.Max - end) / c.XDrawn.Width;
    RECT &graph = c.GraphRect;
    const double right = (EntryRect.right - toRight - behind * graph.left) / (1 - behind);
    graph.right = std::clamp(TruncToInt(right), std::min(graph.left, graph.right), graph.right);
    const double left = (EntryRect.left + toLeft - before * graph.right) / (1 - before);
    graph.left = std::clamp(TruncToInt(std::ceil(left)), graph.left, std::max(graph.left, graph.right));
}

void LayoutPass::KeepAspectRatio()
{
    RECT &graph = Chart.GraphRect;
    const double width = graph.right - graph.left, height = graph.bottom - graph.top;
    const double ratio = Chart.GraphAspectRatio;
    if (width <= 0 || height <= 0 || !(ratio > 0))
        return;
    const int trimX = TruncToInt(std::max(width - height / ratio, 0.0) / 2);
    const int trimY = TruncToInt(std::max(height - width * ratio, 0.0) / 2);
    graph = {graph.left + trimX, graph.top + trimY, graph.right - trimX, graph.bottom - trimY};
}

// Where points reach the ends of the axis, the columns of a table need half a step beside the graph.
void LayoutPass::InsetPointAxis()
{
    BaseGrph &c = Chart;
    RECT &graph = c.GraphRect;
    TableEdges = graph;
    if (!c.PointIndexX)
        return;
    const int length = c.HorizontalBarMode ? graph.bottom - graph.top : graph.right - graph.left;
    c.XDrawn.UnitsPerValue = length / c.XDrawn.Width;
    constexpr float halfPoint = 0.5f;
    if (c.PointAxisPad >= halfPoint)
        return;
    if (c.WorkingStyle.GraphTableDisplay) {
        const int inset = TruncToInt(c.XDrawn.MajorTickStep / 200 * c.XDrawn.UnitsPerValue);
        graph.left += inset;
        graph.right -= inset;
        return;
    }
    if (!c.PointLabelsVertical) {
        graph.left += TruncToInt(c.TextSize.Width * c.ImageMargins.Left / 100.0);
        graph.right -= TruncToInt(c.TextSize.Width * c.ImageMargins.Right / 100.0);
    }
}
