/*
 * Projects the polygons of the chart and draws them as the plotting method asks. DrawPolygons
 * makes one PolygonPainter for each pass; its constructor settles what holds for all polygons, and
 * Draw chooses between pixels, wires and faces. Pixels and wires follow the order of the list,
 * while faces are sorted from the back so that near ones cover far ones. The projected polygon
 * stands in one shared outline, which Take fills and the drawing steps then read, so Take comes
 * first for each polygon. Along the way the painter adds the hot spots of the data.
 */
#include "types/graph3d/Surface.h"

#include "chart/Rounding.h"
#include "chart/draw/ContourCell.h"
#include "chart/draw/DataPoints.h"
#include "platform/gdi/Pictures.h"
#include "types/graph3d/BoxCut.h"
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/Contours.h"
#include "types/graph3d/Faces.h"
#include "types/graph3d/Mesh.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

// Keeps references to the scene and its chart, so it may not live longer than they do.
class PolygonPainter {
public:
    // Members are initialised in the order of their declaration. The outline needs ofData and
    // list, and partOutline is a copy of the outline, so these fields must not change places
    // below.
    explicit PolygonPainter(const BoxScene &drawn)
        : scene(drawn), chart(drawn.Chart), dc(drawn.Dc), list(drawn.Chart.DataPolygons),
          method(drawn.Chart.WorkingPlotSet3D.PlottingMethod3D),
          monochrome(drawn.Chart.WorkingStyle.ViewingStyle != 0),
          hasSpots(drawn.Chart.DataHotSpots && !drawn.IsMoving), ofData(drawn.Chart.PolyMode != HostPolygons),
          outline(drawn.View, ofData && list.IsOpen), partOutline(outline)
    {
        // Starts the colour sequence of the chart again at 0 and takes one colour for each subset,
        // so that shades[2] belongs to subset 2. In all other cases shades stays empty, which
        // SelectFill takes as a sign to use the colour of the polygon.
        if (monochrome && chart.PolyMode == Bars) {
            chart.SubsetColorIndex = 0;
            for (int subset = 0; subset < chart.SubsetCount; ++subset)
                shades.push_back(chart.NextSubsetColor());
        }
    }

    void Draw()
    {
        const StateGuard guard(dc);
        // Pixels is asked for first and so stays the same in a fast scene. Every other method
        // turns into wires there.
        if (method == Pixels)
            DrawPixels();
        else if (method == WireFrame || scene.IsFast())
            DrawWires();
        else
            DrawFaces();
    }

private:
    COLORREF OrSubsetColor(COLORREF color, int subset) const
    {
        return color == NoColor ? chart.SubsetColors[subset] : color;
    }
    COLORREF WireColor() const { return monochrome ? 0 : OrSubsetColor(chart.WireFrameColor, 0); }

    // Polygons of the host may go on beyond the box.
    bool Take(const Polygon3D &polygon)
    {
        // The result stays in the outline until the next call. On false there is nothing to draw,
        // and callers must not use the corners.
        return outline.Take(polygon.VertexCount, [&](int i) { return CornerOf(polygon, i); });
    }

    // The abort request is looked at before each polygon, so a pass can end with only part of the
    // list drawn. Entries that IsPolygon refuses are passed over.
    template <typename Use> void ForPolygons(const Use &use) const
    {
        for (const Polygon3D &polygon : list.Polygons) {
            if (chart.DrawingAbortRequest)
                return;
            if (IsPolygon(polygon))
                use(polygon);
        }
    }

    void DrawWires()
    {
        dc.SelectPen({Pen::Solid, 1, WireColor()});
        ForPolygons([this](const Polygon3D &polygon) {
            if (Take(polygon))
                dc.Polyline(outline.Closed());
            // Not tied to Take: each corner is tested by itself, so a polygon without a visible
            // outline is still asked for its points.
            if (hasSpots)
                AddPointSpots(polygon);
        });
    }

    void DrawPixels()
    {
        ForPolygons([this, color = WireColor()](const Polygon3D &polygon) {
            // Neighbours share corners, so a point may be set several times, with the same colour
            // each time.
            for (int i = 0; i < polygon.VertexCount; ++i) {
                const BoxPoint corner = CornerOf(polygon, i);
                const POINT at = scene.View.At(corner);
                if (IsShown(corner))
                    dc.SetPixel(at.x, at.y, color);
            }
            if (hasSpots)
                AddPointSpots(polygon);
        });
    }

    // The region of a hot spot needs whole pixels, but the outline has fractions. The span points
    // into a member that is used again, so it is valid only until the next call.
    std::span<const POINT> WholeCorners()
    {
        wholeCorners.clear();
        for (const RealPoint &corner : outline.Corners())
            wholeCorners.push_back(corner.Whole());
        return wholeCorners;
    }

    bool IsShown(const BoxPoint &corner) const { return !ofData || IsInBox(corner); }

