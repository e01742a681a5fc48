#include "chart/interact/Drag.h"
#include "chart/ChartCall.h"
#include "chart/interact/Repaint.h"

#include <utility>

// Inside each of its steps a drag calls the host, who may send mouse messages or destroy the chart: the copy
// keeps it in memory.

namespace {

bool HasMouse(const RBaseEnt &chart)
{
    return GetCapture() == chart.OutputWindow();
}

std::shared_ptr<Drag> EndDrag(RBaseEnt &chart)
{
    if (chart.CurrentDrag && HasMouse(chart)) // another window may have taken it
        ReleaseCapture();
    return std::exchange(chart.CurrentDrag, nullptr);
}

} // namespace

void BeginDrag(RBaseEnt &chart, std::shared_ptr<Drag> drag)
{
    CancelDrag(chart);
    if (chart.DataCursor.FollowsDrags()) // it comes back with the first move after the drag
        chart.DrawDataCursor(0, CursorDraw::Erase);
    chart.CurrentDrag = std::move(drag);
    SetCapture(chart.OutputWindow(), chart.Handle());
}

void CancelDrag(RBaseEnt &chart)
{
    if (const std::shared_ptr<Drag> drag = EndDrag(chart))
        drag->Cancel();
}

void InvertInWindow(const RBaseEnt &chart, const Drag &drag)
{
    DrawOnWindow(chart, [&drag](DeviceContext &dc) { drag.Invert(dc); });
}

void InvertLines(DeviceContext &dc, std::span<const POINT> corners)
{
    const int operation = dc.SetROP2(R2_NOT);
    const Pen before = dc.SelectPen({});
    dc.Polyline(corners);
    dc.SelectPen(before);
    dc.SetROP2(operation);
}

bool MoveDrag(RBaseEnt &chart, POINT client)
{
    const std::shared_ptr<Drag> drag = chart.CurrentDrag;
    if (!drag)
        return false;
    if (!HasMouse(chart)) { // the host shows the chart in another window now
        CancelDrag(chart);
        return false;
    }
    chart.LastMousePoint = client;
    return drag->Move(client);
}

bool DropDrag(RBaseEnt &chart, int keys, POINT client)
{
    const std::shared_ptr<Drag> drag = EndDrag(chart);
    if (drag)
        drag->Drop(keys, client);
    return drag != nullptr;
}
