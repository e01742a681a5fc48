// Dates as texts: the labels of date axes, full dates for prompts and exports, and the hour of daylight
// saving.
#include "graph2d/BaseGrph.h"
#include "graph2d/core/DateNames.h"
#include "platform/kernel/Numbers.h"

#include <cmath>

namespace {

// Puts a zero before 0 to 9; negative and longer numbers stay as they are.
std::string TwoDigits(int number)
{
    return (number >= 0 && number < 10 ? "0" : "") + FormatInt(number);
}

std::string JoinWords(const std::string &first, const std::string &second)
{
    return first + (first.empty() || second.empty() ? "" : " ") + second;
}

// The record counts years from 1900; those of that century are written with two digits.
std::string YearText(int year)
{
    // Year 99 gives "99" and 124 gives "2024". The sum is made in 64 bits, so that large years do
    // not overflow.
    return FormatInt(year >= 0 && year <= 99 ? year : year + 1900LL);
}

// 0 is Sunday; -1 when the record holds no date.
int WeekdayOf(DateTimeRec date)
{
    constexpr int convention = 2; // its days are positive from the year 1 on
    double serial = 0;
    // The way through a serial date computes the weekday from year, month and day, whatever the
    // record held. It works on a copy, so the caller's record stays unchanged.
    QCcreateserialdate(&serial, &date, convention);
    date.weekday = -1;
    QCdecipherserialdate(&serial, &date, convention);
    return date.weekday;
}

// When daylight saving starts or ends in a year. The rule gives the week of the month, 5 for the last one.
double RuleDay(const DateTimeRec &rule, int year, int convention)
{
    constexpr int lastWeek = 5;
    DateTimeRec date = {};
    date.month = rule.month;
    date.day = 1;
    date.year = year;
    double day = 0;
    QCcreateserialdate(&day, &date, convention);
    QCdecipherserialdate(&day, &date, convention);
    // Goes from the first of the month to the first matching weekday, then on by whole weeks. For
    // the second Sunday of March 2024, the 1st is a Friday: (0 - 5 + 7) % 7 = 2 leads to the 3rd,
    // and one week more to the 10th.
    day += (int64_t(rule.weekday) - date.weekday + 7) % 7 + (rule.day - 1.0) * 7;
    QCdecipherserialdate(&day, &date, convention);
    // A fifth week may not exist: the last Sunday of October 2024 first comes out as 3 November,
    // and seven days less give 27 October.
    return rule.day == lastWeek && date.month != rule.month ? day - 7 : day;
}

// Writes one label of a date axis by the chart's settings.
class DateLabelWriter {
public:
    DateLabelWriter(const BaseGrph &chart, const DateTimeRec &date) : Chart(chart), Date(date) {}

    std::string Year() const
    {
        return Chart.DateYearStyle == TwoDigitYear ? ShortYear() : FormatInt(Date.year + 1900LL);
    }

    // Of the months, January alone carries the year, as in "Jan 2024", so that it marks the turn
    // of the year.
    std::string Month(bool withYear) const
    {
        constexpr int oneLetter = 1, noYear = 2;
        const std::string name =
            MonthName(Date.month, Chart.DateMonthNameStyle == oneLetter ? NameLength::OneLetter
                                                                        : NameLength::ThreeLetters);
        if (!withYear || Date.month != 1 || Chart.DateYearStyle == noYear)
            return name;
        return JoinWords(name, Chart.DateYearStyle == TwoDigitYear ? ShortYear() : YearText(Date.year));
    }

    std::string Day(bool withName) const
    {
        const std::string number = FormatInt(Date.day);
        if (!withName)
            return number;
        const bool letterOnly = Chart.DateDayNameStyle == LetterInsteadOfDay;
        const std::string name = DayName(letterOnly);
        // Name and number change places here: "Tue 5" instead of "5 Tue". The style with a letter
        // instead of the day drops the number in the other order alone.
        if (Chart.Locale.TimeFormat24 == 1)
            return JoinWords(name, number);
        return JoinWords(letterOnly ? "" : number, name);
    }

