/*
 * Brings changes of the chart's image to the window that shows it: by invalidating the pixels
 * under a logical rectangle, by lending a device context for drawing at once, or by copying pixels
 * back from the kept bitmap. Only the first leaves the painting to a later message or to the
 * alternate window.
 */
#include "chart/interact/Repaint.h"

#include "chart/Rounding.h"
#include "chart/image/KeptSurface.h"

void RepaintArea(const RBaseEnt &chart, RECT area)
{
    if (chart.AlternateTargetWindow) {
        // SendMessageA returns after the receiver has handled the message, so the pointer to the
        // local `area` stays valid that long.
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

bool RestorePicture(const RBaseEnt &chart, DeviceContext &window, const RECT &area)
{
    KeptSurface kept(chart.MemoryDC, chart.MemoryBitmap);
    if (!kept.Context())
        return false;
    // The copy counts in pixels on both sides, so the kept context leaves its own mapping for that
    // time.
    const int mapping = kept.Context()->SetMapMode(MM_TEXT);
    window.BitBlt(area.left, area.top, area.right - area.left, area.bottom - area.top, *kept.Context(),
                  area.left, area.top);
    kept.Context()->SetMapMode(mapping);
    return true;
}
