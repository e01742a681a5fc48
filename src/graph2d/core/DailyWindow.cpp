// Date axes that show a part of each day, such as trading hours: what they leave out, and where a date stands
// then.
#include "graph2d/core/ScaleRange.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double DaysOfWeek = 7, DaysOfWeekend = 2;

DateTimeRec TimeOfDay(double dayFraction)
{
    constexpr double anyDay = 35000; // gives the time a date that can be taken apart
    const double serial = dayFraction + anyDay;
    DateTimeRec time = {};
    QCdecipherserialdate(&serial, &time, 1);
    return time;
}

bool IsWeekend(double day, int convention)
{
    constexpr int sunday = 0, saturday = 6;
    DateTimeRec date = {};
    date.weekday = -1; // stays for numbers that are no dates
    QCdecipherserialdate(&day, &date, convention);
    return date.weekday == sunday || date.weekday == saturday;
}

struct OpenTime {
    double Open, Close; // fractions of a day
    int Convention;

    // The next moment that an axis shows, and the last one.
    double From(double date) const
    {
        double day = std::floor(date);
        day += date - day >= Close;
        for (int i = 0; i < DaysOfWeekend && IsWeekend(day, Convention); ++i)
            ++day;
        return std::max(date, day + Open);
    }
    double Until(double date) const
    {
        double day = std::floor(date);
        day -= date - day <= Open;
        for (int i = 0; i < DaysOfWeekend && IsWeekend(day, Convention); ++i)
            --day;
        return std::min(date, day + Close);
    }
};

// 0 when there is none.
int FirstSundayBetween(double firstDay, double lastDay, int convention)
{
    double day = firstDay; // which large numbers do not change
    for (int i = 0; i < DaysOfWeek && day <= lastDay; ++i, ++day) {
        DateTimeRec date = {};
        date.weekday = -1; // stays for numbers that are no dates
        QCdecipherserialdate(&day, &date, convention);
        if (date.weekday == 0)
            return TruncToInt(day);
    }
    return 0;
}

} // namespace

void BaseGrph::FindDailyWindow()
{
    // The start may be a whole date: the first one of the data.
    const auto dayFraction = [](double date) { return date > 1 ? date - std::floor(date) : date; };
    const double open = dayFraction(DateStart), close = dayFraction(DailyWindowEnd);
    // Numbers have no hours, and a window that does not end after its start is the whole day.
    const bool hasHours = DateTimeMode && close > open;
    DailyGap = hasHours ? 1 - (close - open) : 0;
    DateTimeRec start = {}, end = {};
    end.hour = 24;
    if (hasHours) {
        start = TimeOfDay(open);
        end = TimeOfDay(close);
        if (!end.hour && !end.minute) // midnight is the end of its day
            end.hour = 24;
    }
    DailyWindowStartHour = start.hour;
    DailyWindowStartMinute = start.minute;
    DailyWindowEndHour = end.hour;
    DailyWindowEndMinute = end.minute;

    const int convention = DateTimeMode == 2 ? 2 : 1;
    if (DateTimeMode) {
        // Hosts may fix the ends at whole days, or at a weekend.
        const OpenTime shown = {hasHours ? open : 0, hasHours ? close : 1, convention};
        const int mode = XAxis.RangeMode;
        const double first = MinFixed(mode) ? shown.From(XAxis.RangeMin) : XAxis.RangeMin;
        const double last = MaxFixed(mode) ? shown.Until(XAxis.RangeMax) : XAxis.RangeMax;
        if (first < last) {
            XAxis.RangeMin = first;
            XAxis.RangeMax = last;
        }
    }
    FirstSunday = DateTimeMode
                      ? FirstSundayBetween(std::floor(XAxis.RangeMin), std::floor(XAxis.RangeMax), convention)
                      : 0;
    FirstOpenDay = std::trunc(XAxis.RangeMin);
    LastOpenDate = XAxis.RangeMax;
    CompressedXMax = WithoutClosedHours(XAxis.RangeMax);
}

double BaseGrph::WithoutClosedHours(double date) const
{
    const double day = std::trunc(date), days = day - FirstOpenDay;
    const double weekends =
        FirstSunday && day >= FirstSunday ? std::floor((day - FirstSunday) / DaysOfWeek) + 1 : 0;
    const double closed = weekends * DaysOfWeekend;
    return date - (days - closed) * DailyGap - closed;
}

double BaseGrph::WithClosedHours(double place) const
{
    const double firstDay = FirstOpenDay, open = 1 - DailyGap;
    const double opening = (DailyWindowStartHour + DailyWindowStartMinute / 60.0) / 24;
    const double days = open > 0 ? std::floor((place - firstDay - opening) / open) : 0;
    const double daysAfterWeekend = firstDay + days - (FirstSunday - 1);
    const double weekends = FirstSunday && daysAfterWeekend >= 0
                                ? std::floor(daysAfterWeekend / (DaysOfWeek - DaysOfWeekend)) + 1
                                : 0;
    return place + days * DailyGap + weekends * DaysOfWeekend;
}
