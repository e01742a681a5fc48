// Where the ticks of a linear or logarithmic scale lie and which of them have numbers.
#pragma once

#include "chart/Shapes.h"

#include <optional>
#include <vector>

struct AxisTick {
    double Value;  // axis units
    double Offset; // from the start of the axis, logical units
    bool Major;
};

struct DecadeTick {
    double Value = 0;
    double Log = 0;
    double Multiplier = 0; // Value = Multiplier x 10^Decade
    int Decade = 0;
    int Decimals = 0; // of the multiplier
    bool Minor = false;
    bool Marked = false; // gets a mark; minor ones only while the axis has few decades
    bool Numbered = false;
};

// Ticks of a linear axis over a length in logical units; steps in hundredths of an axis unit. Nothing when
// they would be too many or too close to draw.
std::optional<std::vector<AxisTick>> LinearTicks(const DrawnScale &scale, double tickStep, double labelStep,
                                                 double length, bool fromMinimum);

// Ticks of a logarithmic axis; both ranges in log10 units, a numbered range of 0 to 0 is none. Narrow ranges
// get finer multipliers. Axes of markLimit decades and more have marks at powers of ten only.
std::vector<DecadeTick> DecadeTicks(const Range &drawn, const Range &numbered, int markLimit);
