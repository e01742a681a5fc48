// Titles along the axes: the Y titles are written along their band and fitted into it, the X titles run above
// and below the graph. Horizontal bars exchange the two.
#include "graph2d/layout/AxisTitles.h"

#include "chart/Rounding.h"
#include "chart/text/Parts.h"
#include "chart/text/TextHeight.h"
#include "graph2d/core/SwappedAxes.h"
#include "platform/kernel/Numbers.h"
#include "platform/kernel/Resources.h"

#include <algorithm>

namespace {

// Works out the text, size and place of the titles around the graph, draws them, and records hot
// spots for them when the chart wants those. FitAxisTitleFont has to run first, because it leaves
// in AxisTitleTextSize the size from which the Y titles start. DrawAxisTitles then collects the Y
// titles and passes them to a painter, which fits each into its band again before drawing. With
// horizontal bars the Y titles take the path of the X titles, and the bottom X title is written
// upward instead. Strips, axis rectangles and GraphRect are only read here, so they must be set
// before.
constexpr int PercentTitle = 62106, CountTitle = 62107; // texts of the resources

} // namespace

// The percent text wins over the histogram text and the host's title. It goes to one side of the
// stacked axis: StackedPercentSide 2 chooses the right, any other value except 0 the left, and 0
// neither.
std::string YTitleText(const BaseGrph &chart, int axis, AxisSide side)
{
    const bool left = side == AxisSide::Left;
    constexpr int rightSide = 2;
    if (axis == chart.StackedAxis && chart.StackedPercentSide &&
        left != (chart.StackedPercentSide == rightSide))
        return LoadString(PercentTitle);
    // Only the left side is replaced in a histogram. The number is joined directly to the resource
    // text, so a blank between them has to come from the resource.
    if (left && chart.HistogramMode)
        return FormatInt(chart.WorkingPlotSet.PointsPerPage) + LoadString(CountTitle);
    return Readable(chart, (left ? chart.LeftAxis : chart.RightAxis)[size_t(axis)].Title);
}

std::string XTitleText(const BaseGrph &chart)
{
    return Readable(chart, chart.HistogramMode ? chart.LeftAxis[0].Title : chart.XAxis.Title);
}

int XTitleWidthBesideTable(const BaseGrph &chart, CharSize size)
{
    constexpr int margin = 2; // characters
    return chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, XTitleText(chart), margin});
}

