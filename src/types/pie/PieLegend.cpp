// The legend of a pie lists its slices with their colours or hatches.
#include "types/pie/PieLegend.h"

#include "chart/Rounding.h"
#include "chart/legend/LegendCodes.h"
#include "chart/legend/LegendSizing.h"
#include "chart/legend/SceneLegend.h"
#include "chart/text/ShortNames.h"
#include "chart/text/TextHeight.h"
#include "platform/kernel/Characters.h"
#include "types/pie/Labels.h"
#include "types/pie/PieChart.h"

#include <algorithm>
#include <numeric>

namespace {

// Slice texts become legend names in two stages: a cut with 127 as the longest, then ShortenNames
// with a test of whether a part fits. The limit counts in letter heights, so with letters 10 high
// and a LegendNameLength of 24 a part may be 240 wide.
std::vector<std::string> NamesForLegend(const PieChart &chart)
{
    constexpr size_t longest = 127;
    std::vector<std::string> names;
    for (int i = 0; i < std::min(chart.SliceLabels.GetSize(), MostLegendItems); ++i)
        names.emplace_back(CutText(PlainName(chart, chart.SliceLabels.GetAt(i)), longest));
    const CharSize size = chart.LegendTextSize;
    ShortenNames(names, [&](size_t, const std::string &part) {
        return float(chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, part})) <=
               chart.LegendNameLength * float(size.Height);
    });
    return names;
}

} // namespace

void PieChart::BuildLegendItems()
{
    LegendNames = NamesForLegend(*this);
    LegendItems.clear();
    const bool hatched =
        !SubsetHatchStyles.IsEmpty() && (WorkingStyle.ViewingStyle != InColor || HatchInColor);
    for (int i = 0; i < SliceColors.GetSize(); ++i) {
        LegendItem item;
        // LegendLabel uses this index to find the name, so colours, hatches and names must keep
        // the same slice order.
        item.Id = i;
        item.Color = SliceColors[i];
        item.HasSymbol = WorkingStyle.ViewingStyle == MonochromeWithSymbols;
        item.HasHatch = hatched;
        item.Hatch = int(SliceHatches[i]);
        item.LineColor = WorkingColors.GraphForeColor;
        AddLegendItem(*this, item);
    }
}

std::string PieChart::LegendLabel(const LegendItem &item) const
{
    return LegendNames[size_t(item.Id)];
}

bool LayOutPieLegend(PieChart &chart, float textSize, float nameLength)
{
    const int wanted = Scaled(chart.TextSize.Height, chart.LegendFontScale);
    const int smallest = std::min(wanted, LegibleHeight);
    // Rounds to the nearest height, but not below the smallest: 12 at 0.85 gives 10.2 and so 10,
    // if that is legible. A wanted height under LegibleHeight is its own floor.
    const int height = std::max(TruncToInt(double(wanted) * textSize + 0.5), smallest);
    // Set ahead of the layout, since NamesForLegend measures against it when the items are built.
    chart.LegendNameLength = nameLength;
    LayOutSceneLegend(chart, nullptr, {height, smallest});
    int entries = 0;
    // The sum runs on through both lists, so it ends as the total of row and column counts.
    for (const std::vector<int> *counts : {&chart.LegendRowCounts[0], &chart.LegendColumnCounts})
        entries = std::accumulate(counts->begin(), counts->end(), entries);
    // Letters one step smaller than asked still count as success; a missing entry or smaller
    // letters do not.
    return entries == int(chart.LegendItems.size()) &&
           chart.LegendTextSize.Height >= std::max(SmallerHeight(height), smallest);
}
