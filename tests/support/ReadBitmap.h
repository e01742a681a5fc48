// The pixels of a bitmap, to look at.
#pragma once

#include "platform/gdi/Bitmaps.h"
#include "platform/gdi/ImageFiles.h"
#include "platform/gdi/Surface.h"

// Copies a bitmap's pixels into tightly packed three-byte groups, row 0 first, so pixel (x, y)
// starts at byte (y * Width + x) * 3; an unknown handle yields a default-constructed image.
inline RgbImage ReadBitmap(HBITMAP bitmap)
{
    RgbImage image;
    const std::shared_ptr<Surface> surface = FindBitmap(bitmap);
    if (!surface)
        return image;
    image.Width = surface->Width();
    image.Height = surface->Height();
    image.Pixels.resize(size_t(image.Width) * size_t(image.Height) * 3);
    unsigned char *out = image.Pixels.data();
    for (int y = 0; y < image.Height; ++y) {
        const uint32_t *row = surface->Row(y);
        // The top byte of each value is dropped: 0x80FF4020 is stored as FF, 40, 20.
        for (int x = 0; x < image.Width; ++x) {
            *out++ = static_cast<unsigned char>(row[x] >> 16);
            *out++ = static_cast<unsigned char>(row[x] >> 8);
            *out++ = static_cast<unsigned char>(row[x]);
        }
    }
    return image;
}
