// The life of windows: classes, creation, place and size, messages, end.
#include "platform/user/Window.h"

#include "platform/kernel/Application.h"
#include "platform/kernel/Handles.h"
#include "platform/kernel/HostText.h"
#include "platform/kernel/Lasting.h"
#include "platform/kernel/Turn.h"
#include "platform/user/WindowState.h"
#include "platform/user/WindowWidget.h"

#include <QApplication>
#include <QThread>

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <map>
#include <memory>
#include <new>
#include <optional>

// What only the window table may do with a chart.
struct WindowAccess {
    static void SetHandle(Window &object, HWND window) { object.handle = window; }
    static LRESULT Send(Window &object, UINT message, WPARAM wParam, LPARAM lParam)
    {
        return object.WindowProc(message, wParam, lParam);
    }
};

namespace {

constexpr LRESULT CreationFailed = -1;

struct WindowClass {
    ATOM Atom = 0;
    UINT Style = 0;
    WNDPROC Procedure = nullptr;
};

std::map<std::string, WindowClass> &Classes()
{
    static auto *classes = new std::map<std::string, WindowClass>;
    return *classes;
}

// Charts that have no window register theirs, too, in any thread.
std::optional<WindowClass> FindClass(const char *name)
{
    const Turn turn;
    const auto found = Classes().find(name ? name : "");
    return found == Classes().end() ? std::nullopt : std::optional(found->second);
}

// Other threads look up windows that they draw on, in a turn.
HandleTable<WindowState> &Windows()
{
    return Lasting<HandleTable<WindowState>>();
}

HWND AddWindow(WindowState state)
{
    const Turn turn;
    return Windows().Add(std::move(state));
}

std::optional<WindowState> TakeWindow(HWND window)
{
    const Turn turn;
    return Windows().Take(window);
}

// Registered with the first window or dialog, this runs before objects end that a host made earlier.
void WatchForProcessEnd()
{
    static const int registered = std::atexit(NoteProcessEnd);
    (void)registered;
}

constexpr int Widest = 1 << 14; // no desktop is larger

// Every window has memory for all its pixels.
QSize SizeOf(int width, int height)
{
    constexpr int mostPixels = 1 << 26;
    width = std::clamp(width, 0, Widest);
    return {width, std::clamp(height, 0, std::min(Widest, mostPixels / std::max(width, 1)))};
}

QPoint CornerOf(int x, int y)
{
    return {std::clamp(x, -Widest, Widest), std::clamp(y, -Widest, Widest)};
}

struct Place {
    int X, Y, Width, Height;
};

void PutInPlace(QWidget &widget, const Place &place)
{
    // A host may leave place and size of a main window to the system by the lowest number of all.
    constexpr int any = std::numeric_limits<int>::min();
    constexpr QSize usualSize(800, 600);
    if (place.X != any)
        widget.move(CornerOf(place.X, place.Y));
    widget.resize(place.Width == any ? usualSize : SizeOf(place.Width, place.Height));
}

// The sizes between which the user can drag the borders of a main window. They also bound every other size.
void AskForLimits(HWND window)
{
    MINMAXINFO limits = {};
    limits.ptMaxSize = limits.ptMaxTrackSize = {Widest, Widest};
    SendMessageA(window, WM_GETMINMAXINFO, 0, LPARAM(&limits));
    const auto size = [](POINT wanted) {
        return QSize(std::clamp(wanted.x, 0, Widest), std::clamp(wanted.y, 0, Widest));
    };
    if (const WindowState *state = FindWindowState(window)) {
        state->Widget->setMinimumSize(size(limits.ptMinTrackSize));
        state->Widget->setMaximumSize(size(limits.ptMaxTrackSize));
    }
}

// The host's object is gone behind its procedure, which must not be called again.
void ForgetAttached(HWND window)
{
    if (WindowState *state = FindWindowState(window)) {
        state->Procedure = nullptr;
        DestroyWindow(window);
    }
}

// Not on its way out already.
bool IsStaying(HWND window)
{
    const WindowState *state = FindWindowState(window);
    return state && !state->IsEnding;
}

void Remove(HWND window)
{
    const std::optional<WindowState> state = TakeWindow(window);
    if (!state)
        return;
    if (state->Object)
        WindowAccess::SetHandle(*state->Object, 0);
    const Interlude hosts;
    ForgetMessages(window);
    ForgetTimers(window);
    const bool hadFocus = ForgetFocus(window);
    if (hadFocus && state->Widget && IsStaying(state->Parent))
        SetFocus(state->Parent);
    if (auto *widget = dynamic_cast<WindowWidget *>(state->Widget.data()))
        widget->End();
}

// A host may end its application with windows still open. Widgets must not outlive it, also those in a widget
// of the host that does.
void EndWindowsWithApplication()
{
    static QPointer<QCoreApplication> watched;
    if (watched == qApp)
        return;
    watched = qApp;
    qAddPostRoutine([] {
        for (HWND window : AllWindows()) {
            const WindowState *state = FindWindowState(window);
            const WindowState *parent = state ? FindWindowState(state->Parent) : nullptr;
            if (state && !state->IsAttached && (!parent || parent->IsAttached))
                DestroyWindow(window);
        }
    });
}

// Makes the window with all that it says of itself. It may end in any of its messages.
bool SetUp(HWND window, WindowWidget &widget, const char *title, DWORD style, const Place &place)
{
    widget.setWindowTitle(DecodeText(title ? title : ""));
    widget.setEnabled(!(style & WS_DISABLED));
    if (!(style & WS_CHILD))
        AskForLimits(window);
    if (!IsWindow(window))
        return false;
    PutInPlace(widget, place);

    // The procedure may ask for the client area at once.
    LayOutWindow(window);
    if (SendMessageA(window, WM_CREATE, 0, 0) == CreationFailed)
        return false;
    SendSize(window);
    if (WindowState *state = style & WS_VISIBLE ? FindWindowState(window) : nullptr) {
        state->WasShown = true;
        widget.show();
    }
    return IsWindow(window);
}

HWND OpenWindow(Window *object, const char *className, const char *title, DWORD style, const Place &place,
                HWND parent, int controlId)
{
    const std::optional<WindowClass> windowClass = FindClass(className);
    const WindowState *owner = FindWindowState(parent);
    const bool isChild = style & WS_CHILD;
    if (!windowClass || (owner ? !owner->Widget : parent || isChild) || !CanMakeWidgets() ||
        (!owner && !CanShowWindows()))
        return 0;
    FollowFocus();
    EndWindowsWithApplication();
    const Interlude hosts;

    constexpr int wholeRange = 100; // of a standard bar that nobody has set yet
    WindowState state;
    state.Object = object;
    state.Procedure = windowClass->Procedure;
    state.Parent = parent;
    state.ControlId = controlId;
    state.TakesDoubleClicks = windowClass->Style & CS_DBLCLKS;
    state.Bars[SB_HORZ].Maximum = style & WS_HSCROLL ? wholeRange : 0;
    state.Bars[SB_VERT].Maximum = style & WS_VSCROLL ? wholeRange : 0;
    auto made = std::make_unique<WindowWidget>(owner ? owner->Widget : nullptr, isChild);
    state.Widget = made.get();
    const HWND window = AddWindow(std::move(state));
    if (!window)
        return 0;
    WindowWidget &widget = *made.release(); // ends with the window
    widget.SetHandle(window);
    if (object)
        WindowAccess::SetHandle(*object, window);
    bool isOpen = false;
    try {
        isOpen = SetUp(window, widget, title, style, place);
    } catch (const std::bad_alloc &) {
        // Nothing half-made stays.
    }
    if (!isOpen)
        DestroyWindow(window);
    return isOpen ? window : 0;
}

} // namespace

