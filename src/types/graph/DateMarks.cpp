// Finds the marks of a date axis whose points stand at equal distances, whatever their dates are: first how
// the points follow one another, then the step whose labels have room, then the points that begin one.
#include "types/graph/DateMarks.h"

#include "chart/Rounding.h"
#include "types/graph/LoggerClock.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

using Step = DateTimeGranularity;

constexpr double MinutesPerDay = 1440;

double DayOf(double serial)
{
    constexpr double nearlyMidnight = 1.57407e-6; // rounded up, as the calendar functions do
    return std::floor(serial + nearlyMidnight);
}

// How the points follow one another. A week counts 5 days, a month 22: those on which there are usually data.
struct DateRhythm {
    double DateDays;          // from a date to the next
    int PointsPerDay;         // where that is less than a day
    double OpeningMinute;     // of each day's first point, with its seconds as fraction
    double PointsPerDate = 1; // several may share one
    LoggerClock Logger = {};

    bool IsWithinDay() const { return DateDays < 1; }
    bool IsWithinMinute() const { return DateDays * MinutesPerDay < 0.99; }

    // The finest step that the points can begin.
    Step Finest() const
    {
        constexpr double month = 22, week = 5;
        return IsWithinMinute()    ? Step::Second
               : IsWithinDay()     ? Step::Minute
               : DateDays >= month ? Step::Month
               : DateDays >= week  ? Step::QuarterMonth
                                   : Step::Day;
    }

    // Points from one label to the next.
    double PointsIn(Step step) const
    {
        constexpr double days[] = {5300,       2650,        1325,       530,       265,        66.25,
                                   22,         5,           1,          1 / 8.0,   1 / 8.0,    1 / 12.0,
                                   1 / 24.0,   1 / 48.0,    1 / 96.0,   1 / 288.0, 1 / 1440.0, 1 / 2880.0,
                                   1 / 5760.0, 1 / 17280.0, 1 / 86400.0};
        double length = days[size_t(step)];
        if (step > Step::Hour && Logger.Interval > 0) {
            // Readings every 2 minutes begin only every other step of 5.
            const long common = std::lcm(std::lround(length * SecondsPerDay), Logger.Interval);
            const long nextUnit = step > Step::Minute ? 60 : 3600;
            if (common < nextUnit)
                length = double(common) / SecondsPerDay;
        }
        if (!IsWithinDay())
            return length / DateDays * PointsPerDate;
        if (step <= Step::Day)
            return length * PointsPerDay;
        double points = std::min<double>(length / DateDays * PointsPerDate, PointsPerDay);
        if (step <= Step::Hours6) { // of a short day only noon is left
            const double noon = (0.5 - OpeningMinute / MinutesPerDay) / DateDays * PointsPerDate;
            points = std::min({points, noon, PointsPerDay - noon});
        }
        return points;
    }

    bool RunsThroughNight() const { return PointsPerDay * DateDays > 0.98 * PointsPerDate; }
};

