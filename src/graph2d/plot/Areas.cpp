// Areas between the points of each subset and the base line, and ribbons, the same edge seen in depth. Later
// subsets cover the ones before them.
#include "graph2d/plot/Lines.h"

namespace {

constexpr COLORREF Black = 0, White = 0xFFFFFF;

// The outline of a subset's area. Its first and last corner are the feet of the points at both ends.
struct Shape {
    const PlottedSubset &Subset;
    std::vector<POINT> Corners;

    std::span<const POINT> Edge() const { return std::span(Corners).subspan(1, Corners.size() - 2); }
    // Points that run back to their start enclose an area of their own.
    std::span<const POINT> Area() const
    {
        const auto edge = Edge();
        const bool closed =
            edge.size() > 1 && edge.front().x == edge.back().x && edge.front().y == edge.back().y;
        return closed ? edge : std::span<const POINT>(Corners);
    }
};

COLORREF Darker(COLORREF color)
{
    constexpr float shade = 0.75f;
    return Rgb(Scaled(Red(color), shade), Scaled(Green(color), shade), Scaled(Blue(color), shade));
}

class AreaPlot {
public:
    AreaPlot(BaseGrph &target, const PlotCall &plotCall, bool inDepth)
        : chart(target), call(plotCall), dc(plotCall.Target), ribbon(plotCall.Method == PlotMethod::Ribbon),
          deep(inDepth), hatched(!target.SubsetHatchStyles.IsEmpty()),
          subsets(target.SubsetsToPlot(plotCall, MonochromeRule::Shades))
    {
    }

    void Draw()
    {
        dc.SetPolyFillMode(WINDING);
        if (hatched) {
            dc.SetBkMode(OPAQUE);
            dc.SetBkColor(chart.HatchBackColor == NoColor ? chart.WorkingColors.GraphBackColor
                                                          : chart.HatchBackColor);
        }
        DataMarks marks = {.MarkerSize = chart.ComputeMarkerSize(0.003f)};
        std::vector<Shape> shapes;
        for (const PlottedSubset &subset : subsets) {
            AddHotSpots(chart, call, marks, subset, rules.Points);
            BlockLabels(chart, call, marks, subset, rules);
            Shape shape = {subset, Outline(subset)};
            if (shape.Corners.empty())
                continue;
            Fill(shape);
            shapes.push_back(std::move(shape));
        }

        dc.SetBkMode(TRANSPARENT);
        for (auto shape = shapes.rbegin(); shape != shapes.rend(); ++shape) {
            if (!deep && !chart.NoAreaEdgeLine && chart.SubsetMethods.IsEmpty())
                DrawEdge(*shape);
            if (chart.WorkingStyle.MarkDataPoints)
                MarkPoints(chart, call, shape->Subset, rules.Points);
        }
        if (chart.HasDataLabels()) {
            for (auto subset = subsets.rbegin(); subset != subsets.rend(); ++subset)
                LabelPoints(chart, call, *subset, rules.Points);
        }
    }

private:
    std::vector<POINT> Outline(const PlottedSubset &subset) const
    {
        const SubsetPoints points(chart, call, subset, rules.Points);
        std::vector<POINT> corners = points.AllPlaces();
        if (!corners.empty()) {
            corners.insert(corners.begin(), points.Map.Foot(corners.front()));
            corners.push_back(points.Map.Foot(corners.back()));
        }
        return corners;
    }

    COLORREF OutlineColor(const PlottedSubset &subset) const
    {
        if (chart.WorkingStyle.ViewingStyle == 0)
            return subset.Color;
        return hatched ? Black : chart.WorkingColors.GraphBackColor;
    }

    void Fill(const Shape &shape)
    {
        if (deep)
            DrawFaces(shape);
        else if (chart.WorkingStyle.DataShadows)
            DrawShadow(shape);
        if (ribbon)
            return;
        chart.SelectCachedPen(dc, Pen::Solid, 1, deep ? Black : OutlineColor(shape.Subset));
        SelectFill(shape.Subset);
        dc.Polygon(shape.Area());
    }

