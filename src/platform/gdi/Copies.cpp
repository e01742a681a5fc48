// What only pixels can take: copies, bitmaps, gradients and translucent areas. A recording leaves them out.
#include "platform/gdi/DrawingTarget.h"
#include "platform/gdi/Pictures.h"
#include "platform/gdi/Raster.h"
#include "platform/gdi/Surface.h"

namespace {

QRect ToRect(const RECT &rect)
{
    return QRect(QPoint(std::min(rect.left, rect.right), std::min(rect.top, rect.bottom)),
                 QPoint(std::max(rect.left, rect.right) - 1, std::max(rect.top, rect.bottom) - 1));
}

QColor Color(COLORREF color)
{
    return QColor(Red(color), Green(color), Blue(color));
}

} // namespace

void DeviceContext::BitBlt(int x, int y, int width, int height, DeviceContext &source, int sourceX,
                           int sourceY)
{
    StretchBlt(x, y, width, height, source, sourceX, sourceY, width, height);
}

void DeviceContext::StretchBlt(int x, int y, int width, int height, DeviceContext &source, int sourceX,
                               int sourceY, int sourceWidth, int sourceHeight, int stretchMode)
{
    Surface *pixels = source.Target().Pixels();
    if (!pixels || pixels->IsEmpty())
        return;
    const QRect to = ToRect(state->Map.ToPixels(RECT{x, y, x + width, y + height}));
    const QRect from = ToRect(
        source.state->Map.ToPixels(RECT{sourceX, sourceY, sourceX + sourceWidth, sourceY + sourceHeight}));
    if (!to.isValid() || !from.isValid())
        return;
    Surface *own = target->Pixels();
    if (own && !own->IsEmpty() && to.size() == from.size()) {
        Raster(*own, *state, 1)
            .Copy({to.left(), to.top(), to.right() + 1, to.bottom() + 1}, *pixels, {from.left(), from.top()});
        return;
    }
    QPainter *painter = target->ImagePainter(*state);
    if (!painter)
        return;
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    const QImage part = pixels->View().copy(from);
    if (stretchMode == HALFTONE)
        painter->drawImage(to.topLeft(),
                           part.scaled(to.size(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    else
        painter->drawImage(to, part);
}

void DeviceContext::GradientFill(const RECT &rect, COLORREF start, COLORREF end, bool vertical)
{
    QPainter *painter = target->ImagePainter(*state);
    const QRect area = ToRect(state->Map.ToPixels(rect));
    if (!painter || !area.isValid())
        return;
    QLinearGradient gradient(area.topLeft(), vertical ? QPointF(area.left(), area.bottom() + 1)
                                                      : QPointF(area.right() + 1, area.top()));
    gradient.setColorAt(0, Color(start));
    gradient.setColorAt(1, Color(end));
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->fillRect(area, gradient);
}

void DeviceContext::AlphaFill(const RECT &rect, COLORREF color, int alpha)
{
    QPainter *painter = target->ImagePainter(*state);
    const QRect area = ToRect(state->Map.ToPixels(rect));
    if (!painter || !area.isValid())
        return;
    QColor translucent = Color(color);
    translucent.setAlpha(std::clamp(alpha, 0, 255));
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->fillRect(area, translucent);
}
