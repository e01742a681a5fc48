#include "graph2d/core/DataRanges.h"

#include "graph2d/core/ContourScale.h"
#include "graph2d/core/MissingValues.h"
#include "graph2d/core/UsualDistance.h"
#include "graph2d/core/ZoomWindows.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <span>

namespace {

constexpr size_t Lanes = 16;

// Compares many values side by side and without branches, as each comparison waits for the one before. Those
// left over in the end are not included.
template <typename Value> void IncludeBlocks(Range &range, std::span<const Value> values, Value none)
{
    constexpr Value beyond = std::numeric_limits<Value>::infinity();
    constexpr Value limit = std::numeric_limits<Value>::max() < LargestValue ? beyond : Value(LargestValue);
    Value low[Lanes], high[Lanes];
    std::fill_n(low, Lanes, beyond);
    std::fill_n(high, Lanes, -beyond);
    for (size_t block = 0; block + Lanes <= values.size(); block += Lanes) {
        for (size_t lane = 0; lane < Lanes; ++lane) {
            const Value value = values[block + lane];
            const bool counts = value != none && std::abs(value) < limit;
            const Value lowest = counts ? value : beyond, highest = counts ? value : -beyond;
            low[lane] = lowest < low[lane] ? lowest : low[lane];
            high[lane] = highest > high[lane] ? highest : high[lane];
        }
    }
    Include(range, *std::min_element(low, low + Lanes)); // which may be beyond, too
    Include(range, *std::max_element(high, high + Lanes));
}

template <typename Value> void IncludeAll(Range &range, std::span<const Value> values, double missing)
{
    const Value none = Value(missing);
    if (values.size() >= 4 * Lanes) {
        IncludeBlocks(range, values, none);
        values = values.last(values.size() % Lanes);
    }
    Range found = range; // not read back from memory for each value
    for (const Value value : values) {
        if (value != none)
            Include(found, value);
    }
    range = found;
}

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
    StackSums AddUp(const std::vector<int> &subsets) const;
    void AddUpStack();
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
    if (Chart.PointIndexX && !Chart.NoStacking) {
        AddUpStack();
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
    const bool zValuesCount = Chart.ObjectType != QCGRAPH && (Chart.AllowMethod.Bubble || HasContours(Chart));

    const auto inWindow = [&](double x, bool topX) {
        const DrawnScale &window = topX ? Chart.TopXDrawn : Chart.XDrawn;
        // The window of a stored chart has not been shown yet.
        const bool log = ShowsZoom(window) ? window.Log : (topX ? Chart.TopXAxis : Chart.XAxis).Log;
        const double place = log ? std::log10(x) : x;
        return x == missing.X || (place > window.ZoomMin && place < window.ZoomMax);
    };

    // The classes of a histogram divide the left scale, whichever scale the methods of the subsets name.
    const bool counts =
        Chart.ObjectType == QCGRAPH && Chart.ChosenPlotSet().AxisMethod[0] == int(PlotMethod::Histogram);
    const auto isCounted = [&](uint32_t subset) {
        return counts && Roles[subset].Axis == 0 && !Chart.RightAxisSubsetLists[0].Contains(subset);
    };

    const bool floatingBars = HasFloatingBars(Chart);
    const bool inRows = Chart.SubsetMajorCells && Chart.PointList.GetSize() == Chart.PointCount &&
                        !Chart.UseVisibleLists && !floatingBars;
    const DataColumn xValues = Chart.XColumn(), yValues = Chart.YColumn(), zValues = Chart.ZColumn();
    const bool inView = Chart.UseVisibleLists && Chart.SubsetsInUse && Chart.VisiblePointList;
    for (uint32_t subset : inView ? *Chart.SubsetsInUse : Chart.SubsetList) {
        if (subset >= Roles.size() || Roles[subset].Axis < 0 || Roles[subset].Axis >= Axes)
            continue;
        const SubsetRole &role = Roles[subset];
        AxisData &axis = Found.Axes[size_t(role.Axis)];
        axis.RightSubsets |= role.Right;
        Found.TopXSubsets |= role.TopX;
        Range &y = role.Right && !isCounted(subset) ? axis.Right : axis.Left;
        Range &x = role.TopX ? Found.TopX : Found.BottomX;
        if (inRows && IncludeRow(y, yValues, int(subset), missing.Y) &&
            (Chart.PointIndexX || IncludeRow(x, xValues, int(subset), missing.X)) &&
            (!zValuesCount || IncludeRow(Found.Z, zValues, int(subset), missing.Z)))
            continue;

        for (uint32_t point : inView ? *Chart.VisiblePointList : Chart.PointList) {
            const int cell = Chart.Cell(int(subset), int(point));
            const double yValue = yValues[cell];
            if (yValue != missing.Y && (!InZoom || inWindow(xValues[cell], role.TopX)))
                Include(y, yValue);
            if (!Chart.PointIndexX) {
                const double xValue = xValues[cell];
                if (xValue != missing.X)
                    Include(x, xValue);
            }
            if (zValuesCount || floatingBars) {
                const double zValue = zValues[cell];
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
    for (int i = 0; i < int(Roles.size()); ++i) {
        if (Roles[size_t(i)].Axis == Found.StackedAxis && !Roles[size_t(i)].Special && stacks(i))
            stack.push_back(i);
    }
    return stack;
}

StackSums DataReader::AddUp(const std::vector<int> &subsets) const
{
    const size_t points = size_t(Chart.PointCount);
    StackSums sums = {std::vector<double>(points), std::vector<double>(points)};
    const DataColumn values = Chart.YColumn();
    // Without branches: nothing tells which sign comes next.
    const auto add = [&sums](size_t point, double value, double missing) {
        const double counted = value != missing && std::abs(value) < LargestValue ? value : 0;
        sums.Above[point] += std::max(counted, 0.0);
        sums.Below[point] += std::min(counted, 0.0);
    };
    for (int subset : subsets) {
        const auto addRow = [&]<typename Value>(std::span<const Value> row) {
            for (size_t point = 0; point < points; ++point)
                add(point, row[point], Value(Chart.NullValue));
        };
        if (Chart.SubsetMajorCells && values.VisitRow(size_t(Chart.Cell(subset, 0)), points, addRow))
            continue;
        for (size_t point = 0; point < points; ++point)
            add(point, values[Chart.Cell(subset, int(point))], Chart.NullValue);
    }
    return sums;
}

void DataReader::AddUpStack()
{
    Found.Stack = AddUp(ChooseStack());
    for (int point = 0; Chart.StackFromZData && point < Chart.PointCount; ++point) {
        if (Chart.ZAt(point) != Chart.MissingZ()) // one Z value for each point
            Include(Found.StackStart, Chart.ZAt(point));
    }
}

// The chart knows the stack of one axis. Those of other axes take part in the range like data.
void DataReader::IncludeOtherStacks()
{
    const auto methodOf = [this](int subset) {
        if (!Chart.SubsetMethods.IsEmpty())
            return ReadSubsetMethod(Chart.SubsetMethods[subset]).Method;
        return PlotMethod(Chart.ChosenPlotSet().AxisMethod[size_t(Roles[size_t(subset)].Axis)]);
    };
    for (int axis = 0; axis < Axes; ++axis) {
        std::vector<int> stack;
        for (int i = 0; axis != Found.StackedAxis && i < int(Roles.size()); ++i) {
            if (Roles[size_t(i)].Axis == axis && !Roles[size_t(i)].Special && IsStacked(methodOf(i)))
                stack.push_back(i);
        }
        if (stack.empty())
            continue;
        AxisData &data = Found.Axes[size_t(axis)];
        Range &range = Roles[size_t(stack[0])].Right ? data.Right : data.Left;
        if (IsPercent(methodOf(stack[0]))) {
            range = {0, 100};
            continue;
        }
        const StackSums sums = AddUp(stack);
        Include(range, 0);
        for (size_t point = 0; point < sums.Above.size(); ++point) {
            Include(range, sums.Above[point]);
            Include(range, sums.Below[point]);
        }
    }
}

} // namespace

DataRanges ReadDataRanges(const BaseGrph &chart, int axes)
{
    return DataReader(chart, axes, false).Run();
}

bool FollowsZoom(const BaseGrph &chart)
{
    return chart.ObjectType == QCSGRAPH && chart.Zoomed && chart.UseVisibleLists;
}

DataRanges ReadRangesInView(const BaseGrph &chart, int axes)
{
    return DataReader(chart, axes, true).Run();
}

double HalfDistanceInX(const BaseGrph &chart)
{
    const double missing = MissingValuesOf(chart).X;
    const std::optional<double> usual = UsualDistance(chart.PointCount, [&](int point) {
        const double x = chart.XAt(chart.Cell(0, point));
        return x == missing            ? std::nan("")
               : chart.XAxis.Log       ? std::log10(x)
               : chart.DailyWindowMode ? chart.WithoutClosedHours(x)
                                       : x;
    });
    return usual ? *usual / 2 : 1;
}
