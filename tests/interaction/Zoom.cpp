// The zoom box: what it shows, what it refuses, and the way back.
#include "chart/interact/Drag.h"
#include "chart/menu/Commands.h"
#include "graph2d/core/ShownScales.h"
#include "interaction/LiveChart.h"
#include "qccodes.h"

#include <cmath>

namespace {

// Packs a place as mouse messages carry it, x in the low word and y in the high word. Neither may
// be negative: the sign bits of x would run over y.
constexpr LPARAM At(POINT place)
{
    return place.x | place.y << 16;
}

// A chart that can be zoomed both ways, with the mouse movements to do it. Places are given as
// shares of the graph, so the tests do not depend on its size in pixels.
struct Zooming : LiveChart {
    // A scientific graph gets X values from 0 up; the other types get none. With the usual 20
    // points, the values of each subset run from 5 to 24.
    explicit Zooming(int type, int subsets = 2, int points = 20)
        : LiveChart(type, Rows(subsets, points, 5), type == QCSGRAPH ? Rows(subsets, points, 0) : Values{})
    {
        Set({{QCP_nZOOMDIRECTION, 3}, {QCP_nSHOWLEGEND, 0}});
    }
    static Values Rows(int subsets, int points, float first)
    {
        Values rows{size_t(subsets)};
        // One count runs through all subsets: with 20 points, i = 25 is the sixth value of the
        // second row, first + 5.
        for (int i = 0; i < subsets * points; ++i)
            rows[size_t(i / points)].push_back(first + float(i % points));
        return rows;
    }

    // A place in the window; shares of the graph from its lower left corner.
    POINT Place(double right, double up) const
    {
        // Read anew at each call, since a zoom may change the room for the graph. Places worked
        // out before a zoom should not be used after it. Window coordinates grow downwards, hence
        // the subtraction from the bottom.
        const RECT &graph = Chart().GraphRect;
        return {int(std::lround(graph.left + right * (graph.right - graph.left))),
                int(std::lround(graph.bottom - up * (graph.bottom - graph.top)))};
    }
    // Presses, moves twice and releases, so the box changes its size once on the way. Only what
    // the release tells the host is returned. The keys go with the press alone.
    std::string Draw(POINT from, POINT to, int keys = 0)
    {
        Send(WM_LBUTTONDOWN, WPARAM(MK_LBUTTON | keys), At(from));
        SendMessageA(Handle, WM_MOUSEMOVE, MK_LBUTTON, At({(from.x + to.x) / 2, to.y}));
        SendMessageA(Handle, WM_MOUSEMOVE, MK_LBUTTON, At(to));
        return Send(WM_LBUTTONUP, 0, At(to));
    }
};

// Low and high are shares of the whole range: 0.2 and 0.7 of 0 to 20 are 4 and 14. The slack of a
// hundredth of the range allows for corners rounded to whole pixels.
void ExpectWindow(const DrawnScale &scale, const Range &whole, double low, double high)
{
    const double width = whole.Max - whole.Min;
    EXPECT_NEAR(scale.Min, whole.Min + low * width, width / 100);
    EXPECT_NEAR(scale.Max, whole.Min + high * width, width / 100);
}

// Makes a copy, which a test needs for the range before a zoom, as the drawn scale itself changes.
Range RangeOf(const DrawnScale &scale)
{
    return {scale.Min, scale.Max};
}

} // namespace

TEST(Zoom, ShowsWhatTheBoxHolds)
{
    // Direction 1 zooms X alone, 2 the values alone and 3 both; the axis left out keeps its whole
    // range, 0 to 1. A box drawn from right to left gives the same window as one from left to
    // right.
    const struct {
        const char *Name;
        int Direction, Method;
        bool LogarithmicValues;
        double Left, Right, Low, High; // of the box
        double X1, X2, Y1, Y2;         // shown
    } cases[] = {
        {"both", 3, 0, false, 0.2, 0.7, 0.1, 0.6, 0.2, 0.7, 0.1, 0.6},
        {"to the upper left", 3, 0, false, 0.7, 0.2, 0.1, 0.6, 0.2, 0.7, 0.1, 0.6},
        {"across", 1, 0, false, 0.2, 0.7, 0.1, 0.6, 0.2, 0.7, 0, 1},
        {"up", 2, 0, false, 0.2, 0.7, 0.1, 0.6, 0, 1, 0.1, 0.6},
        {"logarithmic", 3, 0, true, 0.2, 0.7, 0.1, 0.6, 0.2, 0.7, 0.1, 0.6},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        Zooming live(QCSGRAPH);
        live.Set({{QCP_nZOOMDIRECTION, c.Direction}, {QCP_nYSCALE, c.LogarithmicValues ? 2 : 1}});
        const BaseGrph &chart = live.Chart();
        const Range x = RangeOf(chart.XDrawn), y = RangeOf(chart.LeftDrawn[0]);
        // A box that is taken tells the host three things; one that is refused, as in
        // PagesTheInnerPointsOfAGraph, just F83.
        EXPECT_EQ(live.Draw(live.Place(c.Left, c.Low), live.Place(c.Right, c.High)), "F79 F7E F83");
        ExpectWindow(chart.XDrawn, x, c.X1, c.X2);
        ExpectWindow(chart.LeftDrawn[0], y, c.Y1, c.Y2);

        SendMessageA(live.Handle, WM_COMMAND, 53053, 0); // Undo Zoom
        ExpectWindow(chart.XDrawn, x, 0, 1);
        ExpectWindow(chart.LeftDrawn[0], y, 0, 1);
    }
}

