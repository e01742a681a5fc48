// Texts of host programs and files are bytes: UTF-8, or an older code page that goes with a character set.
#pragma once

#include <QString>

#include <string_view>

enum CharacterSet { AnsiCharSet = 0, ShiftJisCharSet = 128, Gb2312CharSet = 134 };

// Valid UTF-8 is taken as such, else the code page of the character set. Every text gives something.
QString DecodeText(std::string_view text, int charSet = AnsiCharSet);
