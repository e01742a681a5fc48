// Numbers as text and back, always with '.' as the decimal point: the process locale belongs to the host.
#pragma once

#include <string>
#include <string_view>

std::string FormatInt(long long value);
std::string FormatFixed(double value, int decimals);     // 3.142
std::string FormatGeneral(double value, int digits = 6); // shortest of fixed and exponent form, as %g
// As few digits as tell the number from all others; in exponent form when that is shorter.
std::string FormatWhole(double value);
std::string FormatWhole(float value);
// A format of the library's own making: % [0] [width] [.precision] (f|g|e|d) with text around it.
std::string FormatNumber(std::string_view format, double value);

// A number that a user typed with the digits, signs and blanks of his script, in those of ASCII.
std::string InAscii(std::string_view typedNumber);

// The number at the beginning of a text, after blanks and a sign; 0 when there is none.
double ParseDouble(std::string_view text);
int ParseInt(std::string_view text);
