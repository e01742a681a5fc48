// What stands behind a device context: something that takes drawing calls, each with the state that holds for
// it. A surface paints them, a recording keeps them, and a picture that is played gives them out again.
#pragma once

#include "platform/gdi/DeviceContext.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string_view>

class Surface;

// From logical units to pixels.
struct Mapping {
    int Mode = MM_TEXT;
    POINT WindowOrg = {}, WindowExt = {1, 1};
    POINT ViewportOrg = {}, ViewportExt = {1, 1};

    bool Scales() const
    {
        return Mode != MM_TEXT && (WindowExt.x != ViewportExt.x || WindowExt.y != ViewportExt.y);
    }
    bool IsIdentity() const
    {
        return !Scales() && WindowOrg.x == ViewportOrg.x && WindowOrg.y == ViewportOrg.y;
    }
    double ScaleX() const { return Scales() ? double(ViewportExt.x) / WindowExt.x : 1; }
    double ScaleY() const { return Scales() ? double(ViewportExt.y) / WindowExt.y : 1; }
    POINT ToPixels(POINT point) const;
    RECT ToPixels(const RECT &rect) const;
    // Valid until the next call.
    std::span<const POINT> ToPixels(std::span<const POINT> points) const;
};

// The pixels that may change: a rectangle, and in it only an ellipse when there is one.
struct ClipArea {
    RECT Bounds = {};
    std::optional<RECT> Ellipse;
};
using Clip = std::optional<ClipArea>;
Clip Intersect(const Clip &outer, const Clip &inner);
bool AreSame(const Clip &a, const Clip &b);

struct ContextState {
    DrawingState Drawing;
    Mapping Map;
    ::Clip Clip; // pixels of the output
    POINT Position = {};

    int PenWidth() const; // pixels, at least 1
};

// How many points a shape has is said in brackets.
enum class Shape : int32_t {
    Polyline,  // leaves out its last pixel
    Polygon,   //
    Rectangle, // (2) corners
    RoundRect, // (3) corners, size of the corner ellipse
    Ellipse,   // (2) corners
    Arc,       // (4) corners, ray to the start, ray to the end
    Pie,       // (4) likewise
    Pixel,     // (1) in the colour of the pen
    Fill,      // (2) corners; the brush without an outline
    Text,      // (1) reference point
};

struct DrawingCall {
    Shape What;
    std::span<const POINT> Points; // logical units
    std::string_view Text = {};
};

class DrawingTarget {
public:
    virtual ~DrawingTarget() = default;

    virtual DeviceMetrics Metrics() const = 0;
    virtual void Draw(const ContextState &state, const DrawingCall &call) = 0;

    // A recording keeps logical units as they come; mapping them is left to those who play it.
    virtual bool IsRecording() const { return false; }
    // The pixels themselves, when there are any.
    virtual Surface *Pixels() { return nullptr; }
    // Without them, a target takes bitmaps, gradients and translucent areas in ways of its own. A recording
    // leaves them out. All places are pixels.
    virtual void CopyPixels(const ContextState &, const RECT &to, Surface &source, const RECT &from) {}
    virtual void FillGradient(const ContextState &, const RECT &area, COLORREF start, COLORREF end,
                              bool vertical)
    {
    }
    virtual void FillPartly(const ContextState &, const RECT &area, COLORREF color, int cover) {} // of 255
};
