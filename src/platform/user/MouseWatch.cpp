#include "platform/user/MouseWatch.h"

#include "platform/user/WindowWidget.h"

#include <QApplication>
#include <QMouseEvent>
#include <QPointer>
#include <QWindow>

#include <utility>

// On another desktop, for example.
static bool IsOutOfSight(const QWidget &widget)
{
    const QWindow *const window = widget.window()->windowHandle();
    return window && !window->isExposed();
}

MouseWatch::MouseWatch(const QWidget *widget, std::function<void()> whenLost)
    : holder(widget), lost(std::move(whenLost))
{
    qApp->installEventFilter(this);
}

bool MouseWatch::eventFilter(QObject *receiver, QEvent *event)
{
    if (!IsLoss(*receiver, *event))
        return false;
    const EventScope scope;
    const QPointer<QObject> alive = receiver;
    const auto tell = lost; // ends with this object
    tell();
    return !alive;
}

bool MouseWatch::IsLoss(const QObject &receiver, const QEvent &event) const
{
    switch (event.type()) {
    case QEvent::Hide: // also with its parent, or in a minimised window
    case QEvent::EnabledChange:
    case QEvent::WindowBlocked: // by a dialog
        return &receiver == holder;
    case QEvent::WindowDeactivate: // another program takes the mouse only where this one is out of sight
        return &receiver == holder && IsOutOfSight(*holder);
    case QEvent::Show:
        return receiver.isWidgetType() && static_cast<const QWidget &>(receiver).windowType() == Qt::Popup;
    case QEvent::MouseMove:
        return static_cast<const QMouseEvent &>(event).buttons() == Qt::NoButton;
    default:
        return false;
    }
}
