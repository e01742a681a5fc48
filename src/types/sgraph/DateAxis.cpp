// Draws the date axis of an SGraph, and the one above the graph that repeats it. Their scale runs evenly
// through time, so that marks and labels follow the calendar, whatever dates the points have.
#include "chart/Rounding.h"
#include "graph2d/core/DateLabels.h"
#include "graph2d/core/ShownScales.h"
#include "platform/kernel/Numbers.h"
#include "types/sgraph/Calendar.h"
#include "types/sgraph/SGraph.h"

#include <algorithm>
#include <cmath>

namespace {

using Step = DateTimeGranularity;

constexpr double Hour = 1 / 24.0, Minute = Hour / 60, Second = Minute / 60;

// Steps of small marks and of labels.
struct AxisSteps {
    Step Mark, Label;
    int Every = 1; // second one has a label
};

AxisSteps StepsFor(double days)
{
    constexpr double rounding = 2e-10; // of dates; axes of round lengths are frequent
    constexpr struct {
        double LongerThan;
        AxisSteps Steps;
    } table[] = {
        {36500, {Step::Years5, Step::Years20}},
        {9125, {Step::Years5, Step::Years10}},
        {3650, {Step::Year, Step::Years5}},
        {1095, {Step::Quarter, Step::Year}},
        {365, {Step::Month, Step::Quarter}},
        {96, {Step::QuarterMonth, Step::Month}},
        {14, {Step::Day, Step::QuarterMonth}},
        {3, {Step::HalfDay, Step::Day}},
        {2.25, {Step::Hours3, Step::HalfDay}},
        {6 * Hour, {Step::Hour, Step::Hours3}},
        {3 * Hour, {Step::Minutes30, Step::Hour}},
        {Hour + rounding, {Step::Minutes15, Step::Minutes30}},
        {15 * Minute - rounding, {Step::Minute, Step::Minutes5}},
        {4 * Minute + rounding, {Step::Seconds15, Step::Minute}},
        {90 * Second + rounding, {Step::Seconds5, Step::Seconds30}},
        {45 * Second - rounding, {Step::Seconds5, Step::Seconds15}},
        {15 * Second + rounding, {Step::Second, Step::Seconds5}},
    };
    for (const auto &row : table) {
        if (days > row.LongerThan)
            return row.Steps;
    }
    return {Step::Second, Step::Second};
}

// Weeks, days and half hours leave short axes with few dates. These stand between them and the next finer
// steps, for which there is no room.
std::optional<AxisSteps> StepsBetween(const AxisSteps &steps, double days)
{
    constexpr double longestInHours = 3, longestInDays = 20;
    if ((steps.Label == Step::HalfDay || steps.Label == Step::Day) && days <= longestInHours)
        return AxisSteps{Step::Hours3, Step::Hours6};
    if (steps.Label == Step::QuarterMonth && days <= longestInDays)
        return AxisSteps{Step::Day, Step::Day, 2};
    if (steps.Label == Step::Minutes30 && days <= Hour)
        return AxisSteps{Step::Minutes5, Step::Minutes15};
    return std::nullopt;
}

// The shortest distance of two beginnings of a step, in days.
double DaysIn(Step step)
{
    constexpr double days[] = {7304,        3652,        1826,        730,        365,      90,
                               28,          7,           1,           1,          6 * Hour, 3 * Hour,
                               Hour,        30 * Minute, 15 * Minute, 5 * Minute, Minute,   30 * Second,
                               15 * Second, 5 * Second,  Second};
    return days[size_t(step)];
}

bool IsWeekend(const DateTimeRec &date)
{
    constexpr int sunday = 0, saturday = 6;
    return date.weekday == sunday || date.weekday == saturday;
}

// A beginning of a step on the axis.
struct DateTick {
    double Serial;    // its place, in the unit of the data
    DateTimeRec Date; // as its label shows it
    double X;
    bool AfterNight = false; // its label names the day, which has no midnight to do so
};

class DateAxis {
public:
    explicit DateAxis(SGraph &target, bool aboveGraph = false)
        : chart(target), above(aboveGraph),
          scale(aboveGraph && !target.DailyWindowMode ? target.TopXDrawn : target.XDrawn),
          settings(aboveGraph ? target.TopXAxis : target.XAxis), size(target.AxisNumberSize()),
          direction(!target.XNumbersVertical() ? LevelText
                    : target.XNumbersUpward    ? UpwardText
                                               : DownwardText)
    {
        if (chart.DailyWindowMode) {
            open = {chart.DailyWindowStartHour, chart.DailyWindowStartMinute, chart.DailyWindowEndHour};
            clock.emplace(chart);
        }
        steps = ChooseSteps();
        // Data that begin after the opening may have one such step left of their day.
        constexpr AxisSteps hours = {Step::Minutes30, Step::Hour};
        if (open && steps.Label > Step::Day && steps.Label < Step::Hour && HasRoom(hours) &&
            TicksOf(steps.Label).size() < 2)
            steps = hours;
        // A short session may pass between two full or half hours.
        if (open && steps.Label > Step::Day && TicksOf(steps.Label).empty())
            steps = {Step::Day, Step::Day};
    }

