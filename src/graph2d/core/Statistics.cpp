// Subsets that the chart computes from its data: least, largest and average values with their deviations,
// sums, and Pareto curves.
#include "graph2d/core/Statistics.h"

#include "chart/Diagnostics.h"
#include "graph2d/core/SubsetRoles.h"
#include "platform/kernel/Numbers.h"
#include "platform/kernel/Resources.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

// Rows with deviations are averages too; the table tells them apart by their Deviations.
enum class Statistic { Sum, Min, Max, Average };

struct StatisticRow {
    uint32_t Code; // as hosts put it into AutoStatCodes
    Statistic Kind;
    bool PerPoint;  // one value for each point instead of one for all
    int Deviations; // added to the average
    int Label;      // its text
};

// Codes 1 to 9 give one value for the whole chart, 51 to 60 one for each point, and the sum exists
// only by point. Code 5 is the overall average plus two standard deviations, 59 the average of
// each point minus two. The texts matter beyond display, because IsNamedAfterStatistic recognizes
// computed subsets in loaded charts by them.
constexpr StatisticRow Statistics[] = {
    {1, Statistic::Min, false, 0, 62088},      {2, Statistic::Max, false, 0, 62090},
    {3, Statistic::Average, false, 0, 62092},  {4, Statistic::Average, false, 1, 62094},
    {5, Statistic::Average, false, 2, 62096},  {6, Statistic::Average, false, 3, 62098},
    {7, Statistic::Average, false, -1, 62100}, {8, Statistic::Average, false, -2, 62102},
    {9, Statistic::Average, false, -3, 62104}, {51, Statistic::Sum, true, 0, 62087},
    {52, Statistic::Min, true, 0, 62089},      {53, Statistic::Max, true, 0, 62091},
    {54, Statistic::Average, true, 0, 62093},  {55, Statistic::Average, true, 1, 62095},
    {56, Statistic::Average, true, 2, 62097},  {57, Statistic::Average, true, 3, 62099},
    {58, Statistic::Average, true, -1, 62101}, {59, Statistic::Average, true, -2, 62103},
    {60, Statistic::Average, true, -3, 62105},
};

// Kept out of the table, so FindStatistic finds nothing for them and callers must ask IsPareto as
// well.
enum ParetoCode : uint32_t { ParetoAscending = 90, ParetoDescending = 91 };
constexpr int AccumulatedLabel = 62085;
constexpr int PercentageTitle = 62086;
constexpr int BothFixed = 3; // range mode
// Leaves a little room above 100 percent. Together with the fixed range it also tells
// ForgetAddedSubsets that the right scale is still as the chart has set it.
constexpr double HighestPercentage = 103;

bool IsPareto(uint32_t code)
{
    return code == ParetoAscending || code == ParetoDescending;
}

// Null for unknown codes. The pointer leads into the constant table, so it stays valid, and the
// function serves as a yes-or-no test in RecognizeByCodes.
const StatisticRow *FindStatistic(uint32_t code)
{
    const auto row = std::find_if(std::begin(Statistics), std::end(Statistics),
                                  [code](const StatisticRow &r) { return r.Code == code; });
    return row == std::end(Statistics) ? nullptr : row;
}

// Most hosts mean zeros as data, although a new chart takes them for missing.
bool IsLeftOut(const BaseGrph &chart, double value)
{
    // With a NullValue of -1 every -1 is left out. With 0 a zero is not, and AppendStatistics then
    // treats it halfway: it counts, but is not added.
    return std::isnan(value) || (value == chart.NullValue && value != 0);
}

// Sums over the values that are not missing.
struct Totals {
    int Count = 0; // with zeros
    double Sum = 0;
    double Mean = 0;
    double Squares = 0; // of the distances from the mean
    // The limits start crossed, and Min above Max later means that no value was added.
    double Min = 1e308;
    double Max = -1e308;

    // Keeps mean and squares up to date in one pass, without storing the values. For 2, 4, 6 the
    // mean goes 2, 3, 4 and the squares 0, 2, 8. The second factor must use the mean after its
    // update, the first the one before.
    void CountIn(double value)
    {
        const double distance = value - Mean;
        Mean += distance / ++Count;
        Squares += distance * (value - Mean);
    }

