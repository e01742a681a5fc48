/*
 * Turns the host's parallel annotation lists into entries for one visible axis, each with its
 * place, half size, colour and text. ReadFigures builds one place map for the left scale and one
 * for the right, lets the type code choose between them, and drops what belongs to another axis or
 * can't be placed. The drawn scales of that position must be set up beforehand, since both the
 * maps and the range tests read them. Entries keep the order of the lists, and each remembers its
 * index there.
 */
#include "graph2d/annotations/FigureEntries.h"

#include "graph2d/annotations/Places.h"

#include <algorithm>
#include <cmath>

namespace {

PlaceMap MapOf(const BaseGrph &chart, int position, AxisSide side)
{
    const bool right = side == AxisSide::Right;
    const DrawnScale &scale = (right ? chart.RightDrawn : chart.LeftDrawn)[size_t(position)];
    // The radii of a PGraph have a length down in the place of an X scale.
    const DrawnScale &down = chart.ObjectType == QCPGRAPH && right ? chart.TopXDrawn : chart.XDrawn;
    PlaceMap map(chart, position, {chart.XDrawn, scale, down.UnitsPerValue, false, side});
    map.UseScreenAngles();
    return map;
}

// Sizes follow the width of the image alone, so a figure stays as high as it is wide. With a width
// of 10050 and a scale of 1, Medium gives about 100.5 and is cut to 100.
Extent HalfSize(BaseGrph &chart, FigureSize size)
{
    if (size == FigureSize::Marker)
        return chart.ComputeMarkerSize(0.004f);
    const float fraction = size == FigureSize::Text     ? 0.0001f
                           : size == FigureSize::Small  ? 0.005f
                           : size == FigureSize::Medium ? 0.01f
                           : size == FigureSize::Large  ? 0.015f
                                                        : 0.0175f * float(chart.AnnotationTextSize) / 100;
    const int width = chart.LogicalExtent.Width;
    // Small images would cut a figure to nothing, so all sizes but Text keep at least 1. The width
    // has to be no less than that lower bound, as std::clamp requires.
    const int half = std::clamp(TruncToInt(double(width) * fraction * chart.AnnotationSizeScale),
                                size == FigureSize::Text ? 0 : 1, width);
    return {half, half};
}

// From the centre of a symbol to its tip, in half sizes; nothing for symbols without one.
POINT TipOf(const FigureEntry &entry)
{
    constexpr POINT up = {0, -1}, down = {0, 1};
    constexpr POINT arrows[] = {up, {1, -1}, {1, 0}, {1, 1}, down, {-1, 1}, {-1, 0}, {-1, -1}};
    constexpr int firstArrow = 92, plainArrow = 100; // codes; the last one is never moved
    constexpr int symbols = 36, group = 12, firstTriangle = 8, firstDownward = 10;
    if (entry.Code >= firstArrow && entry.Code < plainArrow)
        return arrows[entry.Code - firstArrow];
    // Symbols repeat their forms every 12 codes: symbol 22 leaves 10 and points down, symbol 20
    // leaves 8 and points up. Other codes get form 0 and so no tip.
    const int form = entry.Code >= 1 && entry.Code <= symbols ? entry.Symbol() % group : 0;
    return form < firstTriangle ? POINT{} : form < firstDownward ? up : down;
}

} // namespace

std::vector<FigureEntry> ReadFigures(BaseGrph &chart, int position)
{
    constexpr int notDrawn = 30000, rightScale = 1000;
    constexpr int lastSymbol = 37; // what lies beyond the axes is left out; shapes may reach there
    // Left must come first, because the bool for the right scale serves as the index.
    const PlaceMap maps[] = {MapOf(chart, position, AxisSide::Left), MapOf(chart, position, AxisSide::Right)};
    std::vector<FigureEntry> entries;
    for (int i = 0; i < chart.GraphAnnotationX.GetSize(); ++i) {
        int code = int(chart.GraphAnnotationTypes[i]);
        if (chart.GraphAnnotationAxes[i] != chart.VisibleAxes[position] || code >= notDrawn)
            continue;
        // Type and scale share one number: 1094 means type 94 on the right scale. The offset has
        // to go before the code is compared with lastSymbol or looked up as a type.
        const bool right = code >= rightScale;
        if (right)
            code -= rightScale;
        const DrawnScale &scale = (right ? chart.RightDrawn : chart.LeftDrawn)[size_t(position)];
        const double x = ShownX(chart, chart.GraphAnnotationX[i]), y = chart.GraphAnnotationY[i];
        if (!scale.Used || !std::isfinite(x) || !std::isfinite(y))
            continue;
        if (code <= lastSymbol && chart.ObjectType != QCPGRAPH &&
            !(IsOnScale(chart.XDrawn, x) && IsOnScale(scale, y)))
            continue;

        const PlaceMap &map = maps[right];
        const FigureType &type = FindFigureType(code);
        FigureEntry entry = {.Index = i,
                             .Code = code,
                             .Type = type,
                             .Point = map.At(PlottedX(chart, x), y),
                             .Half = HalfSize(chart, type.Size),
                             .Color = AnnotationColor(chart, chart.GraphAnnotationColors, i),
                             .Text = ReadFigureText(chart, i, map)};
        // Moves the centre back so that the tip, not the middle, touches the data point. An arrow
        // to the right with a half width of 50 has its centre 50 units left of the point.
        if (chart.ArrowSymbolOffset) {
            const POINT tip = TipOf(entry);
            entry.Point.x -= tip.x * entry.Half.Width;
            entry.Point.y -= tip.y * entry.Half.Height;
        }
        entries.push_back(std::move(entry));
    }
    return entries;
}
