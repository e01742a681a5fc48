// What the user does with the mouse on polar and Smith charts.
#include "interaction/LiveChart.h"
#include "qccodes.h"
#include "types/polar/PGraph.h"

#include <cmath>

namespace {

// Plays mouse gestures on polar and Smith charts in live windows and checks what the charts make
// of them. A fixture builds the chart, turns places on the disc into window pixels and sends a
// press, two moves and a release. The tests then compare the notifications, the zoom state, the
// scales, the pixels or the places of dropped texts. Places are read from the present layout, so
// they hold only until the next zoom or rebuild.
constexpr LPARAM At(POINT place)
{
    // Mouse messages carry x in the low word and y in the high one. Neither may be negative here:
    // the sign bits of x would spill into the half of y.
    return place.x | place.y << 16;
}

struct PolarMouse : LiveChart {
    explicit PolarMouse(const Settings &settings = {}, int mode = PolarView)
        : LiveChart(QCPGRAPH, {{30, 20, 10, 5}, {50, 30, 20, 5}}, {{10, 100, 190, 280}, {10, 100, 190, 280}},
                    {600, 400})
    {
        // The caller's settings come second, so that a case can take back the zoom direction given
        // here. The log is emptied last, or notifications from building the chart would count as
        // part of the first gesture.
        Set({{QCP_nPOLARMODE, mode}, {QCP_nZOOMDIRECTION, 3}});
        Set(settings);
        Log.clear();
    }
    PGraph &Polar() const { return static_cast<PGraph &>(Chart()); }
    // From the middle of the disc, up to its rim: -1 to 1.
    POINT Place(double right, double up) const
    {
        // The width gives the radius for both directions, which relies on a round disc. With a
        // disc from 100 to 300, right = 0.5 leads to 100 + 100 * 1.5 = 250. A positive up makes y
        // smaller, as window rows count downwards.
        const RECT &disc = Polar().PlotRect;
        const double radius = (disc.right - disc.left) / 2.0;
        return {int(disc.left + radius * (1 + right)), int(disc.top + radius * (1 - up))};
    }
    std::string Draw(POINT from, POINT to, int keys = 0)
    {
        // Extra keys such as Shift go with the press alone, not with the moves or the release. In
        // the result, what the press brought stands before the comma and what the release brought
        // after it.
        std::string log = Send(WM_LBUTTONDOWN, WPARAM(MK_LBUTTON | keys), At(from));
        for (const POINT at : {POINT{(from.x + to.x) / 2, (from.y + to.y) / 2}, to})
            SendMessageA(Handle, WM_MOUSEMOVE, MK_LBUTTON, At(at));
        return log + ", " + Send(WM_LBUTTONUP, 0, At(to));
    }
};

} // namespace

TEST(PolarMouse, ZoomsOnlyWhereTheHostAllowsIt)
{
    const struct {
        const char *What;
        LiveChart::Settings Settings;
        int Keys;
        double Size; // of the box, in radii
        bool Zooms;
    } cases[] = {
        {"a free place", {}, 0, 0.5, true},
        {"a thin box", {}, 0, 0.05, false},
        {"zooming is off", {{QCP_nZOOMDIRECTION, 0}}, 0, 0.5, false},
        {"the graph can be clicked", {{QCP_nSHIFTZOOM, 1}}, 0, 0.5, false},
        {"with Shift", {{QCP_nSHIFTZOOM, 1}}, MK_SHIFT, 0.5, true},
        {"only the keyboard counts", {{QCP_nINTERACTION, 3}}, 0, 0.5, false},
    };
    // Each case gets a chart of its own, since a zoom left over from one would change the next. A
    // size of 0.5 draws from (-0.1, 0.1) to (0.4, -0.4), a square across the middle of the disc.
    for (const auto &c : cases) {
        SCOPED_TRACE(c.What);
        PolarMouse live(c.Settings);
        const std::string log =
            live.Draw(live.Place(-0.1, 0.1), live.Place(-0.1 + c.Size, 0.1 - c.Size), c.Keys);
        EXPECT_EQ(live.Polar().Zoomed, c.Zooms);
        // With interaction 3 even the press is expected to report nothing, so the log begins with
        // the comma. Otherwise the press brings the same two codes whether or not a zoom follows;
        // F7E appears just where the box is accepted.
        const bool silent = live.Get(QCP_nINTERACTION) == 3;
        EXPECT_EQ(log, c.Zooms ? "F74 F72, F7E F83" : silent ? ", F83" : "F74 F72, F83");
    }
    // A zoomed chart has to be shown whole before the next box.
    PolarMouse live;
    live.Draw(live.Place(0, 0), live.Place(0.5, -0.5));
    const RECT disc = live.Polar().PlotRect;
    // Fixed window pixels, because Place follows the disc, which the first zoom has enlarged and
    // moved. An unchanged right edge shows that the second box did nothing.
    live.Draw({200, 150}, {400, 300});
    EXPECT_EQ(live.Polar().PlotRect.right, disc.right);
}

