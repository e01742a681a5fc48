/*
 * Carries out drawing calls with a QPainter, turning GDI's rules for coordinates, pens, brushes,
 * arcs and text into Qt's. PainterTarget::Draw opens a painter for the context's state and hands
 * it to a short-lived ShapePainter, which sets the modes and tools and then draws one shape. Text
 * takes a path of its own that moves and turns the painter and puts it back afterwards. SetClip is
 * separate: it changes the clipping of a painter, and Draw does not call it itself.
 */
#include "platform/gdi/PainterTarget.h"

#include "platform/gdi/TextPaths.h"
#include "platform/gdi/ToolCache.h"
#include "platform/kernel/Processor.h"

#include <QPainter>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <tuple>

namespace {

QColor Color(COLORREF color)
{
    return QColor(Red(color), Green(color), Blue(color));
}

// One drawing call on its way to the painter.
class ShapePainter {
public:
    // Keeps references only, so painter, state and call have to outlive the object.
    ShapePainter(QPainter &output, const ContextState &context, const DrawingCall &drawing)
        : painter(output), state(context), tools(context.Drawing), call(drawing)
    {
    }

    void Draw()
    {
        // Set on every call, because the painter keeps the mode of the call before. R2_NOT inverts
        // the pixels below a shape; text is painted normally even then.
        painter.setCompositionMode(tools.ROP2 == R2_NOT && call.What != Shape::Text
                                       ? QPainter::RasterOp_NotDestination
                                       : QPainter::CompositionMode_SourceOver);
        if (call.What == Shape::Text) {
            DrawText();
            return;
        }
        // A dots brush needs the background colour between its dots, so it turns on opaque mode
        // whatever BkMode says. The gaps of a dashed outline in the same call are then filled,
        // too.
        const bool isOpaque = tools.BkMode == OPAQUE || tools.Brush.Fill == Brush::Kind::Dots;
        painter.setBackgroundMode(isOpaque ? Qt::OpaqueMode : Qt::TransparentMode);
        painter.setBackground(Color(tools.BkColor));
        painter.setPen(OutlinePen());
        painter.setBrush(FillBrush());
        switch (call.What) {
        case Shape::Polyline:
            painter.drawPolyline(Points(), int(call.Points.size()));
            break;
        case Shape::Polygon:
            painter.drawPolygon(Points(), int(call.Points.size()),
                                tools.PolyFillMode == WINDING ? Qt::WindingFill : Qt::OddEvenFill);
            break;
        case Shape::Rectangle:
            painter.drawRect(OutlineBox());
            break;
        case Shape::RoundRect:
            // The third point is no position but the width and height of the corner ellipse. Qt
            // wants radii, hence the halves: 20 by 10 at scale 1 gives 10 and 5.
            painter.drawRoundedRect(OutlineBox(), std::abs(call.Points[2].x) * state.Map.ScaleX() / 2,
                                    std::abs(call.Points[2].y) * state.Map.ScaleY() / 2);
            break;
        case Shape::Ellipse:
            painter.drawEllipse(OutlineBox());
            break;
        case Shape::Arc:
        case Shape::Pie:
            DrawArc();
            break;
        case Shape::Pixel:
            painter.fillRect(QRect(Points()[0], QSize(1, 1)), Color(tools.Pen.Color));
            break;
        case Shape::Fill:
            // A fill has no outline, so the pixel that OutlineBox takes off at the right and
            // bottom is added again.
            painter.fillRect(OutlineBox().adjusted(0, 0, 1, 1), FillBrush());
            break;
        case Shape::Text:
            break;
        }
    }

private:
    const QPoint *Points() const
    {
        // The cast relies on both types being an x followed by a y of the same width; the
        // assertion checks only the total size.
        static_assert(sizeof(QPoint) == sizeof(POINT));
        return reinterpret_cast<const QPoint *>(state.Map.ToPixels(call.Points).data());
    }

    // Right and bottom are exclusive: Qt's outline goes through the corners of a rectangle.
    QRect OutlineBox() const
    {
        // The corners may come in any order. From (10, 10) to (20, 20) the box is 9 by 9, and its
        // one-pixel outline covers the pixels 10 to 19.
        const POINT a = state.Map.ToPixels(call.Points[0]), b = state.Map.ToPixels(call.Points[1]);
        return QRect(std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x) - 1,
                     std::abs(a.y - b.y) - 1);
    }

    const QPen &OutlinePen() const
    {
        // The cache is never deleted, so no pen is destroyed while the process exits. Whatever the
        // function below reads has to be part of the key, or calls with different tools would
        // share a pen.
        static auto &pens = *new ToolCache<std::tuple<int, int, COLORREF>, QPen>;
        const int style = tools.Pen.LineStyle, width = state.PenWidth();
        return pens.Get({style, width, tools.Pen.Color}, [&]() -> QPen {
            if (style == Pen::Null)
                return Qt::NoPen;
            // Only thin pens can be dashed: a Dash pen 3 pixels wide draws a solid line with round
            // ends.
            if (width > 1)
                return QPen(Color(tools.Pen.Color), width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin);
            constexpr Qt::PenStyle styles[] = {Qt::SolidLine, Qt::DashLine, Qt::DotLine, Qt::DashDotLine,
                                               Qt::DashDotDotLine};
            // IsDashed also keeps the index within the table, since any other style number gets a
            // solid line.
            return QPen(Color(tools.Pen.Color), width, tools.Pen.IsDashed() ? styles[style] : Qt::SolidLine,
                        Qt::FlatCap);
        });
    }

