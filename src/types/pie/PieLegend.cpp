#include "types/pie/PieLegend.h"

#include "chart/legend/LegendCodes.h"
#include "chart/legend/LegendSizing.h"
#include "chart/text/Parts.h"
#include "types/pie/PieChart.h"

#include <algorithm>

namespace {

constexpr size_t MostItems = 299, LongestText = 127;

// The styles for bands of several axes put labels beside their samples, too.
class SupportedStyle {
public:
    explicit SupportedStyle(PieChart &target) : chart(target), wanted(target.LegendStyle)
    {
        chart.LegendStyle = std::clamp<int>(wanted, LabelUnderSample, LabelBesideSample);
    }
    ~SupportedStyle() { chart.LegendStyle = wanted; }
    SupportedStyle(const SupportedStyle &) = delete;
    SupportedStyle &operator=(const SupportedStyle &) = delete;

private:
    PieChart &chart;
    const int wanted;
};

bool IsBesidePie(const PieChart &chart)
{
    return chart.LegendLocation == LegendAtLeft || chart.LegendLocation == LegendAtRight;
}
bool Flows(const PieChart &chart)
{
    return chart.LegendStyle == LabelBesideSample && !IsBesidePie(chart);
}

std::string TextOf(const PieChart &chart, const LegendItem &item)
{
    return std::string(CutText(chart.SliceLabels.GetAt(item.Id), LongestText));
}

std::string LongestLabel(const PieChart &chart)
{
    const auto longest = std::max_element(
        chart.LegendItems.begin(), chart.LegendItems.end(),
        [](const LegendItem &a, const LegendItem &b) { return a.LabelWidth < b.LabelWidth; });
    return TextOf(chart, *longest);
}

// Rows that are filled one item behind the other, with texts that leave half of the room to the pie.
void MakeFlowingRows(PieChart &chart, Extent room)
{
    constexpr float smaller = 0.9f;
    for (;; ShrinkLegend(chart, smaller)) {
        const auto [height, width] = chart.LegendTextSize;
        std::vector<int> &counts = chart.LegendRowCounts[0];
        FlowingRows rows(counts, room.Width, width);
        for (const LegendItem &item : chart.LegendItems)
            rows.Add(item);
        chart.LegendBandHeight[0] = height * int(counts.size());
        if (height < 2 ||
            (chart.WidestLegendItem <= room.Width && chart.LegendBandHeight[0] <= room.Height / 2))
            return;
    }
}

// Between the legend and the pie.
int GapOf(const PieChart &chart)
{
    return std::max(chart.TextSize.Height / 3, 1);
}

// y of the last row's lower edge.
int BottomOf(const PieChart &chart)
{
    const RECT &graph = chart.GraphRect;
    return chart.LegendLocation == LegendAbove
               ? graph.top - GapOf(chart)
               : graph.bottom + chart.ShadowDepth.Height + GapOf(chart) / 2 + chart.LegendBandHeight[0];
}

} // namespace

void LayOutPieLegend(PieChart &chart)
{
    const SupportedStyle style(chart);
    ResetLegendLayout(chart);
    RECT &graph = chart.GraphRect;
    const Extent room = {graph.right - graph.left, graph.bottom - graph.top};
    if (!chart.ShowLegend || !chart.ShowPieLegend || std::min(room.Width, room.Height) < 1)
        return;
    ListLegendItems(chart);
    const int count = int(chart.LegendItems.size()), wantedHeight = chart.LegendTextSize.Height;
    if (count == 0)
        return;
    if (Flows(chart))
        MakeFlowingRows(chart, room);
    else if (IsBesidePie(chart))
        MakeLegendColumns(chart, count, LongestLabel(chart), room.Height);
    else
        MakeLegendRows(chart, count, LongestLabel(chart), room.Width);
    constexpr int legible = 6;
    if (chart.LegendTextSize.Height < std::min(legible, wantedHeight)) // so many that it would say nothing
        return ResetLegendLayout(chart);

    const int width = chart.LegendWidth + (chart.LegendWidth ? GapOf(chart) : 0);
    const int height = chart.LegendBandHeight[0] + (chart.LegendBandHeight[0] ? GapOf(chart) : 0);
    switch (chart.LegendLocation) {
    case LegendAbove:
        graph.top += height;
        break;
    case LegendAtLeft:
        graph.left += width;
        break;
    case LegendAtRight:
        graph.right -= width;
        break;
    default:
        graph.bottom -= height;
    }
}

void DrawPieLegend(PieChart &chart)
{
    const SupportedStyle style(chart);
    if (Flows(chart))
        chart.DrawLegend(0);
    else
        chart.PositionLegend(0);
}

void PieChart::BuildLegendItems()
{
    LegendItems.clear();
    const bool hatched =
        !SubsetHatchStyles.IsEmpty() && (WorkingStyle.ViewingStyle != InColor || HatchInColor);
    for (int i = 0; i < SliceColors.GetSize() && LegendItems.size() < MostItems; ++i) {
        LegendItem item;
        item.Id = i;
        item.Color = SliceColors[i];
        item.HasSymbol = WorkingStyle.ViewingStyle == MonochromeWithSymbols;
        item.HasHatch = hatched;
        item.Hatch = int(SliceHatches[i]);
        item.LineColor = WorkingColors.GraphForeColor;
        MeasureLegendItem(item, std::nullopt);
        LegendItems.push_back(item);
    }
}

int PieChart::MeasureLegendItem(LegendItem &item, const std::optional<std::string> &text)
{
    return RBaseEnt::MeasureLegendItem(item, text ? text : TextOf(*this, item));
}

void PieChart::PositionLegend(int)
{
    RBaseEnt::PositionLegend(BottomOf(*this));
}

void PieChart::DrawLegend(int)
{
    RBaseEnt::DrawLegend(BottomOf(*this));
}

void PieChart::DrawLegendItem(DeviceContext &dc, POINT at, const LegendItem &item, bool shifted,
                              const std::optional<std::string> &text)
{
    RBaseEnt::DrawLegendItem(dc, at, item, shifted, text ? text : TextOf(*this, item));
}
