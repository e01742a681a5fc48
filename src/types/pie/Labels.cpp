/*
 * Turns slices into labels, measures them for the layout and draws them where the layout has put
 * them. One index means the same slice in the slices, the labels and the places of the layout, so
 * none of these may be sorted or thinned out alone. Names are split into plain and bold runs,
 * joined to one string for shortening, and split again. Measuring and drawing both build their
 * fonts from the chart's LabelTextSize, which must therefore be set before either and stay the
 * same from the last measuring to the drawing.
 */
#include "types/pie/Labels.h"

#include "chart/Rounding.h"
#include "chart/axes/ValueText.h"
#include "chart/text/ShortNames.h"
#include "platform/kernel/Numbers.h"
#include "types/pie/PieChart.h"

#include <algorithm>

namespace {

// The separator character and a 'b' begin a bold piece. It ends at the last separator, or at the next blank.
std::vector<TextRun> SplitBold(const std::string &text, char separator, bool bold)
{
    const size_t mark = text.find(separator);
    // Only the first separator is looked at. Without a 'b' right behind it the whole name is one
    // run, separators included.
    if (mark == std::string::npos || mark + 1 >= text.size() || text[mark + 1] != 'b')
        return {{text, bold}};
    // With '#' as separator, "Net #bTotal#5" has its mark at 4, start at 6 and end at 11. That
    // gives "Net ", a bold "Total " and "5": a blank takes the place of the closing separator.
    const size_t start = mark + 2, last = text.rfind(separator);
    const bool isClosed = last != mark;
    // With neither a closing separator nor a blank, find returns npos, and the minimum makes that
    // the end of the text. The bold piece then takes all the rest and gets no blank.
    const size_t end = std::min(isClosed ? last : text.find(' ', start), text.size());
    const size_t rest = std::min(end + 1, text.size());
    return {{text.substr(0, mark), bold},
            {text.substr(start, end - start) + (end < text.size() ? " " : ""), true},
            {text.substr(rest), bold}};
}

// The label font with and without bold letters.
class LabelFonts {
public:
    // The fonts have the LabelTextSize of this moment. After a change of that size a new object is
    // needed.
    explicit LabelFonts(const PieChart &chart)
    {
        FontSetting font = chart.WorkingStyle.LabelFont;
        for (const bool bold : {false, true}) {
            font.Bold = bold;
            fonts[bold] = chart.CreateChartFont(chart.LabelTextSize, font);
        }
        blankWidth = fonts[0].TextWidth(" ");
    }