    void SelectFill(const PlottedSubset &subset)
    {
        constexpr uint32_t hatchStyles = 6;
        const uint32_t hatch = chart.SubsetHatchStyles[subset.Subset];
        if (hatched && !ribbon && hatch < hatchStyles)
            chart.SelectCachedHatchBrush(dc, subset.Color, int(hatch));
        else
            chart.SelectCachedBrush(dc, subset.Color);
    }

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
        const int depth = 2 * Scaled(chart.LogicalExtent.Width, OffsetFraction);
        chart.SelectCachedPen(dc, Pen::Solid, 1, Black);
        chart.SelectCachedBrush(dc, ribbon ? shape.Subset.Color : Darker(shape.Subset.Color));
        const auto line = ribbon ? shape.Edge() : std::span<const POINT>(shape.Corners);
        if (line.size() == 1)
            DrawSubsetSymbol(chart, call, shape.Subset, line[0], chart.SubsetSymbolSize(),
                             shape.Subset.Color);
        for (size_t i = 1; i < line.size(); ++i) {
            const POINT from = line[i - 1], to = line[i];
            const POINT face[] = {from, {from.x + depth, from.y - depth}, {to.x + depth, to.y - depth}, to};
            dc.Polygon(face);
        }
    }

    void DrawEdge(const Shape &shape)
    {
        chart.SelectCachedPen(dc, Pen::Dash, 1, OutlineColor(shape.Subset));
        DrawPath(dc, shape.Edge());
        if (chart.SymbolsTellSubsetsApart())
            DrawSymbolsBelow(shape);
    }

    // Symbols in a contrasting colour inside the area, along its edge.
    void DrawSymbolsBelow(const Shape &shape)
    {
        const COLORREF contrast = hatched || shape.Subset.Color == White ? Black : White;
        const Extent half = chart.SubsetSymbolSize();
        SymbolSpacing spacing(chart.SubsetSymbolSpacing());
        chart.SelectCachedPen(dc, Pen::Solid, chart.LineWidths.Thin, contrast);
        chart.SelectCachedBrush(dc, contrast);
        const auto edge = shape.Edge();
        for (size_t i = 1; i < edge.size(); ++i) {
            POINT place = Middle(edge[i - 1], edge[i]);
            if (!spacing.Takes(place))
                continue;
            const double dx = double(edge[i].x) - edge[i - 1].x, dy = double(edge[i].y) - edge[i - 1].y;
            if (dx != 0 && std::abs(dy / dx) > 1)
                place.x += dy / dx < 0 ? chart.TextSize.Width : -chart.TextSize.Width;
            place.y += 2 * half.Height;
            RBaseEnt::DrawPointSymbol(dc, int(chart.SubsetPointTypes[shape.Subset.Subset]), place, half,
                                      shape.Subset.Color);
        }
    }

    static constexpr float OffsetFraction = 0.004f; // of shadows, in image widths
    static constexpr LineRules rules = {.Points = PointRules::Outlines};

    BaseGrph &chart;
    const PlotCall &call;
    DeviceContext &dc;
    const bool ribbon, deep, hatched;
    const std::vector<PlottedSubset> subsets;
};

} // namespace

void BaseGrph::PlotAreaRibbon(const PlotCall &call)
{
    constexpr int threeDimensional = 2; // DataShadows
    const int64_t points =
        int64_t(call.Points.GetSize()) * VisibleAxisSubsets[size_t(call.Position)].GetSize();
    const bool fewPoints = points <= AreaPercent;
    if (call.Method == PlotMethod::Line || (call.Method == PlotMethod::Ribbon && !fewPoints)) {
        PlotPolylines(*this, call);
        return;
    }
    const PlotTools tools(*this, call.Target);
    const bool deep = call.Method == PlotMethod::Ribbon || WorkingStyle.DataShadows == threeDimensional;
    AreaPlot(*this, call, deep && fewPoints).Draw();
}
