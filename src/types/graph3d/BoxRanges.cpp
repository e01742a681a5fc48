/*
 * Turns the data and the host's settings into span, scale, tick steps and label format of the box
 * axes. FindBoxRanges first puts back any power of ten still missing from the data, then lets
 * RangesOfData read the ends of all coordinates in one pass, and then goes axis by axis through
 * exponent, margin, fixed ends, width and steps. The order matters, as each stage works on the
 * ends left by the one before. Tick steps count in hundredths of an axis unit.
 */
#include "types/graph3d/BoxRanges.h"

#include "chart/Rounding.h"
#include "chart/axes/Ranges.h"
#include "chart/axes/TickSteps.h"
#include "types/graph3d/BoxData.h"

#include <algorithm>
#include <cmath>

namespace {

void MultiplyData(ChartRecord &chart, BoxAxis &axis, DataCoordinate coordinate, double factor)
{
    const auto multiply = [&](auto &values) {
        for (int cell = 0; cell < values.GetSize(); ++cell)
            MultiplyCell(values, cell, factor, axis.NullValue);
    };
    if (axis.UseDoubleData)
        multiply(axis.DoubleData);
    else
        multiply(chart.DataArrays[coordinate]);
}

// Long numbers lose a power of ten: on the axis only, or in the data themselves.
void TakeOutExponent(ChartRecord &chart, BoxAxis &axis, DataCoordinate coordinate, Range &ends)
{
    if (chart.ScaleDataInPlace && axis.RangeMode != 0)
        return; // fixed ends count in the unit of the data
    const std::optional<int> exponent = ExponentOf(ends, true);
    if (!exponent)
        return;
    if (!chart.ScaleDataInPlace) {
        axis.TakeFromNumbers(*exponent);
        return;
    }
    // With an exponent of 3 the factor is 0.001, so 5000 becomes 5. The ends shrink together with
    // the data, because the caller builds the spans from them.
    const double factor = TimesPowerOfTen(1, -*exponent);
    MultiplyData(chart, axis, coordinate, factor);
    ends = {ends.Min * factor, ends.Max * factor};
    axis.TakeFromData(*exponent);
    chart.HostAccesses[coordinate].Read = {};
}

void AddMarginTo(BoxAxis &axis, DataCoordinate coordinate, int percent)
{
    const double width = axis.Span.Max - axis.Span.Min, margin = percent / 100.0 * width;
    AddMargin(axis.Span.Min, axis.Span.Max, axis.RangeMode, margin, coordinate != DataX);
}

// Two to six numbers have room along every edge.
TickSteps FindSteps(const BoxAxis &axis, const TickLimits &limits)
{
    constexpr double fewest = 2, most = 6;
    constexpr int mostRounds = 50, mostSteps = 4000;
    // A width of 10 allows a step of 0.005, which makes 2000 steps, but not 0.002, which makes
    // 5000. An unusable minor step is passed on as 0; an unusable major one leads to the automatic
    // search.
    const auto isUsable = [&](double step) { return step > 0 && axis.Width / step <= mostSteps; };
    if (axis.ManualSpacing && isUsable(axis.ManualMajorStep))
        return GivenSteps(axis.ManualMajorStep, isUsable(axis.ManualMinorStep) ? axis.ManualMinorStep : 0);
    constexpr StepForm form;
    TickSteps steps = FirstSteps(axis.Width);
    for (int round = 0; round < mostRounds; ++round) {
        // Steps are hundredths: a width of 30 with a major step of 500 has 30 * 100 / 500 = 6
        // numbers, which is still kept. The limit on rounds ends a search that would swing between
        // too many and too few.
        const double numbers = axis.Width * 100 / steps.Major;
        if (numbers > most)
            steps = LargerSteps(steps, form);
        else if (numbers < fewest)
            steps = SmallerSteps(steps, form);
        else
            break;
    }
    while (limits.IntegerSteps && steps.Major < 100)
        steps = LargerSteps(steps, form);
    return steps;
}

} // namespace

