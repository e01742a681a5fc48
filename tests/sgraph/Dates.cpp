// Date axes: steps through the calendar, and the labels that an axis makes of them.
#include "ScienceChart.h"
#include "types/sgraph/Calendar.h"

#include <cmath>

namespace {

using Step = DateTimeGranularity;

// The record counts years from 1900, so 1789 is stored as -111. Dates before 1900 are passed with
// convention 2 here, and a chart that gets such a serial must be given the same one.
double Serial(int year, int month, int day, int hour = 0, int minute = 0, int convention = 1)
{
    const DateTimeRec date = {month, day, year - 1900, hour, minute, 0, 0, 0};
    double serial = 0;
    QCcreateserialdate(&serial, &date, convention);
    return serial;
}

// The way back from Serial, without seconds and without leading zeros, as in "2024-3-5 14:02". The
// convention must be the one that the serial was made with, or another date comes out.
std::string Text(double serial, int convention = 1)
{
    DateTimeRec date = {};
    QCdecipherserialdate(&serial, &date, convention);
    char text[40];
    std::snprintf(text, sizeof text, "%d-%d-%d %d:%02d", date.year + 1900, date.month, date.day, date.hour,
                  date.minute);
    return text;
}

// Its points lie at both ends.
class DateChart : public ScienceChart {
public:
    // The range is fixed to the two points, so the axis starts and ends exactly at low and high
    // and expected labels can be worked out from them. The convention is also the date mode of the
    // axis and has to fit both serials.
    DateChart(Extent size, double low, double high, int convention = 1) : ScienceChart(size)
    {
        SetData(1, {low, high}, {1, 2});
        SetXRange(low, high);
        Set({{QCP_nDATETIMEMODE, convention}});
    }
    // Joins the dates of all X numbers in the order in which XNumbers gives them. It reads what
    // was drawn, so Build comes first, and it needs the convention that the chart was made with.
    std::string Labels(int convention = 1) const
    {
        std::string texts;
        for (const Number &number : XNumbers())
            texts += (texts.empty() ? "" : ", ") + Text(number.Value, convention);
        return texts;
    }
};

} // namespace

// Most walks begin at the start of the unit that holds From: by quarters, 5 November 2023 gives 1
// October. Steps of twenty years are the exception here, as 2013 begins at 2020. Quarters of a
// month start on days 1, 8, 15 and 22, so their last one is longer than the others.
TEST(Calendar, StepsBeginWhereTheirUnitsDo)
{
    constexpr OpenHours open = {9, 30, 16};
    // Without hours a day runs round the clock. With them, steps of hours start each day at the
    // opening and go on at full hours, but not at one that is too close: after 9:30 or 9:15 comes
    // 11:00, not 10:00. Steps of minutes start at the full hour instead, so the next day begins at
    // 9:00 although it opens at 9:30.
    const struct {
        const char *Name;
        double From;
        Step Which;
        const char *Steps;
        std::optional<OpenHours> Hours = std::nullopt;
    } cases[] = {
        {"score of years", Serial(2013, 5, 6), Step::Years20, "2020-1-1 0:00, 2040-1-1 0:00"},
        {"quarters", Serial(2023, 11, 5), Step::Quarter, "2023-10-1 0:00, 2024-1-1 0:00"},
        {"months", Serial(2023, 12, 31), Step::Month, "2023-12-1 0:00, 2024-1-1 0:00"},
        {"quarters of a month", Serial(2024, 1, 30), Step::QuarterMonth,
         "2024-1-22 0:00, 2024-2-1 0:00, 2024-2-8 0:00"},
        {"leap day", Serial(2000, 2, 28, 7), Step::Day, "2000-2-28 0:00, 2000-2-29 0:00, 2000-3-1 0:00"},
        {"no leap day", Serial(1900, 2, 28, 7), Step::Day, "1900-2-28 0:00, 1900-3-1 0:00"},
        {"hours over midnight", Serial(2023, 12, 31, 22), Step::Hours6,
         "2023-12-31 0:00, 2023-12-31 6:00, 2023-12-31 12:00, 2023-12-31 18:00, 2024-1-1 0:00"},
        {"minutes", Serial(2024, 1, 1, 23, 40), Step::Minutes30,
         "2024-1-1 23:00, 2024-1-1 23:30, 2024-1-2 0:00"},
        {"trading hours", Serial(2024, 1, 31, 12), Step::Hour,
         "2024-1-31 9:30, 2024-1-31 11:00, 2024-1-31 12:00, 2024-1-31 13:00, 2024-1-31 14:00, 2024-1-31 "
         "15:00, 2024-2-1 9:30",
         open},
        {"from a quarter past", Serial(2024, 1, 31, 12), Step::Hour,
         "2024-1-31 9:15, 2024-1-31 11:00, 2024-1-31 12:00, 2024-1-31 13:00, 2024-1-31 14:00, 2024-1-31 "
         "15:00, 2024-2-1 9:15",
         OpenHours{9, 15, 16}},
        {"three from a quarter past", Serial(2024, 1, 31, 12), Step::Hours3,
         "2024-1-31 9:15, 2024-1-31 12:00, 2024-2-1 9:15", OpenHours{9, 15, 16}},
        {"their minutes", Serial(2024, 1, 31, 16), Step::Minutes30,
         "2024-1-31 16:00, 2024-1-31 16:30, 2024-2-1 9:00, 2024-2-1 9:30", open},
        {"three of them", Serial(2024, 1, 31, 12), Step::Hours3,
         "2024-1-31 9:30, 2024-1-31 12:00, 2024-2-1 9:30", open},
        {"six of them", Serial(2024, 1, 31, 12), Step::Hours6, "2024-1-31 9:30, 2024-2-1 9:30", open},
    };
    for (const auto &test : cases) {
        const std::string expected = test.Steps;
        CalendarWalk walk(test.From, test.Which, 1, test.Hours);
        std::string steps = Text(walk.Serial());
        // The expected text also limits the walk: it goes on only while the result is shorter. A
        // walk with wrong steps therefore ends too, and differs in the comparison.
        while (steps.size() < expected.size() && walk.Advance())
            steps += ", " + Text(walk.Serial());
        EXPECT_EQ(steps, expected) << test.Name;
    }
}

