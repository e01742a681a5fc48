// The help topics of controls, and help files, which open in the program that the user has chosen for them.
#include "platform/user/WindowState.h"

#include <QDesktopServices>
#include <QFileInfo>
#include <QUrl>

// What opens in a reader and runs nothing.
static bool IsDocument(const QFileInfo &file)
{
    const QStringList endings = {QStringLiteral("htm"), QStringLiteral("html"), QStringLiteral("pdf"),
                                 QStringLiteral("txt")};
    return endings.contains(file.suffix(), Qt::CaseInsensitive) && !file.isExecutable();
}

void SetHelpTopicOf(QWidget &control, int topic)
{
    const HWND window = FindWindowOf(&control);
    if (WindowState *state = FindWindowState(window ? window : AttachWidget(&control, nullptr)))
        state->HelpTopic = topic;
}

int GetHelpTopic(HWND window)
{
    const WindowState *state = FindWindowState(window);
    return state ? state->HelpTopic : 0;
}

bool HasHelp(const std::string &fileName, bool isForeign)
{
    const QFileInfo file(QString::fromStdString(fileName));
    return file.isFile() && (!isForeign || IsDocument(file));
}

void ShowHelp(const std::string &fileName, int topic, bool isForeign)
{
    if (!HasHelp(fileName, isForeign))
        return;
    QUrl address = QUrl::fromLocalFile(QFileInfo(QString::fromStdString(fileName)).absoluteFilePath());
    address.setFragment(QString::number(topic));
    QDesktopServices::openUrl(address);
}
