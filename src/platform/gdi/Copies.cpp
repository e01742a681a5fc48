// What only pixels can take: copies, bitmaps, gradients and translucent areas. A recording leaves them out.
#include "platform/gdi/DrawingTarget.h"
#include "platform/gdi/Pictures.h"
#include "platform/gdi/Raster.h"
#include "platform/gdi/Stretching.h"
#include "platform/gdi/Surface.h"

#include <cmath>
#include <utility>

namespace {

// Negative widths or heights come out as plain rectangles, so they do not mirror a picture.
RECT Ordered(const RECT &rect)
{
    const auto [left, right] = std::minmax(rect.left, rect.right);
    const auto [top, bottom] = std::minmax(rect.top, rect.bottom);
    return {left, top, right, bottom};
}

bool HasPixels(const RECT &rect)
{
    return rect.left < rect.right && rect.top < rect.bottom;
}

// Without an overlap the result has its edges crossed, so callers test it with HasPixels before
// use.
RECT Common(const RECT &a, const RECT &b)
{
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
            std::min(a.bottom, b.bottom)};
}

// The colour in the middle of a pixel on the way from one colour to another.
COLORREF Between(COLORREF start, COLORREF end, int pixel, int length)
{
    constexpr int steps = 1023;
    // Takes the middle of the pixel, so neither end colour is met exactly on short ways. From 0 to
    // 255 over 2 pixels, the first has step 256 and the value 64, the second step 767 and the
    // value 191.
    const int step = int(std::lround((pixel + 0.5) / length * steps));
    const auto mix = [step](int a, int b) {
        const int change = int(std::lround((b - a) * 65536.0 / steps));
        // Sums in 16 fractional bits; the added half rounds to the nearest value.
        return ((a << 16) + step * change + (1 << 15)) >> 16;
    };
    return Rgb(mix(Red(start), Red(end)), mix(Green(start), Green(end)), mix(Blue(start), Blue(end)));
}

// The state is taken by value, so the raster operation and brushes set here do not reach the
// context.
void FillGradient(Surface &surface, ContextState state, const RECT &area, COLORREF start, COLORREF end,
                  bool vertical)
{
    const RECT visible = Common(area, {0, 0, surface.Width(), surface.Height()});
    if (!HasPixels(visible))
        return;
    state.Drawing.ROP2 = R2_COPYPEN;
    Raster raster(surface, state, 1);
    if (vertical) {
        for (int y = visible.top; y < visible.bottom; ++y) {
            // The colour depends on the distance from the whole area's top, not the visible one's:
            // an area that starts at -10 has the colour of its pixel 10 in row 0, so clipping does
            // not shift the gradient.
            state.Drawing.Brush = Brush::Solid(Between(start, end, y - area.top, area.bottom - area.top));
            raster.FillRect({visible.left, y, visible.right, y + 1});
        }
        return;
    }
    // Across, all rows are alike: the colours are computed once, for one row, which is then copied
    // down.
    Surface row(visible.right - visible.left, 1);
    for (int x = 0; x < row.Width(); ++x)
        row.Row(0)[x] = PixelOf(Between(start, end, visible.left + x - area.left, area.right - area.left));
    for (int y = visible.top; y < visible.bottom; ++y)
        raster.Copy({visible.left, y, visible.right, y + 1}, row, {0, 0});
}

} // namespace

void DeviceContext::BitBlt(int x, int y, int width, int height, DeviceContext &source, int sourceX,
                           int sourceY)
{
    StretchBlt(x, y, width, height, source, sourceX, sourceY, width, height);
}

// Both rectangles are turned into pixels by the map of their own context. A target without pixels
// gets the request as it is; otherwise equal sizes are copied directly, and only different ones go
// through a stretched surface in between.
void DeviceContext::StretchBlt(int x, int y, int width, int height, DeviceContext &source, int sourceX,
                               int sourceY, int sourceWidth, int sourceHeight, int stretchMode)
{
    Surface *pixels = source.Target().Pixels();
    const RECT to = Ordered(state->Map.ToPixels(RECT{x, y, x + width, y + height}));
    const RECT from = Ordered(
        source.state->Map.ToPixels(RECT{sourceX, sourceY, sourceX + sourceWidth, sourceY + sourceHeight}));
    if (!pixels || pixels->IsEmpty() || !HasPixels(to) || !HasPixels(from))
        return;
    Surface *own = target->Pixels();
    if (!own) {
        target->CopyPixels(*state, to, *pixels, from);
        return;
    }
    const POINT size = {to.right - to.left, to.bottom - to.top};
    const RECT visible = Common(to, {0, 0, own->Width(), own->Height()});
    if (!HasPixels(visible))
        return;
    Raster raster(*own, *state, 1);
    // Compared in pixels, not units: equal units can still differ in size when the two maps do.
    if (size.x == from.right - from.left && size.y == from.bottom - from.top) {
        raster.Copy(to, *pixels, {from.left, from.top});
        return;
    }
    // The visible part, counted from the target's corner, so that only pixels that show are
    // computed. A target from -20 to 80 of which 0 to 80 is visible wants 20 to 100.
    const RECT wanted = {visible.left - to.left, visible.top - to.top, visible.right - to.left,
                         visible.bottom - to.top};
    // Different densities are smoothed whatever mode was asked for.
    const bool isSmooth = stretchMode == HALFTONE || own->Density() != pixels->Density();
    Surface stretched = Stretched(*pixels, from, size, wanted, isSmooth);
    // The stretched surface begins with the wanted part, hence the origin of 0, 0.
    raster.Copy(visible, stretched, {0, 0});
}

void DeviceContext::GradientFill(const RECT &rect, COLORREF start, COLORREF end, bool vertical)
{
    const RECT area = Ordered(state->Map.ToPixels(rect));
    if (!HasPixels(area))
        return;
    if (Surface *own = target->Pixels())
        FillGradient(*own, *state, area, start, end, vertical);
    else
        target->FillGradient(*state, area, start, end, vertical);
}

void DeviceContext::AlphaFill(const RECT &rect, COLORREF color, int alpha)
{
    const RECT area = Ordered(state->Map.ToPixels(rect));
    // Values beyond the range count as its nearest end, so 300 acts as 255 on either kind of
    // target.
    alpha = std::clamp(alpha, 0, 255);
    if (Surface *own = target->Pixels())
        Raster(*own, *state, 1).FillPartly(area, color, alpha);
    else
        target->FillPartly(*state, area, color, alpha);
}
