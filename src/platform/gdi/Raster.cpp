#include "platform/gdi/Raster.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr uint32_t ColorBits = 0x00FFFFFF;

uint32_t PixelOf(COLORREF color)
{
    return 0xFF000000u | uint32_t(Red(color)) << 16 | uint32_t(Green(color)) << 8 | uint32_t(Blue(color));
}

int64_t FloorDiv(int64_t value, int64_t divisor)
{
    return value / divisor - (value % divisor < 0);
}

int64_t CeilDiv(int64_t value, int64_t divisor)
{
    return -FloorDiv(-value, divisor);
}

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

// Pixels along a line: a set bit takes the pen's colour, the others are the gap.
struct DashPattern {
    uint32_t Bits;
    unsigned Length;
};
constexpr DashPattern SolidLine = {1, 1};
constexpr DashPattern DashPatterns[] = {
    SolidLine,      {0x03FFFF, 24}, // 18 on, 6 off
    {0x07, 6},                      // 3, 3
    {0x0381FF, 24},                 // 9, 6, 3, 6
    {0x1C71FF, 24},                 // 9, 3, 3, 3, 3, 3
};

const DashPattern &PatternOf(const Pen &pen)
{
    return pen.LineStyle > 0 && pen.LineStyle < int(std::size(DashPatterns)) ? DashPatterns[pen.LineStyle]
                                                                             : SolidLine;
}

// The pixels of a row whose middle lies in the ellipse. The first and last row have some, too.
RowPart EllipseRow(const RECT &box, int y)
{
    const double halfWidth = (double(box.right) - box.left) / 2,
                 halfHeight = (double(box.bottom) - box.top) / 2;
    const double middle = box.left + halfWidth;
    const double offset = (y + 0.5 - box.top - halfHeight) / halfHeight;
    const double reach = halfWidth * std::sqrt(std::max(0.0, 1 - offset * offset));
    const int left = int(std::ceil(middle - reach - 0.5));
    return {left, int(box.left + (int64_t(box.right) - left))};
}

} // namespace

POINT Near(POINT pixel)
{
    return {std::clamp(pixel.x, -FarthestPixel, FarthestPixel),
            std::clamp(pixel.y, -FarthestPixel, FarthestPixel)};
}

Raster::Raster(Surface &output, const ContextState &state)
    : surface(output), tools(state.Drawing),
      ellipse(state.Clip ? state.Clip->Ellipse : std::nullopt), bounds{0, 0, output.Width(), output.Height()}
{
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
    if (y < ellipse->top || y >= ellipse->bottom)
        return {0, 0};
    const RowPart part = EllipseRow(*ellipse, y);
    return {std::max(part.Left, bounds.left), std::min(part.Right, bounds.right)};
}

Raster::Paint Raster::BrushPaint() const
{
    Paint paint;
    paint.Ink = PixelOf(tools.Brush.Color);
    paint.Gap = PixelOf(tools.BkColor);
    paint.FillsGaps = tools.BkMode == OPAQUE;
    paint.Inverts = tools.ROP2 == R2_NOT;
    if (tools.Brush.Fill == Brush::Kind::Dots) {
        paint.Ink = PixelOf(tools.TextColor);
        paint.Pattern = DotPattern;
        paint.FillsGaps = true;
    } else if (tools.Brush.Fill == Brush::Kind::Hatch && tools.Brush.Hatch >= 0 &&
               tools.Brush.Hatch < int(std::size(HatchPatterns))) {
        paint.Pattern = HatchPatterns[tools.Brush.Hatch];
    }
    return paint;
}

void Raster::PaintRow(int y, RowPart part, const Paint &paint)
{
    if (y < bounds.top || y >= bounds.bottom)
        return;
    const RowPart clip = ClipRow(y);
    const int left = std::max(part.Left, clip.Left), right = std::min(part.Right, clip.Right);
    if (left >= right)
        return;
    uint32_t *row = surface.Row(y);
    if (paint.Inverts) {
        for (int x = left; x < right; ++x)
            row[x] ^= ColorBits;
    } else if (!paint.Pattern) {
        std::fill(row + left, row + right, paint.Ink);
    } else {
        const uint8_t pattern = paint.Pattern[y & 7];
        for (int x = left; x < right; ++x) {
            if (pattern >> (7 - (x & 7)) & 1)
                row[x] = paint.Ink;
            else if (paint.FillsGaps)
                row[x] = paint.Gap;
        }
    }
}

