// Windows of plain C hosts, of Qt programs and of charts.
#include "PlainHost.h"
#include "platform/gdi/DeviceContext.h"
#include "platform/gdi/Pictures.h"
#include "platform/kernel/Turn.h"
#include "platform/user/Menu.h"
#include "platform/user/MouseWatch.h"
#include "platform/user/Window.h"
#include "platform/user/WindowState.h"
#include "platform/user/WindowWidget.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QDialog>
#include <QKeyEvent>
#include <QLabel>
#include <QMenu>
#include <QMouseEvent>
#include <QPointer>
#include <QScrollBar>
#include <QStyle>
#include <QTest>
#include <QTimer>
#include <QWheelEvent>

#include <atomic>
#include <functional>
#include <future>
#include <memory>
#include <optional>
#include <thread>

namespace {

// Parameters default to 0, so an expected message names only what matters. Whole lists are
// compared with ==, which checks the order as well as the contents.
struct Sent {
    HWND Window;
    UINT Message;
    WPARAM wParam = 0;
    LPARAM lParam = 0;

    bool operator==(const Sent &) const = default;
};

// GoogleTest finds this by its name and its namespace when a comparison fails. Message and
// parameters are printed in hexadecimal, the window in decimal.
void PrintTo(const Sent &sent, std::ostream *out)
{
    *out << std::hex << sent.Message << "(" << sent.wParam << ", " << sent.lParam << ") to " << std::dec
         << sent.Window;
}

// Packs two numbers into the low and high 16 bits, as size and mouse messages do: Pair(400, 300)
// is 300 * 65536 + 400. The cast to 16 bits comes first, or the sign bits of a negative low part
// would overwrite the high one.
LPARAM Pair(int low, int high)
{
    return LPARAM(uint32_t(uint16_t(low)) | uint32_t(uint16_t(high)) << 16);
}

// Sends the event at once, so the handlers have run when this returns. A move carries no held
// button whatever `button` says, and a release reports none held either; tests of a lost release
// rely on that.
void Press(QWidget *widget, QEvent::Type type, QPoint at, Qt::MouseButton button = Qt::LeftButton,
           Qt::KeyboardModifiers keys = {})
{
    const bool isDown = type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick;
    QMouseEvent event(type, at, widget->mapToGlobal(at), type == QEvent::MouseMove ? Qt::NoButton : button,
                      isDown ? button : Qt::NoButton, keys);
    QApplication::sendEvent(widget, &event);
}

// Four pixels above the lower end lies within the arrow of a vertical bar. The press may destroy
// the window and its bar, so the release is sent only if the bar still exists.
void ClickDownArrow(QScrollBar *bar)
{
    const QPointer<QScrollBar> alive = bar;
    const QPoint arrow(bar->width() / 2, bar->height() - 4);
    Press(bar, QEvent::MouseButtonPress, arrow);
    if (alive)
        Press(bar, QEvent::MouseButtonRelease, arrow);
}

// The widget must survive the press, since the release goes to the same pointer.
void Key(QWidget *widget, int key)
{
    QKeyEvent down(QEvent::KeyPress, key, {}), up(QEvent::KeyRelease, key, {});
    QApplication::sendEvent(widget, &down);
    QApplication::sendEvent(widget, &up);
}

// The window base as charts use it: keeps what arrives and may act on it.
class Chart : public Window {
public:
    static constexpr const char *Class = "TestChart";
    // 300 wide and 200 high at (10, 20). The sizes and mouse positions expected in the tests below
    // follow from these numbers.
    static constexpr RECT Place = {10, 20, 310, 220};

    // Create already sends messages. They reach the override below because the members are
    // initialised and the object is a Chart once this body runs. The class is registered again for
    // each chart, and 42 is the number that GetDlgCtrlID returns.
    explicit Chart(HWND parent, DWORD style = WS_CHILD | WS_VISIBLE)
    {
        const WNDCLASSA windowClass = {CS_DBLCLKS, nullptr, Class};
        RegisterClassA(&windowClass);
        Create(Class, style, Place, parent, 42);
    }
    // Hands out what has arrived and empties the list, so that the next check sees only what came
    // after this call.
    std::vector<Sent> Take() { return std::exchange(Messages, {}); }
    // Counts without clearing: the numbers add up until the next Take.
    int CountOf(UINT message) const
    {
        return int(std::count_if(Messages.begin(), Messages.end(),
                                 [message](const Sent &sent) { return sent.Message == message; }));
    }

    std::vector<Sent> Messages;
    // Called after the base class has handled the message, so it may paint, move the scroll
    // position or destroy the window.
    std::function<void(UINT message)> Act;
    // The answer to WM_GETDLGCODE, with which a window says which keys it claims.
    LRESULT DialogCode = 0;

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        // A question rather than an event: it is answered without being kept, so the expected
        // lists need not mention it.
        if (message == WM_GETDLGCODE)
            return DialogCode;
        // Kept before the base class runs, so messages sent from inside it follow in the right
        // order. WM_WINDOWPOSCHANGING carries a pointer, which no test could predict, so 0 is kept
        // in its place.
        Messages.push_back({Handle(), message, wParam, message == WM_WINDOWPOSCHANGING ? 0 : lParam});
        if (message == WM_WINDOWPOSCHANGING) {
            auto &place = *reinterpret_cast<WINDOWPOS *>(lParam);
            // Gives the chart a least width of 50, so a request for 30 becomes 50. When the size
            // is to stay, cx means nothing and is left alone.
            if (!(place.flags & SWP_NOSIZE))
                place.cx = std::max(place.cx, 50);
        }
        const LRESULT result = Window::WindowProc(message, wParam, lParam);
        if (Act)
            Act(message);
        return result;
    }
};

// A Qt program with a widget of its own as the chart's parent.
class QtHost : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        // QApplication keeps references to the count and the arguments for its whole life, so they
        // are static. One application serves all tests, since a process may have only one at a
        // time.
        static int count = 1;
        static char name[] = "host", *arguments[] = {name, nullptr};
        if (!QApplication::instance())
            new QApplication(count, arguments);
    }
    // The messages are kept in a static list that outlives each test, so it is emptied before the
    // new host can receive anything.
    QtHost()
    {
        Received.clear();
        Host->resize(600, 400);
        Host->show();
        Handle = AttachWidget(Host.get(), [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
            Received.push_back({window, message, wParam, lParam});
            // An unusual value, so that a test can tell the host's own answer from a default one.
            return LRESULT(99);
        });
    }
    // Gives the first direct child; scroll bars inside a chart's widget are not reached.
    static QWidget *WidgetOf(const QWidget &parent)
    {
        return parent.findChild<QWidget *>({}, Qt::FindDirectChildrenOnly);
    }
    // What the screen shows of a chart, on a dense one, too.
    std::string ShownAt(int x, int y) const
    {
        const QImage screen = Host->grab().toImage();
        // 0.4 keeps the place inside the pixel after scaling and rounding. ShownAt(5, 6) looks at
        // (15.4, 26.4), which is pixel (15, 26) at ratio 1 and (31, 53) at ratio 2, still within
        // the block of that pixel.
        const QPointF middle(Chart::Place.left + x + 0.4, Chart::Place.top + y + 0.4);
        return screen.pixelColor((middle * screen.devicePixelRatio()).toPoint()).name().toStdString();
    }

    inline static std::vector<Sent> Received;
    std::unique_ptr<QWidget> Host = std::make_unique<QWidget>();
    HWND Handle = 0;
};

