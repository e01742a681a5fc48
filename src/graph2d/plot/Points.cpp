// Symbols and bubbles at the points of each subset, alone or with a line, a spline or a fitted curve.
#include "chart/draw/DataPoints.h"
#include "graph2d/core/Bubbles.h"
#include "graph2d/plot/Lines.h"
#include "graph2d/plot/SubsetCurves.h"

#include <bit>

namespace {

constexpr COLORREF Black = 0, White = 0xFFFFFF;

// Arrows and triangles that point at their place move by half their size, so that the tip stands on it.
struct TipOffset {
    // Compared with the symbol code that SymbolOf finds for a point. A code without a row here
    // counts as a symbol that is centred on its place.
    int Symbol;
    // Y grows downwards in the image, so a Down of 1 puts the centre below the place and the upper
    // edge on it. With a half size of 6 by 6, symbol 8 at (100, 50) gets its centre at (100, 56)
    // and reaches up to 50.
    int Across, Down; // in half sizes
};
constexpr TipOffset tipOffsets[] = {
    {8, 0, 1},   {9, 0, 1},    {10, 0, -1}, {11, 0, -1}, {92, 0, 1}, {93, -1, 1},
    {94, -1, 0}, {95, -1, -1}, {96, 0, -1}, {97, 1, -1}, {98, 1, 0}, {99, 1, 1},
};

POINT WithTipAt(POINT place, int symbol, Extent half)
{
    for (const TipOffset &offset : tipOffsets) {
        if (offset.Symbol == symbol)
            return {place.x + offset.Across * half.Width, place.y + offset.Down * half.Height};
    }
    return place;
}

// MinimumPointPixels: smaller symbols get this half size.
Extent AtLeast(Extent half, int minimumSetting)
{
    constexpr int minimums[] = {1, 1, 3, 5}; // pixels
    // The clamp keeps any setting inside the table: 7 counts as 3 and gives 5 pixels. Width and
    // height are raised separately, so a half size of 2 by 6 becomes 5 by 6 there.
    const int least = minimums[std::clamp(minimumSetting, 0, 3)];
    return {std::max(half.Width, least), std::max(half.Height, least)};
}

// The radii of bubbles, by their Z value.
class BubbleSizes {
public:
    // The largest radius is a share of the image width, not a length. It is found once, as
    // RadiusOf runs for every bubble.
    explicit BubbleSizes(const BaseGrph &target) : chart(target) { largest = LargestBubble(chart); }

    Extent RadiusOf(double value) const
    {
        const double range = chart.ContourRangeMax - chart.ContourRangeMin;
        // When all values are equal the range is 0. Dividing by 1 instead gives the share 0 at the
        // minimum, and with it the smallest bubble.
        const double share = (value - chart.ContourRangeMin) / (range != 0 ? range : 1);
        // Sizes run from a tenth of the largest up to the largest. With a range of 0 to 50 and a
        // largest share of 0.1, the value 25 gives 0.01 + 0.09 * 0.5 = 0.055 of the width. A value
        // of 0 gets the smallest bubble wherever the range begins.
        const float smallest = largest / 10;
        // Values beyond a range that the host has set grow on, until the bubble fills the image.
        const float size = value == 0 ? smallest : smallest + (largest - smallest) * float(share);
        // Values far enough below the minimum would make the size negative; the clamp turns them
        // into a radius of 0.
        return chart.ScaleToAspect(
            TruncToInt(float(chart.LogicalExtent.Width) * std::clamp(size, 0.0f, 1.0f)));
    }

private:
    const BaseGrph &chart;
    float largest;
};

// A symbol with its place and half size.
struct PlacedSymbol {
    int Code;
    POINT Center;
    Extent Half;
    COLORREF Color = Black;

    // Everything that shows must agree, as a symbol of another size, shape or colour could leave
    // part of the earlier one in view.
    bool LooksLike(const PlacedSymbol &other) const
    {
        return Center.x == other.Center.x && Center.y == other.Center.y && Color == other.Color &&
               Code == other.Code && Half.Width == other.Half.Width && Half.Height == other.Half.Height;
    }
};

// Draws symbols one over the other. Of those that look the same on the same place, the last one is enough.
class SymbolPile {
public:
    SymbolPile(BaseGrph &target, DeviceContext &context) : chart(target), dc(context) {}

