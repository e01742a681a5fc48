// Dates made for the points of a Graph, and dates as texts.
#include "TestChart.h"

namespace {

// Expected dates come from QCcreateserialdate itself, so the tests that use them do not check that
// conversion.
double Serial(int year, int month, int day, int hour = 0, int minute = 0)
{
    const DateTimeRec date = {month, day, year - 1900, hour, minute, 0, 0, 0};
    double serial = 0;
    QCcreateserialdate(&serial, &date, 1);
    return serial;
}

DateTimeRec Date(int year, int month, int day, int hour = 0, int minute = 0, int second = 0)
{
    return {month, day, year - 1900, hour, minute, second, 0, 0};
}

} // namespace

TEST(DateData, Sequences)
{
    constexpr double hour = 1 / 24.0;
    const double monday = Serial(2024, 1, 1), thursday = monday + 3, friday = monday + 4,
                 saturday = monday + 5;
    const struct {
        const char *What;
        double Start;
        // A positive interval is in minutes, while -1, -2 and -3 step by days, weeks and months.
        // PointsPerDay says how many points come before the next day starts at the time of the
        // first one: two hourly points from 9:00 on a Friday are followed by Monday 9:00 when
        // weekends are skipped. With 24 an hourly series runs on past midnight. A start on a
        // Saturday stays, and only the points after it skip the weekend.
        int Interval, PointsPerDay;
        bool SkipWeekends;
        // Months keep the day of the start, not that of the point before: 30 January is followed
        // by 29 February and then by 30 March again. The number of dates listed is also the number
        // of points.
        std::vector<double> Dates;
    } cases[] = {
        {"days", friday + 0.5, -1, 0, false, {friday, saturday, saturday + 1}},
        {"working days", friday, -1, 0, true, {friday, monday + 7, monday + 8}},
        {"from Saturday", saturday, -1, 0, true, {saturday, monday + 7}},
        {"weeks", monday, -2, 0, true, {monday, monday + 7, monday + 14}},
        {"months",
         Serial(2023, 11, 15),
         -3,
         0,
         false,
         {Serial(2023, 11, 15), Serial(2023, 12, 15), Serial(2024, 1, 15), Serial(2024, 2, 15)}},
        {"ends of months",
         Serial(2023, 11, 30),
         -3,
         0,
         false,
         {Serial(2023, 11, 30), Serial(2023, 12, 30), Serial(2024, 1, 30), Serial(2024, 2, 29),
          Serial(2024, 3, 30)}},
        {"last days of months",
         Serial(2022, 12, 31),
         -3,
         0,
         false,
         {Serial(2022, 12, 31), Serial(2023, 1, 31), Serial(2023, 2, 28), Serial(2023, 3, 31),
          Serial(2023, 4, 30)}},
        {"office hours",
         friday + 9 * hour,
         60,
         2,
         true,
         {friday + 9 * hour, friday + 10 * hour, monday + 7 + 9 * hour, monday + 7 + 10 * hour}},
        {"through the night",
         monday + 22 * hour,
         60,
         24,
         false,
         {monday + 22 * hour, monday + 23 * hour, monday + 1, monday + 1 + hour}},
        {"through Friday night",
         friday + 23 * hour,
         60,
         24,
         true,
         {friday + 23 * hour, monday + 7, monday + 7 + hour}},
        {"through Thursday night", thursday + 23 * hour, 60, 24, true, {thursday + 23 * hour, friday}},
        {"no interval", monday, 0, 0, false, {0, 0}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.What);
        With<Graph> chart({std::vector<double>(c.Dates.size(), 1)});
        // The dates are read as doubles here. Near 45000 a float moves in steps of 1/256 of a day,
        // which is more than five minutes.
        chart.XDataDouble = 1;
        chart.DateTimeMode = 1;
        chart.DateStart = c.Start;
        chart.DateInterval = c.Interval;
        chart.DatePointsPerDay = c.PointsPerDay;
        chart.SkipWeekends = c.SkipWeekends;
        EXPECT_TRUE(chart.Reinitialize());
        ASSERT_EQ(chart.XDataD.GetSize(), int(c.Dates.size()));
        for (int i = 0; i < chart.XDataD.GetSize(); ++i)
            EXPECT_NEAR(chart.XDataD[i], c.Dates[size_t(i)], 1e-6) << "point " << i;
    }
}

