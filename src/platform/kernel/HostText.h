// Texts of host programs and files are bytes: UTF-8, or an older code page that goes with a character set.
// They are kept as they came, since hosts may name the character set later. Inside the library texts are
// UTF-8: a host's text becomes so before it is measured, cut, joined or drawn.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class QString;

struct TextEncoding {
    int CharSet = 0;
    bool IsPage = false; // the host's longer texts are in the code page, so those too short to tell are, too

    constexpr TextEncoding(int charSet = 0, bool isPage = false) : CharSet(charSet), IsPage(isPage) {}
};

// Valid UTF-8 is taken as such, else the code page of the character set. Every text gives something.
QString DecodeText(std::string_view text, TextEncoding encoding = {});
std::string ToUtf8(std::string text, TextEncoding encoding);

// UTF-8 as the host writes its texts: in its code page, when they are and when that has all the characters.
std::string ToHostText(std::string text, TextEncoding encoding);

// For formats that know nothing but code pages: one piece in the character set that was asked for, or in
// another one that has all letters. Else the words that need it are pieces of their own.
struct EncodedText {
    std::string Text;  // UTF-8
    std::string Bytes; // a letter may have the form that stands for it in a page; empty when no page has all
    int CharSet = 0;
};
std::vector<EncodedText> EncodeText(const QString &text, int charSet);

// What a text says about its neighbours.
enum class TextForm { Either, Utf8, Page };
TextForm FormOf(std::string_view text);

// The beginning of a host's text with at most so many characters, or bytes; see Characters.h.
std::string_view CutHostText(std::string_view text, size_t mostCharacters, TextEncoding encoding);
std::string_view CutHostTextToBytes(std::string_view text, size_t mostBytes, TextEncoding encoding);
