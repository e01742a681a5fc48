// The pixels behind a window or a bitmap: plain memory, which belongs to no thread.
#pragma once

#include "platform/gdi/DrawingTarget.h"

#include <memory>

class QImage;

class Surface {
public:
    // In units, of which each is so many pixels wide and high. Black; without memory or a size it has no
    // pixels and takes no drawing.
    Surface(int width, int height, double density = 1);

    double Density() const { return density; }
    int UnitsAcross() const { return int(std::lround(width / density)); }
    int UnitsDown() const { return int(std::lround(height / density)); }
    int Width() const { return width; } // pixels, as all that follows
    int Height() const { return height; }
    bool IsEmpty() const { return !pixels; }
    // In units. Keeps what fits; what is new is white, and everything with another density.
    void Resize(int width, int height, double density = 1);
    void Copy(const Surface &other); // its size, too

    uint32_t *Row(int y) { return pixels.get() + ptrdiff_t(y) * stride; } // 0xFFRRGGBB each
    ptrdiff_t Stride() const { return stride; }                           // from row to row
    QImage View() const; // the same pixels, for Qt; valid until the next Resize

private:
    Surface(int width, int height, double density, uint32_t color);

    // Memory of ended surfaces is kept for the next ones of the same size.
    struct Recycler {
        size_t Count;
        void operator()(uint32_t *ended) const;
    };
    using Pixels = std::unique_ptr<uint32_t[], Recycler>;
    static Pixels Allocate(size_t count); // null without memory

    int width = 0, height = 0;
    ptrdiff_t stride = 0;
    double density = 1;
    Pixels pixels;
};

// A context that draws on the surface and keeps it alive. DeleteContext ends it.
DeviceContext *CreateSurfaceContext(std::shared_ptr<Surface> surface);
