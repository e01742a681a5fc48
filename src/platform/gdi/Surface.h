// The pixels behind a window or a bitmap. Every context on them draws through the same painter, which stays
// open, so that contexts may overlap and a drawing call costs no more than its drawing.
#pragma once

#include "platform/gdi/DrawingTarget.h"

#include <QImage>
#include <QPainter>

#include <memory>

class Surface {
public:
    Surface(int width, int height); // black; a size of 0 or less has no pixels and takes no drawing
    ~Surface();
    Surface(const Surface &) = delete;
    Surface &operator=(const Surface &) = delete;

    int Width() const { return image.width(); }
    int Height() const { return image.height(); }
    bool IsEmpty() const { return image.isNull(); }
    // Keeps what fits; what is new is white.
    void Resize(int width, int height);

    // 0xFFRRGGBB each.
    uint32_t *Row(int y) { return pixels + size_t(y) * stride; }
    // Set up for the clip area. Only for a surface with pixels.
    QPainter &Painter(const Clip &clip);
    // The same pixels as an image that can be copied to the screen; valid until the next Resize.
    QImage View() const;

private:
    void Open(QImage next);

    QImage image;
    std::unique_ptr<QPainter> painter;
    Clip painterClip;
    uint32_t *pixels = nullptr;
    size_t stride = 0; // pixels
};

// A context that draws on the surface and keeps it alive. DeleteContext ends it.
DeviceContext *CreateSurfaceContext(std::shared_ptr<Surface> surface);
