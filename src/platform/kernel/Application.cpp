#include "platform/kernel/Application.h"

#include "platform/kernel/Files.h"

#include <QApplication>
#include <QClipboard>
#include <QThread>

#include <clocale>
#include <cstdlib>
#include <string>

namespace {

bool hasFallenBack = false;
bool processEnds = false;
QApplication *ownApplication = nullptr; // lives as long as the process, mostly

// What a window system offers, and the drawing without one: Qt ends the process when nothing in the list
// works.
std::string ChoosePlatforms()
{
    // A session of that kind need not name its display.
    if (!qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY") || qgetenv("XDG_SESSION_TYPE") == "wayland")
        return "wayland;xcb;offscreen";
    if (!qEnvironmentVariableIsEmpty("DISPLAY"))
        return "xcb;offscreen";
    return "offscreen";
}

} // namespace

bool StartApplication()
{
    if (QCoreApplication::instance())
        return qobject_cast<QGuiApplication *>(QCoreApplication::instance()) != nullptr;

    KeepStandardStreams(); // the display is a connection
    const bool isChosen = qEnvironmentVariableIsSet("QT_QPA_PLATFORM");
    // Lives as long as the process, as the application does.
    struct CommandLine {
        std::string Name = "qcgrpcs", Option = "-platform", Platforms = ChoosePlatforms();
        char *Arguments[4] = {Name.data(), Option.data(), Platforms.data(), nullptr};
        int Count;
    };
    auto *const line = new CommandLine;
    line->Count = isChosen ? 1 : 3;
    // Qt takes the user's locale for the whole process, which is the host's.
    const char *const before = std::setlocale(LC_ALL, nullptr);
    const std::string hostLocale = before ? before : "C";
    ownApplication = new QApplication(line->Count, line->Arguments);
    std::setlocale(LC_ALL, hostLocale.c_str());
    QApplication::setQuitOnLastWindowClosed(false);
    hasFallenBack = !isChosen && QGuiApplication::platformName() == QLatin1String("offscreen");
    return true;
}

void EndApplicationWithProcess()
{
    static const int registered = std::atexit([] {
        NoteProcessEnd();
        const bool isOwn = ownApplication && ownApplication == QCoreApplication::instance();
        if (isOwn && QThread::currentThread() == ownApplication->thread() &&
            QGuiApplication::platformName() == QLatin1String("xcb") &&
            QGuiApplication::clipboard()->ownsClipboard())
            delete ownApplication;
    });
    (void)registered;
}

bool CanShowWindows()
{
    return StartApplication() && !hasFallenBack;
}

bool ProcessEnds()
{
    return processEnds;
}

void NoteProcessEnd()
{
    processEnds = true;
}

bool HasWidgets()
{
    return !processEnds && QApplication::instance();
}