    // Corners that the next row or column does not have as its first ones.
    void AddPointSpots(const Polygon3D &polygon)
    {
        // Corners 0, 1, 2 and the last stand for the cell's own point, the next row, the next row
        // and column, and the next column. With 4 subsets and 5 points there are 3 by 4 cells:
        // each adds corner 0, those of row 2 and column 3 add their far corners, and cell (2, 3)
        // adds all four. That makes 20 spots, one for each point.
        const MeshCell cell = CellOf(polygon);
        // A polygon without a place in the grid belongs to no data point.
        if (cell.Row == MeshCell::None || cell.Column == MeshCell::None)
            return;
        const bool lastRow = cell.Row + 2 == chart.SubsetCount,
                   lastColumn = cell.Column + 2 == chart.PointCount;
        AddPointSpot(CornerOf(polygon, 0), cell.Row, cell.Column);
        if (lastRow)
            AddPointSpot(CornerOf(polygon, 1), cell.Row + 1, cell.Column);
        if (lastColumn)
            AddPointSpot(CornerOf(polygon, polygon.VertexCount - 1), cell.Row, cell.Column + 1);
        if (lastRow && lastColumn)
            AddPointSpot(CornerOf(polygon, 2), cell.Row + 1, cell.Column + 1);
    }

    void AddPointSpot(const BoxPoint &corner, int subset, int point)
    {
        if (!IsShown(corner))
            return;
        RECT none = {};
        AddDataHotSpot(chart, Around(scene.View.At(corner), HotSpotSize(chart)), chart.GraphRect, none,
                       subset, point);
    }

    // Needs the faces from back to front, because each is painted over the ones before it. The pen
    // is the same for all faces, while the brush may change with each.
    void DrawFaces()
    {
        // A surface with walls has no bottom: from below, its inside is seen.
        const bool isSolid =
            chart.PolyMode == Bars || (chart.ClosedSurface && !list.IsOpen && scene.View.Eye().Y > -BoxEnd);
        const std::vector<Face> faces =
            FacesFromBack(list, scene.View, {.HideBacks = isSolid, .IsGrid = ofData});
        // Pen and brush are chosen before the loop. A plain surface without point colours keeps
        // this brush to the end, because SelectFill then selects nothing.
        dc.SelectPen(OutlinePen());
        dc.SelectBrush(
            Brush::Solid(monochrome ? chart.SubsetShades[0] : OrSubsetColor(chart.SurfaceColor, 0)));
        const ContourBands bands = method == ContouredSurface ? ContourBands(chart) : ContourBands{};
        for (const Face &face : faces) {
            if (chart.DrawingAbortRequest)
                return;
            const Polygon3D &polygon = list.Polygons[size_t(face.Polygon)];
            if (!Take(polygon))
                continue;
            // Here the whole visible face is the hot spot, not the surroundings of its corners as
            // with wires and pixels.
            if (hasSpots) {
                const MeshCell cell = CellOf(polygon);
                chart.HotSpotLists[DataSpots].Add(
                    RegionHotSpot(CreatePolygonRgn(WholeCorners()), HotSpotDataPoint, cell.Row, cell.Column));
            }
            if (method == ContouredSurface) {
                FillBands(polygon, bands);
            } else {
                SelectFill(polygon, face.Shade);
                dc.Polygon(outline.Corners());
            }
        }
    }

    // Usually contoured surfaces take the graph's foreground colour, shaded ones black, and plain
    // ones the second subset colour, since the first may fill them. SurfaceLineColor replaces each
    // of these, except on a plain surface in monochrome, which stays black.
    Pen OutlinePen() const
    {
        constexpr COLORREF black = 0;
        const bool hidden = (method == ShadedSurface && !chart.ShadedSurfaceOutline) ||
                            (method == ContouredSurface && chart.HideContourOutline);
        const COLORREF usual = method == ContouredSurface ? chart.WorkingColors.GraphForeColor
                               : method == ShadedSurface  ? black
                                                          : chart.SubsetColors[1];
        const COLORREF color = chart.SurfaceLineColor == NoColor ? usual : chart.SurfaceLineColor;
        return {hidden ? Pen::Null : Pen::Solid, 1, method == PlainSurface && monochrome ? black : color};
    }

    // For shading, point colours win over the grey of monochrome; after that a surface has one
    // colour for the whole list, and other polygons have their own. Without shading, the brush
    // changes only for point colours and bars.
    void SelectFill(const Polygon3D &polygon, int shade)
    {
        const bool ownColor = !chart.PointColors.IsEmpty();
        if (method == ShadedSurface) {
            constexpr COLORREF grey = 0x808080;
            const COLORREF color = ownColor                    ? polygon.Color
                                   : monochrome                ? grey
                                   : chart.PolyMode == Surface ? list.ListColor
                                                               : polygon.Color;
            dc.SelectBrush(Brush::Solid(ShadedColor(color, shade, chart.ShadingStyle == 0)));
        } else if (ownColor || chart.PolyMode == Bars) {
            const size_t subset = size_t(CellOf(polygon).Row);
            const bool inShades = !ownColor && subset < shades.size();
            dc.SelectBrush(Brush::Solid(inShades ? shades[subset] : polygon.Color));
        }
    }

