// What the data of a chart cover on each of its scales. Reading changes neither chart nor data.
#pragma once

#include "chart/axes/Ranges.h"
#include "graph2d/core/SubsetRoles.h"

#include <array>
#include <vector>

// The values of one axis.
struct AxisData {
    Range Left = NoValues, Right = NoValues;
    bool RightSubsets = false;
};

struct DataRanges {
    Range BottomX = NoValues, TopX = NoValues, Z = NoValues;
    bool TopXSubsets = false;
    std::array<AxisData, 6> Axes;
    // The stack that the chart knows. Those of other axes take part in the ranges like data.
    int StackedAxis = 0;
    bool StackOnRight = false;
    std::vector<int> Stack;      // its subsets
    Range StackStart = NoValues; // Z values that the stack stands on
};

// Of the axes from 0 to `axes` - 1.
DataRanges ReadDataRanges(const BaseGrph &chart, int axes);

// How far the stack of these subsets reaches, with values above and below zero on either side. The totals of
// its points, regardless of signs, are for those who need them.
Range AddUpStack(const BaseGrph &chart, const std::vector<int> &subsets,
                 std::vector<double> *totals = nullptr);

// The value scales of a zoomed SGraph may follow the data in view. Once the X scales are known, their ranges
// are read again.
bool FollowsZoom(const BaseGrph &chart);
DataRanges ReadRangesInView(const BaseGrph &chart, int axes);

// Whether bars begin at Z values. A PGraph has none: there these are the values of a Smith chart's grid.
inline bool HasFloatingBars(const BaseGrph &chart)
{
    return chart.FloatingBars && chart.ObjectType != QCPGRAPH;
}