TEST(DateAxes, LabelsAreRoundForEveryLength)
{
    // The axis need not start with a label: one from 17:30 gets its first at 18:00, and one from
    // the year 17 in the year 100. The cases go from five minutes to a thousand years, and those
    // before 1900 use convention 2 for serials, chart and texts alike.
    const struct {
        double Low, High;
        const char *Labels;
        int Convention = 1;
    } cases[] = {
        {Serial(2024, 3, 5, 14, 2), Serial(2024, 3, 5, 14, 7),
         "2024-3-5 14:02, 2024-3-5 14:03, 2024-3-5 14:04, 2024-3-5 14:05, 2024-3-5 14:06, 2024-3-5 14:07"},
        {Serial(2024, 3, 5, 14), Serial(2024, 3, 5, 14, 15),
         "2024-3-5 14:00, 2024-3-5 14:05, 2024-3-5 14:10, 2024-3-5 14:15"},
        {Serial(2024, 2, 28, 17, 30), Serial(2024, 2, 29, 5),
         "2024-2-28 18:00, 2024-2-28 21:00, 2024-2-29 0:00, 2024-2-29 3:00"},
        {Serial(2024, 2, 20), Serial(2024, 3, 12), "2024-2-22 0:00, 2024-3-1 0:00, 2024-3-8 0:00"},
        {Serial(2024, 2, 25), Serial(2024, 3, 11),
         "2024-2-26 0:00, 2024-2-28 0:00, 2024-3-1 0:00, 2024-3-3 0:00, 2024-3-5 0:00, 2024-3-7 0:00, "
         "2024-3-9 0:00, 2024-3-11 0:00"},
        {Serial(2024, 3, 5), Serial(2024, 3, 7, 12),
         "2024-3-5 0:00, 2024-3-5 6:00, 2024-3-5 12:00, 2024-3-5 18:00, 2024-3-6 0:00, 2024-3-6 6:00, "
         "2024-3-6 12:00, 2024-3-6 18:00, 2024-3-7 0:00, 2024-3-7 6:00, 2024-3-7 12:00"},
        {Serial(2024, 3, 2), Serial(2024, 8, 1),
         "2024-4-1 0:00, 2024-5-1 0:00, 2024-6-1 0:00, 2024-7-1 0:00, 2024-8-1 0:00"},
        {Serial(2024, 1, 1), Serial(2025, 1, 1),
         "2024-1-1 0:00, 2024-4-1 0:00, 2024-7-1 0:00, 2024-10-1 0:00, 2025-1-1 0:00"},
        {Serial(1789, 7, 14, 0, 0, 2), Serial(1889, 7, 14, 0, 0, 2),
         "1800-1-1 0:00, 1820-1-1 0:00, 1840-1-1 0:00, 1860-1-1 0:00, 1880-1-1 0:00", 2},
        {Serial(17, 7, 14, 0, 0, 2), Serial(1017, 7, 14, 0, 0, 2),
         "100-1-1 0:00, 200-1-1 0:00, 300-1-1 0:00, 400-1-1 0:00, 500-1-1 0:00, 600-1-1 0:00, 700-1-1 0:00, "
         "800-1-1 0:00, 900-1-1 0:00, 1000-1-1 0:00",
         2},
    };
    for (const auto &test : cases) {
        const DateChart chart({600, 300}, test.Low, test.High, test.Convention);
        ASSERT_TRUE(chart.Build());
        EXPECT_EQ(chart.Labels(test.Convention), test.Labels);
    }
}

