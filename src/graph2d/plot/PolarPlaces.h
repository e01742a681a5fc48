// Where the data of a PGraph lie in its image, and which values lie at a place: angles and radii around the
// centre, or impedances in the unit circle of a Smith chart.
#pragma once

#include "graph2d/core/Methods.h"

#include <optional>

class BaseGrph;

class PolarPlaces {
public:
    // Of the last layout: by its plotting square and the lengths of the radii on this side.
    PolarPlaces(const BaseGrph &chart, AxisSide side);

    // Counts angles from the right and counter-clockwise, whatever the chart does with those of its data.
    void UseScreenAngles() { start = 0, clockwise = false; }

    struct Place {
        double X, Y; // logical units, not yet rounded
    };
    struct Values {
        double X; // angle in degrees, from 0 to below 360, or resistance
        double Y; // distance from the centre in units of the radius axis, or reactance
    };

    Place Center() const { return center; }
    Place At(const Values &values) const { return smith ? AtImpedance(values) : AtAngle(values); }

    // Nothing at the end of a Smith chart that stands for an open line, and before there is a layout.
    std::optional<Values> ValuesAt(const Place &place) const;

private:
    Place AtAngle(const Values &values) const;
    Place AtImpedance(const Values &values) const;

    Place center;
    double across, down; // logical units for a distance of 1; they differ where pixels are not square
    double start;        // screen angle of the data's angle 0
    bool clockwise, smith;
};
