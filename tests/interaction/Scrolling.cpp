// Scroll bars and wheel: where they lead, what the host hears of them and what it may change.
#include "interaction/LiveChart.h"
#include "platform/user/WindowState.h"
#include "platform/user/WindowWidget.h"
#include "qccodes.h"

#include <cmath>
#include <numeric>

namespace {

// Packs a thumb message as Windows sends it, with the scroll code in the low word and the position
// in the high word: At(5) is 5 * 65536 + 4. Positions up to 32767 keep the shift within a signed
// int.
constexpr WPARAM At(int position)
{
    return WPARAM(SB_THUMBPOSITION | position << 16);
}

// Values rise along a subset, and a subset lies one above the one before it. The division is done
// in integers: of 100 points, the first is 5 + subset and the last 5 + subset + 89. With more than
// 90 points, some neighbours are equal.
LiveChart::Values Cells(int subsets, int points)
{
    // The braces hold a count, not an element: a size_t does not convert implicitly to a vector,
    // so this makes that many empty subsets.
    LiveChart::Values values{size_t(subsets)};
    for (int subset = 0; subset < subsets; ++subset) {
        for (int point = 0; point < points; ++point)
            values[size_t(subset)].push_back(float(5 + subset + 90 * point / points));
    }
    return values;
}

} // namespace

// Puts the bar at a known position before each step, then checks that the host's first code, the
// bar, the page list and the flag for changes by the user agree about the step.
TEST(Scrolling, TurnsPages)
{
    // From and To are bar positions, which count from 1. The last one is where a page just reaches
    // the end: 10 - 3 + 1 = 8 for subsets, 100 - 10 + 1 = 91 for points. Steps beyond an end are
    // cut, as 85 + 10 to 91. A turn of the wheel is worth three lines, so 1 goes to 4, and 3 stops
    // at 1.
    const struct {
        UINT Message;
        WPARAM Code;
        int From, To;
    } steps[] = {
        // Ten subsets, three at a time
        {WM_VSCROLL, SB_LINEDOWN, 1, 2},
        {WM_VSCROLL, SB_LINEDOWN, 8, 8},
        {WM_VSCROLL, SB_LINEUP, 1, 1},
        {WM_VSCROLL, SB_PAGEDOWN, 7, 8},
        {WM_VSCROLL, SB_PAGEUP, 2, 1},
        {WM_VSCROLL, SB_BOTTOM, 1, 8},
        {WM_VSCROLL, SB_TOP, 8, 1},
        {WM_VSCROLL, At(5), 1, 5},
        {WM_VSCROLL, At(500), 1, 8},
        {WM_VSCROLL, SB_ENDSCROLL, 4, 4},
        // A hundred points, ten at a time
        {WM_HSCROLL, SB_LINEDOWN, 1, 2},
        {WM_HSCROLL, SB_PAGEDOWN, 85, 91},
        {WM_HSCROLL, SB_BOTTOM, 1, 91},
        {WM_MOUSEWHEEL, TurnTowards, 1, 4},
        {WM_MOUSEWHEEL, TurnAway, 3, 1},
    };
    LiveChart live(QCGRAPH, Cells(10, 100));
    live.Set({{QCP_nSCROLLSUBSETS, 3}, {QCP_nPOINTSPERPAGE, 10}});
    for (const auto &s : steps) {
        SCOPED_TRACE(testing::Message() << std::hex << s.Message << ' ' << s.Code);
        // The wheel turns the points here, so its steps start from the horizontal bar and are
        // checked there.
        const bool subsets = s.Message == WM_VSCROLL;
        live.Send(subsets ? WM_VSCROLL : WM_HSCROLL, At(s.From));
        // The thumb message above may itself count as a change by the user, so the flag is cleared
        // before the step that is measured.
        live.Chart().ChangedByUser = 0;
        const std::string told = live.Send(s.Message, s.Code);
        EXPECT_EQ(told.substr(0, 3), subsets ? "F8E" : "F8D");
        EXPECT_EQ(GetScrollPos(live.Handle, subsets ? SB_VERT : SB_HORZ), s.To);
        // Bar positions count from 1, the entries of the page lists from 0.
        EXPECT_EQ(subsets ? live.Chart().PageSubsetList[0] : live.Chart().PagePointList[0],
                  uint32_t(s.To - 1));
        // A step that ends where it began, such as SB_LINEDOWN at 8, is still told to the host but
        // is no change by the user.
        EXPECT_EQ(live.Chart().ChangedByUser, s.From != s.To);
    }
}

