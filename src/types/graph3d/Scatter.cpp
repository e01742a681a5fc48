/*
 * Draws the values of a 3-D chart as symbols, lines or curtains in the box. The painter first
 * reads each subset into a list of points on the image, cutting lines and curtains where they
 * leave the box, and all later steps work from these lists. Shadows come first, then the marks
 * from the farthest to the nearest, then extra symbols on monochrome lines, and labels last.
 * Symbols and some lines note the places they take in LabelOccupancy, so they must be drawn before
 * the labels.
 */
#include "types/graph3d/Scatter.h"

#include "chart/Rounding.h"
#include "chart/axes/ValueText.h"
#include "chart/draw/DataPoints.h"
#include "chart/draw/SymbolSpacing.h"
#include "types/graph3d/BoxCut.h"
#include "types/graph3d/BoxData.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <optional>

namespace {

constexpr COLORREF Black = 0, White = 0xFFFFFF;

bool HasLines(int method)
{
    return method == ScatterLines || method == ScatterPointsAndLines;
}
bool HasSymbols(int method)
{
    return method == ScatterPoints || method == ScatterPointsAndLines;
}

Extent SymbolSize(const SGraph3D &chart)
{
    const int half = DataSymbolSize(chart, chart.ScatterPointSize);
    return {half, half};
}

// A data point on the image.
struct ScatterPoint {
    // The number within the subset. At an edge it is that of the point the line leads to.
    int Point;
    // The index into the values. Where a line enters the box it is that of the point outside
    // before it, where it leaves that of the point beyond, so a cut piece can be coloured like the
    // whole one.
    int Cell;
    BoxPoint Place;
    POINT At;
    bool Continues;      // a line leads here from the point before
    bool AtEdge = false; // where a line leaves the box, between two points, or the top of a curtain beyond it
};

class ScatterPainter {
public:
    ScatterPainter(const BoxScene &drawn, int firstPoint, int endPoint)
        : scene(drawn), chart(drawn.Chart), dc(drawn.Dc), data(drawn.Chart, drawn.Chart),
          eye(drawn.View.Eye()), colors(ScatterColors(drawn.Chart)), symbolSize(SymbolSize(drawn.Chart)),
          spotSize(HotSpotSize(drawn.Chart))
    {
        for (int subset = 0; subset < chart.SubsetCount; ++subset)
            points.push_back(Read(subset, firstPoint, endPoint));
    }

    void Draw()
    {
        const StateGuard guard(dc);
        chart.AllocGdiCaches();
        if (chart.WorkingStyle.DataShadows)
            DrawShadows();
        DrawMarks();
        if (chart.WorkingStyle.ViewingStyle == MonochromeWithSymbols && chart.SubsetCount > 1)
            DrawSymbolsOnLines();
        if (chart.WorkingPlotSet3D.ShowDataLabels3D)
            DrawLabels();
        chart.FreeGdiCaches();
    }

private:
    // A symbol, a piece of a line or a curtain, to be drawn by its distance.
    struct Mark {
        enum Kind { Symbol, Segment, Curtain } What;
        int Subset;
        int Index; // into the points of the subset
        double Distance;
    };

