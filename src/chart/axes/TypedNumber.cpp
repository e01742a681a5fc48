/*
 * Turns typed text into a double in stages whose order matters. Simplify brings the locale's
 * separators down to points, commas and Group; TakePower then cuts off a closing letter, before an
 * exponent is looked for. What is left is split into sign, whole part, decimals and exponent, with
 * DecimalPointOf and HasThousands deciding what a point or comma means. The pieces are joined
 * again for ParseDouble, and text that does not fit gives nullopt.
 */
#include "chart/axes/TypedNumber.h"

#include "chart/Rounding.h"
#include "chart/axes/Ranges.h"
#include "chart/text/Parts.h"
#include "platform/kernel/Numbers.h"

namespace {

constexpr char Group = ' '; // stands for all separators of thousands but points and commas
constexpr std::string_view Digits = "0123456789";

void ReplaceAll(std::string &text, std::string_view from, char to)
{
    // An empty separator is skipped, as it would be found at every place. Stepping past the
    // written character ends the loop even where `from` and `to` are the same.
    for (size_t at = 0; !from.empty() && (at = text.find(from, at)) != std::string::npos; ++at)
        text.replace(at, from.size(), 1, to);
}

void Trim(std::string &text)
{
    text.erase(0, text.find_first_not_of(Group));
    text.erase(text.find_last_not_of(Group) + 1);
}

// Signs of all languages become those of a plain number.
std::string Simplify(std::string text, const LocaleSettings &locale)
{
    // Both separators are replaced before InAscii, while the text still spells them as the locale
    // does. A decimal comma stays for DecimalPointOf to judge.
    if (locale.DecimalSeparator != ",")
        ReplaceAll(text, locale.DecimalSeparator, '.');
    if (locale.ThousandsSeparator != "." && locale.ThousandsSeparator != ",")
        ReplaceAll(text, locale.ThousandsSeparator, Group);
    text = InAscii(text);
    ReplaceAll(text, "'", Group);
    return text;
}

// The letter that charts write for a power of ten, taken from the end.
int TakePower(const RBaseEnt &chart, std::string &text)
{
    constexpr int largest = 12;
    for (int power = -largest; power <= largest; power += 3) {
        // A suffix that ends in a digit is passed over, since it could not be told from the number
        // itself.
        const std::string letter = chart.ExponentSuffix(power);
        if (letter.empty() || !text.ends_with(letter) || Digits.find(letter.back()) != Digits.npos)
            continue;
        text.erase(text.size() - letter.size());
        Trim(text);
        return power;
    }
    return 0;
}

// Groups of three digits; in India those before the last one have two.
bool HasThousands(const std::string &whole, const LocaleSettings &locale)
{
    const std::vector<std::string_view> groups = SplitText(whole, Group);
    constexpr size_t thousands = 3, indian = 2;
    // 12,34,567 has a second group of two digits, so its groups before the last are held to two;
    // 1,234,567 is held to three throughout.
    const bool isIndian = locale.ThousandsSeparator == "," && groups.size() > 2 && groups[1].size() == indian;
    const size_t usual = isIndian ? indian : thousands;
    for (size_t i = 1; i < groups.size(); ++i) {
        if (groups[i].size() != (i + 1 < groups.size() ? usual : thousands))
            return false;
    }
    return !groups[0].empty() && groups[0].size() <= usual && groups[0][0] != '0';
}

// 0 when there are no decimals. Of points and commas the last one begins them, but one that repeats does not.
char DecimalPointOf(const std::string &text, const LocaleSettings &locale)
{
    const size_t point = text.rfind('.'), comma = text.rfind(',');
    if (point == text.npos && comma == text.npos)
        return 0;
    if (point != text.npos && comma != text.npos)
        return point > comma ? '.' : ',';
    const char sign = point != text.npos ? '.' : ',';
    const size_t at = std::min(point, comma);
    // First and last place differ in 1,150,300, so these commas separate thousands.
    if (text.find(sign) != at)
        return 0;
    if (locale.DecimalSeparator == std::string_view(&sign, 1))
        return sign;
    // Users also type the other one, where it does not separate their thousands.
    if (locale.ThousandsSeparator != std::string_view(&sign, 1))
        return sign;
    std::string grouped = text;
    grouped[at] = Group;
    // Where points separate thousands, 1.150 becomes 1150, while 1.5 makes no group of three and
    // keeps its decimal.
    return sign == '.' && !HasThousands(grouped, locale) ? '.' : 0;
}

bool IsExponent(std::string_view text)
{
    text.remove_prefix(1);
    if (text.starts_with('+') || text.starts_with('-'))
        text.remove_prefix(1);
    return !text.empty() && text.find_first_not_of(Digits) == text.npos;
}

} // namespace

std::optional<double> TypedNumber(const RBaseEnt &chart, std::string text)
{
    text = Simplify(std::move(text), chart.Locale);
    Trim(text);
    const int power = TakePower(chart, text);
    const bool hasSign = text.starts_with('-') || text.starts_with('+');
    const size_t start = hasSign ? 1 : 0, end = std::min(text.find_first_of("eE"), text.size());
    const std::string exponent = text.substr(end);
    std::string whole = text.substr(start, std::max(end, start) - start), decimals;
    if (const char point = DecimalPointOf(whole, chart.Locale)) {
        const size_t at = whole.rfind(point);
        decimals = whole.substr(at + 1);
        whole.erase(at);
    }
    for (char &sign : whole)
        sign = sign == '.' || sign == ',' ? Group : sign;
    // 1,150.5 is now "1 150" with the decimals 5, and loses its space here. Groups of a wrong
    // length keep theirs, which the digit check below rejects.
    if (whole.find(Group) != whole.npos && HasThousands(whole, chart.Locale))
        std::erase(whole, Group);

    const std::string digits = whole + decimals;
    if (digits.empty() || digits.find_first_not_of(Digits) != digits.npos ||
        !(exponent.empty() || IsExponent(exponent)))
        return std::nullopt;
    const double value =
        TimesPowerOfTen(ParseDouble((text[0] == '-' ? "-" : "") + whole + '.' + decimals + exponent), power);
    // The comparison also fails for NaN, so that gives nullopt too.
    return std::abs(value) < LargestValue ? std::optional(value) : std::nullopt;
}
