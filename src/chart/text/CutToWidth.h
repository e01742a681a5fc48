// Texts that are wider than their place.
#pragma once

#include "chart/text/Parts.h"
#include "platform/gdi/Objects.h"

// As much of the text as the width has room for, with dots behind it when something is missing.
inline std::string CutToWidth(const Font &font, std::string_view text, int width)
{
    if (font.TextWidth(text) <= width)
        return std::string(text);
    const std::string dots = "...";
    while (!text.empty() && font.TextWidth(std::string(text) + dots) > width)
        text = CutText(text, text.size() - 1);
    return std::string(text) + dots;
}
