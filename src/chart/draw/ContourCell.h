// Cuts a cell of a grid along a contour level. Going through all cells gives the lines of the level, or the
// areas at and above it: painted from the lowest level to the highest, these leave a band for every level.
#pragma once

#include <array>
#include <span>

// A corner of a cell, or a point between two corners. X and Y are the caller's own coordinates: whatever is
// even between corners.
struct CellPoint {
    double X = 0;
    double Y = 0;
    double Height = 0;
};

// The corners one after the other around the cell.
using ContourCell = std::array<CellPoint, 4>;

// Where the way from a point below a level to one that is not crosses it.
CellPoint Crossing(const CellPoint &below, const CellPoint &above, double level);

// A part of a cell at or above a level.
class CellPart {
public:
    std::span<const CellPoint> Outline() const { return {points.data(), size_t(count)}; }
    // The contour line runs from the first point of the outline to the last; a whole cell has none.
    bool HasLine() const { return hasLine; }

    void Add(const CellPoint &point) { points[size_t(count++)] = point; }
    void SetLine() { hasLine = true; }

private:
    std::array<CellPoint, 5> points; // three corners and two crossings
    int count = 0;
    bool hasLine = false;
};

// None while the whole cell lies below the level; two when opposite corners rise above a saddle.
class CellParts {
public:
    CellParts(const ContourCell &cell, double level);
    const CellPart *begin() const { return parts.data(); }
    const CellPart *end() const { return parts.data() + count; }

private:
    std::array<CellPart, 2> parts;
    int count = 0;
};