    int WidestLabel();
    void Draw(DeviceContext &dc, AxisPass pass);

private:
    AxisSteps ChooseSteps() const;
    bool HasRoom(const AxisSteps &wanted) const;
    int LabelDistance(Step step) const;
    double Spacing(Step step) const;
    double FirstDate() const;
    bool IsOpen(const DateTimeRec &date) const;
    std::vector<DateTick> TicksOf(Step step) const;
    std::vector<DateTick> Labels() const;
    std::string TextOf(const DateTick &tick);
    void DrawMarks(DeviceContext &dc, AxisPass pass) const;
    void DrawLines(DeviceContext &dc, AxisPass pass, const std::vector<DateTick> &labels) const;
    void DrawLabels(DeviceContext &dc, const std::vector<DateTick> &labels);
    int LineY() const { return above ? chart.GraphRect.top : chart.GraphRect.bottom; }
    int Outside(int distance) const { return above ? LineY() - distance : LineY() + distance; }

    SGraph &chart;
    const bool above; // the graph
    const DrawnScale &scale;
    const AxisScale &settings;
    const CharSize size;
    const TextDirection direction;
    std::optional<OpenHours> open;
    std::optional<LabelClock> clock; // the hours of a trading day are written by the chart's own settings
    AxisSteps steps;
};

// The finest steps for the length of the axis whose labels have room.
AxisSteps DateAxis::ChooseSteps() const
{
    constexpr int mostRounds = 200;
    constexpr int finer = 2;             // days without their nights leave room for more
    double days = scale.Max - scale.Min; // of a whole window with its nights
    const bool wholeWindow = open && !chart.Zoomed;
    if (wholeWindow && scale.Width < 1 - chart.DailyGap) // some hours, with a night between them
        days = scale.Width;
    else if (wholeWindow && chart.FirstSunday)
        days -= 2;
    AxisSteps chosen = StepsFor(days);
    std::vector<AxisSteps> crowded;
    for (int round = 0; round < mostRounds; ++round, days *= 1.1) {
        chosen = StepsFor(days);
        if (wholeWindow && days > 1)
            chosen = {Step(int(chosen.Mark) + finer), Step(int(chosen.Label) + finer)};
        if (HasRoom(chosen))
            break;
        crowded.push_back(chosen);
    }
    if (open)
        return chosen;
    const std::optional<AxisSteps> between = StepsBetween(chosen, scale.Max - scale.Min);
    if (between && HasRoom(*between))
        chosen = *between;
    // A small chart with large letters may lie between two such steps. Some labels of finer ones have room.
    const int width = chart.GraphRect.right - chart.GraphRect.left;
    const auto mayBeMissed = [&] { return width < 3 * Spacing(chosen.Label); };
    for (; !crowded.empty() && mayBeMissed() && TicksOf(chosen.Label).size() < 2; crowded.pop_back())
        chosen = crowded.back();
    return chosen;
}

bool DateAxis::HasRoom(const AxisSteps &wanted) const
{
    return LabelDistance(wanted.Label) <= Spacing(wanted.Label) * wanted.Every;
}

// Between the middles of neighbouring labels. The first one of a year or a day may be longer than the others.
int DateAxis::LabelDistance(Step step) const
{
    if (direction != LevelText)
        return size.Height;
    constexpr DateTimeRec usual = {3, 28, 101, 12, 30, 30, 3, 87}, first = {1, 24, 101, 0, 0, 0, 3, 24};
    const auto width = [&](const DateTimeRec &date) {
        return chart.MeasureTextWidth(
            {size, chart.WorkingStyle.LabelFont, chart.FormatDateTimeLabel(step, date, true)});
    };
    const int each = width(usual), besideFirst = (each + std::max(each, width(first))) / 2 + size.Width;
    // Only January has the longer label, and no month beside it is as short as February.
    return step == Step::Month ? std::max(each + size.Width, besideFirst * 28 / 31) : besideFirst;
}

double DateAxis::Spacing(Step step) const
{
    constexpr double workdays = 5 / 7.0;
    double days = DaysIn(step);
    if (open && step <= Step::HalfDay)
        days *= 1 - chart.DailyGap;
    if (open && step < Step::Day)
        days *= workdays;
    return days * scale.UnitsPerValue;
}

// A date near the low end, not after it.
double DateAxis::FirstDate() const
{
    return std::max(open ? chart.WithClosedHours(scale.Min) - Hour : scale.Min, 1.0);
}

bool DateAxis::IsOpen(const DateTimeRec &date) const
{
    const int minute = date.hour * 60 + date.minute;
    return !IsWeekend(date) && minute >= open->StartHour * 60 + open->StartMinute &&
           minute < chart.DailyWindowEndHour * 60 + chart.DailyWindowEndMinute;
}

std::vector<DateTick> DateAxis::TicksOf(Step step) const
{
    constexpr size_t mostTicks = 4000;
    constexpr int mostSteps = 100000;
    constexpr double rounding = 0.01; // logical units
    const RECT &graph = chart.GraphRect;
    std::vector<DateTick> ticks;
    CalendarWalk walk(FirstDate(), step, chart.DateTimeMode, open);
    for (int i = 0; i < mostSteps; ++i) {
        DateTick tick = {walk.Serial(), walk.Date(), 0};
        // Weeks and longer steps that begin at a weekend are seen from its end on.
        for (int day = 0; day < 2 && open && step < Step::Day && IsWeekend(tick.Date); ++day) {
            ++tick.Serial;
            QCdecipherserialdate(&tick.Serial, &tick.Date, chart.DateTimeMode);
        }
        const bool isOpen = !open || IsOpen(tick.Date);
        // Data keep the hour of winter all year; days and longer steps begin by the clock.
        if (step <= Step::Hours3 && chart.AdjustDaylightSaving(tick.Date)) {
            tick.Serial -= Hour;
            DateTimeRec winter = {};
            QCdecipherserialdate(&tick.Serial, &winter, chart.DateTimeMode);
            if (chart.AdjustDaylightSaving(winter)) // the text adds the hour again
                tick.Date = winter;
        }
        const double place = open ? chart.WithoutClosedHours(tick.Serial) : tick.Serial;
        tick.X = graph.left + (place - scale.Min) * scale.UnitsPerValue;
        // Closed hours have places that belong to the next day.
        if (isOpen && tick.X > graph.right + rounding)
            return ticks;
        if (isOpen && tick.X >= graph.left - rounding)
            ticks.push_back(tick);
        if (ticks.size() > mostTicks || !walk.Advance())
            break;
    }
    return {};
}

// Over many centuries rounder years remain.
std::vector<DateTick> DateAxis::Labels() const
{
    std::vector<DateTick> labels = TicksOf(steps.Label);
    if (steps.Every > 1) // the same days wherever the axis begins
        std::erase_if(labels,
                      [this](const DateTick &tick) { return std::llround(tick.Serial) % steps.Every; });
    for (size_t i = 1; open && steps.Label > Step::Hour && i < labels.size(); ++i)
        labels[i].AfterNight = std::floor(labels[i].Serial) != std::floor(labels[i - 1].Serial);
    if (steps.Label != Step::Years20)
        return labels;
    int years = 20;
    for (int factor : {5, 2, 5, 2, 5, 2, 5}) {
        if (LabelDistance(Step::Years20) <= Spacing(Step::Year) * years)
            break;
        years *= factor;
    }
    std::erase_if(labels, [years](const DateTick &tick) { return (tick.Date.year + 1900) % years != 0; });
    return labels;
}

std::string DateAxis::TextOf(const DateTick &tick)
{
    const bool namesDay = tick.AfterNight && chart.DateLabelFlag != SGraph::TwoDateRows;
    return chart.DateAxisText(namesDay ? Step::Day : steps.Label, tick.Date, true, tick.Serial, above);
}

int DateAxis::WidestLabel()
{
    int widest = 0;
    for (const DateTick &tick : Labels())
        widest =
            std::max(widest, chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, TextOf(tick), 1}));
    return widest;
}