    std::vector<ScatterPoint> Read(int subset, int first, int end) const
    {
        // Whole pixels: a spacing of 25 gives 2, and one below 10 gives 0, which drops only points
        // on the same pixel as the last.
        const int method = ScatterMethodOf(chart, subset), nearest = chart.MinPointSpacing / 10;
        const bool joined = HasLines(method) || method == ScatterCurtains;
        // Curtains end at the floor and the top by themselves.
        const BoxLimits limits = method == ScatterCurtains ? BoxLimits::Walls : BoxLimits::All;
        std::vector<ScatterPoint> found;
        // A method that neither joins points nor shows symbols leaves the list empty, so the
        // subset gets no mark, shadow, label or hot spot.
        if (!joined && !HasSymbols(method))
            return found;
        const auto addEdge = [&](int point, int cell, const BoxPoint &place, bool continues) {
            found.push_back({point, cell, place, scene.View.At(place), continues, true});
        };
        struct {
            int Cell;
            BoxPoint Place;
            bool HasData, Inside;
        } before = {};
        // Joined points begin one earlier, so that new points are tied to those already drawn: for
        // a first point of 20, reading starts at 19. Symbols alone need no such link.
        for (int point = joined ? std::max(first - 1, 0) : first; point < end; ++point) {
            const int cell = data.CellOf(subset, point);
            const BoxPoint place = data.PointOf(cell);
            // One infinite or undefined coordinate makes the sum so, too. Forgetting the point
            // before leaves a gap in the line instead of bridging the missing value.
            if (!std::isfinite(place.X + place.Y + place.Z)) {
                before = {};
                continue;
            }
            const bool inside = IsInBox(place, limits);
            bool continues = before.Inside;
            // At least one end lies outside, so the piece is cut. Coming in, it gets an edge that
            // starts a line, then the point itself. Going out, it gets an edge that ends the line,
            // and the point is dropped. With both ends outside, the way may still cross the box
            // and gets both edges.
            if (joined && before.HasData && !(before.Inside && inside)) {
                const std::optional<BoxWay> part = PartInBox({before.Place, place}, limits);
                if (part && !before.Inside)
                    addEdge(point, before.Cell, part->From, false);
                if (part && !inside)
                    addEdge(point, cell, part->To, true);
                continues = part.has_value();
            }
            before = {cell, place, true, inside};
            if (!inside)
                continue;
            const POINT at = scene.View.At(place);
            // Points that continue and fall almost on the last one kept are dropped: with a limit
            // of 2 and one kept at (100, 50), (102, 49) goes and (103, 50) stays. Comparing with
            // the one kept, not the one read last, lets a slow drift still show. If `continues` is
            // set the list has an entry, so back() is valid.
            if (continues && !found.back().AtEdge &&
                std::max(std::abs(at.x - found.back().At.x), std::abs(at.y - found.back().At.y)) <= nearest)
                continue;
            found.push_back({point, cell, place, at, continues, !IsInBox(place)});
        }
        return found;
    }

    // The square of the distance from the eye to the middle between both places. It is only
    // compared, so no root is needed; the same place given twice stands for itself.
    double DistanceTo(const BoxPoint &a, const BoxPoint &b) const
    {
        const double x = (a.X + b.X) / 2 - eye.X, y = (a.Y + b.Y) / 2 - eye.Y, z = (a.Z + b.Z) / 2 - eye.Z;
        return x * x + y * y + z * z;
    }

    std::vector<Mark> MarksFromBack() const
    {
        std::vector<Mark> marks;
        for (int subset = 0; subset < int(points.size()); ++subset) {
            const std::vector<ScatterPoint> &line = points[size_t(subset)];
            const int method = ScatterMethodOf(chart, subset);
            // A curtain is drawn in one piece, so a single distance, to the middle between its
            // ends, has to place it among the other marks.
            if (method == ScatterCurtains && !line.empty())
                marks.push_back(
                    {Mark::Curtain, subset, 0, DistanceTo(line.front().Place, line.back().Place)});
            for (int i = 0; i < int(line.size()); ++i) {
                const BoxPoint &place = line[size_t(i)].Place;
                // The first entry of a list never continues, so there is always one before it
                // here.
                if (HasLines(method) && line[size_t(i)].Continues)
                    marks.push_back({Mark::Segment, subset, i, DistanceTo(line[size_t(i) - 1].Place, place)});
                if (HasSymbols(method) && !line[size_t(i)].AtEdge)
                    marks.push_back({Mark::Symbol, subset, i, DistanceTo(place, place)});
            }
        }
        // Marks at equal distance keep the order in which they were added: by subset, and a piece
        // of line before the symbol at its end.
        std::stable_sort(marks.begin(), marks.end(),
                         [](const Mark &a, const Mark &b) { return a.Distance > b.Distance; });
        return marks;
    }