bool CanMakeWidgets()
{
    WatchForProcessEnd();
    return StartApplication() && qobject_cast<QApplication *>(QApplication::instance()) &&
           QThread::currentThread() == qApp->thread();
}

WindowState *FindWindowState(HWND window)
{
    return window ? Windows().Find(window) : nullptr; // charts without one run in any thread
}

std::vector<HWND> AllWindows()
{
    std::vector<HWND> handles;
    for (const auto &[window, state] : Windows())
        handles.push_back(window);
    return handles;
}

HWND FindWindowOf(const QWidget *widget)
{
    if (widget) {
        for (const auto &[window, state] : Windows()) {
            if (state.Widget == widget)
                return window;
        }
    }
    return 0;
}

Window::~Window()
{
    // What answered the messages is gone already.
    if (WindowState *state = FindWindowState(handle)) {
        state->Object = nullptr;
        DestroyWindow(handle);
    }
}

bool Window::Create(const char *className, DWORD style, const RECT &rect, HWND parent, int controlId)
{
    const auto length = [](std::int64_t from, std::int64_t to) {
        return int(std::clamp<std::int64_t>(to - from, 0, Widest));
    };
    const Place place = {rect.left, rect.top, length(rect.left, rect.right), length(rect.top, rect.bottom)};
    return OpenWindow(this, className, "", style, place, parent, controlId) != 0;
}