TEST(PlainCHost, GetsEveryMessageInOrder)
{
    // Static, so that the step function, a plain function pointer without captures, can reach it.
    static HostLog log;
    const int exitCode = RunPlainHost(&log, [](int number) -> int {
        // The child covers (10, 10) to (210, 110) of the main window, so (50, 50) finds its
        // widget.
        QWidget *child = QApplication::topLevelWidgets().constFirst()->childAt(50, 50);
        if (number == 0) {
            // While the host fetches messages, input waits in line for it.
            QTimer::singleShot(0, child, [child] {
                // The two moves in a row must reach the host as one message, as the expected list
                // shows. The double click at the end comes without a release of its own.
                for (const auto type : {QEvent::MouseMove, QEvent::MouseMove, QEvent::MouseButtonPress,
                                        QEvent::MouseButtonRelease, QEvent::MouseButtonDblClick})
                    Press(child, type, {7, 8}, Qt::LeftButton, Qt::ShiftModifier);
                Key(child, Qt::Key_PageDown);
                Key(child, Qt::Key_F5);
                PostMessageA(log.Child, WM_USER, 1, -1);
                // Posted behind the input and the WM_USER message, so that step 1 runs once the
                // host has fetched them all.
                PostMessageA(log.Main, WM_STEP, 0, 0);
            });
            return StepLater;
        }
        SetFocus(log.Child);
        MoveWindow(log.Child, 0, 0, 150, 90, 1);
        return StepLast;
    });
    EXPECT_EQ(exitCode, 7);

    std::vector<Sent> sent;
    for (int i = 0; i < log.Count; ++i) {
        const MSG &message = log.Messages[i];
        // The parameter is an address that differs from run to run, so it is compared as 0.
        // Messages about a changing place and paintings are left out altogether.
        const bool hasRecord = message.message == WM_GETMINMAXINFO; // behind lParam
        if (message.message != WM_WINDOWPOSCHANGING && message.message != WM_PAINT)
            sent.push_back({message.hwnd, message.message, message.wParam, hasRecord ? 0 : message.lParam});
    }
    const HWND main = log.Main, child = log.Child;
    const LPARAM at = Pair(7, 8);
    // In the key messages, the 1 is the repeat count and bit 30 says that the key was down before.
    // Focus messages name the other window in wParam. At the end the main window hears of its
    // destruction before its child does.
    const std::vector<Sent> expected = {
        {main, WM_GETMINMAXINFO},
        {main, WM_CREATE},
        {main, WM_SIZE, 0, Pair(400, 300)},
        {child, WM_CREATE},
        {child, WM_SIZE, 0, Pair(200, 100)},
        {main, WM_SETFOCUS},
        {child, WM_MOUSEMOVE, MK_SHIFT, at},
        {child, WM_LBUTTONDOWN, MK_LBUTTON | MK_SHIFT, at},
        {child, WM_LBUTTONUP, MK_SHIFT, at},
        {child, WM_LBUTTONDBLCLK, MK_LBUTTON | MK_SHIFT, at},
        {child, WM_KEYDOWN, VK_NEXT, 1},
        {child, WM_KEYUP, VK_NEXT, 1 | 1 << 30},
        {child, WM_KEYDOWN, VK_F1 + 4, 1},
        {child, WM_KEYUP, VK_F1 + 4, 1 | 1 << 30},
        {child, WM_USER, 1, -1},
        {main, WM_KILLFOCUS, WPARAM(child)},
        {child, WM_SETFOCUS, WPARAM(main)},
        {child, WM_SIZE, 0, Pair(150, 90)},
        {main, WM_CLOSE},
        {main, WM_DESTROY},
        {child, WM_DESTROY},
    };
    EXPECT_EQ(sent, expected);
}

TEST(PlainCHost, BoundsTheSizeOfItsMainWindow)
{
    const WNDCLASSA windowClass = {0,
                                   [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
                                       if (message == WM_GETMINMAXINFO) {
                                           auto &limits = *reinterpret_cast<MINMAXINFO *>(lParam);
                                           // Creation asks for 100 x 250 and gets the least width,
                                           // 300. The move asks for 1000 x 100: the width is cut
                                           // to 500, and the height rises to 200, because the
                                           // minimum also holds against the maximum of -1.
                                           limits.ptMinTrackSize = {300, 200};
                                           limits.ptMaxTrackSize = {500, -1};
                                       }
                                       return DefWindowProcA(window, message, wParam, lParam);
                                   },
                                   "BoundedHost"};
    RegisterClassA(&windowClass);
    const HWND main = CreateWindowExA(0, "BoundedHost", "", WS_OVERLAPPEDWINDOW, 0, 0, 100, 250, 0, 0);
    RECT client;
    GetClientRect(main, &client);
    EXPECT_EQ(client.right, 300);
    MoveWindow(main, 0, 0, 1000, 100, 0);
    GetClientRect(main, &client);
    EXPECT_EQ((std::array{client.right, client.bottom}), (std::array{500, 200}));
    DestroyWindow(main);
}

// The charts' registry ends them when Qt's own objects are gone already.
void LeaveAChartBehind()
{
    static std::unique_ptr<Chart> registry;
    const WNDCLASSA windowClass = {0, nullptr, "LeavingHost"};
    RegisterClassA(&windowClass);
    const HWND main =
        CreateWindowExA(0, "LeavingHost", "", WS_OVERLAPPEDWINDOW | WS_VISIBLE, 0, 0, 400, 300, 0, 0);
    registry = std::make_unique<Chart>(main);
    QCursor::setPos(50, 50); // Qt keeps an eye on the widget under the mouse
    QApplication::processEvents();
    // std::exit runs the destructors of static objects but not those of locals, so the registry
    // ends its chart during that phase. The code 0 says that the chart had its window until then;
    // a crash in the destructors would give another outcome.
    std::exit(registry->HasWindow() ? 0 : 1);
}

// As a program for windowed systems that makes its charts once its main window is there.
TEST(PlainCHost, LaysOutItsChartsWhenItIsFirstShown)
{
    // Static, as the window procedure cannot capture it.
    static std::vector<Sent> sent;
    const WNDCLASSA windowClass = {0,
                                   [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
                                       if (message == WM_SIZE || message == WM_SETFOCUS)
                                           sent.push_back({window, message, wParam, lParam});
                                       return DefWindowProcA(window, message, wParam, lParam);
                                   },
                                   "LateHost"};
    RegisterClassA(&windowClass);
    const HWND main = CreateWindowExA(0, "LateHost", "", WS_OVERLAPPEDWINDOW, 0, 0, 400, 300, 0, 0);
    auto chart = std::make_unique<Chart>(main);
    // Drops what creation sent, so that only the three commands count.
    sent.clear();
    for (int command : {SW_SHOW, SW_HIDE, SW_SHOW})
        ShowWindow(main, command);
    // The first SW_SHOW alone reports the size. Hiding and showing again adds no second WM_SIZE,
    // and no WM_SETFOCUS is expected either.
    EXPECT_EQ(sent, (std::vector<Sent>{{main, WM_SIZE, 0, Pair(400, 300)}}));

    // A chart that ends with the focus leaves it to the window around it, but not to one that ends as well.
    SetFocus(chart->Handle());
    // Forgets the focus message that SetFocus may have brought to the main window, leaving only
    // what the end of the chart causes.
    sent.clear();
    chart.reset();
    EXPECT_EQ(GetFocus(), main);
    EXPECT_EQ(sent, (std::vector<Sent>{{main, WM_SETFOCUS}}));
    chart = std::make_unique<Chart>(main);
    SetFocus(chart->Handle());
    sent.clear();
    // Chart and main window end together here. Passing the focus on to the main window would send
    // WM_SETFOCUS to a window that is itself being destroyed.
    DestroyWindow(main);
    EXPECT_EQ(sent, std::vector<Sent>());
}

