// Charts with a window: notifications on the way to the host, and hosts that end charts while they hear of
// them.
#include "frame/Charts.h"
#include "qccodes.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QCursor>

#include <cstdlib>
#include <filesystem>
#include <functional>

namespace {

// Every chart here is created with this id, which the host's procedure compares with the low word
// of wParam to pick out the notifications of its charts.
constexpr int ControlId = 7;
const RECT Place = {10, 10, 310, 210};

// A parent window whose procedure hands every notification of its charts to the test.
class Host {
public:
    Host()
    {
        const WNDCLASSA windowClass = {0, Procedure, "FrameTestHost"};
        // The result goes unchecked because each Host registers the same class name again.
        RegisterClassA(&windowClass);
        Window = CreateWindowExA(0, "FrameTestHost", "", WS_OVERLAPPEDWINDOW, 0, 0, 400, 300, 0, 0);
    }
    ~Host()
    {
        // Destroying the window can send more messages. The tests declare their host first, so it
        // ends last, when the locals that a callback has captured are already gone.
        OnNotification = nullptr;
        DestroyWindow(Window);
    }

    // A window procedure gets no object, so the callback is static and shared by all hosts. A test
    // must clear it before its captured locals end.
    static inline std::function<void(int code, int chart)> OnNotification;
    HWND Window = 0;

private:
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        // The high word of wParam is the notification code, and lParam carries the handle of the
        // chart.
        if (message == WM_COMMAND && (wParam & 0xFFFF) == ControlId && OnNotification)
            OnNotification(int(wParam >> 16), int(lParam));
        return DefWindowProcA(window, message, wParam, lParam);
    }
};

TEST(Windows, AreTheHandlesOfTheirCharts)
{
    const Host host;
    int announced = 0;
    Host::OnNotification = [&](int code, int chart) {
        if (code == NotifyReinitialized)
            announced = chart;
        EXPECT_EQ(FindChart(chart), nullptr); // registered once the window is there
    };
    const int chart = QCcreate(QCSGRAPH, WS_VISIBLE, &Place, host.Window, ControlId);
    // Handles of charts with a window start far above those of charts without one, such as the 1
    // expected below.
    EXPECT_GE(chart, 65536);
    EXPECT_EQ(chart, announced);
    Host::OnNotification = nullptr;
    EXPECT_EQ(GetParent(chart), host.Window);

    // The same chart without a window, and in a new one.
    FindChart(chart)->MainTitle = "moved";
    // Given a handle instead of a type, QCcreate moves that chart: the old handle ends and a new
    // one is returned.
    const int windowless = QCcreate(chart, 0, &Place, 0, ControlId);
    EXPECT_EQ(windowless, 1);
    EXPECT_FALSE(IsWindow(chart));
    EXPECT_EQ(FindChart(chart), nullptr);
    const int again = QCcreate(windowless, 0, &Place, host.Window, ControlId);
    EXPECT_GT(again, chart);
    EXPECT_EQ(FindChart(again)->MainTitle, "moved");
    EXPECT_EQ(QCdestroy(again), 1);
    EXPECT_FALSE(IsWindow(again));
}

TEST(Windows, HostsEndChartsInsideNotifications)
{
    const Host host;
    for (int type : {QCSGRAPH, QCPGRAPH}) {
        const int chart = QCcreate(type, WS_VISIBLE, &Place, host.Window, ControlId);
        // Set only after the creation, so that the chart is ended from within QCreinitialize,
        // which then has to return without touching it.
        Host::OnNotification = [](int code, int sender) {
            if (code == NotifyReinitialized) {
                EXPECT_EQ(QCdestroy(sender), 1);
            }
        };
        QCreinitialize(chart);
        EXPECT_EQ(FindChart(chart), nullptr);
        EXPECT_FALSE(IsWindow(chart));
        Host::OnNotification = nullptr;
    }
}

TEST(Windows, HostsRebuildChartsInsideNotifications)
{
    const Host host;
    for (int type : {QCGRAPH, QCPIECHART, QCSGRAPH3D}) {
        const int chart = QCcreate(type, WS_VISIBLE, &Place, host.Window, ControlId);
        int told = 0;
        Host::OnNotification = [&](int code, int sender) {
            // The inner call succeeds but must not notify again: told goes to 1 after the first
            // outer call and to 2 after the second. The bound of 100 ends the recursion if it does
            // notify.
            if (code == NotifyReinitialized && ++told < 100) {
                EXPECT_EQ(QCreinitialize(sender), 1);
            }
        };
        for (int expected : {1, 2}) {
            EXPECT_EQ(QCreinitialize(chart), 1);
            EXPECT_EQ(told, expected) << type;
        }
        Host::OnNotification = nullptr;
        QCdestroy(chart);
    }
}

