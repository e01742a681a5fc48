// The widget behind a window: it shows the window's surface and turns what the user does into messages.
#pragma once

#include "platform/user/ScrollBar.h"

#include <QMouseEvent>
#include <QWidget>

#include <array>
#include <memory>

// While one of these lives, Qt is delivering an event to a window's widget, which therefore must not be
// deleted.
class EventScope {
public:
    EventScope() { ++depth; }
    ~EventScope();
    EventScope(const EventScope &) = delete;
    EventScope &operator=(const EventScope &) = delete;
    static bool IsOpen() { return depth > 0; }

private:
    inline static int depth = 0;
};

// Deletes a widget, or hides it until Qt no longer uses it. A host may run messages in the middle of an
// event, so that waits for the end of the outermost one.
void Discard(QWidget *widget);

int VirtualKey(const QKeyEvent &event); // the VK_ code of its key; 0 for those without

class WindowWidget : public QWidget {
public:
    WindowWidget(QWidget *parent, bool isChild);
    ~WindowWidget() override;
    void SetHandle(HWND handle);
    void End(); // the window is gone
    // The one that had the last news of the mouse, if it is still there. Asking by place is the second
    // choice: Wayland tells no program where its windows are.
    static QWidget *UnderMouse();

    // Places the bars that have something to scroll and returns what they leave.
    QSize LayOutBars(bool horizontal, bool vertical);
    ScrollBar &Bar(int bar) { return *bars[size_t(bar)]; }

protected:
    bool event(QEvent *event) override;
    bool focusNextPrevChild(bool next) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void showEvent(QShowEvent *event) override;
    void closeEvent(QCloseEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void keyReleaseEvent(QKeyEvent *event) override;

private:
    void SendMouse(const QMouseEvent &event, UINT message);
    void SendWaitingPress();
    bool ClaimsKey(int virtualKey) const;

    HWND window = 0;
    std::array<ScrollBar *, 2> bars;           // SB_HORZ, SB_VERT
    std::unique_ptr<QMouseEvent> waitingPress; // of the right button
    int wheelTurn = 0;                         // less than a notch so far
    bool usesWheel = false;                    // the last notch
};
