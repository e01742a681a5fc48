// The data of a 3-D chart, cell by cell, and where they lie in its box.
#pragma once

#include "types/graph3d/BoxView.h"
#include "types/graph3d/Graph3DRecord.h"

#include <algorithm>

// Where a value lies along its axis.
inline double InBox(const BoxAxis &axis, double value)
{
    return (value - axis.DrawnSpan.Min) * axis.BoxScale - BoxEnd;
}

// Whether a cell whose corners have these places along an axis of the floor lies beside the box. Hosts may
// give such an axis a smaller range than the data have; a surface that went on there would hide the box.
inline bool IsBeside(std::initializer_list<double> corners)
{
    const auto [low, high] = std::minmax(corners);
    return (high <= -BoxEnd && low < -BoxEnd) || (low >= BoxEnd && high > BoxEnd);
}

class BoxData {
public:
    BoxData(const ChartRecord &chart, const Graph3DRecord &solid)
        : Cells{chart.SubsetCount, chart.PointCount, chart.SubsetMajorCells != 0},
          axes(solid.Axes), columns{ColumnOf(chart, solid, DataX), ColumnOf(chart, solid, DataY),
                                    ColumnOf(chart, solid, DataZ)},
          heights(solid.Axes[DataY].UseDoubleData ? solid.Axes[DataY].DoubleData.GetSize()
                                                  : chart.DataArrays[DataY].GetSize())
    {
    }

    const CellBlock Cells;

    int CellOf(int subset, int point) const { return int(Cells.Index(subset, point)); }
    double Value(DataCoordinate axis, int cell) const { return columns[axis][cell]; }
    bool HasHeight(int cell) const { return cell < heights && !IsNull(DataY, cell); }
    bool IsNull(DataCoordinate axis, int cell) const { return Value(axis, cell) == axes[axis].NullValue; }
    double InBox(DataCoordinate axis, int cell) const { return ::InBox(axes[axis], Value(axis, cell)); }
    BoxPoint PointOf(int cell) const { return {InBox(DataX, cell), InBox(DataY, cell), InBox(DataZ, cell)}; }

private:
    static DataColumn ColumnOf(const ChartRecord &chart, const Graph3DRecord &solid, DataCoordinate axis)
    {
        return solid.Axes[axis].UseDoubleData ? DataColumn(solid.Axes[axis].DoubleData)
                                              : DataColumn(chart.DataArrays[axis]);
    }

    const std::array<BoxAxis, 3> &axes;
    std::array<DataColumn, 3> columns;
    int heights; // cells behind them read as 0
};
