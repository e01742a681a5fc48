#include "platform/user/ScrollBar.h"

#include "platform/user/WindowState.h"
#include "platform/user/WindowWidget.h"

#include <QPointer>
#include <QSignalBlocker>
#include <QWheelEvent>

#include <algorithm>
#include <cstdlib>
#include <optional>

ScrollBar::ScrollBar(int which, QWidget *parent)
    : QScrollBar(which == SB_VERT ? Qt::Vertical : Qt::Horizontal, parent), bar(which)
{
    setFocusPolicy(Qt::NoFocus);
    setContextMenuPolicy(Qt::PreventContextMenu);
    setCursor(Qt::ArrowCursor);
    setTracking(false);
    setLayoutDirection(Qt::LeftToRight); // as the axis, in every language
    hide();
    connect(this, &QScrollBar::actionTriggered, this, &ScrollBar::Step);
    connect(this, &QScrollBar::sliderPressed, this, [this] { tracked.reset(); });
    connect(this, &QScrollBar::sliderMoved, this, [this](int position) { Send(SB_THUMBTRACK, position); });
    connect(this, &QScrollBar::sliderReleased, this, [this] { Send(SB_THUMBPOSITION, ReleasedPosition()); });
}

void ScrollBar::Show(const ScrollBarState &values)
{
    const QSignalBlocker quiet(this); // a position that the window sets is no news to it
    const int held = sliderPosition();
    const bool isSame =
        minimum() == values.Minimum && maximum() == values.Maximum && pageStep() == values.Page;
    setPageStep(values.Page);
    setRange(values.Minimum, values.Maximum);
    setValue(values.Position);
    // A thumb that is only touched goes where the window says, and so does one of which it has just heard.
    if (!isSliderDown() || !tracked || isSending)
        return;
    setSliderPosition(held);
    if (!isSame) { // the thumb stays in the user's hand
        QMouseEvent again(QEvent::MouseMove, mouse, mapToGlobal(mouse), Qt::NoButton, Qt::LeftButton, {});
        QScrollBar::mouseMoveEvent(&again);
    }
}

// The range may have changed since the window has heard of the thumb: what it shows is meant.
int ScrollBar::ThumbPosition() const
{
    return tracked.value_or(sliderPosition());
}

// Live windows may have moved on since they have heard of the thumb, to their newest data for example: they
// stay there. Those that are nearer to where they stood before have not looked at the thumb, and follow it
// now. So do those that drift: their place tells nothing.
int ScrollBar::ReleasedPosition() const
{
    const int thumb = ThumbPosition();
    const WindowState *state = FindWindowState(window);
    if (!tracked || !isVisible() || !state || state->Bars[size_t(bar)].Drifts)
        return thumb;
    const int now = state->Bars[size_t(bar)].Position;
    return std::abs(now - thumb) <= std::abs(now - before) ? now : thumb;
}

bool ScrollBar::event(QEvent *event)
{
    const EventScope scope;
    return QScrollBar::event(event);
}

void ScrollBar::mousePressEvent(QMouseEvent *event)
{
    watch = std::make_unique<MouseWatch>(this, [this] { LetGo(); });
    mouse = event->position().toPoint();
    QScrollBar::mousePressEvent(event);
}

void ScrollBar::mouseMoveEvent(QMouseEvent *event)
{
    mouse = event->position().toPoint();
    QScrollBar::mouseMoveEvent(event);
}

void ScrollBar::mouseReleaseEvent(QMouseEvent *event)
{
    if (event->buttons() == Qt::NoButton)
        watch.reset();
    QScrollBar::mouseReleaseEvent(event);
    EndScroll();
}

// Losing the mouse counts as a release. The window hears of it later: it may just be hiding the bar.
void ScrollBar::LetGo()
{
    watch.reset();
    const std::optional<int> thumb = isSliderDown() ? std::optional(ReleasedPosition()) : std::nullopt;
    {
        const QSignalBlocker quiet(this);
        QHideEvent gone;
        QScrollBar::hideEvent(&gone); // to Qt, no part of it is pressed any more
        setSliderDown(false);
    }
    const auto tell = [this, thumb] {
        if (thumb)
            Send(SB_THUMBPOSITION, *thumb);
        EndScroll();
    };
    QMetaObject::invokeMethod(this, tell, Qt::QueuedConnection);
}

void ScrollBar::EndScroll()
{
    if (hasScrolled)
        Send(SB_ENDSCROLL);
}

// Like the wheel over the client area.
void ScrollBar::wheelEvent(QWheelEvent *event)
{
    event->ignore();
}

void ScrollBar::Send(int code, int position)
{
    hasScrolled = code != SB_ENDSCROLL;
    if (!tracked)
        before = GetScrollPos(window, bar);
    const QPointer<ScrollBar> alive = this;
    isSending = true;
    SendMessageA(window, bar == SB_VERT ? WM_VSCROLL : WM_HSCROLL,
                 WPARAM(code) | WPARAM(uint16_t(position)) << 16, 0);
    if (!alive)
        return;
    isSending = false;
    if (code == SB_THUMBTRACK)
        tracked = sliderPosition();
}

void ScrollBar::Step(int action)
{
    constexpr int codes[] = {-1,        SB_LINEDOWN, SB_LINEUP, SB_PAGEDOWN,
                             SB_PAGEUP, SB_TOP,      SB_BOTTOM}; // by QAbstractSlider::SliderAction
    const bool isStep = action > SliderNoAction && action < SliderMove;
    if (isStep)
        Send(codes[action]);
    // Qt has moved the bar in advance; the window has the last word.
    if (const WindowState *state = FindWindowState(window))
        setSliderPosition(state->Bars[size_t(bar)].Position);
}

namespace {

ScrollBarState *FindBar(HWND window, int bar)
{
    WindowState *state = FindWindowState(window);
    return state && (bar == SB_HORZ || bar == SB_VERT) ? &state->Bars[size_t(bar)] : nullptr;
}

void ShowBar(HWND window, int bar)
{
    const WindowState *state = FindWindowState(window);
    const ScrollBarState &values = state->Bars[size_t(bar)];
    if (auto *widget = dynamic_cast<WindowWidget *>(state->Widget.data()))
        widget->Bar(bar).Show(values);
}

} // namespace

void SetScrollRange(HWND window, int bar, int minimum, int maximum, int page, bool drifts)
{
    ScrollBarState *values = FindBar(window, bar);
    if (!values)
        return;
    *values = {minimum, maximum, std::clamp(values->Position, minimum, std::max(minimum, maximum)), page,
               drifts};
    WakeMessages(); // before Qt shows what a bar leaves, so that the window is painted first
    const bool isResized = LayOutWindow(window);
    ShowBar(window, bar); // one that was hidden has let go of its thumb before
    if (isResized)
        SendSize(window);
}

void SetScrollPos(HWND window, int bar, int position, bool)
{
    ScrollBarState *values = FindBar(window, bar);
    if (!values)
        return;
    values->Position = std::clamp(position, values->Minimum, std::max(values->Minimum, values->Maximum));
    ShowBar(window, bar);
}

int GetScrollPos(HWND window, int bar)
{
    const ScrollBarState *values = FindBar(window, bar);
    return values ? values->Position : 0;
}

BOOL GetScrollRange(HWND window, int bar, int *minimum, int *maximum)
{
    const ScrollBarState *values = FindBar(window, bar);
    if (minimum)
        *minimum = values ? values->Minimum : 0;
    if (maximum)
        *maximum = values ? values->Maximum : 0;
    return values != nullptr;
}
