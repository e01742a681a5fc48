// The parts of an image that labels and figures have taken. There is a bit for every pixel, so that the
// thousandth label finds its place as fast as the first one.
#pragma once

#include "chart/Shapes.h"

#include <cstddef>
#include <cstdint>
#include <vector>

class LabelAreas {
public:
    // Forgets all of them; only one area of the image is free.
    void Reset(Extent size, const RECT &free);

    void Add(const RECT &area);

    // Beyond the image nothing is free. Areas may touch.
    bool IsFree(const RECT &area) const;

private:
    template <typename Visit> bool ForWords(const RECT &area, const Visit &visit) const;

    Extent image;
    size_t wordsPerRow = 0;
    std::vector<uint64_t> taken;
};