// Where there is room, longer axes have longer steps from these lengths on.
TEST(DateAxes, StepsGrowWithTheLength)
{
    // Months and years differ in length, so the shortest distance identifies a step: 28 days is
    // February, 90 the first quarter of a common year, 1826 five years with one leap day, and 7305
    // twenty years with five. An axis of 96 days still has quarters of a month, one of 97 has
    // months.
    const struct {
        int Days;         // of the longest axis with the shorter step
        int Step, Longer; // least days between two labels
    } cases[] = {{96, 7, 28},       {365, 28, 90},      {1095, 90, 365},
                 {3650, 365, 1826}, {9125, 1826, 3652}, {36500, 3652, 7305}};
    for (const auto &c : cases) {
        // Each length is tried as it is and with one day more, on either side of the change.
        for (const int more : {0, 1}) {
            const double low = Serial(1901, 1, 1);
            // The chart is this wide so that the length of time, and not the room for the texts,
            // decides on the step.
            const DateChart chart({2000, 300}, low, low + c.Days + more);
            ASSERT_TRUE(chart.Build());
            const std::vector<ScienceChart::Number> labels = chart.XNumbers();
            // The start value equals neither of the two expected steps in any case, so an axis
            // with fewer than two labels fails as well.
            double least = c.Days;
            for (size_t i = 1; i < labels.size(); ++i)
                least = std::min(least, labels[i].Value - labels[i - 1].Value);
            EXPECT_EQ(least, more ? c.Longer : c.Step) << c.Days + more << " days";
        }
    }
}

// From seconds to millennia, at any size, upright or level.
TEST(DateAxes, LabelsKeepApart)
{
    // A minute before midnight near the end of a year, so that even short axes cross into another
    // day. Convention 2 is used because the longest ones go on for more than two thousand years.
    const double low = Serial(1999, 12, 30, 23, 59, 2);
    // Lengths grow by a factor, from about 9 seconds on, so each scale of time gets some tries.
    for (double days = 1e-4; days < 8e5; days *= 1.7) {
        for (int width : {300, 3000}) {
            for (int vertical : {0, 1}) {
                SCOPED_TRACE(testing::Message()
                             << days << " days, " << width << " wide, vertical " << vertical);
                const DateChart chart({width, 300}, low, low + days, 2);
                chart.Set({{QCP_nPOINTLABELORIENTX, vertical}});
                ASSERT_TRUE(chart.Build());
                const std::vector<ScienceChart::Number> labels = chart.XNumbers();
                EXPECT_GE(labels.size(), 2u);
                for (size_t i = 1; i < labels.size(); ++i) {
                    EXPECT_GT(labels[i].Value, labels[i - 1].Value);
                    // The area of the left neighbour, reduced to the two edges that matter here.
                    const RECT left = {labels[i - 1].Area.left, 0, labels[i - 1].Area.right, 0};
                    // Upright texts are narrow, so their left edges need only half the height of a
                    // number between them. Level texts must not begin before the one to their left
                    // has ended.
                    if (vertical)
                        EXPECT_GE(labels[i].Area.left - left.left, chart.Chart().AxisNumberSize().Height / 2);
                    else
                        EXPECT_GE(labels[i].Area.left, left.right);
                }
            }
        }
    }
}

