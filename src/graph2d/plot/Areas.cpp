// Areas between the points of each subset and the base line, and ribbons, the same edge seen in depth. Later
// subsets cover the ones before them.
#include "graph2d/plot/Areas.h"

#include "graph2d/plot/Lines.h"

namespace {

constexpr COLORREF Black = 0, White = 0xFFFFFF;

// The outline of a subset's area. Its first and last corner are the feet of the points at both ends.
struct Shape {
    // Refers into AreaPlot's subsets, so a shape must not outlive the plot that made it.
    const PlottedSubset &Subset;
    std::vector<POINT> Corners;

    // Leaves out the two feet. Corners must hold at least two entries, since the unsigned size
    // would wrap round below that; Draw drops empty outlines before this is asked.
    std::span<const POINT> Edge() const { return std::span(Corners).subspan(1, Corners.size() - 2); }
    // Points that run back to their start enclose an area of their own.
    std::span<const POINT> Area() const
    {
        // A closed line gives up its feet, because the pieces down to the base line would add a
        // strip that is not part of the enclosed area. A single point does not count as closed,
        // though its first and last place are the same.
        const auto edge = Edge();
        const bool closed =
            edge.size() > 1 && edge.front().x == edge.back().x && edge.front().y == edge.back().y;
        return closed ? edge : std::span<const POINT>(Corners);
    }
};

class AreaPlot {
public:
    AreaPlot(BaseGrph &target, const PlotCall &plotCall, bool inDepth)
        : chart(target), call(plotCall), dc(plotCall.Target), ribbon(plotCall.Method == PlotMethod::Ribbon),
          deep(inDepth), subsets(target.SubsetsToPlot(plotCall, MonochromeRule::Shades))
    {
    }

    // Works in passes. All areas are filled first, then edges and marks go on top, so that a later
    // area cannot hide the edge of an earlier one; labels come last and lie over everything.
    void Draw()
    {
        // With the winding rule, parts that the outline goes round twice in the same direction
        // stay filled; the alternate rule would leave holes there.
        dc.SetPolyFillMode(WINDING);
        if (!chart.SubsetHatchStyles.IsEmpty())
            FillHatchGaps(chart, dc);
        DataMarks marks = {.MarkerSize = chart.ComputeMarkerSize(0.003f)};
        std::vector<Shape> shapes;
        for (const PlottedSubset &subset : subsets) {
            // Hot spots and label blocking come before the test for an empty outline. By the end
            // of this loop every subset has been through BlockLabels, before the first label is
            // placed.
            AddHotSpots(chart, call, marks, subset, rules.Points);
            BlockLabels(chart, call, marks, subset, rules);
            Shape shape = {subset, Outline(subset)};
            if (shape.Corners.empty())
                continue;
            Fill(shape);
            shapes.push_back(std::move(shape));
        }

        // An opaque background would fill the gaps of the dashed pen that DrawEdge uses.
        dc.SetBkMode(TRANSPARENT);
        // Backwards, so that where edges or marks meet, those of the first subset end up on top.
        for (auto shape = shapes.rbegin(); shape != shapes.rend(); ++shape) {
            if (!deep && !chart.NoAreaEdgeLine && chart.SubsetMethods.IsEmpty())
                DrawEdge(*shape);
            if (chart.WorkingStyle.MarkDataPoints)
                MarkPoints(chart, call, shape->Subset, rules.Points);
        }
        // Runs over the subsets and not over the shapes, so one without an outline is passed to
        // LabelPoints as well.
        if (chart.HasDataLabels()) {
            for (auto subset = subsets.rbegin(); subset != subsets.rend(); ++subset)
                LabelPoints(chart, call, *subset, rules.Points);
        }
    }

private:
    // The places of all points with a foot at both ends: points A, B and C become foot of A, A, B,
    // C, foot of C. No points give an empty result, and a single one gives three corners.
    std::vector<POINT> Outline(const PlottedSubset &subset) const
    {
        const SubsetPoints points(chart, call, subset);
        std::vector<POINT> corners = points.AllPlaces();
        if (!corners.empty()) {
            corners.insert(corners.begin(), points.Map.Foot(corners.front()));
            corners.push_back(points.Map.Foot(corners.back()));
        }
        return corners;
    }

