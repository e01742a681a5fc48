/*
 * Turns the values of one subset into the slices of a pie. The values are read in the order of the
 * slice list and added up; then small and empty ones are set apart, the rest get colour, label and
 * hatch, and finally the shares become angles. Positions in that list count from 1 and are not
 * point numbers. Results go two ways: the slices are returned, while their looks and the lists of
 * points left out stay in the chart, so each run has to clear those first.
 */
#include "types/pie/Slices.h"

#include "platform/kernel/Resources.h"
#include "types/pie/PieChart.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr int OtherText = 62082;
constexpr double FullCircle = 2 * std::numbers::pi;

void ForgetSlices(PieChart &chart)
{
    chart.SliceColors.RemoveAll();
    chart.SliceLabels.RemoveAll();
    chart.SliceHatches.RemoveAll();
    chart.OtherSlicePositions.RemoveAll();
    chart.ZeroSlicePositions.RemoveAll();
    chart.OtherSliceCount = chart.ZeroSliceCount = 0;
    chart.LastNonZeroSlice = 0;
    chart.PieTotal = 0;
}

// The values in the order of the slice list.
std::vector<double> ReadValues(const PieChart &chart, int subset)
{
    std::vector<double> values;
    for (const uint32_t point : *chart.SliceList)
        values.push_back(SliceValueAt(chart, subset, int(point)));
    return values;
}

// Finds the slices that are small enough for the group, and those without a value. A lone small slice is
// drawn as it is; slices without a value join a group, but make none.
void FindSmallSlices(PieChart &chart, const std::vector<double> &values)
{
    constexpr double degreesPerPercent = 3.60001; // a slice of exactly the limit is small
    const double limit = chart.WorkingPieSet.GroupPercent * degreesPerPercent;
    for (size_t i = 0; i < values.size(); ++i) {
        const uint32_t position = uint32_t(i + 1);
        // The caller has made sure that the total is above zero.
        const double degrees = values[i] / chart.PieTotal * 360;
        if (degrees == 0) {
            chart.ZeroSlicePositions.Add(position);
            continue;
        }
        chart.LastNonZeroSlice = int(position);
        if (degrees <= limit)
            chart.OtherSlicePositions.Add(position);
    }
    if (chart.OtherSlicePositions.GetSize() > 0) {
        for (const uint32_t position : chart.ZeroSlicePositions)
            chart.OtherSlicePositions.Add(position);
        chart.ZeroSlicePositions.RemoveAll();
    }
    // With a limit of 5 percent, the values 60, 34, 4, 2 and 0 put positions 3 and 4 on the list
    // and then 5, so the count is 3 and no zero slices remain. The last slice with a value is 4.
    if (chart.OtherSlicePositions.GetSize() > 1)
        chart.OtherSliceCount = chart.OtherSlicePositions.GetSize();
    chart.ZeroSliceCount = chart.ZeroSlicePositions.GetSize();
}

// Which of the positions, counted from 1, have no slice of their own.
std::vector<bool> LeftOut(const PieChart &chart, size_t count)
{
    std::vector<bool> leftOut(count + 1);
    // The count decides, not the length of the list: a lone small slice can be on the list while
    // the count is 0, and it must still be drawn.
    const NCUIntArray &list = chart.OtherSliceCount ? chart.OtherSlicePositions : chart.ZeroSlicePositions;
    // Positions count from 1, which is why the result has one entry more than there are values;
    // entry 0 is not used.
    for (const uint32_t position : list)
        leftOut[position] = true;
    return leftOut;
}

// A host may give fewer colours than slices: they are used again.
COLORREF NextSliceColor(PieChart &chart)
{
    if (chart.WorkingStyle.ViewingStyle == InColor && chart.SubsetColorIndex >= chart.SubsetColors.GetSize())
        chart.SubsetColorIndex = 0;
    return chart.NextSubsetColor();
}

// The last slice lies beside the first one and must not look the same.
void AddLook(PieChart &chart, int hatchPoint, std::string label, bool closesPie)
{
    COLORREF color = NextSliceColor(chart);
    if (closesPie && !chart.SliceColors.IsEmpty() && color == chart.SliceColors[0])
        color = NextSliceColor(chart);
    // The three lists grow together, once for each slice, so one index fits them and the returned
    // slices.
    chart.SliceColors.Add(color);
    chart.SliceLabels.Add(std::move(label));
    chart.SliceHatches.Add(chart.SubsetHatchStyles.GetAt(hatchPoint));
}

