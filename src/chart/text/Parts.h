// Parts of readable texts: titles, wrapped labels, menus and number templates that a separator character
// divides.
#pragma once

#include "platform/kernel/Characters.h"

#include <string>
#include <string_view>
#include <vector>

// The parts between the separators; a text without one is its only part.
inline std::vector<std::string_view> SplitText(std::string_view text, char separator)
{
    std::vector<std::string_view> parts;
    size_t start = 0;
    for (size_t end; (end = text.find(separator, start)) != std::string_view::npos; start = end + 1)
        parts.push_back(text.substr(start, end - start));
    parts.push_back(text.substr(start));
    return parts;
}

// As much of a text as fits, with dots in place of the rest.
template <typename Fits> std::string ShortenText(const std::string &text, const Fits &fits)
{
    if (fits(text))
        return text;
    const auto beginning = [](std::string_view part) { return std::string(part) + "..."; };
    return beginning(LongestFitting(text, [&](std::string_view part) { return fits(beginning(part)); }));
}
