/*
 * Turns an ellipse, or a part of one, into whole pixels by walking around it in equal steps of
 * angle; a round box is a closed ellipse whose quarters are pushed apart. Both functions hand out
 * the same static buffer, so a result holds only until the next call of either.
 */
#include "platform/gdi/Curves.h"

#include <algorithm>
#include <cmath>
#include <numbers>

std::vector<POINT> &CurvePoints(const RECT &box, POINT start, POINT end, double pixelsPerStep)
{
    constexpr double fullTurn = 2 * std::numbers::pi;
    constexpr int fewest = 16, most = 1000;
    static auto &points = *new std::vector<POINT>; // kept, so that drawing does not allocate
    points.clear();

    // Right and bottom are exclusive: the curve runs through the middle of the outermost pixels.
    const double halfWidth = std::max((double(box.right) - 1 - box.left) / 2, 0.0);
    const double halfHeight = std::max((double(box.bottom) - 1 - box.top) / 2, 0.0);
    const double x = box.left + halfWidth, y = box.top + halfHeight;
    // In the circle that the ellipse is squeezed from.
    auto angle = [&](POINT ray) {
        // Screen y grows downwards, so it is subtracted the other way round to make angles grow
        // counter-clockwise. The floor of 0.5 keeps the direction of a ray in a box without width
        // or height.
        return std::atan2((y - ray.y) * std::max(halfWidth, 0.5), (ray.x - x) * std::max(halfHeight, 0.5));
    };
    const double first = angle(start);
    double sweep = angle(end) - first;
    if (sweep <= 0)
        sweep += fullTurn;
    const double length = sweep * std::max(halfWidth, halfHeight);
    const int steps = int(std::clamp(length / pixelsPerStep, double(fewest), double(most)));
    for (int i = 0; i <= steps; ++i) {
        const double at = first + sweep * i / steps;
        points.push_back({int(std::lround(x + halfWidth * std::cos(at))),
                          int(std::lround(y - halfHeight * std::sin(at)))});
    }
    return points;
}

std::vector<POINT> &RoundBoxPoints(const RECT &box, POINT corner, double pixelsPerStep)
{
    const POINT middle = {box.left + corner.x / 2, box.top + corner.y / 2};
    std::vector<POINT> &points =
        CurvePoints({box.left, box.top, box.left + corner.x, box.top + corner.y}, {}, {}, pixelsPerStep);
    for (POINT &point : points) {
        // With a box from 0 to 100 and corners 20 wide, x runs from 0 to 19; from 10 on it moves
        // by 80, so 19 becomes 99.
        point.x += point.x < middle.x ? 0 : box.right - box.left - corner.x;
        point.y += point.y < middle.y ? 0 : box.bottom - box.top - corner.y;
    }
    return points;
}
