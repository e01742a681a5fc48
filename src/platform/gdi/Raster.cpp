/*
 * Paints rectangles, letters and copied pixel blocks straight into the 32-bit pixels of a surface.
 * The constructor turns the drawing state into pen sizes in pixels and a clip area that never
 * exceeds the surface; each drawing method then cuts its rows to that area and its columns to what
 * ClipRow allows. Brush and pen are first boiled down to a Paint, which PaintRect applies either
 * column by column or row by row. An elliptic clip is worked out anew for each row, with the same
 * EllipseRow that is open to callers elsewhere.
 */
#include "platform/gdi/Raster.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

namespace {

// Bit 7 is the leftmost pixel.
constexpr uint8_t HatchPatterns[][8] = {
    {0x00, 0x00, 0x00, 0xFF, 0x00, 0x00, 0x00, 0x00}, // horizontal
    {0x10, 0x10, 0x10, 0x10, 0x10, 0x10, 0x10, 0x10}, // vertical
    {0x80, 0x40, 0x20, 0x10, 0x08, 0x04, 0x02, 0x01}, // falling
    {0x01, 0x02, 0x04, 0x08, 0x10, 0x20, 0x40, 0x80}, // rising
    {0x10, 0x10, 0x10, 0xFF, 0x10, 0x10, 0x10, 0x10}, // cross
    {0x81, 0x42, 0x24, 0x18, 0x18, 0x24, 0x42, 0x81}, // both diagonals
};
constexpr uint8_t DotPattern[8] = {0x00, 0x00, 0x00, 0x18, 0x18, 0x00, 0x00, 0x00};

// A colour times a part of 255, each of its bytes rounded.
uint32_t Part(uint32_t color, uint32_t part)
{
    // Handles two bytes at once, each with 16 bits of room: 255 * 255 plus both corrections is
    // 65407, so nothing spills over. The sum divides by 255 with rounding: 200 * 128 = 25600, plus
    // 100 and 128 gives 25828, and shifted by 8 that is 100.
    const auto of = [part](uint32_t bytes) {
        const uint32_t product = bytes * part;
        return (product + (product >> 8 & 0xFF00FF) + 0x800080) >> 8 & 0xFF00FF;
    };
    return of(color & 0xFF00FF) | of(color >> 8 & 0xFF00FF) << 8;
}

// A colour that covers a pixel in part.
void Blend(uint32_t &pixel, uint32_t color, uint32_t cover)
{
    // The cover must lie within 0 to 255. The two parts then add up to at most 255 in each byte,
    // so a plain sum cannot carry into the next one.
    constexpr uint32_t whole = 255;
    if (cover == whole)
        pixel = color;
    else if (cover > 0)
        pixel = Part(color, cover) + Part(pixel, whole - cover);
}

// How far into its box a row of an ellipse begins.
int64_t EllipseInset(int64_t width, int64_t height, int64_t row)
{
    // A pixel belongs to the ellipse when its centre does, hence the halves. In a 4 x 4 box row 0
    // has offset -0.75 and reach 1.32, so the inset is ceil(0.18) = 1; row 1 reaches 1.94 and has
    // inset 0. The max keeps the root real for rows outside the box.
    const double halfWidth = double(width) / 2, halfHeight = double(height) / 2;
    const double offset = (double(row) + 0.5 - halfHeight) / halfHeight;
    const double reach = halfWidth * std::sqrt(std::max(0.0, 1 - offset * offset));
    return int64_t(std::ceil(halfWidth - reach - 0.5));
}

// Point symbols are small ellipses, drawn by the thousand: their insets are kept.
constexpr int SmallSide = 24;
using SmallInsets = std::array<uint8_t, (SmallSide + 1) * (SmallSide + 1) * SmallSide>;

constexpr size_t SmallIndex(int64_t width, int64_t height, int64_t row)
{
    // Sides run from 0 to 24 and rows from 0 to 23: width 4, height 4, row 1 is entry (4 * 25 + 4)
    // * 24 + 1 = 2497.
    return size_t((width * (SmallSide + 1) + height) * SmallSide + row);
}

SmallInsets MeasureSmallEllipses()
{
    SmallInsets insets = {};
    for (int width = 1; width <= SmallSide; ++width) {
        for (int height = 1; height <= SmallSide; ++height) {
            for (int row = 0; row < height; ++row)
                insets[SmallIndex(width, height, row)] = uint8_t(EllipseInset(width, height, row));
        }
    }
    return insets;
}

} // namespace

