// Dates for the points of a Graph whose host gives only a start and an interval.
#include "graph2d/core/DateData.h"

#include "chart/Rounding.h"
#include "graph2d/BaseGrph.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double MinutesPerDay = 1440;
constexpr double SingleError = 6e-8; // of a date in single precision: three minutes for those of our time

} // namespace

DateSequence::DateSequence(const DateRule &rule, double start, int steps)
    : Rule(rule), Day(std::trunc(start)), Time(rule.Interval < 0 ? 0 : start - Day),
      // A sequence that fills whole days goes on at midnight, whenever it began.
      RunsThroughNight(rule.Interval > 0 && Time > 1e-6 &&
                       double(rule.Interval) * rule.PointsPerDay == MinutesPerDay),
      Step(steps)
{
}

double DateSequence::Next()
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

double DateSequence::At(int step) const
{
    return Day + Time + double(step) * Rule.Interval / 60 / 24;
}

double DateSequence::NextTime()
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

void DateSequence::NextDay()
{
    enum { Friday = 5, Saturday = 6 };
    DateTimeRec date = {};
    QCdecipherserialdate(&Day, &date, Rule.Mode);
    const bool skip = Rule.SkipWeekends != 0;
    Day += skip && date.weekday == Friday ? 3 : skip && date.weekday == Saturday ? 2 : 1;
}

// The same day of the next month, or the last one of a shorter month.
void DateSequence::NextMonth()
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

namespace {

DateRule RuleOf(const BaseGrph &chart)
{
    return {chart.DateTimeMode, chart.DateInterval, chart.DatePointsPerDay, chart.SkipWeekends};
}

double FirstOf(DateSequence dates)
{
    return dates.Next();
}

// As far as the X values can tell, of which single ones lose minutes.
bool HasDate(const BaseGrph &chart, int point, double date)
{
    constexpr double rounding = 1e-6;
    const double x = chart.XAt(point), least = date - rounding, most = date + rounding;
    return chart.XDataDouble ? x >= least && x <= most
                             : x >= double(float(least)) && x <= double(float(most));
}

// Whether the X values are still the dates that the chart has made.
bool HasMadeDates(const BaseGrph &chart)
{
    DateSequence dates = chart.MadeDates->Points;
    const int given = chart.XDataDouble ? chart.XDataD.GetSize() : chart.DataArrays[DataX].GetSize();
    for (int point = 0; point < given; ++point) {
        if (!HasDate(chart, point, dates.Next()))
            return false;
    }
    return true;
}

// The host gives a date, then only a time of day: the chart leaves that much of the start.
double FirstDate(const BaseGrph &chart)
{
    if (!chart.MadeDates || chart.DateStart >= 1)
        return chart.DateStart;
    const double first = FirstOf(chart.MadeDates->Points);
    return chart.DateStart == chart.MadeDates->StartLeft ? first : std::floor(first) + chart.DateStart;
}

// The host's own dates in single precision have lost their time, but not their day.
double FirstOfHost(const BaseGrph &chart)
{
    return std::floor(double(chart.DataArrays[DataX][0])) + chart.DateStart - std::floor(chart.DateStart);
}

} // namespace

// The list that hosts read has single precision by default, which loses minutes, so the dates of the chart
// are in the double one, too. So are those of the host that follow its interval.
void BaseGrph::FillDateData()
{
    const DateRule rule = RuleOf(*this);
    NCFloatArray &singles = DataArrays[DataX];
    const bool others = MadeDates && (rule != MadeDates->Points.Rule || DateStart != MadeDates->StartLeft);
    if (others && DateInterval != 0 && HasMadeDates(*this)) {
        singles.RemoveAll();
        XDataD.RemoveAll();
    }
    const int given = XDataDouble ? XDataD.GetSize() : singles.GetSize();
    if (given >= PointCount && XDataD.GetSize() >= PointCount)
        return;
    if (given == 0)
        XDataD.RemoveAll();
    const double start = given == 0 ? FirstDate(*this) : XDataD.IsEmpty() ? FirstOfHost(*this) : XDataD[0];
    const DateSequence points = given > 0 && MadeDates ? MadeDates->Points : DateSequence(rule, start);
    DateSequence dates = points;
    NCDoubleArray made;
    for (int point = 0; point < std::max(PointCount, given); ++point) {
        made.Add(dates.Next());
        if (point < given && !HasDate(*this, point, made[point])) // the host's own, which it continues itself
            return;
    }
    XDataD = made;
    for (int point = given; point < PointCount && !XDataDouble; ++point)
        singles.Add(float(made[point]));
    DateStart = dates.TimeOfDay();
    if (given == 0 || MadeDates)
        MadeDates = DatesMade{points, dates, DateStart};
}

