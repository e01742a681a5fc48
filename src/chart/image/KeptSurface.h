// The surface that keeps a chart's picture between two paints.
#pragma once

#include "platform/gdi/Pictures.h"

// The surface with its bitmap, which is selected only while it is drawn on or copied.
class KeptSurface {
public:
    KeptSurface(HDC surface, HBITMAP bitmap) : dc(DeviceContext::Find(surface))
    {
        if (dc)
            before = SelectBitmap(*dc, bitmap);
    }
    ~KeptSurface()
    {
        if (dc)
            SelectBitmap(*dc, before);
    }
    KeptSurface(const KeptSurface &) = delete;
    KeptSurface &operator=(const KeptSurface &) = delete;

    DeviceContext *Context() { return dc; }

private:
    DeviceContext *dc;
    HBITMAP before = 0;
};