void DateAxis::Draw(DeviceContext &dc, AxisPass pass)
{
    const StateGuard guard(dc);
    const RECT &graph = chart.GraphRect;
    const int half = chart.TextSize.Height / 2;
    if (chart.XAxisHotSpots)
        chart.HotSpotLists[AxesAndSeparators].Add(
            {graph.left, LineY() - half, graph.right, LineY() + half, HotSpotXAxisOrSeparator, above, 0});
    dc.SetBkMode(TRANSPARENT);
    const std::vector<DateTick> labels = Labels();
    DrawMarks(dc, pass);
    DrawLines(dc, pass, labels);
    if (pass != AxisPass::BehindData && !WithoutNumbers(settings.Display))
        DrawLabels(dc, labels);
}

// The small marks between the labels.
void DateAxis::DrawMarks(DeviceContext &dc, AxisPass pass) const
{
    constexpr int leastDistance = 3; // logical units
    const int style = settings.TickStyle;
    if (style == NoMinorTicks || (pass == AxisPass::InFrontOfData && style != TicksOutside) ||
        Spacing(steps.Mark) < leastDistance)
        return;
    const int length = chart.TextSize.Height / 3;
    dc.SelectPen(chart.MakeAxisPens().Axis);
    for (const DateTick &tick : TicksOf(steps.Mark)) {
        const int x = TruncToInt(tick.X);
        dc.MoveTo(x, LineY());
        dc.LineTo(x, Outside(style == TicksOutside ? length : -length));
    }
}

