// The line under a pie that lists the slices grouped into one, or those left out because they have no value.
#include "chart/Rounding.h"
#include "platform/kernel/Resources.h"
#include "types/pie/Labels.h"
#include "types/pie/PieChart.h"

namespace {

enum TextNumbers { OtherSlices = 62082, SlicesWithoutValue = 62083 };

struct NotePart {
    std::string Text;
    int Position = 0; // in the slice list, from 1; 0 for the heading
};

std::vector<NotePart> MakeNote(const PieChart &chart)
{
    const bool grouped = chart.OtherSliceCount > 0;
    const NCUIntArray &positions = grouped ? chart.OtherSlicePositions : chart.ZeroSlicePositions;
    if (!grouped && chart.ZeroSliceCount == 0)
        return {};
    std::vector<NotePart> note = {{LoadString(grouped ? OtherSlices : SlicesWithoutValue)}};
    constexpr size_t longest = 200; // nobody could read more on one line
    size_t length = note[0].Text.size();
    for (const uint32_t position : positions) {
        note.back().Text += chart.Locale.ListSeparator;
        const int point = int((*chart.SliceList)[int(position) - 1]);
        std::string text = PlainName(chart, Readable(chart, chart.PointLabels.GetLabel(point)));
        if (grouped)
            text += ' ' + SliceValueText(chart, SliceValueAt(chart, ShownPieSubset(chart), point));
        length += chart.Locale.ListSeparator.size() + text.size();
        if (length >= longest)
            return {};
        note.push_back({std::move(text), int(position)});
    }
    return note;
}

} // namespace

int GroupNoteHeight(const PieChart &chart)
{
    return MakeNote(chart).empty() ? 0
                                   : chart.LabelTextSize.Height + Scaled(chart.LogicalExtent.Width, 0.005f);
}

void DrawGroupNote(PieChart &chart, DeviceContext &dc)
{
    const std::vector<NotePart> note = MakeNote(chart);
    std::string line;
    for (const NotePart &part : note)
        line += part.Text;
    if (line.empty())
        return;
    const RECT &graph = chart.GraphRect;
    const int margin = chart.LabelTextSize.Width;
    const FontSetting &font = chart.WorkingStyle.LabelFont;
    const CharSize size =
        chart.FitFontToWidth({chart.LabelTextSize, font, line}, graph.right - graph.left - 2 * margin);

    const StateGuard guard(dc);
    chart.SetTextColor(dc, chart.WorkingColors.GraphForeColor);
    dc.SetBkMode(TRANSPARENT);
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    dc.SelectFont(chart.CreateChartFont(size, font));
    int x = graph.left + margin;
    const int y = graph.bottom - size.Height - Scaled(chart.LogicalExtent.Width, 0.005f);
    for (const NotePart &part : note) {
        chart.DrawLabelText(dc, x, y, part.Text);
        const int width = chart.MeasureTextWidth({size, font, part.Text});
        if (chart.PointLabelHotSpots && part.Position)
            chart.HotSpotLists[PointLabelSpots].Add({x, y, x + width - size.Width, y + size.Height,
                                                     HotSpotPointLabel, part.Position - 1,
                                                     ShownPieSubset(chart)});
        x += width;
    }
}
