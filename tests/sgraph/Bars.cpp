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
    constexpr double leastShare = 0.4; // of the distance
    const struct {
        const char *What;
        int Step; // from one point below to the next
        double Scale;
    } cases[] = {
        {"a line with fewer points", 10, 1000},
        {"a line with as many", 1, 0.001},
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
        const unsigned methods[] = {3001, 0};
        QCvset(chart.Handle, QCP_naSUBSETMETHODS, methods, 2);
        chart.Set({{QCP_nPOINTHOTSPOTS, 1}});
        ASSERT_TRUE(chart.Build());

        const std::vector<HotSpot> bars = BarsOf(chart, 0);
        ASSERT_EQ(bars.size(), size_t(points));
        for (size_t i = 1; i < bars.size(); ++i) {
            const int distance = bars[i].left - bars[i - 1].left, width = bars[i].right - bars[i].left;
            EXPECT_LE(bars[i - 1].right, bars[i].left);
            EXPECT_GE(width, leastShare * distance) << i;
        }
    }
}
