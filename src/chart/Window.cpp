// The chart's window: which handler answers a message, how the window begins, and what changes of its size
// and focus do.
#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "chart/interact/Drag.h"

#include <algorithm>

namespace {

// Pixels, for width and height alike. It limits both the dragging of a border and the sizes that a
// program sets.
constexpr int LeastWindowSize = 50;

// Windows destroys a window whose WM_CREATE is answered with -1, and the call that wanted it gets
// no handle.
constexpr LRESULT CreationFailed = -1;

// Gives 0 to 65535. Callers that need a sign cast to int16_t: 0xFFF6 is 65526 here and -10 after
// the cast.
int LowWord(WPARAM value)
{
    return int(value & 0xFFFF);
}
int HighWord(WPARAM value)
{
    return int(value >> 16 & 0xFFFF);
}
// Points may lie left of or above the window while the mouse is captured.
POINT PointOf(LPARAM value)
{
    return {int16_t(LowWord(WPARAM(value))), int16_t(HighWord(WPARAM(value)))};
}

// A window that does not paint while its picture is being made.
class HoldRedraw {
public:
    // Turning redraw on again repaints nothing by itself, so whoever holds it has to invalidate
    // afterwards.
    explicit HoldRedraw(HWND target) : window(target) { SendMessageA(window, WM_SETREDRAW, false, 0); }
    ~HoldRedraw() { SendMessageA(window, WM_SETREDRAW, true, 0); }
    // A copy would switch redraw on when it ends, while the first holder still counts on it being
    // off.
    HoldRedraw(const HoldRedraw &) = delete;
    HoldRedraw &operator=(const HoldRedraw &) = delete;

private:
    // Only the handle is kept, so the destructor does not touch the chart object.
    HWND window;
};

// Growth of the page since it was designed: 600 available over 400 designed gives 1.5. A designed
// size of 0 cannot be divided by; it is reported and the design is kept at its own size.
float PageFactor(int available, int designed, Diagnostic missing)
{
    if (designed)
        return float(available) / float(designed);
    Report(missing);
    return 1.0f;
}

} // namespace

LRESULT RBaseEnt::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Handlers may end the chart. Alive() is asked where the object would be used again after one
    // of them.
    ChartCall call(*this);
    // These two mean something for mouse messages only; other cases take wParam and lParam apart
    // themselves.
    const int keys = int(wParam);
    const POINT client = PointOf(lParam);
    switch (message) {
    case WM_CREATE:
        return OnCreate() ? 0 : CreationFailed;
    case WM_PAINT:
        OnPaint();
        return 0;
    case WM_SIZE:
        // The base class handles size and focus messages first, and the chart's own reaction
        // builds on that.
        Window::WindowProc(message, wParam, lParam);
        OnSize();
        return 0;
    case WM_SETFOCUS:
        Window::WindowProc(message, wParam, lParam);
        OnSetFocus();
        return 0;
    case WM_KILLFOCUS:
        Window::WindowProc(message, wParam, lParam);
        OnKillFocus();
        return 0;

    case WM_GETDLGCODE: {
        // Null when the dialog asks in general, else the message in question. The chart's answer
        // for that key is added to the usual flags and replaces none of them.
        const MSG *asked = reinterpret_cast<const MSG *>(lParam);
        const LRESULT usual = Window::WindowProc(message, wParam, lParam);
        return asked ? usual | OnGetDlgCode(int(asked->message), int(asked->wParam)) : usual;
    }
    case WM_KEYDOWN:
        // The low word of lParam is the repeat count, the high word holds the scan code and key
        // flags.
        OnKeyDown(int(wParam), LowWord(WPARAM(lParam)), HighWord(WPARAM(lParam)));
        return 0;
    case WM_KEYUP:
        OnKeyUp(int(wParam));
        return 0;

    case WM_LBUTTONDOWN:
        OnLButtonDown(keys, client);
        return 0;
    case WM_LBUTTONUP:
        // A drag has the first claim on the release; OnLButtonUp gets it only when DropDrag
        // returns false.
        if (!DropDrag(*this, keys, client))
            OnLButtonUp(keys, client);
        return 0;
    case WM_CAPTURECHANGED:
        CancelDrag(*this);
        return 0;
    case WM_LBUTTONDBLCLK:
        OnLButtonDblClk(keys, client);
        return 0;
    case WM_RBUTTONDOWN:
        OnRButtonDown(keys, client);
        return 0;
    case WM_RBUTTONUP:
        OnRButtonUp(keys);
        return 0;
    case WM_RBUTTONDBLCLK:
        OnRButtonDblClk(keys, client);
        return 0;
    case WM_MBUTTONDOWN:
        OnMButtonDown(keys);
        return 0;
    case WM_MBUTTONUP:
        OnMButtonUp(keys);
        return 0;
    case WM_MBUTTONDBLCLK:
        OnMButtonDblClk(keys);
        return 0;
    case WM_MOUSEMOVE:
        // The drag comes first here, too. Alive() is asked afterwards because moving it may have
        // ended the chart.
        if (!MoveDrag(*this, client) && call.Alive())
            OnMouseMove(keys, client);
        return 0;
    case WM_MOUSELEAVE:
        OnMouseLeave();
        return 0;
    case WM_MOUSEWHEEL:
        // Cleared before each turn, so that a value left by an earlier one cannot pass for an
        // answer. Turning toward the user gives a negative distance, hence the signed cast.
        WheelUsed = 0;
        OnMouseWheel(int16_t(HighWord(wParam)));
        return WheelUsed ? 0 : WheelNotUsed;
    case WM_VSCROLL:
        OnVScroll(LowWord(wParam), int16_t(HighWord(wParam)));
        return 0;
    case WM_HSCROLL:
        OnHScroll(LowWord(wParam), int16_t(HighWord(wParam)));
        return 0;

    case WM_COMMAND:
        // A command that OnCommand does not take goes on to the base class below.
        if (OnCommand(LowWord(wParam)))
            return 1;
        break;
    case NotifyAutoResize:
        OnAutoResize();
        return 0;
    case WM_GETMINMAXINFO: {
        const Extent least = OnGetMinMaxInfo();
        reinterpret_cast<MINMAXINFO *>(lParam)->ptMinTrackSize = {least.Width, least.Height};
        break;
    }
    case WM_WINDOWPOSCHANGING: {
        auto &pending = *reinterpret_cast<WINDOWPOS *>(lParam);
        // With SWP_NOSIZE the width and height in the record mean nothing, so a mere move leaves
        // them alone.
        if (!(pending.flags & SWP_NOSIZE)) {
            const Extent size = OnWindowPosChanging({pending.cx, pending.cy});
            pending.cx = size.Width;
            pending.cy = size.Height;
        }
        break;
    }
    }
    // Reached by unknown messages and by cases that break. The base class is part of the object
    // and must not be called once that is gone.
    return call.Alive() ? Window::WindowProc(message, wParam, lParam) : 0;
}

