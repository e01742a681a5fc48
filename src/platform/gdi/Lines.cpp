// Lines: thin ones step by step, with their dashes, and wide ones as areas.
#include "platform/gdi/Dashes.h"
#include "platform/gdi/Raster.h"
#include "platform/gdi/Slope.h"

#include <cmath>

namespace {

// What becomes of the pixels under a thin line.
struct Color {
    uint32_t Value;
    void Paint(uint32_t &pixel) const { pixel = Value; }
    void Skip(int64_t) const {}
};
struct Inversion {
    void Paint(uint32_t &pixel) const { pixel ^= ColorBits; }
    void Skip(int64_t) const {}
};
struct Nothing {
    void Paint(uint32_t &) const {}
};

// The same patterns as DashesOf has, pixel by pixel.
struct PixelPattern {
    uint64_t Bits; // set where the pen draws
    unsigned Length;
};
constexpr PixelPattern pixelPatterns[] = {
    {0x03FFFF, 24}, // 18 on, 6 off
    {0x07, 6},      // 3, 3
    {0x0381FF, 24}, // 9, 6, 3, 6
    {0x1C71FF, 24}, // 9, 3, 3, 3, 3, 3
};

PixelPattern PatternOf(int lineStyle, double density)
{
    const PixelPattern &pattern = pixelPatterns[lineStyle - Pen::Dash];
    if (density == 1)
        return pattern;
    PixelPattern longer = {0, std::min(unsigned(PixelsOf(int(pattern.Length), density)), 64u)};
    for (unsigned i = 0; i < longer.Length; ++i)
        longer.Bits |= (pattern.Bits >> i * pattern.Length / longer.Length & 1) << i;
    return longer;
}

template <class Dash, class Gap> class Dashes {
public:
    Dashes(const PixelPattern &dashes, Dash ofDashes, Gap ofGaps)
        : pattern(dashes), dash(ofDashes), gap(ofGaps)
    {
    }

    void Paint(uint32_t &pixel)
    {
        uint32_t hidden = 0; // takes what a gap leaves out: a branch could not be predicted
        gap.Paint(pixel);
        dash.Paint(pattern.Bits >> place & 1 ? pixel : hidden);
        place = place + 1 == pattern.Length ? 0 : place + 1;
    }
    void Skip(int64_t steps)
    {
        if (steps > 0)
            place = unsigned((place + uint64_t(steps)) % pattern.Length);
    }

private:
    const PixelPattern pattern;
    const Dash dash;
    const Gap gap;
    unsigned place = 0;
};

int64_t CeilDiv(int64_t value, int64_t divisor)
{
    return -FloorDiv(-value, divisor);
}

// The way along a thin line: one step per pixel of the longer direction, and across it the pixel nearest to
// the line. Halves are rounded the same way whichever end comes first, so a line drawn back covers the line
// drawn forth.
struct Walk {
    int64_t First, Last; // steps that lie in the visible part; the last one is left out
    POINT At = {};       // pixel of the first one
    POINT Ahead = {}, Aside = {};
    int64_t Run = 0, Rise = 0; // lengths of both directions
    int64_t Error = 0;         // 0 or more: to the next pixel aside

    // Begins and ends some steps earlier than the points say.
    Walk(POINT from, POINT to, int before, const RECT &visible)
    {
        const int width = std::abs(to.x - from.x), height = std::abs(to.y - from.y);
        const int right = to.x >= from.x ? 1 : -1, down = to.y >= from.y ? 1 : -1;
        const bool isSteep = height > width;
        Run = isSteep ? height : width;
        Rise = isSteep ? width : height;
        Ahead = isSteep ? POINT{0, down} : POINT{right, 0};
        Aside = isSteep ? POINT{right, 0} : POINT{0, down};

        const int64_t bias = (isSteep ? right : down) > 0 ? Run : Run - 1;
        First = -before;
        Last = Run - before;
        At = from;
        Error = bias - 2 * Run;
        if (before != 0 || !Contains(visible, from) || !Contains(visible, to))
            Cut(VisibleSteps(from.x, right, visible.left, visible.right),
                VisibleSteps(from.y, down, visible.top, visible.bottom), bias);
    }

