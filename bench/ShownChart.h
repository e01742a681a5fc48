// A chart in a window that nobody sees.
#pragma once

#include "qccodes.h"
#include "qcgrpcs.h"

class ShownChart {
public:
    ShownChart(int type, int width, int height)
    {
        const WNDCLASSA host = {0, DefWindowProcA, "Bench"};
        RegisterClassA(&host);
        parent = CreateWindowExA(0, "Bench", "", WS_POPUP | WS_VISIBLE, 0, 0, width, height, 0, 0);
        const RECT place = {0, 0, width, height};
        Handle = QCcreate(type, WS_VISIBLE, &place, parent, 1);
    }
    ~ShownChart()
    {
        QCdestroy(Handle);
        DestroyWindow(parent);
    }
    ShownChart(const ShownChart &) = delete;
    ShownChart &operator=(const ShownChart &) = delete;

    // Builds the image and brings it to the window.
    void Paint() const
    {
        QCresetimage(Handle, 0, 0);
        InvalidateRect(Handle, nullptr, false);
        UpdateWindow(Handle);
    }

    int Handle;

private:
    HWND parent;
};
