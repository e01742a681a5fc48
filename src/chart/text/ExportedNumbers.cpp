#include "chart/text/ExportedNumbers.h"

#include "platform/kernel/Numbers.h"

template <class Number> std::string ExportedNumbers::TextOf(Number value) const
{
    std::string text = FormatNumber(format, value + 0.0); // no negative zero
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
    std::string text = FormatNumber(format, value + 0.0);
    chart.LocalizeDecimalPoint(text);
    return text;
}
