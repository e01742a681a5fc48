#include "platform/gdi/Surface.h"

#include "platform/gdi/PainterTarget.h"

#include <cstring>
#include <utility>

Surface::Surface(int width, int height)
{
    if (width > 0 && height > 0) {
        QImage next(width, height, QImage::Format_RGB32);
        if (!next.isNull())
            next.fill(Qt::black);
        Open(std::move(next));
    }
}

Surface::~Surface()
{
    painter.reset(); // before the image that it draws on
}

void Surface::Open(QImage next)
{
    painter.reset();
    image = std::move(next);
    if (image.isNull())
        return;
    painter = std::make_unique<QPainter>(&image);
    painterClip.reset();
    pixels = reinterpret_cast<uint32_t *>(image.bits());
    stride = size_t(image.bytesPerLine()) / sizeof(uint32_t);
}

QPainter &Surface::Painter(const Clip &clip)
{
    if (!AreSame(clip, painterClip)) {
        SetClip(*painter, clip);
        painterClip = clip;
    }
    return *painter;
}

void Surface::Resize(int width, int height)
{
    if (width == Width() && height == Height())
        return;
    if (width < 1 || height < 1) {
        Open({});
        return;
    }
    QImage next(width, height, QImage::Format_RGB32);
    if (next.isNull())
        return;
    next.fill(Qt::white);
    const size_t kept = sizeof(uint32_t) * size_t(std::min(width, Width()));
    for (int y = 0; y < std::min(height, Height()); ++y)
        std::memcpy(next.scanLine(y), Row(y), kept);
    Open(std::move(next));
}

QImage Surface::View() const
{
    if (image.isNull())
        return {};
    return QImage(reinterpret_cast<const uchar *>(pixels), image.width(), image.height(),
                  image.bytesPerLine(), image.format());
}
