/*
 * Writes a data value in the number style of its axis. StyleOf gathers that style, DecimalsFor
 * settles the decimals, and ValueText formats the shown value and falls back to a general format
 * where the fixed one is too long or loses the value. NumberText then makes the final text from
 * the digits and the style.
 */
#include "chart/axes/ValueText.h"

#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"
#include "chart/axes/GridNumber.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

bool ReadsAsZero(const std::string &digits)
{
    return digits.find_first_of("123456789") == std::string::npos;
}

GridNumberStyle StyleOf(const RBaseEnt &chart, const ValueScale &scale)
{
    return {.Format = chart.NumberFormat,
            .Template = scale.Template,
            .Layout = scale.Layout,
            .Exponent = scale.Log ? 0 : scale.Exponent,
            .DataScaled = chart.ScaleDataInPlace != 0, // data may have lost their power of ten already
            .Negated = scale.Negated,
            .Grouped = scale.Layout.Grouping > 0};
}

// The chosen decimals leave nothing of the values of an axis.
bool AllReadAsZero(const RBaseEnt &chart, const GridNumberStyle &style, const ValueScale &scale)
{
    const double largest = std::max(std::abs(scale.Ends.Min), std::abs(scale.Ends.Max));
    // Ends that are not known are 0 and 0, which counts as not lost.
    return largest != 0 && ReadsAsZero(FormatNumber(chart.NumberFormat, style.Shown(largest)));
}

// The limits of classes must read differently.
int DecimalsFor(const RBaseEnt &chart, const GridNumberStyle &style, const ValueScale &scale)
{
    const int chosen = chart.WorkingStyle.NumericPrecision;
    if (chosen <= 0 || scale.Log || scale.Classes == 0)
        return chosen;
    const double part = std::abs(style.Shown(scale.Ends.Max - scale.Ends.Min)) / scale.Classes;
    if (part == 0)
        return chosen;
    // Five classes from 0 to 0.2 are 0.04 wide: the logarithm is about -1.4, its floor -2, so two
    // decimals are needed even if one was chosen.
    const int needed = -TruncToInt(std::floor(std::log10(part)));
    return needed > chosen && !AllReadAsZero(chart, style, scale) ? needed : chosen;
}

} // namespace

std::string ValueText(const RBaseEnt &chart, double value, const ValueScale &scale)
{
    const GridNumberStyle style = StyleOf(chart, scale);
    if (scale.Log && style.DataScaled)
        value = TimesPowerOfTen(value, scale.Exponent);
    GridNumber number = {.Value = style.Shown(value)};
    std::string &digits = number.Digits = FormatFixed(number.Value, DecimalsFor(chart, style, scale));

    // What does not fit is written shorter, never cut.
    constexpr size_t longest = 24;
    const bool isLost = number.Value != 0 && ReadsAsZero(digits);
    // On a linear axis with larger values a lost one stays 0.00, and only its minus is dropped:
    // -0.004 with two decimals reads 0.00, not -0.00.
    if (digits.size() > longest || (isLost && (scale.Log || AllReadAsZero(chart, style, scale))))
        digits = FormatGeneral(number.Value);
    else if (isLost && digits.starts_with('-'))
        digits.erase(0, 1);
    return NumberText(chart, style, number);
}

double HostsValue(const RBaseEnt &chart, double value, int exponent)
{
    // With an exponent of 3, data scaled in place hold 1.5 for the host's 1500.
    return chart.ScaleDataInPlace ? TimesPowerOfTen(value, exponent) : value;
}
