// The data of a Graph for the export as text: a value for each point.
#include "graph2d/core/ExportedValues.h"
#include "platform/kernel/Numbers.h"
#include "platform/kernel/Resources.h"
#include "types/graph/StackShare.h"

#include <cmath>

namespace {

enum Kind { Values, NumberedValues };

// Stacks of 100 percent give their shares, as the chart shows them.
std::string ValueOf(const Graph &chart, const ExportedValues &values, int subset, int point)
{
    const double value = chart.YAt(chart.Cell(subset, point));
    if (value != chart.NullValue && !std::isnan(value)) {
        if (const auto share = ShareOfStack(chart, values.Roles[size_t(subset)], subset, point, value))
            return values.Numbers.Computed(*share) + '%';
    }
    return values.Y(subset, point);
}

} // namespace

std::vector<std::string> Graph::ExportedKinds() const
{
    return {LoadString(62051), LoadString(62052)};
}

ExportedCells Graph::ExportedData(int kind, ExportPrecision precision) const
{
    const auto values = std::make_shared<ExportedValues>(*this, precision);
    return [this, kind, values](int subset, int point, std::vector<std::string> &texts) {
        if (kind == NumberedValues)
            texts.push_back(FormatInt(point + 1));
        texts.push_back(ValueOf(*this, *values, subset, point));
    };
}

std::string Graph::ExportedPointText(int point) const
{
    return DateTimeMode ? FormatDateTimeText(DateOfPoint(point)) : RBaseEnt::ExportedPointText(point);
}
