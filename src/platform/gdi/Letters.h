// The pixels of letters. They are drawn once for each size and direction, and copied from then on.
#pragma once

#include "qcplatform.h"

#include <cstdint>
#include <vector>

struct Typeface;

constexpr int RightAngle = 900; // directions are tenths of a degree, counter-clockwise

struct LetterLook {
    const Typeface *Face;
    uint32_t Glyph;
    double Size;    // of the em, pixels
    double Stretch; // of the letter's natural width
    int Direction;
    // Where the letter stands in its first pixel: quarters to the right and down. One that is turned by right
    // angles is moved before.
    POINT Shift;

    bool operator==(const LetterLook &other) const
    {
        return Face == other.Face && Glyph == other.Glyph && Size == other.Size && Stretch == other.Stretch &&
               Direction == other.Direction && Shift.x == other.Shift.x && Shift.y == other.Shift.y;
    }
};

// How much of each pixel a letter covers, 0 to 255. The box lies around the letter's place on the base line.
struct LetterShape {
    RECT Box = {};
    std::vector<uint8_t> Cover = {};
};

// Valid until the next call. Of large letters only the visible part is there.
const LetterShape &FindLetter(const LetterLook &look, const RECT &visible);

// A rectangle of pixels after a quarter turn about the corner of a pixel.
constexpr RECT QuarterTurned(const RECT &rect)
{
    return {rect.top, -rect.right, rect.bottom, -rect.left};
}
