// Polygons. The edges that cross a row, sorted, enclose its pixels.
#include "platform/gdi/Raster.h"
#include "platform/gdi/Slope.h"

#include <algorithm>
#include <vector>

namespace {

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
        if (first == None)
            return count;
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

} // namespace

void Raster::DrawPolygon(std::span<const POINT> corners)
{
    const Pen &pen = tools.Pen;
    const bool isOneColor =
        pen.Color == tools.Brush.Color && penWidth == 1 && pen.LineStyle != Pen::Null && !pen.IsDashed();
    if (isOneColor && FillColumns(corners, true))
        return;
    FillPolygon(corners);
    Polyline(corners);
    const POINT closing[] = {corners.back(), corners.front()};
    Polyline(closing);
}

void Raster::FillPolygon(std::span<const POINT> corners)
{
    constexpr size_t few = 8; // corners: hardly more edges cross a row than a column
    if (tools.Brush.Fill == Brush::Kind::Hollow || corners.size() < 3 ||
        (corners.size() > few && FillColumns(corners, false)))
        return;
    const auto [lowest, highest] =
        std::minmax_element(corners.begin(), corners.end(), [](POINT a, POINT b) { return a.y < b.y; });
    const int top = std::max(lowest->y, bounds.top), bottom = std::min(highest->y, bounds.bottom);
    if (top >= bottom)
        return;
    const Paint paint = BrushPaint();
    static auto &lists = *new EdgeLists;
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
