// Filling polygons. The edges that cross a row, sorted, enclose its pixels. Areas under a line have thousands
// of edges, but only two of them cross a column: they are measured column by column.
#include "platform/gdi/Raster.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <vector>

namespace {

int64_t FloorDiv(int64_t value, int64_t divisor)
{
    return value / divisor - (value % divisor < 0);
}

// A straight line, followed in whole steps of one direction and rounded down in the other.
struct Slope {
    int At;
    int Step, StepRest; // whole pixels and Length-ths
    int Error, Length;

    // The line rises from `start` over the length. It is raised by some Length-ths and entered after some
    // steps.
    Slope(int start, int64_t rise, int64_t length, int64_t raised, int64_t entry) : Length(int(length))
    {
        const int64_t position = rise * entry + raised;
        const int64_t whole = FloorDiv(position, length), step = FloorDiv(rise, length);
        At = int(start + whole);
        Step = int(step);
        StepRest = int(rise - step * length);
        Error = int(position - whole * length);
    }

    void Advance()
    {
        At += Step;
        Error += StepRest;
        if (Error >= Length) {
            Error -= Length;
            ++At;
        }
    }
};

// An edge on its way down: the first pixel of each row that does not lie left of it.
struct Edge {
    Slope X;
    int Bottom; // exclusive
    int Direction;
    int Next; // edge that begins in the same row
};

// Kept from polygon to polygon, so that filling one does not allocate.
class EdgeLists {
public:
    void Begin(int firstRow, int lastRow)
    {
        top = firstRow;
        bottom = lastRow;
        edges.clear();
        starting.assign(size_t(bottom - top), None);
        crossing = 0;
    }

    void Add(POINT from, POINT to)
    {
        const int direction = from.y < to.y ? 1 : -1;
        if (from.y > to.y)
            std::swap(from, to);
        const int first = std::max(from.y, top);
        if (from.y == to.y || first >= std::min(to.y, bottom))
            return;
        const int64_t height = int64_t(to.y) - from.y, width = int64_t(to.x) - from.x;
        int &head = starting[size_t(first - top)];
        edges.push_back(
            {{from.x, width, height, height - 1, int64_t(first) - from.y}, to.y, direction, head});
        head = int(edges.size()) - 1;
    }

    // The edges that cross a row, from left to right. Rows are asked for from top to bottom.
    std::span<Edge *const> Cross(int y)
    {
        if (active.size() < edges.size())
            active.resize(edges.size());
        size_t kept = 0;
        for (size_t i = 0; i < crossing; ++i) {
            Edge *edge = active[i];
            edge->X.Advance();
            if (edge->Bottom > y)
                Insert(edge, kept++); // most follow each other as in the row before
        }
        crossing = Merge(starting[size_t(y - top)], kept);
        return {active.data(), crossing};
    }

private:
    static constexpr int None = -1;

    // Puts an edge in its place among the first `count`, which have theirs.
    void Insert(Edge *edge, size_t count)
    {
        for (; count > 0 && edge->X.At < active[count - 1]->X.At; --count)
            active[count] = active[count - 1];
        active[count] = edge;
    }

    // Adds the edges that begin in a row; returns how many there are then.
    size_t Merge(int first, size_t count)
    {
        added.clear();
        for (int i = first; i != None; i = edges[size_t(i)].Next)
            added.push_back(&edges[size_t(i)]);
        std::sort(added.begin(), added.end(), [](const Edge *a, const Edge *b) { return a->X.At < b->X.At; });
        const size_t all = count + added.size();
        size_t place = all;
        for (size_t left = added.size(); left > 0; --left) {
            for (; count > 0 && added[left - 1]->X.At < active[count - 1]->X.At; --count)
                active[--place] = active[count - 1];
            active[--place] = added[left - 1];
        }
        return all;
    }

