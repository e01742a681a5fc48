// Draws a Y axis of one band: ticks, lines across the graph, numbers, and the separator below the band. The
// same walk over the numbers finds out beforehand whether numbers of neighbouring bands would overlap.
#include "chart/Rounding.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/layout/AxisTitles.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

// The vertical line from which ticks and numbers start. Distances grow away from the graph.
struct AxisLine {
    int X;
    int FarX;      // the opposite edge of the graph
    int Outward;   // -1 left, 1 right
    int ShadowGap; // room of the graph's shadow, which ticks and numbers must pass

    int Inside(int distance) const { return X - Outward * distance; }
    int Outside(int distance) const { return X + Outward * distance; }
};

// Beside earlier axes of its group an axis has a line of its own.
bool HasOwnLine(const YSide &side)
{
    const int display = side.EdgeSettings.Display;
    return side.GroupOffset != 0 && (HasNumberStrip(display) || display == NumbersAtEdge);
}

AxisLine LineOf(const BaseGrph &chart, const YSide &side)
{
    const bool atLeft = side.Edge == AxisSide::Left;
    const RECT &graph = chart.GraphRect;
    const int edge = atLeft ? graph.left : graph.right, far = atLeft ? graph.right : graph.left;
    const int outward = atLeft ? -1 : 1, shadow = atLeft ? 0 : chart.ShadowDepth.Width;
    if (side.GroupOffset == 0)
        return {edge, far, outward, shadow};
    // The line stands inside the room of the axis, so that its ticks have space on both sides.
    const int offset = side.GroupOffset + shadow - (HasOwnLine(side) ? side.TickLength : 0);
    return {edge + outward * offset, far, outward, 0};
}

// Logarithmic scales and stretched ranges may put an end of the axis far outside the image.
bool NearImage(const BaseGrph &chart, double y)
{
    const int height = chart.LogicalExtent.Height;
    return y >= Scaled(height, -0.02f) && y <= Scaled(height, 1.02f);
}

// The ticks of a linear axis; nothing when it cannot be drawn.
std::optional<std::vector<AxisTick>> TicksOf(const BaseGrph &chart, const YSide &side)
{
    constexpr double rounding = 0.5; // logical units; the last tick may stand at the very end
    auto ticks = LinearTicks(side.Drawn, side.Drawn.MinorTickStep, side.Drawn.MajorTickStep,
                             side.Band.bottom - side.Band.top + rounding, chart.ContourBandsFromMinimum != 0);
    if (ticks && !ticks->empty() && !NearImage(chart, side.Band.bottom - ticks->front().Offset))
        return std::nullopt;
    if (!NearImage(chart, side.Band.top - 1))
        return std::nullopt;
    return ticks;
}

std::vector<DecadeTick> DecadesOf(const BaseGrph &chart, const YSide &side)
{
    return DecadeTicks({side.Drawn.Min, side.Drawn.Max}, {side.Drawn.DataSpanMin, side.Drawn.DataSpanMax},
                       chart.LogDecadeLimit);
}

double YOf(const YSide &side, const DecadeTick &tick)
{
    return side.Band.bottom - side.Drawn.UnitsPerValue * (tick.Log - side.Drawn.Min);
}

// Horizontal numbers run from their reference point away from the graph, those at its edge into it.
bool RunsLeft(const YSide &side)
{
    return (side.Edge == AxisSide::Left) != (side.Display == NumbersAtEdge);
}

// The reference point of the numbers.
int NumberX(const BaseGrph &chart, const YSide &side)
{
    const AxisLine line = LineOf(chart, side);
    const int width = chart.TextSize.Width;
    if (side.Display == NumbersAtEdge)
        return line.Inside(width / 2);
    int distance = line.ShadowGap + width + TruncToInt(width * chart.YNumberGap);
    // Rotated numbers lie between this point and the axis.
    distance += chart.MinorSpacingRule ? chart.AxisNumberSize().Height : side.GapAfterTick(chart);
    if (side.Drawn.Log && side.Edge == AxisSide::Right && side.EdgeSettings.TickStyle == TicksOutside)
        distance += width / 2; // their ticks are longer
    return line.Outside(distance);
}

// What a number takes of the axis.
struct Span {
    int Top;
    int Bottom;
};

// Cells of level numbers may share their blank rows.
Span WithoutBlankRows(Span cell)
{
    return {cell.Bottom - Scaled(cell.Bottom - cell.Top, 0.8f), cell.Bottom};
}

