#include "platform/user/WindowWidget.h"

#include "platform/user/WindowState.h"

#include <QApplication>
#include <QCloseEvent>
#include <QMouseEvent>
#include <QPainter>
#include <QStyle>

#include <algorithm>
#include <cmath>
#include <string_view>

namespace {

LPARAM PackPoint(QPoint point)
{
    return LPARAM(uint32_t(uint16_t(point.x())) | uint32_t(uint16_t(point.y())) << 16);
}

WPARAM KeyFlags(Qt::MouseButtons buttons, Qt::KeyboardModifiers keys)
{
    const struct {
        bool IsHeld;
        int Flag;
    } flags[] = {
        {buttons.testFlag(Qt::LeftButton), MK_LBUTTON},   {buttons.testFlag(Qt::RightButton), MK_RBUTTON},
        {buttons.testFlag(Qt::MiddleButton), MK_MBUTTON}, {keys.testFlag(Qt::ShiftModifier), MK_SHIFT},
        {keys.testFlag(Qt::ControlModifier), MK_CONTROL},
    };
    WPARAM held = 0;
    for (const auto &flag : flags)
        held |= flag.IsHeld ? WPARAM(flag.Flag) : 0;
    return held;
}

struct ButtonMessages {
    Qt::MouseButton Button;
    UINT Down, Up, DoubleClick;
};
constexpr ButtonMessages buttonMessages[] = {
    {Qt::LeftButton, WM_LBUTTONDOWN, WM_LBUTTONUP, WM_LBUTTONDBLCLK},
    {Qt::RightButton, WM_RBUTTONDOWN, WM_RBUTTONUP, WM_RBUTTONDBLCLK},
    {Qt::MiddleButton, WM_MBUTTONDOWN, WM_MBUTTONUP, WM_MBUTTONDBLCLK},
};

// 0 for the other buttons that a mouse may have.
UINT MessageOf(Qt::MouseButton button, UINT ButtonMessages::*kind)
{
    for (const ButtonMessages &messages : buttonMessages) {
        if (messages.Button == button)
            return messages.*kind;
    }
    return 0;
}

// The capture of a window ends with a release, also with one that the host has yet to fetch.
HWND FindCapture()
{
    const HWND capture = GetCapture();
    return HasReleaseWaiting(capture) ? 0 : capture;
}

// Keyboards with other letters, such as Greek or Cyrillic ones, have the Latin ones at the same places.
int LatinLetter(const QKeyEvent &event)
{
    constexpr struct {
        unsigned First; // scan code
        std::string_view Letters;
    } rows[] = {{24, "QWERTYUIOP"}, {38, "ASDFGHJKL"}, {52, "ZXCVBNM"}};
    constexpr int lastLatin = 0x24F;
    const int key = event.key();
    if (key <= lastLatin || key >= Qt::Key_Escape) // a letter with an accent, or no character at all
        return 0;
    for (const auto &row : rows) {
        if (const unsigned place = event.nativeScanCode() - row.First; place < row.Letters.size())
            return row.Letters[place];
    }
    return 0;
}

constexpr LPARAM FirstPress = 1; // repeat count
constexpr LPARAM HeldBefore = LPARAM(1) << 30;

// In a Qt program, keys that a window does not claim serve to move among the widgets and to end dialogs. A
// program with a message loop of its own gets them all.
bool StandsInQtProgram(HWND window)
{
    const WindowState *state = FindWindowState(window);
    while (state && state->Parent)
        state = FindWindowState(state->Parent);
    return state && state->IsAttached;
}

// Where a unit is not a whole number of pixels, a widget may be one wider than its image, which is repeated
// there.
void DrawPixelByPixel(QPainter &painter, const QImage &image)
{
    const double density = image.devicePixelRatio();
    if (density != std::floor(density))
        painter.drawImage(QPointF(1, 1) / density, image);
    painter.drawImage(QPointF(0, 0), image);
}

} // namespace

static std::vector<QPointer<QWidget>> &Discarded()
{
    static auto *widgets = new std::vector<QPointer<QWidget>>;
    return *widgets;
}

static void DeleteDiscarded()
{
    if (EventScope::IsOpen()) // its end asks again
        return;
    for (const QPointer<QWidget> &widget : std::exchange(Discarded(), {}))
        delete widget;
}

EventScope::~EventScope()
{
    if (--depth == 0 && !Discarded().empty())
        QMetaObject::invokeMethod(qApp, DeleteDiscarded, Qt::QueuedConnection);
}

void Discard(QWidget *widget)
{
    if (!EventScope::IsOpen()) {
        delete widget;
        return;
    }
    for (QWidget *child : widget->findChildren<QWidget *>()) {
        if (child->isWindow()) // a menu or dialog, whose loop ends with that
            child->hide();
    }
    widget->hide();
    widget->setParent(nullptr); // else it goes at once where the host deletes the widget around it
    Discarded().push_back(widget);
}

