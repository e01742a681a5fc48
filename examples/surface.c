/* A surface that turns in a window of its own. */
#include "qccodes.h"
#include "qcgrpcs.h"

#include <math.h>

/* Shows a surface chart as the child of a top-level window and runs a message loop until that
   window is destroyed. The handle is kept at file level because the window procedure needs it to
   resize the chart. The heights are computed once, before the loop starts; after that the loop
   only hands out messages. */
static int chart;

static LRESULT Answer(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (message == WM_SIZE) /* the chart fills its window */
        MoveWindow(chart, 0, 0, lParam & 0xFFFF, lParam >> 16 & 0xFFFF, 1);
    if (message == WM_DESTROY)
        PostQuitMessage(0);
    return DefWindowProcA(window, message, wParam, lParam);
}

int main(void)
{
    enum { Cells = 30 };
    float x[Cells * Cells], heights[Cells * Cells], z[Cells * Cells];
    const WNDCLASSA windowClass = {0, Answer, "Surface"};
    const RECT place = {0, 0, 600, 440};
    const COLORREF levels[] = {0x8C4628, 0xA0643C, 0xB48C5A, 0xBEB48C, 0xC8D2BE, 0xB4E6F0,
                               0x8CD2FA, 0x64B4FA, 0x508CF0, 0x3C64DC, 0x3246BE, 0x283296, 0x1E1E78}; /* from blue to red */
    MSG message;

    RegisterClassA(&windowClass);
    HWND window = CreateWindowExA(0, "Surface", "Ripples", WS_OVERLAPPEDWINDOW, 100, 100, 600, 440, 0, 0);
    if (!window)
        return 1; /* no display */
    chart = QCcreate(QCSGRAPH3D, WS_VISIBLE, &place, window, 1);
    for (int i = 0; i < Cells * Cells; ++i) {
        /* Runs from -14.5 to 14.5 in steps of 1 and so never hits 0, which keeps the division by
           distance defined: its smallest value is sqrt(0.5) / 2, about 0.35. */
        x[i] = (float)(i % Cells) - 14.5f;
        z[i] = (float)(i / Cells) - 14.5f;
        const double distance = sqrt(x[i] * x[i] + z[i] * z[i]) / 2;
        heights[i] = (float)(10 * sin(distance) / distance);
    }
    QCnset(chart, QCP_nSUBSETS, Cells);
    QCnset(chart, QCP_nPOINTS, Cells);
    QCvset(chart, QCP_faXDATA, x, Cells * Cells);
    QCvset(chart, QCP_faYDATA, heights, Cells * Cells);
    QCvset(chart, QCP_faZDATA, z, Cells * Cells);
    QCszset(chart, QCP_szMAINTITLE, "Ripples");
    QCszset(chart, QCP_szSUBTITLE, "");
    QCnset(chart, QCP_nAXISMETHOD, 4); /* contour colours */
    QCvset(chart, QCP_dwaSUBSETCOLORS, levels, 13);
    QCnset(chart, QCP_nROTATION, 30);
    QCnset(chart, QCP_nANIMATE, 1);
    QCreinitialize(chart);
    ShowWindow(window, SW_SHOW);
    /* WM_QUIT, posted by Answer, makes GetMessageA return 0. */
    while (GetMessageA(&message, 0, 0, 0))
        DispatchMessageA(&message);
    /* The chart does not end with its window, so it is destroyed here. */
    QCdestroy(chart);
    return 0;
}
