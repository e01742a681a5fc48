/*
 * Cuts a polygon with parallel lines at multiples of a distance. The edges are walked once, and
 * their crossings are gathered by line number, then sorted along each line and handed out as pairs
 * of ends.
 */
#include "platform/gdi/Hatches.h"

#include <algorithm>
#include <cmath>
#include <map>

std::vector<POINT> HatchLines(std::span<const POINT> corners, Brush::HatchStyle direction, int distance)
{
    // What is the same all along a line.
    const auto offset = [direction](POINT point) -> double {
        switch (direction) {
        case Brush::Horizontal:
            return point.y;
        case Brush::Vertical:
            return point.x;
        case Brush::ForwardDiagonal:
            return double(point.x) - point.y;
        default:
            return double(point.x) + point.y;
        }
    };
    std::map<int, std::vector<POINT>> crossings; // of each line with the outline
    for (size_t i = 0; i < corners.size(); ++i) {
        POINT from = corners[i], to = corners[(i + 1) % corners.size()];
        // Makes the offset rise along the edge. An edge parallel to the lines has rise 0 and never
        // enters the loop, so nothing is divided by zero.
        if (offset(from) > offset(to))
            std::swap(from, to);
        const double start = offset(from), rise = offset(to) - start;
        for (int line = int(std::ceil(start / distance)); line * double(distance) < start + rise; ++line) {
            const double part = (line * double(distance) - start) / rise;
            crossings[line].push_back({int(std::lround(from.x + part * (double(to.x) - from.x))),
                                       int(std::lround(from.y + part * (double(to.y) - from.y)))});
        }
    }
    std::vector<POINT> lines;
    for (auto &[line, points] : crossings) {
        std::ranges::sort(points, {}, direction == Brush::Vertical ? &POINT::y : &POINT::x);
        // A crossing without a partner is dropped, which keeps the result in pairs.
        lines.insert(lines.end(), points.begin(), points.end() - ptrdiff_t(points.size() % 2));
    }
    return lines;
}
