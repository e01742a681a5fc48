// The data of an SGraph for the export as text: X and Y of each point.
#include "graph2d/core/ExportedValues.h"
#include "graph2d/core/ShownScales.h"
#include "platform/kernel/Resources.h"
#include "types/sgraph/SGraph.h"

std::vector<std::string> SGraph::ExportedKinds() const
{
    return {LoadString(62051)};
}

ExportedCells SGraph::ExportedData(int, ExportPrecision precision) const
{
    const auto values = std::make_shared<ExportedValues>(*this, precision);
    return [this, values](int subset, int point, std::vector<std::string> &texts) {
        const double x = XAt(Cell(subset, point));
        // The top axis shows numbers.
        const bool isDate = HasDates(*this) && x != ScaledNullValue && !values->Roles[size_t(subset)].TopX;
        texts.push_back(isDate ? FormatDateTimeText(x) : values->X(subset, point));
        texts.push_back(values->Y(subset, point));
    };
}
