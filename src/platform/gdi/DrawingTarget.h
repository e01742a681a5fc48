// What stands behind a device context: something that takes drawing calls, each with the state that holds for
// it. A surface paints them, a recording keeps them, and a picture that is played gives them out again.
#pragma once

#include "platform/gdi/DeviceContext.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>

class Surface;
struct DrawingCall;

// A unit of an output is one pixel, and more on a dense screen. An edge has the same place for the areas on
// both of its sides: they share no pixel and leave none between them.
inline int PixelsOf(int units, double density)
{
    return density == 1 ? units : int(std::floor(std::clamp(units * density, -1e9, 1e9) + 0.5));
}

// From logical units to units of the output, and to its pixels.
struct Mapping {
    int Mode = MM_TEXT;
    POINT WindowOrg = {}, WindowExt = {1, 1};
    POINT ViewportOrg = {}, ViewportExt = {1, 1};
    double Density = 1; // pixels per unit. Units are whole, so that the layout is the same on every screen

    bool Scales() const
    {
        return Mode != MM_TEXT && (WindowExt.x != ViewportExt.x || WindowExt.y != ViewportExt.y);
    }
    bool IsIdentity() const
    {
        return !Scales() && WindowOrg.x == ViewportOrg.x && WindowOrg.y == ViewportOrg.y && Density == 1;
    }
    double ScaleX() const { return Scales() ? double(ViewportExt.x) / WindowExt.x : 1; } // to units
    double ScaleY() const { return Scales() ? double(ViewportExt.y) / WindowExt.y : 1; }
    POINT ToUnits(POINT point) const;
    RECT PixelsOf(const RECT &units) const
    {
        return {::PixelsOf(units.left, Density), ::PixelsOf(units.top, Density),
                ::PixelsOf(units.right, Density), ::PixelsOf(units.bottom, Density)};
    }
    POINT ToPixels(POINT point) const;
    RECT ToPixels(const RECT &rect) const;
    // Valid until the next call.
    std::span<const POINT> ToPixels(std::span<const POINT> points) const;
    std::span<const POINT> ToPixels(const DrawingCall &call) const;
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

    int PenWidth() const; // units of the output, at least 1
};

// How many points a shape has is said in brackets.
enum class Shape : int32_t {
    Polyline,  // leaves out its last pixel
    Strokes,   // lines from the first point to the second, from the third to the fourth...
    Polygon,   //
    Rectangle, // (2) corners
    RoundRect, // (3) corners, size of the corner ellipse
    Ellipse,   // (2) corners
    Arc,       // (4) corners, ray to the start, ray to the end
    Pixel,     // (1) in the colour of the pen
    Fill,      // (2) corners; the brush without an outline
    Text,      // (1) reference point
};

// Parts of a logical unit.
struct Fraction {
    float X, Y;
};

struct DrawingCall {
    Shape What;
    std::span<const POINT> Points; // logical units
    std::string_view Text = {};
    std::span<const Fraction> Fractions = {}; // how far the points of a curve lie beyond their whole units
};

class DrawingTarget {
public:
    virtual ~DrawingTarget() = default;

    virtual DeviceMetrics Metrics() const = 0;
    virtual bool IsReady() const { return true; } // a printer is, when a page has begun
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
