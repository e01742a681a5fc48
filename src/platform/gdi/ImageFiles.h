// Bitmaps as PNG, JPEG and BMP files in memory, and files back to pixels.
#pragma once

#include "qcplatform.h"

#include <span>
#include <vector>

struct JpegOptions {
    int Quality = 100;        // 1-100
    bool Progressive = false; // for slow lines: a coarse picture first
    int DotsPerInch = 0;      // 0: not said
};

// Empty for a dead handle, or when the image is too large for the format or the memory.
std::vector<unsigned char> EncodePng(HBITMAP bitmap, int dotsPerInch = 0);
std::vector<unsigned char> EncodeJpeg(HBITMAP bitmap, const JpegOptions &options = {});
std::vector<unsigned char> EncodeBmp(HBITMAP bitmap, int dotsPerInch = 0);

// Pixels from top to bottom, three bytes red, green, blue each, without padding.
struct RgbImage {
    int Width = 0;
    int Height = 0;
    std::vector<unsigned char> Pixels;
};
// 1, 4, 8, 16, 24 and 32 bits per pixel, uncompressed. No pixels for anything else, or a file that is cut.
RgbImage DecodeBmp(std::span<const unsigned char> file);
RgbImage DecodePng(std::span<const unsigned char> file); // transparent pixels become black
