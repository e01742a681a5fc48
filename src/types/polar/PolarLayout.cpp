#include "types/polar/PolarLayout.h"

#include "chart/Rounding.h"
#include "graph2d/core/ScaleRange.h"

#include <algorithm>
#include <cmath>

namespace {

int Width(const RECT &area)
{
    return area.right - area.left;
}
int Height(const RECT &area)
{
    return area.bottom - area.top;
}

void TakeLegendRoom(PGraph &chart)
{
    constexpr int mostPasses = 5;
    const RECT whole = chart.GraphRect;
    RECT &graph = chart.GraphRect;
    if (chart.PolarMode == StackedPolarView) { // has a key of its own
        chart.LegendItems.clear();
        chart.LegendBandHeight = {};
        chart.LegendWidth = 0;
        return;
    }
    const PlainLegendStyle plain(chart);
    for (int pass = 0, before = 0; pass < mostPasses; ++pass) {
        chart.LayoutLegend(Width(graph));
        if (chart.LegendLocation == LegendAtLeft || chart.LegendLocation == LegendAtRight) {
            (chart.LegendLocation == LegendAtLeft ? graph.left : graph.right) +=
                chart.LegendLocation == LegendAtLeft ? chart.LegendWidth : -chart.LegendWidth;
            return;
        }
        const int height = chart.LegendBandHeight[0];
        if (height == before)
            return;
        graph = whole;
        (chart.LegendLocation == LegendAbove ? graph.top : graph.bottom) +=
            chart.LegendLocation == LegendAbove ? height : -height;
        before = height;
    }
}

int WidthOf(const PGraph &chart, const std::string &text)
{
    return chart.MeasureTextWidth({chart.PolarLabelSize, chart.WorkingStyle.LabelFont, text});
}

// Names may stand around the rim in the place of degrees.
int WidestRimLabel(const PGraph &chart)
{
    constexpr int blanks = 3;
    int widest = WidthOf(chart, "270" + std::string(size_t(chart.WorkingStyle.FontSizeSetting + blanks), 'X'));
    for (int i = 0; i < chart.PointLabels.GetSize(); ++i)
        widest = std::max(widest, WidthOf(chart, chart.PointLabels.GetLabel(i) + 'X'));
    return std::min(widest, Width(chart.GraphRect) / 4);
}

void ReserveKey(PGraph &chart, RECT &grid)
{
    const CharSize label = chart.PolarLabelSize;
    const int bar = 2 * StackedBarWidth(chart);
    grid.bottom -= 2 * label.Height; // for the scale
    chart.StackedLegendTextWidth = 0;
    if (!chart.ShowLegend)
        return;
    for (int subset = 0; subset < chart.SubsetCount; ++subset)
        chart.StackedLegendTextWidth =
            std::max(chart.StackedLegendTextWidth, WidthOf(chart, chart.SubsetLabels.GetLabel(subset) + 'X'));
    if (IsKeyBeside(chart)) {
        const int room = chart.DegreeLabelWidth + 5 * label.Width + bar + chart.StackedLegendTextWidth;
        grid.right = std::min<int>(grid.right, chart.GraphRect.right - room);
    } else {
        grid.bottom = std::min<int>(grid.bottom, chart.GraphRect.bottom - 7 * label.Height - bar);
    }
}

void MakeSquare(RECT &grid)
{
    const int spare = Width(grid) - Height(grid);
    if (spare > 0) {
        grid.left += spare / 2;
        grid.right = grid.left + Height(grid);
    } else {
        grid.top -= spare / 2;
        grid.bottom = grid.top + Width(grid);
    }
}

// The grid grows around its middle until the zoom box is as wide as the graph; then the box is moved there.
void ApplyZoom(const PGraph &chart, RECT &grid)
{
    const int across = TruncToInt(float(Width(grid)) * chart.PolarZoomFactor);
    const int down = TruncToInt(float(Height(grid)) * chart.PolarZoomFactor);
    grid = {grid.left - across, grid.top - down, grid.right + across, grid.bottom + down};
    const int x = TruncToInt(grid.left + Width(grid) * chart.PolarZoomFractions.X) - chart.GraphRect.left;
    const int y = TruncToInt(grid.top + Height(grid) * chart.PolarZoomFractions.Y) - chart.GraphRect.top;
    grid = {grid.left - x, grid.top - y, grid.right - x, grid.bottom - y};
}

// The outer value: the highest sum over the subsets of a point, or the host's maximum, with the usual margin.
double FindStackedRadius(const PGraph &chart)
{
    double radius = 0;
    for (int point = 0; point < chart.PointCount; ++point) {
        double sum = 0;
        for (int subset = 0; subset < chart.SubsetCount; ++subset) {
            const double value = chart.YAt(chart.Cell(subset, point));
            if (value != chart.NullValue && value > 0 && value < LargestValue)
                sum += value;
        }
        radius = std::max(radius, sum);
    }
    const AxisScale &scale = chart.LeftAxis[0];
    if (MaxFixed(scale.RangeMode))
        radius = std::max(radius, scale.ManualMax);
    return radius * (1 + chart.RangeMarginPercent / 100.0);
}

void SetRadii(DrawnScale &scale, double min, double max)
{
    scale.Min = min;
    scale.Max = max;
    scale.Width = max - min;
}

// Radii begin at 0 unless the host says otherwise. Logarithms have no such place.
void TakeRange(const AxisScale &axis, DrawnScale &scale)
{
    const bool fromZero = !axis.Log && !MinFixed(axis.RangeMode);
    scale.Log = axis.Log;
    SetRadii(scale, fromZero ? std::min(0.0, axis.RangeMax) : axis.RangeMin, axis.RangeMax);
}

void FindRadii(PGraph &chart)
{
    constexpr double hole = 0.1; // in the middle of a stacked polar chart, where the subsets begin
    DrawnScale &left = chart.LeftDrawn[0], &right = chart.RightDrawn[0];
    TakeRange(chart.LeftAxis[0], left);
    TakeRange(chart.RightAxis[0], right);
    chart.XDrawn.Min = chart.XAxis.RangeMin;
    chart.XDrawn.Max = chart.XAxis.RangeMax;
    chart.XDrawn.Log = chart.TopXDrawn.Log = 0;
    if (IsSmith(chart.PolarMode)) {
        left.Log = right.Log = 0;
        SetRadii(left, 0, 1);
        SetRadii(right, 0, 1);
    } else if (chart.PolarMode == StackedPolarView) {
        chart.StackedRadius = FindStackedRadius(chart);
        left.Log = 0;
        SetRadii(left, -hole * chart.StackedRadius, chart.StackedRadius);
    }

    // The lengths along both directions of the image stand where other charts keep those of X and Y.
    const double across = Width(chart.PlotRect) / 2.0, down = Height(chart.PlotRect) / 2.0;
    if (left.Width > 0) {
        left.UnitsPerValue = across / left.Width;
        chart.XDrawn.UnitsPerValue = down / left.Width;
    }
    if (right.Width > 0) {
        right.UnitsPerValue = across / right.Width;
        chart.TopXDrawn.UnitsPerValue = down / right.Width;
    }
    left.Length = right.Length = chart.XDrawn.Length = TruncToInt(across);
}

void FindSteps(PGraph &chart)
{
    for (const AxisSide side : {AxisSide::Left, AxisSide::Right}) {
        const bool isLeft = side == AxisSide::Left;
        const DrawnScale &drawn = (isLeft ? chart.LeftDrawn : chart.RightDrawn)[0];
        AxisScale &axis = (isLeft ? chart.LeftAxis : chart.RightAxis)[0];
        if (!(drawn.Width > 0))
            continue;
        chart.ComputeAxisTicks(0, isLeft ? TickAxisType::Left : TickAxisType::Right);
        if (!axis.ManualSpacing) {
            axis.ManualMajorStep = drawn.MajorTickStep / 100;
            axis.ManualMinorStep = drawn.MinorTickStep / 100;
        }
    }
}

} // namespace