    // Bands on a steep polygon may be thinner than a pixel: nobody can tell them apart.
    static int ShownSize(std::span<const RealPoint> corners)
    {
        // The longer side of the box around the corners, in whole pixels: 3.2 by 7.9 gives 7. The
        // result is at least 1 because FillBands divides by it. The corners may not be empty, as
        // the iterators are read at once.
        const auto [left, right] = std::minmax_element(
            corners.begin(), corners.end(), [](const RealPoint &a, const RealPoint &b) { return a.x < b.x; });
        const auto [top, bottom] = std::minmax_element(
            corners.begin(), corners.end(), [](const RealPoint &a, const RealPoint &b) { return a.y < b.y; });
        return std::max(TruncToInt(std::max(right->x - left->x, bottom->y - top->y)), 1);
    }

    // From the lowest band that the polygon reaches up to the highest; each one covers the part above it.
    void FillBands(const Polygon3D &polygon, const ContourBands &bands)
    {
        // A cell has a fixed number of corners. A polygon with fewer repeats its last one, so
        // index 3 of a triangle gives corner 2 again.
        ContourCell cell;
        for (int i = 0; i < int(cell.size()); ++i) {
            const BoxPoint corner = CornerOf(polygon, std::min(i, polygon.VertexCount - 1));
            // The box has its height in Y, the cell has it as the third value. FillPart changes
            // them back.
            cell[size_t(i)] = {corner.X, corner.Z, corner.Y};
        }
        const auto [lowest, highest] =
            std::minmax_element(cell.begin(), cell.end(),
                                [](const CellPoint &a, const CellPoint &b) { return a.Height < b.Height; });
        int band = bands.BandAt(lowest->Height);
        // A negative band means that the lowest corner lies below the first level. The base is
        // then left out, and only the parts above a level get a colour.
        if (band >= 0) {
            dc.SelectBrush(Brush::Solid(BandColor(chart, band)));
            dc.Polygon(outline.Corners());
        }
        // From band 2 to band 42 on a polygon 10 pixels in size, the step is 40 / 10 = 4, so bands
        // 6, 10 and so on up to 42 are drawn. With fewer bands than pixels the division gives 0,
        // and the step becomes 1, without which the loop would not advance.
        const int step = std::max((bands.BandAt(highest->Height) - band) / ShownSize(outline.Corners()), 1);
        while ((band += step) < bands.Count() && bands.LevelInBox(band) <= highest->Height) {
            dc.SelectBrush(Brush::Solid(BandColor(chart, band)));
            for (const CellPart &part : CellParts(cell, bands.LevelInBox(band)))
                FillPart(part);
        }
    }

    void FillPart(const CellPart &part)
    {
        const std::span<const CellPoint> points = part.Outline();
        const auto cornerAt = [&](int i) {
            const CellPoint &point = points[size_t(i)];
            return BoxPoint{point.X, point.Height, point.Y};
        };
        if (partOutline.Take(int(points.size()), cornerAt))
            dc.Polygon(partOutline.Corners());
    }

    const BoxScene &scene;
    SGraph3D &chart;
    DeviceContext &dc;
    const PolygonList &list;
    const int method;
    const bool monochrome;
    std::vector<COLORREF> shades; // of bars, by their subsets: none that the background has
    const bool hasSpots;
    const bool ofData;
    BoxOutline outline, partOutline; // of the polygon that is drawn, and of a part with a colour of its own
    std::vector<POINT> wholeCorners;
};

// Towards white, level 0 leaves the channel alone and 31 makes it 255: 100 at level 10 becomes 100
// + 10 * 155 / 31 = 150. In its own tone it starts at 0.6 of the channel: a pure 200 runs from 120
// to about 170, as high - middle is 200 - 150. A channel of 0 stays 0.
int ShadedChannel(int channel, int level, bool towardsWhite, bool isPure)
{
    constexpr int lightest = 31;
    if (towardsWhite)
        return channel + level * (255 - channel) / lightest;
    const int low = Scaled(channel, 0.6f), high = isPure ? channel : Scaled(channel, 1.3333f);
    const int middle = Scaled(channel, 0.75f);
    return middle == 0 ? 0 : std::clamp(TruncToInt((high - middle) / double(lightest) * level + low), 0, 255);
}

} // namespace

// The level has to be from 0 to 31. The way towards white has no clamp, so a higher one would give
// channels above 255.
COLORREF ShadedColor(COLORREF color, int level, bool towardsWhite)
{
    // A channel at its end cannot become lighter, and the others would change the tone.
    const bool isPure = std::max({Red(color), Green(color), Blue(color)}) == 255;
    const auto shaded = [&](int channel) { return ShadedChannel(channel, level, towardsWhite, isPure); };
    return Rgb(shaded(Red(color)), shaded(Green(color)), shaded(Blue(color)));
}

// The same distance in both directions from the point, growing with the size of the data marks.
Extent HotSpotSize(const SGraph3D &chart)
{
    const int half = DataMarkSize(chart, 0.003f, chart.PointSize3D);
    return {half, half};
}

void DrawPolygons(const BoxScene &scene)
{
    PolygonPainter(scene).Draw();
}
