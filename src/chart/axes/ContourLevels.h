// The levels of a contour chart. Lines follow them, and band k lies between level k and the next one.
// Surfaces, flat maps and legends take them from here, so that their bands agree.
#pragma once

#include "chart/Shapes.h"

#include <string>
#include <vector>

class RBaseEnt;

struct ContourLevels {
    double First = 0;
    double Step = 0;
    int Count = 0; // levels up to the high end of the range
    int Bands = 0; // a level at the high end begins none
    double High = 0;

    double At(int level) const { return First + level * Step; }
    // Upper end of a band: the next level, or the end of the range where that is meant.
    double TopOf(int band) const;
};

// Levels are multiples of the step, the first one below or at the low end of the range. `fromLow`: they are
// counted from that end itself. A step that leads nowhere gives none.
ContourLevels MakeContourLevels(Range range, double step, bool fromLow);

// Text of each band: its two values, written in `format`.
std::vector<std::string> TextsOfBands(const RBaseEnt &chart, const ContourLevels &levels,
                                      const std::string &format);

// Bands have the colours of the subsets, or their shades in monochrome, over and over.
COLORREF BandColor(const RBaseEnt &chart, int band);

// The lower and the upper value of such a text.
struct BandValues {
    std::string Low, High;
};
BandValues SplitBandText(const std::string &band);