LRESULT Window::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    return DefWindowProcA(handle, message, wParam, lParam);
}

ATOM RegisterClassA(const WNDCLASSA *windowClass)
try {
    constexpr ATOM firstAtom = 0xC000;
    if (!windowClass || !windowClass->lpszClassName)
        return 0;
    const Turn turn;
    const auto atom = ATOM(firstAtom + Classes().size());
    const WindowClass added = {atom, windowClass->style, windowClass->lpfnWndProc};
    return Classes().emplace(windowClass->lpszClassName, added).second ? atom : 0;
} catch (const std::bad_alloc &) {
    return 0;
}

HWND CreateWindowExA(DWORD, const char *className, const char *title, DWORD style, int x, int y, int width,
                     int height, HWND parent, int controlId)
{
    return OpenWindow(nullptr, className, title, style, {x, y, width, height}, parent, controlId);
}

HWND AttachWidget(QWidget *widget, WNDPROC procedure)
{
    if (!widget)
        return 0;
    HWND window = FindWindowOf(widget);
    if (!window) {
        FollowFocus();
        WindowState state;
        state.Widget = widget;
        state.IsAttached = true;
        window = AddWindow(std::move(state));
        QObject::connect(widget, &QObject::destroyed, [window] { ForgetAttached(window); });
    }
    if (WindowState *state = FindWindowState(window))
        state->Procedure = procedure;
    return window;
}

// One that is not on its way out already. Ending windows takes no memory.
static HWND FindChild(HWND window)
{
    for (const auto &[handle, state] : Windows()) {
        if (state.Parent == window && !state.IsEnding)
            return handle;
    }
    return 0;
}

// The window first, then its children: until then they still answer it.
BOOL DestroyWindow(HWND window)
{
    WindowState *state = FindWindowState(window);
    if (!state || state->IsEnding || !HasWidgets())
        return 0;
    state->IsEnding = true;
    SendMessageA(window, WM_DESTROY, 0, 0);
    while (DestroyWindow(FindChild(window))) {
    }
    Remove(window);
    return 1;
}

LRESULT SendMessageA(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    const WindowState *state = FindWindowState(window);
    if (!state || ProcessEnds())
        return 0;
    if (!state->Object) {
        const Interlude hosts;
        return (state->Procedure ? state->Procedure : DefWindowProcA)(window, message, wParam, lParam);
    }
    const Turn turn;
    try {
        return WindowAccess::Send(*state->Object, message, wParam, lParam);
    } catch (...) { // the caller may be a C program or Qt's event loop
        return message == WM_CREATE ? CreationFailed : 0;
    }
}

