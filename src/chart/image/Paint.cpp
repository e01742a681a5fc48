// Painting the chart's window. The picture is rendered once into a kept surface; as long as it does not
// change, painting copies that surface.
#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "chart/FlagScope.h"
#include "chart/image/KeptSurface.h"
#include "chart/image/SeeThrough.h"
#include "chart/interact/Drag.h"
#include "chart/interact/Repaint.h"
#include "platform/gdi/Pictures.h"

namespace {

void DeleteSurface(RBaseEnt &chart)
{
    if (DeviceContext *dc = DeviceContext::Find(chart.MemoryDC))
        DeleteContext(dc);
    if (chart.MemoryBitmap)
        DeleteObject(chart.MemoryBitmap);
    chart.MemoryDC = 0;
    chart.MemoryBitmap = 0;
}

// Painting the frame twice removes it.
void DrawFocusFrame(DeviceContext &dc, const RECT &client)
{
    const POINT corners[] = {{client.left, client.top},
                             {client.right - 1, client.top},
                             {client.right - 1, client.bottom - 1},
                             {client.left, client.bottom - 1},
                             {client.left, client.top}};
    InvertLines(dc, corners);
}

// The chart's own window is painted, too, while another one shows the chart.
RECT OwnClientRect(const RBaseEnt &chart)
{
    RECT client = {0, 0, chart.ImageSize.Width, chart.ImageSize.Height};
    GetClientRect(chart.Handle(), &client);
    return client;
}

} // namespace

void RBaseEnt::OnPaint()
{
    if (PaintInProgress)
        return;
    const ChartCall call(*this);
    const FlagScope painting(PaintInProgress);
    const bool isMarked = NeedsReinitialize || NeedsResetImage;
    if (!RebuildIfMarked())
        return;

    // Paintings that came up inside the rebuild have painted nothing. The cursor may have moved since it was
    // drawn: half of it would stay where it was.
    if (isMarked || DataCursor.Mode || DataCursor.Drawn)
        InvalidateRect(Handle(), nullptr, false);
    const RECT client = OwnClientRect(*this);
    const Extent size = {client.right, client.bottom};
    const BitmapSize needed = {size.Width, size.Height, PixelsPerUnit(Handle())};
    const bool fits = MemoryDC && GetBitmapSize(MemoryBitmap) == needed;
    const bool isKept = KeepMemoryDC && (fits || AllocateMemoryDC());
    if (isKept && ImageChanged)
        RenderPicture(*KeptSurface(MemoryDC, MemoryBitmap).Context(), size, ImageMetafile);
    const bool hasFocusFrame = FocusFrameShown && FocusRectEnabled;
    if (isKept && !hasFocusFrame && !HasCursorToDraw() && PaintWithBitmap(Handle(), MemoryBitmap)) {
        ImageChanged = 0;
        return;
    }

    RECT damaged = {};
    DeviceContext *dc = BeginPaint(Handle(), damaged);
    if (!dc)
        return;
    if (isKept) {
        RestorePicture(*this, *dc, damaged);
    } else {
        DeleteSurface(*this);
        RenderPicture(*dc, size, ImageMetafile);
        dc->SetMapMode(MM_TEXT);
    }
    ImageChanged = 0;

    if (hasFocusFrame)
        DrawFocusFrame(*dc, client);
    DrawDataCursor(dc->Handle(), CursorDraw::Paint);
    EndPaint(Handle());
}

bool RBaseEnt::RebuildIfMarked()
{
    // The host hears of every rebuild and may destroy the chart meanwhile.
    const ChartCall call(*this);
    if (NeedsReinitialize && AutoRebuild) {
        Report(Diagnostic::ForcedReinitializeAndImage);
        Reinitialize();
        if (call.Alive())
            ResetImage(ImageAction::Full, {});
    }
    if (call.Alive() && NeedsResetImage && AutoRebuild) {
        if (!std::exchange(ForcedImageTold, 1))
            Report(Diagnostic::ForcedImage);
        ResetImage(ImageAction::Full, {});
    }
    return call.Alive();
}

bool RBaseEnt::AllocateMemoryDC()
{
    DeleteSurface(*this);
    const RECT client = OwnClientRect(*this);
    MemoryBitmap = CreateBitmap({client.right, client.bottom, PixelsPerUnit(Handle())});
    if (!MemoryBitmap)
        return false;
    DeviceContext *dc = CreateMemoryContext();
    MemoryDC = dc->Handle();
    MapImage(*dc, {client.right, client.bottom});
    ImageChanged = 1; // the new surface is empty
    return true;
}

void RBaseEnt::RenderPicture(DeviceContext &dc, Extent surface, HMETAFILE picture)
{
    const RECT area = {0, 0, surface.Width, surface.Height};
    dc.SetMapMode(MM_TEXT);
    if (!picture || IsSeeThrough(*this)) // what stays transparent is white, not the picture before
        dc.FillRect(area, Brush::Solid(0xFFFFFF));
    PaintBackground(dc, area);
    MapImage(dc, surface);
    if (picture)
        dc.PlayMetaFile(picture);
    else if (!DoubleBuffer)
        DrawPlaceholderImage(dc);
}

void RBaseEnt::MapImage(DeviceContext &dc, Extent surface) const
{
    // An image built for this very surface needs no mapping: one unit is one pixel.
    const bool fits = surface.Width == LogicalExtent.Width && surface.Height == LogicalExtent.Height;
    dc.SetMapMode(fits ? MM_TEXT : MM_ANISOTROPIC);
    dc.SetWindowExt(LogicalExtent.Width, LogicalExtent.Height);
    dc.SetViewportExt(surface.Width, surface.Height);
}

void RBaseEnt::DrawPlaceholderImage(DeviceContext &dc) const
{
    const StateGuard guard(dc);
    dc.SetWindowExt(LogicalExtent.Width, LogicalExtent.Height);
    dc.FillRect({0, 0, LogicalExtent.Width + 1, LogicalExtent.Height + 1}, Brush::Solid(0xFFFFFF));
    dc.SelectPen({});
    dc.SelectBrush(Brush::Hollow());
    constexpr RECT ellipses[] = {{1000, 1000, 2000, 2000},
                                 {3000, 1000, 4000, 2000},
                                 {2250, 2250, 2750, 2750},
                                 {1000, 3000, 4000, 4000}};
    for (const RECT &box : ellipses)
        dc.Ellipse(box.left, box.top, box.right, box.bottom);
}

bool RBaseEnt::HasCursorToDraw() const
{
    return false;
}

void RBaseEnt::DrawDataCursor(HDC, CursorDraw)
{
}

void RBaseEnt::MoveDataCursor(CursorAction)
{
}

std::optional<std::string> RBaseEnt::GetPointPromptText(POINT)
{
    return std::nullopt;
}
