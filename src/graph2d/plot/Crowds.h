// Long lines have hundreds of points in each column of pixels. What lies between the first and the last of
// them shows no more than its range, which is found many times faster than the places of the points.
#pragma once

#include "graph2d/plot/PlotCore.h"

class Crowds {
public:
    Crowds(const BaseGrph &chart, const PlottedSubset &subset, const SubsetPoints &points);

    struct Crowd {
        int Last;        // a point of the call that has a value
        int Top, Bottom; // of the points up to this one
        int64_t Length;  // about how far a line goes up and down there; of dashed ones only
    };
    // What follows a point in its column. Nothing when that are few points, or when the line breaks among
    // them.
    std::optional<Crowd> Behind(const PlottedPoint &point, int index) const;

private:
    std::optional<POINT> PlaceAt(int index) const; // none when the value is missing
    int EndOfColumn(int x, int first) const;
    int LastBefore(int end, int first) const;

    const BaseGrph &chart;
    const SubsetPoints &points;
    const DataColumn yValues;
    const int count;
    const bool mayBreak, isDashed;
    bool exist;
};
