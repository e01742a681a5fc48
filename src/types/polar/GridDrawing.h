// What the parts of a polar grid have in common: its places, its pens, and where it is drawn.
#pragma once

#include "types/polar/PGraph.h"

class GridDrawing {
public:
    GridDrawing(PGraph &chart, DeviceContext &dc);

    // At a direction on the screen, in degrees, and a share of the grid's radius.
    POINT At(double degrees, double share) const;
    void Line(POINT from, POINT to) const;
    void Ring(double share) const;
    // Filled with the colour of the graph.
    void Disc(double share) const;

    bool ShowsAngles() const { return lines == AllLines || lines == AnglesOnly; }
    bool ShowsRings() const { return lines == AllLines || lines == RingsOnly; }

    PGraph &Chart;
    DeviceContext &Dc;
    const RECT Area;
    const POINT Center;
    const double Across, Down; // from the middle to the line around the disc
    // For lines, and for marks in the same colour, which are never dotted
    const Pen Major, MajorMark, Minor, MinorMark;

private:
    RECT Around(double share) const;

    enum { AllLines = 0, AnglesOnly = 1, RingsOnly = 2 };
    const int lines;
};

// Degree lines, ticks at the rim and what stands beside them.
void DrawAngles(const GridDrawing &grid);

// The rings of one scale with their numbers. The left scale is read to the right of the middle, the right one
// below it.
void DrawRadii(const GridDrawing &grid, AxisSide side);
