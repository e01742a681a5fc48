// Which dates the axis of a Graph shows.
#include "SpecialChart.h"
#include "qccodes.h"
#include "support/HostChart.h"
#include "types/graph/DateMarks.h"

#include <cstring>
#include <set>

namespace {

// The result counts in days, so callers add minutes as n / 1440.0 and seconds as n / 86400.0.
// Without an hour and minute it is midnight; seconds can't be passed and have to be added
// afterwards.
double Serial(int year, int month, int day, int hour = 0, int minute = 0)
{
    // The record has the month first and counts years from 1900: 14 March 2001, 9:30 becomes {3,
    // 14, 101, 9, 30, 0, 0, 0}.
    const DateTimeRec date = {month, day, year - 1900, hour, minute, 0, 0, 0};
    double serial = 0;
    QCcreateserialdate(&serial, &date, 1);
    return serial;
}

// A chart with one set of data and dates on its horizontal axis. The dates follow from an interval
// and a start date or, where a test passes zeros for these, from X data that it adds itself. The
// values just run through 0 to 6 again and again, since the tests look at labels and not at the
// curve.
class DatedChart : public SpecialChart {
public:
    // A positive interval is in minutes and goes with the number of points in a day; -1 steps by
    // days, -2 by weeks and -3 by months, as the expected rows show. With SkipWeekends, Friday is
    // followed by Monday, so a test with weekends in its interval has to turn it off.
    DatedChart(int points, int interval, int pointsPerDay, double start)
        : SpecialChart(1, points, [](int, int point) { return point % 7; })
    {
        DateTimeMode = 1;
        DateInterval = interval;
        DatePointsPerDay = pointsPerDay;
        DateStart = start;
        SkipWeekends = 1;
        // Titles and legend would be among the texts that Draw returns, and Rows has no way to
        // tell them from dates.
        XAxis.Title = LeftAxis[0].Title = MainTitle = Subtitle = "";
        ShowLegend = 0;
    }

    // The rows inside the graph, below it, and with the start date, from left to right.
    std::string Rows(Extent size = {600, 400})
    {
        // Drawing also sets GraphRect for this size, which the loop below needs. Tests that ask
        // for FindDateMarks or DatesBelow do so after this call, on the chart as it was drawn.
        std::vector<DrawnText> texts = Draw(size);
        // Sorted by top edge and then by left edge, the texts read like lines on a page, in
        // whatever order they were drawn.
        std::sort(texts.begin(), texts.end(), [](const DrawnText &a, const DrawnText &b) {
            return std::pair(a.Area.top, a.Area.left) < std::pair(b.Area.top, b.Area.left);
        });
        std::string rows;
        const DrawnText *last = nullptr;
        for (const DrawnText &text : texts) {
            // A text that starts left of the graph and ends less than 8 pixels below its bottom
            // counts as a number of the vertical axis; the allowance is for the lowest number,
            // which may reach past the bottom line. A start date in the left margin stands lower
            // and is kept.
            const bool isNumber = text.Area.left < GraphRect.left && text.Area.bottom < GraphRect.bottom + 8;
            // A text that comes twice with the same left edge is listed once. It is compared with
            // the last text that was kept, because skipped ones leave last as it is.
            const bool isAgain = last && last->Text == text.Text && last->Area.left == text.Area.left;
            if (isNumber || isAgain || text.Text.empty())
                continue;
            // Texts with exactly the same top edge form a row and are joined by commas; a new top
            // edge brings a semicolon. So two labels above a start date give "14 Wed, 9:42; Mar
            // 2001".
            rows += !last ? "" : last->Area.top == text.Area.top ? ", " : "; ";
            rows += text.Text;
            last = &text;
        }
        return rows;
    }
};

} // namespace

