// The SGraph: points with X values of their own, on a numeric, logarithmic or date axis.
#pragma once

#include "graph2d/BaseGrph.h"

class SGraph : public BaseGrph {
public:
    // The chart type and its image (types/sgraph/SGraph.cpp)

    SGraph();

    // As for a Graph.
    bool ResetImage(ImageAction action, Extent size) override;
};