LRESULT DefWindowProcA(HWND window, UINT message, WPARAM wParam, LPARAM)
{
    WindowState *state = FindWindowState(window);
    if (state && message == WM_SETREDRAW) {
        state->HoldsPainting = !wParam;
        WakeMessages();
    }
    if (message == WM_CLOSE)
        DestroyWindow(window);
    return message == WM_MOUSEWHEEL ? WheelNotUsed : 0;
}

BOOL IsWindow(HWND window)
{
    return FindWindowState(window) != nullptr;
}

HWND GetParent(HWND window)
{
    const WindowState *state = FindWindowState(window);
    return state ? state->Parent : 0;
}

int GetDlgCtrlID(HWND window)
{
    const WindowState *state = FindWindowState(window);
    return state ? state->ControlId : 0;
}

// True when the window was visible before.
BOOL ShowWindow(HWND window, int command)
{
    WindowState *state = FindWindowState(window);
    if (!state || !state->Widget)
        return 0;
    const Interlude hosts;
    const bool wasVisible = !state->Widget->isHidden();
    const bool isFirstTime =
        command != SW_HIDE && !std::exchange(state->WasShown, true) && state->Widget->isWindow();
    if (command == SW_MAXIMIZE && state->Widget->isWindow())
        state->Widget->showMaximized();
    else
        state->Widget->setVisible(command != SW_HIDE);
    if (isFirstTime) // hosts lay out what they have made in the window since
        SendSize(window);
    return wasVisible;
}

bool IsWindowVisible(HWND window)
{
    const WindowState *state = FindWindowState(window);
    return state && state->Widget && state->Widget->isVisible();
}

void EnableWindow(HWND window, bool enable)
{
    const WindowState *state = FindWindowState(window);
    const Interlude hosts;
    if (state && state->Widget)
        state->Widget->setEnabled(enable);
}

BOOL MoveWindow(HWND window, int x, int y, int width, int height, BOOL repaint)
try {
    const WindowState *state = FindWindowState(window);
    if (!state || !state->Widget)
        return 0;
    const Interlude hosts;
    WINDOWPOS place = {window, 0, x, y, width, height, 0};
    if (state->Widget->size() == SizeOf(width, height))
        place.flags |= SWP_NOSIZE;
    SendMessageA(window, WM_WINDOWPOSCHANGING, 0, LPARAM(&place));

    state = FindWindowState(window);
    if (!state || !state->Widget)
        return 0;
    if (repaint) // first: with a new size the window is painted at once
        InvalidateRect(window, nullptr, true);
    if (!(place.flags & SWP_NOMOVE))
        state->Widget->move(CornerOf(place.x, place.y));
    if (!(place.flags & SWP_NOSIZE))
        state->Widget->resize(SizeOf(place.cx, place.cy));
    if (LayOutWindow(window)) // Qt tells a hidden widget its size only when it is shown
        SendSize(window);
    return 1;
} catch (const std::bad_alloc &) {
    return 0;
}

BOOL GetClientRect(HWND window, RECT *rect)
{
    const WindowState *state = FindWindowState(window);
    if (!rect || !state)
        return 0;
    const QSize size = state->IsAttached && state->Widget ? state->Widget->size() : state->ClientSize;
    *rect = {0, 0, size.width(), size.height()};
    return 1;
}

BOOL GetWindowRect(HWND window, RECT *rect)
{
    const WindowState *state = FindWindowState(window);
    if (!rect || !state || !state->Widget)
        return 0;
    // A main window is placed by the corner of its frame. Hosts keep the place and ask for it again.
    const QWidget &widget = *state->Widget;
    const QPoint corner = widget.isWindow() ? widget.pos() : widget.mapToGlobal(QPoint(0, 0));
    *rect = {corner.x(), corner.y(), corner.x() + widget.width(), corner.y() + widget.height()};
    return 1;
}
