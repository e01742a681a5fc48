// What a PGraph has beyond the other 2-D types: the polar view.
#pragma once

#include "chart/Shapes.h"

struct PolarRecord {
    // Polar view
    double StackedRadius = 0;       // outer radius of a stacked polar chart
    int StackedLegendTextWidth = 0; // widest label of its key
    RECT RimTextArea = {};          // for the names around the grid
    float PolarZoomFactor = 1.0f;   // (graph width / zoom box width - 1) / 2
    POINT PolarZoomOrigin = {1, 1}; // corner of the zoom box, from the corner of the grid
    ScalePair PolarZoomFractions;   // the same as fractions of the grid
    CharSize PolarLabelSize;        // size of the grid labels
    int DegreeLabelWidth = 1;       // widest degree label
    // Radius where the degree lines start: fine ones, major ones, multiples of 30 degrees; 0 the centre
    std::array<double, 3> DegreeLineStart{};
};
