// Short names of months and days of the week, in the language of the resources. These list them without
// separators, each with the same number of characters; blanks fill up shorter ones.
#pragma once

#include <string>

enum class NameLength { ThreeLetters, OneLetter };

// Month 1-12, weekday 0 (Sunday) to 6; empty outside.
std::string MonthName(int month, NameLength length);
std::string WeekdayName(int weekday, NameLength length);
