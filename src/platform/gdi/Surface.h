// The pixels behind a window or a bitmap: plain memory, which belongs to no thread.
#pragma once

#include "platform/gdi/DrawingTarget.h"

#include <memory>

class QImage;

class Surface {
public:
    Surface(int width, int height); // black; without memory or a size it has no pixels and takes no drawing

    int Width() const { return width; }
    int Height() const { return height; }
    bool IsEmpty() const { return !pixels; }
    // Keeps what fits; what is new is white.
    void Resize(int width, int height);

    uint32_t *Row(int y) { return pixels.get() + ptrdiff_t(y) * width; } // 0xFFRRGGBB each
    QImage View() const; // the same pixels, for Qt; valid until the next Resize

private:
    Surface(int width, int height, uint32_t color);

    // Memory of ended surfaces is kept for the next ones of the same size.
    struct Recycler {
        size_t Count;
        void operator()(uint32_t *ended) const;
    };
    using Pixels = std::unique_ptr<uint32_t[], Recycler>;
    static Pixels Allocate(size_t count); // null without memory

    int width = 0, height = 0;
    Pixels pixels;
};

// A context that draws on the surface and keeps it alive. DeleteContext ends it.
DeviceContext *CreateSurfaceContext(std::shared_ptr<Surface> surface);
