// High-low figures: at every point a bar or a stick between two values, ticks for open and close, or the body
// of a candle stick. The values of a figure stand in subsets that follow each other.
#include "graph2d/core/BarSpacing.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/plot/BarLook.h"

namespace {

constexpr COLORREF Black = 0;

// As AxisHighLowType holds them; a subset's own method is 24 more.
enum FigureType { PlainStick = 0, Bar = 1, Stick = 2, StickClose = 3, StickOpenClose = 4, Candle = 5 };

constexpr int MostValues = 4;
int ValuesOf(FigureType type)
{
    return type == StickClose ? 3 : type == StickOpenClose || type == Candle ? MostValues : 2;
}

// What is drawn at a point, in logical units: across from left to right, values down. Lying figures are
// turned when they are drawn.
struct Figure {
    int Point = 0;
    int Left = 0, Middle = 0, Right = 0;
    std::array<int, MostValues> At = {}; // high, low, then close, or open and close
    bool Falls = false;                  // from open to close
};

struct FigureColors {
    COLORREF Stick;
    COLORREF Open, Close;     // ticks
    COLORREF Rising, Falling; // bodies
};

class HighLowPlot {
public:
    HighLowPlot(BaseGrph &target, const PlotCall &plotCall, const PlottedSubset &first, FigureType figureType)
        : chart(target), call(plotCall), dc(plotCall.Target), subset(first), type(figureType),
          lies(target.HorizontalBarMode != 0), points(target, plotCall, first), half(FindHalfWidth()),
          lineWidth(FindLineWidth()), halfStick(std::max(half / 4, IsForScreen(target) ? 1 : 3)),
          narrow(type >= StickClose && half <= halfStick),
          boxes(!subset.OwnColors && !narrow &&
                ((type >= Stick && type <= StickOpenClose) || lineWidth <= half / 4)),
          marker(target.ComputeMarkerSize(0.003f)), groupColors(ColorsOfGroup())
    {
    }

    void Draw()
    {
        constexpr FigureColors shadow = {Black, Black, Black, Black, Black};
        // Crowded figures cover their neighbours: shadows would only darken them. A host may want wide ones.
        const double room = std::max(PointDistance(), chart.BarWidth * ShownXScale(chart).UnitsPerValue);
        const int offset = 2 * half > room ? 0 : ShadowOffset(chart, half / 2);
        for (int i = 0; i < points.Count() && !chart.DrawingAbortRequest; ++i) {
            const std::optional<Figure> figure = Place(i);
            if (!figure)
                continue;
            if (chart.WorkingStyle.DataShadows && offset)
                DrawFigure(*figure, shadow, offset);
            DrawFigure(*figure, subset.OwnColors ? ColorsAt(figure->Point) : groupColors, 0);
            AddHotSpots(*figure);
            BlockLabels(*figure);
        }
    }

private:
    // In logical units.
    double PointDistance() const
    {
        const double distance =
            chart.ObjectType == QCGRAPH ? 1 : 2 * HalfBarDistance(chart, ShowsOnlyTopX(chart));
        return distance * ShownXScale(chart).UnitsPerValue;
    }

    int FindHalfWidth()
    {
        constexpr float widest = 0.004f, perUnit = 1 / 5000.0f; // of the image width
        const int width = chart.LogicalExtent.Width, wanted = chart.BarPixelWidth;
        double half = HalfBarSlot(chart);
        if (chart.BarWidthInPixels)
            return TruncToInt(DrawnHalfSlot(chart, std::max(half, double(wanted)), wanted));
        // Figures are seen from afar, but leave a pixel between them, unless the host wants them to meet.
        // Ticks and bodies need three pixels, even where they meet; nearer points have only sticks.
        constexpr double nearest = 2;
        const bool hasParts = type >= StickClose;
        const int least = std::min(Scaled(width, float(wanted) * perUnit), Scaled(width, widest));
        const int outline = type == PlainStick || type == Stick ? 0 : 1;
        const double distance = PointDistance(), room = std::max(0.0, (distance - 1 - outline) / 2);
        if (!hasParts && 2 * half < distance)
            half = std::min(half, room);
        const double readable =
            std::clamp(room, hasParts && distance >= nearest ? 1.0 : 0.0, std::max(double(least), 1.0));
        return TruncToInt(DrawnHalfSlot(chart, std::max(half, readable), wanted));
    }

