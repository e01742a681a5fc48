// The entries of a 2-D chart's legend, with the samples and colours that the data have, and the places where
// legends are drawn: above or below the graph, or in the bands of stacked axes.
#include "chart/Rounding.h"
#include "chart/axes/ContourLevels.h"
#include "chart/legend/LegendCodes.h"
#include "chart/legend/LegendSizing.h"
#include "chart/tables/Cells.h"
#include "graph2d/core/ContourScale.h"
#include "graph2d/core/SubsetRoles.h"

#include <algorithm>
#include <span>

namespace {

// Types from this value on belong to the right scale, and the remainder is the sample: 1005 stands
// for sample 5 on the right, 5 for the same sample on the left.
constexpr int FirstRightItem = 1000; // type of a host's entry for a right scale

// A lone subset needs no entry, unless the host lists it. A chart for contours has many subsets, which are
// lines of its grid.
bool ListsSubsets(const BaseGrph &chart)
{
    if (HasContours(chart))
        return chart.HasContourLegend();
    return chart.SubsetCount > 1 || !chart.LegendSubsets.IsEmpty();
}

// How many of the first subsets make up the high-low figure of a band.
int SubsetsOfFigure(const BaseGrph &chart, int position)
{
    // Each entry is the number of leading subsets that the figure uses up. For type 3 the first
    // three get no entry of their own, and BuildLegendItems starts with the fourth.
    constexpr int subsets[] = {0, 2, 2, 3, 4, 4}; // by AxisHighLowType
    const size_t axis = chart.VisibleAxes[position];
    // A negative type turns into a very large number here, so the size check below also rejects
    // it.
    const size_t type = size_t(chart.AxisHighLowType[axis]);
    // Without methods per subset, SubsetsOfBand returns the drawing order untouched, so the count
    // refers to the first subsets drawn. With such methods the order may differ, and no subset is
    // skipped.
    const bool hasFigure = chart.SubsetMethods.IsEmpty() && chart.MainSubsetCount[size_t(position)] &&
                           chart.WorkingPlotSet.AxisMethod[axis] == int(PlotMethod::HighLow);
    return hasFigure && type < std::size(subsets) ? subsets[type] : 0;
}

// The subsets of a band in the host's order. Those with methods of their own are drawn in another one.
NCUIntArray SubsetsOfBand(const BaseGrph &chart, int position)
{
    const NCUIntArray &drawn = chart.VisibleAxisSubsets[size_t(position)];
    if (chart.SubsetMethods.IsEmpty())
        return drawn;
    // Marks the subsets drawn in this band, then walks the list of subsets in use for the order.
    // With {3, 1} drawn and {0, 1, 3} in use the result is {1, 3}.
    std::vector<bool> isHere;
    for (uint32_t subset : drawn) {
        isHere.resize(std::max<size_t>(isHere.size(), subset + 1));
        isHere[subset] = true;
    }
    NCUIntArray subsets;
    for (uint32_t subset : *chart.SubsetsInUse) {
        // The size must be tested first: a subset in use may have a higher number than any marked
        // here.
        if (subset < isHere.size() && isHere[subset])
            subsets.Add(subset);
    }
    return subsets;
}

bool IsListed(const BaseGrph &chart, int position, uint32_t subset)
{
    if (!chart.LegendSubsets.IsEmpty() && !chart.LegendSubsets.Contains(subset))
        return false;
    // Asks for the method as a normal subset, not as a comparison; one that is not drawn has
    // nothing to explain.
    if (chart.MethodOfSubset(position, int(subset), false) == PlotMethod::NotDrawn)
        return false;
    const size_t axis = chart.VisibleAxes[position];
    const bool right = chart.RightAxisSubsetLists[axis].Contains(subset);
    if (chart.HistogramMode && right)
        return false;
    // What the stack has taken in is no comparison any more.
    const bool stacked =
        chart.StackedPercentSide || (chart.WorkingPlotSet.ComparisonAsNormal && chart.StackedSide);
    // The list of the stacked axis is looked up last, so StackedAxis serves as an index only while
    // stacking is on. A comparison on the right scale keeps its entry even then.
    return !(stacked && !right && chart.SpecialSubsetLists[axis].Contains(subset) &&
             chart.AxisSubsetLists[size_t(chart.StackedAxis)].Contains(subset));
}

// The counts of several subsets are drawn as lines.
LegendSample SampleOf(const BaseGrph &chart, PlotMethod method)
{
    const bool counts =
        method == PlotMethod::Histogram && chart.SubsetMethods.IsEmpty() && chart.SubsetsInUse->GetSize() > 1;
    return counts ? LegendSample::Stroke : TraitsOf(method, chart.ObjectType).Sample;
}

// The colour of the data: monochrome shades follow the order in which a band draws its subsets.
COLORREF ColorOf(BaseGrph &chart, int position, int subset, LegendSample kind)
{
    // For contours the number is that of a colour band, which must not be used as an index into
    // the subset colours.
    if (chart.HasContourLegend())
        return BandColor(chart, subset);
    if (chart.WorkingStyle.ViewingStyle == InColor)
        return chart.SubsetColors[subset];
    const NCUIntArray &subsets = chart.VisibleAxisSubsets[size_t(position)];
    // The shade depends on the place in drawing order, not on the subset number: with {4, 2, 7}
    // drawn, subset 2 gets the shade of place 1. SubsetsOfBand may give another order, so it can't
    // be used here.
    const auto place = std::find(subsets.begin(), subsets.end(), uint32_t(subset));
    if (place == subsets.end())
        return 0;
    const MonochromeRule rule = kind == LegendSample::Stroke   ? MonochromeRule::LineTypes
                                : kind == LegendSample::Symbol ? MonochromeRule::PointTypes
                                                               : MonochromeRule::Shades;
    return chart.ColorInBand(position, int(place - subsets.begin()), rule);
}

// The Id holds the index of the host's entry on top of FirstHostItem; MeasureLegendItem subtracts
// it again to find type and colour. Entries whose scale is not used in this band are left out.
void AddHostItems(BaseGrph &chart, int position)
{
    const int axis = int(chart.VisibleAxes[position]);
    for (int i = 0; i < chart.ExtraLegendTypes.GetSize(); ++i) {
        const bool right = chart.ExtraLegendTypes[i] >= FirstRightItem;
        const DrawnScale &scale = (right ? chart.RightDrawn : chart.LeftDrawn)[size_t(position)];
        if (int(chart.ExtraLegendAxes[i]) == axis && scale.Used)
            AddLegendItem(chart, {.Id = FirstHostItem + i, .Axis = axis});
    }
}

// The host's list also gives the order; entries that it does not know follow.
void SortItems(BaseGrph &chart)
{
    // Everything before next is already in its final place, and each search starts there. With
    // items 0 1 2 3 and the list {2, 0} the result is 2 0 1 3.
    auto next = chart.LegendItems.begin();
    for (uint32_t subset : chart.LegendSubsets) {
        const auto item = std::find_if(next, chart.LegendItems.end(),
                                       [&](const LegendItem &other) { return other.Id == int(subset); });
        if (item == chart.LegendItems.end())
            continue;
        // Rotating moves one item forward and keeps the order of those it passes, which a swap
        // would not.
        std::rotate(next, item, item + 1);
        ++next;
    }
}

// Where legends outside the graph are drawn

// y of the last row above or below everything else around the graph.
int LegendBottom(const BaseGrph &chart)
{
    const bool above = chart.LegendLocation == LegendAbove;
    // Above the graph the rows end at the outer edge. Below it they start there, so their height
    // is added to get to the last one.
    return chart.OuterEdge(above) + (above ? 0 : chart.LegendBandHeight[0]);
}

// Draws the entries of one band after another.
class BandLegends {
public:
    BandLegends(BaseGrph &target, DeviceContext &context) : chart(target), dc(context), guard(context)
    {
        // Legends in the graph stand on its background, others on that of the desk; text and
        // background colours must come from the same pair.
        const bool inside = StandsInGraph(chart.LegendStyle);
        const ColorSet &colors = chart.WorkingColors;
        dc.SetBkColor(inside ? colors.GraphBackColor : colors.DeskBackColor);
        dc.SetBkMode(TRANSPARENT);
        dc.SetTextAlign(TA_CENTER | TA_TOP);
        dc.SelectFont(chart.CreateChartFont(chart.LegendTextSize, chart.WorkingStyle.LabelFont));
        chart.SetTextColor(dc, inside ? colors.GraphForeColor : colors.DeskForeColor);
    }