// Leaves out numbers that would touch the one below them.
class Thinning {
public:
    bool Passes(Span number)
    {
        if (number.Bottom > last)
            return false;
        last = number.Top;
        return true;
    }

    // A decade whose 9 or 10 had no room gets no further number.
    bool Passes(const DecadeTick &tick, Span number)
    {
        constexpr double nearlyTen = 8;
        if (tick.Decade == closedDecade)
            return false;
        const bool passes = Passes(number);
        if (!passes && tick.Multiplier > nearlyTen)
            closedDecade = tick.Decade;
        return passes;
    }

private:
    int last = std::numeric_limits<int>::max();
    int closedDecade = std::numeric_limits<int>::min();
};

// One call of an axis drawing: its line, pens and fonts.
class YAxisDrawing {
public:
    YAxisDrawing(BaseGrph &chart, DeviceContext &dc, const YSide &side, AxisPass pass)
        : chart(chart), dc(dc), side(side), pass(pass), guard(dc), line(LineOf(chart, side)),
          pens(chart.MakeAxisPens()), gridOn(ShowsYGrid(chart.WorkingPlotSet.GridLines)),
          rotated(chart.MinorSpacingRule != 0), numberSize(chart.AxisNumberSize()),
          numberX(NumberX(chart, side))
    {
        dc.SetBkMode(TRANSPARENT);
        if (pass != AxisPass::BehindData)
            SelectText();
    }

    void DrawLine(AxisSide hotSpotSide);
    void DrawMinorTick(double y);
    void DrawMajorTick(double y);
    void DrawDecadeMark(const DecadeTick &tick, double y);
    bool HasNumbers() const { return pass != AxisPass::BehindData && ShowsNumbers(side.Display); }

    // Where the number of a tick stands, and what other numbers leave free for it.
    Span CellOf(const NumberPieces &label, double y) const;
    Span RoomOf(Span cell) const;
    void DrawNumber(const NumberPieces &label, double value, Span cell);
    void DrawSeparator();

private:
    void SelectText();
    void HorizontalLine(const Pen &pen, int from, int to, double y);
    bool NearGraphEnd(double y) const;
    bool MeetsTitle(Span cell) const;
    int MostShift(int length) const;

    BaseGrph &chart;
    DeviceContext &dc;
    const YSide &side;
    AxisPass pass;
    StateGuard guard;
    AxisLine line;
    AxisPens pens;
    bool gridOn;
    bool rotated;
    CharSize numberSize;
    int numberX;
    NumberWriter writer;
};

void YAxisDrawing::SelectText()
{
    const TextDirection direction = !rotated                      ? LevelText
                                    : side.Edge == AxisSide::Left ? UpwardText
                                                                  : DownwardText;
    writer = NumberWriter(chart, numberSize, direction);
    const COLORREF color = side.Settings.Color;
    chart.SetTextColor(dc, color == 1 ? chart.WorkingColors.DeskForeColor : color);
    dc.SetTextAlign(TA_LEFT | TA_TOP);
}

void YAxisDrawing::HorizontalLine(const Pen &pen, int from, int to, double y)
{
    if (from == to)
        return;
    dc.SelectPen(pen);
    dc.MoveTo(from, TruncToInt(y));
    dc.LineTo(to, TruncToInt(y));
}

// Lines so close to the frame of the graph would only thicken it.
bool YAxisDrawing::NearGraphEnd(double y) const
{
    const double near = double(0.003f) * chart.LogicalExtent.Height;
    return y - chart.GraphRect.top < near || chart.GraphRect.bottom - y < near;
}

void YAxisDrawing::DrawLine(AxisSide hotSpotSide)
{
    const bool ownLine = HasOwnLine(side);
    if (ownLine) {
        dc.SelectPen(pens.Axis);
        dc.MoveTo(line.X, side.Band.top);
        dc.LineTo(line.X, side.Band.bottom);
    }
    if (chart.XAxisHotSpots && (ownLine || side.GroupOffset == 0)) {
        const int width = chart.TextSize.Width;
        chart.HotSpotLists[AxesAndSeparators].Add({line.X - width, side.Band.top, line.X + width,
                                                   side.Band.bottom, HotSpotYAxis, side.Axis,
                                                   int(hotSpotSide)});
    }
}

