/*
 * Draws the calls of a context into the pixels of a surface. SurfaceTarget::Draw sends text to
 * PaintText and offers other shapes to the stamp, which either copies a known figure or leaves it
 * to DrawPixels. There a short-lived PixelDrawing turns the points of the call into pixels and
 * chooses the raster's methods by shape and pen. Thin dashed outlines are followed as polylines,
 * while other outlines are left to the raster as figures.
 */
#include "platform/gdi/SurfaceTarget.h"

#include "platform/gdi/Curves.h"
#include "platform/gdi/Raster.h"
#include "platform/gdi/TextPainting.h"

#include <algorithm>

namespace {

// Everything but letters, which are left to Qt's painter.
class PixelDrawing {
public:
    // A dashed pen wider than one unit does not count as dashed here, so figures and arcs take the
    // way of solid pens. The initializer of isDashed reads pen, which therefore has to be declared
    // before it.
    PixelDrawing(Surface &surface, const ContextState &context, const DrawingCall &drawing)
        : raster(surface, context, context.PenWidth()), state(context), pen(context.Drawing.Pen),
          call(drawing), thinLine(PixelsOf(1, context.Map.Density)),
          isDashed(pen.IsDashed() && context.PenWidth() == 1)
    {
    }

    void Draw()
    {
        switch (call.What) {
        case Shape::Polyline:
            raster.Polyline(state.Map.ToPixels(call));
            break;
        case Shape::Strokes: {
            const std::span<const POINT> ends = state.Map.ToPixels(call.Points);
            // Each pair of points is a line of its own; a single point left over at the end is
            // skipped.
            for (size_t i = 0; i + 1 < ends.size(); i += 2)
                raster.Polyline(ends.subspan(i, 2));
            break;
        }
        case Shape::Polygon:
            raster.DrawPolygon(state.Map.ToPixels(call));
            break;
        case Shape::Rectangle:
        case Shape::RoundRect:
        case Shape::Ellipse:
            DrawFigure();
            break;
        case Shape::Arc:
            DrawArc();
            break;
        case Shape::Pixel:
            SetPixel();
            break;
        case Shape::Fill:
            raster.FillRect(Box());
            break;
        // Text has been painted by SurfaceTarget::Draw before it could come here.
        case Shape::Text:
            break;
        }
    }

private:
    void SetPixel()
    {
        // Both edges of the unit are converted, not its size, so its block of pixels ends where
        // that of the next unit begins.
        const POINT unit = Near(state.Map.ToUnits(call.Points[0]));
        raster.SetPixels(state.Map.PixelsOf({unit.x, unit.y, unit.x + 1, unit.y + 1}));
    }

    // Smaller by some units on the right and below.
    RECT Box(int less = 0) const
    {
        // The two corners may come in any order. They are sorted first, so that less is taken from
        // the right and lower edges, in units and before the conversion to pixels.
        const POINT a = Near(state.Map.ToUnits(call.Points[0])), b = Near(state.Map.ToUnits(call.Points[1]));
        return state.Map.PixelsOf(RECT{std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x) - less,
                                       std::max(a.y, b.y) - less});
    }
    // For the places of a thin pen, which covers pixels to the right and below them.
    RECT CurveBox() const
    {
        // With a thin line of 2 pixels, a box from 0 to 20 becomes 0 to 19; with 1 pixel it stays
        // as it is.
        const RECT box = Box();
        return {box.left, box.top, box.right - thinLine + 1, box.bottom - thinLine + 1};
    }

    ::Figure Figure() const
    {
        ::Figure figure = {Box()};
        const POINT size = {figure.Box.right - figure.Box.left, figure.Box.bottom - figure.Box.top};
        if (call.What == Shape::RoundRect) {
            const auto corner = [this](int length, double scale) {
                return PixelsOf(int(std::abs(length) * std::abs(scale)), state.Map.Density);
            };
            // Corners larger than the box are cut to its size, at which they meet.
            figure.Corner = {std::min(corner(call.Points[2].x, state.Map.ScaleX()), size.x),
                             std::min(corner(call.Points[2].y, state.Map.ScaleY()), size.y)};
        } else if (call.What != Shape::Rectangle) {
            // An ellipse, and the one an arc is part of, is all corner; a rectangle keeps the
            // empty one.
            figure.Corner = size;
        }
        return figure;
    }

