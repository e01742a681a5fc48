#include "chart/text/ExportedNumbers.h"

#include "platform/kernel/Numbers.h"

// What is not 0 is not written as 0, however few decimals the chart has: it may be some nanoamperes.
std::string ExportedNumbers::Formatted(double value) const
{
    const std::string text = FormatNumber(format, value + 0.0); // no negative zero
    return value != 0 && ParseDouble(text) == 0 ? FormatGeneral(value) : text;
}

template <class Number> std::string ExportedNumbers::TextOf(Number value) const
{
    std::string text = Formatted(value);
    if (isWhole && Number(ParseDouble(text)) != value)
        text = FormatWhole(value);
    chart.LocalizeDecimalPoint(text);
    return text;
}

std::string ExportedNumbers::Text(double value) const
{
    return TextOf(value);
}

std::string ExportedNumbers::Text(float value) const
{
    return TextOf(value);
}

std::string ExportedNumbers::Computed(double value) const
{
    std::string text = Formatted(value);
    chart.LocalizeDecimalPoint(text);
    return text;
}
