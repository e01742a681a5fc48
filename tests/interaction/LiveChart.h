// A 2-D chart in the window of a host, which notes what it is told.
#pragma once

#include "frame/Charts.h"
#include "graph2d/BaseGrph.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

class LiveChart {
public:
    using Values = std::vector<std::vector<float>>; // one list for each subset

    explicit LiveChart(int type, const Values &y, const Values &x = {}, Extent size = {400, 300})
    {
        const RECT place = {0, 0, size.Width, size.Height};
        const WNDCLASSA host = {0, Procedure, "LiveHost"};
        RegisterClassA(&host);
        current = this;
        Parent =
            CreateWindowExA(0, "LiveHost", "", WS_POPUP | WS_VISIBLE, 0, 0, size.Width, size.Height, 0, 0);
        Handle = QCcreate(type, WS_VISIBLE, &place, Parent, 1);
        QCnset(Handle, QCP_nSUBSETS, int(y.size()));
        QCnset(Handle, QCP_nPOINTS, int(y[0].size()));
        SetCells(QCP_faYDATA, y);
        if (!x.empty())
            SetCells(QCP_faXDATA, x);
        Set({});
        Log.clear();
    }
    ~LiveChart()
    {
        if (FindChart(Handle))
            QCdestroy(Handle);
        current = nullptr;
        DestroyWindow(Parent);
    }
    LiveChart(const LiveChart &) = delete;
    LiveChart &operator=(const LiveChart &) = delete;

    BaseGrph &Chart() const { return static_cast<BaseGrph &>(*FindChart(Handle)); }

    // Sets properties and brings the image up to date.
    void Set(std::initializer_list<std::pair<int, int>> properties) const
    {
        for (const auto &[id, value] : properties)
            QCnset(Handle, unsigned(id), value);
        QCreinitialize(Handle);
        QCresetimage(Handle, 0, 0);
    }
    int Get(int property) const { return QCnget(Handle, unsigned(property)); }

    // Sends a message and returns the notifications that follow, as hexadecimal numbers.
    std::string Send(UINT message, WPARAM wParam = 0, LPARAM lParam = 0)
    {
        Log.clear();
        SendMessageA(Handle, message, wParam, lParam);
        return Log;
    }

    int Handle = 0;
    HWND Parent = 0;
    std::string Log;
    std::function<void(int code)> OnNotify; // what the host does inside a notification

private:
    void SetCells(int property, const Values &values) const
    {
        std::vector<float> cells;
        for (const std::vector<float> &subset : values)
            cells.insert(cells.end(), subset.begin(), subset.end());
        QCvset(Handle, unsigned(property), cells.data(), int(cells.size()));
    }

    void Note(const std::string &what) { Log += (Log.empty() ? "" : " ") + what; }

    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        if (!current || window != current->Parent)
            return DefWindowProcA(window, message, wParam, lParam);
        char text[32];
        if (message == WM_COMMAND) {
            const int code = int(wParam >> 16);
            snprintf(text, sizeof text, "%X", unsigned(code));
            current->Note(text);
            if (current->OnNotify)
                current->OnNotify(code);
            return 0;
        }
        return DefWindowProcA(window, message, wParam, lParam);
    }

    static inline LiveChart *current = nullptr;
};