    void DrawMarks()
    {
        for (const Mark &mark : MarksFromBack()) {
            // Leaves out the hot spots, too. Draw still goes on to its end, where the caches are
            // freed.
            if (chart.DrawingAbortRequest)
                return;
            const ScatterPoint &point = points[size_t(mark.Subset)][size_t(mark.Index)];
            switch (mark.What) {
            case Mark::Curtain:
                DrawCurtain(mark.Subset);
                break;
            case Mark::Segment:
                DrawSegment(mark.Subset, points[size_t(mark.Subset)][size_t(mark.Index) - 1], point);
                break;
            case Mark::Symbol:
                DrawSymbol(mark.Subset, point);
                break;
            }
        }
        // Goes by subset and point rather than by distance, since `lastSpot` is handed on from one
        // point to the next to thin out crowded ones.
        for (int subset = 0; subset < int(points.size()); ++subset) {
            for (const ScatterPoint &point : points[size_t(subset)])
                AddHotSpot(subset, point);
        }
    }

    // They tell the lines apart. Lines with symbols at their points need no others.
    void DrawSymbolsOnLines()
    {
        // One spacing serves all subsets, so symbols on different lines pass the same check.
        SymbolSpacing spacing(SymbolSpacing::DistanceOf(chart.SymbolSpacing, chart.LogicalExtent.Width));
        for (int subset = 0; subset < int(points.size()); ++subset) {
            const std::vector<ScatterPoint> &line = points[size_t(subset)];
            for (size_t i = 1; ScatterMethodOf(chart, subset) == ScatterLines && i < line.size(); ++i) {
                const POINT middle = Middle(line[i - 1].At, line[i].At);
                if (line[i].Continues && spacing.Takes(middle))
                    DrawSymbolAt(middle, int(chart.SubsetPointTypes[subset]), colors[size_t(subset)]);
            }
        }
    }

    // Points and lines also lie on the floor, joined to it by thin lines: that tells where they are.
    void DrawShadows()
    {
        const COLORREF color = chart.WorkingStyle.ViewingStyle ? Black : chart.WorkingColors.ShadowColor;
        dc.SelectPen({Pen::Solid, 1, color});
        dc.SelectBrush(Brush::Solid(color));
        for (int subset = 0; subset < int(points.size()); ++subset) {
            const int method = ScatterMethodOf(chart, subset);
            // Read only for a point that continues a line, when it already holds the floor place
            // of the entry before. Edges set it as well, or the shadow of a cut line would start
            // at the wrong place.
            POINT before = {};
            for (const ScatterPoint &point : points[size_t(subset)]) {
                const POINT floor = FloorUnder(point);
                if (HasLines(method) && point.Continues)
                    DrawLine(before, floor);
                if (HasSymbols(method) && !point.AtEdge) {
                    RBaseEnt::DrawPointSymbol(dc, RBaseEnt::SolidCircle, floor, spotSize, color);
                    DrawLine(floor, point.At);
                }
                before = floor;
            }
        }
    }

    POINT FloorUnder(const ScatterPoint &point) const
    {
        // The height is replaced in the unturned box and only then brought to the image, so the
        // place stays under the point however the box is turned.
        return scene.View.At({point.Place.X, -BoxEnd, point.Place.Z});
    }

    void DrawLine(POINT from, POINT to)
    {
        const POINT line[] = {from, to};
        dc.Polyline(line);
    }

    static bool TakesPart(const NCUIntArray &subsets, int subset)
    {
        // An empty list means that all subsets take part.
        return subsets.IsEmpty() || subsets.Contains(uint32_t(subset));
    }

    COLORREF ColorAt(int subset, int cell) const
    {
        // Point colours are found by cell, one for each value of all subsets, and not by the
        // number within the subset.
        const bool own = !chart.PointColors.IsEmpty() && TakesPart(chart.PointColorSubsets, subset);
        return own ? chart.PointColors[cell] : colors[size_t(subset)];
    }

