// What the layer knows of a window, and the steps that its files take in turn: creation, layout, messages,
// painting.
#pragma once

#include "platform/gdi/Surface.h"
#include "platform/user/Window.h"

#include <QPointer>
#include <QRect>
#include <QWidget>

#include <array>
#include <functional>
#include <memory>
#include <vector>

struct ScrollBarState {
    int Minimum = 0;
    int Maximum = 0; // not above the minimum: there is nothing to scroll and the bar is hidden
    int Position = 0;
    int Page = 1;        // positions that are seen at once
    bool Drifts = false; // the position changes with the data, not only when somebody moves the window
};

struct WindowState {
    Window *Object = nullptr;    // answers the messages of a chart's window
    WNDPROC Procedure = nullptr; // answers those of all others
    QPointer<QWidget> Widget;
    bool IsAttached = false; // the widget is the host's own and paints itself
    HWND Parent = 0;
    int ControlId = 0;
    int HelpTopic = 0;
    bool TakesDoubleClicks = false;
    bool IsEnding = false;
    bool WasShown = false;

    QSize ClientSize = {0, 0}; // without scroll bars
    double Density = 1; // pixels of its screen for each of the window's own units, which all sizes are in
    // The pixels of the client area, to draw on. They take its size when somebody asks for them: a new window
    // has several sizes before it is seen.
    const std::shared_ptr<Surface> &Pixels();
    // What the screen shows: these pixels, or until somebody asks for them a bitmap in their place.
    std::shared_ptr<const Surface> Shown();
    std::shared_ptr<Surface> Bitmap;
    bool HasSizeOf(const Surface &surface) const;
    QRect Damaged; // still to be painted
    QRect Erased;  // part of it that is made white first
    QRect Painted; // while WM_PAINT runs
    bool HoldsPainting = false;
    std::array<ScrollBarState, 2> Bars; // SB_HORZ, SB_VERT
    HCURSOR Cursor = 0;

private:
    std::shared_ptr<Surface> pixels = std::make_shared<Surface>(0, 0);
};

// Valid until a window is made or ends, so look again after every message.
WindowState *FindWindowState(HWND window);
std::vector<HWND> AllWindows();
HWND FindWindowOf(const QWidget *widget);

bool CanMakeWidgets();
// Without a display nobody can see or close a menu or dialog: it closes by itself, after a moment in which
// the program may use it.
bool HasScreen();
void CloseUnlessSeen(QWidget &widget);
// Makes a control of a dialog a window that hosts can ask for its help topic.
void SetHelpTopicOf(QWidget &control, int topic);

// Fits scroll bars, surface and client area to the widget. True when the client area has another size now.
bool LayOutWindow(HWND window);
void SendSize(HWND window);
// Has the window painted anew when it has come to a screen of another density.
void FollowScreen(HWND window);

// The mouse, keys and timers: in a host's own message loop they wait until it fetches them, in Qt's they
// arrive at once, and the answer comes back.
LRESULT DeliverInput(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
// Windows belong to one thread; what others ask of them waits for its next loop.
bool IsOtherThread();
void LeaveToWindowThread(std::function<void()> call);
void ForgetMessages(HWND window);
bool HasReleaseWaiting(HWND window); // of the left button
// Makes sure that windows are painted and posted messages arrive soon, whichever loop runs.
void WakeMessages();

bool NeedsPainting(HWND window); // now that it can be seen
void PaintWindow(HWND window);

void ForgetTimers(HWND window);
void FollowFocus();            // of Qt, from now on
bool ForgetFocus(HWND window); // true when it had it