double BaseGrph::DateOfPoint(int point) const
{
    const double date = XAt(point);
    if (!XDataDouble && point < XDataD.GetSize() && float(XDataD[point]) == float(date))
        return XDataD[point];
    if (XDataDouble || DateInterval <= 0)
        return date;
    const double day = std::floor(date), start = DateStart - std::floor(DateStart);
    const double step = DateInterval / MinutesPerDay;
    const double regular = day + start + std::round((date - day - start) / step) * step;
    return std::abs(regular - date) <= std::abs(date) * SingleError ? regular : date;
}

namespace {

// Hosts may have given others since.
bool HasMadeEnds(const BaseGrph &chart)
{
    if (!chart.MadeDates || chart.PointCount < 1)
        return false;
    return HasDate(chart, 0, FirstOf(chart.MadeDates->Points)) &&
           HasDate(chart, chart.PointCount - 1, chart.MadeDates->Following.Last());
}

} // namespace

void RecognizeMadeDates(BaseGrph &chart)
{
    chart.MadeDates.reset();
    // Only those of the chart are stored in both lists.
    const int points = chart.XDataD.GetSize();
    if (chart.ObjectType != QCGRAPH || !chart.DateTimeMode || !chart.DateInterval || chart.XDataDouble ||
        !points || chart.DataArrays[DataX].GetSize() != points)
        return;
    // New points may have moved the first date into its day.
    double start = chart.XDataD[0];
    int steps = 0;
    if (chart.DateInterval > 0) {
        const double opening = std::floor(start) + chart.DateStart - std::floor(chart.DateStart);
        steps = std::max(0, TruncToInt(std::round((start - opening) * MinutesPerDay / chart.DateInterval)));
        start = steps ? opening : start;
    }
    const DateSequence first(RuleOf(chart), start, steps);
    DateSequence dates = first;
    for (int point = 0; point < points; ++point) {
        if (!(std::abs(chart.XDataD[point] - dates.Next()) < 1e-6))
            return;
    }
    chart.MadeDates = DatesMade{first, dates, chart.DateStart};
}

bool RepeatsHostDates(const BaseGrph &chart)
{
    if (chart.ObjectType != QCGRAPH || chart.XDataDouble || chart.MadeDates || chart.XDataD.IsEmpty() ||
        chart.DataArrays[DataX].IsEmpty())
        return false;
    DateSequence dates(RuleOf(chart), FirstOfHost(chart));
    return std::all_of(chart.XDataD.begin(), chart.XDataD.end(),
                       [&dates](double date) { return date == dates.Next(); });
}

void AppendMadeDates(BaseGrph &chart, int count)
{
    if (!chart.AppendDirection || count > chart.PointCount || !HasMadeEnds(chart))
        return;
    DatesMade &made = *chart.MadeDates;
    std::vector<double> dates(size_t(count), 0);
    for (double &date : dates) {
        made.Points.Next();
        date = made.Following.Next();
    }
    const std::vector<float> singles(dates.begin(), dates.end());
    const CellBlock points = {1, chart.PointCount, true};
    chart.XDataD.ShiftAppendBlock(dates.data(), points, count, true, 0);
    if (!chart.XDataDouble)
        chart.DataArrays[DataX].ShiftAppendBlock(singles.data(), points, count, true, 0);
    if (chart.DateStart == made.StartLeft)
        chart.DateStart = made.Following.TimeOfDay();
    made.StartLeft = made.Following.TimeOfDay();
    made.Appended = std::min(made.Appended + count, chart.PointCount);
}

bool TakeBackMadeDates(BaseGrph &chart, int count)
{
    if (!HasMadeEnds(chart) || chart.MadeDates->Appended < count)
        return false;
    chart.MadeDates->Appended -= count;
    return true;
}
