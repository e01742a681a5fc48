// Contexts on surfaces.
#include "platform/gdi/PainterTarget.h"
#include "platform/gdi/Surface.h"

#include "platform/gdi/SurfaceTarget.h"

QPainter *SurfaceTarget::Open(const ContextState &state)
{
    if (!surface || surface->IsEmpty())
        return nullptr;
    QPainter &painter = surface->Painter();
    if (!state.Clip) {
        painter.setClipping(false);
        return &painter;
    }
    const RECT &bounds = state.Clip->Bounds;
    const QRect rect(QPoint(bounds.left, bounds.top), QPoint(bounds.right - 1, bounds.bottom - 1));
    if (state.Clip->Ellipse) {
        const RECT &box = *state.Clip->Ellipse;
        const QRegion ellipse(box.left, box.top, box.right - box.left, box.bottom - box.top,
                              QRegion::Ellipse);
        painter.setClipRegion(ellipse & rect);
    } else {
        painter.setClipRect(rect);
    }
    return &painter;
}

DeviceMetrics SurfaceTarget::Metrics() const
{
    constexpr int screenDensity = 96;
    return surface ? DeviceMetrics{surface->Width(), surface->Height(), screenDensity, screenDensity}
                   : DeviceMetrics{0, 0, screenDensity, screenDensity};
}

DeviceContext *CreateSurfaceContext(std::shared_ptr<Surface> surface)
{
    return new DeviceContext(std::make_unique<SurfaceTarget>(std::move(surface)));
}
