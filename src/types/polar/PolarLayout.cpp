#include "types/polar/PolarLayout.h"

#include "chart/Rounding.h"
#include "chart/axes/GridNumber.h"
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
RECT Grown(const RECT &area, Extent by)
{
    return {area.left - by.Width, area.top - by.Height, area.right + by.Width, area.bottom + by.Height};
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

// Smaller than other numbers, as long as one can read them.
CharSize GridLabelSize(const PGraph &chart)
{
    constexpr float smaller = 0.75f;
    const CharSize text = chart.TextSize;
    const float least = text.Height > LegibleNumber ? float(LegibleNumber) / float(text.Height) : 1.0f;
    const float factor = std::max(smaller, least) * chart.GridNumberScale;
    return {Scaled(text.Height, factor), Scaled(text.Width, factor)};
}

int WidthOfDegrees(const PGraph &chart)
{
    constexpr int blanks = 3;
    return WidthOf(chart, "270" + std::string(size_t(chart.TextStep + blanks), 'X'));
}

// Names around the rim may be wider than degrees: a smaller grid leaves them the room between it and the
// edges of `area`, but not much smaller: longer names are cut there.
void MakeRoomForNames(PGraph &chart, RECT &grid, const RECT &area)
{
    chart.RimTextArea = area;
    if (chart.PointLabels.IsEmpty() || !ShowsDegrees(chart))
        return;
    const double half = Width(grid) / 2.0, middle = (double(grid.left) + grid.right) / 2;
    const double room = std::min(middle - area.left, area.right - middle);
    double radius = half, widest = 0;
    const double step = FindAngleSteps(chart).Major;
    for (int i = 0; i * step < FullTurn && i < chart.PointLabels.GetSize(); ++i) {
        const double outward = std::abs(std::cos(Radians(chart.SeparatorStyleOrPolarAngle + i * step)));
        constexpr double upright = 0.01;
        const int width = WidthOf(chart, chart.NameOfPoint(i)) + chart.PolarLabelSize.Width;
        if (outward > upright)
            radius = std::min(radius, (room - width) / outward);
        widest = std::max(widest, double(width));
    }
    constexpr double least = 0.65; // of a grid with degrees
    const int inset = TruncToInt(half - std::max(radius, half * least));
    grid = {grid.left + inset, grid.top + inset, grid.right - inset, grid.bottom - inset};
    chart.DegreeLabelWidth =
        std::max(chart.DegreeLabelWidth, std::min(TruncToInt(widest), int(area.right - grid.right)));
}

void ReserveKey(PGraph &chart, RECT &grid)
{
    const CharSize label = chart.PolarLabelSize;
    const int bar = StackedBarWidth(chart);
    grid.bottom -= 2 * label.Height; // for the scale
    chart.StackedLegendTextWidth = 0;
    if (!chart.ShowLegend)
        return;
    for (int subset = 0; subset < chart.SubsetCount; ++subset)
        chart.StackedLegendTextWidth =
            std::max(chart.StackedLegendTextWidth,
                     WidthOf(chart, Readable(chart, chart.SubsetLabels.GetLabel(subset)) + 'X'));
    chart.StackedLegendTextWidth = std::min(chart.StackedLegendTextWidth, Width(chart.GraphRect) / 3);
    if (IsKeyBeside(chart)) {
        const int room = chart.DegreeLabelWidth + 5 * label.Width + bar + chart.StackedLegendTextWidth;
        grid.right = std::min<int>(grid.right, chart.GraphRect.right - room);
    } else {
        grid.bottom = std::min<int>(grid.bottom, chart.GraphRect.bottom - 7 * label.Height - bar);
    }
}

// The middle is a pixel, so that lines through it and circles around it meet.
void MakeSquare(RECT &grid)
{
    const int width = Width(grid), height = Height(grid);
    const int size = std::min(width, height) - (std::min(width, height) + 1) % 2;
    grid.left += (width - size) / 2;
    grid.top += (height - size) / 2;
    grid.right = grid.left + size;
    grid.bottom = grid.top + size;
}

// The grid grows around its middle until the zoom box is as wide as the graph; then the box is moved there.
void ApplyZoom(const PGraph &chart, RECT &grid)
{
    const ScalePair &corner = chart.PolarZoomFractions, none = {};
    if (corner.X == none.X && corner.Y == none.Y) // a host can say that the chart is zoomed, but not where
        return;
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

// Radii begin at 0 unless the host says otherwise; negative ones then lie on the other side of the middle,
// and within the rim, too. Logarithms and wholly negative data have no 0.
void TakeRange(const AxisScale &axis, DrawnScale &scale)
{
    double min = axis.RangeMin, max = axis.RangeMax;
    const bool noneAbove = axis.SavedMax < -axis.SavedMin / 100; // but for rounding; the margin may be above
    if (!axis.Log && !MinFixed(axis.RangeMode) && max > 0 && !noneAbove) {
        if (!MaxFixed(axis.RangeMode))
            max = std::max(max, -min);
        min = 0;
    }
    scale.Log = axis.Log;
    SetRadii(scale, min, max);
}

void FindRadii(PGraph &chart)
{
    constexpr double hole = 0.1; // in the middle of a stacked polar chart, where the subsets begin
    DrawnScale &left = chart.LeftDrawn[0], &right = chart.RightDrawn[0];
    if (chart.UseVisibleLists && !chart.ComputeAxisRanges()) {
        SetRadii(left, 0, 0);
        SetRadii(right, 0, 0);
        return;
    }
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
    const auto read = [&chart](AxisScale &scale) {
        scale.Numbers = ReadNumberTemplate(Readable(chart, scale.NumberTemplate), chart.SeparatorCharacter());
    };
    read(chart.XAxis);
    for (const AxisSide side : {AxisSide::Left, AxisSide::Right}) {
        const bool isLeft = side == AxisSide::Left;
        const DrawnScale &drawn = (isLeft ? chart.LeftDrawn : chart.RightDrawn)[0];
        AxisScale &axis = (isLeft ? chart.LeftAxis : chart.RightAxis)[0];
        if (!(drawn.Width > 0))
            continue;
        read(axis);
        axis.Numbers.Grouping = axis.NumberTemplate.find(',') != std::string::npos;
        chart.ComputeAxisTicks(0, isLeft ? TickAxisType::Left : TickAxisType::Right);
        if (!axis.ManualSpacing) {
            axis.ManualMajorStep = drawn.MajorTickStep / 100;
            axis.ManualMinorStep = drawn.MinorTickStep / 100;
        }
    }
}

} // namespace

AngleSteps FindAngleSteps(const PGraph &chart)
{
    constexpr double least = 0.1; // more lines would only fill the disc
    const AxisScale &angles = chart.XAxis;
    if (!angles.ManualSpacing)
        return {};
    const auto usable = [=](double step) { return step > 0 ? std::max(step, least) : 1.0; };
    return {usable(angles.ManualMajorStep), usable(angles.ManualMinorStep)};
}

bool IsKeyBeside(const PGraph &chart)
{
    return Width(chart.GraphRect) >= Height(chart.GraphRect);
}

int StackedBarWidth(const PGraph &chart)
{
    constexpr float share = 0.02f;  // of the image
    constexpr int mostInGraph = 32; // in flat images
    const int side = std::min(Width(chart.GraphRect), Height(chart.GraphRect));
    return std::clamp(Scaled(chart.LogicalExtent.Width, share), 1, std::max(side / mostInGraph, 1));
}

bool LayOutPolarChart(PGraph &chart)
{
    constexpr float leastShare = 0.3f;
    TakeLegendRoom(chart);
    chart.PolarLabelSize = GridLabelSize(chart);
    chart.DegreeLabelWidth = WidthOfDegrees(chart);

    const Extent label = {chart.DegreeLabelWidth, chart.PolarLabelSize.Height};
    RECT grid = Grown(chart.GraphRect, {-label.Width, -label.Height});
    --grid.bottom; // the line of the rim
    if (chart.PolarMode == StackedPolarView)
        ReserveKey(chart, grid);
    const bool fits = Width(grid) >= chart.LogicalExtent.Width * leastShare &&
                      Height(grid) >= chart.LogicalExtent.Height * leastShare;
    grid.right = std::max(grid.right, grid.left);
    grid.bottom = std::max(grid.bottom, grid.top);
    const RECT withLabels = Grown(grid, label);
    MakeSquare(grid);
    MakeRoomForNames(chart, grid, withLabels);
    if (chart.Zoomed) {
        ApplyZoom(chart, grid);
        chart.RimTextArea = chart.GraphRect;
    }
    chart.PlotRect = grid;
    chart.AxisRects[0] = chart.AxisFrameRect[0] = chart.GraphRect;
    FindRadii(chart);
    FindSteps(chart);
    return fits;
}