// In a small chart with large letters, steps with room for all their labels may be longer than the axis.
TEST(DateAxes, SmallChartsHaveDates)
{
    const double low = Serial(2024, 3, 5, 9, 20);
    // From about three minutes to almost eleven years.
    for (double days = 0.002; days < 4000; days *= 1.3) {
        const DateChart chart({240, 160}, low, low + days);
        chart.Set({{QCP_nFIXEDFONT, 1}, {QCP_nFONTSIZE, 2}});
        ASSERT_TRUE(chart.Build());
        const std::vector<ScienceChart::Number> labels = chart.XNumbers();
        // A step that fits all its labels but leaves only one on the axis would tell nothing of
        // its length, so two are required.
        EXPECT_GE(labels.size(), 2u) << days;
        for (size_t i = 1; i < labels.size(); ++i)
            EXPECT_GT(labels[i].Area.left, labels[i - 1].Area.right) << days;
    }
}

// In narrow charts steps become longer; no label is left out between others.
TEST(DateAxes, LabelsAreEvenlySpaced)
{
    // The data span ten seconds from noon on. The range is left to the chart, unlike in DateChart,
    // so the axis may extend beyond the points.
    const double noon = Serial(2024, 3, 1, 12);
    for (int width = 200; width < 400; width += 10) {
        for (int height = 150; height < 500; height += 10) {
            const ScienceChart chart({width, height});
            chart.SetData(1, {noon, noon + 10 / 86400.0}, {1, 2});
            chart.Set({{QCP_nDATETIMEMODE, 1}});
            ASSERT_TRUE(chart.Build());
            const std::vector<ScienceChart::Number> labels = chart.XNumbers();
            ASSERT_GE(labels.size(), 2u);
            // Each distance is compared with the first one; a label left out between others would
            // double it. The tolerance of 1e-6 days is less than a tenth of a second. ASSERT ends
            // the test at the first bad size, as hundreds of them are tried.
            for (size_t i = 2; i < labels.size(); ++i)
                ASSERT_NEAR(labels[i].Value - labels[i - 1].Value, labels[1].Value - labels[0].Value, 1e-6)
                    << width << " x " << height;
        }
    }
}

// Nights and weekends are left out: no label stands there, and days follow one another evenly.
TEST(DateAxes, TradingDaysHaveNoNights)
{
    std::vector<double> x;
    std::vector<float> y;
    for (int day : {1, 4, 5, 6, 7, 8, 11, 12}) { // from a Friday over two weekends to a Tuesday
        for (int halfHour = 0; halfHour <= 13; ++halfHour) {
            // Minutes above 59 carry over into hours: the last half hour, 13, gives 30 + 390 = 420
            // minutes after 9:00, which is 16:00.
            x.push_back(Serial(2024, 3, day, 9, 30 + 30 * halfHour));
            y.push_back(float(halfHour + 1));
        }
    }
    // The fields are month, day, year and hour: summer time starts on 1 January at 2:00, so that
    // it already applies to the data in March.
    constexpr DateTimeRec january = {1, 1, 0, 2, 0, 0, 0, 0};
    const ScienceChart chart({1800, 600});
    chart.SetData(1, x, y);
    chart.Set({{QCP_nDATETIMEMODE, 1}, {QCP_nDAILYWINDOW, 1}});
    // Times of the window are parts of a day: 9.5 / 24 is 9:30.
    chart.SetNumber(QCP_dDATESTART, 9.5 / 24);
    chart.SetNumber(QCP_dDAILYWINDOWEND, 16 / 24.0);
    // When clocks run an hour ahead of the data, days open earlier by those.
    QCvset(chart.Handle, QCP_structDSTSTART, &january, sizeof january);
    chart.Set({{QCP_nDST, 1}});
    ASSERT_TRUE(chart.Build());
    EXPECT_GE(chart.XNumbers().size(), 8u);
    // The checks below expect an opening at 9:30, which holds only without the shifted hour.
    chart.Set({{QCP_nDST, 0}});
    ASSERT_TRUE(chart.Build());
    std::vector<int> openings;
    for (const auto &[value, area] : chart.XNumbers()) {
        DateTimeRec date = {};
        QCdecipherserialdate(&value, &date, 1);
        // Weekdays 0 and 6, the weekend, both leave no remainder by 6. 570 minutes are 9:30, and
        // 16:00 itself gets no label, since the close of one day and the opening of the next fall
        // on the same place.
        EXPECT_TRUE(date.weekday % 6 != 0 && date.hour * 60 + date.minute >= 570 && date.hour < 16)
            << Text(value);
        // Only the label of the opening has the hour 9, so there is one for each day. Its middle
        // stands for the place of the day.
        if (date.hour == 9)
            openings.push_back((area.left + area.right) / 2);
    }
    ASSERT_GE(openings.size(), 8u);
    // All distances must equal the first, from Friday to Monday, as well as those between
    // weekdays. A weekend that took up room would make its distance longer. Two pixels are allowed
    // for rounding.
    for (size_t i = 2; i < openings.size(); ++i)
        EXPECT_NEAR(openings[i] - openings[i - 1], openings[1] - openings[0], 2);
}

