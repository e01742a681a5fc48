// The data cursor and the values that the chart shows of a place.
#include "graph2d/interact/Prompts.h"
#include "interaction/LiveChart.h"
#include "qccodes.h"

#include <cmath>
#include <sstream>

namespace {

// Tests the data cursor and the prompts on a live chart window. Most tests set properties, send
// key or mouse messages and then look at the position of the cursor, the notifications or the
// pixels of the window. Pixel tests take an image without the cursor as their reference and
// compare it with later ones. PlaceOf turns a subset and a point into a mouse place through the
// hot spots, so these have to be switched on before it is called. The last test compares prompt
// texts with expected ones, exactly where a hot spot is hit and through AreNear where only the
// axes can tell.
constexpr LPARAM At(POINT place)
{
    // The shift binds before the or, so y lands in the high word and x in the low one: (150, 120)
    // gives 120 * 65536 + 150. A negative x would overwrite the bits of y.
    return place.x | place.y << 16;
}

// Zeros are missing.
const LiveChart::Values Gaps = {{3, 5, 4, 6, 2, 0, 0, 7, 8, 1}, {4, 4, 0, 5, 3, 0, 2, 6, 9, 0}};

// Gives the centre of the hot spot, which for a bar is its middle and not its end. Without a
// matching spot the test fails but goes on with (0, 0).
POINT PlaceOf(const LiveChart &live, int subset, int point)
{
    for (const HotSpot &spot : live.HotSpots(DataSpots, HotSpotDataPoint)) {
        if (spot.id1 == subset && spot.id2 == point)
            return {(spot.left + spot.right) / 2, (spot.top + spot.bottom) / 2};
    }
    ADD_FAILURE() << "no hot spot";
    return {};
}

// The same text with nearly the same numbers. Of a time, only the day counts.
bool AreNear(std::string a, std::string b)
{
    constexpr double slack = 0.12; // the middle of a bar is not its end
    std::istringstream first(a), second(b);
    while (first >> a && second >> b) {
        if (a.find(':') != std::string::npos)
            continue;
        // strtod stops at the first character that is no part of a number, so "4.0," reads as 4.
        const double x = strtod(a.c_str(), nullptr), y = strtod(b.c_str(), nullptr);
        // Dates have to match exactly. The slack is a share of the expected number b: for 2.0 the
        // other may be off by 0.24.
        if (a.find('/') != std::string::npos ? a != b : std::abs(x - y) > slack * std::abs(y))
            return false;
    }
    // When a runs out, nothing has been read from b in that round, so one more read tells whether
    // b has words left. When b is the shorter one, first is still good and the result is false.
    return !first && !(second >> b);
}

// A chart of Gaps with a cursor of the given mode. Types other than QCGRAPH also get x values, 1
// to 10 for both subsets.
struct Marked : LiveChart {
    explicit Marked(int mode, int type = QCGRAPH)
        : LiveChart(type, Gaps, type == QCGRAPH ? Values{} : Values(2, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}))
    {
        Set({{QCP_nCURSORMODE, mode}, {QCP_nCURSORPROMPT, 3}, {QCP_nPRECISION, 1}});
    }
};

} // namespace

