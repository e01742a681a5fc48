// Dates for the points of a Graph whose host gives only a start and an interval.
#include "graph2d/BaseGrph.h"

#include <cmath>

namespace {

constexpr double MinutesPerDay = 1440;

// Walks from date to date.
class DateSequence {
public:
    DateSequence(const BaseGrph &chart)
        : Chart(chart), Day(std::trunc(chart.DateStart)),
          Time(chart.DateInterval < 0 ? 0 : chart.DateStart - Day),
          // A sequence that fills whole days goes on at midnight, whenever it began.
          RunsThroughNight(chart.DateInterval > 0 && Time > 1e-6 &&
                           double(chart.DateInterval) * chart.DatePointsPerDay == MinutesPerDay)
    {
    }

    double Next()
    {
        switch (Chart.DateInterval) {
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
            return Chart.DateInterval > 0 ? NextTime() : Date;
        }
    }

    double TimeOfDay() const { return Time; }

private:
    double At(int step) const { return Day + Time + double(step) * Chart.DateInterval / 60 / 24; }

    double NextTime()
    {
        constexpr double rounding = 5e-7; // midnight may come out a little early
        Date = At(Step++);
        if (Step == Chart.DatePointsPerDay) {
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
        QCdecipherserialdate(&Day, &date, Chart.DateTimeMode);
        const bool skip = Chart.SkipWeekends != 0;
        Day += skip && date.weekday == Friday ? 3 : skip && date.weekday == Saturday ? 2 : 1;
    }

    void NextMonth()
    {
        DateTimeRec date = {};
        QCdecipherserialdate(&Date, &date, Chart.DateTimeMode);
        const bool december = date.month == 12;
        date.month = december ? 1 : date.month + 1;
        date.year += december;
        double next = Day;
        QCcreateserialdate(&next, &date, Chart.DateTimeMode);
        Day = std::trunc(next);
    }

    const BaseGrph &Chart;
    double Day;
    double Time;
    bool RunsThroughNight;
    double Date = 0;
    int Step = 0;
};

} // namespace

void BaseGrph::FillDateData()
{
    DateSequence dates(*this);
    for (int point = 0; point < PointCount; ++point) {
        if (XDataDouble)
            XDataD.Add(dates.Next());
        else
            DataArrays[DataX].Add(float(dates.Next()));
    }
    DateStart = dates.TimeOfDay();
}

double BaseGrph::DateOfPoint(int point) const
{
    const double date = XAt(point);
    if (XDataDouble || DateInterval <= 0)
        return date;
    const double singleError = std::abs(date) * 6e-8; // three minutes for dates of our time
    const double day = std::floor(date), start = DateStart - std::floor(DateStart);
    const double step = DateInterval / MinutesPerDay;
    const double regular = day + start + std::round((date - day - start) / step) * step;
    return std::abs(regular - date) <= singleError ? regular : date;
}
