// Which steps and notifications follow a window message, and in which order. Three hexadecimal digits are a
// notification, everything else a step of the chart.
#include "Host.h"

namespace {

// Sends window messages to a chart inside a test host and compares the text that the host logs
// with the expected one. One table of cases drives two tests: the first checks the order of steps
// and notifications, the second destroys the chart inside a notification and checks that the log
// grows no further. The remaining tests set up hot spots, tables and windows by hand and also read
// fields of the chart, to follow focus, table drags, sizes, dialog keys and the mouse cursor.
// Within one Host the state carries over between messages, so a drag needs its button press first.
struct Case {
    const char *Name;
    std::function<void(LoggedChart &)> Prepare;
    UINT Message;
    WPARAM Parameter;
    const char *Expected;
    // The cases in the table leave this default, so key, size and command messages carry it as
    // their LPARAM, too.
    LPARAM Position = Host::At(20, 30);
};

// Does nothing, but cannot be left empty: the tests call Prepare without a check, and an empty
// std::function throws.
const std::function<void(LoggedChart &)> AsItIs = [](LoggedChart &) {};

std::function<void(LoggedChart &)> Mode(int interaction)
{
    // Captures the number by value, because the function is stored in the table and runs long
    // after this call has returned.
    return [=](LoggedChart &c) { c.InteractionMode = interaction; };
}

std::function<void(LoggedChart &)> Cursor(int mode)
{
    return [=](LoggedChart &c) { c.DataCursor.Mode = mode; };
}

// Must stay below AsItIs: both are initialised at run time in the order of their definition, and
// the rows copy it. In the wheel's row, 0xFF88 in the upper half of the parameter is -120 as a
// signed 16-bit number, hence "wheel-120".
const Case cases[] = {
    {"left button takes the focus", AsItIs, WM_LBUTTONDOWN, 0, "hit F74 F72"},
    {"without interaction it only reports", Mode(0), WM_LBUTTONDOWN, 0, "hit F72"},
    {"keys only: the same", Mode(3), WM_LBUTTONDOWN, 0, "hit F72"},
    {"left button up", AsItIs, WM_LBUTTONUP, 0, "F83"},
    {"a dragged table is reported before the button", [](LoggedChart &c) { c.TableDragHandle[1] = 4; },
     WM_LBUTTONUP, 0, "F91 F83"},
    {"double click opens the sheet", AsItIs, WM_LBUTTONDBLCLK, 0, "hit sheet F73"},
    {"but not on a hot spot",
     [](LoggedChart &c) {
         // Contains the default position 20, 30, so the double click meets a hot spot and the
         // "sheet" step of the row above must be missing.
         c.HotSpotLists[SubsetLabelSpots].Add({0, 0, 5000, 5000, HotSpotSubsetLabel, 2, 0});
     },
     WM_LBUTTONDBLCLK, 0, "hit F73"},
    {"nor on a 3-D chart", [](LoggedChart &c) { c.ObjectType = QCSGRAPH3D; }, WM_LBUTTONDBLCLK, 0, "hit F73"},
    {"right button opens the menu", AsItIs, WM_RBUTTONDOWN, 0, "F74 menu F80"},
    {"without menu it looks for a hot spot", [](LoggedChart &c) { c.AllowPopupMenu = 0; }, WM_RBUTTONDOWN, 0,
     "hit F80"},
    {"without interaction it does neither", Mode(0), WM_RBUTTONDOWN, 0, "F80"},
    {"right button up", AsItIs, WM_RBUTTONUP, 0, "F84"},
    {"right double click", AsItIs, WM_RBUTTONDBLCLK, 0, "hit F82"},
    {"middle button", AsItIs, WM_MBUTTONDOWN, 0, "F93"},
    {"middle button up", AsItIs, WM_MBUTTONUP, 0, "F95"},
    {"middle double click", AsItIs, WM_MBUTTONDBLCLK, 0, "F94"},
    {"mouse move", AsItIs, WM_MOUSEMOVE, 0, "F81"},
    {"wheel", AsItIs, WM_MOUSEWHEEL, WPARAM(0xFF88) << 16, "wheel-120"},
    {"scroll bar", AsItIs, WM_HSCROLL, SB_THUMBPOSITION, "h4"},

    {"page key", AsItIs, WM_KEYDOWN, VK_NEXT, "F88 v3"},
    {"arrow key", AsItIs, WM_KEYDOWN, VK_RIGHT, "F88 h1"},
    {"cursor 1 moves along its subset", Cursor(1), WM_KEYDOWN, VK_RIGHT, "F88 cursor2"},
    {"and scrolls the subsets", Cursor(1), WM_KEYDOWN, VK_UP, "F88 v0"},
    {"cursor 2 moves to another subset", Cursor(2), WM_KEYDOWN, VK_UP, "F88 cursor10"},
    {"free cursors leave the keys alone", Cursor(5), WM_KEYDOWN, VK_HOME, "F88 v6"},
    {"space opens the sheet", AsItIs, WM_KEYDOWN, VK_SPACE, "F88 sheet"},
    {"S changes the viewing style", AsItIs, WM_KEYDOWN, 'S', "F88 F79 image"},
    {"T needs settings of the user", AsItIs, WM_KEYDOWN, 'T', "F88"},
    {"T changes the settings in effect",
     [](LoggedChart &c) {
         // Without these two settings T ends after F88, as the row above shows; with them F79 and
         // a new image follow.
         c.UserChangesToDefaultSet = 0;
         c.CustomStyleSetValid = 1;
     },
     WM_KEYDOWN, 'T', "F88 F79 image"},
    {"Z undoes the zoom", AsItIs, WM_KEYDOWN, 'Z', "F88 F79 image F87"},
    {"mouse only: keys are reported", Mode(2), WM_KEYDOWN, 'S', "F88"},
    {"Q opens the menu", AsItIs, WM_KEYUP, 'Q', "menu"},
    {"arrows end the turn of a 3-D chart", [](LoggedChart &c) { c.ObjectType = QCSGRAPH3D; }, WM_KEYUP,
     VK_LEFT, "h8"},

    {"size", AsItIs, WM_SIZE, 0, "image"},
    {"size while settings take effect", [](LoggedChart &c) { c.SizeHandlingHeld = 1; }, WM_SIZE, 0, ""},
    {"the host's menu", AsItIs, WM_COMMAND, 53144 + 3 * 30 + 2, "F8C"},
    {"font size in effect already", AsItIs, WM_COMMAND, 53003, ""},
    {"another font size", AsItIs, WM_COMMAND, 53002, "F79 image F87"},
};

TEST(Messages, LeadToStepsAndNotificationsInOrder)
{
    for (const Case &c : cases) {
        SCOPED_TRACE(c.Name);
        // A new host for each case, so that neither settings nor log entries of one row reach the
        // next.
        Host host;
        c.Prepare(*host.Chart);
        EXPECT_EQ(host.Send(c.Message, c.Parameter, c.Position), c.Expected);
    }
}

// The host ends the chart inside the first notification: nothing of it may run afterwards.
TEST(Messages, EndWhenTheHostDestroysTheChart)
{
    for (const Case &c : cases) {
        SCOPED_TRACE(c.Name);
        Host host;
        c.Prepare(*host.Chart);
        // The log as it stood inside the notification. It stays empty for rows that notify nobody,
        // such as Q with its "menu".
        std::string before;
        host.OnNotify = [&](int) {
            before = host.Log;
            EXPECT_EQ(QCdestroy(host.ChartHandle), 1);
        };
        // The result is not compared with Expected, because the sequence is cut short: 'S' may not
        // get from F88 to F79 and the image.
        host.Send(c.Message, c.Parameter, c.Position);
        // No notification came, so the chart was not destroyed and the checks below would not
        // apply.
        if (before.empty())
            continue;
        EXPECT_EQ(host.Log, before);
        EXPECT_FALSE(IsWindow(host.ChartHandle));
    }
}

// A window that shows the chart in the place of its own gets the focus, the parent all notifications.
TEST(Messages, LeaveTheFocusToAnAlternateWindow)
{
    Host host;
    const HWND shown =
        CreateWindowExA(0, "HostWindow", "", WS_CHILD | WS_VISIBLE, 400, 0, 400, 300, host.Window, 0);
    host.Chart->AlternateTargetWindow = shown;
    for (const auto &[message, expected] :
         {std::pair{WM_LBUTTONDOWN, "hit F72"}, {WM_RBUTTONDOWN, "menu F80"}}) {
        // Takes the focus away again before each message; otherwise the second round would pass
        // with the focus left by the first.
        SetFocus(host.Window);
        // The same messages give "hit F74 F72" and "F74 menu F80" in the table above. F74 is
        // missing here because the chart itself does not get the focus.
        EXPECT_EQ(host.Send(UINT(message), 0, Host::At(20, 30)), expected);
        EXPECT_EQ(GetFocus(), shown);
    }
    DestroyWindow(shown);
}

// Three tables in the middle of a window of 400 x 300 pixels, dragged by their handles.
TEST(Messages, DragTables)
{
    const struct {
        const char *Name;
        int Handle;
        POINT To; // from 110, 110
        // Expected after the move. Grabbed at 110, 110, a table at 100, 100 goes to 110, 120 when
        // the mouse goes to 120, 130. The left edge follows by -20 to 80 and the width grows from
        // 200 to 220, so the right edge stays; the vertical movement does not count. A right edge
        // at 320 gives 320 - 100 = 220, while 110 would give 10 and is held at 15 widths of a
        // character. Width 0 means that no width was fixed.
        int Left, Top, Width;
        const char *Dropped;
    } cases[] = {
        {"moved", WholeTable, {120, 130}, 110, 120, 0, "F90 F83"},
        {"held in the image", WholeTable, {500, -50}, 400 - 200 - 8, 9, 0, "F90 F83"},
        {"left edge", LeftTableEdge, {90, 0}, 80, 100, 220, "F91 F83"},
        {"right edge", RightTableEdge, {320, 0}, 100, 100, 220, "F92 F83"},
        {"not too narrow", RightTableEdge, {110, 0}, 100, 100, 15 * 6, "F92 F83"},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.Name);
        Host host;
        LoggedChart &chart = *host.Chart;
        chart.LogicalExtent = chart.ImageSize = {400, 300};
        chart.TextSize = {18, 8};
        TableAnnotation &table = chart.Tables[5];
        table.Movable = 1;
        table.Location = 16;
        table.Left = table.Top = 100;
        table.Rect = {100, 100, 300, 150};
        // Height first, then width, to agree with Rect: 50 high and 200 wide. CellTextSize has the
        // same order, so its 6 is the width in the 15 * 6 above.
        table.Size = {50, 200};
        table.CellTextSize = {12, 6};
        // The type names table 5, the next number the part that was grabbed. The press at 110, 110
        // finds its table through this entry.
        chart.HotSpotLists[DataSpots].Add({100, 100, 300, 150, HotSpotTable + 5, c.Handle, 0});

        host.Send(WM_LBUTTONDOWN, 0, Host::At(110, 110));
        EXPECT_EQ(host.Send(WM_MOUSEMOVE, MK_LBUTTON, Host::At(c.To.x, c.To.y)), "F81 F79 image");
        EXPECT_EQ(table.Left, c.Left);
        EXPECT_EQ(table.Top, c.Top);
        EXPECT_EQ(table.FixedWidth, c.Width);
        int dragged = 0;
        host.OnNotify = [&](int code) {
            // The drop is reported before the button. Reading the field again at the button's
            // notification would overwrite the number seen at the drop.
            if (code != NotifyLButtonUp)
                dragged = chart.TableDragHandle[size_t(WholeTable - c.Handle)];
        };
        EXPECT_EQ(host.Send(WM_LBUTTONUP), c.Dropped);
        EXPECT_EQ(dragged, 6) << "the host reads which table it was";
        // After the drop a move is merely reported; "F79 image" would show that the drag was still
        // going on.
        EXPECT_EQ(host.Send(WM_MOUSEMOVE, 0, Host::At(120, 130)), "F81");
        EXPECT_EQ(table.Left, c.Left);

        host.OnNotify = nullptr;
        host.Send(WM_LBUTTONDOWN, 0, Host::At(110, 110));
        host.Send(WM_MOUSEMOVE, MK_LBUTTON, Host::At(150, 150));
        // Losing the capture undoes the second drag. The table returns to where the first drag
        // left it, not to 100, 100.
        host.Send(WM_CAPTURECHANGED);
        EXPECT_EQ(table.Left, c.Left) << "the mouse was lost";
        EXPECT_EQ(table.Top, c.Top);
        EXPECT_EQ(table.FixedWidth, c.Width);
    }
}