RowPart EllipseRow(const RECT &box, int y)
{
    static const SmallInsets smallInsets = MeasureSmallEllipses();
    const int64_t width = int64_t(box.right) - box.left, height = int64_t(box.bottom) - box.top,
                  row = int64_t(y) - box.top;
    // The row test also rules out heights of 0 or less and keeps the index within the table.
    const bool isSmall = width > 0 && width <= SmallSide && height <= SmallSide && row >= 0 && row < height;
    const int64_t inset =
        isSmall ? smallInsets[SmallIndex(width, height, row)] : EllipseInset(width, height, row);
    // The inset counts from both sides, and the right end is exclusive: a box from 10 to 14 with
    // inset 1 gives 11 to 13.
    return {int(box.left + inset), int(box.right - inset)};
}

// The pen sizes are computed from the member density, so the class has to declare it ahead of
// them.
Raster::Raster(Surface &output, const ContextState &state, int width)
    : surface(output), tools(state.Drawing), density(state.Map.Density), thinLine(PixelsOf(1, density)),
      penWidth(PixelsOf(width, density)), penBefore(PixelsOf(width / 2, density)),
      ellipse(state.Clip ? state.Clip->Ellipse : std::nullopt), bounds{0, 0, output.Width(), output.Height()}
{
    // A clip that misses the surface leaves bounds with left past right or top past bottom; the
    // painting loops then find nothing to do.
    if (state.Clip) {
        const RECT &clip = state.Clip->Bounds;
        bounds = {std::max(clip.left, 0), std::max(clip.top, 0), std::min(clip.right, bounds.right),
                  std::min(clip.bottom, bounds.bottom)};
    }
}

RowPart Raster::ClipRow(int y) const
{
    if (!ellipse)
        return {bounds.left, bounds.right};
    // EllipseRow alone would not do for these rows: with an odd width, such as 5, it still returns
    // the one pixel in the middle.
    if (y < ellipse->top || y >= ellipse->bottom)
        return {0, 0};
    const RowPart part = EllipseRow(*ellipse, y);
    // Left may end up beyond Right, which callers must take as an empty row.
    return {std::max(part.Left, bounds.left), std::min(part.Right, bounds.right)};
}

Raster::Paint Raster::BrushPaint() const
{
    Paint paint;
    paint.Ink = PixelOf(tools.Brush.Color);
    paint.Gap = PixelOf(tools.BkColor);
    paint.FillsGaps = tools.BkMode == OPAQUE;
    paint.Inverts = tools.ROP2 == R2_NOT;
    // Dots take the text colour instead of the brush colour. A hatch number outside the table sets
    // no pattern and so paints like a solid brush. Hollow is not looked at here; callers have to
    // sort it out first.
    if (tools.Brush.Fill == Brush::Kind::Dots) {
        paint.Ink = PixelOf(tools.TextColor);
        paint.Pattern = DotPattern;
    } else if (tools.Brush.Fill == Brush::Kind::Hatch && tools.Brush.Hatch >= 0 &&
               tools.Brush.Hatch < int(std::size(HatchPatterns))) {
        paint.Pattern = HatchPatterns[tools.Brush.Hatch];
    }
    return paint;
}

Raster::Paint Raster::PenPaint() const
{
    Paint paint;
    paint.Ink = PixelOf(tools.Pen.Color);
    paint.Inverts = tools.ROP2 == R2_NOT;
    return paint;
}

void Raster::PaintSpecialRow(int y, RowPart part, const Paint &paint)
{
    // Cuts the row sideways only: y must already lie within bounds.
    const RowPart clip = ClipRow(y);
    const int left = std::max(part.Left, clip.Left), right = std::min(part.Right, clip.Right);
    uint32_t *row = surface.Row(y);
    // Inverting goes before any pattern. Doing it twice brings the old pixels back.
    if (paint.Inverts) {
        for (int x = left; x < right; ++x)
            row[x] ^= ColorBits;
    } else if (!paint.Pattern) {
        for (int x = left; x < right; ++x)
            row[x] = paint.Ink;
    } else {
        // Patterns are anchored to the surface and not to the shape, so neighbouring shapes join
        // without a seam. At x = 10 the place is 2, which is bit 5.
        const uint8_t pattern = paint.Pattern[y & 7];
        if (density == 1)
            PaintPattern(row, {left, right}, paint, [=](int x) { return pattern >> (7 - (x & 7)) & 1; });
        else
            PaintPattern(row, {left, right}, paint, [=, this](int x) { return HatchesAt(x, y); });
    }
}

