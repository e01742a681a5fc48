// A chart that draws what a test tells it to, and the pixels that come out.
#pragma once

#include "chart/RBaseEnt.h"
#include "platform/gdi/Pictures.h"
#include "support/ReadBitmap.h"

#include <gtest/gtest.h>

#include <functional>

// Draws once, in the constructor, and keeps a copy of the pixels, so no GDI object outlives the
// construction.
class Pixels {
public:
    Pixels(HMETAFILE picture, Extent size)
        : Pixels(size, [&](DeviceContext &dc) { dc.PlayMetaFile(picture); })
    {
    }
    Pixels(Extent size, const std::function<void(DeviceContext &)> &draw)
    {
        const HBITMAP bitmap = CreateBitmap(size.Width, size.Height);
        DeviceContext *dc = CreateMemoryContext();
        const HBITMAP before = SelectBitmap(*dc, bitmap);
        // White is what Ink takes for empty, so the ground must be filled before anything is
        // drawn.
        dc->FillRect({0, 0, size.Width, size.Height}, Brush::Solid(0xFFFFFF));
        draw(*dc);
        // The bitmap is taken out of the context before it is read, since GDI does not read the
        // bits of a bitmap that is still selected. The copy must then be made before DeleteObject.
        SelectBitmap(*dc, before);
        DeleteContext(dc);
        image = ReadBitmap(bitmap);
        DeleteObject(bitmap);
    }

    // Rows follow each other without padding: at width 200, pixel (5, 2) starts at byte 405 * 3 =
    // 1215. The position is not checked and must lie inside the image.
    COLORREF At(int x, int y) const
    {
        const unsigned char *pixel = &image.Pixels[size_t(y * image.Width + x) * 3];
        return Rgb(pixel[0], pixel[1], pixel[2]);
    }
    // The smallest rectangle around everything that is not white; right and bottom exclusive.
    RECT Ink() const
    {
        // Starts inside out, so the first coloured pixel sets all four sides: (99, 49) alone gives
        // {99, 49, 100, 50}. Without one, this rectangle is returned as it is.
        RECT ink = {image.Width, image.Height, 0, 0};
        for (int y = 0; y < image.Height; ++y) {
            for (int x = 0; x < image.Width; ++x) {
                if (At(x, y) != 0xFFFFFF)
                    ink = {std::min(ink.left, x), std::min(ink.top, y), std::max(ink.right, x + 1),
                           std::max(ink.bottom, y + 1)};
            }
        }
        return ink;
    }

private:
    RgbImage image;
};

// GoogleTest finds this by its name and argument type and uses it to print a RECT when an
// expectation fails.
inline void PrintTo(const RECT &rect, std::ostream *out)
{
    *out << rect.left << "," << rect.top << " - " << rect.right << "," << rect.bottom;
}
inline bool operator==(const RECT &a, const RECT &b)
{
    return a.left == b.left && a.top == b.top && a.right == b.right && a.bottom == b.bottom;
}

class DrawnChart : public RBaseEnt {
public:
    DrawnChart() { InitDefaults(); }

    // Builds an image of one colour per layer, each a column of its own.
    ImageAction Build(ImageAction action, Extent size, COLORREF color)
    {
        // BeginImage may change the action, for example to Full when there is no image to keep
        // layers of. The changed one must go to EndImage and is what tests compare.
        action = BeginImage(action, size);
        int column = 0;
        for (const ImageLayer *layer : {&DataLayer, &FrameLayer, &LegendLayer, &LabelLayer}) {
            // A layer without a context is not drawn in this build and keeps its earlier colour.
            if (DeviceContext *dc = LayerContext(*layer))
                dc->FillRect({column * 10, 0, column * 10 + 10, 10}, Brush::Solid(color));
            // Counts skipped layers too, so each layer keeps its column: data from 0, frame from
            // 10, legend from 20, labels from 30.
            ++column;
        }
        EndImage(action);
        return action;
    }

    // An image with its sizes settled, drawn by `draw`.
    Pixels Draw(Extent size, const std::function<void(DeviceContext &)> &draw)
    {
        const ImageAction action = BeginImage(ImageAction::Full, size);
        ComputeFontSizes();
        LegendTextSize = TextSize;
        ReserveTitleSpace();
        // The caches must exist while `draw` runs and are freed before the image is ended.
        AllocGdiCaches();
        draw(*FrameLayer.DC);
        FreeGdiCaches();
        EndImage(action);
        return {ImageMetafile, size};
    }
};
