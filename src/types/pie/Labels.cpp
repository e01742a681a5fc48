#include "types/pie/Labels.h"

#include "chart/Rounding.h"
#include "chart/axes/ValueText.h"
#include "chart/text/Parts.h"
#include "platform/kernel/Characters.h"
#include "platform/kernel/Numbers.h"
#include "types/pie/PieChart.h"

#include <algorithm>
#include <set>

namespace {

// The separator character and a 'b' begin a bold piece. It ends at the last separator, or at the next blank.
std::vector<TextRun> SplitBold(const std::string &text, char separator, bool bold)
{
    const size_t mark = text.find(separator);
    if (mark == std::string::npos || mark + 1 >= text.size() || text[mark + 1] != 'b')
        return {{text, bold}};
    const size_t start = mark + 2, last = text.rfind(separator);
    const bool isClosed = last != mark;
    const size_t end = std::min(isClosed ? last : text.find(' ', start), text.size());
    const size_t rest = std::min(end + 1, text.size());
    return {{text.substr(0, mark), bold},
            {text.substr(start, end - start) + (end < text.size() ? " " : ""), true},
            {text.substr(rest), bold}};
}

// The label font with and without bold letters.
class LabelFonts {
public:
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

// Shortens the text until it has the width, and says so with dots. Where these have no room, nothing is left.
void CutToWidth(const LabelFonts &fonts, std::vector<TextRun> &runs, int width)
{
    if (fonts.WidthOf(runs) <= width)
        return;
    int room = width - fonts.WidthOf(TextRun{"..."});
    size_t shown = 0;
    for (bool isWhole = true; isWhole && room >= 0 && shown < runs.size(); ++shown) {
        TextRun &run = runs[shown];
        const auto fits = [&](std::string_view part) { return fonts.Of(run).TextWidth(part) <= room; };
        const std::string text(LongestFitting(run.Text, fits));
        isWhole = text.size() == run.Text.size();
        run.Text = text;
        room -= fonts.WidthOf(run);
    }
    runs.resize(shown);
    if (runs.size() > 1 || (!runs.empty() && !runs[0].Text.empty()))
        runs.back().Text += "...";
}

std::string PlainText(std::span<const TextRun> runs)
{
    std::string text;
    for (const TextRun &run : runs)
        text += run.Text;
    return text;
}

// Shortens the texts to their places. What begins like another name shows its end.
void CutToPlaces(const LabelFonts &fonts, std::vector<SliceLabel> &labels, const PieLayout &layout)
{
    std::set<std::string> names;
    for (const SliceLabel &label : labels)
        names.insert(PlainText(label.Text));
    for (size_t i = 0; i < layout.Labels.size(); ++i) {
        const PieLabelPlace &place = layout.Labels[i];
        const int width = place.Area.right - place.Area.left;
        if (!place.Shown || labels[i].Width.Whole <= width)
            continue;
        const int room = width - fonts.WidthOfValue(labels[i]) - fonts.GapOf(labels[i]);
        std::vector<TextRun> &text = labels[i].Text;
        const std::string name = PlainText(text);
        CutToWidth(fonts, text, room);
        std::string beginning = PlainText(text);
        if (text.size() != 1 || beginning.empty() || beginning == name)
            continue;
        beginning.resize(beginning.size() - 3); // the dots
        const auto isAlike = [&](const std::string &other) {
            return other != name && other.starts_with(beginning);
        };
        if (std::any_of(names.begin(), names.end(), isAlike))
            text[0].Text = ShortenToEnd(
                name, [&](const std::string &part) { return fonts.Of(text[0]).TextWidth(part) <= room; });
    }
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
    if (!place.AtRight)
        x = place.Area.right - fonts.WidthOfValue(label) - gap - fonts.WidthOf(label.Text);
    draw(place.AtRight ? value : label.Text);
    draw(place.AtRight ? label.Text : value);
}

enum LeaderColors : COLORREF { BlackLeaders = 1, NoLeaders = 2 };

Pen LeaderPen(const PieChart &chart)
{
    const COLORREF color = chart.GridLineColor;
    if (color != BlackLeaders && color != NoLeaders)
        return {Pen::Solid, chart.LineWidths.Thin, color};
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
    if (chart.GridLineColor == NoLeaders) // those to labels that have moved stay
        line.erase(line.begin());
    dc.Polyline(line);
}

} // namespace

std::string PlainName(const PieChart &chart, const std::string &name)
{
    std::string plain;
    for (const TextRun &run : SplitBold(name, chart.SeparatorCharacter(), false))
        plain += run.Text;
    return plain;
}

std::string SliceValueText(const PieChart &chart, double value)
{
    if (chart.WorkingPieSet.DataLabelType != 0)
        return ValueText(chart, value, {.Ends = {0, chart.PieTotal}});
    std::string text = FormatNumber(chart.NumberFormat, value / chart.PieTotal * 100);
    chart.LocalizeDecimalPoint(text);
    return text + '%';
}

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
        const int least = hasNumbers ? value : std::min(text, leastCharacters * chart.LabelTextSize.Width);
        label.Width = {value + fonts.GapOf(label) + text, least};
    }
}

void DrawSliceLabels(PieChart &chart, DeviceContext &dc, const PieLayout &layout,
                     std::span<const PieSlice> slices, std::vector<SliceLabel> labels)
{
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
        if (chart.PointLabelHotSpots)
            chart.HotSpotLists[PointLabelSpots].Add({place.Area.left, place.Area.top, place.Area.right,
                                                     place.Area.bottom, HotSpotPointLabel, slices[i].Point,
                                                     subset});
    }
}
