// The axes of horizontal bars: the points run down the left edge of the graph, the left scale runs along its
// top and the right one along its bottom.
#include "graph2d/layout/PointAxis.h"
#include "types/graph/Graph.h"

#include <algorithm>
#include <limits>

namespace {

// Lines beside the frame of the graph would only thicken it.
bool IsNearEnd(int place, int start, int end, int imageLength)
{
    const double near = double(0.003f) * imageLength;
    return place - start < near || end - place < near;
}

void Line(DeviceContext &dc, int x1, int y1, int x2, int y2)
{
    // Ticks often come out with both ends on the edge, for example when a pass draws neither the
    // part inside the graph nor the part outside.
    if (x1 == x2 && y1 == y2)
        return;
    dc.MoveTo(x1, y1);
    dc.LineTo(x2, y2);
}

// The value scale at the top or the bottom edge. Distances grow away from the graph.
class ValueAxis {
public:
    // Members are initialised in the order of their declaration, not of this list. hasNumbers
    // reads scale, so scale has to stay declared before it.
    ValueAxis(Graph &target, DeviceContext &context, AxisSide side, AxisPass drawnPass)
        : chart(target), dc(context), guard(context), pass(drawnPass), scale(target.ViewYAxis(0, side)),
          atTop(side == AxisSide::Left), pens(target.MakeAxisPens()), height(target.TextSize.Height),
          gridOn(ShowsYGrid(target.WorkingPlotSet.GridLines)),
          hasNumbers(drawnPass != AxisPass::BehindData && !WithoutNumbers(scale.Settings.Display))
    {
        dc.SetBkMode(TRANSPARENT);
        if (!hasNumbers)
            return;
        // Linear numbers get a size fitted to the width. Both numberSize and writer are set only
        // when hasNumbers is true, so DrawNumber must not be called otherwise.
        numberSize =
            scale.Drawn.Log ? chart.AxisNumberSize() : FitNumbersAcross(chart, scale.Drawn, scale.Numbers);
        writer = NumberWriter(chart, numberSize, LevelText);
        const COLORREF color = scale.Settings.Color;
        chart.SetTextColor(dc, color == 1 ? chart.WorkingColors.DeskForeColor : color);
        dc.SetTextAlign(TA_LEFT | TA_TOP);
    }

    void Draw()
    {
        const RECT &graph = chart.GraphRect;
        // The sensitive strip lies astride the edge, half a text height to either side, and is
        // reported as a Y axis because it carries the values although it runs across.
        if (chart.XAxisHotSpots)
            chart.HotSpotLists[AxesAndSeparators].Add({graph.left, Edge() - height / 2, graph.right,
                                                       Edge() + height / 2, HotSpotYAxis, 0,
                                                       int(scale.Side)});
        scale.Drawn.Log ? DrawDecades() : DrawSteps();
    }

private:
    int Edge() const { return atTop ? chart.GraphRect.top : chart.GraphRect.bottom; }
    int FarEdge() const { return atTop ? chart.GraphRect.bottom : chart.GraphRect.top; }
    // With the top edge at 1000, a distance of 50 gives 950; with the bottom edge at 5000 it gives
    // 5050. Inside negates the distance, so the tick code needs no cases of its own for the two
    // edges.
    int Outside(int distance) const { return atTop ? Edge() - distance : Edge() + distance; }
    int Inside(int distance) const { return Outside(-distance); }

    void DrawSteps()
    {
        const RECT &graph = chart.GraphRect;
        const auto ticks = LinearTicks(scale.Drawn, scale.Drawn.MinorTickStep, scale.Drawn.MajorTickStep,
                                       graph.right - graph.left + 1, chart.ContourBandsFromMinimum != 0);
        // When LinearTicks returns nothing, the empty list stands in and the scale is left without
        // ticks and numbers.
        for (const AxisTick &tick : ticks.value_or(std::vector<AxisTick>())) {
            const int x = TruncToInt(graph.left + tick.Offset);
            DrawTick(x, tick.Major);
            if (tick.Major && hasNumbers)
                DrawNumber(x, {.Mantissa = GridNumberText(chart, scale.Numbers,
                                                          {.Value = scale.Numbers.Shown(tick.Value)})
                                               .Text});
        }
    }