    void Draw(int band)
    {
        // A page without entries can still have one row reserved in the first band. It passes this
        // test, but ForItems then finds nothing to draw.
        if (chart.LegendRowCounts[size_t(band)].empty())
            return;
        if (chart.LegendStyle == LegendsInColumns)
            DrawColumn(band);
        else
            DrawRows(band);
    }

private:
    // Visits the items in list order, as FillRows did when it counted them. DrawRows relies on
    // this to break the rows at the same entries.
    template <typename Visit> void ForItems(int band, Visit visit)
    {
        for (const LegendItem &item : chart.LegendItems) {
            if (chart.BandOfAxis(item.Axis) == band)
                visit(item);
        }
    }

    // The first position whose axis stands in the band.
    const RECT &PlotOf(int band) const
    {
        // The search ends at the last position, so a band without any visible axis gets the
        // rectangle of that one.
        int position = 0;
        while (position + 1 < chart.VisibleAxes.GetSize() &&
               chart.BandOfAxis(int(chart.VisibleAxes[position])) != band)
            ++position;
        return chart.AxisRects[size_t(position)];
    }

    void DrawRows(int band)
    {
        const std::vector<int> &rows = chart.LegendRowCounts[size_t(band)];
        const int height = chart.LegendTextSize.Height, width = chart.LegendTextSize.Width;
        const bool outside = chart.LegendStyle == LegendsAboveBands;
        const int shift = Scaled(height, 0.12f), indent = outside ? 0 : chart.TextSize.Width / 2;
        // Rows over the plots hang from the top of the plot; the others end at a bottom that the
        // layout has set. The small shift moves outside rows up, away from the band, and others
        // down.
        const int bottom =
            (chart.LegendStyle == LegendsOverPlots ? PlotOf(band).top + height * int(rows.size())
                                                   : chart.GroupLegendBottom[size_t(band)]) +
            (outside ? -shift : shift);
        size_t row = 0;
        int place = 0, x = 0;
        ForItems(band, [&](const LegendItem &item) {
            // The row counts tell how many entries each row takes; once a row is full, the next
            // entry starts again at the left.
            if (row < rows.size() && place == rows[row]) {
                ++row;
                place = x = 0;
            }
            // The last row is always one height past bottom, however many there are. With bottom
            // 100, height 10 and three rows, y is 90, 100 and 110.
            const int y = bottom + height * (int(row) - int(rows.size()) + 2);
            chart.DrawLegendItem(dc, {indent + chart.GraphRect.left + x, y}, item, true, std::nullopt);
            x += item.SampleWidth + item.LabelWidth + 3 * width;
            ++place;
        });
    }