    void Add(const PlacedSymbol &symbol)
    {
        // A full pile is drawn at once, which bounds the memory for large subsets and keeps the
        // order of the symbols. Duplicates are found only within one such batch.
        constexpr size_t most = 1 << 16; // the same places usually follow each other
        if (symbols.size() == most)
            Draw();
        symbols.push_back(symbol);
    }
    // Must be called after the last Add, since no destructor draws what is left. The pile is empty
    // afterwards and can be filled again.
    void Draw()
    {
        FindHidden();
        for (size_t i = 0; i < symbols.size(); ++i) {
            if (isHidden[i])
                continue;
            const PlacedSymbol &symbol = symbols[i];
            // Pen and brush are selected only when the colour changes. The colour is remembered
            // from one batch to the next, so both must stay selected in the context while the pile
            // is in use.
            if (symbol.Color != color) {
                color = symbol.Color;
                chart.SelectCachedPen(dc, 0, chart.LineWidths.Thin, *color);
                chart.SelectCachedBrush(dc, *color);
            }
            RBaseEnt::DrawPointSymbol(dc, symbol.Code, symbol.Center, symbol.Half, symbol.Color);
        }
        symbols.clear();
    }

private:
    void FindHidden()
    {
        isHidden.assign(symbols.size(), false);
        // A power of two above twice the number of symbols, so that the mask below can replace a
        // division and at least half of the slots stay free: 3 symbols get 8 slots.
        lastAt.assign(std::bit_ceil(2 * symbols.size() + 1), nullptr);
        // Runs backwards, so that a symbol is compared with one that will be drawn later. Of A, A,
        // B on one place the first A is left out; of A, B, A all are drawn, because the slot
        // remembers just the nearest later symbol.
        for (size_t i = symbols.size(); i-- > 0;) {
            const PlacedSymbol &symbol = symbols[i];
            // Unsigned arithmetic wraps, so negative coordinates are fine here. The shift below
            // mixes high bits into the low ones that the mask keeps.
            const uint32_t hash =
                (uint32_t(symbol.Center.x) * 0x9E3779B1u) ^ (uint32_t(symbol.Center.y) * 0x85EBCA77u);
            const PlacedSymbol *&last = lastAt[(hash ^ hash >> 15) & (lastAt.size() - 1)];
            // Two places can share a slot, hence the full comparison. A collision may cost drawing
            // a duplicate, but it hides no symbol that should be seen.
            isHidden[i] = last && symbol.LooksLike(*last);
            // Points into the symbols, which Draw clears afterwards; the table is filled anew
            // before it is read again.
            last = &symbol;
        }
    }

    BaseGrph &chart;
    DeviceContext &dc;
    std::vector<PlacedSymbol> symbols;
    std::vector<bool> isHidden;
    std::vector<const PlacedSymbol *> lastAt; // by place, as far as there is room
    std::optional<COLORREF> color;            // selected
};

// The points of one plotting call, drawn in passes so that no shadow covers a point and no point a text.
class PointPlot {
public:
    // Members are initialised in the order of their declaration, not of this list. So hasBubbles
    // must stay declared before subsets, whose monochrome rule depends on it, and chart before
    // symbolSize, as SymbolSize() reads it.
    PointPlot(BaseGrph &target, const PlotCall &plotCall)
        : chart(target), call(plotCall), dc(plotCall.Target), isSpline(plotCall.Method == PlotMethod::Spline),
          hasBubbles(plotCall.Method == PlotMethod::Bubble && target.AllowMethod.Bubble &&
                     target.ObjectType != QCGRAPH && !plotCall.Comparison),
          subsets(target.SubsetsToPlot(plotCall,
                                       hasBubbles ? MonochromeRule::Shades : MonochromeRule::PointTypes)),
          bubbles(target), symbolSize(SymbolSize()), marks{.MarkerSize = target.ComputeMarkerSize(0.003f)},
          spacing(target.SubsetSymbolSpacing())
    {
        // One entry for each subset, also when it is empty, because the passes find the curve by
        // the index of the subset.
        for (const PlottedSubset &subset : subsets)
            curves.push_back(Curve(subset));
    }

