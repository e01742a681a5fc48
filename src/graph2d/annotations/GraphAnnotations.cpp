// Places the host's figures and texts at the data positions of each axis and draws them.
#include "chart/figures/FigurePainter.h"
#include "graph2d/annotations/Places.h"
#include "graph2d/core/ShownScales.h"

#include <algorithm>
#include <cmath>

namespace {

PlaceMap MapOf(const BaseGrph &chart, int position, AxisSide side)
{
    const bool right = side == AxisSide::Right;
    const DrawnScale &scale = (right ? chart.RightDrawn : chart.LeftDrawn)[size_t(position)];
    // The radii of a PGraph have a length down in the place of an X scale.
    const DrawnScale &across = ShownXScale(chart);
    // Only the right scale of a PGraph takes its vertical length from the top X scale; all other
    // maps use the units of the shown X scale.
    const DrawnScale &down = chart.ObjectType == QCPGRAPH && right ? chart.TopXDrawn : across;
    PlaceMap map(chart, position, {across, scale, down.UnitsPerValue, false, side});
    map.UseScreenAngles();
    return map;
}

// From the centre of a symbol to its tip, in half sizes; nothing for symbols without one.
POINT TipOf(const FigureEntry &entry)
{
    // Logical y grows downwards here, so up is -1. The arrows run clockwise from up in steps of 45
    // degrees, and their order must match the codes: 94 picks the third, {1, 0}, which points
    // right.
    constexpr POINT up = {0, -1}, down = {0, 1};
    constexpr POINT arrows[] = {up, {1, -1}, {1, 0}, {1, 1}, down, {-1, 1}, {-1, 0}, {-1, -1}};
    constexpr int firstArrow = 92, plainArrow = 100; // codes; the last one is never moved
    constexpr int symbols = 36, group = 12, firstTriangle = 8, firstDownward = 10;
    if (entry.Code >= firstArrow && entry.Code < plainArrow)
        return arrows[entry.Code - firstArrow];
    const int form = entry.Code >= 1 && entry.Code <= symbols ? entry.Symbol() % group : 0;
    return form < firstTriangle ? POINT{} : form < firstDownward ? up : down;
}

// The entries of one axis that the image shows, in their order.
std::vector<FigureEntry> ReadFigures(const BaseGrph &chart, int position)
{
    constexpr int notDrawn = 30000, rightScale = 1000;
    constexpr int lastSymbol = 37; // what lies beyond the axes is left out; shapes may reach there
    const PlaceMap maps[] = {MapOf(chart, position, AxisSide::Left), MapOf(chart, position, AxisSide::Right)};
    std::vector<FigureEntry> entries;
    for (int i = 0; i < chart.GraphAnnotationX.GetSize(); ++i) {
        int code = int(chart.GraphAnnotationTypes[i]);
        // Each visible axis reads the whole list and keeps its own entries, so an annotation whose
        // axis is not visible appears in no band.
        if (chart.GraphAnnotationAxes[i] != chart.VisibleAxes[position] || code >= notDrawn)
            continue;
        const bool right = code >= rightScale;
        if (right)
            code -= rightScale;
        const DrawnScale &scale = (right ? chart.RightDrawn : chart.LeftDrawn)[size_t(position)];
        const double x = ShownX(chart, chart.GraphAnnotationX[i]), y = chart.GraphAnnotationY[i];
        // Infinite or NaN coordinates have no place in the image, and a scale that is not in use
        // can't give one.
        if (!scale.Used || !std::isfinite(x) || !std::isfinite(y))
            continue;
        // Symbols, codes up to 37, need both coordinates on their scales. In a PGraph this test is
        // left out, and higher codes pass it too, so a shape that starts outside can still reach
        // into the band.
        if (code <= lastSymbol && chart.ObjectType != QCPGRAPH &&
            !(IsOnScale(ShownXScale(chart), x) && IsOnScale(scale, y)))
            continue;

        const PlaceMap &map = maps[right];
        // Text positions take the same two steps as the figure's x, ShownX and then PlottedX, so
        // that a text and its figure stay aligned. The lambda holds the map by reference and
        // serves this round of the loop only.
        const auto placeOf = [&](double textX, double textY) {
            return map.At(PlottedX(chart, ShownX(chart, textX)), textY);
        };
        const FigureType &type = FindFigureType(code);
        FigureEntry entry = {.Index = i,
                             .Code = code,
                             .Type = type,
                             .Point = map.At(PlottedX(chart, x), y),
                             .Half = type.Size == FigureSize::Marker ? chart.ComputeMarkerSize(0.004f)
                                                                     : HalfSizeOf(type.Size, chart),
                             .Color = AnnotationColor(chart, chart.GraphAnnotationColors, i),
                             .Text = ReadFigureText(chart, i, placeOf)};
        // Needs the finished entry, since the tip depends on the code and type and the shift on
        // the half size. Symbols without a tip get {0, 0} and stay centred.
        if (chart.ArrowSymbolOffset) {
            const POINT tip = TipOf(entry);
            entry.Point.x -= tip.x * entry.Half.Width;
            entry.Point.y -= tip.y * entry.Half.Height;
        }
        entries.push_back(std::move(entry));
    }
    return entries;
}

} // namespace

// Works in three stages: read the entries of all bands, announce them to the painter, then draw
// pass by pass.
void BaseGrph::DrawGraphAnnotations(DeviceContext &dc)
{
    const PlotTools tools(*this, dc);
    std::vector<std::vector<FigureEntry>> bands;
    // An axis without annotations still adds an empty list, so that an index into bands is also
    // the position of its axis in AxisRects and for the clip.
    for (int position = 0; position < VisibleAxes.GetSize(); ++position)
        bands.push_back(ReadFigures(*this, position));

    FigurePainter painter(*this, dc);
    // All bands are announced before the first pass, so the painter knows every figure before it
    // draws one. Without any texts this step is skipped.
    if (!GraphAnnotationTexts.IsEmpty()) {
        for (size_t position = 0; position < bands.size(); ++position)
            painter.KeepFree(bands[position], AxisRects[position]);
    }
    // Passes form the outer loop: with two bands, the first pass covers both before the second
    // begins, so what a later pass draws lies over the earlier ones in the whole image.
    for (FigurePass pass : PassesOf(*this)) {
        painter.StartPass();
        // Lives for one pass and is moved from band to band, so each band's figures are drawn
        // under the clip of their own position.
        AnnotationClip clip(*this, dc);
        for (size_t position = 0; position < bands.size(); ++position) {
            clip.ToBand(int(position));
            painter.Draw(bands[position], pass, AxisRects[position]);
        }
    }
}
