#include "platform/gdi/PainterTarget.h"

#include "platform/gdi/Fonts.h"

#include <QPainter>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

QColor Color(COLORREF color)
{
    return QColor(Red(color), Green(color), Blue(color));
}

// One drawing call on its way to the painter.
class ShapePainter {
public:
    ShapePainter(QPainter &output, const ContextState &context, const DrawingCall &drawing)
        : painter(output), state(context), tools(context.Drawing), call(drawing)
    {
    }

    void Draw()
    {
        painter.setCompositionMode(tools.ROP2 == R2_NOT && call.What != Shape::Text
                                       ? QPainter::RasterOp_NotDestination
                                       : QPainter::CompositionMode_SourceOver);
        switch (call.What) {
        case Shape::Polyline:
            Outline(Points());
            break;
        case Shape::Polygon:
            DrawPolygon();
            break;
        case Shape::Rectangle:
            DrawRectangle();
            break;
        case Shape::RoundRect:
            DrawRoundRect();
            break;
        case Shape::Ellipse:
            SelectTools();
            painter.drawEllipse(Inner());
            break;
        case Shape::Arc:
            DrawArc(false);
            break;
        case Shape::Pie:
            DrawArc(true);
            break;
        case Shape::Pixel:
            DrawPixel();
            break;
        case Shape::Fill:
            Fill(Box());
            break;
        case Shape::Text:
            DrawText();
            break;
        }
    }

private:
    std::vector<QPoint> &Points()
    {
        static std::vector<QPoint> points;
        points.clear();
        for (const POINT &point : call.Points) {
            const POINT pixel = state.Map.ToPixels(point);
            points.emplace_back(pixel.x, pixel.y);
        }
        return points;
    }

    // Right and bottom exclusive, corners in any order.
    QRect Box() const
    {
        const POINT a = state.Map.ToPixels(call.Points[0]), b = state.Map.ToPixels(call.Points[1]);
        return QRect(QPoint(std::min(a.x, b.x), std::min(a.y, b.y)),
                     QPoint(std::max(a.x, b.x) - 1, std::max(a.y, b.y) - 1));
    }
    // Qt draws an outline through the corners of a rectangle, which makes the figure one pixel larger.
    QRect Inner() const { return Box().adjusted(0, 0, -1, -1); }

    int PenWidth() const
    {
        return std::max(1,
                        int(std::lround(tools.Pen.Width * std::min(state.Map.ScaleX(), state.Map.ScaleY()))));
    }

    QPen OutlinePen() const
    {
        if (tools.Pen.LineStyle == Pen::Null)
            return Qt::NoPen;
        const int width = PenWidth();
        QPen pen(Color(tools.Pen.Color), width, Qt::SolidLine, width > 1 ? Qt::RoundCap : Qt::FlatCap,
                 Qt::RoundJoin);
        if (width > 1)
            return pen;
        // Lengths of dashes and gaps in pixels.
        switch (tools.Pen.LineStyle) {
        case Pen::Dash:
            pen.setDashPattern({18, 6});
            break;
        case Pen::Dot:
            pen.setDashPattern({3, 3});
            break;
        case Pen::DashDot:
            pen.setDashPattern({9, 6, 3, 6});
            break;
        case Pen::DashDotDot:
            pen.setDashPattern({9, 3, 3, 3, 3, 3});
            break;
        default:
            break;
        }
        return pen;
    }

    QBrush FillBrush() const
    {
        constexpr Qt::BrushStyle hatches[] = {Qt::HorPattern,   Qt::VerPattern,   Qt::FDiagPattern,
                                              Qt::BDiagPattern, Qt::CrossPattern, Qt::DiagCrossPattern};
        switch (tools.Brush.Fill) {
        case Brush::Kind::Hollow:
            return Qt::NoBrush;
        case Brush::Kind::Hatch:
            if (tools.Brush.Hatch >= 0 && tools.Brush.Hatch < int(std::size(hatches)))
                return QBrush(Color(tools.Brush.Color), hatches[tools.Brush.Hatch]);
            break;
        case Brush::Kind::Dots:
            return QBrush(Color(tools.TextColor), Qt::Dense6Pattern);
        case Brush::Kind::Solid:
            break;
        }
        return Color(tools.Brush.Color);
    }

