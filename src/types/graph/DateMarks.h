// The points of a Graph at which a year, a month, a day or an hour begins.
#pragma once

#include "types/graph/Graph.h"

constexpr double SecondsPerDay = 86400;

// Points without one have smaller numbers.
constexpr bool IsDate(double serial)
{
    return serial >= 1;
}

// A date of the data.
struct PointDate {
    double Serial = 0;
    DateTimeRec Date = {};

    PointDate() = default;
    PointDate(double serial, int convention);
    int MinuteOfDay() const { return Date.hour * 60 + Date.minute; }
    int SecondOfDay() const { return MinuteOfDay() * 60 + Date.second; }
    double TimeOfDay() const { return MinuteOfDay() + Date.second / 60.0; } // minutes
    // A number that changes from one year, quarter, month, week or day to the next.
    int Number(DateTimeGranularity unit) const;
};

// What a point shows on the axis.
struct DateMark {
    int Place = 0; // of its point among those shown, from 1
    PointDate Point = {};
    PointDate Clock = {}; // the same as the label shows it: an hour later in summer
    DateTimeGranularity Unit = DateTimeGranularity::Day; // of the label
    std::optional<DateTimeGranularity> Upper = {}; // of a second label, in the row at the top of the graph
    bool FullLine = true;                          // a line across the graph, not only a tick
    bool HasText = true;
    bool NewMonth = false; // among days: the upper label names it
};

struct DateMarks {
    DateTimeGranularity Step = DateTimeGranularity::Day;
    std::vector<DateMark> Marks;
    PointDate First, Last; // dates in view, by the clock
};

// Marks as fine as the room for their labels allows; nothing without dates in view.
std::optional<DateMarks> FindDateMarks(const Graph &chart);

// A date that has its text below the axis.
struct ShownDate {
    int Place; // of its point, from 1
    int Left;  // edge of the text
};
std::vector<ShownDate> DatesBelow(Graph &chart);
