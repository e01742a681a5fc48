// Areas and lines that stand on one another: the upper edge of every subset is the sum of the subsets up to
// it. Subsets with methods of their own come in a call each; the last one of the stack draws all of them.
#include "graph2d/plot/Areas.h"
#include "graph2d/plot/Lines.h"
#include "types/graph/Graph.h"

namespace {

constexpr COLORREF Black = 0, White = 0xFFFFFF;

// One object serves one plot call, while the heights and outlines live in the call's StackBuild,
// so that a stack spread over several calls can grow from one object to the next. Draw first adds
// the subsets of this call and paints only once the last subset is in.
class AreaStack {
public:
    AreaStack(Graph &target, const PlotCall &plotCall)
        : chart(target), call(plotCall), dc(plotCall.Target), stack(plotCall.Stack),
          lines(TraitsOf(plotCall.Method).Sample == LegendSample::Stroke),
          percent(IsPercent(plotCall.Method)), subsets(FindSubsets())
    {
    }

    void Draw()
    {
        if (subsets.empty())
            return;
        bool complete = false;
        for (const PlottedSubset &subset : subsets) {
            if (call.SubsetPosition != PlotCall::AllSubsets && call.SubsetPosition != subset.Place)
                continue;
            // Ends up true only when the last subset that this call adds is the topmost of the
            // stack. A call for a lower subset therefore adds its outline and paints nothing.
            complete = subset.Place == subsets.back().Place;
            AddToStack(subset, complete);
        }
        // Outlines, values and subsets are matched by index below, so painting needs exactly one
        // outline for each subset, in the same order.
        if (!complete || stack.Outlines.size() != subsets.size())
            return;
        dc.SetPolyFillMode(WINDING);
        if (!chart.SubsetHatchStyles.IsEmpty())
            FillHatchGaps(chart, dc);
        bool isTop = true;
        // Painting goes from the top of the stack down, because each area reaches to the foot of
        // the stack and the lower ones must cover that part. The first outline that is not empty
        // counts as the top.
        for (size_t i = subsets.size(); i-- > 0 && !chart.DrawingAbortRequest;) {
            if (stack.Outlines[i].empty())
                continue;
            lines ? DrawLine(i) : DrawArea(i, isTop);
            isTop = false;
        }
        dc.SetBkMode(TRANSPARENT);
        // Symbols wait for a pass of their own; drawn together with their area, they would be
        // covered by the next lower one.
        for (size_t i = subsets.size(); i-- > 0 && !chart.DrawingAbortRequest;)
            DrawSymbols(subsets[i], stack.Outlines[i], stack.Values[i]);
    }

private:
    // All that belong to the stack, whatever call draws them.
    std::vector<PlottedSubset> FindSubsets() const
    {
        // The copy asks for all subsets even when the call names a single one. Without it, a call
        // could not tell whether its subset is the last of the stack.
        PlotCall whole = call;
        whole.SubsetPosition = PlotCall::AllSubsets;
        const NCUIntArray &special = chart.SpecialSubsetLists[chart.VisibleAxes[call.Position]];
        std::vector<PlottedSubset> found;
        for (const PlottedSubset &subset : chart.SubsetsToPlot(whole, MonochromeRule::Shades)) {
            if (TraitsOf(chart.MethodOfSubset(call.Position, subset.Subset, false)).Stack ==
                    StackKind::Areas &&
                !special.Contains(uint32_t(subset.Subset)))
                found.push_back(subset);
        }
        return found;
    }

