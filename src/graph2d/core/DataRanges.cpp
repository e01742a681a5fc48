/*
 * Finds the lowest and highest values that the data cover on both sides of each axis, on the two X
 * scales and on the Z scale, and how far stacked subsets reach. A DataReader gathers its results
 * in Found: ReadData widens the ranges with single values, ChooseStack picks the stack that is
 * handed on as a list of subsets, and IncludeOtherStacks adds the sums of stacks on other axes.
 * The order matters, because IncludeOtherStacks skips the axis found by ChooseStack and may
 * replace a range that ReadData has filled. AddUpStack keeps no state and can be called on its
 * own.
 */
#include "graph2d/core/DataRanges.h"

#include "graph2d/core/ContourScale.h"
#include "graph2d/core/MissingValues.h"
#include "graph2d/core/RowRange.h"
#include "graph2d/core/ZoomWindows.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <span>

namespace {

// One reading of all data.
class DataReader {
public:
    DataReader(const BaseGrph &chart, int axes, bool inZoom)
        : Chart(chart), Roles(RolesOfSubsets(chart)), Axes(axes), InZoom(inZoom)
    {
    }

    DataRanges Run();

private:
    void ReadData();
    bool IncludeRow(Range &range, const DataColumn &values, int subset, double missing) const;
    std::vector<int> ChooseStack();
    void ReadStackStart();
    void IncludeOtherStacks();