    void DrawSegment(int subset, const ScatterPoint &from, const ScatterPoint &to)
    {
        const COLORREF color = ColorAt(subset, chart.SegmentColorFromStart ? from.Cell : to.Cell);
        dc.SelectPen(chart.LineTypePen(int(chart.SubsetLineTypes[subset]), color));
        DrawLine(from.At, to.At);
        // Spots along the whole line, not just at its ends, are marked as taken, so that labels
        // keep off it.
        if (chart.LabelBlockingSubsets[subset])
            ForPlacesAlongLine(from.At, to.At, chart.TextSize,
                               [this](POINT place) { chart.LabelOccupancy.Add(Around(place, spotSize)); });
    }

    void DrawSymbol(int subset, const ScatterPoint &point)
    {
        const bool own = !chart.PointSymbols.IsEmpty() && TakesPart(chart.PointSymbolSubsets, subset);
        const int symbol = int(own ? chart.PointSymbols[point.Cell] : chart.SubsetPointTypes[subset]);
        DrawSymbolAt(point.At, symbol, ColorAt(subset, point.Cell));
        chart.LabelOccupancy.Add(Around(point.At, spotSize));
    }

    void DrawSymbolAt(POINT at, int symbol, COLORREF color)
    {
        dc.SelectPen({Pen::Solid, 1, color});
        dc.SelectBrush(Brush::Solid(color));
        RBaseEnt::DrawPointSymbol(dc, symbol, at, symbolSize, color);
    }

    // The outline runs from the floor under the first point over the tops to the floor under the
    // last: three points inside the box give five corners. A curtain that dips below the floor
    // falls into several polygons, each drawn as soon as the line goes under.
    void DrawCurtain(int subset)
    {
        const std::vector<ScatterPoint> &line = points[size_t(subset)];
        const COLORREF edge = chart.WorkingStyle.ViewingStyle ? Black : chart.SubsetColors[0];
        dc.SelectPen(chart.LineTypePen(int(chart.SubsetLineTypes[subset]), edge));
        dc.SelectBrush(Brush::Solid(colors[size_t(subset)]));
        std::vector<POINT> outline;
        const auto draw = [&] {
            // A polygon needs three corners. Clearing the outline in either case lets the next
            // part begin afresh.
            if (outline.size() > 2)
                dc.Polygon(outline);
            outline.clear();
        };
        const ScatterPoint *before = nullptr;
        for (const ScatterPoint &point : line) {
            BoxPoint place = point.Place;
            // Where it reaches the top it goes on along it. Below the floor there is none.
            if (before && !(IsInBox(before->Place) && IsInBox(place))) {
                // Adds the places where the line crosses floor or top. When it comes up from
                // below, the first of them already lies on the floor and opens the outline.
                if (const auto part = PartInBox({before->Place, place}))
                    outline.insert(outline.end(), {scene.View.At(part->From), scene.View.At(part->To)});
            }
            before = &point;
            // The list holds only points between the walls, so one out of the box is too low or
            // too high. Too low ends this part; too high is brought down to the top further on.
            if (place.Y < 0 && !IsInBox(place)) {
                draw();
                continue;
            }
            if (outline.empty())
                outline.push_back(FloorUnder(point));
            place.Y = std::clamp(place.Y, -BoxEnd, BoxEnd);
            outline.push_back(scene.View.At(place));
        }
        // If the line ended below the floor, the last part is already drawn and the outline empty.
        if (!outline.empty())
            outline.push_back(FloorUnder(line.back()));
        draw();
    }

    // Of crowded points, not each gets one.
    void AddHotSpot(int subset, const ScatterPoint &point)
    {
        // Edges are no data points, and while the box moves the spots would be out of date at the
        // next step.
        if (chart.DataHotSpots && !scene.IsMoving && !point.AtEdge)
            AddDataHotSpot(chart, Around(point.At, spotSize), chart.GraphRect, lastSpot, subset, point.Point);
    }

    std::string ValueTextOf(DataCoordinate coordinate, int cell) const
    {
        const BoxAxis &axis = chart.Axes[coordinate];
        return ValueText(
            chart, data.Value(coordinate, cell),
            {.Exponent = axis.Exponent, .Negated = axis.NumbersNegated != 0, .Ends = axis.DrawnSpan});
    }