// A line across the graph or a short one, and the tick that leads to the label.
void DateAxis::DrawLines(DeviceContext &dc, AxisPass pass, const std::vector<DateTick> &labels) const
{
    const int line = LineY(), half = chart.TextSize.Height / 2;
    const bool hasGrid = ShowsXGrid(chart.WorkingPlotSet.GridLines) && !above;
    const int top = pass == AxisPass::InFrontOfData     ? line
                    : hasGrid                           ? chart.AxisRects[0].top
                    : settings.TickStyle == TicksInside ? Outside(-half)
                                                        : line;
    const AxisPens pens = chart.MakeAxisPens();
    for (const DateTick &tick : labels) {
        const int x = TruncToInt(tick.X);
        if (pass != AxisPass::BehindData && !WithoutNumbers(settings.Display)) {
            dc.SelectPen(pens.Axis);
            dc.MoveTo(x, line);
            dc.LineTo(x, Outside(half));
        }
        if (top != line) {
            dc.SelectPen(pens.Grid);
            chart.DrawGapLine(dc, x, top, line);
        }
    }
}

void DateAxis::DrawLabels(DeviceContext &dc, const std::vector<DateTick> &labels)
{
    bool isFirst = true;
    double end = -std::numeric_limits<double>::infinity();
    for (const DateTick &tick : labels) {
        const std::string text = TextOf(tick);
        if (isFirst && !above && settings.Display == 0 && chart.DateLabelFlag != SGraph::WithoutStartDate)
            chart.DrawStartDate(dc, steps.Label, chart.AdjustDaylightSaving(tick.Date).value_or(tick.Date),
                                text);
        isFirst = false;
        // A host's text may be longer than the date.
        const double half = direction == LevelText
                                ? chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text}) / 2.0
                                : size.Height / 2.0;
        if (tick.X - half < end)
            continue;
        end = tick.X + half + size.Width / 2.0;
        chart.DrawDateAxisText(dc, {direction, chart.GridNumberHotSpots != 0, above}, TruncToInt(tick.X),
                               text, tick.Serial);
    }
}

bool HasCalendar(const SGraph &chart)
{
    return HasDates(chart) && chart.XDrawn.Used && chart.XDrawn.UnitsPerValue > 0;
}

} // namespace

void SGraph::DrawXAxes(DeviceContext &dc, AxisPass pass)
{
    if (HasCalendar(*this)) {
        if (ShowsScale(XAxis.Display))
            DateAxis(*this).Draw(dc, pass);
        if (RepeatsDates(*this) && ShowsScale(TopXAxis.Display))
            DateAxis(*this, true).Draw(dc, pass);
    }
    BaseGrph::DrawXAxes(dc, pass);
}

int SGraph::MeasureDateTimeXAxis()
{
    return HasCalendar(*this) && !WithoutNumbers(XAxis.Display) ? DateAxis(*this).WidestLabel() : 0;
}
