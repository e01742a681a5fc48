// The screen: sizes of what stands on it, in pixels, and what happens without one.
#include "platform/user/WindowState.h"

#include <QGuiApplication>
#include <QTimer>

int GetMenuHeight()
{
    return 20; // of a menu bar's line of text, at the customary 96 pixels per inch
}

bool HasScreen()
{
    return QGuiApplication::platformName() != QLatin1String("offscreen");
}

void CloseUnlessSeen(QWidget &widget)
{
    constexpr int patience = 1000; // milliseconds
    if (HasScreen())
        return;
    auto *timer = new QTimer(&widget);
    QObject::connect(timer, &QTimer::timeout, &widget, &QWidget::close);
    timer->start(patience);
}
