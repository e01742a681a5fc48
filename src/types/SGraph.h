// The SGraph: points with X values of their own, on a numeric, logarithmic or date axis.
#pragma once

#include "graph2d/BaseGrph.h"

class SGraph : public BaseGrph {
public:
    // The chart type (types/SGraph.cpp)

    SGraph();
};
