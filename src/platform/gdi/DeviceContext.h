// A device context: a drawing state in front of a surface, a window, a printer page or a picture that is
// being recorded. Coordinates are logical units; shapes follow the pixel rules of the platform: a line
// leaves out its last pixel, rectangles and ellipses their right and bottom edge. Where this speaks of the
// pixels of an output, a dense screen has several for each.
#pragma once

#include "platform/gdi/Objects.h"

#include <memory>
#include <span>
#include <string_view>

enum TextAlign : unsigned {
    TA_LEFT = 0,
    TA_TOP = 0,
    TA_UPDATECP = 1,
    TA_RIGHT = 2,
    TA_CENTER = 6,
    TA_BOTTOM = 8,
};
enum BackgroundMode { TRANSPARENT = 1, OPAQUE = 2 };
enum PolyFillMode { ALTERNATE = 1, WINDING = 2 };
enum RasterOperation { R2_NOT = 6, R2_COPYPEN = 13 };
enum MappingMode { MM_TEXT = 1, MM_ANISOTROPIC = 8 };
enum StretchMode { BLACKONWHITE = 1, COLORONCOLOR = 3, HALFTONE = 4 };

// A place between whole units.
struct RealPoint {
    double x, y;

    POINT Whole() const { return {int(x), int(y)}; }
};

// What a context carries from one drawing call to the next.
struct DrawingState {
    ::Pen Pen;
    ::Brush Brush;
    ::Font Font;
    COLORREF TextColor = 0;
    COLORREF BkColor = 0xFFFFFF;
    int BkMode = OPAQUE;
    unsigned TextAlign = TA_LEFT | TA_TOP;
    int PolyFillMode = ALTERNATE;
    int ROP2 = R2_COPYPEN;

    bool operator==(const DrawingState &) const = default;
};

// The output behind a context.
struct DeviceMetrics {
    int Width = 0; // pixels
    int Height = 0;
    int PixelsPerInchX = 0;
    int PixelsPerInchY = 0;
};

class DrawingTarget;
struct ContextState;
enum class Shape : int32_t;

class DeviceContext {
public:
    explicit DeviceContext(std::unique_ptr<DrawingTarget> target);
    ~DeviceContext();
    DeviceContext(const DeviceContext &) = delete;
    DeviceContext &operator=(const DeviceContext &) = delete;

    // The context behind a handle; null for a number that is none.
    static DeviceContext *Find(HDC handle);
    HDC Handle() const;            // given out when it is first asked for
    DeviceMetrics Metrics() const; // all 0 while a picture is recorded

    // Each returns what was selected or set before.
    Pen SelectPen(const Pen &pen);
    Brush SelectBrush(const Brush &brush);
    Font SelectFont(const Font &font);
    COLORREF SetTextColor(COLORREF color);
    COLORREF SetBkColor(COLORREF color);
    int SetBkMode(int mode);
    unsigned SetTextAlign(unsigned align);
    int SetPolyFillMode(int mode);
    int SetROP2(int operation);
    const DrawingState &State() const;
    void SetState(const DrawingState &state);

    // Mapping of logical units to pixels. In MM_TEXT extents have no effect, origins do.
    int SetMapMode(int mode);
    POINT SetWindowOrg(int x, int y);
    POINT SetWindowExt(int width, int height);
    POINT SetViewportOrg(int x, int y);
    POINT SetViewportExt(int width, int height);

    // Clip areas are given in units of the output, right and bottom exclusive, and replace each other. Those
    // of a recording are pixels of the picture: they are scaled and moved with it when it is played, so they
    // hold no page offset.
    void SetClipRect(const RECT &units);
    void SetClipEllipse(const RECT &units);
    void RemoveClip();

    void MoveTo(int x, int y);
    void LineTo(int x, int y);
    void Polyline(std::span<const POINT> points);
    void Strokes(std::span<const POINT> ends); // a line for every two points
    void Polygon(std::span<const POINT> points);
    // Curves are as fine as the pixels of a dense screen or a page. Elsewhere they end in whole units.
    void Polyline(std::span<const RealPoint> points);
    void Polygon(std::span<const RealPoint> points);
    void Rectangle(int left, int top, int right, int bottom);
    void Rectangle(const RECT &rect) { Rectangle(rect.left, rect.top, rect.right, rect.bottom); }
    void RoundRect(int left, int top, int right, int bottom, int cornerWidth, int cornerHeight);
    void Ellipse(int left, int top, int right, int bottom);
    // Counter-clockwise from the ray through the start point to the ray through the end point.
    void Arc(const RECT &box, POINT start, POINT end);
    void SetPixel(int x, int y, COLORREF color);
    COLORREF GetPixel(int x, int y);
    void FillRect(const RECT &rect, const Brush &brush);
    void InvertRect(const RECT &rect);
    // One run of text at the reference point that the alignment names; rotated fonts turn about it.
    void TextOut(int x, int y, std::string_view text);

    // Pictures and copies; sizes in logical units.
    bool PlayMetaFile(HMETAFILE picture);
    void BitBlt(int x, int y, int width, int height, DeviceContext &source, int sourceX, int sourceY);
    void StretchBlt(int x, int y, int width, int height, DeviceContext &source, int sourceX, int sourceY,
                    int sourceWidth, int sourceHeight, int stretchMode = COLORONCOLOR);
    void DrawBitmap(HBITMAP bitmap, const RECT &target); // smoothly scaled to the rectangle
    void GradientFill(const RECT &rect, COLORREF start, COLORREF end, bool vertical);
    void AlphaFill(const RECT &rect, COLORREF color, int alpha); // alpha 0-255

    // For the layer itself: the output and everything that holds for the next call.
    DrawingTarget &Target() { return *target; }
    ContextState &FullState() { return *state; }

private:
    void DrawCurve(Shape what, std::span<const RealPoint> points);

    mutable HDC handle = 0;
    std::unique_ptr<DrawingTarget> target;
    std::unique_ptr<ContextState> state;
};

// Restores pen, brush, font, colours and modes at the end of a scope, so that no drawing step leaves its
// state to the next.
class StateGuard {
public:
    explicit StateGuard(DeviceContext &dc) : dc(dc), saved(dc.State()) {}
    ~StateGuard() { dc.SetState(saved); }
    StateGuard(const StateGuard &) = delete;
    StateGuard &operator=(const StateGuard &) = delete;

private:
    DeviceContext &dc;
    DrawingState saved;
};
