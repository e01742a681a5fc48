// How the people of a region write numbers and dates.
#pragma once

#include <QLocale>

#include <optional>
#include <string>
#include <string_view>

// By the names that the user's own settings file has for them, such as "sDecimal". None for other names, and
// for a locale without a language.
std::optional<std::string> RegionalSetting(std::string_view name, const QLocale &locale);
