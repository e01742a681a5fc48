// Parts of host texts: titles, wrapped labels, menus and number templates that a separator character divides,
// and texts cut for a field of fixed size.
#pragma once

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

// At most so many bytes of a text. A UTF-8 character at the end stays whole or is left out.
inline std::string_view CutText(std::string_view text, size_t mostBytes)
{
    if (text.size() <= mostBytes)
        return text;
    constexpr size_t mostContinuations = 3;
    auto continues = [&](size_t at) { return (text[at] & 0xC0) == 0x80; };
    size_t end = mostBytes;
    while (end > 0 && mostBytes - end < mostContinuations && continues(end))
        --end;
    // Bytes of a code page are characters of their own.
    const bool leadByte = (text[end] & 0xC0) == 0xC0;
    return text.substr(0, leadByte ? end : mostBytes);
}

// As much of a text as fits, with dots in place of the rest.
template <typename Fits> std::string ShortenText(const std::string &text, const Fits &fits)
{
    if (fits(text))
        return text;
    const auto beginning = [&](size_t bytes) { return std::string(CutText(text, bytes)) + "..."; };
    size_t fitting = 0, tooLong = text.size();
    while (fitting + 1 < tooLong) {
        const size_t middle = (fitting + tooLong) / 2;
        (fits(beginning(middle)) ? fitting : tooLong) = middle;
    }
    return beginning(fitting);
}