    std::string Hour() const
    {
        const bool windowStarts = Chart.DailyWindowMode && Date.hour == Chart.DailyWindowStartHour &&
                                  Date.minute == Chart.DailyWindowStartMinute;
        // The first label of a day, at midnight or at the start of the daily window, names the
        // day. With two date rows the labels remain plain times.
        if (!TimesOnly() && (Date.hour == 0 || windowStarts))
            return Day(true);
        constexpr int withoutAmPm = 1, fullDay = 2;
        if (Chart.Locale.TimeFormat24 || Chart.DateHourStyle == fullDay)
            return FormatInt(Date.hour) + Chart.Locale.TimeSeparator + TwoDigits(Date.minute);
        // Hour 15 becomes 3, while 12 stays 12 and takes the text for the afternoon. Minutes are
        // left out in this form.
        const std::string hour = FormatInt(Date.hour > 12 ? Date.hour - 12 : Date.hour);
        if (TimesOnly() || Chart.DateHourStyle == withoutAmPm)
            return hour;
        return hour + (Date.hour < 12 ? Chart.Locale.AmText : Chart.Locale.PmText);
    }

    std::string Minute() const
    {
        return !TimesOnly() && !Date.hour && !Date.minute ? Midnight() : HourAndMinute();
    }

    std::string Second() const
    {
        // Seconds count here too, or every label within the first minute of a day would name the
        // day.
        if (!TimesOnly() && !Date.hour && !Date.minute && !Date.second)
            return Midnight();
        return HourAndMinute() + Chart.Locale.TimeSeparator + TwoDigits(Date.second);
    }

private:
    enum { TwoDigitYear = 1 };                                      // DateYearStyle
    enum { OneLetterName = 1, NoName = 2, LetterInsteadOfDay = 3 }; // DateDayNameStyle

    bool TimesOnly() const { return Chart.DateLabelFlag == BaseGrph::TwoDateRows; }

    // The second remainder keeps years before 1900 positive: 124 gives "24", and -1, which is
    // 1899, gives "99".
    std::string ShortYear() const { return TwoDigits((Date.year % 100 + 100) % 100); }

    std::string DayName(bool oneLetter) const
    {
        if (Chart.DateDayNameStyle == NoName)
            return {};
        const bool letter = oneLetter || Chart.DateDayNameStyle == OneLetterName;
        return WeekdayName(WeekdayOf(Date), letter ? NameLength::OneLetter : NameLength::ThreeLetters);
    }

    // A new day among times.
    std::string Midnight() const
    {
        const std::string number = FormatInt(Date.day), name = DayName(false);
        return Chart.Locale.TimeFormat24 == 1 ? JoinWords(name, number) : JoinWords(number, name);
    }

    std::string HourAndMinute() const
    {
        constexpr int byLocale = 0, withoutAmPm = 1;
        const bool dateAxis = Chart.ObjectType == QCGRAPH
                                  ? Chart.DateTimeMode != 0
                                  : Chart.ObjectType == QCSGRAPH && Chart.DailyWindowMode;
        // The style without halves of the day forces twelve hours. Where the style leaves it to
        // the locale, twelve hours also need two date rows or a date axis. No text for the half of
        // the day follows, so 15:30 reads "3:30".
        const bool twelveHours =
            Chart.DateHourStyle == withoutAmPm ||
            (Chart.DateHourStyle == byLocale && !Chart.Locale.TimeFormat24 && (TimesOnly() || dateAxis));
        const int hour = twelveHours && Date.hour > 12 ? Date.hour - 12 : Date.hour;
        return FormatInt(hour) + Chart.Locale.TimeSeparator + TwoDigits(Date.minute);
    }

    const BaseGrph &Chart;
    // A reference, so the record has to outlive the writer.
    const DateTimeRec &Date;
};

} // namespace