TEST(Cursor, StepsOverMissingPoints)
{
    // Each row has the start, the key and the expected end. Subset 0 of Gaps lacks points 5 and 6,
    // subset 1 lacks 2, 5 and 9. So the right key leads from point 4 of subset 0 to 7, and End in
    // subset 1 to 8. LineAtPoint stops at 6 already, where only subset 1 has a value, and takes
    // over that subset.
    const struct {
        int Mode, Subset, Point, Key, ToSubset, ToPoint;
    } steps[] = {
        {CrossAtPoint, 0, 4, VK_RIGHT, 0, 7},
        {CrossAtPoint, 0, 7, VK_LEFT, 0, 4},
        {CrossAtPoint, 0, 0, VK_END, 0, 9},
        {CrossAtPoint, 1, 0, VK_END, 1, 8},
        {CrossAtPoint, 0, 3, VK_DOWN, 1, 3},
        {CrossAtPoint, 1, 3, VK_DOWN, 0, 3},
        {CrossAtPoint, 0, 9, VK_RIGHT, 0, 9},
        {LineAtPoint, 0, 4, VK_RIGHT, 1, 6}, // where any subset has a value
        {BoxAtPoint, 0, 8, VK_HOME, 0, 0},
    };
    for (const int type : {QCGRAPH, QCSGRAPH}) {
        for (const auto &s : steps) {
            SCOPED_TRACE(testing::Message() << type << ": mode " << s.Mode << ", key " << s.Key);
            Marked live(s.Mode, type);
            live.Chart().DataCursor.SubsetPosition = s.Subset;
            QCnset(live.Handle, QCP_nCURSORPOINT, s.Point);
            const std::string told = live.Send(WM_KEYDOWN, WPARAM(s.Key));
            // Only the first two codes and their order are checked; others may follow.
            EXPECT_EQ(told.substr(0, 7), "F88 F85");
            EXPECT_EQ(live.Get(QCP_nCURSORSUBSET), s.ToSubset);
            EXPECT_EQ(live.Get(QCP_nCURSORPOINT), s.ToPoint);
        }
    }
}

// Their points lie one below the other.
TEST(Cursor, StepsDownAlongHorizontalBars)
{
    for (const int mode : {LineAtPoint, CrossAtPoint, BoxAtPoint, LineAtPointAndHeight}) {
        SCOPED_TRACE(mode);
        Marked live(mode);
        live.Set({{QCP_nAXISMETHOD, 18}, {QCP_nCURSORPOINT, 2}});
        // With other layouts this key changes the subset, as in the steps above. Here it has to
        // lead to the next point.
        live.Send(WM_KEYDOWN, VK_DOWN);
        EXPECT_EQ(live.Get(QCP_nCURSORPOINT), 3);
        live.Send(WM_KEYDOWN, VK_UP);
        EXPECT_EQ(live.Get(QCP_nCURSORPOINT), 2);
    }
}

TEST(Cursor, LeavesNothingOnTheWindow)
{
    // Relies on the modes being consecutive numbers from LineAtPoint to HorizontalLine.
    for (int mode = LineAtPoint; mode <= HorizontalLine; ++mode) {
        SCOPED_TRACE(mode);
        Marked live(mode);
        live.Set({{QCP_nCURSORPROMPT, 0}, {QCP_nMOUSECURSORMOVES, 1}});
        // Finishes pending painting first, so that no late paint brings the cursor back into the
        // plain image.
        UpdateWindow(live.Handle);
        QCdrawcursor(live.Handle, 0, int(CursorDraw::Erase));
        const RgbImage plain = live.Window();
        QCdrawcursor(live.Handle, 0, int(CursorDraw::Move));
        // Without this check a cursor that draws nothing at all would pass the rest.
        EXPECT_FALSE(live.Window().Pixels == plain.Pixels);
        live.Send(WM_MOUSEMOVE, 0, At({150, 120}));
        live.Send(WM_MOUSEMOVE, 0, At({170, 140}));
        // This part holds both mouse places and cuts through the lines. Painting it has to restore
        // the lines inside and leave those outside alone; the full repaint afterwards shows
        // whether the two still fit together.
        const RECT part = {100, 100, 200, 160};
        InvalidateRect(live.Handle, &part, false);
        const RgbImage moved = live.Window();
        InvalidateRect(live.Handle, nullptr, false);
        EXPECT_TRUE(live.Window().Pixels == moved.Pixels) << "a painted part differs";
        QCdrawcursor(live.Handle, 0, int(CursorDraw::Erase));
        EXPECT_TRUE(live.Window().Pixels == plain.Pixels);
    }
}

