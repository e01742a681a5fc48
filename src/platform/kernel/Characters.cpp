/*
 * Finds places where UTF-8 text can be divided between letters. Cuts by characters and by bytes
 * both choose a byte position, and one helper moves it back to where a letter begins; the first
 * letter is found forwards instead. Results are views into the caller's text and last only as long
 * as it does.
 */
#include "platform/kernel/Characters.h"

#include <QChar>
#include <QList>
#include <QStringDecoder>

#include <algorithm>

namespace {

bool Continues(char byte)
{
    return (byte & 0xC0) == 0x80;
}

// Moves a place that would divide a character to its beginning.
size_t BeforeCharacter(std::string_view text, size_t at)
{
    // A character has at most three such bytes, so a damaged text is not walked back to its
    // beginning.
    constexpr size_t mostContinuations = 3;
    for (size_t i = 0; i < mostContinuations && at > 0 && at < text.size() && Continues(text[at]); ++i)
        --at;
    return at;
}

size_t AfterCharacter(std::string_view text, size_t at)
{
    do
        ++at;
    while (at < text.size() && Continues(text[at]));
    return std::min(at, text.size());
}

// An accent, a vowel sign or another part of the letter before it.
bool IsMarkAt(std::string_view text, size_t at)
{
    if (at >= text.size() || (text[at] & 0x80) == 0)
        return false;
    const auto end = AfterCharacter(text, at);
    return QChar::isMark(QString::fromUtf8(text.data() + at, qsizetype(end - at)).toUcs4().value(0));
}

// Letters have a few marks. Whoever writes thousands cannot have meant a letter.
constexpr int MostMarks = 8;

// Steps back while the cut would part a mark from its letter: "ae" and a combining accent, cut at
// byte 2, leaves "a". After too many marks, or at the beginning, it settles for a whole character.
std::string_view CutAt(std::string_view text, size_t end)
{
    const size_t whole = end = BeforeCharacter(text, end);
    for (int marks = 0; IsMarkAt(text, end); ++marks) {
        if (marks == MostMarks || end == 0)
            return text.substr(0, whole);
        end = BeforeCharacter(text, end - 1);
    }
    return text.substr(0, end);
}

} // namespace

size_t CountCharacters(std::string_view text)
{
    return size_t(std::ranges::count_if(text, [](char byte) { return !Continues(byte); }));
}

std::string_view CutText(std::string_view text, size_t mostCharacters)
{
    if (text.size() <= mostCharacters)
        return text;
    size_t end = 0;
    for (size_t characters = 0; end < text.size(); ++end) {
        // The first byte of the character after the last permitted one is where to cut.
        if (!Continues(text[end]) && characters++ == mostCharacters)
            return CutAt(text, end);
    }
    return text;
}

std::string_view CutToBytes(std::string_view text, size_t mostBytes)
{
    return text.size() <= mostBytes ? text : CutAt(text, mostBytes);
}

std::string_view FirstLetter(std::string_view text)
{
    size_t end = AfterCharacter(text, 0);
    for (int marks = 0; marks < MostMarks && IsMarkAt(text, end); ++marks)
        end = AfterCharacter(text, end);
    return text.substr(0, end);
}