    const Font &Of(const TextRun &run) const { return fonts[run.Bold]; }
    int WidthOf(const TextRun &run) const { return run.Text.empty() ? 0 : Of(run).TextWidth(run.Text); }
    int WidthOf(std::span<const TextRun> runs) const
    {
        int width = 0;
        for (const TextRun &run : runs)
            width += WidthOf(run);
        return width;
    }
    // Measured in bold whatever the label font says, because DrawLabel draws values that way.
    int WidthOfValue(const SliceLabel &label) const
    {
        return label.Value.empty() ? 0 : fonts[true].TextWidth(label.Value);
    }
    // Between value and text.
    int GapOf(const SliceLabel &label) const
    {
        return label.Value.empty() || label.Text.empty() ? 0 : blankWidth;
    }

private:
    std::array<Font, 2> fonts;
    int blankWidth = 0;
};

std::string PlainText(std::span<const TextRun> runs)
{
    std::string text;
    for (const TextRun &run : runs)
        text += run.Text;
    return text;
}

// What is left of a text has bold letters as far as it begins like the whole one.
std::vector<TextRun> WithBold(std::string_view left, std::span<const TextRun> whole)
{
    // If "Net " is plain and "Total " bold, the rest "Net To" gives "Net " plain and "To" bold.
    // The first run that does not match to its end takes all that is left, dots included.
    std::vector<TextRun> runs;
    for (size_t i = 0; i < whole.size() && !left.empty(); ++i) {
        const bool goesOn = left.starts_with(whole[i].Text);
        const size_t length = goesOn ? whole[i].Text.size() : left.size();
        runs.push_back({std::string(left.substr(0, length)), whole[i].Bold});
        left.remove_prefix(length);
    }
    return runs;
}

int WidthOfRest(const LabelFonts &fonts, std::string_view left, std::span<const TextRun> whole)
{
    constexpr std::string_view dots = "...";
    int width = 0;
    if (left.ends_with(dots)) { // they have their full width after any letter
        left.remove_suffix(dots.size());
        width = fonts.WidthOf(TextRun{std::string(dots)});
    }
    return width + fonts.WidthOf(WithBold(left, whole));
}

// Needs a place in the layout for each label, which DrawSliceLabels ensures by returning early
// when the layout has none.
void CutToPlaces(const LabelFonts &fonts, std::vector<SliceLabel> &labels, const PieLayout &layout)
{
    std::vector<std::string> names;
    for (const SliceLabel &label : labels)
        names.push_back(PlainText(label.Text));
    ShortenNames(names, [&](size_t i, const std::string &text) {
        const PieLabelPlace &place = layout.Labels[i];
        // A hidden label has an empty area in which no text would fit, so it must not ask for
        // shorter names.
        if (!place.Shown)
            return true;
        const SliceLabel &label = labels[i];
        const int room = place.Area.right - place.Area.left - fonts.WidthOfValue(label) - fonts.GapOf(label);
        return WidthOfRest(fonts, text, label.Text) <= room;
    });
    // Shortening worked on strings without bold marks; the whole runs tell which letters get them
    // back.
    for (size_t i = 0; i < labels.size(); ++i)
        labels[i].Text = WithBold(names[i], labels[i].Text);
}

// Draws value and text beside each other, in the order of their side.
void DrawLabel(PieChart &chart, DeviceContext &dc, const LabelFonts &fonts, const SliceLabel &label,
               const PieLabelPlace &place)
{
    const int gap = fonts.GapOf(label);
    const std::vector<TextRun> value = {{label.Value, true}};
    int x = place.Area.left;
    const auto draw = [&](std::span<const TextRun> runs) {
        for (const TextRun &run : runs) {
            dc.SelectFont(fonts.Of(run));
            if (!run.Text.empty())
                chart.DrawLabelText(dc, x, place.Area.top, run.Text);
            x += fonts.WidthOf(run);
        }
        x += gap;
    };
    // Left of the pie the label must end at the right edge, so its start is found backwards. With
    // that edge at 200, a value of 30, a gap of 5 and a text of 65, the text starts at 100 and the
    // value at 170.
    if (!place.AtRight)
        x = place.Area.right - fonts.WidthOfValue(label) - gap - fonts.WidthOf(label.Text);
    draw(place.AtRight ? value : label.Text);
    draw(place.AtRight ? label.Text : value);
}

// Values of GridLineColor that choose a manner of drawing instead of a colour.
enum LeaderColors : COLORREF { BlackLeaders = 1, NoLeaders = 2 };

Pen LeaderPen(const PieChart &chart)
{
    const COLORREF color = chart.GridLineColor;
    if (color != BlackLeaders && color != NoLeaders)
        return {Pen::Solid, chart.LineWidths.Thin, color};
    // On a white background the brightness is 255, so the lines are black. On one whose strongest
    // component is 64 they take the text colour, since black would hardly show.
    const COLORREF fore = chart.WorkingColors.GraphForeColor, back = chart.WorkingColors.GraphBackColor;
    const auto brightness = [](COLORREF shade) { return std::max({Red(shade), Green(shade), Blue(shade)}); };
    // Light texts tell that a painted background is dark.
    constexpr int darkest = 80, lightText = 128;
    const bool onDark = back == Transparent ? brightness(fore) >= lightText : brightness(back) < darkest;
    return {Pen::Solid, chart.LineWidths.Thin, onDark ? fore : COLORREF(0)};
}

void DrawLeader(const PieChart &chart, DeviceContext &dc, const PieLabelPlace &place)
{
    std::vector<POINT> line;
    for (const PiePoint point : place.Leader)
        line.push_back({TruncToInt(point.X + 0.5), TruncToInt(point.Y + 0.5)});
    // Without its first point a line of two points has no segment left, while a longer one keeps
    // its outer part.
    if (chart.GridLineColor == NoLeaders) // those to labels that have moved stay
        line.erase(line.begin());
    dc.Polyline(line);
}

} // namespace

