/*
 * Turns numbers into text and back, mostly with std::to_chars and std::from_chars, which take no
 * notice of a locale. FormatNumber reads a format and lets Convert choose among the simpler
 * functions, which share Format where a count of digits is given. Both parsers first go through
 * NumberStart and report no error: they read as far as the number goes and ignore the rest.
 * InAscii prepares typed text for them, and no state is kept between calls.
 */
#include "platform/kernel/Numbers.h"

#include "platform/kernel/HostText.h"

#include <QList>
#include <QString>

#include <algorithm>
#include <array>
#include <charconv>
#include <limits>

namespace {

constexpr int MostDigits = 400; // past these, every further digit of any double is 0 or asks for a mistake

std::string Format(double value, std::chars_format form, int digits)
{
    // The longest case fits: -1.7e308 in fixed form with 400 decimals takes 1 + 309 + 1 + 400 =
    // 711 of 716 characters.
    constexpr int signPointAndExponent = 8;
    std::array<char, std::numeric_limits<double>::max_exponent10 + MostDigits + signPointAndExponent> text;
    const auto end = std::to_chars(text.begin(), text.end(), value, form, std::clamp(digits, 0, MostDigits));
    return {text.begin(), end.ptr};
}

bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

// Takes blanks and a plus sign away, which std::from_chars does not know.
std::string_view NumberStart(std::string_view text)
{
    const size_t start = text.find_first_not_of(" \t\r\n\v\f");
    text.remove_prefix(std::min(start, text.size()));
    // In "+-5" the plus stays, so that both parsers find no number and give 0 instead of -5.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-')
        text.remove_prefix(1);
    return text;
}

size_t ReadDigits(std::string_view format, size_t at, int &value)
{
    value = 0;
    // The limit applies at each digit, so a long row of them cannot overflow the int. Without
    // digits the value is 0.
    for (; at < format.size() && IsDigit(format[at]); ++at)
        value = std::min(value * 10 + (format[at] - '0'), MostDigits);
    return at;
}

std::string Convert(double value, char conversion, int digits)
{
    constexpr int customaryDigits = 6;
    const int given = digits < 0 ? customaryDigits : digits;
    switch (conversion) {
    case 'd':
        return FormatInt((long long)(std::clamp(value, -9.2e18, 9.2e18)));
    case 'e':
        return Format(value, std::chars_format::scientific, given);
    case 'g':
        return FormatGeneral(value, given);
    default:
        return FormatFixed(value, given);
    }
}

} // namespace

std::string FormatInt(long long value)
{
    return std::to_string(value);
}

std::string FormatFixed(double value, int decimals)
{
    return Format(value, std::chars_format::fixed, decimals);
}

std::string FormatGeneral(double value, int digits)
{
    return Format(value, std::chars_format::general, digits);
}

std::string FormatWhole(double value)
{
    // Sign, 17 digits, point and "e-308" make 24 of the 25 characters.
    std::array<char, std::numeric_limits<double>::max_digits10 + 8> text;
    return {text.begin(), std::to_chars(text.begin(), text.end(), value).ptr};
}

std::string FormatWhole(float value)
{
    std::array<char, std::numeric_limits<float>::max_digits10 + 8> text;
    return {text.begin(), std::to_chars(text.begin(), text.end(), value).ptr};
}

std::string FormatNumber(std::string_view format, double value)
{
    const size_t start = format.find('%');
    if (start == std::string_view::npos)
        return std::string(format);
    size_t at = start + 1;
    const bool zeros = at < format.size() && format[at] == '0';
    // A missing precision stays -1, for which Convert takes 6; "%.f" gives 0. A leading zero is
    // read with the width and does not change it.
    int width, digits = -1;
    at = ReadDigits(format, at, width);
    if (at < format.size() && format[at] == '.')
        at = ReadDigits(format, at + 1, digits);
    if (at == format.size())
        return std::string(format);

    std::string number = Convert(value, format[at], digits);
    if (number.size() < size_t(width)) {
        // Zeros go behind a minus, blanks before it: -2.5 in "%06.1f" is "-2.5", two short, and
        // becomes "-002.5".
        const size_t sign = zeros && number[0] == '-';
        number.insert(sign, size_t(width) - number.size(), zeros ? '0' : ' ');
    }
    return std::string(format.substr(0, start)) + number + std::string(format.substr(at + 1));
}

// Characters that no rule covers stay as they are, in UTF-8. Grouping marks become apostrophes, at
// which ParseDouble stops: it reads "1'234" as 1.
std::string InAscii(std::string_view typedNumber)
{
    constexpr struct {
        char32_t Sign;
        char Plain;
    } signs[] = {{U'\u2212', '-'}, {U'\u2019', '\''}, {U'\u066B', '.'}, {U'\u066C', '\''}};
    std::string number;
    for (char32_t c : DecodeText(typedNumber).toUcs4()) {
        // This comes first, so that a wide minus or digit is already plain for the checks below.
        if (QChar::decompositionTag(c) == QChar::Wide) // as Japanese keyboards write
            c = QChar::decomposition(c).at(0).unicode();
        const auto *const sign = std::ranges::find(signs, c, [](const auto &row) { return row.Sign; });
        if (sign != std::end(signs))
            number += sign->Plain;
        else if (QChar::category(c) == QChar::Number_DecimalDigit)
            number += char('0' + QChar::digitValue(c));
        else if (QChar::isSpace(c))
            number += ' ';
        else if (QChar::category(c) != QChar::Other_Format) // marks of the direction
            number += QString::fromUcs4(&c, 1).toStdString();
    }
    return number;
}

double ParseDouble(std::string_view text)
{
    text = NumberStart(text);
    const size_t first = text.starts_with('-');
    // The length is compared first, since an empty text or a lone minus has no character at this
    // place.
    if (text.size() <= first || !(IsDigit(text[first]) || text[first] == '.'))
        return 0; // the words for infinity and the like are no numbers of a chart
    // The wider type holds what is too large or too small, so that it becomes infinite or 0 as it should.
    long double value = 0;
    std::from_chars(text.data(), text.data() + text.size(), value);
    return double(value);
}

int ParseInt(std::string_view text)
{
    text = NumberStart(text);
    int value = 0;
    // When the number is out of range, value is still 0, hence the explicit limits. "3.7" gives 3.
    if (std::from_chars(text.data(), text.data() + text.size(), value).ec == std::errc::result_out_of_range)
        return text[0] == '-' ? std::numeric_limits<int>::min() : std::numeric_limits<int>::max();
    return value;
}
