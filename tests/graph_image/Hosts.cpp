// Hosts are asked in the middle of a build and may do anything there.
#include "chart/menu/Commands.h"
#include "graph_image/ShownGraph.h"

namespace {

// Asks the host for every Y number.
void OfferNumbers(const ShownGraph &graph)
{
    // A build then sends NotifyCustomGridNumber while it is under way, and that is where the tests
    // below step in.
    graph.Set({{QCP_nCUSTOMYGRIDNUMBERS, 1}});
}

// A window that shows a chart in the place of the chart's own. It notes the areas that it is asked to paint.
class OutputWindow {
public:
    OutputWindow()
    {
        const WNDCLASSA output = {0, Procedure, "GraphOutput"};
        RegisterClassA(&output);
        Handle = CreateWindowExA(0, "GraphOutput", "", WS_POPUP | WS_VISIBLE, 0, 0, 400, 300, 0, 0);
        // The list is shared by all windows of this class, so a new one must not inherit what an
        // earlier one noted.
        areas.clear();
    }
    ~OutputWindow() { DestroyWindow(Handle); }
    // The destructor destroys the window, so a copy would destroy it a second time.
    OutputWindow(const OutputWindow &) = delete;
    OutputWindow &operator=(const OutputWindow &) = delete;

    // Hands over the list and empties it, so an answer covers just the requests since the last
    // call.
    std::vector<RECT> TakeAreas() { return std::exchange(areas, {}); }

    // Stands for a request that came without a rectangle. No real area of the window starts at -1.
    static constexpr RECT Everything = {-1, -1, -1, -1};
    HWND Handle = 0;

private:
    // Windows calls a plain function without an object, which is why the list it fills is static.
    // The rectangle is copied during the message, so the list does not depend on how long the
    // sender keeps its own.
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        if (message != RepaintRequest)
            return DefWindowProcA(window, message, wParam, lParam);
        areas.push_back(lParam ? *reinterpret_cast<const RECT *>(lParam) : Everything);
        return 0;
    }

    static inline std::vector<RECT> areas;
};

} // namespace

TEST(GraphHosts, BuildsDoNotNest)
{
    ShownGraph graph({{10, 25, 40, 15}}, {400, 300});
    OfferNumbers(graph);
    int asked = 0, built = 0, written = 0;
    // Tries the three ways into a second build: building, exporting and painting. UpdateWindow
    // paints before it returns, so that attempt too falls in the middle of the outer build.
    graph.OnNotify = [&](int code) {
        if (code != NotifyCustomGridNumber)
            return;
        ++asked;
        const int size[] = {300, 200};
        HGLOBAL block = 0;
        built += QCresetimage(graph.Handle, 200, 100);
        written += QCcopypngtohglobal(graph.Handle, size, &block);
        InvalidateRect(graph.Handle, nullptr, false);
        UpdateWindow(graph.Handle);
    };
    EXPECT_EQ(QCresetimage(graph.Handle, 0, 0), 1);
    // Without this, the zero below would also hold if the handler had never run.
    EXPECT_GT(asked, 0);
    // Both calls must answer 0 each time, while the outer build still succeeds.
    EXPECT_EQ(built + written, 0);
    graph.OnNotify = nullptr;
    EXPECT_EQ(QCresetimage(graph.Handle, 0, 0), 1) << "the guard ends with the build";
}

TEST(GraphHosts, ChangeTheSizeInTheMiddle)
{
    ShownGraph graph({{10, 25, 40, 15}}, {400, 300});
    OfferNumbers(graph);
    // The window shrinks from 400 by 300 while a picture of the old size is being made. Later
    // requests move it to the same place and size, so they change nothing more.
    graph.OnNotify = [&](int code) {
        if (code == NotifyCustomGridNumber)
            MoveWindow(graph.Handle, 0, 0, 200, 150, false);
    };
    QCresetimage(graph.Handle, 0, 0);
    // The picture in the window and the size that the chart remembers must both be the new one.
    EXPECT_EQ(graph.Shown().Width, 200);
    EXPECT_EQ(graph.Chart().ImageSize.Width, 200);
}