bool IsKeyBeside(const PGraph &chart)
{
    return Width(chart.GraphRect) >= Height(chart.GraphRect);
}

int StackedBarWidth(const PGraph &chart)
{
    constexpr float share = 0.01f;
    return std::max(TruncToInt(std::min(chart.LogicalExtent.Width, chart.LogicalExtent.Height) * share), 1);
}

bool LayOutPolarChart(PGraph &chart)
{
    constexpr float labelScale = 0.75f, leastShare = 0.2f;
    TakeLegendRoom(chart);
    chart.PolarLabelSize = {Scaled(chart.TextSize.Height, labelScale * chart.GridNumberScale),
                            Scaled(chart.TextSize.Width, labelScale * chart.GridNumberScale)};
    chart.DegreeLabelWidth = WidestRimLabel(chart);

    RECT grid = chart.GraphRect;
    const CharSize label = {chart.PolarLabelSize.Height, chart.DegreeLabelWidth};
    grid = {grid.left + label.Width, grid.top + label.Height, grid.right - label.Width, grid.bottom - label.Height};
    if (chart.PolarMode == StackedPolarView)
        ReserveKey(chart, grid);
    const bool fits = Width(grid) >= chart.LogicalExtent.Width * leastShare &&
                      Height(grid) >= chart.LogicalExtent.Height * leastShare;
    grid.right = std::max(grid.right, grid.left);
    grid.bottom = std::max(grid.bottom, grid.top);
    MakeSquare(grid);
    if (chart.Zoomed)
        ApplyZoom(chart, grid);
    chart.PlotRect = grid;
    chart.AxisRects[0] = chart.AxisFrameRect[0] = chart.GraphRect;
    FindRadii(chart);
    FindSteps(chart);
    return fits;
}
