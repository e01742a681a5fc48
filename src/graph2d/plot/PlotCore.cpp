// What all plotting methods share: which subsets a call draws, against which scales and in which colours, the
// sizes of symbols, and the hot spots and texts of points.
#include "graph2d/plot/PlotCore.h"

#include "chart/draw/DataPoints.h"
#include "graph2d/core/ValueScales.h"

#include <functional>
#include <ranges>

namespace {

constexpr COLORREF Black = 0, White = 0xFFFFFF;

// Number of the axis behind a band, for arrays that have one entry per axis. A number past the end
// takes the last entry: with 4 entries, 7 becomes 3.
size_t AxisAt(const BaseGrph &chart, int position)
{
    return std::min(size_t(chart.VisibleAxes[position]), chart.LeftAxis.size() - 1);
}

} // namespace

// Picks the columns and the cell layout once, so that the walk over points needs no decision per
// value. A histogram takes its counts for Y, and NaN as the missing value, which equals nothing
// and so hides no bin.
SubsetPoints::SubsetPoints(const BaseGrph &target, const PlotCall &call, const PlottedSubset &subset)
    : Map(target, call.Position, subset.Axes), chart(target), points(call.Points),
      histogram(target.HistogramMode != 0), numbered(target.PointIndexX || histogram), partial(call.Partial),
      smith(target.ObjectType == QCPGRAPH && IsSmith(target.PolarMode)),
      windowed(target.DailyWindowMode && target.ObjectType == QCSGRAPH && !subset.Axes.TopX),
      missingX(target.ScaledNullValue),
      missingY(histogram ? std::numeric_limits<double>::quiet_NaN() : target.NullValue), // a count never is
      xValues(target.XColumn()),
      yValues(histogram ? DataColumn(target.HistogramCounts, missingY) : target.YColumn())
{
    if (call.Method == PlotMethod::Area)
        Map.IgnoreFrame();
    // Counts are stored by the subset's place in the band, not by its number: with 20 bins, the
    // subset at place 2 starts at cell 40. The product is taken in 64 bits, as it may exceed an
    // int.
    const CellBlock cells = {target.SubsetCount, target.PointCount, target.SubsetMajorCells != 0};
    firstCell =
        histogram ? int64_t(subset.Place) * target.HistogramBins : int64_t(cells.Index(subset.Subset, 0));
    cellStep = histogram || cells.SubsetMajor ? 1 : cells.Subsets;
}

// The answer is kept after the first call, because finding it may take a pass over all points.
bool SubsetPoints::LieInRow() const
{
    if (!inRow)
        inRow = FindRow();
    return *inRow;
}

// True when X never falls from one point to the next, which a binary search over places relies on.
// Layouts in which X is not a plain row of neighbouring cells are turned down at once.
bool SubsetPoints::FindRow() const
{
    if (histogram || chart.HorizontalBarMode || chart.ObjectType == QCPGRAPH || partial || windowed ||
        cellStep != 1 || points.IsEmpty())
        return false;
    // Without branches, for many points at once.
    const uint32_t *const numbers = points.Data();
    // Point numbers must follow each other without a gap, because the values are read below as one
    // block: 4, 5, 6 has no jump, 4, 6, 7 has one. Where X is the number itself, that is already
    // enough.
    unsigned jumps = 0, descents = 0;
    for (int i = 1; i < points.GetSize(); ++i)
        jumps += numbers[i] != numbers[i - 1] + 1;
    if (jumps > 0 || numbered)
        return jumps == 0;
    // Equal neighbours are allowed. The callback has to run before descents is tested, so the
    // order of the two operands matters.
    return xValues.VisitRow(size_t(firstCell) + numbers[0], size_t(points.GetSize()), [&](const auto row) {
        for (size_t i = 1; i < row.size(); ++i)
            descents += !(row[i - 1] <= row[i]); // to what is no number, too
    }) && descents == 0;
}

