// Sizes the legend of a 2-D chart and divides its entries into rows above or below the graph, columns beside
// it, or rows for each band. The layout asks again whenever the graph has changed its size.
#include "chart/Rounding.h"
#include "chart/legend/LegendCodes.h"
#include "chart/legend/LegendSizing.h"
#include "graph2d/layout/ContourLegend.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>

namespace {

constexpr int MostEntries = 60;

bool StandsInRows(const BaseGrph &chart)
{
    return chart.LegendLocation < LegendAtLeft;
}

bool IsSwitchedOff(const BaseGrph &chart)
{
    constexpr uint32_t noEntries = uint32_t(-1);
    return !chart.ShowLegend || chart.LegendSubsets.GetAt(0) == noEntries;
}

// Lists the entries of this image and returns how many need room. A page without any keeps the room that the
// other pages need.
int ListEntries(BaseGrph &chart)
{
    ResetLegendLayout(chart);
    if (chart.HasContourLegend() && !IsSwitchedOff(chart))
        chart.ListContourBands();
    else
        chart.UnlistContourBands();
    ListLegendItems(chart);
    const int count = int(chart.LegendItems.size());
    return count == 0 && chart.WorkingStyle.SubsetsPerPage && !IsSwitchedOff(chart) ? 1 : count;
}

// Width that rows may take; without a graph yet, what the strips beside it leave.
int RowWidth(const BaseGrph &chart, int graphWidth)
{
    if (graphWidth != 0)
        return graphWidth;
    const auto room = [](const AxisStrips &strips) { return strips.Title + strips.Labels + strips.Ticks; };
    const int width = chart.LogicalExtent.Width;
    return width - room(chart.LeftStrips) - room(chart.RightStrips) - chart.ShadowDepth.Width -
           Scaled(width, 0.01f);
}

// The longest label. Subsets of other pages count too: turning a page should not move the graph.
std::string LongestLabel(BaseGrph &chart)
{
    const WidestLabel subset = chart.MeasureSubsetLabels(chart.LegendTextSize, LabelledSubsets::Listed);
    std::string label =
        subset.Width ? Readable(chart, chart.SubsetLabels.GetLabel(subset.Index)) : std::string();
    int width = subset.Width;
    for (const LegendItem &item : chart.LegendItems) {
        if (item.LabelWidth > width) {
            width = item.LabelWidth;
            label = chart.LegendLabel(item);
        }
    }
    return label;
}

// Height for columns beside the graph, or beside graph and table.
int ColumnHeight(const BaseGrph &chart, int graphWidth)
{
    const int display = chart.WorkingStyle.GraphTableDisplay;
    const RECT &graph = chart.GraphRect;
    const int titles = chart.BottomStrips.Title + chart.TopStrips.Title;
    if (display == GraphOnly || graphWidth == 0) {
        // Names that turn take their height from the graph; the columns stand beside both.
        const bool besideNames = chart.PointLabelsVertical && !chart.PointLabelsSlanted;
        return graph.bottom - graph.top - titles + (besideNames ? chart.BottomStrips.Labels : 0);
    }
    return display == GraphAndTable ? chart.DataTableRect.bottom - graph.top - titles : 0;
}

// Height that the entries of a band may take.
int RoomInBand(const BaseGrph &chart, int band)
{
    const double height = chart.GraphRect.bottom - chart.GraphRect.top;
    const double share = chart.LegendStyle < LegendsInBands ? 1 : chart.DrawnAxisProportions[band];
    // A column stands beside its band, with a blank line above; rows leave half of it to the data.
    return chart.LegendStyle == LegendsInColumns
               ? TruncToInt(share * height) - 2 * chart.LegendTextSize.Height
               : TruncToInt(share * height / 2);
}

// Lets the entries of each band flow into rows; false when they are too wide or too many for it.
bool FillRows(BaseGrph &chart, int width)
{
    std::vector<FlowingRows> bands;
    for (std::vector<int> &rows : chart.LegendRowCounts)
        bands.emplace_back(rows, width, chart.LegendTextSize.Width);
    std::array<int, 6> entries{};
    if (chart.LegendItems.empty())
        chart.LegendRowCounts[0] = {1};
    for (const LegendItem &item : chart.LegendItems) {
        const int band = chart.LegendStyle < LegendsInBands ? 0 : chart.BandOfAxis(item.Axis);
        if (band < 0)
            continue;
        bands[size_t(band)].Add(item);
        ++entries[size_t(band)];
    }
    bool fits = chart.WidestLegendItem <= width;
    for (size_t band = 0; band < entries.size(); ++band) {
        const int lines =
            chart.LegendStyle == LegendsInColumns ? entries[band] : int(chart.LegendRowCounts[band].size());
        if (entries[band] > 0)
            fits &= lines * chart.LegendTextSize.Height <= RoomInBand(chart, int(band));
    }
    return fits;
}

} // namespace

void BaseGrph::LayoutLegend(int rowWidth)
{
    if (LegendStyle >= LegendsInBands || (LegendStyle == LabelBesideSample && StandsInRows(*this))) {
        LayoutLegendRows(rowWidth);
        return;
    }
    const int count = ListEntries(*this);
    const int width = RowWidth(*this, rowWidth);
    if (!ShowLegend || width < LogicalExtent.Width / 100)
        return;
    if (HasContourLegend() && ContourLegendScale) {
        SizeColourScale(*this, ScaleOfContours(*this));
        return;
    }
    if (count < 1 || count > MostEntries)
        return;
    if (StandsInRows(*this)) {
        MakeLegendRows(*this, count, LongestLabel(*this), width);
        return;
    }
    const int height = ColumnHeight(*this, rowWidth);
    if (height >= std::max(LogicalExtent.Height / 100, 1))
        MakeLegendColumns(*this, count, LongestLabel(*this), height);
    if (HasContourLegend() && LegendWidth) {
        const int gap = 2 * LegendTextSize.Width;
        LegendWidth += gap * int(LegendColumnCounts.size());
        LegendColumnPitch += gap;
    }
}

void BaseGrph::LayoutLegendRows(int rowWidth)
{
    // Columns stand beside the graph and leave it the larger part of the image.
    constexpr float columnShare = 0.4f;
    const int count = ListEntries(*this);
    const int width = LegendStyle == LegendsInColumns ? Scaled(LogicalExtent.Width, columnShare)
                                                      : RowWidth(*this, rowWidth);
    if (count < 1 || count > MostEntries || width < std::max(LogicalExtent.Width / 100, 1))
        return;
    while (!FillRows(*this, width) && LegendTextSize.Height > 1)
        ShrinkLegend(*this, 0.9f);
    for (size_t band = 0; band < LegendRowCounts.size(); ++band)
        LegendBandHeight[band] = LegendTextSize.Height * int(LegendRowCounts[band].size());
}
