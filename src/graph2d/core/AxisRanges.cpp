// The ranges of all scales of a chart, and what is decided with them: stacked totals, powers of ten and limit
// zones.
#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "graph2d/core/Bubbles.h"
#include "graph2d/core/MissingValues.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/core/SubsetRoles.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

namespace {

// Limits that have no logarithm keep their scale linear.
bool ZonesAllowLog(int mode, const LimitZone &one, const LimitZone &other)
{
    return mode <= 0 || (one.Limit > 0 && other.Limit > 0);
}

// The host reads where the ends are that it leaves open.
void ReportFreeEnds(const AxisScale &from, AxisScale &to)
{
    if (!MaxFixed(to.RangeMode))
        to.ManualMax = DataValue(from, from.RangeMax);
    if (!MinFixed(to.RangeMode))
        to.ManualMin = DataValue(from, from.RangeMin);
}

// An X scale without data stays as it is. Its ends may have got room for bars since, which is added again.
Range KeptXRange(const AxisScale &scale)
{
    const Range shown = {DataValue(scale, scale.RangeMin), DataValue(scale, scale.RangeMax)};
    const bool isOfHost = scale.ManualMin != shown.Min || scale.ManualMax != shown.Max;
    return isOfHost ? ManualRange(scale)
                    : Range{DataValue(scale, scale.SavedMin), DataValue(scale, scale.SavedMax)};
}

// One computation of all ranges; holds what the data of each scale cover.
class RangeFinder {
public:
    explicit RangeFinder(BaseGrph &chart)
        : Chart(chart), Roles(RolesOfSubsets(chart)), Axes(std::min(chart.AxisSubsetCounts.GetSize(), 6))
    {
    }

    bool Run();

private:
    struct AxisData {
        Range Left = NoValues, Right = NoValues;
        bool RightSubsets = false;
    };

    void PrepareSettings();
    void ReadData();
    struct Sums {
        std::vector<double> Above, Below; // of each point, of values above and below zero
    };
    Sums AddUp(const std::vector<int> &subsets) const;
    void AddUpStack();
    std::vector<int> ChooseStack();
    void IncludeOtherStacks();
    bool FindXRanges();
    bool FindYRanges(int axis);
    void FindContourRange();
    bool IncludeWholeSubset(Range &range, int subset, double missing) const;

    void ChooseStackEnds(int leftMode);
    void TakeOutExponents(int axis, WorkingScale &left, WorkingScale &right);
    double TakeOutExponent(WorkingScale &working, ScaledData data, int axis = 0);
    void MeasureXSpacing();
    void PlaceLimitZones(AxisScale &scale);
    void NoteWidestNumbers(const AxisData &data, const WorkingScale &left, const WorkingScale &right);
    double Margin(double width) const;
    void AddMarginTo(const WorkingScale &working) const;
    void AddXMargin(const WorkingScale &bottom) const;
    bool Finish(AxisScale &scale, AxisScale &otherSide, bool ownData, bool used);