// Finds the stretch of points worth walking when a long line runs out of the image. The cheap
// tests come first and LieInRow last; if one fails, all points are returned.
SubsetPoints::Part SubsetPoints::InReach() const
{
    constexpr int few = 4096;
    const int count = Count();
    // Places are clamped, so a point farther out sits exactly on the limit. That is why the
    // comparisons include equality.
    const auto isBeyond = [this](int index, bool right) {
        const PlottedPoint point = ValuesOf(int(points[index]));
        const int x = PlaceOf(point).x;
        return right ? x >= int(chart.PlotClampMaxX) : x <= int(chart.PlotClampMinX);
    };
    // Farther out than any symbol reaches.
    const bool areFar = chart.PlotClipMargin > chart.LogicalExtent.Width;
    if (numbered || count < few || !areFar || !(isBeyond(0, false) || isBeyond(count - 1, true)) ||
        !LieInRow())
        return {0, count};

    // Binary search for the first index where the condition holds, or count if there is none. The
    // condition may change only once along the points, from false to true, which the order of X
    // ensures.
    const auto firstWhere = [count](const auto &holds) {
        const auto indexes = std::views::iota(0, count);
        return int(std::ranges::partition_point(indexes, std::not_fn(holds)) - indexes.begin());
    };
    // One point beyond each side is kept, so that the pieces of line crossing the edges are still
    // drawn. If 0 to 2999 lie beyond the left and 7000 onwards beyond the right, first is 2999,
    // last is 7000, and the part returned is 2999 to 7001, end excluded.
    int first = std::max(firstWhere([&](int i) { return !isBeyond(i, false); }) - 1, 0);
    int last = std::min(firstWhere([&](int i) { return isBeyond(i, true); }), count - 1);
    // A missing neighbour cannot carry the line across the edge, so the range grows until it meets
    // a point with a value or the end of the list.
    while (first > 0 && IsMissing(ValuesOf(int(points[first]))))
        --first;
    while (last < count - 1 && IsMissing(ValuesOf(int(points[last]))))
        ++last;
    return {first, last + 1};
}

// Missing points leave no trace in the result, so whoever draws it joins the line across them.
// After an abort request it holds the places found so far.
template <class At> std::vector<At> SubsetPoints::AllPlaces() const
{
    const int count = Count(), skipDistance = chart.PointSkipDistance / 10;
    std::vector<At> places;
    places.reserve(size_t(count));
    POINT last = NoPlace;
    for (int i = 0; i < count && !chart.DrawingAbortRequest; ++i) {
        PlottedPoint point;
        if (!Read(i, point) || IsMissing(point))
            continue;
        const At place = PlaceOf<At>(point);
        const POINT unit = {int(place.x), int(place.y)};
        // The distance is measured from the last place kept, not from the last one read; many tiny
        // steps therefore add up and are not all dropped.
        if (AreNear(unit, last, skipDistance))
            continue;
        last = unit;
        places.push_back(place);
    }
    return places;
}
// The body is in this source file, so the two kinds of place that others use have to be
// instantiated here.
template std::vector<POINT> SubsetPoints::AllPlaces() const;
template std::vector<RealPoint> SubsetPoints::AllPlaces() const;

// The first matching row wins. A comparison pass passes over rows that are not meant for it, and a
// null result means that the method draws nothing, so callers must test it.
PlotFunction FindPlotFunction(const BaseGrph &chart, PlotMethod method, bool comparison)
{
    for (const PlotTableRow &row : chart.PlotTable()) {
        if (row.Method == method && (!comparison || row.ForComparison))
            return row.Draw;
    }
    return nullptr;
}

