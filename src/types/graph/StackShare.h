// What a stack of 100 percent shows of its values.
#pragma once

#include "graph2d/core/SubsetRoles.h"
#include "types/graph/Graph.h"

#include <optional>

// The share that the value of a subset has in the stack of its point, in percent; none when it is shown as it
// is.
inline std::optional<double> ShareOfStack(const Graph &chart, const SubsetRole &role, int subset, int point,
                                          double value)
{
    const bool isStacked =
        chart.StackedPercentSide && role.Axis == chart.StackedAxis && !role.Special &&
        (chart.SubsetMethods.IsEmpty() || IsPercent(ReadSubsetMethod(chart.SubsetMethods[subset]).Method));
    if (!isStacked)
        return std::nullopt;
    const double total = size_t(point) < chart.StackedTotals.size() ? chart.StackedTotals[size_t(point)] : 0;
    return total == 0 ? 0 : value / total * 100;
}