TEST(GraphHosts, ChangeTheDataInTheMiddle)
{
    ShownGraph graph({{10, 25, 40, 15}, {1, 2, 3, 4}}, {400, 300});
    // The plotting methods are tried one by one because the data shrink under whichever drawing
    // loop is running: from two subsets of four points to a single point.
    for (const int method : {0, 1, 2, 3, 10, 11, 16, 17}) {
        // The round before left a single point behind, so the larger data have to be put back
        // first.
        graph.SetData({{10, 25, 40, 15}, {1, 2, 3, 4}});
        QCnset(graph.Handle, QCP_nAXISMETHOD, method);
        OfferNumbers(graph);
        bool changed = false;
        graph.OnNotify = [&](int code) {
            if (code != NotifyCustomGridNumber || changed)
                return;
            // Set before the data change, so the shrinking happens once per build and later
            // requests pass through.
            changed = true;
            graph.SetData({{5}});
            const unsigned subsets[] = {1};
            QCvset(graph.Handle, QCP_naAXISSUBSETS, subsets, 1);
            // Makes the chart take up the smaller data at once, inside the build that began with
            // the larger.
            QCreinitialize(graph.Handle);
        };
        EXPECT_EQ(QCresetimage(graph.Handle, 0, 0), 1);
        EXPECT_TRUE(changed);
        graph.OnNotify = nullptr;
        // An undisturbed build shows that the interrupted one left the chart usable.
        EXPECT_EQ(QCresetimage(graph.Handle, 0, 0), 1);
    }
}

TEST(GraphHosts, DestroyTheChartInTheMiddle)
{
    ShownGraph graph({{10, 25, 40, 15}}, {400, 300});
    OfferNumbers(graph);
    // The build may go on asking after the chart is gone, so the handler looks the chart up before
    // it destroys it. What the build answers is left open; that the chart is gone is what counts.
    graph.OnNotify = [&](int code) {
        if (code == NotifyCustomGridNumber && FindChart(graph.Handle))
            QCdestroy(graph.Handle);
    };
    QCresetimage(graph.Handle, 0, 0);
    EXPECT_EQ(FindChart(graph.Handle), nullptr);

    // Exporting is another way into a build and needs a chart of its own, as the first one no
    // longer exists.
    ShownGraph exported({{10, 25, 40, 15}}, {400, 300});
    OfferNumbers(exported);
    exported.OnNotify = [&](int code) {
        if (code == NotifyCustomGridNumber && FindChart(exported.Handle))
            QCdestroy(exported.Handle);
    };
    const int size[] = {300, 200};
    HGLOBAL block = 0;
    // Either answer is accepted, but after a success the memory block belongs to the caller.
    if (QCcopypngtohglobal(exported.Handle, size, &block))
        GlobalFree(block);
    EXPECT_EQ(FindChart(exported.Handle), nullptr);
}

// A chart that cannot be drawn answers so, and can again once its data are right.
TEST(GraphHosts, RecoverFromSettingsWithoutARange)
{
    const ShownGraph graph({{10, 25, 40, 15}});
    const double same = 5;
    // Mode 3 puts the manual limits in force, and with both at 5 the axis has no length.
    QCvset(graph.Handle, QCP_dAXISMANUALMIN, &same, 1);
    QCvset(graph.Handle, QCP_dAXISMANUALMAX, &same, 1);
    QCnset(graph.Handle, QCP_nYRANGEMODE, 3);
    const int usable = QCreinitialize(graph.Handle);
    // The test does not say whether such a chart is usable, only that building the picture gives
    // the same answer as preparing the data.
    EXPECT_EQ(QCresetimage(graph.Handle, 400, 300), usable);
    // The limits stay at 5; leaving the manual mode is enough to recover.
    graph.Set({{QCP_nYRANGEMODE, 0}});
    EXPECT_EQ(QCresetimage(graph.Handle, 400, 300), 1);
}

TEST(GraphHosts, SeeAtOnceWhatTheyBuildAnew)
{
    const std::string file = testing::TempDir() + "shown.qcg";
    // Four calls that must bring a new picture to the window by themselves, without the test
    // asking for a repaint.
    const std::function<int(int)> builds[] = {
        QCreinitialize,
        [](int chart) { return QCreinitialize(chart) && QCresetimage(chart, 0, 0); },
        [&file](int chart) { return QCloadfromfile(chart, file.c_str()); },
        QCreset,
    };
    ShownGraph graph({{10, 25, 40, 15}}, {400, 300});
    // Saved before the loop, as the third call loads it. Without the file that round could not
    // succeed, so the test stops here.
    ASSERT_TRUE(QCsavetofile(graph.Handle, file.c_str()));
    std::vector<unsigned char> before = graph.Shown().Pixels;
    float value = 50;
    for (const auto &build : builds) {
        // The last value becomes 60, 70, 80 and 90, so no round repeats the data of another.
        // Setting them must leave the window as it was.
        graph.SetData({{40, 5, 10, value += 10}});
        EXPECT_EQ(graph.Shown().Pixels, before) << "a host sets many properties before it wants to see them";
        EXPECT_EQ(build(graph.Handle), 1);
        const std::vector<unsigned char> after = graph.Shown().Pixels;
        EXPECT_NE(after, before);
        // The next round starts from what this one left in the window.
        before = after;
    }
    std::remove(file.c_str());
}

