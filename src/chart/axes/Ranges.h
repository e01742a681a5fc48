// From the ends of some values to the range of an axis: fixed ends, margin, and the power of ten that its
// numbers lose.
#pragma once

#include "chart/Shapes.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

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

// The largest power of ten that is still a number with room to spare.
constexpr int LargestExponent = 306;

// The power of ten, in steps of three, that makes the numbers of a range short; nothing when they are so.
std::optional<int> ExponentOf(const Range &range, bool forSmallValues);

// A power that the host forces replaces the one in effect before anything is decided.
template <typename Axis> void TakeForcedExponent(Axis &axis)
{
    if (axis.ExponentSetting == 0)
        return;
    axis.Exponent = axis.ExponentSetting;
    axis.TakenExponent = 0;
    axis.ExponentGiven = false;
}

// The host writes the power in effect, which stays whatever becomes of the data.
template <typename Axis> void KeepGivenExponent(Axis &axis)
{
    axis.ExponentGiven = true;
    axis.TakenExponent = 0;
}

// The data have lost a power of ten in place, and have it again when the host replaces them.
template <typename Axis> void TakeExponentFromData(Axis &axis, int exponent)
{
    axis.Exponent += exponent;
    axis.TakenExponent += exponent;
}
template <typename Axis> void GiveExponentBack(Axis &axis)
{
    axis.Exponent -= std::exchange(axis.TakenExponent, 0);
}

// The numbers of an axis lose that power of ten, or the host's when they need none.
template <typename Axis> void DecideExponent(Axis &axis, std::optional<int> exponent)
{
    axis.ExponentGiven &= !exponent;
    if (!axis.ExponentGiven) {
        axis.Exponent = exponent.value_or(axis.ExponentSetting);
        axis.TakenExponent = 0;
    }
    axis.DecidedExponent = exponent.value_or(0);
}

// After loading: the power that the stored values call for was decided, and ends with them. Any other is the
// host's and stays, as all are where nothing `decides`.
template <typename Axis> void TakeLoadedExponent(Axis &axis, bool decides, const Range &values)
{
    const auto callsForIt = [&](double share) { // an axis may end outside its data, by a margin
        const Range ends = {values.Min * share, values.Max * share};
        return (ends.Min != 0 || ends.Max != 0) && ExponentOf(ends, true) == axis.Exponent;
    };
    const bool wasDecided = decides && axis.Exponent != 0 && (callsForIt(1) || callsForIt(0.5));
    axis.ExponentGiven = !wasDecided;
    axis.DecidedExponent = wasDecided ? axis.Exponent : 0;
}

// The same where data lose it in place: it comes with them, and settings alone leave the one of the data
// here.
template <typename Axis> void TakeLoadedExponentOfData(Axis &axis, bool withData)
{
    (withData ? axis.TakenExponent : axis.Exponent) = withData ? axis.Exponent : axis.TakenExponent;
}

// Ends a power that was decided for the numbers alone: the host has switched that off, or the data lose
// theirs from now on. One that the host gave stays.
template <typename Axis> void EndDecidedExponent(Axis &axis)
{
    const int decided = std::exchange(axis.DecidedExponent, 0);
    if (decided != 0 && axis.Exponent == decided && !axis.ExponentGiven)
        axis.Exponent = axis.ExponentSetting;
}