    void Fill(const Shape &shape)
    {
        // Faces and shadow go first, because the front polygon has to cover the parts of them that
        // lie behind it. A ribbon has no front and ends after its faces.
        if (deep)
            DrawFaces(shape);
        else if (chart.WorkingStyle.DataShadows)
            DrawShadow(shape);
        if (ribbon)
            return;
        chart.SelectCachedPen(dc, Pen::Solid, 1, deep ? Black : AreaOutlineColor(chart, shape.Subset));
        SelectAreaFill(chart, dc, shape.Subset);
        dc.Polygon(shape.Area());
    }

    // A black copy of the area, moved right and up; y grows downwards, hence the minus.
    void DrawShadow(const Shape &shape)
    {
        const Extent offset = chart.ScaleToAspect(Scaled(chart.LogicalExtent.Width, OffsetFraction));
        const auto area = shape.Area();
        std::vector<POINT> shadow(area.begin(), area.end());
        for (POINT &corner : shadow) {
            corner.x += offset.Width;
            corner.y -= offset.Height;
        }
        // The foot of an area stays on the base line.
        if (area.size() == shape.Corners.size()) {
            // Equal sizes mean that Area kept the feet. They move sideways only; a closed line has
            // no feet, and there each corner moves both ways.
            shadow.front().y = area.front().y;
            shadow.back().y = area.back().y;
        }
        chart.SelectCachedPen(dc, Pen::Solid, 1, Black);
        chart.SelectCachedBrush(dc, Black);
        dc.Polygon(shadow);
    }

    // One face behind every piece of the outline; a ribbon has them along its points only.
    void DrawFaces(const Shape &shape)
    {
        // Twice the offset of a shadow, but at least 3 units: an image 1000 wide gives 8, while
        // one 200 wide would give less than 2 and gets 3.
        const int depth = std::max(Scaled(chart.LogicalExtent.Width, 2 * OffsetFraction), 3);
        chart.SelectCachedPen(dc, Pen::Solid, 1, Black);
        chart.SelectCachedBrush(dc, ribbon ? shape.Subset.Color : Darker(shape.Subset.Color));
        const auto line = ribbon ? shape.Edge() : std::span<const POINT>(shape.Corners);
        // A ribbon of one point has no piece to draw a face for, so a symbol stands in for it.
        // Areas have three corners or more and do not come here.
        if (line.size() == 1)
            DrawSubsetSymbol(chart, call, shape.Subset, line[0], chart.SubsetSymbolSize(),
                             shape.Subset.Color);
        DrawFacesBehind(dc, line, {depth, -depth});
    }

    void DrawEdge(const Shape &shape)
    {
        // In colour these dashes match the subset's own solid fill, so they stand out only where
        // another area covers the edge.
        chart.SelectCachedPen(dc, Pen::Dash, 1, AreaOutlineColor(chart, shape.Subset));
        DrawPath(dc, shape.Edge());
        if (chart.SymbolsTellSubsetsApart())
            DrawSymbolsBelow(chart, call, shape.Subset, shape.Edge());
    }

    static constexpr float OffsetFraction = 0.004f; // of shadows, in image widths
    // Hot spots, label blocking, marks and labels share these rules, so that they treat the points
    // alike.
    static constexpr LineRules rules = {.Points = PointRules::Outlines};

    BaseGrph &chart;
    const PlotCall &call;
    DeviceContext &dc;
    const bool ribbon, deep;
    const std::vector<PlottedSubset> subsets;
};

} // namespace