// Goes through the units of the axis, from decades to minutes, at the default size of 600 by 400.
// The expected rows hold both the step that was chosen and the wording, so a change in text widths
// or margins can alter them too.
TEST(DateAxis, StepsFollowTheRoom)
{
    // Style 0 has one row of labels with the start date below; style 2 puts the larger unit in a
    // row of its own, which comes first here as it stands higher. For "half hours", 78 points of 5
    // minutes are 390 minutes, a single day from 9:30 to 15:55, with a label at every sixth point.
    // For "decades", 960 months from March 1925 on reach into 2005, and the labels start with the
    // first January, that of 1926.
    const struct {
        const char *What;
        int Points, Interval, PointsPerDay;
        double Start;
        int Style;
        const char *Rows;
    } cases[] = {
        {"decades", 960, -3, 0, Serial(1925, 3, 1), 0, "1926, 1936, 1946, 1956, 1966, 1976, 1986, 1996"},
        {"years", 60, -3, 0, Serial(2001, 3, 1), 0, "2002, 2003, 2004, 2005, 2006"},
        {"months of working days", 260, -1, 0, Serial(2001, 3, 14), 0,
         "Apr, May, Jun, Jul, Aug, Sep, Oct, Nov, Dec, 2002, Feb, Mar; 2001"},
        {"weeks", 13, -2, 0, Serial(2001, 3, 5), 2,
         "Mar 2001, Apr, May; 5, 12, 19, 26, 2, 9, 16, 23, 30, 7, 14, 21, 28"},
        {"working days", 10, -1, 0, Serial(2001, 3, 1), 0,
         "1 Thu, 2 Fri, 5 Mon, 6 Tue, 7 Wed, 8 Thu, 9 Fri, 12 Mon, 13 Tue, 14 Wed; Mar 2001"},
        {"hours of trade", 26, 30, 13, Serial(2001, 3, 14, 9, 30), 0,
         "14 Wed, 11am, 12pm, 1pm, 2pm, 3pm, 15 Thu, 11am, 12pm, 1pm, 2pm, 3pm; Mar 2001"},
        {"whole days", 72, 60, 24, Serial(2001, 3, 12), 0, "12 Mon, 13 Tue, 14 Wed; Mar 2001"},
        {"hours of whole days", 36, 60, 24, Serial(2001, 3, 12), 0,
         "12 Mon, 6am, 12pm, 6pm, 13 Tue, 6am; Mar 2001"},
        {"half hours", 78, 5, 78, Serial(2001, 3, 14, 9, 30), 0,
         "14 Wed, 10:00, 10:30, 11:00, 11:30, 12:00, 12:30, 1:00, 1:30, 2:00, 2:30, 3:00, 3:30; Mar 2001"},
        {"days without their nights", 16, 120, 8, Serial(2001, 3, 14, 7), 0,
         "14 Wed, 11:00, 1:00, 3:00, 5:00, 7:00, 15 Thu, 11:00, 1:00, 3:00, 5:00, 7:00; Mar 2001"},
        {"full hours", 16, 30, 16, Serial(2001, 3, 14, 9, 30), 0,
         "14 Wed, 11:00, 12:00, 1:00, 2:00, 3:00, 4:00, 5:00; Mar 2001"},
        {"minutes", 30, 1, 390, Serial(2001, 3, 14, 9, 30), 0,
         "14 Wed, 9:35, 9:40, 9:45, 9:50, 9:55; Mar 2001"},
        {"days under months", 66, -1, 0, Serial(2001, 3, 14), 2,
         "Apr 2001, May, Jun; 19, 26, 2, 9, 16, 23, 30, 7, 14, 21, 28, 4, 11"},
        {"hours under days", 26, 30, 13, Serial(2001, 3, 14, 9, 30), 2,
         "14 Wed Mar 2001, 15 Thu; 9, 10, 11, 12, 1, 2, 3, 9, 10, 11, 12, 1, 2, 3"},
        {"times under days", 78, 5, 78, Serial(2001, 3, 14, 9, 30), 2,
         "14 Wed Mar 2001; 9:30, 10:00, 10:30, 11:00, 11:30, 12:00, 12:30, 1:00, 1:30, 2:00, 2:30, 3:00, "
         "3:30"},
    };
    for (const auto &c : cases) {
        DatedChart chart(c.Points, c.Interval, c.PointsPerDay, c.Start);
        chart.DateLabelFlag = c.Style;
        EXPECT_EQ(chart.Rows(), c.Rows) << c.What;
    }
}

// In two rows, the first time of a day stands among the others.
TEST(DateAxis, TimesUnderTheirDayAreAsFarApartEverywhere)
{
    // In the first case 24 hourly points get a label at every second one, and midnight is written
    // as 0 like the other times. In the second, 14 points from 9:30 to 16:00 are labelled hourly
    // from 9:30 on, not at full hours.
    const struct {
        int Width, Points, Interval;
        double Start;
        const char *Rows;
    } cases[] = {
        {400, 24, 60, Serial(2001, 3, 14), "14 Wed Mar 2001; 0, 2, 4, 6, 8, 10, 12, 2, 4, 6, 8, 10"},
        {480, 14, 30, Serial(2001, 3, 14, 9, 30),
         "14 Wed Mar 2001; 9:30, 10:30, 11:30, 12:30, 1:30, 2:30, 3:30"},
    };
    for (const auto &c : cases) {
        // The number of points is also passed as the points in a day, so the whole chart lies
        // within 14 March.
        DatedChart chart(c.Points, c.Interval, c.Points, c.Start);
        chart.DateLabelFlag = Graph::TwoDateRows;
        chart.TextScale = 1.5f;
        EXPECT_EQ(chart.Rows({c.Width, 200}), c.Rows);
    }
}

// Data keep the hour of winter; days begin by the clock.
TEST(DateAxis, DaysBeginAtMidnightInSummer)
{
    // The 72 hourly points run from 11 July 0:00 to 13 July 23:00 in winter time. By the clock in
    // summer they are an hour later, so the last one is midnight of 14 July and still gets its
    // label.
    DatedChart chart(72, 60, 24, Serial(2001, 7, 11));
    // The last label, 14 July 2001, is a Saturday.
    chart.SkipWeekends = 0;
    chart.DstEnabled = 1;
    EXPECT_EQ(chart.Rows(), "12 Thu, 13 Fri, 14 Sat; Jul 2001");
    // The marks keep the date of the data while the labels show the clock: "12 Thu" belongs to the
    // point of 11 July, 23:00.
    const std::optional<DateMarks> marks = FindDateMarks(chart);
    for (const DateMark &mark : marks->Marks)
        EXPECT_EQ(mark.Point.Date.hour, 23);

    // 8:30 in winter time is 9:30 by the clock, so the labels have the same times as those of
    // "hours of trade" above, which start at 9:30 without summer time.
    DatedChart trade(26, 30, 13, Serial(2001, 7, 11, 8, 30));
    trade.DstEnabled = 1;
    EXPECT_EQ(trade.Rows(), "11 Wed, 11am, 12pm, 1pm, 2pm, 3pm, 12 Thu, 11am, 12pm, 1pm, 2pm, 3pm; Jul 2001");
}

