#include "graph2d/core/ScaledData.h"

#include "graph2d/core/DataRanges.h"
#include "graph2d/core/MissingValues.h"
#include "graph2d/core/SubsetRoles.h"

namespace {

template <typename List> void Multiply(List &data, int cell, double missing, double factor)
{
    if (ReadCell(data[cell], missing) != missing)
        data.SetAt(cell, data[cell] * factor);
}

} // namespace

void MultiplyData(BaseGrph &chart, int axis, ScaledData target, double factor)
{
    const bool xData = target == ScaledData::BottomX || target == ScaledData::TopX;
    const std::vector<SubsetRole> roles = RolesOfSubsets(chart);
    const double missingZ = MissingValuesOf(chart).Z;
    for (int subset = 0; subset < int(roles.size()); ++subset) {
        const SubsetRole &role = roles[size_t(subset)];
        const bool chosen = xData ? role.TopX == (target == ScaledData::TopX)
                                  : role.Axis == axis && role.Right == (target == ScaledData::RightY);
        for (int point = 0; chosen && point < chart.PointCount; ++point) {
            const int cell = chart.Cell(subset, point);
            if (xData && chart.XDataDouble)
                Multiply(chart.XDataD, cell, chart.ScaledNullValue, factor);
            else if (xData)
                Multiply(chart.DataArrays[DataX], cell, chart.ScaledNullValue, factor);
            else if (chart.YDataDouble)
                Multiply(chart.YDataD, cell, chart.NullValue, factor);
            else
                Multiply(chart.DataArrays[DataY], cell, chart.NullValue, factor);
            // Bars end at a Z value of the same scale.
            if (!xData && HasFloatingBars(chart))
                Multiply(chart.DataArrays[DataZ], cell, missingZ, factor);
        }
    }
}

void MultiplyStack(BaseGrph &chart, double factor)
{
    for (double &total : chart.StackedTotals)
        total *= factor;
    for (int point = 0; chart.StackFromZData && point < chart.PointCount; ++point)
        Multiply(chart.DataArrays[DataZ], point, chart.MissingZ(), factor);
}