// A chart may stand in something that scrolls, too.
TEST(Scrolling, LeavesTheWheelToItsSurroundingsAtTheEnds)
{
    LiveChart live(QCGRAPH, Cells(1, 100));
    // Asking also turns the page, so the order of the calls below matters: away at the first page
    // is left alone, towards goes on a little, and only then has away somewhere to go.
    const auto isUsed = [&](WPARAM turn) {
        return SendMessageA(live.Handle, WM_MOUSEWHEEL, turn, 0) != WheelNotUsed;
    };
    live.Set({{QCP_nPOINTSPERPAGE, 10}, {QCP_nWHEELZOOM, 1}});
    EXPECT_FALSE(isUsed(TurnAway));
    EXPECT_TRUE(isUsed(TurnTowards));
    EXPECT_TRUE(isUsed(TurnAway));
    // Without a limit per page all points are shown at once. There is nothing to turn, although
    // the wheel is still switched on.
    live.Set({{QCP_nPOINTSPERPAGE, 0}});
    EXPECT_FALSE(isUsed(TurnTowards));
}

// More pages than a bar has positions
TEST(Scrolling, TurnsManyPages)
{
    LiveChart live(QCGRAPH, Cells(1, 200));
    // Only the count is raised; the data stay at 200 points. With 100 per page there are 70000 -
    // 100 + 1 = 69901 first points, more than the 16 bits of a scroll message can name.
    live.Chart().PointCount = 70000; // stored charts may have so many
    live.Set({{QCP_nPOINTSPERPAGE, 100}});
    // One position of the bar stands for several pages: position p leads to page 1 + (p - 1) *
    // scale.
    const int scale = live.Get(QCP_nPOINTSCROLLSCALE), last = live.Get(QCP_nPOINTSCROLLPOSITIONS);
    ASSERT_EQ(scale, 3);
    // Unlike the steps of TurnsPages, these build on each other. With a scale of 3, position 1000
    // is page 1 + 999 * 3 = 2998. A page up then goes back 100 / 3 = 33 whole positions to page
    // 2899, so 99 points and not 100.
    const struct {
        WPARAM Code;
        int Page;
    } steps[] = {
        {SB_LINEDOWN, 1 + scale},
        {At(1000), 1 + 999 * scale},
        {SB_PAGEUP, 1 + (999 - 100 / scale) * scale},
        {SB_BOTTOM, 69901},
        {SB_LINEDOWN, 69901},
        {At(last - 1), 1 + (last - 2) * scale},
        {SB_LINEDOWN, 69901},
        {SB_TOP, 1},
    };
    for (const auto &s : steps) {
        SCOPED_TRACE(s.Code);
        live.Send(WM_HSCROLL, s.Code);
        EXPECT_EQ(live.Get(QCP_nPOINTPAGE), s.Page);
        EXPECT_EQ(live.Chart().PagePointList[0], uint32_t(s.Page - 1));
    }

    // Between two positions of the bar, the end is still a step away.
    live.Set({{QCP_nPOINTPAGE, 2}});
    // Page 2 lies between position 1 (page 1) and position 2 (page 4). A line up must still reach
    // page 1 and not take the chart to be there already.
    live.Send(WM_HSCROLL, SB_LINEUP);
    EXPECT_EQ(live.Chart().PagePointList[0], 0u);
    // Tracking by itself leaves the page alone. The position is remembered and takes effect with
    // the next new image, where 50 becomes index 49 * 3 = 147.
    live.Send(WM_HSCROLL, WPARAM(SB_THUMBTRACK | 50 << 16));
    EXPECT_EQ(live.Chart().PagePointList[0], 0u);
    QCresetimage(live.Handle, 0, 0);
    EXPECT_EQ(live.Chart().PagePointList[0], uint32_t(49 * scale));

    // The end of the bar is the last page, whoever turns to it.
    live.Set({{QCP_nPOINTPAGE, 69901}});
    EXPECT_EQ(GetScrollPos(live.Handle, SB_HORZ), last);
    // A new image must not work the page out again from a rounded bar position and so lose the
    // end.
    QCresetimage(live.Handle, 0, 0);
    EXPECT_EQ(live.Chart().PagePointList[0], 69900u);
}

