// When the readings of a chart were due. A logger reads every so many seconds, so long after the round times.
// Its readings come a little early or late, and dates in single precision are minutes off: the time that a
// reading means tells more than its date.
#pragma once

#include "types/graph/Graph.h"

#include <optional>

struct LoggerClock {
    int Interval = 0; // seconds; 0 where the dates follow no clock
    int Delay = 0;
    double MostOff = 0;

    // The date for which a reading stands.
    double MeantBy(double serial) const;
    // When a logger without delay would have read, as the given second of the day. Nothing for readings at
    // other times.
    std::optional<int> RoundSecond(int second) const;
};

// Seconds from a date to the next. Readings within one share their date.
double UsualInterval(const Graph &chart);

// That of the first readings, which come at this interval.
LoggerClock FindLoggerClock(const Graph &chart, double interval);
