#include "chart/interact/Repaint.h"

#include "chart/Rounding.h"

void RepaintArea(const RBaseEnt &chart, RECT area)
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

void DrawOnWindow(const RBaseEnt &chart, const std::function<void(DeviceContext &)> &draw)
{
    const HWND window = chart.OutputWindow();
    const HDC handle = GetDC(window);
    if (DeviceContext *const dc = DeviceContext::Find(handle))
        draw(*dc);
    ReleaseDC(window, handle);
}
