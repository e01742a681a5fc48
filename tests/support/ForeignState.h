// The state of a chart as a stranger may store it: with texts longer than any property takes, and counts that
// the data do not have.
#pragma once

#include <climits>
#include <cstdint>
#include <cstring>
#include <iterator>
#include <string_view>
#include <vector>

namespace foreign {

using Bytes = std::vector<unsigned char>;

inline void Append(Bytes &bytes, const void *value, size_t size)
{
    const auto *const first = static_cast<const unsigned char *>(value);
    bytes.insert(bytes.end(), first, first + size);
}

// A text as the state has it, with its length before it. It repeats a few letters.
inline Bytes StoredText(std::uint32_t length, std::string_view letters)
{
    Bytes text;
    if (length < 0xFF) {
        text = {std::uint8_t(length)};
    } else if (length < 0xFFFE) {
        text = {0xFF};
        Append(text, &length, 2);
    } else {
        text = {0xFF, 0xFF, 0xFF};
        Append(text, &length, 4);
    }
    for (size_t i = 0; i < length; ++i)
        text.push_back(std::uint8_t(letters[i % letters.size()]));
    return text;
}

// The places of what looks like a stored text.
inline std::vector<size_t> FindTexts(const Bytes &state)
{
    constexpr size_t shortest = 3, longest = 80;
    std::vector<size_t> places;
    for (size_t i = 0; i < state.size(); ++i) {
        const size_t length = state[i];
        if (length < shortest || length > longest || i + length >= state.size())
            continue;
        size_t letters = 0;
        while (letters < length && state[i + 1 + letters] >= ' ')
            ++letters;
        if (letters == length)
            places.push_back(i);
    }
    return places;
}

// `below` chooses a number from 0 up to its argument.
template <typename Below> void LengthenText(Bytes &state, const Below &below)
{
    constexpr std::uint32_t lengths[] = {47, 48, 49, 64, 65, 127, 128, 255, 256, 1023, 1024, 5000, 70000};
    // Wide ones, accents without letters, words, parts, lines, letters from right to left, and a picture.
    constexpr std::string_view letters[] = {
        "W", "\xCC\x81", "a ", "|", "\n", "\xD7\x90\x31", "\xF0\x9F\x98\x80"};
    const std::vector<size_t> places = FindTexts(state);
    if (places.empty())
        return;
    const size_t place = places[size_t(below(int(places.size())))];
    const auto at = state.begin() + std::ptrdiff_t(place);
    const Bytes text =
        StoredText(lengths[below(int(std::size(lengths)))], letters[below(int(std::size(letters)))]);
    const auto next = state.erase(at, at + 1 + state[place]);
    state.insert(next, text.begin(), text.end());
}

// Subsets and points stand side by side.
template <typename Below>
void ChangeCounts(Bytes &state, std::int32_t subsets, std::int32_t points, const Below &below)
{
    constexpr std::int32_t counts[] = {INT_MIN, -1,   0,     1,       2,         7,          100,
                                       8000,    8001, 20000, 100'000, 2'000'000, 16'000'000, INT_MAX};
    const std::int32_t known[] = {subsets, points};
    for (size_t i = 0; i + sizeof known <= state.size(); ++i) {
        if (std::memcmp(&state[i], known, sizeof known) != 0)
            continue;
        const std::int32_t other[] = {counts[below(int(std::size(counts)))],
                                      counts[below(int(std::size(counts)))]};
        std::memcpy(&state[i], other, sizeof other);
        i += sizeof known;
    }
}

} // namespace foreign