// Checks distances instead of wording, for six kinds of dates in both styles at widths from 250 to
// 890. That finds a step which is too narrow at just a few widths.
TEST(DateAxis, LabelsStandACharacterApart)
{
    const struct {
        int Points, Interval, PointsPerDay;
    } cases[] = {{10, 60, 24}, {24, 60, 24}, {78, 5, 78}, {8, -1, 0}, {25, -3, 0}, {90, -1, 0}};
    for (const auto &c : cases) {
        for (int style : {0, 2}) {
            for (int width = 250; width < 900; width += 10) {
                DatedChart chart(c.Points, c.Interval, c.PointsPerDay, Serial(2001, 3, 14, 9));
                chart.DateLabelFlag = style;
                std::vector<DrawnText> labels;
                // Draw has to return the labels from left to right, as they aren't sorted here and
                // the loop below compares neighbours.
                for (const DrawnText &text : chart.Draw({width, 300})) {
                    // Just the row next to the graph is taken: texts that begin below its bottom
                    // by less than the height of a line. A second row and the start date lie
                    // farther down.
                    const int distance = text.Area.top - chart.GraphRect.bottom;
                    if (distance > 0 && distance < chart.TextSize.Height)
                        labels.push_back(text);
                }
                // With fewer than two labels the loop below would compare nothing and the case
                // would pass without a check.
                EXPECT_GT(labels.size(), 1u);
                for (size_t i = 1; i < labels.size(); ++i)
                    EXPECT_GE(labels[i].Area.left - labels[i - 1].Area.right, chart.TextSize.Width)
                        << labels[i].Text << ' ' << c.Points << " points, style " << style << ", width "
                        << width;
            }
        }
    }
}

// Here places count and not wording: with axis labels scaled by two and a source line added, the
// texts must stay apart from one another at both widths.
TEST(DateAxis, LargeLabelsLeaveRoomForTheStartDate)
{
    for (const Extent size : {Extent{400, 300}, Extent{700, 300}}) {
        DatedChart chart(10, 60, 24, Serial(2001, 3, 14, 9));
        chart.GridNumberScale = 2;
        chart.ExtraTitleLines[1].Add("Source: the office||");
        ExpectTextsApart(chart.Draw(size), size);
    }
}

// Dates less than a minute apart come from the X data alone. Labels stand at round times although
// the first reading is at 9:30:45: with 12 points 5 seconds apart, which end at 9:31:40, they are
// at 9:31:00, 9:31:15 and 9:31:30, after the day at the first point.
TEST(DateAxis, SecondsBetweenPoints)
{
    const struct {
        int Points, Seconds;
        const char *Rows;
    } cases[] = {
        {12, 5, "14 Wed, 9:31:00, 9:31:15, 9:31:30; Mar 2001"},
        {60, 10, "14 Wed, 9:32, 9:33, 9:34, 9:35, 9:36, 9:37, 9:38, 9:39, 9:40; Mar 2001"},
        {3600, 1,
         "14 Wed, 9:35, 9:40, 9:45, 9:50, 9:55, 10:00, 10:05, 10:10, 10:15, 10:20, 10:25, 10:30; Mar 2001"},
    };
    for (const auto &c : cases) {
        DatedChart chart(c.Points, 1, 0, Serial(2001, 3, 14));
        chart.Reinitialize();
        // An interval and a start date that were left in place would be a second source of dates
        // beside the X data.
        chart.DateInterval = 0;
        chart.DateStart = 0;
        for (int point = 0; point < c.Points; ++point)
            chart.XDataD.SetAt(point, Serial(2001, 3, 14, 9, 30) + (45 + point * c.Seconds) / 86400.0);
        const std::string rows = c.Rows;
        EXPECT_EQ(chart.Rows(), rows) << c.Points << " points";
        // Commas occur only in the row of labels, so one more than their number is the number of
        // labels: "14 Wed, 9:31:00, 9:31:15, 9:31:30; Mar 2001" has three commas and four labels.
        // The start date adds none.
        const auto labels = std::count(rows.begin(), rows.end(), ',') + 1;
        EXPECT_EQ(int(FindDateMarks(chart)->Marks.size()), labels) << "one line for each";
    }
}

