// The range that every scale shows in the next image. It differs from the range of the data where data take a
// part of their axis only, where values are stacked or counted, and while the chart is zoomed.
#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/BarSpacing.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/core/ZoomWindows.h"

#include <algorithm>
#include <cmath>

namespace {

void SetRange(DrawnScale &drawn, double min, double max)
{
    drawn.Min = min;
    drawn.Max = max;
    drawn.Log = 0;
    drawn.DataSpanMin = drawn.DataSpanMax = 0;
}

// The computed range; or a wider one in which the data take their share.
void TakeRange(const AxisScale &scale, DrawnScale &drawn)
{
    SetRange(drawn, scale.RangeMin, scale.RangeMax);
    drawn.Log = scale.Log;
    if (scale.ExpandLowPercent <= 0)
        return;
    const double width = (scale.RangeMax - scale.RangeMin) * 100 / scale.ExpandLowPercent;
    drawn.Min = scale.RangeMin - scale.ExpandShiftPercent / 100.0 * width;
    drawn.Max = drawn.Min + width;
    drawn.DataSpanMin = scale.RangeMin;
    drawn.DataSpanMax = scale.RangeMax;
}

void TakeExtraAxis(const ExtraAxisRec &axis, DrawnScale &drawn)
{
    SetRange(drawn, axis.Min, axis.Max);
    drawn.Log = axis.LogScale;
}

// The scale that shows the stack, in percent or in the unit of the data.
void TakeStackRange(BaseGrph &chart)
{
    const int shown = chart.VisibleAxes.GetSize();
    const int position =
        int(std::find(chart.VisibleAxes.begin(), chart.VisibleAxes.end(), uint32_t(chart.StackedAxis)) -
            chart.VisibleAxes.begin());
    if (!chart.StackedSide || position == shown)
        return;
    const bool right = chart.StackedSide == StackAtRight;
    DrawnScale &drawn = (right ? chart.RightDrawn : chart.LeftDrawn)[size_t(position)];
    const Range range = RangeOfStack(chart);
    SetRange(drawn, range.Min, range.Max);
    // Lines beside the stack may lie above it.
    const AxisScale &scale = (right ? chart.RightAxis : chart.LeftAxis)[size_t(chart.StackedAxis)];
    if (!chart.StackedPercentSide && !MaxFixed(scale.RangeMode) && !scale.Log)
        drawn.Max = std::max(drawn.Max, scale.RangeMax);
}

int BinsFor(int values)
{
    constexpr struct {
        int Below;
        int Bins;
    } table[] = {{30, 7}, {70, 9}, {150, 11}, {250, 13}};
    for (const auto &row : table) {
        if (values < row.Below)
            return row.Bins;
    }
    return 15;
}

// Counts the values of every subset in use.
void BuildHistogramBins(BaseGrph &chart)
{
    const AxisScale &scale = chart.LeftAxis[0];
    const NCUIntArray &subsets = *chart.SubsetsInUse, &points = *chart.VisiblePointList;
    const int bins = BinsFor(points.GetSize());
    chart.HistogramBins = bins;
    chart.HistogramBinWidth = (scale.SavedMax - scale.SavedMin) / bins;

    std::vector<int> counts(size_t(bins) * size_t(subsets.GetSize()));
    for (int i = 0; i < subsets.GetSize(); ++i) {
        if (chart.FlatSubsets.Contains(subsets[i]) || chart.RightAxisSubsetLists[0].Contains(subsets[i]))
            continue;
        for (uint32_t point : points) {
            const double value = chart.YAt(chart.Cell(int(subsets[i]), int(point)));
            if (value == chart.NullValue || !(std::abs(value) < LargestValue))
                continue;
            // A logarithm below the range, or none at all, belongs to the first bin.
            const double place = scale.Log ? std::log10(value) : value;
            const int bin = TruncToInt(std::ceil((place - scale.SavedMin) / chart.HistogramBinWidth));
            ++counts[size_t(i * bins + std::clamp(bin, 1, bins) - 1)];
        }
    }
    chart.HistogramTop = 1 + (counts.empty() ? 0 : *std::max_element(counts.begin(), counts.end()));
    chart.HistogramCounts.RemoveAll();
    for (int count : counts)
        chart.HistogramCounts.Add(float(count));
}

// The width of a date axis without the hours and weekends that it leaves out.
void MeasureDateAxis(BaseGrph &chart)
{
    DrawnScale &drawn = chart.XDrawn;
    chart.WindowDrawMin = drawn.Min;
    chart.WindowDrawMax = chart.Zoomed ? drawn.Max : chart.CompressedXMax + (drawn.Max - chart.LastOpenDate);
    drawn.Width = chart.WindowDrawMax - chart.WindowDrawMin;
}

void TakeWidth(DrawnScale &drawn)
{
    drawn.Width = drawn.Max - drawn.Min;
}

// A scale that is drawn needs a width.
bool Check(const DrawnScale &drawn)
{
    if (drawn.Used && (drawn.Width == 0 || !std::isfinite(drawn.Width))) {
        Report(Diagnostic::InvalidData);
        return false;
    }
    return true;
}

} // namespace

