// The range of every scale: the ends of the data or those of the host, whether it is logarithmic, the power
// of ten that its numbers leave out, and the margins.
#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "graph2d/core/SubsetRoles.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

// Larger values are no data: margins and steps made from them would leave the range of a double.
constexpr double LargestValue = 1e301;

constexpr Range NoValues = {1e308, -1e308};

void Include(Range &range, double value)
{
    if (std::abs(value) < LargestValue) { // false for NaN, too
        range.Min = std::min(range.Min, value);
        range.Max = std::max(range.Max, value);
    }
}

bool IsEmpty(const Range &range)
{
    return range.Min > range.Max;
}

// The Z value that means: no data.
double MissingZ(const BaseGrph &chart)
{
    return chart.ObjectType == QCGRAPH ? chart.NullValue : chart.ZNullValue;
}

// AxisScale.RangeMode
constexpr int BothFixed = 3;
bool MinFixed(int mode)
{
    return mode == 1 || mode == BothFixed;
}
bool MaxFixed(int mode)
{
    return mode == 2 || mode == BothFixed;
}

// Moves apart two fixed ends that leave no room between them. They are stored in order, so that the next run
// leaves them alone.
void OpenFixedEnds(int mode, double &min, double &max)
{
    if (mode != BothFixed || min < max)
        return;
    const double distance = min > max ? min - max : 1;
    min -= 0.1 * distance;
    max += 0.1 * distance;
    if (min > max)
        std::swap(min, max);
}

// Puts the host's fixed ends into the range of the data and makes it a usable range. False: there are no
// data, and the fallback counts.
bool ChooseEnds(Range &range, int mode, const Range &manual, const Range &fallback)
{
    const bool found = !IsEmpty(range) || mode == BothFixed;
    if (!found)
        range = fallback;
    if (found && MinFixed(mode))
        range.Min = manual.Min;
    if (found && MaxFixed(mode))
        range.Max = manual.Max;

    if (range.Min > range.Max)
        std::swap(range.Min, range.Max);
    if (range.Min == range.Max) {
        const double room = 0.1 * std::abs(range.Max);
        range.Min -= room != 0 ? room : 1;
        range.Max += room != 0 ? room : 1;
    }
    return found;
}

Range ManualRange(const AxisScale &scale)
{
    return {scale.ManualMin, scale.ManualMax};
}

// An end of the scale's range in the unit of its data. A logarithmic margin may lead beyond all numbers.
double DataValue(const AxisScale &scale, double end)
{
    return scale.Log ? std::clamp(std::pow(10.0, end), 1 / LargestValue, LargestValue) : end;
}

bool IsLogarithmic(const AxisScale &scale, const Range &range)
{
    enum { Automatic = 0, Logarithmic = 2 };
    constexpr int mostLinearDecades = 3;
    if (!(range.Min > 0))
        return false;
    return scale.ScaleControl == Logarithmic ||
           (scale.ScaleControl == Automatic &&
            std::ceil(std::log10(range.Max)) - std::floor(std::log10(range.Min)) > mostLinearDecades);
}

void Store(AxisScale &scale, const Range &range, bool log)
{
    scale.Log = log;
    scale.RangeMin = log ? std::log10(range.Min) : range.Min;
    scale.RangeMax = log ? std::log10(range.Max) : range.Max;
}

bool HasWidth(const AxisScale &scale)
{
    const double width = scale.RangeMax - scale.RangeMin;
    return width != 0 && std::isfinite(width);
}

// The power of ten, in steps of three, that makes the numbers of a range short; nothing when they are so.
std::optional<int> ExponentOf(const Range &range, bool forSmallValues)
{
    constexpr double longestNumber = 99000, shortestFraction = 0.01;
    constexpr int largest = 306; // its power is still a number
    const double min = std::abs(range.Min), max = std::abs(range.Max);
    if (max > longestNumber || min > longestNumber) {
        const int exponent = int(std::floor(std::log10(max > longestNumber ? max : min)));
        return std::min(exponent - exponent % 3, largest);
    }
    if (forSmallValues && max < shortestFraction && min < shortestFraction) {
        const int exponent = int(std::ceil(-std::log10(max != 0 ? max : min)));
        return -std::min((exponent + 2) / 3 * 3, largest);
    }
    return std::nullopt;
}

