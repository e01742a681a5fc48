#include "platform/kernel/Application.h"

#include <QApplication>

#include <clocale>
#include <string>

namespace {

// Qt ends the process when it finds no display; the list lets it go on without one.
void ChoosePlatform()
{
    constexpr const char *choice = "QT_QPA_PLATFORM";
    if (qEnvironmentVariableIsSet(choice))
        return;
    if (!qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY"))
        qputenv(choice, "wayland;xcb;offscreen");
    else if (!qEnvironmentVariableIsEmpty("DISPLAY"))
        qputenv(choice, "xcb;offscreen");
    else
        qputenv(choice, "offscreen");
}

} // namespace

bool StartApplication()
{
    if (QCoreApplication::instance())
        return qobject_cast<QGuiApplication *>(QCoreApplication::instance()) != nullptr;

    ChoosePlatform();
    // Qt takes the user's locale for the whole process; the host's numbers must keep their decimal point.
    const char *numeric = std::setlocale(LC_NUMERIC, nullptr);
    const std::string hostNumeric = numeric ? numeric : "C";
    static int argumentCount = 1;
    static char name[] = "qcgrpcs", *arguments[] = {name, nullptr};
    new QApplication(argumentCount, arguments); // lives as long as the process
    QApplication::setQuitOnLastWindowClosed(false);
    std::setlocale(LC_NUMERIC, hostNumeric.c_str());
    return true;
}
