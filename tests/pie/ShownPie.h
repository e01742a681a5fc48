// A PieChart as a host uses it: by its handle, in a window or without one.
#pragma once

#include "chart_drawing/Drawing.h"
#include "frame/Charts.h"
#include "types/pie/PieChart.h"

#include <functional>
#include <utility>
#include <vector>

constexpr COLORREF SliceColors[] = {0x0000C0, 0x00C000, 0xC00000, 0x00C0C0, 0xC000C0, 0xC0C000};

class ShownPie {
public:
    using Subsets = std::vector<std::vector<float>>;
    using Settings = std::vector<std::pair<int, int>>;

    // With a window size the chart fills that window.
    explicit ShownPie(const Subsets &values, const Settings &settings = {}, Extent window = {})
    {
        const RECT place = {0, 0, window.Width, window.Height};
        if (window.Width) {
            const WNDCLASSA host = {0, Procedure, "PieHost"};
            RegisterClassA(&host);
            current = this;
            Parent = CreateWindowExA(0, "PieHost", "", WS_POPUP | WS_VISIBLE, 0, 0, window.Width,
                                     window.Height, 0, 0);
        }
        Handle = QCcreate(QCPIECHART, WS_VISIBLE, &place, Parent, 1);
        std::vector<float> cells;
        for (const std::vector<float> &subset : values)
            cells.insert(cells.end(), subset.begin(), subset.end());
        QCnset(Handle, QCP_nSUBSETS, int(values.size()));
        QCnset(Handle, QCP_nPOINTS, int(values[0].size()));
        QCvset(Handle, QCP_faXDATA, cells.data(), int(cells.size()));
        QCvset(Handle, QCP_dwaSUBSETCOLORS, SliceColors, 6);
        Set(settings);
        QCresetimage(Handle, 0, 0);
    }
    ~ShownPie()
    {
        if (FindChart(Handle))
            QCdestroy(Handle);
        current = nullptr;
        if (Parent)
            DestroyWindow(Parent);
    }
    ShownPie(const ShownPie &) = delete;
    ShownPie &operator=(const ShownPie &) = delete;

    void Set(const Settings &settings) const
    {
        for (const auto &[id, value] : settings)
            QCnset(Handle, unsigned(id), value);
        QCreinitialize(Handle);
    }

    PieChart &Chart() const { return static_cast<PieChart &>(*FindChart(Handle)); }

    RgbImage Picture(Extent size) const
    {
        const HBITMAP bitmap = Chart().RenderToBitmap(size);
        const RgbImage image = ReadBitmap(bitmap);
        DeleteObject(bitmap);
        return image;
    }

    int Handle = 0;
    HWND Parent = 0;
    std::function<void(int code)> OnNotify; // what the host does inside a notification

private:
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        if (message != WM_COMMAND || !current)
            return DefWindowProcA(window, message, wParam, lParam);
        if (current->OnNotify)
            current->OnNotify(int(wParam >> 16));
        return 0;
    }

    static inline ShownPie *current = nullptr;
};