// A subset's own method comes before that of the axis, and the comparison flag then has no effect.
// Only without own methods does the axis decide.
PlotMethod BaseGrph::MethodOfSubset(int position, int subset, bool comparison) const
{
    if (!SubsetMethods.IsEmpty()) {
        const PlotMethod own = ReadSubsetMethod(SubsetMethods[subset]).Method;
        return ObjectType == QCGRAPH && NoStacking ? WithoutStacking(own) : own;
    }
    const size_t axis = AxisAt(*this, position);
    return PlotMethod((comparison ? WorkingPlotSet.ComparisonMethod : WorkingPlotSet.AxisMethod)[axis]);
}

// Two indexes are in use: lists of subsets go by axis number, drawn scales by position of the
// band. The result refers to the chart's scales and copies none, so it must not outlive them.
SubsetAxes BaseGrph::AxesOfSubset(int position, int subset) const
{
    const size_t axis = AxisAt(*this, position);
    const SubsetMethod own = ReadSubsetMethod(SubsetMethods[subset]);
    const bool top = own.TopX || LastSubsets.Contains(uint32_t(subset));
    const bool right = own.Right || RightAxisSubsetLists[axis].Contains(uint32_t(subset));
    const DrawnScale &x = top ? TopXDrawn : XDrawn;
    // The radii of a PGraph have two lengths each: across, and down in the place of an X scale.
    const DrawnScale &down = ObjectType == QCPGRAPH && right ? TopXDrawn : x;
    return {.X = x,
            .Y = (right ? RightDrawn : LeftDrawn)[size_t(position)],
            .XUnitsPerValue = down.UnitsPerValue,
            .TopX = top,
            .Side = right ? AxisSide::Right : AxisSide::Left};
}

// In colour, a subset keeps its colour wherever it stands; in monochrome its place in the band
// decides.
COLORREF BaseGrph::ColorInBand(int position, int place, MonochromeRule rule)
{
    if (WorkingStyle.ViewingStyle <= InColor)
        return SubsetColors[int(VisibleAxisSubsets[size_t(position)][place])];
    const NCUIntArray &types = rule == MonochromeRule::LineTypes ? SubsetLineTypes : SubsetPointTypes;
    if (rule != MonochromeRule::Shades && types.GetSize() >= SubsetCount)
        return WorkingColors.GraphBackColor == Black ? White : Black;
    // The shades repeat, without that of the background.
    const auto hidden = std::count(SubsetShades.begin(), SubsetShades.end(), WorkingColors.GraphBackColor);
    // At least 1, as it divides below. With 5 shades of which one is the background's, 4 remain:
    // place 6 skips two and takes the third. Starting again at index 0 makes the result
    // independent of earlier calls, though it does change the chart's running index.
    const int shades = std::max(SubsetShades.GetSize() - int(hidden), 1);
    SubsetColorIndex = 0;
    for (int i = place % shades; i > 0; --i)
        NextSubsetColor();
    return NextSubsetColor();
}

// Turns the call's range of places into subsets with scales and colours, in list order. Place
// remains the position in the full list even if others are skipped, so shades do not shift between
// the two passes.
std::vector<PlottedSubset> BaseGrph::SubsetsToPlot(const PlotCall &call, MonochromeRule rule)
{
    const size_t axis = AxisAt(*this, call.Position);
    const NCUIntArray &list = VisibleAxisSubsets[size_t(call.Position)];
    // An empty list of subsets means that the setting holds for all of them.
    const auto takesPart = [](const NCUIntArray &subsets, uint32_t subset) {
        return subsets.IsEmpty() || subsets.Contains(subset);
    };

    const bool all = call.SubsetPosition == PlotCall::AllSubsets;
    const int first = all ? 0 : std::max(call.SubsetPosition, 0);
    // Cut to the list, and never less than one place long: from place 2 with a run of 3 in a list
    // of 4, places 2 and 3 are drawn.
    const int end = all ? list.GetSize() : std::min(first + std::max(call.RunLength, 1), list.GetSize());
    // Subsets with methods of their own are drawn in a single pass. Comparison subsets are never bubbles.
    const bool inTwoPasses =
        SubsetMethods.IsEmpty() && (!WorkingPlotSet.ComparisonAsNormal || call.Method == PlotMethod::Bubble);
    std::vector<PlottedSubset> subsets;
    for (int place = first; place < end; ++place) {
        const uint32_t subset = list[place];
        // With two passes a subset belongs to exactly one: the special ones to the comparison
        // pass, the others to the normal one.
        if (inTwoPasses && SpecialSubsetLists[axis].Contains(subset) != call.Comparison)
            continue;
        subsets.push_back({.Subset = int(subset),
                           .Place = place,
                           .Axes = AxesOfSubset(call.Position, int(subset)),
                           .Color = ColorInBand(call.Position, place, rule),
                           .OwnColors = !PointColors.IsEmpty() &&
                                        !(HistogramMode && SubsetsInUse->GetSize() > 1) &&
                                        takesPart(PointColorSubsets, subset),
                           .OwnSymbols = !PointSymbols.IsEmpty() && takesPart(PointSymbolSubsets, subset)});
    }
    return subsets;
}

