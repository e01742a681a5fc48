#include "platform/gdi/SurfaceTarget.h"

#include "platform/gdi/Curves.h"
#include "platform/gdi/Raster.h"
#include "platform/gdi/TextPainting.h"

#include <algorithm>

namespace {

// Everything but letters, which are left to Qt's painter.
class PixelDrawing {
public:
    PixelDrawing(Surface &surface, const ContextState &context, const DrawingCall &drawing)
        : raster(surface, context, context.PenWidth()), state(context), pen(context.Drawing.Pen),
          call(drawing), isDashed(pen.IsDashed() && context.PenWidth() == 1)
    {
    }

    void Draw()
    {
        switch (call.What) {
        case Shape::Polyline:
            raster.Polyline(state.Map.ToPixels(call.Points));
            break;
        case Shape::Polygon:
            raster.DrawPolygon(state.Map.ToPixels(call.Points));
            break;
        case Shape::Rectangle:
        case Shape::RoundRect:
        case Shape::Ellipse:
            DrawFigure();
            break;
        case Shape::Arc:
            DrawArc();
            break;
        case Shape::Pie:
            DrawPie();
            break;
        case Shape::Pixel:
            raster.SetPixel(state.Map.ToPixels(call.Points[0]));
            break;
        case Shape::Fill:
            raster.FillRect(Box());
            break;
        case Shape::Text:
            break;
        }
    }

private:
    RECT Box() const
    {
        const POINT a = Near(state.Map.ToPixels(call.Points[0])),
                    b = Near(state.Map.ToPixels(call.Points[1]));
        return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)};
    }

    ::Figure Figure() const
    {
        ::Figure figure = {Box()};
        const POINT size = {figure.Box.right - figure.Box.left, figure.Box.bottom - figure.Box.top};
        if (call.What == Shape::RoundRect) {
            figure.Corner = {
                std::min(int(std::abs(call.Points[2].x) * std::abs(state.Map.ScaleX())), size.x),
                std::min(int(std::abs(call.Points[2].y) * std::abs(state.Map.ScaleY())), size.y)};
        } else if (call.What != Shape::Rectangle) {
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
                figure = figure.Grown(0, -1);
            raster.Fill(figure);
            return;
        }
        if (call.What == Shape::Rectangle && !isDashed && state.PenWidth() == 1) {
            raster.DrawRectangle(figure.Box);
            return;
        }
        raster.FillInside(figure);
        if (!isDashed)
            raster.Outline(figure);
        else if (call.What == Shape::Rectangle)
            DrawDashedFrame(figure.Box);
        else
            DrawDashedCurve(figure);
    }

    // The ellipse of the corners, its quarters moved apart into the corners of the box.
    void DrawDashedCurve(const ::Figure &figure)
    {
        const RECT &box = figure.Box;
        const POINT size = figure.Corner, middle = {box.left + size.x / 2, box.top + size.y / 2};
        std::vector<POINT> &points =
            CurvePoints({box.left, box.top, box.left + size.x, box.top + size.y}, {}, {});
        for (POINT &point : points) {
            point.x += point.x < middle.x ? 0 : box.right - box.left - size.x;
            point.y += point.y < middle.y ? 0 : box.bottom - box.top - size.y;
        }
        raster.Polyline(points);
    }

    void DrawDashedFrame(const RECT &box)
    {
        const int right = box.right - 1, bottom = box.bottom - 1;
        const POINT corners[] = {
            {box.left, box.top}, {right, box.top}, {right, bottom}, {box.left, bottom}, {box.left, box.top}};
        raster.Polyline(corners);
    }

    void DrawArc()
    {
        const RECT box = Box();
        const POINT start = state.Map.ToPixels(call.Points[2]), end = state.Map.ToPixels(call.Points[3]);
        if (isDashed) {
            raster.Polyline(CurvePoints(box, start, end));
        } else if (pen.LineStyle != Pen::Null) {
            const Sector sector = {Ray(box, start), Ray(box, end)};
            raster.Outline(Figure(), sector.IsFull() ? nullptr : &sector);
        }
    }

    static POINT Ray(const RECT &box, POINT through)
    {
        const POINT point = Near(through);
        return {2 * point.x - box.left - box.right + 1, box.top + box.bottom - 1 - 2 * point.y};
    }

    void DrawPie()
    {
        const RECT box = Box();
        std::vector<POINT> &corners =
            CurvePoints(box, state.Map.ToPixels(call.Points[2]), state.Map.ToPixels(call.Points[3]));
        corners.push_back({(box.left + box.right) / 2, (box.top + box.bottom) / 2});
        raster.DrawPolygon(corners);
    }

    Raster raster;
    const ContextState &state;
    const Pen &pen;
    const DrawingCall &call;
    const bool isDashed;
};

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
    constexpr int screenDensity = 96;
    return surface ? DeviceMetrics{surface->Width(), surface->Height(), screenDensity, screenDensity}
                   : DeviceMetrics{0, 0, screenDensity, screenDensity};
}

DeviceContext *CreateSurfaceContext(std::shared_ptr<Surface> surface)
{
    return new DeviceContext(std::make_unique<SurfaceTarget>(std::move(surface)));
}