// Texts change pixels below the lines, and hosts change the kind of cursor at any time.
TEST(Cursor, LeavesNothingBehindPromptsAndOtherCursors)
{
    Marked live(NoCursor);
    live.Set({{QCP_nMOUSECURSORMOVES, 1}, {QCP_nPOINTHOTSPOTS, 1}});
    const struct {
        const char *Title; // without one the graph begins under the prompt
        int Prompt, PromptPlace;
    } cases[] = {{"", 1, 0}, {" ", 1, 0}, {" ", 1, 1}, {" ", 0, 0}};
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.Title << c.Prompt << c.PromptPlace);
        QCszset(live.Handle, QCP_szMAINTITLE, c.Title);
        QCszset(live.Handle, QCP_szSUBTITLE, c.Title);
        live.Set({{QCP_nMOUSEPROMPT, c.Prompt}, {QCP_nMOUSEPROMPTPLACE, c.PromptPlace}});
        const RgbImage plain = live.Window();
        const RECT graph = live.Chart().GraphRect;
        for (int mode = LineAtPoint; mode <= HorizontalLine; ++mode) {
            // Written straight into the chart, so no property call gets a chance to erase the
            // cursor of the former mode. The next mouse move has to do that.
            live.Chart().DataCursor.Mode = mode;
            // The mouse goes right in steps of 37 pixels and down by one pixel for every five, so
            // lines and prompts keep changing their places.
            for (int x = graph.left + 3; x < graph.right; x += 37)
                live.Send(WM_MOUSEMOVE, 0, At({x, graph.top + x / 5}));
            live.Send(WM_KEYDOWN, VK_RIGHT);
        }
        // The mode is already NoCursor when the mouse leaves and the erase comes. Both have to go
        // by what was drawn last, not by the present mode.
        live.Chart().DataCursor.Mode = NoCursor;
        live.Send(WM_MOUSELEAVE);
        QCdrawcursor(live.Handle, 0, int(CursorDraw::Erase));
        EXPECT_TRUE(live.Window().Pixels == plain.Pixels);
    }
}

// New data are painted all the time, and the values under the mouse stay.
TEST(Cursor, PromptsGoAsAWholeOrNotAtAll)
{
    Marked live(NoCursor);
    live.Set({{QCP_nMOUSEPROMPT, 1}});
    const RgbImage plain = live.Window();
    live.Send(WM_MOUSEMOVE, 0, At({200, 150}));
    const RgbImage prompted = live.Window();
    EXPECT_FALSE(prompted.Pixels == plain.Pixels);
    // The first rectangle holds the mouse place, and painting it must leave the prompt whole.
    // Painting the small corner must remove all of the prompt, also the pixels outside those 12 by
    // 12.
    const RECT graph = {100, 100, 300, 200}, corner = {0, 0, 12, 12};
    InvalidateRect(live.Handle, &graph, false);
    EXPECT_TRUE(live.Window().Pixels == prompted.Pixels);
    InvalidateRect(live.Handle, &corner, false);
    EXPECT_TRUE(live.Window().Pixels == plain.Pixels);
}

// One pixel wide, but for lines of the grid, which would swallow it.
TEST(Cursor, CoversNoMoreThanItMust)
{
    // Count the narrow and the widened cursors. The checks at the end make sure that the sizes and
    // styles above led to both kinds.
    int thin = 0, wide = 0;
    for (const Extent &size : {Extent{400, 300}, Extent{1400, 800}}) {
        for (const int style : {0, 1, 2, 3, 4}) {
            LiveChart live(QCSGRAPH, {{3, 5, 4.5f, 6, 2}}, {{1, 2, 2.3f, 3.7f, 5}}, size);
            live.Set({{QCP_nGRIDLINESTYLE, style}, {QCP_nCURSORMODE, CrossAtPoint}, {QCP_nCURSORPROMPT, 0}});
            for (int point = 0; point < 5; ++point) {
                SCOPED_TRACE(testing::Message() << "style " << style << ", point " << point);
                QCnset(live.Handle, QCP_nCURSORPOINT, point);
                UpdateWindow(live.Handle);
                const DataCursor &cursor = live.Chart().DataCursor;
                ASSERT_TRUE(cursor.Drawn);
                // The columns are judged without the cursor on them. Its LineX, HalfX and Lines
                // are read after this, so erasing must leave them as they were.
                QCdrawcursor(live.Handle, 0, int(CursorDraw::Erase));
                const HDC window = GetDC(live.Handle);
                const RECT &lines = cursor.Lines;
                // A column is free if more than half of its pixels have the back colour of the
                // graph. A few pixels of data or of crossing grid lines do not matter.
                const auto isFree = [&](int x) {
                    int free = 0;
                    for (int y = lines.top; y < lines.bottom; ++y)
                        free += GetPixel(window, x, y) == live.Chart().WorkingColors.GraphBackColor;
                    return free > (lines.bottom - lines.top) / 2;
                };
                const int half = cursor.HalfX;
                EXPECT_TRUE(isFree(cursor.LineX - half) && isFree(cursor.LineX + half));
                // A widened line needs a reason: with LineX 100 and HalfX 2, columns 98 and 102
                // have to be free, but 99 or 101 must not be. Otherwise a narrower line would have
                // done.
                EXPECT_TRUE(half == 0 || !isFree(cursor.LineX - half + 1) ||
                            !isFree(cursor.LineX + half - 1));
                ReleaseDC(live.Handle, window);
                ++(half ? wide : thin);
            }
        }
    }
    EXPECT_GT(thin, 0);
    EXPECT_GT(wide, 0);
}