// Length of the run that one call draws, at least 1. Callers step by it through the band's list.
int BaseGrph::SubsetsDrawnTogether(int position, int place) const
{
    const NCUIntArray &subsets = VisibleAxisSubsets[size_t(position)];
    const uint32_t first = subsets[place], stored = SubsetMethods[int(first)];
    const int together = TraitsOf(MethodOfSubset(position, int(first), false), ObjectType).Together;
    int count = 1;
    for (; place + count < subsets.GetSize(); ++count) {
        const uint32_t next = subsets[place + count];
        // The stored values are compared whole, so a different axis choice ends a run as well as a
        // different method. Otherwise the subset numbers must follow each other: with groups of 3,
        // the list 4, 5, 6, 7 gives 3, while 4, 6 gives 1.
        const bool belongs = together == MethodTraits::AllAlike
                                 ? SubsetMethods[int(next)] == stored
                                 : count < together && next == first + uint32_t(count);
        if (!belongs)
            break;
    }
    return count;
}

// Leaves the clip as it was while clipping is off or suspended, so callers set any wider limit
// beforehand. Unlike the client rectangle of a partial redraw, the output may begin anywhere.
void BaseGrph::ClipToBand(DeviceContext &dc, int position, const RECT &output) const
{
    if (DataClippingOff || DataClippingSuspended)
        return;
    const RECT &band = AxisRects[size_t(position)];
    const int width = output.right - output.left, height = output.bottom - output.top;
    RECT clip = {output.left + MapExtent(band.left, LogicalExtent.Width, width),
                 output.top + MapExtent(band.top, LogicalExtent.Height, height),
                 output.left + MapExtent(band.right, LogicalExtent.Width, width),
                 output.top + MapExtent(band.bottom, LogicalExtent.Height, height)};
    // The border belongs to the band, except for an inset one at the top left.
    if (GraphBorderStyle == InsetBorder) {
        ++clip.left;
        ++clip.top;
    } else {
        ++clip.right;
        ++clip.bottom;
    }
    dc.SetClipRect(clip);
}

// A single subset needs no symbol unless it comes from the list of randomly chosen ones. That is
// told by the address of the list, not by its contents.
bool BaseGrph::SymbolsTellSubsetsApart() const
{
    return WorkingStyle.ViewingStyle == MonochromeWithSymbols && SubsetsInUse &&
           (SubsetsInUse->GetSize() > 1 || SubsetsInUse == &ChosenPlotSet().RandomSubsetsToGraph);
}

Extent BaseGrph::SubsetSymbolSize(float tinyPoints) const
{
    return ScaleToAspect(DataSymbolSize(*this, PointSize, tinyPoints));
}

int BaseGrph::SubsetSymbolSpacing() const
{
    return SymbolSpacing::DistanceOf(MonoSymbolSpacing, LogicalExtent.Width);
}

