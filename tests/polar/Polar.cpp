// Polar and Smith charts: scales, places, menu and zoom.
#include "interaction/LiveChart.h"
#include "qccodes.h"
#include "support/UserMenu.h"
#include "types/polar/PGraph.h"

#include <cmath>

namespace {

// Builds whole polar and Smith charts in live windows and checks their scales, layout, menus,
// conversions and zoom. The tests change settings or the window size through the public calls, let
// the image be built, and then read the layout from the chart object or look at hot spots and
// pixels. Modes 1 and 3 are the Smith charts, 2 is the stacked polar chart. Layout values belong
// to the latest image, so they have to be read after the last change.
constexpr int PolarModes[] = {0, 1, 2, 3};

struct PolarChart : LiveChart {
    explicit PolarChart(int mode, Extent size = {500, 400}) : LiveChart(QCPGRAPH, Radii(), Angles(), size)
    {
        // Hot spots on the data points let a test find where the points were drawn; the zoom test
        // turns them off again.
        Set({{QCP_nPOLARMODE, mode}, {QCP_nPOINTHOTSPOTS, 1}});
    }
    // Static, because the base class receives the data before the members of this struct exist.
    static Values Angles() { return {{10, 100, 190, 280}, {10, 100, 190, 280}}; }
    static Values Radii() { return {{30, 20, 10, 5}, {50, 30, 20, 5}}; }
    // The cast holds because the constructor creates the chart as QCPGRAPH.
    PGraph &Polar() const { return static_cast<PGraph &>(Chart()); }
};

} // namespace

TEST(Polar, RadiiAreThoseOfTheData)
{
    const struct {
        const char *What;
        LiveChart::Settings Settings;
    } cases[] = {{"as they are", {}},
                 {"of the subsets in view", {{QCP_nUSEVISIBLELISTS, 1}}},
                 {"without bars from Z values", {{QCP_nEXTRAVALUES, 1}}}};
    for (const auto &c : cases) {
        PolarChart live(0);
        live.SetData({{3, 2, 1, 0.5}, {5, 3, 2, 0.5}});
        live.Set(c.Settings);
        // The greatest radius is 5. A tolerance of 0.5 allows some margin on the axis but not a
        // sum of the subsets, which would reach 3 + 5 = 8.
        EXPECT_NEAR(live.Polar().LeftDrawn[0].Max, 5, 0.5) << c.What;
    }
}

// Rings and their numbers never become fewer while a chart grows.
TEST(Polar, RingsStayWhileAWindowGrows)
{
    const PolarChart live(0);
    // Larger than any step expected here, so the first size passes. From then on it holds the
    // smallest step so far: a step may stay or shrink as the window grows by a pixel, and a
    // smaller step means more rings.
    double step = 1000;
    for (int size = 200; size <= 700; ++size) {
        QCresetimage(live.Handle, size, size);
        const double now = live.Polar().LeftDrawn[0].MajorTickStep;
        EXPECT_LE(now, step) << size;
        step = std::min(now, step);
    }
}

// Texts become smaller before the disc is a dot.
TEST(Polar, LargeTextsLeaveRoomForTheDisc)
{
    for (const int mode : PolarModes) {
        for (const Extent size : {Extent{400, 300}, {900, 250}, {250, 400}}) {
            PolarChart live(mode, size);
            const float large = 2;
            QCvset(live.Handle, QCP_fTEXTSCALE, &large, 1);
            QCresetimage(live.Handle, size.Width, size.Height);
            const RECT &disc = live.Polar().PlotRect;
            // Measured against the shorter side: in a window of 400 by 300 the disc must be at
            // least 300 * 0.29 = 87 pixels wide, even with texts at double scale.
            EXPECT_GE(disc.right - disc.left, std::min(size.Width, size.Height) * 0.29) << mode;
        }
    }
}

