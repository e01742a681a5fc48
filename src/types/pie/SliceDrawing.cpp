/*
 * Paints a pie from the back to the front: a shadow, then the side walls of a tilted pie, then the
 * faces, so that each step can cover part of the one before. Places are worked out in doubles from
 * the layout's centre and radii and become whole numbers only for the output. While painting, it
 * also hands the chart the regions or outline points that tie a place on the pie to its data
 * point. Colours and hatches are read from lists in the chart that share their index with the
 * slices.
 */
#include "types/pie/SliceDrawing.h"

#include "chart/Rounding.h"
#include "chart/draw/HatchGaps.h"
#include "platform/gdi/Pictures.h"
#include "types/pie/PieChart.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr double Pi = std::numbers::pi;
constexpr COLORREF Black = 0;

// Halves go up on both sides of zero: 2.5 becomes 3 and -2.5 becomes -2. Plain truncation would
// pull negative places towards zero.
POINT Round(PiePoint point)
{
    return {TruncToInt(std::floor(point.X + 0.5)), TruncToInt(std::floor(point.Y + 0.5))};
}

// The sweep is a sum of fractions and may miss the full circle by a rounding error, hence the
// tolerance.
bool IsWholePie(const PieSlice &slice)
{
    return slice.Sweep > 2 * Pi - 0.001;
}

class SlicePainter {
public:
    SlicePainter(PieChart &target, DeviceContext &context, const PieLayout &where,
                 std::span<const PieSlice> all)
        : chart(target), dc(context), layout(where), slices(all), subset(ShownPieSubset(target))
    {
    }

    void Draw()
    {
        const int style = chart.WorkingStyle.DataShadows;
        const bool tilted = style == ThreeDimensionalData;
        if (style == FlatDataShadows || (tilted && !chart.NoShadowIn3D))
            DrawShadow();
        if (tilted)
            DrawSides();
        DrawFaces();
    }

private:
    Pen Line() const { return {Pen::Solid, chart.LineWidths.Thin, Black}; }

    // Geometry

    PiePoint CenterOf(const PieSlice &slice) const
    {
        const PiePoint offset = layout.OffsetOf(slice);
        return {layout.Center.X + offset.X, layout.Center.Y + offset.Y};
    }
    PiePoint RimPoint(PiePoint center, double angle) const
    {
        // Angles run counter-clockwise but y grows downwards, so the sine is subtracted.
        return {center.X + std::cos(angle) * layout.RadiusX, center.Y - std::sin(angle) * layout.RadiusY};
    }
    // The points of the rim between two angles, so close that no corner is seen.
    void AddRim(std::vector<POINT> &points, PiePoint center, double from, double to) const
    {
        constexpr double pointDistance = 2;
        // The arc is measured with the horizontal radius: a quarter circle at radius 100 is 157
        // long and gets 78 steps. At least one step is kept, so that a tiny arc still has two
        // points and the division below never meets zero.
        const int steps = std::max(int(std::abs(to - from) * layout.RadiusX / pointDistance), 1);
        for (int i = 0; i <= steps; ++i)
            points.push_back(Round(RimPoint(center, from + (to - from) * i / steps)));
    }
    std::vector<POINT> FaceOf(const PieSlice &slice, PiePoint shift = {}) const
    {
        PiePoint center = CenterOf(slice);
        center = {center.X + shift.X, center.Y + shift.Y};
        std::vector<POINT> points;
        // A whole pie gets no centre point, or its outline would show a line from the centre to
        // the rim.
        if (!IsWholePie(slice))
            points.push_back(Round(center));
        AddRim(points, center, slice.Start, slice.Start + slice.Sweep);
        return points;
    }

    // Slices that touch each other are one body.
    template <typename Visit> void ForBodies(const Visit &visit) const
    {
        // An exploded slice forms a body alone; other neighbours are merged by adding up their
        // sweeps. With C exploded, A, B, C, D give the bodies A+B, C and D. The last and the first
        // slice are not merged, even when they touch.
        for (size_t first = 0, next = 0; first < slices.size(); first = next) {
            PieSlice body = slices[first];
            for (next = first + 1; next < slices.size() && !body.Exploded && !slices[next].Exploded; ++next)
                body.Sweep += slices[next].Sweep;
            visit(body);
        }
    }

    // Shadow

