/*
 * Runs the message loop of a small host and logs what its two windows receive. RunPlainHost stores
 * the log in a static pointer before it creates the windows, because creation already sends
 * messages to Answer. Each WM_STEP then runs one step; after StepLast the main window is closed,
 * and its WM_DESTROY ends the loop.
 */
#include "PlainHost.h"

#include <string.h>

static HostLog *hostLog;

static LRESULT Answer(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    /* Messages beyond the array's end are dropped, and WM_STEP only steers the run. */
    if (hostLog->Count < MostMessages && message != WM_STEP) {
        MSG kept = {window, message, wParam, lParam, 0, {0, 0}};
        hostLog->Messages[hostLog->Count++] = kept;
    }
    switch (message) {
    case WM_PAINT: {
        HDC dc = GetDC(window);
        SetPixel(dc, 1, 2, 0x0000FF);
        ReleaseDC(window, dc);
        return 0;
    }
    case WM_DESTROY:
        /* The child gets WM_DESTROY too, but must not end the loop. */
        if (window == hostLog->Main)
            PostQuitMessage(7);
        return 0;
    }
    return DefWindowProcA(window, message, wParam, lParam);
}

int RunPlainHost(HostLog *log, int (*step)(int number))
{
    MSG message;
    int number = 0;
    WNDCLASSA windowClass = {CS_DBLCLKS, Answer, "PlainHost"};
    hostLog = log;
    RegisterClassA(&windowClass);
    log->Main = CreateWindowExA(0, "PlainHost", "Plain host", WS_OVERLAPPEDWINDOW | WS_VISIBLE, 20, 30, 400,
                                300, 0, 0);
    log->Child = CreateWindowExA(0, "PlainHost", "", WS_CHILD | WS_VISIBLE, 10, 10, 200, 100, log->Main, 5);
    PostMessageA(log->Main, WM_STEP, 0, 0);
    while (GetMessageA(&message, 0, 0, 0) > 0) {
        DispatchMessageA(&message);
        if (message.message == WM_STEP && step(number++) == StepLast)
            PostMessageA(log->Main, WM_CLOSE, 0, 0);
    }
    return (int)message.wParam;
}