namespace {

// Position indexes what is kept by visible axis, such as strips' label widths and AxisRects, while
// Axis indexes the settings. Side is the scale that the title belongs to, Edge the place where it
// stands after a swap.
struct YTitle {
    int Position;
    int Axis;
    AxisSide Side;
    AxisSide Edge;
    COLORREF Color;
    std::string Text;
    std::optional<int> Symbol; // drawn in front of it
};

// The order is by position, left before right. Scales that are not drawn, or whose Display has no
// title, are left out, so the list may be empty.
std::vector<YTitle> YTitles(const BaseGrph &chart)
{
    std::vector<YTitle> titles;
    for (int position = 0; position < chart.VisibleAxes.GetSize(); ++position) {
        const int axis = int(chart.VisibleAxes.GetAt(position));
        for (AxisSide side : {AxisSide::Left, AxisSide::Right}) {
            const bool left = side == AxisSide::Left;
            const DrawnScale &drawn =
                left ? chart.LeftDrawn[size_t(position)] : chart.RightDrawn[size_t(position)];
            const AxisScale &settings = left ? chart.LeftAxis[size_t(axis)] : chart.RightAxis[size_t(axis)];
            if (!drawn.Used || !chart.HasYTitle(settings.Display))
                continue;
            // A number behind the separator chooses a point symbol, counted from 1.
            const std::string text = YTitleText(chart, axis, side);
            // Only the part before the separator becomes the title. With 5 behind it the stored
            // symbol is 4; a negative number or one above 99 leaves the title without a symbol.
            const auto parts = SplitText(text, chart.SeparatorCharacter());
            std::optional<int> symbol;
            if (parts.size() > 1) {
                constexpr int mostSymbols = 99;
                const int code = ParseInt(parts[1]);
                if (code >= 0 && code <= mostSymbols)
                    symbol = code - 1;
            }
            // Without a swap the edge equals the side. With one, a left scale compares true with
            // true and lands at the right. Colour 1 is resolved here because DrawSymbol uses the
            // colour without translating it.
            titles.push_back({position, axis, side,
                              left != (chart.YAxisPositionsSwapped != 0) ? AxisSide::Left : AxisSide::Right,
                              settings.Color == 1 ? chart.WorkingColors.DeskForeColor : settings.Color,
                              std::string(parts[0]), symbol});
        }
    }
    return titles;
}

// A title along a band, in a size that has room there.
struct FittedTitle {
    std::string Text;
    CharSize Size;
    int Length;
};

// Long titles become smaller as long as they stay legible, and lose their end then. One that would say
// nothing is empty.
FittedTitle FitAlongBand(const BaseGrph &chart, CharSize size, const std::string &text, int room)
{
    // A shortened title must keep at least three characters beside its dots, so a result below six
    // is dropped.
    constexpr size_t dots = 3, shortest = 3 + dots;
    // A title that starts below the legible height keeps its own height as the limit, so fitting
    // never enlarges it.
    const int least = std::min(LegibleTitle, size.Height);
    if (least < 1)
        return {{}, size, 0};
    // Each pass measures with a new font, since the width of a text does not shrink in exact
    // proportion to its height.
    for (;;) {
        const Font font = chart.CreateChartFont(size, chart.WorkingStyle.LabelFont, UpwardText);
        const int length = font.TextWidth(text);
        if (length <= room)
            return {text, size, length};
        if (size.Height <= least) {
            const std::string cut =
                ShortenText(text, [&](const std::string &part) { return font.TextWidth(part) <= room; });
            // The size is returned even with an empty text, and FitAxisTitleFont counts it. The
            // cut text is measured again because centring and hot spots need its real length.
            return cut.size() < shortest ? FittedTitle{{}, size, 0}
                                         : FittedTitle{cut, size, font.TextWidth(cut)};
        }
        // The step is a sixteenth but at least one unit, so small sizes also keep shrinking: 40
        // goes to 38, 20 to 19. The outer limit makes the last step land on the least height,
        // where the branch above ends the loop.
        const int height = std::max(size.Height - std::max(size.Height / 16, 1), least);
        size = TextOfHeight(height);
    }
}

int BandHeight(const BaseGrph &chart, int position)
{
    const RECT &band = chart.AxisRects[size_t(position)];
    return band.bottom - band.top;
}

// Titles of neighbouring bands keep a blank between them. Alone, a title at the top may go on below the
// graph, down to the lines at the bottom of the image.
int TitleRoom(const BaseGrph &chart, int position)
{
    // One character width is taken off the band, which leaves the blank between two titles that
    // both fill their bands.
    if (chart.VisibleAxes.GetSize() > 1)
        return BandHeight(chart, position) - chart.TextSize.Width;
    if (!chart.YTitlesAtTop)
        return BandHeight(chart, position);
    // Lines at the bottom take their own scaled height, so the room is measured from the top of
    // the first band to the first of these lines.
    const int lines =
        chart.ExtraTitleLines[1].GetSize() * Scaled(chart.TextSize.Height, chart.TitleLineScales[1]);
    return chart.LogicalExtent.Height - lines - chart.AxisRects[0].top;
}

// Lives for one drawing pass and keeps references to chart and context, so both must outlive it.
// Methods select their own font, colour and alignment before writing, which leaves the order of
// the titles free.
class TitlePainter {
public:
    TitlePainter(BaseGrph &target, DeviceContext &context) : chart(target), dc(context), guard(context)
    {
        dc.SetBkMode(TRANSPARENT);
    }

    void DrawY(const YTitle &title);
    void DrawXTitles();

private:
    struct XTitle {
        std::string Text;
        COLORREF Color;
        int Y; // edge of the text that lies towards the graph
        bool AboveGraph;
        HotSpotType Type;
        int Id1;
        int Id2;
    };

    int YTitleX(const YTitle &title) const;
    void DrawSymbol(const YTitle &title, POINT center, int size);
    void DrawAlongBand(const std::string &text, POINT at, CharSize size, int angle, int length, HotSpot spot);
    void DrawX(const XTitle &title);
    int TitleDistance(bool topAxis, int numberRoom) const;
    void DrawBottomTitle();
    void DrawExtraTitles(bool above);
    void SelectText(CharSize size, int angle, COLORREF color, unsigned align);