TEST(PlainCHost, EndsMenusAndDialogsWithItsLoop)
{
    static std::vector<std::string> ended;
    const WNDCLASSA windowClass = {0,
                                   [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
                                       if (message == WM_USER) {
                                           QDialog dialog;
                                           // Posted before exec, which returns only when the
                                           // dialog ends; the dialog's own loop then delivers the
                                           // message and opens the menu within it.
                                           PostMessageA(window, WM_USER + 1, 0, 0);
                                           dialog.exec();
                                           ended.push_back("dialog");
                                       } else if (message == WM_USER + 1) {
                                           QMenu menu;
                                           menu.addAction("Entry");
                                           PostMessageA(window, WM_USER + 2, 0, 0);
                                           menu.exec();
                                           ended.push_back("menu");
                                       } else if (message == WM_USER + 2) {
                                           // By now three loops are nested: the host's, the
                                           // dialog's and the menu's. The quit message has to end
                                           // the inner two as well, or neither exec would return.
                                           PostQuitMessage(5);
                                       }
                                       return DefWindowProcA(window, message, wParam, lParam);
                                   },
                                   "QuittingHost"};
    RegisterClassA(&windowClass);
    const HWND main = CreateWindowExA(0, "QuittingHost", "", WS_VISIBLE, 0, 0, 400, 300, 0, 0);
    PostMessageA(main, WM_USER, 0, 0);
    MSG message;
    while (GetMessageA(&message, 0, 0, 0) > 0)
        DispatchMessageA(&message);
    EXPECT_EQ(message.wParam, 5u);
    // The loops unwind from the inside, so the menu ends before the dialog that was opened first.
    EXPECT_EQ(ended, (std::vector<std::string>{"menu", "dialog"}));
    DestroyWindow(main);
}

TEST(PlainCHost, MayBeEndedByAnotherThread)
{
    const WNDCLASSA windowClass = {0, nullptr, "EndedHost"};
    RegisterClassA(&windowClass);
    const HWND main = CreateWindowExA(0, "EndedHost", "", WS_VISIBLE, 0, 0, 400, 300, 0, 0);
    // On Windows the quit message belongs to the thread that asks for it. Here a call from another
    // thread must end the loop of the main one.
    std::thread other([] { PostQuitMessage(6); });
    MSG message;
    while (GetMessageA(&message, 0, 0, 0) > 0)
        DispatchMessageA(&message);
    other.join();
    EXPECT_EQ(message.wParam, 6u);
    DestroyWindow(main);
}

// The focus comes from Qt, which still uses the window's widget.
TEST(PlainCHost, MayEndAWindowThatGetsTheFocus)
{
    const WNDCLASSA windowClass = {0,
                                   [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
                                       // The window ends in the middle of the focus change, and
                                       // the call after it passes on a handle that is already
                                       // dead.
                                       if (message == WM_SETFOCUS)
                                           DestroyWindow(window);
                                       return DefWindowProcA(window, message, wParam, lParam);
                                   },
                                   "ShyHost"};
    RegisterClassA(&windowClass);
    const HWND window =
        CreateWindowExA(0, "ShyHost", "", WS_OVERLAPPEDWINDOW | WS_VISIBLE, 0, 0, 300, 200, 0, 0);
    MSG message;
    // The focus may arrive only after some events, so several rounds are allowed. The bound keeps
    // a failure from hanging the run.
    for (int i = 0; i < 100 && IsWindow(window); ++i) {
        if (PeekMessageA(&message, 0, 0, 0, PM_REMOVE))
            DispatchMessageA(&message);
    }
    EXPECT_FALSE(IsWindow(window));
}

TEST(PlainCHostDeathTest, MayLeaveChartsBehind)
{
    // This style starts the test program afresh for the child process instead of continuing in a
    // forked copy, in which the other threads of the parent would be missing.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(LeaveAChartBehind(), testing::ExitedWithCode(0), "");
}

TEST_F(QtHost, HoldsAChartAndGetsItsMessages)
{
    Chart chart(Handle);
    ASSERT_TRUE(chart.HasWindow());
    // Creation sends exactly these two messages; the size is that of Place.
    EXPECT_EQ(chart.Take(),
              (std::vector<Sent>{{chart.Handle(), WM_CREATE}, {chart.Handle(), WM_SIZE, 0, Pair(300, 200)}}));
    EXPECT_EQ(GetParent(chart.Handle()), Handle);
    EXPECT_EQ(GetDlgCtrlID(chart.Handle()), 42);
    // The 99 comes from the host's own procedure, which shows that the message passed through it
    // and that its answer came back unchanged.
    EXPECT_EQ(SendMessageA(GetParent(chart.Handle()), WM_COMMAND, 42, chart.Handle()), 99);
    EXPECT_EQ(Received, (std::vector<Sent>{{Handle, WM_COMMAND, 42, chart.Handle()}}));

    // Qt deletes the widget with its parent; the chart stays and can have another window.
    const HWND before = chart.Handle();
    // Deleting the host's widget takes the chart's widget along. Both handles must die with it,
    // and WM_DESTROY must still be delivered under the old handle.
    Host.reset();
    EXPECT_FALSE(chart.HasWindow());
    EXPECT_FALSE(IsWindow(before));
    EXPECT_FALSE(IsWindow(Handle));
    EXPECT_EQ(chart.Take().back(), (Sent{before, WM_DESTROY}));
    QWidget next;
    EXPECT_TRUE(chart.Create(Chart::Class, WS_CHILD, Chart::Place, AttachWidget(&next, nullptr), 1));
}

TEST_F(QtHost, PaintsWhatWasInvalidatedOnceBeforeItIsShown)
{
    Chart chart(Handle);
    std::vector<RECT> painted;
    chart.Act = [&](UINT message) {
        if (message != WM_PAINT)
            return;
        RECT area;
        DeviceContext *dc = BeginPaint(chart.Handle(), area);
        // Much larger than the window, so the fill also relies on being clipped. Colours have red
        // in the lowest byte: 0x00FF00 is green, and 0x0000FF is the red that ShownAt reports as
        // #ff0000.
        dc->FillRect({0, 0, 1000, 1000}, Brush::Solid(0x00FF00));
        EndPaint(chart.Handle());
        painted.push_back(area);
    };
    QApplication::processEvents();
    // The second rectangle has its edges swapped and covers 90 to 100 by 20 to 30. Joined with the
    // first it gives 20, 20, 100, 50. The third lies beyond the width of 300 and adds nothing.
    const RECT first = {20, 30, 40, 50}, second = {100, 30, 90, 20}, outside = {400, 0, 500, 10};
    InvalidateRect(chart.Handle(), &first, false);
    InvalidateRect(chart.Handle(), &second, false);
    InvalidateRect(chart.Handle(), &outside, false);
    UpdateWindow(chart.Handle());
    // The first call has painted all that was due, so this one and the events after it must not
    // paint again.
    UpdateWindow(chart.Handle());
    QApplication::processEvents();
    ASSERT_EQ(painted.size(), 2u);
    EXPECT_EQ(painted[0].right, 300);
    const RECT &both = painted[1];
    EXPECT_EQ((std::array{both.left, both.top, both.right, both.bottom}), (std::array{20, 20, 100, 50}));

    const HDC dc = GetDC(chart.Handle());
    SetPixel(dc, 5, 6, 0x0000FF);
    EXPECT_EQ(ReleaseDC(chart.Handle(), dc), 1);
    // A context can be given back once; the second attempt reports 0.
    EXPECT_EQ(ReleaseDC(chart.Handle(), dc), 0);
    EXPECT_EQ(ShownAt(5, 6), "#ff0000");
    EXPECT_EQ(ShownAt(6, 6), "#00ff00");

    // While redrawing is off nothing is painted; afterwards everything is.
    SendMessageA(chart.Handle(), WM_SETREDRAW, false, 0);
    InvalidateRect(chart.Handle(), nullptr, false);
    UpdateWindow(chart.Handle());
    QApplication::processEvents();
    EXPECT_EQ(painted.size(), 2u);
    SendMessageA(chart.Handle(), WM_SETREDRAW, true, 0);
    QApplication::processEvents();
    EXPECT_EQ(painted.size(), 3u);
}

