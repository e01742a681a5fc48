// The data of a pie for the export as text: the values of the slices, or their shares.
#include "chart/text/ExportedNumbers.h"
#include "platform/kernel/Resources.h"
#include "types/pie/PieChart.h"
#include "types/pie/Slices.h"

#include <cmath>

namespace {

// The order has to match the names that ExportedKinds returns.
enum Kind { Values, Percentages };

std::vector<double> TotalsOf(const PieChart &chart)
{
    std::vector<double> totals(size_t(chart.SubsetCount));
    for (int subset = 0; subset < chart.SubsetCount; ++subset) {
        for (int point = 0; point < chart.PointCount; ++point)
            totals[size_t(subset)] += SliceValueAt(chart, subset, point);
    }
    return totals;
}

} // namespace

std::vector<std::string> PieChart::ExportedKinds() const
{
    return {LoadString(62080), LoadString(62081)};
}

ExportedCells PieChart::ExportedData(int kind, ExportPrecision precision) const
{
    const ExportedNumbers numbers(*this, precision, "%f");
    if (kind == Values) {
        // The returned function keeps a pointer to the chart, so the chart must outlive it.
        return [this, numbers](int subset, int point, std::vector<std::string> &texts) {
            // Read from the array itself, so that a missing value, stored as NaN, can be told from
            // a number.
            const float value = DataArrays[DataX].GetAt(PieCell(*this, subset, point));
            texts.push_back(std::isnan(value) ? MissingValue : numbers.Text(value));
        };
    }
    // The totals are summed once, when the function is made, not for each cell. Slices of 1, 1 and
    // 2 give 25, 25 and 50 percent. A subset with total 0 gets empty texts instead of a division
    // by zero.
    return [this, numbers, totals = TotalsOf(*this)](int subset, int point, std::vector<std::string> &texts) {
        const double total = totals[size_t(subset)];
        texts.push_back(
            total == 0 ? "" : numbers.Computed(SliceValueAt(*this, subset, point) / total * 100) + '%');
    };
}
