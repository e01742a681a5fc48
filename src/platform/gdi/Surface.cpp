#include "platform/gdi/Surface.h"

#include "platform/kernel/Lasting.h"

#include <QImage>

#include <algorithm>
#include <array>
#include <mutex>
#include <new>
#include <utility>

namespace {

// Windows and pictures of one size follow each other, and the system takes longer to hand out new memory than
// it takes to draw in it. Surfaces end in any thread.
class SparePixels {
public:
    uint32_t *Take(size_t count)
    {
        const std::lock_guard guard(lock);
        for (Block &block : blocks) {
            if (block.Count == count)
                return std::exchange(block, {}).Pixels.release();
        }
        return nullptr;
    }
    void Keep(std::unique_ptr<uint32_t[]> pixels, size_t count)
    {
        constexpr size_t least = 1 << 14, most = 1 << 23;
        if (count < least || count > most)
            return;
        const std::lock_guard guard(lock);
        std::rotate(blocks.begin(), blocks.end() - 1, blocks.end());
        blocks[0] = {count, std::move(pixels)}; // for the one that has waited longest
    }

private:
    struct Block {
        size_t Count = 0;
        std::unique_ptr<uint32_t[]> Pixels;
    };
    std::mutex lock;
    std::array<Block, 2> blocks; // a window's, and that of the picture in it
};

SparePixels &Spare()
{
    return Lasting<SparePixels>();
}

// The pixels of a column share few places of the processor's cache when rows are a power of two apart, such
// as 1024 pixels, and drawing takes up to five times as long. With an odd number of cache lines all are used.
size_t RowDistance(size_t width)
{
    constexpr size_t cacheLine = 64 / sizeof(uint32_t);
    return ((width + cacheLine - 1) / cacheLine | 1) * cacheLine;
}

} // namespace

Surface::Pixels Surface::Allocate(size_t count)
{
    uint32_t *pixels = Spare().Take(count);
    return {pixels ? pixels : new (std::nothrow) uint32_t[count], {count}};
}

void Surface::Recycler::operator()(uint32_t *ended) const
{
    Spare().Keep(std::unique_ptr<uint32_t[]>(ended), Count);
}

Surface::Surface(int unitsAcross, int unitsDown, double pixelsPerUnit)
    : Surface(unitsAcross, unitsDown, pixelsPerUnit, 0xFF000000)
{
}

Surface::Surface(int unitsAcross, int unitsDown, double pixelsPerUnit, uint32_t color)
    : density(pixelsPerUnit)
{
    const int newWidth = PixelsOf(unitsAcross, density), newHeight = PixelsOf(unitsDown, density);
    if (newWidth < 1 || newHeight < 1)
        return;
    constexpr size_t most = size_t(1) << 30;
    const size_t newStride = RowDistance(size_t(newWidth)), count = newStride * size_t(newHeight);
    if (count > most)
        return;
    pixels = Allocate(count);
    if (!pixels)
        return;
    width = newWidth;
    height = newHeight;
    stride = ptrdiff_t(newStride);
    std::fill_n(pixels.get(), count, color);
}

void Surface::Resize(int unitsAcross, int unitsDown, double pixelsPerUnit)
{
    if (PixelsOf(unitsAcross, pixelsPerUnit) == width && PixelsOf(unitsDown, pixelsPerUnit) == height &&
        pixelsPerUnit == density)
        return;
    constexpr uint32_t white = 0xFFFFFFFF;
    Surface next(unitsAcross, unitsDown, pixelsPerUnit, white);
    if (next.IsEmpty() && unitsAcross > 0 && unitsDown > 0)
        return; // no memory: the old pixels are better than none
    for (int y = 0; y < std::min(height, next.height) && next.density == density; ++y)
        std::copy_n(Row(y), std::min(width, next.width), next.Row(y));
    *this = std::move(next);
}

void Surface::Copy(const Surface &other)
{
    Resize(other.UnitsAcross(), other.UnitsDown(), other.density);
    if (width == other.width && height == other.height)
        std::copy_n(other.pixels.get(), stride * height, pixels.get());
}

QImage Surface::View() const
{
    if (IsEmpty())
        return {};
    QImage image(reinterpret_cast<const uchar *>(pixels.get()), width, height,
                 stride * qsizetype(sizeof(uint32_t)), QImage::Format_RGB32);
    image.setDevicePixelRatio(density);
    return image;
}