void YAxisDrawing::DrawMinorTick(double y)
{
    const int style = side.EdgeSettings.TickStyle;
    const bool shown =
        (pass != AxisPass::InFrontOfData && side.Display != NumbersAtEdge) || style == TicksOutside;
    if (!shown || style == NoMinorTicks || NearGraphEnd(y))
        return;
    const bool extended = side.TicksExtended && gridOn;
    const Pen &pen = extended ? pens.Extension : pens.MinorTick;
    if (extended && pass != AxisPass::InFrontOfData && side.GroupOffset == 0)
        HorizontalLine(pen, line.X, line.FarX, y);
    else if (!extended || (side.Edge == AxisSide::Right && !chart.YAxisPositionsSwapped))
        HorizontalLine(pen, line.X,
                       style == TicksInside ? line.Inside(side.TickLength) : line.Outside(side.TickLength),
                       y);
}

void YAxisDrawing::DrawMajorTick(double y)
{
    if (side.Display == NumbersAtEdge)
        return;
    // A line beside the top of the band belongs on it.
    constexpr int lowBand = 8;
    if (side.Band.bottom - side.Band.top > lowBand &&
        (TruncToInt(y + 1) == side.Band.top || TruncToInt(y - 1) == side.Band.top))
        y = side.Band.top;

    const int style = side.EdgeSettings.TickStyle;
    const bool nearEnd = NearGraphEnd(y), besideOthers = side.GroupOffset != 0;
    const int outer =
        line.ShadowGap + (style == TicksInside ? side.TickLength : Scaled(side.TickLength, 1.25f));
    const int end =
        pass == AxisPass::BehindData || WithoutNumbers(side.Display) ? line.X : line.Outside(outer);
    const int inner = line.Inside(side.TickLength);

    if (gridOn) {
        int start = line.X;
        if (pass != AxisPass::InFrontOfData && !nearEnd) {
            if (!besideOthers && side.OwnsGrid)
                start = line.FarX;
            else if (style == TicksInside)
                start = inner;
        }
        HorizontalLine(pens.Grid, start, end, y);
    }
    const bool twin = side.Side == AxisSide::Right && !side.OwnsGrid; // the band has a left axis, too
    const bool forced = side.Edge == AxisSide::Right && chart.RightAxis[size_t(side.Axis)].ForceShown;
    const bool fromLine =
        nearEnd || (!besideOthers && (style == TicksOutside || gridOn) && (!twin || forced));
    HorizontalLine(pens.Axis, fromLine ? line.X : inner, end, y);
}

void YAxisDrawing::DrawDecadeMark(const DecadeTick &tick, double y)
{
    if (!tick.Marked || side.Display == NumbersAtEdge)
        return;
    const int style = side.EdgeSettings.TickStyle, length = side.TickLength;
    const bool atLeft = side.Edge == AxisSide::Left, besideOthers = side.GroupOffset != 0;
    const bool numbered = tick.Numbered && HasNumbers();
    const int outer = !numbered              ? Scaled(length, atLeft ? 1.0f : 1.2f)
                      : style == TicksInside ? length + line.ShadowGap
                                             : Scaled(length, atLeft ? 1.25f : 1.65f);
    // Marks without a number stay inside, unless nothing else shows where they are.
    const bool hidden = !numbered && style != TicksOutside;
    const Pen &pen = tick.Minor ? pens.MinorTick : pens.Axis;

    const int end = hidden || (!numbered && !besideOthers && gridOn) ? line.X : line.Outside(outer);
    if (pass != AxisPass::InFrontOfData && !besideOthers && side.OwnsGrid && gridOn)
        HorizontalLine(tick.Minor ? pens.Extension : pens.Grid, line.FarX, end, y);
    else
        HorizontalLine(pen,
                       pass != AxisPass::InFrontOfData && style == TicksInside ? line.Inside(length) : line.X,
                       end, y);
    if (pass != AxisPass::BehindData)
        HorizontalLine(pen, line.X, hidden || (!numbered && gridOn) ? line.X : line.Outside(outer), y);
}

// How far a number at the end of the axis may move into its band without touching the next one.
int YAxisDrawing::MostShift(int length) const
{
    const RECT &graph = chart.GraphRect;
    const bool standsAlone = side.Band.top == graph.top && side.Band.bottom == graph.bottom;
    const double spacing = side.Drawn.UnitsPerValue * side.Drawn.MajorTickStep / 100;
    if (!rotated || !standsAlone || side.Drawn.Log || !(spacing > 0))
        return length;
    const int needed = length + chart.TextSize.Width;
    return std::max(TruncToInt(std::ceil(needed / spacing) * spacing) - needed, 0);
}