TEST(Polar, PlacesLeadBackToTheirValues)
{
    const struct {
        int Mode;
        LiveChart::Settings Settings;
        std::vector<std::pair<double, double>> Values;
    } cases[] = {
        {0, {}, {{0, 50}, {45, 20}, {200, 40}, {359, 45}}},
        {0, {{QCP_nPOLARANGLEOFFSET, 90}}, {{0, 50}, {45, 20}, {300, 40}}},
        {0, {{QCP_nPOLARANGLEOFFSET, 90}, {QCP_nNEGATEXAXIS, 1}}, {{0, 50}, {45, 20}, {300, 40}}},
        {1, {}, {{1, 0}, {0.5, 0.5}, {2, -1}, {0, 1}}},
        {3, {}, {{1, 0}, {0.5, 0.5}, {2, -1}, {0, 1}}},
    };
    for (const auto &c : cases) {
        PolarChart live(c.Mode, {1200, 1000});
        live.Set(c.Settings);
        for (const auto &[x, y] : c.Values) {
            SCOPED_TRACE(testing::Message() << "mode " << c.Mode << ": " << x << ", " << y);
            int axis = 0, px = 0, py = 0;
            double xValue = x, yValue = y;
            // The first call writes the pixel that the second one reads. Pixels are whole numbers,
            // so the values come back slightly off; the large window keeps that error small.
            ASSERT_TRUE(QCconvpixeltograph(live.Handle, &axis, &px, &py, &xValue, &yValue, 0, 0, 1));
            ASSERT_TRUE(QCconvpixeltograph(live.Handle, &axis, &px, &py, &xValue, &yValue, 0, 0, 0));
            const double tolerance = c.Mode ? 0.03 : 0.4;
            // Angles are compared around the circle: 359.9 against 0 is a difference of -0.1, not
            // of 359.9. The small differences of a Smith chart pass through unchanged.
            EXPECT_NEAR(std::remainder(xValue - x, 360), 0, tolerance);
            EXPECT_NEAR(yValue, y, tolerance);
        }
    }
    // The end that all rings share has no finite values.
    PolarChart smith(1);
    const RECT &grid = smith.Polar().PlotRect;
    int axis = 0, x = grid.right, y = (grid.top + grid.bottom) / 2;
    double xValue = 0, yValue = 0;
    const bool found = QCconvpixeltograph(smith.Handle, &axis, &x, &y, &xValue, &yValue, 0, 0, 0);
    // Refusing the place is as good as finite values; success with an infinity or a NaN is not.
    EXPECT_TRUE(!found || (std::isfinite(xValue) && std::isfinite(yValue)));
}

TEST(Polar, GridsAreRoundAndHoldTheData)
{
    for (const int mode : PolarModes) {
        for (const Extent size : {Extent{200, 200}, {640, 440}, {300, 900}, {3000, 2000}}) {
            SCOPED_TRACE(testing::Message() << "mode " << mode << ", " << size.Width << " x " << size.Height);
            const PolarChart live(mode, size);
            const RECT &grid = live.Polar().PlotRect, &graph = live.Polar().GraphRect;
            EXPECT_GT(grid.right - grid.left, std::min(size.Width, size.Height) / 4);
            EXPECT_EQ(grid.right - grid.left, grid.bottom - grid.top);
            EXPECT_TRUE(grid.left >= graph.left && grid.right <= graph.right && grid.top >= graph.top &&
                        grid.bottom <= graph.bottom);
            // Width and height were just found equal, so one radius serves all directions.
            // Dividing by 2.0 keeps the half pixels, and the 2 pixels allowed below take up the
            // rounding of the hot spots.
            const double radius = (grid.right - grid.left) / 2.0;
            for (const HotSpot &spot : live.HotSpots(DataSpots, HotSpotDataPoint)) {
                const double x = (spot.left + spot.right) / 2.0 - (grid.left + grid.right) / 2.0;
                const double y = (spot.top + spot.bottom) / 2.0 - (grid.top + grid.bottom) / 2.0;
                EXPECT_LE(std::hypot(x, y), radius + 2);
            }
        }
    }
}