    void DrawShadow()
    {
        const StateGuard guard(dc);
        const PieShadow &shadow = chart.PieShadow;
        const Extent image = chart.LogicalExtent;
        constexpr double unitsPerWidth = 5000;
        if (chart.BitmapGradientStyles || shadow.Layers == 1) {
            DrawShadowLayer(Black, 1, {image.Width * 0.01, image.Height * 0.01});
            return;
        }
        // Both offsets are scaled by the width, so the direction of the shadow does not depend on
        // the shape of the image. In an image 1000 wide, an offset of 100 becomes 100 / 5000 *
        // 1000 = 20.
        const PiePoint shift = {shadow.OffsetX / unitsPerWidth * image.Width,
                                shadow.OffsetY / unitsPerWidth * image.Width};
        const int width = std::clamp(TruncToInt(shadow.Width / unitsPerWidth * image.Width), 0, image.Width);
        const ColorSet &colors = chart.WorkingColors;
        COLORREF color = colors.GraphBackColor == Transparent ? colors.DeskBackColor : colors.GraphBackColor;
        constexpr int mostLayers = 256; // then everything is black
        const int layers = std::clamp(shadow.Layers, 0, mostLayers);
        // Runs from the widest and lightest layer to the narrowest and darkest, which gives a soft
        // edge. A width of 12 with 4 layers draws five times, with pens of 12, 9, 6, 3 and 1. With
        // 0 layers only the first pass runs, so the division by layers in the colour step is not
        // reached.
        for (int i = 0; i <= layers; ++i) {
            if (i > 0)
                color = Darken(color, 0.999 - 0.0064 / layers * i);
            DrawShadowLayer(color, std::max(width - i * width / std::max(layers, 1), 1), shift);
        }
    }

    static COLORREF Darken(COLORREF color, double factor)
    {
        const auto darken = [factor](int channel) {
            // A channel above 0 loses at least 1 in each step, and one at 0 stays there. That is
            // why 256 layers are enough to reach black from any colour.
            return std::clamp(TruncToInt(channel * factor), 0, std::max(channel - 1, 0));
        };
        return Rgb(darken(Red(color)), darken(Green(color)), darken(Blue(color)));
    }

    void DrawShadowLayer(COLORREF color, int penWidth, PiePoint shift)
    {
        dc.SelectPen({Pen::Solid, penWidth, color});
        dc.SelectBrush(Brush::Solid(color));
        // The shadow belongs to the lower face, so it is moved down by the height of the sides.
        shift.Y += layout.Thickness;
        ForBodies([&](const PieSlice &body) { dc.Polygon(FaceOf(body, shift)); });
    }

    // Sides of a tilted pie

    struct Wall {
        double Depth; // y of its middle: what lies lower is nearer
        size_t Slice;
        std::vector<POINT> Outline;
    };

    // The walls that can be seen from the front: first the cuts, which lie behind the rim, each group from
    // the back to the front. The faces cover the rest.
    void DrawSides()
    {
        std::vector<Wall> cuts, rims;
        for (size_t i = 0; i < slices.size(); ++i) {
            if (!IsWholePie(slices[i]))
                AddCuts(cuts, i);
            AddRims(rims, i);
        }
        const StateGuard guard(dc);
        // The order of the two groups matters as much as the sorting inside them: a rim wall must
        // be painted over the cuts behind it. Walls of equal depth keep the order of their slices.
        for (std::vector<Wall> *walls : {&cuts, &rims}) {
            std::stable_sort(walls->begin(), walls->end(),
                             [](const Wall &a, const Wall &b) { return a.Depth < b.Depth; });
            for (const Wall &wall : *walls) {
                constexpr double inShade = 0.75;
                const COLORREF color = chart.SliceColors[int(wall.Slice)];
                const auto shade = [](int channel) { return TruncToInt(channel * inShade); };
                dc.SelectBrush(Brush::Solid(Rgb(shade(Red(color)), shade(Green(color)), shade(Blue(color)))));
                dc.SelectPen(Line());
                dc.Polygon(wall.Outline);
                AddHotSpot(wall.Slice, wall.Outline);
            }
        }
    }

    void AddWall(std::vector<Wall> &walls, size_t slice, std::vector<POINT> upperEdge) const
    {
        // The depth has to be taken before the lower edge is added, because afterwards the last
        // point lies below the first one. The edge must not be empty.
        const double depth = (double(upperEdge.front().y) + upperEdge.back().y) / 2;
        const int thickness = TruncToInt(layout.Thickness);
        // Walks back along the upper edge to close the outline. With a thickness of 5, the edge
        // (0,0), (10,0) gains (10,5) and (0,5).
        for (size_t i = upperEdge.size(); i-- > 0;)
            upperEdge.push_back({upperEdge[i].x, upperEdge[i].y + thickness});
        walls.push_back({depth, slice, std::move(upperEdge)});
    }

    void AddCuts(std::vector<Wall> &walls, size_t index) const
    {
        const PieSlice &slice = slices[index];
        const PiePoint center = CenterOf(slice);
        // A cut is seen when its slice lies behind it, and the next one apart from it.
        const double start = slice.Start, end = slice.Start + slice.Sweep;
        const size_t count = slices.size();
        const auto isApart = [&](size_t other) { return slice.Exploded || slices[other % count].Exploded; };
        // A slice extends counter-clockwise from its start, which on the right half means upwards,
        // away from the viewer; for the end the same holds on the left half. A slice from 30 to
        // 120 degrees can show both cuts, one from 200 to 300 degrees neither. Adding count - 1
        // reaches the slice before without going below zero.
        if (std::cos(start) > 0 && isApart(index + count - 1))
            AddWall(walls, index, {Round(center), Round(RimPoint(center, start))});
        if (std::cos(end) < 0 && isApart(index + 1))
            AddWall(walls, index, {Round(center), Round(RimPoint(center, end))});
    }