    void DrawColumn(int band)
    {
        constexpr int emptySample = 900;
        const int height = chart.LegendTextSize.Height;
        const double width = chart.TextSize.Width;
        // The left margin counts in hundredths of the text width divided by WidthPerHeight. Tables
        // at the left push the column further, past their shadows.
        int edge = TruncToInt(width / double(WidthPerHeight) * chart.ImageMargins.Left / 100);
        for (const TableAnnotation &table : chart.Tables) {
            if (TableCells(chart, table).IsShown() && table.Location == LeftMiddle)
                edge = std::max<int>(edge, table.Rect.right + table.ShadowDepth.Width);
        }
        int x = edge + chart.AspectTrim + TruncToInt(width * LegendColumnStart);
        if (chart.AxisGroupCounts.IsEmpty()) { // a graph over a wide table has its titles further inside
            const bool swapped = chart.YAxisPositionsSwapped && !chart.HorizontalBarMode;
            // Swapped axes put the right strips at the left of the graph, unless the bars are
            // horizontal.
            const AxisStrips &strips = swapped ? chart.RightStrips : chart.LeftStrips;
            x = std::max(x, chart.GraphRect.left - strips.Ticks - strips.Labels + chart.TextSize.Width);
        }
        int y = PlotOf(band).top + height + Scaled(height, 0.12f) + height;
        ForItems(band, [&](const LegendItem &item) {
            // Moves on before the test, so an entry with the empty sample leaves a blank line in
            // the column.
            y += height;
            if (item.Sample != emptySample)
                chart.DrawLegendItem(dc, {x, y}, item, true, std::nullopt);
        });
    }

