/*
 * Brings the decimal separator to a plain point and checks the characters before parsing.
 */
#include "dialogs/TypedNumber.h"

#include "platform/kernel/Numbers.h"

std::optional<double> TypedNumber(const RBaseEnt &chart, std::string text)
{
    const std::string &point = chart.Locale.DecimalSeparator;
    // With a comma as separator "3,5" becomes "3.5"; only the last is replaced, so "1,000,5" is no
    // number.
    if (const size_t at = text.rfind(point); !point.empty() && at != std::string::npos)
        text.replace(at, point.size(), 1, '.');
    const bool isNumber = text.find_first_of("0123456789") != std::string::npos &&
                          text.find_first_not_of("0123456789.+-eE ") == std::string::npos;
    return isNumber ? std::optional(ParseDouble(text)) : std::nullopt;
}