std::array<Range, 3> RangesOfData(const ChartRecord &chart, const Graph3DRecord &solid)
{
    const BoxData data(chart, solid);
    std::array<Range, 3> ends = {NoValues, NoValues, NoValues};
    const int cells = data.Cells.Subsets * data.Cells.Points;
    for (int cell = 0; cell < cells; ++cell) {
        const double values[] = {data.Value(DataX, cell), data.Value(DataY, cell), data.Value(DataZ, cell)};
        // Y counts even where X is missing. For single points X and Z count only if both X and Y
        // are there; the sum is not a number as soon as one of them is not.
        Include(ends[DataY], values[DataY]);
        // A gap in a surface is a place in its grid.
        if (HasSinglePoints(solid.PolyMode) && std::isnan(values[DataX] + values[DataY]))
            continue;
        Include(ends[DataX], values[DataX]);
        Include(ends[DataZ], values[DataZ]);
    }
    if (solid.PolyMode == Bars) {
        ends[DataX] = {1, double(data.Cells.Points)};
        ends[DataZ] = {1, double(data.Cells.Subsets)};
    }
    return ends;
}

bool FindBoxRanges(ChartRecord &chart, Graph3DRecord &solid)
{
    constexpr Range withoutData = {0, 100};
    constexpr DataCoordinate coordinates[] = {DataX, DataY, DataZ};
    const TickLimits *const limits[] = {&chart.XTickLimits, &chart.LeftTickLimits[0],
                                        &chart.ContourTickLimits};
    const bool bars = solid.PolyMode == Bars;
    for (const DataCoordinate i : coordinates) {
        BoxAxis &axis = solid.Axes[i];
        // The data still lack the exponent taken from them in place, and the host has not given
        // all of them anew. This has to be done for all axes before RangesOfData reads them
        // together.
        if (!chart.ScaleDataInPlace && axis.TakenExponent != 0 && !chart.HostAccesses[i].Given.AreAll)
            MultiplyData(chart, axis, i, TimesPowerOfTen(1, axis.TakenExponent));
        axis.BeginExponent(chart.ScaleDataInPlace != 0);
        OpenFixedEnds(axis.RangeMode, axis.ManualMin, axis.ManualMax);
    }

    std::array<Range, 3> ends = RangesOfData(chart, solid);
    for (const DataCoordinate i : coordinates) {
        BoxAxis &axis = solid.Axes[i];
        ChooseEnds(ends[i], 0, {}, withoutData);
        // Compares with DataSpan as it was before this pass, so it must come before the assignment
        // below.
        if (chart.HostAccesses[i].Given.AreAll && axis.IsGivenBack(axis.DataSpan, ends[i]))
            axis.GiveExponentBack();
        chart.HostAccesses[i].EndRun();
        if (solid.ExponentScaling)
            TakeOutExponent(chart, axis, i, ends[i]);
        axis.Span = axis.DataSpan = ends[i];
        const bool hasPlaces = bars && i != DataY; // one for each bar, without a margin
        if (!hasPlaces)
            AddMarginTo(axis, i, solid.AxisMarginPercent);
        ChooseEnds(axis.Span, axis.RangeMode, {axis.ManualMin, axis.ManualMax}, withoutData);
        if (axis.RangeMode == 0) {
            axis.ManualMin = axis.Span.Min;
            axis.ManualMax = axis.Span.Max;
        }
        axis.DrawnSpan = axis.Span;
        // Bars 1 to 5 span only 4 but need 5 places, hence one more.
        axis.Width = axis.Span.Max - axis.Span.Min + hasPlaces;
        // Written as a negation so that a width that is not a number fails too.
        if (!(axis.Width > 0) || !std::isfinite(axis.Width))
            return false;
        axis.BoxScale = 2 * BoxEnd / axis.Width;
        if (hasPlaces) {
            axis.MajorTickStep = axis.MinorTickStep = 100;
            continue;
        }
        const TickSteps steps = FindSteps(axis, *limits[i]);
        axis.MajorTickStep = steps.Major;
        axis.MinorTickStep = steps.Minor;
        const int power = chart.ScaleDataInPlace ? 0 : -axis.Exponent;
        // A major step of 50000 is 500 units; with an exponent of 3 it is shown as 0.5, and the
        // label format must suit that. Data scaled in place already have the shown size.
        const double shownStep = TimesPowerOfTen(steps.Major / 100, power);
        const Range numbers = {TimesPowerOfTen(axis.Span.Min, power), TimesPowerOfTen(axis.Span.Max, power)};
        axis.LabelFormat = TickFormat(numbers, shownStep, DecimalsOf(shownStep));
    }
    return true;
}