TEST_F(QtHost, ShowsABitmapUntilSomethingDrawsOnTheWindow)
{
    Chart chart(Handle);
    const HWND window = chart.Handle();
    // One bitmap is a row too short for the window and must be refused. The other matches it in
    // size and in pixels per unit.
    const HBITMAP small = CreateBitmap(300, 199), bitmap = CreateBitmap({300, 200, PixelsPerUnit(window)});
    // Changes the bitmap through a memory context of its own, so the window learns nothing of it
    // until it is asked to paint.
    const auto draw = [bitmap](const RECT &area, COLORREF color) {
        DeviceContext *dc = CreateMemoryContext();
        SelectBitmap(*dc, bitmap);
        dc->FillRect(area, Brush::Solid(color));
        DeleteContext(dc);
    };
    const RECT all = {0, 0, 300, 200}, corner = {0, 0, 20, 20};
    bool isTaken = false;
    chart.Act = [&](UINT message) {
        // True only if the short bitmap was refused and the matching one accepted in the same
        // painting.
        if (message == WM_PAINT)
            isTaken = !PaintWithBitmap(window, small) && PaintWithBitmap(window, bitmap);
    };
    // UpdateWindow sends WM_PAINT before it returns, so isTaken then belongs to this very
    // painting.
    const auto paint = [&](const RECT &area) {
        InvalidateRect(window, &area, true);
        UpdateWindow(window);
        return isTaken;
    };

    draw(all, 0x00FF00);
    EXPECT_TRUE(paint(all));
    EXPECT_EQ(ShownAt(5, 5), "#00ff00");
    draw(corner, 0xFF0000);
    EXPECT_TRUE(paint(corner)) << "it is there already";
    // 0xFF0000 is blue here, as red sits in the lowest byte. The new corner must show although the
    // window had taken this bitmap before.
    EXPECT_EQ(ShownAt(5, 5), "#0000ff");

    // What the host draws stays off the bitmap, and where nothing else is due.
    const HDC dc = GetDC(window);
    SetPixel(dc, 50, 60, 0x0000FF);
    EXPECT_FALSE(paint(all)) << "the host may go on drawing";
    SetPixel(dc, 50, 60, 0x0000FF);
    ReleaseDC(window, dc);
    EXPECT_EQ(ShownAt(50, 60), "#ff0000");
    // The corner ends at 20 and leaves the host's pixel at (50, 60) outside, so taking the bitmap
    // would wipe out that pixel. Only a painting of the whole window, as two lines below, may
    // replace it.
    EXPECT_FALSE(paint(corner));
    EXPECT_EQ(ShownAt(50, 60), "#ff0000");
    EXPECT_TRUE(paint(all));
    EXPECT_EQ(ShownAt(50, 60), "#00ff00");

    DeleteObject(bitmap);
    // What was shown has to outlive the bitmap it came from.
    EXPECT_EQ(ShownAt(5, 5), "#0000ff");
    DeleteObject(small);
}

// Qt shows its windows as soon as they have another size.
TEST_F(QtHost, PaintsANewSizeBeforeItIsSeen)
{
    Chart chart(Handle, WS_CHILD | WS_VISIBLE | WS_VSCROLL);
    const HWND window = chart.Handle();
    chart.Act = [&](UINT message) {
        if (message != WM_PAINT)
            return;
        RECT area;
        BeginPaint(window, area)->FillRect({0, 0, 1000, 1000}, Brush::Solid(0x00FF00));
        EndPaint(window);
    };
    QApplication::processEvents();
    chart.Take();
    MoveWindow(window, Chart::Place.left, Chart::Place.top, 500, 300, true);
    // (450, 250) lies outside the old 300 x 200, and no events have run since the move, so showing
    // the window must itself bring about the painting.
    EXPECT_EQ(ShownAt(450, 250), "#00ff00");
    QApplication::processEvents();
    // The painting done while it was shown counts; the events afterwards must not repeat it.
    EXPECT_EQ(chart.CountOf(WM_PAINT), 1);

    // A scroll bar leaves its room.
    class FirstLook : public QObject {
    public:
        explicit FirstLook(const Chart &shown) : chart(shown) {}
        bool eventFilter(QObject *, QEvent *event) override
        {
            // Notes how often the chart had painted when Qt first paints the widget. The optional
            // tells "not seen yet" from 0, so later paint events do not overwrite the first count.
            if (event->type() == QEvent::Paint && !Paintings)
                Paintings = chart.CountOf(WM_PAINT);
            return false;
        }
        std::optional<int> Paintings;

    private:
        const Chart &chart;
    } look(chart);
    chart.Take();
    WidgetOf(*Host)->installEventFilter(&look);
    // An empty range hides the bar, and the client area grows into its room. The chart must have
    // painted that room before Qt shows it, hence the 1 expected below.
    SetScrollRange(window, SB_VERT, 0, 0);
    QApplication::processEvents();
    EXPECT_EQ(look.Paintings, 1);
}

// A program that draws reports in another thread moves and uncovers its windows meanwhile.
TEST_F(QtHost, ShowsWindowsWhileAnotherThreadDraws)
{
    const Chart chart(Handle);
    QApplication::processEvents();
    std::promise<void> busy, shown;
    std::thread other([&] {
        // The turn is held before the main thread is told to go on, and until it has shown its
        // window or five seconds have passed.
        const Turn turn;
        busy.set_value();
        // If showing the window waited for the turn, both threads would wait for each other. The
        // time limit turns that into a failed check.
        EXPECT_EQ(shown.get_future().wait_for(std::chrono::seconds(5)), std::future_status::ready);
    });
    busy.get_future().wait();
    Host->grab();
    shown.set_value();
    other.join();
}

// On a dense screen, too, wherever the window lies.
TEST_F(QtHost, ShowsEachOfItsPixelsAsItIs)
{
    Chart chart(Handle);
    chart.Act = [&](UINT message) {
        if (message != WM_PAINT)
            return;
        RECT area;
        DeviceContext *dc = BeginPaint(chart.Handle(), area);
        for (int y = 0; y < area.bottom; ++y)
            for (int x = 0; x < area.right; ++x)
                dc->SetPixel(x, y, COLORREF(x * 7919 + y * 104729) & 0xFFFFFF);
        EndPaint(chart.Handle());
    };
    // Odd and even places, because at a ratio such as 1.5 an odd one falls between two pixels of
    // the screen.
    for (const int place : {10, 11, 13}) {
        MoveWindow(chart.Handle(), place, place, 90 + place, 80 + place, true);
        UpdateWindow(chart.Handle());
        const QImage drawn = FindWindowState(chart.Handle())->Pixels()->View();
        const QImage shown = Host->grab().toImage();
        // Between two pixels it may be one smaller or larger than its image.
        const double density = shown.devicePixelRatio();
        const int first = qRound(place * density);
        // The right edge lies at place + 90 + place. At ratio 1.5 and place 11 the left edge
        // rounds from 16.5 to 17 and the right one is 168, so 151 pixels are shown for a width of
        // 151.5. Only the part that both images have is compared.
        const int width = std::min(qRound((90 + 2 * place) * density) - first, drawn.width());
        const int height = std::min(qRound((80 + 2 * place) * density) - first, drawn.height());
        const QRect area(0, 0, width, height);
        EXPECT_EQ(shown.copy(area.translated(first, first)).convertToFormat(drawn.format()), drawn.copy(area))
            << place;
    }
}