    template <class Ink> void Paint(uint32_t *pixel, ptrdiff_t stride, Ink &ink) const
    {
        const ptrdiff_t ahead = Ahead.x + Ahead.y * stride, aside = Aside.x + Aside.y * stride;
        int64_t left = Last - First;
        if (Rise <= 1) { // as in most pieces of crowded lines: one straight part or two
            const int64_t second = Rise == 0 ? 0 : std::max<int64_t>(left - (1 - Error) / 2, 0);
            while (left > 0) {
                ink.Paint(*pixel);
                pixel += ahead + (--left == second ? aside : 0);
            }
            return;
        }
        for (int64_t error = Error; left > 0; --left) {
            ink.Paint(*pixel);
            // No branch here, which could not be predicted: all bits are set when the step goes aside, too.
            const int64_t next = error + 2 * Rise;
            const ptrdiff_t goesAside = ~(next >> 63);
            error = next - (2 * Run & goesAside);
            pixel += ahead + (aside & goesAside);
        }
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
        First = std::max(along.First, First);
        Last = std::min(along.Last, Last);
        if (Rise > 0) {
            First = std::max(First, CeilDiv(2 * Run * beside.First - bias, 2 * Rise));
            Last = std::min(Last, CeilDiv(2 * Run * beside.Last - bias, 2 * Rise));
        } else if (beside.First > 0 || beside.Last <= 0) {
            Last = First;
        }
        if (First >= Last)
            return;
        const int64_t position = 2 * Rise * First + bias;
        const int ahead = int(First), aside = int(FloorDiv(position, 2 * Run));
        Error = position - (aside + int64_t(1)) * 2 * Run;
        At = {At.x + ahead * Ahead.x + aside * Aside.x, At.y + ahead * Ahead.y + aside * Aside.y};
    }
};

// Moves one of several lines to its place beside the first. Together they cover the whole unit where they
// begin and nothing of the one where they end, so that frames have their corners, and each pixel once.
// Returns the steps that this takes before the beginning.
int MoveAside(POINT &from, POINT &to, int line, int lines)
{
    const bool isSteep = std::abs(to.y - from.y) > std::abs(to.x - from.x);
    for (POINT *end : {&from, &to})
        (isSteep ? end->x : end->y) += line;
    return (isSteep ? to.y < from.y : to.x < from.x) ? lines - 1 : 0;
}

} // namespace

void Raster::Polyline(std::span<const POINT> points)
{
    const Pen &pen = tools.Pen;
    if (pen.LineStyle == Pen::Null || bounds.left >= bounds.right || bounds.top >= bounds.bottom)
        return;
    if (penWidth > thinLine) {
        if (pen.IsDashed())
            DrawWideDashes(points);
        else
            DrawWideLines(points);
        return;
    }
    const Color color = {PixelOf(pen.Color)};
    const bool inverts = tools.ROP2 == R2_NOT, fillsGaps = tools.BkMode == OPAQUE;
    if (!pen.IsDashed() || (inverts && fillsGaps)) {
        if (inverts)
            DrawThinLines(points, Inversion());
        else if (thinLine == 1 && !ellipse)
            DrawColumns(points, color);
        else
            DrawThinLines(points, color);
    } else if (inverts) {
        DrawThinLines(points, Dashes(PatternOf(pen.LineStyle, density), Inversion(), Nothing()));
    } else if (fillsGaps) {
        DrawThinLines(points,
                      Dashes(PatternOf(pen.LineStyle, density), color, Color{PixelOf(tools.BkColor)}));
    } else {
        DrawThinLines(points, Dashes(PatternOf(pen.LineStyle, density), color, Nothing()));
    }
}

// Leaves out the pixels beyond the ellipse that the clip area is.
template <class Ink> struct Raster::InEllipse {
    const Raster &Drawing;
    Ink Inside;

    void Paint(uint32_t &pixel)
    {
        Surface &surface = Drawing.surface;
        const ptrdiff_t place = &pixel - surface.Row(0), stride = surface.Stride();
        const RowPart visible = Drawing.ClipRow(int(place / stride));
        const int x = int(place % stride);
        uint32_t hidden = 0;
        Inside.Paint(x >= visible.Left && x < visible.Right ? pixel : hidden);
    }
    void Skip(int64_t steps) { Inside.Skip(steps); }
};

template <class Ink> void Raster::DrawThinLines(std::span<const POINT> points, Ink ink)
{
    for (int line = 0; line < thinLine; ++line) { // side by side on a dense screen
        if (ellipse)
            FollowLines(points, line, InEllipse<Ink>{*this, ink});
        else
            FollowLines(points, line, ink);
    }
}