// Compares the picture after a scroll with the one after an empty Set, which changes no property.
// Any difference would be something the scroll had left over from the page before.
TEST(Scrolling, ShowsPagesAsANewPictureDoes)
{
    // In each case the new page may need other room than the old one, for its point labels, its
    // upright dates or its legend.
    const struct {
        const char *Name;
        HostChart<BaseGrph>::Settings Settings;
        UINT Message;
        WPARAM Code;
    } cases[] = {
        {"labels stand at the same points",
         {{QCP_nPOINTSPERPAGE, 90}, {QCP_nPAGINGREDRAW, 1}},
         WM_HSCROLL,
         SB_LINEDOWN},
        {"longer upright dates",
         {{QCP_nPOINTSPERPAGE, 2},
          {QCP_nPOINTLABELORIENT, 1},
          {QCP_nDATETIMEMODE, 1},
          {QCP_nDATEINTERVAL, -3},
          {QCP_nPAGINGREDRAW, 1}},
         WM_HSCROLL,
         SB_LINEDOWN},
        {"longer names take more rows",
         {{QCP_nSCROLLSUBSETS, 3}, {QCP_nLEGENDSTYLE, 1}},
         WM_VSCROLL,
         SB_BOTTOM},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        LiveChart live(QCGRAPH, Cells(10, 100));
        // Ten names parted by tabs. The long ones belong to subsets 8 to 10, which are just the
        // page that SB_BOTTOM shows when three are shown at a time.
        QCvset(live.Handle, QCP_szaSUBSETLABELS,
               "A\tB\tC\tD\tE\tF\tG\tThe first of the long names\tThe second of the long names\tThe third of "
               "the long names",
               10);
        live.Set(c.Settings);
        const RgbImage before = live.Window();
        live.Send(c.Message, c.Code);
        const RgbImage turned = live.Window();
        // Without this, a scroll that did nothing would pass the comparison below.
        EXPECT_NE(turned.Pixels, before.Pixels);
        live.Set({});
        EXPECT_EQ(live.Window().Pixels, turned.Pixels);
    }
}

