// How one scale comes from the ends of its data to its range: fixed ends, logarithm, power of ten and margin.
#pragma once

#include "graph2d/BaseGrph.h"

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

// AxisScale.RangeMode
constexpr int BothFixed = 3;
constexpr bool MinFixed(int mode)
{
    return mode == 1 || mode == BothFixed;
}
constexpr bool MaxFixed(int mode)
{
    return mode == 2 || mode == BothFixed;
}

// The largest power of ten that is still a number with room to spare.
constexpr int LargestExponent = 306;

// StackedSide and StackedPercentSide
enum StackSide { NoStack = 0, StackAtLeft = 1, StackAtRight = 2 };

// What the scale of a stack shows: its sums, or percentages with some room above.
inline Range RangeOfStack(const Graph2DRecord &chart)
{
    constexpr Range percentages = {0, 102};
    return chart.StackedPercentSide ? percentages : Range{chart.StackedRangeMin, chart.StackedRangeMax};
}

// Half the room of the bars at one X value of an SGraph, in the unit of its scale.
inline double HalfBarGroup(const Graph2DRecord &chart)
{
    const bool isSet = std::abs(chart.BarWidth) > 0; // false for NaN, too
    return (isSet ? chart.BarWidth : chart.HalfXSpacing) / 2;
}

// Bars stand on both sides of their X values: the free ends of an SGraph's X axes lie so much farther out
// while it shows some.
void LeaveRoomForBars(BaseGrph &chart);

struct WorkingScale {
    AxisScale &Scale;
    Range Ends; // of the data, then of the range
    bool Used = true;
    bool HasData = true;
};

// Moves apart two fixed ends that leave no room between them. They are stored in order, so that the next run
// leaves them alone.
void OpenFixedEnds(int mode, double &min, double &max);

// Makes a usable range of the data and the host's fixed ends. Without data the fallback counts.
void ChooseEnds(Range &ends, int mode, const Range &manual, const Range &fallback);
void ChooseEnds(WorkingScale &working, const Range &fallback);
Range ManualRange(const AxisScale &scale);

// By the host's choice, or when positive data span many decades.
bool IsLogarithmic(const WorkingScale &working);

// The power of ten, in steps of three, that makes the numbers of a range short; nothing when they are so.
std::optional<int> ExponentOf(const Range &range, bool forSmallValues);

// Ends a power that was decided for the numbers alone: the host has switched that off, or the data lose
// theirs from now on. One that the host gave stays.
template <typename Axis> void EndDecidedExponent(Axis &axis)
{
    const int decided = std::exchange(axis.DecidedExponent, 0);
    if (decided != 0 && axis.Exponent == decided)
        axis.Exponent = axis.ExponentSetting;
}

// Makes the ends the range of the scale, as logarithms when asked for.
void StoreRange(const WorkingScale &working, bool log);

// Moves the automatic ends of a range outward. None crosses zero, and a minimum of zero may stay.
void AddMargin(double &min, double &max, int mode, double margin, bool zeroStays = true);

// An end of the scale's range in the unit of its data.
double DataValue(const AxisScale &scale, double end);

bool HasWidth(const AxisScale &scale);