    void DrawDecades()
    {
        const DrawnScale &drawn = scale.Drawn;
        for (const DecadeTick &tick : DecadeTicks(
                 {drawn.Min, drawn.Max}, {drawn.DataSpanMin, drawn.DataSpanMax}, chart.LogDecadeLimit)) {
            // Min is already a logarithm here, like tick.Log. With Min 1, 2000 units per value and
            // the graph starting at 500, a tick at logarithm 2 lands at 2500.
            const int x = TruncToInt(chart.GraphRect.left + (tick.Log - drawn.Min) * drawn.UnitsPerValue);
            // Mark and number are decided separately, so a tick may have one without the other. A
            // minor tick that has a number gets the long mark.
            if (tick.Marked)
                DrawTick(x, !tick.Minor || tick.Numbered);
            if (tick.Numbered && hasNumbers)
                DrawNumber(x, DecadeNumberText(chart, scale.Numbers, tick));
        }
    }

    void DrawTick(int x, bool major) { major ? DrawMajorTick(x) : DrawMinorTick(x); }

    void DrawMinorTick(int x)
    {
        const int style = scale.Settings.TickStyle;
        if (pass == AxisPass::InFrontOfData || style == NoMinorTicks)
            return;
        const bool across = scale.TicksExtended && gridOn;
        dc.SelectPen(across ? pens.Extension : pens.MinorTick);
        // For a text height of 120 the mark is 60 units long inside the graph, or outside it 40 at
        // the top and 60 at the bottom.
        Line(dc, x,
             across                 ? FarEdge()
             : style == TicksInside ? Inside(height / 2)
                                    : Outside(height / (atTop ? 3 : 2)),
             x, Edge());
    }

    void DrawMajorTick(int x)
    {
        const RECT &graph = chart.GraphRect;
        const bool across =
            gridOn && scale.OwnsGrid && !IsNearEnd(x, graph.left, graph.right, chart.LogicalExtent.Width);
        int start = Edge();
        // In front of the data the line starts at the edge; a grid line or inner tick drawn in
        // that pass would cross the data.
        if (pass != AxisPass::InFrontOfData) {
            if (across)
                start = FarEdge();
            else if (scale.Settings.TickStyle == TicksInside)
                start = Inside(Scaled(height, atTop ? 0.5f : 0.35f));
        }
        // Behind the data the line stops at the edge, and the outer part comes with the pass that
        // writes the numbers. A scale without numbers has no outer part in any pass.
        const bool cut = pass == AxisPass::BehindData || WithoutNumbers(scale.Settings.Display);
        dc.SelectPen(pens.Grid);
        Line(dc, x, start, x, cut ? Edge() : Outside(Scaled(height, atTop ? 0.5f : 0.6f)));
    }

    // The number is centred on its tick and then pushed into the image. With an image width of
    // 10000, a number 600 wide at 9900 starts at 9400 instead of 9600, and one at 100 starts at 0
    // instead of -200.
    void DrawNumber(int x, const NumberPieces &label)
    {
        const int width = writer.Length(label);
        // The numbers at the ends may be wider than the room beside the graph.
        x = std::max(std::min(x - width / 2, chart.LogicalExtent.Width - width), 0);
        // Logarithmic scales leave out what has no room.
        if (x < lastEnd)
            return;
        // Half a character is kept free after each number. The comparison works only if ticks
        // arrive from left to right, and a number that was left out does not move the limit.
        lastEnd = x + width + numberSize.Width / 2;

        const int strip = (atTop ? chart.TopStrips : chart.BottomStrips).Ticks / 2;
        // The text hangs from y, so above the graph its whole height has to be taken off as well.
        const int y = atTop ? Outside(strip + Scaled(height, 0.1f)) - numberSize.Height
                            : Outside(strip + Scaled(height, 0.2f));
        writer.Draw(chart, dc, {x, y}, label);
    }

    Graph &chart;
    DeviceContext &dc;
    StateGuard guard;
    const AxisPass pass;
    YSide scale;
    const bool atTop;
    const AxisPens pens;
    const int height; // of the chart's text
    const bool gridOn;
    const bool hasNumbers;
    CharSize numberSize;
    NumberWriter writer;
    int lastEnd = std::numeric_limits<int>::min(); // of the last number
};

} // namespace

