/*
 * Gathers pen, brush, font, mapping, clip and position in one state and hands it to the target
 * with each shape drawn here. Shapes go out in logical units; the mapping functions turn them into
 * pixels, first through window and viewport, then by the density. Calls that need another pen,
 * brush or operation swap it in, draw, and put the old one back. The buffers for converted points
 * are static and shared by all contexts, so a converted span has to be used up before the next
 * conversion.
 */
#include "platform/gdi/DeviceContext.h"

#include "platform/gdi/DrawingTarget.h"
#include "platform/gdi/Pictures.h"
#include "platform/gdi/Surface.h"
#include "platform/kernel/Handles.h"
#include "platform/kernel/Lasting.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>
#include <utility>

namespace {

HandleTable<DeviceContext *> &Contexts()
{
    return Lasting<HandleTable<DeviceContext *>>();
}

int Saturate(int64_t value)
{
    return int(std::clamp<int64_t>(value, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

int Map(int value, int windowOrg, int windowExt, int viewportOrg, int viewportExt)
{
    // Widened before the subtraction, so that far apart values do not overflow; only the final
    // result is cut to the range of int.
    const int64_t distance = int64_t(value) - windowOrg;
    if (windowExt == viewportExt)
        return Saturate(distance + viewportOrg);
    // To the nearest pixel; halves go up, so that neighbours stay neighbours on both sides of the origin.
    const int64_t scaled = 2 * distance * viewportExt + windowExt, divisor = 2 * int64_t(windowExt);
    // Division in C++ rounds towards zero, so one is taken off when a negative quotient has a
    // remainder. With extents 2 to 1 and origins at 0, 5 gives 12 / 4 = 3 and -5 gives -8 / 4 =
    // -2: both halves went up.
    const int64_t quotient = scaled / divisor - (scaled % divisor != 0 && (scaled < 0) != (divisor < 0));
    return Saturate(quotient + viewportOrg);
}

RECT Common(const RECT &a, const RECT &b)
{
    // Boxes that do not meet give a right below the left or a bottom above the top. For 0 to 10
    // and 20 to 30 the result runs from 20 to 10, which stands for an empty area.
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
            std::min(a.bottom, b.bottom)};
}

} // namespace

POINT Mapping::ToUnits(POINT point) const
{
    // Equal extents make Map take its short way, which only moves the point. This is how MM_TEXT
    // ignores extents that are still stored.
    const POINT window = Scales() ? WindowExt : POINT{1, 1}, viewport = Scales() ? ViewportExt : POINT{1, 1};
    return {Map(point.x, WindowOrg.x, window.x, ViewportOrg.x, viewport.x),
            Map(point.y, WindowOrg.y, window.y, ViewportOrg.y, viewport.y)};
}

POINT Mapping::ToPixels(POINT point) const
{
    const POINT units = ToUnits(point);
    return {::PixelsOf(units.x, Density), ::PixelsOf(units.y, Density)};
}

RECT Mapping::ToPixels(const RECT &rect) const
{
    // The corners are mapped one by one and not sorted, so an extent with a negative sign can
    // leave the left edge greater than the right.
    const POINT first = ToPixels(POINT{rect.left, rect.top}), last = ToPixels(POINT{rect.right, rect.bottom});
    return {first.x, first.y, last.x, last.y};
}

std::span<const POINT> Mapping::ToPixels(std::span<const POINT> points) const
{
    // Here the caller's own points come back, not a copy, so the result lives no longer than they
    // do.
    if (IsIdentity())
        return points;
    static auto &pixels = *new std::vector<POINT>; // kept, so that drawing does not allocate
    pixels.clear();
    for (const POINT &point : points)
        pixels.push_back(ToPixels(point));
    return pixels;
}

std::span<const POINT> Mapping::ToPixels(const DrawingCall &call) const
{
    const std::span<const POINT> whole = ToPixels(call.Points);
    if (call.Fractions.empty() || Density == 1)
        return whole;
    static auto &pixels = *new std::vector<POINT>;
    // Copied into a second buffer, because the whole points may belong to the caller and must not
    // change.
    pixels.assign(whole.begin(), whole.end());
    const double across = ScaleX() * Density, down = ScaleY() * Density;
    for (size_t i = 0; i < pixels.size(); ++i) {
        // The fraction is scaled but gets no origin, since the whole point already includes it. At
        // density 2 without scaling, 0.75 of a unit is 1.5 and adds one pixel. There must be a
        // fraction for each point.
        pixels[i].x += int(call.Fractions[i].X * across);
        pixels[i].y += int(call.Fractions[i].Y * down);
    }
    return pixels;
}

Clip Intersect(const Clip &outer, const Clip &inner)
{
    // No clip means no limit, so the other one holds alone; if both are missing, the result is
    // empty as well.
    if (!outer || !inner)
        return outer ? outer : inner;
    return ClipArea{Common(outer->Bounds, inner->Bounds), inner->Ellipse ? inner->Ellipse : outer->Ellipse};
}

bool AreSame(const Clip &a, const Clip &b)
{
    auto same = [](const RECT &x, const RECT &y) {
        return x.left == y.left && x.top == y.top && x.right == y.right && x.bottom == y.bottom;
    };
    if (!a || !b)
        return a.has_value() == b.has_value();
    return same(a->Bounds, b->Bounds) && a->Ellipse.has_value() == b->Ellipse.has_value() &&
           (!a->Ellipse || same(*a->Ellipse, *b->Ellipse));
}

int ContextState::PenWidth() const
{
    constexpr int widest = 10000;
    if (!Map.Scales())
        return std::clamp(Drawing.Pen.Width, 1, widest);
    // The smaller of the two scales counts, as a pen has one width for both directions. A width of
    // 3 at scales 0.5 and 2 gives 1.5, rounded to 2. The density is not included.
    const double width = Drawing.Pen.Width * std::min(std::abs(Map.ScaleX()), std::abs(Map.ScaleY()));
    return int(std::lround(std::clamp(width, 1.0, double(widest))));
}

DeviceContext::DeviceContext(std::unique_ptr<DrawingTarget> output)
    : target(std::move(output)), state(std::make_unique<ContextState>())
{
    // Targets without pixels keep the density of 1, so their units and pixels are the same.
    if (const Surface *surface = target->Pixels())
        state->Map.Density = surface->Density();
}

DeviceContext::~DeviceContext()
{
    // A context enters the table only when its handle is first asked for; without one there is
    // nothing to take out. The entry must go, as the table holds a bare pointer.
    if (handle)
        Contexts().Take(handle);
}

DeviceContext *DeviceContext::Find(HDC handle)
{
    DeviceContext **found = Contexts().Find(handle);
    return found ? *found : nullptr;
}

HDC DeviceContext::Handle() const
{
    // The handle is mutable, so a const context can still register itself; later calls return the
    // same number.
    if (!handle)
        handle = Contexts().Add(const_cast<DeviceContext *>(this));
    return handle;
}

DeviceMetrics DeviceContext::Metrics() const
{
    return target->Metrics();
}

Pen DeviceContext::SelectPen(const Pen &pen)
{
    return std::exchange(state->Drawing.Pen, pen);
}

Brush DeviceContext::SelectBrush(const Brush &brush)
{
    return std::exchange(state->Drawing.Brush, brush);
}

Font DeviceContext::SelectFont(const Font &font)
{
    return std::exchange(state->Drawing.Font, font);
}

COLORREF DeviceContext::SetTextColor(COLORREF color)
{
    return std::exchange(state->Drawing.TextColor, color);
}

COLORREF DeviceContext::SetBkColor(COLORREF color)
{
    return std::exchange(state->Drawing.BkColor, color);
}

int DeviceContext::SetBkMode(int mode)
{
    return std::exchange(state->Drawing.BkMode, mode);
}

unsigned DeviceContext::SetTextAlign(unsigned align)
{
    return std::exchange(state->Drawing.TextAlign, align);
}

int DeviceContext::SetPolyFillMode(int mode)
{
    return std::exchange(state->Drawing.PolyFillMode, mode);
}

int DeviceContext::SetROP2(int operation)
{
    return std::exchange(state->Drawing.ROP2, operation);
}

const DrawingState &DeviceContext::State() const
{
    return state->Drawing;
}

void DeviceContext::SetState(const DrawingState &drawing)
{
    // Mapping, clip and position stay as they are, so a StateGuard does not bring them back.
    state->Drawing = drawing;
}

int DeviceContext::SetMapMode(int mode)
{
    return std::exchange(state->Map.Mode, mode);
}

POINT DeviceContext::SetWindowOrg(int x, int y)
{
    return std::exchange(state->Map.WindowOrg, {x, y});
}

POINT DeviceContext::SetWindowExt(int width, int height)
{
    // A zero is refused and the current extent returned, because Map and the scales divide by the
    // window extent.
    return width == 0 || height == 0 ? state->Map.WindowExt
                                     : std::exchange(state->Map.WindowExt, {width, height});
}

POINT DeviceContext::SetViewportOrg(int x, int y)
{
    return std::exchange(state->Map.ViewportOrg, {x, y});
}

POINT DeviceContext::SetViewportExt(int width, int height)
{
    return width == 0 || height == 0 ? state->Map.ViewportExt
                                     : std::exchange(state->Map.ViewportExt, {width, height});
}

void DeviceContext::SetClipRect(const RECT &units)
{
    // Turned into pixels at once and by density alone, so origins and extents do not move the
    // clip, whether set before or after.
    state->Clip = ClipArea{state->Map.PixelsOf(units), std::nullopt};
}

void DeviceContext::SetClipEllipse(const RECT &units)
{
    const RECT pixels = state->Map.PixelsOf(units);
    // The box also serves as the bounds, so code that looks only at those still stays within the
    // ellipse's box.
    state->Clip = ClipArea{pixels, pixels};
}

void DeviceContext::RemoveClip()
{
    state->Clip.reset();
}

void DeviceContext::MoveTo(int x, int y)
{
    state->Position = {x, y};
}

void DeviceContext::LineTo(int x, int y)
{
    const POINT line[] = {state->Position, {x, y}};
    target->Draw(*state, {Shape::Polyline, line});
    // Kept in logical units and moved only after drawing. The end pixel left out here is the first
    // one of a following LineTo, so a joint is painted once.
    state->Position = line[1];
}

void DeviceContext::Polyline(std::span<const POINT> points)
{
    if (points.size() > 1)
        target->Draw(*state, {Shape::Polyline, points});
}

void DeviceContext::Strokes(std::span<const POINT> ends)
{
    if (ends.size() > 1)
        target->Draw(*state, {Shape::Strokes, ends});
}

void DeviceContext::Polygon(std::span<const POINT> points)
{
    if (points.size() > 1)
        target->Draw(*state, {Shape::Polygon, points});
}

void DeviceContext::Polyline(std::span<const RealPoint> points)
{
    DrawCurve(Shape::Polyline, points);
}

void DeviceContext::Polygon(std::span<const RealPoint> points)
{
    DrawCurve(Shape::Polygon, points);
}

void DeviceContext::DrawCurve(Shape what, std::span<const RealPoint> points)
{
    if (points.size() < 2)
        return;
    static auto &wholes = *new std::vector<POINT>; // kept, so that drawing does not allocate
    static auto &fractions = *new std::vector<Fraction>;
    // The buffers only grow, and both together. Entries of a longer curve may remain at the end,
    // which is why the call below takes just the first points.size() of each.
    if (wholes.size() < points.size()) {
        wholes.resize(points.size());
        fractions.resize(points.size());
    }
    for (size_t i = 0; i < points.size(); ++i) {
        // Whole cuts towards zero, so the fraction has the sign of the coordinate: -2.75 becomes
        // -2 and -0.75.
        const POINT whole = points[i].Whole();
        wholes[i] = whole;
        fractions[i] = {float(points[i].x - whole.x), float(points[i].y - whole.y)};
    }
    target->Draw(
        *state,
        {what, std::span(wholes).first(points.size()), {}, std::span(fractions).first(points.size())});
}

void DeviceContext::Rectangle(int left, int top, int right, int bottom)
{
    const POINT corners[] = {{left, top}, {right, bottom}};
    target->Draw(*state, {Shape::Rectangle, corners});
}

void DeviceContext::RoundRect(int left, int top, int right, int bottom, int cornerWidth, int cornerHeight)
{
    // The third entry is a size and not a place; mapped like a point it would also be moved by the
    // origins.
    const POINT corners[] = {{left, top}, {right, bottom}, {cornerWidth, cornerHeight}};
    target->Draw(*state, {Shape::RoundRect, corners});
}

void DeviceContext::Ellipse(int left, int top, int right, int bottom)
{
    const POINT corners[] = {{left, top}, {right, bottom}};
    target->Draw(*state, {Shape::Ellipse, corners});
}

void DeviceContext::Arc(const RECT &box, POINT start, POINT end)
{
    const POINT points[] = {{box.left, box.top}, {box.right, box.bottom}, start, end};
    target->Draw(*state, {Shape::Arc, points});
}

void DeviceContext::SetPixel(int x, int y, COLORREF color)
{
    // A drawing call has no field for a colour, so it travels in the pen. R2_COPYPEN keeps an
    // operation set earlier from mixing it with what is there.
    const ::Pen before = SelectPen({Pen::Solid, 1, color});
    const int operation = SetROP2(R2_COPYPEN);
    const POINT pixel[] = {{x, y}};
    target->Draw(*state, {Shape::Pixel, pixel});
    SetROP2(operation);
    SelectPen(before);
}

COLORREF DeviceContext::GetPixel(int x, int y)
{
    // White is 0xFFFFFF, so this value cannot be mistaken for a colour. It is returned for places
    // outside the surface and for targets without pixels.
    constexpr COLORREF none = 0xFFFFFFFF;
    Surface *surface = target->Pixels();
    const POINT pixel = state->Map.ToPixels(POINT{x, y});
    if (!surface || pixel.x < 0 || pixel.y < 0 || pixel.x >= surface->Width() || pixel.y >= surface->Height())
        return none;
    const uint32_t color = surface->Row(pixel.y)[pixel.x];
    return Rgb(int(color >> 16), int(color >> 8), int(color));
}

void DeviceContext::FillRect(const RECT &rect, const Brush &brush)
{
    const ::Brush before = SelectBrush(brush);
    const int operation = SetROP2(R2_COPYPEN);
    const POINT corners[] = {{rect.left, rect.top}, {rect.right, rect.bottom}};
    target->Draw(*state, {Shape::Fill, corners});
    SetROP2(operation);
    SelectBrush(before);
}

void DeviceContext::InvertRect(const RECT &rect)
{
    const ::Brush before = SelectBrush({});
    // R2_NOT inverts the pixels that are there, so the colour of the brush does not matter and a
    // second call restores them.
    const int operation = SetROP2(R2_NOT);
    const POINT corners[] = {{rect.left, rect.top}, {rect.right, rect.bottom}};
    target->Draw(*state, {Shape::Fill, corners});
    SetROP2(operation);
    SelectBrush(before);
}

void DeviceContext::TextOut(int x, int y, std::string_view text)
{
    const bool updates = state->Drawing.TextAlign & TA_UPDATECP;
    const POINT at[] = {updates ? state->Position : POINT{x, y}};
    // The reference point is already settled, so the target gets the alignment without the flag.
    // The old value is needed again below, both to restore it and to choose the direction.
    const unsigned align = SetTextAlign(state->Drawing.TextAlign & ~TA_UPDATECP);
    if (!text.empty())
        target->Draw(*state, {Shape::Text, at, text});
    SetTextAlign(align);
    if (!updates)
        return;
    // TA_CENTER is 6 and contains the bit of TA_RIGHT, 2, so both bits are compared together.
    // Centred text leaves the position alone, right-aligned text moves it back by its width.
    const double length = (align & TA_CENTER) == TA_CENTER  ? 0
                          : (align & TA_CENTER) == TA_RIGHT ? -state->Drawing.Font.TextWidth(text)
                                                            : state->Drawing.Font.TextWidth(text);
    // The escapement is in tenths of a degree. At 900 the angle is a quarter turn, so x stays and
    // y shrinks by the whole length.
    const double angle = state->Drawing.Font.Spec().Escapement * std::numbers::pi / 1800;
    state->Position.x += int(std::lround(length * std::cos(angle)));
    state->Position.y -= int(std::lround(length * std::sin(angle)));
}
