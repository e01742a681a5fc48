// Draws an X axis: the bottom or top one, an extra one, or only its marks along the separator between two
// bands. Measuring the height of rotated numbers shares the walk over the ticks.
#include "chart/Rounding.h"
#include "chart/axes/NumberWriter.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/SwappedAxes.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

// A position on the axis that the walks produce and both drawing and measuring consume. X stays
// unrounded until a line or a number is placed. A linear axis leaves Decade empty, and that alone
// tells DrawXAxis and NumberAt which kind of tick they have.
struct XTick {
    double Value;
    double X;
    bool Numbered;
    std::optional<DecadeTick> Decade = {}; // of a logarithmic axis
};

// Tolerates 2 percent of the image's width on either side: at a width of 1000, about -20 to 1020.
bool NearImage(const BaseGrph &chart, double x)
{
    const int width = chart.LogicalExtent.Width;
    return x >= Scaled(width, -0.02f) && x <= Scaled(width, 1.02f);
}

TextDirection DirectionOfNumbers(const BaseGrph &chart)
{
    return !chart.XNumbersVertical() ? LevelText : chart.XNumbersUpward ? UpwardText : DownwardText;
}

// The ticks of a linear axis inside the graph. Over points they follow the labelled ones.
std::vector<XTick> LinearTicksOf(const BaseGrph &chart, const XSide &side)
{
    const RECT &graph = chart.GraphRect;
    const bool fromMinimum = chart.ContourBandsFromMinimum && chart.ObjectType != QCGRAPH;

    // A page of points that starts between two labels shifts them all.
    double shift = 0;
    // MajorTickStep holds hundredths of a point, so with a step of 5 points and a first label at
    // point 3 the shift is 5 - 3 = 2 points. Moving the ticks left by it puts them at 3, 8, 13,
    // the places that PointAxis::PlaceOf gives.
    if (chart.WorkingStyle.GraphTableDisplay <= 0 && chart.PointLabelOffset >= 1 &&
        chart.PointLabelCount != 0)
        shift = side.Drawn.UnitsPerValue * (side.Drawn.MajorTickStep / 100 - chart.PointLabelOffset);

    // The walk is longer by the shift, because its ticks are moved left by as much and would
    // otherwise end before the right edge.
    const auto walked = LinearTicks(side.Drawn, side.Drawn.MinorTickStep, side.Drawn.MajorTickStep,
                                    graph.right + 1 - graph.left + shift, fromMinimum);
    // A first tick or a right edge far beyond the image means that the scale or the rectangle is
    // unusable, and the axis gets no ticks.
    if (!walked || walked->empty() || !NearImage(chart, graph.left - shift + walked->front().Offset) ||
        !NearImage(chart, graph.right + 1))
        return {};

    std::vector<XTick> ticks;
    int labels = 0;
    for (const AxisTick &tick : *walked) {
        constexpr int pointMargin = 6; // at both ends of a point axis
        XTick placed = {tick.Value, graph.left - shift + tick.Offset, tick.Major};
        const int x = TruncToInt(placed.X);
        // Once the last label has its tick, the minor ticks behind it are left out as well.
        if (chart.PointLabelCount != 0 && labels >= chart.PointLabelCount)
            break;
        // Ticks skipped here are not counted as labels, since the count is raised further down.
        if (chart.PointIndexX && (x <= graph.left + pointMargin || x >= graph.right - pointMargin))
            continue;
        // A tick within one unit of the right edge, or past it, is put exactly on the edge and
        // ends the walk, so that rounding neither loses it nor draws it beside the frame.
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
    // Without a point the whole text counts as standing before it: 12345 has its end at 5, and the
    // plus goes in at 3. Texts of one or two characters get the leading 0+ instead.
    const size_t point = std::min(text.find('.'), text.size());
    if (point > digitsBehindPlus)
        return text.insert(point - digitsBehindPlus, 1, '+');
    return "0+" + text;
}

// The pass behind the data writes no numbers, and neither does a Graph, whose points have labels
// of their own. Measuring asks the same question, so that room is taken just for what will be
// written.
bool HasNumbers(const BaseGrph &chart, const XSide &side, AxisPass pass)
{
    return pass != AxisPass::BehindData && !side.TicksOnly && chart.ObjectType != QCGRAPH &&
           HasNumberStrip(side.Display);
}

struct XNumber {
    NumberPieces Text;
    double Value; // as hosts and hot spots report it
};

// Thinning, measuring and drawing all get their texts here, which keeps the measured lengths in
// step with what is drawn.
XNumber NumberAt(BaseGrph &chart, const GridNumberStyle &style, const XTick &tick)
{
    if (tick.Decade)
        return {DecadeNumberText(chart, style, *tick.Decade), tick.Value};
    const GridNumberLabel label = GridNumberText(chart, style, {.Value = style.Shown(tick.Value)});
    const bool isStation = chart.XNumbersVertical() && chart.XZeroPad;
    return {{.Mantissa = isStation ? StationForm(label.Text) : label.Text}, label.Value};
}

// Logarithmic axes

// Chooses among the numbers of a logarithmic axis ever fewer and rounder ones, as `degree` grows.
constexpr int TwoAndFive = 2; // the degree that leaves them between powers of ten
// Degree 0 takes every tick, 1 the even digits, 2 the digits 2 and 5, 3 each power of ten, and
// from 4 on every 2nd, 5th, 10th power and so forth. A 5 is thus missing at degree 1 and back at
// degree 2.
bool IsRound(const DecadeTick &tick, int degree)
{
    constexpr int steps[] = {1, 2, 5, 10, 20, 50, 100, 200, 500}, evenNumbers = 1;
    const long long digits = std::llround(TimesPowerOfTen(tick.Multiplier, tick.Decimals));
    const size_t last = std::size(steps) - 1;
    // Multipliers with decimals are thinned by their digits alone: 120 passes up to degree 4,
    // whose step is 20, and fails at degree 5, whose step is 50.
    if (tick.Decimals > 0)
        return digits % steps[std::min(size_t(degree), last)] == 0;
    const bool beginsDecade = digits == 1 || digits == 10;
    if (degree <= TwoAndFive && !beginsDecade)
        return degree == 0 || (degree == evenNumbers ? digits % 2 == 0 : digits == 2 || digits == 5);
    // Ten times a decade is the start of the next one: digits 10 in decade 2 count as power 3.
    const int power = tick.Decade + (digits == 10);
    return beginsDecade && power % steps[std::min(size_t(std::max(degree - TwoAndFive - 1, 0)), last)] == 0;
}

// Keeps as many numbers as have room side by side.
void ThinNumbers(BaseGrph &chart, const XSide &side, std::vector<XTick> &ticks)
{
    constexpr int mostDegrees = 12;
    const CharSize size = chart.AxisNumberSize();
    const TextDirection direction = DirectionOfNumbers(chart);
    const NumberWriter writer(chart, size, direction);
    GridNumberStyle style = side.Numbers;
    // The trial texts are made without the host, so a text that it changes later may have another
    // width. DrawNumber therefore checks for overlap again.
    style.OfferedToHost = false;
    std::vector<double> widths;
    // Each tick is measured, numbered or not, because a later degree may choose one that had no
    // number. Level texts include a character of space; turned ones take just the height of a
    // text.
    for (const XTick &tick : ticks)
        widths.push_back(direction == LevelText
                             ? writer.Length(NumberAt(chart, style, tick).Text) + size.Width
                             : size.Height);

    // Where only even numbers stand between the powers of ten, a 5 may replace some of them.
    const bool hasNumbersBetween = std::any_of(ticks.begin(), ticks.end(), [](const XTick &tick) {
        return tick.Numbered && !IsRound(*tick.Decade, TwoAndFive + 1);
    });
    // Needs ticks that have a Decade. With 2, 4, 6 and 8 numbered between the powers, degree 2
    // keeps the 2 and adds the 5, although the 5 was not numbered before.
    const auto isChosen = [hasNumbersBetween](const XTick &tick, int degree) {
        return IsRound(*tick.Decade, degree) &&
               (tick.Numbered || (hasNumbersBetween && degree == TwoAndFive));
    };
    // Relies on ticks that run from left to right. Texts may touch: one of width 40 at 100 ends at
    // 120, where one of width 20 at 130 may begin.
    const auto haveRoom = [&](int degree) {
        double end = -std::numeric_limits<double>::infinity();
        for (size_t i = 0; i < ticks.size(); ++i) {
            if (!isChosen(ticks[i], degree))
                continue;
            if (ticks[i].X - widths[i] / 2 < end)
                return false;
            end = ticks[i].X + widths[i] / 2;
        }
        return true;
    };
    const auto count = [&](int degree) {
        return std::count_if(ticks.begin(), ticks.end(),
                             [&](const XTick &tick) { return isChosen(tick, degree); });
    };
    int degree = 0;
    // Thinning stops early when the next degree would leave fewer than two numbers, since a scale
    // cannot be read from one. What still overlaps then is dropped by DrawNumber.
    while (degree < mostDegrees && !haveRoom(degree) && count(degree + 1) > 1)
        ++degree;
    // Only the numbers go: DrawDecadeMark still draws the marks of these ticks. The flags can be
    // overwritten in place because hasNumbersBetween was settled before.
    for (XTick &tick : ticks)
        tick.Numbered = isChosen(tick, degree);
}

// The scale's minimum is a logarithm here: a tick whose Log is 3, over a minimum of 1 at 200 units
// per decade, stands 400 units from the left edge.
std::vector<XTick> DecadeTicksOf(BaseGrph &chart, const XSide &side)
{
    const DrawnScale &drawn = side.Drawn;
    std::vector<XTick> ticks;
    for (const DecadeTick &tick :
         DecadeTicks({drawn.Min, drawn.Max}, {drawn.DataSpanMin, drawn.DataSpanMax}, chart.LogDecadeLimit))
        ticks.push_back({tick.Value, chart.GraphRect.left + (tick.Log - drawn.Min) * drawn.UnitsPerValue,
                         tick.Numbered, tick});
    // Has to follow the loop, as it compares the final positions of neighbouring ticks.
    ThinNumbers(chart, side, ticks);
    return ticks;
}

std::vector<XTick> TicksOf(BaseGrph &chart, const XSide &side)
{
    return side.Log ? DecadeTicksOf(chart, side) : LinearTicksOf(chart, side);
}

// Drawing

// How far ticks reach, in text heights. They differ because the numbers stand closer to the upper axis.
struct TickReach {
    float Inside;         // major ticks without a grid line
    float Outside;        // major ticks
    float AlongSeparator; // major ticks that are repeated there
};
constexpr TickReach BottomReach = {0.35f, 0.6f, 0.35f}, TopReach = {0.5f, 0.5f, 0.25f};

// Draws one axis in one pass. It must live for the whole walk, and its ticks must come from left
// to right, because it remembers where the last number ended.
class XAxisDrawing {
public:
    XAxisDrawing(BaseGrph &chart, DeviceContext &dc, const XSide &axis, AxisPass pass)
        : chart(chart), dc(dc), side(axis), pass(pass), guard(dc), pens(chart.MakeAxisPens()),
          gridOn(ShowsXGrid(chart.WorkingPlotSet.GridLines)), besideGraph(side.TicksOnly || side.IsExtra()),
          height(chart.TextSize.Height), hasNumbers(HasNumbers(chart, side, pass)),
          direction(DirectionOfNumbers(chart))
    {
        dc.SetBkMode(TRANSPARENT);
        if (hasNumbers)
            SelectText();
    }

    void DrawLine();
    void DrawMinorTick(int x);
    void DrawMajorTick(int x);
    void DrawDecadeMark(const DecadeTick &tick, bool numbered, int x);
    void DrawNumber(const XTick &tick);

private:
    // Y grows downward, so inside is below the line of a top axis and above that of a bottom one:
    // with a bottom line at 500, Inside(10) is 490 and Outside(10) is 510.
    int Inside(int distance) const { return side.AtTop ? side.LineY + distance : side.LineY - distance; }
    int Outside(int distance) const { return Inside(-distance); }
    int FarY() const { return side.AtTop ? chart.GraphRect.bottom : chart.AxisRects[0].top; }
    void SelectText();
    void VerticalLine(const Pen &pen, int x, int from, int to);

    BaseGrph &chart;
    DeviceContext &dc;
    // A copy, because fitting the numbers changes their style and the caller's axis must stay as
    // it is.
    XSide side;
    AxisPass pass;
    StateGuard guard;
    AxisPens pens;
    bool gridOn;
    bool besideGraph; // not at an edge of the graph: no grid lines
    int height;       // of the chart's text
    bool hasNumbers;
    CharSize numberSize;
    // This and the size are set only when there are numbers; DrawNumber returns before it would
    // use them otherwise.
    NumberWriter writer;
    TextDirection direction;
    int endOfLast = std::numeric_limits<int>::min();
};

void XAxisDrawing::SelectText()
{
    // Logarithmic numbers keep the full size, since ThinNumbers has measured them with it, and
    // turned ones do not compete for width by their length.
    const bool fitted = direction == LevelText && !side.Log;
    // Comes before the writer, which needs the resulting size. It also settles the grouping of
    // digits that DrawNumber will use.
    numberSize = fitted ? FitNumbersAcross(chart, side.Drawn, side.Numbers) : chart.AxisNumberSize();
    writer = NumberWriter(chart, numberSize, direction);
    chart.SetTextColor(dc, side.Color == 1 ? chart.WorkingColors.DeskForeColor : side.Color);
    dc.SetTextAlign(TA_LEFT | TA_TOP);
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
    // Every axis gets its hot spot, half a text height to both sides of the line. Extra axes
    // report their index from 1, the others 0.
    if (chart.XAxisHotSpots)
        chart.HotSpotLists[AxesAndSeparators].Add({graph.left, y - height / 2, graph.right, y + height / 2,
                                                   HotSpotXAxisOrSeparator, side.AtTop,
                                                   side.IsExtra() ? side.Index + 1 : 0});
    // The regular axes get no line here; an extra one has its own, with a cap at each end.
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
    // In front of the data only ticks that point outward are drawn, so that none covers the data.
    if (side.TickStyle == NoMinorTicks || (pass == AxisPass::InFrontOfData && side.TickStyle != TicksOutside))
        return;
    const bool extended = side.TicksExtended && gridOn;
    const Pen &pen = extended ? pens.Extension : pens.MinorTick;
    // Extended ticks cross the whole graph like grid lines. Where that is not possible, an
    // extended tick is left out, except at a top axis whose place is not swapped, which gets a
    // short one.
    if (extended && !besideGraph && pass != AxisPass::InFrontOfData)
        VerticalLine(pen, x, side.LineY, FarY());
    else if (!extended || (side.AtTop && !XAxesSwapped(chart)))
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
        // In front of the data the grid line shrinks to its part outside the graph. Behind it, it
        // spans the graph if this axis owns the grid, and is otherwise a short inner tick or
        // nothing inside.
        const int start = pass == AxisPass::InFrontOfData ? y
                          : !besideGraph && side.OwnsGrid ? FarY()
                          : inward                        ? Inside(Scaled(height, reach.Inside))
                                                          : y;
        VerticalLine(pens.Grid, x, start, end);
    }
    // An axis that shares the graph with another one shows its ticks inside, too, where no grid line begins.
    const bool swapped = XAxesSwapped(chart), bottomUsed = chart.XDrawn.Used != 0;
    // With both axes in use and not swapped, the bottom one leads and the top one does not, unless
    // it is forced to show.
    const bool leads =
        side.AtTop ? swapped || !bottomUsed || chart.TopXAxis.ForceShown : !(swapped && bottomUsed);
    const bool fromLine = !besideGraph && (side.TickStyle == TicksOutside || gridOn) && leads;
    // Drawn after the grid line, so that the axis pen stays on top where both cover the same
    // stretch.
    VerticalLine(pens.Axis, x, fromLine ? y : Inside(height / 2), end);
}

