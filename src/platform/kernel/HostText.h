// Texts of host programs and files are bytes: UTF-8, or an older code page that goes with a character set.
#pragma once

#include <QString>

#include <string>
#include <string_view>

// Valid UTF-8 is taken as such, else the code page of the character set. Every text gives something.
QString DecodeText(std::string_view text, int charSet = 0);

// For formats that know nothing but code pages: the character set that was asked for when it has all the
// characters, else one that does. What no set has becomes a question mark.
struct EncodedText {
    std::string Bytes;
    int CharSet = 0;
};
EncodedText EncodeText(const QString &text, int charSet);
