// Dates for the points of a Graph whose host gives only a start and an interval.
#include "graph2d/BaseGrph.h"

#include <cmath>

namespace {

constexpr double MinutesPerDay = 1440;

// Walks from date to date.
class DateSequence {
public:
    DateSequence(const BaseGrph &chart, double start)
        : Chart(chart), Day(std::trunc(start)), Time(chart.DateInterval < 0 ? 0 : start - Day),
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

// The list that hosts read has single precision by default, which loses minutes, so the dates of the chart
// are in the double one, too.
void BaseGrph::FillDateData()
{
    NCFloatArray &singles = DataArrays[DataX];
    const int given = XDataDouble ? XDataD.GetSize() : singles.GetSize();
    if (given >= PointCount && XDataD.GetSize() >= PointCount)
        return;
    if (given == 0)
        XDataD.RemoveAll();
    const double start = given == 0 ? DateStart
                         : XDataD.IsEmpty()
                             ? std::floor(double(singles[0])) + DateStart - std::floor(DateStart)
                             : XDataD[0];
    DateSequence dates(*this, start);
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