// Between the powers of ten there are lines, too.
void XAxisDrawing::DrawDecadeMark(const DecadeTick &tick, bool numbered, int x)
{
    if (!tick.Marked)
        return;
    const TickReach &reach = side.AtTop ? TopReach : BottomReach;
    const int y = side.LineY, shortTick = Scaled(height, 0.35f);
    // Only a tick that really has a number reaches out to it; thinned ones get the short form.
    const bool leadsToNumber = numbered && pass != AxisPass::BehindData && HasNumberStrip(side.Display);
    const bool across = gridOn && side.OwnsGrid && !besideGraph;
    const bool endsOutside = side.TickStyle == TicksOutside && (!across || side.AtTop);
    const int end = leadsToNumber
                        ? Outside(Scaled(height, side.TicksOnly ? reach.AlongSeparator : reach.Outside))
                    : endsOutside ? Outside(shortTick)
                                  : y;
    if (pass != AxisPass::InFrontOfData && across)
        VerticalLine(tick.Minor ? pens.Extension : pens.Grid, x, FarY(), y);
    // A line across the graph already covers the inside, so an inner tick is drawn only without
    // one.
    const bool beginsInside = pass != AxisPass::InFrontOfData && !across && side.TickStyle == TicksInside;
    VerticalLine(tick.Minor ? pens.MinorTick : pens.Axis, x, beginsInside ? Inside(shortTick) : y, end);
}

