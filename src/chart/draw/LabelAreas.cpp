#include "chart/draw/LabelAreas.h"

#include <algorithm>

namespace {

constexpr int BitsPerWord = 64;

}

// Calls visit(word, bits) for the words that hold pixels of an area inside the image, until it returns false.
template <typename Visit> bool LabelAreas::ForWords(const RECT &area, const Visit &visit) const
{
    const size_t first = size_t(area.left) / BitsPerWord, last = size_t(area.right - 1) / BitsPerWord;
    const uint64_t firstBits = ~uint64_t(0) << area.left % BitsPerWord;
    const uint64_t lastBits = ~uint64_t(0) >> (BitsPerWord - 1 - (area.right - 1) % BitsPerWord);
    for (int y = area.top; y < area.bottom; ++y) {
        for (size_t word = first; word <= last; ++word) {
            const uint64_t bits =
                (word == first ? firstBits : ~uint64_t(0)) & (word == last ? lastBits : ~uint64_t(0));
            if (!visit(size_t(y) * wordsPerRow + word, bits))
                return false;
        }
    }
    return true;
}

void LabelAreas::Reset(Extent size, const RECT &free)
{
    image = {std::max(size.Width, 0), std::max(size.Height, 0)};
    wordsPerRow = size_t(image.Width + BitsPerWord - 1) / BitsPerWord;
    taken.clear();
    waiting = {{0, 0, image.Width, free.top},
               {0, free.bottom, image.Width, image.Height},
               {0, free.top, free.left, free.bottom},
               {free.right, free.top, image.Width, free.bottom}};
}

void LabelAreas::Add(const RECT &area)
{
    if (taken.empty())
        waiting.push_back(area);
    else
        SetBits(area);
}

void LabelAreas::SetBits(const RECT &area)
{
    const RECT inside = {std::max(area.left, 0), std::max(area.top, 0), std::min(area.right, image.Width),
                         std::min(area.bottom, image.Height)};
    if (inside.left < inside.right)
        ForWords(inside, [this](size_t word, uint64_t bits) {
            taken[word] |= bits;
            return true;
        });
}

bool LabelAreas::IsFree(const RECT &area)
{
    if (taken.empty()) {
        taken.assign(wordsPerRow * size_t(image.Height), 0);
        for (const RECT &first : waiting)
            SetBits(first);
        waiting.clear();
    }
    if (taken.empty() || area.left >= area.right || area.top >= area.bottom)
        return true;
    return area.left >= 0 && area.top >= 0 && area.right <= image.Width && area.bottom <= image.Height &&
           ForWords(area, [this](size_t word, uint64_t bits) { return !(taken[word] & bits); });
}
