// The lines that stand in the box at a value of an axis: across the floor for X and Z, around both back walls
// for Y.
#pragma once

#include "chart/ChartRecord.h"
#include "types/graph3d/BoxView.h"

#include <vector>

struct BoxLine {
    BoxPoint Back;  // in the corner or at the edge behind the data
    BoxPoint Front; // where numbers and texts stand

    // From 0 at the back to 1 in front; beyond them the line goes on.
    BoxPoint At(double part) const
    {
        return {Back.X + part * (Front.X - Back.X), Back.Y + part * (Front.Y - Back.Y),
                Back.Z + part * (Front.Z - Back.Z)};
    }
};

// Lines on the floor end a little beyond it when a number follows.
constexpr double TickEnd = 1.0125;

class BoxWalls {
public:
    explicit BoxWalls(const BoxView &view)
        : BackX(view.Eye().X > 0 ? -BoxEnd : BoxEnd), BackZ(view.Eye().Z > 0 ? -BoxEnd : BoxEnd)
    {
    }

    const double BackX, BackZ; // planes of the walls behind the data

    std::vector<BoxLine> LinesAt(DataCoordinate axis, double place) const
    {
        switch (axis) {
        case DataX:
            return {{{place, -BoxEnd, BackZ}, {place, -BoxEnd, -BackZ}}};
        case DataZ:
            return {{{BackX, -BoxEnd, place}, {-BackX, -BoxEnd, place}}};
        default:
            return {{{BackX, place, BackZ}, {BackX, place, -BackZ}},
                    {{BackX, place, BackZ}, {-BackX, place, BackZ}}};
        }
    }
};
