// The gaps between separated bands: vertical lines across the graph leave them out, and they are painted in
// the colour of the desk.
#include "graph2d/BaseGrph.h"

#include <algorithm>

namespace {

// Calls visit(i, next) for the neighbouring bands, where i is the first axis position of the upper band and
// next that of the band below. Axes of one group share a band.
template <typename Visit> void ForNeighbouringBands(const BaseGrph &chart, Visit visit)
{
    const int count = std::min(chart.VisibleAxes.GetSize(), int(chart.AxisRects.size()));
    const bool shared = !chart.AxisGroupCounts.IsEmpty();
    for (int i = 0; i < count;) {
        int next = i + 1;
        while (shared && next < count &&
               chart.AxisFrameRect[size_t(next)].top == chart.AxisFrameRect[size_t(i)].top)
            ++next;
        if (next < count)
            visit(size_t(i), size_t(next));
        i = next;
    }
}

} // namespace

void BaseGrph::ComputeAxisGaps()
{
    AxisGaps.clear();
    // Legend and tables of the first band.
    if (GraphRect.top < AxisRects[0].top)
        AxisGaps.push_back({GraphRect.top, AxisRects[0].top});
    ForNeighbouringBands(*this, [this](size_t upper, size_t lower) {
        AxisGaps.push_back({AxisRects[upper].bottom, AxisRects[lower].top});
    });
}

void BaseGrph::DrawGapLine(DeviceContext &dc, int x, int y1, int y2) const
{
    int from = std::min(y1, y2);
    const int to = std::max(y1, y2);
    const auto line = [&](int top, int bottom) {
        if (top < bottom) {
            dc.MoveTo(x, top);
            dc.LineTo(x, bottom);
        }
    };
    for (const AxisGap &gap : AxisGaps) {
        if (gap.End <= from || gap.Start >= to)
            continue;
        line(from, gap.Start);
        from = gap.End;
    }
    line(from, to);
}

void BaseGrph::DrawAxisSeparators(DeviceContext &dc) const
{
    if (WorkingColors.DeskBackColor == Transparent || MultiAxisStyle != 1)
        return;
    StateGuard guard(dc);
    const auto paint = [&](int top, int bottom) {
        if (top < bottom)
            dc.FillRect({GraphRect.left, top, GraphRect.right, bottom},
                        Brush::Solid(WorkingColors.DeskBackColor));
    };
    ForNeighbouringBands(*this, [&](size_t upper, size_t lower) {
        paint(AxisFrameRect[upper].bottom, AxisFrameRect[lower].top);
    });
    paint(GraphRect.top, AxisFrameRect[0].top);
}
