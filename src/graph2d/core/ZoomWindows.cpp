/*
 * Pairs the scales of a zoomed chart with their whole ranges, so that a window can be moved along
 * its axis, and turns the windows into the ranges to be drawn. ZoomMin and ZoomMax are the shared
 * state: MoveTo, OrderZoomWindows and FollowScales rewrite them, TakeZoomWindows copies them to
 * Min and Max. A ShownWindows must be made before the scales change and used once Min and Max are
 * whole again; TakeZoomWindows overwrites those, so it comes last.
 */
#include "graph2d/core/ZoomWindows.h"
#include "graph2d/core/ScaleRange.h"

#include <algorithm>
#include <cmath>

namespace {

Range WholeRange(const BaseGrph &chart, size_t axis, AxisSide side)
{
    const bool stacks = chart.StackedSide == (side == AxisSide::Right ? StackAtRight : StackAtLeft);
    if (stacks && axis == size_t(chart.StackedAxis))
        return RangeOfStack(chart);
    const AxisScale &scale = (side == AxisSide::Right ? chart.RightAxis : chart.LeftAxis)[axis];
    return {scale.RangeMin, scale.RangeMax};
}

std::vector<ZoomWindow> LeadingFirst(std::vector<ZoomWindow> windows)
{
    // A window as wide as its axis has no room and cannot lead. When no window qualifies, the
    // order stays as it is.
    const auto moves = [](const ZoomWindow &window) { return window.Scale->Used && window.Room() != 0; };
    const auto leading = std::find_if(windows.begin(), windows.end(), moves);
    if (leading != windows.end())
        std::iter_swap(windows.begin(), leading);
    return windows;
}

template <typename Visit> void ForZoomedScales(BaseGrph &chart, Visit visit)
{
    if (!chart.Zoomed)
        return;
    visit(chart.XDrawn);
    visit(chart.TopXDrawn);
    std::for_each(chart.LeftDrawn.begin(), chart.LeftDrawn.end(), visit);
    std::for_each(chart.RightDrawn.begin(), chart.RightDrawn.end(), visit);
}

// After its scale has changed between a linear and a logarithmic one.
void Convert(DrawnScale &drawn)
{
    // Log already has its new value here, while the ends are still in the old units: 10 to 1000
    // becomes 1 to 3, or 1 to 3 becomes 10 to 1000.
    const auto convert = [&drawn](double end) {
        return drawn.Log ? std::log10(end) : std::min(std::pow(10.0, end), LargestValue);
    };
    // What has no logarithm lies beyond the scale.
    const double min = drawn.Log && drawn.ZoomMin <= 0 ? drawn.Min : convert(drawn.ZoomMin);
    const double max = convert(drawn.ZoomMax);
    // An upper end of 0 or less has no finite logarithm; the comparison then fails and the whole
    // range is taken.
    const bool isRange = min < max;
    drawn.ZoomMin = isRange ? min : drawn.Min;
    drawn.ZoomMax = isRange ? max : drawn.Max;
}

// Scaled data are small numbers; a zoom must stay wide enough to tell them apart.
void KeepZoomWidth(DrawnScale &drawn)
{
    const bool small = std::abs(drawn.ZoomMin) < 1 && std::abs(drawn.ZoomMax) < 1;
    const double least = small ? 0.000005f : 0.00003f;
    // Only the low end gives way: 0.5 to 0.500001 becomes 0.499996 to 0.500001.
    drawn.ZoomMin = std::min(drawn.ZoomMin, drawn.ZoomMax - least);
}

void TakeZoom(DrawnScale &drawn)
{
    drawn.Min = drawn.ZoomMin;
    drawn.Max = drawn.ZoomMax;
}

} // namespace

void ZoomWindow::MoveTo(double place) const
{
    // Read before the ends change, as both depend on them. On an axis from 0 to 100 a window from
    // 20 to 40 has a room of 80, so place 0.5 moves it to 40 to 60.
    const double width = Width(), min = Whole.Min + place * Room();
    Scale->ZoomMin = min;
    Scale->ZoomMax = min + width;
}