TEST(Polar, StacksBeginAtAHole)
{
    PolarChart live(2);
    EXPECT_NEAR(live.Polar().StackedRadius, 84, 1e-3); // 30 + 50 and a margin of 5 %
    // The scale begins a tenth of the stacked radius below zero, which leaves a hole in the
    // middle: 84 / 10 = 8.4.
    EXPECT_NEAR(live.Polar().LeftDrawn[0].Min, -8.4, 1e-3);
    const double most = 200;
    QCvset(live.Handle, QCP_dAXISMANUALMAX, &most, 1);
    live.Set({{QCP_nYRANGEMODE, 2}});
    // The manual maximum takes the place of the sum, with the same margin: 200 * 1.05 = 210.
    EXPECT_NEAR(live.Polar().StackedRadius, 210, 1e-3);
}

TEST(Polar, MenusNameTheGridOfTheView)
{
    for (const int mode : PolarModes) {
        SCOPED_TRACE(mode);
        const PolarChart live(mode);
        const std::string menu = OpenMenu(live.Handle);
        const bool smith = mode % 2 == 1, stacked = mode == 2;
        EXPECT_EQ(menu.find("R Rings") != std::string::npos, smith) << menu;
        EXPECT_EQ(menu.find("Degrees") != std::string::npos, !smith);
        // Both entries must be missing exactly when the chart is stacked, which is why these two
        // compare for equality with npos.
        EXPECT_EQ(menu.find("Plotting Method") == std::string::npos, stacked);
        EXPECT_EQ(menu.find("Data Shadows") == std::string::npos, stacked);
    }
}

TEST(Polar, ZoomsIntoABoxAndBack)
{
    PolarChart live(0);
    live.Set({{QCP_nZOOMDIRECTION, 3}, {QCP_nPOINTHOTSPOTS, 0}});
    const RgbImage before = live.Window();
    // A copy, not a reference, since the zoom changes the rectangle and the old width is needed
    // afterwards.
    const RECT grid = live.Polar().PlotRect;
    const POINT from = {grid.left + (grid.right - grid.left) / 2 + 20, grid.top + 60},
                to = {from.x + 80, from.y + 80};
    const auto at = [](POINT place) { return LPARAM(place.x | place.y << 16); };
    int axis = 0, x = from.x, y = from.y;
    double angle = 0, radius = 0;
    // Angle and radius under the first corner of the box, taken while the chart is still whole.
    // After the zoom the top left corner of the graph must show the same values.
    QCconvpixeltograph(live.Handle, &axis, &x, &y, &angle, &radius, 0, 0, 0);
    live.Send(WM_LBUTTONDOWN, MK_LBUTTON, at(from));
    SendMessageA(live.Handle, WM_MOUSEMOVE, MK_LBUTTON, at(to));
    EXPECT_EQ(live.Send(WM_LBUTTONUP, 0, at(to)), "F7E F83");
    EXPECT_GT(live.Polar().PlotRect.right - live.Polar().PlotRect.left, 3 * (grid.right - grid.left));

    // What was the corner of the box is that of the graph.
    double cornerAngle = 0, cornerRadius = 0;
    x = live.Polar().GraphRect.left, y = live.Polar().GraphRect.top;
    QCconvpixeltograph(live.Handle, &axis, &x, &y, &cornerAngle, &cornerRadius, 0, 0, 0);
    EXPECT_NEAR(cornerAngle, angle, 2);
    EXPECT_NEAR(cornerRadius, radius, 1);
    // Undoes the zoom. The window must then match the first picture pixel by pixel, so nothing of
    // the box or the enlarged scale may remain.
    SendMessageA(live.Handle, WM_COMMAND, 53053, 0);
    EXPECT_TRUE(live.Window().Pixels == before.Pixels);
}
