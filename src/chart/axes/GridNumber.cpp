/*
 * Writes the numbers of a scale's grid. ReadNumberTemplate measures the template, and NumberText
 * joins digits, separators, prefix, power letter and suffix in a fixed order. GridNumberText lets
 * the host replace the result. DecadeNumberText either goes through it with digits written in full
 * or returns mantissa and power as separate pieces. Hot spots refer to the values by index.
 */
#include "chart/axes/GridNumber.h"

#include "chart/RBaseEnt.h"
#include "platform/kernel/Characters.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int MostHotSpotNumbers = 200;

// Decimals as a fraction in halves to 64ths: 2.75 in steps of 0.25 reads 2 3/4. Other steps keep the
// decimals, and so do ticks between them.
std::string WithFraction(const std::string &text, double step)
{
    // Looks for a plain point, so this has to run before the decimal point is localized.
    const size_t point = text.find('.');
    if (point == std::string::npos)
        return text;
    constexpr int largestDenominator = 64;
    int denominator = 2;
    // Halves to 64ths are exact in binary, so the step can be compared with ==. A step of 0.1 runs
    // to 64 and is turned away below.
    while (denominator < largestDenominator && 1.0 / denominator != step)
        denominator *= 2;
    constexpr double exact = 1e-6;
    // For 2.75 in steps of 0.25 this is 0.75 / 0.25 = 3. The caller sees to it that the step is
    // above 0.
    const double steps = ParseDouble("0" + text.substr(point)) / step;
    int numerator = TruncToInt(std::round(steps));
    if (1.0 / denominator != step || std::abs(steps - numerator) > exact)
        return text;
    // Must come before the halving, which would never end with a numerator of 0.
    if (numerator == 0)
        return text.substr(0, point);
    // Reduces the fraction: 2/4 becomes 1/2.
    while (numerator % 2 == 0) {
        numerator /= 2;
        denominator /= 2;
    }
    return text.substr(0, point) + ' ' + FormatInt(numerator) + '/' + FormatInt(denominator);
}

// Index just behind the leading digits, 5 for -1234.5. A text of digits only gives its length.
size_t WholeDigitsEnd(const std::string &text)
{
    const size_t sign = text.starts_with('-') ? 1 : 0;
    return std::min(text.find_first_not_of("0123456789", sign), text.size());
}

void GroupThousands(std::string &text, const std::string &separator)
{
    // The end is measured once and stays valid, because separators go in from right to left:
    // 1234567 gets one at 4, then one at 1. A group of exactly three digits gets none in front.
    const size_t end = WholeDigitsEnd(text), start = text.starts_with('-') ? 1 : 0;
    for (size_t digits = 3; end - start > digits; digits += 3)
        text.insert(end - digits, separator);
}

std::string Prefix(const GridNumberStyle &style)
{
    return style.Template.substr(0, size_t(std::max(style.Layout.PrefixLength, 0)));
}

std::string Suffix(const GridNumberStyle &style)
{
    // Limited to the template's size, or the subtraction below would wrap around.
    const size_t length = std::min(size_t(std::max(style.Layout.SuffixLength, 0)), style.Template.size());
    return style.Template.substr(style.Template.size() - length);
}

// A letter tells the power of ten that is taken out of it.
bool HasPower(const GridNumberStyle &style, const GridNumber &number)
{
    // Zero is the same at any power and stays without a letter.
    return number.ExponentSuffix && style.Exponent != 0 && number.Value != 0;
}

// The multiplier's digits with the decimal point moved by a power of ten: .02, 5, 1200.
std::string WrittenOut(long long digits, int power)
{
    std::string text = FormatInt(digits);
    if (power >= 0)
        return text + std::string(size_t(power), '0');
    // Zeros in front fill up to the number of decimals: 2 with power -2 becomes 02, then .02. 15
    // with power -1 becomes 1.5.
    const size_t decimals = size_t(-power);
    if (text.size() < decimals)
        text.insert(0, decimals - text.size(), '0');
    return text.insert(text.size() - decimals, 1, '.');
}

} // namespace

double GridNumberStyle::Shown(double value) const
{
    // Scaled data have lost the power already; otherwise it is taken out here, and 9,000,000 with
    // exponent 6 shows as 9.
    if (!DataScaled)
        value = TimesPowerOfTen(value, -Exponent);
    return (Negated ? -value : value) + 0.0; // never a negative zero
}