// Inverted pixels look like the graph there, or like the line itself.
TEST(Cursor, IsSeenOnALineOfTheGridWhateverItsColors)
{
    using Settings = LiveChart::Settings;
    const std::pair<const char *, Settings> looks[] = {
        {"white", {}},
        {"grey", {{QCP_nGRAPHBACK, 0xC0C0C0}}},
        {"light blue", {{QCP_nGRAPHBACK, 0xFFD8A8}}},
        {"dark", {{QCP_nGRAPHBACK, 0x404040}, {QCP_nGRAPHFORE, 0xFFFFFF}}},
        {"grey lines", {{QCP_nGRAPHFORE, 0x808080}}},
        {"gradient", {{QCP_nBITMAPGRADIENTSTYLES, 1}, {QCP_nQUICKSTYLE, 10}}},
    };
    // Green counts twice, and the result stays within 0 to 255. For 0xFFD8A8 it is (168 + 2 * 216
    // + 255) / 4 = 213.
    const auto brightness = [](COLORREF color) { return (Red(color) + 2 * Green(color) + Blue(color)) / 4; };
    for (const auto &[name, look] : looks) {
        SCOPED_TRACE(name);
        LiveChart live(QCSGRAPH, {{3, 5, 4, 6, 2}}, {{1, 2, 3, 4, 5}});
        live.Set(look);
        live.Set({{QCP_nCURSORMODE, LineAtPoint}, {QCP_nCURSORPROMPT, 0}, {QCP_nCURSORPOINT, 2}});
        const RgbImage marked = live.Window();
        // A copy, so that the erase cannot change the place that is measured below.
        const DataCursor cursor = live.Chart().DataCursor;
        QCdrawcursor(live.Handle, 0, int(CursorDraw::Erase));
        const RgbImage plain = live.Window();
        int seen = 0;
        for (int y = cursor.Lines.top; y < cursor.Lines.bottom; ++y) {
            constexpr int beside = 8, least = 80;
            const int ground = brightness(ColorAt(plain, cursor.LineX + beside, y));
            for (int x = cursor.LineX - 2; x <= cursor.LineX + 2; ++x) {
                const int now = brightness(ColorAt(marked, x, y));
                const int before = brightness(ColorAt(plain, x, y));
                // Both differences are needed. A grid line that was there before stands out from
                // the ground but has not changed, and a pixel inverted to the colour of the ground
                // has changed but does not stand out.
                if (std::abs(now - ground) > least && std::abs(now - before) > least) {
                    ++seen;
                    // One such pixel is enough for a row, so seen counts rows and can be compared
                    // with the height of the lines.
                    break;
                }
            }
        }
        EXPECT_GT(seen, (cursor.Lines.bottom - cursor.Lines.top) * 3 / 4);
    }
}