    BaseGrph &Chart;
    const std::vector<SubsetRole> Roles;
    const int Axes;
    Range BottomX = NoValues, TopX = NoValues, Z = NoValues;
    bool TopXSubsets = false;
    bool XFound = true; // both X axes have data
    AxisData Data[6];
    bool Stacking = false;
    bool StackOnRight = false;
};

bool RangeFinder::Run()
{
    if (Axes == 0)
        return true;
    PrepareSettings();
    ReadData();
    AddUpStack();
    IncludeOtherStacks();
    FindContourRange();
    if (!FindXRanges())
        return false;
    for (int axis = 0; axis < Axes; ++axis) {
        if (!FindYRanges(axis))
            return false;
    }
    return true;
}

void RangeFinder::PrepareSettings()
{
    Chart.WidestValue = 100;
    Chart.WidestValueLength = 0;
    if (!Chart.PointIndexX)
        Chart.NoStacking = 1;
    Stacking = Chart.PointIndexX && !Chart.NoStacking;

    const auto prepare = [](AxisScale &scale) {
        if (scale.ExponentSetting != 0)
            scale.Exponent = scale.ExponentSetting;
        OpenFixedEnds(scale.RangeMode, scale.ManualMin, scale.ManualMax);
    };
    prepare(Chart.XAxis);
    prepare(Chart.TopXAxis);
    for (int axis = 0; axis < Axes; ++axis) {
        prepare(Chart.LeftAxis[size_t(axis)]);
        prepare(Chart.RightAxis[size_t(axis)]);
    }
    OpenFixedEnds(Chart.ContourRangeMode, Chart.ContourMin, Chart.ContourMax);
}

// The same as Include for each value that is not missing, in a loop without branches.
template <typename Value> void IncludeAll(Range &range, const Value *values, int count, double missing)
{
    Range found = range;
    for (int i = 0; i < count; ++i) {
        const double value = values[i];
        const bool counts = value != missing && std::abs(value) < LargestValue;
        found.Min = counts && value < found.Min ? value : found.Min;
        found.Max = counts && value > found.Max ? value : found.Max;
    }
    range = found;
}

// Values of a Graph usually lie one behind the other.
bool RangeFinder::IncludeWholeSubset(Range &range, int subset, double missing) const
{
    const int first = Chart.Cell(subset, 0), end = first + Chart.PointCount;
    const bool inRow =
        Chart.SubsetMajorCells && Chart.PointList.GetSize() == Chart.PointCount &&
        (Chart.YDataDouble ? Chart.YDataD.GetSize() : Chart.DataArrays[DataY].GetSize()) >= end;
    if (!inRow || !Chart.PointIndexX || Chart.UseVisibleLists || Chart.FloatingBars)
        return false;
    if (Chart.YDataDouble)
        IncludeAll(range, Chart.YDataD.begin() + first, Chart.PointCount, missing);
    else
        IncludeAll(range, Chart.DataArrays[DataY].begin() + first, Chart.PointCount, missing);
    return true;
}

void RangeFinder::ReadData()
{
    const MissingValues missing = MissingValuesOf(Chart);
    const MethodOffers &offers = Chart.AllowMethod;
    const bool zValuesCount =
        Chart.ObjectType != QCGRAPH && (offers.Bubble || offers.ContourLines || offers.ContourColors);

    // Scales that follow the data in view take no values from beside the zoom window.
    const bool windowCounts = Chart.ObjectType == QCSGRAPH && Chart.Zoomed && Chart.UseVisibleLists;
    const auto inWindow = [&](double x, bool topX) {
        const DrawnScale &window = topX ? Chart.TopXDrawn : Chart.XDrawn;
        const bool log = (topX ? Chart.TopXAxis : Chart.XAxis).Log;
        const double place = log ? std::log10(x) : x;
        return x == missing.X || (place > window.ZoomMin && place < window.ZoomMax);
    };

    // The classes of a histogram divide the left scale, whichever scale the methods of the subsets name.
    const bool counts =
        Chart.ObjectType == QCGRAPH && Chart.ChosenPlotSet().AxisMethod[0] == int(PlotMethod::Histogram);
    const auto isCounted = [&](uint32_t subset) {
        return counts && Roles[subset].Axis == 0 && !Chart.RightAxisSubsetLists[0].Contains(subset);
    };

    const bool inView = Chart.UseVisibleLists && Chart.SubsetsInUse && Chart.VisiblePointList;
    for (uint32_t subset : inView ? *Chart.SubsetsInUse : Chart.SubsetList) {
        if (subset >= Roles.size() || Roles[subset].Axis < 0 || Roles[subset].Axis >= Axes)
            continue;
        const SubsetRole &role = Roles[subset];
        AxisData &axis = Data[role.Axis];
        axis.RightSubsets |= role.Right;
        TopXSubsets |= role.TopX;
        Range &y = role.Right && !isCounted(subset) ? axis.Right : axis.Left;
        Range &x = role.TopX ? TopX : BottomX;
        if (!zValuesCount && IncludeWholeSubset(y, int(subset), missing.Y))
            continue;

        for (uint32_t point : inView ? *Chart.VisiblePointList : Chart.PointList) {
            const int cell = Chart.Cell(int(subset), int(point));
            const double yValue = Chart.YAt(cell);
            if (yValue != missing.Y && (!windowCounts || inWindow(Chart.XAt(cell), role.TopX)))
                Include(y, yValue);
            if (!Chart.PointIndexX) {
                const double xValue = Chart.XAt(cell);
                if (xValue != missing.X)
                    Include(x, xValue);
            }
            if (zValuesCount || Chart.FloatingBars) {
                const double zValue = Chart.ZAt(cell);
                if (zValue != missing.Z)
                    Include(Chart.FloatingBars ? y : Z, zValue);
            }
        }
    }
}

// The subsets that stand on one another; they share one axis, which becomes StackedAxis.
std::vector<int> RangeFinder::ChooseStack()
{
    const bool ownMethods = !Chart.SubsetMethods.IsEmpty();
    const auto stacks = [&](int subset) {
        return !ownMethods || IsStacked(ReadSubsetMethod(Chart.SubsetMethods[subset]).Method);
    };

    const auto &methods = Chart.ChosenPlotSet().AxisMethod;
    const auto stackedMethod = std::find_if(methods.begin(), methods.begin() + Axes,
                                            [](int method) { return NeedsStacking(PlotMethod(method)); });
    Chart.StackedAxis = stackedMethod == methods.begin() + Axes ? 0 : int(stackedMethod - methods.begin());
    for (int i = 0; ownMethods && i < int(Roles.size()); ++i) {
        if (stacks(i) && Roles[size_t(i)].Axis >= 0) {
            Chart.StackedAxis = Roles[size_t(i)].Axis;
            StackOnRight = Roles[size_t(i)].Right;
            break;
        }
    }

    std::vector<int> stack;
    for (int i = 0; i < int(Roles.size()); ++i) {
        if (Roles[size_t(i)].Axis == Chart.StackedAxis && !Roles[size_t(i)].Special && stacks(i))
            stack.push_back(i);
    }
    return stack;
}

RangeFinder::Sums RangeFinder::AddUp(const std::vector<int> &subsets) const
{
    const size_t points = size_t(Chart.PointCount);
    Sums sums = {std::vector<double>(points), std::vector<double>(points)};
    for (int subset : subsets) {
        for (size_t point = 0; point < points; ++point) {
            const double value = Chart.YAt(Chart.Cell(subset, int(point)));
            if (value != Chart.NullValue && std::abs(value) < LargestValue)
                (value >= 0 ? sums.Above : sums.Below)[point] += value;
        }
    }
    return sums;
}

void RangeFinder::AddUpStack()
{
    Chart.StackedAxis = 0;
    Chart.NoPercentStacking = 0;
    if (!Stacking)
        return;

    const auto &[above, below] = AddUp(ChooseStack());
    const size_t points = above.size();
    Chart.StackedRangeMin = 0;
    Chart.StackedRangeMax = points ? *std::max_element(above.begin(), above.end()) : 0;
    Chart.StackedTotals.resize(points);
    for (size_t point = 0; point < points; ++point) {
        Chart.StackedTotals[point] = above[point] - below[point];
        Chart.StackedRangeMin = std::min(Chart.StackedRangeMin, below[point]);
    }
    Chart.NoPercentStacking = Chart.StackedRangeMin < 0;

    Range start = NoValues; // one Z value for each point
    for (int point = 0; Chart.StackFromZData && point < Chart.PointCount; ++point) {
        if (Chart.ZAt(point) != Chart.NullValue)
            Include(start, Chart.ZAt(point));
    }
    if (!IsEmpty(start)) {
        Chart.StackedRangeMin = start.Min;
        Chart.StackedRangeMax += start.Max;
    }
}

// The chart knows the stack of one axis. Those of other axes take part in the range like data.
void RangeFinder::IncludeOtherStacks()
{
    const auto methodOf = [this](int subset) {
        if (!Chart.SubsetMethods.IsEmpty())
            return ReadSubsetMethod(Chart.SubsetMethods[subset]).Method;
        return PlotMethod(Chart.ChosenPlotSet().AxisMethod[size_t(Roles[size_t(subset)].Axis)]);
    };
    for (int axis = 0; Stacking && axis < Axes; ++axis) {
        std::vector<int> stack;
        for (int i = 0; axis != Chart.StackedAxis && i < int(Roles.size()); ++i) {
            if (Roles[size_t(i)].Axis == axis && !Roles[size_t(i)].Special && IsStacked(methodOf(i)))
                stack.push_back(i);
        }
        if (stack.empty())
            continue;
        Range &range = Roles[size_t(stack[0])].Right ? Data[axis].Right : Data[axis].Left;
        if (IsPercent(methodOf(stack[0]))) {
            range = {0, 100};
            continue;
        }
        const Sums sums = AddUp(stack);
        Include(range, 0);
        for (size_t point = 0; point < sums.Above.size(); ++point) {
            Include(range, sums.Above[point]);
            Include(range, sums.Below[point]);
        }
    }
}

void RangeFinder::ChooseStackEnds(int leftMode)
{
    if (MinFixed(leftMode) && Chart.StackedMinOverride != 0)
        Chart.StackedRangeMin = Chart.StackedMinOverride;
    if (MaxFixed(leftMode) && Chart.StackedMaxOverride != 0)
        Chart.StackedRangeMax = Chart.StackedMaxOverride;
    if (Chart.StackedRangeMin == Chart.StackedRangeMax) {
        Chart.StackedRangeMin = Chart.StackedMinOverride;
        Chart.StackedRangeMax = Chart.StackedMaxOverride > 0 ? Chart.StackedMaxOverride : 100;
    }
}

void RangeFinder::FindContourRange()
{
    const bool contours = Chart.AllowMethod.ContourLines || Chart.AllowMethod.ContourColors;
    if (Chart.ObjectType == QCGRAPH || !(contours || Chart.AllowMethod.Bubble))
        return;
    ChooseEnds(Z, contours ? Chart.ContourRangeMode : 0, {Chart.ContourMin, Chart.ContourMax}, {0, 100});
    Chart.ContourRangeMin = Z.Min;
    Chart.ContourRangeMax = Z.Max;
}

bool RangeFinder::FindXRanges()
{
    const bool topSubsets = TopXSubsets || !Chart.LastSubsets.IsEmpty();
    const bool ownTop = topSubsets && !Chart.PointIndexX; // points have the same numbers on both axes

    WorkingScale bottom = {Chart.XAxis, Chart.PointIndexX ? Range{1, double(Chart.PointCount)} : BottomX};
    ChooseEnds(bottom, KeptXRange(bottom.Scale));
    WorkingScale top = {Chart.TopXAxis, ownTop ? TopX : bottom.Ends, topSubsets || Chart.TopXAxis.ForceShown};
    ChooseEnds(top, KeptXRange(top.Scale));
    XFound = bottom.HasData && top.HasData;

    // Dates keep their numbers. The top axis writes them as plain ones, of which a power of ten may be taken,
    // but never out of the data.
    if (Chart.ObjectType == QCSGRAPH && !Chart.DateTimeMode) {
        const double factor = TakeOutExponent(bottom, ScaledData::BottomX);
        Chart.LeftZone.Limit *= factor;
        Chart.RightZone.Limit *= factor;
    }
    if (ownTop && !(Chart.DateTimeMode && Chart.ScaleDataInPlace))
        TakeOutExponent(top, ScaledData::TopX);

    StoreRange(bottom, Chart.ObjectType == QCSGRAPH && IsLogarithmic(bottom) &&
                           ZonesAllowLog(Chart.VertZoneMode, Chart.LeftZone, Chart.RightZone));
    MeasureXSpacing();
    StoreRange(top, IsLogarithmic(top));
    if (Chart.DailyWindowMode)
        Chart.FindDailyWindow();
    AddXMargin(bottom);
    AddMarginTo(top);
    const bool found = Finish(bottom.Scale, top.Scale, ownTop, top.Used);
    for (AxisScale *scale : {&bottom.Scale, &top.Scale}) {
        scale->SavedMin = scale->RangeMin;
        scale->SavedMax = scale->RangeMax;
    }
    return found;
}

// Bars of an SGraph are as wide as its first two points are apart, in whichever direction.
void RangeFinder::MeasureXSpacing()
{
    if (Chart.ObjectType != QCSGRAPH)
        return;
    const double missing = MissingValuesOf(Chart).X;
    std::optional<double> first;
    Chart.HalfXSpacing = 1;
    for (int point = 0; point < Chart.PointCount; ++point) {
        const double x = Chart.XAt(Chart.Cell(0, point));
        const double place = Chart.XAxis.Log ? std::log10(x) : x;
        if (x == missing || !std::isfinite(place))
            continue;
        if (first) {
            if (place != *first)
                Chart.HalfXSpacing = std::abs(place - *first) / 2;
            return;
        }
        first = place;
    }
}

bool RangeFinder::FindYRanges(int axis)
{
    const AxisData &data = Data[axis];
    AxisScale &leftScale = Chart.LeftAxis[size_t(axis)], &rightScale = Chart.RightAxis[size_t(axis)];
    const bool ownRight = data.RightSubsets || !Chart.RightAxisSubsetLists[size_t(axis)].IsEmpty();
    const bool last = axis == Axes - 1;

    // A zoom into a part without data keeps the scale that it had.
    const Range before = {DataValue(leftScale, leftScale.SavedMin), DataValue(leftScale, leftScale.SavedMax)};
    WorkingScale left = {leftScale, data.Left};
    ChooseEnds(left, Chart.Zoomed ? before : ManualRange(leftScale));
    WorkingScale right = {rightScale, ownRight ? data.Right : left.Ends, ownRight || rightScale.ForceShown};
    ChooseEnds(right, ManualRange(rightScale));
    if (Stacking && axis == Chart.StackedAxis)
        ChooseStackEnds(leftScale.RangeMode);
    TakeOutExponents(axis, left, right);

    StoreRange(left, IsLogarithmic(left) &&
                         (!last || ZonesAllowLog(Chart.LimitZoneMode, Chart.UpperZone, Chart.LowerZone)));
    StoreRange(right, IsLogarithmic(right));
    leftScale.SavedMin = leftScale.RangeMin;
    leftScale.SavedMax = leftScale.RangeMax;
    NoteWidestNumbers(data, left, right);

    if (last)
        PlaceLimitZones(leftScale);
    if (right.HasData && (XFound || !last))
        AddMarginTo(left);
    AddMarginTo(right);
    // The stack gets a margin for its own axis and for each one below it.
    if (Stacking && axis >= Chart.StackedAxis && leftScale.RangeMode != BothFixed) {
        const double margin = Margin(Chart.StackedRangeMax - Chart.StackedRangeMin);
        AddMargin(Chart.StackedRangeMin, Chart.StackedRangeMax, leftScale.RangeMode, margin);
    }
    return Finish(leftScale, rightScale, ownRight, right.Used);
}

void RangeFinder::TakeOutExponents(int axis, WorkingScale &left, WorkingScale &right)
{
    const double leftFactor = TakeOutExponent(left, ScaledData::LeftY, axis);
    const double rightFactor = right.Used ? TakeOutExponent(right, ScaledData::RightY, axis) : 1;
    // What is measured in the unit of the data follows them.
    const double stackFactor = StackOnRight ? rightFactor : leftFactor;
    if (Stacking && axis == Chart.StackedAxis && stackFactor != 1) {
        Chart.StackedRangeMin *= stackFactor;
        Chart.StackedRangeMax *= stackFactor;
        Chart.ScaleAxisData(axis, ScaledData::StackedTotals, stackFactor);
    }
    if (axis == Axes - 1) {
        Chart.UpperZone.Limit *= leftFactor;
        Chart.LowerZone.Limit *= leftFactor;
    }
}

// Takes a power of ten out of the numbers of a scale, or out of its data. Returns the factor of the data.
double RangeFinder::TakeOutExponent(WorkingScale &working, ScaledData data, int axis)
{
    AxisScale &scale = working.Scale;
    if (!Chart.AutoExponent || Chart.ScaleDataInPlace)
        EndDecidedExponent(scale);
    if (!Chart.AutoExponent)
        return 1;
    // Only the host chooses those of Smith charts and stacked polar ones. Fixed ends count in the unit of the
    // data, which must stay then.
    const bool forcedOnly = Chart.ObjectType == QCPGRAPH && Chart.PolarMode != 0;
    if (Chart.ScaleDataInPlace && (forcedOnly || scale.RangeMode != 0))
        return 1;
    const bool points = data == ScaledData::BottomX && Chart.PointIndexX;
    std::optional<int> exponent;
    if (!forcedOnly)
        exponent = ExponentOf(working.Ends, !points);
    if (!Chart.ScaleDataInPlace) {
        DecideExponent(scale, exponent);
        return 1;
    }
    const int power = exponent.value_or(0);
    if (power == 0)
        return 1;
    // A single-precision factor like the data, unless it is too large or small for one.
    double factor = TimesPowerOfTen(1, -power);
    if (std::isnormal(float(factor)))
        factor = float(factor);
    Chart.ScaleAxisData(axis, data, factor);
    working.Ends.Min *= factor;
    working.Ends.Max *= factor;
    scale.Exponent += power;
    return factor;
}

// Zones far from the data are not drawn; for the others a linear scale makes room.
void RangeFinder::PlaceLimitZones(AxisScale &scale)
{
    LimitZone &upper = Chart.UpperZone, &lower = Chart.LowerZone;
    for (LimitZone *zone : {&upper, &lower, &Chart.LeftZone, &Chart.RightZone})
        zone->Shown = 1;
    enum { UpperOnly = 1, LowerOnly = 2, Both = 3 };
    const int mode = Chart.LimitZoneMode;
    if (mode <= 0)
        return;

    const double width = scale.RangeMax - scale.RangeMin;
    const double reach = 0.333 * width, room = 0.2 * width;
    if (scale.Log) {
        const float low = std::log10(float(lower.Limit)), high = std::log10(float(upper.Limit));
        lower.Shown = low > scale.RangeMin && scale.RangeMin - reach <= low;
        upper.Shown = high < scale.RangeMax && scale.RangeMax + reach >= high;
        return;
    }
    lower.Shown = scale.RangeMin - reach <= lower.Limit;
    upper.Shown = scale.RangeMax + reach >= upper.Limit;
    if (lower.Shown && (mode == LowerOnly || mode == Both))
        scale.RangeMin = std::min(scale.RangeMin, lower.Limit - room);
    if (upper.Shown && (mode == UpperOnly || mode == Both))
        scale.RangeMax = std::max(scale.RangeMax, upper.Limit + room);
}

// The data table of a Graph makes its columns as wide as the widest end of all scales. Fixed ends may lie
// within the data, which the table lists, too.
void RangeFinder::NoteWidestNumbers(const AxisData &data, const WorkingScale &left, const WorkingScale &right)
{
    constexpr size_t longestNumber = 35;
    if (Chart.ObjectType != QCGRAPH)
        return;
    const auto endsOf = [](const WorkingScale &working, const Range &values) {
        const AxisScale &scale = working.Scale;
        Range ends = {DataValue(scale, scale.RangeMin), DataValue(scale, scale.RangeMax)};
        if (scale.RangeMode != 0 && !IsEmpty(values)) {
            Include(ends, values.Min);
            Include(ends, values.Max);
        }
        return ends;
    };
    const auto note = [this](const WorkingScale &working, double end) {
        const int exponent = Chart.ScaleDataInPlace ? 0 : working.Scale.Exponent;
        const double value = TimesPowerOfTen(end, -exponent);
        const size_t length = FormatFixed(value, 3).size();
        if (working.Used && working.HasData && length <= longestNumber &&
            int(length) > Chart.WidestValueLength) {
            Chart.WidestValueLength = int(length);
            Chart.WidestValue = value;
        }
    };
    // Without subsets the right scale repeats the left one.
    const WorkingScale &other = data.RightSubsets ? right : left;
    const Range leftEnds = endsOf(left, data.Left);
    const Range otherEnds = endsOf(other, data.RightSubsets ? data.Right : data.Left);
    note(left, leftEnds.Max);
    note(other, otherEnds.Max);
    note(left, leftEnds.Min);
    note(other, otherEnds.Min);
}

double RangeFinder::Margin(double width) const
{
    // Bubbles at the ends of the data are seen as a whole. The graph is less high than the image is wide.
    const bool bubbles =
        Chart.AllowMethod.Bubble && Chart.ChosenPlotSet().AxisMethod[0] == int(PlotMethod::Bubble);
    double share = Chart.RangeMarginPercent / 100.0;
    if (bubbles && share != 0)
        share = std::max(share, 2.4 * double(LargestBubble(Chart)));
    const double margin = share * width;
    return margin == 0 && Chart.RangeMarginPercent != 0 ? 1 : margin;
}

// Ranges without data come from the host or from the run before, which has given them their margin.
void RangeFinder::AddMarginTo(const WorkingScale &working) const
{
    AxisScale &scale = working.Scale;
    if (working.Used && working.HasData)
        AddMargin(scale.RangeMin, scale.RangeMax, scale.RangeMode, Margin(scale.RangeMax - scale.RangeMin));
}

void RangeFinder::AddXMargin(const WorkingScale &bottom) const
{
    AxisScale &scale = bottom.Scale;
    if (Chart.PointIndexX) {
        if (scale.RangeMode != BothFixed) {
            scale.RangeMin -= Chart.PointAxisPad;
            scale.RangeMax += Chart.PointAxisPad;
        }
    } else if (bottom.HasData) {
        const double end = Chart.DailyWindowMode ? Chart.CompressedXMax : scale.RangeMax;
        AddMargin(scale.RangeMin, scale.RangeMax, scale.RangeMode, Margin(end - scale.RangeMin), false);
        // Day 0 is no date.
        if (Chart.DateTimeMode && bottom.Ends.Min > 0 && scale.RangeMin == 0)
            scale.RangeMin = 1;
    }
}

// Checks both scales of a pair and tells the host the ends that it left open.
bool RangeFinder::Finish(AxisScale &scale, AxisScale &otherSide, bool ownData, bool used)
{
    // Without data of its own the other side repeats this one.
    if (!ownData && (otherSide.RangeMode == 0 || !used)) {
        otherSide.RangeMin = scale.RangeMin;
        otherSide.RangeMax = scale.RangeMax;
        otherSide.Log = scale.Log;
        otherSide.Exponent = scale.Exponent;
    }
    if (!HasWidth(scale) || (used && !HasWidth(otherSide))) {
        Report(Diagnostic::InvalidData);
        return false;
    }
    ReportFreeEnds(scale, scale);
    ReportFreeEnds(ownData ? otherSide : scale, otherSide);
    return true;
}

} // namespace