TEST(Messages, EndDragsThatLoseTheMouse)
{
    Host host;
    LoggedChart &chart = *host.Chart;
    chart.LogicalExtent = chart.ImageSize = {400, 300};
    chart.Tables[0].Movable = 1;
    chart.Tables[0].Location = 16;
    // Covers the whole image, so that a press at 10, 10 starts a drag of table 0.
    chart.HotSpotLists[DataSpots].Add({0, 0, 400, 300, HotSpotTable, WholeTable, 0});
    const std::pair<const char *, std::function<void()>> losses[] = {
        {"another window takes it", [&] { host.Send(WM_CAPTURECHANGED); }},
        {"the host ends the drag", [&] { QCnset(host.ChartHandle, QCP_nDRAGTABLEMOVE, 0); }},
    };
    for (const auto &[name, lose] : losses) {
        SCOPED_TRACE(name);
        host.Send(WM_LBUTTONDOWN, 0, Host::At(10, 10));
        // Table 0 plus one. Stops the test if no drag began, as there would be nothing to lose.
        ASSERT_EQ(chart.TableDragHandle[0], 1);
        lose();
        EXPECT_EQ(host.Send(WM_MOUSEMOVE, 0, Host::At(60, 60)), "F81");
        // No F90 comes before F83: a drag that was lost is not reported as a drop.
        EXPECT_EQ(host.Send(WM_LBUTTONUP), "F83");
        EXPECT_EQ(chart.Tables[0].Left, 1);
    }
    host.Send(WM_LBUTTONDOWN, 0, Host::At(10, 10));
    // Ends the chart at F81, in the middle of a drag. F79 and the image may not follow, and from
    // here on the test looks at the returned log alone.
    host.OnNotify = [&](int) { QCdestroy(host.ChartHandle); };
    EXPECT_EQ(host.Send(WM_MOUSEMOVE, MK_LBUTTON, Host::At(60, 60)), "F81");
}

