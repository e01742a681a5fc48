/*
 * Sums up the points of a line that share one column of pixels by their last point and their range
 * in Y. The constructor decides once for the whole subset whether it is dense enough. Behind then
 * probes for the end of the column, steps back to a usable last point, and takes the lowest and
 * highest Y straight from the data row, so that just these two are turned into places for the
 * range.
 */
#include "graph2d/plot/Crowds.h"

#include "graph2d/core/RowRange.h"

#include <numeric>

namespace {

constexpr int Fewest = 16; // points in a column that are worth it

// Without branches, for many values at once.
template <class Value> bool AllCount(std::span<const Value> values, Value missing)
{
    bool count = true;
    for (const Value value : values)
        count &= value != missing && std::abs(value) < LargestValue;
    return count;
}

// All steps up and down.
template <class Value> double LengthOf(std::span<const Value> values)
{
    constexpr size_t lanes = 16;
    Value sums[lanes] = {};
    // Up to 15 steps at the end are left out, as the length is an estimate: of 40 values, 32 of
    // the 39 steps count.
    for (size_t i = 1; i + lanes <= values.size(); i += lanes) {
        for (size_t lane = 0; lane < lanes; ++lane)
            sums[lane] += std::abs(values[i + lane] - values[i + lane - 1]);
    }
    return std::accumulate(sums, sums + lanes, 0.0);
}

} // namespace

Crowds::Crowds(const BaseGrph &target, const PlottedSubset &subset, const SubsetPoints &subsetPoints)
    : chart(target), points(subsetPoints), yValues(target.YColumn()), count(points.Count()),
      mayBreak(target.BreakLineAtNulls || target.MaxXGap < NoGap),
      isDashed(Pen{int(target.SubsetLineTypes[subset.Subset])}.IsDashed())
{
    const int columns = std::max(target.GraphRect.right - target.GraphRect.left, 1);
    // Whole division: on 1000 columns 15999 points give 15 and are too few, 16000 are enough.
    exist = count / columns >= Fewest && chart.PointSkipDistance < 10 && points.LieInRow();
}

std::optional<POINT> Crowds::PlaceAt(int index) const
{
    PlottedPoint point;
    if (!points.Read(index, point) || points.IsMissing(point))
        return std::nullopt;
    return points.PlaceOf(point);
}

// The first point behind `first` that does not lie there any more.
int Crowds::EndOfColumn(int x, int first) const
{
    const auto isInside = [&](int index) {
        PlottedPoint point;
        points.Read(index, point);
        // Only x is compared, so a missing Y must not disturb the place.
        point.YValue = 0;
        return points.PlaceOf(point).x == x;
    };
    // Strides double while they stay in the column, then halve to find its edge. With 60 the last
    // index inside and a start at 0, 16 and 48 fit, 112 does not; then 56 and 60 fit, and 61 is
    // returned.
    int inside = first, step = Fewest;
    for (; inside + step < count && isInside(inside + step); step *= 2)
        inside += step;
    for (; step > 0; step /= 2) {
        if (inside + step < count && isInside(inside + step))
            inside += step;
    }
    return inside + 1;
}

// Whether a line shows its very last pixel depends on the way there. Where it may end, this is the last point
// before that place.
int Crowds::LastBefore(int end, int first) const
{
    int last = end - 1;
    std::optional<POINT> place = PlaceAt(last);
    while (!place && last > first)
        place = PlaceAt(--last);
    if (end == count || mayBreak) {
        // Heights 5, 9, 7, 7 end at the 9.
        for (const std::optional<POINT> at = place; last > first && (!place || place->y == at->y);)
            place = PlaceAt(--last);
    }
    return last;
}

std::optional<Crowds::Crowd> Crowds::Behind(const PlottedPoint &first, int index) const
{
    if (!exist)
        return std::nullopt;
    const int end = EndOfColumn(first.X, index), last = LastBefore(end, index);
    if (last - index < Fewest)
        return std::nullopt;

    PlottedPoint lastPoint;
    points.Read(last, lastPoint);
    const double from = first.XValue, to = lastPoint.XValue;
    const double missing = chart.PointIndexX ? 0 : chart.ScaledNullValue; // no point has the number 0
    // When the whole stretch is within MaxXGap, no gap inside it can be wider.
    if (to - from > chart.MaxXGap || (from <= missing && missing <= to))
        return std::nullopt;

    bool whole = true;
    double length = 0; // in ranges
    PlottedPoint lowest = first, highest = first;
    yValues.VisitRow(size_t(first.Cell), size_t(end - index), [&]<class Value>(std::span<const Value> row) {
        // Checked up to the end of the column, before the row is cut at the last point.
        whole = !(chart.BreakLineAtNulls || isDashed) || AllCount(row, Value(chart.NullValue));
        row = row.first(size_t(last - index) + 1);
        Range range = NoValues;
        IncludeAll(range, row, chart.NullValue);
        lowest.YValue = range.Min;
        highest.YValue = range.Max;
        if (isDashed && range.Max > range.Min)
            length = LengthOf(row) / (range.Max - range.Min);
    });
    if (!whole)
        return std::nullopt;
    const int top = points.PlaceOf(highest).y, bottom = points.PlaceOf(lowest).y;
    // Steps adding up to 3 ranges, over 50 pixels, make 150.
    return Crowd{last, top, bottom, int64_t(length * (bottom - top))};
}
