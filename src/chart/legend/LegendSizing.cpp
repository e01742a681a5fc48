/*
 * Finds a division into lines and a text size with which a legend fits, by trial: divide the
 * entries, compare with the room, shrink the text by a twentieth and try again. Widths of items
 * depend on the text size, so each shrinking lists and measures them anew. The outcome stays in
 * the chart as counts per row or column, pitch, band height and width, from which the drawing code
 * later derives its positions. ResetLegendLayout has to come first, as the search starts from the
 * text size it finds.
 */
#include "chart/legend/LegendSizing.h"

#include "chart/Rounding.h"
#include "chart/legend/LegendCodes.h"

#include <algorithm>

namespace {

void ForgetPlaces(RBaseEnt &chart)
{
    for (std::vector<int> &rows : chart.LegendRowCounts)
        rows.clear();
    chart.LegendBandHeight.fill(0);
    chart.LegendColumnCounts.clear();
    chart.LegendColumnPitch = chart.LegendWidth = 0;
}

// Counts for rows or columns: the first ones take one entry more than the last when they cannot be even.
std::vector<int> Distribute(int entries, int lines)
{
    // Lines before the last are full, so the first count is the largest and callers test only that
    // one. Ten entries in four lines give 3, 3, 3, 1; six in four give 2, 2, 2, one line fewer
    // than asked for.
    std::vector<int> counts;
    for (int most = (entries + lines - 1) / lines; entries > 0; entries -= counts.back())
        counts.push_back(std::min(entries, most));
    return counts;
}

// How many rows or columns hold entries that together have this length.
int LinesFor(int64_t length, int room, int most)
{
    // Rounds up: a length of 950 in a room of 300 needs 4 lines. The cap can leave too few, so
    // callers still check the fit.
    return int(std::clamp<int64_t>((length + room - 1) / std::max(room, 1), 1, most));
}

int ItemWidth(const RBaseEnt &chart, const std::string &longestLabel)
{
    if (chart.LegendStyle == LabelBesideSample)
        return chart.WidestLegendItem;
    // The label stands under the sample here, so the wider of the two decides rather than their
    // sum.
    int width = chart.MeasureTextWidth({chart.LegendTextSize, chart.WorkingStyle.LabelFont, longestLabel, 1});
    for (const LegendItem &item : chart.LegendItems)
        width = std::max(width, item.SampleWidth + chart.LegendTextSize.Width);
    return width;
}

constexpr float Smaller = 0.95f;

} // namespace

void ResetLegendLayout(RBaseEnt &chart)
{
    chart.LegendTextSize = {Scaled(chart.TextSize.Height, chart.LegendFontScale),
                            Scaled(chart.TextSize.Width, chart.LegendFontScale)};
    ForgetPlaces(chart);
}

void ListLegendItems(RBaseEnt &chart)
{
    chart.WidestLegendItem = 0;
    chart.BuildLegendItems();
}

void AddLegendItem(RBaseEnt &chart, LegendItem item)
{
    if (int(chart.LegendItems.size()) >= MostLegendItems)
        return;
    chart.MeasureLegendItem(item, std::nullopt);
    chart.LegendItems.push_back(item);
}

void ShrinkLegend(RBaseEnt &chart, float factor)
{
    CharSize &size = chart.LegendTextSize;
    size.Height = Scaled(size.Height, factor);
    // Letters can become narrower in proportion to their height, but not wider than they were.
    size.Width = std::min(size.Width, Scaled(size.Height, WidthPerHeight));
    ListLegendItems(chart);
}

void MakeLegendRows(RBaseEnt &chart, int entries, const std::string &longestLabel, int width, int leastText)
{
    constexpr int mostRows = 40;
    const int highest = chart.LogicalExtent.Height / 2;
    std::vector<int> &rows = chart.LegendRowCounts[0];
    for (;; ShrinkLegend(chart, Smaller)) {
        const int pitch = 2 * chart.LegendTextSize.Height;
        // The text has shrunk to nothing: empty counts tell the drawing code that there is no
        // legend.
        if (pitch < 1)
            return ForgetPlaces(chart);
        chart.LegendColumnPitch = ItemWidth(chart, longestLabel);
        const int inRow = std::max(width / std::max(chart.LegendColumnPitch, 1), 1);
        // Above the least height the rows follow from the total length, which may overfill one and
        // so lead to smaller text. At the least height they follow from whole entries per row.
        // Five entries 100 wide in a width of 250 give 3 and 2 by length, which is too wide, but
        // 2, 2, 1 by whole entries.
        const bool isLeast = chart.LegendTextSize.Height <= leastText;
        rows = Distribute(entries,
                          isLeast ? LinesFor(entries, inRow, mostRows)
                                  : LinesFor(int64_t(entries) * chart.LegendColumnPitch, width, mostRows));
        const int height = pitch * int(rows.size());
        if (chart.LegendColumnPitch * rows.front() <= width && height <= highest) {
            chart.LegendBandHeight[0] = height;
            return;
        }
    }
}

void MakeLegendColumns(RBaseEnt &chart, int entries, const std::string &longestLabel, int height)
{
    constexpr int mostColumns = 10, leastCharacters = 12;
    const int widest = chart.LogicalExtent.Width / 2;
    std::vector<int> &columns = chart.LegendColumnCounts;
    int itemWidth = ItemWidth(chart, longestLabel);
    for (;;) {
        const int pitch = (chart.LegendStyle == LabelUnderSample ? 2 : 1) * chart.LegendTextSize.Height;
        if (pitch < 1)
            return ForgetPlaces(chart);
        columns = Distribute(entries, LinesFor(int64_t(entries) * pitch, height, mostColumns));
        const int width = itemWidth * int(columns.size());
        if (columns.front() * pitch <= height && width <= widest) {
            chart.LegendColumnPitch = itemWidth;
            chart.LegendWidth =
                width + (chart.LegendStyle == LabelBesideSample ? chart.LegendTextSize.Width : 0);
            return;
        }
        ShrinkLegend(chart, Smaller);
        // Once the text has shrunk, a column stays at least twelve letters wide.
        itemWidth = std::max(ItemWidth(chart, longestLabel), leastCharacters * chart.LegendTextSize.Width);
    }
}

void FlowingRows::Add(const LegendItem &item)
{
    const int added = item.SampleWidth + item.LabelWidth + gap;
    // An entry too wide for any row still gets one to itself. With a width of 200, a gap of 5 and
    // entries of 75, the second ends at 170, below 195, and stays; the third opens a new row.
    if (rows.empty() || used + added >= width - gap) {
        rows.push_back(0);
        used = 0;
    }
    ++rows.back();
    used += added + 2 * gap;
}