bool RBaseEnt::OnCreate()
{
    ChartCall call(*this);
    Reinitialize();
    // Returning false makes WindowProc refuse the window.
    if (!call.Alive())
        return false;
    const bool created = Window::WindowProc(WM_CREATE, 0, 0) != CreationFailed;
    if (!created)
        Report(Diagnostic::CreationFailed);

    // In the order of LoadedCursor.
    constexpr int resources[] = {1582, 1581, 1580, 1583, 1584};
    // Handles from an earlier creation are freed before new ones overwrite them.
    for (HCURSOR cursor : LoadedCursors)
        DestroyCursor(cursor);
    std::transform(std::begin(resources), std::end(resources), LoadedCursors.begin(), LoadCursorResource);
    // The settings hold copies of the handles and must follow each reload, or they would name
    // destroyed cursors.
    CursorSettings.ZoomTooSmall = LoadedCursors[TooSmallCursor];
    CursorSettings.Zoom = LoadedCursors[ZoomCursor];
    CursorSettings.HotSpot = LoadedCursors[HotSpotCursor];
    return created;
}

void RBaseEnt::OnSize()
{
    if (SizeHandlingHeld)
        return;
    if (BuildInProgress) { // the host answers the chart with a new size: the next paint builds that
        NeedsResetImage = 1;
        return;
    }
    ChartCall call(*this);
    {
        // The inner block ends the hold before InvalidateOutput, since an invalidation is lost
        // while redraw is off.
        const HoldRedraw hold(Handle());
        ResetImage(ImageAction::Full, {});
    }
    if (call.Alive())
        InvalidateOutput();
}

void RBaseEnt::OnSetFocus()
{
    // Only the flag changes here; the next paint shows it. The parent is told last, when the new
    // state is in place.
    FocusFrameShown = 1;
    InvalidateRect(Handle(), nullptr, false);
    NotifyParent(NotifySetFocus);
}

void RBaseEnt::OnKillFocus()
{
    FocusFrameShown = 0;
    InvalidateRect(Handle(), nullptr, false);
    NotifyParent(NotifyKillFocus);
}

// Fits the window to its parent's client area. Edges are scaled one by one and the size is their
// difference, so that neighbours with a common edge keep it: at 1.5, edges 101 and 201 become 151
// and 301, width 150, and a window designed to start at 201 starts at 301.
void RBaseEnt::OnAutoResize()
{
    RECT page = {};
    GetClientRect(GetParent(Handle()), &page);
    const float across = PageFactor(page.right, DesignSize.PageWidth, Diagnostic::NoPageWidth);
    const float down = PageFactor(page.bottom, DesignSize.PageHeight, Diagnostic::NoPageHeight);
    const RECT &design = DesignSize.Rect;
    const double left = Scaled(design.left, across), top = Scaled(design.top, down);
    // Moved without a repaint; a changed size comes back as WM_SIZE.
    MoveWindow(Handle(), int(left), int(top), TruncToInt(Scaled(design.right, across) - left),
               TruncToInt(Scaled(design.bottom, down) - top), false);
}

Extent RBaseEnt::OnGetMinMaxInfo() const
{
    return {LeastWindowSize, LeastWindowSize};
}

// Also covers sizes that no dragging limit sees, such as those from MoveWindow: 30 x 200 becomes
// 50 x 200.
Extent RBaseEnt::OnWindowPosChanging(Extent requested) const
{
    return {std::max(requested.Width, LeastWindowSize), std::max(requested.Height, LeastWindowSize)};
}
