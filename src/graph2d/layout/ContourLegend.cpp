// The legend of a contour chart: its bands take the place of the subsets, either as legend entries or as a
// colour scale with the values at the borders of its boxes.
#include "graph2d/layout/ContourLegend.h"

#include "chart/legend/LegendCodes.h"
#include "graph2d/core/ContourScale.h"
#include "graph2d/core/SwappedAxes.h"

#include <algorithm>

namespace {

// Hosts may change names and order while the bands are listed.
void KeepNames(BaseGrph &chart)
{
    auto &kept = chart.BehindBands;
    // The first listing keeps all names at once, and an emptied label list empties the kept names
    // too.
    if (kept.Bands.IsEmpty() || chart.SubsetLabels.IsEmpty())
        kept.Names = chart.SubsetLabels;
    for (int i = 0; i < chart.SubsetLabels.GetSize(); ++i) {
        // An entry that still equals its band text holds no name. If the host sets entry 1 of
        // "0-10", "10-20" to "High", only Names[1] changes.
        if (chart.SubsetLabels.GetAt(i) != kept.Bands.GetAt(i))
            kept.Names.SetAtGrow(i, chart.SubsetLabels.GetAt(i));
    }
    if (kept.Bands.IsEmpty() || !(chart.LegendSubsets == kept.BandOrder))
        kept.NameOrder = chart.LegendSubsets;
}

} // namespace

// Gives the name kept behind a band, unless the host has since written its own text over the
// band's.
std::string BaseGrph::SubsetName(int subset) const
{
    const std::string &shown = SubsetLabels.GetAt(subset);
    return Readable(*this, BehindBands.Bands.IsEmpty() || shown != BehindBands.Bands.GetAt(subset)
                               ? SubsetLabels.GetLabel(subset)
                               : BehindBands.Names.GetLabel(subset));
}

void BaseGrph::UnlistContourBands()
{
    if (BehindBands.Bands.IsEmpty())
        return;
    // Must run while Bands still tells host entries from band texts. Clearing BehindBands
    // afterwards lets a second call return at once.
    KeepNames(*this);
    SubsetLabels = BehindBands.Names;
    LegendSubsets = BehindBands.NameOrder;
    BehindBands = {};
}

void BaseGrph::ListContourBands()
{
    ComputeAxisTicks(0, TickAxisType::Contour);
    const ContourLevels levels = LevelsOfContours(*this);
    if (levels.Bands == 0)
        return;
    // Host changes since the last listing would be lost once the lists below are emptied.
    KeepNames(*this);
    SubsetLabels.RemoveAll();
    for (const std::string &band : TextsOfBands(*this, levels, FormatOfLevels(*this, levels)))
        SubsetLabels.Add(ForHost(*this, band));
    // Rows beside the graph begin with the highest values.
    const bool fallsDown = LegendStyle >= LegendsInBands && LegendLocation > LegendBelow;
    // Four bands give 3, 2, 1, 0 when falling and 0, 1, 2, 3 otherwise.
    const uint32_t count = uint32_t(levels.Bands);
    LegendSubsets.RemoveAll();
    for (uint32_t band = 0; band < count; ++band)
        LegendSubsets.Add(fallsDown ? count - 1 - band : band);
    // Copied last, after ForHost, because KeepNames and SubsetName take a later difference for a
    // change by the host.
    BehindBands.Bands = SubsetLabels;
    BehindBands.BandOrder = LegendSubsets;
}

ColourScale ScaleOfContours(const BaseGrph &chart)
{
    std::vector<std::string> bands;
    std::vector<COLORREF> colors;
    for (int i = 0; i < chart.LegendSubsets.GetSize(); ++i) {
        bands.push_back(Readable(chart, chart.SubsetLabels.GetAt(i)));
        colors.push_back(BandColor(chart, int(chart.LegendSubsets[i])));
    }
    return MakeColourScale(chart, bands, std::move(colors));
}

void BaseGrph::DrawContourLegend(DeviceContext &dc)
{
    // Cleared before the early return, so that no spots of a former drawing remain without a
    // legend.
    HotSpotLists[SubsetLabelSpots].RemoveAll();
    const bool inRow = LegendLocation <= LegendBelow;
    if (LegendSubsets.IsEmpty() || (inRow ? LegendRowCounts[0].empty() : LegendColumnCounts.empty()))
        return;
    const int height = LegendTextSize.Height;
    // A column is two text heights shorter than the first axis: length 300 with texts of 12 gives
    // 276.
    if (inRow)
        DrawColourRow(*this, dc, ScaleOfContours(*this), OuterEdge(LegendLocation == LegendAbove));
    else
        DrawColourColumn(*this, dc, ScaleOfContours(*this),
                         GraphRect.bottom - (XAxesSwapped(*this) ? height : 0),
                         std::max(LeftDrawn[0].Length - 2 * height, 0));
}