    int FindLineWidth() const
    {
        constexpr struct {
            uint32_t LineType;
            bool Thick;
            float Factor;
            int Pixels;
        } rules[] = {{7, false, 2, 2},   {8, false, 3, 3},    {12, false, 1, 1},
                     {9, true, 0.6f, 4}, {10, true, 1.2f, 5}, {11, true, 1.8f, 6}};
        for (const auto &rule : rules) {
            if (rule.LineType != chart.SubsetLineTypes[subset.Subset])
                continue;
            if (chart.PixelLineWidths && !chart.ExportImageFlag && IsForScreen(chart))
                return rule.Pixels;
            return std::max(Scaled(rule.Thick ? chart.LineWidths.Thick : chart.LineWidths.Thin, rule.Factor),
                            1);
        }
        return 1;
    }

    // Colours of the values in the order of the subsets. A host's own choice of monochrome charts leaves the
    // bodies in one colour.
    FigureColors Choose(const std::array<COLORREF, MostValues> &colors) const
    {
        const COLORREF close = colors[type == StickClose ? 2 : 3];
        FigureColors chosen = {colors[0], colors[0], colors[0], subset.OwnColors ? close : colors[0],
                               ColorBehindData(chart)};
        if (chart.HighLowSubsetColors) {
            chosen.Open = colors[2];
            chosen.Close = close;
        }
        if (chart.HighLowSubsetColors && chart.DefaultStyleSet.ViewingStyle == InColor) {
            chosen.Rising = colors[3];
            chosen.Falling = colors[2];
        }
        return chosen;
    }

    FigureColors ColorsOfGroup()
    {
        const int last = chart.VisibleAxisSubsets[size_t(call.Position)].GetSize() - 1;
        std::array<COLORREF, MostValues> colors;
        for (int i = 0; i < MostValues; ++i)
            colors[size_t(i)] =
                chart.ColorInBand(call.Position, std::min(subset.Place + i, last), MonochromeRule::Shades);
        return Choose(colors);
    }

    FigureColors ColorsAt(int point) const
    {
        std::array<COLORREF, MostValues> colors;
        for (int i = 0; i < MostValues; ++i)
            colors[size_t(i)] =
                chart.PointColors[chart.Cell(subset.Subset + std::min(i, ValuesOf(type) - 1), point)];
        return Choose(colors);
    }

    // Nothing when one of the values is missing.
    std::optional<Figure> Place(int i) const
    {
        PlottedPoint point;
        if (!points.Read(i, point) || points.IsMissing(point))
            return std::nullopt;
        Figure figure;
        figure.Point = point.Point;
        std::array<double, MostValues> values = {};
        const double x = points.AxisX(point);
        for (int k = 0; k < ValuesOf(type); ++k) {
            const double value = chart.YAt(chart.Cell(subset.Subset + k, point.Point));
            if (value == chart.NullValue || !(std::abs(value) < LargestValue))
                return std::nullopt;
            const POINT place = points.Map.At(x, value);
            values[size_t(k)] = value;
            figure.At[size_t(k)] = lies ? place.x : place.y;
            figure.Middle = lies ? place.y : place.x;
        }
        figure.Falls = values[3] < values[2];
        figure.Left = figure.Middle - half;
        figure.Right = figure.Middle + half + (boxes ? 0 : 1);
        return figure;
    }