    void Add(double value)
    {
        Sum += value;
        Min = std::min(Min, value);
        Max = std::max(Max, value);
    }

    double Value(const StatisticRow &row, double missing) const
    {
        // Deviations need two values, since they divide by one less than the count.
        if (Count < (row.Deviations ? 2 : 1))
            return missing;
        switch (row.Kind) {
        case Statistic::Sum:
            return Sum;
        case Statistic::Min:
            // Values may have been counted but none added, if all were zeros and zero is the
            // missing value.
            return Min > Max ? missing : Min;
        case Statistic::Max:
            return Min > Max ? missing : Max;
        case Statistic::Average:
            break;
        }
        const double average = Sum / Count;
        if (row.Deviations == 0)
            return average;
        // The deviation of a sample: for 2, 4, 6 it is the root of 8 / 2, which is 2, so two
        // deviations above the average of 4 give 8.
        return average + row.Deviations * std::sqrt(Squares / (Count - 1));
    }
};

// The value goes behind the last cell, so the order of calls decides which subset and point it
// belongs to. The array must end exactly with the cells of the existing subsets, as
// BuildAutoStatSubsets arranges.
void AppendValue(BaseGrph &chart, double value)
{
    if (chart.YDataDouble)
        chart.YDataD.Add(value);
    else
        chart.DataArrays[DataY].Add(float(value));
}

void AppendStatistics(BaseGrph &chart, const std::vector<const StatisticRow *> &rows)
{
    // Subsets with a special role don't enter the statistics.
    const std::vector<SubsetRole> roles = RolesOfSubsets(chart);
    Totals all;
    std::vector<Totals> points(size_t(chart.PointCount));
    for (int subset = 0; subset < chart.SubsetCount; ++subset) {
        if (roles[size_t(subset)].Special)
            continue;
        for (int point = 0; point < chart.PointCount; ++point) {
            const double value = chart.YAt(chart.Cell(subset, point));
            if (IsLeftOut(chart, value))
                continue;
            // One pass feeds the totals of the chart and those of the point.
            for (Totals *totals : {&all, &points[size_t(point)]}) {
                totals->CountIn(value);
                // Matters when NullValue is 0. From 0, 4, 8 the count is 3 and the average 4, but
                // the least value is 4 and not 0.
                if (value != chart.NullValue)
                    totals->Add(value);
            }
        }
    }
    for (const StatisticRow *row : rows) {
        const double overall = all.Value(*row, chart.NullValue);
        // A single overall value is repeated for each point, as every subset needs PointCount
        // cells.
        for (const Totals &point : points)
            AppendValue(chart, row->PerPoint ? point.Value(*row, chart.NullValue) : overall);
        // One name for each row, in the order of the values, so that names and cells keep the same
        // index.
        chart.SubsetLabels.Add(ForHost(chart, LoadString(row->Label)));
    }
}

// Sorts the points of every subset by value. The point labels follow the last subset.
void SortPoints(BaseGrph &chart, bool descending)
{
    const int points = chart.PointCount;
    std::vector<double> values(static_cast<size_t>(points));
    std::vector<int> order(static_cast<size_t>(points));
    const auto comes = [&](int a, int b) {
        const double first = values[size_t(a)], second = values[size_t(b)];
        // Of two missing values neither comes first, which the sort requires of its comparison.
        // NaN can't be ordered by the plain comparison below.
        if (IsLeftOut(chart, first) || IsLeftOut(chart, second)) // they come last
            return !IsLeftOut(chart, first);
        return descending ? first > second : first < second;
    };
    for (int subset = 0; subset < chart.SubsetCount; ++subset) {
        for (int point = 0; point < points; ++point)
            values[size_t(point)] = chart.YAt(chart.Cell(subset, point));
        // Afterwards order[i] is the old index of the point that now stands at i. Descending, the
        // values 5, missing, 9 give the order 2, 0, 1 and so 9, 5, missing. Each subset is sorted
        // by itself. The values were copied out first, so the cells can be overwritten in place.
        std::iota(order.begin(), order.end(), 0);
        std::stable_sort(order.begin(), order.end(), comes);
        for (int point = 0; point < points; ++point) {
            const int cell = chart.Cell(subset, point);
            const double value = values[size_t(order[size_t(point)])];
            if (chart.YDataDouble)
                chart.YDataD.SetAt(cell, value);
            else
                chart.DataArrays[DataY].SetAt(cell, float(value));
        }
    }
    // All labels are read before any is written, because a point may need one whose place has
    // already been taken.
    std::vector<std::string> labels;
    for (int point : order)
        labels.push_back(chart.PointLabels.GetLabel(point));
    // Grows the list if it is too short for the points, but never cuts it.
    chart.PointLabels.SetSize(std::max(points, chart.PointLabels.GetSize()));
    for (int point = 0; point < points; ++point)
        chart.PointLabels.SetAt(point, std::move(labels[size_t(point)]));
}

