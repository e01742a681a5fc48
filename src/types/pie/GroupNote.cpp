// The note under a pie that lists the slices grouped into one, or those left out because they have no value.
#include "chart/Rounding.h"
#include "chart/text/TextHeight.h"
#include "platform/kernel/Resources.h"
#include "types/pie/Labels.h"
#include "types/pie/PieChart.h"

#include <algorithm>

namespace {

enum TextNumbers { OtherSlices = 62082, SlicesWithoutValue = 62083 };

struct NotePart {
    std::string Text;
    int Position = 0; // in the slice list, from 1; 0 for the heading
};

// One part for the heading and one for each slice, so that lines can break between them and each
// slice can have its hot spot. Grouped slices go first: while there are any, those without a value
// are not listed.
std::vector<NotePart> MakeNote(const PieChart &chart)
{
    const bool grouped = chart.OtherSliceCount > 0;
    const NCUIntArray &positions = grouped ? chart.OtherSlicePositions : chart.ZeroSlicePositions;
    if (!grouped && chart.ZeroSliceCount == 0)
        return {};
    std::vector<NotePart> note = {{LoadString(grouped ? OtherSlices : SlicesWithoutValue)}};
    constexpr size_t longest = 200; // nobody would read more
    size_t length = note[0].Text.size();
    for (const uint32_t position : positions) {
        // The separator goes to the end of the part before, also of the heading. A new line
        // therefore never begins with one.
        note.back().Text += chart.Locale.ListSeparator;
        // Positions count from 1: position 3 is entry 2 of the slice list, which holds the index
        // of the point.
        const int point = int((*chart.SliceList)[int(position) - 1]);
        std::string text = PlainName(chart, Readable(chart, chart.PointLabels.GetLabel(point)));
        if (grouped)
            text += ' ' + SliceValueText(chart, SliceValueAt(chart, ShownPieSubset(chart), point));
        length += chart.Locale.ListSeparator.size() + text.size();
        // Too long a note is dropped as a whole, not cut off. The length includes heading and
        // separators.
        if (length >= longest)
            return {};
        note.push_back({std::move(text), int(position)});
    }
    return note;
}

// No lines means that there is no note, and both functions below test for that.
struct NoteLayout {
    CharSize Size;
    std::vector<std::vector<NotePart>> Lines;
};

// On one line it becomes smaller until it fits; what could not be read then takes more lines.
NoteLayout LayOutNote(const PieChart &chart)
{
    const std::vector<NotePart> note = MakeNote(chart);
    if (note.empty())
        return {};
    const int height = chart.LabelTextSize.Height;
    // Leaves one character free at each side.
    const int room = chart.GraphRect.right - chart.GraphRect.left - 2 * chart.LabelTextSize.Width;
    const auto fit = [&](CharSize size, const std::string &text) {
        return chart.FitFontToWidth({size, chart.WorkingStyle.LabelFont, text}, room);
    };
    std::string all, longest;
    for (const NotePart &part : note) {
        all += part.Text;
        longest = std::max(longest, part.Text, [](auto &a, auto &b) { return a.size() < b.size(); });
    }
    constexpr float readable = 0.65f; // of the labels, in large images
    // With labels 40 high, 0.65 of them is 26, which LegibleNote may raise. The outer minimum
    // keeps the note from becoming larger than the labels.
    const int least = std::min(std::max(LegibleNote, Scaled(height, readable)), height);
    const CharSize alone = fit(chart.LabelTextSize, all);
    if (alone.Height >= least)
        return {alone, {note}};

    // The longest part sets the size for all lines, since a part is never broken. The one empty
    // line at the start is what the loop fills first.
    NoteLayout layout = {fit(TextOfHeight(least), longest), {{}}};
    int x = 0;
    for (const NotePart &part : note) {
        const int width = chart.MeasureTextWidth({layout.Size, chart.WorkingStyle.LabelFont, part.Text});
        // Without the test for x > 0, a first part wider than the room would leave an empty line
        // before it.
        if (x > 0 && x + width > room) {
            layout.Lines.emplace_back();
            x = 0;
        }
        layout.Lines.back().push_back(part);
        x += width;
    }
    return layout;
}

} // namespace

int GroupNoteHeight(const PieChart &chart)
{
    const NoteLayout note = LayOutNote(chart);
    // Even a small note takes at least the height of one label line. The gap added below is the
    // one that DrawGroupNote leaves at the bottom.
    const int height = std::max(int(note.Lines.size()) * note.Size.Height, chart.LabelTextSize.Height);
    return note.Lines.empty() ? 0 : height + Scaled(chart.LogicalExtent.Width, 0.005f);
}

void DrawGroupNote(PieChart &chart, DeviceContext &dc)
{
    // The layout is made again, not kept. It agrees with the height reserved before only if label
    // size and graph are still the same.
    const auto [size, lines] = LayOutNote(chart);
    if (lines.empty())
        return;
    const RECT &graph = chart.GraphRect;
    const FontSetting &font = chart.WorkingStyle.LabelFont;
    const StateGuard guard(dc);
    chart.SetTextColor(dc, chart.WorkingColors.GraphForeColor);
    dc.SetBkMode(TRANSPARENT);
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    dc.SelectFont(chart.CreateChartFont(size, font));
    // Placed from the bottom up: two lines of 10 with a gap of 4 above a bottom of 300 start at
    // 276.
    int y = graph.bottom - int(lines.size()) * size.Height - Scaled(chart.LogicalExtent.Width, 0.005f);
    for (const std::vector<NotePart> &line : lines) {
        int x = graph.left + chart.LabelTextSize.Width;
        for (const NotePart &part : line) {
            chart.DrawLabelText(dc, x, y, part.Text);
            const int width = chart.MeasureTextWidth({size, font, part.Text});
            // The heading has position 0 and gets no hot spot. The spot ends one character early,
            // where the separator stands, and gives the slice counted from 0.
            if (chart.PointLabelHotSpots && part.Position)
                chart.HotSpotLists[PointLabelSpots].Add({x, y, x + width - size.Width, y + size.Height,
                                                         HotSpotPointLabel, part.Position - 1,
                                                         ShownPieSubset(chart)});
            x += width;
        }
        y += size.Height;
    }
}
