// The legend of a pie lists its slices with their colours or hatches.
#include "types/pie/PieLegend.h"

#include "chart/Rounding.h"
#include "chart/legend/LegendSizing.h"
#include "chart/legend/SceneLegend.h"
#include "chart/text/Parts.h"
#include "chart/text/TextHeight.h"
#include "platform/kernel/Characters.h"
#include "types/pie/Labels.h"
#include "types/pie/PieChart.h"

#include <algorithm>
#include <numeric>

void PieChart::BuildLegendItems()
{
    LegendItems.clear();
    const bool hatched =
        !SubsetHatchStyles.IsEmpty() && (WorkingStyle.ViewingStyle != InColor || HatchInColor);
    for (int i = 0; i < SliceColors.GetSize(); ++i) {
        LegendItem item;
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
    constexpr size_t longest = 127;
    const std::string name(CutText(PlainName(*this, SliceLabels.GetAt(item.Id)), longest));
    return ShortenText(name, [&](const std::string &part) {
        return MeasureTextWidth({LegendTextSize, WorkingStyle.LabelFont, part}) <=
               LegendNameLength * LegendTextSize.Width;
    });
}

void LayOutPieLegend(PieChart &chart, float textSize)
{
    const RECT room = chart.GraphRect;
    // Returns how many entries there are in texts of at least this height.
    const auto layOut = [&](int nameLength, float share, int leastHeight) {
        chart.LegendNameLength = nameLength;
        chart.GraphRect = room;
        LayOutSceneLegend(chart, nullptr, {.Room = share, .TextSize = textSize});
        int entries = 0;
        for (const std::vector<int> *counts : {&chart.LegendRowCounts[0], &chart.LegendColumnCounts})
            entries = std::accumulate(counts->begin(), counts->end(), entries);
        return chart.LegendTextSize.Height >= leastHeight ? entries : 0;
    };
    constexpr float fairShare = 0.25f, largestShare = 0.5f, readable = 0.7f;
    constexpr int whole = 1000;
    const int wanted = Scaled(chart.TextSize.Height, chart.LegendFontScale * textSize);
    // Names that stand beside the slices, too, need not be whole.
    const bool twice = chart.SliceLabelStyle == ValueAndName || chart.SliceLabelStyle == NameOnly;
    const int longest = twice ? 28 : 45, shortest = longest / 2;
    for (int length = whole; length >= shortest; length = std::min(length - 4, longest)) {
        if (layOut(length, fairShare, Scaled(wanted, readable)) >= int(chart.LegendItems.size()))
            return;
    }
    for (float share = fairShare; share < largestShare; share += 0.05f) {
        if (layOut(shortest, share, std::min(wanted, LegibleHeight)) > 0)
            return;
    }
    layOut(shortest, largestShare, 0);
}