TEST_F(QtHost, ScrollBarsTakeRoomOnlyWhileThereIsSomethingToScroll)
{
    Chart chart(Handle, WS_CHILD | WS_VISIBLE | WS_HSCROLL | WS_VSCROLL);
    const HWND window = chart.Handle();
    RECT both, none;
    GetClientRect(window, &both);
    SetScrollRange(window, SB_HORZ, 0, 0);
    SetScrollRange(window, SB_VERT, 0, 0);
    GetClientRect(window, &none);
    // Both bars take room from the start, before any range is set. Once the two ranges are empty,
    // the client area is the whole 300 x 200 and the chart is told so.
    EXPECT_LT(both.right, 300);
    EXPECT_LT(both.bottom, 200);
    EXPECT_EQ((std::array{none.right, none.bottom}), (std::array{300, 200}));
    EXPECT_EQ(chart.Take().back(), (Sent{window, WM_SIZE, 0, Pair(300, 200)}));

    SetScrollRange(window, SB_VERT, 1, 5, 2);
    SetScrollPos(window, SB_VERT, 9);
    // Positions beyond the range are held at its end: 9 becomes 5.
    EXPECT_EQ(GetScrollPos(window, SB_VERT), 5);
    SetScrollPos(window, SB_VERT, 3);
    chart.Take();

    // The bar tells what the user wants and stays until the window moves it.
    QScrollBar *bar = nullptr;
    // Both bars exist as widgets, but only the vertical one has a range again, so it is the
    // visible one.
    for (QScrollBar *candidate : Host->findChildren<QScrollBar *>())
        bar = candidate->isVisible() ? candidate : bar;
    ASSERT_NE(bar, nullptr);
    EXPECT_EQ(bar->pageStep(), 2);
    ClickDownArrow(bar);
    EXPECT_EQ(chart.Take(),
              (std::vector<Sent>{{window, WM_VSCROLL, SB_LINEDOWN}, {window, WM_VSCROLL, SB_ENDSCROLL}}));
    // Qt would have moved the bar by itself. Here it reports the wish and stays at 3, since the
    // chart has not set a position.
    EXPECT_EQ(bar->value(), 3);
    chart.Act = [&](UINT message) {
        if (message == WM_VSCROLL)
            SetScrollPos(window, SB_VERT, 4);
    };
    bar->triggerAction(QScrollBar::SliderPageStepAdd);
    // A page from 3 would lead to 5; the window chose 4 in its handler, and that counts.
    EXPECT_EQ(bar->value(), 4);
}

// Live charts set their bars all the time, while the user holds the thumb of one.
TEST_F(QtHost, TheThumbOfAScrollBarStaysInTheUsersHand)
{
    Chart chart(Handle, WS_CHILD | WS_VISIBLE | WS_HSCROLL | WS_VSCROLL);
    const HWND window = chart.Handle();
    QMenu menu;
    menu.addAction("Entry");
    // Three ways to lose the thumb without a release of the button. Each must end the drag as a
    // release would.
    const std::pair<const char *, std::function<void()>> losses[] = {
        {"bar hidden", [&] { SetScrollRange(window, SB_VERT, 0, 0), SetScrollRange(window, SB_HORZ, 0, 0); }},
        {"window disabled", [&] { EnableWindow(window, false); }},
        {"menu", [&] { menu.popup({}); }},
    };
    // The vertical bar comes last, because its round ends by destroying the window.
    for (const int bar : {SB_HORZ, SB_VERT}) {
        const UINT message = bar == SB_VERT ? WM_VSCROLL : WM_HSCROLL;
        ScrollBar &shown = static_cast<WindowWidget *>(FindWindowState(window)->Widget.data())->Bar(bar);
        const auto drag = [&](QEvent::Type type, int pixels) { // from the beginning of the bar
            // Skips the arrow button, whose length is taken to be the style's extent, and goes
            // four pixels into the thumb, which stands at the beginning when `pixels` is 0.
            const int at = shown.style()->pixelMetric(QStyle::PM_ScrollBarExtent) + 4 + pixels;
            const QPointF place = bar == SB_VERT ? QPointF(5, at) : QPointF(at, 5);
            const bool isHeld = type != QEvent::MouseButtonRelease;
            QMouseEvent event(type, place, shown.mapToGlobal(place), Qt::LeftButton,
                              isHeld ? Qt::LeftButton : Qt::NoButton, {});
            QApplication::sendEvent(&shown, &event);
        };
        // Starts each drag from the same state: range 1 to 100, position 1, thumb pressed and
        // pulled by 50 pixels.
        const auto grab = [&] {
            SetScrollRange(window, bar, 1, 100, 10);
            SetScrollPos(window, bar, 1);
            drag(QEvent::MouseButtonPress, 0);
            drag(QEvent::MouseMove, 50);
        };
        grab();
        const int held = shown.sliderPosition();
        EXPECT_GT(held, 1);
        SetScrollPos(window, bar, 1);
        // The chart sets its position during the drag, but the thumb stays where the mouse holds
        // it.
        EXPECT_EQ(shown.sliderPosition(), held);
        SetScrollRange(window, bar, 1, 1000, 10);
        const int next = shown.sliderPosition();
        // The thumb keeps its place below the mouse while the range grows tenfold, so that place
        // now stands for a value many times higher.
        EXPECT_GT(next, 5 * held);
        drag(QEvent::MouseMove, 50);
        EXPECT_EQ(shown.sliderPosition(), next) << "it was not below the mouse";
        chart.Take();
        drag(QEvent::MouseButtonRelease, 50);
        // The low word holds the code and the high word the position. It is the position last
        // reported to the window, not the one that the longer range gave the thumb.
        EXPECT_EQ(chart.Take(), (std::vector<Sent>{{window, message, WPARAM(SB_THUMBPOSITION | held << 16)},
                                                   {window, message, SB_ENDSCROLL}}))
            << "what the window shows stays";

        // Who hears of the thumb may put it elsewhere, and load more data.
        int heard = 0;
        chart.Act = [&](UINT sent) {
            // Only messages of this bar are counted, and only the first is acted on. The changes
            // made below must not cause further scroll messages, or `heard` would go beyond 1.
            if (sent != message || heard++ > 0)
                return;
            SetScrollPos(window, bar, 5);
            SetScrollRange(window, bar, 1, 200, 10);
        };
        grab();
        QApplication::processEvents();
        EXPECT_EQ(heard, 1);
        EXPECT_EQ(shown.sliderPosition(), 5);
        chart.Take();
        drag(QEvent::MouseButtonRelease, 50);
        // The window has put the thumb at 5 itself, so the release confirms 5 and not the place of
        // the mouse.
        EXPECT_EQ(chart.Take()[0], (Sent{window, message, SB_THUMBPOSITION | 5 << 16}));
        chart.Act = nullptr;

        // Who only touches it sees what the chart shows, though a pixel of the bar stands for many positions.
        for (const int newest : {3, 7}) {
            SetScrollRange(window, bar, 1, 30000, 10);
            SetScrollPos(window, bar, 3);
            drag(QEvent::MouseButtonPress, 0);
            SetScrollPos(window, bar, newest);
            SetScrollRange(window, bar, 1, 30001, 10);
            drag(QEvent::MouseButtonRelease, 0);
            EXPECT_EQ(chart.Take()[0], (Sent{window, message, WPARAM(SB_THUMBPOSITION | newest << 16)}));
        }
        drag(QEvent::MouseButtonRelease, 0);
        EXPECT_TRUE(chart.Take().empty()) << "nothing to end";
        // A move without held buttons normally shows that a release was missed. It must not end a
        // drag that the mouse did not begin.
        shown.setSliderDown(true); // by something else than the mouse
        Press(Host.get(), QEvent::MouseMove, {1, 1});
        EXPECT_TRUE(shown.isSliderDown());
        shown.setSliderDown(false);
        chart.Take();

        for (const auto &[name, lose] : losses) {
            SCOPED_TRACE(name);
            grab();
            const int thumb = shown.sliderPosition();
            chart.Take();
            lose();
            QApplication::processEvents();
            const std::vector<Sent> sent = chart.Take();
            // Counted rather than compared as a whole list, because the losses also bring other
            // messages. The position and the end must each come exactly once.
            EXPECT_EQ(std::ranges::count(sent, Sent{window, message, WPARAM(SB_THUMBPOSITION | thumb << 16)}),
                      1);
            EXPECT_EQ(std::ranges::count(sent, Sent{window, message, SB_ENDSCROLL}), 1);
            // Undoes all three losses regardless of which one happened, so that each round starts
            // alike.
            EnableWindow(window, true);
            menu.close();
            SetScrollRange(window, bar, 1, 100, 10);
            SetScrollPos(window, bar, 7);
            EXPECT_EQ(shown.sliderPosition(), 7) << "nobody holds it any more";
        }
        if (bar == SB_HORZ)
            continue;
        grab();
        chart.Act = [&](UINT sent) {
            if (sent == message)
                DestroyWindow(window);
        };
        drag(QEvent::MouseMove, 80);
        QApplication::processEvents();
        EXPECT_FALSE(IsWindow(window));
    }
}