// Points above or below the band get no hot spot, even though clamping gives them a place. The
// leading colons reach the free function; without them the member would be found instead.
void BaseGrph::AddDataHotSpot(const PlotCall &call, DataMarks &marks, const PlottedSubset &subset,
                              const PlottedPoint &point)
{
    const RECT &band = AxisRects[size_t(call.Position)];
    if (DataHotSpots && DataHotSpotsAllowed && point.Y >= band.top && point.Y <= band.bottom)
        ::AddDataHotSpot(*this, Around({point.X, point.Y}, marks.MarkerSize), band, marks.LastHotSpot,
                         subset.Subset, point.Point);
}

// Goes along the piece in steps that depend on the text size. The last area is kept in marks,
// owned by the caller, so spacing carries on from one piece of the line to the next.
void BaseGrph::BlockLabelsAlongLine(const PlotCall &call, DataMarks &marks, POINT from, POINT to)
{
    ForPlacesAlongLine(from, to, TextSize, [&](POINT center) {
        if (const auto mark = NextMark(Around(center, marks.MarkerSize), AxisRects[size_t(call.Position)],
                                       marks.LastLabelArea))
            LabelOccupancy.Add(*mark);
    });
}

std::string BaseGrph::DataLabelText(const PlotCall &call, const PlottedSubset &subset,
                                    const PlottedPoint &point) const
{
    const SubsetAxes &axes = subset.Axes;
    // The text made from the values is passed as a function: X first, then the list separator of
    // the locale, then Y as its axis writes it.
    return ::DataLabelText(
        *this, DataLabel(DataLabelsAllowed), DataPointLabels, point.Point, point.Cell, [&] {
            return XValueText(*this, point.XValue, axes.TopX) + Locale.ListSeparator +
                   YValueText(*this, point.YValue, int(AxisAt(*this, call.Position)), axes.Side);
        });
}

Extent BaseGrph::ComputeMarkerSize(float fraction) const
{
    return ScaleToAspect(DataMarkSize(*this, fraction, MarkerScale));
}

// A length of 0 or less still gives a mark of 1 by 1, so that it does not vanish.
Extent BaseGrph::ScaleToAspect(int length) const
{
    const int size = std::max(length, 1);
    return {size, size}; // logical units are square
}

// Sums of absolute values, one per entry of the call's points and in their order, so they are
// indexed by place in that list and not by point number. A histogram gets zeros, one per bin.
std::vector<double> TotalsOfStack(const BaseGrph &chart, const PlotCall &call)
{
    if (chart.HistogramMode) // its bins do not stack
        return std::vector<double>(size_t(chart.HistogramBins));
    const uint32_t axis = chart.VisibleAxes[call.Position];
    std::vector<double> totals(size_t(call.Points.GetSize()));
    // The totals already at hand belong to one axis only. A point beyond their end counts as 0.
    if (int(axis) == chart.StackedAxis && !call.Partial) { // points that are redrawn have new values
        for (size_t i = 0; i < totals.size(); ++i) {
            const size_t point = call.Points[int(i)];
            totals[i] = point < chart.StackedTotals.size() ? chart.StackedTotals[point] : 0;
        }
        return totals;
    }
    // Goes by all subsets of the axis, not just those visible in the band. Comparison subsets and
    // those with unstacked methods add nothing to the height.
    for (uint32_t subset : chart.AxisSubsetLists[axis]) {
        if (chart.SpecialSubsetLists[axis].Contains(subset) ||
            !IsStacked(chart.MethodOfSubset(call.Position, int(subset), false)))
            continue;
        for (size_t i = 0; i < totals.size(); ++i) {
            const double value = chart.YAt(chart.Cell(int(subset), int(call.Points[int(i)])));
            // Negative values count by their size: 3, -2 and a missing value give 5. What is no
            // number fails the second test, so it cannot spoil the sum.
            if (value != chart.NullValue && std::abs(value) < LargestValue)
                totals[i] += std::abs(value);
        }
    }
    return totals;
}
