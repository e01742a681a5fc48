// A window of the host that shows the chart in the place of the chart's own, and keeps a copy of the picture.
#include "chart/menu/Commands.h"
#include "interaction/LiveChart.h"
#include "qccodes.h"

namespace {

// Has a chart show itself in a window of the host, set with QCP_nALTTARGETWINDOW, while the mouse
// messages still go to the chart. The first test hides that window in the middle of a drag. The
// second learns from newPictures, which ViewProcedure counts up, whether a step led to a request
// for a complete repaint.
int newPictures = 0;

LRESULT ViewProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    // A request with a rectangle in lParam asks for a part of the window and is not counted.
    if (message == RepaintRequest && !lParam)
        ++newPictures;
    return DefWindowProcA(window, message, wParam, lParam);
}

// Sends one move between press and release. Coordinates must not be negative, as x shares its
// number with y.
void DragMouse(LiveChart &live, POINT from, POINT to)
{
    live.Send(WM_LBUTTONDOWN, MK_LBUTTON, from.x | from.y << 16);
    live.Send(WM_MOUSEMOVE, MK_LBUTTON, to.x | to.y << 16);
    live.Send(WM_LBUTTONUP, 0, to.x | to.y << 16);
}

} // namespace

// The host passes on what the mouse does, but need not know what happens to it.
TEST(OtherWindow, LosesTheMouseForItsChart)
{
    const WNDCLASSA viewer = {0, nullptr, "OnlyShows"};
    RegisterClassA(&viewer);
    LiveChart live(QCGRAPH, {{10, 20, 30, 20, 10, 20, 30}});
    const HWND view = CreateWindowExA(0, "OnlyShows", "", WS_POPUP | WS_VISIBLE, 0, 0, 400, 300, 0, 0);
    live.Set({{QCP_nALTTARGETWINDOW, view}, {QCP_nZOOMDIRECTION, 3}});
    const RgbImage plain = ReadWindow(view);
    live.Send(WM_LBUTTONDOWN, MK_LBUTTON, 150 | 100 << 16);
    live.Send(WM_MOUSEMOVE, MK_LBUTTON, 250 | 200 << 16);
    // The box has to be visible, or its disappearance below would prove nothing.
    ASSERT_NE(ReadWindow(view).Pixels, plain.Pixels);
    // The button is still down here. Hiding the window has to end the drag, and the release that
    // follows must not zoom any more.
    ShowWindow(view, SW_HIDE);
    EXPECT_FALSE(live.Chart().CurrentDrag);
    EXPECT_EQ(ReadWindow(view).Pixels, plain.Pixels);
    live.Send(WM_LBUTTONUP, 0, 250 | 200 << 16);
    EXPECT_FALSE(live.Get(QCP_nZOOMED));
    DestroyWindow(view);
}

TEST(OtherWindow, IsToldOfEveryNewPicture)
{
    const WNDCLASSA viewer = {0, ViewProcedure, "KeepsAPicture"};
    RegisterClassA(&viewer);
    for (const int type : {QCGRAPH, QCSGRAPH, QCPGRAPH}) {
        SCOPED_TRACE(type);
        const LiveChart::Values y = {{10, 20, 30, 20, 10, 20, 30}, {15, 25, 35, 25, 15, 25, 35}},
                                x = {{1, 50, 100, 150, 200, 250, 300}, {1, 50, 100, 150, 200, 250, 300}};
        LiveChart live(type, y, x);
        const HWND view =
            CreateWindowExA(0, "KeepsAPicture", "", WS_POPUP | WS_VISIBLE, 0, 0, 400, 300, 0, 0);
        live.Set({{QCP_nALTTARGETWINDOW, view}, {QCP_nZOOMDIRECTION, 3}});
        const auto expectNews = [](const char *after) {
            EXPECT_GT(newPictures, 0) << after;
            // The next step has to bring news of its own.
            newPictures = 0;
        };
        // Drops what Set may have caused.
        newPictures = 0;
        const RECT graph = live.Chart().GraphRect;
        const POINT middle = {(graph.left + graph.right) / 2, (graph.top + graph.bottom) / 2};
        DragMouse(live, {middle.x - 80, middle.y - 60}, {middle.x + 80, middle.y + 60});
        EXPECT_TRUE(live.Get(QCP_nZOOMED));
        expectNews("zoom");
        live.Send(WM_COMMAND, UndoZoomCommand);
        expectNews("undo");
        live.Send(WM_COMMAND, GridLinesCommand + 3);
        expectNews("menu");
        if (type != QCPGRAPH) {
            const unsigned each[] = {1, 1};
            QCvset(live.Handle, QCP_naAXISSUBSETS, each, 2);
            live.Set({{QCP_nDRAGAXISSEPARATORS, 1}});
            // The frames are read after Set has brought the two axes into effect.
            const RECT upper = live.Chart().AxisFrameRect[0];
            DragMouse(live, {middle.x, upper.bottom}, {middle.x, upper.bottom - 40});
            expectNews("border between axes");
        }
        DestroyWindow(view);
    }
}