    BaseGrph &chart;
    DeviceContext &dc;
    StateGuard guard;
};

} // namespace

bool BaseGrph::HasContourLegend() const
{
    const auto hasBands = [this](PlotMethod method) {
        return method == PlotMethod::ContourColors ||
               (method == PlotMethod::ContourLines && ContourLineLegend);
    };
    // Only the method of the first axis decides; contours on other axes bring no legend of bands.
    const std::span firstAxis(WorkingPlotSet.AxisMethod.data(), 1);
    return ObjectType == QCSGRAPH && AnyMethod(*this, firstAxis, hasBands);
}

void BaseGrph::BuildLegendItems()
{
    LegendItems.clear();
    if (!ShowLegend)
        return;
    const bool contours = HasContourLegend();
    for (int position = 0; position < VisibleAxes.GetSize(); ++position) {
        const int axis = int(VisibleAxes[position]);
        // For contours LegendSubsets holds the bands, which ListEntries has listed before. They
        // belong to the whole chart, so only the first position adds them.
        const NCUIntArray subsets = contours ? LegendSubsets : SubsetsOfBand(*this, position);
        const int count = !ListsSubsets(*this) || (contours && position > 0) ? 0 : subsets.GetSize();
        for (int i = contours ? 0 : SubsetsOfFigure(*this, position);
             i < count && int(LegendItems.size()) < MostLegendItems; ++i) {
            if (contours || IsListed(*this, position, subsets[i]))
                AddLegendItem(*this, {.Id = int(subsets[i]), .Axis = axis});
        }
        if (WorkingStyle.ShowAnnotations)
            AddHostItems(*this, position);
    }
    // Sorting has to wait until all positions have added their items, as the host's order runs
    // across the bands.
    SortItems(*this);
}