void XAxisDrawing::DrawNumber(const XTick &tick)
{
    if (!hasNumbers)
        return;
    const XNumber number = NumberAt(chart, side.Numbers, tick);
    const int length = writer.Length(number.Text);
    const int gap = TruncToInt(height * chart.XNumberGap);

    int x = TruncToInt(tick.X);
    int y = side.LineY;
    if (direction == LevelText) {
        x -= (length + 1) / 2;
        y += side.AtTop ? -numberSize.Height - Scaled(height, 0.4f) - gap : height / 2 + gap;
    } else {
        // Rotated texts stand beside their reference point: left of it when they read downward.
        const bool downward = direction == DownwardText, beginsAtTick = downward != side.AtTop;
        // A downward text at the bottom and an upward one at the top begin at the tick. The other
        // two end there, so that their reference point lies further out by the text's length.
        const int shift = Scaled(numberSize.Width, beginsAtTick ? 1.25f : 1.0f);
        x += downward ? shift : -shift;
        const int distance =
            height / 2 + gap + (side.AtTop ? 0 : Scaled(height, 0.2f)) + (beginsAtTick ? 0 : length);
        y += side.AtTop ? -distance : distance;
    }
    const int thickness = numberSize.Height;
    // The box that the text covers from its reference point: upward text rises from y, downward
    // text extends to the left of x.
    RECT area = direction == LevelText    ? RECT{x, y, x + length, y + thickness}
                : direction == UpwardText ? RECT{x, y - length, x + thickness, y}
                                          : RECT{x - thickness, y, x, y + length};
    // The numbers at the ends of the axis may be wider than the room beside the graph.
    const int shift = std::max<int>(std::min<int>(chart.LogicalExtent.Width - area.right, 0), -area.left);
    // In an image 1000 wide, a text from 960 to 1012 moves left by 12, and one that starts at -8
    // moves right by 8. If both edges are exceeded, the left one wins. The area moves along, as
    // the overlap test and the hot spot use it.
    x += shift;
    area.left += shift;
    area.right += shift;
    // A host's text may be wider than the numbers of the axis.
    if (area.left < endOfLast)
        return;
    // Only a drawn number moves this limit, so a skipped one does not keep out the next.
    endOfLast = area.right;
    writer.Draw(chart, dc, {x, y}, number.Text);
    if (!chart.GridNumberHotSpots)
        return;
    AddGridNumberHotSpot(chart,
                         {area.left, area.top, area.right, area.bottom,
                          side.AtTop ? HotSpotTopNumber : HotSpotBottomNumber, 0, 0},
                         number.Value);
}

} // namespace