// Subsets and new data may need other scales, another unit or more room at the ends of the X axis.
TEST(Scrolling, LeavesNoAxesOfAnotherPage)
{
    // These stand in the list of methods itself, one entry per subset: 1000 as the second entry
    // takes the second subset to the right scale, 3000 to the top axis.
    constexpr int stickOnTop = 3000, onTheRight = 1000;
    const struct {
        const char *Name;
        int Type;
        std::vector<int> Methods;
        HostChart<BaseGrph>::Settings Settings = {};
    } cases[] = {
        {"from the left scale to the right one", QCGRAPH, {0, onTheRight}},
        {"from the bottom axis to the top one", QCSGRAPH, {0, stickOnTop}},
        {"from an area to bars", QCGRAPH, {int(PlotMethod::Area), int(PlotMethod::Bar)}},
        {"from a line to bars", QCSGRAPH, {0, int(PlotMethod::Bar)}},
        {"from lines to a stack", QCGRAPH, {0, int(PlotMethod::BarStackedPercent)}, {{QCP_nNOSTACKING, 0}}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        LiveChart live(c.Type, Cells(2, 6));
        // The first six values belong to the first subset, the others to the second. The second
        // page thus reaches to 60 instead of 6 and needs another X range.
        const float x[] = {1, 2, 3, 4, 5, 6, 10, 20, 30, 40, 50, 60};
        QCvset(live.Handle, QCP_faXDATA, x, 12);
        QCvset(live.Handle, QCP_naSUBSETMETHODS, c.Methods.data(), 2);
        live.Set(c.Settings);
        // One subset per page puts the two methods on different pages, so turning has to exchange
        // the axes.
        live.Set({{QCP_nSCROLLSUBSETS, 1}});
        // Draws the first page, so that its axes are there to be left behind.
        live.Window();
        live.Send(WM_VSCROLL, SB_BOTTOM);
        const RgbImage turned = live.Window();
        live.Set({});
        EXPECT_EQ(live.Window().Pixels, turned.Pixels);
    }

    LiveChart counts(QCGRAPH, Cells(1, 40));
    counts.Set({{QCP_nALLOWHISTOGRAM, 1}, {QCP_nAXISMETHOD, int(PlotMethod::Histogram)}});
    const RgbImage before = counts.Window();
    // 20 lies within the values already there, 5 to 92, so the picture has to change through the
    // counts in the classes and not through a wider range.
    const std::vector<float> values(15, 20.0f);
    QCvset(counts.Handle, QCP_faAPPENDYDATA, values.data(), 15);
    EXPECT_NE(counts.Window().Pixels, before.Pixels) << "classes of a histogram";
}

// The code for the host goes with what is scrolled and not with the bar: F8E for subsets and F8D
// for points, as in TurnsPages, though the messages have changed places.
TEST(Scrolling, HorizontalBarsExchangeTheScrollBars)
{
    LiveChart live(QCGRAPH, Cells(10, 100));
    live.Set({{QCP_nAXISMETHOD, 18}, {QCP_nSCROLLSUBSETS, 3}, {QCP_nPOINTSPERPAGE, 10}});
    EXPECT_EQ(live.Send(WM_HSCROLL, SB_LINEDOWN).substr(0, 3), "F8E");
    EXPECT_EQ(live.Chart().PageSubsetList[0], 1u);
    EXPECT_EQ(live.Send(WM_VSCROLL, SB_LINEDOWN).substr(0, 3), "F8D");
    EXPECT_EQ(live.Chart().PagePointList[0], 1u);
}

// New data come while the user drags the thumb. Where the host moves the chart on from there, it stays: who
// has gone to the newest data goes on seeing the newest ones.
TEST(Scrolling, LeadsWhereTheThumbIsReleasedInALiveChart)
{
    const LiveChart::Settings pages = {{QCP_nSCROLLSUBSETS, 3}, {QCP_nPOINTSPERPAGE, 10}};
    const struct {
        const char *Name;
        int Type, Bar;
        LiveChart::Settings Settings;
        int Place = 0; // the property by which a host moves it
    } cases[] = {
        {"points", QCGRAPH, SB_HORZ, pages, QCP_nPOINTPAGE},
        {"subsets", QCGRAPH, SB_VERT, pages, QCP_nFIRSTSUBSET},
        {"points of horizontal bars",
         QCGRAPH,
         SB_VERT,
         {{QCP_nAXISMETHOD, 18}, {QCP_nPOINTSPERPAGE, 10}},
         QCP_nPOINTPAGE},
        {"zoomed values", QCSGRAPH, SB_VERT, {{QCP_nVERTZOOMSCROLL, 1}, {QCP_nZOOMDIRECTION, 2}}},
        {"zoomed X range", QCSGRAPH, SB_HORZ, {{QCP_nDATEZOOMSCROLL, 1}, {QCP_nZOOMDIRECTION, 3}}},
        {"subsets of a pie", QCPIECHART, SB_VERT, {{QCP_nSCROLLSUBSETS, 1}}, QCP_nFIRSTSUBSET},
        {"angle of a surface", QCSGRAPH3D, SB_HORZ, {}, QCP_nROTATION},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        LiveChart live(c.Type, Cells(10, 40), Cells(10, 40));
        live.Set(c.Settings);
        if (c.Type == QCSGRAPH) {
            const double window[] = {40, 50};
            // Relies on the number of each upper limit following that of its lower one. Both axes
            // get the window 40 to 50; the settings of the case decide which of them has a bar.
            for (const int low : {QCP_dZOOMAXISMIN, QCP_dZOOMXMIN}) {
                QCvset(live.Handle, unsigned(low), &window[0], 1);
                QCvset(live.Handle, unsigned(low + 1), &window[1], 1);
            }
            live.Set({{QCP_nZOOMED, 1}});
        }
        // A drag in progress is a state of the Qt scroll bar, so the test takes hold of the bar
        // itself. The cast is unchecked and needs the widget of this window to be a WindowWidget.
        ScrollBar &bar = static_cast<WindowWidget *>(FindWindowState(live.Handle)->Widget.data())->Bar(c.Bar);
        ASSERT_FALSE(bar.isHidden());
        // A place off both ends, which leaves room for the host's moves below: on a bar from 1 to
        // 31 it is 10. The check after it makes sure that the drag really leads away from the
        // present value.
        const int target = (bar.minimum() + bar.maximum()) / 3;
        ASSERT_NE(target, bar.value());
        // Leaves the thumb held down; the caller releases it. Qt emits sliderMoved only while the
        // slider is down, so that is set before the position. The first call lets the data grow
        // from 40 to 44 points under the drag.
        const auto drag = [&](int position) {
            bar.setSliderDown(true);
            bar.setSliderPosition(position);
            LiveChart::Values grown = Cells(10, 44);
            for (std::vector<float> &subset : grown)
                subset.back() += 9; // the axes reach farther
            live.SetData(grown);
            live.SetData(grown, QCP_faXDATA);
            live.Set({});
        };
        // Reads the position through the Windows call, while bar.value() below asks Qt. Both have
        // to agree in the end.
        const auto position = [&] { return GetScrollPos(live.Handle, c.Bar); };
        drag(target);
        EXPECT_EQ(bar.sliderPosition(), target);
        bar.setSliderDown(false);
        live.Set({});
        EXPECT_NEAR(position(), target, 1);

        // Zoomed ranges have no page property by which the host could move them.
        if (!c.Place)
            continue;
        // With target 10, the thumb is at 11 when the host goes to 13, just beyond it, and the
        // host's place holds. In the second case the thumb is back at the start while the host
        // goes from 13 to 14, so the release leads to the thumb.
        const struct {
            const char *Host;
            int Thumb, Place, Reached;
        } drags[] = {
            {"moves on from the thumb", target + 1, target + 3, target + 3},
            {"moves on without a look at it", bar.minimum(), target + 4, bar.minimum()},
        };
        for (const auto &d : drags) {
            SCOPED_TRACE(d.Host);
            drag(d.Thumb);
            live.Set({{c.Place, d.Place}});
            bar.setSliderDown(false);
            live.Set({});
            EXPECT_EQ(position(), d.Reached);
            EXPECT_EQ(bar.value(), d.Reached);
        }
    }
}

// While it waits for the release, its place on the scroll bar changes, little by little or at once.
TEST(Scrolling, TakesAZoomedRangeAlongInGrowingData)
{
    // The values are 1, 2, 3 and so on up to the number of points, so more points also mean a
    // longer axis. The same list serves as X and as Y.
    const auto count = [](int points) {
        LiveChart::Values values(1, std::vector<float>(size_t(points)));
        std::iota(values[0].begin(), values[0].end(), 1.f);
        return values;
    };
    const struct {
        const char *Name;
        int Bar;
        unsigned Low;
        LiveChart::Settings Settings;
    } cases[] = {
        {"X range", SB_HORZ, QCP_dZOOMXMIN, {{QCP_nDATEZOOMSCROLL, 1}, {QCP_nZOOMDIRECTION, 3}}},
        {"values", SB_VERT, QCP_dZOOMAXISMIN, {{QCP_nVERTZOOMSCROLL, 1}, {QCP_nZOOMDIRECTION, 2}}},
    };
    for (const auto &c : cases) {
        // 300 small steps, ten larger ones or a single leap: all of them end at 590 points.
        for (const int step : {1, 30, 300}) {
            SCOPED_TRACE(testing::Message() << c.Name << ", " << step << " points at a time");
            LiveChart live(QCSGRAPH, count(290), count(290));
            const double low = 150, high = 190;
            QCvset(live.Handle, c.Low, &low, 1);
            QCvset(live.Handle, c.Low + 1, &high, 1);
            live.Set(c.Settings);
            live.Set({{QCP_nZOOMED, 1}});
            ScrollBar &bar =
                static_cast<WindowWidget *>(FindWindowState(live.Handle)->Widget.data())->Bar(c.Bar);
            // A twelfth of the bar before its present place, so the release has a move to carry
            // out.
            const int thumb = bar.value() - (bar.maximum() - bar.minimum()) / 12;
            bar.setSliderDown(true);
            bar.setSliderPosition(thumb);
            for (int points = 290 + step; points <= 590; points += step) {
                live.SetData(count(points));
                live.SetData(count(points), QCP_faXDATA);
                live.Set({});
            }
            bar.setSliderDown(false);
            live.Set({});
            // The thumb keeps its place on the bar and not its value: the axis has about doubled
            // since it was taken hold of.
            EXPECT_NEAR(GetScrollPos(live.Handle, c.Bar), thumb, 1);
        }
    }
}

TEST(Scrolling, MovesTheZoomedPart)
{
    // The window is 10 high on an axis of 100, which leaves 90 to move over 30000 positions. The
    // top of the bar shows the highest values, so Min = 90 - position * 90 / 30000, or 89.997 at
    // position 1. A page is 10 / 90 of the bar, 3333 positions, and a line a twentieth of that,
    // 166.
    const struct {
        WPARAM Code;
        int From;
        double Min;
    } steps[] = {
        {SB_LINEDOWN, 1, 89.997 - 166 * 90 / 30000.0}, // a twentieth of the window
        {SB_PAGEDOWN, 1, 89.997 - 3333 * 90 / 30000.0},
        {SB_TOP, 15000, 90},
        {SB_BOTTOM, 15000, 0},
        {At(30000), 1, 0},
    };
    LiveChart live(QCGRAPH, Cells(2, 20));
    const double ends[] = {0, 100}, window[] = {40, 50};
    QCvset(live.Handle, QCP_dAXISMANUALMIN, &ends[0], 1);
    QCvset(live.Handle, QCP_dAXISMANUALMAX, &ends[1], 1);
    QCvset(live.Handle, QCP_dZOOMAXISMIN, &window[0], 1);
    QCvset(live.Handle, QCP_dZOOMAXISMAX, &window[1], 1);
    live.Set({{QCP_nYRANGEMODE, 3}, {QCP_nVERTZOOMSCROLL, 1}});
    // Written straight into the chart, so the empty Set below is needed before the scale and the
    // bar are read.
    live.Chart().Zoomed = 1;
    live.Chart().ZoomDirection = 2;
    live.Set({});
    // A reference, so that the loop reads the scale as each scroll leaves it.
    const DrawnScale &scale = live.Chart().LeftDrawn[0];
    // Min is 40, so the position is (90 - 40) / 90 * 30000 = 16666.7, cut to a whole number.
    EXPECT_EQ(GetScrollPos(live.Handle, SB_VERT), 16666);
    for (const auto &s : steps) {
        SCOPED_TRACE(s.Code);
        live.Send(WM_VSCROLL, At(s.From));
        live.Send(WM_VSCROLL, s.Code);
        EXPECT_NEAR(scale.Min, s.Min, 1e-3);
        // Scrolling moves the window but must not change its height, even at the ends.
        EXPECT_NEAR(scale.Max, s.Min + 10, 1e-3);
    }
}

TEST(Scrolling, AsksTheHost)
{
    LiveChart live(QCGRAPH, Cells(10, 20));
    live.Set({{QCP_nSCROLLSUBSETS, 3}});
    const auto first = [&] { return live.Chart().PageSubsetList[0]; };

    // The host answers from within the notification. A code of -1 calls the scroll off, though the
    // host has been told of it.
    live.OnNotify = [&](int code) {
        if (code == NotifyVertScroll)
            QCnset(live.Handle, QCP_nSCROLLCODE, -1);
    };
    EXPECT_EQ(live.Send(WM_VSCROLL, SB_LINEDOWN), "F8E");
    EXPECT_EQ(first(), 0u);

    // Here the host puts another scroll in place of the user's: position 7, index 6, where a line
    // down would have led to index 1.
    live.OnNotify = [&](int code) {
        if (code == NotifyVertScroll) {
            QCnset(live.Handle, QCP_nSCROLLCODE, SB_THUMBPOSITION);
            QCnset(live.Handle, QCP_nSCROLLPOS, 7);
        }
    };
    live.Send(WM_VSCROLL, SB_LINEDOWN);
    EXPECT_EQ(first(), 6u);

    // Codes of the bar mean nothing to the wheel.
    live.Set({{QCP_nWHEELZOOM, 0}});
    live.Send(WM_MOUSEWHEEL, TurnAway);
    EXPECT_EQ(first(), 6u);

    // A host that answers with a scroll of its own, changes the data or ends the chart
    live.OnNotify = [&](int) { SendMessageA(live.Handle, WM_VSCROLL, SB_LINEUP, 0); };
    // The answer scrolls from within the notification of this scroll, so the nested calls must
    // come to an end and the chart still arrive at the top.
    live.Send(WM_VSCROLL, SB_TOP);
    EXPECT_EQ(first(), 0u);
    // Takes away most subsets and the paging between the notification and the move. The last page
    // that SB_BOTTOM meant, from index 7, is gone by then.
    live.OnNotify = [&](int code) {
        if (code == NotifyVertScroll) {
            QCnset(live.Handle, QCP_nSUBSETS, 2);
            QCnset(live.Handle, QCP_nSCROLLSUBSETS, 0);
            QCreinitialize(live.Handle);
        }
    };
    live.Send(WM_VSCROLL, SB_BOTTOM);
    EXPECT_EQ(live.Chart().SubsetsInUse->GetSize(), 2);
    // Brings the pages back, so that the next message has something to scroll.
    live.Set({{QCP_nSUBSETS, 10}, {QCP_nSCROLLSUBSETS, 3}});
    // The chart is gone when the notification returns, so nothing after it in the scroll may touch
    // it.
    live.OnNotify = [&](int) { QCdestroy(live.Handle); };
    live.Send(WM_VSCROLL, SB_BOTTOM);
    EXPECT_FALSE(FindChart(live.Handle));
}
