// Who has the keyboard and the mouse.
#include "platform/kernel/Turn.h"
#include "platform/user/MouseWatch.h"
#include "platform/user/WindowState.h"
#include "platform/user/WindowWidget.h"

#include <QApplication>
#include <QGuiApplication>

#include <memory>
#include <utility>

namespace {

HWND focused = 0;

struct Capture {
    HWND Window = 0;
    HWND Chart = 0; // that the window shows
    std::unique_ptr<MouseWatch> Watch;
};

Capture &CurrentCapture()
{
    static auto *capture = new Capture;
    return *capture;
}

void TellOfLoss(const Capture &lost, HWND next)
{
    SendMessageA(lost.Window, WM_CAPTURECHANGED, 0, next);
    if (lost.Chart != lost.Window)
        SendMessageA(lost.Chart, WM_CAPTURECHANGED, 0, next);
}

// The focus also moves in programs without a display, where Qt knows no active window.
void MoveFocus(HWND window)
{
    const HWND before = std::exchange(focused, window);
    if (before == window)
        return;
    SendMessageA(before, WM_KILLFOCUS, WPARAM(window), 0);
    if (focused == window) // unless that moved it on
        SendMessageA(window, WM_SETFOCUS, WPARAM(before), 0);
}

// The window keeps it for a release that the host has yet to fetch: what was dragged would be lost.
void LoseCapture()
{
    if (!HasReleaseWaiting(CurrentCapture().Window))
        TellOfLoss(std::exchange(CurrentCapture(), {}), 0);
}

bool IsInMenu(const QWidget *widget)
{
    return widget && widget->window()->windowType() == Qt::Popup;
}

} // namespace

void FollowFocus()
{
    static QPointer<QCoreApplication> followed; // a host may end it and make another
    if (followed == qApp)
        return;
    followed = qApp;
    QObject::connect(qApp, &QApplication::focusChanged, [](QWidget *before, QWidget *now) {
        const EventScope scope; // Qt goes on with the widget
        // To Qt an open menu has the focus; to hosts their window keeps it.
        if (!IsInMenu(now) && (now || !IsInMenu(before)))
            MoveFocus(FindWindowOf(now));
    });
}

HWND SetFocus(HWND window)
{
    const Interlude hosts;
    const HWND before = focused;
    const WindowState *state = FindWindowState(window);
    if (window && (!state || !state->Widget))
        return 0;
    const QPointer<QWidget> widget = state ? state->Widget : nullptr;
    MoveFocus(window);
    if (widget && focused == window)
        widget->setFocus(Qt::OtherFocusReason);
    return before;
}

HWND GetFocus()
{
    return focused;
}

bool ForgetFocus(HWND window)
{
    if (CurrentCapture().Window == window)
        TellOfLoss(std::exchange(CurrentCapture(), {}), 0);
    if (focused != window)
        return false;
    focused = 0;
    return true;
}

void SetCapture(HWND window, HWND chart)
{
    const WindowState *state = FindWindowState(window);
    if (!state)
        return;
    Capture next = {window, chart, std::make_unique<MouseWatch>(state->Widget, LoseCapture)};
    const Capture before = std::exchange(CurrentCapture(), std::move(next));
    if (before.Window != window)
        TellOfLoss(before, window);
}

void ReleaseCapture()
{
    CurrentCapture() = {};
}

HWND GetCapture()
{
    return CurrentCapture().Window;
}

bool IsKeyDown(int virtualKey)
{
    const Qt::KeyboardModifiers held = QGuiApplication::keyboardModifiers();
    switch (virtualKey) {
    case VK_SHIFT:
        return held & Qt::ShiftModifier;
    case VK_CONTROL:
        return held & Qt::ControlModifier;
    case VK_MENU:
        return held & Qt::AltModifier;
    default:
        return false;
    }
}
