// Draws a linear X axis: the bottom or top one, an extra one, or only its marks along the separator between
// two bands. Measuring the height of rotated numbers shares the walk over the ticks.
#include "chart/Rounding.h"
#include "graph2d/BaseGrph.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr int LastDrawn = 3; // display code

struct XTick {
    double Value;
    double X;
    bool Major;
};

bool NearImage(const BaseGrph &chart, double x)
{
    const int width = chart.LogicalExtent.Width;
    return x >= Scaled(width, -0.02f) && x <= Scaled(width, 1.02f);
}

// The ticks inside the graph. Over points they follow the labelled ones.
std::vector<XTick> TicksOf(const BaseGrph &chart, const XSide &side)
{
    const RECT &graph = chart.GraphRect;
    const bool fromMinimum = chart.ContourBandsFromMinimum && chart.ObjectType != QCGRAPH;

    // A page of points that starts between two labels shifts them all.
    double shift = 0;
    if (chart.WorkingStyle.GraphTableDisplay <= 0 && chart.PointLabelOffset >= 1 &&
        chart.PointLabelCount != 0)
        shift = side.Drawn.UnitsPerValue * (side.Drawn.MajorTickStep / 100 - chart.PointLabelOffset);

    const auto walked = LinearTicks(side.Drawn, side.Drawn.MinorTickStep, side.Drawn.MajorTickStep,
                                    graph.right + 1 - graph.left + shift, fromMinimum);
    if (!walked || walked->empty() || !NearImage(chart, graph.left - shift + walked->front().Offset) ||
        !NearImage(chart, graph.right + 1))
        return {};

    std::vector<XTick> ticks;
    int labels = 0;
    for (const AxisTick &tick : *walked) {
        constexpr int pointMargin = 6; // at both ends of a point axis
        XTick placed = {tick.Value, graph.left - shift + tick.Offset, tick.Major};
        const int x = TruncToInt(placed.X);
        if (chart.PointLabelCount != 0 && labels >= chart.PointLabelCount)
            break;
        if (chart.PointIndexX && (x <= graph.left + pointMargin || x >= graph.right - pointMargin))
            continue;
        const bool last = placed.X >= graph.right - 1;
        if (last)
            placed.X = graph.right;
        labels += tick.Major;
        ticks.push_back(placed);
        if (last)
            break;
    }
    return ticks;
}

// Five digits before the point read 123+45, a single one 0+5.
std::string StationForm(std::string text)
{
    constexpr size_t digitsBehindPlus = 2;
    const size_t point = std::min(text.find('.'), text.size());
    if (point > digitsBehindPlus)
        return text.insert(point - digitsBehindPlus, 1, '+');
    return "0+" + text;
}

bool HasNumbers(const BaseGrph &chart, const XSide &side, AxisPass pass)
{
    return pass != AxisPass::BehindData && !side.TicksOnly && !chart.PointIndexX &&
           HasNumberStrip(side.Display);
}

GridNumberLabel NumberAt(BaseGrph &chart, const XSide &side, double value)
{
    GridNumberLabel label = GridNumberText(chart, side.Numbers, {.Value = side.Numbers.Shown(value)});
    if (chart.XNumbersVertical() && chart.XZeroPad)
        label.Text = StationForm(label.Text);
    return label;
}

// How far ticks reach, in text heights. They differ because the numbers stand closer to the upper axis.
struct TickReach {
    float Inside;         // major ticks without a grid line
    float Outside;        // major ticks
    float AlongSeparator; // major ticks that are repeated there
};
constexpr TickReach BottomReach = {0.35f, 0.6f, 0.35f}, TopReach = {0.5f, 0.5f, 0.25f};

class XAxisDrawing {
public:
    XAxisDrawing(BaseGrph &chart, DeviceContext &dc, const XSide &axis, AxisPass pass)
        : chart(chart), dc(dc), side(axis), pass(pass), guard(dc), pens(chart.MakeAxisPens()),
          gridOn(ShowsXGrid(chart.WorkingPlotSet.GridLines)), besideGraph(side.TicksOnly || side.IsExtra()),
          height(chart.TextSize.Height), numbered(HasNumbers(chart, side, pass))
    {
        dc.SetBkMode(TRANSPARENT);
        if (numbered)
            SelectText();
    }

