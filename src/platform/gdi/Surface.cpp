#include "platform/gdi/Surface.h"

#include <QImage>

#include <algorithm>
#include <new>
#include <utility>

Surface::Surface(int newWidth, int newHeight) : Surface(newWidth, newHeight, 0xFF000000)
{
}

Surface::Surface(int newWidth, int newHeight, uint32_t color)
{
    if (newWidth < 1 || newHeight < 1)
        return;
    constexpr size_t most = size_t(1) << 30;
    const size_t count = size_t(newWidth) * size_t(newHeight);
    if (count > most)
        return;
    pixels.reset(new (std::nothrow) uint32_t[count]);
    if (!pixels)
        return;
    width = newWidth;
    height = newHeight;
    std::fill_n(pixels.get(), count, color);
}

void Surface::Resize(int newWidth, int newHeight)
{
    if (newWidth == width && newHeight == height)
        return;
    constexpr uint32_t white = 0xFFFFFFFF;
    Surface next(newWidth, newHeight, white);
    if (next.IsEmpty() && newWidth > 0 && newHeight > 0)
        return; // no memory: the old pixels are better than none
    for (int y = 0; y < std::min(height, next.height); ++y)
        std::copy_n(Row(y), std::min(width, next.width), next.Row(y));
    *this = std::move(next);
}

QImage Surface::View() const
{
    if (IsEmpty())
        return {};
    return QImage(reinterpret_cast<const uchar *>(pixels.get()), width, height,
                  qsizetype(width) * qsizetype(sizeof(uint32_t)), QImage::Format_RGB32);
}
