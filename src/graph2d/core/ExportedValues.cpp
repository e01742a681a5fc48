/*
 * Turns a cell of the chart into text for the export. X and Y sort out missing values, each by its
 * own null value, before Text converts the rest with the exponent of the subset's scale. The chart
 * is held by reference and must outlive the object; the roles are read once, at construction.
 */
#include "graph2d/core/ExportedValues.h"

#include "chart/axes/ValueText.h"

#include <cmath>

ExportedValues::ExportedValues(const BaseGrph &target, ExportPrecision precision)
    : Chart(target), Numbers(target, precision), Roles(RolesOfSubsets(target))
{
}

std::string ExportedValues::X(int subset, int point) const
{
    const double value = Chart.XAt(Chart.Cell(subset, point));
    if (value == Chart.ScaledNullValue || std::isnan(value))
        return MissingValue;
    return Text(value, Chart.XDataDouble != 0, ScaleOf(Chart, Roles[size_t(subset)], DataX).Exponent);
}

std::string ExportedValues::Y(int subset, int point) const
{
    const double value = Chart.YAt(Chart.Cell(subset, point));
    if (value == Chart.NullValue || std::isnan(value))
        return MissingValue;
    return Text(value, Chart.YDataDouble != 0, ScaleOf(Chart, Roles[size_t(subset)], DataY).Exponent);
}

std::string ExportedValues::Text(double value, bool isDouble, int exponent) const
{
    value = HostsValue(Chart, value, exponent);
    // Values stored as float go back to float first: 0.1f widened to double is 0.10000000149,
    // digits that the data never had.
    return isDouble ? Numbers.Text(value) : Numbers.Text(float(value));
}
