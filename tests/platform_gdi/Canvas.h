// A bitmap to draw on and to look at.
#pragma once

#include "platform/gdi/Pictures.h"
#include "support/ReadBitmap.h"

#include <gtest/gtest.h>

#include <functional>

constexpr COLORREF White = 0xFFFFFF, Black = 0, Red1 = 0x0000FF, Green1 = 0x00FF00, Blue1 = 0xFF0000;

class Canvas {
public:
    explicit Canvas(int width = 100, int height = 100, COLORREF ground = White)
        : bitmap(CreateBitmap(width, height)), dc(CreateMemoryContext()), reader(CreateMemoryContext())
    {
        SelectBitmap(*dc, bitmap);
        SelectBitmap(*reader, bitmap);
        dc->FillRect({0, 0, width, height}, Brush::Solid(ground));
    }
    ~Canvas()
    {
        DeleteContext(dc);
        DeleteContext(reader);
        DeleteObject(bitmap);
    }
    Canvas(const Canvas &) = delete;
    Canvas &operator=(const Canvas &) = delete;

    DeviceContext *operator->() { return dc; }
    DeviceContext &operator*() { return *dc; }
    COLORREF At(int x, int y) { return reader->GetPixel(x, y); }
    std::vector<unsigned char> Pixels() const { return ReadBitmap(bitmap).Pixels; }
    BitmapSize Size() const { return GetBitmapSize(bitmap); }
    int Count(COLORREF color)
    {
        int count = 0;
        for (int y = 0; y < Size().Height; ++y)
            for (int x = 0; x < Size().Width; ++x)
                count += At(x, y) == color;
        return count;
    }
    // One character per pixel, as tests write them down: '.' for the ground.
    std::string Picture(int width, int height)
    {
        std::string picture;
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x)
                picture += At(x, y) == White ? '.' : '#';
            picture += '\n';
        }
        return picture;
    }
    // Something different in every pixel, so that an inversion that misses or repeats one shows.
    void Scatter()
    {
        for (int y = 0; y < Size().Height; ++y)
            for (int x = 0; x < Size().Width; ++x)
                dc->SetPixel(x, y, COLORREF(x * 7919 + y * 104729) & White);
    }

private:
    HBITMAP bitmap;
    DeviceContext *dc;
    DeviceContext *reader; // sees pixels, whatever the mapping of the other
};

inline Font MakeFont(int height, const char *face = "Arial", int escapement = 0, int charSet = 0)
{
    FontSpec spec;
    spec.Height = height;
    spec.Face = face;
    spec.Escapement = escapement;
    spec.CharSet = charSet;
    return Font(spec);
}
