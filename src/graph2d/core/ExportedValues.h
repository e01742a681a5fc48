// The values of 2-D charts as the export writes them: in the unit of the host, whatever the axes made of
// them.
#pragma once

#include "chart/text/ExportedNumbers.h"
#include "graph2d/core/SubsetRoles.h"

class ExportedValues {
public:
    ExportedValues(const BaseGrph &target, ExportPrecision precision);

    std::string X(int subset, int point) const;
    std::string Y(int subset, int point) const;

    const BaseGrph &Chart;
    const ExportedNumbers Numbers;
    const std::vector<SubsetRole> Roles; // by subset

private:
    std::string Text(double value, bool isDouble, int exponent) const;
};