    const QBrush &FillBrush() const
    {
        static auto &brushes = *new ToolCache<std::tuple<Brush::Kind, int, COLORREF>, QBrush>;
        const bool hasDots = tools.Brush.Fill == Brush::Kind::Dots;
        const COLORREF color = hasDots ? tools.TextColor : tools.Brush.Color;
        // Brushes without a hatch all use -1, so a leftover Hatch value does not split their cache
        // entries. A hatch number outside the table paints solid.
        const int hatch = tools.Brush.Fill == Brush::Kind::Hatch ? tools.Brush.Hatch : -1;
        return brushes.Get({tools.Brush.Fill, hatch, color}, [&]() -> QBrush {
            constexpr Qt::BrushStyle hatches[] = {Qt::HorPattern,   Qt::VerPattern,   Qt::FDiagPattern,
                                                  Qt::BDiagPattern, Qt::CrossPattern, Qt::DiagCrossPattern};
            if (tools.Brush.Fill == Brush::Kind::Hollow)
                return Qt::NoBrush;
            if (hasDots)
                return QBrush(Color(color), Qt::Dense7Pattern);
            return QBrush(Color(color),
                          hatch >= 0 && hatch < int(std::size(hatches)) ? hatches[hatch] : Qt::SolidPattern);
        });
    }

    void DrawArc()
    {
        const QRect box = OutlineBox();
        const QPointF center = QRectF(box).center();
        // In the circle that the ellipse is squeezed from, counter-clockwise in sixteenths of a degree.
        auto angle = [&](POINT ray) {
            const POINT end = state.Map.ToPixels(ray);
            // Multiplying by the other side of the box undoes the squeezing, and y is flipped
            // because pixel rows count downwards. In a box 200 by 100, a ray 100 right and 50 up
            // gives 10000 and 10000, thus 45 degrees or 720. The minimum of 1 keeps a flat box
            // from wiping out a direction.
            const double x = (end.x - center.x()) * std::max(1, box.height());
            const double y = (center.y() - end.y) * std::max(1, box.width());
            return int(std::lround(std::atan2(y, x) * 180 * 16 / std::numbers::pi));
        };
        constexpr int fullCircle = 360 * 16;
        const int start = angle(call.Points[2]);
        int span = angle(call.Points[3]) - start;
        // The arc runs counter-clockwise from the first ray to the second. From 1440 to -1440 the
        // difference is -2880, which becomes 2880, a half circle. Equal rays give the whole
        // ellipse.
        if (span <= 0)
            span += fullCircle;
        if (call.What == Shape::Pie)
            painter.drawPie(box, start, span);
        else
            painter.drawArc(box, start, span);
    }

    void DrawText()
    {
        // The scales go in without their sign, so a mirrored mapping does not mirror the letters.
        const TextLine line = LayText(tools.Font, call.Text, tools.TextAlign, std::abs(state.Map.ScaleX()),
                                      std::abs(state.Map.ScaleY()));
        const auto fill = [this](const TextLine::Box &box, COLORREF color) {
            painter.fillRect(QRectF(QPointF(box.Left, box.Top), QPointF(box.Right, box.Bottom)),
                             Color(color));
        };
        const QTransform before = painter.transform();
        const POINT at = state.Map.ToPixels(call.Points[0]);
        // The text is laid out around its own origin, so the painter moves there first and then
        // turns about that point. Qt turns clockwise, hence the minus: an escapement of 900
        // becomes -90, and the text runs upwards.
        painter.translate(at.x, at.y);
        painter.rotate(-tools.Font.Escapement() / 10.0);
        // The cell comes first, or it would cover the underline and the letters.
        if (tools.BkMode == OPAQUE)
            fill(line.Cell, tools.BkColor);
        fill(line.Underline, tools.TextColor);
        // Only the letters are smoothed; it is switched off again so that later shapes keep hard
        // edges.
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillPath(PathOf(line), Color(tools.TextColor));
        painter.setRenderHint(QPainter::Antialiasing, false);
        painter.setTransform(before);
    }

    QPainter &painter;
    const ContextState &state;
    const DrawingState &tools;
    const DrawingCall &call;
};

} // namespace

void SetClip(QPainter &painter, const Clip &clip)
{
    if (!clip) {
        painter.setClipping(false);
        return;
    }
    const RECT &bounds = clip->Bounds;
    // This QRect constructor includes its second corner while the bounds exclude theirs: a right
    // edge of 100 makes 99 the last column.
    const QRect rect(QPoint(bounds.left, bounds.top), QPoint(bounds.right - 1, bounds.bottom - 1));
    if (clip->Ellipse) {
        const RECT &box = *clip->Ellipse;
        const QRegion ellipse(box.left, box.top, box.right - box.left, box.bottom - box.top,
                              QRegion::Ellipse);
        // With an ellipse, only pixels inside both it and the bounds can be painted.
        painter.setClipRegion(ellipse & rect);
    } else {
        painter.setClipRect(rect);
    }
}

void PainterTarget::Draw(const ContextState &state, const DrawingCall &call)
{
    // Without a painter the call is dropped silently.
    if (QPainter *painter = Open(state)) {
        ShapePainter(*painter, state, call).Draw();
        ReleaseWideRegisters();
    }
}