TEST(Cursor, StandsOnTheStackAndAcrossTheBar)
{
    for (const int method : {1, 4, 5, 6, 7, 18, 19, 20}) {
        SCOPED_TRACE(method);
        LiveChart live(QCGRAPH, {{3, 5, 4}, {4, 4, 2}, {6, 1, 3}});
        live.Set({{QCP_nNOSTACKING, 0}, {QCP_nPOINTHOTSPOTS, 1}});
        live.Set({{QCP_nAXISMETHOD, method}, {QCP_nCURSORMODE, CrossAtPoint}, {QCP_nMOUSECURSORMOVES, 1}});
        const POINT place = PlaceOf(live, 1, 1);
        // The click hits the middle of the spot, yet the cursor has to go to the end that stands
        // for the value. In a stack that adds up, the 4 of subset 1 stands on the 5 of subset 0
        // and ends at 9.
        live.Send(WM_LBUTTONDOWN, MK_LBUTTON, At(place));
        const DataCursor &cursor = live.Chart().DataCursor;
        ASSERT_TRUE(cursor.Drawn);
        const bool lies = live.Chart().HorizontalBarMode;
        for (const HotSpot &spot : live.HotSpots(DataSpots, HotSpotDataPoint)) {
            if (spot.id1 != 1 || spot.id2 != 1)
                continue;
            const bool isArea = method == 4 || method == 5;
            // For methods 4 and 5 the centre of the spot is taken as the place of the value.
            // Otherwise the spot is the bar, which ends at its top, or at its right edge if it
            // lies.
            const int end = lies ? spot.right : isArea ? place.y : spot.top;
            EXPECT_NEAR(lies ? cursor.LineX : cursor.LineY, end, 2);
        }
    }
}

// With more pages than a scroll bar has positions, each of them stands for several points.
TEST(Cursor, TurnsThePagesOfManyPoints)
{
    constexpr int points = 100000;
    LiveChart live(QCGRAPH, {{5}});
    BaseGrph &chart = live.Chart();
    // The count and the values are put straight into the chart, past its properties. The Set below
    // has to come after them, as it lays out the pages.
    chart.PointCount = points;
    while (chart.DataArrays[DataY].GetSize() < points)
        chart.DataArrays[DataY].Add(5);
    live.Set({{QCP_nCURSORMODE, LineAtPoint}, {QCP_nPOINTSPERPAGE, 20}, {QCP_nCURSORPAGESTEP, 7}});
    // With a scale of 1 each position would be one point, and the keys below would not test the
    // rounding.
    ASSERT_GT(chart.PointScrollScale, 1);
    // Steps by pages, by points and from the very end are mixed, so that the cursor also gets to
    // points where no scroll position begins. After each key the page shown must contain its
    // point.
    for (const int key : {VK_NEXT, VK_NEXT, VK_NEXT, VK_NEXT, VK_RIGHT, VK_PRIOR, VK_LEFT, VK_END, VK_LEFT}) {
        live.Send(WM_KEYDOWN, WPARAM(key));
        EXPECT_TRUE(chart.VisiblePointList->Contains(uint32_t(live.Get(QCP_nCURSORPOINT)))) << key;
    }
}

TEST(Cursor, StaysAwayFromPagesWithoutItsPoint)
{
    for (const int mode : {LineAtPoint, CrossAtPoint, LineAtPointAndHeight}) {
        Marked live(mode);
        live.Set({{QCP_nPOINTSPERPAGE, 4}});
        // Set directly, so that the chart does not turn the page: the first page has points 0 to
        // 3, and point 9 is not among them. With 0 points per page the same position is drawn
        // again.
        live.Chart().DataCursor.PointPosition = 9;
        live.Chart().DrawDataCursor(0, CursorDraw::Move);
        EXPECT_FALSE(live.Chart().DataCursor.Drawn) << mode;
        live.Set({{QCP_nPOINTSPERPAGE, 0}});
        live.Chart().DrawDataCursor(0, CursorDraw::Move);
        EXPECT_TRUE(live.Chart().DataCursor.Drawn) << mode;
    }
}