TEST(DateAxes, EveryTradingDayHasItsMinutes)
{
    // A Thursday, a Friday and the following Monday, each open from 9:30 to 11:00. That makes
    // three labels for every day, with none at the close.
    const double first = Serial(2024, 3, 7, 9, 30), last = Serial(2024, 3, 11, 10, 30); // over a weekend
    const DateChart chart({900, 300}, first, last);
    chart.SetNumber(QCP_dDATESTART, 9.5 / 24);
    chart.SetNumber(QCP_dDAILYWINDOWEND, 11 / 24.0);
    chart.Set({{QCP_nDAILYWINDOW, 1}});
    ASSERT_TRUE(chart.Build());
    EXPECT_EQ(chart.Labels(), "2024-3-7 9:30, 2024-3-7 10:00, 2024-3-7 10:30, 2024-3-8 9:30, 2024-3-8 10:00, "
                              "2024-3-8 10:30, 2024-3-11 9:30, 2024-3-11 10:00, 2024-3-11 10:30");
}

TEST(DateAxes, PartsOfTradingDaysHaveTheirTimes)
{
    // The first axis has only ten minutes of Friday, so its labels begin with the opening on
    // Monday. The second lies within a single day and starts after the opening, so full hours
    // stand there alone, and 10:00 is passed over as in the walk through the calendar.
    const struct {
        double First, Last, Close;
        const char *Labels;
    } cases[] = {
        {Serial(2024, 3, 8, 15, 50), Serial(2024, 3, 11, 10, 30), 16 / 24.0,
         "2024-3-11 9:30, 2024-3-11 10:00, 2024-3-11 10:30"},
        {Serial(2024, 3, 8, 9, 45), Serial(2024, 3, 8, 17, 30), 17.5 / 24,
         "2024-3-8 11:00, 2024-3-8 12:00, 2024-3-8 13:00, 2024-3-8 14:00, 2024-3-8 15:00, 2024-3-8 16:00"},
    };
    for (const auto &c : cases) {
        const DateChart chart({600, 300}, c.First, c.Last);
        chart.SetNumber(QCP_dDATESTART, 9.5 / 24);
        chart.SetNumber(QCP_dDAILYWINDOWEND, c.Close);
        chart.Set({{QCP_nDAILYWINDOW, 1}});
        ASSERT_TRUE(chart.Build());
        EXPECT_EQ(chart.Labels(), c.Labels);
    }
}

// Whole days and weekends are closed where they begin.
TEST(DateAxes, FixedEndsMeanOpenHours)
{
    // First and Last are the open times that Low and High stand for. Wednesday to Saturday at 0:00
    // means Wednesday 9:30 to Friday 16:00. A start on Saturday moves on to Monday, and one at
    // 17:00 to the next morning. An end at 12:00 is in open hours and stays.
    const struct {
        double Low, High, First, Last;
    } cases[] = {
        {Serial(2024, 3, 6), Serial(2024, 3, 9), Serial(2024, 3, 6, 9, 30), Serial(2024, 3, 8, 16)},
        {Serial(2024, 3, 9), Serial(2024, 3, 13), Serial(2024, 3, 11, 9, 30), Serial(2024, 3, 12, 16)},
        {Serial(2024, 3, 6, 17), Serial(2024, 3, 7, 12), Serial(2024, 3, 7, 9, 30), Serial(2024, 3, 7, 12)},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(Text(c.Low));
        const DateChart chart({600, 300}, c.Low, c.High);
        chart.SetNumber(QCP_dDATESTART, 9.5 / 24);
        chart.SetNumber(QCP_dDAILYWINDOWEND, 16 / 24.0);
        chart.Set({{QCP_nDAILYWINDOW, 1}});
        ASSERT_TRUE(chart.Build());
        const SGraph &graph = chart.Chart();
        // With a daily window the axis counts open time only, so XDrawn holds no serials. Dates
        // have to go through WithoutClosedHours before they can be compared with its ends.
        EXPECT_NEAR(graph.WithoutClosedHours(c.First), graph.XDrawn.Min, 1e-6);
        EXPECT_NEAR(graph.WithoutClosedHours(c.Last), graph.XDrawn.Min + graph.XDrawn.Width, 1e-6);
    }
}

