// Which points of a Graph have a label, and where they stand along their axis.
#pragma once

#include "chart/Rounding.h"
#include "graph2d/BaseGrph.h"

class PointAxis {
public:
    explicit PointAxis(const BaseGrph &chart)
        : low(chart.XDrawn.Min), distance(chart.XDrawn.UnitsPerValue),
          step(std::max(TruncToInt(chart.XDrawn.MajorTickStep / 100), 1)),
          first(chart.PointLabelOffset ? chart.PointLabelOffset : step),
          labels(chart.PointLabelCount ? chart.PointLabelCount : chart.VisiblePointList->GetSize())
    {
    }

    int Labels() const { return labels; }
    // The place of a label's point among those shown. Labels and places count from 1.
    int PlaceOf(int label) const { return first + (label - 1) * step; }
    // Distance of a place from the start of the axis, in logical units.
    double Offset(double place) const { return (place - low) * distance; }

private:
    double low;
    double distance;
    int step;
    int first;
    int labels;
};