// Whether points can be drawn over the picture or need a new one.
TEST(GraphHosts, SeeThePointsThatTheyRedraw)
{
    for (PlotMethod method : {PlotMethod::Line, PlotMethod::Bar, PlotMethod::Area, PlotMethod::BestFitLine,
                              PlotMethod::HorzBar}) {
        // The two charts differ in the fourth value alone. One gets its 30 later, through a
        // partial redraw; the other has it from the start and shows what a complete drawing looks
        // like.
        const ShownGraph graph({{10, 25, 40, 15}}, {400, 300}), fresh({{10, 25, 40, 30}}, {400, 300});
        for (const ShownGraph *shown : {&graph, &fresh})
            shown->Set({{QCP_nAXISMETHOD, int(method)}});
        const std::vector<unsigned char> whole = fresh.Window().Pixels, before = graph.Window().Pixels;
        const float value = 30;
        QCvsetcell(graph.Handle, QCP_faYDATA, 3, &value);
        // Index 3 and a count of 1 name just the fourth point.
        EXPECT_EQ(QCpartialresetimage(graph.Handle, 3, 1), 1);
        const std::vector<unsigned char> after = graph.Window().Pixels;
        EXPECT_NE(after, before) << int(method);
        // Lines and bars are drawn over the old picture, where traces of the 15 may remain, so
        // they need only differ from before. The other methods have to match the complete drawing
        // pixel for pixel.
        if (method != PlotMethod::Line && method != PlotMethod::Bar) {
            EXPECT_EQ(after, whole) << int(method);
        }
    }
}

// Values beyond a fixed range leave the graph in the direction of the next point.
TEST(GraphHosts, SeeRedrawnPointsLeaveTheGraph)
{
    for (int type : {QCGRAPH, QCSGRAPH, QCPGRAPH}) {
        for (int clippingOff : {0, 1}) {
            SCOPED_TRACE(testing::Message() << type << ", clipping off " << clippingOff);
            const HostChart<BaseGrph> grown(type, {400, 300}, true), fresh(type, {400, 300}, true);
            for (const HostChart<BaseGrph> *shown : {&grown, &fresh}) {
                const bool all = shown == &fresh;
                // One chart starts with its last two points missing, marked by -1, and receives
                // them later. The other has 30 and -30 from the start, one above the fixed maximum
                // of 10 and one far below the axis.
                shown->SetData({{2, 5, 4, all ? 30.0f : -1.0f, all ? -30.0f : -1.0f}});
                if (type != QCGRAPH)
                    shown->SetData({{10, 40, 90, 100, 120}}, QCP_faXDATA);
                const double max = 10, missing = -1;
                QCvset(shown->Handle, QCP_dNULLDATAVALUE, &missing, 1);
                QCvset(shown->Handle, QCP_dAXISMANUALMAX, &max, 1);
                shown->Set({{QCP_nYRANGEMODE, 3}, {QCP_nCLIPDATA, clippingOff}, {QCP_nDATASHADOWS, 0}});
                QCresetimage(shown->Handle, 0, 0);
                shown->Shown();
            }
            const RgbImage plain = grown.Shown();
            const float values[] = {2, 5, 4, 30, -30};
            QCvset(grown.Handle, QCP_faYDATA, values, 5);
            // Starts at index 3 and draws two points, the ones that were missing. The line to them
            // has to run out of the graph at the top and come back through it to the bottom.
            QCpartialresetimage(grown.Handle, 3, 2);
            const RgbImage redrawn = grown.Shown(), whole = fresh.Shown();
            const RECT graph = fresh.Chart().GraphRect;
            int inside = 0, outside = 0;
            for (int y = 0; y < redrawn.Height; ++y) {
                for (int x = 0; x < redrawn.Width; ++x) {
                    // Two questions with two references: outside the graph nothing may differ from
                    // the picture before the redraw, and inside it the redraw should look like the
                    // complete drawing. Pixels on the frame count for neither.
                    const bool differs = ColorAt(redrawn, x, y) != ColorAt(plain, x, y);
                    if (x < graph.left || x > graph.right || y < graph.top || y > graph.bottom)
                        outside += differs;
                    else if (x > graph.left && x < graph.right - 1 && y > graph.top && y < graph.bottom - 1)
                        inside += ColorAt(redrawn, x, y) != ColorAt(whole, x, y);
                }
            }
            EXPECT_LE(inside, 8); // where lines cross the grid
            EXPECT_EQ(outside, 0);
        }
    }
}

