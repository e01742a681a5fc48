// How one scale comes from the ends of its data to its range: fixed ends, logarithm, power of ten and margin.
#pragma once

#include "chart/axes/Ranges.h"
#include "graph2d/BaseGrph.h"

// StackedSide and StackedPercentSide
enum StackSide { NoStack = 0, StackAtLeft = 1, StackAtRight = 2 };

// What the scale of a stack shows: its sums, or percentages with some room above.
inline Range RangeOfStack(const Graph2DRecord &chart)
{
    constexpr Range percentages = {0, 102};
    return chart.StackedPercentSide ? percentages : Range{chart.StackedRangeMin, chart.StackedRangeMax};
}

// Bars stand on both sides of their X values: the free ends of an SGraph's X axes lie so much farther out
// while it shows some. Also notes by which X axis they stand.
void LeaveRoomForBars(BaseGrph &chart);

struct WorkingScale {
    AxisScale &Scale;
    Range Ends; // of the data, then of the range
    bool Used = true;
    bool HasData = true;
};

// Makes a usable range of the data and the fixed ends of the scale. Without data the fallback counts.
void ChooseEnds(WorkingScale &working, const Range &fallback);
Range ManualRange(const AxisScale &scale);

// By the host's choice, or when positive data span many decades.
bool IsLogarithmic(const WorkingScale &working);

// Makes the ends the range of the scale, as logarithms when asked for.
void StoreRange(const WorkingScale &working, bool log);

// An end of the scale's range in the unit of its data.
double DataValue(const AxisScale &scale, double end);

bool HasWidth(const AxisScale &scale);