// Labels tell their dates, whatever lies between the points: each follows from those before it.
TEST(DateAxis, DatesOfTheHostTellTheirRhythm)
{
    // Serial dates count days, so these are the parts of a day that the runs below are built from.
    constexpr double minute = 1 / 1440.0, second = minute / 60;
    // A series of evenly spaced dates. First is a serial date and Step a number of days, hence the
    // factors minute and second in the table; a Step of 1 is a day. Each repeats a date for
    // several points in a row.
    struct Run {
        double First, Step;   // minutes
        int Points, Each = 1; // on the same date
    };
    const double march = Serial(2001, 3, 14), june = Serial(2001, 6, 9), july = Serial(2001, 7, 11);
    // Lines is the number of marks, which can exceed that of the labels: "hours, then minutes" has
    // 20 marks and 6 labels. PageStart counts points from 1, so 801 after a run of 800 is the
    // first point of the next run. In "every seven minutes" a label names the first reading from a
    // full hour on: readings at 8:56 and 9:03 give 9:03, and 420 minutes after 8:00 one falls on
    // 3:00 exactly.
    const struct {
        const char *What;
        std::vector<Run> Runs;
        const char *Rows;
        size_t Lines;
        int Summer = 0;
        int PageStart = 0, PageLength = 0;
    } cases[] = {
        {"a reading soon after the last",
         {{march + 570 * minute, minute, 299}, {march + 868 * minute + second / 20, minute, 1}},
         "14 Wed, 10:00, 10:30, 11:00, 11:30, 12:00, 12:30, 1:00, 1:30, 2:00; Mar 2001",
         10},
        {"several readings a second",
         {{march + 570 * minute, second / 20, 300}},
         "14 Wed, 9:30:05, 9:30:10, 9:30:15; Mar 2001",
         4},
        {"ten values on each date",
         {{march, 1, 8, 10}},
         "14 Wed, 15 Thu, 16 Fri, 17 Sat, 18 Sun, 19 Mon, 20 Tue, 21 Wed; Mar 2001",
         8},
        {"every five minutes at odd times",
         {{march + 577 * minute, 5 * minute, 40}},
         "14 Wed, 10:02, 10:17, 10:32, 10:47, 11:02, 11:17, 11:32, 11:47, 12:02, 12:17, 12:32, 12:47; Mar "
         "2001",
         13},
        {"hours at half past",
         {{march + 1230 * minute, 60 * minute, 12}},
         "8:30, 9:30, 10:30, 11:30, 15 Thu, 1:30, 2:30, 3:30, 4:30, 5:30, 6:30, 7:30; 14 Wed Mar 2001",
         12},
        {"two readings", {{march + 577 * minute, 5 * minute, 2}}, "14 Wed, 9:42; Mar 2001", 2},
        {"days after a gap",
         {{Serial(2001, 4, 27), 1, 7}, {june, 1, 40}},
         "29 Sun, Jun, 17 Sun, 24 Sun, Jul, 8 Sun, 15 Sun; Apr 2001",
         8},
        {"days after years",
         {{march, 1, 5}, {Serial(2003, 3, 19), 1, 5}},
         "14 Wed, 15 Thu, 16 Fri, 17 Sat, 18 Sun, Mar 2003, 20 Thu, 21 Fri, 22 Sat, 23 Sun; Mar 2001",
         10},
        {"hours after a gap",
         {{march, 60 * minute, 30}, {june, 60 * minute, 30}},
         "14 Wed, 15 Thu, Jun, 10 Sun; Mar 2001",
         4},
        {"a clock that loses a fifth of a second each time",
         {{march + 540 * minute + 5 * second, 15 * minute - second / 5, 60}},
         "14 Wed, 11am, 2pm, 5pm, 8pm, 11pm; Mar 2001",
         6},
        {"a day at odd times, from midnight to midnight",
         {{march + 5 * minute, 15 * minute, 97}},
         "14 Wed, 2:05, 5:05, 8:05, 11:05, 2:05, 5:05, 8:05, 15 Thu; Mar 2001",
         9},
        {"hours of a day whose own label has no room",
         {{march, 360 * minute, 3}, {june + 1080 * minute, 360 * minute, 8}},
         "14 Wed, 6:00, 12:00, 9 Sat Jun, 10 Sun, 12:00, 6:00, 11 Mon, 6:00, 12:00; Mar 2001",
         11},
        {"a long last label",
         {{march, 15 * minute, 24}, {Serial(2003, 3, 19), 1, 1}},
         "14 Wed, 0:30, 1:00, 1:30, 2:00, 2:30, 3:00, 3:30, 4:00, 4:30, 19 Wed Mar 2003; Mar 2001",
         13},
        {"an hour before midnight of winter, in summer",
         {{july + 1380 * minute, 5 * minute, 12}},
         "12 Thu, 0:05, 0:10, 0:15, 0:20, 0:25, 0:30, 0:35, 0:40, 0:45, 0:50, 0:55; Jul 2001",
         12,
         1},
        {"every seven minutes",
         {{march + 480 * minute, 7 * minute, 100}},
         "14 Wed, 9:03, 10:06, 11:02, 12:05, 1:01, 2:04, 3:00, 4:03, 5:06, 6:02, 7:05; Mar 2001",
         12},
        {"every three days",
         {{march, 3, 24}},
         "20 Tue, 26 Mon, Apr, 10 Tue, 16 Mon, 22 Sun, May, 7 Mon, 13 Sun, 22 Tue; Mar 2001",
         10},
        {"tens of seconds, and one missing",
         {{march + 570 * minute, minute / 6, 18}, {march + 573 * minute + 10 * second, minute / 6, 30}},
         "14 Wed, 9:31, 9:32, 9:33, 9:34, 9:35, 9:36, 9:37, 9:38; Mar 2001",
         9},
        {"times of several days",
         {{march + 480 * minute, 15 * minute, 16},
          {march + 1 + 480 * minute, 15 * minute, 16},
          {march + 2 + 480 * minute, 15 * minute, 16},
          {march + 5 + 480 * minute, 15 * minute, 16},
          {march + 6 + 480 * minute, 15 * minute, 16}},
         "14 Wed, 15 Thu, 16 Fri, 19 Mon, 20 Tue; Mar 2001",
         5},
        {"days, and a last reading of today",
         {{march + 5, 1, 5},
          {march + 12, 1, 5},
          {march + 19, 1, 5},
          {march + 26, 1, 5},
          {march + 33.52, 1, 1}},
         "19 Mon, 26 Mon, Apr, 9 Mon, 16 Mon; Mar 2001",
         5},
        {"hours, and a last reading of today",
         {{march + 360 * minute, 60 * minute, 19}, {march + 1540 * minute, 1, 1}},
         "8am, 11am, 2pm, 5pm, 8pm, 15 Thu; 14 Wed Mar 2001",
         6},
        {"hours, then minutes",
         {{march + 1200 * minute, 60 * minute, 28}, {march + 2822 * minute, 2 * minute, 104}},
         "15 Thu, 2:00, 9:00, 16 Fri, 1:00, 2:00; Mar 2001",
         20},
        {"a logger that was started anew",
         {{march, 10 * minute, 61}, {march + 617 * minute, 10 * minute, 61}},
         "14 Wed, 2:00, 5:00, 8:00, 11:07, 2:07, 5:07, 8:07; Mar 2001",
         8},
        {"readings by hand",
         {{march + 479 * minute, 1, 1},
          {march + 1199 * minute, 1, 1},
          {march + 1926 * minute, 1, 1},
          {march + 2640 * minute, 1, 1},
          {march + 3361 * minute, 1, 1},
          {march + 4082 * minute, 1, 1}},
         "14 Wed, 7:59, 15 Thu, 8:00, 16 Fri, 8:02; Mar 2001",
         6},
        {"hours, and most readings at the first one",
         {{march + 540 * minute, 1, 1, 70}, {march + 600 * minute, 60 * minute, 30}},
         "12pm, 15 Thu, 12pm; 14 Wed Mar 2001",
         5},
        {"hours, and a few readings between them",
         {{march + 480 * minute, 60 * minute, 8}, {march + 905 * minute, 5 * minute, 5}},
         "14 Wed, 9:00, 10:00, 11:00, 12:00, 1:00, 2:00, 3:00, 3:05, 3:10, 3:15, 3:20, 3:25; Mar 2001",
         13},
        {"no room for the last time",
         {{march + 1304 * minute, 2 * minute, 400}},
         "10pm, 11pm, 15 Thu, 1am, 2am, 3am, 4am, 5am, 6am, 7am, 8am, 9am, 10am; 14 Wed Mar 2001",
         14},
        {"a page of days after many hours",
         {{march, 60 * minute, 800}, {june, 1, 100}},
         "Jun, 17 Sun, Jul, 15 Sun, 29 Sun, Aug, 19 Sun, Sep, 16 Sun; 2001",
         16,
         0,
         801,
         100},
        {"a page of hours after many days",
         {{march, 1, 800}, {june + 812, 60 * minute, 100}},
         "31 Sun, Sep, 2 Tue, 3 Wed; Aug 2003",
         4,
         0,
         802,
         99},
        {"a page of days after many months",
         {{march, 30.44, 400}, {march + 13000, 1, 100}},
         "17 Fri, Nov, 11 Tue, 21 Fri, Dec, 11 Thu, 21 Sun, 31 Wed, 10 Sat, 20 Tue; Oct 2036",
         20,
         0,
         402,
         99},
        {"a page of weeks and days",
         {{march - 128, 7, 20}, {march + 12, 1, 20}},
         "Feb, 19 Mon, Mar, 19 Mon, 27 Tue, 29 Thu, 31 Sat; 2001",
         13,
         0,
         14,
         13},
        {"many hours, then months",
         {{march, 60 * minute, 800}, {june, 30.44, 200}},
         "18 Sun, 25 Sun, Apr, 8 Sun, Feb 2012; Mar 2001",
         7},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.What);
        std::vector<double> dates;
        for (const Run &run : c.Runs) {
            // The division drops the remainder, so points that share a date follow one another:
            // with Each = 10, i from 0 to 9 gives First and i from 10 to 19 gives First + Step.
            // Eight dates make 80 points.
            for (int i = 0; i < run.Points * run.Each; ++i)
                dates.push_back(run.First + i / run.Each * run.Step);
        }
        // Interval, points per day and start are zero, so the dates of the runs are all that the
        // axis can go by.
        DatedChart chart(int(dates.size()), 0, 0, 0);
        chart.XDataDouble = 1;
        chart.XDataD.SetFromBuffer(dates.data(), int(dates.size()));
        chart.DstEnabled = c.Summer;
        chart.DefaultPlotSet.PointsPerPage = c.PageLength;
        // Cases without a page leave PointPage as the chart has set it instead of writing a zero.
        if (c.PageStart > 0)
            chart.PointPage = c.PageStart;
        EXPECT_EQ(chart.Rows(), c.Rows);
        EXPECT_EQ(FindDateMarks(chart)->Marks.size(), c.Lines);
    }
}