// CountCurves builds the same names again to find the curves in a loaded chart. A change here
// would leave the curves of charts stored earlier unrecognized.
std::string NameOfCurve(const BaseGrph &chart, int subset)
{
    return ForHost(chart,
                   "* " + Readable(chart, chart.SubsetLabels.GetAt(subset)) + LoadString(AccumulatedLabel));
}

// For every subset a curve of the percentage that its points have reached, by the right scale.
void AppendParetoCurves(BaseGrph &chart)
{
    const int subsets = chart.SubsetCount;
    for (int subset = 0; subset < subsets; ++subset) {
        // A missing value adds nothing, so the curve runs level there.
        const auto valueAt = [&chart, subset](int point) {
            const double value = chart.YAt(chart.Cell(subset, point));
            return IsLeftOut(chart, value) ? 0 : value;
        };
        double total = 0, reached = 0;
        for (int point = 0; point < chart.PointCount; ++point)
            total += valueAt(point);
        for (int point = 0; point < chart.PointCount; ++point) {
            reached += valueAt(point);
            // Points of 5, 3 and 2 give 50, 80 and 100. If the total is zero there is no
            // percentage, and the whole curve is missing.
            AppendValue(chart, total != 0 ? reached / total * 100 : chart.NullValue);
        }
        chart.SubsetLabels.Add(NameOfCurve(chart, subset));
    }
    // The curves belong to the right scale of the first axis. What it had before must have been
    // saved by now, as BuildAutoStatSubsets does.
    AxisScale &scale = chart.RightAxis[0];
    scale.Title = ForHost(chart, LoadString(PercentageTitle));
    scale.RangeMode = BothFixed;
    scale.ManualMin = 0;
    scale.ManualMax = HighestPercentage;
}

bool IsNamedAfterStatistic(const BaseGrph &chart, int subset)
{
    // Compares with the texts as they load now, so a host's subset with the same name matches too.
    // RecognizeAddedSubsets checks the counts for that reason.
    return std::ranges::any_of(Statistics, [&](const StatisticRow &row) {
        return chart.SubsetLabels.GetAt(subset) == ForHost(chart, LoadString(row.Label));
    });
}

// Pareto curves stand at the end, one for each of the subsets that the host has given.
int CountCurves(const BaseGrph &chart)
{
    const std::string firstName = NameOfCurve(chart, 0);
    const int subsets = chart.SubsetCount;
    // There are as many curves as subsets of the host, so they can't begin before the middle. With
    // 2 subsets, 2 statistics and 2 curves the search starts at 3, finds the first curve at 4 and
    // returns 2.
    int first = (subsets + 1) / 2;
    while (first < subsets && chart.SubsetLabels.GetAt(first) != firstName)
        ++first;
    for (int curve = 0; first + curve < subsets; ++curve) {
        // One name that doesn't fit means that these are no curves. If no first name was found,
        // the loop does nothing and the result is 0 as well.
        if (chart.SubsetLabels.GetAt(first + curve) != NameOfCurve(chart, curve))
            return 0;
    }
    return subsets - first;
}

// Points without names have their numbers, which were in order before they were sorted. That of names is
// lost.
NCLabelArray LabelsBeforeSorting(const BaseGrph &chart)
{
    std::vector<std::string> labels, numbers;
    for (int point = 0; point < chart.PointCount; ++point) {
        labels.push_back(chart.PointLabels.GetLabel(point));
        numbers.push_back(FormatInt(point + 1LL));
    }
    // Both lists are sorted as text, so it does no harm that "10" comes before "2". They are equal
    // just when the labels are the numbers 1 to n in whatever order, and then an empty list brings
    // back the natural numbering.
    std::ranges::sort(labels);
    std::ranges::sort(numbers);
    return labels == numbers ? NCLabelArray() : chart.PointLabels;
}

