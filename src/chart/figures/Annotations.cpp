/*
 * Settles the colour, text size and mouse area of an annotation from the settings of its chart.
 * Only the last of these changes the chart.
 */
#include "chart/figures/Annotations.h"

#include "chart/ChartRecord.h"
#include "chart/Rounding.h"

COLORREF AnnotationColor(const ChartRecord &chart, const NCDWordArray &colors, int index)
{
    constexpr COLORREF black = 0, white = 0xFFFFFF, foreground = 1;
    if (chart.WorkingStyle.ViewingStyle)
        return chart.WorkingColors.GraphBackColor == black ? white : black;
    // The empty list is tested first, so it is never indexed.
    return colors.IsEmpty() || colors[index] == foreground ? chart.WorkingColors.GraphForeColor
                                                           : colors[index];
}

CharSize PercentOfText(const ChartRecord &chart, double percent)
{
    // Larger letters would hide the graph.
    const int largest = std::max(chart.LogicalExtent.Height / 5, 1);
    // A size of 12 at 150 percent gives 18, but only 10 in an image 50 units high.
    const auto size = [&](int unit) { return std::clamp(TruncToInt(unit * percent / 100), 1, largest); };
    return {size(chart.TextSize.Height), size(chart.TextSize.Width)};
}

void AddAnnotationHotSpot(ChartRecord &chart, const RECT &rect, HotSpotType type, int index)
{
    if (HasArea(rect))
        chart.HotSpotLists[DataSpots].Add({rect.left, rect.top, rect.right, rect.bottom, type, index, 0});
}
