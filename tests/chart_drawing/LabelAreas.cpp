// Places that labels have taken.
#include "Drawing.h"

#include <random>

// Puts the same random questions to LabelAreas and to a plain list of rectangles, which must agree
// after every step.
TEST(LabelAreas, AreFreeUnlessOneCoversThem)
{
    const Extent sizes[] = {{200, 50}, {64, 64}, {129, 30}, {1, 1}};
    std::mt19937 random(5);
    for (const Extent &size : sizes) {
        LabelAreas areas;
        // These four stand for all that lies outside the usable area given to Reset below, so the
        // list treats the borders as taken too.
        std::vector<RECT> taken = {{-99, -99, 3, 999},
                                   {size.Width - 2, -99, 999, 999},
                                   {-99, -99, 999, 1},
                                   {-99, size.Height - 1, 999, 999}};
        areas.Reset(size, {3, 1, size.Width - 2, size.Height - 1});
        const auto number = [&](int low, int high) {
            return std::uniform_int_distribution(low, high)(random);
        };
        for (int i = 0; i < 2000; ++i) {
            const int left = number(-5, size.Width), top = number(-5, size.Height);
            // Width and height may be zero or negative. Such a rectangle overlaps nothing in the
            // strict comparisons below and counts as free, as do rectangles that only touch.
            const RECT area = {left, top, left + number(-2, 20), top + number(-2, 9)};
            const auto isFree = [&](const RECT &wanted) {
                return std::none_of(taken.begin(), taken.end(), [&](const RECT &other) {
                    return std::max(wanted.left, other.left) < std::min(wanted.right, other.right) &&
                           std::max(wanted.top, other.top) < std::min(wanted.bottom, other.bottom);
                });
            };
            ASSERT_EQ(areas.IsFree(area), isFree(area)) << testing::PrintToString(area);
            if (i > 50) { // what searches in crowds ask; later ones for less
                const Extent room = areas.FindOpenings({i > 500 ? 5 : 9, 4});
                const POINT distance[] = {{2, -1}};
                // The shifted start and the distance cancel out, left - 2 + 2 and top + 1 - 1, so
                // the place asked about is (left, top) with the size that FindOpenings returned.
                ASSERT_EQ(areas.HasOpening({left - 2, top + 1}, distance),
                          isFree({left, top, left + room.Width, top + room.Height}));
            }
            // Only every tenth area is taken, in both records alike, so that free places remain to
            // be asked for.
            if (i % 10 == 0) {
                areas.Add(area);
                taken.push_back(area);
            }
        }
    }
}
