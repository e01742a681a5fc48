// The parts of the window that a page of points or appended data alter.
#include "chart/interact/Repaint.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/SwappedAxes.h"

namespace {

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
    RepaintArea(*this, {frame, frame, LogicalExtent.Width - frame, LogicalExtent.Height - frame});
}

void BaseGrph::InvalidateGraphArea(bool withAxisBand)
{
    if (WorkingStyle.GraphTableDisplay == TableOnly)
        return;
    if (!AxesKept)
        return InvalidateImage();
    RECT area = GraphRect;
    if (withAxisBand && HorizontalBarMode) {
        area.left -= LeftStrips.Labels + TextSize.Width;
        area.top -= TextSize.Height / 2; // the outer labels reach beyond their axis
        area.bottom += TextSize.Height / 2;
    } else if (withAxisBand && XDrawn.Used) {
        // Labels may reach beyond the ends of their axis. The focus frame stays.
        const int frame = FocusRectEnabled ? 1 : 0;
        area.left = frame;
        area.right = LogicalExtent.Width - frame;
        AddStrip(area, BottomStrips, XAxesSwapped(*this));
    }
    const bool textsAbove =
        (WorkingStyle.ShowAnnotations && !MarginSample2.empty()) || VertLineAnnotations.Shown;
    if (TopXDrawn.Used || textsAbove)
        AddStrip(area, TopStrips, !XAxesSwapped(*this));
    RepaintArea(*this, area);
}

void BaseGrph::InvalidateTableArea()
{
    if (WorkingStyle.GraphTableDisplay == GraphOnly)
        return;
    RECT area = DataTableRect;
    area.left = FocusRectEnabled ? 1 : 0;            // the names of its rows stand beside it
    if (WorkingStyle.GraphTableDisplay == TableOnly) // the point labels stand above the table
        area.top -= BottomStrips.Labels + BottomStrips.Ticks;
    RepaintArea(*this, area);
}
