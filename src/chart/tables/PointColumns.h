// Columns of a table that follows the points of the X axis: where they stand, and which cells they show.
#pragma once

#include "chart/Rounding.h"
#include "chart/tables/Cells.h"

// Where the columns of a table stand that follows the points of the X axis.
class PointColumns {
public:
    PointColumns(const RBaseEnt &owner, const TableAnnotation &cells)
        : chart(owner), table(cells), step(chart.XDrawn.MajorTickStep / 100),
          distance(step * chart.XDrawn.UnitsPerValue)
    {
        if (!(step > 0) || !std::isfinite(distance))
            return;
        perColumn = std::max(TruncToInt(step), 1);
        // The first label of a page may stand within a step.
        if (chart.PointLabelOffset > 0 && chart.PointLabelCount) {
            skipped = perColumn - chart.PointLabelOffset;
            shift = TruncToInt((step - chart.PointLabelOffset) * chart.XDrawn.UnitsPerValue);
        }
        count = std::min(table.Columns - HeaderColumns(), chart.VisiblePointList->GetSize());
        if (chart.PointLabelCount)
            count = std::min(count, chart.PointLabelCount);
    }

    int Count() const { return count; }
    int HeaderColumns() const { return table.HeaderColumn ? 1 : 0; }
    // The column of the cell lists that stands at a position; none past the last point.
    std::optional<int> CellColumn(int position) const
    {
        const int64_t place = int64_t(position + 1) * perColumn - 1 - skipped;
        if (place < 0 || place >= chart.VisiblePointList->GetSize())
            return std::nullopt;
        const int column = int(chart.VisiblePointList->GetAt(int(place))) + HeaderColumns();
        return column < table.Columns ? std::optional(column) : std::nullopt;
    }
    // Middle of a column; halves lie between two of them.
    int X(double position) const
    {
        const double along = position + 1 - chart.XDrawn.Min / step;
        return TruncToInt(chart.GraphRect.left + along * distance) - shift;
    }

private:
    const RBaseEnt &chart;
    const TableAnnotation &table;
    double step, distance;
    int count = 0;
    int perColumn = 1;
    int skipped = 0;
    int shift = 0;
};
