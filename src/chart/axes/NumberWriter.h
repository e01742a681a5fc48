// Writes the numbers of an axis. A power of ten has its exponent raised beside it, in a smaller font.
#pragma once

#include "chart/RBaseEnt.h"
#include "chart/axes/GridNumber.h"

// Directions of axis texts, as fonts take them.
enum TextDirection { LevelText = 0, UpwardText = 900, DownwardText = 2700 };

class NumberWriter {
public:
    NumberWriter() = default;
    NumberWriter(const RBaseEnt &chart, CharSize size, TextDirection textDirection);

    // Along the text.
    int Length(const NumberPieces &number) const;

    // `start` is the upper left corner of the text as one reads it. The context has colour and alignment
    // (TA_LEFT | TA_TOP).
    void Draw(RBaseEnt &chart, DeviceContext &dc, POINT start, const NumberPieces &number) const;

private:
    int GapBeforePower(const NumberPieces &number) const;

    TextDirection direction = LevelText;
    Font numberFont, powerFont;
};