    // The parts of the rim that lie in the front half, 180 to 360 degrees.
    void AddRims(std::vector<Wall> &walls, size_t index) const
    {
        const PieSlice &slice = slices[index];
        const double end = slice.Start + slice.Sweep;
        // Steps through the front halves turn by turn, since a slice may pass the full circle. One
        // from 300 to 580 degrees meets two of them and gets two walls, 300 to 360 and 540 to 580.
        // Rounding down also finds the right turn for a negative start.
        for (double half = (std::floor(slice.Start / (2 * Pi)) * 2 - 1) * Pi; half < end; half += 2 * Pi) {
            const double from = std::max(slice.Start, half), to = std::min(end, half + Pi);
            if (from >= to)
                continue;
            std::vector<POINT> edge;
            AddRim(edge, CenterOf(slice), from, to);
            AddWall(walls, index, std::move(edge));
        }
    }

    // Faces

    void DrawFaces()
    {
        const StateGuard guard(dc);
        const bool hatched = !chart.SubsetHatchStyles.IsEmpty() &&
                             (chart.WorkingStyle.ViewingStyle != InColor || chart.HatchInColor);
        if (hatched)
            FillHatchGaps(chart, dc);
        // Lines around very thin slices, or very many, would hide them.
        const double leastOutlined = 8.0 * chart.LineWidths.Thin;
        const double averageSweep = 2 * Pi / double(slices.size());
        for (size_t i = 0; i < slices.size(); ++i) {
            constexpr unsigned hatchStyles = 6;
            const COLORREF color = chart.SliceColors[int(i)];
            const unsigned hatch = chart.SliceHatches[int(i)];
            dc.SelectBrush(hatched && hatch < hatchStyles ? Brush::Hatched(color, int(hatch))
                                                          : Brush::Solid(color));
            // With a thin line of 1 and a radius of 100 the limit is a sweep of 0.08. A single
            // slice below it loses its outline, and from 79 slices on the average falls below it,
            // so all of them do.
            const bool isThin = std::min(slices[i].Sweep, averageSweep) * layout.RadiusX < leastOutlined;
            dc.SelectPen(isThin ? Pen{Pen::Null} : Line());
            const std::vector<POINT> face = FaceOf(slices[i]);
            dc.Polygon(face);
            AddHotSpot(i, face);
            AddOutline(i);
        }
        // The last slice may have left a null pen behind. The rim is drawn once more for whole
        // bodies, so that slices without an outline still end in a line.
        dc.SelectPen(Line());
        ForBodies([&](const PieSlice &body) {
            std::vector<POINT> rim;
            AddRim(rim, CenterOf(body), body.Start, body.Start + body.Sweep);
            dc.Polyline(rim);
        });
    }

    // Hot spots

    void AddHotSpot(size_t slice, std::span<const POINT> outline)
    {
        if (chart.DataHotSpots && chart.HasWindow())
            chart.HotSpotLists[DataSpots].Add(
                RegionHotSpot(CreatePolygonRgn(outline), HotSpotDataPoint, slices[slice].Point, subset));
    }

    // Without a window there are no regions: the host gets points along the flat slices.
    void AddOutline(size_t index)
    {
        if (!chart.DataHotSpots || chart.HasWindow() || layout.Thickness > 0)
            return;
        constexpr double step = 0.02;
        const PieSlice &slice = slices[index];
        const PiePoint center = CenterOf(slice);
        const auto add = [&](PiePoint at) {
            chart.SliceOutlines[0].push_back({TruncToInt(at.X), TruncToInt(at.Y), subset, slice.Point});
        };
        if (!IsWholePie(slice))
            add(center);
        // Runs one step beyond the sweep and cuts the angle back, so that the end itself is
        // included: a sweep of 0.05 gives 0, 0.02, 0.04 and 0.05.
        for (double angle = 0; angle <= slice.Sweep + step; angle += step)
            add(RimPoint(center, slice.Start + std::min(angle, slice.Sweep)));
    }

    PieChart &chart;
    DeviceContext &dc;
    const PieLayout &layout;
    std::span<const PieSlice> slices;
    const int subset;
};

} // namespace

// The slices must be the list that GroupPieSlices returned last for this chart, in the same order,
// because colours and hatches are looked up by index.
void DrawSlices(PieChart &chart, DeviceContext &dc, const PieLayout &layout, std::span<const PieSlice> slices)
{
    SlicePainter(chart, dc, layout, slices).Draw();
}
