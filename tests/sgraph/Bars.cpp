// How wide the bars of an SGraph are beside data with other X values.
#include "ScienceChart.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

// They fill at least this share of their distance, and do not meet.
void ExpectBarsToFillTheirRoom(const SGraph &chart, int subset, size_t count)
{
    constexpr double leastShare = 0.4;
    std::vector<HotSpot> bars;
    for (const HotSpot &spot : chart.HotSpotLists[DataSpots]) {
        if (spot.id1 == subset)
            bars.push_back(spot);
    }
    std::sort(bars.begin(), bars.end(), [](const HotSpot &a, const HotSpot &b) { return a.left < b.left; });
    ASSERT_EQ(bars.size(), count);
    for (size_t i = 1; i < bars.size(); ++i) {
        const int distance = bars[i].left - bars[i - 1].left, width = bars[i].right - bars[i].left;
        EXPECT_LE(bars[i - 1].right, bars[i].left);
        EXPECT_GE(width, leastShare * distance) << i;
    }
}

} // namespace

// The scales have nothing in common.
TEST(Bars, ByTheTopAxisAreAsWideAsTheirDistancesAllow)
{
    constexpr int points = 31;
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
        ExpectBarsToFillTheirRoom(chart.Chart(), 0, points);
    }
}

// Two subsets at a time: bars by the top axis over a line, and bars that stand far apart.
TEST(Bars, ByTheTopAxisDoNotDependOnThoseOfOtherPages)
{
    constexpr size_t points = 31, far = 10;
    const HostChart<SGraph> host(QCSGRAPH, {900, 300}, true);
    HostChart<SGraph>::Values x(4, std::vector<float>(points)), y = x;
    for (size_t i = 0; i < points; ++i) {
        for (size_t subset : {0, 1, 2, 3}) {
            if (subset == 2 && i % far != 0)
                continue;
            x[subset][i] = float(i + 1) * (subset == 0 ? 1 : 1000);
            y[subset][i] = float(10 + i % 7);
        }
    }
    host.SetData(y);
    host.SetData(x, QCP_faXDATA);
    const unsigned methods[] = {3001, 0, 1, 0};
    QCvset(host.Handle, QCP_naSUBSETMETHODS, methods, 4);
    host.Set({{QCP_nPOINTHOTSPOTS, 1}, {QCP_nSCROLLSUBSETS, 2}});
    QCresetimage(host.Handle, 900, 300);
    ExpectBarsToFillTheirRoom(host.Chart(), 0, points);
    SendMessageA(host.Handle, WM_VSCROLL, SB_BOTTOM, 0);
    ExpectBarsToFillTheirRoom(host.Chart(), 2, 1 + points / far);
    SendMessageA(host.Handle, WM_VSCROLL, SB_TOP, 0);
    ExpectBarsToFillTheirRoom(host.Chart(), 0, points);
}