// The host's settings. What it leaves out is taken from the dates themselves.
DateRhythm FindRhythm(const Graph &chart)
{
    DateRhythm rhythm = {0, chart.DatePointsPerDay,
                         PointDate(chart.DateStart - std::floor(chart.DateStart), 1).TimeOfDay()};
    const int interval = chart.DateInterval;
    if (interval != 0)
        rhythm.DateDays = interval <= MonthlyDates  ? 22
                          : interval == WeeklyDates ? 5
                          : interval == DailyDates  ? 1
                                                    : interval / MinutesPerDay;
    const double usual = interval == 0 ? UsualInterval(chart) : interval * 60.0;
    rhythm.Logger = FindLoggerClock(chart, usual);
    if (rhythm.DateDays >= 1 || (interval > 0 && rhythm.PointsPerDay > 0 && chart.DateStart != 0))
        return rhythm;

    constexpr double oneSecond = 1 / SecondsPerDay;
    double previous = 0, earliest = 1, latest = 0, opening = 0;
    int points = 0, dates = 0, days = 0, today = 0, most = 0;
    for (int point = 0; point < chart.PointCount; ++point) {
        const double date = chart.DateOfPoint(point);
        if (!IsDate(date))
            continue;
        ++points;
        if (std::abs(date - previous) < oneSecond / 2) {
            ++today;
            continue;
        }
        ++dates;
        const bool newDay = DayOf(date) != DayOf(previous);
        days += newDay;
        most = std::max(most, today);
        today = newDay ? 1 : today + 1;
        const double time = std::max(date - DayOf(date), 0.0);
        if (time < earliest) {
            earliest = time;
            opening = date;
        }
        latest = std::max(latest, time);
        previous = date;
    }
    most = std::max(most, today);
    if ((chart.DateStart == 0 || rhythm.PointsPerDay == 0) && earliest < 1)
        rhythm.OpeningMinute = PointDate(rhythm.Logger.MeantBy(opening), 1).TimeOfDay();
    if (interval == 0) {
        constexpr double shortestMonth = 27.9, month = 30.44, week = 6.9, day = 0.9;
        const double distance = usual / SecondsPerDay;
        rhythm.DateDays = distance > shortestMonth ? 22 * std::round(distance / month)
                          : distance > week        ? 5 * std::round(distance / 7)
                          : distance > day         ? std::max(distance * 5 / 7, 1.0)
                                                   : distance;
        rhythm.PointsPerDate = double(points) / std::max(dates, 1);
    }
    if (rhythm.PointsPerDay == 0)
        rhythm.PointsPerDay = most;
    constexpr int partial = 2; // the first and the last day need not be whole
    if (chart.DatePointsPerDay == 0 && days <= partial)
        rhythm.PointsPerDay = std::max(
            most, 1 + TruncToInt(std::round((latest - earliest) / rhythm.DateDays * rhythm.PointsPerDate)));
    return rhythm;
}

// Chooses the steps: the finest whose labels do not crowd.
class StepChoice {
public:
    StepChoice(const Graph &target, const DateRhythm &dates)
        : chart(target), rhythm(dates), pointDistance(target.XDrawn.UnitsPerValue),
          twoRows(target.DateLabelFlag == Graph::TwoDateRows)
    {
    }

    // Least distance of two labels among the hours of a day, logical units.
    int HourDistance() const { return chart.PointLabelsVertical ? LineDistance() : 6 * chart.TextSize.Width; }

    Step FinerThan(Step step) const
    {
        const Step finer = Step(int(step) + 1);
        return Coarsened(finer) == finer ? finer : Step::Hour;
    }

    Step Find() const
    {
        if (TruncToInt(pointDistance) >= std::max(HourDistance(), LabelWidth(rhythm.Finest())))
            return Coarsened(rhythm.Finest());
        Step step = rhythm.IsWithinDay() ? rhythm.Finest() : Step::Day;
        int least = 8 * chart.TextSize.Width;
        for (;; step = Step(int(step) - 1)) {
            least = LeastDistance(step).value_or(least);
            if (step == Step::Years20 ||
                std::max(least, LabelWidth(step)) < TruncToInt(rhythm.PointsIn(step) * pointDistance))
                return Coarsened(step);
        }
    }

    // Whether there are many more marks than labels could stand beside one another.
    bool IsCrowded(const DateMarks &found) const
    {
        const double width = chart.VisiblePointList->GetSize() * pointDistance;
        return double(found.Marks.size()) * LabelDistance(found.Step) > 2 * width + LabelDistance(found.Step);
    }

    // Whether most of the axis has no mark, where several labels have room.
    bool LeavesVoid(const DateMarks &found) const
    {
        constexpr int labels = 4;
        int last = 1, longest = 0;
        for (const DateMark &mark : found.Marks) {
            longest = std::max(longest, mark.Place - last);
            last = mark.Place;
        }
        longest = std::max(longest, chart.VisiblePointList->GetSize() - last);
        return IsMost(longest) && longest * pointDistance > labels * LabelDistance(Step::Minute);
    }

