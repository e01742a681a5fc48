/*
 * Cuts lines and polygons off at the planes -BoxEnd and BoxEnd of each axis. A line is narrowed to
 * the shares of its length that lie between the planes, axis by axis. A polygon passes one side
 * after another, each working on what the previous one left.
 */
#include "types/graph3d/BoxCut.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

using Coordinate = double BoxPoint::*;

std::span<const Coordinate> CoordinatesOf(BoxLimits limits)
{
    // Y stands last, so that the first two entries are the walls alone.
    static constexpr std::array<Coordinate, 3> all = {&BoxPoint::X, &BoxPoint::Z, &BoxPoint::Y};
    return std::span(all).first(limits == BoxLimits::All ? 3 : 2);
}

BoxPoint At(const BoxWay &way, double share)
{
    const auto &[from, to] = way;
    return {std::lerp(from.X, to.X, share), std::lerp(from.Y, to.Y, share), std::lerp(from.Z, to.Z, share)};
}

// Keeps the corners before one side of the box, and the places where the outline crosses it.
void CutAtSide(std::vector<BoxPoint> &polygon, Coordinate along, double end)
{
    const auto isInside = [=](const BoxPoint &place) {
        return end > 0 ? place.*along <= end : place.*along >= end;
    };
    std::vector<BoxPoint> kept;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const BoxPoint &from = polygon[i], &to = polygon[(i + 1) % polygon.size()];
        if (isInside(from))
            kept.push_back(from);
        if (isInside(from) != isInside(to)) {
            kept.push_back(At({from, to}, (end - from.*along) / (to.*along - from.*along)));
            // Set exactly, since rounding in the interpolation could leave the corner slightly off
            // the side.
            kept.back().*along = end;
        }
    }
    polygon = std::move(kept);
}

} // namespace

std::optional<BoxWay> PartInBox(const BoxWay &way, BoxLimits limits)
{
    double from = 0, to = 1;
    for (const Coordinate along : CoordinatesOf(limits)) {
        const double start = way.From.*along, distance = way.To.*along - start;
        // A line parallel to these planes never crosses them; it lies between them or is gone
        // entirely.
        if (distance == 0 && std::abs(start) > BoxEnd)
            return std::nullopt;
        if (distance != 0) {
            const auto [enters, leaves] =
                std::minmax({(-BoxEnd - start) / distance, (BoxEnd - start) / distance});
            // From 0 to twice BoxEnd, a line enters at -0.5 and leaves at 0.5, which keeps the
            // shares 0 to 0.5.
            from = std::max(from, enters);
            to = std::min(to, leaves);
        }
    }
    if (from >= to)
        return std::nullopt;
    return BoxWay{At(way, from), At(way, to)};
}

void CutToBox(std::vector<BoxPoint> &polygon)
{
    for (const Coordinate along : CoordinatesOf(BoxLimits::All)) {
        for (const double end : {-BoxEnd, BoxEnd})
            CutAtSide(polygon, along, end);
    }
}