TEST(DateAxes, SessionsOfAnyLengthHaveDates)
{
    // Sessions go from twelve minutes to the whole day, which is the case of 0 with 24 hours. None
    // goes past midnight, so the end of the window stays at or below 1.
    for (const double open : {0.0, 9.5, 12.0, 15.75, 22.0}) {
        for (const double hours : {0.2, 0.5, 1.0, 1.9, 24 - open}) { // the last until midnight
            for (const int days : {0, 1, 2, 4}) {                    // from a Monday on
                SCOPED_TRACE(testing::Message() << open << " + " << hours << ", " << days);
                const double first = Serial(2024, 3, 4) + open / 24;
                const ScienceChart chart({600, 300});
                // The last point lies at 95% of the last session, still within open hours. From a
                // Monday, four days more reach Friday, so no weekend is involved.
                chart.SetData(1, {first, first + days + 0.95 * hours / 24}, {1, 2});
                chart.SetNumber(QCP_dDATESTART, open / 24);
                chart.SetNumber(QCP_dDAILYWINDOWEND, (open + hours) / 24);
                chart.Set({{QCP_nDATETIMEMODE, 1}, {QCP_nDAILYWINDOW, 1}});
                ASSERT_TRUE(chart.Build());
                // A span of days touches days + 1 sessions, so this asks for as many labels as
                // there are sessions.
                EXPECT_GT(int(chart.XNumbers().size()), days);
            }
        }
    }
}

TEST(DateAxes, ASingleDateStandsInItsDay)
{
    // With the window on, the dates at 0:00 and 23:59 lie outside the open hours from 9:00 to
    // 17:00, and only 9:36 lies within. One point has no width, so the chart must choose a range
    // around it.
    for (const int withHours : {0, 1}) {
        for (const double date :
             {Serial(2024, 3, 5), Serial(2024, 3, 5, 9, 36), Serial(2024, 3, 5, 23, 59)}) {
            const ScienceChart chart({600, 300});
            chart.SetData(1, {date}, {1});
            chart.SetNumber(QCP_dDATESTART, 9 / 24.0);
            chart.SetNumber(QCP_dDAILYWINDOWEND, 17 / 24.0);
            chart.Set({{QCP_nDATETIMEMODE, 1}, {QCP_nDAILYWINDOW, withHours}});
            ASSERT_TRUE(chart.Build());
            for (const auto &[value, area] : chart.XNumbers())
                EXPECT_NEAR(value, date, 2) << Text(date);
            // The loop above passes when there is no label at all, so that is checked apart.
            EXPECT_FALSE(chart.XNumbers().empty());
        }
    }
}

// Only data below 0 tell that they are no dates, whatever the axis shows before the first ones.
TEST(DateAxes, LiveChartsWaitForTheirDates)
{
    const double dates[] = {45000, 45001, 45002};
    // X values from before the first dates, each with the date mode that should remain: empty,
    // zero and small positive values keep it at 1, a negative one turns it to 0.
    const std::vector<std::pair<std::vector<double>, int>> before = {
        {{}, 1}, {{0, 0, 0}, 1}, {{0.5, 0.6, 0.7}, 1}, {{-1, 3, 4}, 0}};
    for (const auto &[values, mode] : before) {
        for (const int onlyVisible : {0, 1}) {
            const ScienceChart chart({600, 300});
            chart.SetData(1, {0, 0, 0}, {1, 2, 3});
            chart.Set({{QCP_nUSEVISIBLELISTS, onlyVisible}});
            QCvset(chart.Handle, QCP_daXDATA, values.data(), int(values.size()));
            // The mode is set once, before the dates arrive, and not again after them. It must
            // last through the Build with the early values.
            QCnset(chart.Handle, QCP_nDATETIMEMODE, 1);
            QCreinitializecustoms(chart.Handle);
            ASSERT_TRUE(chart.Build());
            EXPECT_EQ(chart.Get(QCP_nDATETIMEMODE), mode) << values.size() << ' ' << onlyVisible;
            QCvset(chart.Handle, QCP_daXDATA, dates, 3);
            ASSERT_TRUE(chart.Build());
            // A second chart has had its dates from the start and shows what the first should look
            // like by now.
            const ScienceChart dated({600, 300});
            dated.SetData(1, {45000, 45001, 45002}, {1, 2, 3});
            dated.Set({{QCP_nDATETIMEMODE, 1}, {QCP_nUSEVISIBLELISTS, onlyVisible}});
            ASSERT_TRUE(dated.Build());
            // The pictures must agree exactly where the mode was kept. Where it was dropped they
            // must differ, as the same numbers are then no dates.
            EXPECT_EQ(chart.Picture().Pixels == dated.Picture().Pixels, mode == 1)
                << values.size() << ' ' << onlyVisible;
        }
    }
}

