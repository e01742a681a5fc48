// Whether a widget that follows the mouse while a button is held can go on doing so.
#pragma once

#include <QWidget>

#include <functional>

// Lives while the button is held. Calls `lost`, which may end it, when the widget is hidden or disabled, when
// a dialog or a menu takes the mouse, and when the button was released where nobody heard of it.
class MouseWatch : public QObject {
public:
    MouseWatch(const QWidget *holder, std::function<void()> lost);

protected:
    bool eventFilter(QObject *receiver, QEvent *event) override;

private:
    bool IsLoss(const QObject &receiver, const QEvent &event) const;

    const QWidget *const holder;
    const std::function<void()> lost;
};