void LeaveRoomForBars(BaseGrph &chart)
{
    if (chart.ObjectType != QCSGRAPH || chart.PointIndexX)
        return;
    bool hasBars = false;
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        for (uint32_t subset : chart.VisibleAxisSubsets[size_t(i)])
            hasBars |= TraitsOf(chart.MethodOfSubset(i, int(subset), false)).Ends == EndRoom::ForBars;
    }
    // All bars are as wide as the bottom axis says.
    const double share = hasBars ? HalfBarGroup(chart) / (chart.XAxis.SavedMax - chart.XAxis.SavedMin) : 0;
    for (AxisScale *scale : {&chart.XAxis, &chart.TopXAxis}) {
        const double room = share * (scale->SavedMax - scale->SavedMin);
        const double min = scale->SavedMin - (MinFixed(scale->RangeMode) ? 0 : room);
        const double max = scale->SavedMax + (MaxFixed(scale->RangeMode) ? 0 : room);
        if (min == scale->RangeMin && max == scale->RangeMax)
            continue;
        scale->RangeMin = min;
        scale->RangeMax = max;
        ReportFreeEnds(*scale, *scale);
    }
}

bool BaseGrph::ComputeAxisRanges()
{
    return RangeFinder(*this).Run();
}

void BaseGrph::ScaleAxisData(int axis, ScaledData target, double factor)
{
    const auto scale = [factor](auto &data, int cell, double missing) {
        if (data[cell] != missing)
            data.SetAt(cell, data[cell] * factor);
    };
    if (target == ScaledData::StackedTotals) {
        for (double &total : StackedTotals)
            total *= factor;
        for (int point = 0; StackFromZData && point < PointCount; ++point)
            scale(DataArrays[DataZ], point, NullValue);
        return;
    }
    const bool xData = target == ScaledData::BottomX || target == ScaledData::TopX;
    const std::vector<SubsetRole> roles = RolesOfSubsets(*this);
    for (int subset = 0; subset < int(roles.size()); ++subset) {
        const SubsetRole &role = roles[size_t(subset)];
        const bool chosen = xData ? role.TopX == (target == ScaledData::TopX)
                                  : role.Axis == axis && role.Right == (target == ScaledData::RightY);
        for (int point = 0; chosen && point < PointCount; ++point) {
            const int cell = Cell(subset, point);
            if (xData && XDataDouble)
                scale(XDataD, cell, ScaledNullValue);
            else if (xData)
                scale(DataArrays[DataX], cell, ScaledNullValue);
            else if (YDataDouble)
                scale(YDataD, cell, NullValue);
            else
                scale(DataArrays[DataY], cell, NullValue);
            // Bars end at a Z value of the same scale.
            if (!xData && FloatingBars)
                scale(DataArrays[DataZ], cell, MissingValuesOf(*this).Z);
        }
    }
}