    // Appends one outline and one list of values, even if both stay empty, to keep the indexes in
    // step with the subsets. Subsets must come from the bottom up, since each starts at the
    // heights the previous one left.
    void AddToStack(const PlottedSubset &subset, bool isTop)
    {
        const SubsetPoints points(chart, call, subset);
        const StackScale scale(points.Map, subset.Axes.Y);
        const std::vector<double> totals = percent ? TotalsOfStack(chart, call) : std::vector<double>();
        DataMarks marks = {.MarkerSize = chart.ComputeMarkerSize(0.003f)};
        // Positive holds the height reached so far at each point. It starts at the zero line with
        // the first subset; later subsets with the same number of points go on from it.
        if (stack.Positive.size() != size_t(points.Count()))
            stack.Positive.assign(size_t(points.Count()), scale.HeightOf(0));

        base = scale.At(0, scale.HeightOf(0)).y;
        std::vector<POINT> &outline = stack.Outlines.emplace_back(), &values = stack.Values.emplace_back();
        PlottedPoint point;
        for (int i = 0; i < points.Count() && !chart.DrawingAbortRequest; ++i) {
            if (!points.Read(i, point))
                continue;
            // Missing values take no room in a stack, but the areas above need their edge.
            const bool isMissing = points.IsMissing(point);
            double value = isMissing ? 0 : point.YValue;
            // A value of -30 in a total of 120 becomes 25, as signs do not count in percent. A
            // total of 0 gives 0 instead of a division by zero.
            if (percent)
                value = totals[size_t(i)] > 0 ? std::abs(value) / totals[size_t(i)] * 100 : 0;
            // A single value above zero clears this for the whole stack; WithFeet then puts the
            // feet at the bottom of the axis instead of the zero line.
            stack.Hangs = stack.Hangs && value <= 0;
            double &height = stack.Positive[size_t(i)];
            height = scale.Raised(height, value);
            // What rounding has left over does not show at the top.
            const bool isFull =
                percent && isTop && height > scale.HeightOf(99) && height < scale.HeightOf(103);
            // Only the drawn edge is moved to exactly 100, for heights between those of 99 and
            // 103; the height kept in the stack stays as it was summed.
            POINT place = scale.At(points.Map.XUnits(point.XValue), isFull ? scale.HeightOf(100) : height);
            if (lines)
                place = points.Map.BesideFrame(place);
            outline.push_back(place);
            if (isMissing)
                continue;
            // Real values alone get here, so markers and hot spots leave out the missing ones that
            // the outline still passes through. The hot spot takes the stacked place, not that of
            // the bare value.
            values.push_back(place);
            point.X = place.x;
            point.Y = place.y;
            chart.AddDataHotSpot(call, marks, subset, point);
        }
        // A subset with nothing but missing values would repeat the edge below it. Its empty
        // outline stays in the list and Draw skips it.
        if (values.empty())
            outline.clear();
    }

    void DrawLine(size_t i)
    {
        const PlottedSubset &subset = subsets[i];
        // A copy, since the shadow shifts its points while the stack's own outline must stay in
        // place for the coloured line drawn over it.
        std::vector<POINT> line = stack.Outlines[i];
        const int type = int(chart.SubsetLineTypes[subset.Subset]);
        if (chart.WorkingStyle.DataShadows && chart.WorkingStyle.ViewingStyle == InColor) {
            const int offset = LineShadowOffset(chart);
            for (POINT &place : line)
                place = {place.x + offset, place.y + offset};
            chart.SelectCachedPen(dc, type, 0, Black);
            DrawPath(dc, line);
        }
        chart.SelectCachedPen(dc, type, 0, LineColor(subset));
        DrawPath(dc, stack.Outlines[i]);
        if (stack.Outlines[i].size() == 1) // no line reaches the point
            DrawSubsetSymbol(chart, call, subset, line[0], chart.SubsetSymbolSize(), LineColor(subset));
    }

    COLORREF LineColor(const PlottedSubset &subset) const
    {
        if (chart.WorkingStyle.ViewingStyle == InColor)
            return subset.Color;
        return chart.WorkingColors.GraphBackColor == Black ? White : Black;
    }