TEST_F(QtHost, APlaceCanBeChangedBeforeItIsTaken)
{
    Chart chart(Handle);
    chart.Take();
    const auto size = [&] {
        RECT rect;
        GetWindowRect(chart.Handle(), &rect);
        return std::array{rect.right - rect.left, rect.bottom - rect.top};
    };
    MoveWindow(chart.Handle(), 5, 5, 30, 80, false);
    // The chart raises the width of 30 to its least width of 50 in WM_WINDOWPOSCHANGING, before
    // the window takes its size.
    EXPECT_EQ(size(), (std::array{50, 80}));
    EXPECT_EQ(chart.CountOf(WM_SIZE), 1);
    MoveWindow(chart.Handle(), 0, 0, 50, 80, false);
    // The same size at another place sends no second WM_SIZE; the list was not cleared, so the
    // count stays 1.
    EXPECT_EQ(chart.CountOf(WM_SIZE), 1);
    MoveWindow(chart.Handle(), 0, 0, -10, -10, true);
    // The chart turns the width of -10 into 50, but leaves the height, which ends at 0 instead of
    // below it.
    EXPECT_EQ(size(), (std::array{50, 0}));
    const HDC dc = GetDC(chart.Handle());
    // A window without height has no pixels, yet its context must still be given, drawn on and
    // released.
    SetPixel(dc, 0, 0, 1);
    EXPECT_EQ(ReleaseDC(chart.Handle(), dc), 1);
}

TEST_F(QtHost, FocusAndCaptureDecideWhoIsAsked)
{
    Chart chart(Handle), other(Handle);
    chart.Take();
    SetFocus(chart.Handle());
    SetFocus(other.Handle());
    EXPECT_EQ(GetFocus(), other.Handle());
    // The first message names 0, as no window had the focus before; the second names the window
    // that takes it.
    EXPECT_EQ(chart.Take(), (std::vector<Sent>{{chart.Handle(), WM_SETFOCUS, 0},
                                               {chart.Handle(), WM_KILLFOCUS, WPARAM(other.Handle())}}));

    QWidget *widget = Host->childAt(200, 210); // both lie there; the later one is in front
    MoveWindow(other.Handle(), 0, 0, 300, 200, false);
    other.Take();
    SetCapture(chart.Handle());
    QMouseEvent drag(QEvent::MouseMove, {2, 3}, widget->mapToGlobal(QPointF(2, 3)), Qt::NoButton,
                     Qt::LeftButton, {});
    QApplication::sendEvent(widget, &drag);
    // The event arrives at the other widget, at (2, 3) of the host. The chart starts at (10, 20),
    // so the captured position is (-8, -17), and negative values must survive the packing.
    EXPECT_EQ(chart.Take().back(), (Sent{chart.Handle(), WM_MOUSEMOVE, MK_LBUTTON, Pair(2 - 10, 3 - 20)}));
    EXPECT_TRUE(other.Take().empty());
    Press(widget, QEvent::MouseMove, {2, 3}); // the button was released where no window heard of it
    // A move without a held button tells that the release was missed. The capture ends first, then
    // the move goes to the window below the mouse.
    EXPECT_EQ(chart.Take(), (std::vector<Sent>{{chart.Handle(), WM_CAPTURECHANGED, 0}}));
    EXPECT_EQ(other.Take(), (std::vector<Sent>{{other.Handle(), WM_MOUSEMOVE, 0, Pair(2, 3)}}));

    // Keys that the chart does not claim also reach the host.
    QKeyEvent escape(QEvent::KeyPress, Qt::Key_Escape, {});
    QApplication::sendEvent(widget, &escape);
    EXPECT_FALSE(escape.isAccepted());
    other.DialogCode = DLGC_WANTMESSAGE;
    QApplication::sendEvent(widget, &escape);
    EXPECT_TRUE(escape.isAccepted());
    // Both presses reached the window. What it claims decides only whether the host gets the key
    // as well.
    EXPECT_EQ(other.CountOf(WM_KEYDOWN), 2);

    // A Latin letter is the key that has it; on keyboards without them, the key that stands in its place.
    const struct {
        int Character;
        // 'Z' with scan code 25 gives Z by its character, while the accented 0xC9 with the same
        // code gives nothing. The Cyrillic 0x42F has no Latin key of its own and gets Z from scan
        // code 52.
        unsigned ScanCode;
        // The check in the loop also reads a key that sends no message as 0.
        WPARAM Expected;
    } keys[] = {{'Z', 25, 'Z'},   {0x42F, 52, 'Z'}, {0x3A7, 53, 'X'},
                {0x627, 43, 'H'}, {0xC9, 25, 0},    {0x42D, 48, 0}};
    for (const auto &key : keys) {
        other.Take();
        QKeyEvent press(QEvent::KeyPress, key.Character, {}, key.ScanCode, 0, 0);
        QApplication::sendEvent(widget, &press);
        const std::vector<Sent> sent = other.Take();
        EXPECT_EQ(sent.empty() ? 0 : sent.back().wParam, key.Expected) << key.Character;
    }

    QWheelEvent wheel({5, 5}, {5, 5}, {}, {0, -120}, {}, Qt::ControlModifier, Qt::NoScrollPhase, false);
    QApplication::sendEvent(widget, &wheel);
    // The turn of the wheel is in the high word and the keys are in the low one. The cast to 32
    // bits makes the high word signed again, so that it compares with -120.
    EXPECT_EQ(int32_t(other.Take().back().wParam), -120 * 65536 + MK_CONTROL);
}

// On another desktop, for example: only there does another program take the mouse.
TEST_F(QtHost, ADragEndsWhereNobodySeesIt)
{
    QWidget unseen;
    // Gives the widget a window of the system without showing it.
    unseen.winId(); // makes its window
    QApplication::processEvents();
    for (QWidget *widget : {Host.get(), &unseen}) {
        int losses = 0;
        const MouseWatch watch(widget, [&losses] { ++losses; });
        QEvent otherProgram(QEvent::WindowDeactivate);
        QApplication::sendEvent(widget, &otherProgram);
        // The comparison serves as the expected number: 0 for the shown host, 1 for the widget
        // that was never shown.
        EXPECT_EQ(losses, widget == &unseen);
    }
}

TEST_F(QtHost, ACaptureEndsWhenTheMouseIsTaken)
{
    Chart chart(Handle);
    const HWND window = chart.Handle();
    QDialog dialog(Host.get());
    QMenu menu;
    menu.addAction("Entry");
    const struct {
        const char *Name;
        // Take removes the mouse or the chart's right to it, and GiveBack restores the state for
        // the next case.
        std::function<void()> Take, GiveBack;
        // One loss is the rule. The dialog that is not modal leaves the rest usable, so there the
        // capture must stay.
        int Losses = 1;
    } cases[] = {
        {"hidden", [&] { ShowWindow(window, SW_HIDE); }, [&] { ShowWindow(window, SW_SHOW); }},
        {"in a hidden window", [&] { Host->hide(); }, [&] { Host->show(); }},
        {"minimised", [&] { Host->showMinimized(); }, [&] { Host->showNormal(); }},
        {"disabled", [&] { EnableWindow(window, false); }, [&] { EnableWindow(window, true); }},
        {"in a disabled window", [&] { Host->setEnabled(false); }, [&] { Host->setEnabled(true); }},
        {"menu", [&] { menu.popup({}); }, [&] { menu.close(); }},
        {"dialog", [&] { dialog.open(); }, [&] { dialog.close(); }},
        {"dialog beside it", [&] { dialog.setModal(false), dialog.show(); }, [&] { dialog.close(); }, 0},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        // Lets the effects of the previous GiveBack settle before the capture is set, or they
        // might end it too early.
        QApplication::processEvents();
        SetCapture(window);
        chart.Take();
        c.Take();
        QApplication::processEvents();
        EXPECT_EQ(chart.CountOf(WM_CAPTURECHANGED), c.Losses);
        EXPECT_EQ(GetCapture(), c.Losses ? 0 : window);
        c.GiveBack();
    }
    // The last case leaves the capture in place, and it is shared by all windows of the process.
    ReleaseCapture();
}