    // Nothing fills the room of points that share a date.
    bool CanFill() const
    {
        int same = 0, longest = 0;
        double last = 0;
        for (const unsigned point : *chart.VisiblePointList) {
            const double date = chart.DateOfPoint(int(point));
            same = std::abs(date - last) * SecondsPerDay < 1 ? same + 1 : 0;
            longest = std::max(longest, same);
            last = date;
        }
        return !IsMost(longest);
    }

    int LabelDistance(Step step) const
    {
        return chart.PointLabelsVertical ? LineDistance() : LabelWidth(step);
    }

    // Times keep away from the days before and after them.
    void KeepDaysClear(DateMarks &found) const
    {
        const bool shortHours = found.Step == Step::Hour && (twoRows || chart.DateHourStyle);
        const int least =
            shortHours && !chart.PointLabelsVertical ? 3 * chart.AxisNumberSize().Width : HourDistance();
        const auto isDay = [](const DateMark &mark) { return mark.Unit <= Step::Day || mark.Upper; };
        const auto touch = [&](int place, int next) {
            return TruncToInt((next - place) * pointDistance) <= least;
        };
        std::vector<DateMark> kept;
        const auto clearBefore = [&](int nextDay) {
            while (!shortHours && !kept.empty() && !isDay(kept.back()) && touch(kept.back().Place, nextDay))
                kept.pop_back();
        };
        const DateMark *day = nullptr;
        for (const DateMark &mark : found.Marks) {
            if (isDay(mark)) {
                clearBefore(mark.Place);
                day = &mark;
            } else if (day && touch(day->Place, mark.Place)) {
                continue;
            }
            kept.push_back(mark);
        }
        // The last of several days has the same times as the others.
        if (day && day != &found.Marks.front())
            clearBefore(std::max(day->Place + rhythm.PointsPerDay, chart.VisiblePointList->GetSize() + 1));
        found.Marks = std::move(kept);
    }

    // Dates that jump to and fro begin a step at nearly every point. As many marks stay as have room.
    void Thin(DateMarks &found) const
    {
        const double least = LabelDistance(found.Step) / pointDistance;
        double next = 0;
        std::erase_if(found.Marks, [&](const DateMark &mark) {
            if (mark.Place < next)
                return true;
            next = mark.Place + least;
            return false;
        });
    }

private:
    bool IsMost(int points) const { return points > 0.6 * chart.VisiblePointList->GetSize(); }

    // Of rotated labels: a cell is a little higher than its letters.
    int LineDistance() const { return Scaled(chart.AxisNumberSize().Height, 0.85f); }

    // Width of a long label, which must not touch the next one; 0 for labels that stand side by side.
    int LabelWidth(Step step) const
    {
        if (chart.PointLabelsVertical)
            return 0;
        constexpr DateTimeRec wednesday = {3, 28, 101, 12, 30, 0, 3, 87};
        const std::string text = chart.FormatDateTimeLabel(step, wednesday, !twoRows);
        return chart.MeasureTextWidth({chart.AxisNumberSize(), chart.WorkingStyle.LabelFont, text}) +
               chart.TextSize.Width / 4;
    }

    // The row below has the days, the row above what is coarser.
    Step Coarsened(Step step) const
    {
        return twoRows && step > Step::Day && step < Step::Hour ? Step::Day : step;
    }