bool HasAny(const AddedSubsets &added)
{
    return added.Comparison.Before != added.Comparison.After || added.Right.Before != added.Right.After;
}

// Settings are loaded without the names of subsets. But a host that gives fewer subsets now and asks for as
// many has had them from the chart.
void RecognizeByCodes(BaseGrph &chart)
{
    // Added still has the subset count of the loaded chart, while the chart has the host's new
    // one. If 5 were loaded and the host gives 3 with two statistic codes, the difference of 2
    // fits, and the two are taken off Comparison.Before.
    AddedSubsets &added = chart.Added;
    const NCUIntArray &codes = chart.AutoStatCodes;
    const auto pareto = std::find_if(codes.begin(), codes.end(), IsPareto);
    // Only codes before the Pareto code count, just as in BuildAutoStatSubsets; unknown ones are
    // skipped there too.
    const int statistics = int(std::count_if(codes.begin(), pareto, FindStatistic));
    const int curves = pareto == codes.end() ? 0 : chart.SubsetCount;
    if (!chart.PointIndexX || added.SubsetCount - chart.SubsetCount != statistics + curves ||
        added.Comparison.After < statistics || added.Right.After < curves)
        return;
    added.Comparison.Before -= statistics;
    added.Right.Before -= curves;
}

} // namespace

// Undoes what computed subsets have changed in counts, labels and right scale, once the host has
// set a different number of subsets. As long as the number is the one recorded, they are still in
// place and nothing happens.
void ForgetAddedSubsets(BaseGrph &chart)
{
    AddedSubsets &added = chart.Added;
    if (added.SubsetCount == 0 || chart.SubsetCount == added.SubsetCount)
        return;
    if (!HasAny(added))
        RecognizeByCodes(chart);
    // With 1 before and 3 after, a count of 3 goes back to 1. A count of 2 must have been set by
    // someone else since and stays.
    const auto takeBack = [](const AddedSubsets::Count &own, int &count) {
        if (!own.IsFromHost && count == own.After)
            count = own.Before;
    };
    takeBack(added.Comparison, chart.ComparisonSubsetCounts[0]);
    takeBack(added.Right, chart.RightAxisSubsetCounts[0]);
    // Sorted labels are recorded only with Pareto curves, so they also tell whether the right
    // scale was changed. Labels, range and title are each put back only if they still are what the
    // chart has made of them.
    if (!added.SortedPointLabels.IsEmpty()) {
        if (chart.PointLabels == added.SortedPointLabels)
            chart.PointLabels = added.PointLabels;
        AxisScale &scale = chart.RightAxis[0];
        const AxisScale &before = added.RightScale;
        if (scale.RangeMode == BothFixed && scale.ManualMax == HighestPercentage) {
            scale.RangeMode = before.RangeMode;
            scale.ManualMin = before.ManualMin;
            scale.ManualMax = before.ManualMax;
        }
        if (scale.Title == ForHost(chart, LoadString(PercentageTitle)))
            scale.Title = before.Title;
    }
    // Without a record a second call does nothing.
    added = {};
}

void RecognizeAddedSubsets(BaseGrph &chart, StatePart part)
{
    const int comparison = chart.ComparisonSubsetCounts[0], right = chart.RightAxisSubsetCounts[0];
    int curves = 0, statistics = 0;
    chart.Added = {};
    // Only a whole chart is searched by names. For settings both numbers stay 0, so Before equals
    // After, which later sends ForgetAddedSubsets to RecognizeByCodes.
    if (part == StatePart::Full) {
        curves = CountCurves(chart);
        // Statistics stand directly before the curves, so they are counted backwards from there
        // until a name doesn't fit.
        while (statistics < chart.SubsetCount - curves &&
               IsNamedAfterStatistic(chart, chart.SubsetCount - curves - 1 - statistics))
            ++statistics;
        // Computed statistics were added to the comparison subsets and curves to those of the
        // right scale. If these counts are too small, the names are the host's own.
        const bool areOwn = statistics <= comparison && curves <= right;
        if (statistics + curves == 0 || !areOwn)
            return;
    }
    chart.Added.SubsetCount = chart.SubsetCount;
    chart.Added.Comparison = {comparison - statistics, comparison};
    chart.Added.Right = {right - curves, right};
    if (curves > 0) {
        chart.Added.SortedPointLabels = chart.PointLabels;
        chart.Added.PointLabels = LabelsBeforeSorting(chart);
    }
}