    void DrawFigure()
    {
        ::Figure figure = Figure();
        if (pen.LineStyle == Pen::Null) {
            // Hosts count on a rectangle that is one pixel smaller without its outline.
            if (call.What == Shape::Rectangle)
                figure.Box = Box(1);
            raster.Fill(figure);
            return;
        }
        // Has to come before FillInside, since DrawRectangle paints the brush as well.
        if (call.What == Shape::Rectangle && !isDashed) {
            raster.DrawRectangle(figure.Box);
            return;
        }
        raster.FillInside(figure);
        if (!isDashed) {
            raster.Outline(figure);
        } else if (call.What == Shape::Rectangle) {
            DrawDashedFrame(figure.Box);
        } else {
            // The same shrinking as in CurveBox, as the points are again places of a thin pen.
            const ::Figure curve = figure.Grown(0, 1 - thinLine);
            raster.Polyline(RoundBoxPoints(curve.Box, curve.Corner));
        }
    }

    void DrawDashedFrame(const RECT &box)
    {
        // The pen covers thinLine pixels from its place on: in a box that ends at 20, a line of 2
        // pixels is put at 18 and covers 18 and 19. The first corner is repeated to close the
        // frame.
        const int right = box.right - thinLine, bottom = box.bottom - thinLine;
        const POINT corners[] = {
            {box.left, box.top}, {right, box.top}, {right, bottom}, {box.left, bottom}, {box.left, box.top}};
        raster.Polyline(corners);
    }

    void DrawArc()
    {
        const RECT box = Box();
        const POINT start = state.Map.ToPixels(call.Points[2]), end = state.Map.ToPixels(call.Points[3]);
        if (isDashed) {
            raster.Polyline(CurvePoints(CurveBox(), start, end));
        } else if (pen.LineStyle != Pen::Null) {
            // Two equal rays make a full turn, for which the whole outline is drawn without a
            // sector. A null pen draws nothing.
            const Sector sector = {Ray(box, start), Ray(box, end)};
            raster.Outline(Figure(), sector.IsFull() ? nullptr : &sector);
        }
    }

    // Doubling avoids fractions, and thinLine moves the point to the middle of the pen. In a box
    // from 0 to 20 with a line of 1 pixel, the point (20, 0) gives (21, 19).
    POINT Ray(const RECT &box, POINT through) const
    {
        const POINT point = Near(through);
        return {2 * point.x - box.left - box.right + thinLine, box.top + box.bottom - thinLine - 2 * point.y};
    }

    Raster raster;
    const ContextState &state;
    const Pen &pen;
    const DrawingCall &call;
    const int thinLine; // pixels
    const bool isDashed;
};

// Also handed to the stamp as its way to draw a figure, so it must not go through the stamp
// itself.
void DrawPixels(Surface &surface, const ContextState &state, const DrawingCall &call)
{
    PixelDrawing(surface, state, call).Draw();
}

} // namespace

void SurfaceTarget::Draw(const ContextState &state, const DrawingCall &call)
{
    if (!surface || surface->IsEmpty())
        return;
    if (call.What == Shape::Text)
        PaintText(*surface, state, call);
    else if (!stamp.Put(*surface, state, call, DrawPixels))
        DrawPixels(*surface, state, call);
}

DeviceMetrics SurfaceTarget::Metrics() const
{
    // The density reported stays the same whatever that of the surface is, as the sizes are given
    // in units. Without a surface they are 0.
    constexpr int screenDensity = 96;
    return surface ? DeviceMetrics{surface->UnitsAcross(), surface->UnitsDown(), screenDensity, screenDensity}
                   : DeviceMetrics{0, 0, screenDensity, screenDensity};
}

DeviceContext *CreateSurfaceContext(std::shared_ptr<Surface> surface)
{
    return new DeviceContext(std::make_unique<SurfaceTarget>(std::move(surface)));
}
