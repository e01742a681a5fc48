// The legend of a pie lists its slices with their colours or hatches.
#include "chart/legend/LegendSizing.h"
#include "platform/kernel/Characters.h"
#include "types/pie/Labels.h"
#include "types/pie/PieChart.h"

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
    return std::string(CutText(PlainName(*this, SliceLabels.GetAt(item.Id)), longest));
}
