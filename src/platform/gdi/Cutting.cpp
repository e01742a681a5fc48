#include "platform/gdi/Cutting.h"

#include <algorithm>
#include <cmath>

namespace {

struct Side {
    LONG POINT::*Axis, POINT::*Other;
    int Sign; // 1: at most the limit
    int Limit;

    bool Contains(POINT point) const { return Sign * int64_t(point.*Axis) <= Sign * int64_t(Limit); }
    POINT Cross(POINT a, POINT b) const
    {
        const double part = (double(Limit) - a.*Axis) / (double(b.*Axis) - a.*Axis);
        POINT crossing;
        crossing.*Axis = Limit;
        crossing.*Other = int(std::lround(a.*Other + part * (double(b.*Other) - a.*Other)));
        return crossing;
    }
};

struct Sides {
    Side All[4];

    explicit Sides(const RECT &box)
        : All{{&POINT::x, &POINT::y, -1, box.left},
              {&POINT::x, &POINT::y, 1, box.right},
              {&POINT::y, &POINT::x, -1, box.top},
              {&POINT::y, &POINT::x, 1, box.bottom}}
    {
    }
};

// Shortens a line to what lies inside; false when nothing does.
bool CutLine(POINT &from, POINT &to, const Sides &sides)
{
    for (const Side &side : sides.All) {
        const bool hasStart = side.Contains(from), hasEnd = side.Contains(to);
        if (!hasStart && !hasEnd)
            return false;
        if (!hasStart)
            from = side.Cross(from, to);
        else if (!hasEnd)
            to = side.Cross(from, to);
    }
    return true;
}

bool AreSame(POINT a, POINT b)
{
    return a.x == b.x && a.y == b.y;
}

} // namespace

std::vector<std::vector<POINT>> CutPolyline(std::span<const POINT> points, const RECT &box)
{
    const Sides sides(box);
    std::vector<std::vector<POINT>> pieces;
    bool isOpen = false; // the last piece goes on
    for (size_t i = 1; i < points.size(); ++i) {
        POINT from = points[i - 1], to = points[i];
        if (!CutLine(from, to, sides)) {
            isOpen = false;
            continue;
        }
        if (!isOpen || !AreSame(from, points[i - 1]))
            pieces.push_back({from});
        pieces.back().push_back(to);
        isOpen = AreSame(to, points[i]);
    }
    return pieces;
}

std::vector<POINT> CutPolygon(std::span<const POINT> corners, const RECT &box)
{
    std::vector<POINT> result(corners.begin(), corners.end()), before;
    for (const Side &side : Sides(box).All) {
        before.swap(result);
        result.clear();
        for (size_t i = 0; i < before.size(); ++i) {
            const POINT from = before[(i + before.size() - 1) % before.size()], to = before[i];
            if (side.Contains(from) != side.Contains(to))
                result.push_back(side.Cross(from, to));
            if (side.Contains(to))
                result.push_back(to);
        }
    }
    return result;
}
