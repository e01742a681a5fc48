// The data of a 3-D chart for the export as text: X, Z and Y of each point, of bars only Y.
#include "chart/axes/ValueText.h"
#include "chart/text/ExportedNumbers.h"
#include "types/graph3d/SGraph3D.h"

#include <cmath>

namespace {

constexpr int Bars = 2; // PolyMode

// In the unit of the host, whatever the axis made of it.
std::string ValueText(const SGraph3D &chart, DataCoordinate coordinate, int cell,
                      const ExportedNumbers &numbers)
{
    const BoxAxis &axis = chart.Axes[coordinate];
    double value = axis.UseDoubleData ? axis.DoubleData[cell]
                                      : ReadCell(chart.DataArrays[coordinate][cell], axis.NullValue);
    if (value == axis.NullValue || std::isnan(value))
        return MissingValue;
    value = HostsValue(chart, value, axis.Exponent);
    return axis.UseDoubleData ? numbers.Text(value) : numbers.Text(float(value));
}

} // namespace

std::vector<std::string> SGraph3D::ExportedKinds() const
{
    return {PolyMode == Bars ? "Y values" : "X, Z, and Y values"};
}

ExportedCells SGraph3D::ExportedData(int, ExportPrecision precision) const
{
    const CellBlock cells = {SubsetCount, PointCount, SubsetMajorCells != 0};
    const ExportedNumbers numbers(*this, precision);
    return [this, cells, numbers](int subset, int point, std::vector<std::string> &texts) {
        const int cell = int(cells.Index(subset, point));
        if (PolyMode != Bars) {
            texts.push_back(ValueText(*this, DataX, cell, numbers));
            texts.push_back(ValueText(*this, DataZ, cell, numbers));
        }
        texts.push_back(ValueText(*this, DataY, cell, numbers));
    };
}
