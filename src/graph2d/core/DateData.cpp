// Dates for the points of a Graph whose host gives only a start and an interval.
#include "graph2d/BaseGrph.h"

#include <cmath>

namespace {

constexpr double MinutesPerDay = 1440;

// Walks from date to date.
class DateSequence {
public:
    DateSequence(const DateRule &rule, double start)
        : Rule(rule), Day(std::trunc(start)), Time(rule.Interval < 0 ? 0 : start - Day),
          // A sequence that fills whole days goes on at midnight, whenever it began.
          RunsThroughNight(rule.Interval > 0 && Time > 1e-6 &&
                           double(rule.Interval) * rule.PointsPerDay == MinutesPerDay)
    {
    }

    double Next()
    {
        switch (Rule.Interval) {
        case MonthlyDates:
            Date = Day + Time;
            NextMonth();
            return Date;
        case WeeklyDates:
            Date = 7.0 * Step++ + Day + Time;
            return Date;
        case DailyDates:
            Date = Day + Time;
            NextDay();
            return Date;
        default:
            return Rule.Interval > 0 ? NextTime() : Date;
        }
    }

    double TimeOfDay() const { return Time; }

private:
    double At(int step) const { return Day + Time + double(step) * Rule.Interval / 60 / 24; }

    double NextTime()
    {
        constexpr double rounding = 5e-7; // midnight may come out a little early
        Date = At(Step++);
        if (Step == Rule.PointsPerDay) {
            Step = 0;
            NextDay();
        } else if (RunsThroughNight && std::trunc(At(Step) + rounding) != Day) {
            Step = 0;
            Time = 0;
            RunsThroughNight = false;
            NextDay();
        }
        return Date;
    }

    void NextDay()
    {
        enum { Friday = 5, Saturday = 6 };
        DateTimeRec date = {};
        QCdecipherserialdate(&Day, &date, Rule.Mode);
        const bool skip = Rule.SkipWeekends != 0;
        Day += skip && date.weekday == Friday ? 3 : skip && date.weekday == Saturday ? 2 : 1;
    }

    // The same day of the next month, or the last one of a shorter month.
    void NextMonth()
    {
        constexpr int shortest = 28;
        DateTimeRec date = {}, found = {};
        QCdecipherserialdate(&Date, &date, Rule.Mode);
        if (DayOfMonth == 0)
            DayOfMonth = date.day;
        date.year += date.month / 12;
        date.month = date.month % 12 + 1;
        date.day = DayOfMonth;
        double next = Day;
        do { // days that a month does not have lie in the one behind it
            QCcreateserialdate(&next, &date, Rule.Mode);
            QCdecipherserialdate(&next, &found, Rule.Mode);
        } while (found.month != date.month && --date.day >= shortest);
        Day = std::trunc(next);
    }

    const DateRule Rule;
    double Day;
    double Time;
    bool RunsThroughNight;
    double Date = 0;
    int DayOfMonth = 0; // of the first date
    int Step = 0;
};

// Whether the X values are still the dates that the chart has made.
bool HasMadeDates(const BaseGrph &chart)
{
    DateSequence dates(chart.MadeDates->Rule, chart.MadeDates->First);
    const NCFloatArray &singles = chart.DataArrays[DataX];
    const int given = chart.XDataDouble ? chart.XDataD.GetSize() : singles.GetSize();
    for (int point = 0; point < given; ++point) {
        const double date = dates.Next();
        if (chart.XDataDouble ? chart.XDataD[point] != date : singles[point] != float(date))
            return false;
    }
    return true;
}

// The host gives a date, then only a time of day: the chart leaves that much of the start.
double FirstDate(const BaseGrph &chart)
{
    if (!chart.MadeDates || chart.DateStart >= 1)
        return chart.DateStart;
    const double first = chart.MadeDates->First;
    return chart.DateStart == chart.MadeDates->StartLeft ? first : std::floor(first) + chart.DateStart;
}

} // namespace

// The list that hosts read has single precision by default, which loses minutes, so the dates of the chart
// are in the double one, too.
void BaseGrph::FillDateData()
{
    const DateRule rule = {DateTimeMode, DateInterval, DatePointsPerDay, SkipWeekends};
    NCFloatArray &singles = DataArrays[DataX];
    const bool others = MadeDates && (rule != MadeDates->Rule || DateStart != MadeDates->StartLeft);
    if (others && DateInterval != 0 && HasMadeDates(*this)) {
        singles.RemoveAll();
        XDataD.RemoveAll();
    }
    const int given = XDataDouble ? XDataD.GetSize() : singles.GetSize();
    if (given >= PointCount && XDataD.GetSize() >= PointCount)
        return;
    if (given == 0)
        XDataD.RemoveAll();
    const double start = given == 0 ? FirstDate(*this)
                         : XDataD.IsEmpty()
                             ? std::floor(double(singles[0])) + DateStart - std::floor(DateStart)
                             : XDataD[0];
    DateSequence dates(rule, start);
    NCDoubleArray made;
    for (int point = 0; point < std::max(PointCount, given); ++point) {
        made.Add(dates.Next());
        const bool isSame = point >= given || (XDataDouble ? XDataD[point] == made[point]
                                                           : singles[point] == float(made[point]));
        if (!isSame) // the host's own dates, which it continues itself
            return;
    }
    XDataD = made;
    for (int point = given; point < PointCount && !XDataDouble; ++point)
        singles.Add(float(made[point]));
    DateStart = dates.TimeOfDay();
    if (given == 0 || MadeDates)
        MadeDates = DatesMade{rule, start, DateStart};
}

double BaseGrph::DateOfPoint(int point) const
{
    const double date = XAt(point);
    if (!XDataDouble && point < XDataD.GetSize() && float(XDataD[point]) == float(date))
        return XDataD[point];
    if (XDataDouble || DateInterval <= 0)
        return date;
    const double singleError = std::abs(date) * 6e-8; // three minutes for dates of our time
    const double day = std::floor(date), start = DateStart - std::floor(DateStart);
    const double step = DateInterval / MinutesPerDay;
    const double regular = day + start + std::round((date - day - start) / step) * step;
    return std::abs(regular - date) <= singleError ? regular : date;
}
