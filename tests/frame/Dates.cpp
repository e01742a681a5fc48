// Serial dates against known days, and every day of the documented spans there and back.
#include "qcgrpcs.h"

#include <gtest/gtest.h>

#include <cstring>

namespace {

// Converts calendar dates to serial day numbers and back under the two conventions, 1 and 2. The
// results are compared with known days, with the value that a round trip started from, or with a
// preset value that must survive input which cannot be converted.
TEST(SerialDates, KnownDays)
{
    // Years count from 1900, so -1 is 1899 and -1899 is the year 1. The time is the fraction of a
    // day: 12:30:15 is 45015 of 86400 seconds, or 0.521006944. January 32 is 36526 + 31 = 36557.
    const struct {
        DateTimeRec Date;
        int Convention;
        double Serial;
    } cases[] = {
        {{12, 30, -1, 0, 0, 0, 0, 0}, 1, 0},     {{12, 31, -1, 0, 0, 0, 0, 0}, 1, 1},
        {{1, 1, 0, 0, 0, 0, 0, 0}, 1, 2},        {{1, 1, 100, 12, 30, 15, 0, 0}, 1, 36526.521006944444},
        {{1, 1, 100, 0, 0, 0, 0, 0}, 2, 730120}, {{1, 1, -1899, 0, 0, 0, 0, 0}, 2, 1},
        {{1, 32, 100, 0, 0, 0, 0, 0}, 1, 36557}, // carries into February
    };
    for (const auto &c : cases) {
        // No case expects -5, so a call that writes nothing is noticed.
        double serial = -5;
        QCcreateserialdate(&serial, &c.Date, c.Convention);
        EXPECT_NEAR(serial, c.Serial, 1e-9);
    }
}

TEST(SerialDates, EveryDayAndSecondComesBack)
{
    const struct {
        int Convention;
        double First, Last;
        int Weekday; // of the first day
    } spans[] = {{1, 1, 546'800, 0}, {2, 549'000, 1'100'000, 4}};
    for (const auto &span : spans) {
        int weekday = span.Weekday;
        // The weekday is counted along independently of the library, with 0 for Sunday, and wraps
        // after 6.
        for (double day = span.First; day <= span.Last; ++day, weekday = (weekday + 1) % 7) {
            DateTimeRec date = {};
            double back = 0;
            QCdecipherserialdate(&day, &date, span.Convention);
            QCcreateserialdate(&back, &date, span.Convention);
            ASSERT_EQ(back, day);
            ASSERT_EQ(date.weekday, weekday) << day;
        }
    }
    for (int second = 0; second < 86400; ++second) {
        // A leap day, so the last field is 31 + 29 = 60. Second 3725 becomes 1:02:05. The
        // comparison of the whole record also covers the weekday and the day of the year.
        const DateTimeRec date = {2, 29, 124, second / 3600, second / 60 % 60, second % 60, 4, 60};
        DateTimeRec back = {};
        double serial = 0;
        QCcreateserialdate(&serial, &date, 1);
        QCdecipherserialdate(&serial, &back, 1);
        ASSERT_EQ(memcmp(&back, &date, sizeof date), 0) << second;
    }
}

TEST(SerialDates, LeaveWhatTheyCannotConvert)
{
    const DateTimeRec noMonth = {13, 1, 100, 0, 0, 0, 0, 0}, good = {1, 1, 100, 0, 0, 0, 0, 0};
    double serial = 5;
    // Neither month 13 nor convention 0 may touch the result, which therefore keeps its 5.
    QCcreateserialdate(&serial, &noMonth, 1);
    QCcreateserialdate(&serial, &good, 0);
    EXPECT_EQ(serial, 5);

    DateTimeRec date = {9, 9, 9, 9, 9, 9, 9, 9};
    // A serial of 0 leaves even the time alone. 0.25 is six o'clock without a day, so the hour
    // changes and the month does not.
    const double none = 0, morning = 0.25;
    QCdecipherserialdate(&none, &date, 1);
    EXPECT_EQ(date.hour, 9);
    QCdecipherserialdate(&morning, &date, 1);
    EXPECT_EQ(date.hour, 6);
    EXPECT_EQ(date.month, 9); // only the time is known
}

} // namespace
