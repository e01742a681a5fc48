/*
 * Fills the list of legend entries and passes the legend on to be laid out and drawn. The entries
 * are contour bands if ListsBands says so, otherwise the subsets of a scatter chart, and the
 * host's own entries follow either kind. BuildLegendItems must run before LegendLabel is asked for
 * a band, because the label is found in ContourBandLabels through the Id of the entry. A colour
 * scale is not stored: layout and drawing each make it again from the same settings, which must
 * not change in between.
 */
#include "types/graph3d/Legend.h"

#include "chart/axes/TickSteps.h"
#include "chart/legend/ColourScale.h"
#include "chart/legend/LegendCodes.h"
#include "chart/legend/LegendSizing.h"
#include "chart/legend/SceneLegend.h"
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/Contours.h"
#include "types/graph3d/Scatter.h"

#include <algorithm>

namespace {

bool ListsBands(const SGraph3D &chart)
{
    return chart.ShowContourLegend && ShowsContourColors(chart);
}

// Without a value the layout and the drawing get a null pointer in place of a scale.
std::optional<ColourScale> ScaleOfBands(const SGraph3D &chart)
{
    if (!ListsBands(chart) || !chart.ContourLegendScale)
        return std::nullopt;
    const std::vector<std::string> texts = BandTexts(chart);
    std::vector<COLORREF> colors;
    for (int band = 0; band < int(texts.size()); ++band)
        colors.push_back(BandColor(chart, band));
    return MakeColourScale(chart, texts, std::move(colors));
}

void AddBands(SGraph3D &chart)
{
    // The index from Add serves as the Id and as the number for BandColor, so the list has to
    // start empty.
    chart.ContourBandLabels.RemoveAll();
    for (const std::string &text : BandTexts(chart)) {
        const int band = chart.ContourBandLabels.Add(text);
        AddLegendItem(
            chart,
            {.Id = band, .Color = BandColor(chart, band), .LineColor = chart.WorkingColors.GraphForeColor});
    }
}

// The host's list also gives the order. A lone subset needs no entry without it.
std::vector<int> ListedSubsets(const SGraph3D &chart)
{
    std::vector<int> subsets;
    for (const uint32_t subset : chart.LegendSubsets) {
        // Numbers without a subset are skipped; a number given twice makes two entries.
        if (subset < uint32_t(chart.SubsetCount))
            subsets.push_back(int(subset));
    }
    // Asks whether the host's list is empty, not the result: a list of nothing but unknown numbers
    // gives no entries.
    for (int i = 0; chart.LegendSubsets.IsEmpty() && chart.SubsetCount > 1 && i < chart.SubsetCount; ++i)
        subsets.push_back(i);
    return subsets;
}

// Returns 0 for a method without a sample; AddSubsets then takes the foreground colour for the
// line.
int SampleOf(const SGraph3D &chart, int subset)
{
    switch (ScatterMethodOf(chart, subset)) {
    case ScatterPoints:
    case ScatterPointsAndLines:
        return PointSample(int(chart.SubsetPointTypes[subset]), chart.ScatterPointSize);
    case ScatterLines:
        return LineSample(int(chart.SubsetLineTypes[subset]));
    default:
        return 0;
    }
}

void AddSubsets(SGraph3D &chart)
{
    const std::vector<COLORREF> colors = ScatterColors(chart);
    for (const int subset : ListedSubsets(chart)) {
        const COLORREF color = colors[size_t(subset)];
        const int sample = SampleOf(chart, subset);
        AddLegendItem(chart, {.Id = subset,
                              .Sample = sample,
                              .Color = color,
                              .HasSymbol = chart.WorkingStyle.ViewingStyle == MonochromeWithSymbols,
                              .Symbol = int(chart.SubsetPointTypes[subset]),
                              .LineColor = sample ? color : chart.WorkingColors.GraphForeColor});
    }
}

void AddHostItems(SGraph3D &chart)
{
    // The remainder drops the mark for that axis: type 1003 gives the sample 3.
    constexpr uint32_t rightAxis = 1000; // of 2-D charts
    // These Ids start at FirstHostItem, by which LegendLabel tells them from bands.
    for (int i = 0; i < chart.ExtraLegendTypes.GetSize(); ++i)
        AddLegendItem(chart, {.Id = FirstHostItem + i,
                              .Sample = int(chart.ExtraLegendTypes[i] % rightAxis),
                              .Color = chart.WorkingStyle.ViewingStyle ? 0 : chart.ExtraLegendColors[i],
                              .LineColor = chart.WorkingColors.GraphForeColor});
}

} // namespace

std::vector<std::string> BandTexts(const SGraph3D &chart)
{
    const ContourLevels levels = ContourLevelsOf(chart);
    // ContourMaxDecimals is one more than the limit, and 0 means that none is set.
    const int most = chart.ContourMaxDecimals ? chart.ContourMaxDecimals - 1 : MostDecimals;
    constexpr int moreDecimals = 2; // of bands that begin between multiples of the step
    const int plain = DecimalsOf(levels.Step);
    // If the step needs 1 decimal and the first level 4, this gives 3; with ContourMaxDecimals at
    // 2 the limit of 1 then wins. The inner std::max keeps the upper bound of std::clamp from
    // falling below 0.
    const int decimals = std::clamp(DecimalsOf(levels.First), plain, plain + moreDecimals);
    return TextsOfBands(chart, levels, DecimalFormat(std::clamp(decimals, 0, std::max(most, 0))));
}

void SGraph3D::BuildLegendItems()
{
    LegendItems.clear();
    if (ListsBands(*this))
        AddBands(*this);
    else if (PolyMode == Scatter)
        AddSubsets(*this);
    if (WorkingStyle.ShowAnnotations)
        AddHostItems(*this);
    // 60 entries still show; with 61, host entries included, the legend stays empty.
    constexpr size_t mostUseful = 60;
    if (LegendItems.size() > mostUseful)
        LegendItems.clear();
}

std::string SGraph3D::LegendLabel(const LegendItem &item) const
{
    return item.Id < FirstHostItem && ListsBands(*this) ? ContourBandLabels.GetAt(item.Id)
                                                        : RBaseEnt::LegendLabel(item);
}

void LayOutLegend3D(SGraph3D &chart)
{
    const std::optional<ColourScale> scale = ScaleOfBands(chart);
    LayOutSceneLegend(chart, scale ? &*scale : nullptr);
}

void DrawLegend3D(SGraph3D &chart)
{
    const std::optional<ColourScale> scale = ScaleOfBands(chart);
    DrawSceneLegend(chart, scale ? &*scale : nullptr);
}