void Raster::SetPixel(POINT pixel)
{
    Paint paint;
    paint.Ink = PixelOf(tools.Pen.Color);
    if (pixel.x >= bounds.left && pixel.x < bounds.right)
        PaintRow(pixel.y, {pixel.x, pixel.x + 1}, paint);
}

void Raster::FillRect(const RECT &rect)
{
    if (tools.Brush.Fill == Brush::Kind::Hollow)
        return;
    const Paint paint = BrushPaint();
    for (int y = std::max(rect.top, bounds.top); y < std::min(rect.bottom, bounds.bottom); ++y)
        PaintRow(y, {rect.left, rect.right}, paint);
}

void Raster::Polyline(std::span<const POINT> points)
{
    if (tools.Pen.LineStyle == Pen::Null || bounds.left >= bounds.right || bounds.top >= bounds.bottom)
        return;
    unsigned phase = 0; // dashes go on around corners
    for (size_t i = 1; i < points.size(); ++i)
        DrawLine(Near(points[i - 1]), Near(points[i]), phase);
}

// One step per pixel of the longer direction; across it, the pixel nearest to the line. Halves are rounded
// the same way whichever end comes first, so a line drawn back covers the line drawn forth.
void Raster::DrawLine(POINT from, POINT to, unsigned &phase)
{
    const int width = std::abs(to.x - from.x), height = std::abs(to.y - from.y);
    const bool isSteep = height > width;
    const int64_t steps = isSteep ? height : width, rise = isSteep ? width : height;
    if (steps == 0)
        return;
    const DashPattern &dashes = PatternOf(tools.Pen);
    const unsigned startPhase = phase;
    phase = unsigned((phase + steps) % dashes.Length);

    // Distances from the start, in the direction of the line, that lie in the clip area.
    struct Limits {
        int64_t First, Last; // exclusive
    };
    auto limits = [](int start, int end, int low, int high) {
        return start <= end ? Limits{int64_t(low) - start, int64_t(high) - start}
                            : Limits{int64_t(start) - high + 1, int64_t(start) - low + 1};
    };
    const Limits across = limits(from.x, to.x, bounds.left, bounds.right);
    const Limits down = limits(from.y, to.y, bounds.top, bounds.bottom);
    const Limits &along = isSteep ? down : across, &aside = isSteep ? across : down;
    const bool towardsHigh = isSteep ? to.x >= from.x : to.y >= from.y;
    const int64_t bias = towardsHigh ? steps : steps - 1;
    int64_t first = std::max<int64_t>(along.First, 0), last = std::min(along.Last, steps);
    if (rise == 0) {
        if (aside.First > 0 || aside.Last <= 0)
            return;
    } else {
        first = std::max(first, CeilDiv(2 * steps * aside.First - bias, 2 * rise));
        last = std::min(last, CeilDiv(2 * steps * aside.Last - bias, 2 * rise));
    }
    if (first >= last)
        return;

    const int64_t position = 2 * rise * first + bias;
    const int side = int(position / (2 * steps));
    int64_t error = position % (2 * steps) - 2 * steps; // 0 or more: on to the next pixel aside
    const int stepX = to.x >= from.x ? 1 : -1, stepY = to.y >= from.y ? 1 : -1;
    int x = from.x + stepX * (isSteep ? side : int(first));
    int y = from.y + stepY * (isSteep ? int(first) : side);

    const uint32_t color = PixelOf(tools.Pen.Color);
    if (!ellipse && dashes.Length == 1) {
        const ptrdiff_t stride = surface.Row(1) - surface.Row(0);
        const ptrdiff_t ahead = isSteep ? stepY * stride : stepX, sideways = isSteep ? stepX : stepY * stride;
        const uint32_t kept = tools.ROP2 == R2_NOT ? 0xFFFFFFFF : 0;
        const uint32_t ink = tools.ROP2 == R2_NOT ? ColorBits : color;
        uint32_t *pixel = surface.Row(y) + x;
        for (int64_t left = last - first; left > 0; --left) {
            *pixel = (*pixel & kept) ^ ink;
            pixel += ahead;
            error += 2 * rise;
            if (error >= 0) {
                error -= 2 * steps;
                pixel += sideways;
            }
        }
        return;
    }
    const uint32_t gap = PixelOf(tools.BkColor);
    for (int64_t i = first; i < last; ++i) {
        if (dashes.Bits >> ((startPhase + uint64_t(i)) % dashes.Length) & 1)
            PutPen(x, y, color);
        else if (tools.BkMode == OPAQUE)
            PutPen(x, y, gap);
        (isSteep ? y : x) += isSteep ? stepY : stepX;
        error += 2 * rise;
        if (error >= 0) {
            error -= 2 * steps;
            (isSteep ? x : y) += isSteep ? stepX : stepY;
        }
    }
}

