// Serial dates: days as a real number, whose fraction is the time of day. Calendar dates are Gregorian, also
// before that calendar began.
#include "qcgrpcs.h"

#include "chart/Rounding.h"

#include <algorithm>
#include <cmath>

namespace {

// Day 0 of a convention, counted in days from 1 January 1970. The third one counts as the first.
long long DayZero(int convention)
{
    constexpr long long December30Of1899 = -25569;
    constexpr long long December31OfYear0 = -719163;
    return convention == 2 ? December31OfYear0 : December30Of1899;
}

constexpr long long DaysIn400Years = 146097;

constexpr long long FloorDivide(long long value, long long by)
{
    return value / by - (value % by < 0);
}

// Days from 1 January 1970 to the first day of a month. Years are counted from March, so that the leap day is
// the last day of a year and the months have a regular pattern.
constexpr long long DaysToMonth(long long year, int month)
{
    const long long fromMarch = month > 2 ? month - 3 : month + 9;
    if (month <= 2)
        --year;
    const long long era = FloorDivide(year, 400);
    const long long yearOfEra = year - era * 400;
    const long long dayOfYear = (153 * fromMarch + 2) / 5;
    return era * DaysIn400Years + yearOfEra * 365 + yearOfEra / 4 - yearOfEra / 100 + dayOfYear - 719468;
}
static_assert(DaysToMonth(1970, 1) == 0 && DaysToMonth(2000, 3) == 11017);

// Sets year, month, day, weekday and day of the year from days since 1 January 1970.
void SetCalendarDate(DateTimeRec &date, long long days)
{
    const long long fromMarch0 = days + 719468;
    const long long era = FloorDivide(fromMarch0, DaysIn400Years);
    const long long dayOfEra = fromMarch0 - era * DaysIn400Years;
    const long long yearOfEra = (dayOfEra - dayOfEra / 1460 + dayOfEra / 36524 - dayOfEra / 146096) / 365;
    const long long dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    const long long monthFromMarch = (5 * dayOfYear + 2) / 153;
    const int month = int(monthFromMarch < 10 ? monthFromMarch + 3 : monthFromMarch - 9);
    const long long year = era * 400 + yearOfEra + (month <= 2);

    date.month = month;
    date.day = int(days - DaysToMonth(year, month)) + 1;
    date.year = int(year - 1900);
    date.weekday = int((days % 7 + 11) % 7); // 1 January 1970 was a Thursday
    date.dayOfYear = int(days - DaysToMonth(year, 1)) + 1;
}

} // namespace

void QCcreateserialdate(double *serial, const DateTimeRec *date, int convention)
{
    if (!serial || !date || date->month < 1 || date->month > 12 || convention < 1 || convention > 3)
        return;
    double days = double(DaysToMonth(date->year + 1900LL, date->month) - 1 - DayZero(convention)) + date->day;
    days += date->hour / 24.0;
    days += date->minute / 1440.0;
    days += date->second / 86400.0;
    *serial = days;
}

void QCdecipherserialdate(const double *serial, DateTimeRec *date, int convention)
{
    // Brings back whole seconds that the fraction of a day cannot hold exactly.
    constexpr double RoundingAllowance = 1.57407e-6;
    constexpr double LastDay = 700'000'000; // its year still fits the record
    if (!serial || !date || *serial == 0 || !std::isfinite(*serial))
        return;
    double day;
    const double time = std::modf(*serial + RoundingAllowance, &day) * 24;
    if (day > 0)
        SetCalendarDate(*date, DayZero(convention) + (long long)std::min(day, LastDay));
    date->hour = TruncToInt(time);
    date->minute = TruncToInt(60 * (time - date->hour));
    date->second = TruncToInt(60 * (60 * (time - date->hour) - date->minute));
}
