/*
 * Lays out and draws the legend of a single scene, either entries or a colour scale. Layout resets
 * earlier results, sizes the legend within GraphRect and then cuts its room from that rectangle;
 * drawing works back from the reduced rectangle to the same place. Layout therefore has to run
 * before drawing, with the same location, style and kind of legend. Both narrow the chart's legend
 * style for their duration. Where entries would become illegible, the list is cut until the rest
 * can be read.
 */
#include "chart/legend/SceneLegend.h"

#include "chart/Rounding.h"
#include "chart/legend/ColourScale.h"
#include "chart/legend/LegendCodes.h"
#include "chart/legend/LegendSizing.h"
#include "chart/text/TextHeight.h"

#include <algorithm>

namespace {

// The styles for bands of several axes put labels beside their samples, too.
class SupportedStyle {
public:
    // Styles 2 to 5 become LabelBesideSample while this object lives. The destructor puts the
    // host's value back on every way out, early returns included.
    explicit SupportedStyle(RBaseEnt &target) : chart(target), wanted(target.LegendStyle)
    {
        chart.LegendStyle = std::clamp<int>(wanted, LabelUnderSample, LabelBesideSample);
    }
    ~SupportedStyle() { chart.LegendStyle = wanted; }
    SupportedStyle(const SupportedStyle &) = delete;
    SupportedStyle &operator=(const SupportedStyle &) = delete;

private:
    RBaseEnt &chart;
    const int wanted;
};

bool IsBesideScene(const RBaseEnt &chart)
{
    return chart.LegendLocation == LegendAtLeft || chart.LegendLocation == LegendAtRight;
}
// Sizing and drawing both ask this and must agree: flowing rows are one text height apart, even
// rows two.
bool Flows(const RBaseEnt &chart)
{
    return chart.LegendStyle == LabelBesideSample && !IsBesideScene(chart);
}

std::string LongestLabel(const RBaseEnt &chart)
{
    // Needs at least one item, since the result is dereferenced; SizeEntries returns before this
    // when the list is empty.
    const auto longest = std::max_element(
        chart.LegendItems.begin(), chart.LegendItems.end(),
        [](const LegendItem &a, const LegendItem &b) { return a.LabelWidth < b.LabelWidth; });
    return chart.LegendLabel(*longest);
}

// Rows that are filled one item behind the other.
void MakeFlowingRows(RBaseEnt &chart, int entries, Extent room)
{
    constexpr float smaller = 0.9f;
    for (;; ShrinkLegend(chart, smaller)) {
        const auto [height, width] = chart.LegendTextSize;
        std::vector<int> &counts = chart.LegendRowCounts[0];
        // The constructor empties the counts, so those made with larger text do not remain.
        FlowingRows rows(counts, room.Width, width);
        for (int i = 0; i < entries; ++i)
            rows.Add(chart.LegendItems[size_t(i)]);
        chart.LegendBandHeight[0] = height * int(counts.size());
        // Below a height of 2 the search stops with rows that may not fit; SizeEntries then judges
        // the text too small to read.
        if (height < 2 ||
            (chart.WidestLegendItem <= room.Width && chart.LegendBandHeight[0] <= room.Height / 2))
            return;
    }
}

void MakeLines(RBaseEnt &chart, int entries, Extent room, int leastText)
{
    if (Flows(chart))
        MakeFlowingRows(chart, entries, room);
    else if (IsBesideScene(chart))
        MakeLegendColumns(chart, entries, LongestLabel(chart), room.Height);
    else
        MakeLegendRows(chart, entries, LongestLabel(chart), room.Width, leastText);
}

// Of very many entries the first ones are listed, as many as one can read.
void SizeEntries(RBaseEnt &chart, Extent room, int leastText)
{
    ListLegendItems(chart);
    int entries = int(chart.LegendItems.size());
    if (entries == 0)
        return;
    // Text that the chart wants smaller than LegibleEntry counts as legible at its own size;
    // otherwise entries would be dropped for a size that was asked for.
    const int legible = std::min(LegibleEntry, chart.LegendTextSize.Height);
    for (MakeLines(chart, entries, room, leastText); chart.LegendTextSize.Height < legible && entries > 1;) {
        constexpr float fewer = 0.85f;
        // Each round keeps about 85 percent, as in 100, 85, 72, and starts again at the smallest
        // legible size. Any further shrinking then means that there are still too many.
        entries = Scaled(entries, fewer);
        ResetLegendLayout(chart);
        chart.LegendTextSize = TextOfHeight(legible);
        ListLegendItems(chart);
        MakeLines(chart, entries, room, leastText);
    }
    // Not even the last attempt was legible, so the counts are emptied: no room is taken and
    // nothing is drawn.
    if (chart.LegendTextSize.Height < legible)
        ResetLegendLayout(chart);
}

// Between the legend and the scene.
int GapOf(const RBaseEnt &chart)
{
    return std::max(chart.TextSize.Height / 3, 1);
}

void TakeRoom(RBaseEnt &chart)
{
    RECT &graph = chart.GraphRect;
    // The gap is added only to a legend that has a size, so one without places leaves the graph as
    // it was.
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
    // Other location values are treated as below, as PlaceOf does when drawing.
    default:
        graph.bottom -= height;
    }
}

