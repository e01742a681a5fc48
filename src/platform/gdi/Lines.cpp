// Lines: thin ones step by step, with their dashes, and wide ones as areas.
#include "platform/gdi/Raster.h"

#include <cmath>

namespace {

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

int64_t FloorDiv(int64_t value, int64_t divisor)
{
    return value / divisor - (value % divisor < 0);
}

int64_t CeilDiv(int64_t value, int64_t divisor)
{
    return -FloorDiv(-value, divisor);
}

// The way along a thin line: one step per pixel of the longer direction, and across it the pixel nearest to
// the line. Halves are rounded the same way whichever end comes first, so a line drawn back covers the line
// drawn forth.
struct Walk {
    int64_t First = 0, Last = 0; // steps that lie in the visible part; the last one is left out
    POINT At = {};               // pixel of the first one
    POINT Ahead = {}, Aside = {};
    int64_t Run = 0, Rise = 0; // lengths of both directions
    int64_t Error = 0;         // 0 or more: to the next pixel aside

    Walk(POINT from, POINT to, const RECT &visible)
    {
        const int width = std::abs(to.x - from.x), height = std::abs(to.y - from.y);
        const int right = to.x >= from.x ? 1 : -1, down = to.y >= from.y ? 1 : -1;
        const bool isSteep = height > width;
        Run = isSteep ? height : width;
        Rise = isSteep ? width : height;
        Ahead = isSteep ? POINT{0, down} : POINT{right, 0};
        Aside = isSteep ? POINT{right, 0} : POINT{0, down};

        const int64_t bias = (isSteep ? right : down) > 0 ? Run : Run - 1;
        Last = Run;
        At = from;
        Error = bias - 2 * Run;
        if (!Contains(visible, from) || !Contains(visible, to))
            Cut(VisibleSteps(from.x, right, visible.left, visible.right),
                VisibleSteps(from.y, down, visible.top, visible.bottom), bias);
    }

    // All bits are set when the step goes aside, too, else none: a branch here could not be predicted.
    int Step()
    {
        const int64_t ahead = Error + 2 * Rise, beside = ahead - 2 * Run;
        Error = ahead < 0 ? ahead : beside;
        return int(~(ahead >> 63));
    }

private:
    struct Limits {
        int64_t First, Last; // exclusive
    };
    static Limits VisibleSteps(int start, int direction, int low, int high)
    {
        return direction > 0 ? Limits{int64_t(low) - start, int64_t(high) - start}
                             : Limits{int64_t(start) - high + 1, int64_t(start) - low + 1};
    }

    static bool Contains(const RECT &rect, POINT point)
    {
        return point.x >= rect.left && point.x < rect.right && point.y >= rect.top && point.y < rect.bottom;
    }

    void Cut(Limits across, Limits downwards, int64_t bias)
    {
        const bool isSteep = Ahead.x == 0;
        const Limits along = isSteep ? downwards : across, beside = isSteep ? across : downwards;
        First = std::max<int64_t>(along.First, 0);
        Last = std::min(along.Last, Run);
        if (Rise > 0) {
            First = std::max(First, CeilDiv(2 * Run * beside.First - bias, 2 * Rise));
            Last = std::min(Last, CeilDiv(2 * Run * beside.Last - bias, 2 * Rise));
        } else if (beside.First > 0 || beside.Last <= 0) {
            Last = First;
        }
        if (First >= Last)
            return;
        const int64_t position = 2 * Rise * First + bias;
        const int ahead = int(First), aside = int(position / (2 * Run));
        Error = position % (2 * Run) - 2 * Run;
        At = {At.x + ahead * Ahead.x + aside * Aside.x, At.y + ahead * Ahead.y + aside * Aside.y};
    }
};

} // namespace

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

void Raster::DrawThinLine(POINT from, POINT to, unsigned &phase)
{
    Walk walk(from, to, bounds);
    const DashPattern &dashes = PatternOf(tools.Pen);
    const bool isDashed = dashes.Length > 1;
    const auto dashAfter = [&, start = phase](int64_t steps) {
        const uint64_t length = start + uint64_t(steps);
        return unsigned(length < dashes.Length ? length : length % dashes.Length);
    };
    unsigned dash = dashAfter(walk.First);
    phase = dashAfter(walk.Run);
    if (walk.First >= walk.Last)
        return;

    // What happens to a pixel: some bits are kept, then some are turned.
    struct Change {
        uint32_t Kept, Turned;
    };
    constexpr uint32_t all = 0xFFFFFFFF;
    const bool inverts = tools.ROP2 == R2_NOT;
    const Change ink = inverts ? Change{all, ColorBits} : Change{0, PixelOf(tools.Pen.Color)};
    const Change gap = tools.BkMode != OPAQUE ? Change{all, 0}
                       : inverts              ? ink
                                              : Change{0, PixelOf(tools.BkColor)};
    const Change changes[] = {gap, ink};
    const auto nextDash = [&] {
        const Change &change = changes[dashes.Bits >> dash & 1];
        dash = dash + 1 == dashes.Length ? 0 : dash + 1;
        return change;
    };

    if (ellipse) {
        POINT at = walk.At;
        for (int64_t left = walk.Last - walk.First; left > 0; --left) {
            const Change change = isDashed ? nextDash() : ink;
            const RowPart clip = ClipRow(at.y);
            if (at.x >= clip.Left && at.x < clip.Right) {
                uint32_t &pixel = surface.Row(at.y)[at.x];
                pixel = (pixel & change.Kept) ^ change.Turned;
            }
            const int aside = walk.Step();
            at = {at.x + walk.Ahead.x + (aside & walk.Aside.x), at.y + walk.Ahead.y + (aside & walk.Aside.y)};
        }
        return;
    }
    const ptrdiff_t stride = surface.Row(1) - surface.Row(0);
    const ptrdiff_t ahead = walk.Ahead.x + walk.Ahead.y * stride,
                    aside = walk.Aside.x + walk.Aside.y * stride;
    uint32_t *pixel = surface.Row(walk.At.y) + walk.At.x;
    const auto follow = [&](auto changed) {
        if (walk.Rise == 0) { // as in many pieces of crowded lines
            for (int64_t left = walk.Last - walk.First; left > 0; --left, pixel += ahead)
                *pixel = changed(*pixel);
            return;
        }
        for (int64_t left = walk.Last - walk.First; left > 0; --left) {
            *pixel = changed(*pixel);
            pixel += ahead + (aside & walk.Step());
        }
    };
    if (isDashed) {
        follow([&](uint32_t before) {
            const Change change = nextDash();
            return (before & change.Kept) ^ change.Turned;
        });
    } else if (inverts) {
        follow([](uint32_t before) { return before ^ ColorBits; });
    } else {
        follow([color = ink.Turned](uint32_t) { return color; }); // without waiting for what was there
    }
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