std::vector<ZoomWindow> ZoomedValueScales(BaseGrph &chart)
{
    // The windows stand in the order of the zoomed axes.
    const NCUIntArray &axes = chart.ZoomAxes.IsEmpty() ? chart.VisibleAxes : chart.ZoomAxes;
    const size_t count = std::clamp<size_t>(size_t(axes.GetSize()), 1, chart.LeftDrawn.size());
    std::vector<ZoomWindow> windows;
    for (const AxisSide side : {AxisSide::Left, AxisSide::Right}) {
        auto &scales = side == AxisSide::Right ? chart.RightDrawn : chart.LeftDrawn;
        for (size_t slot = 0; slot < count; ++slot) {
            // The slot picks the window and the axis number its range: with zoomed axes 2 and 0,
            // slot 0 goes with the range of axis 2.
            const size_t axis = std::min<size_t>(axes[int(slot)], chart.LeftAxis.size() - 1);
            windows.push_back({&scales[slot], WholeRange(chart, axis, side)});
        }
    }
    return LeadingFirst(std::move(windows));
}

std::vector<ZoomWindow> ZoomedXScales(BaseGrph &chart)
{
    const double end = chart.DailyWindowMode ? chart.CompressedXMax : chart.XAxis.RangeMax;
    std::vector<ZoomWindow> windows = {
        {&chart.XDrawn, {chart.XAxis.RangeMin, end}},
        {&chart.TopXDrawn, {chart.TopXAxis.RangeMin, chart.TopXAxis.RangeMax}}};
    for (size_t i = 0; i < chart.ExtraAxes.size(); ++i) {
        windows.push_back({&chart.ExtraDrawn[i], {chart.ExtraAxes[i].Min, chart.ExtraAxes[i].Max}});
        windows.push_back({&chart.ExtraTopDrawn[i], {chart.ExtraTopAxes[i].Min, chart.ExtraTopAxes[i].Max}});
    }
    return LeadingFirst(std::move(windows));
}

void OrderZoomWindows(BaseGrph &chart)
{
    ForZoomedScales(chart, [](DrawnScale &drawn) {
        if (drawn.ZoomMin > drawn.ZoomMax)
            std::swap(drawn.ZoomMin, drawn.ZoomMax);
    });
}

ShownWindows::ShownWindows(BaseGrph &chart)
{
    ForZoomedScales(chart, [this](DrawnScale &drawn) {
        // A scale that showed something else has no view to preserve and is left out.
        if (ShowsZoom(drawn))
            windows.push_back({&drawn, drawn.Log});
    });
}

void ShownWindows::FollowScales() const
{
    for (const Window &window : windows) {
        // The noted Log is not updated, so a second call would convert the same ends twice.
        if (window.Scale->Log != window.Log)
            Convert(*window.Scale);
    }
}

void TakeZoomWindows(BaseGrph &chart)
{
    if (chart.ObjectType == QCSGRAPH) {
        if (chart.ScaleDataInPlace)
            KeepZoomWidth(chart.XDrawn);
        TakeZoom(chart.XDrawn);
        TakeZoom(chart.TopXDrawn);
        std::for_each(chart.ExtraDrawn.begin(), chart.ExtraDrawn.end(), TakeZoom);
        std::for_each(chart.ExtraTopDrawn.begin(), chart.ExtraTopDrawn.end(), TakeZoom);
    }
    // These scales follow the data in view.
    if (chart.UseVisibleLists)
        return;
    // They show their whole ranges, with any method.
    if (chart.ZoomDirection == BaseGrph::ZoomAcross) {
        for (auto *scales : {&chart.LeftDrawn, &chart.RightDrawn}) {
            for (DrawnScale &drawn : *scales) {
                drawn.ZoomMin = drawn.Min;
                drawn.ZoomMax = drawn.Max;
            }
        }
        return;
    }
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        // The windows stand in the order of the zoomed axes, of which some may have lost their subsets since.
        const auto zoomed = std::find(chart.ZoomAxes.begin(), chart.ZoomAxes.end(), chart.VisibleAxes[i]);
        // With zoomed axes 0, 1, 2 and visible axes 0, 2, position 1 shows axis 2 and reads its
        // window from slot 2.
        const size_t slot = size_t(zoomed == chart.ZoomAxes.end() ? i : zoomed - chart.ZoomAxes.begin());
        DrawnScale &left = chart.LeftDrawn[size_t(i)], &right = chart.RightDrawn[size_t(i)];
        if (left.Used) {
            if (chart.ScaleDataInPlace)
                KeepZoomWidth(chart.LeftDrawn[slot]);
            left.Min = chart.LeftDrawn[slot].ZoomMin;
            left.Max = chart.LeftDrawn[slot].ZoomMax;
        }
        if (right.Used) {
            right.Min = chart.RightDrawn[slot].ZoomMin;
            right.Max = chart.RightDrawn[slot].ZoomMax;
        }
    }
}