// y of the side towards the scene.
int EdgeOf(const RBaseEnt &chart)
{
    const RECT &graph = chart.GraphRect;
    // TakeRoom has already moved the edge of the graph, so this steps back into the room it freed.
    // Below, the legend also keeps clear of the shadow depth.
    return chart.LegendLocation == LegendAbove ? graph.top - GapOf(chart)
                                               : graph.bottom + chart.ShadowDepth.Height + GapOf(chart) / 2;
}

void DrawScale(RBaseEnt &chart, const ColourScale &scale)
{
    // A scale does not pass through BeginLegend, so label spots of earlier entries have to be
    // removed here.
    chart.HotSpotLists[SubsetLabelSpots].RemoveAll();
    DeviceContext *const dc = chart.LayerContext(chart.LegendLayer);
    if (!dc || (chart.LegendRowCounts[0].empty() && chart.LegendColumnCounts.empty()))
        return;
    const RECT &graph = chart.GraphRect;
    constexpr int roomForValues =
        20; // a part of the width; the first and the last one reach beyond the boxes
    // Boxes in a row 800 wide stay 40 away from both ends.
    if (!IsBesideScene(chart))
        return DrawColourRow(chart, *dc, scale, EdgeOf(chart), (graph.right - graph.left) / roomForValues);
    // One text height stays free at either end for the outermost values: a graph 400 high with
    // text of 20 gets a column of 360.
    const int height = chart.LegendTextSize.Height;
    DrawColourColumn(chart, *dc, scale, graph.bottom - height,
                     std::max<int>(graph.bottom - graph.top - 2 * height, 0));
}

} // namespace

void LayOutSceneLegend(RBaseEnt &chart, const ColourScale *scale, LegendText text)
{
    const SupportedStyle style(chart);
    ResetLegendLayout(chart);
    if (chart.LegendTextSize.Height > text.Highest)
        chart.LegendTextSize = TextOfHeight(text.Highest);
    const Extent room = {chart.GraphRect.right - chart.GraphRect.left,
                         chart.GraphRect.bottom - chart.GraphRect.top};
    // Comes after the reset, so a hidden legend also loses the counts of an earlier layout and is
    // not drawn.
    if (!chart.ShowLegend || std::min(room.Width, room.Height) < 1)
        return;
    if (scale)
        SizeColourScale(chart, *scale);
    else
        SizeEntries(chart, room, text.Least);
    TakeRoom(chart);
}

void DrawSceneLegend(RBaseEnt &chart, const ColourScale *scale)
{
    const SupportedStyle style(chart);
    // Rows are placed from their lower end. Above the scene that is the edge itself; below it, the
    // edge plus the height of all rows.
    const int bottom = EdgeOf(chart) + (chart.LegendLocation == LegendAbove ? 0 : chart.LegendBandHeight[0]);
    if (scale)
        DrawScale(chart, *scale);
    else if (Flows(chart))
        chart.DrawLegend(bottom);
    else
        chart.PositionLegend(bottom);
}