    // The areas reach to the bottom, or up to the zero line; those drawn later cover the part nearer to it.
    void DrawArea(size_t i, bool isTop)
    {
        const int shadows = chart.WorkingStyle.DataShadows;
        // With more points than AreaPercent, the 3-D look gives way to the flat shadow below.
        const bool deep = shadows == ThreeDimensionalData && call.Points.GetSize() <= chart.AreaPercent;
        const int offset = std::max(Scaled(chart.LogicalExtent.Width, 0.004f), 1);
        const std::vector<POINT> area = WithFeet(stack.Outlines[i]);

        if (deep) {
            // Only the right side of the lower areas can be seen.
            constexpr float sideShade = 0.5f;
            chart.SelectCachedPen(dc, Pen::Solid, 1, Black);
            chart.SelectCachedBrush(dc, Darker(subsets[i].Color, sideShade));
            const std::span<const POINT> edge = area;
            // The top area shows the faces along its whole edge. For the others, the last two
            // corners suffice: the end of the edge and its foot.
            DrawFacesBehind(dc, isTop ? edge : edge.last(2), {4 * offset, -4 * offset});
        } else if (shadows && isTop) {
            // Only the top area casts a shadow. One from a lower area would fall on those above
            // it, which are painted already.
            std::vector<POINT> shadow = stack.Outlines[i];
            for (POINT &place : shadow)
                place = {place.x + offset, place.y - offset};
            chart.SelectCachedPen(dc, Pen::Solid, 1, Black);
            chart.SelectCachedBrush(dc, Black);
            dc.Polygon(WithFeet(shadow));
        }
        chart.SelectCachedPen(dc, Pen::Solid, 1, deep ? Black : AreaOutlineColor(chart, subsets[i]));
        SelectAreaFill(chart, dc, subsets[i]);
        dc.Polygon(area);
    }

    // Closes an edge to a polygon by a foot under its first and last point. With the bottom at
    // 100, the edge (10,50), (20,40) becomes (10,100), (10,50), (20,40), (20,100). The edge must
    // not be empty, as front and back are read.
    std::vector<POINT> WithFeet(const std::vector<POINT> &edge) const
    {
        const auto foot = [&](POINT place) {
            if (chart.HorizontalBarMode)
                return POINT{chart.GraphRect.left, place.y};
            return POINT{place.x, stack.Hangs ? base : chart.AxisRects[size_t(call.Position)].bottom};
        };
        std::vector<POINT> area = {foot(edge.front())};
        area.insert(area.end(), edge.begin(), edge.end());
        area.push_back(foot(edge.back()));
        return area;
    }

    void DrawSymbols(const PlottedSubset &subset, const std::vector<POINT> &outline,
                     const std::vector<POINT> &values)
    {
        if (chart.WorkingStyle.MarkDataPoints) {
            const bool monochrome = chart.WorkingStyle.ViewingStyle != InColor;
            const Extent half = chart.ComputeMarkerSize(0.003f);
            chart.SelectCachedPen(dc, Pen::Solid, 1, monochrome ? ColorBehindData(chart) : subset.Color);
            chart.SelectCachedBrush(dc, Black);
            for (POINT place : values)
                RBaseEnt::DrawPointSymbol(dc, RBaseEnt::SolidCircle, place, half, subset.Color);
        }
        if (!chart.SymbolsTellSubsetsApart())
            return;
        if (!lines)
            return DrawSymbolsBelow(chart, call, subset, outline);
        SymbolSpacing spacing(chart.SubsetSymbolSpacing());
        DrawSymbolsOnPath(chart, call, subset, outline, spacing, chart.SubsetSymbolSize(), LineColor(subset));
    }

    Graph &chart;
    const PlotCall &call;
    DeviceContext &dc;
    StackBuild &stack;
    const bool lines, percent;
    // Stays behind chart and call, because members are initialised in the order of declaration and
    // FindSubsets reads both.
    const std::vector<PlottedSubset> subsets;
    // Set by AddToStack, so WithFeet may be used only after a subset was added.
    int base = 0; // y of the zero line
};

} // namespace

void Graph::PlotStackedArea(const PlotCall &call)
{
    const PlotTools tools(*this, call.Target);
    AreaStack(*this, call).Draw();
}
