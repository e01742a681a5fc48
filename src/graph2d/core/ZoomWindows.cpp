#include "graph2d/core/ZoomWindows.h"
#include "graph2d/core/ScaleRange.h"

#include <algorithm>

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
    const auto moves = [](const ZoomWindow &window) { return window.Scale->Used && window.Room() != 0; };
    const auto leading = std::find_if(windows.begin(), windows.end(), moves);
    if (leading != windows.end())
        std::iter_swap(windows.begin(), leading);
    return windows;
}

} // namespace

void ZoomWindow::MoveTo(double place) const
{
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
