/*
 * Two bit maps of equal layout cover the free part of an image: the pixels already taken, and the
 * upper left corners at which an area of one size still fits. Added areas wait in a list until the
 * first question turns them into bits; from then on they go straight into the maps. Reset comes
 * before everything else, since it sets the free part that rows and columns count from.
 * FindOpenings builds the second map from the first, and HasOpening only reads what it left.
 */
#include "chart/draw/LabelAreas.h"

#include <algorithm>

namespace {

constexpr int BitsPerWord = 64;

} // namespace

// Calls visit(word, bits) for the words that hold pixels of an area inside the free one, until it returns
// false.
template <typename Visit> bool LabelAreas::ForWords(const RECT &area, const Visit &visit) const
{
    const int left = area.left - free->left, right = area.right - free->left;
    const size_t first = size_t(left) / BitsPerWord, last = size_t(right - 1) / BitsPerWord;
    // The area must not be empty, or right - 1 would fall before left. Columns 60 to 69 touch two
    // words: firstBits keeps bits 60 to 63 of word 0, lastBits keeps bits 0 to 5 of word 1.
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
    openings = {};
}

void LabelAreas::Add(const RECT &area)
{
    // An empty bit map means that nobody has asked yet. It also stays empty while there is no free
    // part, so SetBits never reads a missing one.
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
    // Openings shrink along with the taken pixels; without this they would go on promising room
    // that has just been used up.
    if (!openings.Bits.empty() && HasArea(area))
        CloseOpenings(area);
}

void LabelAreas::MakeBits()
{
    if (!taken.empty())
        return;
    wordsPerRow = size_t(free->right - free->left + BitsPerWord - 1) / BitsPerWord;
    taken.assign(wordsPerRow * size_t(free->bottom - free->top), 0);
    for (const RECT &first : waiting)
        SetBits(first);
    waiting.clear();
}

bool LabelAreas::IsFree(const RECT &area)
{
    if (!free || area.left >= area.right || area.top >= area.bottom)
        return true;
    if (area.left < free->left || area.top < free->top || area.right > free->right ||
        area.bottom > free->bottom)
        return false;
    MakeBits();
    return ForWords(area, [this](size_t word, uint64_t bits) { return !(taken[word] & bits); });
}

void LabelAreas::CloseOpenings(const RECT &area)
{
    // An opening 10 wide collides with an area from 50 to 60 if its corner lies at 41 to 59. At 40
    // it merely touches, and stays open.
    const RECT corners = Intersection(
        {area.left - openings.Size.Width + 1, area.top - openings.Size.Height + 1, area.right, area.bottom},
        *free);
    if (HasArea(corners))
        ForWords(corners, [this](size_t word, uint64_t bits) {
            openings.Bits[word] &= ~bits;
            return true;
        });
}

Extent LabelAreas::FindOpenings(Extent size)
{
    if (!openings.Bits.empty()) {
        const Extent before = openings.Size;
        // The smaller size answers for the larger one: no opening for it is final, but an opening
        // is only a hint. After 40 by 12, a request for 30 by 20 rebuilds the map for 30 by 12.
        if (size.Width >= before.Width && size.Height >= before.Height)
            return before;
        size = {std::min(size.Width, before.Width), std::min(size.Height, before.Height)};
    }
    openings.Size = size;
    if (!free || !HasArea(*free))
        return size;
    MakeBits();
    openings.Bits.assign(taken.size(), 0);
    const int width = free->right - free->left;
    std::vector<int> depths(size_t(width), 0); // free pixels from here downwards
    // Going upwards and leftwards, both counters start at 0 at the edges, so a corner whose area
    // would stick out is never marked.
    for (int y = free->bottom - free->top - 1; y >= 0; --y) {
        int length = 0; // columns to the right that are free far enough down
        for (int x = width - 1; x >= 0; --x) {
            const size_t word = size_t(y) * wordsPerRow + size_t(x / BitsPerWord);
            const uint64_t bit = uint64_t(1) << x % BitsPerWord;
            int &depth = depths[size_t(x)];
            depth = taken[word] & bit ? 0 : depth + 1;
            length = depth >= size.Height ? length + 1 : 0;
            if (length >= size.Width)
                openings.Bits[word] |= bit;
        }
    }
    return size;
}

bool LabelAreas::HasOpening(POINT point, std::span<const POINT> distances) const
{
    if (openings.Bits.empty())
        return false;
    const unsigned width = unsigned(free->right - free->left), height = unsigned(free->bottom - free->top);
    const int left = point.x - free->left, top = point.y - free->top;
    for (const POINT &distance : distances) {
        // Negative places become huge as unsigned numbers, so one comparison per axis rejects both
        // sides.
        const auto x = unsigned(left + distance.x), y = unsigned(top + distance.y);
        if (x < width && y < height &&
            openings.Bits[y * wordsPerRow + x / BitsPerWord] >> x % BitsPerWord & 1)
            return true;
    }
    return false;
}