    // Room for a label and a gap, in logical units; nothing when it is that of the finer step.
    std::optional<int> LeastDistance(Step step) const
    {
        constexpr int oneLetter = 1;
        const int character = chart.TextSize.Width;
        const bool months = step == Step::Quarter || step == Step::Month;
        const bool days = step == Step::QuarterMonth || step == Step::Day;
        if (chart.PointLabelsVertical)
            return LineDistance();
        if (twoRows)
            return (step >= Step::Day && step <= Step::Hour ? 3 : 6) * character;
        if (months && chart.DateMonthNameStyle == oneLetter)
            return 3 * character;
        if (days && chart.DateDayNameStyle != 0)
            return (chart.DateDayNameStyle == oneLetter ? 5 : 3) * character;
        if (step > Step::Day && chart.DateHourStyle)
            return 6 * character;
        return std::nullopt;
    }

    const Graph &chart;
    const DateRhythm &rhythm;
    const double pointDistance; // logical units
    const bool twoRows;
};

// A date as clocks show it, which run an hour ahead of the data in summer. Days of trade open an hour later
// then, all others begin at midnight.
struct ClockDate : PointDate {
    double DayMinute = 0; // counted like the opening minute

    ClockDate() = default;
    ClockDate(const Graph &chart, const DateRhythm &rhythm, double serial)
        : PointDate(serial, chart.DateTimeMode)
    {
        constexpr double hour = 1 / 24.0;
        DayMinute = TimeOfDay();
        const std::optional<DateTimeRec> summer =
            rhythm.IsWithinDay() ? chart.AdjustDaylightSaving(Date) : std::nullopt;
        if (summer) {
            Date = *summer;
            Serial += hour;
            if (rhythm.RunsThroughNight())
                DayMinute = TimeOfDay();
        }
    }
};

// Goes from date to date and tells which of them begins a step. Pages may start anywhere, so that the first
// date is compared with the one before the page.
class MarkFinder {
public:
    MarkFinder(const Graph &target, const DateRhythm &dates, Step chosen)
        : chart(target), rhythm(dates), step(chosen), twoRows(target.DateLabelFlag == Graph::TwoDateRows)
    {
    }

    void SetDateBeforePage(const ClockDate &date) { before = date; }

    std::optional<DateMark> Next(const ClockDate &date)
    {
        now = &date;
        mark = {.Clock = date, .Unit = step};
        const bool marked = step <= Step::Year           ? BeginsYears()
                            : step <= Step::Month        ? BeginsMonths()
                            : step == Step::QuarterMonth ? BeginsWeek()
                            : step == Step::Day          ? BeginsDay()
                                                         : BeginsHours();
        before = date;
        return marked ? std::optional(mark) : std::nullopt;
    }

private:
    bool Differs(Step unit) const { return before && now->Number(unit) != before->Number(unit); }

    // The very first date begins a unit when it lies near its start.
    bool Begins(Step unit) const
    {
        if (before)
            return Differs(unit);
        constexpr double nearly = 1.01; // three or twelve months of 22 days are no whole quarter or year
        if (rhythm.PointsIn(unit) <= nearly * rhythm.PointsPerDate)
            return true;
        constexpr int firstWeek = 7, monday = 1;
        const DateTimeRec &date = now->Date;
        switch (unit) {
        case Step::Year:
            return date.month == 1;
        case Step::Quarter:
            return date.month % 3 == 1 && date.day <= firstWeek;
        case Step::Month:
            return date.day <= firstWeek;
        case Step::QuarterMonth:
            return date.weekday == monday;
        default:
            return int(now->DayMinute) == int(rhythm.OpeningMinute);
        }
    }

    // A coarser unit begins: its label goes into the row above, or takes the place of the finer one.
    void Promote(Step unit)
    {
        if (twoRows)
            mark.Upper = unit;
        else
            mark.Unit = unit;
    }

    // Every 20th, 10th, 5th, 2nd or single year, from the first one in view.
    bool BeginsYears()
    {
        constexpr int runs[] = {20, 10, 5, 2, 1};
        return Begins(Step::Year) && years++ % runs[size_t(step)] == 0;
    }

    // Samples that are taken now and then have their days.
    bool IsSample() const { return step == rhythm.Finest() && Differs(Step::Day); }