TEST(Cursor, GoesWhereThePointIsClickedAndTurnsPages)
{
    Marked live(CrossAtPoint);
    live.Set({{QCP_nMOUSECURSORMOVES, 1}, {QCP_nPOINTHOTSPOTS, 1}, {QCP_nPOINTSPERPAGE, 4}});
    // Point 3 is the last one on the first page, so the next step to the right has to turn the
    // page.
    EXPECT_EQ(live.Send(WM_LBUTTONDOWN, MK_LBUTTON, At(PlaceOf(live, 1, 3))).substr(0, 3), "F71");
    EXPECT_EQ(live.Get(QCP_nCURSORSUBSET), 1);
    EXPECT_EQ(live.Get(QCP_nCURSORPOINT), 3);
    live.Send(WM_KEYDOWN, VK_RIGHT);
    EXPECT_EQ(live.Chart().PagePointList[0], 1u); // point 4 is the last one shown
    live.Send(WM_KEYDOWN, VK_HOME);
    EXPECT_EQ(live.Chart().PagePointList[0], 0u);

    // The host destroys the chart in the middle of the key message. The code that sent the
    // notification must not touch the chart after it returns.
    live.OnNotify = [&](int code) {
        if (code == NotifyCursorMoved)
            QCdestroy(live.Handle);
    };
    live.Send(WM_KEYDOWN, VK_RIGHT);
    EXPECT_FALSE(FindChart(live.Handle));
}

