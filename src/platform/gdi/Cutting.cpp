/*
 * Cuts lines and polygons to a convex area that is kept as a list of half-planes. A box gives four
 * of them and an ellipse adds its tangents; the cutting methods then take one side after another,
 * each working on what the side before it has left. An area without sides cuts nothing away.
 */
#include "platform/gdi/Cutting.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

bool AreSame(POINT a, POINT b)
{
    return a.x == b.x && a.y == b.y;
}

} // namespace

CuttingArea::CuttingArea(const RECT &box)
    : sides{{-1, 0, -double(box.left)},
            {1, 0, double(box.right)},
            {0, -1, -double(box.top)},
            {0, 1, double(box.bottom)}}
{
}

void CuttingArea::IntersectEllipse(const RECT &box)
{
    constexpr int steps = 100;
    const double halfWidth = (double(box.right) - box.left) / 2,
                 halfHeight = (double(box.bottom) - box.top) / 2;
    const double x = box.left + halfWidth, y = box.top + halfHeight;
    for (int i = 0; i < steps; ++i) { // tangents
        const double angle = 2 * std::numbers::pi * i / steps;
        const double across = std::cos(angle) * halfHeight, down = std::sin(angle) * halfWidth;
        // The tangents enclose the ellipse, so between the points of contact the area reaches
        // slightly beyond the curve. At angle 0 the side says halfHeight * x <= halfHeight *
        // box.right.
        sides.push_back({across, down, across * x + down * y + halfWidth * halfHeight});
    }
}

bool CuttingArea::Contains(std::span<const POINT> points) const
{
    return std::ranges::all_of(points, [this](POINT point) {
        return std::ranges::all_of(sides, [point](const Side &side) { return side.Contains(point); });
    });
}

POINT CuttingArea::Side::Cross(POINT from, POINT to) const
{
    const double start = X * from.x + Y * from.y, end = X * to.x + Y * to.y;
    // The points must lie on different sides of the line, or the divisor may be zero. From (0, 0)
    // to (10, 0) with x <= 4, part is 0.4 and the result (4, 0).
    const double part = (Limit - start) / (end - start);
    return {int(std::lround(from.x + part * (double(to.x) - from.x))),
            int(std::lround(from.y + part * (double(to.y) - from.y)))};
}

bool CuttingArea::Shorten(POINT &from, POINT &to) const
{
    for (const Side &side : sides) {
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

std::vector<std::vector<POINT>> CuttingArea::PiecesOf(std::span<const POINT> line) const
{
    std::vector<std::vector<POINT>> pieces;
    bool isOpen = false; // the last piece goes on
    for (size_t i = 1; i < line.size(); ++i) {
        POINT from = line[i - 1], to = line[i];
        if (!Shorten(from, to)) {
            isOpen = false;
            continue;
        }
        // A piece goes on only when the last segment ended at its own uncut corner and this one
        // starts there. A line that leaves the area and comes back gives two pieces.
        if (!isOpen || !AreSame(from, line[i - 1]))
            pieces.push_back({from});
        pieces.back().push_back(to);
        isOpen = AreSame(to, line[i]);
    }
    return pieces;
}

std::vector<POINT> CuttingArea::PartOf(std::span<const POINT> corners) const
{
    std::vector<POINT> result(corners.begin(), corners.end()), before;
    for (const Side &side : sides) {
        before.swap(result);
        result.clear();
        for (size_t i = 0; i < before.size(); ++i) {
            // The corner before the first is the last, which closes the polygon. A crossing is
            // added ahead of the corner it leads to, so the order around the outline stays.
            const POINT from = before[(i + before.size() - 1) % before.size()], to = before[i];
            if (side.Contains(from) != side.Contains(to))
                result.push_back(side.Cross(from, to));
            if (side.Contains(to))
                result.push_back(to);
        }
    }
    return result;
}