// The user is faster than a host that fetches messages now and then.
TEST_F(QtHost, AReleaseThatWaitsEndsTheCapture)
{
    Chart chart(Handle);
    QApplication::processEvents();
    chart.Take();
    SetCapture(chart.Handle());
    QWidget *const widget = Host->childAt(200, 210);
    // Both events carry no held button. The move must not count as proof of a missed release,
    // because the release itself is already on its way to the host.
    for (const QEvent::Type type : {QEvent::MouseButtonRelease, QEvent::MouseMove}) {
        const Qt::MouseButton button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
        // Posted, not sent, so both wait in the queue until the host asks for messages. Qt takes
        // over the events and deletes them.
        QCoreApplication::postEvent(
            widget, new QMouseEvent(type, {2, 3}, widget->mapToGlobal(QPointF(2, 3)), button, {}, {}));
    }
    MSG message;
    while (PeekMessageA(&message, 0, 0, 0, PM_REMOVE))
        DispatchMessageA(&message);
    EXPECT_EQ(chart.CountOf(WM_LBUTTONUP), 1);
    EXPECT_EQ(chart.CountOf(WM_MOUSEMOVE), 1);
    EXPECT_EQ(chart.CountOf(WM_CAPTURECHANGED), 0) << "what was dragged would be lost";
    ReleaseCapture();
}

TEST_F(QtHost, CursorsAreShapesByCodeOrLoadedPictures)
{
    Chart chart(Handle);
    QApplication::processEvents();
    QCursor::setPos(Host->mapToGlobal(QPoint(60, 60)));
    const QWidget *widget = Host->childAt(60, 60);
    const HCURSOR magnifier = LoadCursorResource(1581);
    SetCursor(magnifier);
    EXPECT_EQ(widget->cursor().hotSpot(), QPoint(12, 12)) << "the middle of the lens";
    SetCursor(10);
    EXPECT_EQ(widget->cursor().shape(), Qt::SizeHorCursor);
    DestroyCursor(magnifier);
    // No cursor, an unused number, a destroyed one and a negative one: each must leave the last
    // shape in place.
    for (const HCURSOR nothing : {0, 12, magnifier, -1})
        SetCursor(nothing);
    EXPECT_EQ(widget->cursor().shape(), Qt::SizeHorCursor);

    // Where nobody knows the place of a window, the mouse is where it was seen last.
    QCursor::setPos(5000, 5000);
    QWidget *const under = Host->childAt(60, 60);
    // The mark is set by hand because the mouse was moved far away. The event then tells of a
    // place inside the chart, and SetCursor has to go by that.
    under->setAttribute(Qt::WA_UnderMouse);
    QMouseEvent moved(QEvent::MouseMove, {60, 60}, {60, 60}, Qt::NoButton, Qt::NoButton, Qt::NoModifier);
    QApplication::sendEvent(under, &moved);
    SetCursor(6);
    EXPECT_EQ(widget->cursor().shape(), Qt::SizeAllCursor);
    for (int id = 1580; id <= 1584; ++id)
        EXPECT_GE(LoadCursorResource(id), 65536) << id;
    EXPECT_EQ(LoadCursorResource(1), 0);
}

// The window, its parent and the object may all go while one of them answers.
TEST_F(QtHost, AWindowMayEndInAnyOfItsMessages)
{
    // One round for each message in which the window destroys itself. The steps below bring about
    // all of them, so every round passes through the same sequence up to the point where its
    // window ends.
    for (const UINT when :
         {WM_SIZE, WM_PAINT, WM_LBUTTONDOWN, WM_VSCROLL, WM_TIMER, WM_SETFOCUS, WM_DESTROY}) {
        auto chart = std::make_unique<Chart>(Handle, WS_CHILD | WS_VISIBLE | WS_VSCROLL);
        const HWND window = chart->Handle();
        const QPointer<QWidget> widget = Host->childAt(50, 50);
        ASSERT_TRUE(widget);
        QScrollBar *bar = widget->findChildren<QScrollBar *>().constLast();
        chart->Act = [&](UINT message) {
            if (message == when)
                DestroyWindow(window);
        };
        SetTimer(window, 1, 10);
        InvalidateRect(window, nullptr, true);
        widget->resize(200, 100);
        QApplication::processEvents();
        // The widget may be gone after the events, and the bar inside it with it, so both are used
        // only after a check.
        if (widget)
            Press(widget, QEvent::MouseButtonPress, {1, 1});
        if (IsWindow(window))
            ClickDownArrow(bar);
        SetFocus(window);
        // Only the timer's round has to wait, since the timer is due after 10 milliseconds. The
        // bound keeps a missing timer from hanging the run.
        for (int i = 0; i < 100 && IsWindow(window) && when == WM_TIMER; ++i)
            QApplication::processEvents(QEventLoop::WaitForMoreEvents, 100);
        // Brings about WM_DESTROY, whose handler then destroys the window a second time from
        // inside. In the other rounds the handle is already dead and nothing happens.
        DestroyWindow(window);
        EXPECT_FALSE(chart->HasWindow()) << when;
        EXPECT_FALSE(IsWindow(window)) << when;
        QApplication::processEvents();
        // The widget is deleted only in the events above, as Qt may still have been using it when
        // the window ended.
        EXPECT_FALSE(widget) << when;
    }
}

TEST_F(QtHost, ADeadOrForeignWindowTakesEverythingCalmly)
{
    HWND dead;
    {
        Chart chart(Handle);
        dead = chart.Handle();
    }
    const HGLOBAL block = GlobalAlloc(0, 1);
    // No window, an impossible number, a window that has ended and a handle of another kind.
    for (const HWND window : {0, -1, dead, block}) {
        RECT rect;
        MSG message;
        // With `||` a call is made only if those before it returned 0, so all of them are tried
        // exactly when the check can succeed.
        EXPECT_FALSE(IsWindow(window) || DestroyWindow(window) || MoveWindow(window, 0, 0, 9, 9, 1));
        EXPECT_FALSE(GetClientRect(window, &rect) || GetWindowRect(window, &rect) ||
                     ShowWindow(window, SW_SHOW));
        EXPECT_FALSE(SendMessageA(window, WM_PAINT, 0, 0) || InvalidateRect(window, nullptr, 1) ||
                     UpdateWindow(window));
        EXPECT_FALSE(GetScrollPos(window, SB_VERT) || GetScrollRange(window, SB_VERT, nullptr, nullptr));
        EXPECT_FALSE(BeginPaint(window, rect));
        EndPaint(window);
        SetScrollRange(window, SB_VERT, 1, 9);
        SetTimer(window, 1, 1);
        SetCapture(window);
        // These calls give 0 a meaning of its own: GetMessageA, for example, would wait for the
        // messages of all windows.
        if (window) {
            // The error is -1, not 0, which is why the message loops here run while the result is
            // above 0.
            EXPECT_EQ(GetMessageA(&message, window, 0, 0), -1);
            EXPECT_FALSE(PostMessageA(window, WM_USER, 0, 0) || GetDC(window) || SetFocus(window));
            EXPECT_FALSE(CreateWindowExA(0, Chart::Class, "", WS_CHILD, 0, 0, 9, 9, window, 1));
        }
    }
    EXPECT_FALSE(CreateWindowExA(0, "unknown", nullptr, 0, 0, 0, 9, 9, 0, 1));
    EXPECT_FALSE(CreateWindowExA(0, nullptr, nullptr, 0, 0, 0, 9, 9, 0, 1));
    EXPECT_FALSE(CreateWindowExA(0, Chart::Class, nullptr, WS_CHILD, 0, 0, 9, 9, 0, 1))
        << "a child without a parent";
    EXPECT_FALSE(RegisterClassA(nullptr) || AttachWidget(nullptr, nullptr));
    GlobalFree(block);
}