void Graph::DrawHorzBarValueAxis(DeviceContext &dc, AxisSide side, AxisPass pass)
{
    // Only the first pair of scales is drawn for horizontal bars. The display setting is tested
    // before ValueAxis is built, so a hidden scale leaves the device context untouched and adds no
    // hot spot.
    const AxisScale &settings = side == AxisSide::Left ? LeftAxis[0] : RightAxis[0];
    if (ShowsScale(settings.Display))
        ValueAxis(*this, dc, side, pass).Draw();
}

void Graph::DrawHorzBarPointAxis(DeviceContext &dc, AxisPass pass)
{
    // The list is emptied before the display is tested, so that an axis that has been hidden
    // leaves no old spots behind.
    HotSpotLists[PointLabelSpots].RemoveAll();
    if (!ShowsScale(XAxis.Display))
        return;
    const StateGuard guard(dc);
    const RECT &graph = GraphRect;
    const CharSize size = AxisNumberSize();
    const int width = TextSize.Width, tick = LeftStrips.Ticks;
    const AxisPens pens = MakeAxisPens();
    dc.SetBkMode(TRANSPARENT);
    dc.SelectFont(CreateChartFont(size, WorkingStyle.LabelFont));
    SetTextColor(dc, XAxis.Color == 1 ? WorkingColors.DeskForeColor : XAxis.Color);
    // With right alignment the x given to a label is its right end. That is why the hot spot
    // further down subtracts the measured width from the same x.
    dc.SetTextAlign(TA_RIGHT | TA_TOP);
    if (XAxisHotSpots)
        HotSpotLists[AxesAndSeparators].Add(
            {graph.left - width, graph.top, graph.left + width, graph.bottom, HotSpotXAxisOrSeparator, 0, 0});

    const PointAxis points(*this);
    // Half of the lowest value leaves room to add a label height without overflow, and the first
    // label still passes the test.
    int lastTop = std::numeric_limits<int>::min() / 2;
    for (int label = 1; label <= points.Labels(); ++label) {
        const int y = TruncToInt(graph.top + points.Offset(points.PlaceOf(label)));
        // XGridLines draws a line at each label, even close to the frame; AllGridLines leaves out
        // those near the top and bottom.
        const bool across = WorkingPlotSet.GridLines == XGridLines ||
                            (WorkingPlotSet.GridLines == AllGridLines &&
                             !IsNearEnd(y, graph.top, graph.bottom, LogicalExtent.Height));
        // The pass is asked first, so in front of the data neither a grid line nor an inner tick
        // is drawn.
        const int inner = pass == AxisPass::InFrontOfData ? graph.left
                          : across                        ? graph.right
                                                          : graph.left + tick;
        const int outer =
            pass == AxisPass::BehindData || WithoutNumbers(XAxis.Display) ? graph.left : graph.left - tick;
        dc.SelectPen(pens.Grid);
        // The tick is drawn before the test for room, so a point whose label is left out still has
        // its mark.
        Line(dc, inner, y, outer, y);

        // Labels that would cover the one above are left out.
        const int top = y - size.Height / 2;
        constexpr float leastDistance = 0.8f; // of their height
        if (pass == AxisPass::BehindData || WithoutNumbers(XAxis.Display) ||
            top < lastTop + Scaled(size.Height, leastDistance))
            continue;
        // Only a label that is written moves the limit. With a height of 100 and tops at 0, 50 and
        // 100, the second is left out and the third is written because it is measured against the
        // first.
        lastTop = top;
        const int point = int(VisiblePointList->GetAt(points.PlaceOf(label) - 1));
        std::string text = NameOfPoint(point);
        // The distance between labels is reckoned for one line of text, so the parts of a name are
        // joined with blanks.
        if (MultiLinePointLabels)
            std::replace(text.begin(), text.end(), SeparatorCharacter(), ' ');
        DrawLabelText(dc, graph.left - tick, top, text);
        if (PointLabelHotSpots)
            HotSpotLists[PointLabelSpots].Add(
                {graph.left - tick - MeasureTextWidth({size, WorkingStyle.LabelFont, text}), top,
                 graph.left - tick, top + size.Height, HotSpotPointLabel, point, 0});
    }
}