// Long series have many points in each column. The lines between them cover the pixels from the lowest to the
// highest one, which are filled at once.
template <class Ink> void Raster::DrawColumns(std::span<const POINT> points, Ink ink)
{
    constexpr size_t step = 3; // finds all crowded columns, and the others cost little
    const Paint paint = PenPaint();
    size_t drawn = 0; // points up to which all is done
    for (size_t at = 0, next; at + step < points.size(); at = next) {
        const int x = points[at].x;
        next = at + step;
        if (points[next].x != x)
            continue;
        size_t first = at;
        while (first > drawn && points[first - 1].x == x)
            --first;
        int top = points[first].y, bottom = top;
        for (next = first + 1; next < points.size() && points[next].x == x; ++next) {
            top = std::min(top, points[next].y);
            bottom = std::max(bottom, points[next].y);
        }
        if (next == points.size()) // the very last pixel is left out
            break;
        if (next - first <= step) // the line has left the column and come back
            continue;
        FollowLines(points.subspan(drawn, first - drawn + 1), 0, ink);
        const POINT low = Near({x, bottom});
        PaintRect({low.x, top, low.x + 1, low.y + 1}, paint);
        drawn = next - 1;
    }
    FollowLines(points.subspan(drawn), 0, ink);
}

// Dashes go on around corners, and where nobody sees them.
template <class Ink> void Raster::FollowLines(std::span<const POINT> points, int line, Ink ink)
{
    const ptrdiff_t stride = surface.Stride();
    for (size_t i = 1; i < points.size(); ++i) {
        POINT from = Near(points[i - 1]), to = Near(points[i]);
        const int before = thinLine == 1 ? 0 : MoveAside(from, to, line, thinLine);
        const Walk walk(from, to, before, bounds);
        if (walk.First >= walk.Last) {
            ink.Skip(walk.Run);
            continue;
        }
        ink.Skip(walk.First + before);
        walk.Paint(surface.Row(walk.At.y) + walk.At.x, stride, ink);
        ink.Skip(walk.Run - before - walk.Last);
    }
}

void Raster::DrawWideDashes(std::span<const POINT> points)
{
    const Paint paint = PenPaint();
    VisitDashes(points, DashesOf(tools.Pen), penWidth,
                [&](POINT from, POINT to) { DrawStrip(Near(from), Near(to), paint); });
}

// A strip for each line and a disc on each point.
void Raster::DrawWideLines(std::span<const POINT> points)
{
    const Paint paint = PenPaint();
    const RECT disc = {0, 0, penWidth, penWidth};
    auto drawDisc = [&](POINT center) {
        const int left = center.x - penBefore, top = center.y - penBefore;
        for (int i = std::max(0, bounds.top - top); i < std::min(penWidth, bounds.bottom - top); ++i) {
            const RowPart row = EllipseRow(disc, i);
            PaintRow(top + i, {left + row.Left, left + row.Right}, paint);
        }
    };
    bool isFirst = true;
    for (size_t i = 1; i < points.size(); ++i) {
        const POINT from = Near(points[i - 1]), to = Near(points[i]);
        if (from.x == to.x && from.y == to.y)
            continue;
        if (isFirst)
            drawDisc(from);
        isFirst = false;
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
    const int before = penBefore, after = penWidth - before;
    if (box.left == box.right || box.top == box.bottom) {
        if (box.left == box.right)
            PaintRect({box.left - before, box.top, box.left + after, box.bottom}, paint);
        else
            PaintRect({box.left, box.top - before, box.right, box.top + after}, paint);
        return;
    }
    const double shift = penWidth / 2.0 - penBefore;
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
    // The first pixel of which the middle does not lie before a place on the surface.
    const auto pixelAt = [](double place) {
        const int whole = int(place - 0.5);
        return whole + (whole < place - 0.5);
    };
    for (int row = top; row < bottom; ++row) {
        const double left = std::max({along.Left, aside.Left, double(bounds.left)});
        const double right = std::min({along.Right, aside.Right, double(bounds.right)});
        if (left < right)
            PaintRow(row, {pixelAt(left), pixelAt(right)}, paint);
        for (Range *moving : {&along, &aside}) {
            moving->Left += moving->Step;
            moving->Right += moving->Step;
        }
    }
}