    void Draw()
    {
        const StyleSet &style = chart.WorkingStyle;
        if (chart.DataShadowsAllowed && style.ViewingStyle == InColor && style.DataShadows) {
            for (size_t i = 0; i < subsets.size(); ++i) {
                // The offset also tells DrawLineOf what to draw: 0 stands for the line itself,
                // anything else for its black shadow.
                DrawLineOf(i, LineShadowOffset(chart));
                if (ShowsSymbols(i))
                    DrawShadows(subsets[i]);
            }
        }
        for (size_t i = 0; i < subsets.size(); ++i) {
            DrawLineOf(i, 0);
            DrawSymbols(subsets[i], ShowsSymbols(i));
        }
        // Dots wait until all subsets have their symbols, or the bubbles of a later subset could
        // cover them.
        for (const PlottedSubset &subset : subsets) {
            if (style.MarkDataPoints && (hasBubbles || isSpline))
                DrawDots(subset);
        }
        for (const PlottedSubset &subset : subsets) {
            // Splines get spaced symbols in this style and no data labels in any.
            if (isSpline && style.ViewingStyle == MonochromeWithSymbols)
                DrawSymbolsOnSpline(subset);
            else if (!isSpline && chart.HasDataLabels())
                DrawLabels(subset);
        }
    }

private:
    // A spline stands for its points, unless they are too few for one.
    bool ShowsSymbols(size_t index) const { return !isSpline || curves[index].empty(); }

    Extent SymbolSize() const
    {
        constexpr int largeImage = 2500;
        // The host's minimum counts in a window and in images narrower than 2500 units. Elsewhere
        // setting 0 applies, which only keeps symbols from vanishing.
        const bool small = chart.HasWindow() || chart.LogicalExtent.Width < largeImage;
        return AtLeast(chart.SubsetSymbolSize(0.001f), small ? chart.MinimumPointPixels : 0);
    }

    std::vector<RealPoint> Curve(const PlottedSubset &subset)
    {
        switch (call.Method) {
        case PlotMethod::BestFitLine:
        case PlotMethod::BestFitLineShown:
        case PlotMethod::BestFitCurve:
        case PlotMethod::BestFitCurveShown:
            return FitPlaces(chart, call, subset);
        case PlotMethod::Spline:
        case PlotMethod::PointsSpline:
            return SplinePlaces(chart, call, subset);
        default:
            return {};
        }
    }

    void DrawLineOf(size_t index, int shadowOffset)
    {
        const PlottedSubset &subset = subsets[index];
        if (call.Method == PlotMethod::PointsLine) {
            constexpr LineRules rules = {.Points = PointRules::Symbols};
            DrawLine(chart, call, subset, rules, shadowOffset);
            // Labels are blocked in the pass of the line itself, not a second time for its shadow.
            if (!shadowOffset)
                BlockLabels(chart, call, marks, subset, rules);
            return;
        }
        const std::vector<RealPoint> &curve = curves[index];
        if (curve.size() < 2)
            return;
        chart.SelectCachedPen(dc, int(chart.SubsetLineTypes[subset.Subset]), 0,
                              shadowOffset ? Black : subset.Color);
        if (shadowOffset) {
            // A copy is moved, since the pass after the shadows draws the same curve at its true
            // place.
            std::vector<RealPoint> shadow = curve;
            for (RealPoint &place : shadow) {
                place.x += shadowOffset;
                place.y += shadowOffset;
            }
            DrawPath(dc, shadow);
            return;
        }
        DrawPath(dc, curve);
        // Whole places are needed just for blocking labels and for symbols, so other curves skip
        // the conversion.
        if (!chart.LabelBlockingSubsets[subset.Subset] && !SymbolsOnFits())
            return;
        std::vector<POINT> places;
        for (const RealPoint &place : curve)
            places.push_back(place.Whole());
        // The subset is asked again because symbols alone also lead here.
        for (size_t i = 1; chart.LabelBlockingSubsets[subset.Subset] && i < places.size(); ++i) {
            if (places[i].x != places[i - 1].x)
                chart.BlockLabelsAlongLine(call, marks, places[i - 1], places[i]);
        }
        if (SymbolsOnFits())
            DrawSymbolsOnPath(chart, call, subset, places, spacing, symbolSize, subset.Color);
    }