std::string PlainName(const PieChart &chart, const std::string &name)
{
    return PlainText(SplitBold(name, chart.SeparatorCharacter(), false));
}

std::string SliceValueText(const PieChart &chart, double value)
{
    if (chart.WorkingPieSet.DataLabelType != 0)
        return ValueText(chart, value, {.Ends = {0, chart.PieTotal}});
    // A value of 75 in a total of 500 gives 15 percent.
    std::string text = FormatNumber(chart.NumberFormat, value / chart.PieTotal * 100);
    chart.LocalizeDecimalPoint(text);
    return text + '%';
}

// PieImage asks this when space is short: unless the host fixes the pie's size, names beside the
// slices allow it to drop the legend.
bool HasNamesBesideSlices(const PieChart &chart)
{
    return chart.SliceLabelStyle == ValueAndName || chart.SliceLabelStyle == NameOnly;
}

std::vector<SliceLabel> MakeSliceLabels(const PieChart &chart, std::span<const PieSlice> slices)
{
    std::vector<SliceLabel> labels;
    const int style = chart.SliceLabelStyle;
    for (size_t i = 0; i < slices.size() && style != NoSliceLabels; ++i) {
        SliceLabel &label = labels.emplace_back();
        if (style != NameOnly)
            label.Value = SliceValueText(chart, slices[i].Value);
        // SliceLabels is read by the slice's place in the list, not by its point number.
        if (style != ValueOnly)
            label.Text = SplitBold(chart.SliceLabels.GetAt(int(i)), chart.SeparatorCharacter(),
                                   chart.WorkingStyle.LabelFont.Bold != 0);
    }
    return labels;
}

void MeasureSliceLabels(const PieChart &chart, std::span<SliceLabel> labels)
{
    const LabelFonts fonts(chart);
    const bool hasNumbers = chart.SliceLabelStyle != NameOnly;
    for (SliceLabel &label : labels) {
        const int value = fonts.WidthOfValue(label), text = fonts.WidthOf(label.Text);
        constexpr int leastCharacters = 6; // of a name alone
        // A value must stay whole, and only its name may be cut. With characters 8 wide, a name
        // alone of 120 may shrink to 48, but one of 30 needs its full 30. The layout hides labels
        // that get less.
        const int least = hasNumbers ? value : std::min(text, leastCharacters * chart.LabelTextSize.Width);
        label.Width = {value + fonts.GapOf(label) + text, least};
    }
}

// The labels come as a copy because they are cut here; the caller's whole texts remain for another
// drawing.
void DrawSliceLabels(PieChart &chart, DeviceContext &dc, const PieLayout &layout,
                     std::span<const PieSlice> slices, std::vector<SliceLabel> labels)
{
    if (layout.Labels.empty())
        return;
    const StateGuard guard(dc);
    chart.SetTextColor(dc, chart.WorkingColors.GraphForeColor);
    dc.SetBkMode(TRANSPARENT);
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    dc.SelectPen(LeaderPen(chart));
    const LabelFonts fonts(chart);
    CutToPlaces(fonts, labels, layout);
    const int subset = ShownPieSubset(chart);
    for (size_t i = layout.Labels.size(); i-- > 0;) {
        const PieLabelPlace &place = layout.Labels[i];
        if (!place.Shown)
            continue;
        DrawLeader(chart, dc, place);
        DrawLabel(chart, dc, fonts, labels[i], place);
        // The point goes in as first id, by which a double click finds the slice to explode.
        if (chart.PointLabelHotSpots)
            chart.HotSpotLists[PointLabelSpots].Add({place.Area.left, place.Area.top, place.Area.right,
                                                     place.Area.bottom, HotSpotPointLabel, slices[i].Point,
                                                     subset});
    }
}
