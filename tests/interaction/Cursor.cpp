// The data cursor and the values that the chart shows of a place.
#include "interaction/LiveChart.h"
#include "qccodes.h"

#include <cmath>

namespace {

constexpr LPARAM At(POINT place)
{
    return place.x | place.y << 16;
}

// Zeros are missing.
const LiveChart::Values Gaps = {{3, 5, 4, 6, 2, 0, 0, 7, 8, 1}, {4, 4, 0, 5, 3, 0, 2, 6, 9, 0}};

struct Marked : LiveChart {
    explicit Marked(int mode, int type = QCGRAPH)
        : LiveChart(type, Gaps, type == QCGRAPH ? Values{} : Values(2, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}))
    {
        Set({{QCP_nCURSORMODE, mode}, {QCP_nCURSORPROMPT, 3}, {QCP_nPRECISION, 1}});
    }
    POINT PlaceOf(int subset, int point) const
    {
        for (const HotSpot &spot : HotSpots(DataSpots, HotSpotDataPoint)) {
            if (spot.id1 == subset && spot.id2 == point)
                return {(spot.left + spot.right) / 2, (spot.top + spot.bottom) / 2};
        }
        ADD_FAILURE() << "no hot spot";
        return {};
    }
};

} // namespace

TEST(Cursor, StepsOverMissingPoints)
{
    const struct {
        int Mode, Subset, Point, Key, ToSubset, ToPoint;
    } steps[] = {
        {CrossAtPoint, 0, 4, VK_RIGHT, 0, 7}, {CrossAtPoint, 0, 7, VK_LEFT, 0, 4},
        {CrossAtPoint, 0, 0, VK_END, 0, 9},   {CrossAtPoint, 1, 0, VK_END, 1, 8},
        {CrossAtPoint, 0, 3, VK_DOWN, 1, 3},  {CrossAtPoint, 1, 3, VK_DOWN, 0, 3},
        {CrossAtPoint, 0, 9, VK_RIGHT, 0, 9}, {LineAtPoint, 0, 4, VK_RIGHT, 1, 6}, // where any subset has a value
        {BoxAtPoint, 0, 8, VK_HOME, 0, 0},
    };
    for (const int type : {QCGRAPH, QCSGRAPH}) {
        for (const auto &s : steps) {
            SCOPED_TRACE(testing::Message() << type << ": mode " << s.Mode << ", key " << s.Key);
            Marked live(s.Mode, type);
            live.Chart().DataCursor.SubsetPosition = s.Subset;
            QCnset(live.Handle, QCP_nCURSORPOINT, s.Point);
            const std::string told = live.Send(WM_KEYDOWN, WPARAM(s.Key));
            EXPECT_EQ(told.substr(0, 7), "F88 F85");
            EXPECT_EQ(live.Get(QCP_nCURSORSUBSET), s.ToSubset);
            EXPECT_EQ(live.Get(QCP_nCURSORPOINT), s.ToPoint);
        }
    }
}

TEST(Cursor, LeavesNothingOnTheWindow)
{
    for (int mode = LineAtPoint; mode <= HorizontalLine; ++mode) {
        SCOPED_TRACE(mode);
        Marked live(mode);
        live.Set({{QCP_nCURSORPROMPT, 0}, {QCP_nMOUSECURSORMOVES, 1}});
        UpdateWindow(live.Handle);
        QCdrawcursor(live.Handle, 0, int(CursorDraw::Erase));
        const RgbImage plain = live.Window();
        QCdrawcursor(live.Handle, 0, int(CursorDraw::Move));
        EXPECT_FALSE(live.Window().Pixels == plain.Pixels);
        live.Send(WM_MOUSEMOVE, 0, At({150, 120}));
        live.Send(WM_MOUSEMOVE, 0, At({170, 140}));
        const RECT part = {100, 100, 200, 160};
        InvalidateRect(live.Handle, &part, false);
        const RgbImage moved = live.Window();
        InvalidateRect(live.Handle, nullptr, false);
        EXPECT_TRUE(live.Window().Pixels == moved.Pixels) << "a painted part differs";
        QCdrawcursor(live.Handle, 0, int(CursorDraw::Erase));
        EXPECT_TRUE(live.Window().Pixels == plain.Pixels);
    }
}

TEST(Cursor, GoesWhereThePointIsClickedAndTurnsPages)
{
    Marked live(CrossAtPoint);
    live.Set({{QCP_nMOUSECURSORMOVES, 1}, {QCP_nPOINTHOTSPOTS, 1}, {QCP_nPOINTSPERPAGE, 4}});
    EXPECT_EQ(live.Send(WM_LBUTTONDOWN, MK_LBUTTON, At(live.PlaceOf(1, 3))).substr(0, 3), "F71");
    EXPECT_EQ(live.Get(QCP_nCURSORSUBSET), 1);
    EXPECT_EQ(live.Get(QCP_nCURSORPOINT), 3);
    live.Send(WM_KEYDOWN, VK_RIGHT);
    EXPECT_EQ(live.Chart().PagePointList[0], 1u); // point 4 is the last one shown
    live.Send(WM_KEYDOWN, VK_HOME);
    EXPECT_EQ(live.Chart().PagePointList[0], 0u);

    live.OnNotify = [&](int code) {
        if (code == NotifyCursorMoved)
            QCdestroy(live.Handle);
    };
    live.Send(WM_KEYDOWN, VK_RIGHT);
    EXPECT_FALSE(FindChart(live.Handle));
}

// What is said under a point, with and without its hot spot, is what its axes count.
TEST(Prompts, SayWhatTheAxesSay)
{
    const struct {
        const char *Name;
        int Type;
        LiveChart::Settings Settings;
        const char *Expected; // at the fourth point of the first subset
    } cases[] = {
        {"points", QCGRAPH, {}, "4.0, 6.0"},
        {"values only", QCGRAPH, {{QCP_nCURSORPROMPT, 2}}, "6.0"},
        {"a later page", QCGRAPH, {{QCP_nPOINTSPERPAGE, 5}, {QCP_nPOINTPAGE, 3}}, "4.0, 6.0"},
        {"true X values", QCSGRAPH, {}, "4.0, 6.0"},
        {"logarithmic", QCSGRAPH, {{QCP_nYSCALE, 2}, {QCP_nXSCALE, 2}}, "4.0, 6.0"},
        {"negated", QCGRAPH, {{QCP_nNEGATEYLABELS, 1}}, "4.0, -6.0"},
        {"horizontal bars", QCGRAPH, {{QCP_nAXISMETHOD, 18}}, "4.0, 6.0"},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        Marked live(NoCursor, c.Type);
        live.Set({{QCP_nPOINTHOTSPOTS, 1}});
        live.Set(c.Settings);
        const POINT place = live.PlaceOf(0, 3);
        EXPECT_EQ(live.Chart().GetPointPromptText(place).value_or(""), c.Expected);
        EXPECT_FALSE(live.Chart().GetPointPromptText({1, 1}));
    }

    Marked plain(NoCursor, QCSGRAPH);
    plain.Set({{QCP_nPOINTHOTSPOTS, 1}});
    const POINT place = plain.PlaceOf(0, 3);
    plain.Chart().HotSpotLists[DataSpots].RemoveAll();
    const std::string text = plain.Chart().GetPointPromptText(place).value_or("");
    double x = 0, y = 0;
    ASSERT_EQ(sscanf(text.c_str(), "%lf, %lf", &x, &y), 2) << text;
    EXPECT_NEAR(x, 4, 0.15);
    EXPECT_NEAR(y, 6, 0.15);
}
