/*
 * Computes the wanted part of a stretched picture, pixel by pixel. Stretched cuts the source part
 * to the source, and for smooth results that are at most half as wide or high it first averages
 * whole blocks with Reduced and starts over on the smaller picture. Find then gives the source
 * rows and columns around a result pixel, which Mix blends, or of which the nearest is taken.
 */
#include "platform/gdi/Stretching.h"

#include <algorithm>
#include <utility>

namespace {

// The two pixels of a row or column that one of the result lies between, and how far it is from the first.
struct Between {
    int First, Second;
    uint32_t Distance; // 256ths
};

// Maps the middle of a result pixel to the source in 65536ths, counted from the middle of the
// first source pixel. With length 2 and size 4, places 0 to 3 give -0.25, 0.25, 0.75 and 1.25;
// clamping makes the outer ones 0 and 1, and the distances are 0, 64, 192 and 0.
Between Find(int place, int size, int start, int length)
{
    const int64_t middle = (int64_t(2 * place + 1) * length << 15) / size - (1 << 15);
    const int64_t within = std::clamp<int64_t>(middle, 0, int64_t(length - 1) << 16);
    const int first = start + int(within >> 16);
    return {first, std::min(first + 1, start + length - 1), uint32_t(within >> 8 & 255)};
}

// Blends two bytes per multiplication. The weights add up to 256, so a sum is at most 255 * 256
// and does not carry into the next byte. Bytes 100 and 200 at distance 64 give 32000 / 256 = 125.
uint32_t Mix(uint32_t a, uint32_t b, uint32_t distance)
{
    constexpr uint32_t evenBytes = 0xFF00FF, oddBytes = 0xFF00FF00;
    const uint32_t even = (a & evenBytes) * (256 - distance) + (b & evenBytes) * distance;
    const uint32_t odd = (a >> 8 & evenBytes) * (256 - distance) + (b >> 8 & evenBytes) * distance;
    return (even >> 8 & evenBytes) | (odd & oddBytes);
}

// The mean of each block of pixels: what a much smaller picture keeps of them.
Surface Reduced(Surface &source, const RECT &part, int across, int down)
{
    // Columns and rows that fill no whole block are dropped: 100 pixels in blocks of 3 give 33.
    Surface reduced((part.right - part.left) / across, (part.bottom - part.top) / down);
    const uint32_t count = uint32_t(across) * uint32_t(down);
    for (int y = 0; y < reduced.Height(); ++y) {
        for (int x = 0; x < reduced.Width(); ++x) {
            uint64_t red = 0, green = 0, blue = 0;
            for (int i = 0; i < down; ++i) {
                const uint32_t *pixel = source.Row(part.top + y * down + i) + part.left + x * across;
                for (int j = 0; j < across; ++j, ++pixel) {
                    red += *pixel >> 16 & 255;
                    green += *pixel >> 8 & 255;
                    blue += *pixel & 255;
                }
            }
            reduced.Row(y)[x] = 0xFF000000 | uint32_t(red / count) << 16 | uint32_t(green / count) << 8 |
                                uint32_t(blue / count);
        }
    }
    return reduced;
}

} // namespace

Surface Stretched(Surface &source, const RECT &from, POINT size, const RECT &wanted, bool isSmooth)
{
    const RECT part = {std::max(from.left, 0), std::max(from.top, 0), std::min(from.right, source.Width()),
                       std::min(from.bottom, source.Height())};
    const int width = part.right - part.left, height = part.bottom - part.top;
    if (width < 1 || height < 1 || size.x < 1 || size.y < 1)
        return Surface(0, 0);
    // Rounded down, so the reduced picture is no smaller than the size and less than twice as
    // large: from 100 to 30 goes by way of 33. The second call therefore finds blocks of 1 and
    // does not reduce again.
    const int across = std::max(width / size.x, 1), down = std::max(height / size.y, 1);
    if (isSmooth && (across > 1 || down > 1)) {
        Surface reduced = Reduced(source, part, across, down);
        return Stretched(reduced, {0, 0, reduced.Width(), reduced.Height()}, size, wanted, isSmooth);
    }
    Surface result(wanted.right - wanted.left, wanted.bottom - wanted.top);
    for (int y = 0; y < result.Height(); ++y) {
        const Between rows = Find(wanted.top + y, size.y, part.top, height);
        const uint32_t *const upper = source.Row(rows.First), *const lower = source.Row(rows.Second);
        uint32_t *const out = result.Row(y);
        for (int x = 0; x < result.Width(); ++x) {
            const auto [left, right, distance] = Find(wanted.left + x, size.x, part.left, width);
            if (isSmooth)
                out[x] = Mix(Mix(upper[left], upper[right], distance),
                             Mix(lower[left], lower[right], distance), rows.Distance);
            else
                out[x] = (rows.Distance < 128 ? upper : lower)[distance < 128 ? left : right];
        }
    }
    return result;
}
