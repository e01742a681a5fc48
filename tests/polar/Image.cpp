// What the image of a polar chart shows of its data.
#include "interaction/LiveChart.h"
#include "qccodes.h"
#include "types/polar/PGraph.h"

namespace {

constexpr COLORREF Red = 0x0000FF, Blue = 0xFF0000;

// Two subsets on the same side, far apart, without a grid that could cover them.
struct TwoArcs : LiveChart {
    TwoArcs() : LiveChart(QCPGRAPH, {{40, 40}, {90, 90}}, {{20, 70}, {20, 70}}, {500, 400})
    {
        const COLORREF colors[] = {Red, Blue};
        const unsigned thick[] = {9, 9};
        QCvset(Handle, QCP_dwaSUBSETCOLORS, colors, 2);
        QCvset(Handle, QCP_naSUBSETLINETYPES, thick, 2);
        QCnset(Handle, QCP_nGRIDLINES, 3);
    }
    bool HasLine(int subset) const
    {
        int axis = 0, x[2], y[2];
        for (int i = 0; i < 2; ++i) {
            double angle = i ? 70 : 20, radius = subset ? 90 : 40;
            QCconvpixeltograph(Handle, &axis, &x[i], &y[i], &angle, &radius, 0, 0, 1);
        }
        return ColorAt(Shown(), (x[0] + x[1]) / 2, (y[0] + y[1]) / 2) == (subset ? Blue : Red);
    }
};

} // namespace

TEST(PolarImage, DrawsEachSubsetByItsMethod)
{
    enum : unsigned { Line = 0, Points = 2, PointsLine = 17, Area = 3 };
    const unsigned cases[][2] = {
        {Line, Points}, {Points, Line}, {Points, PointsLine}, {PointsLine, Points}, {Area, Line}};
    for (const auto &methods : cases) {
        const TwoArcs live;
        QCvset(live.Handle, QCP_naSUBSETMETHODS, methods, 2);
        live.Set({});
        for (int subset = 0; subset < 2; ++subset) {
            const bool joined = methods[subset] == Line || methods[subset] == PointsLine;
            EXPECT_EQ(live.HasLine(subset), joined) << methods[0] << ", " << methods[1] << ": " << subset;
        }
    }
}

// A box nearly as wide as the graph leaves the grid nearly as it is, a host's zoom without a box entirely.
TEST(PolarImage, ShowsWideZoomBoxes)
{
    const TwoArcs live;
    live.Set({{QCP_nZOOMED, 1}});
    EXPECT_TRUE(live.HasLine(0) && live.HasLine(1));
    PGraph &chart = static_cast<PGraph &>(live.Chart());
    chart.PolarZoomFactor = 0.05f;
    chart.PolarZoomFractions = {-0.1f, 0};
    live.Set({});
    EXPECT_TRUE(live.HasLine(0) && live.HasLine(1));
}

TEST(PolarImage, TurnsPagesOfSubsets)
{
    const TwoArcs live;
    live.Set({{QCP_nSCROLLSUBSETS, 1}});
    EXPECT_TRUE(live.HasLine(0));
    EXPECT_FALSE(live.HasLine(1));
    SendMessageA(live.Handle, WM_VSCROLL, SB_LINEDOWN, 0);
    EXPECT_FALSE(live.HasLine(0));
    EXPECT_TRUE(live.HasLine(1));
}
