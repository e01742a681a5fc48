// Where the dashes of a line lie, for those who draw each as a line of its own.
#pragma once

#include "platform/gdi/Objects.h"

#include <algorithm>
#include <cmath>
#include <span>

struct DashPattern {
    int Count;
    double Lengths[6]; // dash, gap; one unit is the width of the pen
};
inline constexpr DashPattern dashPatterns[] = {
    {2, {18, 6}}, {2, {3, 3}}, {4, {9, 6, 3, 6}}, {6, {9, 3, 3, 3, 3, 3}}};

constexpr const DashPattern &DashesOf(const Pen &pen)
{
    return dashPatterns[pen.LineStyle - Pen::Dash];
}

// Calls with the ends of each dash, and of each of its pieces where it goes on around a corner.
template <class Visitor>
void VisitDashes(std::span<const POINT> points, const DashPattern &pattern, int penWidth, Visitor visit)
{
    constexpr double longest = 1e5, nothing = 0.01;
    int part = -1;
    double rest = 0; // of the dash or gap
    for (size_t i = 1; i < points.size(); ++i) {
        const POINT from = points[i - 1], to = points[i];
        const double width = double(to.x) - from.x, height = double(to.y) - from.y;
        const double length = std::hypot(width, height);
        if (length / penWidth > longest)
            continue;
        const auto at = [&](double way) {
            return POINT{int(std::lround(from.x + width * way / length)),
                         int(std::lround(from.y + height * way / length))};
        };
        for (double way = 0; way < length;) {
            if (rest < nothing) {
                part = (part + 1) % pattern.Count;
                rest = pattern.Lengths[part] * penWidth;
            }
            const double end = std::min(way + rest, length);
            if (part % 2 == 0)
                visit(at(way), at(end));
            rest -= end - way;
            way = end;
        }
    }
}
