// A chart in the window of a host. What the chart does and what it tells the host ends up in one log, in
// order.
#pragma once

#include "frame/Charts.h"
#include "frame/Library.h"
#include "platform/kernel/Numbers.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>

// Gives window tests a real parent window with one chart in it, and records what happens to both
// as words in a single text. The chart class replaces drawing, menus, dialogs and scrolling by
// short entries, while hit testing and reinitializing still run the common code. Notifications
// reach the window procedure as WM_COMMAND and are added to the same text, so their order relative
// to the chart's steps can be compared. A test sends a message and gets back just the entries it
// caused.
class Host;

// Carries out what all chart types share and reports the steps that a chart type would add.
class LoggedChart : public RBaseEnt {
public:
    // Keeps a reference, so the text has to live longer than the chart.
    explicit LoggedChart(std::string &steps) : log(steps) { ObjectType = QCPIECHART; }

    void Say(const std::string &step) { log += (log.empty() ? "" : " ") + step; }

    HotSpot FindHotSpot(POINT client) override
    {
        Say("hit");
        return RBaseEnt::FindHotSpot(client);
    }
    bool ResetImage(ImageAction, Extent) override
    {
        Say("image");
        // No image is made, but the request for one has to be cleared as if it had been.
        NeedsResetImage = 0;
        return true;
    }
    bool ReinitializeCustoms() override
    {
        RBaseEnt::ReinitializeCustoms();
        SizeHandlingHeld = 0;
        return NotifyParent(NotifyReinitialized);
    }
    bool Reinitialize() override { return RBaseEnt::Reinitialize() && ReinitializeCustoms(); }
    bool ShowPopupMenu(POINT) override
    {
        Say("menu");
        return true;
    }
    int ShowCustomizeDialog() override
    {
        Say("sheet");
        return 0;
    }
    void MoveDataCursor(CursorAction action) override { Say("cursor" + FormatInt(int(action))); }
    void OnVScroll(int code, int) override { Say("v" + FormatInt(code)); }
    void OnHScroll(int code, int) override { Say("h" + FormatInt(code)); }
    void OnMouseWheel(int turn) override { Say("wheel" + FormatInt(turn)); }

private:
    std::string &log;
};

class Host {
public:
    static constexpr int ChartId = 77;

    Host()
    {
        Library();
        const WNDCLASSA windowClass = {0, Procedure, "HostWindow"};
        RegisterClassA(&windowClass);
        Window = CreateWindowExA(0, "HostWindow", "", WS_OVERLAPPEDWINDOW, 0, 0, 800, 620, 0, 0);
        ShowWindow(Window, SW_SHOW);
        // Must be set before the chart is registered, or the notifications sent meanwhile would
        // not reach this object.
        current = this;
        auto chart = ChartOwner(new LoggedChart(Log));
        chart->InitDefaults();
        // The library takes over ownership below, so this pointer is valid only until the chart is
        // destroyed.
        Chart = static_cast<LoggedChart *>(chart.get());
        ChartHandle = RegisterChart(std::move(chart), {WS_VISIBLE, {0, 0, 400, 300}, Window, ChartId});
        SetScrollRange(ChartHandle, SB_HORZ, 0, 0);
        SetScrollRange(ChartHandle, SB_VERT, 0, 0);
        // Entries from the set-up are dropped, and tests begin with an empty log.
        Log.clear();
    }
    ~Host()
    {
        // A test may have destroyed the chart itself.
        if (FindChart(ChartHandle))
            QCdestroy(ChartHandle);
        // From here on the procedure passes everything to the default one and no longer touches
        // this object.
        current = nullptr;
        DestroyWindow(Window);
    }

    // Sends the chart a message and returns what happened.
    std::string Send(UINT message, WPARAM wParam = 0, LPARAM lParam = 0)
    {
        Log.clear();
        SendMessageA(ChartHandle, message, wParam, lParam);
        return Log;
    }
    // Packs a position as mouse messages carry it, x in the low word and y in the high one: (10,
    // 20) becomes 20 * 65536 + 10 = 1310730. Negative values of x would spoil y.
    static LPARAM At(int x, int y) { return x | y << 16; }

    HWND Window = 0;
    int ChartHandle = 0;
    LoggedChart *Chart = nullptr;
    std::string Log;
    std::function<void(int code)> OnNotify; // what the host does inside a notification

private:
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        if (message != WM_COMMAND || !current || window != current->Window)
            return DefWindowProcA(window, message, wParam, lParam);
        // The high word holds the notification code and the low word the id of the chart.
        const int code = int(wParam >> 16);
        constexpr char digits[] = "0123456789ABCDEF";
        EXPECT_EQ(int(wParam & 0xFFFF), ChartId);
        // Writes the code as three hexadecimal digits, so 0x1A3 is logged as "1A3"; higher bits
        // are left out.
        current->Log += (current->Log.empty() ? "" : " ") +
                        std::string{digits[code >> 8 & 15], digits[code >> 4 & 15], digits[code & 15]};
        // Runs after the entry is written, so whatever it sets off follows in the log.
        if (current->OnNotify)
            current->OnNotify(code);
        return 0;
    }

    // The window procedure is static and finds its host here, so only one host can be in use at a
    // time.
    static inline Host *current = nullptr;
};
