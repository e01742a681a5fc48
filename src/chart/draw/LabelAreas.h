// The parts of an image that labels and figures have taken. There is a bit for every pixel, so that the
// thousandth label finds its place as fast as the first one. The bits are set when a label first asks: most
// images have none that does.
#pragma once

#include "chart/Rounding.h"
#include "chart/Shapes.h"

#include <cmath>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <utility>
#include <vector>

class LabelAreas {
public:
    // Forgets all of them; only one area of the image is free.
    void Reset(Extent size, const RECT &freeArea);

    void Add(const RECT &area);

    // Beyond the image nothing is free. Areas may touch.
    bool IsFree(const RECT &area);

    // For searches among crowded labels: the places where an area of this size is free, or a smaller one that
    // was looked for before. Returns the size that counts.
    Extent FindOpenings(Extent size);
    // Whether such an area is free at one of these distances from a point, which are those of its upper left
    // corner.
    bool HasOpening(POINT point, std::span<const POINT> distances) const;

private:
    // The upper left corners at which an area of a size is free. They only become fewer.
    struct Openings {
        Extent Size;
        std::vector<uint64_t> Bits; // as those of `taken`
    };
    void CloseOpenings(const RECT &area);
    void MakeBits();

    template <typename Visit> bool ForWords(const RECT &area, const Visit &visit) const;
    void SetBits(const RECT &area);

    std::optional<RECT> free;    // as a whole; none before there is an image
    std::vector<uint64_t> taken; // in it
    size_t wordsPerRow = 0;
    std::vector<RECT> waiting; // areas before there are bits
    Openings openings;
};

// Visits places along a line that are so close that no label fits between them, from its low end. Lines of
// absurd length have none.
template <typename Visit> void ForPlacesAlongLine(POINT from, POINT to, CharSize text, const Visit &visit)
{
    const bool flat = std::abs(double(to.y) - from.y) < std::abs(double(to.x) - from.x);
    if (flat ? from.x > to.x : from.y > to.y)
        std::swap(from, to);
    const double dx = double(to.x) - from.x, dy = double(to.y) - from.y;
    const double length = flat ? dx : dy;
    const int step = flat ? text.Width : text.Height / 2;
    constexpr int mostSteps = 500;
    if (step < 1 || length / mostSteps >= step)
        return;
    for (double at = 0; at < length; at += step)
        visit(POINT{from.x + TruncToInt(dx * at / length), from.y + TruncToInt(dy * at / length)});
}
