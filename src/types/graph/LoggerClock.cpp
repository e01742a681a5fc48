#include "types/graph/LoggerClock.h"

#include "graph2d/core/UsualDistance.h"
#include "types/graph/DateMarks.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>

namespace {

// Whole parts of an hour or of a day, in seconds.
constexpr int loggerIntervals[] = {1,    2,    3,    4,    5,     6,     10,    12,    15,    20,   30,
                                   45,   60,   90,   120,  180,   240,   300,   360,   600,   720,  900,
                                   1200, 1800, 3600, 7200, 10800, 14400, 21600, 28800, 43200, 86400};

// Its date in seconds; not a number where there is none.
double SecondsOfPoint(const Graph &chart, int point)
{
    const double date = chart.DateOfPoint(point);
    return IsDate(date) ? date * SecondsPerDay : std::nan("");
}

// Those of the first readings.
std::vector<double> FirstSeconds(const Graph &chart)
{
    constexpr size_t most = 200;
    std::vector<double> seconds;
    for (int point = 0; point < chart.PointCount && seconds.size() < most; ++point) {
        if (const double second = SecondsOfPoint(chart, point); !std::isnan(second))
            seconds.push_back(second);
    }
    return seconds;
}

// How long after the whole intervals readings come, between half an interval before and behind.
struct UsualDelay {
    double Mean, Variation;
};

// Nothing where they come at any time. Single ones that are farther off do not count.
std::optional<UsualDelay> FindDelay(std::vector<double> seconds, double interval, double mostOff)
{
    // The mean direction of a hand that goes round a dial once in an interval: the shorter, the more it
    // varies.
    const double turn = 2 * std::numbers::pi / interval;
    std::complex<double> sum;
    for (const double second : seconds)
        sum += std::polar(1.0, std::remainder(second, interval) * turn);
    if (seconds.empty() || !(std::abs(sum) >= 0.4 * double(seconds.size())))
        return std::nullopt;

    const double direction = std::arg(sum) / turn;
    for (double &second : seconds)
        second = std::remainder(second - direction, interval);
    const double middle = *UsualDistance(seconds);
    std::erase_if(seconds, [&](double second) { return std::abs(second - middle) > mostOff; });
    const auto meanOf = [&](const auto &value) {
        double total = 0;
        for (const double second : seconds)
            total += value(second);
        return total / double(seconds.size());
    };
    const double mean = meanOf([](double second) { return second; });
    return UsualDelay{std::remainder(direction + mean, interval),
                      std::sqrt(meanOf([mean](double second) { return (second - mean) * (second - mean); }))};
}

} // namespace

double LoggerClock::MeantBy(double serial) const
{
    if (Interval == 0)
        return serial;
    const double seconds = serial * SecondsPerDay;
    const double meant = std::round((seconds - Delay) / Interval) * Interval + Delay;
    return std::abs(meant - seconds) < MostOff ? meant / SecondsPerDay : serial;
}

std::optional<int> LoggerClock::RoundSecond(int second) const
{
    const int round = int(std::lround(double(second - Delay) / Interval)) * Interval;
    return 4 * std::abs(second - Delay - round) > Interval ? std::nullopt : std::optional(round);
}

double UsualInterval(const Graph &chart)
{
    const std::vector<double> distances = NeighbourDistances(
        chart.PointCount, [&chart](int point) { return std::round(SecondsOfPoint(chart, point)); });
    const double usual = UsualDistance(distances).value_or(SecondsPerDay);
    // Single readings of a logger may come at any distance: their mean is right.
    double sum = 0;
    int count = 0;
    for (const double distance : distances) {
        if (std::abs(distance - usual) < 0.6 * usual) {
            sum += distance;
            ++count;
        }
    }
    for (const int interval : loggerIntervals) {
        if (std::abs(sum - count * interval) < 0.04 * sum)
            return interval;
    }
    return usual;
}

LoggerClock FindLoggerClock(const Graph &chart, double interval)
{
    constexpr int minute = 60, finestOfSingles = 5 * minute;
    const bool isSingle = !chart.XDataDouble && chart.DateInterval == 0;
    if (isSingle && interval < 1.2 * finestOfSingles)
        return {finestOfSingles, 0, finestOfSingles};
    if (std::ranges::find(loggerIntervals, interval) == std::end(loggerIntervals))
        return {};

    // Half a minute is nothing to labels that tell minutes.
    LoggerClock clock = {int(interval), 0, isSingle ? finestOfSingles : minute / 2.0};
    const std::optional<UsualDelay> delay = FindDelay(FirstSeconds(chart), interval, clock.MostOff);
    if (!delay)
        return {};
    // Readings around a round time, or just before it, mean that one. A day that ends at midnight doesn't.
    const double roundTimes = std::min<double>(interval, minute);
    const double round = std::round(delay->Mean / roundTimes) * roundTimes;
    const double little = isSingle ? finestOfSingles : 3 + interval / 100;
    const bool isEarly =
        delay->Mean < 0 && delay->Mean > -little && interval >= minute && interval < SecondsPerDay;
    const bool isRound = isEarly || std::abs(delay->Mean - round) <= delay->Variation;
    clock.Delay = int(std::lround(isRound ? round : delay->Mean));
    if (clock.Delay < 0)
        clock.Delay += clock.Interval;
    return clock;
}