// What the axes said at the corners of the box they say at those of the graph.
TEST(Zoom, FitsTheBoxOnEveryScale)
{
    // Noon on five days, with a gap of three days from the second to the third for the weekend.
    // Noon also lies within the trading hours set below.
    const LiveChart::Values days = {{45302.5, 45303.5, 45306.5, 45307.5, 45308.5}};
    const LiveChart::Values plain = {{1, 2, 3, 4, 5}}, decades = {{3, 50, 400, 6000, 20}};
    const struct {
        const char *Name;
        // Most of these refer to the lists above. The one written in place lives as long as the
        // array, because the braces of an aggregate extend the life of what its reference members
        // are bound to.
        const LiveChart::Values &X, &Y;
        LiveChart::Settings Settings;
    } cases[] = {
        {"plain", plain, decades, {}},
        {"logarithmic", decades, decades, {{QCP_nXSCALE, 2}, {QCP_nYSCALE, 2}}},
        {"thousands taken out of the data",
         plain,
         {{3e5f, 5e5f, 4e5f, 6e5f, 2e5f}},
         {{QCP_nNOAXISEXPONENT, 1}}},
        {"right scale and top axis", plain, decades, {{QCP_nRIGHTAXISSUBSETS, 1}, {QCP_nLASTSUBSETS, 1}}},
        {"dates", days, decades, {{QCP_nDATETIMEMODE, 1}}},
        {"trading hours over a weekend", days, decades, {{QCP_nDATETIMEMODE, 1}, {QCP_nDAILYWINDOW, 1}}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        Zooming live(QCSGRAPH, 1, 5);
        // Times are parts of a day: half past nine is 9.5 / 24 and four in the afternoon 16 / 24.
        const double open = 9.5 / 24, close = 16 / 24.0;
        QCvset(live.Handle, QCP_dDATESTART, &open, 1);
        QCvset(live.Handle, QCP_dDAILYWINDOWEND, &close, 1);
        live.SetData(c.X, QCP_faXDATA);
        live.SetData(c.Y);
        live.Set(c.Settings);
        // Asks for the values as the axes show them, so that one comparison fits dates, logarithms
        // and shortened thousands alike.
        const auto said = [&](POINT at) { return ReadShownScales(live.Chart(), at).value_or(ShownPlace{}); };
        for (int time = 0; time < 2; ++time) { // into the box, and once more
            const POINT from = live.Place(0.2, 0.1), to = live.Place(0.7, 0.8);
            // Has to be read before the box is drawn, because the zoom changes what the axes say
            // at these places.
            const ShownPlace low = said(from), high = said(to);
            live.Draw(from, to);
            // The corners are worked out again, from the graph as it is after the zoom.
            const ShownPlace newLow = said(live.Place(0, 0)), newHigh = said(live.Place(1, 1));
            EXPECT_NEAR(newLow.X, low.X, (high.X - low.X) / 50);
            EXPECT_NEAR(newHigh.X, high.X, (high.X - low.X) / 50);
            EXPECT_NEAR(newLow.Y, low.Y, (high.Y - low.Y) / 50);
            EXPECT_NEAR(newHigh.Y, high.Y, (high.Y - low.Y) / 50);
        }
    }
}

TEST(Zoom, StaysWhereItIsWhenAScaleBecomesLogarithmic)
{
    Zooming live(QCSGRAPH);
    live.Set({{QCP_nXSCALE, 1}, {QCP_nYSCALE, 1}});
    live.Draw(live.Place(0.5, 0.4), live.Place(0.9, 0.8));
    // The references follow the scales through each change, while the ranges below keep what the
    // box showed.
    const DrawnScale &x = live.Chart().XDrawn, &y = live.Chart().LeftDrawn[0];
    const Range shownX = RangeOf(x), shownY = RangeOf(y);
    live.Set({{QCP_nXSCALE, 2}, {QCP_nYSCALE, 2}});
    // A logarithmic scale holds powers of ten, so 1 stands for 10. The box starts in the middle of
    // the axes, where the values are above zero and have a logarithm.
    for (const auto &[scale, shown] : {std::pair(&x, shownX), std::pair(&y, shownY)}) {
        EXPECT_NEAR(std::pow(10, scale->Min), shown.Min, 1e-6);
        EXPECT_NEAR(std::pow(10, scale->Max), shown.Max, 1e-6);
    }
    live.Set({{QCP_nXSCALE, 1}, {QCP_nYSCALE, 1}});
    ExpectWindow(x, shownX, 0, 1);
    ExpectWindow(y, shownY, 0, 1);
}

// Here a zoom across is kept as a page of points and not as a range of X. Of 20 points, number n
// stands at (n - 0.5) / 20: the fifth at 0.225 and the twelfth at 0.575 are the outermost within
// 0.22 to 0.58.
TEST(Zoom, PagesTheInnerPointsOfAGraph)
{
    Zooming live(QCGRAPH);
    const RgbImage before = live.Window();
    EXPECT_EQ(live.Draw(live.Place(0.22, 0.1), live.Place(0.58, 0.9)).substr(0, 3), "F79");
    EXPECT_EQ(live.Get(QCP_nPOINTSPERPAGE), 8); // 5 to 12 of 20
    EXPECT_EQ(live.Chart().PagePointList[0], 4u);
    live.Draw(live.Place(0.2, 0.1), live.Place(0.8, 0.9)); // and again
    // Now eight points fill the width. The first one within 0.2 to 0.8 is the third, at 0.3125, so
    // the page starts two after index 4.
    EXPECT_EQ(live.Chart().PagePointList[0], 6u);
    // One undo goes back over both zooms, to 0 points per page, which shows them all.
    SendMessageA(live.Handle, WM_COMMAND, 53053, 0);
    EXPECT_EQ(live.Get(QCP_nPOINTSPERPAGE), 0);
    EXPECT_TRUE(live.Window().Pixels == before.Pixels);

    // Two points are none to look at, and a click is no box. Nothing stays on the window.
    EXPECT_EQ(live.Draw(live.Place(0.21, 0.1), live.Place(0.31, 0.9)), "F83");
    // No point lies between 0.2 and 0.21, where the box above still held those at 0.225 and 0.275.
    EXPECT_EQ(live.Draw(live.Place(0.2, 0.1), live.Place(0.21, 0.9)), "F83");
    EXPECT_FALSE(live.Chart().Zoomed);
    EXPECT_TRUE(live.Window().Pixels == before.Pixels);
}

// With every method that the menu offers meanwhile.
TEST(Zoom, AcrossShowsWholeValueScales)
{
    Zooming chart(QCGRAPH);
    // Direction 1 must leave the height of the box without effect, and stacking has to be allowed
    // for two of the methods below.
    chart.Set({{QCP_nZOOMDIRECTION, 1}, {QCP_nNOSTACKING, 0}});
    chart.Draw(chart.Place(0.3, 0.3), chart.Place(0.7, 0.7));
    ASSERT_TRUE(chart.Get(QCP_nZOOMED));
    constexpr int highest = 24; // of one subset
    // The method changes while the zoom stays. Two equal subsets of up to 24 stack to 48, and
    // percentages reach 100. The slack of a tenth leaves the axis room to end at a round value.
    for (const auto &[method, top] : {std::pair(PlotMethod::BarStackedPercent, 100),
                                      {PlotMethod::BarStacked, 2 * highest},
                                      {PlotMethod::Bar, highest}}) {
        chart.Send(WM_COMMAND, WPARAM(PlottingMethodCommand + int(method)));
        EXPECT_NEAR(chart.Chart().LeftDrawn[0].Max, top, 0.1 * top) << int(method);
    }
}

TEST(Zoom, KeepsTheAxesThatItMeets)
{
    Zooming live(QCGRAPH, 6);
    // Six subsets on three axes, two on each.
    const unsigned two[] = {2, 2, 2};
    QCvset(live.Handle, QCP_naAXISSUBSETS, two, 3);
    live.Set({{QCP_nZOOMDIRECTION, 2}});
    const BaseGrph &chart = live.Chart();
    ASSERT_EQ(chart.VisibleAxes.GetSize(), 3);
    // The middle of the band that an axis takes up, counted from the top.
    const auto middleOf = [&](size_t position) {
        const RECT &band = chart.AxisRects[position];
        return (band.top + band.bottom) / 2;
    };
    const int x = live.Place(0.5, 0).x;
    // Copied under the old positions. Once the first axis is out of view the others move up, and
    // what was LeftDrawn[1] is found at LeftDrawn[0].
    const Range upper = RangeOf(chart.LeftDrawn[1]), lower = RangeOf(chart.LeftDrawn[2]);
    // From the middle of the second axis to the middle of the third. The box thus covers the lower
    // half of the one and the upper half of the other, and the first axis not at all.
    live.Draw({x, middleOf(1)}, {x + 40, middleOf(2)});
    EXPECT_EQ(std::vector<uint32_t>(chart.VisibleAxes.begin(), chart.VisibleAxes.end()),
              (std::vector<uint32_t>{1, 2}));
    ExpectWindow(chart.LeftDrawn[0], upper, 0, 0.5);
    ExpectWindow(chart.LeftDrawn[1], lower, 0.5, 1);
}

TEST(Zoom, MeasuresForTheHost)
{
    Zooming live(QCSGRAPH);
    // The box now only measures: the host gets its limits, and the chart stays as it is.
    live.Set({{QCP_nKEEPZOOM, 1}});
    const Range x = RangeOf(live.Chart().XDrawn);
    EXPECT_EQ(live.Draw(live.Place(0.25, 0.1), live.Place(0.5, 0.6)), "F83 F7E");
    double low = 0, high = 0;
    QCvget(live.Handle, QCP_dZOOMXMIN, &low);
    QCvget(live.Handle, QCP_dZOOMXMAX, &high);
    // The limits are on the scale of the axis: on one from 0 to 20, the box from 0.25 to 0.5 gives
    // 5 and 10.
    EXPECT_NEAR(low, x.Min + 0.25 * (x.Max - x.Min), 0.1);
    EXPECT_NEAR(high, x.Min + 0.5 * (x.Max - x.Min), 0.1);
    EXPECT_FALSE(live.Chart().Zoomed);

    // A line may have any length.
    EXPECT_EQ(live.Draw(live.Place(0.25, 0.1), live.Place(0.27, 0.1)), "F83");
    // The same flat line is refused with 1 and measured with 2.
    live.Set({{QCP_nKEEPZOOM, 2}});
    EXPECT_EQ(live.Draw(live.Place(0.25, 0.1), live.Place(0.27, 0.1)), "F83 F7E");

    // The values belong to axes that the host can ask for.
    const unsigned one[] = {1, 1};
    QCvset(live.Handle, QCP_naAXISSUBSETS, one, 2);
    live.Set({{QCP_nKEEPZOOM, 1}});
    // Both corners are in the lower half, which belongs to the second axis, so both answers are 1.
    // The box after it starts in the upper half, and the first answer becomes 0.
    live.Draw(live.Place(0.2, 0.4), live.Place(0.5, 0.1));
    EXPECT_EQ(live.Get(QCP_nZOOMWORK1), 1);
    EXPECT_EQ(live.Get(QCP_nZOOMWORK2), 1);
    live.Draw(live.Place(0.2, 0.9), live.Place(0.5, 0.1));
    EXPECT_EQ(live.Get(QCP_nZOOMWORK1), 0);
    EXPECT_EQ(live.Get(QCP_nZOOMWORK2), 1);
}

TEST(Zoom, EndsWithTheMouseOrTheChart)
{
    Zooming live(QCGRAPH);
    const RgbImage before = live.Window();
    // The button is not released here, because the test needs the drag while it is going on.
    live.Send(WM_LBUTTONDOWN, MK_LBUTTON, At(live.Place(0.2, 0.2)));
    SendMessageA(live.Handle, WM_MOUSEMOVE, MK_LBUTTON, At(live.Place(0.7, 0.7)));
    ASSERT_TRUE(live.Chart().CurrentDrag);
    const CursorSettings &cursors = live.Chart().CursorSettings;
    EXPECT_EQ(live.Chart().CurrentDrag->Cursor(), cursors.Zoom);
    // Straight above the place of the press: the box has height but no width, and the cursor says
    // so before the release.
    SendMessageA(live.Handle, WM_MOUSEMOVE, MK_LBUTTON, At(live.Place(0.2, 0.7)));
    EXPECT_EQ(live.Chart().CurrentDrag->Cursor(), cursors.ZoomTooSmall);
    // Another window takes the mouse. The drag has to end without a zoom and take its box off the
    // window.
    SendMessageA(live.Handle, WM_CAPTURECHANGED, 0, live.Parent);
    EXPECT_FALSE(live.Chart().CurrentDrag);
    EXPECT_TRUE(live.Window().Pixels == before.Pixels);

    // Ends the chart in the middle of the release, while the zoom is being carried out. Nothing
    // after that notification may use the chart.
    live.OnNotify = [&](int code) {
        if (code == NotifyReinitialized)
            QCdestroy(live.Handle);
    };
    live.Draw(live.Place(0.2, 0.1), live.Place(0.7, 0.6));
    EXPECT_FALSE(FindChart(live.Handle));
}

// New data may come at any time: a cursor that follows the mouse stays away, until the box is done.
TEST(Zoom, BoxIsWholeAfterARepaint)
{
    // Leaves the button down, so the picture is taken with the box still open. The whole window is
    // invalidated first, so the box has to survive being painted again.
    const auto drawBox = [](const Zooming &live, int cursorMode) {
        live.Set({{QCP_nCURSORMODE, cursorMode}, {QCP_nMOUSECURSORMOVES, 1}});
        SendMessageA(live.Handle, WM_MOUSEMOVE, 0, At(live.Place(0.2, 0.2)));
        SendMessageA(live.Handle, WM_LBUTTONDOWN, MK_LBUTTON, At(live.Place(0.2, 0.2)));
        SendMessageA(live.Handle, WM_MOUSEMOVE, MK_LBUTTON, At(live.Place(0.7, 0.7)));
        InvalidateRect(live.Handle, nullptr, false);
        return live.Window();
    };
    // The box without a cursor is the measure for the modes below. The chart made for it lasts
    // until the end of this statement, long enough for its picture.
    const RgbImage box = drawBox(Zooming(QCGRAPH), NoCursor);
    for (int mode = LineAtPointAndHeight; mode <= HorizontalLine; ++mode) {
        const Zooming live(QCGRAPH);
        EXPECT_TRUE(drawBox(live, mode).Pixels == box.Pixels) << mode;
        // Ends the box without a zoom. The next move, without a button, must bring the cursor
        // back.
        SendMessageA(live.Handle, WM_CAPTURECHANGED, 0, live.Parent);
        SendMessageA(live.Handle, WM_MOUSEMOVE, 0, At(live.Place(0.7, 0.7)));
        EXPECT_TRUE(live.Chart().DataCursor.Drawn) << mode;
    }
}

TEST(Zoom, LeavesOutLabelsOfPointsBesideIt)
{
    for (const int method : {0, 2}) { // lines, points
        // With the axis held at 10 to 20, none of the three points is in view: 5 and 8 lie below
        // it and 30 above. The line from 8 to 30 still crosses the graph, but no label may appear.
        LiveChart live(QCSGRAPH, {{5, 8, 30}}, {{1, 2, 3}});
        const double ends[] = {10, 20};
        QCvset(live.Handle, QCP_dAXISMANUALMIN, &ends[0], 1);
        QCvset(live.Handle, QCP_dAXISMANUALMAX, &ends[1], 1);
        live.Set({{QCP_nYRANGEMODE, 3}, {QCP_nAXISMETHOD, method}, {QCP_nDATALABELSALLOWED, 1}});
        const RgbImage plain = live.Window();
        live.Set({{QCP_nINCLUDEDATALABELS, 1}});
        EXPECT_TRUE(live.Window().Pixels == plain.Pixels) << method;
    }
}

// His settings begin while the pages are those of the zoom.
TEST(Zoom, GivesAUserThePagesOfTheHostBack)
{
    Zooming chart(QCGRAPH);
    chart.Set({{QCP_nEDITDEFAULTSET, 0}, {QCP_nPOINTSPERPAGE, 10}});
    // The box holds five of the ten points on the page, so during the zoom the number per page is
    // no longer the host's 10.
    chart.Draw(chart.Place(0.2, 0.9), chart.Place(0.7, 0.1));
    ASSERT_TRUE(chart.Chart().Zoomed);
    // The user's own settings start here, and could take over the number of points that belongs to
    // the zoom.
    chart.Send(WM_COMMAND, 53000); // monochrome
    chart.Send(WM_COMMAND, 53053); // and back from the zoom
    // The user's number of points must be the host's 10 and not that of the box.
    EXPECT_EQ(chart.Get(QCP_nPOINTSPERPAGE2), 10);
}
