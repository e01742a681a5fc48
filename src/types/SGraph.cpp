// A new SGraph: X values come from the data.
#include "types/SGraph.h"

SGraph::SGraph()
{
    ObjectType = QCSGRAPH;
    PointIndexX = 0;
    MouseWheelSetting = 1; // scrolls across
}