// Samples are taken now and then, and other readings are some days early or late.
TEST(DateAxis, SamplesHaveTheirDates)
{
    // The first sample of a month is named by the month and a later one by its day: days 183 and
    // 199 are 3 and 19 July and give "Jul, 19 Thu". A year takes the place of the month in the
    // same way. In "a year that begins in February", 1 February is labelled 2001, so the next
    // sample has to name the month itself: "26 Mon Feb".
    const struct {
        const char *What;
        std::vector<int> Days; // from 1 January 2001 on
        const char *Rows;
    } cases[] = {
        {"every few months",
         {111, 183, 199, 245, 269, 288},
         "22 Sun, Jul, 19 Thu, Sep, 27 Thu, Oct; Apr 2001"},
        {"every few weeks",
         {0, 3, 20, 25, 47, 72, 75, 90},
         "Jan 2001, 4 Thu, 21 Sun, 26 Fri, Feb, Mar, 17 Sat, Apr"},
        {"ends of months",
         {32, 58, 88, 120, 149, 182, 210},
         "Feb, 28 Wed, Mar, May, 30 Wed, Jul, 30 Mon; 2001"},
        {"weeks with holidays",
         {4, 11, 18, 24, 32, 39, 45, 53},
         "Jan 2001, 12 Fri, 19 Fri, 25 Thu, Feb, 9 Fri, 15 Thu, 23 Fri"},
        {"a year that begins in February",
         {-60, -31, -4, 31, 56, 88},
         "Nov, Dec, 28 Thu, 2001, 26 Mon Feb, Mar; 2000"},
        {"a year that its next sample needs",
         {-21, -7, -3, 48, 53, 112, 188, 221, 259, 291, 334, 379},
         "Dec, 25 Mon, 29 Fri, 2001, Apr, Jul, Aug, Sep, Oct, Dec, 2002; 2000"},
    };
    for (const auto &c : cases) {
        DatedChart chart(int(c.Days.size()), 0, 0, 0);
        for (const int day : c.Days)
            chart.XDataD.Add(Serial(2001, 1, 1) + day);
        EXPECT_EQ(chart.Rows(), c.Rows) << c.What;
    }
}