NumberLayout ReadNumberTemplate(const std::string &numberTemplate, char separator)
{
    // With | as separator, "$|0.00| kg" gives prefix 1, suffix 3 and two decimals. Lengths are
    // bytes, for cutting; Characters counts characters. Without a separator everything stays 0.
    NumberLayout layout;
    const size_t first = numberTemplate.find(separator), last = numberTemplate.rfind(separator);
    if (first == std::string::npos)
        return layout;
    layout.PrefixLength = int(first);
    layout.SuffixLength = int(numberTemplate.size() - last - 1);
    layout.Characters = int(CountCharacters(std::string_view(numberTemplate).substr(0, first)) +
                            CountCharacters(std::string_view(numberTemplate).substr(last + 1)));
    // Zeros ask for decimals; those before a decimal point only stand for the whole number.
    const std::string pattern = numberTemplate.substr(first + 1, last - first);
    // With a point, only zeros behind it count. Without one, all from the first zero to the last
    // do.
    const size_t point = pattern.find('.'), zero = pattern.find('0', point == std::string::npos ? 0 : point);
    if (zero != std::string::npos)
        layout.MinDecimals = int(pattern.rfind('0') - zero + 1);
    return layout;
}

std::string NumberText(const RBaseEnt &chart, const GridNumberStyle &style, const GridNumber &number)
{
    // Digits that the caller has prepared take precedence over the value.
    std::string text = number.Digits.empty() ? FormatNumber(style.Format, number.Value) : number.Digits;
    if (number.FractionStep > 0)
        text = WithFraction(text, number.FractionStep);
    // The decimal point first: a thousands separator may be a point, too.
    chart.LocalizeDecimalPoint(text);
    // Grouping counts from the start of the text, so the prefix may only be added afterwards.
    if (style.Grouped)
        GroupThousands(text, chart.Locale.ThousandsSeparator);
    text.insert(0, Prefix(style));
    if (HasPower(style, number))
        text += chart.ExponentSuffix(style.Exponent);
    text += Suffix(style);
    return text;
}

GridNumberLabel GridNumberText(RBaseEnt &chart, const GridNumberStyle &style, const GridNumber &number)
{
    std::string text = NumberText(chart, style, number);
    // The host and the caller get the full value: 9 with exponent 6 is passed on as 9,000,000,
    // though the text keeps the short number.
    const double value =
        HasPower(style, number) ? TimesPowerOfTen(number.Value, style.Exponent) : number.Value;
    if (style.OfferedToHost)
        text = chart.ExchangeGridNumber(style.Kind, style.Index, value, text);
    return {text, value};
}

NumberPieces DecadeNumberText(RBaseEnt &chart, const GridNumberStyle &style, const DecadeTick &tick)
{
    // The end of a decade is written as the beginning of the next one.
    const bool wholeDecade = tick.Decimals == 0 && (tick.Multiplier == 1 || tick.Multiplier == 10);
    // Multiplier 10 in decade 2 is 10^3. Data already divided by 10^3 add 3 more.
    const int power = tick.Decade + (wholeDecade && tick.Multiplier == 10 ? 1 : 0) +
                      (style.DataScaled ? style.Exponent : 0);
    if (style.WrittenOut) {
        // The multiplier becomes a whole number and the power drops to match: 2.5 with one decimal
        // in decade 3 is 25 with power 2, written 2500.
        const long long digits =
            wholeDecade ? 1 : std::llround(TimesPowerOfTen(tick.Multiplier, tick.Decimals));
        const GridNumber number = {.Value = tick.Value,
                                   .Digits = WrittenOut(digits, power - tick.Decimals),
                                   .ExponentSuffix = false};
        // The whole text, prefix and suffix included, goes into the mantissa; the other pieces
        // stay empty.
        return {.Mantissa = GridNumberText(chart, style, number).Text};
    }
    std::string mantissa = wholeDecade ? "10" : FormatFixed(tick.Multiplier, tick.Decimals) + "*10";
    chart.LocalizeDecimalPoint(mantissa);
    const std::string prefix = Prefix(style), suffix = Suffix(style);
    // Here the host is offered the mantissa alone, while power, prefix and suffix remain the
    // chart's.
    if (style.OfferedToHost)
        mantissa = chart.ExchangeGridNumber(style.Kind, style.Index, tick.Value, mantissa);
    return {prefix, mantissa, FormatInt(power), suffix};
}

void AddGridNumberHotSpot(ChartRecord &chart, HotSpot spot, double value, HotSpotList list)
{
    // Numbers beyond the limit are still written but get no hot spot.
    if (chart.GridNumberValueCount >= MostHotSpotNumbers)
        return;
    // The index of the value stored next, so it is taken before the count goes up.
    spot.id2 = chart.GridNumberValueCount;
    chart.GridNumberValues[size_t(chart.GridNumberValueCount++)] = value;
    chart.HotSpotLists[list].Add(spot);
}
