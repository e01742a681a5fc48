// The exported functions for contexts, bitmaps, metafiles and regions. GetDC and ReleaseDC belong to windows.
#include "platform/gdi/Bitmaps.h"
#include "platform/gdi/DrawingTarget.h"
#include "platform/gdi/Picture.h"
#include "platform/gdi/Pictures.h"
#include "platform/gdi/Regions.h"
#include "platform/kernel/Turn.h"

#include <algorithm>
#include <cstring>
#include <new>

// The context passed in plays no part. Running out of memory ends in a 0 handle, so no exception
// leaves the exported function.
HDC CreateCompatibleDC(HDC)
try {
    const Turn turn;
    return CreateMemoryContext()->Handle();
} catch (const std::bad_alloc &) {
    return 0;
}

BOOL DeleteDC(HDC dc)
{
    const Turn turn;
    DeviceContext *context = DeviceContext::Find(dc);
    DeleteContext(context);
    return context != nullptr;
}

HBITMAP CreateCompatibleBitmap(HDC dc, int width, int height)
try {
    const Turn turn;
    DeviceContext *context = DeviceContext::Find(dc);
    // The bitmap takes over the density of the context's map; an unknown context counts as density
    // 1 and is no error.
    return CreateBitmap({width, height, context ? context->FullState().Map.Density : 1});
} catch (const std::bad_alloc &) {
    return 0;
}

HGDIOBJ SelectObject(HDC dc, HGDIOBJ object)
{
    const Turn turn;
    DeviceContext *context = DeviceContext::Find(dc);
    return context ? SelectBitmap(*context, object) : 0;
}

BOOL DeleteObject(HGDIOBJ object)
{
    const Turn turn;
    // Both kinds of object share this entry: the handle is offered to the regions when no bitmap
    // was deleted.
    return DeleteBitmap(object) || DeleteRegion(object);
}

COLORREF GetPixel(HDC dc, int x, int y)
{
    const Turn turn;
    constexpr COLORREF none = 0xFFFFFFFF;
    DeviceContext *context = DeviceContext::Find(dc);
    return context ? context->GetPixel(x, y) : none;
}

COLORREF SetPixel(HDC dc, int x, int y, COLORREF color)
{
    const Turn turn;
    constexpr COLORREF none = 0xFFFFFFFF;
    DeviceContext *context = DeviceContext::Find(dc);
    if (!context)
        return none;
    context->SetPixel(x, y, color);
    // Reads the pixel back, so the caller learns what the surface holds now, which may differ from
    // the colour asked for.
    return context->GetPixel(x, y);
}

UINT GetMetaFileBitsEx(HMETAFILE metafile, UINT size, void *data)
try {
    const Turn turn;
    // The bits are built anew on each call, also when a null buffer merely asks for their size.
    const std::vector<unsigned char> bits = MetaFileBits(metafile);
    if (!data)
        return UINT(bits.size());
    // A buffer that is too small gets the beginning: with 100 bytes of bits and room for 60, 60
    // are copied and 60 is returned.
    const size_t copied = std::min<size_t>(size, bits.size());
    if (copied > 0)
        std::memcpy(data, bits.data(), copied);
    return UINT(copied);
} catch (const std::bad_alloc &) {
    return 0;
}

BOOL PlayMetaFile(HDC dc, HMETAFILE metafile)
try {
    const Turn turn;
    DeviceContext *context = DeviceContext::Find(dc);
    const std::shared_ptr<const Picture> picture = FindPicture(metafile);
    if (!context || !picture || !context->Target().IsReady())
        return 0;
    // Works on a copy, so the shift by the picture's place ends with this call and the context
    // keeps its own origin.
    ContextState state = context->FullState();
    state.Map.ViewportOrg.x += picture->Place.x;
    state.Map.ViewportOrg.y += picture->Place.y;
    Play(*picture, state, context->Target());
    return 1;
} catch (const std::bad_alloc &) {
    return 0;
}
