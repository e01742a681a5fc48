/*
 * Recognises a small figure that is drawn repeatedly and copies its pixels instead of drawing it
 * anew. Put compares a figure with the last look, in distances from its first point, and counts
 * the repeats. After enough of them Measure draws it once on a surface of its own and notes the
 * coloured runs, which Put then copies relative to the new first point. A changed look starts the
 * count again, and false tells the caller to draw.
 */
#include "platform/gdi/Stamp.h"

#include "platform/gdi/Raster.h"

#include <algorithm>

namespace {

constexpr int LargestSide = 32; // pixels

// Copied pixels may depend on the look alone. R2_NOT needs what lies beneath, and an elliptical
// clip area would cut runs that Put tests against a rectangle.
bool CanBeStamped(const ContextState &state, const DrawingCall &call)
{
    const bool isSymbol = call.What == Shape::Strokes || call.What == Shape::Polygon ||
                          call.What == Shape::Ellipse || call.What == Shape::Arc ||
                          (call.What == Shape::Polyline && call.Points.size() > 2);
    const DrawingState &tools = state.Drawing;
    const bool looksSameEverywhere = state.Map.Density == 1;
    return isSymbol && looksSameEverywhere && tools.ROP2 != R2_NOT && !tools.Pen.IsDashed() &&
           (tools.Brush.Fill == Brush::Kind::Solid || tools.Brush.Fill == Brush::Kind::Hollow) &&
           !(state.Clip && state.Clip->Ellipse);
}

} // namespace

bool Stamp::Put(Surface &surface, const ContextState &state, const DrawingCall &call, DrawFigure *draw)
{
    // The count is checked before anything is stored, as Distances has room for MostPoints points.
    if (call.Points.size() > MostPoints || !CanBeStamped(state, call))
        return false;
    const std::span<const POINT> points = state.Map.ToPixels(call.Points);
    const POINT origin = Near(points[0]);
    Look next = {call.What,         points.size(),       {},
                 state.Drawing.Pen, state.Drawing.Brush, state.Drawing.PolyFillMode};
    next.Pen.Width = state.PenWidth();
    // Near limits places to 2^28 and so distances to 2^29, which keeps their sums within an int.
    for (size_t i = 1; i < points.size(); ++i) {
        const POINT point = Near(points[i]);
        next.Distances[2 * i] = point.x - origin.x;
        next.Distances[2 * i + 1] = point.y - origin.y;
    }
    if (!(next == look)) {
        look = next;
        repeats = 0;
        return false;
    }
    constexpr int enough = 4; // fewer are found on surfaces, where measuring does not pay
    // The first figure of a look sets repeats to 0, the next three return here, and the fifth is
    // measured and copied. The count then stays at 4, so the runs are kept until the look changes.
    if (repeats < enough) {
        if (++repeats < enough)
            return false;
        Measure(state, draw);
    }

    RECT visible = {0, 0, surface.Width(), surface.Height()};
    if (state.Clip) {
        const RECT &clip = state.Clip->Bounds;
        visible = {std::max(visible.left, clip.left), std::max(visible.top, clip.top),
                   std::min(visible.right, clip.right), std::min(visible.bottom, clip.bottom)};
    }
    // Runs are copied without clipping, so the whole box has to be visible. There are none when
    // the figure was too large or painted nothing.
    if (runs.empty() || origin.x + box.left < visible.left || origin.y + box.top < visible.top ||
        origin.x + box.right > visible.right || origin.y + box.bottom > visible.bottom)
        return false;
    uint32_t *const first = surface.Row(origin.y) + origin.x;
    const ptrdiff_t stride = surface.Stride();
    for (const Run &run : runs) {
        uint32_t *const pixels = first + run.Y * stride + run.X;
        for (int i = 0; i < run.Count; ++i)
            pixels[i] = run.Color;
    }
    return true;
}

// Draws the figure on an empty surface and notes what it has painted; nothing when it is too large.
void Stamp::Measure(const ContextState &state, DrawFigure *draw)
{
    runs.clear();
    box = {};
    for (size_t i = 0; i < look.PointCount; ++i) {
        const int x = look.Distances[2 * i], y = look.Distances[2 * i + 1];
        box = {std::min(box.left, x), std::min(box.top, y), std::max(box.right, x), std::max(box.bottom, y)};
    }
    // Room for the outline: points (0,0), (10,0), (5,8) with a pen of 1 give a box from (-2,-2) to
    // (12,10), 14 by 12 pixels.
    const int margin = look.Pen.Width + 1;
    box = {box.left - margin, box.top - margin, box.right + margin, box.bottom + margin};
    if (box.right - box.left > LargestSide || box.bottom - box.top > LargestSide)
        return;

    static auto *const paper = new Surface(LargestSide, LargestSide);
    constexpr uint32_t blank = 0; // what is painted has its upper bits set
    for (int y = 0; y < LargestSide; ++y)
        FillPixels(paper->Row(y), LargestSide, blank);
    std::array<POINT, MostPoints> points;
    for (size_t i = 0; i < look.PointCount; ++i)
        points[i] = {look.Distances[2 * i] - box.left, look.Distances[2 * i + 1] - box.top};
    ContextState plain;
    plain.Drawing = state.Drawing;
    plain.Drawing.Pen = look.Pen;
    draw(*paper, plain, {look.What, std::span(points).first(look.PointCount)});

    for (int y = 0; y < LargestSide; ++y) {
        const uint32_t *const row = paper->Row(y);
        for (int x = 0, end; x < LargestSide; x = end) {
            end = int(
                std::find_if(row + x, row + LargestSide, [&](uint32_t pixel) { return pixel != row[x]; }) -
                row);
            if (row[x] != blank)
                runs.push_back({x + box.left, y + box.top, end - x, row[x]});
        }
    }
}
