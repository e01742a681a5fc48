// Sizes of the screen and of what stands on it, in pixels.
#include "platform/kernel/Application.h"
#include "platform/user/Window.h"

#include <QGuiApplication>
#include <QScreen>

POINT GetScreenSize()
{
    const QScreen *screen = StartApplication() ? QGuiApplication::primaryScreen() : nullptr;
    return screen ? POINT{screen->size().width(), screen->size().height()} : POINT{};
}

int GetMenuHeight()
{
    return 20; // of a menu bar's line of text, at the customary 96 pixels per inch
}
