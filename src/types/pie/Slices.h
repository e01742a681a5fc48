// The slices of a pie: which points are drawn alone, which are grouped or left out, and the angles they take.
#pragma once

#include <vector>

class DeviceContext;
class PieChart;

// Stands for a point where the slice of all small ones is meant.
constexpr int GroupedPoints = 999;

// Angles are radians, counter-clockwise from the right.
struct PieSlice {
    int Point = 0;    // or GroupedPoints
    double Value = 0; // of the point, or the sum of the grouped ones
    double Share = 0; // part of the whole, 0-1
    double Start = 0; // angle at which it begins
    double Sweep = 0; // angle that it takes; tiny slices are drawn wider than their share
    bool Exploded = false;

    double Middle() const { return Start + Sweep / 2; }
};

// Index of the subset whose pie is shown.
int ShownPieSubset(const PieChart &chart);

// Where a point has its value and its explode flag.
int PieCell(const PieChart &chart, int subset, int point);

// The value of a point; 0 when the data do not have it.
double SliceValueAt(const PieChart &chart, int subset, int point);

// The drawn slices of the shown subset, in drawing order; none without a positive value. Their colours, texts
// and hatches, and the points left out, are kept in the chart.
std::vector<PieSlice> GroupPieSlices(PieChart &chart);
