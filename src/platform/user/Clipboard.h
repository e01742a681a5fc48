// What charts copy for other programs.
#pragma once

#include <string>
#include <vector>

// Names under which other programs ask for a format. Any other name is a format of one's own.
inline constexpr char PngFormat[] = "image/png";
inline constexpr char BmpFormat[] = "image/bmp";
inline constexpr char MetafileFormat[] = "image/x-wmf";

struct ClipboardFormat {
    std::string Name;
    std::vector<unsigned char> Bytes;
};

// Replaces the contents by the same thing in one or several formats. False leaves the clipboard as it is: a
// format is empty, or there is no clipboard for this program or thread.
bool SetClipboard(const std::vector<ClipboardFormat> &formats);
bool SetClipboardText(const std::string &text, int charSet);
