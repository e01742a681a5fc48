// The small samples that stand for a subset in the legend and in table cells: a symbol on a box, a piece of
// line, or a piece of bar.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"
#include "chart/draw/HatchGaps.h"
#include "chart/tables/TableLocation.h"

#include <algorithm>

namespace {

// Draws nothing, yet SampleWidth treats it as a bar and gives it four character widths.
constexpr int EmptySample = 900;

enum class SampleKind { Symbol, Line, Bar };

// Both ends belong to the range.
struct CodeRange {
    int First, Last;
    SampleKind Kind;
    int Offset;       // code less this is the point symbol or line type
    float Size = 1.0; // of the symbol
};
// Code 20 is symbol 7 at 0.8 of the size, and code 87 is line type 9. The ranges do not overlap,
// so their order is free.
constexpr CodeRange codeRanges[] = {
    {1, 12, SampleKind::Symbol, 1},         {13, 24, SampleKind::Symbol, 13, 0.8f},
    {25, 36, SampleKind::Symbol, 25, 1.2f}, {73, 74, SampleKind::Symbol, 1},
    {93, 100, SampleKind::Symbol, 1},       {38, 44, SampleKind::Line, 38},
    {87, 91, SampleKind::Line, 78},
};
constexpr CodeRange barSample = {0, 0, SampleKind::Bar, 0};

// Whatever no range claims is a bar, such as 0 and 37. The result refers to constant tables and
// stays valid.
const CodeRange &Classify(int code)
{
    auto range = std::find_if(std::begin(codeRanges), std::end(codeRanges), [&](const CodeRange &candidate) {
        return code >= candidate.First && code <= candidate.Last;
    });
    return range == std::end(codeRanges) ? barSample : *range;
}

// Lengths in character widths.
constexpr float DashLength = 5, DotLength = 1.5f, BarLength = 6.5f;

// A line sample as a row of small boxes, for the line types that have gaps; the others are one bar.
struct BoxRow {
    int Dashes, Dots;
};
std::optional<BoxRow> BoxesOf(int lineType)
{
    // Types 1 to 4 in turn: two dashes, four dots, dash and dot, dash and two dots. All other
    // types have no row.
    constexpr BoxRow rows[] = {{2, 0}, {0, 4}, {1, 1}, {1, 2}};
    if (lineType < 1 || lineType > int(std::size(rows)))
        return std::nullopt;
    return rows[lineType - 1];
}

// Thickness of that bar, in text heights.
float BarThickness(int lineType)
{
    struct Rule {
        int LineType;
        float Thickness;
    };
    constexpr Rule rules[] = {{0, 0.3f},   {5, 0.5f},  {6, 0.75f},  {9, 0.4f},
                              {10, 0.63f}, {11, 0.9f}, {12, 0.25f}, {13, 0.2f}};
    // The result is used without a check, so each line type that codeRanges can yield and BoxesOf
    // declines needs a rule: 0, 5, 6 and 9 to 13.
    return std::find_if(std::begin(rules), std::end(rules),
                        [&](const Rule &rule) { return rule.LineType == lineType; })
        ->Thickness;
}

// Made for a single sample. It keeps references to the chart, the context and the sample, so it
// must not outlive the call that made it.
class SamplePainter {
public:
    SamplePainter(RBaseEnt &target, DeviceContext &context, const SampleBox &wanted)
        : chart(target), dc(context), sample(wanted)
    {
        size = sample.Table ? Table().CellTextSize : chart.LegendTextSize;
    }

    void Draw(POINT at)
    {
        // In a table `at.x` is the left edge of the cell; everything below centres on it.
        if (sample.Table)
            at.x += sample.CellWidth / 2;
        const CodeRange &range = Classify(sample.Code);
        switch (range.Kind) {
        case SampleKind::Symbol:
            DrawSymbol(at, sample.Code - range.Offset, range.Size);
            break;
        case SampleKind::Line:
            DrawLine(at, sample.Code - range.Offset);
            break;
        case SampleKind::Bar:
            DrawBar(at);
            break;
        }
    }

private:
    // Only for samples with a table; callers test that first.
    const TableAnnotation &Table() const { return chart.Tables[size_t(*sample.Table)]; }