    // The points of several subsets tell their fits apart already.
    bool SymbolsOnFits() const
    {
        const NCUIntArray *shown = chart.SubsetsInUse;
        // The last test compares addresses: it asks whether this very list is in use, not one with
        // equal contents. Without a list there are no symbols on fits.
        return !isSpline && call.Method != PlotMethod::PointsSpline &&
               chart.WorkingStyle.ViewingStyle == MonochromeWithSymbols && shown &&
               (shown->GetSize() <= 1 || shown == &chart.ChosenPlotSet().RandomSubsetsToGraph);
    }

    void DrawSymbolsOnSpline(const PlottedSubset &subset)
    {
        for (PointWalk walk(chart, call, subset, PointRules::Symbols); walk.Next();) {
            if (spacing.Takes(PlaceOf(walk.Point)))
                DrawSubsetSymbol(chart, call, subset, PlaceOf(walk.Point), symbolSize, subset.Color);
        }
    }

    // None for a bubble without a size.
    std::optional<PlacedSymbol> SymbolOf(const PlottedSubset &subset, const PlottedPoint &point) const
    {
        if (hasBubbles) {
            // A value of 0 still gives a bubble, the smallest one; only the null value, infinities
            // and NaN give none.
            const double value = chart.ZAt(point.Cell);
            if (value == chart.ZNullValue || !std::isfinite(value))
                return std::nullopt;
            return PlacedSymbol{RBaseEnt::SolidCircle, PlaceOf(point), bubbles.RadiusOf(value)};
        }
        const int code =
            int(subset.OwnSymbols ? chart.PointSymbols[point.Cell] : chart.SubsetPointTypes[subset.Subset]);
        const POINT place = PlaceOf(point);
        // Only the centre moves. Callers that need the place of the data itself take it from the
        // point.
        return PlacedSymbol{code, chart.ArrowSymbolOffset ? WithTipAt(place, code, symbolSize) : place,
                            symbolSize};
    }

    void DrawShadows(const PlottedSubset &subset)
    {
        const Extent offset = chart.ScaleToAspect(Scaled(chart.LogicalExtent.Width, 0.002f));
        SymbolPile pile(chart, dc);
        for (PointWalk walk(chart, call, subset, PointRules::Symbols); walk.Next();) {
            // The symbol keeps its default colour, black, as SymbolOf sets none.
            if (auto symbol = SymbolOf(subset, walk.Point)) {
                symbol->Center.x += offset.Width;
                symbol->Center.y += offset.Height;
                pile.Add(*symbol);
            }
        }
        pile.Draw();
    }

    void DrawSymbols(const PlottedSubset &subset, bool visible)
    {
        const bool hasSpots = chart.DataHotSpots && chart.DataHotSpotsAllowed;
        // Hidden symbols, as under a spline, still need the walk when their points serve as hot
        // spots or keep labels away.
        if (!visible && !hasSpots && !chart.LabelBlockingSubsets[subset.Subset])
            return;
        SymbolPile pile(chart, dc);
        for (PointWalk walk(chart, call, subset, PointRules::Symbols); walk.Next();) {
            auto symbol = SymbolOf(subset, walk.Point);
            if (!symbol)
                continue;
            symbol->Color = subset.OwnColors ? chart.PointColors[walk.Point.Cell] : subset.Color;
            if (visible)
                pile.Add(*symbol);
            PlottedPoint shown = walk.Point;
            // The hot spot belongs where the symbol is seen, which for arrows can be half a symbol
            // away from the point.
            shown.X = symbol->Center.x;
            shown.Y = symbol->Center.y;
            chart.AddDataHotSpot(call, marks, subset, shown);
            if (chart.LabelBlockingSubsets[subset.Subset])
                BlockLabelsAt(*symbol);
        }
        // Also reached when the host stops the walk early; the symbols gathered until then are
        // drawn.
        pile.Draw();
    }