int VirtualKey(const QKeyEvent &event)
{
    const int key = event.key();
    constexpr struct {
        int Key;
        int Virtual;
    } keys[] = {
        {Qt::Key_Backspace, VK_BACK},  {Qt::Key_Tab, VK_TAB},       {Qt::Key_Backtab, VK_TAB},
        {Qt::Key_Return, VK_RETURN},   {Qt::Key_Enter, VK_RETURN},  {Qt::Key_Shift, VK_SHIFT},
        {Qt::Key_Control, VK_CONTROL}, {Qt::Key_Alt, VK_MENU},      {Qt::Key_Escape, VK_ESCAPE},
        {Qt::Key_Space, VK_SPACE},     {Qt::Key_PageUp, VK_PRIOR},  {Qt::Key_PageDown, VK_NEXT},
        {Qt::Key_End, VK_END},         {Qt::Key_Home, VK_HOME},     {Qt::Key_Left, VK_LEFT},
        {Qt::Key_Up, VK_UP},           {Qt::Key_Right, VK_RIGHT},   {Qt::Key_Down, VK_DOWN},
        {Qt::Key_Insert, VK_INSERT},   {Qt::Key_Delete, VK_DELETE}, {Qt::Key_Plus, VK_OEM_PLUS},
        {Qt::Key_Minus, VK_OEM_MINUS},
    };
    for (const auto &entry : keys) {
        if (entry.Key == key)
            return entry.Virtual;
    }
    if (key >= Qt::Key_F1 && key <= Qt::Key_F24)
        return VK_F1 + key - Qt::Key_F1;
    const bool isLetterOrDigit =
        (key >= Qt::Key_A && key <= Qt::Key_Z) || (key >= Qt::Key_0 && key <= Qt::Key_9);
    return isLetterOrDigit ? key : LatinLetter(event);
}

WindowWidget::WindowWidget(QWidget *parent, bool isChild)
    : QWidget(parent, isChild ? Qt::Widget : Qt::Window), bars{new ScrollBar(SB_HORZ, this),
                                                               new ScrollBar(SB_VERT, this)}
{
    setAttribute(Qt::WA_OpaquePaintEvent);
    setContextMenuPolicy(Qt::PreventContextMenu); // the right button belongs to the window
    setFocusPolicy(Qt::TabFocus);                 // a click gives the focus only when the window takes it
    setMouseTracking(true);
    if (!isChild)
        setFocus();
}

// Ends here when Qt deletes it together with its parent; what answers the window's messages stays.
WindowWidget::~WindowWidget()
{
    if (WindowState *state = FindWindowState(window)) {
        state->Widget = nullptr;
        DestroyWindow(window);
    }
}

void WindowWidget::SetHandle(HWND handle)
{
    window = handle;
    for (ScrollBar *bar : bars)
        bar->SetHandle(handle);
}

void WindowWidget::End()
{
    SetHandle(0);
    Discard(this);
}

QSize WindowWidget::LayOutBars(bool horizontal, bool vertical)
{
    const int thickness = style()->pixelMetric(QStyle::PM_ScrollBarExtent);
    const int right = std::max(0, width() - (vertical ? thickness : 0));
    const int bottom = std::max(0, height() - (horizontal ? thickness : 0));
    bars[SB_HORZ]->setGeometry(0, bottom, right, thickness);
    bars[SB_VERT]->setGeometry(right, 0, thickness, bottom);
    bars[SB_HORZ]->setVisible(horizontal);
    bars[SB_VERT]->setVisible(vertical);
    return {right, bottom};
}

bool WindowWidget::event(QEvent *event)
{
    const EventScope scope;
    if (event->isInputEvent())
        SendWaitingPress(); // comes first
    return QWidget::event(event);
}

void WindowWidget::paintEvent(QPaintEvent *event)
{
    FollowScreen(window);
    WindowState *state = FindWindowState(window);
    if (!state)
        return;
    const std::shared_ptr<const Surface> shown = state->Shown();
    QPainter painter(this);
    DrawPixelByPixel(painter, shown->View());
    const QRect client({0, 0}, state->ClientSize);
    for (const QRect &rest : QRegion(event->rect()) - client) // the corner between the scroll bars
        painter.fillRect(rest, palette().window());
}

void WindowWidget::resizeEvent(QResizeEvent *)
{
    if (!LayOutWindow(window))
        return;
    const HWND resized = window; // the host may end it
    SendSize(resized);
    if (NeedsPainting(resized)) // else Qt shows the old picture beside the new corner
        PaintWindow(resized);
}

void WindowWidget::showEvent(QShowEvent *)
{
    WakeMessages();
}

