// The window base of the charts: an object that answers the messages of one window. The window may go before
// the object, and the object may live without a window.
#pragma once

#include "qccodes.h"
#include "qcplatform.h"

#include <string>

class Window {
public:
    Window() = default;
    virtual ~Window();
    Window(const Window &) = delete;
    Window &operator=(const Window &) = delete;

    // Creates the window of a registered class; WM_CREATE and WM_SIZE have been handled when it returns.
    bool Create(const char *className, DWORD style, const RECT &rect, HWND parent, int controlId);
    HWND Handle() const { return handle; }
    bool HasWindow() const { return handle != 0; }

protected:
    // Every message of the window. The base passes it on to the default handling.
    virtual LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam);

private:
    friend struct WindowAccess;
    HWND handle = 0;
};

// Calls that the charts make beyond those of qcplatform.h. All are harmless for a window that is gone.
int GetDlgCtrlID(HWND window);
bool IsWindowVisible(HWND window);
void EnableWindow(HWND window, bool enable);
// The window gets the mouse wherever that is, until ReleaseCapture. If it loses the mouse before, it gets
// WM_CAPTURECHANGED, and so does the chart that it shows.
void SetCapture(HWND window, HWND chart = 0);
void ReleaseCapture();
HWND GetCapture(); // 0 none
bool IsKeyDown(int virtualKey);
// 0..0 hides the bar. `page` is how many positions are seen at once: the length of the thumb.
// Where the window `drifts` along the bar as its data grow, it always goes where the thumb is released.
void SetScrollRange(HWND window, int bar, int minimum, int maximum, int page = 1, bool drifts = false);
void SetScrollPos(HWND window, int bar, int position, bool redraw = true); // clamped to the range
void SetTimer(HWND window, int id, int milliseconds);
void KillTimer(HWND window, int id);
int GetMenuHeight();

// Lets input, timers and painting that wait come to their windows, so that a long task can be cancelled.
void AnswerWaitingEvents();

// The answer to WM_MOUSEWHEEL that leaves the turn to the surroundings of the window.
constexpr LRESULT WheelNotUsed = 1;

int GetHelpTopic(HWND window); // of a control in a dialog; 0 none

// Whether there is such a help file, and it may be opened: a foreign one came with a chart from elsewhere,
// and must be a document.
bool HasHelp(const std::string &fileName, bool isForeign);
// Opens it, at a topic when the file has them by number.
void ShowHelp(const std::string &fileName, int topic, bool isForeign);

// Shows a message with Retry and Cancel; true for Retry. False at once where nobody sees the owner.
bool AskRetryOrCancel(HWND owner, const std::string &title, const std::string &text);

// How many pixels of its screen stand for one of the window's own; 1 but for screens of high density.
double PixelsPerUnit(HWND window);

RECT GetDamage(HWND window); // what the painting will cover that has begun or comes next

// Painting: BeginPaint gives the context and the area to paint, clipped to it.
class DeviceContext;
DeviceContext *BeginPaint(HWND window, RECT &area);
void EndPaint(HWND window);
// Paints all that is due by showing the bitmap itself, as it is now and later: nothing is copied until
// something draws on the window. False when the bitmap has another size, or more would change than is due.
bool PaintWithBitmap(HWND window, HBITMAP bitmap);

// Cursors: shape codes 1-11 or handles of loaded ones.
HCURSOR LoadCursorResource(int id);
void SetCursor(HCURSOR cursorOrShape);
void DestroyCursor(HCURSOR cursor);
// The wait cursor, while an object of this kind lives.
class WaitCursor {
public:
    WaitCursor();
    ~WaitCursor();
};
