// How wide the bars of an SGraph are beside data with other X values.
#include "ScienceChart.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

// From left to right.
std::vector<HotSpot> BarsOf(const ScienceChart &chart, int subset)
{
    std::vector<HotSpot> bars;
    for (const HotSpot &spot : chart.Chart().HotSpotLists[DataSpots]) {
        if (spot.id1 == subset)
            bars.push_back(spot);
    }
    std::sort(bars.begin(), bars.end(), [](const HotSpot &a, const HotSpot &b) { return a.left < b.left; });
    return bars;
}

} // namespace

// The scales have nothing in common.
TEST(Bars, ByTheTopAxisAreAsWideAsTheirDistancesAllow)
{
    constexpr int points = 31;
    const struct {
        const char *What;
        unsigned Below;
        int Step; // from one point below to the next
        double Scale;
        double LeastShare; // of the distance
    } cases[] = {
        {"a line with fewer points", 0, 10, 1000, 0.4},
        {"a line with as many", 0, 1, 0.001, 0.4},
    };
    for (const auto &test : cases) {
        SCOPED_TRACE(test.What);
        const ScienceChart chart({900, 300});
        std::vector<double> x(2 * points);
        std::vector<float> y(2 * points);
        for (int i = 0; i < points; ++i) {
            x[size_t(i)] = 1 + i;
            y[size_t(i)] = float(10 + i % 7);
            if (i % test.Step == 0) {
                x[size_t(points + i)] = (1 + i) * test.Scale;
                y[size_t(points + i)] = 12;
            }
        }
        chart.SetData(2, x, y);
        const unsigned methods[] = {3001, test.Below};
        QCvset(chart.Handle, QCP_naSUBSETMETHODS, methods, 2);
        chart.Set({{QCP_nPOINTHOTSPOTS, 1}});
        ASSERT_TRUE(chart.Build());

        const std::vector<HotSpot> bars = BarsOf(chart, 0);
        ASSERT_EQ(bars.size(), size_t(points));
        for (size_t i = 1; i < bars.size(); ++i) {
            const int distance = bars[i].left - bars[i - 1].left, width = bars[i].right - bars[i].left;
            EXPECT_LE(bars[i - 1].right, bars[i].left);
            EXPECT_GE(width, test.LeastShare * distance) << i;
        }
    }
}
