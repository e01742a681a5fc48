// The colour of texts, and the shadows that lift them off their background.
#include "chart/RBaseEnt.h"

#include <algorithm>

void RBaseEnt::SetTextColor(DeviceContext &dc, COLORREF color)
{
    CurrentTextColor = color;
    dc.SetTextColor(color);
}

bool RBaseEnt::DrawTextShadow(DeviceContext &dc, int x, int y, const std::string &text)
{
    return DrawLabelShadow(dc, CurrentTextColor, x, y, text);
}

void RBaseEnt::DrawShadowedText(DeviceContext &dc, int x, int y, const std::string &text, bool bold)
{
    if (WantsTextShadow(bold))
        DrawTextShadow(dc, x, y, text);
    dc.TextOut(x, y, text);
}

bool RBaseEnt::DrawLabelShadow(DeviceContext &dc, COLORREF color, int x, int y, const std::string &text)
{
    constexpr int brightestDark = 140; // largest channel of a dark text
    constexpr COLORREF white = Rgb(255, 255, 255), grey = Rgb(140, 140, 140), black = 0;
    const int distance = std::max(TextSize.Width / 15, 1);
    auto copy = [&](COLORREF shade, int offset) {
        dc.SetTextColor(shade);
        dc.TextOut(x + offset, y + offset, text);
    };
    const bool isDark = std::max({Red(color), Green(color), Blue(color)}) <= brightestDark;
    // Small dark texts would only get blurred, also those that are so because the image has no room.
    constexpr int firstSmall = 2; // font size
    const bool isSmall = (TextStep != 0 && TextStep != 1) ||
                         (TextHeightLimit && TextHeightLimit <= TextSizeAt(firstSmall).Height);
    const bool hasShadow = !isDark || (DarkTextShadows && !isSmall);
    if (hasShadow && isDark) {
        copy(white, distance);
        copy(grey, -distance);
    } else if (hasShadow) {
        copy(black, distance);
        copy(black, 2 * distance);
    }
    dc.SetTextColor(color);
    return hasShadow;
}
