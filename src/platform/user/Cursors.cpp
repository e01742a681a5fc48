// Mouse cursors: shapes of the system by code, and pictures of the resources by handle.
#include "platform/kernel/Handles.h"
#include "platform/kernel/ResourceFiles.h"
#include "platform/user/WindowState.h"

#include <QApplication>
#include <QCursor>
#include <QPixmap>

#include <optional>

namespace {

// By code, from 1 on.
constexpr Qt::CursorShape systemShapes[] = {
    Qt::ArrowCursor,     Qt::IBeamCursor,   Qt::WaitCursor,    Qt::CrossCursor,
    Qt::UpArrowCursor,   Qt::SizeAllCursor, Qt::ArrowCursor,   Qt::SizeFDiagCursor,
    Qt::SizeBDiagCursor, Qt::SizeHorCursor, Qt::SizeVerCursor,
};

// Resources that look the same everywhere come from the user's cursor theme unless a library brings a
// picture.
constexpr struct {
    int Id;
    Qt::CursorShape Shape;
} themeShapes[] = {
    {1580, Qt::PointingHandCursor},
    {1583, Qt::OpenHandCursor},
    {1584, Qt::ClosedHandCursor},
};

HandleTable<QCursor> &Cursors()
{
    static auto *cursors = new HandleTable<QCursor>;
    return *cursors;
}

std::optional<QCursor> FindCursor(HCURSOR cursor)
{
    if (cursor >= 1 && cursor <= int(std::size(systemShapes)))
        return systemShapes[cursor - 1];
    const QCursor *loaded = Cursors().Find(cursor);
    return loaded ? std::optional(*loaded) : std::nullopt;
}

} // namespace

HCURSOR LoadCursorResource(int id)
{
    if (!qGuiApp)
        return 0;
    const QImage picture(ResourceFile(QStringLiteral("cursors/%1.png").arg(id)));
    if (!picture.isNull()) // the picture's offset is the point that points
        return Cursors().Add(
            QCursor(QPixmap::fromImage(picture), picture.offset().x(), picture.offset().y()));
    for (const auto &entry : themeShapes) {
        if (entry.Id == id)
            return Cursors().Add(entry.Shape);
    }
    return 0;
}

void SetCursor(HCURSOR cursor)
{
    const std::optional<QCursor> shape = FindCursor(cursor);
    QWidget *widget = shape && qGuiApp ? QApplication::widgetAt(QCursor::pos()) : nullptr;
    WindowState *state = FindWindowState(FindWindowOf(widget));
    if (!state || state->Cursor == cursor)
        return;
    state->Cursor = cursor;
    widget->setCursor(*shape);
}

void DestroyCursor(HCURSOR cursor)
{
    Cursors().Take(cursor);
}

WaitCursor::WaitCursor()
{
    if (qGuiApp)
        QGuiApplication::setOverrideCursor(Qt::WaitCursor);
}

WaitCursor::~WaitCursor()
{
    if (qGuiApp) // harmless when the application was made in between
        QGuiApplication::restoreOverrideCursor();
}
