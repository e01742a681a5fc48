// The shape that labels keep clear of: a pie of a certain radius around 0, 0, with y downwards, and the ring
// around all its slices at which the labels begin.
#pragma once

#include "types/pie/PieLayout.h"

#include <algorithm>
#include <cmath>

struct PieDirection {
    double Cos, Sin;
};
inline PieDirection DirectionOf(double angle)
{
    return {std::cos(angle), std::sin(angle)};
}

class PieOutline {
public:
    PieOutline(const PieSpace &given, std::span<const PieSlice> slices, double radius)
        : space(given), rim(radius)
    {
        const bool exploded =
            std::any_of(slices.begin(), slices.end(), [](const PieSlice &slice) { return slice.Exploded; });
        Tip = radius + (exploded ? space.ExplodeDistance : 0);
        Ring = Tip + space.LabelDistance * (exploded ? 0.6 : 1); // the other slices have longer lines then
    }

    // Room that the pie itself needs on each side of its centre.
    struct Reach {
        double Beside, Above, Below;
    };
    Reach PieReach() const
    {
        const double margin = space.LabelDistance * 0.75, height = Tip * space.Aspect + margin;
        return {Tip + margin, height, height + space.Thickness};
    }

    PiePoint EdgePoint(const PieSlice &slice) const
    {
        return At(slice.Middle(), rim + (slice.Exploded ? space.ExplodeDistance : 0));
    }
    PiePoint At(double angle, double radius) const { return At(DirectionOf(angle), radius); }
    PiePoint At(PieDirection to, double radius) const
    {
        return {to.Cos * radius, (to.Sin < 0 ? space.Thickness : 0) - to.Sin * radius * space.Aspect};
    }
    // The height above the middle that a place would have if the pie was a flat circle.
    double Upright(double y) const
    {
        return (y < 0 ? -y : std::min(space.Thickness - y, 0.0)) / space.Aspect;
    }

    // How far the ring reaches to either side between two heights.
    double RingBetween(double top, double bottom) const
    {
        const double thick = space.Thickness, height = Ring * space.Aspect;
        const double y = bottom < 0 ? bottom : top > thick ? top - thick : 0;
        return std::abs(y) < height ? Ring * std::sqrt(1 - y * y / height / height) : 0;
    }

    double Tip, Ring; // radii

private:
    const PieSpace &space;
    const double rim;
};