template <class HasInk>
void Raster::PaintPattern(uint32_t *row, RowPart part, const Paint &paint, HasInk hasInk)
{
    // Without FillsGaps the pixels between the lines keep what was there.
    for (int x = part.Left; x < part.Right; ++x) {
        if (hasInk(x))
            row[x] = paint.Ink;
        else if (paint.FillsGaps)
            row[x] = paint.Gap;
    }
}

// The patterns with lines as wide as thin ones.
bool Raster::HatchesAt(int x, int y) const
{
    const int period = PixelsOf(8, density), first = PixelsOf(3, density);
    // One added period is enough for places down to -period: with period 16, place -3 becomes 13.
    // Below that the remainder would be negative and count as on the line.
    const auto isWithin = [period](int place, int width) { return (place + period) % period < width; };
    const auto isOnLine = [&](int place) { return isWithin(place, thinLine); };
    if (tools.Brush.Fill == Brush::Kind::Dots)
        return isWithin(x - first, 2 * thinLine) && isWithin(y - first, 2 * thinLine);
    switch (tools.Brush.Hatch) {
    case Brush::Horizontal:
        return isOnLine(y - first);
    case Brush::Vertical:
        return isOnLine(x - first);
    case Brush::ForwardDiagonal:
        // Each number is reduced first, so that the difference stays above -period as isWithin
        // needs.
        return isOnLine(x % period - y % period);
    case Brush::BackwardDiagonal:
        // With period 16 and lines of 2, the sums x + y of 14 and 15 are on the line, so it ends
        // in the last column of row 0.
        return isOnLine(x + y + thinLine);
    case Brush::Cross:
        return isOnLine(y - first) || isOnLine(x - first);
    default:
        return isOnLine(x % period - y % period) || isOnLine(x + y + thinLine);
    }
}

void Raster::PaintRect(const RECT &rect, const Paint &paint)
{
    const int top = std::max(rect.top, bounds.top), bottom = std::min(rect.bottom, bounds.bottom);
    constexpr int narrow = 3;
    // Walking down a column works only if each row gets the same columns and a single ink, so an
    // elliptic clip or a pattern goes row by row below.
    if (rect.right - rect.left <= narrow && top < bottom && !ellipse && !paint.Pattern) {
        // Bar charts draw thousands of such columns.
        const ptrdiff_t stride = surface.Stride();
        // The stride counts pixels, as it moves a pixel pointer. Passing the operation in keeps
        // the choice between ink and inverting out of the loops.
        const auto paintColumns = [&](auto paintPixel) {
            for (int x = std::max(rect.left, bounds.left); x < std::min(rect.right, bounds.right); ++x) {
                uint32_t *pixel = surface.Row(top) + x;
                for (int y = top; y < bottom; ++y, pixel += stride)
                    paintPixel(*pixel);
            }
        };
        if (paint.Inverts)
            paintColumns([](uint32_t &pixel) { pixel ^= ColorBits; });
        else
            paintColumns([ink = paint.Ink](uint32_t &pixel) { pixel = ink; });
        return;
    }
    for (int y = top; y < bottom; ++y)
        PaintRow(y, {rect.left, rect.right}, paint);
}

void Raster::SetPixels(const RECT &rect)
{
    PaintRect(rect, PenPaint());
}

void Raster::FillRect(const RECT &rect)
{
    if (tools.Brush.Fill != Brush::Kind::Hollow)
        PaintRect(rect, BrushPaint());
}