// The distance of the labels, whenever the logger began and though some readings are a second early or late.
TEST(DateAxis, LoggersHaveEvenLabels)
{
    // The offsets are in seconds and repeat after 11 readings. They are at most one second, which
    // is small even beside the shortest interval of 10 seconds.
    constexpr int points = 40, off[] = {0, 1, 0, -1, -1, 1, 0, 1, -1, 0, 1};
    // Twelve intervals, seven delays after midnight and two kinds of readings make 168 charts, so
    // the test asks for even distances and not for texts.
    for (const int interval : {10, 15, 20, 30, 60, 120, 300, 600, 900, 1200, 1800, 3600}) {
        for (const int delay : {0, 9, 30, 59, 437, 1799, 3599}) {
            for (const bool isExact : {true, false}) {
                SCOPED_TRACE(std::to_string(interval) + " s, from " + std::to_string(delay) +
                             (isExact ? "" : " about"));
                DatedChart chart(points, 0, 0, 0);
                for (int i = 0; i < points; ++i)
                    chart.XDataD.Add(Serial(2001, 3, 14) +
                                     (delay + i * interval + (isExact ? 0 : off[i % 11])) / 86400.0);
                // The texts aren't needed here; the call draws the chart before its marks are
                // looked up.
                chart.Rows();
                const std::optional<DateMarks> marks = FindDateMarks(chart);
                // Distances are counted in points. Times at places 7, 13 and 19 leave the single
                // value 6, and one uneven step would add a second value.
                std::set<int> distances;
                int last = 0;
                for (const DateMark &mark : marks->Marks) {
                    // Units finer than a day are times. The mark of a day sets last back to 0, so
                    // the steps to and from it aren't counted: a new day may begin between two
                    // regular times.
                    const bool isTime = mark.Unit > DateTimeGranularity::Day;
                    if (isTime && last > 0)
                        distances.insert(mark.Place - last);
                    last = isTime ? mark.Place : 0;
                }
                EXPECT_GT(marks->Marks.size(), 3u);
                // An empty set fails as well, so there must be at least two times in succession.
                EXPECT_EQ(distances.size(), 1u);
            }
        }
    }
}

// Readings mean round times though they miss them, and dates in single precision miss them by minutes.
TEST(DateAxis, TimesThatReadingsMean)
{
    // First and Step are minutes, First counted from midnight of 14 March, and the length of Off
    // is the number of readings. In "minutes" the second reading comes at 9:30:59 and is labelled
    // 9:31. In "seconds" the labels keep the second that was read: the tenth reading, due at
    // 9:31:30 but one second early, is 9:31:29.
    const struct {
        const char *What;
        double First, Step;      // minutes
        std::vector<double> Off; // seconds
        bool IsSingle;
        const char *Rows;
    } cases[] = {
        {"minutes",
         570,
         1,
         {0, -1, 1, -1, -1, 1, 0, -1},
         false,
         "14 Wed, 9:31, 9:32, 9:33, 9:34, 9:35, 9:36, 9:37; Mar 2001"},
        {"every ten seconds, from nine on", 570.15, 1 / 6.0, std::vector<double>(20), false,
         "14 Wed, 9:30:39, 9:31:09, 9:31:39, 9:32:09, 9:32:39, 9:33:09; Mar 2001"},
        {"seconds",
         570,
         1 / 6.0,
         {0, -1, -1, 0, -2, -1, 0, 1, -1, -1, 0, -2, -1, -1, 0, 1, -1, 0, -1, -1},
         false,
         "14 Wed, 9:30:30, 9:31:00, 9:31:29, 9:31:59, 9:32:31, 9:32:59; Mar 2001"},
        {"minutes some seconds off",
         570,
         1,
         {0, -5, 5, -4, 3, -5, -5, 4, 2, 1, -5, 5, -2, 3, -4, -5, 5, 0, -5, 2, -5, 3, -3, 4, -5},
         false,
         "14 Wed, 9:35, 9:40, 9:45, 9:50; Mar 2001"},
        {"fractions of a second late",
         570,
         1 / 12.0,
         {0.0, 0.1, 0.8, 0.6, 0.2, 0.8, 0.8, 0.1, 0.3, 0.6, 0.9, 0.8, 0.7, 0.0, 0.4, 0.2},
         false,
         "14 Wed, 9:30:15, 9:30:30, 9:30:45, 9:31:00, 9:31:15; Mar 2001"},
        {"always a little early", 599.95, 60, std::vector<double>(8), false,
         "14 Wed, 11:00, 12:00, 1:00, 2:00, 3:00, 4:00, 5:00; Mar 2001"},
        {"over midnight",
         1380,
         10,
         {0, -1, 1, -2, -1, 1, -1, 1, 0},
         false,
         "11:00, 11:10, 11:20, 11:30, 11:40, 11:50, 15 Thu, 0:10, 0:20; 14 Wed Mar 2001"},
        {"days about midnight",
         1440,
         1440,
         {0, 2, -1, -2, 1, 0, -3},
         false,
         "15 Thu, 16 Fri, 17 Sat, 18 Sun, 19 Mon, 20 Tue, 21 Wed; Mar 2001"},
        {"days that end at midnight", 1439.98, 1440, std::vector<double>(5), false,
         "14 Wed, 15 Thu, 16 Fri, 17 Sat, 18 Sun; Mar 2001"},
        {"hours in single precision", 547, 60, std::vector<double>(8), true,
         "14 Wed, 10:07, 11:07, 12:07, 1:07, 2:07, 3:07, 4:07; Mar 2001"},
        {"minutes in single precision", 540, 1, std::vector<double>(40), true,
         "14 Wed, 9:05, 9:10, 9:15, 9:25, 9:30, 9:35, 9:40; Mar 2001"},
        {"no logger",
         540,
         1,
         {0, 700, 900, 2500, 2600, 5000, 7000, 7100},
         false,
         "14 Wed, 9:12, 9:17, 9:44, 9:47, 10:28, 11:02, 11:05; Mar 2001"},
    };
    for (const auto &c : cases) {
        DatedChart chart(int(c.Off.size()), 0, 0, 0);
        chart.XDataDouble = !c.IsSingle;
        for (size_t i = 0; i < c.Off.size(); ++i) {
            // The sum is in minutes, with Off turned from seconds into minutes, and the division
            // by 1440 makes it a part of a day.
            const double date = Serial(2001, 3, 14) + (c.First + double(i) * c.Step + c.Off[i] / 60.0) / 1440;
            // A float has 24 significant bits, so between 32768 and 65536 day numbers move in
            // steps of 1/256 day, about 5.6 minutes. Neighbouring minutes can then become the same
            // date.
            if (c.IsSingle)
                chart.DataArrays[DataX].Add(float(date));
            else
                chart.XDataD.Add(date);
        }
        EXPECT_EQ(chart.Rows(), c.Rows) << c.What;
    }
}

