// Figures that are drawn row by row: rectangles, ellipses and what lies between, and the arcs on them.
#include "platform/gdi/Raster.h"

// Top and bottom mirror each other, so a row is judged by its distance from the nearer edge.
// Corner is the full size of the ellipse whose quarters round the corners. With Corner.y 4, rows 0
// and 1 are inset (1 and 3 are below 4), and row 2 has the full width (5). Corner.y 0 gives a
// plain rectangle. Rows outside the box are empty, which VisitRows needs for the neighbours of the
// first and last row.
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

// Negative amounts shrink the figure. The corners change by both amounts together, as the box
// does, but stop at zero.
Figure Figure::Grown(int before, int after) const
{
    const int growth = before + after;
    return {{Box.left - before, Box.top - before, Box.right + after, Box.bottom + after},
            {std::max(Corner.x + growth, 0), std::max(Corner.y + growth, 0)}};
}

// Start and End are rays from the middle, and the point is relative to it too. With Start (1,0)
// and End (0,1), the point (1,1) is past Start but not past End and so lies inside. A point on the
// Start ray belongs to the sector, one on the End ray does not.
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
    // Rays in the same direction count as wide, which makes the sector a whole turn and not an
    // empty one.
    const bool isWide = angle < 0 || (angle == 0 && isAhead(Start, End));
    return isWide ? isPast(Start) || !isPast(End) : isPast(Start) && !isPast(End);
}

// Calls with every visible row: the pixels that the figure has with its outline, and those that the outline
// surrounds.
template <class Visitor> void Raster::VisitRows(const Figure &figure, Visitor visit)
{
    const bool isWide = penWidth > 1;
    const Figure outer = isWide ? figure.Grown(penBefore, penWidth - thinLine - penBefore) : figure;
    // The inner figure is the outer one less the pen's width on all sides; what lies between them
    // is the outline.
    const Figure inner = isWide ? outer.Grown(-penWidth, -penWidth) : figure;
    const int top = std::max(outer.Box.top, bounds.top), bottom = std::min(outer.Box.bottom, bounds.bottom);
    // Three neighbouring rows move down together, so one new row of the outer figure is worked out
    // per step.
    RowPart above = outer.Row(top - 1), row = outer.Row(top);
    for (int y = top; y < bottom; ++y) {
        const RowPart below = outer.Row(y + 1);
        RowPart inside;
        if (isWide) {
            inside = inner.Row(y);
        } else {
            // A pixel is on the edge when one of its four neighbours is outside.
            inside = {std::max({row.Left + 1, above.Left, below.Left}),
                      std::min({row.Right - 1, above.Right, below.Right})};
        }
        // A row without an inside gets an empty one at its right end. Outline then paints the
        // whole row as its left part and nothing as its right part.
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
    auto paintPart = [&](int y, RowPart part) {
        if (!sector) {
            PaintRow(y, part, paint);
            return;
        }
        // Clipped to the bounds before the loop, as the sector is tested pixel by pixel and a
        // figure may be far wider than the surface.
        for (int x = std::max(part.Left, bounds.left); x < std::min(part.Right, bounds.right); ++x) {
            // Twice the way from the middle of the box to the centre of the pixel, which keeps
            // halves in whole numbers: in a box from 0 to 10, x = 5 gives 1. The y axis is turned
            // to point upwards, so sectors run anticlockwise on the screen.
            const POINT fromMiddle = {2 * x + 1 - figure.Box.left - figure.Box.right,
                                      figure.Box.top + figure.Box.bottom - 2 * y - 1};
            if (sector->Contains(fromMiddle))
                PaintRow(y, {x, x + 1}, paint);
        }
    };
    VisitRows(figure, [&](int y, RowPart row, RowPart inside) {
        paintPart(y, {row.Left, inside.Left});
        paintPart(y, {inside.Right, row.Right});
    });
}