TEST(GraphHosts, PaintPagesInAWindowOfTheirOwn)
{
    const ShownGraph graph({{10, 25, 40, 15, 20, 30}}, {400, 300});
    OutputWindow output;
    graph.Chart().AlternateTargetWindow = output.Handle;
    graph.Set({{QCP_nPOINTSPERPAGE, 3}});
    QCresetimage(graph.Handle, 0, 0);
    for (const bool quick : {false, true}) {
        QCnset(graph.Handle, QCP_nPAGINGREDRAW, quick);
        // Drops the requests that came from setting up, so what follows belongs to the scroll
        // step.
        output.TakeAreas();
        // The position differs between the rounds, 2 and then 3, so the page moves both times.
        graph.Chart().OnHScroll(SB_THUMBPOSITION, quick ? 3 : 2);
        const std::vector<RECT> areas = output.TakeAreas();
        // Stops the test when the list is empty, because the first area is read next.
        ASSERT_EQ(areas.size(), 1u);
        EXPECT_EQ(areas[0].right, 400);
        // A full repaint starts at the top edge, a quick one further down. Both reach across the
        // whole width of 400.
        EXPECT_EQ(areas[0].top == 0, !quick) << "only the graph and its X axis change";
    }
    // A change from the menu can touch the whole picture, so the request comes without a
    // rectangle.
    SendMessageA(graph.Handle, WM_COMMAND, GridLinesCommand + 1, 0);
    const std::vector<RECT> areas = output.TakeAreas();
    ASSERT_EQ(areas.size(), 1u) << "the user has chosen something in the menu";
    EXPECT_EQ(areas[0].left, OutputWindow::Everything.left);
}

TEST(GraphHosts, PlaceChartsOnOneBitmap)
{
    constexpr Extent size = {120, 90};
    // At 120 by 90 the three charts fit into 300 by 250 without touching, which leaves free pixels
    // between them to check.
    constexpr POINT places[] = {{0, 0}, {150, 20}, {30, 130}};
    const HDC dc = CreateCompatibleDC(0);
    const HBITMAP bitmap = CreateCompatibleBitmap(dc, 300, 250), before = SelectObject(dc, bitmap);
    const ShownGraph graph({{10, 25, 40, 15}});
    for (const POINT &place : places) {
        // The index comes from the element's address, so the loop has to go by reference. With a
        // copy the subtraction would mean nothing.
        const int color = int(SubsetColors[&place - places]);
        // With background and foreground alike, even a corner pixel tells which chart covers it.
        graph.Set({{QCP_nDESKBACK, color}, {QCP_nDESKFORE, color}});
        // The place is given to the build and not to the playback, so the metafile itself must
        // carry the offset.
        EXPECT_EQ(QCresetimageEx(graph.Handle, size.Width, size.Height, place.x, place.y), 1);
        EXPECT_TRUE(PlayMetaFile(dc, QCgetmeta(graph.Handle)));
    }
    // A bitmap that is still selected into a device context cannot be deleted, so the old one goes
    // back first.
    SelectObject(dc, before);
    const RgbImage image = ReadBitmap(bitmap);
    for (const POINT &place : places) {
        const COLORREF color = SubsetColors[&place - places];
        EXPECT_EQ(ColorAt(image, place.x, place.y), color);
        EXPECT_EQ(ColorAt(image, place.x + size.Width - 1, place.y + size.Height - 1), color);
        // One pixel beyond the last corner must still be black. For the first chart that is (120,
        // 90), which no other chart covers.
        EXPECT_EQ(ColorAt(image, place.x + size.Width, place.y + size.Height), 0u);
    }
    DeleteObject(bitmap);
    DeleteDC(dc);
}