void Raster::DrawRectangle(const RECT &rect)
{
    // A wide pen straddles the edge pixels. With penWidth 3, penBefore 1 and thinLine 1, both
    // sides grow by 1: 10 to 20 becomes 9 to 21, and the inner part is 12 to 18.
    const int before = penWidth > 1 ? penBefore : 0,
              after = penWidth > 1 ? penWidth - thinLine - penBefore : 0;
    const RECT outer = {rect.left - before, rect.top - before, rect.right + after, rect.bottom + after};
    RECT inner = {outer.left + penWidth, outer.top + penWidth, outer.right - penWidth,
                  outer.bottom - penWidth};
    // Moving the inner part to the lower right corner makes the top strip cover everything and
    // leaves the other strips empty.
    if (inner.left >= inner.right || inner.top >= inner.bottom) // all outline
        inner = {outer.right, outer.bottom, outer.right, outer.bottom};
    const Paint outline = PenPaint(), body = BrushPaint();
    if (tools.Brush.Fill == Brush::Kind::Solid && !outline.Inverts && !ellipse) {
        // Bar charts draw thousands of these: every row is visited once.
        const int left = std::max(outer.left, bounds.left), right = std::min(outer.right, bounds.right);
        // std::clamp needs its limits in order, even when the clip leaves right before left.
        const int bodyLeft = std::clamp(inner.left, left, std::max(left, right));
        const int bodyRight = std::clamp(inner.right, bodyLeft, std::max(bodyLeft, right));
        const int first = std::max(outer.top, bounds.top), last = std::min(outer.bottom, bounds.bottom);
        for (int y = first; y < last; ++y) {
            uint32_t *const row = surface.Row(y);
            if (y < inner.top || y >= inner.bottom) {
                FillPixels(row + left, right - left, outline.Ink);
                continue;
            }
            FillPixels(row + left, bodyLeft - left, outline.Ink);
            FillPixels(row + bodyLeft, bodyRight - bodyLeft, body.Ink);
            FillPixels(row + bodyRight, right - bodyRight, outline.Ink);
        }
        return;
    }
    // The body and the four strips do not overlap, so inverting touches no pixel twice. FillRect
    // leaves out a hollow body.
    FillRect(inner);
    PaintRect({outer.left, outer.top, outer.right, inner.top}, outline);
    PaintRect({outer.left, inner.top, inner.left, inner.bottom}, outline);
    PaintRect({inner.right, inner.top, outer.right, inner.bottom}, outline);
    PaintRect({outer.left, inner.bottom, outer.right, outer.bottom}, outline);
}

void Raster::FillPartly(const RECT &rect, COLORREF color, int cover)
{
    // Mixes the plain colour in; neither the brush nor the inverting mode has a say here.
    const uint32_t ink = PixelOf(color);
    for (int y = std::max(rect.top, bounds.top); y < std::min(rect.bottom, bounds.bottom); ++y) {
        const RowPart clip = ClipRow(y);
        uint32_t *const row = surface.Row(y);
        for (int x = std::max(rect.left, clip.Left); x < std::min(rect.right, clip.Right); ++x)
            Blend(row[x], ink, uint32_t(cover));
    }
}

void Raster::PaintLetter(const LetterShape &shape, POINT place, COLORREF color)
{
    const uint32_t ink = PixelOf(color);
    const RECT box = {place.x + shape.Box.left, place.y + shape.Box.top, place.x + shape.Box.right,
                      place.y + shape.Box.bottom};
    for (int y = std::max(box.top, bounds.top); y < std::min(box.bottom, bounds.bottom); ++y) {
        const RowPart clip = ClipRow(y);
        const int left = std::max(box.left, clip.Left), right = std::min(box.right, clip.Right);
        // Skips the covers that were cut off above and to the left: in a box 5 wide, two rows down
        // and one column in, reading starts at 2 * 5 + 1 = 11.
        const size_t first = size_t(y - box.top) * size_t(box.right - box.left) + size_t(left - box.left);
        uint32_t *const row = surface.Row(y);
        for (int x = left; x < right; ++x)
            Blend(row[x], ink, shape.Cover[first + size_t(x - left)]);
    }
}

void Raster::Copy(const RECT &to, Surface &source, POINT from)
{
    // Adding the shift leads from a target pixel to its source. With to.top 10 and from.y 4 it is
    // -6, so target rows above 6 would read before the source's first row; the limits below
    // exclude them.
    const POINT shift = {from.x - to.left, from.y - to.top};
    const int top = std::max({to.top, bounds.top, -shift.y});
    const int bottom = std::min({to.bottom, bounds.bottom, source.Height() - shift.y});
    // Moving rows 0 to 9 down by 3 within one surface starts with row 12, which reads row 9. From
    // the top, row 3 would be overwritten before row 6 reads it.
    const bool isUpwards = &source == &surface && shift.y < 0; // rows that are still to be read come last
    for (int i = 0; i < bottom - top; ++i) {
        const int y = isUpwards ? bottom - 1 - i : top + i;
        const RowPart clip = ClipRow(y);
        const int left = std::max({to.left, clip.Left, -shift.x});
        const int right = std::min({to.right, clip.Right, source.Width() - shift.x});
        // A negative width would turn into a huge size. Within one row the two ranges may overlap,
        // which memmove allows.
        if (left < right)
            std::memmove(surface.Row(y) + left, source.Row(y + shift.y) + left + shift.x,
                         size_t(right - left) * sizeof(uint32_t));
    }
}