// Turns the codes into subsets behind those of the host. Data, names and counts have to grow
// together, and Added records enough for ForgetAddedSubsets to take it all back.
void BaseGrph::BuildAutoStatSubsets()
{
    constexpr int mostCodes = 1000; // more of them tell nobody anything
    std::vector<const StatisticRow *> rows;
    uint32_t pareto = 0;
    NCUIntArray codes;
    AutoStatCodes.SetSize(std::min(AutoStatCodes.GetSize(), mostCodes));
    for (uint32_t code : AutoStatCodes) {
        const StatisticRow *row = FindStatistic(code);
        if (!row && !IsPareto(code)) {
            Report(Diagnostic::InvalidAutoStatSubset);
            continue;
        }
        // Keeps all valid codes, also those behind a Pareto code. From 3, 91, 4 only the average
        // and the descending curves are made.
        codes.Add(code);
        // Codes behind a Pareto code do not count.
        if (pareto == 0 && row)
            rows.push_back(row);
        else if (pareto == 0)
            pareto = code;
    }
    // If the function returns below, the valid codes wait for a later call, and the invalid ones
    // are not reported again.
    AutoStatCodes = codes;
    if (codes.IsEmpty() || !PointIndexX)
        return;

    // Names are appended later, so each existing subset needs one now, or the new names would land
    // at the wrong index.
    for (int i = SubsetLabels.GetSize(); i < SubsetCount; ++i)
        SubsetLabels.Add("Subset " + FormatInt(i + 1LL));
    SubsetLabels.SetSize(SubsetCount);
    // New subsets stand behind the cells of the others.
    if (YDataDouble)
        YDataD.SetSize(SubsetCount * PointCount);
    else
        DataArrays[DataY].SetSize(SubsetCount * PointCount);

    const int subsets = SubsetCount, statistics = int(rows.size());
    if (pareto != 0) {
        // A further Pareto run finds labels that are already sorted and a scale already set, so
        // only the first one saves them.
        if (Added.SortedPointLabels.IsEmpty()) {
            Added.PointLabels = PointLabels;
            Added.RightScale = RightAxis[0];
        }
        // Sorting comes before the statistics, so that values by point refer to the points in
        // their new places.
        SortPoints(*this, pareto == ParetoDescending);
        PointLabels.CountOverride = PointCount;
        Added.SortedPointLabels = PointLabels;
    }
    // Statistics first, curves last: CountCurves and RecognizeAddedSubsets rely on this order.
    AppendStatistics(*this, rows);
    if (pareto != 0)
        AppendParetoCurves(*this);

    const int curves = pareto != 0 ? subsets : 0;
    // Whether these are the first added subsets is settled once, before either call, since the
    // first call already changes the answer. A count of 1 with 2 statistics is recorded as 1 and
    // 3; one more in a later run makes it 1 and 4, so Before remains the host's.
    const auto add = [areFirst = !HasAny(Added)](AddedSubsets::Count &own, int &count, int more) {
        own = {areFirst || own.IsFromHost ? count : own.Before, count + more};
        count += more;
    };
    add(Added.Comparison, ComparisonSubsetCounts[0], statistics);
    add(Added.Right, RightAxisSubsetCounts[0], curves);
    // Raised only now, because the loops above take SubsetCount as the number of subsets to
    // compute from.
    SubsetCount += statistics + curves;
    AxisSubsetCounts.SetAt(0, AxisSubsetCounts[0] + uint32_t(statistics + curves));
    // Used codes are removed, or the next call would add the same subsets again.
    AutoStatCodes.RemoveAll();
    Added.SubsetCount = SubsetCount;
}
