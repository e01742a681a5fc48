// Steps through the calendar: the beginnings of years, months, days or hours, one after the other.
#pragma once

#include "graph2d/core/Methods.h"
#include "qcgrpcs.h"

#include <optional>

// What an axis shows of each day. Steps of hours begin anew every morning and leave room at the end of the
// day.
struct OpenHours {
    int StartHour, StartMinute, EndHour;
};

class CalendarWalk {
public:
    // Begins with the step in which `from` lies; years are counted in round numbers from there on.
    CalendarWalk(double from, DateTimeGranularity calendarStep, int dateConvention,
                 std::optional<OpenHours> hours = std::nullopt);

    double Serial() const { return serial; }
    const DateTimeRec &Date() const { return date; }

    // False when the dates end.
    bool Advance();

private:
    void Align();
    void AdvanceHours(int hours);
    bool SkipClosedHours();
    bool Renew();

    const DateTimeGranularity step;
    const int convention;
    const std::optional<OpenHours> open;
    DateTimeRec date = {};
    double serial = 0;
};
