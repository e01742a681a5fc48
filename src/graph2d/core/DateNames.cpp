#include "graph2d/core/DateNames.h"

#include "platform/kernel/Resources.h"

namespace {

constexpr int MonthNames = 62057;
constexpr int WeekdayNames = 62058;

constexpr int JapaneseCharset = 128;
constexpr int ChineseCharset = 134;

// All names stand in one text without separators; each has the same number of characters.
std::string CutName(const std::string &names, int index, int characters, NameLength length)
{
    const auto skip = [&names](size_t position, int count) {
        for (; count > 0 && position < names.size(); --count) {
            do
                ++position;
            while (position < names.size() && (names[position] & 0xC0) == 0x80);
        }
        return position;
    };
    const size_t start = skip(0, index * characters);
    return names.substr(start, skip(start, length == NameLength::OneLetter ? 1 : characters) - start);
}

} // namespace

std::string MonthName(int month, NameLength length, int charset)
{
    if (month < 1 || month > 12)
        return {};
    const int characters = charset == JapaneseCharset || charset == ChineseCharset ? 2 : 3;
    return CutName(LoadString(MonthNames), month - 1, characters, length);
}

std::string WeekdayName(int weekday, NameLength length, int charset)
{
    if (weekday < 0 || weekday > 6)
        return {};
    return CutName(LoadString(WeekdayNames), weekday, 3, length);
}
