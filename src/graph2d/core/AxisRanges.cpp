// The ranges of all scales of a chart, and what is decided with them: logarithms, powers of ten, margins and
// limit zones.
#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "graph2d/core/BarSpacing.h"
#include "graph2d/core/Bubbles.h"
#include "graph2d/core/ContourScale.h"
#include "graph2d/core/DataRanges.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/core/ScaledData.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

namespace {

// LimitZoneMode and VertZoneMode
constexpr int FirstZone = 1, SecondZone = 2;
constexpr bool HasZone(int mode, int zone)
{
    return mode > 0 && (mode & zone) != 0;
}

// Limits that have no logarithm keep their scale linear.
bool ZonesAllowLog(int mode, const LimitZone &first, const LimitZone &second)
{
    return (!HasZone(mode, FirstZone) || first.Limit > 0) && (!HasZone(mode, SecondZone) || second.Limit > 0);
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

// One computation of all ranges.
class RangeFinder {
public:
    explicit RangeFinder(BaseGrph &chart) : Chart(chart), Axes(std::min(chart.AxisSubsetCounts.GetSize(), 6))
    {
    }

    bool Run();

private:
    void PrepareSettings();
    void TakeStack();
    bool FindXRanges();
    bool FindYRanges(int axis);
    void FindContourRange();
    void FindUndivided(DataCoordinate data);

    void ChooseStackEnds(int leftMode);
    void TakeOutExponents(int axis, WorkingScale &left, WorkingScale &right);
    double TakeOutExponent(WorkingScale &working);
    void MakeRoomForZones(AxisScale &scale);
    void FindZonesInRange(const AxisScale &scale);
    void NoteWidestNumbers(const AxisData &data, const WorkingScale &left, const WorkingScale &right);
    double Margin(double width) const;
    void AddMargin(AxisScale &scale, double width, bool zeroStays) const;
    void AddMarginTo(const WorkingScale &working) const;
    void AddXMargin(const WorkingScale &bottom) const;
    bool Finish(AxisScale &scale, AxisScale &otherSide, bool ownData, bool used);

    BaseGrph &Chart;
    const int Axes;
    DataRanges Data;
    int XExponentBefore = 0;
    bool XFound = true; // both X axes have data
    bool Stacking = false;
};

bool RangeFinder::Run()
{
    if (Axes == 0)
        return true;
    FollowScales(Chart);
    PrepareSettings();
    Chart.RoomForBubbles = ShowsBubbles(Chart);
    Data = ReadDataRanges(Chart, Axes);
    TakeStack();
    FindContourRange();
    FindUndivided(DataX);
    if (!FindXRanges())
        return false;
    if (FollowsZoom(Chart))
        Data = ReadRangesInView(Chart, Axes);
    FindUndivided(DataY);
    for (int axis = 0; axis < Axes; ++axis) {
        if (!FindYRanges(axis))
            return false;
    }
    for (HostAccess &access : Chart.HostAccesses)
        access.EndRun();
    return true;
}

void RangeFinder::PrepareSettings()
{
    Chart.WidestValue = 100;
    Chart.WidestValueLength = 0;
    if (!Chart.PointIndexX)
        Chart.NoStacking = 1;
    Stacking = Chart.PointIndexX && !Chart.NoStacking;

    XExponentBefore = Chart.XAxis.Exponent;
    const auto prepare = [this](AxisScale &scale) {
        scale.BeginExponent(Chart.ScaleDataInPlace != 0);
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

void RangeFinder::TakeStack()
{
    Chart.StackedAxis = Data.StackedAxis;
    Chart.NoPercentStacking = 0;
    if (!Stacking)
        return;

    const Range ends = AddUpStack(Chart, Data.Stack, &Chart.StackedTotals);
    Chart.StackedRangeMin = ends.Min;
    Chart.StackedRangeMax = ends.Max;
    Chart.NoPercentStacking = Chart.StackedRangeMin < 0;
    if (!IsEmpty(Data.StackStart)) {
        Chart.StackedRangeMin = Data.StackStart.Min;
        Chart.StackedRangeMax += Data.StackStart.Max;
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
    const bool contours = HasContours(Chart);
    if (Chart.ObjectType == QCGRAPH || !(contours || Chart.AllowMethod.Bubble))
        return;
    Range z = Data.Z;
    ChooseEnds(z, contours ? Chart.ContourRangeMode : 0, {Chart.ContourMin, Chart.ContourMax}, {0, 100});
    Chart.ContourRangeMin = z.Min;
    Chart.ContourRangeMax = z.Max;
}

// A single date: a tenth of its number would be years. Beside closed hours the range must not leave the day.
Range HoursAround(double date, bool inDay)
{
    const double time = date - std::floor(date);
    return inDay ? Range{date - time / 2, date + (1 - time) / 2} : Range{date - 0.5, date + 0.5};
}

// New values may be undivided where the host has read divided ones before. All scales are asked before one of
// them takes a power out of its data.
void RangeFinder::FindUndivided(DataCoordinate data)
{
    bool any = false;
    const auto ask = [&any](const AxisScale &scale, const Range &values) {
        any |= scale.IsGivenBack(ManualRange(scale), values);
    };
    if (!Chart.HostAccesses[data].Given.AreAll)
        return;
    if (data == DataX) {
        ask(Chart.XAxis, Data.BottomX);
        ask(Chart.TopXAxis, Data.TopX);
    }
    for (int axis = 0; data == DataY && axis < Axes; ++axis) {
        ask(Chart.LeftAxis[size_t(axis)], Data.Axes[size_t(axis)].Left);
        ask(Chart.RightAxis[size_t(axis)], Data.Axes[size_t(axis)].Right);
    }
    if (any)
        GiveExponentsBack(Chart, data);
}

bool RangeFinder::FindXRanges()
{
    // Only data can tell that they are no dates: a live chart may have none yet.
    if (Chart.ObjectType == QCSGRAPH && !Chart.PointIndexX && Data.BottomX.Min < 0)
        Chart.DateTimeMode = 0;
    const bool topSubsets = Data.TopXSubsets || !Chart.LastSubsets.IsEmpty();
    const bool ownTop = topSubsets && !Chart.PointIndexX; // points have the same numbers on both axes

    WorkingScale bottom = {Chart.XAxis,
                           Chart.PointIndexX ? Range{1, double(Chart.PointCount)} : Data.BottomX};
    if (Chart.DateTimeMode && !Chart.PointIndexX && bottom.Ends.Min == bottom.Ends.Max)
        bottom.Ends = HoursAround(bottom.Ends.Min, Chart.DailyWindowMode != 0);
    ChooseEnds(bottom, KeptXRange(bottom.Scale));
    WorkingScale top = {Chart.TopXAxis, ownTop ? Data.TopX : bottom.Ends,
                        topSubsets || Chart.TopXAxis.ForceShown};
    ChooseEnds(top, KeptXRange(top.Scale));
    XFound = bottom.HasData && top.HasData;

    // Dates keep their numbers, and their axis the power of ten of its last ones. The top axis writes them as
    // plain ones, of which a power of ten may be taken, but never out of the data.
    if (Chart.ObjectType == QCSGRAPH && !Chart.DateTimeMode)
        TakeOutExponent(bottom);
    else if (Chart.ObjectType == QCSGRAPH && !Chart.ScaleDataInPlace && bottom.Scale.ExponentSetting == 0)
        bottom.Scale.Exponent = XExponentBefore;
    if (ownTop && !(Chart.DateTimeMode && Chart.ScaleDataInPlace))
        TakeOutExponent(top);

    StoreRange(bottom, Chart.ObjectType == QCSGRAPH && !Chart.DateTimeMode && IsLogarithmic(bottom) &&
                           ZonesAllowLog(Chart.VertZoneMode, Chart.LeftZone, Chart.RightZone));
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

bool RangeFinder::FindYRanges(int axis)
{
    const AxisData &data = Data.Axes[size_t(axis)];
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
        MakeRoomForZones(leftScale);
    if (right.HasData && (XFound || !last))
        AddMarginTo(left);
    AddMarginTo(right);
    if (last && leftScale.Log)
        FindZonesInRange(leftScale);
    // The stack gets a margin for its own axis and for each one below it.
    if (Stacking && axis >= Chart.StackedAxis && leftScale.RangeMode != BothFixed) {
        const double margin = Margin(Chart.StackedRangeMax - Chart.StackedRangeMin);
        ::AddMargin(Chart.StackedRangeMin, Chart.StackedRangeMax, leftScale.RangeMode, margin);
    }
    return Finish(leftScale, rightScale, ownRight, right.Used);
}

void RangeFinder::TakeOutExponents(int axis, WorkingScale &left, WorkingScale &right)
{
    const double leftFactor = TakeOutExponent(left), rightFactor = right.Used ? TakeOutExponent(right) : 1;
    // What is measured in the unit of the data follows them.
    const double stackFactor = Data.StackOnRight ? rightFactor : leftFactor;
    if (Stacking && axis == Chart.StackedAxis && stackFactor != 1) {
        Chart.StackedRangeMin *= stackFactor;
        Chart.StackedRangeMax *= stackFactor;
        MultiplyStack(Chart, stackFactor);
    }
}

// Takes a power of ten out of the numbers of a scale, or out of its data. Returns the factor of the data.
double RangeFinder::TakeOutExponent(WorkingScale &working)
{
    AxisScale &scale = working.Scale;
    // Only the host chooses those of Smith charts and stacked polar ones. Fixed ends count in the unit of the
    // data, which must stay then.
    const bool hostChooses = !Chart.AutoExponent || (Chart.ObjectType == QCPGRAPH && Chart.PolarMode != 0);
    if (hostChooses || (Chart.ScaleDataInPlace && scale.RangeMode != 0))
        return 1;
    const bool points = &scale == &Chart.XAxis && Chart.PointIndexX;
    const std::optional<int> exponent = ExponentOf(working.Ends, !points);
    if (!exponent)
        return 1;
    if (!Chart.ScaleDataInPlace) {
        scale.TakeFromNumbers(*exponent);
        return 1;
    }
    const double factor = TakeFromData(Chart, scale, *exponent);
    working.Ends.Min *= factor;
    working.Ends.Max *= factor;
    return factor;
}

// Zones far from the data are not drawn; for the others a linear scale makes room.
void RangeFinder::MakeRoomForZones(AxisScale &scale)
{
    LimitZone &upper = Chart.UpperZone, &lower = Chart.LowerZone;
    for (LimitZone *zone : {&upper, &lower, &Chart.LeftZone, &Chart.RightZone})
        zone->Shown = 1;
    const int mode = Chart.LimitZoneMode;
    if (mode <= 0 || scale.Log)
        return;

    const double width = scale.RangeMax - scale.RangeMin;
    const double reach = 0.333 * width, room = 0.2 * width;
    lower.Shown = scale.RangeMin - reach <= lower.Limit;
    upper.Shown = scale.RangeMax + reach >= upper.Limit;
    if (lower.Shown && HasZone(mode, SecondZone))
        scale.RangeMin = std::min(scale.RangeMin, lower.Limit - room);
    if (upper.Shown && HasZone(mode, FirstZone))
        scale.RangeMax = std::max(scale.RangeMax, upper.Limit + room);
}

// A logarithmic scale stays as it is.
void RangeFinder::FindZonesInRange(const AxisScale &scale)
{
    if (Chart.LimitZoneMode <= 0)
        return;
    Chart.LowerZone.Shown = std::log10(Chart.LowerZone.Limit) > scale.RangeMin;
    Chart.UpperZone.Shown = std::log10(Chart.UpperZone.Limit) < scale.RangeMax;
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
        // Logarithmic scales write out what the others leave to a letter.
        const AxisScale &scale = working.Scale;
        const int power = (Chart.ScaleDataInPlace ? scale.Exponent : 0) - (scale.Log ? 0 : scale.Exponent);
        const double value = TimesPowerOfTen(scale.NumbersNegated ? -end : end, power);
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
    double share = Chart.RangeMarginPercent / 100.0;
    if (Chart.RoomForBubbles && share != 0)
        share = std::max(share, 2.4 * double(LargestBubble(Chart)));
    const double margin = share * width;
    return margin == 0 && Chart.RangeMarginPercent != 0 ? 1 : margin;
}

void RangeFinder::AddMargin(AxisScale &scale, double width, bool zeroStays) const
{
    const double margin = Margin(width);
    const bool hasDates = &scale == &Chart.XAxis && Chart.DateTimeMode;
    if (!Chart.RoomForBubbles || hasDates)
        return ::AddMargin(scale.RangeMin, scale.RangeMax, scale.RangeMode, margin, zeroStays);
    // Bubbles near zero reach beyond it.
    if (!MinFixed(scale.RangeMode))
        scale.RangeMin -= margin;
    if (!MaxFixed(scale.RangeMode))
        scale.RangeMax += margin;
}

// Ranges without data come from the host or from the run before, which has given them their margin.
void RangeFinder::AddMarginTo(const WorkingScale &working) const
{
    AxisScale &scale = working.Scale;
    if (working.Used && working.HasData)
        AddMargin(scale, scale.RangeMax - scale.RangeMin, true);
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
        AddMargin(scale, end - scale.RangeMin, false);
        // Day 0 is no date.
        if (Chart.DateTimeMode && bottom.Ends.Min > 0 && scale.RangeMin == 0)
            scale.RangeMin = std::min(bottom.Ends.Min, 1.0);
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
        otherSide.RepeatExponent(scale);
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
    const std::vector<SubsetRole> roles = RolesOfSubsets(chart);
    bool bottomBars = false, topBars = false, onlyTopX = true;
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        for (uint32_t subset : chart.VisibleAxisSubsets[size_t(i)]) {
            const bool isTopX = subset < roles.size() && roles[subset].TopX;
            (isTopX ? topBars : bottomBars) |=
                TraitsOf(chart.MethodOfSubset(i, int(subset), false)).Ends == EndRoom::ForBars;
            onlyTopX &= isTopX;
        }
    }
    chart.BarsByTopX = topBars && !bottomBars; // where both have some, the bottom one counts
    const AxisScale &measure = onlyTopX ? chart.TopXAxis : chart.XAxis;
    const double share =
        topBars || bottomBars ? HalfBarGroup(chart, onlyTopX) / (measure.SavedMax - measure.SavedMin) : 0;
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
