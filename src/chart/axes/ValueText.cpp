#include "chart/axes/ValueText.h"

#include "chart/RBaseEnt.h"
#include "chart/axes/GridNumber.h"
#include "platform/kernel/Numbers.h"

namespace {

bool ReadsAsZero(const std::string &digits)
{
    return digits.find_first_of("123456789") == std::string::npos;
}

} // namespace

std::string ValueText(const RBaseEnt &chart, double value, const ValueScale &scale)
{
    // Data may have lost their power of ten already.
    const bool dataScaled = chart.ScaleDataInPlace != 0;
    if (scale.Log && dataScaled)
        value = TimesPowerOfTen(value, scale.Exponent);
    const GridNumberStyle style = {.Format = chart.NumberFormat,
                                   .Template = scale.Template,
                                   .Layout = scale.Layout,
                                   .Exponent = scale.Log ? 0 : scale.Exponent,
                                   .DataScaled = dataScaled,
                                   .Negated = scale.Negated,
                                   .Grouped = scale.Layout.Grouping > 0};
    GridNumber number = {.Value = style.Shown(value)};
    std::string &digits = number.Digits = FormatNumber(chart.NumberFormat, number.Value);

    // What does not fit is written shorter, never cut.
    constexpr size_t longest = 24;
    const bool isLost = number.Value != 0 && ReadsAsZero(digits);
    const double largest = scale.Log ? number.Value : style.Shown(scale.Largest);
    if (digits.size() > longest ||
        (isLost && largest != 0 && ReadsAsZero(FormatNumber(chart.NumberFormat, largest))))
        digits = FormatGeneral(number.Value); // else all values of the axis would read 0
    else if (isLost && digits.starts_with('-'))
        digits.erase(0, 1);
    return NumberText(chart, style, number);
}