bool BaseGrph::PrepareDrawRanges()
{
    OrderZoomWindows(*this);
    if (UseVisibleLists) {
        if (!ComputeAxisRanges()) {
            Drawable = 0;
            return false;
        }
        FindBarSpacing(*this);
    }
    const ShownWindows shown(*this);
    LeaveRoomForBars(*this);
    if (XDrawn.Used)
        TakeRange(XAxis, XDrawn);
    if (TopXDrawn.Used)
        TakeRange(TopXAxis, TopXDrawn);
    if (ObjectType == QCSGRAPH) {
        for (size_t i = 0; i < ExtraAxes.size(); ++i) {
            TakeExtraAxis(ExtraAxes[i], ExtraDrawn[i]);
            TakeExtraAxis(ExtraTopAxes[i], ExtraTopDrawn[i]);
        }
    }
    if (PointIndexX) {
        const int points =
            WorkingPlotSet.PointsPerPage < PointCount ? VisiblePointList->GetSize() : PointCount;
        for (DrawnScale *drawn : {&XDrawn, &TopXDrawn})
            SetRange(*drawn, 1 - PointAxisPad, points + PointAxisPad);
    }
    const size_t positions = size_t(VisibleAxes.GetSize());
    for (size_t i = 0; i < positions; ++i) {
        const size_t axis = VisibleAxes[int(i)];
        if (LeftDrawn[i].Used)
            TakeRange(LeftAxis[axis], LeftDrawn[i]);
        if (RightDrawn[i].Used)
            TakeRange(RightAxis[axis], RightDrawn[i]);
    }
    TakeStackRange(*this);
    if (HistogramMode) {
        BuildHistogramBins(*this);
        SetRange(XDrawn, 0, HistogramBins + 1);
        SetRange(LeftDrawn[0], 0, HistogramTop);
        SetRange(RightDrawn[0], 0, HistogramTop); // subsets with methods of their own may belong to it
    } else if (Zoomed) {
        shown.FollowScales();
        TakeZoomWindows(*this);
    }

    if (DailyWindowMode)
        MeasureDateAxis(*this);
    else
        TakeWidth(XDrawn);
    TakeWidth(TopXDrawn);
    std::for_each(ExtraDrawn.begin(), ExtraDrawn.end(), TakeWidth);
    std::for_each(ExtraTopDrawn.begin(), ExtraTopDrawn.end(), TakeWidth);
    std::for_each(LeftDrawn.begin(), LeftDrawn.end(), TakeWidth);
    std::for_each(RightDrawn.begin(), RightDrawn.end(), TakeWidth);

    bool ready = Check(XDrawn) && Check(TopXDrawn);
    for (size_t i = 0; ready && i < positions; ++i)
        ready = Check(LeftDrawn[i]) && Check(RightDrawn[i]);
    return ready;
}
