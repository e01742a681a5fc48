// From the ends of some values to the range of an axis: fixed ends, margin, and the power of ten that its
// numbers lose.
#pragma once

#include "chart/Shapes.h"

#include <algorithm>
#include <cmath>
#include <optional>

// Larger values are no data: margins and steps made from them would leave the range of a double.
constexpr double LargestValue = 1e301;

constexpr Range NoValues = {1e308, -1e308};
inline void Include(Range &range, double value)
{
    if (std::abs(value) < LargestValue) { // false for NaN, too
        range.Min = std::min(range.Min, value);
        range.Max = std::max(range.Max, value);
    }
}
constexpr bool IsEmpty(const Range &range)
{
    return range.Min > range.Max;
}

// RangeMode of an axis
constexpr int BothFixed = 3;
constexpr bool MinFixed(int mode)
{
    return mode == 1 || mode == BothFixed;
}
constexpr bool MaxFixed(int mode)
{
    return mode == 2 || mode == BothFixed;
}

// Brings two fixed ends in order, and moves them apart when they leave no room between them.
void OpenFixedEnds(int mode, double &min, double &max);

// Makes a usable range of the data and the host's fixed ends. Without data the fallback counts.
void ChooseEnds(Range &ends, int mode, const Range &manual, const Range &fallback);

// Moves the automatic ends of a range outward. None crosses zero, and a minimum of zero may stay.
void AddMargin(double &min, double &max, int mode, double margin, bool zeroStays = true);

// The power of ten, in steps of three, that makes the numbers of a range short; nothing when they are so.
std::optional<int> ExponentOf(const Range &range, bool forSmallValues);

// Whether values on an axis with these ends need the power. An axis may end outside its data, by a margin.
bool NeedsExponent(const Range &ends, int exponent);
