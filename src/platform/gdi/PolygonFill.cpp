// Filling polygons row by row: the edges that cross a row, sorted, enclose its pixels.
#include "platform/gdi/Raster.h"

#include <algorithm>
#include <cstdlib>
#include <vector>

namespace {

// An edge on its way down. X is the first pixel that does not lie left of it: the exact position is X less
// (Height - 1 - Error) / Height.
struct Edge {
    int X;
    int Step, StepRest; // from row to row: whole pixels and Height-ths
    int Error, Height;
    int Bottom; // exclusive
    int Direction;
    int Next; // edge that begins in the same row

    void Descend()
    {
        X += Step;
        Error += StepRest;
        if (Error >= Height) {
            Error -= Height;
            ++X;
        }
    }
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
        active.clear();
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
        const int64_t travelled = width * (int64_t(first) - from.y) + height - 1;
        const int64_t whole = FloorDiv(travelled, height), step = FloorDiv(width, height);
        int &head = starting[size_t(first - top)];
        edges.push_back({int(from.x + whole), int(step), int(width - step * height),
                         int(travelled - whole * height), int(height), to.y, direction, head});
        head = int(edges.size()) - 1;
    }

    // The edges that cross a row, from left to right. Rows are asked for from top to bottom.
    const std::vector<Edge *> &Cross(int y)
    {
        size_t kept = 0;
        for (Edge *edge : active) {
            edge->Descend();
            if (edge->Bottom > y)
                active[kept++] = edge;
        }
        active.resize(kept);
        KeepOrder();
        Merge(starting[size_t(y - top)]);
        return active;
    }

private:
    static constexpr int None = -1;

    static int64_t FloorDiv(int64_t value, int64_t divisor)
    {
        return value / divisor - (value % divisor < 0);
    }

    static bool IsLeft(const Edge *a, const Edge *b) { return a->X < b->X; }

    // Only edges that cross change places.
    void KeepOrder()
    {
        for (size_t i = 1; i < active.size(); ++i) {
            if (!IsLeft(active[i], active[i - 1]))
                continue;
            Edge *edge = active[i];
            size_t place = i;
            for (; place > 0 && IsLeft(edge, active[place - 1]); --place)
                active[place] = active[place - 1];
            active[place] = edge;
        }
    }

    void Merge(int first)
    {
        added.clear();
        for (int i = first; i != None; i = edges[size_t(i)].Next)
            added.push_back(&edges[size_t(i)]);
        std::sort(added.begin(), added.end(), IsLeft);
        size_t left = active.size(), place = left + added.size();
        active.resize(place);
        while (!added.empty()) {
            if (left > 0 && IsLeft(added.back(), active[left - 1])) {
                active[--place] = active[--left];
            } else {
                active[--place] = added.back();
                added.pop_back();
            }
        }
    }

    int top = 0, bottom = 0;
    std::vector<Edge> edges;
    std::vector<int> starting; // first edge that begins in each row
    std::vector<Edge *> active; // moving the edges themselves would take most of the time
    std::vector<Edge *> added;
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
    static EdgeLists lists;
    lists.Begin(top, bottom);
    POINT last = Near(corners.back());
    for (const POINT &corner : corners) {
        const POINT next = Near(corner);
        lists.Add(last, next);
        last = next;
    }
    const Paint paint = BrushPaint();
    const bool isAlternate = tools.PolyFillMode != WINDING;
    for (int y = top; y < bottom; ++y) {
        int left = 0, windings = 0;
        for (const Edge *edge : lists.Cross(y)) {
            const int before = windings;
            windings = isAlternate ? 1 - windings : windings + edge->Direction;
            if (before == 0)
                left = edge->X;
            else if (windings == 0)
                PaintRow(y, {left, edge->X}, paint);
        }
    }
}
