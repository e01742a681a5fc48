// Cuts and counts texts by whole characters. They are UTF-8, as all texts inside the library.
#pragma once

#include <algorithm>
#include <string_view>

// Such texts are the same in every encoding.
inline bool IsAscii(std::string_view text)
{
    return std::none_of(text.begin(), text.end(), [](char c) { return c & 0x80; });
}

size_t CountCharacters(std::string_view text);

// The beginning of a text with at most so many characters, or bytes. Accents stay with their letter.
std::string_view CutText(std::string_view text, size_t mostCharacters);
std::string_view CutToBytes(std::string_view text, size_t mostBytes);
// The first letter with its accents.
std::string_view FirstLetter(std::string_view text);

// The longest beginning for which `fits` is true, as it must be for all shorter ones. Asks only a few times.
template <typename Fits> std::string_view LongestFitting(std::string_view text, const Fits &fits)
{
    constexpr size_t firstGuess = 32; // long texts are cut near their beginning
    size_t fitting = 0, tooLong = firstGuess;
    while (tooLong < text.size() && fits(CutToBytes(text, tooLong))) {
        fitting = tooLong;
        tooLong *= 2;
    }
    if (tooLong >= text.size()) {
        if (fits(text))
            return text;
        tooLong = text.size();
    }
    while (tooLong - fitting > 1) {
        const size_t middle = fitting + (tooLong - fitting) / 2;
        (fits(CutToBytes(text, middle)) ? fitting : tooLong) = middle;
    }
    return CutToBytes(text, fitting);
}