    void DrawLine();
    void DrawMinorTick(int x);
    void DrawMajorTick(int x);
    void DrawNumber(const XTick &tick);

private:
    int Inside(int distance) const { return side.AtTop ? side.LineY + distance : side.LineY - distance; }
    int Outside(int distance) const { return Inside(-distance); }
    int FarY() const { return side.AtTop ? chart.GraphRect.bottom : chart.AxisRects[0].top; }
    void SelectText();
    void VerticalLine(const Pen &pen, int x, int from, int to);

    BaseGrph &chart;
    DeviceContext &dc;
    XSide side;
    AxisPass pass;
    StateGuard guard;
    AxisPens pens;
    bool gridOn;
    bool besideGraph; // not at an edge of the graph: no grid lines
    int height;       // of the chart's text
    bool numbered;
    CharSize numberSize;
    Font numberFont;
    TextDirection direction = LevelText;
    int endOfLast = std::numeric_limits<int>::min();
};

void XAxisDrawing::SelectText()
{
    const bool rotated = chart.XNumbersVertical();
    direction = !rotated ? LevelText : chart.XNumbersUpward ? UpwardText : DownwardText;
    numberSize = rotated ? chart.AxisNumberSize() : FitNumbersAcross(chart, side.Drawn, side.Numbers);
    numberFont = chart.CreateChartFont(numberSize, chart.WorkingStyle.LabelFont, direction);
    dc.SelectFont(numberFont);
    chart.SetTextColor(dc, side.Color == 1 ? chart.WorkingColors.DeskForeColor : side.Color);
    dc.SetTextAlign((rotated ? TA_LEFT : TA_CENTER) | TA_TOP);
}

void XAxisDrawing::VerticalLine(const Pen &pen, int x, int from, int to)
{
    dc.SelectPen(pen);
    chart.DrawGapLine(dc, x, from, to);
}

void XAxisDrawing::DrawLine()
{
    const RECT &graph = chart.GraphRect;
    const int y = side.LineY;
    if (chart.XAxisHotSpots)
        chart.HotSpotLists[AxesAndSeparators].Add({graph.left, y - height / 2, graph.right, y + height / 2,
                                                   HotSpotXAxisOrSeparator, side.AtTop,
                                                   side.IsExtra() ? side.Index + 1 : 0});
    if (!side.IsExtra())
        return;
    const int cap = height / 3;
    dc.SelectPen(pens.Axis);
    dc.MoveTo(graph.left, y);
    dc.LineTo(graph.right, y);
    for (int x : {graph.left, graph.right}) {
        dc.MoveTo(x, y + cap);
        dc.LineTo(x, y - cap);
    }
}

void XAxisDrawing::DrawMinorTick(int x)
{
    if (side.TickStyle == NoMinorTicks || (pass == AxisPass::InFrontOfData && side.TickStyle != TicksOutside))
        return;
    const bool extended = side.TicksExtended && gridOn;
    const Pen &pen = extended ? pens.Extension : pens.MinorTick;
    if (extended && !besideGraph && pass != AxisPass::InFrontOfData)
        VerticalLine(pen, x, side.LineY, FarY());
    else if (!extended || (side.AtTop && !chart.XAxisPositionsSwapped))
        VerticalLine(pen, x, side.LineY,
                     side.TickStyle == TicksInside || besideGraph ? Inside(height / 2) : Outside(height / 2));
}

void XAxisDrawing::DrawMajorTick(int x)
{
    const TickReach &reach = side.AtTop ? TopReach : BottomReach;
    const int y = side.LineY;
    const bool cut = pass == AxisPass::BehindData || WithoutNumbers(side.Display);
    const int end = cut ? y : Outside(Scaled(height, side.TicksOnly ? reach.AlongSeparator : reach.Outside));

    if (gridOn) {
        const bool inward = side.TickStyle == TicksInside || (besideGraph && !side.AtTop);
        const int start = pass == AxisPass::InFrontOfData ? y
                          : !besideGraph && side.OwnsGrid ? FarY()
                          : inward                        ? Inside(Scaled(height, reach.Inside))
                                                          : y;
        VerticalLine(pens.Grid, x, start, end);
    }
    // An axis that shares the graph with another one shows its ticks inside, too, where no grid line begins.
    const bool swapped = chart.XAxisPositionsSwapped != 0, bottomUsed = chart.XDrawn.Used != 0;
    const bool leads =
        side.AtTop ? swapped || !bottomUsed || chart.TopXAxis.ForceShown : !(swapped && bottomUsed);
    const bool fromLine = !besideGraph && (side.TickStyle == TicksOutside || gridOn) && leads;
    VerticalLine(pens.Axis, x, fromLine ? y : Inside(height / 2), end);
}

