// The data of a 3-D chart, cell by cell, and where they lie in its box.
#pragma once

#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/BoxView.h"

#include <algorithm>
#include <cmath>
#include <limits>

// Where a value lies along its axis.
inline double InBox(const BoxAxis &axis, double value)
{
    // The least drawn value lands on -BoxEnd. Nothing is clamped: values outside the span lie
    // outside the box, and not-a-number stays so.
    return (value - axis.DrawnSpan.Min) * axis.BoxScale - BoxEnd;
}

// Reads values by cell number, which CellOf makes from subset and point. It keeps a reference to
// the axes, so the Graph3DRecord must outlive it.
class BoxData {
public:
    BoxData(const ChartRecord &chart, const Graph3DRecord &solid)
        : Cells{chart.SubsetCount, chart.PointCount,
                chart.SubsetMajorCells != 0 || solid.PolyMode != Scatter}, // grids always lie in rows
          axes(solid.Axes), missing{MissingIn(solid, DataX), MissingIn(solid, DataY),
                                    MissingIn(solid, DataZ)},
          columns{ColumnOf(chart, solid, DataX), ColumnOf(chart, solid, DataY),
                  ColumnOf(chart, solid, DataZ)},
          heights(solid.Axes[DataY].UseDoubleData ? solid.Axes[DataY].DoubleData.GetSize()
                                                  : chart.DataArrays[DataY].GetSize())
    {
    }

    const CellBlock Cells;

    int CellOf(int subset, int point) const { return int(Cells.Index(subset, point)); }
    // Not a number where it is missing.
    double Value(DataCoordinate axis, int cell) const
    {
        const double value = columns[axis][cell];
        // When the marker itself is not a number, this comparison is never true and each value
        // passes as it is.
        return value == missing[axis] ? NoNumber : value;
    }
    // Tells a height that was given from one past the end of the data, which would read as a plain
    // 0.
    bool HasHeight(int cell) const { return cell < heights; }
    double InBox(DataCoordinate axis, int cell) const { return ::InBox(axes[axis], Value(axis, cell)); }
    BoxPoint PointOf(int cell) const { return {InBox(DataX, cell), InBox(DataY, cell), InBox(DataZ, cell)}; }

private:
    static constexpr double NoNumber = std::numeric_limits<double>::quiet_NaN();

    static double MissingIn(const Graph3DRecord &solid, DataCoordinate axis)
    {
        const double value = solid.Axes[axis].NullValue;
        // A marker of 0 counts only for modes with single points. Elsewhere it becomes
        // not-a-number, which equals nothing, so that zeros remain data.
        return value == 0 && !HasSinglePoints(solid.PolyMode) ? NoNumber : value;
    }
    static DataColumn ColumnOf(const ChartRecord &chart, const Graph3DRecord &solid, DataCoordinate axis)
    {
        const double missing = solid.Axes[axis].NullValue;
        return solid.Axes[axis].UseDoubleData ? DataColumn(solid.Axes[axis].DoubleData, missing)
                                              : DataColumn(chart.DataArrays[axis], missing);
    }

    const std::array<BoxAxis, 3> &axes;
    // Entries follow the order X, Y, Z, as DataCoordinate is the index into them.
    std::array<double, 3> missing;
    std::array<DataColumn, 3> columns;
    int heights; // cells behind them read as 0
};