TEST(DateData, KeepsMinutesAndContinues)
{
    With<Graph> chart({{1, 2, 3, 4}});
    chart.DateTimeMode = 1;
    chart.DateStart = Serial(2024, 1, 1, 9);
    chart.DateInterval = 1;
    EXPECT_TRUE(chart.Reinitialize());
    // Two more points are asked for without new dates, and the next run has to carry the series on
    // from the times it had.
    chart.PointCount = 6;
    EXPECT_TRUE(chart.Reinitialize());
    for (int point = 0; point < 6; ++point)
        EXPECT_NEAR(chart.DateOfPoint(point), Serial(2024, 1, 1, 9, point), 1e-6) << point;
    EXPECT_EQ(chart.DataArrays[DataX].GetSize(), 6);

    // However many points there were at first, the time of the first one counts until midnight.
    for (int pointsBefore : {2, 20}) {
        With<Graph> hourly({std::vector<double>(20, 1)});
        hourly.DateTimeMode = 1;
        hourly.DateStart = Serial(2024, 1, 1, 9);
        hourly.DateInterval = 60;
        hourly.DatePointsPerDay = 24;
        hourly.PointCount = pointsBefore;
        EXPECT_TRUE(hourly.Reinitialize());
        // Twenty hourly points from 9:00 end at 4:00 on the next day. DateStart has to end up at 0
        // whether the series passed midnight in the first run or only after it grew from 2 points.
        hourly.PointCount = 20;
        EXPECT_TRUE(hourly.Reinitialize());
        EXPECT_EQ(hourly.DateStart, 0) << pointsBefore;
    }

    // This list is shorter than the six points, and it is neither lengthened nor replaced by made
    // dates.
    chart.DataArrays[DataX] = {1000, 1001, 1002}; // the host's own
    EXPECT_TRUE(chart.Reinitialize());
    EXPECT_EQ(chart.DateOfPoint(1), 1001);
    EXPECT_EQ(chart.DataArrays[DataX].GetSize(), 3);
}

// Hosts show another time in the same chart.
TEST(DateData, FollowsNewSettings)
{
    With<Graph> chart({{1, 2, 3}});
    chart.DateTimeMode = 1;
    const double monday = Serial(2024, 1, 1), hour = 1 / 24.0;
    // Rebuilds one and the same chart, so a call starts from the dates that the one before has
    // left behind. The order of the steps below is part of the test.
    const auto expect = [&chart](const char *what, std::vector<double> dates) {
        EXPECT_TRUE(chart.Reinitialize()) << what;
        for (int point = 0; point < 3; ++point)
            EXPECT_NEAR(chart.DateOfPoint(point), dates[size_t(point)], 1e-6) << what << ' ' << point;
    };
    chart.DateStart = monday + 9 * hour;
    chart.DateInterval = 60;
    expect("hours", {monday + 9 * hour, monday + 10 * hour, monday + 11 * hour});
    chart.DateInterval = 30;
    expect("interval", {monday + 9 * hour, monday + 9.5 * hour, monday + 10 * hour});
    chart.DateStart = monday + 50;
    chart.DateInterval = -1;
    expect("start", {monday + 50, monday + 51, monday + 52});
    chart.DataArrays[DataX].RemoveAll();
    expect("without a list", {monday + 50, monday + 51, monday + 52});

    chart.DataArrays[DataX] = {1000, 1001, 1005};
    // A new start made new dates above, but a list that the host has put in comes first. The chart
    // therefore has to tell its own dates from those of a host.
    chart.DateStart = monday;
    expect("dates of the host", {1000, 1001, 1005});
}

TEST(DateText, DaylightSaving)
{
    // The second number picks the Sunday of the month: 1 is the first, and 5 the last even when
    // there are only four, as in March 2007. The end is given in daylight time: 3:00 there is 2:00
    // in the unadjusted dates, so 1:59 still moves on and 2:00 does not.
    const DateTimeRec southStart = {10, 1, 0, 2, 0, 0, 0, 0}, southEnd = {3, 5, 0, 3, 0, 0, 0, 0};
    const struct {
        // Where this is false, the rules a Graph starts with apply: from the first Sunday in April
        // at 2:00 to the last one in October.
        bool South;
        DateTimeRec Date;
        int Hour; // -1 not changed
    } cases[] = {
        {false, Date(2007, 4, 1, 1, 59), -1},  {false, Date(2007, 4, 1, 2, 0), 3},
        {false, Date(2007, 7, 31, 23, 0), 0},  {false, Date(2007, 10, 28, 0, 59), 1},
        {false, Date(2007, 10, 28, 1, 0), -1}, {false, Date(2007, 3, 31, 12, 0), -1},
        {false, Date(2007, 12, 1, 12, 0), -1}, {true, Date(2007, 1, 15, 12, 0), 13},
        {true, Date(2007, 6, 15, 12, 0), -1},  {true, Date(2007, 10, 7, 2, 0), 3},
        {true, Date(2007, 3, 25, 1, 59), 2},   {true, Date(2007, 3, 25, 2, 0), -1},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Date.month << '/' << c.Date.day << ' ' << c.Date.hour);
        Graph chart;
        chart.DateTimeMode = 1;
        // Without DstEnabled no date is adjusted, not even one in the middle of summer.
        EXPECT_FALSE(chart.AdjustDaylightSaving(c.Date));
        chart.DstEnabled = 1;
        if (c.South) {
            chart.DstStartRule = southStart;
            chart.DstEndRule = southEnd;
        }
        const auto adjusted = chart.AdjustDaylightSaving(c.Date);
        // -1 rather than 0 stands for no change, because 0 is a real result: 23:00 in July becomes
        // 0:00 of the next day.
        EXPECT_EQ(adjusted ? adjusted->hour : -1, c.Hour);
    }
}