    BaseGrph &chart;
    DeviceContext &dc;
    // Declared last and therefore built last, yet still before the body of the constructor makes
    // its first change to the context.
    StateGuard guard;
};

// X titles arrive with the colour as the host set it, so 1 is turned into the desk foreground
// here. Y titles have been translated already.
void TitlePainter::SelectText(CharSize size, int angle, COLORREF color, unsigned align)
{
    dc.SelectFont(chart.CreateChartFont(size, chart.WorkingStyle.LabelFont, angle));
    chart.SetTextColor(dc, color == 1 ? chart.WorkingColors.DeskForeColor : color);
    dc.SetTextAlign(align);
}

// Outer edge of a title beside the graph.
int TitlePainter::YTitleX(const YTitle &title) const
{
    const bool left = title.Side == AxisSide::Left, atLeft = title.Edge == AxisSide::Left;
    const AxisStrips &strips = left ? chart.LeftStrips : chart.RightStrips;
    // The shadow lies at the right of the graph, so only titles there have to step over it.
    int distance = strips.Ticks + strips.Title + (atLeft ? 0 : chart.ShadowDepth.Width);
    // Without groups one common label strip serves the whole side. In a group, the axes nearer to
    // the graph come first and then the numbers of this axis, whose width is kept by position.
    if (chart.AxisGroupCounts.IsEmpty())
        distance += strips.Labels;
    else
        distance += chart.RoomOfEarlierAxes(title.Position, title.Side) +
                    (left ? chart.LeftLabelWidths : chart.RightLabelWidths)[size_t(title.Position)];
    // The limit keeps the reference point inside the image: with the graph at 100 and a distance
    // of 120, the title starts at 0 and not at -20.
    return atLeft ? std::max<int>(chart.GraphRect.left - distance, 0)
                  : std::min<int>(chart.GraphRect.right + distance, chart.LogicalExtent.Width);
}

void TitlePainter::DrawSymbol(const YTitle &title, POINT center, int size)
{
    const Extent half = {size, size};
    dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, title.Color});
    dc.SelectBrush(Brush::Solid(title.Color));
    chart.DrawPointSymbol(dc, *title.Symbol, center, half, title.Color);
}

// The caller selects font and alignment beforehand and passes a spot with type and ids only; its
// rectangle is filled in here. `at` is the start of the text, which is its lower end when it reads
// upward.
void TitlePainter::DrawAlongBand(const std::string &text, POINT at, CharSize size, int angle, int length,
                                 HotSpot spot)
{
    chart.DrawLabelText(dc, at.x, at.y, text);
    if (!chart.AxisTitleHotSpots)
        return;
    // Texts that read upward lie right of their reference point.
    spot.left = angle == UpwardText ? at.x : at.x - size.Height;
    // From (30, 200) with height 12 and length 80, upward text covers 30 to 42 across and 120 to
    // 200 down; downward text covers 18 to 30 and 200 to 280.
    spot.top = angle == UpwardText ? at.y - length : at.y;
    spot.right = spot.left + size.Height;
    spot.bottom = spot.top + length;
    chart.HotSpotLists[TitlesAndNumbers].Add(spot);
}