// Returns the normal size, or a smaller one if the numbers would meet, and sets the grouping in
// the caller's style. Only the two ends of the scale are measured and stand for all numbers
// between them.
CharSize FitNumbersAcross(BaseGrph &chart, const DrawnScale &drawn, GridNumberStyle &style)
{
    const CharSize size = chart.AxisNumberSize();
    style.Grouped = style.Template.find(',') != std::string::npos;
    GridNumberStyle plain = style;
    plain.OfferedToHost = false;
    size_t longest = 0;
    int widest = 0;
    for (double end : {drawn.Min, drawn.Max}) {
        const std::string text = GridNumberText(chart, plain, {.Value = plain.Shown(end)}).Text;
        longest = std::max(longest, text.size());
        widest = std::max(widest, chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text}));
    }
    // The step is in hundredths: 500 at 40 units per value makes 200 units between numbers.
    const int spacing = TruncToInt(drawn.MajorTickStep / 100 * drawn.UnitsPerValue);
    if (widest + size.Width <= spacing)
        return size;
    constexpr int gap = 3; // characters
    const int characters = int(longest) + gap;
    // With 200 units and a longest text of 7 characters, 200 / (7 + 3) gives a width of 20. A
    // spacing of fewer units than characters gives a size of zero.
    const int width = spacing / characters;
    return {TruncToInt(width / double(WidthPerHeight)), width};
}