void BaseGrph::PlotAreaRibbon(const PlotCall &call)
{
    // Multiplied in 64 bits, as the product of two int counts may not fit into an int.
    const int64_t points =
        int64_t(call.Points.GetSize()) * VisibleAxisSubsets[size_t(call.Position)].GetSize();
    // AreaPercent serves here as the largest number of points, over all subsets of the band, that
    // are still drawn in depth. Beyond it a ribbon becomes plain lines, and an area keeps its fill
    // but gets no faces.
    const bool fewPoints = points <= AreaPercent;
    if (call.Method == PlotMethod::Ribbon && !fewPoints)
        return PlotPolylines(*this, call);
    const PlotTools tools(*this, call.Target);
    const bool deep = call.Method == PlotMethod::Ribbon || WorkingStyle.DataShadows == ThreeDimensionalData;
    AreaPlot(*this, call, deep && fewPoints).Draw();
}

COLORREF AreaOutlineColor(const BaseGrph &chart, const PlottedSubset &subset)
{
    if (chart.WorkingStyle.ViewingStyle == InColor)
        return subset.Color;
    // Without colours, hatched areas need a black outline; solid ones are set apart by the colour
    // behind the data.
    return chart.SubsetHatchStyles.IsEmpty() ? ColorBehindData(chart) : Black;
}

void SelectAreaFill(BaseGrph &chart, DeviceContext &dc, const PlottedSubset &subset)
{
    constexpr uint32_t hatchStyles = 6;
    const uint32_t hatch = chart.SubsetHatchStyles[subset.Subset];
    // Hatch numbers 0 to 5 select a hatch; 6 and above mean a solid fill.
    if (!chart.SubsetHatchStyles.IsEmpty() && hatch < hatchStyles)
        chart.SelectCachedHatchBrush(dc, subset.Color, int(hatch));
    else
        chart.SelectCachedBrush(dc, subset.Color);
}

void DrawFacesBehind(DeviceContext &dc, std::span<const POINT> line, POINT depth)
{
    // A line of n points gives n - 1 faces, later ones over earlier ones; fewer than two points
    // draw nothing. From (10,50) to (30,40) with depth (8,-8) the corners are (10,50), (18,42),
    // (38,32) and (30,40).
    for (size_t i = 1; i < line.size(); ++i) {
        const POINT from = line[i - 1], to = line[i];
        const POINT face[] = {
            from, {from.x + depth.x, from.y + depth.y}, {to.x + depth.x, to.y + depth.y}, to};
        dc.Polygon(face);
    }
}

void DrawSymbolsBelow(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset,
                      std::span<const POINT> edge)
{
    const bool dark = !chart.SubsetHatchStyles.IsEmpty() || subset.Color == White;
    const COLORREF contrast = dark ? Black : White;
    const Extent half = chart.SubsetSymbolSize();
    SymbolSpacing spacing(chart.SubsetSymbolSpacing());
    chart.SelectCachedPen(call.Target, Pen::Solid, chart.LineWidths.Thin, contrast);
    chart.SelectCachedBrush(call.Target, contrast);
    for (size_t i = 1; i < edge.size(); ++i) {
        POINT place = Middle(edge[i - 1], edge[i]);
        // The spacing is asked about the place on the edge, before the symbol is shifted into the
        // area.
        if (!spacing.Takes(place))
            continue;
        const double dx = double(edge[i].x) - edge[i - 1].x, dy = double(edge[i].y) - edge[i - 1].y;
        // On steep pieces moving down is not enough to clear the edge, so the symbol also moves
        // sideways to the inner side. From (100,200) to (110,160) the ratio is -4: the edge rises
        // to the right and the symbol goes right. Upright pieces are left out, as they would
        // divide by zero.
        if (dx != 0 && std::abs(dy / dx) > 1)
            place.x += dy / dx < 0 ? chart.TextSize.Width : -chart.TextSize.Width;
        // The size is half a symbol, so its upper end stays half a symbol below the place on the
        // edge.
        place.y += 2 * half.Height;
        RBaseEnt::DrawPointSymbol(call.Target, int(chart.SubsetPointTypes[subset.Subset]), place, half,
                                  contrast);
    }
}
