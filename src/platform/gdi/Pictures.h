// Recorded pictures, bitmaps and regions: things that live behind handles because hosts and chart records
// keep them in 32-bit fields.
#pragma once

#include "platform/gdi/DeviceContext.h"

#include <span>
#include <string>
#include <vector>

// Starts a recording. CloseMetaFile turns it into a picture and deletes the context.
DeviceContext *CreateMetaFile();
HMETAFILE CloseMetaFile(DeviceContext *recording);
bool DeleteMetaFile(HMETAFILE picture);
// The published form with 16-bit numbers; empty for a dead handle.
std::vector<unsigned char> MetaFileBits(HMETAFILE picture);
// A whole file with these bits, of which readers know the size: in 0.01 mm.
std::vector<unsigned char> PlaceableMetaFile(HMETAFILE picture, int width, int height);

// A context on a bitmap of its own, or 0 x 0 until SelectBitmap gives it one.
DeviceContext *CreateMemoryContext();
HBITMAP SelectBitmap(DeviceContext &dc, HBITMAP bitmap); // returns the one before
void DeleteContext(DeviceContext *dc);

struct BitmapSize {
    int Width = 0;
    int Height = 0;
    double Density = 1; // pixels for each unit of width and height; more for what dense screens show

    bool operator==(const BitmapSize &) const = default;
};
HBITMAP CreateBitmap(BitmapSize size); // black
HBITMAP CreateBitmap(int width, int height);
HBITMAP ShareBitmap(HBITMAP bitmap);      // another handle of the same pixels, with an end of its own
BitmapSize GetBitmapSize(HBITMAP bitmap); // 0 x 0 for a dead handle
// A BMP file at its own size, or bitmaps/<id>.png of the resources; 0 when it cannot be loaded.
HBITMAP LoadBitmapFile(const std::string &fileName);
HBITMAP LoadBitmapResource(int id);

// Regions serve hit tests only.
HRGN CreatePolygonRgn(std::span<const POINT> corners);
