// The data of a PGraph for the export as text: angle and radius of each point, or the two parts of an
// impedance.
#include "graph2d/core/ExportedValues.h"
#include "platform/kernel/Resources.h"
#include "types/polar/PGraph.h"

std::vector<std::string> PGraph::ExportedKinds() const
{
    const bool isSmith = IsSmith(PolarMode);
    return {LoadString(isSmith ? 62069 : 62068)};
}

ExportedCells PGraph::ExportedData(int, ExportPrecision precision) const
{
    const auto values = std::make_shared<ExportedValues>(*this, precision);
    return [values](int subset, int point, std::vector<std::string> &texts) {
        texts.push_back(values->X(subset, point));
        texts.push_back(values->Y(subset, point));
    };
}
