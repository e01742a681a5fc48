// The parts of the window that a page of points or appended data alter.
#include "graph2d/BaseGrph.h"

namespace {

// Takes logical units. A window that shows the chart in the place of its own paints by itself.
void Repaint(const BaseGrph &chart, RECT area)
{
    if (chart.AlternateTargetWindow) {
        SendMessageA(chart.AlternateTargetWindow, RepaintRequest, 0, LPARAM(&area));
        return;
    }
    const RECT client = chart.GetChartClientRect();
    const Extent image = chart.LogicalExtent;
    // Lines may lie on the right and bottom edge, which a rectangle leaves out.
    const RECT pixels = {MapExtent(area.left, image.Width, client.right),
                         MapExtent(area.top, image.Height, client.bottom),
                         MapExtent(area.right + 1, image.Width, client.right) + 1,
                         MapExtent(area.bottom + 1, image.Height, client.bottom) + 1};
    if (chart.HasWindow())
        InvalidateRect(chart.Handle(), &pixels, false);
}

// An axis above or below the graph with its numbers.
void AddStrip(RECT &area, const AxisStrips &strips, bool above)
{
    const int height = strips.Labels + 2 * strips.Ticks;
    if (above)
        area.top -= height;
    else
        area.bottom += height;
}

} // namespace

void BaseGrph::InvalidateImage()
{
    const int frame = FocusRectEnabled ? 1 : 0;
    Repaint(*this, {frame, frame, LogicalExtent.Width - frame, LogicalExtent.Height - frame});
}

void BaseGrph::InvalidateGraphArea(bool withAxisBand)
{
    if (WorkingStyle.GraphTableDisplay == TableOnly)
        return;
    RECT area = GraphRect;
    if (withAxisBand && HorizontalBarMode) {
        area.left -= LeftStrips.Labels + TextSize.Width;
    } else if (withAxisBand && XDrawn.Used) {
        // Labels may reach beyond the ends of their axis. The focus frame stays.
        const int frame = FocusRectEnabled ? 1 : 0;
        area.left = frame;
        area.right = LogicalExtent.Width - frame;
        AddStrip(area, BottomStrips, XAxisPositionsSwapped);
    }
    const bool textsAbove =
        (WorkingStyle.ShowAnnotations && !MarginSample2.empty()) || VertLineAnnotations.Shown;
    if (TopXDrawn.Used || textsAbove)
        AddStrip(area, TopStrips, !XAxisPositionsSwapped);
    Repaint(*this, area);
}

void BaseGrph::InvalidateTableArea()
{
    if (WorkingStyle.GraphTableDisplay == GraphOnly)
        return;
    RECT area = DataTableRect;
    if (WorkingStyle.GraphTableDisplay == TableOnly) // the point labels stand above the table
        area.top -= BottomStrips.Labels + BottomStrips.Ticks;
    Repaint(*this, area);
}
