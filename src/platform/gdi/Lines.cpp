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

// Dashes pixel by pixel.
struct PixelPattern {
    uint64_t Bits = 0; // set where the pen draws
    unsigned Length = 0;
};
constexpr PixelPattern InPixels(const DashPattern &dashes)
{
    PixelPattern pattern;
    for (int part = 0; part < dashes.Count; ++part) {
        const auto length = unsigned(dashes.Lengths[part]);
        if (part % 2 == 0)
            pattern.Bits |= ((uint64_t(1) << length) - 1) << pattern.Length;
        pattern.Length += length;
    }
    return pattern;
}

PixelPattern PatternOf(const Pen &pen, double density)
{
    const PixelPattern pattern = InPixels(DashesOf(pen));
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

bool Contains(const RECT &rect, POINT point)
{
    return point.x >= rect.left && point.x < rect.right && point.y >= rect.top && point.y < rect.bottom;
}

// The way along a thin line: one step per pixel of the longer direction, and across it the pixel nearest to
// the line. Halves are rounded the same way whichever end comes first, so a line drawn back covers the line
// drawn forth.
struct Way {
    int Right, Down; // 1 or -1
    bool IsSteep;
    int64_t Run, Rise; // lengths of both directions
    int64_t Bias;

    Way(POINT from, POINT to)
    {
        const int width = std::abs(to.x - from.x), height = std::abs(to.y - from.y);
        Right = to.x >= from.x ? 1 : -1;
        Down = to.y >= from.y ? 1 : -1;
        IsSteep = height > width;
        Run = IsSteep ? height : width;
        Rise = IsSteep ? width : height;
        Bias = (IsSteep ? Right : Down) > 0 ? Run : Run - 1;
    }

    int64_t ErrorAtStart() const { return Bias - 2 * Run; } // 0 or more: to the next pixel aside

    template <class Ink>
    void Paint(uint32_t *pixel, ptrdiff_t stride, int64_t steps, int64_t error, Ink &ink) const
    {
        const ptrdiff_t down = Down > 0 ? stride : -stride;
        const ptrdiff_t ahead = IsSteep ? down : Right, aside = IsSteep ? Right : down;
        if (Rise <= 1) { // as in most pieces of crowded lines: one straight part or two
            const int64_t second = Rise == 0 ? 0 : std::max<int64_t>(steps - (1 - error) / 2, 0);
            while (steps > 0) {
                ink.Paint(*pixel);
                pixel += ahead + (--steps == second ? aside : 0);
            }
            return;
        }
        for (; steps > 0; --steps) {
            ink.Paint(*pixel);
            // No branch here, which could not be predicted: all bits are set when the step goes aside, too.
            const int64_t next = error + 2 * Rise;
            const ptrdiff_t goesAside = ~(next >> 63);
            error = next - (2 * Run & goesAside);
            pixel += ahead + (aside & goesAside);
        }
    }
};

// The visible part of a way, which begins and ends some steps earlier than the points say.
struct VisiblePart {
    int64_t First, Last; // steps; the last one is left out
    POINT At = {};       // pixel of the first one
    int64_t Error = 0;

    VisiblePart(const Way &way, POINT from, int before, const RECT &visible)
        : First(-before), Last(way.Run - before)
    {
        const Limits across = VisibleSteps(from.x, way.Right, visible.left, visible.right);
        const Limits downwards = VisibleSteps(from.y, way.Down, visible.top, visible.bottom);
        const Limits along = way.IsSteep ? downwards : across, beside = way.IsSteep ? across : downwards;
        First = std::max(along.First, First);
        Last = std::min(along.Last, Last);
        if (way.Rise > 0) {
            First = std::max(First, CeilDiv(2 * way.Run * beside.First - way.Bias, 2 * way.Rise));
            Last = std::min(Last, CeilDiv(2 * way.Run * beside.Last - way.Bias, 2 * way.Rise));
        } else if (beside.First > 0 || beside.Last <= 0) {
            Last = First;
        }
        if (First >= Last)
            return;
        const int64_t position = 2 * way.Rise * First + way.Bias;
        const int ahead = int(First), aside = int(FloorDiv(position, 2 * way.Run));
        Error = position - (aside + int64_t(1)) * 2 * way.Run;
        At = {from.x + way.Right * (way.IsSteep ? aside : ahead),
              from.y + way.Down * (way.IsSteep ? ahead : aside)};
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
    if (points.empty() || pen.LineStyle == Pen::Null || bounds.left >= bounds.right ||
        bounds.top >= bounds.bottom)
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
        DrawThinLines(points, Dashes(PatternOf(pen, density), Inversion(), Nothing()));
    } else if (fillsGaps) {
        DrawThinLines(points, Dashes(PatternOf(pen, density), color, Color{PixelOf(tools.BkColor)}));
    } else {
        DrawThinLines(points, Dashes(PatternOf(pen, density), color, Nothing()));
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
    POINT next = Near(points[0]);
    bool isNextVisible = Contains(bounds, next);
    for (size_t i = 1; i < points.size(); ++i) {
        POINT from = next, to = next = Near(points[i]);
        const bool isWhole = isNextVisible;
        isNextVisible = Contains(bounds, next);
        if (isWhole && isNextVisible && thinLine == 1) {
            const Way way(from, to);
            way.Paint(surface.Row(from.y) + from.x, stride, way.Run, way.ErrorAtStart(), ink);
            continue;
        }
        const int before = thinLine == 1 ? 0 : MoveAside(from, to, line, thinLine);
        const Way way(from, to);
        const VisiblePart part(way, from, before, bounds);
        if (part.First >= part.Last) {
            ink.Skip(way.Run);
            continue;
        }
        ink.Skip(part.First + before);
        way.Paint(surface.Row(part.At.y) + part.At.x, stride, part.Last - part.First, part.Error, ink);
        ink.Skip(way.Run - before - part.Last);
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