TEST(Messages, KeepTheWindowUsable)
{
    Host host;
    WINDOWPOS narrow = {};
    narrow.cx = 30;
    narrow.cy = 200;
    // The chart answers by changing the structure: a width of 30 is raised to 50, the height of
    // 200 stays.
    SendMessageA(host.ChartHandle, WM_WINDOWPOSCHANGING, 0, LPARAM(&narrow));
    EXPECT_EQ(narrow.cx, 50);
    EXPECT_EQ(narrow.cy, 200);

    // The designed page is half as large as the host's window.
    RECT client = {};
    GetClientRect(host.Window, &client);
    // The rectangle is 100 x 80 on a page half the size of the client area, so the scale of 2
    // makes the window 200 x 160.
    host.Chart->DesignSize = {client.right / 2, client.bottom / 2, {5, 5, 105, 85}};
    host.Send(NotifyAutoResize);
    RECT window = {};
    GetWindowRect(host.ChartHandle, &window);
    EXPECT_EQ(window.right - window.left, 200);
    EXPECT_EQ(window.bottom - window.top, 160);
    host.Chart->DesignSize.PageWidth = 0; // reported, and taken as unscaled
    host.Send(NotifyAutoResize);
}

TEST(Messages, ClaimKeysInsideDialogs)
{
    const struct {
        const char *Name;
        std::function<void(LoggedChart &)> Prepare;
        UINT Message;
        int Key;
        // 0 leaves the key to the dialog, which moves on with Tab. The other values claim a key
        // press or a typed character for the chart.
        int Expected;
    } keys[] = {
        {"Up", AsItIs, WM_KEYDOWN, VK_UP, DLGC_WANTMESSAGE},
        {"Tab moves on", AsItIs, WM_KEYDOWN, VK_TAB, 0},
        {"Left without scrolling", AsItIs, WM_KEYDOWN, VK_LEFT, 0},
        {"Left with points to scroll", [](LoggedChart &c) { c.HorzScrollActive = 1; }, WM_KEYDOWN, VK_LEFT,
         DLGC_WANTMESSAGE},
        {"small letter", AsItIs, WM_CHAR, 's', DLGC_WANTCHARS},
        {"export is off", [](LoggedChart &c) { c.AllowExport = 0; }, WM_CHAR, 'x', 0},
        {"without interaction all keys are the host's to see", Mode(0), WM_KEYDOWN, VK_TAB, DLGC_WANTMESSAGE},
    };
    for (const auto &key : keys) {
        SCOPED_TRACE(key.Name);
        Host host;
        key.Prepare(*host.Chart);
        EXPECT_EQ(host.Chart->OnGetDlgCode(int(key.Message), key.Key), key.Expected);
    }
}

TEST(Messages, ChooseTheCursorByWhatLiesUnderTheMouse)
{
    Host host;
    LoggedChart &chart = *host.Chart;
    chart.LogicalExtent = chart.ImageSize = {400, 300};
    host.Send(WM_MOUSEMOVE, 0, Host::At(100, 100));
    EXPECT_EQ(chart.DefaultCursorShown, 1);
    chart.HotSpotLists[TitlesAndNumbers].Add({90, 90, 110, 110, HotSpotXTitle, 0, 0});
    // The same point as before: the new hot spot must change the cursor although the mouse has not
    // moved.
    host.Send(WM_MOUSEMOVE, 0, Host::At(100, 100));
    EXPECT_EQ(chart.DefaultCursorShown, 0);
    EXPECT_EQ(chart.LastMousePoint.x, 100);
}

} // namespace