int BaseGrph::MeasureLegendItem(LegendItem &item, const std::optional<std::string> &text)
{
    const bool colored = WorkingStyle.ViewingStyle == InColor;
    item.LineColor = WorkingColors.GraphForeColor;
    if (item.Id >= FirstHostItem) {
        const int i = item.Id - FirstHostItem;
        item.Sample = int(ExtraLegendTypes[i] % FirstRightItem);
        item.Color = colored ? ExtraLegendColors[i] : 0;
        return RBaseEnt::MeasureLegendItem(item, text);
    }

    const size_t axis = size_t(item.Axis);
    const auto place = std::find(VisibleAxes.begin(), VisibleAxes.end(), uint32_t(item.Axis));
    // An axis that is not visible falls back to the first position, which keeps the index valid.
    const int position = place == VisibleAxes.end() ? 0 : int(place - VisibleAxes.begin());
    const bool comparison = HasComparisonMethod(*this, SpecialSubsetLists[axis].Contains(uint32_t(item.Id)));
    // The bands of contours have numbers that subsets have, too.
    const PlotMethod method =
        HasContourLegend() ? PlotMethod::ContourColors : MethodOfSubset(position, item.Id, comparison);
    const LegendSample kind = SampleOf(*this, method);

    // Boxes have sample 0; points and lines get a code made from the subset's own type.
    item.Sample = kind == LegendSample::Symbol   ? PointSample(int(SubsetPointTypes[item.Id]), PointSize)
                  : kind == LegendSample::Stroke ? LineSample(int(SubsetLineTypes[item.Id]))
                                                 : 0;
    item.Color = ColorOf(*this, position, item.Id, kind);
    if (!colored && kind == LegendSample::Stroke)
        item.LineColor = item.Color;
    // White data stand out in a dark graph, but their samples beside it need another colour.
    const ColorSet &colors = WorkingColors;
    // Both colours must vanish in the desk before one is replaced. A box then keeps its fill and
    // gets a visible outline, while a stroke has only its line and changes both.
    if (!StandsInGraph(LegendStyle) && item.Color == colors.DeskBackColor && item.LineColor == item.Color) {
        item.LineColor = colors.DeskForeColor;
        if (kind == LegendSample::Stroke)
            item.Color = item.LineColor;
    }
    item.HasSymbol = WorkingStyle.ViewingStyle == MonochromeWithSymbols;
    item.Symbol = int(SubsetPointTypes[item.Id]);
    item.Method = WorkingPlotSet.AxisMethod[axis];
    item.HasHatch =
        kind == LegendSample::Box && !SubsetHatchStyles.IsEmpty() && TraitsOf(method, ObjectType).Hatched;
    item.Hatch = int(SubsetHatchStyles[item.Id]);
    return RBaseEnt::MeasureLegendItem(item, text);
}

int BaseGrph::OuterEdge(bool above) const
{
    const int gap = TextSize.Height / 6;
    if (above) {
        const int axes = XAxisRoom(true);
        // Axes above the graph bring a gap of their own. Without them, a graph top of 200 and a
        // text height of 60 give 190.
        return GraphRect.top - axes - (axes ? GapAboveAxes() : gap);
    }
    if (WorkingStyle.GraphTableDisplay)
        return DataTableRect.bottom + ShadowRoom(ShadowDepth).Height + gap +
               (LongXAxisTitle ? BottomStrips.Title : 0);
    // Axis texts and shadow share the same room below the graph, so the larger one counts, not
    // their sum. Tables in the band beside it may reach lower still.
    int edge = GraphRect.bottom + std::max(XAxisRoom(false), ShadowDepth.Height);
    for (const TableAnnotation &table : Tables) {
        if (TableCells(*this, table).IsShown() && table.Location / 100 == BesideBand / 100)
            edge = std::max<int>(edge, table.Rect.bottom + table.ShadowDepth.Height);
    }
    return edge;
}

void BaseGrph::PositionLegend(int bottomY)
{
    // Only legends above or below the graph compute their own place; for the others the caller's
    // value passes through.
    RBaseEnt::PositionLegend(LegendLocation <= LegendBelow ? LegendBottom(*this) : bottomY);
}

void BaseGrph::DrawLegend(int)
{
    if (LegendStyle < LegendsInBands) {
        const int shift = LegendLocation == LegendBelow ? Scaled(LegendTextSize.Height, 0.13f) : 0;
        if (LegendLocation <= LegendBelow)
            RBaseEnt::DrawLegend(LegendBottom(*this) + shift);
        return;
    }
    // Old hot spots go before the layer is asked for, so none stay behind when there is nothing to
    // draw on.
    HotSpotLists[SubsetLabelSpots].RemoveAll();
    DeviceContext *dc = LayerContext(LegendLayer);
    if (!dc)
        return;
    BandLegends legends(*this, *dc);
    for (int band = 0; band < int(LegendRowCounts.size()); ++band)
        legends.Draw(band);
}