void BaseGrph::DrawXAxis(DeviceContext &dc, const XSide &side, AxisPass pass)
{
    // An extra axis is drawn even when the scale of its own is not marked as used.
    if (!(side.IsExtra() || side.Drawn.Used) || !ShowsScale(side.Display))
        return;
    XAxisDrawing axis(*this, dc, side, pass);
    axis.DrawLine();
    for (const XTick &tick : TicksOf(*this, side)) {
        const int x = TruncToInt(tick.X);
        if (tick.Decade)
            axis.DrawDecadeMark(*tick.Decade, tick.Numbered, x);
        else if (tick.Numbered)
            axis.DrawMajorTick(x);
        else
            axis.DrawMinorTick(x);
        if (tick.Numbered)
            axis.DrawNumber(tick);
    }
}

int BaseGrph::MeasureXAxisLabels(const XSide &side)
{
    if (!(side.IsExtra() || side.Drawn.Used))
        return 0;
    const CharSize size = AxisNumberSize();
    // Level numbers take one text height whatever they say, so the ticks are walked only for
    // turned ones.
    int room = size.Height;
    if (XNumbersVertical()) {
        const std::vector<XTick> ticks = TicksOf(*this, side);
        if (!ShowsScale(side.Display) || ticks.empty())
            return 0;
        room = 0;
        const NumberWriter writer(*this, size, DirectionOfNumbers(*this));
        for (const XTick &tick : ticks) {
            // Asks for the front pass, because the one behind the data has no numbers and would
            // measure nothing.
            if (tick.Numbered && HasNumbers(*this, side, AxisPass::InFrontOfData))
                room = std::max(room, writer.Length(NumberAt(*this, side.Numbers, tick).Text));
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