    void DrawFigure(Figure figure, const FigureColors &colors, int shadowOffset)
    {
        const bool isShadow = shadowOffset != 0;
        for (int *across : {&figure.Left, &figure.Middle, &figure.Right})
            *across += shadowOffset;
        for (int &at : figure.At)
            at += shadowOffset;

        if (type == Bar) {
            const bool outlined = figure.Right - figure.Left > NarrowBody && !chart.HighLowSubsetColors;
            DrawBox({figure.Left, figure.At[0], figure.Right, figure.At[1]}, colors.Stick,
                    outlined ? Black : colors.Stick, !isShadow);
            return;
        }
        // Ticks are joined to the stick, a body hides it.
        const bool stickFirst = type == Candle || half < 3;
        if (stickFirst)
            DrawStick(figure, colors.Stick, !isShadow);
        if (type == StickClose) {
            DrawTick(figure, figure.At[2], false, colors.Close);
        } else if (type == StickOpenClose) {
            DrawTick(figure, figure.At[2], true, colors.Open);
            DrawTick(figure, figure.At[3], false, colors.Close);
        } else if (type == Candle) {
            DrawBody(figure, colors, !isShadow);
        }
        if (!stickFirst)
            DrawStick(figure, colors.Stick, !isShadow);
    }

    void DrawStick(const Figure &figure, COLORREF color, bool shaded)
    {
        // Equal values still leave a mark.
        const int high = figure.At[0], low = figure.At[1] == high ? high + 1 : figure.At[1];
        if (boxes && half > 0)
            DrawBox({figure.Middle - halfStick, high, figure.Middle + halfStick, low}, color, color, shaded);
        else
            DrawLine({figure.Middle, high}, {figure.Middle, low}, color);
    }

    // To the left or the right of the stick, and never beyond its ends.
    void DrawTick(const Figure &figure, int at, bool left, COLORREF color)
    {
        const int from = left ? figure.Left : figure.Middle, to = left ? figure.Middle : figure.Right;
        if (!boxes || half == 0) {
            DrawLine({from, at}, {std::max(to, from + 1), at}, color);
            return;
        }
        const auto [top, bottom] = std::minmax(figure.At[0], figure.At[1]);
        const int halfTick = std::max(halfStick / 2, 1);
        const int start = std::max(std::min(at - halfTick, bottom - 2 * halfTick), top);
        DrawBox({from, start, to, start + 2 * halfTick}, color, color, false);
    }

    // Between open and close.
    void DrawBody(const Figure &figure, const FigureColors &colors, bool shaded)
    {
        const COLORREF fill = figure.Falls ? colors.Falling : colors.Rising;
        const bool isHollow = fill == ColorBehindData(chart); // without its outline there is a gap
        const COLORREF outline = isHollow || figure.Right - figure.Left > NarrowBody ? colors.Stick : fill;
        if (figure.At[2] == figure.At[3])
            DrawLine({figure.Left, figure.At[2]}, {figure.Right, figure.At[2]}, outline);
        else
            DrawBox({figure.Left, figure.At[2], figure.Right, figure.At[3]}, fill, outline, shaded);
    }

    // Beside filled parts lines are thin, but not thinner than those of the axes: only its outline shows a
    // body that has the colour of the graph.
    int PenWidth() const { return narrow ? 1 : boxes ? std::max(chart.LineWidths.Thin, 1) : lineWidth; }

    void DrawBox(const RECT &box, COLORREF fill, COLORREF outline, bool shaded)
    {
        chart.SelectCachedPen(dc, Pen::Solid, boxes && fill == outline ? 1 : PenWidth(), outline);
        chart.SelectCachedBrush(dc, fill);
        if (shaded)
            chart.DrawShadedBar(dc, InImage(box), fill);
        else
            dc.Rectangle(InImage(box));
    }

    void DrawLine(POINT from, POINT to, COLORREF color)
    {
        chart.SelectCachedPen(dc, Pen::Solid, PenWidth(), color);
        dc.MoveTo(lies ? from.y : from.x, lies ? from.x : from.y);
        dc.LineTo(lies ? to.y : to.x, lies ? to.x : to.y);
    }

