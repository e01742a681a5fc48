#include "types/pie/Labels.h"

#include "chart/Rounding.h"
#include "chart/text/Parts.h"
#include "platform/kernel/Numbers.h"
#include "types/pie/PieChart.h"

#include <algorithm>

namespace {

enum LabelStyle { ValueAndLabel = 0, ValueOnly = 1, LabelOnly = 2, NoLabels = 3 }; // SliceLabelStyle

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

FontSetting FontOf(const PieChart &chart, bool bold)
{
    FontSetting font = chart.WorkingStyle.LabelFont;
    font.Bold = bold;
    return font;
}

int WidthOf(const PieChart &chart, const TextRun &run)
{
    return run.Text.empty()
               ? 0
               : chart.MeasureTextWidth({chart.LabelTextSize, FontOf(chart, run.Bold), run.Text});
}

int WidthOf(const PieChart &chart, std::span<const TextRun> runs)
{
    int width = 0;
    for (const TextRun &run : runs)
        width += WidthOf(chart, run);
    return width;
}

// Between value and text.
int BlankWidth(const PieChart &chart, const SliceLabel &label)
{
    return label.Value.empty() || label.Text.empty() ? 0 : WidthOf(chart, {" "});
}

// Shortens the text until it has the width, and says so with dots.
void CutToWidth(const PieChart &chart, std::vector<TextRun> &runs, int width)
{
    if (WidthOf(chart, runs) <= width)
        return;
    const int dots = WidthOf(chart, {"..."});
    while (!runs.empty() && WidthOf(chart, runs) + dots > width) {
        std::string &text = runs.back().Text;
        if (text.empty())
            runs.pop_back();
        else
            text = CutText(text, text.size() - 1);
    }
    if (!runs.empty())
        runs.back().Text += "...";
}

// The label's parts from left to right, as wide as its place.
std::vector<TextRun> ArrangeLabel(const PieChart &chart, const SliceLabel &label, const PieLabelPlace &place)
{
    const int width = place.Area.right - place.Area.left;
    std::vector<TextRun> value, text = label.Text;
    if (!label.Value.empty())
        value = {{label.Value, true}};
    CutToWidth(chart, value, width);
    if (label.Width > width)
        CutToWidth(chart, text, width - WidthOf(chart, value) - BlankWidth(chart, label));
    if (!value.empty() && !text.empty())
        text.insert(place.AtRight ? text.begin() : text.end(), {" "});
    text.insert(place.AtRight ? text.begin() : text.end(), value.begin(), value.end());
    return text;
}

void DrawRuns(PieChart &chart, DeviceContext &dc, int x, int y, std::span<const TextRun> runs)
{
    for (const TextRun &run : runs) {
        dc.SelectFont(chart.CreateChartFont(chart.LabelTextSize, FontOf(chart, run.Bold)));
        if (run.Text != " ")
            chart.DrawLabelText(dc, x, y, run.Text);
        x += WidthOf(chart, run);
    }
}

enum LeaderColors : COLORREF { BlackLeaders = 1, NoLeaders = 2 };

Pen LeaderPen(const PieChart &chart)
{
    const COLORREF color = chart.GridLineColor;
    if (color != BlackLeaders && color != NoLeaders)
        return {Pen::Solid, 1, color};
    constexpr int darkest = 80;
    const auto [fore, back] =
        std::pair(chart.WorkingColors.GraphForeColor, chart.WorkingColors.GraphBackColor);
    const bool onDark = back != Transparent && std::max({Red(back), Green(back), Blue(back)}) < darkest;
    return {Pen::Solid, 1, onDark ? fore : COLORREF(0)};
}

void DrawLeader(const PieChart &chart, DeviceContext &dc, const PieLabelPlace &place)
{
    const auto [edge, bend, end] = place.Leader;
    const auto round = [](PiePoint point) {
        return POINT{TruncToInt(point.X + 0.5), TruncToInt(point.Y + 0.5)};
    };
    const POINT from = round(edge), over = round(bend), to = round(end);
    if (chart.GridLineColor != NoLeaders) {
        dc.MoveTo(from.x, from.y);
        dc.LineTo(over.x, over.y);
    }
    dc.MoveTo(over.x, over.y);
    dc.LineTo(to.x, to.y);
}

} // namespace

std::string SliceValueText(const PieChart &chart, double value)
{
    const bool isPercentage = chart.WorkingPieSet.DataLabelType == 0;
    std::string text = FormatNumber(chart.NumberFormat, isPercentage ? value / chart.PieTotal * 100 : value);
    chart.LocalizeDecimalPoint(text);
    return isPercentage ? text + '%' : text;
}

std::vector<SliceLabel> MakeSliceLabels(const PieChart &chart, std::span<const PieSlice> slices)
{
    std::vector<SliceLabel> labels;
    const int style = chart.SliceLabelStyle;
    if (style == NoLabels || chart.LabelTextSize.Height < 1)
        return labels;
    for (size_t i = 0; i < slices.size(); ++i) {
        SliceLabel label;
        if (style != LabelOnly)
            label.Value = SliceValueText(chart, slices[i].Value);
        if (style != ValueOnly)
            label.Text = SplitBold(chart.SliceLabels.GetAt(int(i)), chart.SeparatorCharacter(),
                                   chart.WorkingStyle.LabelFont.Bold != 0);
        label.Width =
            WidthOf(chart, {label.Value, true}) + BlankWidth(chart, label) + WidthOf(chart, label.Text);
        labels.push_back(std::move(label));
    }
    return labels;
}

void DrawSliceLabels(PieChart &chart, DeviceContext &dc, const PieLayout &layout,
                     std::span<const PieSlice> slices, std::span<const SliceLabel> labels)
{
    const StateGuard guard(dc);
    chart.SetTextColor(dc, chart.WorkingColors.GraphForeColor);
    dc.SetBkMode(TRANSPARENT);
    dc.SetTextAlign(TA_LEFT | TA_TOP);
    dc.SelectPen(LeaderPen(chart));
    const int subset = ShownPieSubset(chart);
    for (size_t i = layout.Labels.size(); i-- > 0;) {
        const PieLabelPlace &place = layout.Labels[i];
        if (!place.Shown)
            continue;
        DrawLeader(chart, dc, place);
        const std::vector<TextRun> runs = ArrangeLabel(chart, labels[i], place);
        DrawRuns(chart, dc, place.AtRight ? place.Area.left : place.Area.right - WidthOf(chart, runs),
                 place.Area.top, runs);
        if (chart.PointLabelHotSpots)
            chart.HotSpotLists[PointLabelSpots].Add({place.Area.left, place.Area.top, place.Area.right,
                                                     place.Area.bottom, HotSpotPointLabel, slices[i].Point,
                                                     subset});
    }
}