void TitlePainter::DrawY(const YTitle &title)
{
    const RECT &graph = chart.GraphRect;
    const bool left = title.Side == AxisSide::Left;
    if (chart.HorizontalBarMode) {
        // The value scales run along the top and the bottom.
        DrawX({title.Text, title.Color,
               left ? graph.top - chart.TopStrips.Ticks / 2 - chart.TopStrips.Labels
                    : graph.bottom + chart.BottomStrips.Ticks / 2 + chart.BottomStrips.Labels,
               left, HotSpotYTitle, title.Axis, int(title.Side)});
        return;
    }
    // Starts from the size common to all bands. A title that is still too long for its own band
    // shrinks further here or is cut, without affecting the others.
    const auto [text, size, length] =
        FitAlongBand(chart, chart.AxisTitleTextSize, title.Text, TitleRoom(chart, title.Position));
    if (text.empty())
        return;
    const bool atLeft = title.Edge == AxisSide::Left;
    const int angle = atLeft ? UpwardText : DownwardText;
    const RECT &band = chart.AxisRects[size_t(title.Position)];

    // Half the length is added or taken off because the two directions start at opposite ends. In
    // a band from 100 to 300, a length of 80 starts at 240 on the left and at 160 on the right,
    // and both cover 160 to 240.
    POINT at = {YTitleX(title), (band.top + band.bottom) / 2 + (atLeft ? length / 2 : -(length / 2))};
    if (chart.YTitlesAtTop) {
        // Rotated numbers leave the top of their strip to the title.
        if (chart.MinorSpacingRule) {
            // Inward is towards the graph, so the sign depends on the edge.
            const int inward = 2 * size.Width + TruncToInt(chart.TextSize.Width * chart.YNumberBandExtra);
            at.x += atLeft ? inward : -inward;
        }
        // Upward text ends at its top, so it starts one length below the band's top; downward text
        // starts right there.
        at.y = band.top + (atLeft ? length : 0);
    }
    SelectText(size, angle, title.Color, TA_LEFT | TA_TOP);
    DrawAlongBand(text, at, size, angle, length, {0, 0, 0, 0, HotSpotYTitle, title.Axis, int(title.Side)});
    if (title.Symbol) {
        // The symbol is centred across the line of text and stands one text height before its
        // first letter: below upward text, above downward text. The hot spot does not include it.
        const int middle = at.x + (atLeft ? size.Height / 2 : -(size.Height / 2));
        DrawSymbol(title, {middle, atLeft ? at.y + size.Height : at.y - size.Height},
                   Scaled(size.Width, 0.75f));
    }
}

// A title above or below the graph, in its middle and no wider than it.
void TitlePainter::DrawX(const XTitle &title)
{
    const RECT &graph = chart.GraphRect;
    const FontSetting &font = chart.WorkingStyle.LabelFont;
    // The size is fitted for this title alone, so X titles may differ in height. `top` follows
    // from the fitted height, which keeps the edge towards the graph at Y.
    const CharSize size =
        chart.FitFontToWidth({chart.AxisTitleSize(), font, title.Text}, graph.right - graph.left);
    const int x = graph.left + (graph.right - graph.left) / 2;
    const int top = title.AboveGraph ? title.Y - size.Height : title.Y;
    SelectText(size, 0, title.Color, TA_CENTER | TA_TOP);
    chart.DrawLabelText(dc, x, top, title.Text);
    if (!chart.AxisTitleHotSpots)
        return;
    // Measured with a margin of one character, so the spot is a little wider than the text. Its
    // right side is left plus width, which keeps an odd width whole: 41 around 100 gives 80 to
    // 121.
    const int width = chart.MeasureTextWidth({size, font, title.Text, 1});
    chart.HotSpotLists[TitlesAndNumbers].Add(
        {x - width / 2, top, x - width / 2 + width, top + size.Height, title.Type, title.Id1, title.Id2});
}

// From an X axis to its title: those of the top axes stand closer.
int TitlePainter::TitleDistance(bool topAxis, int numberRoom) const
{
    // With text 16, title 20 and number room 30 the distance is 38, and 34 for a top axis.
    const int text = chart.TextSize.Height, title = chart.AxisTitleSize().Height;
    return text / 2 + numberRoom - (topAxis ? std::min(text, title) / 4 : 0);
}