// Moves the automatic ends of a range outward. None crosses zero, and a minimum of zero may stay.
void AddMargin(double &min, double &max, int mode, double margin, bool zeroStays = true)
{
    if (!MaxFixed(mode))
        max = max < 0 && max + margin > 0 ? 0 : max + margin;
    if (!MinFixed(mode) && (min != 0 || !zeroStays))
        min = min > 0 && min - margin < 0 ? 0 : min - margin;
}

constexpr bool IsStacked(uint32_t method)
{
    switch (PlotMethod(method % 1000)) {
    case PlotMethod::AreaStacked:
    case PlotMethod::AreaStackedPercent:
    case PlotMethod::BarStacked:
    case PlotMethod::BarStackedPercent:
    case PlotMethod::HorzBarStacked:
    case PlotMethod::HorzBarStackedPercent:
    case PlotMethod::StackedLines:
    case PlotMethod::StackedPercentLines:
        return true;
    default:
        return false;
    }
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
    void PrepareSettings();
    void ReadData();
    void AddUpStack();
    std::vector<int> ChooseStack();
    bool FindXRanges();
    bool FindYRanges(int axis);
    void FindContourRange();

    void ChooseStackEnds(int leftMode);
    double TakeOutExponent(AxisScale &scale, Range &range, ScaledData data, int axis = 0);
    void FindDailyWindow();
    void PlaceLimitZones(AxisScale &scale);
    void NoteWidestNumber(const AxisScale &scale, double end);
    double Margin(double width) const;
    bool Finish(AxisScale &scale, AxisScale &otherSide, bool ownData, bool used);

    BaseGrph &Chart;
    const std::vector<SubsetRole> Roles;
    const int Axes;
    Range BottomX = NoValues, TopX = NoValues, Z = NoValues;
    bool TopXSubsets = false;
    bool XFound = true; // both X axes have data
    struct AxisData {
        Range Left = NoValues, Right = NoValues;
        bool RightSubsets = false;
    } Data[6];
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

void RangeFinder::ReadData()
{
    const MethodOffers &offers = Chart.AllowMethod;
    const bool zValuesCount =
        !Chart.PointIndexX && (offers.Bubble || offers.ContourLines || offers.ContourColors);

    // Scales that follow the data in view take no values from beside the zoom window.
    const bool windowCounts = Chart.ObjectType == QCSGRAPH && Chart.Zoomed && Chart.UseVisibleLists;
    const auto inWindow = [this](double x, bool topX) {
        const DrawnScale &window = topX ? Chart.TopXDrawn : Chart.XDrawn;
        const bool log = (topX ? Chart.TopXAxis : Chart.XAxis).Log;
        const double place = log ? std::log10(x) : x;
        return x == Chart.ScaledNullValue || (place > window.ZoomMin && place < window.ZoomMax);
    };

    const bool inView = Chart.UseVisibleLists && Chart.SubsetsInUse && Chart.VisiblePointList;
    for (uint32_t subset : inView ? *Chart.SubsetsInUse : Chart.SubsetList) {
        if (subset >= Roles.size() || Roles[subset].Axis < 0 || Roles[subset].Axis >= Axes)
            continue;
        const SubsetRole &role = Roles[subset];
        AxisData &axis = Data[role.Axis];
        axis.RightSubsets |= role.Right;
        TopXSubsets |= role.TopX;
        Range &y = role.Right ? axis.Right : axis.Left;
        Range &x = role.TopX ? TopX : BottomX;

        for (uint32_t point : inView ? *Chart.VisiblePointList : Chart.PointList) {
            const int cell = Chart.Cell(int(subset), int(point));
            const double yValue = Chart.YAt(cell);
            if (yValue != Chart.NullValue && (!windowCounts || inWindow(Chart.XAt(cell), role.TopX)))
                Include(y, yValue);
            if (!Chart.PointIndexX) {
                const double xValue = Chart.XAt(cell);
                if (xValue != Chart.ScaledNullValue)
                    Include(x, xValue);
            }
            if (zValuesCount || Chart.FloatingBars) {
                const double zValue = Chart.ZAt(cell);
                if (zValue != MissingZ(Chart))
                    Include(Chart.FloatingBars ? y : Z, zValue);
            }
        }
    }
}

// The subsets that stand on one another; they share one axis, which becomes StackedAxis.
std::vector<int> RangeFinder::ChooseStack()
{
    const bool ownMethods = !Chart.SubsetMethods.IsEmpty();
    const auto stacks = [&](int subset) { return !ownMethods || IsStacked(Chart.SubsetMethods[subset]); };

    const auto &methods = Chart.ChosenPlotSet().AxisMethod;
    const auto stackedMethod = std::find_if(methods.begin(), methods.begin() + Axes, [](int method) {
        return method >= int(PlotMethod::AreaStacked) && method <= int(PlotMethod::BarStackedPercent);
    });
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

void RangeFinder::AddUpStack()
{
    Chart.StackedAxis = 0;
    Chart.NoPercentStacking = 0;
    if (!Stacking)
        return;

    const size_t points = size_t(Chart.PointCount);
    std::vector<double> above(points), below(points);
    for (int subset : ChooseStack()) {
        for (size_t point = 0; point < points; ++point) {
            const double value = Chart.YAt(Chart.Cell(subset, int(point)));
            if (value != Chart.NullValue && std::abs(value) < LargestValue)
                (value >= 0 ? above : below)[point] += value;
        }
    }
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
    if (Chart.PointIndexX || !(contours || Chart.AllowMethod.Bubble))
        return;
    ChooseEnds(Z, contours ? Chart.ContourRangeMode : 0, {Chart.ContourMin, Chart.ContourMax}, {0, 100});
    Chart.ContourRangeMin = Z.Min;
    Chart.ContourRangeMax = Z.Max;
}

bool RangeFinder::FindXRanges()
{
    if (Chart.ObjectType == QCSGRAPH) {
        const double spacing =
            Chart.PointCount > 1 ? Chart.XAt(Chart.Cell(0, 1)) - Chart.XAt(Chart.Cell(0, 0)) : 0;
        Chart.HalfXSpacing = spacing > 0 ? spacing / 2 : 1;
    }
    AxisScale &bottom = Chart.XAxis, &top = Chart.TopXAxis;
    const bool topSubsets = TopXSubsets || !Chart.LastSubsets.IsEmpty();
    const bool topUsed = topSubsets || top.ForceShown;
    const bool ownTop = topSubsets && !Chart.PointIndexX; // points have the same numbers on both axes

    Range bottomRange = Chart.PointIndexX ? Range{1, double(Chart.PointCount)} : BottomX;
    const bool bottomFound =
        ChooseEnds(bottomRange, bottom.RangeMode, ManualRange(bottom), ManualRange(bottom));
    Range topRange = ownTop ? TopX : bottomRange;
    const bool topFound = ChooseEnds(topRange, top.RangeMode, ManualRange(top), ManualRange(top));
    XFound = bottomFound && (topFound || !topUsed);

    // Dates keep their numbers.
    if (Chart.ObjectType == QCSGRAPH && !Chart.DateTimeMode) {
        const double factor = TakeOutExponent(bottom, bottomRange, ScaledData::BottomX);
        Chart.LeftZone.Limit *= factor;
        Chart.RightZone.Limit *= factor;
    }
    if (ownTop && !Chart.DateTimeMode)
        TakeOutExponent(top, topRange, ScaledData::TopX);

    const bool zonesAllowLog =
        Chart.VertZoneMode <= 0 || (Chart.LeftZone.Limit > 0 && Chart.RightZone.Limit > 0);
    Store(bottom, bottomRange,
          Chart.ObjectType == QCSGRAPH && zonesAllowLog && IsLogarithmic(bottom, bottomRange));
    Store(top, topRange, topUsed && IsLogarithmic(top, topRange));
    if (Chart.DailyWindowMode)
        FindDailyWindow();

    if (Chart.PointIndexX) {
        if (bottom.RangeMode != BothFixed) {
            bottom.RangeMin -= Chart.PointAxisPad;
            bottom.RangeMax += Chart.PointAxisPad;
        }
    } else if (bottomFound) {
        const double end = Chart.DailyWindowMode ? Chart.CompressedXMax : bottom.RangeMax;
        const double margin = Margin(end - bottom.RangeMin);
        AddMargin(bottom.RangeMin, bottom.RangeMax, bottom.RangeMode, margin, false);
        // Day 0 is no date.
        if (Chart.DateTimeMode && bottomRange.Min > 0 && bottom.RangeMin == 0)
            bottom.RangeMin = 1;
    }
    if (topUsed && topFound) {
        const double margin = Margin(top.RangeMax - top.RangeMin);
        AddMargin(top.RangeMin, top.RangeMax, top.RangeMode, margin);
    }
    return Finish(bottom, top, ownTop, topUsed);
}

bool RangeFinder::FindYRanges(int axis)
{
    AxisScale &left = Chart.LeftAxis[size_t(axis)], &right = Chart.RightAxis[size_t(axis)];
    const AxisData &data = Data[axis];
    const bool ownRight = data.RightSubsets || !Chart.RightAxisSubsetLists[size_t(axis)].IsEmpty();
    const bool rightUsed = ownRight || right.ForceShown;
    const bool stacked = Stacking && axis == Chart.StackedAxis;
    const bool last = axis == Axes - 1;

    // A zoom into a part without data keeps the scale that it had.
    const Range before = {DataValue(left, left.SavedMin), DataValue(left, left.SavedMax)};
    Range leftRange = data.Left;
    const bool leftFound =
        ChooseEnds(leftRange, left.RangeMode, ManualRange(left), Chart.Zoomed ? before : ManualRange(left));
    Range rightRange = ownRight ? data.Right : leftRange;
    const bool rightFound = ChooseEnds(rightRange, right.RangeMode, ManualRange(right), ManualRange(right));
    if (stacked)
        ChooseStackEnds(left.RangeMode);

    const double leftFactor = TakeOutExponent(left, leftRange, ScaledData::LeftY, axis);
    const double rightFactor = rightUsed ? TakeOutExponent(right, rightRange, ScaledData::RightY, axis) : 1;
    const double stackFactor = StackOnRight ? rightFactor : leftFactor;
    if (stacked && stackFactor != 1) {
        Chart.StackedRangeMin *= stackFactor;
        Chart.StackedRangeMax *= stackFactor;
        Chart.ScaleAxisData(axis, ScaledData::StackedTotals, stackFactor);
    }
    if (last) {
        Chart.UpperZone.Limit *= leftFactor;
        Chart.LowerZone.Limit *= leftFactor;
    }

    const bool zonesAllowLog =
        !last || Chart.LimitZoneMode <= 0 || (Chart.UpperZone.Limit > 0 && Chart.LowerZone.Limit > 0);
    Store(left, leftRange, zonesAllowLog && IsLogarithmic(left, leftRange));
    Store(right, rightRange, rightUsed && IsLogarithmic(right, rightRange));
    left.SavedMin = left.RangeMin;
    left.SavedMax = left.RangeMax;
    NoteWidestNumber(left, left.RangeMax);
    if (rightUsed)
        NoteWidestNumber(right, right.RangeMax);
    NoteWidestNumber(left, left.RangeMin);
    if (rightUsed)
        NoteWidestNumber(right, right.RangeMin);

    if (last)
        PlaceLimitZones(left);
    if (leftFound && (rightFound || !rightUsed) && (XFound || !last)) {
        const double margin = Margin(left.RangeMax - left.RangeMin);
        AddMargin(left.RangeMin, left.RangeMax, left.RangeMode, margin);
    }
    if (rightUsed && rightFound) {
        const double margin = Margin(right.RangeMax - right.RangeMin);
        AddMargin(right.RangeMin, right.RangeMax, right.RangeMode, margin);
    }
    // The stack gets a margin for its own axis and for each one below it.
    if (Stacking && axis >= Chart.StackedAxis && left.RangeMode != BothFixed) {
        const double margin = Margin(Chart.StackedRangeMax - Chart.StackedRangeMin);
        AddMargin(Chart.StackedRangeMin, Chart.StackedRangeMax, left.RangeMode, margin);
    }
    return Finish(left, right, ownRight, rightUsed);
}

// Takes a power of ten out of the numbers of a scale, or out of its data. Returns the factor of the data.
double RangeFinder::TakeOutExponent(AxisScale &scale, Range &range, ScaledData data, int axis)
{
    if (!Chart.AutoExponent || (Chart.ObjectType == QCPGRAPH && Chart.PolarMode != 0))
        return 1;
    // Fixed ends count in the unit of the data, which must stay then.
    if (Chart.ScaleDataInPlace && scale.RangeMode != 0)
        return 1;
    const bool points = data == ScaledData::BottomX && Chart.PointIndexX;
    const std::optional<int> exponent = ExponentOf(range, !points);
    if (!exponent)
        return 1;
    if (!Chart.ScaleDataInPlace) {
        scale.Exponent = *exponent;
        return 1;
    }
    // A single-precision factor like the data, unless it is too large or small for one.
    double factor = TimesPowerOfTen(1, -*exponent);
    if (std::isnormal(float(factor)))
        factor = float(factor);
    Chart.ScaleAxisData(axis, data, factor);
    range.Min *= factor;
    range.Max *= factor;
    scale.Exponent += *exponent;
    return factor;
}

// The part of a day that the axis leaves out, and where the axis ends without these parts and the weekends.
void RangeFinder::FindDailyWindow()
{
    constexpr double anyDay = 35000; // gives a time of day a date that can be taken apart
    const auto timeOfDay = [](double date) { return date > 1 ? date - std::floor(date) : date; };
    const double open = timeOfDay(Chart.DateStart), close = timeOfDay(Chart.DailyWindowEnd);
    Chart.DailyGap = 1 - (close - open);

    DateTimeRec time = {};
    double serial = open + anyDay;
    QCdecipherserialdate(&serial, &time, 1);
    Chart.DailyWindowStartHour = time.hour;
    Chart.DailyWindowStartMinute = time.minute;
    serial = close + anyDay;
    QCdecipherserialdate(&serial, &time, 1);
    Chart.DailyWindowEndHour = time.hour;
    Chart.DailyWindowEndMinute = time.minute;

    const double first = std::floor(Chart.XAxis.RangeMin), last = std::floor(Chart.XAxis.RangeMax);
    Chart.FirstSunday = 0;
    for (int i = 0; i < 7 && first + i <= last && !Chart.FirstSunday; ++i) {
        DateTimeRec date = {};
        date.weekday = -1; // stays for numbers that are no dates
        serial = first + i;
        QCdecipherserialdate(&serial, &date, Chart.DateTimeMode == 2 ? 2 : 1);
        if (date.weekday == 0)
            Chart.FirstSunday = TruncToInt(serial);
    }
    constexpr int weekend = 2;
    const double days = last - first;
    Chart.CompressedXMax = Chart.FirstSunday
                               ? Chart.XAxis.RangeMax - (days - weekend) * Chart.DailyGap - weekend
                               : Chart.XAxis.RangeMax - days * Chart.DailyGap;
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

// The data table of a Graph makes its columns as wide as the widest end of all scales.
void RangeFinder::NoteWidestNumber(const AxisScale &scale, double end)
{
    constexpr size_t longestNumber = 35;
    if (Chart.ObjectType != QCGRAPH)
        return;
    const double value = Chart.ScaleDataInPlace ? end : TimesPowerOfTen(end, -scale.Exponent);
    const size_t length = FormatFixed(value, 3).size();
    if (length <= longestNumber && int(length) > Chart.WidestValueLength) {
        Chart.WidestValueLength = int(length);
        Chart.WidestValue = value;
    }
}

double RangeFinder::Margin(double width) const
{
    const double margin = Chart.RangeMarginPercent / 100.0 * width;
    return margin == 0 && Chart.RangeMarginPercent != 0 ? 1 : margin;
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
    const auto writeBack = [](const AxisScale &from, AxisScale &to) {
        if (!MaxFixed(to.RangeMode))
            to.ManualMax = DataValue(from, from.RangeMax);
        if (!MinFixed(to.RangeMode))
            to.ManualMin = DataValue(from, from.RangeMin);
    };
    writeBack(scale, scale);
    writeBack(ownData ? otherSide : scale, otherSide);
    return true;
}

} // namespace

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
                scale(DataArrays[DataZ], cell, MissingZ(*this));
        }
    }
}