TEST(DateText, Labels)
{
    using Step = DateTimeGranularity;
    struct Styles {
        int Year = 0, Month = 0, Day = 0, Hour = 0, Label = 0, Clock24 = 0;
    };
    const DateTimeRec monday = Date(1999, 7, 5), january = Date(1999, 1, 5), january2001 = Date(2001, 1, 1);
    const struct {
        Step Granularity;
        DateTimeRec Date;
        bool Detail;
        // At midnight an hour label gives way to the day, "5 Mon", unless a label flag of 2 asks
        // for "0". A Clock24 of 1 also turns the day around to "Mon 5", while HoursOnly24 changes
        // the hours alone.
        Styles Style;
        // Beside a month, the default year style shortens 1999 to 99 but writes 2001 in full. A
        // month of 0 or 13 gives an empty text, as there is no name for it.
        const char *Text;
    } cases[] = {
        {Step::Year, monday, false, {}, "1999"},
        {Step::Years5, monday, false, {.Year = 1}, "99"},
        {Step::Month, january, true, {}, "Jan 99"},
        {Step::Month, january2001, true, {}, "Jan 2001"},
        {Step::Month, january2001, true, {.Year = 1}, "Jan 01"},
        {Step::Month, january2001, true, {.Year = 2}, "Jan"},
        {Step::Quarter, monday, true, {.Month = 1}, "J"},
        {Step::Day, monday, false, {}, "5"},
        {Step::Day, monday, true, {}, "5 Mon"},
        {Step::Day, monday, true, {.Day = 1}, "5 M"},
        {Step::Day, monday, true, {.Day = 2}, "5"},
        {Step::Day, monday, true, {.Day = 3}, "M"},
        {Step::Day, monday, true, {.Clock24 = 1}, "Mon 5"},
        {Step::Hour, monday, false, {}, "5 Mon"},
        {Step::Hour, monday, false, {.Label = 2}, "0"},
        {Step::Hour, Date(1999, 7, 5, 9), false, {}, "9am"},
        {Step::Hour, Date(1999, 7, 5, 12), false, {}, "12pm"},
        {Step::Hour, Date(1999, 7, 5, 14), false, {}, "2pm"},
        {Step::Hour, Date(1999, 7, 5, 14), false, {.Hour = 1}, "2"},
        {Step::Hour, Date(1999, 7, 5, 14), false, {.Hour = 2}, "14:00"},
        {Step::Minutes15, Date(1999, 7, 5, 14, 5), false, {}, "2:05"},
        {Step::Minutes15, Date(1999, 7, 5, 14, 5), false, {.Clock24 = 1}, "14:05"},
        {Step::Minutes15, Date(1999, 7, 5, 14, 5), false, {.Label = 2, .Clock24 = 1}, "14:05"},
        {Step::Hour, Date(1999, 7, 5, 14), false, {.Clock24 = LocaleSettings::HoursOnly24}, "14:00"},
        {Step::Day, monday, true, {.Clock24 = LocaleSettings::HoursOnly24}, "5 Mon"},
        {Step::Minute, monday, false, {}, "5 Mon"},
        {Step::Second, Date(1999, 7, 5, 0, 0, 7), false, {}, "0:00:07"},
        {Step::Month, DateTimeRec{}, true, {}, ""},
        {Step::Month, DateTimeRec{13, 1, 99, 0, 0, 0, 0, 0}, true, {}, ""},
        {Step::Day, DateTimeRec{}, true, {}, "0"},
    };
    for (const auto &c : cases) {
        Graph chart;
        chart.DateTimeMode = 1;
        chart.DateYearStyle = c.Style.Year;
        chart.DateMonthNameStyle = c.Style.Month;
        chart.DateDayNameStyle = c.Style.Day;
        chart.DateHourStyle = c.Style.Hour;
        chart.DateLabelFlag = c.Style.Label;
        chart.Locale.TimeFormat24 = c.Style.Clock24;
        EXPECT_EQ(chart.FormatDateTimeLabel(c.Granularity, c.Date, c.Detail), c.Text);
    }
}

TEST(DateText, FullDates)
{
    Graph chart;
    const DateTimeRec date = Date(2001, 3, 5, 9, 7, 3);
    const char *const orders[] = {"3/5/2001 9:07", "5/3/2001 9:07", "2001/3/5 9:07"};
    for (int order = 0; order < 3; ++order) {
        chart.Locale.DateOrder = order;
        EXPECT_EQ(chart.FormatDateTimeText(date), orders[order]);
    }
    // The date order is still 2 from the last pass of the loop. The leading zero shows in the hour
    // but not in the month and day, and text style 1 adds the seconds.
    chart.Locale.LeadingZeroFlag = 1;
    chart.Locale.TimeSeparator = ".";
    chart.DateTextStyle = 1;
    EXPECT_EQ(chart.FormatDateTimeText(date), "2001/3/5 09.07:03");
}