bool IsExploded(const PieChart &chart, int subset, int point)
{
    // Two sources: a list of points in the exploded mode, otherwise a flag of exactly 1 in the Y
    // data, taken from the shown subset or from the first one for all.
    if (chart.WorkingPieSet.SliceMode == ExplodedSlices)
        return chart.ExplodeSliceList.Contains(uint32_t(point));
    const int flagSubset = chart.ExplodeOnDoubleClick == ExplodesShownSubset ? subset : 0;
    return chart.DataArrays[DataY].GetAt(PieCell(chart, flagSubset, point)) == 1.0f;
}

// Slices that nobody could see are drawn a little wider, at the cost of the others.
void ShareCircle(const PieChart &chart, std::vector<PieSlice> &slices)
{
    constexpr double leastSweep = 0.009;
    // From 350 slices on, the least sweep shrinks to half the circle divided by their number.
    // Widened slices therefore take at most half, and something is always left for the others.
    const double least = std::min(leastSweep, FullCircle / 2 / double(slices.size()));
    double widened = 0, wide = 0;
    for (const PieSlice &slice : slices) {
        const double sweep = slice.Share * FullCircle;
        (sweep < least ? widened : wide) += sweep < least ? least : sweep;
    }
    // The wide slices share what the widened ones leave, so the sweeps still add up to the full
    // circle. A share of 0.0005 is widened from 0.0031 to 0.009, and the others shrink by a factor
    // of about 0.9991.
    const double factor = (FullCircle - widened) / wide;
    double angle = chart.PieStartAngle % 360 * std::numbers::pi / 180;
    for (PieSlice &slice : slices) {
        const double sweep = slice.Share * FullCircle;
        slice.Start = angle;
        slice.Sweep = sweep < least ? least : sweep * factor;
        angle += slice.Sweep;
    }
}

} // namespace

int ShownPieSubset(const PieChart &chart)
{
    // The page counts from 1, the result from 0. Without subsets the upper limit is still 1, which
    // keeps the range valid and gives 0.
    return std::clamp(chart.SubsetPage, 1, std::max(chart.SubsetCount, 1)) - 1;
}

int PieCell(const PieChart &chart, int subset, int point)
{
    return int(
        CellBlock{chart.SubsetCount, chart.PointCount, chart.SubsetMajorCells != 0}.Index(subset, point));
}

double SliceValueAt(const PieChart &chart, int subset, int point)
{
    if (point < 0 || point >= chart.PointCount)
        return 0;
    const double value = chart.DataArrays[DataX].GetAt(PieCell(chart, subset, point));
    return std::isnan(value) ? 0 : value;
}

std::vector<PieSlice> GroupPieSlices(PieChart &chart)
{
    ForgetSlices(chart);
    const int subset = ShownPieSubset(chart);
    const std::vector<double> values = ReadValues(chart, subset);
    for (const double value : values)
        chart.PieTotal += value;
    // Written this way round so that a total that is not a number ends here too. The lists in the
    // chart are empty by now.
    if (!(chart.PieTotal > 0))
        return {};
    FindSmallSlices(chart, values);

    std::vector<PieSlice> slices;
    const std::vector<bool> leftOut = LeftOut(chart, values.size());
    const int last = int(values.size());
    const bool hasGroup = chart.OtherSliceCount > 0;
    // What the drawn slices leave over is the share of the group: after 0.6 and 0.34 it is 0.06.
    double rest = 1;
    chart.SubsetColorIndex = 0;
    for (int position = 1; position <= last; ++position) {
        const int point = int((*chart.SliceList)[position - 1]);
        if (!leftOut[size_t(position)]) {
            const double value = values[size_t(position - 1)], share = value / chart.PieTotal;
            AddLook(chart, point, Readable(chart, chart.PointLabels.GetLabel(point)),
                    !hasGroup && position == chart.LastNonZeroSlice);
            slices.push_back({.Point = point,
                              .Value = value,
                              .Share = share,
                              .Exploded = IsExploded(chart, subset, point)});
            // A point left out still uses up its colour, so the others keep theirs when a value
            // drops to zero. Only at the last position is the colour saved when there is a group,
            // because the group takes it.
            rest -= share;
        } else if (chart.WorkingStyle.ViewingStyle == InColor && (position < last || !hasGroup)) {
            NextSliceColor(chart); // a colour belongs to its place in the list
        }
        // The group closes the pie, whether or not the last point has a slice of its own, and
        // takes its hatch from that point.
        if (position == last && hasGroup) {
            AddLook(chart, point, LoadString(OtherText), true);
            slices.push_back({.Point = GroupedPoints, .Value = rest * chart.PieTotal, .Share = rest});
        }
    }
    ShareCircle(chart, slices);
    return slices;
}
