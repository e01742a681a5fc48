// How the box of a 3-D chart is looked at: the eye stands before it, higher or lower, and the box turns about
// its upright axis.
#pragma once

#include "platform/gdi/DeviceContext.h"

// Reaches from -10 to 10 along each axis: X along the points of a subset, Y up, Z along the subsets.
struct BoxPoint {
    double X = 0;
    double Y = 0;
    double Z = 0;
};
constexpr double BoxEnd = 10;

class BoxView {
public:
    // `angle` in degrees, `height` of the eye from -50 to 50. `depth`, from the eye to the middle of the box,
    // is usually -25: positive values show everything mirrored. `area` holds the box at every angle.
    BoxView(int angle, int height, double depth, const RECT &area);

    struct Place {
        double X, Y; // logical units
    };
    Place PlaceOf(const BoxPoint &point) const
    {
        const double away = depth + cosine * point.Z - sine * point.X;
        return {centerX + (cosine * point.X + sine * point.Z) * scaleX / away,
                centerY + (point.Y - shift) * scaleY / away};
    }
    POINT At(const BoxPoint &point) const { return ExactlyAt(point).Whole(); }
    RealPoint ExactlyAt(const BoxPoint &point) const; // for surfaces

    // Where the eye is, for the box: it moves around it.
    BoxPoint Eye() const { return FromFront({0, shift, -depth}); }
    // A place or direction before the turned box, given as one in the box.
    BoxPoint FromFront(const BoxPoint &point) const
    {
        return {cosine * point.X - sine * point.Z, point.Y, cosine * point.Z + sine * point.X};
    }

private:
    double sine, cosine, depth, shift;
    double scaleX, scaleY, centerX, centerY;
};
