/*
 * Cuts single month and weekday names out of resource strings that hold them all in columns of
 * equal width.
 */
#include "graph2d/core/DateNames.h"

#include "platform/kernel/Characters.h"
#include "platform/kernel/Resources.h"

#include <algorithm>

namespace {

constexpr int MonthNames = 62057, Months = 12;
constexpr int WeekdayNames = 62058, Weekdays = 7;

std::string TakeName(int list, int names, int index, NameLength length)
{
    if (index < 0 || index >= names)
        return {};
    const std::string all = LoadString(list);
    // The width follows from the text: 36 characters for 12 months make 3 each, so index 4 skips
    // 12. Counting characters instead of bytes keeps accented letters whole.
    const size_t characters = CountCharacters(all) / size_t(names);
    std::string_view name = all;
    name.remove_prefix(CutText(name, size_t(index) * characters).size());
    name = CutText(name, characters);
    // For a blank or empty column, start becomes the size and the result is empty.
    const size_t start = std::min(name.find_first_not_of(' '), name.size());
    name = name.substr(start, name.find_last_not_of(' ') + 1 - start);
    return std::string(length == NameLength::OneLetter ? FirstLetter(name) : name);
}

} // namespace

std::string MonthName(int month, NameLength length)
{
    return TakeName(MonthNames, Months, month - 1, length);
}

std::string WeekdayName(int weekday, NameLength length)
{
    return TakeName(WeekdayNames, Weekdays, weekday, length);
}