    bool BeginsMonths()
    {
        if (!Begins(step)) {
            mark.Unit = Step::Day;
            return IsSample();
        }
        if (Begins(Step::Year))
            Promote(Step::Year);
        return true;
    }

    // A month that begins within a week gets a line of its own in the row above. On a single row, the first
    // week that begins in the month shows its name.
    bool BeginsWeek()
    {
        const int month = now->Number(Step::Month);
        const bool newWeek = Begins(Step::QuarterMonth) || IsSample();
        const bool newMonth = twoRows || !monthOfWeek ? Begins(Step::Month) : month != monthOfWeek;
        if (newWeek || !monthOfWeek)
            monthOfWeek = month;
        if (newMonth)
            Promote(Step::Month);
        mark.FullLine = newMonth;
        mark.HasText = newWeek;
        return newWeek || (twoRows && newMonth);
    }

    bool BeginsDay()
    {
        if (!Begins(Step::Day))
            return false;
        if (Differs(Step::Month))
            Promote(Step::Month);
        return true;
    }

    bool BeginsHours()
    {
        if (!Begins(Step::Day))
            return IsOnClock();
        Promote(Step::Day);
        if (step == Step::HalfDay && Differs(Step::Month))
            Promote(Step::Month);
        mark.NewMonth = step > Step::HalfDay && Differs(Step::Month);
        return true;
    }

    // Of several points within a step only the first one begins it. The steps of a logger begin where they
    // would without its delay.
    bool IsOnClock()
    {
        constexpr int seconds[] = {43200, 21600, 10800, 3600, 1800, 900, 300, 60, 30, 15, 5, 1};
        constexpr int minute = 60, hour = 60 * minute;
        const int length = seconds[size_t(step) - size_t(Step::HalfDay)];
        const int shift = step == Step::Hours3 ? hour : 0; // 2, 5, 8 o'clock and so on
        const int second = now->SecondOfDay(), last = before ? before->SecondOfDay() : -1;
        if (second % hour >= minute)
            mark.Unit = std::max(step, Step::Minute);
        const LoggerClock &logger = rhythm.Logger;
        const auto isNext = [&](int time) {
            return !before || (second + shift) / length != (time + shift) / length;
        };
        if (logger.Interval == 0 || logger.Interval >= length)
            return isNext(last);
        // Another reading of the same minute serves where the due one is missing.
        const int told = length >= minute && minute % logger.Interval == 0 ? minute : 1;
        const auto timeOf = [&](int reading) {
            return logger.RoundSecond(reading).value_or(reading) / told * told;
        };
        const int time = timeOf(second), previous = timeOf(last);
        if (!logger.RoundSecond(second)) // it is no reading of the logger's
            return isNext(previous);
        return (time + shift) % length == 0 && !(before && previous == time);
    }

    const Graph &chart;
    const DateRhythm &rhythm;
    const Step step;
    const bool twoRows;

    const ClockDate *now = nullptr;
    std::optional<ClockDate> before;
    DateMark mark = {};
    int years = 0;
    std::optional<int> monthOfWeek;
};

} // namespace

PointDate::PointDate(double serial, int convention) : Serial(serial)
{
    QCdecipherserialdate(&Serial, &Date, convention);
}

int PointDate::Number(Step unit) const
{
    const int day = TruncToInt(DayOf(Serial));
    switch (unit) {
    case Step::Year:
        return Date.year;
    case Step::Quarter:
        return Date.year * 4 + (Date.month - 1) / 3;
    case Step::Month:
        return Date.year * 12 + Date.month;
    case Step::QuarterMonth: // a week from Sunday on
        return (day - Date.weekday) / 7;
    default:
        return day;
    }
}