    std::string LabelOf(const ScatterPoint &point) const
    {
        return DataLabelText(chart, DataLabel(chart.DataLabelType3D), chart.PointDataLabels3D, point.Point,
                             point.Cell, [&] {
                                 // The text for labels that show values: X and Y, without Z.
                                 return ValueTextOf(DataX, point.Cell) + chart.Locale.ListSeparator +
                                        ValueTextOf(DataY, point.Cell);
                             });
    }

    void DrawLabels()
    {
        const CharSize size = SelectDataLabelFont(chart, dc);
        // Nearer labels would lie on the place that their own point has taken.
        const Extent gap = {std::max(Scaled(symbolSize.Width, 0.75f), spotSize.Width),
                            std::max(Scaled(symbolSize.Height, 0.75f), spotSize.Height)};
        for (const std::vector<ScatterPoint> &subset : points) {
            for (const ScatterPoint &point : subset) {
                const std::string text = LabelOf(point);
                if (!text.empty() && !point.AtEdge && !chart.DrawingAbortRequest)
                    DrawDataLabel(chart, dc, size, point.At, gap, DataLabel(chart.DataLabelType3D), text);
            }
        }
    }

    const BoxScene &scene;
    SGraph3D &chart;
    DeviceContext &dc;
    const BoxData data;
    const BoxPoint eye;
    const std::vector<COLORREF> colors;
    const Extent symbolSize, spotSize;
    std::vector<std::vector<ScatterPoint>> points; // of each subset
    RECT lastSpot = {};
};

} // namespace

int ScatterMethodOf(const SGraph3D &chart, int subset)
{
    const PlotSet3D &set = chart.WorkingPlotSet3D;
    // Subsets outside the alternate list, which is made anew at each build, follow the main
    // method.
    if (!chart.AltMethodSubsets.Contains(uint32_t(subset)))
        return set.PlottingMethod3D;
    // Curtains count only as the main method; as the alternate one they are replaced by -1.
    return set.AltPlottingMethod3D == ScatterCurtains ? -1 : set.AltPlottingMethod3D;
}

std::vector<COLORREF> ScatterColors(SGraph3D &chart)
{
    constexpr COLORREF lightGrey = 0xC0C0C0;
    const int count = chart.SubsetCount;
    const bool monochrome = chart.WorkingStyle.ViewingStyle != 0;
    // Symbols can tell the subsets apart only if each has a type of its own in the list; otherwise
    // the colours of the table have to.
    const bool symbolsTell = monochrome && chart.SubsetPointTypes.GetSize() >= count;
    // Set back before and after, so that the table starts with the first colour and later users of
    // the index do, too.
    chart.SubsetColorIndex = 0;
    std::vector<COLORREF> table;
    // One more than there are subsets, as curtains take the colour after their own: with 3
    // subsets, a curtain of the last one reads entry 3.
    for (int i = 0; i <= count; ++i)
        table.push_back(monochrome ? chart.NextSubsetColor() : chart.SubsetColors[i]);
    chart.SubsetColorIndex = 0;

    std::vector<COLORREF> colors;
    for (int subset = 0; subset < count; ++subset) {
        const bool curtain = ScatterMethodOf(chart, subset) == ScatterCurtains;
        // Curtains get black edges in monochrome, which a black filling would swallow, hence the
        // grey. Lines and symbols take white on a black background and black on others.
        const COLORREF plain = curtain                                       ? lightGrey
                               : chart.WorkingColors.GraphBackColor == Black ? White
                                                                             : Black;
        colors.push_back(symbolsTell ? plain : table[size_t(subset) + curtain]);
    }
    return colors;
}

// `end` is the point after the last one to draw. A range short of all points serves to add new
// ones to a picture that is already there.
void DrawScatter(const BoxScene &scene, int first, int end)
{
    ScatterPainter(scene, first, end).Draw();
}
