// Texts as letters in their places. Measuring works in fractions of the font's size without any hinting, so
// that a text is as wide on one surface as on another; only the shapes of the letters follow the pixels.
#pragma once

#include "platform/gdi/Objects.h"

#include <cstdint>
#include <span>
#include <string_view>

struct Typeface;

struct PlacedLetter {
    const Typeface *Face;
    uint32_t Glyph;
    double X, Y; // on the base line
};

// A text before it is turned, in pixels from its reference point, y downwards.
struct TextLine {
    struct Box {
        double Left, Top, Right, Bottom;
    };
    Box Cell;
    Box Underline;
    std::span<const PlacedLetter> Letters; // none when nobody could read them
    double Base;                           // y of the base line
    double Size;                           // of the em
    double Stretch;                        // of the letters' natural width
};

// The scales turn logical units into pixels. Valid until the next call.
TextLine LayText(const Font &font, std::string_view text, unsigned align, double scaleX, double scaleY);
