#include "platform/gdi/SurfaceTarget.h"

#include "platform/gdi/Curves.h"
#include "platform/gdi/Raster.h"

#include <algorithm>

namespace {

// A drawing call as pixels. Letters and outlines wider than a pixel are left to Qt's painter.
class PixelDrawing {
public:
    PixelDrawing(Surface &surface, const ContextState &context, const DrawingCall &drawing)
        : raster(surface, context), state(context), pen(context.Drawing.Pen), call(drawing),
          isWide(pen.LineStyle != Pen::Null && context.PenWidth() > 1)
    {
    }

    // False when the outline, or all of it, is still to be drawn.
    bool Draw()
    {
        switch (call.What) {
        case Shape::Polyline:
            if (!isWide)
                raster.Polyline(state.Map.ToPixels(call.Points));
            return !isWide;
        case Shape::Polygon:
            return DrawPolygon(state.Map.ToPixels(call.Points));
        case Shape::Rectangle:
            return DrawRectangle();
        case Shape::RoundRect:
        case Shape::Ellipse:
            return DrawFigure();
        case Shape::Arc:
            return DrawArc();
        case Shape::Pie:
            return DrawPie();
        case Shape::Pixel:
            raster.SetPixel(state.Map.ToPixels(call.Points[0]));
            return true;
        case Shape::Fill:
            raster.FillRect(Box());
            return true;
        case Shape::Text:
            return false;
        }
        return true;
    }

private:
    RECT Box() const
    {
        const POINT a = Near(state.Map.ToPixels(call.Points[0])),
                    b = Near(state.Map.ToPixels(call.Points[1]));
        return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)};
    }

    bool DrawPolygon(std::span<const POINT> corners)
    {
        raster.FillPolygon(corners);
        if (isWide)
            return false;
        raster.Polyline(corners);
        const POINT closing[] = {corners.back(), corners.front()};
        raster.Polyline(closing);
        return true;
    }

    // Without an outline a rectangle is one pixel smaller: hosts count on both.
    bool DrawRectangle()
    {
        const RECT box = Box();
        if (pen.LineStyle == Pen::Null) {
            raster.FillRect({box.left, box.top, box.right - 1, box.bottom - 1});
            return true;
        }
        return DrawFigure();
    }

    Raster::Figure Figure() const
    {
        Raster::Figure figure = {Box()};
        const POINT size = {figure.Box.right - figure.Box.left, figure.Box.bottom - figure.Box.top};
        if (call.What == Shape::RoundRect) {
            figure.Corner = {std::min(int(std::abs(call.Points[2].x) * state.Map.ScaleX()), size.x),
                             std::min(int(std::abs(call.Points[2].y) * state.Map.ScaleY()), size.y)};
        } else if (call.What != Shape::Rectangle) {
            figure.Corner = size;
        }
        return figure;
    }

    bool DrawFigure()
    {
        const Raster::Figure figure = Figure();
        if (isWide || pen.LineStyle == Pen::Null) {
            raster.Fill(figure);
            return !isWide;
        }
        raster.FillInside(figure);
        if (!pen.IsDashed())
            raster.Outline(figure);
        else if (call.What == Shape::Ellipse)
            raster.Polyline(CurvePoints(figure.Box, {}, {}));
        else
            DrawDashedFrame(figure.Box);
        return true;
    }

    void DrawDashedFrame(const RECT &box)
    {
        const int right = box.right - 1, bottom = box.bottom - 1;
        const POINT corners[] = {
            {box.left, box.top}, {right, box.top}, {right, bottom}, {box.left, bottom}, {box.left, box.top}};
        raster.Polyline(corners);
    }

    bool DrawArc()
    {
        if (isWide)
            return false;
        const RECT box = Box();
        const POINT start = state.Map.ToPixels(call.Points[2]), end = state.Map.ToPixels(call.Points[3]);
        if (pen.IsDashed()) {
            raster.Polyline(CurvePoints(box, start, end));
        } else if (pen.LineStyle != Pen::Null) {
            const Raster::Sector sector = {Ray(box, start), Ray(box, end)};
            raster.Outline(Figure(), &sector);
        }
        return true;
    }

    // From the middle of the box, in half pixels, upwards.
    static POINT Ray(const RECT &box, POINT through)
    {
        const POINT point = Near(through);
        return {2 * point.x - box.left - box.right + 1, box.top + box.bottom - 1 - 2 * point.y};
    }

    bool DrawPie()
    {
        const RECT box = Box();
        std::vector<POINT> corners =
            CurvePoints(box, state.Map.ToPixels(call.Points[2]), state.Map.ToPixels(call.Points[3]));
        corners.push_back({(box.left + box.right) / 2, (box.top + box.bottom) / 2});
        return DrawPolygon(corners);
    }

    Raster raster;
    const ContextState &state;
    const Pen &pen;
    const DrawingCall &call;
    const bool isWide;
};

} // namespace

void SurfaceTarget::Draw(const ContextState &state, const DrawingCall &call)
{
    if (!surface || surface->IsEmpty() || PixelDrawing(*surface, state, call).Draw())
        return;
    if (call.What == Shape::Text) {
        PainterTarget::Draw(state, call);
        return;
    }
    ContextState outline = state;
    outline.Drawing.Brush = Brush::Hollow();
    PainterTarget::Draw(outline, call);
}

QPainter *SurfaceTarget::Open(const ContextState &state)
{
    return surface && !surface->IsEmpty() ? &surface->Painter(state.Clip) : nullptr;
}

DeviceMetrics SurfaceTarget::Metrics() const
{
    constexpr int screenDensity = 96;
    return surface ? DeviceMetrics{surface->Width(), surface->Height(), screenDensity, screenDensity}
                   : DeviceMetrics{0, 0, screenDensity, screenDensity};
}

DeviceContext *CreateSurfaceContext(std::shared_ptr<Surface> surface)
{
    return new DeviceContext(std::make_unique<SurfaceTarget>(std::move(surface)));
}