TEST(Windows, ChartsOutliveThem)
{
    int chart = 0;
    {
        // The end of this block destroys the host's window and the chart's child window with it.
        // The chart itself stays registered and usable until QCdestroy.
        const Host host;
        chart = QCcreate(QCPIECHART, WS_VISIBLE, &Place, host.Window, ControlId);
    }
    EXPECT_FALSE(IsWindow(chart));
    ASSERT_NE(FindChart(chart), nullptr);
    EXPECT_EQ(QCreinitialize(chart), 1);
    EXPECT_EQ(QCdestroy(chart), 1);
}

// Only some types store their mouse cursors; the handles among them are those of another chart.
// Programs make their main window first and may just end: parts of Qt are gone before the charts.
void LeaveEverythingOpen()
{
    // Never deleted, so the window is still open while std::exit runs the static destructors.
    static const Host *const host = new Host;
    ShowWindow(host->Window, SW_SHOW);
    const int chart = QCcreate(QCGRAPH, WS_VISIBLE, &Place, host->Window, ControlId);
    QCursor::setPos(50, 50); // Qt keeps an eye on the widget under the mouse
    QApplication::processEvents();
    std::exit(chart ? 0 : 1);
}

TEST(WindowsDeathTest, StayOpenWhenTheProcessEnds)
{
    // This style runs the test in a freshly started process, without the state that earlier tests
    // left in this one.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(LeaveEverythingOpen(), testing::ExitedWithCode(0), "");
}

TEST(Windows, KeepTheirOwnCursors)
{
    const Host host;
    for (int type : {QCPIECHART, QCPGRAPH, QCSGRAPH3D}) {
        const int from = QCcreate(type, 0, &Place, host.Window, ControlId);
        const int to = QCcreate(type, 0, &Place, host.Window, ControlId);
        const int own = QCnget(to, QCP_nCURSORHOT);
        // With equal handles the comparison after loading would prove nothing.
        ASSERT_NE(own, QCnget(from, QCP_nCURSORHOT));
        // The style shows that loading took effect: it must arrive as 4 while the cursor handle
        // stays that of the receiving chart.
        QCnset(from, QCP_nCURSORSTYLE, 4);
        HGLOBAL state = 0;
        unsigned size = 0;
        ASSERT_EQ(QCstore(from, &state, &size), 1);
        ASSERT_EQ(QCload(to, &state), 1);
        GlobalFree(state);
        QCreinitializecustoms(to);
        EXPECT_EQ(QCnget(to, QCP_nCURSORHOT), own) << type;
        EXPECT_EQ(QCnget(to, QCP_nCURSORSTYLE), 4) << type;
        QCdestroy(from);
        QCdestroy(to);
    }
}

TEST(Windows, OpenFromChartFiles)
{
    const std::string name = testing::TempDir() + "pie.qcg";
    const int stored = QCcreate(QCPIECHART, 0, &Place, 0, ControlId);
    FindChart(stored)->MainTitle = "from a file";
    ASSERT_EQ(QCsavetofile(stored, name.c_str()), 1);
    QCdestroy(stored);

    const Host host;
    const int chart = QCcreatefromfile(name.c_str(), host.Window, &Place, ControlId);
    ASSERT_NE(FindChart(chart), nullptr);
    EXPECT_EQ(FindChart(chart)->ObjectType, QCPIECHART);
    EXPECT_EQ(FindChart(chart)->MainTitle, "from a file");
    QCdestroy(chart);

    // The file is still whole here, so it is the absent parent that makes this fail.
    EXPECT_EQ(QCcreatefromfile(name.c_str(), 0, &Place, ControlId), 0);
    // A file cut to 1000 bytes must give 0, not a chart that is partly filled.
    std::filesystem::resize_file(name, 1000);
    EXPECT_EQ(QCcreatefromfile(name.c_str(), host.Window, &Place, ControlId), 0);
    std::filesystem::remove(name);
    // The failed calls must leave no chart registered, nor may earlier tests in the same process.
    EXPECT_TRUE(ChartHandles().empty());
}

} // namespace