// Whichever way the mouse goes, the box has the proportions of the graph, and what it holds fills the graph.
TEST(PolarMouse, ShowsWhatTheBoxHolds)
{
    for (const int mode : {PolarView, SmithView, StackedPolarView, MirroredSmithView}) {
        for (const POINT way : {POINT{1, -1}, {-1, -1}, {1, 1}, {-1, 1}}) {
            SCOPED_TRACE(testing::Message() << "mode " << mode << ", " << way.x << ", " << way.y);
            PolarMouse live({}, mode);
            const POINT from = live.Place(0.1, 0.2), to = {from.x + way.x * 90, from.y + way.y * 90};
            int axis = 0, x = from.x, y = from.y;
            double xValue = 0, yValue = 0;
            // The values under the starting corner are kept across the zoom and turned back into a
            // pixel afterwards; the last argument is 0 for pixel to values and 1 for the reverse.
            QCconvpixeltograph(live.Handle, &axis, &x, &y, &xValue, &yValue, 0, 0, 0);
            live.Draw(from, to);
            QCconvpixeltograph(live.Handle, &axis, &x, &y, &xValue, &yValue, 0, 0, 1);
            const RECT &graph = live.Polar().GraphRect;
            // A drag to the right starts at the left side of the box, and one downwards (way.y =
            // 1) at its top. The drawn square need not have the proportions of the graph, so just
            // the corner where the drag began is compared.
            EXPECT_NEAR(x, way.x > 0 ? graph.left : graph.right, 8);
            EXPECT_NEAR(y, way.y > 0 ? graph.top : graph.bottom, 8);
        }
    }
}

// All axes share the disc.
TEST(PolarMouse, AZoomKeepsTheSubsetsOfAllAxes)
{
    PolarMouse live;
    const unsigned subsetsOfAxes[] = {1, 1};
    QCvset(live.Handle, QCP_naAXISSUBSETS, subsetsOfAxes, 2);
    live.Set({});
    live.Draw(live.Place(0, 0), live.Place(0.6, -0.5));
    // Without this check, two equal pictures of a chart that never zoomed would pass the
    // comparison below.
    ASSERT_EQ(live.Get(QCP_nZOOMED), 1);
    const RgbImage zoomed = live.Window();
    live.Send(WM_COMMAND, 54144); // table annotations, of which there are none
    EXPECT_TRUE(live.Window().Pixels == zoomed.Pixels);
}

// Annotations count angles from the right, also where the data do not.
TEST(PolarMouse, DroppedTextsStandWhereTheMouseLeftThem)
{
    for (const int mode : {PolarView, SmithView}) {
        PolarMouse live({{QCP_nPOLARANGLEOFFSET, 90}, {QCP_nNEGATEXAXIS, 1}, {QCP_nZOOMDIRECTION, 0}}, mode);
        // Polar charts take an angle and a radius, Smith charts a resistance and a reactance; 1
        // and 0 is the middle of a Smith disc.
        const double x = mode == PolarView ? 45 : 1, y = mode == PolarView ? 30 : 0;
        live.AddPointer(x, y, "Peak");
        QCresetimage(live.Handle, 0, 0);
        // Asks for the hot spots anew at each call, as the drop moves them. A text that is gone
        // yields 0, 0 instead of a read from an empty list, and the checks against the target then
        // fail.
        const auto middleOfText = [&] {
            const auto spots = live.HotSpots(DataSpots, HotSpotGraphAnnotation);
            return spots.empty()
                       ? POINT{}
                       : POINT{(spots[0].left + spots[0].right) / 2, (spots[0].top + spots[0].bottom) / 2};
        };
        const POINT target = live.Place(-0.4, -0.5);
        live.Draw(middleOfText(), target);
        EXPECT_NEAR(middleOfText().x, target.x, 30);
        EXPECT_NEAR(middleOfText().y, target.y, 15);
    }
}

TEST(PolarMouse, NoHostBreaksAGesture)
{
    // The host answers in the middle of a gesture, either by replacing data and mode or by
    // destroying the chart. Most of the test is that the remaining messages are survived.
    enum Answer { Rebuild, Destroy };
    for (const int mode : {PolarView, SmithView, StackedPolarView, MirroredSmithView}) {
        for (const int answered : {0xF72, 0xF74, 0xF79, 0xF7E, 0xF7F, 0xF81, 0xF83, 0xF8B}) {
            for (const Answer answer : {Rebuild, Destroy}) {
                SCOPED_TRACE(testing::Message() << std::hex << answered
                                                << (answer == Destroy ? " destroys" : " rebuilds") << mode);
                PolarMouse live(
                    {{QCP_nCUSTOMXGRIDNUMBERS, 1}, {QCP_nCUSTOMYGRIDNUMBERS, 1}, {QCP_nMOUSEPROMPT, 1}},
                    mode);
                int depth = 0;
                live.OnNotify = [&](int code) {
                    // Rebuilding can raise the same notification again, and the depth keeps the
                    // answer from calling itself without end. It drops back to 0 afterwards, so
                    // later steps of the gesture are answered too.
                    if (code != answered || depth)
                        return;
                    ++depth;
                    if (answer == Destroy) {
                        QCdestroy(live.Handle);
                    } else {
                        live.SetData({{1, 2, 3}});
                        QCnset(live.Handle, QCP_nPOLARMODE, (mode + 1) % 4);
                        QCreinitialize(live.Handle);
                        QCresetimage(live.Handle, 0, 0);
                    }
                    --depth;
                };
                // Worked out before the first message, since Place needs a chart and the host may
                // have destroyed it by the second gesture.
                const POINT from = live.Place(0, 0), to = live.Place(0.6, -0.5);
                live.Draw(from, to);
                SendMessageA(live.Handle, WM_COMMAND, 53053, 0); // undo the zoom
                live.Draw(from, to);
                if (FindChart(live.Handle)) {
                    EXPECT_EQ(QCresetimage(live.Handle, 0, 0), 1);
                }
            }
        }
    }
}