Span YAxisDrawing::CellOf(const NumberPieces &label, double y) const
{
    const int height = rotated ? writer.Length(label) : numberSize.Height;
    const int middle = TruncToInt(y), top = middle - height / 2;
    const RECT &band = side.Band;
    if (rotated || side.Display == NumbersAtEdge) {
        // In line with those of a band that follows at once, turned numbers would read as one.
        const int gap = rotated && chart.MultiAxisStyle == 0 ? chart.TextSize.Width / 2 : 0;
        const int highest = band.top + (band.top > chart.GraphRect.top ? gap : 0);
        const int lowest = band.bottom - (band.bottom < chart.GraphRect.bottom ? gap : 0);
        const int inside = std::max<int>(std::min<int>(top, lowest - height), highest);
        const int moved = top + std::clamp(inside - top, -MostShift(height), MostShift(height));
        return {moved, moved + height};
    }
    const int bands =
        chart.VisibleGroups.IsEmpty() ? chart.VisibleAxes.GetSize() : chart.VisibleGroups.GetSize();
    const bool pulledIn = bands > 1 && chart.MultiAxisStyle == 0 && chart.YNumbersOverlap;
    const int overhang = Scaled(height, 0.15f);
    if (pulledIn && top < band.top)
        return {band.top - overhang, band.top - overhang + height};
    if (pulledIn && middle + height / 2 > band.bottom)
        return {band.bottom - height + overhang, band.bottom + overhang};
    return {top, top + height};
}

Span YAxisDrawing::RoomOf(Span cell) const
{
    const int gap = chart.TextSize.Width / 4;
    return rotated ? Span{cell.Top - gap, cell.Bottom + gap} : WithoutBlankRows(cell);
}

// Titles at the top of the graph take the place of rotated numbers.
bool YAxisDrawing::MeetsTitle(Span cell) const
{
    if (!chart.YTitlesAtTop)
        return false;
    const int title = chart.MeasureTextWidth(
        {chart.AxisTitleSize(), chart.WorkingStyle.LabelFont, YTitleText(chart, side.Axis, side.Side), 1});
    return side.Band.top + title >= cell.Top;
}

void YAxisDrawing::DrawNumber(const NumberPieces &label, double value, Span cell)
{
    const int x = numberX;
    const int length = writer.Length(label), height = numberSize.Height;
    const bool atLeft = side.Edge == AxisSide::Left;
    if (rotated && (cell.Bottom - cell.Top > side.Band.bottom - side.Band.top || MeetsTitle(cell)))
        return;
    // Rotated texts are written along the axis, at the left from below.
    const int y = rotated && atLeft ? cell.Bottom : cell.Top;
    const int left = rotated ? (atLeft ? x : x - height) : RunsLeft(side) ? x - length : x;
    const RECT area = {left, cell.Top, left + (rotated ? height : length), cell.Bottom};
    writer.Draw(chart, dc, {rotated ? x : left, y}, label);
    if (chart.YGridNumberHotSpots)
        AddGridNumberHotSpot(chart,
                             {area.left, area.top, area.right, area.bottom,
                              atLeft ? HotSpotLeftNumber : HotSpotRightNumber, side.Axis, 0},
                             value);
}

void YAxisDrawing::DrawSeparator()
{
    enum { None = 0, Thick = 2, Double = 3, WithXTicks = 4 };
    const int style = chart.SeparatorStyleOrPolarAngle;
    const bool last = side.Position >= chart.VisibleAxes.GetSize() - 1;
    if (pass == AxisPass::InFrontOfData || last || (style == None && !chart.SeparatorHotSpots))
        return;
    const RECT &graph = chart.GraphRect;
    const int y = chart.AxisFrameRect[size_t(side.Position)].bottom;
    if (!chart.AxisGroupCounts.IsEmpty()) {
        const bool leadsGroup = std::any_of(
            chart.VisibleGroupAxes.begin(), chart.VisibleGroupAxes.end(),
            [&](const NCUIntArray &axes) { return !axes.IsEmpty() && int(axes.GetAt(0)) == side.Axis; });
        if (!leadsGroup || y == graph.bottom)
            return;
    }
    const int half = chart.TextSize.Height / 2;
    if (chart.SeparatorHotSpots)
        chart.HotSpotLists[AxesAndSeparators].Add(
            {graph.left, y - half, graph.right, y + half, HotSpotXAxisOrSeparator, 0, side.Position});
    if (style == None)
        return;
    const LineWidths &widths = chart.LineWidths;
    const int width = style == Thick ? widths.Thick : style >= Double ? 2 * widths.Thick : widths.Thin;
    HorizontalLine({Pen::Solid, width, chart.WorkingColors.GraphForeColor}, graph.left, graph.right, y);

    // Date axes have no marks that could be repeated: theirs follow the calendar.
    if (style != WithXTicks || ShowsDates(chart) || !(chart.XDrawn.Used || chart.TopXDrawn.Used))
        return;
    const XAxisKind repeated = chart.XDrawn.Used ? XAxisKind::Bottom : XAxisKind::Top;
    chart.DrawXAxis(dc, chart.ViewXAxis(repeated, 0, y), AxisPass::Whole);
}

