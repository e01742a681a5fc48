#include "graph2d/core/ContourScale.h"

#include "chart/axes/TickSteps.h"

#include <algorithm>
#include <cmath>

// The number format of the scale fits multiples of its step; levels between them need more decimals.
std::string FormatOfLevels(const BaseGrph &chart, const ContourLevels &levels)
{
    if (chart.ContourMaxDecimals)
        return chart.ContourDrawn.LabelFormat;
    constexpr int moreDecimals = 2;
    constexpr double exact = 1e-6;
    int decimals = std::max(chart.ContourDrawn.LabelDecimals - 1, 0);
    for (int i = 0; i < moreDecimals; ++i, ++decimals) {
        const double scaled = TimesPowerOfTen(levels.First, decimals);
        if (std::abs(scaled - std::round(scaled)) < exact)
            break;
    }
    return DecimalFormat(decimals);
}