void Raster::PutPen(int x, int y, uint32_t color)
{
    if (ellipse) {
        const RowPart clip = ClipRow(y);
        if (x < clip.Left || x >= clip.Right)
            return;
    }
    uint32_t &pixel = surface.Row(y)[x];
    pixel = tools.ROP2 == R2_NOT ? pixel ^ ColorBits : color;
}

RowPart Raster::Figure::Row(int y) const
{
    const int64_t fromTop = int64_t(y) - Box.top, fromBottom = int64_t(Box.bottom) - 1 - y;
    if (fromTop < 0 || fromBottom < 0)
        return {0, 0};
    if (2 * std::min(fromTop, fromBottom) + 1 >= Corner.y)
        return {Box.left, Box.right};
    const RECT corner = {0, 0, Corner.x, Corner.y};
    const int inset = EllipseRow(corner, int(std::min(fromTop, fromBottom))).Left;
    return {Box.left + inset, Box.right - inset};
}

// Calls with every visible row, its pixels, and the part of them that is surrounded by the figure.
template <class Visitor> void Raster::VisitRows(const Figure &figure, Visitor visit)
{
    const int top = std::max(figure.Box.top, bounds.top), bottom = std::min(figure.Box.bottom, bounds.bottom);
    if (top >= bottom)
        return;
    RowPart above = figure.Row(top - 1), row = figure.Row(top);
    for (int y = top; y < bottom; ++y) {
        const RowPart below = figure.Row(y + 1);
        RowPart inside = {std::max({row.Left + 1, above.Left, below.Left}),
                          std::min({row.Right - 1, above.Right, below.Right})};
        if (inside.Left >= inside.Right)
            inside = {row.Right, row.Right};
        visit(y, row, inside);
        above = row;
        row = below;
    }
}

void Raster::Fill(const Figure &figure)
{
    if (tools.Brush.Fill == Brush::Kind::Hollow)
        return;
    const Paint paint = BrushPaint();
    VisitRows(figure, [&](int y, RowPart row, RowPart) { PaintRow(y, row, paint); });
}

void Raster::FillInside(const Figure &figure)
{
    if (tools.Brush.Fill == Brush::Kind::Hollow)
        return;
    const Paint paint = BrushPaint();
    VisitRows(figure, [&](int y, RowPart, RowPart inside) { PaintRow(y, inside, paint); });
}

void Raster::Outline(const Figure &figure, const Sector *sector)
{
    Paint paint;
    paint.Ink = PixelOf(tools.Pen.Color);
    paint.Inverts = tools.ROP2 == R2_NOT;
    if (!sector) {
        VisitRows(figure, [&](int y, RowPart row, RowPart inside) {
            PaintRow(y, {row.Left, inside.Left}, paint);
            PaintRow(y, {inside.Right, row.Right}, paint);
        });
        return;
    }
    // Left of the first ray and not left of the second one; a sector of more than half a turn is what remains
    // of the opposite one.
    auto turn = [](POINT a, POINT b) { return int64_t(a.x) * b.y - int64_t(a.y) * b.x; };
    auto isLeftOf = [&](POINT ray, POINT point) {
        const int64_t side = turn(ray, point);
        return side > 0 || (side == 0 && int64_t(ray.x) * point.x + int64_t(ray.y) * point.y > 0);
    };
    const int64_t angle = turn(sector->Start, sector->End);
    const bool isWide = angle < 0 || (angle == 0 && int64_t(sector->Start.x) * sector->End.x +
                                                            int64_t(sector->Start.y) * sector->End.y >
                                                        0);
    auto contains = [&](POINT point) {
        const bool started = isLeftOf(sector->Start, point), ended = isLeftOf(sector->End, point);
        return isWide ? started || !ended : started && !ended;
    };
    VisitRows(figure, [&](int y, RowPart row, RowPart inside) {
        for (int x = row.Left; x < row.Right; x = x + 1 == inside.Left ? inside.Right : x + 1) {
            const POINT fromMiddle = {2 * x + 1 - figure.Box.left - figure.Box.right,
                                      figure.Box.top + figure.Box.bottom - 2 * y - 1};
            if (contains(fromMiddle))
                PaintRow(y, {x, x + 1}, paint);
        }
    });
}