// Returns the record one hour later while daylight saving is in force, and nothing when the date
// can be used as it is.
std::optional<DateTimeRec> BaseGrph::AdjustDaylightSaving(const DateTimeRec &date) const
{
    constexpr double hour = 1 / 24.0;
    constexpr double oneHourLater = 0.04166667824107; // and a millisecond, against rounding
    constexpr double sameMoment = 1e-6;
    const int start = DstStartRule.month, end = DstEndRule.month;
    // In the south the period runs over the end of the year.
    const bool inPeriod =
        start <= end ? date.month >= start && date.month <= end : date.month >= start || date.month <= end;
    if (!DstEnabled || !inPeriod)
        return std::nullopt;

    const int convention = DateTimeMode ? DateTimeMode : 1;
    double serial = 0;
    QCcreateserialdate(&serial, &date, convention);
    // A moment that rounding has put just before the change still counts as having reached it.
    const double moment = serial + sameMoment;
    if (date.month == start &&
        moment < RuleDay(DstStartRule, date.year, convention) + DstStartRule.hour * hour)
        return std::nullopt;
    // The clock goes back at an hour of daylight-saving time.
    if (date.month == end &&
        moment >= RuleDay(DstEndRule, date.year, convention) + (DstEndRule.hour - 1) * hour)
        return std::nullopt;

    DateTimeRec adjusted = date;
    serial += oneHourLater;
    QCdecipherserialdate(&serial, &adjusted, convention);
    return adjusted;
}

std::string BaseGrph::FormatDateTimeLabel(DateTimeGranularity step, const DateTimeRec &date,
                                          bool detail) const
{
    // The shift comes before the choice of text, so 23:00 in summer is labeled as the start of the
    // next day. The writer refers to this record, so it has to be a variable that lives until the
    // text is made.
    const DateTimeRec shown = AdjustDaylightSaving(date).value_or(date);
    const DateLabelWriter writer(*this, shown);
    // The tests rely on granularities running from coarse to fine; one that lies between two named
    // here is written in the finer form.
    if (step <= DateTimeGranularity::Year)
        return writer.Year();
    if (step <= DateTimeGranularity::Month)
        return writer.Month(detail);
    if (step <= DateTimeGranularity::Day)
        return writer.Day(detail);
    if (step <= DateTimeGranularity::Hour)
        return writer.Hour();
    if (step <= DateTimeGranularity::Minute)
        return writer.Minute();
    return writer.Second();
}

std::string BaseGrph::FormatDateTimeText(double serialDate) const
{
    DateTimeRec date = {};
    QCdecipherserialdate(&serialDate, &date, DateTimeMode);
    return FormatDateTimeText(date);
}

std::string BaseGrph::FormatDateTimeText(const DateTimeRec &date) const
{
    const DateTimeRec shown = AdjustDaylightSaving(date).value_or(date);
    const std::string &separator = Locale.DateSeparator;
    const std::string year = YearText(shown.year), month = FormatInt(shown.month), day = FormatInt(shown.day);
    enum { MonthFirst = 0, DayFirst = 1, YearFirst = 2 };

    std::string text;
    // Month first, 5 March 2024 at 14:07 reads "3/5/2024 14:07" with the usual separators. Any
    // other order value leaves the date out, and the text begins with the blank before the time.
    if (Locale.DateOrder == MonthFirst)
        text = month + separator + day + separator + year;
    else if (Locale.DateOrder == DayFirst)
        text = day + separator + month + separator + year;
    else if (Locale.DateOrder == YearFirst)
        text = year + separator + month + separator + day;
    // The flag concerns the hour alone; minutes have two digits in either case.
    text += ' ' + (Locale.LeadingZeroFlag ? TwoDigits(shown.hour) : FormatInt(shown.hour)) +
            Locale.TimeSeparator + TwoDigits(shown.minute);
    if (DateTextStyle)
        text += ':' + TwoDigits(shown.second);
    return text;
}