// Figures come at the end of their years and quarters, and the first ones have labels like the others.
TEST(DateAxis, FirstFiguresAreNamedLikeTheOthers)
{
    // The last day of 2001 is labelled 2001 and not as the start of the next year. With quarters
    // the year replaces the letter of its first figure: after M, J, S and D, the figure of March
    // 2002 is labelled 2002.
    const struct {
        double First, Step;
        int Points;
        const char *Rows;
    } cases[] = {
        {Serial(2001, 12, 31), 365.25, 8, "2001, 2002, 2003, 2004, 2005, 2006, 2007, 2008; Dec 2001"},
        {Serial(2001, 6, 30), 365.25, 5, "2001, 2002, 2003, 2004, 2005; Jun 2001"},
        {Serial(2001, 3, 31), 91.31, 19,
         "M, J, S, D, 2002, J, S, D, 2003, J, S, D, 2004, J, S, D, 2005, J, S; 2001"},
    };
    for (const auto &c : cases) {
        DatedChart chart(c.Points, 0, 0, 0);
        // Steps below 100 days are the quarters; the yearly cases get 0.
        chart.DateMonthNameStyle = c.Step < 100; // one letter
        chart.XDataDouble = 1;
        // Rounding down takes off the part of a day that the average step adds: 31 March and 91.31
        // days become 30 June at midnight, and four steps, 365.24 days, lead to 31 March 2002.
        for (int i = 0; i < c.Points; ++i)
            chart.XDataD.Add(std::floor(c.First + i * c.Step));
        EXPECT_EQ(chart.Rows(), c.Rows);
    }
}

// At any width: a label at one of the points has others as many points before and behind, but at the ends.
TEST(DateAxis, EvenReadingsHaveEvenLabels)
{
    // Day is the number of readings in a day, four for six hours, and is given where the label of
    // a day may disturb the even distance. Then the pattern has to repeat from day to day; with 0
    // it has to repeat from one label to the next.
    const struct {
        const char *What;
        int Points, Style;
        double First, Step; // hours
        int Day;            // points; 0 where all labels are as far apart
    } cases[] = {
        {"hours under days", 34, Graph::TwoDateRows, 6, 1, 0},
        {"the same from an odd hour on", 34, Graph::TwoDateRows, 7, 1, 0},
        {"days under months", 31, Graph::TwoDateRows, 0, 24, 0},
        {"every six hours", 20, 0, 0, 6, 4},
        {"the same from noon on", 22, 0, 12, 6, 4},
        {"every eight hours", 18, 0, 0, 8, 3},
        {"twice a day", 18, 1, 0, 12, 2},
    };
    for (const auto &c : cases) {
        for (int width = 300; width < 1200; width += 20) {
            DatedChart chart(c.Points, 0, 0, 0);
            chart.DateLabelFlag = c.Style;
            chart.XDataDouble = 1;
            for (int i = 0; i < c.Points; ++i)
                chart.XDataD.Add(Serial(2001, 3, 1) + (c.First + i * c.Step) / 24);
            const std::string rows = chart.Rows({width, 300});
            std::set<int> places;
            for (const ShownDate &date : DatesBelow(chart))
                places.insert(date.Place);
            // This must end the test and not just report: with a single label,
            // std::next(places.begin()) below would be the end of the set and must not be read.
            ASSERT_GT(places.size(), 1u) << c.What;
            const int period = c.Day ? c.Day : *std::next(places.begin()) - *places.begin();
            const int ends = c.Day; // where labels are moved into the image
            // Places count from 1. With 20 points and 4 in a day, places 1 to 12 are compared with
            // 5 to 16, and the last four points are left out. Both directions are checked: a label
            // needs its partner, and a place without one must not have a partner with one.
            for (int place = 1; place + period + ends <= c.Points; ++place)
                EXPECT_EQ(places.contains(place), places.contains(place + period))
                    << c.What << ", width " << width << ": " << rows;
        }
    }
}

// Of a logger that reads at half past, hour by hour.
TEST(DateAxis, LiveChartsKeepTheirLabels)
{
    // Each size is a window that moves on by an hour 48 times, as when a host drops the oldest
    // reading and adds a new one. Neither the start nor a new midnight in the window may change
    // the number of labels by more than one.
    for (const int points : {24, 40}) {
        ptrdiff_t before = 0;
        for (int hour = 0; hour < 48; ++hour) {
            DatedChart chart(points, 0, 0, 0);
            chart.XDataDouble = 1;
            for (int i = 0; i < points; ++i)
                chart.XDataD.Add(Serial(2001, 3, 14, 0, 30) + (hour + i) / 24.0);
            const std::string rows = chart.Rows();
            const ptrdiff_t labels = std::count(rows.begin(), rows.end(), ',') + 1;
            EXPECT_GE(labels, 6) << rows;
            // A zero means that there is no chart before this one, as at the first hour of each
            // size.
            EXPECT_TRUE(before == 0 || std::abs(labels - before) <= 1) << rows;
            before = labels;
        }
    }
}