    int top = 0, bottom = 0;
    std::vector<Edge> edges;
    std::vector<int> starting;  // first edge that begins in each row
    std::vector<Edge *> active; // the first ones cross the row; moving the edges themselves would take longer
    size_t crossing = 0;
    std::vector<Edge *> added;
};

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
    void Measure(std::span<const POINT> corners, const RECT &visible)
    {
        bounds = visible;
        const size_t width = size_t(bounds.right - bounds.left);
        Tops.assign(width, bounds.bottom);
        Bottoms.assign(width, bounds.bottom);
        POINT last = Near(corners.back());
        for (const POINT &corner : corners) {
            const POINT next = Near(corner);
            if (next.x > last.x)
                Follow(last, next, Tops);
            else if (next.x < last.x)
                Follow(next, last, Bottoms);
            last = next;
        }
        for (size_t i = 0; i < width; ++i) {
            const int a = std::clamp(Tops[i], bounds.top, bounds.bottom),
                      b = std::clamp(Bottoms[i], bounds.top, bounds.bottom);
            Tops[i] = std::min(a, b);
            Bottoms[i] = std::max(a, b);
        }
    }

    std::vector<int> Tops, Bottoms; // exclusive

private:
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

    RECT bounds = {};
};

} // namespace

void Raster::FillPolygon(std::span<const POINT> corners)
{
    if (tools.Brush.Fill == Brush::Kind::Hollow || corners.size() < 3)
        return;
    const auto [lowest, highest] =
        std::minmax_element(corners.begin(), corners.end(), [](POINT a, POINT b) { return a.y < b.y; });
    const int top = std::max(lowest->y, bounds.top), bottom = std::min(highest->y, bounds.bottom);
    if (top >= bottom)
        return;
    const Paint paint = BrushPaint();
    if (!paint.Pattern && !paint.Inverts && !ellipse && HasTwoSides(corners)) {
        FillColumns(corners, {bounds.left, top, bounds.right, bottom}, paint.Ink);
        return;
    }
    static EdgeLists lists;
    lists.Begin(top, bottom);
    POINT last = Near(corners.back());
    for (const POINT &corner : corners) {
        const POINT next = Near(corner);
        lists.Add(last, next);
        last = next;
    }
    const bool isAlternate = tools.PolyFillMode != WINDING;
    for (int y = top; y < bottom; ++y) {
        int left = 0, windings = 0;
        for (const Edge *edge : lists.Cross(y)) {
            const int before = windings;
            windings = isAlternate ? 1 - windings : windings + edge->Direction;
            if (before == 0)
                left = edge->X.At;
            else if (windings == 0)
                PaintRow(y, {left, edge->X.At}, paint);
        }
    }
}

// Columns are filled a few at a time, row by row: pixels of one row lie side by side in memory.
void Raster::FillColumns(std::span<const POINT> corners, const RECT &visible, uint32_t ink)
{
    const auto [leftmost, rightmost] =
        std::minmax_element(corners.begin(), corners.end(), [](POINT a, POINT b) { return a.x < b.x; });
    const int left = std::max(leftmost->x, visible.left), right = std::min(rightmost->x, visible.right);
    if (left >= right)
        return;
    static ColumnParts parts;
    parts.Measure(corners, {left, visible.top, right, visible.bottom});
    constexpr int stripWidth = 8;
    for (int x = left; x < right; x += stripWidth) {
        const int width = std::min(stripWidth, right - x);
        std::array<int, stripWidth> tops = {}, bottoms = {}; // copies, which pixels cannot overwrite
        std::copy_n(&parts.Tops[size_t(x - left)], width, tops.begin());
        std::copy_n(&parts.Bottoms[size_t(x - left)], width, bottoms.begin());
        const auto [top, fullTop] = std::minmax_element(tops.begin(), tops.begin() + width);
        const auto [fullBottom, bottom] = std::minmax_element(bottoms.begin(), bottoms.begin() + width);
        const int first = *top, last = *bottom, firstFull = *fullTop, lastFull = *fullBottom;
        for (int y = first; y < last; ++y) {
            uint32_t *const pixels = surface.Row(y) + x;
            if (y >= firstFull && y < lastFull) {
                std::fill_n(pixels, width, ink);
                continue;
            }
            for (int i = 0; i < width; ++i) {
                // All bits are set between both ends. No branch, so that several pixels are done at once.
                const int taken = ((tops[size_t(i)] - 1 - y) & (y - bottoms[size_t(i)])) >> 31;
                pixels[i] ^= (pixels[i] ^ ink) & uint32_t(taken);
            }
        }
    }
}