    void BlockLabelsAt(const PlacedSymbol &symbol)
    {
        const auto block = [&](int halfWidth, int halfHeight) {
            chart.LabelOccupancy.Add({symbol.Center.x - halfWidth, symbol.Center.y - halfHeight,
                                      symbol.Center.x + halfWidth, symbol.Center.y + halfHeight});
        };
        // With data labels a smaller box of 65 percent of the symbol is blocked as well: a half
        // width of 20 blocks about 13 to either side. The marker's box is blocked in both cases.
        if (chart.WorkingPlotSet.IncludeDataLabels)
            block(Scaled(symbol.Half.Width, 0.65f), Scaled(symbol.Half.Height, 0.65f));
        block(marks.MarkerSize.Width, marks.MarkerSize.Height);
    }

    // Small dots where the data are; on bubbles in a colour that shows.
    void DrawDots(const PlottedSubset &subset)
    {
        const COLORREF onBubble = subset.Color == White ? Black : White;
        const COLORREF color = hasBubbles ? onBubble : subset.Color;
        SymbolPile pile(chart, dc);
        // Places come from the points and not from SymbolOf, so a point whose bubble is left out
        // for its Z value still gets a dot.
        for (PointWalk walk(chart, call, subset, PointRules::Symbols); walk.Next();)
            pile.Add({RBaseEnt::SolidCircle, PlaceOf(walk.Point), marks.MarkerSize, color});
        pile.Draw();
    }

    void DrawLabels(const PlottedSubset &subset)
    {
        const CharSize size = SelectDataLabelFont(chart, dc);
        const RECT &band = chart.AxisRects[size_t(call.Position)];
        for (PointWalk walk(chart, call, subset, PointRules::Symbols); walk.Next();) {
            const auto symbol = SymbolOf(subset, walk.Point);
            // The point decides, not its symbol: a bubble that reaches into the graph from outside
            // gets no label.
            if (!symbol || !HasLabelAt(chart, call, PlaceOf(walk.Point)))
                continue;
            // The blank is measured with the text and so becomes part of the label's width.
            const std::string text = ' ' + chart.DataLabelText(call, subset, walk.Point);
            // From 2 units on, a label at a slant stands beside its point and not on it; a bubble is round.
            const float share = hasBubbles ? 1 : 0.75f;
            // A half width of 12 gives a gap of 9 for a symbol and of 12 for a bubble; tiny
            // symbols still get 2.
            const Extent gap = {std::max(Scaled(symbol->Half.Width, share), 2),
                                std::max(Scaled(symbol->Half.Height, share), 2)};
            const int width = chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text});
            const PlacedLabel label =
                chart.PlaceLabelByAngle({PlaceOf(walk.Point), gap, {width, size.Height}},
                                        LabelPlacement::AnyCorner, band.top, band.bottom);
            DrawDataLabelAt(chart, dc, label.Rect, DataLabel(chart.DataLabelsAllowed), text);
        }
    }

    BaseGrph &chart;
    const PlotCall &call;
    DeviceContext &dc;
    const bool isSpline, hasBubbles;
    const std::vector<PlottedSubset> subsets;
    const BubbleSizes bubbles;
    const Extent symbolSize;
    DataMarks marks;
    SymbolSpacing spacing;
    std::vector<std::vector<RealPoint>> curves; // fits and splines, one for each subset
};

} // namespace

void BaseGrph::PlotPoints(const PlotCall &call)
{
    // Must be made before the plot and outlive it. As a named object it lasts to the end of the
    // method, while the plot is a temporary that is gone after its statement.
    const PlotTools tools(*this, call.Target);
    PointPlot(*this, call).Draw();
}
