// Filling areas under a line. They may have thousands of edges, but only two of them cross a column: they are
// measured column by column.
#include "platform/gdi/Raster.h"
#include "platform/gdi/Slope.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <vector>

namespace {

RECT BoxAround(std::span<const POINT> corners)
{
    const POINT first = Near(corners[0]);
    RECT box = {first.x, first.y, first.x, first.y};
    for (const POINT &far : corners) {
        const POINT corner = Near(far);
        box = {std::min(box.left, corner.x), std::min(box.top, corner.y), std::max(box.right, corner.x),
               std::max(box.bottom, corner.y)};
    }
    return box;
}

// True when the corners run to the right once and back once, so that two edges cross each column.
bool HasTwoSides(std::span<const POINT> corners)
{
    int turns = 0;
    bool wasForward = false, isFirst = true, beganForward = false;
    POINT last = corners.back();
    for (const POINT &corner : corners) {
        if (corner.x != last.x) {
            const bool isForward = corner.x > last.x;
            if (isFirst)
                beganForward = isForward;
            else
                turns += isForward != wasForward;
            isFirst = false;
            wasForward = isForward;
        }
        last = corner;
    }
    return turns + (beganForward != wasForward) <= 2;
}

// The rows that a polygon with two sides takes of each column. Kept from polygon to polygon, too.
class ColumnParts {
public:
    // All rows within the edges.
    void Measure(std::span<const POINT> corners, const RECT &visible)
    {
        Begin(visible, visible.bottom, visible.bottom);
        VisitEdges(corners, [this](POINT from, POINT to) {
            if (to.x > from.x)
                Follow(from, to, Tops);
            else if (to.x < from.x)
                Follow(to, from, Bottoms);
        });
        for (size_t i = 0; i < Tops.size(); ++i) {
            const int a = Keep(Tops[i]), b = Keep(Bottoms[i]);
            Tops[i] = std::min(a, b);
            Bottoms[i] = std::max(a, b);
        }
    }

    // The same with the pixels of a thin outline: the rows between the first and the last of them.
    void MeasureOutline(std::span<const POINT> corners, const RECT &visible)
    {
        Begin(visible, std::numeric_limits<int>::max(), std::numeric_limits<int>::min());
        VisitEdges(corners, [this](POINT from, POINT to) {
            if (to.x >= from.x)
                Cover(from, to);
            else
                Cover(to, from);
        });
        for (size_t i = 0; i < Tops.size(); ++i) {
            Tops[i] = Keep(Tops[i]);
            Bottoms[i] = Keep(Bottoms[i]);
        }
    }

    std::vector<int> Tops, Bottoms; // exclusive

private:
    void Begin(const RECT &visible, int top, int bottom)
    {
        bounds = visible;
        Tops.assign(size_t(bounds.right - bounds.left), top);
        Bottoms.assign(Tops.size(), bottom);
    }
    int Keep(int row) const { return std::clamp(row, bounds.top, bounds.bottom); }

    template <class Visitor> static void VisitEdges(std::span<const POINT> corners, Visitor visit)
    {
        POINT last = Near(corners.back());
        for (const POINT &corner : corners) {
            const POINT next = Near(corner);
            visit(last, next);
            last = next;
        }
    }

    // Notes the first row below an edge. Where it passes through the corner of a pixel, that pixel is below
    // it only when the edge does not fall: so it is when rows are filled.
    void Follow(POINT from, POINT to, std::vector<int> &rows)
    {
        const int first = std::max(from.x, bounds.left), last = std::min(to.x, bounds.right);
        if (first >= last)
            return;
        const int64_t width = int64_t(to.x) - from.x, height = int64_t(to.y) - from.y;
        const bool falls = height > 0;
        int *row = &rows[size_t(first - bounds.left)];
        if (width == 1) { // most edges of crowded lines
            *row = from.y + falls;
            return;
        }
        Slope y(from.y, height, width, falls ? width : width - 1, int64_t(first) - from.x);
        for (int x = first; x < last; ++x, y.Advance())
            *row++ = y.At;
    }