// What is said at a point that has a hot spot is what the axes say at its place.
TEST(Prompts, SayWhatTheAxesSay)
{
    using Values = LiveChart::Values;
    // The cases ask for the fourth value of the second row, at x = 4: 2 here, and 2e5, 1.234e-3
    // and 2000 in the lists below.
    const Values small = {{3, 5, 4, 6, 2}, {8, 7, 9, 2, 5}}, xSmall = Values(2, {1, 2, 3, 4, 5});
    const Values large = {{3e5f, 5e5f, 4e5f, 6e5f, 2e5f}, {8e5f, 7e5f, 9e5f, 2e5f, 5e5f}};
    const Values tiny = {{3e-3f, 5e-3f, 4e-3f, 6e-3f, 2e-3f}, {8e-3f, 7e-3f, 9e-3f, 1.234e-3f, 5e-3f}};
    const Values decades = {{3, 50, 400, 6000, 20}, {8, 70, 900, 2000, 50}};
    const Values days =
        Values(2, {45300.5, 45301.5, 45302.5, 45303.5, 45304.5}); // noons from 9 January 2024 on
    const auto stacked = [](int chart) {
        // One subset for each axis, which puts the tested second subset into the second band.
        const unsigned each[] = {1, 1};
        QCvset(chart, QCP_naAXISSUBSETS, each, 2);
    };
    const auto chosen = [](int chart) {
        // Only three of the five points are shown, so the tested one cannot stand in fourth place
        // on the screen. The prompt still has to give its own x, 4.0.
        const unsigned points[] = {1, 3, 4};
        QCvset(chart, QCP_naPOINTSTOGRAPH1, points, 3);
    };
    const auto tradingHours = [](int chart) {
        // Times are fractions of a day, 0.396 and 0.667 here, so the points at noon (.5) lie
        // within the window.
        const double open = 9.5 / 24, close = 16 / 24.0;
        QCvset(chart, QCP_dDATESTART, &open, 1);
        QCvset(chart, QCP_dDAILYWINDOWEND, &close, 1);
    };
    const struct {
        const char *Name;
        int Type;
        // A list written in the table itself lives as long as the table, because braces bind the
        // reference directly. With a constructor in their place it would be gone too early.
        const Values &Y, &X;
        LiveChart::Settings Settings;
        const char *Expected; // at the fourth point of the second subset
        void (*Prepare)(int chart) = nullptr;
        // The text at the cursor is made with PowerOfTen::Digits, which writes 200000.0 where the
        // prompt under the mouse says 200.0K.
        const char *AtCursor = nullptr; // where it differs
    } cases[] = {
        {"points", QCGRAPH, small, xSmall, {}, "4.0, 2.0"},
        {"values only", QCGRAPH, small, xSmall, {{QCP_nCURSORPROMPT, 2}}, "2.0"},
        {"a later page", QCGRAPH, small, xSmall, {{QCP_nPOINTSPERPAGE, 2}, {QCP_nPOINTPAGE, 3}}, "4.0, 2.0"},
        {"chosen points", QCGRAPH, small, xSmall, {{QCP_nSELECTEDPOINTS, 1}}, "4.0, 2.0", chosen},
        {"thousands", QCGRAPH, large, xSmall, {}, "4.0, 200.0K", nullptr, "4.0, 200000.0"},
        {"thousands taken out of the data",
         QCGRAPH,
         large,
         xSmall,
         {{QCP_nNOAXISEXPONENT, 1}},
         "4.0, 200.0K",
         nullptr,
         "4.0, 200000.0"},
        {"thousandths",
         QCGRAPH,
         tiny,
         xSmall,
         {{QCP_nPRECISION, 3}},
         "4.000, 1.234m",
         nullptr,
         "4.000, 0.001234"},
        {"logarithmic", QCSGRAPH, decades, xSmall, {{QCP_nYSCALE, 2}, {QCP_nXSCALE, 2}}, "4.0, 2000.0"},
        {"negated", QCSGRAPH, small, xSmall, {{QCP_nNEGATEYLABELS, 1}, {QCP_nNEGATEXAXIS, 1}}, "-4.0, -2.0"},
        {"horizontal bars", QCGRAPH, small, xSmall, {{QCP_nAXISMETHOD, 18}}, "4.0, 2.0"},
        {"the second band", QCGRAPH, small, xSmall, {}, "4.0, 2.0", stacked},
        {"the right scale only", QCGRAPH, small, xSmall, {{QCP_nRIGHTAXISSUBSETS, 2}}, "4.0, 2.0"},
        {"the top axis only", QCSGRAPH, small, xSmall, {{QCP_nLASTSUBSETS, 2}}, "4.0, 2.0"},
        {"dates of points", QCGRAPH, small, days, {{QCP_nDATETIMEMODE, 1}}, "1/12/2024 12:00, 2.0"},
        {"dates", QCSGRAPH, small, days, {{QCP_nDATETIMEMODE, 1}}, "1/12/2024 12:00, 2.0"},
        {"trading hours over a weekend",
         QCSGRAPH,
         small,
         Values(2, {45302.5, 45303.5, 45306.5, 45307.5, 45308.5}),
         {{QCP_nDATETIMEMODE, 1}, {QCP_nDAILYWINDOW, 1}},
         "1/16/2024 12:00, 2.0",
         tradingHours},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        LiveChart live(c.Type, c.Y, c.X);
        live.Set({{QCP_nCURSORPROMPT, 3}, {QCP_nPRECISION, 1}, {QCP_nPOINTHOTSPOTS, 1}});
        if (c.Prepare)
            c.Prepare(live.Handle);
        // Comes after the common settings, so that a case can replace them, such as the precision
        // of 1 by 3 for the thousandths.
        live.Set(c.Settings);
        const POINT place = PlaceOf(live, 1, 3);
        EXPECT_EQ(live.Chart().GetPointPromptText(place).value_or(""), c.Expected);
        // In the corner there is neither a hot spot nor the graph, and the result has to be empty,
        // not just an empty text.
        EXPECT_FALSE(live.Chart().GetPointPromptText({1, 1}));

        EXPECT_EQ(PointText(live.Chart(), 1, 3, PowerOfTen::Digits), c.AtCursor ? c.AtCursor : c.Expected);

        // Without hot spots the text has to be worked out from the pixel through the axes. It is
        // less exact then, so only nearness is asked for.
        live.Chart().HotSpotLists[DataSpots].RemoveAll();
        const std::string said = live.Chart().GetPointPromptText(place).value_or("");
        EXPECT_TRUE(AreNear(said, c.Expected)) << said;
    }
}