    const BaseGrph &Chart;
    const std::vector<SubsetRole> Roles;
    const int Axes;
    const bool InZoom; // values beside the zoom window do not count
    DataRanges Found;
};

DataRanges DataReader::Run()
{
    ReadData();
    // Otherwise Stack stays empty and StackedAxis stays 0, and stacked subsets count with their
    // single values.
    if (Chart.PointIndexX && !Chart.NoStacking) {
        Found.Stack = ChooseStack();
        ReadStackStart();
        IncludeOtherStacks();
    }
    return Found;
}

// The values of a subset usually lie one behind the other.
bool DataReader::IncludeRow(Range &range, const DataColumn &values, int subset, double missing) const
{
    return values.VisitRow(size_t(Chart.Cell(subset, 0)), size_t(Chart.PointCount),
                           [&](auto row) { IncludeAll(range, row, missing); });
}

void DataReader::ReadData()
{
    const MissingValues missing = MissingValuesOf(Chart);
    // Outside a QCGRAPH, Z values get a range of their own for bubbles and contours. Floating bars
    // send theirs to the value axis instead.
    const bool zValuesCount = Chart.ObjectType != QCGRAPH && (Chart.AllowMethod.Bubble || HasContours(Chart));

    const auto inWindow = [&](double x, bool topX) {
        const DrawnScale &window = topX ? Chart.TopXDrawn : Chart.XDrawn;
        // The window of a stored chart has not been shown yet.
        const bool log = ShowsZoom(window) ? window.Log : (topX ? Chart.TopXAxis : Chart.XAxis).Log;
        // The limits of a logarithmic window are exponents: x = 1000 is compared as 3. A missing X
        // passes, and a value exactly on a limit does not.
        const double place = log ? std::log10(x) : x;
        return x == missing.X || (place > window.ZoomMin && place < window.ZoomMax);
    };

    // The classes of a histogram divide the left scale, whichever scale the methods of the subsets name.
    const bool counts =
        Chart.ObjectType == QCGRAPH && Chart.ChosenPlotSet().AxisMethod[0] == int(PlotMethod::Histogram);
    // Sends subsets of axis 0 to the left range even when their role says right, unless the first
    // right-axis list names them.
    const auto isCounted = [&](uint32_t subset) {
        return counts && Roles[subset].Axis == 0 && !Chart.RightAxisSubsetLists[0].Contains(subset);
    };

    const bool floatingBars = HasFloatingBars(Chart);
    // A row can be read in one go if its cells lie together and every point takes part. The row
    // path does not test the zoom window; FollowsZoom asks for UseVisibleLists, which rules this
    // path out.
    const bool inRows = Chart.SubsetMajorCells && Chart.PointList.GetSize() == Chart.PointCount &&
                        !Chart.UseVisibleLists && !floatingBars;
    const DataColumn xValues = Chart.XColumn(), yValues = Chart.YColumn(), zValues = Chart.ZColumn();
    // Both lists must exist, or the full lists are used.
    const bool inView = Chart.UseVisibleLists && Chart.SubsetsInUse && Chart.VisiblePointList;
    for (uint32_t subset : inView ? *Chart.SubsetsInUse : Chart.SubsetList) {
        // Roles is indexed by subset number, so the size test has to come first. A negative axis,
        // or one beyond those asked for, leaves the subset out.
        if (subset >= Roles.size() || Roles[subset].Axis < 0 || Roles[subset].Axis >= Axes)
            continue;
        const SubsetRole &role = Roles[subset];
        AxisData &axis = Found.Axes[size_t(role.Axis)];
        axis.RightSubsets |= role.Right;
        Found.TopXSubsets |= role.TopX;
        Range &y = role.Right && !isCounted(subset) ? axis.Right : axis.Left;
        Range &x = role.TopX ? Found.TopX : Found.BottomX;
        // The chain stops at the first row that cannot be visited, and the loop below then takes
        // over the whole subset. With PointIndexX there are no X values to read, so the X ranges
        // keep NoValues.
        if (inRows && IncludeRow(y, yValues, int(subset), missing.Y) &&
            (Chart.PointIndexX || IncludeRow(x, xValues, int(subset), missing.X)) &&
            (!zValuesCount || IncludeRow(Found.Z, zValues, int(subset), missing.Z)))
            continue;

        for (uint32_t point : inView ? *Chart.VisiblePointList : Chart.PointList) {
            const int cell = Chart.Cell(int(subset), int(point));
            const double yValue = yValues[cell];
            // The window limits Y values alone; X and Z values below count wherever they lie.
            if (yValue != missing.Y && (!InZoom || inWindow(xValues[cell], role.TopX)))
                Include(y, yValue);
            if (!Chart.PointIndexX) {
                const double xValue = xValues[cell];
                if (xValue != missing.X)
                    Include(x, xValue);
            }
            if (zValuesCount || floatingBars) {
                const double zValue = zValues[cell];
                // A floating bar reaches from its Z to its Y value, so both widen the same range.
                if (zValue != missing.Z)
                    Include(floatingBars ? y : Found.Z, zValue);
            }
        }
    }
}

// The subsets that stand on one another; they share one axis, which becomes StackedAxis.
std::vector<int> DataReader::ChooseStack()
{
    const bool ownMethods = !Chart.SubsetMethods.IsEmpty();
    const auto stacks = [&](int subset) {
        return !ownMethods || IsStacked(ReadSubsetMethod(Chart.SubsetMethods[subset]).Method);
    };

    const auto &methods = Chart.ChosenPlotSet().AxisMethod;
    // Looks for the first axis whose method stacks and falls back to axis 0. If subsets have
    // methods of their own, the first stacked one with an axis overrides this and also decides the
    // side.
    const auto stackedMethod = std::find_if(methods.begin(), methods.begin() + Axes,
                                            [](int method) { return NeedsStacking(PlotMethod(method)); });
    Found.StackedAxis = stackedMethod == methods.begin() + Axes ? 0 : int(stackedMethod - methods.begin());
    for (int i = 0; ownMethods && i < int(Roles.size()); ++i) {
        if (stacks(i) && Roles[size_t(i)].Axis >= 0) {
            Found.StackedAxis = Roles[size_t(i)].Axis;
            Found.StackOnRight = Roles[size_t(i)].Right;
            break;
        }
    }

    std::vector<int> stack;
    // Without methods of their own, all subsets of the axis that are not special join, even if no
    // axis method needs stacking. A filled list therefore does not prove that anything is stacked.
    for (int i = 0; i < int(Roles.size()); ++i) {
        if (Roles[size_t(i)].Axis == Found.StackedAxis && !Roles[size_t(i)].Special && stacks(i))
            stack.push_back(i);
    }
    return stack;
}

void DataReader::ReadStackStart()
{
    for (int point = 0; Chart.StackFromZData && point < Chart.PointCount; ++point) {
        if (Chart.ZAt(point) != Chart.MissingZ()) // one Z value for each point
            Include(Found.StackStart, Chart.ZAt(point));
    }
}

// The chart knows the stack of one axis. Those of other axes take part in the range like data.
void DataReader::IncludeOtherStacks()
{
    const auto methodOf = [this](int subset) { return ChosenMethod(Chart, subset, Roles[size_t(subset)]); };
    for (int axis = 0; axis < Axes; ++axis) {
        std::vector<int> stack;
        // The stack of StackedAxis is left out here, since its subsets are handed on in
        // Found.Stack.
        for (int i = 0; axis != Found.StackedAxis && i < int(Roles.size()); ++i) {
            if (Roles[size_t(i)].Axis == axis && !Roles[size_t(i)].Special && IsStacked(methodOf(i)))
                stack.push_back(i);
        }
        if (stack.empty())
            continue;
        AxisData &data = Found.Axes[size_t(axis)];
        // The first subset speaks for the whole stack, both for the side and for percent.
        Range &range = Roles[size_t(stack[0])].Right ? data.Right : data.Left;
        if (IsPercent(methodOf(stack[0]))) {
            // Shares of a whole run from 0 to 100, so the single values that ReadData has put into
            // this range are dropped.
            range = {0, 100};
            continue;
        }
        const Range ends = AddUpStack(Chart, stack);
        Include(range, ends.Min);
        Include(range, ends.Max);
    }
}

} // namespace