    // Adds the pixels of a thin line that runs to the right: those that the line has when it is drawn.
    void Cover(POINT from, POINT to)
    {
        const int first = std::max(from.x, bounds.left), last = std::min(to.x, bounds.right - 1);
        if (first > last)
            return;
        int *const tops = Tops.data(), *const bottoms = Bottoms.data();
        const auto cover = [tops, bottoms, left = bounds.left](int x, int a, int b) {
            int &top = tops[x - left], &bottom = bottoms[x - left];
            top = std::min({top, a, b});
            bottom = std::max({bottom, a + 1, b + 1});
        };
        if (from.x == to.x) {
            cover(from.x, from.y, to.y);
            return;
        }
        if (from.y == to.y) { // as a loop of its own, which needs no sums, many columns at a time
            for (int x = first; x <= last; ++x)
                cover(x, from.y, from.y);
            return;
        }
        const int64_t width = int64_t(to.x) - from.x, height = std::abs(int64_t(to.y) - from.y);
        const int down = to.y >= from.y ? 1 : -1;
        if (height <= width) {
            Slope y(0, 2 * height, 2 * width, down > 0 ? width : width - 1, int64_t(first) - from.x);
            for (int x = first; x <= last; ++x, y.Advance())
                cover(x, from.y + down * y.At, from.y + down * y.At);
            return;
        }
        if (width == 1 && first < last) { // most edges of crowded lines
            const int half = down * int((height + 1) / 2);
            cover(from.x, from.y, from.y + half - down);
            cover(to.x, from.y + half, to.y);
            return;
        }
        // The steps down after which the line comes to the next column.
        Slope steps(0, 2 * height, 2 * width, 2 * width - 1 - height, int64_t(first) - from.x);
        int start = std::max(steps.At, 0);
        for (int x = first; x <= last; ++x) {
            steps.Advance();
            const int end = x == to.x ? int(height) + 1 : steps.At;
            cover(x, from.y + down * start, from.y + down * (end - 1));
            start = end;
        }
    }

    RECT bounds = {};
};

} // namespace

bool Raster::FillColumns(std::span<const POINT> corners, bool withOutline)
{
    if (tools.Brush.Fill != Brush::Kind::Solid || tools.ROP2 == R2_NOT || ellipse)
        return false;
    const RECT box = BoxAround(corners);
    const RECT visible = {std::max(box.left, bounds.left), std::max(box.top, bounds.top),
                          std::min(box.right + withOutline, bounds.right),
                          std::min(box.bottom + withOutline, bounds.bottom)};
    if (visible.top >= visible.bottom)
        return true;
    if (visible.right - visible.left < StripWidth || !HasTwoSides(corners))
        return false;
    static auto &parts = *new ColumnParts;
    if (withOutline)
        parts.MeasureOutline(corners, visible);
    else
        parts.Measure(corners, visible);
    for (int x = visible.left; x < visible.right; x += StripWidth) {
        const int left = std::min(x, visible.right - StripWidth); // the last strip overlaps the one before
        const size_t column = size_t(left - visible.left);
        FillStrip(left, &parts.Tops[column], &parts.Bottoms[column]);
    }
    return true;
}

// What all columns share is filled row by row: pixels of one row lie side by side in memory. The rest is
// written column by column without reading what was there, which would take most of the time.
void Raster::FillStrip(int left, const int *tops, const int *bottoms)
{
    const uint32_t ink = PixelOf(tools.Brush.Color);
    const ptrdiff_t stride = surface.Stride();
    const auto fillColumn = [&](int x, int top, int bottom) {
        uint32_t *pixel = surface.Row(top) + x;
        for (int y = top; y < bottom; ++y, pixel += stride)
            *pixel = ink;
    };
    const int top = *std::max_element(tops, tops + StripWidth);
    const int bottom = std::max(*std::min_element(bottoms, bottoms + StripWidth), top);
    for (int i = 0; i < StripWidth; ++i)
        fillColumn(left + i, tops[i], std::min(top, bottoms[i]));
    for (int y = top; y < bottom; ++y)
        std::fill_n(surface.Row(y) + left, StripWidth, ink);
    for (int i = 0; i < StripWidth; ++i)
        fillColumn(left + i, std::max(bottom, tops[i]), bottoms[i]);
}