// Microseconds in place of days, and other numbers that no calendar has.
TEST(DateAxes, ImpossibleDatesEnd)
{
    // The values stay finite when doubled, even 1e300. 5e-324 is the smallest positive double, so
    // 1.5 times and twice that round to the same number and two points coincide. With -1e18 the X
    // values fall from point to point.
    for (const double x : {1.3e16, 1e300, 9e15, 5e-324, -1e18}) {
        for (const int window : {0, 1}) {
            const ScienceChart chart({600, 300});
            chart.SetData(1, {x, x * 1.5, x * 2}, {1, 2, 3});
            chart.SetNumber(QCP_dDATESTART, 9 / 24.0);
            chart.SetNumber(QCP_dDAILYWINDOWEND, 17 / 24.0);
            chart.Set({{QCP_nDATETIMEMODE, 1}, {QCP_nDAILYWINDOW, window}, {QCP_nDST, 1}});
            EXPECT_TRUE(chart.Build()) << x;
        }
    }
}

// Spreadsheets count them as a part of day 0, which is no date.
TEST(DateAxes, TimesWithoutADateAreShown)
{
    // 0.375 is 9:00 without a day. The last pair starts with such a time and ends with a real
    // date, so both meet on one axis.
    for (const auto &[first, last] : {std::pair(0.375, 0.7), {0.01, 0.99}, {0.5, 40.0}}) {
        SCOPED_TRACE(last);
        const ScienceChart chart({600, 300});
        chart.SetData(1, {first, last}, {1, 2});
        chart.Set({{QCP_nDATETIMEMODE, 1}});
        ASSERT_TRUE(chart.Build());
        // The axis may not begin at day 1 and cut off the times before it.
        EXPECT_LE(chart.Chart().XDrawn.Min, first);
        EXPECT_GE(chart.XNumbers().size(), 4u);
    }
}

// Half of the first bar may stand before the first date.
TEST(DateAxes, BarsSince1900HaveTheirYears)
{
    // The first year and the years between two bars. With 50 there are only three bars, and half
    // the distance between them reaches back about 25 years before 1900.
    for (const auto &[first, every] : {std::pair(1901, 1), {1900, 1}, {1900, 10}, {1900, 50}}) {
        SCOPED_TRACE(testing::Message() << first << ", every " << every);
        std::vector<double> dates;
        for (int year = first; year <= 2020; year += every)
            dates.push_back(Serial(year, 1, 1));
        const ScienceChart chart({600, 300});
        chart.SetData(1, dates, std::vector<float>(dates.size(), 1));
        chart.Set({{QCP_nDATETIMEMODE, 1}, {QCP_nAXISMETHOD, 1}, {QCP_nCURSORPROMPT, 1}});
        ASSERT_TRUE(chart.Build());
        // At least a quarter of the distance between two dates must be free to the left, so that
        // the first bar is not cut at its date.
        EXPECT_LE(chart.Chart().XDrawn.Min, dates[0] - (dates[1] - dates[0]) / 4);
        EXPECT_GE(chart.XNumbers().size(), 4u);
        // The text looked for ends a year in 0 and goes on with 1 January at midnight, as in
        // "1950-1-1 0:00". Labels may therefore stand only at the beginning of decades.
        for (const auto &[value, area] : chart.XNumbers())
            EXPECT_NE(Text(value).find("0-1-1 0:00"), std::string::npos) << Text(value);
        const RECT &graph = chart.Chart().GraphRect;
        // The top left corner of the graph lies before the first date, where the prompt may not
        // show a date with slashes. A missing prompt is replaced by a slash and so fails too.
        const auto prompt = chart.Chart().GetPointPromptText({graph.left + 1, graph.top + 1});
        EXPECT_EQ(prompt.value_or("/").find('/'), std::string::npos) << *prompt;
    }
}

