#include "chart/draw/LabelAreas.h"

#include <algorithm>

namespace {

constexpr int BitsPerWord = 64;

}

// Calls visit(word, bits) for the words that hold pixels of an area inside the free one, until it returns
// false.
template <typename Visit> bool LabelAreas::ForWords(const RECT &area, const Visit &visit) const
{
    const int left = area.left - free->left, right = area.right - free->left;
    const size_t first = size_t(left) / BitsPerWord, last = size_t(right - 1) / BitsPerWord;
    const uint64_t firstBits = ~uint64_t(0) << left % BitsPerWord;
    const uint64_t lastBits = ~uint64_t(0) >> (BitsPerWord - 1 - (right - 1) % BitsPerWord);
    for (int y = area.top - free->top; y < area.bottom - free->top; ++y) {
        for (size_t word = first; word <= last; ++word) {
            const uint64_t bits =
                (word == first ? firstBits : ~uint64_t(0)) & (word == last ? lastBits : ~uint64_t(0));
            if (!visit(size_t(y) * wordsPerRow + word, bits))
                return false;
        }
    }
    return true;
}

void LabelAreas::Reset(Extent size, const RECT &freeArea)
{
    free.reset();
    if (size.Width > 0 && size.Height > 0)
        free = Intersection(freeArea, {0, 0, size.Width, size.Height});
    taken.clear();
    waiting.clear();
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
    const RECT inside = Intersection(area, *free);
    if (inside.left < inside.right)
        ForWords(inside, [this](size_t word, uint64_t bits) {
            taken[word] |= bits;
            return true;
        });
}

bool LabelAreas::IsFree(const RECT &area)
{
    if (!free || area.left >= area.right || area.top >= area.bottom)
        return true;
    if (area.left < free->left || area.top < free->top || area.right > free->right ||
        area.bottom > free->bottom)
        return false;
    if (taken.empty()) {
        wordsPerRow = size_t(free->right - free->left + BitsPerWord - 1) / BitsPerWord;
        taken.assign(wordsPerRow * size_t(free->bottom - free->top), 0);
        for (const RECT &first : waiting)
            SetBits(first);
        waiting.clear();
    }
    return ForWords(area, [this](size_t word, uint64_t bits) { return !(taken[word] & bits); });
}
