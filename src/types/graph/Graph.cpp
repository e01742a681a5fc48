// A new Graph: points stand at their numbers.
#include "types/graph/Graph.h"

Graph::Graph()
{
    ObjectType = QCGRAPH;
    PointIndexX = 1;
    MouseWheelSetting = 1; // pages through the points
}

bool Graph::Reinitialize()
{
    constexpr int64_t mostCells = 100'000'000; // more would not be data
    const int64_t cells = int64_t(std::max(SubsetCount, 1)) * std::max(PointCount, 1);
    if (cells <= mostCells && YDataDouble)
        YDataD.SetSize(int(cells));
    else if (cells <= mostCells)
        DataArrays[DataY].SetSize(int(cells));
    return BaseGrph::Reinitialize();
}