void XAxisDrawing::DrawNumber(const XTick &tick)
{
    if (!numbered)
        return;
    const GridNumberLabel number = NumberAt(chart, side, tick.Value);
    const int length = numberFont.TextWidth(number.Text);
    const int gap = TruncToInt(height * chart.XNumberGap);

    int x = TruncToInt(tick.X);
    int y = side.LineY;
    if (direction == LevelText) {
        y += side.AtTop ? -height - Scaled(height, 0.4f) - gap : height / 2 + gap;
    } else {
        // Rotated texts stand beside their reference point: left of it when they read downward.
        const bool downward = direction == DownwardText, beginsAtTick = downward != side.AtTop;
        const int shift = Scaled(numberSize.Width, beginsAtTick ? 1.25f : 1.0f);
        x += downward ? shift : -shift;
        const int distance =
            height / 2 + gap + (side.AtTop ? 0 : Scaled(height, 0.2f)) + (beginsAtTick ? 0 : length);
        y += side.AtTop ? -distance : distance;
    }
    const int thickness = numberSize.Height;
    RECT area = direction == LevelText    ? RECT{x - length / 2, y, x - length / 2 + length, y + height}
                : direction == UpwardText ? RECT{x, y - length, x + thickness, y}
                                          : RECT{x - thickness, y, x, y + length};
    // The numbers at the ends of the axis may be wider than the room beside the graph.
    const int shift = std::max<int>(std::min<int>(chart.LogicalExtent.Width - area.right, 0), -area.left);
    x += shift;
    area.left += shift;
    area.right += shift;
    // A host's text may be wider than the numbers of the axis.
    if (area.left < endOfLast)
        return;
    endOfLast = area.right;
    chart.DrawLabelText(dc, x, y, number.Text);
    if (!chart.GridNumberHotSpots)
        return;
    AddGridNumberHotSpot(chart,
                         {area.left, area.top, area.right, area.bottom,
                          side.AtTop ? HotSpotTopNumber : HotSpotBottomNumber, 0, 0},
                         number.Value);
}

} // namespace

CharSize FitNumbersAcross(BaseGrph &chart, const DrawnScale &drawn, GridNumberStyle &style)
{
    const CharSize size = chart.AxisNumberSize();
    style.Grouped = style.Template.find(',') != std::string::npos;
    GridNumberStyle plain = style;
    plain.OfferedToHost = false;
    size_t longest = 0;
    for (double end : {drawn.Min, drawn.Max})
        longest = std::max(longest, GridNumberText(chart, plain, {.Value = plain.Shown(end)}).Text.size());
    constexpr int gap = 3; // characters
    const int characters = int(longest) + gap;
    const int spacing = TruncToInt(drawn.MajorTickStep / 100 * drawn.UnitsPerValue);
    if (characters * size.Width <= spacing)
        return size;
    const int width = spacing / characters;
    return {TruncToInt(width / double(WidthPerHeight)), width};
}

void BaseGrph::DrawXAxis(DeviceContext &dc, const XSide &side, AxisPass pass)
{
    if (!(side.IsExtra() || side.Drawn.Used) || side.Display > LastDrawn || side.Log)
        return;
    XAxisDrawing axis(*this, dc, side, pass);
    axis.DrawLine();
    for (const XTick &tick : TicksOf(*this, side)) {
        if (!tick.Major) {
            axis.DrawMinorTick(TruncToInt(tick.X));
            continue;
        }
        axis.DrawMajorTick(TruncToInt(tick.X));
        axis.DrawNumber(tick);
    }
}

int BaseGrph::MeasureXAxisLabels(const XSide &side)
{
    if (!(side.IsExtra() || side.Drawn.Used) || side.Log)
        return 0;
    const CharSize size = AxisNumberSize();
    int room = size.Height;
    if (XNumbersVertical()) {
        const std::vector<XTick> ticks = TicksOf(*this, side);
        if (side.Display > LastDrawn || ticks.empty())
            return 0;
        room = 0;
        const Font font = CreateChartFont(size, WorkingStyle.LabelFont);
        for (const XTick &tick : ticks) {
            if (tick.Major && HasNumbers(*this, side, AxisPass::InFrontOfData))
                room = std::max(room, font.TextWidth(NumberAt(*this, side, tick.Value).Text));
        }
        // The title above stands closer to its axis than the one below.
        if (side.AtTop)
            room += TextSize.Height / 4;
    }
    return XNumberRoom() + room;
}

int BaseGrph::MeasureDateTimeXAxis()
{
    return 0;
}
