// A chart as a host uses it: made, filled and told about through exported functions, in a window or without
// one.
#pragma once

#include "frame/Charts.h"
#include "platform/gdi/Pictures.h"
#include "support/ReadBitmap.h"

#include <functional>
#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

// Turns of the mouse wheel, as its message has them.
constexpr WPARAM TurnTowards = WPARAM(0xFF880000), TurnAway = 120 << 16;

inline RgbImage ReadWindow(HWND window)
{
    UpdateWindow(window);
    RECT client = {};
    GetClientRect(window, &client);
    const HBITMAP bitmap = CreateBitmap(client.right, client.bottom);
    DeviceContext *const copy = CreateMemoryContext();
    const HBITMAP before = SelectBitmap(*copy, bitmap);
    const HDC dc = GetDC(window);
    copy->BitBlt(0, 0, client.right, client.bottom, *DeviceContext::Find(dc), 0, 0);
    ReleaseDC(window, dc);
    SelectBitmap(*copy, before);
    DeleteContext(copy);
    const RgbImage image = ReadBitmap(bitmap);
    DeleteObject(bitmap);
    return image;
}

template <typename Type> class HostChart {
public:
    using Values = std::vector<std::vector<float>>;
    using Settings = std::vector<std::pair<int, int>>;

    // The chart fills the window of its host. Without a window it is as large as its last picture.
    explicit HostChart(int type, Extent size, bool inWindow)
    {
        const RECT place = {0, 0, size.Width, size.Height};
        if (inWindow) {
            const char *const className = typeid(HostChart).name(); // each type has its own procedure
            const WNDCLASSA host = {0, Procedure, className};
            RegisterClassA(&host);
            current = this;
            Parent =
                CreateWindowExA(0, className, "", WS_POPUP | WS_VISIBLE, 0, 0, size.Width, size.Height, 0, 0);
        }
        Handle = QCcreate(type, WS_VISIBLE, &place, Parent, 1);
    }
    ~HostChart()
    {
        if (FindChart(Handle))
            QCdestroy(Handle);
        current = nullptr;
        if (Parent)
            DestroyWindow(Parent);
    }
    HostChart(const HostChart &) = delete;
    HostChart &operator=(const HostChart &) = delete;

    Type &Chart() const { return static_cast<Type &>(*FindChart(Handle)); }

    // Sets the numbers of subsets and points, too.
    void SetData(const Values &values, int property = QCP_faYDATA) const
    {
        std::vector<float> cells;
        for (const std::vector<float> &subset : values)
            cells.insert(cells.end(), subset.begin(), subset.end());
        QCnset(Handle, QCP_nSUBSETS, int(values.size()));
        QCnset(Handle, QCP_nPOINTS, int(values[0].size()));
        QCvset(Handle, unsigned(property), cells.data(), int(cells.size()));
    }
    void Set(const Settings &settings) const
    {
        for (const auto &[id, value] : settings)
            QCnset(Handle, unsigned(id), value);
        QCreinitialize(Handle);
    }
    // Shows a text that points at values of the graph and may be moved.
    void AddPointer(double x, double y, const char *text) const
    {
        const unsigned pointer = 37, hotSpot = 1;
        QCvset(Handle, QCP_daGRAPHANNOTX, &x, 1);
        QCvset(Handle, QCP_daGRAPHANNOTY, &y, 1);
        QCvset(Handle, QCP_naGRAPHANNOTTYPE, &pointer, 1);
        QCvset(Handle, QCP_szaGRAPHANNOTTEXT, text, 1);
        QCvset(Handle, QCP_naGRAPHANNOTHOTSPOT, &hotSpot, 1);
        Set({{QCP_nSHOWANNOTATIONS, 1}, {QCP_nCLICKCLEARSHIT, 1}, {QCP_nGRAPHANNOTATIONHOTSPOTS, 1}});
    }
    int Get(int property) const { return QCnget(Handle, unsigned(property)); }

    // The image as a picture of this size.
    RgbImage Picture(Extent size) const
    {
        const HBITMAP bitmap = Chart().RenderToBitmap(size);
        const RgbImage image = ReadBitmap(bitmap);
        DeleteObject(bitmap);
        return image;
    }
    // The last picture as it was recorded: its texts can be found in there.
    std::string Recording() const
    {
        const HMETAFILE picture = QCgetmeta(Handle);
        std::string bits(GetMetaFileBitsEx(picture, 0, nullptr), 0);
        GetMetaFileBitsEx(picture, UINT(bits.size()), bits.data());
        return bits;
    }
    // What the window shows of the picture.
    RgbImage Shown() const
    {
        UpdateWindow(Handle);
        return ReadBitmap(Chart().MemoryBitmap);
    }
    // The same with what is drawn over it.
    RgbImage Window() const { return ReadWindow(Handle); }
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
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        if (message != WM_COMMAND || !current || window != current->Parent)
            return DefWindowProcA(window, message, wParam, lParam);
        const int code = int(wParam >> 16);
        char text[16];
        snprintf(text, sizeof text, "%X", unsigned(code));
        current->Log += (current->Log.empty() ? "" : " ") + std::string(text);
        if (current->OnNotify)
            current->OnNotify(code);
        return 0;
    }

    static inline HostChart *current = nullptr;
};

inline COLORREF ColorAt(const RgbImage &image, int x, int y)
{
    if (x < 0 || y < 0 || x >= image.Width || y >= image.Height)
        return NoColor;
    const unsigned char *pixel = &image.Pixels[size_t(y * image.Width + x) * 3];
    return Rgb(pixel[0], pixel[1], pixel[2]);
}
