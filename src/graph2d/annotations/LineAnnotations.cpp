// Lines across the graph at values of its axes, with texts: plain lines, lines that look like the grid, or
// only ticks at the edge.
#include "graph2d/annotations/Places.h"
#include "graph2d/annotations/ValueLines.h"
#include "graph2d/plot/PlaceMap.h"

#include <algorithm>

namespace {

// Where the tick of a line stands.
struct Edge {
    int At;             // left or right, top or bottom of the graph
    int Outward;        // direction out of the graph: 1 or -1
    bool TicksOutside;  // by the setting of the axis there
    int TickLength;     // logical units
    int GridTickLength; // the same for a line that looks like the grid
};

// One painter serves one list in one pass. The clip set in its constructor holds until the painter
// is destroyed, so it must live as long as the loop that draws the lines.
class LinePainter {
public:
    LinePainter(BaseGrph &target, DeviceContext &context, LinePass drawn, bool ofYAxis)
        : chart(target), dc(context), clip(target, context), pass(drawn), onYAxis(ofYAxis)
    {
        // What belongs outside follows over the axes.
        if (pass == LinePass::WithData)
            clip.ToGraph();
    }

    // The long stroke and the hot spot belong to the pass with the data. A tick is drawn in
    // whichever pass runs: with the data the clip cuts it at the graph, over the axes its outer
    // part shows as well.
    void Draw(const ValueLine &line)
    {
        if (chart.ObjectType == QCPGRAPH)
            return DrawValueCircle(chart, dc, line, pass);

        const Pen pen = SelectLinePen(chart, dc, line, LinePart::Line);
        // Only plain lines move off the frame. Ticks and lines like the grid keep the exact place
        // of their value.
        const int at = line.Kind == LineKind::Line ? BesideFrame(line, PlaceAcross(line), pen.Width / 2)
                                                   : PlaceAcross(line);
        int reach = 0; // of the line or its tick, beside its text
        if (line.Kind == LineKind::Line) {
            if (pass == LinePass::WithData)
                Stroke(line, at, Near(line), Far(line));
            // Half the pen and one unit more keep an inside text off the line. A text outside
            // stands beyond the end of the line and needs no such room.
            reach = IsOutside(line.Place) ? 0 : pen.Width / 2 + 1;
        } else {
            const Edge edge = EdgeOf(line);
            const bool drawsGrid = line.Kind == LineKind::GridLine && ShowsGrid();
            if (drawsGrid && pass == LinePass::WithData)
                Stroke(line, at, Near(line), Far(line));
            // The stroke above used the pen of the grid. The pen of the ticks must be selected
            // after it and before DrawTick, which draws with whatever is selected.
            SelectLinePen(chart, dc, line, LinePart::Tick);
            reach = DrawTick(line, at, edge, drawsGrid);
        }
        if (IsOutside(line.Place) == (pass == LinePass::OverAxes))
            DrawLineText(chart, dc, line, at, reach);
        if (pass == LinePass::WithData)
            AddHotSpot(line, at);
    }

private:
    // Gives a y for level lines and an x for upright ones. Values of a Y axis count upward from
    // the bottom of their band while y grows downward: bottom 300 and distance 120 give 180.
    // Values of the X axis on lying bars count down from the top of the graph.
    int PlaceAcross(const ValueLine &line) const
    {
        const int distance = TruncToInt(line.Distance);
        if (!onYAxis)
            return line.IsLevel ? chart.GraphRect.top + distance : chart.GraphRect.left + distance;
        return line.IsLevel ? TruncToInt(chart.AxisRects[size_t(line.Position)].bottom - line.Distance)
                            : chart.GraphRect.left + distance;
    }

    // At an end of its axis the frame would hide the line.
    int BesideFrame(const ValueLine &line, int at, int half) const
    {
        const RECT inside =
            InsideFrame(chart, onYAxis ? chart.AxisRects[size_t(line.Position)] : chart.GraphRect);
        // Keeps half the pen within the frame. With an inside from 50 to 250 and a pen 3 wide,
        // half is 1 and the line stays within 51 to 249, so a value at 50 is drawn at 51.
        const int first = (line.IsLevel ? inside.top : inside.left) + half;
        const int last = (line.IsLevel ? inside.bottom : inside.right) - half;
        // std::clamp needs its low bound not above its high one. Where the pen is wider than the
        // room, the place stays as computed.
        return first <= last ? std::clamp(at, first, last) : at;
    }

    int Near(const ValueLine &line) const
    {
        return line.IsLevel ? chart.GraphRect.left : chart.AxisRects[0].top;
    }
    int Far(const ValueLine &line) const
    {
        return line.IsLevel ? chart.GraphRect.right : chart.GraphRect.bottom;
    }

    void Stroke(const ValueLine &line, int at, int from, int to) const
    {
        if (!line.IsLevel)
            return chart.DrawGapLine(dc, at, from, to);
        // Ticks that point left arrive with their ends reversed, as from 50 to 44. Sorting them
        // makes each level stroke run from left to right.
        dc.MoveTo(std::min(from, to), at);
        dc.LineTo(std::max(from, to), at);
    }

