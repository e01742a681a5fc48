#include "platform/user/Clipboard.h"

#include "platform/kernel/Application.h"
#include "platform/kernel/HostText.h"
#include "platform/kernel/Turn.h"
#include "platform/user/WindowState.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QImage>
#include <QMimeData>

#include <algorithm>
#include <memory>

namespace {

// Office programs know metafiles only by a name of their own.
constexpr char OfficeMetafile[] = "application/x-openoffice-wmf;windows_formatname=\"Image WMF\"";

QByteArray ToByteArray(const std::vector<unsigned char> &bytes)
{
    return {reinterpret_cast<const char *>(bytes.data()), qsizetype(bytes.size())};
}

// Wayland takes nothing from a program without the keyboard, and does not say so.
bool IsHeard()
{
    return !QGuiApplication::platformName().startsWith(QLatin1String("wayland")) ||
           QGuiApplication::applicationState() == Qt::ApplicationActive;
}

bool Offer(std::unique_ptr<QMimeData> data)
{
    if (!CanMakeWidgets() || !CanShowWindows() || !IsHeard())
        return false;
    const Interlude hosts; // they may be told
    QClipboard *const clipboard = QGuiApplication::clipboard();
    QMimeData *const offered = data.release();
    clipboard->setMimeData(offered);
    EndApplicationWithProcess();
    return clipboard->mimeData() == offered; // another program may hold it
}

} // namespace

bool SetClipboard(const std::vector<ClipboardFormat> &formats)
{
    if (std::ranges::any_of(formats, [](const ClipboardFormat &format) { return format.Bytes.empty(); }))
        return false;
    auto data = std::make_unique<QMimeData>();
    for (const ClipboardFormat &format : formats) {
        const QByteArray bytes = ToByteArray(format.Bytes);
        if (format.Name == MetafileFormat)
            data->setData(QString::fromLatin1(OfficeMetafile), bytes);
        data->setData(QString::fromStdString(format.Name), bytes);
    }
    // Qt makes a picture of the file for other programs only.
    if (const QByteArray png = data->data(QString::fromLatin1(PngFormat)); !png.isEmpty())
        data->setImageData(QImage::fromData(png));
    return Offer(std::move(data));
}

bool SetClipboardText(const std::string &text, int charSet)
{
    auto data = std::make_unique<QMimeData>();
    data->setText(DecodeText(text, charSet));
    return Offer(std::move(data));
}