void TitlePainter::DrawBottomTitle()
{
    const RECT &graph = chart.GraphRect;
    const std::string text = XTitleText(chart);
    const COLORREF color = chart.XAxis.Color;
    if (chart.HorizontalBarMode) {
        // The title is fitted to the first band and centred on its height, measured from the top
        // of the graph.
        const auto [shown, size, length] =
            FitAlongBand(chart, chart.AxisTitleSize(), text, BandHeight(chart, 0));
        if (shown.empty())
            return;
        const AxisStrips &strips = chart.LeftStrips;
        const int x = std::max<int>(graph.left - strips.Ticks - strips.Labels - strips.Title, 0);
        SelectText(size, UpwardText, color, TA_LEFT | TA_TOP);
        DrawAlongBand(shown, {x, graph.top + BandHeight(chart, 0) / 2 + length / 2}, size, UpwardText, length,
                      {0, 0, 0, 0, HotSpotXTitle, 0, 0});
        return;
    }
    const AxisStrips &strips = chart.BottomStrips;
    // After a swap this axis stands above the graph, but keeps the wider distance of a bottom axis
    // and its hot spot ids.
    if (XAxesSwapped(chart)) {
        DrawX({text, color, graph.top - TitleDistance(false, strips.Labels), true, HotSpotXTitle, 0, 0});
        return;
    }
    // With a data table the title goes below the table and its shadow. The limit in the call keeps
    // one title strip free above the lower end of the image.
    const int y = chart.WorkingStyle.GraphTableDisplay
                      ? chart.DataTableRect.bottom + ShadowRoom(chart.ShadowDepth).Height
                      : graph.bottom + TitleDistance(false, strips.Labels);
    DrawX({text, color, std::min(y, chart.LogicalExtent.Height - strips.Title), false, HotSpotXTitle, 0, 0});
}

void TitlePainter::DrawExtraTitles(bool above)
{
    if (chart.ObjectType != QCSGRAPH)
        return;
    const int distance = TitleDistance(above, chart.ExtraNumberRoom(above));
    const auto &axes = above ? chart.ExtraTopAxes : chart.ExtraAxes;
    for (int i = 0; i < int(axes.size()); ++i) {
        const ExtraAxisRec &axis = axes[size_t(i)];
        const int y = chart.ExtraAxisY(above, i);
        // Hidden axes are skipped but still counted in i, so the second id stays tied to the place
        // in the list. It starts at 1 because 0 marks the main axis.
        if (axis.Placement != HiddenAxis)
            DrawX({Readable(chart, axis.Title), axis.Color, above ? y - distance : y + distance, above,
                   HotSpotXTitle, above, i + 1});
    }
}

void TitlePainter::DrawXTitles()
{
    const RECT &graph = chart.GraphRect;
    // A long title below a data table is drawn even when the X scale itself is not.
    const bool belowTable = chart.WorkingStyle.GraphTableDisplay && chart.LongXAxisTitle;
    if ((chart.XDrawn.Used || belowTable) && ShowsTitle(chart.XAxis.Display))
        DrawBottomTitle();
    if (chart.TopXDrawn.Used && ShowsTitle(chart.TopXAxis.Display)) {
        const bool below = XAxesSwapped(chart);
        // The closer distance applies only while the top axis really stands at the top.
        const int distance = TitleDistance(!below, chart.TopStrips.Labels);
        DrawX({Readable(chart, chart.TopXAxis.Title), chart.TopXAxis.Color,
               below ? graph.bottom + distance : graph.top - distance, !below, HotSpotXTitle, 1, 0});
    }
    DrawExtraTitles(false);
    DrawExtraTitles(true);
}

} // namespace

// The titles of all bands are equally large, unless one is so long that the others would suffer.
void BaseGrph::FitAxisTitleFont()
{
    const CharSize full = AxisTitleSize();
    AxisTitleTextSize = full;
    if (HorizontalBarMode)
        return;
    constexpr float leastCommon = 0.8f;
    // Every title is measured from the full size, and the smallest result becomes the common one.
    for (const YTitle &title : YTitles(*this)) {
        const CharSize size = FitAlongBand(*this, full, title.Text, TitleRoom(*this, title.Position)).Size;
        if (size.Height < AxisTitleTextSize.Height)
            AxisTitleTextSize = size;
    }
    // With a full height of 20, a title that needs 18 brings all to 18. One that needs 10 brings
    // them only to 16, and DrawY then shrinks that title alone.
    const int least = Scaled(full.Height, leastCommon);
    if (AxisTitleTextSize.Height < least)
        AxisTitleTextSize = TextOfHeight(least);
}

void BaseGrph::DrawAxisTitles(DeviceContext &dc, AxisTitles titles)
{
    TitlePainter painter(*this, dc);
    if (titles == AxisTitles::All) {
        for (const YTitle &title : YTitles(*this))
            painter.DrawY(title);
    }
    // A short title beside a data table is left out here, and the titles of the top and extra axes
    // with it.
    if (LongXAxisTitle || !WorkingStyle.GraphTableDisplay)
        painter.DrawXTitles();
}