    // With its edges in order.
    RECT InImage(const RECT &box) const
    {
        const auto [top, bottom] = std::minmax(box.top, box.bottom);
        return lies ? RECT{top, box.left, bottom, box.right} : RECT{box.left, top, box.right, bottom};
    }

    // Where the mouse finds a value: across the figure, or over its half of it.
    RECT Strip(const Figure &figure, int value) const
    {
        const bool halves = type == StickOpenClose && value >= 2;
        const int at = figure.At[size_t(value)];
        return InImage({halves && value == 3 ? figure.Middle : figure.Left, at - marker.Height,
                        halves && value == 2 ? figure.Middle : figure.Right, at + marker.Height});
    }

    // Figures whose high meets that of the last one with hot spots get none.
    void AddHotSpots(const Figure &figure)
    {
        if (!chart.DataHotSpots || !chart.DataHotSpotsAllowed ||
            HasArea(Intersection(Strip(figure, 0), lastHigh)))
            return;
        for (int value = 0; value < ValuesOf(type); ++value) {
            const RECT spot = Intersection(Strip(figure, value), chart.AxisRects[size_t(call.Position)]);
            if (!HasArea(spot))
                continue;
            chart.HotSpotLists[DataSpots].Add({spot.left, spot.top, spot.right, spot.bottom, HotSpotDataPoint,
                                               subset.Subset + value, figure.Point});
            if (value == 0)
                lastHigh = spot;
        }
    }

    void BlockLabels(const Figure &figure)
    {
        if (!chart.LabelBlockingSubsets[subset.Subset])
            return;
        const auto block = [&](const RECT &area) { chart.LabelOccupancy.Add(area); };
        const auto [top, bottom] = std::minmax(figure.At[0], figure.At[1]);
        if (type == Bar) {
            block(InImage({figure.Left, top, figure.Right, bottom}));
            return;
        }
        block(InImage({figure.Middle - marker.Width, top - marker.Height, figure.Middle + marker.Width,
                       bottom + marker.Height}));
        if (type == Candle) {
            constexpr int thinBody = 11; // room for the line of equal values
            const auto [bodyTop, bodyBottom] = std::minmax(figure.At[2], figure.At[3]);
            block(InImage({figure.Left, bodyTop, figure.Right,
                           bodyTop == bodyBottom ? bodyTop + thinBody : bodyBottom}));
        }
        // The ends of a stick, or its ticks.
        const int first = type == Stick ? 0 : type == StickClose || type == StickOpenClose ? 2 : MostValues;
        for (int value = first; value < ValuesOf(type); ++value)
            block(Strip(figure, value));
    }

    static constexpr int NarrowBody = 4; // without an outline of its own

    BaseGrph &chart;
    const PlotCall &call;
    DeviceContext &dc;
    const PlottedSubset &subset; // of the first value
    const FigureType type;
    const bool lies;
    const SubsetPoints points;
    const int half; // width of the figure
    const int lineWidth;
    const int halfStick;
    const bool narrow; // a stick with a width would hide the ticks or the body
    const bool boxes;  // sticks and ticks are filled; else they are lines
    const Extent marker;
    const FigureColors groupColors;
    RECT lastHigh = {};
};

} // namespace

void BaseGrph::PlotHighLow(const PlotCall &call)
{
    const PlotTools tools(*this, call.Target);
    const std::vector<PlottedSubset> subsets = SubsetsToPlot(call, MonochromeRule::Shades);
    if (subsets.empty())
        return;
    constexpr int ownMethods = int(PlotMethod::HighLowBars) - Bar;
    const int style = call.Method == PlotMethod::HighLow && SubsetMethods.IsEmpty()
                          ? AxisHighLowType[VisibleAxes[call.Position]]
                          : int(call.Method) - ownMethods;
    const FigureType type = style >= Bar && style <= Candle ? FigureType(style) : PlainStick;
    if (subsets[0].Subset + ValuesOf(type) <= SubsetCount)
        HighLowPlot(*this, call, subsets[0], type).Draw();
}
