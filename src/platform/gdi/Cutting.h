// Lines and polygons cut to an area, with the same picture inside of it.
#pragma once

#include "qcplatform.h"

#include <span>
#include <vector>

// An area without dents, by its straight sides.
class CuttingArea {
public:
    CuttingArea() = default; // everything
    explicit CuttingArea(const RECT &box);

    void IntersectEllipse(const RECT &box);

    bool Contains(std::span<const POINT> points) const; // edges included
    std::vector<std::vector<POINT>> PiecesOf(std::span<const POINT> line) const;
    // What lies outside is moved onto the sides.
    std::vector<POINT> PartOf(std::span<const POINT> corners) const;

private:
    // Inside of it, X * x + Y * y is at most the limit.
    struct Side {
        double X, Y, Limit;

        bool Contains(POINT point) const { return X * point.x + Y * point.y <= Limit; }
        POINT Cross(POINT from, POINT to) const;
    };

    bool Shorten(POINT &from, POINT &to) const; // false when nothing lies inside

    std::vector<Side> sides;
};
