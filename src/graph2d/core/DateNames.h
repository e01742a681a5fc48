// Short names of months and days of the week, in the language of the resources.
#pragma once

#include <string>

enum class NameLength { ThreeLetters, OneLetter };

// Month 1-12, weekday 0 (Sunday) to 6; empty outside. The character set of the chart tells how long a name
// is.
std::string MonthName(int month, NameLength length, int charset);
std::string WeekdayName(int weekday, NameLength length, int charset);
