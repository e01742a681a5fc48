// Mouse cursors: shapes of the system by code, and pictures of the resources by handle.
#include "platform/kernel/Handles.h"
#include "platform/kernel/Lasting.h"
#include "platform/kernel/ResourceFiles.h"
#include "platform/user/WindowState.h"
#include "platform/user/WindowWidget.h"

#include <QApplication>
#include <QCursor>
#include <QPixmap>

#include <algorithm>
#include <optional>

namespace {

// By code, from 1 on.
constexpr Qt::CursorShape systemShapes[] = {
    Qt::ArrowCursor,     Qt::IBeamCursor,   Qt::WaitCursor,    Qt::CrossCursor,
    Qt::UpArrowCursor,   Qt::SizeAllCursor, Qt::ArrowCursor,   Qt::SizeFDiagCursor,
    Qt::SizeBDiagCursor, Qt::SizeHorCursor, Qt::SizeVerCursor,
};

// Hands come from the user's cursor theme. A resource library may bring a picture for the first one.
constexpr struct ThemeShape {
    int Id;
    Qt::CursorShape Shape;
    bool IsReplaceable;
} themeShapes[] = {
    {1580, Qt::PointingHandCursor, true},
    {1583, Qt::OpenHandCursor, false},
    {1584, Qt::ClosedHandCursor, false},
};

HandleTable<QCursor> &Cursors()
{
    return Lasting<HandleTable<QCursor>>();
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
    const auto *theme = std::find_if(std::begin(themeShapes), std::end(themeShapes),
                                     [id](const ThemeShape &entry) { return entry.Id == id; });
    const bool hasTheme = theme != std::end(themeShapes);
    if (!hasTheme || theme->IsReplaceable) {
        const QImage picture(ResourceFile(QStringLiteral("cursors/%1.png").arg(id)));
        if (!picture.isNull()) // its offset is the point that points
            return Cursors().Add(
                QCursor(QPixmap::fromImage(picture), picture.offset().x(), picture.offset().y()));
    }
    return hasTheme ? Cursors().Add(theme->Shape) : 0;
}

void SetCursor(HCURSOR cursor)
{
    const std::optional<QCursor> shape = FindCursor(cursor);
    QWidget *widget = shape && qGuiApp ? WindowWidget::UnderMouse() : nullptr;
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
