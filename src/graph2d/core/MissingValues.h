// The values in the data that mean: no data here.
#pragma once

#include "graph2d/core/ContourScale.h"

#include <limits>

struct MissingValues {
    double X, Y, Z;
};

// It is 0, unless the host chooses another one. But a grid with heights, which contours are drawn or offered
// for, may well lie at 0.
inline MissingValues MissingValuesOf(const BaseGrph &chart)
{
    const bool isGrid =
        chart.ObjectType == QCSGRAPH && !chart.DataArrays[DataZ].IsEmpty() && HasContours(chart);
    const auto meant = [isGrid](double value) {
        return isGrid && value == 0 ? std::numeric_limits<double>::quiet_NaN() : value;
    };
    return {meant(chart.ScaledNullValue), meant(chart.NullValue), meant(chart.MissingZ())};
}
