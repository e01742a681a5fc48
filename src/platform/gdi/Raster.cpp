#include "platform/gdi/Raster.h"

#include <algorithm>
#include <cmath>
#include <cstring>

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

Raster::Raster(Surface &output, const ContextState &state, int width)
    : surface(output), tools(state.Drawing), penWidth(width),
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

Raster::Paint Raster::PenPaint() const
{
    Paint paint;
    paint.Ink = PixelOf(tools.Pen.Color);
    paint.Inverts = tools.ROP2 == R2_NOT;
    return paint;
}

void Raster::PaintSpecialRow(int y, RowPart part, const Paint &paint)
{
    const RowPart clip = ClipRow(y);
    const int left = std::max(part.Left, clip.Left), right = std::min(part.Right, clip.Right);
    uint32_t *row = surface.Row(y);
    if (paint.Inverts) {
        for (int x = left; x < right; ++x)
            row[x] ^= ColorBits;
    } else if (!paint.Pattern) {
        for (int x = left; x < right; ++x)
            row[x] = paint.Ink;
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

void Raster::PaintRect(const RECT &rect, const Paint &paint)
{
    const int top = std::max(rect.top, bounds.top), bottom = std::min(rect.bottom, bounds.bottom);
    if (rect.right - rect.left == 1 && !ellipse && !paint.Pattern && !paint.Inverts) {
        // Bar charts draw thousands of such columns.
        if (rect.left < bounds.left || rect.left >= bounds.right || top >= bottom)
            return;
        const ptrdiff_t stride = surface.Row(1) - surface.Row(0);
        uint32_t *pixel = surface.Row(top) + rect.left;
        for (int y = top; y < bottom; ++y, pixel += stride)
            *pixel = paint.Ink;
        return;
    }
    for (int y = top; y < bottom; ++y)
        PaintRow(y, {rect.left, rect.right}, paint);
}

void Raster::SetPixel(POINT pixel)
{
    if (pixel.x >= bounds.left && pixel.x < bounds.right)
        PaintRow(pixel.y, {pixel.x, pixel.x + 1}, PenPaint());
}

void Raster::FillRect(const RECT &rect)
{
    if (tools.Brush.Fill != Brush::Kind::Hollow)
        PaintRect(rect, BrushPaint());
}

void Raster::DrawRectangle(const RECT &rect)
{
    const auto [left, top, right, bottom] = rect;
    if (left >= right || top >= bottom)
        return;
    const Paint paint = PenPaint();
    FillRect({left + 1, top + 1, right - 1, bottom - 1});
    PaintRect({left, top, right, top + 1}, paint);
    PaintRect({left, top + 1, left + 1, bottom - 1}, paint);
    if (right - left > 1)
        PaintRect({right - 1, top + 1, right, bottom - 1}, paint);
    if (bottom - top > 1)
        PaintRect({left, bottom - 1, right, bottom}, paint);
}

void Raster::Polyline(std::span<const POINT> points)
{
    if (tools.Pen.LineStyle == Pen::Null || bounds.left >= bounds.right || bounds.top >= bounds.bottom)
        return;
    if (penWidth > 1) {
        DrawWideLines(points);
        return;
    }
    unsigned phase = 0; // dashes go on around corners
    for (size_t i = 1; i < points.size(); ++i)
        DrawThinLine(Near(points[i - 1]), Near(points[i]), phase);
}

// One step per pixel of the longer direction; across it, the pixel nearest to the line. Halves are rounded
// the same way whichever end comes first, so a line drawn back covers the line drawn forth.
void Raster::DrawThinLine(POINT from, POINT to, unsigned &phase)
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
    unsigned dash = unsigned((startPhase + uint64_t(first)) % dashes.Length);
    for (int64_t i = first; i < last; ++i) {
        PutDash(x, y, !(dashes.Bits >> dash & 1));
        dash = dash + 1 == dashes.Length ? 0 : dash + 1;
        (isSteep ? y : x) += isSteep ? stepY : stepX;
        error += 2 * rise;
        if (error >= 0) {
            error -= 2 * steps;
            (isSteep ? x : y) += isSteep ? stepX : stepY;
        }
    }
}

void Raster::PutDash(int x, int y, bool isGap)
{
    if (isGap && tools.BkMode != OPAQUE)
        return;
    if (ellipse) {
        const RowPart clip = ClipRow(y);
        if (x < clip.Left || x >= clip.Right)
            return;
    }
    uint32_t &pixel = surface.Row(y)[x];
    pixel = tools.ROP2 == R2_NOT ? pixel ^ ColorBits : PixelOf(isGap ? tools.BkColor : tools.Pen.Color);
}

// A strip for each line and a disc on each point.
void Raster::DrawWideLines(std::span<const POINT> points)
{
    const Paint paint = PenPaint();
    const RECT disc = {0, 0, penWidth, penWidth};
    auto drawDisc = [&](POINT center) {
        const int left = center.x - penWidth / 2, top = center.y - penWidth / 2;
        for (int i = std::max(0, bounds.top - top); i < std::min(penWidth, bounds.bottom - top); ++i) {
            const RowPart row = EllipseRow(disc, i);
            PaintRow(top + i, {left + row.Left, left + row.Right}, paint);
        }
    };
    for (size_t i = 1; i < points.size(); ++i) {
        const POINT from = Near(points[i - 1]), to = Near(points[i]);
        if (from.x == to.x && from.y == to.y)
            continue;
        drawDisc(from);
        DrawStrip(from, to, paint);
        drawDisc(to);
    }
}

// The pixels whose middle lies beside the line, at most half the pen's width away. A pen of an even width
// reaches one pixel farther to the left and upwards.
void Raster::DrawStrip(POINT from, POINT to, const Paint &paint)
{
    const RECT box = {std::min(from.x, to.x), std::min(from.y, to.y), std::max(from.x, to.x),
                      std::max(from.y, to.y)};
    const int before = penWidth / 2, after = penWidth - before;
    if (box.left == box.right || box.top == box.bottom) {
        if (box.left == box.right)
            PaintRect({box.left - before, box.top, box.left + after, box.bottom}, paint);
        else
            PaintRect({box.left, box.top - before, box.right, box.top + after}, paint);
        return;
    }
    const double shift = penWidth % 2 ? 0.5 : 0;
    const double x = from.x + shift, y = from.y + shift;
    const double width = double(to.x) - from.x, height = double(to.y) - from.y;
    const double square = width * width + height * height, reach = penWidth / 2.0 * std::sqrt(square);
    const int top = std::max(box.top - before, bounds.top),
              bottom = std::min(box.bottom + after, bounds.bottom);

    // Where slope * x + growth * y lies between two values in a row: the ends move by the same step each row.
    struct Range {
        double Left, Right, Step;
    };
    auto range = [&](double slope, double growth, double low, double high) {
        const double offset = growth * (top + 0.5 - y);
        const double a = (low - offset) / slope, b = (high - offset) / slope;
        return Range{x + std::min(a, b), x + std::max(a, b), -growth / slope};
    };
    Range along = range(width, height, 0, square), aside = range(-height, width, -reach, reach);
    for (int row = top; row < bottom; ++row) {
        const double left = std::max({along.Left, aside.Left, double(bounds.left)});
        const double right = std::min({along.Right, aside.Right, double(bounds.right)});
        if (left < right)
            PaintRow(row, {int(std::ceil(left - 0.5)), int(std::ceil(right - 0.5))}, paint);
        for (Range *moving : {&along, &aside}) {
            moving->Left += moving->Step;
            moving->Right += moving->Step;
        }
    }
}

RowPart Figure::Row(int y) const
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

Figure Figure::Grown(int before, int after) const
{
    const int growth = before + after;
    return {{Box.left - before, Box.top - before, Box.right + after, Box.bottom + after},
            {std::max(Corner.x + growth, 0), std::max(Corner.y + growth, 0)}};
}

bool Sector::Contains(POINT point) const
{
    auto turn = [](POINT a, POINT b) { return int64_t(a.x) * b.y - int64_t(a.y) * b.x; };
    auto isAhead = [](POINT a, POINT b) { return int64_t(a.x) * b.x + int64_t(a.y) * b.y > 0; };
    auto isPast = [&](POINT ray) {
        const int64_t side = turn(ray, point);
        return side > 0 || (side == 0 && isAhead(ray, point));
    };
    // More than half a turn is what the opposite sector leaves.
    const int64_t angle = turn(Start, End);
    const bool isWide = angle < 0 || (angle == 0 && isAhead(Start, End));
    return isWide ? isPast(Start) || !isPast(End) : isPast(Start) && !isPast(End);
}

// Calls with every visible row: the pixels that the figure has with its outline, and those that the outline
// surrounds.
template <class Visitor> void Raster::VisitRows(const Figure &figure, Visitor visit)
{
    const bool isWide = penWidth > 1;
    const Figure outer = isWide ? figure.Grown(penWidth / 2, penWidth - 1 - penWidth / 2) : figure;
    const Figure inner = isWide ? outer.Grown(-penWidth, -penWidth) : figure;
    const int top = std::max(outer.Box.top, bounds.top), bottom = std::min(outer.Box.bottom, bounds.bottom);
    for (int y = top; y < bottom; ++y) {
        const RowPart row = outer.Row(y);
        RowPart inside = inner.Row(y);
        if (!isWide) {
            // A pixel is on the edge when one of its four neighbours is outside.
            const RowPart above = figure.Row(y - 1), below = figure.Row(y + 1);
            inside = {std::max({row.Left + 1, above.Left, below.Left}),
                      std::min({row.Right - 1, above.Right, below.Right})};
        }
        if (inside.Left >= inside.Right)
            inside = {row.Right, row.Right};
        visit(y, row, inside);
    }
}

void Raster::Fill(const Figure &figure)
{
    if (tools.Brush.Fill == Brush::Kind::Hollow)
        return;
    const Paint paint = BrushPaint();
    const int top = std::max(figure.Box.top, bounds.top), bottom = std::min(figure.Box.bottom, bounds.bottom);
    for (int y = top; y < bottom; ++y)
        PaintRow(y, figure.Row(y), paint);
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
    const Paint paint = PenPaint();
    VisitRows(figure, [&](int y, RowPart row, RowPart inside) {
        if (!sector) {
            PaintRow(y, {row.Left, inside.Left}, paint);
            PaintRow(y, {inside.Right, row.Right}, paint);
            return;
        }
        for (int x = row.Left; x < row.Right; x = x + 1 == inside.Left ? inside.Right : x + 1) {
            const POINT fromMiddle = {2 * x + 1 - figure.Box.left - figure.Box.right,
                                      figure.Box.top + figure.Box.bottom - 2 * y - 1};
            if (sector->Contains(fromMiddle))
                PaintRow(y, {x, x + 1}, paint);
        }
    });
}

void Raster::Copy(const RECT &to, Surface &source, POINT from)
{
    const POINT shift = {from.x - to.left, from.y - to.top};
    const int top = std::max({to.top, bounds.top, -shift.y});
    const int bottom = std::min({to.bottom, bounds.bottom, source.Height() - shift.y});
    const bool isUpwards = &source == &surface && shift.y < 0; // rows that are still to be read come last
    for (int i = 0; i < bottom - top; ++i) {
        const int y = isUpwards ? bottom - 1 - i : top + i;
        const RowPart clip = ClipRow(y);
        const int left = std::max({to.left, clip.Left, -shift.x});
        const int right = std::min({to.right, clip.Right, source.Width() - shift.x});
        if (left < right)
            std::memmove(surface.Row(y) + left, source.Row(y + shift.y) + left + shift.x,
                         size_t(right - left) * sizeof(uint32_t));
    }
}