// Hosts leave out dates, settings or half of the digits.
TEST(DateAxis, AwkwardDates)
{
    const double start = Serial(2001, 3, 14, 9, 30);
    // Five days of trade with 13 half hours each, from Wednesday 14 March to Tuesday 20 March
    // without the weekend. The lambda gives a new chart to each block, so the settings of one
    // don't reach the next.
    const auto trade = [start] { return DatedChart(65, 30, 13, start); };
    const char *const days = "14 Wed, 12pm, 15 Thu, 12pm, 16 Fri, 12pm, 19 Mon, 12pm, 20 Tue, 12pm; Mar 2001";
    {
        DatedChart chart = trade();
        EXPECT_EQ(chart.Rows(), days);
    }
    {
        DatedChart chart = trade();
        chart.XDataDouble = 0;
        EXPECT_EQ(chart.Rows(), days) << "single precision";
    }
    {
        DatedChart chart = trade();
        // After this call the labels stay the same with interval and start set to zero, so the
        // dates are in the X data by then. The block goes on to remove them there.
        chart.Reinitialize();
        chart.DateInterval = chart.DatePointsPerDay = 0;
        chart.DateStart = 0;
        EXPECT_EQ(chart.Rows(), days) << "dates only";
        // Points 0 and 5 are 9:30 and noon of Wednesday, and 13 is the first reading of Thursday.
        // The labels of Wednesday and the noon of Thursday are gone, but "15 Thu" remains although
        // its first reading has no date.
        for (int point : {0, 1, 5, 13})
            chart.XDataD.SetAt(point, 0);
        EXPECT_EQ(chart.Rows(), "15 Thu, 16 Fri, 12pm, 19 Mon, 12pm, 20 Tue, 12pm; Mar 2001")
            << "missing dates";
        // With a zero at every point neither labels nor a start date are drawn, so the result is
        // empty.
        for (int point = 0; point < 65; ++point)
            chart.XDataD.SetAt(point, 0);
        EXPECT_EQ(chart.Rows(), "") << "no dates";
    }
    {
        // Half of the digits, and an interval of minutes that they can't tell.
        DatedChart chart(60, 1, 0, start);
        // Dates in steps of minutes can't show that readings are one minute apart. DateInterval =
        // 1 does, and so the labels have no gap, unlike those of "minutes in single precision"
        // above, where 9:20 is missing.
        for (int point = 0; point < 60; ++point)
            chart.DataArrays[DataX].Add(float(start + point / 1440.0));
        EXPECT_EQ(chart.Rows(),
                  "14 Wed, 9:35, 9:40, 9:45, 9:50, 9:55, 10:00, 10:05, 10:10, 10:15, 10:20, 10:25; Mar 2001");
    }
    {
        // From evening to morning, told by the dates or by their interval.
        const char *const night = "8:00, 9:00, 10:00, 11:00, 15 Thu, 1:00, 2:00, 3:00; 14 Wed Mar 2001";
        DatedChart chart(8, 60, 0, Serial(2001, 3, 14, 20));
        // The first label is a time, so the day moves into the start date: "14 Wed Mar 2001"
        // instead of "Mar 2001". Midnight is labelled with the new day, 15 Thu.
        EXPECT_EQ(chart.Rows(), night) << "interval only";
        // Nothing in this block adds dates, so from here on the chart has to use those it already
        // holds. The check above must therefore stay before this line.
        chart.DateInterval = 0;
        chart.DateStart = 0;
        EXPECT_EQ(chart.Rows(), night) << "dates of a night";
    }
    DatedChart page(260, -1, 0, start);
    // The page has 15 working days, from 23 March to 12 April. Its labels are the Mondays 26 March
    // and 9 April, and 2 April stands for its month.
    page.DefaultPlotSet.PointsPerPage = 15;
    page.PointPage = 8; // from 23 March on
    EXPECT_EQ(page.Rows(), "26 Mon, Apr, 9 Mon; Mar 2001") << "a page within a month";
}

// Short ones stand far apart for their width, yet nearer than a character where readings come more seldom
// from some time on.
TEST(DateAxis, HostsWriteTextsOfTheirOwn)
{
    HostChart<Graph> host(QCGRAPH, {300, 340}, true);
    // The host is told of a label before it is drawn and can replace its text. The record is read,
    // changed and written back, so its other fields stay as the chart has filled them; other
    // notifications are left alone.
    host.OnNotify = [&](int code) {
        CustomGridNumberRec label;
        if (code != NotifyCustomGridNumber)
            return;
        QCvget(host.Handle, QCP_structCUSTOMGRIDNUMBER, &label);
        // A single narrow letter makes the labels much shorter than the dates they replace.
        std::strcpy(label.Text, "i");
        QCvset(host.Handle, QCP_structCUSTOMGRIDNUMBER, &label, 1);
    };
    std::vector<double> dates(1, Serial(2001, 3, 14, 6));
    // The first 36 dates are two hours apart and the last ten a day apart, which makes 46.
    while (dates.size() < 46)
        dates.push_back(dates.back() + (dates.size() < 36 ? 1 / 12.0 : 1));
    host.SetData({std::vector<float>(dates.size(), 1)});
    QCvset(host.Handle, QCP_daXDATA, dates.data(), int(dates.size()));
    // The chart has to be told that the X data are doubles and dates, and to ask the host for the
    // texts of the horizontal axis; without the last setting the callback would have nothing to
    // replace.
    host.Set({{QCP_nDOUBLEXDATA, 1}, {QCP_nDATETIMEMODE, 1}, {QCP_nCUSTOMXGRIDNUMBERS, 1}});
    QCresetimage(host.Handle, 300, 340);
    // Labels that came too near to one another must not lead to an axis with a single label or
    // none.
    EXPECT_GT(DatesBelow(host.Chart()).size(), 1u);
}
