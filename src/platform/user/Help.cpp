// Help files open in the program that the user has chosen for them.
#include "platform/user/Window.h"

#include <QDesktopServices>
#include <QFileInfo>
#include <QUrl>

void ShowHelp(const std::string &fileName, int topic)
{
    const QFileInfo file(QString::fromStdString(fileName));
    if (!file.isFile())
        return;
    QUrl address = QUrl::fromLocalFile(file.absoluteFilePath());
    address.setFragment(QString::number(topic));
    QDesktopServices::openUrl(address);
}
