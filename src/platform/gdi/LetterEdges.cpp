/*
 * Has FreeType walk a glyph's outline and gathers it as polygons, one for each closed contour.
 * FreeType calls the static functions of EdgeWalk in outline order and hands each the same walk.
 * Begin opens a polygon and the others add to the last one, so nothing may be added before Begin.
 * Curves become short lines on the way.
 */
#include "platform/gdi/LetterEdges.h"

#include "platform/gdi/Typefaces.h"

#include <ft2build.h>

#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>

namespace {

class EdgeWalk {
public:
    static int Begin(const FT_Vector *to, void *walk)
    {
        Of(walk).edges.push_back({ToPoint(to)});
        return 0;
    }
    static int AddLine(const FT_Vector *to, void *walk)
    {
        Of(walk).edges.back().push_back(ToPoint(to));
        return 0;
    }
    static int AddArc(const FT_Vector *control, const FT_Vector *to, void *walk)
    {
        const RealPoint from = Of(walk).edges.back().back(), middle = ToPoint(control), end = ToPoint(to);
        // A curve is as well one with two controls, two thirds of the way to its only one.
        const auto towards = [&middle](const RealPoint &point) {
            return RealPoint{(point.x + 2 * middle.x) / 3, (point.y + 2 * middle.y) / 3};
        };
        Of(walk).AddCurve(towards(from), towards(end), end);
        return 0;
    }
    static int AddCurve(const FT_Vector *first, const FT_Vector *second, const FT_Vector *to, void *walk)
    {
        Of(walk).AddCurve(ToPoint(first), ToPoint(second), ToPoint(to));
        return 0;
    }

    std::vector<std::vector<RealPoint>> edges;

private:
    static EdgeWalk &Of(void *walk) { return *static_cast<EdgeWalk *>(walk); }
    static RealPoint ToPoint(const FT_Vector *point)
    {
        constexpr double unit = 64; // FreeType counts in 64ths
        // FreeType's y grows upwards, so the sign changes: a y of 96 becomes -1.5.
        return {double(point->x) / unit, -double(point->y) / unit};
    }

    // In as many lines as keep within a third of a unit.
    void AddCurve(RealPoint first, RealPoint second, RealPoint end)
    {
        // The curve begins where the last piece ended. This is a copy, as push_back below may move
        // the points.
        const RealPoint start = edges.back().back();
        const double bend =
            std::max(std::hypot(start.x - 2 * first.x + second.x, start.y - 2 * first.y + second.y),
                     std::hypot(first.x - 2 * second.x + end.x, first.y - 2 * second.y + end.y));
        constexpr double most = 30;
        // With n lines the error is at most 0.75 * bend divided by n squared, so 1.5 * sqrt(bend)
        // lines keep it to a third. A bend of 4 takes 3 lines, a bend of 0 takes 1. Beyond a bend
        // of 400 the limit of 30 lines holds, and the error may grow.
        const int lines = int(std::clamp(std::ceil(1.5 * std::sqrt(bend)), 1.0, most));
        for (int i = 1; i <= lines; ++i) {
            const double t = double(i) / lines, rest = 1 - t;
            const auto at = [&](double RealPoint::*side) {
                return rest * rest * rest * start.*side + 3 * rest * rest * t * first.*side +
                       3 * rest * t * t * second.*side + t * t * t * end.*side;
            };
            edges.back().push_back({at(&RealPoint::x), at(&RealPoint::y)});
        }
    }
};

} // namespace

std::vector<std::vector<RealPoint>> FindLetterEdges(const Typeface &face, uint32_t glyph, double size)
{
    EdgeWalk walk;
    constexpr FT_Outline_Funcs steps = {
        EdgeWalk::Begin, EdgeWalk::AddLine, EdgeWalk::AddArc, EdgeWalk::AddCurve, 0, 0};
    // Without an outline the walk does not start, and the result is empty.
    if (FT_Outline *const outline = LoadOutline(face, glyph, size, false))
        FT_Outline_Decompose(outline, &steps, &walk);
    return std::move(walk.edges);
}
