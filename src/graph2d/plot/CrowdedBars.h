// Where points are crowded, their bars are as wide as a pixel and stand behind each other. Of thousands of
// bars only the parts that can be seen are worth drawing.
#pragma once

#include "graph2d/plot/BarLook.h"

struct CrowdedBar {
    size_t Point; // in drawing order
    size_t Row;   // of its subset
    PlacedBar Bar;
};

// Cuts off what later bars cover; bars that cannot be seen at all are left with an empty area. The bars stand
// in the order in which they are drawn. Those of one point belong to one stack, or also cover each other.
// Width is that of the image across the bars.
void CutCoveredBars(std::vector<CrowdedBar> &bars, bool stacked, bool lie, int width);