    bool ShowsGrid() const
    {
        const int grid = chart.WorkingPlotSet.GridLines;
        return onYAxis ? ShowsYGrid(grid) : ShowsXGrid(grid);
    }

    // The tick stands where the text is, else where the axis is.
    Edge EdgeOf(const ValueLine &line) const
    {
        const bool before = line.Place == LineTextPlace::Before || line.Place == LineTextPlace::BeforeTurned;
        // Values of a Y axis use the right or bottom edge only for texts placed after. Upright
        // lines of the X axis use the bottom unless their text stands before, and level ones use
        // the left.
        const bool atFar = onYAxis ? IsAfter(line.Place) : !line.IsLevel && !before;
        // Lines of the X axis have position 0. The minimum keeps the index within the arrays of
        // scales.
        const size_t axis = std::min(size_t(chart.VisibleAxes[line.Position]), chart.LeftAxis.size() - 1);
        const AxisScale &settings = onYAxis                 ? (atFar ? chart.RightAxis : chart.LeftAxis)[axis]
                                    : line.IsLevel || atFar ? chart.XAxis
                                                            : chart.TopXAxis;
        const CharSize text = chart.TextSize;
        const int gridTick = GridLikeTick(text, line.IsLevel);
        return {.At = line.IsLevel || atFar ? (atFar ? Far(line) : Near(line)) : chart.GraphRect.top,
                .Outward = atFar ? 1 : -1,
                .TicksOutside = settings.TickStyle != 0,
                .TickLength = onYAxis ? gridTick : text.Height / 2,
                .GridTickLength = gridTick};
    }

    // Returns how far the tick reaches out of the graph.
    int DrawTick(const ValueLine &line, int at, const Edge &edge, bool drawsGrid) const
    {
        // A negative length leads into the graph: from an edge at 400 with Outward 1, 8 gives 408
        // and -8 gives 392.
        const auto beyond = [&](int length) { return edge.At + edge.Outward * length; };
        if (line.Kind == LineKind::AxisMark) {
            const int length = edge.TicksOutside ? edge.TickLength : -edge.TickLength;
            Stroke(line, at, edge.At, beyond(length));
            // A tick that points inward takes no room outside, so the text need not move away for
            // it.
            return std::max(length, 0);
        }
        // The shadow lies right of and below the graph, so only ticks at those edges are
        // lengthened to pass it.
        const int shadow = edge.Outward < 0 ? 0
                           : line.IsLevel   ? chart.ShadowDepth.Width
                                            : chart.ShadowDepth.Height;
        // The part inside is needed only where the axis has inner ticks and no grid line covers
        // that stretch already. With an edge at 400, TickLength 5, GridTickLength 8 and shadow 3,
        // the tick runs from 395 to 411 and 11 is returned.
        const int inside = edge.TicksOutside || drawsGrid ? 0 : edge.TickLength;
        Stroke(line, at, beyond(-inside), beyond(edge.GridTickLength + shadow));
        return edge.GridTickLength + shadow;
    }

    void AddHotSpot(const ValueLine &line, int at) const
    {
        const ValueAnnotations &list = onYAxis ? chart.HorzLineAnnotations : chart.VertLineAnnotations;
        const NCUIntArray &flags = onYAxis ? chart.HorzLineHotSpotFlags : chart.VertLineHotSpotFlags;
        // An empty list of flags gives every line a hot spot. It is tested first, so that no index
        // is taken from an empty list.
        if (!list.HotSpots || (!flags.IsEmpty() && !flags[line.Index]))
            return;
        const Extent half = chart.ComputeMarkerSize(0.003f);
        const RECT &graph = chart.GraphRect;
        // The spot spans the whole graph along the line and half a marker to each side, so that a
        // thin line can be hit.
        const RECT spot = line.IsLevel ? RECT{graph.left, at - half.Height, graph.right, at + half.Height}
                                       : RECT{at - half.Width, graph.top, at + half.Width, graph.bottom};
        AddAnnotationHotSpot(chart, spot, onYAxis ? HotSpotHorzLine : HotSpotVertLine, line.Index);
    }

    BaseGrph &chart;
    DeviceContext &dc;
    AnnotationClip clip;
    const LinePass pass;
    const bool onYAxis;
};

} // namespace

void BaseGrph::DrawHorzLineAnnotations(DeviceContext &dc, LinePass pass)
{
    // Built before the painter and so destroyed after it: the clip is lifted while the tools still
    // exist.
    const PlotTools tools(*this, dc);
    LinePainter painter(*this, dc, pass, true);
    for (int i = 0; i < HorzLineAnnotations.Values.GetSize(); ++i) {
        if (const auto line = ReadHorzLine(*this, i))
            painter.Draw(*line);
    }
}

// The same steps for values of the X axis. Their lines are upright, but level while bars lie.
void BaseGrph::DrawVertLineAnnotations(DeviceContext &dc, LinePass pass)
{
    const PlotTools tools(*this, dc);
    LinePainter painter(*this, dc, pass, false);
    for (int i = 0; i < VertLineAnnotations.Values.GetSize(); ++i) {
        if (const auto line = ReadVertLine(*this, i))
            painter.Draw(*line);
    }
}
