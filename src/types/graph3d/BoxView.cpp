#include "types/graph3d/BoxView.h"

#include "chart/Rounding.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr double UsualDepth = 25;
constexpr double Reach = BoxEnd * std::numbers::sqrt2; // of the upright edges when the box turns

// An eye inside the box would see everything upside down.
double OutsideBox(double depth)
{
    constexpr double nearest = Reach + 1, farthest = 1e6;
    if (!(depth == depth))
        return -UsualDepth;
    return std::copysign(std::clamp(std::abs(depth), nearest, farthest), depth);
}

// How far up or down a point seems from the usual depth: the nearest or the farthest one of its height.
double SeenAt(double above, bool nearest)
{
    return above / (UsualDepth + (nearest ? -Reach : Reach));
}

} // namespace

BoxView::BoxView(int angle, int height, double depthSetting, const RECT &area)
    : depth(OutsideBox(depthSetting))
{
    constexpr double highest = 50, shiftAtHighest = 55;
    const double radians = angle * std::numbers::pi / 180;
    sine = std::sin(radians);
    cosine = std::cos(radians);
    shift = height / highest * shiftAtHighest;

    // Whatever the angle, the box fits and keeps its size.
    const double widest = Reach / std::sqrt(UsualDepth * UsualDepth - Reach * Reach);
    const double top = SeenAt(BoxEnd - shift, BoxEnd > shift),
                 bottom = SeenAt(-BoxEnd - shift, -BoxEnd < shift);
    scaleX = std::max<double>(area.right - area.left, 1) / 2 / widest;
    scaleY = std::max<double>(area.bottom - area.top, 1) / (top - bottom);
    centerX = (double(area.left) + area.right) / 2;
    // The middle of the box stays where it is when the eye comes nearer.
    centerY = area.top + scaleY * (top + shift / UsualDepth + shift / depth);
}

RealPoint BoxView::ExactlyAt(const BoxPoint &point) const
{
    const double farthest = FarthestUnit;
    const auto keep = [farthest](double at) { return at == at ? std::clamp(at, -farthest, farthest) : 0.0; };
    const Place place = PlaceOf(point);
    return {keep(place.X), keep(place.Y)};
}