void WindowWidget::closeEvent(QCloseEvent *event)
{
    SendMessageA(window, WM_CLOSE, 0, 0);
    event->setAccepted(window == 0);
}

// The right button opens a menu, under which the host may delete the whole window. Qt bears that once it has
// done with the press.
void WindowWidget::mousePressEvent(QMouseEvent *event)
{
    if (event->button() == Qt::RightButton && event->spontaneous()) {
        waitingPress.reset(event->clone());
        QMetaObject::invokeMethod(this, &WindowWidget::SendWaitingPress, Qt::QueuedConnection);
        return;
    }
    SendMouse(*event, MessageOf(event->button(), &ButtonMessages::Down));
}

void WindowWidget::SendWaitingPress()
{
    const EventScope scope;
    if (const std::unique_ptr<QMouseEvent> press = std::move(waitingPress))
        SendMouse(*press, WM_RBUTTONDOWN);
}

void WindowWidget::mouseReleaseEvent(QMouseEvent *event)
{
    SendMouse(*event, MessageOf(event->button(), &ButtonMessages::Up));
}

void WindowWidget::mouseDoubleClickEvent(QMouseEvent *event)
{
    const WindowState *state = FindWindowState(window);
    const bool asDoubleClick = state && state->TakesDoubleClicks;
    SendMouse(*event, MessageOf(event->button(),
                                asDoubleClick ? &ButtonMessages::DoubleClick : &ButtonMessages::Down));
}

void WindowWidget::mouseMoveEvent(QMouseEvent *event)
{
    SendMouse(*event, WM_MOUSEMOVE);
}

void WindowWidget::leaveEvent(QEvent *)
{
    DeliverInput(window, WM_MOUSELEAVE, 0, 0);
}

static QPointer<QWidget> &LastUnderMouse()
{
    static auto *widget = new QPointer<QWidget>;
    return *widget;
}

QWidget *WindowWidget::UnderMouse()
{
    QWidget *const last = LastUnderMouse();
    return last && last->underMouse() ? last : QApplication::widgetAt(QCursor::pos());
}

void WindowWidget::SendMouse(const QMouseEvent &event, UINT message)
{
    LastUnderMouse() = this;
    if (!message)
        return;
    const HWND capture = FindCapture();
    const WindowState *target = FindWindowState(capture);
    const bool isElsewhere = target && capture != window && target->Widget;
    const QPoint point = isElsewhere ? target->Widget->mapFromGlobal(event.globalPosition().toPoint())
                                     : event.position().toPoint();
    DeliverInput(isElsewhere ? capture : window, message, KeyFlags(event.buttons(), event.modifiers()),
                 PackPoint(point));
}

void WindowWidget::wheelEvent(QWheelEvent *event)
{
    constexpr int notch = 120;
    if (!event->angleDelta().y())
        return event->ignore(); // across
    wheelTurn += event->angleDelta().y();
    const int notches = wheelTurn / notch;
    wheelTurn %= notch;
    if (notches)
        usesWheel = DeliverInput(window, WM_MOUSEWHEEL,
                                 KeyFlags(event->buttons(), event->modifiers()) |
                                     WPARAM(uint16_t(notches * notch)) << 16,
                                 PackPoint(event->globalPosition().toPoint())) != WheelNotUsed;
    event->setAccepted(usesWheel); // else it belongs to what lies around the window
}

void WindowWidget::keyPressEvent(QKeyEvent *event)
{
    const int key = VirtualKey(*event);
    if (!key || event->modifiers() & Qt::AltModifier) {
        event->ignore(); // access keys of the host's menus
        return;
    }
    event->setAccepted(ClaimsKey(key));
    DeliverInput(window, WM_KEYDOWN, WPARAM(key), FirstPress | (event->isAutoRepeat() ? HeldBefore : 0));
}

void WindowWidget::keyReleaseEvent(QKeyEvent *event)
{
    const int key = VirtualKey(*event);
    if (key && !event->isAutoRepeat()) // a held key has not been released
        DeliverInput(window, WM_KEYUP, WPARAM(key), FirstPress | HeldBefore);
}

// Qt asks before it moves the focus for the tabulator key; false gives the key to the window.
bool WindowWidget::focusNextPrevChild(bool next)
{
    return !ClaimsKey(VK_TAB) && QWidget::focusNextPrevChild(next);
}

bool WindowWidget::ClaimsKey(int virtualKey) const
{
    if (!StandsInQtProgram(window))
        return true;
    MSG asked = {};
    asked.hwnd = window;
    asked.message = WM_KEYDOWN;
    asked.wParam = WPARAM(virtualKey);
    return SendMessageA(window, WM_GETDLGCODE, WPARAM(virtualKey), LPARAM(&asked)) & DLGC_WANTMESSAGE;
}