    COLORREF BackColor() const
    {
        const ColorSet &colors = chart.WorkingColors;
        if (!sample.Table)
            return colors.GraphBackColor;
        // A table without a colour of its own shows what lies behind it. That may be transparent
        // too, so callers must expect Transparent.
        if (Table().BackColor != Transparent)
            return Table().BackColor;
        return Table().Location >= FirstInsideGraph ? colors.GraphBackColor : colors.DeskBackColor;
    }

    COLORREF OrBlack(COLORREF color) const { return sample.Monochrome ? 0 : color; }

    void DrawSymbol(POINT at, int symbol, float scale)
    {
        const COLORREF back = BackColor();
        // For text of 10 by 20 the box reaches 20 to either side and from 38 to 20 above the
        // point, which makes it 18 high, or 0.9 of the text height. The symbol below is sized from
        // the same 0.9.
        const RECT box = {at.x - 2 * size.Width, at.y - 2 * size.Height + Scaled(size.Height, 0.1f),
                          at.x + 2 * size.Width, at.y - size.Height};
        dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, OrBlack(sample.Color)});
        // Over a bitmap or gradient without a back colour even the outline is left out; otherwise
        // a transparent back gives an empty frame.
        if (!chart.LegendNoSymbolBox && !(chart.BitmapGradientStyles && back == Transparent)) {
            dc.SelectBrush(back == Transparent ? Brush::Hollow() : Brush::Solid(OrBlack(back)));
            dc.Rectangle(box);
        }
        dc.SelectBrush(Brush::Solid(sample.Color));
        constexpr float partOfBox = 0.7f;
        const Extent half = {Scaled(Scaled(2 * size.Width, partOfBox), scale) / 2,
                             Scaled(Scaled(Scaled(size.Height, 0.9f), partOfBox), scale) / 2};
        RBaseEnt::DrawPointSymbol(dc, symbol, {(box.left + box.right) / 2, (box.top + box.bottom) / 2}, half,
                                  sample.Color);
    }

    // The point symbol on a line or bar.
    void DrawMark(POINT center, COLORREF color)
    {
        // Half the text height across, whatever the width of the characters. The sample must have
        // a symbol.
        const Extent half = {size.Height / 4, size.Height / 4};
        RBaseEnt::DrawPointSymbol(dc, *sample.Symbol, center, half, color);
    }

    void DrawLine(POINT at, int lineType)
    {
        dc.SetBkMode(TRANSPARENT);
        dc.SelectBrush(Brush::Solid(sample.Color));
        const int middle = at.y - size.Height - size.Height / 2;
        const std::optional<BoxRow> boxes = chart.LegendLineSamples ? std::nullopt : BoxesOf(lineType);
        if (sample.Symbol) {
            dc.SelectPen({Pen::Solid, 1, sample.Color});
            // The mark is centred on the left end of the full width, and the line moves right to
            // make room. For two dashes at character width 10 the width is 117: the mark sits at
            // 58 left of the point, and the row begins at 48 left.
            const int width = chart.SampleWidth(sample.Code, size.Width, true);
            DrawMark({at.x - width / 2, middle}, sample.Color);
            at.x += boxes ? size.Width / 2 : size.Width;
        }
        // Here the real pen of the chart draws the sample, so gaps come from its style and not
        // from boxes.
        if (chart.LegendLineSamples) {
            const Pen pen = chart.LineTypePen(lineType, sample.Color);
            dc.SelectPen(pen);
            const int half = 3 * size.Width - pen.Width / 2; // thick lines have round ends
            dc.MoveTo(at.x - half, middle);
            dc.LineTo(at.x + half, middle);
        } else if (boxes) {
            DrawBoxes({at.x, middle}, *boxes);
        } else {
            // Doubling a scaled half keeps the length even, so the bar has no odd unit on one
            // side.
            const int length = 2 * Scaled(size.Width, BarLength / 2);
            DrawBox(at.x - length / 2, middle, length, Scaled(size.Height, BarThickness(lineType)));
        }
    }

    void DrawBoxes(POINT center, BoxRow row)
    {
        const int dash = Scaled(size.Width, DashLength), dot = Scaled(size.Width, DotLength), gap = dot / 2;
        // There is one gap fewer than boxes. At character width 10, a dash and two dots take 50 +
        // 30 + 2 * 7 = 94. SampleWidth repeats this sum, so change both together.
        const int length = row.Dashes * dash + row.Dots * dot + (row.Dashes + row.Dots - 1) * gap;
        int x = center.x - length / 2;
        for (int i = 0; i < row.Dashes + row.Dots; ++i) {
            const int width = i < row.Dashes ? dash : dot;
            DrawBox(x, center.y, width, Scaled(size.Height, 0.3f));
            x += width + gap;
        }
    }

    void DrawBox(int left, int middle, int width, int height)
    {
        // A low box would be little but outline: it shows the colour instead, if that can be seen.
        constexpr int leastOutlined = 5;
        // Tiny text may scale to 0, which would leave no box to draw.
        height = std::max(height, 1);
        const bool showsColor = height < leastOutlined && sample.Color != BackColor();
        const COLORREF outline = showsColor ? sample.Color : sample.LineColor;
        dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, outline});
        const int top = middle - height / 2;
        dc.Rectangle(left, top, left + width, top + height);
    }

    void DrawBar(POINT at)
    {
        constexpr int hatchStyles = 6;
        const bool hatched = sample.Hatch && !sample.Monochrome;
        // Must come before the bar is drawn, since it sets the background that shows between the
        // hatch lines.
        if (hatched)
            FillHatchGaps(chart, dc);
        // Only styles 0 to 5 exist as hatches; other values, and monochrome samples, get a solid
        // fill.
        dc.SelectBrush(hatched && *sample.Hatch >= 0 && *sample.Hatch < hatchStyles
                           ? Brush::Hatched(sample.Color, *sample.Hatch)
                           : Brush::Solid(sample.Color));
        dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, OrBlack(sample.LineColor)});
        const int top = at.y + Scaled(size.Height, 0.1f) - 2 * size.Height;
        // For text height 20 the bar reaches from 38 to 24 above the point. Its four character
        // widths are what SampleWidth reports for bars.
        const RECT box = {at.x - 2 * size.Width, top, at.x + 2 * size.Width,
                          top + size.Height - Scaled(size.Height, 0.3f)};
        if (sample.Shaded)
            chart.DrawShadedBar(dc, box, sample.Color);
        else
            dc.Rectangle(box);
        if (!sample.Symbol)
            return;
        constexpr COLORREF white = 0xFFFFFF, black = 0;
        // The mark has to stand out from the fill: white on a plain coloured bar, black on a white
        // or hatched one.
        const COLORREF mark = sample.Color == white || sample.Hatch ? black : white;
        dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, mark});
        dc.SelectBrush(Brush::Solid(mark));
        DrawMark({at.x - 1, (box.top + box.bottom) / 2}, mark);
    }

    RBaseEnt &chart;
    DeviceContext &dc;
    const SampleBox &sample;
    CharSize size;
};

} // namespace