    void SelectTools()
    {
        SelectBackground();
        painter.setPen(OutlinePen());
        painter.setBrush(FillBrush());
    }

    void SelectBackground()
    {
        const bool isOpaque = tools.BkMode == OPAQUE || tools.Brush.Fill == Brush::Kind::Dots;
        painter.setBackgroundMode(isOpaque ? Qt::OpaqueMode : Qt::TransparentMode);
        painter.setBackground(Color(tools.BkColor));
    }

    void Outline(const std::vector<QPoint> &points)
    {
        SelectBackground();
        painter.setPen(OutlinePen());
        painter.drawPolyline(points.data(), int(points.size()));
    }

    void DrawPolygon()
    {
        std::vector<QPoint> &points = Points();
        SelectBackground();
        painter.setPen(Qt::NoPen);
        painter.setBrush(FillBrush());
        painter.drawPolygon(points.data(), int(points.size()),
                            tools.PolyFillMode == WINDING ? Qt::WindingFill : Qt::OddEvenFill);
        points.push_back(points.front());
        Outline(points);
    }

    void Fill(const QRect &box)
    {
        SelectBackground();
        if (tools.Brush.Fill != Brush::Kind::Hollow && box.isValid())
            painter.fillRect(box, FillBrush());
    }

    void DrawRectangle()
    {
        const QRect box = Box();
        if (!box.isValid())
            return;
        if (tools.Pen.LineStyle == Pen::Null) {
            Fill(box.adjusted(0, 0, -1, -1));
            return;
        }
        Fill(PenWidth() > 1 ? box : box.adjusted(1, 1, -1, -1));
        painter.setPen(OutlinePen());
        painter.setBrush(Qt::NoBrush);
        painter.drawRect(Inner());
    }

    void DrawRoundRect()
    {
        SelectTools();
        painter.drawRoundedRect(Inner(), std::abs(call.Points[2].x) * state.Map.ScaleX() / 2,
                                std::abs(call.Points[2].y) * state.Map.ScaleY() / 2);
    }

    void DrawArc(bool isPie)
    {
        const QRect box = Inner();
        const QPointF center = QRectF(box).center();
        // In the circle that the ellipse is squeezed from, counter-clockwise in sixteenths of a degree.
        auto angle = [&](POINT ray) {
            const POINT end = state.Map.ToPixels(ray);
            const double x = (end.x - center.x()) / std::max(1, box.width());
            const double y = (center.y() - end.y) / std::max(1, box.height());
            return int(std::lround(std::atan2(y, x) * 180 * 16 / std::numbers::pi));
        };
        constexpr int fullCircle = 360 * 16;
        const int start = angle(call.Points[2]);
        int span = angle(call.Points[3]) - start;
        if (span <= 0)
            span += fullCircle;
        SelectTools();
        if (isPie)
            painter.drawPie(box, start, span);
        else
            painter.drawArc(box, start, span);
    }

    void DrawPixel()
    {
        const POINT pixel = state.Map.ToPixels(call.Points[0]);
        painter.fillRect(pixel.x, pixel.y, 1, 1, Color(tools.Pen.Color));
    }

    void DrawText()
    {
        painter.setBackgroundMode(Qt::TransparentMode);
        const POINT at = state.Map.ToPixels(call.Points[0]);
        LoadedFont::Placement place;
        place.X = at.x;
        place.Y = at.y;
        place.ScaleX = state.Map.ScaleX();
        place.ScaleY = state.Map.ScaleY();
        place.Align = tools.TextAlign;
        place.Color = Color(tools.TextColor).rgb();
        place.IsOpaque = tools.BkMode == OPAQUE;
        place.BackColor = Color(tools.BkColor).rgb();
        Load(tools.Font).Draw(painter, call.Text, place);
    }

    QPainter &painter;
    const ContextState &state;
    const DrawingState &tools;
    const DrawingCall &call;
};

} // namespace

void PainterTarget::Draw(const ContextState &state, const DrawingCall &call)
{
    if (QPainter *painter = Open(state))
        ShapePainter(*painter, state, call).Draw();
}
