// The way from characters to letters for texts that need more than one letter after the other: accents,
// joined and combined letters, scripts that run to the left, letters that the face lacks.
#pragma once

#include "platform/gdi/Fonts.h"
#include "platform/gdi/Typefaces.h"

#include <string>
#include <vector>

// Lengths are fractions of the em.
struct ShapedText {
    std::vector<PlacedLetter> Letters;
    double Length = 0;
};

ShapedText ShapeText(FaceFamily &family, std::u32string text);

// The parts of a text that run in one direction, in the order in which they are seen from the left. Each
// reads the same when it stands alone: blanks and brackets at the ends of those to the left have a mark
// beside them.
std::vector<std::u32string> SplitByDirection(const std::u32string &text);