void RBaseEnt::DrawShadedBox(DeviceContext &dc, POINT at, const SampleBox &sample)
{
    if (sample.Code == EmptySample)
        return;
    // The painter changes pen, brush and background mode freely; the guard puts them back for the
    // caller.
    const StateGuard guard(dc);
    SamplePainter(*this, dc, sample).Draw(at);
}

int RBaseEnt::SampleWidth(int code, int charWidth, bool hasSymbol) const
{
    const CodeRange &range = Classify(code);
    constexpr int lastPlainSymbol = 36; // dash, pixel and arrows always have the full width
    // Without its box a symbol of code 1 to 36 needs only two character widths.
    if (range.Kind != SampleKind::Line)
        return (code <= lastPlainSymbol && range.Kind == SampleKind::Symbol && LegendNoSymbolBox ? 2 : 4) *
               charWidth;
    const int symbolRoom = hasSymbol ? charWidth : 0;
    // Must choose between boxes and a line just as DrawLine does, or the layout would reserve the
    // wrong room. At character width 10, code 38 takes 65, and 75 with a symbol.
    const std::optional<BoxRow> boxes = LegendLineSamples ? std::nullopt : BoxesOf(code - range.Offset);
    if (!boxes)
        return symbolRoom + Scaled(charWidth, BarLength);
    const int dot = Scaled(charWidth, DotLength);
    return symbolRoom + boxes->Dashes * Scaled(charWidth, DashLength) + boxes->Dots * dot +
           (boxes->Dashes + boxes->Dots - 1) * (dot / 2);
}
