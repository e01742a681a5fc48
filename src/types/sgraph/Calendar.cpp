#include "types/sgraph/Calendar.h"

#include <algorithm>
#include <iterator>

namespace {

using Step = DateTimeGranularity;

// How far a step leads; a quarter of a month has days of its own.
struct StepLength {
    Step Which;
    int Years = 0, Months = 0, Days = 0, Hours = 0, Minutes = 0, Seconds = 0;
};
constexpr StepLength lengths[] = {
    {Step::Years20, 20},
    {Step::Years10, 10},
    {Step::Years5, 5},
    {Step::Years2, 2},
    {Step::Year, 1},
    {Step::Quarter, 0, 3},
    {Step::Month, 0, 1},
    {Step::QuarterMonth, 0, 0, 7},
    {Step::Day, 0, 0, 1},
    {Step::HalfDay, 0, 0, 1}, // noon has no label of its own
    {Step::Hours6, 0, 0, 0, 6},
    {Step::Hours3, 0, 0, 0, 3},
    {Step::Hour, 0, 0, 0, 1},
    {Step::Minutes30, 0, 0, 0, 0, 30},
    {Step::Minutes15, 0, 0, 0, 0, 15},
    {Step::Minutes5, 0, 0, 0, 0, 5},
    {Step::Minute, 0, 0, 0, 0, 1},
    {Step::Seconds30, 0, 0, 0, 0, 0, 30},
    {Step::Seconds15, 0, 0, 0, 0, 0, 15},
    {Step::Seconds5, 0, 0, 0, 0, 0, 5},
    {Step::Second, 0, 0, 0, 0, 0, 1},
};
static_assert([] {
    for (size_t code = 0; code < std::size(lengths); ++code) {
        if (lengths[code].Which != Step(code))
            return false;
    }
    return std::size(lengths) == size_t(Step::Second) + 1;
}());

constexpr int LastQuarterOfMonth = 22; // begins on this day; the others on 1, 8 and 15

} // namespace

CalendarWalk::CalendarWalk(double from, Step calendarStep, int dateConvention, std::optional<OpenHours> hours)
    : step(calendarStep), convention(dateConvention), open(hours)
{
    QCdecipherserialdate(&from, &date, convention);
    Align();
    Renew();
}

void CalendarWalk::Align()
{
    date.second = 0;
    if (step >= Step::Seconds30)
        return;
    date.minute = 0;
    if (step >= Step::Minutes30)
        return;
    date.hour = open ? open->StartHour : 0;
    date.minute = open ? open->StartMinute : 0;
    if (step >= Step::Day)
        return;
    if (step == Step::QuarterMonth) {
        date.day = std::min(date.day - (date.day - 1) % 7, LastQuarterOfMonth);
        return;
    }
    date.day = 1;
    if (step == Step::Quarter)
        date.month -= (date.month - 1) % 3;
    else if (step <= Step::Year)
        date.month = 1;
    if (step <= Step::Years5) {
        const int years = lengths[size_t(step)].Years;
        date.year += ((-date.year) % years + years) % years;
    }
}

bool CalendarWalk::Advance()
{
    const StepLength &length = lengths[size_t(step)];
    if (step == Step::QuarterMonth && date.day >= LastQuarterOfMonth) {
        date.day = 1;
        ++date.month;
    } else if (open && length.Hours) {
        AdvanceHours(length.Hours);
    } else {
        date.year += length.Years;
        date.month += length.Months;
        date.day += length.Days;
        date.hour += length.Hours;
        date.minute += length.Minutes;
        date.second += length.Seconds;
    }
    if (date.month > 12) {
        date.month -= 12;
        ++date.year;
    }
    return Renew() && (!open || step <= Step::Hour || SkipClosedHours());
}

// Minutes and seconds count from the full hour in which the next day begins.
bool CalendarWalk::SkipClosedHours()
{
    if (date.hour >= open->StartHour && date.hour <= open->EndHour)
        return true;
    date.day += date.hour > open->EndHour;
    date.hour = open->StartHour;
    date.minute = date.second = 0;
    return Renew();
}

// When a day begins between two full hours, the next steps lead to those.
void CalendarWalk::AdvanceHours(int hours)
{
    const bool opens = date.hour == open->StartHour && date.minute == open->StartMinute;
    const bool offHour = opens && date.minute != 0;
    const int next = date.hour + (offHour && hours == 1 ? 2 : hours);
    const int last = opens && hours != 6 ? open->EndHour : open->EndHour - hours;
    if (next > last) {
        ++date.day;
        date.hour = open->StartHour;
        date.minute = open->StartMinute;
        return;
    }
    date.hour = next;
    if (offHour)
        date.minute = 0;
}

// Days beyond the end of their month, and hours beyond that of their day, count on into the next one.
bool CalendarWalk::Renew()
{
    const double before = serial;
    QCcreateserialdate(&serial, &date, convention);
    if (serial >= 1) // the first date that can be taken apart
        QCdecipherserialdate(&serial, &date, convention);
    return serial > before;
}
