// Host texts that a separator character divides: titles, wrapped labels, menus and number templates.
#pragma once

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
