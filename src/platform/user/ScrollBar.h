// A standard scroll bar of a window. What the user does to it becomes messages; it stands where the window
// sets it.
#pragma once

#include "platform/user/MouseWatch.h"
#include "qccodes.h"

#include <QScrollBar>

#include <memory>
#include <optional>

struct ScrollBarState;

class ScrollBar : public QScrollBar {
public:
    ScrollBar(int bar, QWidget *parent);
    void SetHandle(HWND handle) { window = handle; }
    void Show(const ScrollBarState &values);

protected:
    bool event(QEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;

private:
    void Send(int code, int position = 0);
    void Step(int action);
    void LetGo();
    int ThumbPosition() const;
    int ReleasedPosition() const;
    void EndScroll();

    const int bar; // SB_HORZ or SB_VERT
    HWND window = 0;
    std::unique_ptr<MouseWatch> watch; // while a button is held on the bar
    QPoint mouse;                      // where it was then
    std::optional<int> tracked;        // where the window has last heard of the thumb
    int before = 0;                    // where the window stood before it heard of it
    bool isSending = false;
    bool hasScrolled = false; // since the last SB_ENDSCROLL
};