DataRanges ReadDataRanges(const BaseGrph &chart, int axes)
{
    return DataReader(chart, axes, false).Run();
}

Range AddUpStack(const BaseGrph &chart, const std::vector<int> &subsets, std::vector<double> *totals)
{
    // A part after the other: sums of a million points would leave the processor's memory.
    constexpr size_t part = 1024;
    // For each place within a part, highest and lowest keep the extremes over all parts. They
    // start at zero, so the result includes zero, and a chart without points or subsets gives {0,
    // 0}.
    double above[part], below[part], highest[part] = {}, lowest[part] = {};
    const size_t points = size_t(chart.PointCount);
    const DataColumn values = chart.YColumn();
    if (totals)
        totals->resize(points);
    for (size_t start = 0; start < points; start += part) {
        const size_t count = std::min(part, points - start);
        std::fill_n(above, count, 0);
        std::fill_n(below, count, 0);
        // Without branches: nothing tells which sign comes next.
        const auto add = [&](size_t i, double value, double missing) {
            // Missing, huge and not-a-number values add nothing, since a comparison with the
            // latter is false. Values 3, -2 and 4 at one point give 7 above and -2 below.
            const double counted = value != missing && std::abs(value) < LargestValue ? value : 0;
            above[i] += std::max(counted, 0.0);
            below[i] += std::min(counted, 0.0);
        };
        for (int subset : subsets) {
            // The missing value is converted to the type of the row, because a NullValue such as
            // 0.1 in double precision would not equal its stored float.
            const auto addRow = [&]<typename Value>(std::span<const Value> row) {
                for (size_t i = 0; i < count; ++i)
                    add(i, row[i], Value(chart.NullValue));
            };
            // False has to mean that addRow has not run, or the loop below would count the values
            // twice.
            if (chart.SubsetMajorCells &&
                values.VisitRow(size_t(chart.Cell(subset, int(start))), count, addRow))
                continue;
            for (size_t i = 0; i < count; ++i)
                add(i, values[chart.Cell(subset, int(start + i))], chart.NullValue);
        }
        // The last part may be shorter; the places behind it keep what earlier parts have left.
        for (size_t i = 0; i < count; ++i) {
            highest[i] = std::max(highest[i], above[i]);
            lowest[i] = std::min(lowest[i], below[i]);
        }
        // Below is negative or zero, so the difference adds up absolute values: 7 and -2 make 9.
        for (size_t i = 0; totals && i < count; ++i)
            (*totals)[start + i] = above[i] - below[i];
    }
    return {*std::min_element(lowest, lowest + part), *std::max_element(highest, highest + part)};
}

bool FollowsZoom(const BaseGrph &chart)
{
    return chart.ObjectType == QCSGRAPH && chart.Zoomed && chart.UseVisibleLists;
}

DataRanges ReadRangesInView(const BaseGrph &chart, int axes)
{
    return DataReader(chart, axes, true).Run();
}
