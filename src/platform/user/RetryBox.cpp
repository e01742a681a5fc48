// The question whether to try something again.
#include "platform/kernel/Application.h"
#include "platform/kernel/HostText.h"
#include "platform/user/WindowState.h"

#include <QGuiApplication>
#include <QMessageBox>

// Asks in a modal box, but only over a visible widget on a platform that is not offscreen;
// elsewhere nobody could answer, and the result is false at once, just as for any answer but
// Retry.
bool AskRetryOrCancel(HWND owner, const std::string &title, const std::string &text)
{
    const WindowState *state = FindWindowState(owner);
    QWidget *widget = state ? state->Widget.data() : nullptr;
    const bool canAnswer =
        widget && widget->isVisible() && QGuiApplication::platformName() != QLatin1String("offscreen");
    return canAnswer && QMessageBox::critical(widget, DecodeText(title), DecodeText(text),
                                              QMessageBox::Retry | QMessageBox::Cancel) == QMessageBox::Retry;
}