TEST_F(QtHost, OtherThreadsAskForMessagesAndPainting)
{
    Chart chart(Handle);
    QApplication::processEvents();
    chart.Take();
    const HWND window = chart.Handle();
    std::thread worker([window] {
        const RECT area = {1, 2, 3, 4};
        EXPECT_EQ(PostMessageA(window, WM_COMMAND, 7, 0), 1);
        EXPECT_EQ(InvalidateRect(window, &area, false), 1);
        EXPECT_EQ(UpdateWindow(window), 1);
    });
    worker.join();
    // The calls have succeeded in the other thread, but the chart has heard nothing: its messages
    // are delivered in the thread that owns the window, once that handles events.
    EXPECT_TRUE(chart.Take().empty());
    QMenu menu; // they come while a menu or dialog is open, too
    menu.addAction("one");
    QTimer::singleShot(100, &menu, &QMenu::close);
    menu.exec();
    EXPECT_EQ(chart.CountOf(WM_COMMAND), 1);
    EXPECT_EQ(chart.CountOf(WM_PAINT), 1);
}

TEST_F(QtHost, OtherThreadsDrawOnWindowsThatComeAndGo)
{
    constexpr COLORREF color = 0x0000FF;
    std::atomic<HWND> window = 0;
    std::atomic<bool> ends = false;
    std::thread worker([&] {
        while (!ends) {
            // The window is read again for ReleaseDC, and it may have ended or been replaced in
            // between. Contexts of dead windows and pairs that do not match must therefore do no
            // harm.
            const HDC dc = GetDC(window);
            for (int i = 0; i < 50; ++i)
                SetPixel(dc, i, i, color);
            ReleaseDC(window, dc);
        }
    });
    for (int i = 0; i < 2000; ++i) {
        const Chart chart(Handle);
        window = chart.Handle();
        // The width goes from 100 to 199 and starts again, so the other thread meets pixels that
        // are being replaced.
        MoveWindow(window, 0, 0, 100 + i % 100, 100, true);
        if (i % 20 == 0)
            Host->grab();
    }
    ends = true;
    worker.join();

    // After all that, drawing from another thread must still reach the screen.
    const Chart last(Handle);
    QApplication::processEvents();
    std::thread([&] {
        const HDC dc = GetDC(last.Handle());
        SetPixel(dc, 5, 5, color);
        ReleaseDC(last.Handle(), dc);
    }).join();
    QApplication::processEvents();
    EXPECT_EQ(ShownAt(5, 5), "#ff0000");
}

TEST_F(QtHost, AMenuSendsItsCommandWhenItHasClosed)
{
    Chart chart(Handle);
    chart.Take();
    const HMENU menu = CreatePopupMenu(), styles = CreatePopupMenu();
    AppendMenuTitle(menu, 1, "<b>5</b>; 12.5");
    AppendMenuItem(menu, 100, "&Table");
    AppendMenuSeparator(menu);
    AppendMenuItem(styles, 200, "Thin");
    AppendMenuItem(styles, 201, "Thick");
    AppendSubmenu(menu, styles, "Styles");
    // Item 201 belongs to the sub-menu, so changes made through the outer menu must search the
    // inner ones as well.
    CheckMenuItem(menu, 201, true);
    EnableMenuItem(menu, 200, false);
    // No item has this number; the call must change nothing.
    EnableMenuItem(menu, 999, false);

    std::string shown;
    // TrackPopupMenu returns only when the menu has closed, so the checks and the choice run from
    // a timer inside it.
    QTimer::singleShot(0, [&] {
        auto *popup = qobject_cast<QMenu *>(QApplication::activePopupWidget());
        ASSERT_TRUE(popup);
        EXPECT_EQ(GetCapture(), 0) << "a menu takes the mouse";
        SetFocus(chart.Handle());
        chart.Take();
        Q_EMIT qApp->focusChanged(nullptr, popup); // as on a display
        EXPECT_EQ(chart.CountOf(WM_KILLFOCUS), 0) << "a window keeps the focus while its menu is open";
        // The title holds "<b>5</b>", which a label could take for markup and show without its
        // tags.
        EXPECT_EQ(popup->findChild<QLabel *>()->textFormat(), Qt::PlainText) << "the texts are the host's";
        QMenu *submenu = popup->actions().constLast()->menu();
        for (const QAction *action : submenu->actions())
            shown += action->text().toStdString() + (action->isEnabled() ? "" : " grey") +
                     (action->isChecked() ? " checked" : "") + "|";
        popup->setActiveAction(submenu->menuAction()); // opens it
        submenu->setActiveAction(submenu->actions().constLast());
        EXPECT_EQ(chart.CountOf(WM_COMMAND), 0);
        Key(submenu, Qt::Key_Return);
    });
    // Set beforehand, so that the check inside the menu shows that opening it took the capture
    // away.
    SetCapture(chart.Handle());
    EXPECT_TRUE(TrackPopupMenu(menu, chart.Handle(), {10, 10}));
    EXPECT_EQ(shown, "Thin grey|Thick checked|");
    // The command is still in the queue when TrackPopupMenu returns, so a handler never runs while
    // the menu is closing.
    EXPECT_EQ(chart.CountOf(WM_COMMAND), 0);
    QApplication::processEvents();
    const std::vector<Sent> sent = chart.Take();
    EXPECT_EQ(std::count(sent.begin(), sent.end(), Sent{chart.Handle(), WM_COMMAND, 201}), 1);

    DestroyMenu(menu);
    EXPECT_EQ(MenuItemCount(styles), 0) << "sub-menus go with their menu";
    EXPECT_FALSE(TrackPopupMenu(menu, chart.Handle(), {}));
}

// A tab is closed, or a device is gone.
TEST_F(QtHost, AMenuGoesWithItsWindow)
{
    const HMENU menu = CreatePopupMenu(), styles = CreatePopupMenu();
    AppendMenuItem(styles, 200, "Thin");
    AppendSubmenu(menu, styles, "Styles");
    // First only the window ends, then the whole host. The host comes last, because no further
    // round is possible without it.
    for (const bool withHost : {false, true}) {
        Chart chart(Handle);
        const HWND window = chart.Handle();
        chart.Act = [&](UINT message) {
            if (message == WM_RBUTTONDOWN)
                EXPECT_TRUE(TrackPopupMenu(menu, window, {10, 10}));
        };
        const QPointer<QWidget> widget = Host->childAt(50, 50);
        // Stays below 0 until the timer has done its work, and then becomes the number of menus
        // still visible.
        int open = -1;
        QTimer timer;
        QObject::connect(&timer, &QTimer::timeout, [&] {
            auto *popup = qobject_cast<QMenu *>(QApplication::activePopupWidget());
            // The timer fires again and again, as the menu may not be open at the first time.
            if (!popup)
                return;
            timer.stop();
            popup->setActiveAction(popup->actions().constFirst()); // opens the sub-menu
            // Opening the sub-menu makes it the active popup, so two levels are open when the
            // window ends and both must go.
            EXPECT_NE(QApplication::activePopupWidget(), popup);
            if (withHost)
                Host.reset();
            else
                DestroyWindow(window);
            EXPECT_TRUE(widget) << "it is still handling the click";
            open = 0;
            for (const QWidget *shown : QApplication::topLevelWidgets())
                open += shown->isVisible() && shown->windowType() == Qt::Popup;
        });
        timer.start(0);
        const QPoint place = withHost ? QPoint(200, 150) : QPoint(50, 50); // no double click
        // Goes through Qt's window, as a real click does, so Qt's own code is using the widget
        // when it ends.
        QTest::mousePress(Host->windowHandle(), Qt::RightButton, {}, place);
        for (int i = 0; i < 100 && open < 0; ++i)
            QApplication::processEvents(QEventLoop::WaitForMoreEvents);
        EXPECT_EQ(open, 0);
        EXPECT_FALSE(IsWindow(window));
        QApplication::processEvents();
        // Once the click has been handled and the events have run, nothing may keep the widget any
        // longer.
        EXPECT_FALSE(widget);
    }
    DestroyMenu(menu);
}

} // namespace
