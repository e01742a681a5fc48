// A new Graph: points stand at their numbers.
#include "types/Graph.h"

Graph::Graph()
{
    ObjectType = QCGRAPH;
    PointIndexX = 1;
    MouseWheelSetting = 1; // pages through the points
}