// Collects the boxes of Y numbers and notices the first two that overlap.
class NumberBoxes {
public:
    NumberBoxes(BaseGrph &chart, const YSide &side) : chart(chart)
    {
        const int x = NumberX(chart, side), width = chart.TextSize.Width;
        left = RunsLeft(side) ? x - width : x;
        right = left + width;
    }

    // False once two boxes overlap.
    bool Add(int top, int height)
    {
        const int allowed = height / 8; // blank rows at the top and bottom of each box
        const RECT box = {left, top - height / 2, right, top + height / 2};
        for (const RECT &other : chart.YNumberBoxes) {
            const bool across = std::max(box.left, other.left) < std::min(box.right, other.right);
            if (across &&
                std::max(box.top, other.top) + allowed < std::min(box.bottom, other.bottom) - allowed) {
                chart.YNumbersOverlap = 1;
                return false;
            }
        }
        chart.YNumberBoxes.push_back(box);
        return true;
    }

private:
    BaseGrph &chart;
    int left, right;
};

} // namespace

void BaseGrph::DrawLinearYAxis(DeviceContext &dc, const YSide &side, AxisPass pass)
{
    const auto ticks = TicksOf(*this, side);
    if (!ticks)
        return;
    YAxisDrawing axis(*this, dc, side, pass);
    axis.DrawLine(side.Side);
    if (side.Drawn.Used && ShowsTicks(side.Display)) {
        Thinning thinning;
        for (const AxisTick &tick : *ticks) {
            const double y = side.Band.bottom - tick.Offset;
            if (!tick.Major) {
                axis.DrawMinorTick(y);
                continue;
            }
            axis.DrawMajorTick(y);
            if (!axis.HasNumbers())
                continue;
            const GridNumberLabel number = GridNumberText(
                *this, side.Numbers,
                {.Value = side.Numbers.Shown(tick.Value), .FractionStep = side.FractionStep()});
            const NumberPieces label = {.Mantissa = number.Text};
            const Span cell = axis.CellOf(label, y);
            if (thinning.Passes(axis.RoomOf(cell)))
                axis.DrawNumber(label, number.Value, cell);
        }
    }
    axis.DrawSeparator();
}

void BaseGrph::DrawLogYAxis(DeviceContext &dc, const YSide &side, AxisPass pass)
{
    YAxisDrawing axis(*this, dc, side, pass);
    axis.DrawLine(side.Edge);
    if (ShowsTicks(side.Display)) {
        Thinning thinning;
        for (const DecadeTick &tick : DecadesOf(*this, side)) {
            const double y = YOf(side, tick);
            axis.DrawDecadeMark(tick, y);
            if (!tick.Numbered || !axis.HasNumbers())
                continue;
            const NumberPieces label = DecadeNumberText(*this, side.Numbers, tick);
            const Span cell = axis.CellOf(label, y), room = axis.RoomOf(cell);
            if (MinorSpacingRule ? thinning.Passes(room) : thinning.Passes(tick, room))
                axis.DrawNumber(label, tick.Value, cell);
        }
    }
    axis.DrawSeparator();
}

void BaseGrph::CheckLinearYAxisOverlap(const YSide &side)
{
    const auto ticks = TicksOf(*this, side);
    if (!ticks || !side.Drawn.Used || !ShowsNumbers(side.Display))
        return;
    const int height = AxisNumberSize().Height;
    NumberBoxes boxes(*this, side);
    for (const AxisTick &tick : *ticks) {
        if (tick.Major && !boxes.Add(TruncToInt(side.Band.bottom - tick.Offset) - height / 2, height))
            return;
    }
}

void BaseGrph::CheckLogYAxisOverlap(const YSide &side)
{
    if (!side.Drawn.Used || !ShowsNumbers(side.Display))
        return;
    const int height = AxisNumberSize().Height;
    NumberBoxes boxes(*this, side);
    Thinning thinning;
    for (const DecadeTick &tick : DecadesOf(*this, side)) {
        const int top = TruncToInt(YOf(side, tick)) - height / 2;
        if (tick.Numbered && thinning.Passes(tick, WithoutBlankRows({top, top + height})) &&
            !boxes.Add(top, height))
            return;
    }
}
