// A Graph as a host uses it: by its handle, in a window or without one.
#pragma once

#include "chart_drawing/Drawing.h"
#include "frame/Charts.h"
#include "types/graph/Graph.h"

#include <functional>
#include <vector>

constexpr COLORREF SubsetColors[] = {0x0000C0, 0x00C000, 0xC00000, 0x00C0C0};

class ShownGraph {
public:
    using Subsets = std::vector<std::vector<float>>;

    // With a window size the chart fills that window.
    explicit ShownGraph(const Subsets &values, Extent window = {})
    {
        const RECT place = {0, 0, window.Width, window.Height};
        if (window.Width) {
            const WNDCLASSA host = {0, Procedure, "GraphHost"};
            RegisterClassA(&host);
            current = this;
            Parent = CreateWindowExA(0, "GraphHost", "", WS_POPUP | WS_VISIBLE, 0, 0, window.Width,
                                     window.Height, 0, 0);
        }
        Handle = QCcreate(QCGRAPH, WS_VISIBLE, &place, Parent, 1);
        SetData(values);
        QCvset(Handle, QCP_dwaSUBSETCOLORS, SubsetColors, 4);
        const unsigned solid[4] = {};
        QCvset(Handle, QCP_naSUBSETLINETYPES, solid, 4);
        QCreinitialize(Handle);
    }
    ~ShownGraph()
    {
        if (FindChart(Handle))
            QCdestroy(Handle);
        current = nullptr;
        if (Parent)
            DestroyWindow(Parent);
    }
    ShownGraph(const ShownGraph &) = delete;
    ShownGraph &operator=(const ShownGraph &) = delete;

    void SetData(const Subsets &values) const
    {
        std::vector<float> cells;
        for (const std::vector<float> &subset : values)
            cells.insert(cells.end(), subset.begin(), subset.end());
        QCnset(Handle, QCP_nSUBSETS, int(values.size()));
        QCnset(Handle, QCP_nPOINTS, int(values[0].size()));
        QCvset(Handle, QCP_faYDATA, cells.data(), int(cells.size()));
    }
    void Set(std::initializer_list<std::pair<int, int>> properties) const
    {
        for (const auto &[id, value] : properties)
            QCnset(Handle, unsigned(id), value);
        QCreinitialize(Handle);
    }

    Graph &Chart() const { return static_cast<Graph &>(*FindChart(Handle)); }

    // The image as a picture of this size.
    RgbImage Picture(Extent size) const
    {
        const HBITMAP bitmap = Chart().RenderToBitmap(size);
        const RgbImage image = ReadBitmap(bitmap);
        DeleteObject(bitmap);
        return image;
    }
    // What the window shows.
    RgbImage Shown() const
    {
        UpdateWindow(Handle);
        return ReadBitmap(Chart().MemoryBitmap);
    }
    std::vector<HotSpot> HotSpots(int list, int type) const
    {
        std::vector<HotSpot> spots;
        HotSpot spot;
        for (int i = 0; QCgethotspotdata(Handle, list, i, &spot); ++i) {
            if (spot.type == type)
                spots.push_back(spot);
        }
        return spots;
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

    static inline ShownGraph *current = nullptr;
};

inline COLORREF ColorAt(const RgbImage &image, int x, int y)
{
    if (x < 0 || y < 0 || x >= image.Width || y >= image.Height)
        return NoColor;
    const unsigned char *pixel = &image.Pixels[size_t(y * image.Width + x) * 3];
    return Rgb(pixel[0], pixel[1], pixel[2]);
}