TEST(DateAxes, HoursAreLeftOutOfDatesOnly)
{
    // Plain numbers without a date mode; the picture taken now is what the window must leave
    // unchanged.
    const ScienceChart chart({600, 300});
    chart.SetData(1, {1, 4, 9}, {1, 3, 2});
    ASSERT_TRUE(chart.Build());
    const RgbImage numbers = chart.Picture();
    for (const double close : {0.0, 0.7}) { // without a window and with one
        chart.SetNumber(QCP_dDAILYWINDOWEND, close);
        chart.Set({{QCP_nDAILYWINDOW, 1}});
        ASSERT_TRUE(chart.Build());
        EXPECT_TRUE(chart.Picture().Pixels == numbers.Pixels) << close;
    }
    // The same chart now gets dates, with the daily window still on but its end at 0. That must
    // not close the days altogether: labels are still required.
    chart.SetData(1, {Serial(2024, 3, 4), Serial(2024, 3, 8)}, {1, 2}); // Monday to Friday
    chart.SetNumber(QCP_dDAILYWINDOWEND, 0);
    chart.Set({{QCP_nDATETIMEMODE, 1}});
    ASSERT_TRUE(chart.Build());
    EXPECT_GE(chart.XNumbers().size(), 4u);
}

// When the X axes change places, dates stay where they have room.
TEST(DateAxes, StandBelowTheGraph)
{
    const DateChart chart({600, 300}, Serial(2024, 1, 1), Serial(2025, 1, 1));
    // The swap alone would move the dates to the top; the mirror asks for numbers on both sides.
    chart.Set({{QCP_nSWAPXSIDES, 1}, {QCP_nTOPXMIRROR, 1}});
    ASSERT_TRUE(chart.Build());
    const RECT &graph = chart.Chart().GraphRect;
    std::vector<double> below, above;
    // The type of each area tells on which side the number stands. Numbers below must end within
    // the chart's height of 300 pixels, and those above may not start outside the picture.
    for (const auto &[value, area] : chart.XNumbers()) {
        if (area.type == HotSpotBottomNumber)
            EXPECT_TRUE(area.top > graph.bottom && area.bottom <= 300) << Text(value);
        else
            EXPECT_TRUE(area.top >= 0 && area.bottom < graph.top) << Text(value);
        (area.type == HotSpotBottomNumber ? below : above).push_back(value);
    }
    // Without this, two empty lists would count as equal below.
    EXPECT_GE(above.size(), 4u);
    EXPECT_EQ(above, below) << "the axis above repeats the dates";
}

// The clock changes on Sunday, 7 April 2024. Up to then days begin at 0:00 in the data; afterwards
// the clock is an hour ahead of them, so midnight is at 23:00 of the day before.
TEST(DateAxes, DaysBeginAnHourEarlierInSummer)
{
    const DateChart chart({600, 300}, Serial(2024, 4, 4), Serial(2024, 4, 10));
    chart.Set({{QCP_nDST, 1}});
    ASSERT_TRUE(chart.Build());
    EXPECT_EQ(chart.Labels(), "2024-4-4 0:00, 2024-4-5 0:00, 2024-4-6 0:00, 2024-4-7 0:00, 2024-4-7 23:00, "
                              "2024-4-8 23:00, 2024-4-9 23:00");
}

TEST(DateAxes, AreNeverLogarithmic)
{
    // The value 2 asks for a logarithmic axis, as in the test of contours. From 1 to 40000 all
    // values are positive, so only the date mode stands against it.
    for (const int scale : {0, 2}) {
        const DateChart chart({600, 300}, 1, 40000);
        chart.Set({{QCP_nXSCALE, scale}});
        ASSERT_TRUE(chart.Build());
        EXPECT_FALSE(chart.Chart().XDrawn.Log);
    }
}

TEST(DateAxes, WhatIsNoDateHasNoCalendar)
{
    // Parts of day 0, a range across 0, numbers far beyond any calendar, and one so short that its
    // ends are less than a tenth of a millisecond apart.
    const struct {
        double Low, High;
    } ranges[] = {{0, 1}, {0.2, 0.9}, {-5, 5}, {1e11, 1e12}, {1, 1e300}, {45000, 45000 + 1e-9}};
    for (const auto &[low, high] : ranges) {
        for (int convention : {1, 2, 3, 4, 7, -1, 2000000000}) {
            for (int dailyWindow : {0, 1}) {
                const DateChart chart({600, 300}, low, high, convention);
                chart.Set({{QCP_nDAILYWINDOW, dailyWindow}, {QCP_nDST, 1}});
                // Its result is left unchecked: whether such a chart can be built is open, but the
                // call has to return.
                chart.Build();
                // A step that is far too short for its range would fill the axis with labels;
                // fewer than 100 on 600 pixels rules that out.
                EXPECT_LT(chart.XNumbers().size(), 100u);
            }
        }
    }
}