namespace {

// Where several times need their minutes, all tell them. One among full hours has no label.
void TellMinutes(DateMarks &found)
{
    const auto isTime = [](const DateMark &mark) { return mark.Unit > Step::Day; };
    const auto tellsMinutes = [](const DateMark &mark) { return mark.Unit == Step::Minute; };
    const auto times = std::ranges::count_if(found.Marks, isTime),
               odd = std::ranges::count_if(found.Marks, tellsMinutes);
    constexpr int several = 4; // to one of them
    if (several * odd <= times) {
        std::erase_if(found.Marks, tellsMinutes);
        return;
    }
    for (DateMark &mark : found.Marks)
        mark.Unit = isTime(mark) ? Step::Minute : mark.Unit;
}

// Marks of one step; nothing without dates in view.
std::optional<DateMarks> MarkSteps(const Graph &chart, const DateRhythm &rhythm, Step step)
{
    MarkFinder finder(chart, rhythm, step);
    DateMarks found;
    found.Step = step;
    const NCUIntArray &points = *chart.VisiblePointList;
    const auto onClock = [&](double serial) { return ClockDate(chart, rhythm, serial); };
    const double nearlyMidnight = (1 + rhythm.Logger.MostOff) / SecondsPerDay;
    const double summerHour = chart.DstEnabled && rhythm.IsWithinDay() ? 1 / 24.0 : 0;
    double first = 0, last = 0, endOfDay = 0;
    for (int i = 0; i < points.GetSize(); ++i) {
        const int point = int(points[i]);
        const double given = chart.DateOfPoint(point);
        if (!IsDate(given))
            continue;
        // Nothing but the first point of a day can begin a step of days or more.
        const bool sameDay = given >= last && given < endOfDay;
        last = given;
        if (step <= Step::Day && sameDay)
            continue;
        const double serial = rhythm.Logger.MeantBy(given);
        endOfDay = std::min(DayOf(serial) + 1, DayOf(serial + summerHour) + 1 - summerHour) - nearlyMidnight;
        if (first == 0) {
            first = serial;
            if (point > 0 && IsDate(chart.DateOfPoint(point - 1)))
                finder.SetDateBeforePage(onClock(rhythm.Logger.MeantBy(chart.DateOfPoint(point - 1))));
        }
        if (std::optional<DateMark> mark = finder.Next(onClock(serial))) {
            const bool isExact = step <= Step::Minute || std::abs(serial - given) * SecondsPerDay < 0.95;
            mark->Point = {isExact ? serial : given, chart.DateTimeMode};
            mark->Point.Serial = given; // hosts are told the date itself
            mark->Place = i + 1;
            found.Marks.push_back(*mark);
        }
    }
    if (first == 0)
        return std::nullopt;
    TellMinutes(found);
    found.First = onClock(first);
    found.Last = onClock(rhythm.Logger.MeantBy(last));
    return found;
}

} // namespace

std::optional<DateMarks> FindDateMarks(const Graph &chart)
{
    const DateRhythm rhythm = FindRhythm(chart);
    const StepChoice choice(chart, rhythm);
    const auto markSteps = [&](Step step) {
        std::optional<DateMarks> marks = MarkSteps(chart, rhythm, step);
        if (marks && step > Step::Day)
            choice.KeepDaysClear(*marks);
        return marks;
    };
    std::optional<DateMarks> found = markSteps(choice.Find());
    if (!found)
        return found;

    // The dates in view may follow one another faster or more slowly than the others.
    const auto isFew = [](const DateMarks &marks) { return marks.Marks.size() < 2; };
    std::optional<DateMarks> other = found;
    while (choice.IsCrowded(*other) && other->Step > Step::Years20)
        other = markSteps(Step(int(other->Step) - 1));
    while ((isFew(*other) || (choice.LeavesVoid(*other) && choice.CanFill())) &&
           other->Step < rhythm.Finest())
        other = markSteps(choice.FinerThan(other->Step));
    if (isFew(*found) || !choice.IsCrowded(*other))
        found = std::move(other);
    if (choice.IsCrowded(*found))
        choice.Thin(*found);
    return found;
}
