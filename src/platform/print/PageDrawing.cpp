/*
 * Draws a single drawing call on a cairo page as paths and glyphs. DrawOnPage makes a PageDrawing
 * for the call, and Draw saves the page's settings, adds the shape to the path, fills it and then
 * strokes the same path, so Fill has to leave that path in place. Text goes its own way: it is
 * laid out, turned and shown in runs of one typeface. Coordinates are device pixels, while
 * hatches, dots and thin dashes are measured in screen pixels. AddBox, AddEllipse and SetColor
 * change the page they are given and restore nothing.
 */
#include "platform/print/PageDrawing.h"

#include "platform/gdi/Dashes.h"
#include "platform/gdi/Fonts.h"
#include "platform/gdi/Typefaces.h"

#include <cairo-ft.h>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr double RightAngle = std::numbers::pi / 2;

// Keeps what a drawing step sets on the page from the next one.
class PageGuard {
public:
    // Clip, matrix, operator, color and dashes come back with cairo_restore, but the current path
    // does not: cairo keeps it apart from the saved state.
    explicit PageGuard(cairo_t *drawn) : page(drawn) { cairo_save(page); }
    ~PageGuard() { cairo_restore(page); }
    PageGuard(const PageGuard &) = delete;
    PageGuard &operator=(const PageGuard &) = delete;

private:
    cairo_t *const page;
};

// Part of an ellipse, clockwise. Angles are those of the circle that it is squeezed from.
struct Ellipse {
    double X, Y, Width, Height; // middle, radii

    explicit Ellipse(const RECT &box)
        : X((box.left + box.right) / 2.0), Y((box.top + box.bottom) / 2.0),
          Width(std::max((box.right - box.left) / 2.0, least)),
          Height(std::max((box.bottom - box.top) / 2.0, least))
    {
    }
    Ellipse(double x, double y, double width, double height)
        : X(x), Y(y), Width(std::max(width, least)), Height(std::max(height, least))
    {
    }

    void AddPart(cairo_t *page, double start, double end) const
    {
        // Points are transformed as they join the path, so the matrix can be put back at once.
        // Were it left squeezed, a later stroke would be squeezed too. If the path already has a
        // current point, cairo_arc first draws a line from there to the start of the arc.
        cairo_matrix_t before;
        cairo_get_matrix(page, &before);
        cairo_translate(page, X, Y);
        cairo_scale(page, Width, Height);
        cairo_arc(page, 0, 0, 1, start, end);
        cairo_set_matrix(page, &before);
    }
    // Dividing by the radii leads back to the circle: with radii 100 and 50, a ray 100 to the
    // right and 50 down has 45 degrees. As y grows downwards, angles grow clockwise.
    double AngleOf(POINT ray) const { return std::atan2((ray.y - Y) / Height, (ray.x - X) / Width); }

private:
    // A radius of 0 would give cairo a matrix without an inverse, which stops all further drawing
    // on the page, and would make AngleOf divide by 0.
    static constexpr double least = 0.01;
};

// What the pens and brushes of a screen look like, in its pixels.
constexpr int ScreenPixelsPerInch = 96;
constexpr double HatchDistance = 8;
constexpr int ThinLinesPerInch = 200;

class PageDrawing {
public:
    // At 600 pixels per inch, screenPixel is 6.25 and thinnest is 3. State and call are kept as
    // references and must outlive the object.
    PageDrawing(cairo_t *output, int pixelsPerInch, const ContextState &context, const DrawingCall &drawing)
        : page(output), screenPixel(double(pixelsPerInch) / ScreenPixelsPerInch),
          thinnest(double(pixelsPerInch) / ThinLinesPerInch), state(context), tools(context.Drawing),
          call(drawing), inverts(tools.ROP2 == R2_NOT),
          hasOutline(tools.Pen.LineStyle != Pen::Null && call.What != Shape::Fill &&
                     call.What != Shape::Pixel)
    {
    }

    void Draw()
    {
        const PageGuard guard(page);
        // A path left over from before would otherwise become part of this shape, as the guard
        // does not put it aside.
        cairo_new_path(page);
        // Text returns before the operator is set, so it is drawn in its own colors even when ROP2
        // asks for inverting.
        if (call.What == Shape::Text) {
            DrawText();
            return;
        }
        if (inverts)
            cairo_set_operator(page, CAIRO_OPERATOR_DIFFERENCE);
        // A line one pixel wide at x = 10 would cover 9.5 to 10.5; moved by half a pixel it fills
        // the pixel from 10 to 11.
        cairo_translate(page, shift, shift);
        AddShape();
        if (call.What == Shape::Pixel) {
            UseColor(tools.Pen.Color);
            cairo_fill(page);
        } else if (call.What != Shape::Polyline && call.What != Shape::Strokes && call.What != Shape::Arc) {
            Fill();
        }
        // Inverted areas get no seam cover, since painting the edge a second time would turn it
        // back to what it was.
        if (hasOutline)
            Stroke();
        else if (call.What == Shape::Polygon && tools.Brush.Fill == Brush::Kind::Solid && !inverts)
            CoverSeam();
    }

private:
    void AddShape()
    {
        switch (call.What) {
        case Shape::Polyline:
        case Shape::Polygon:
            AddLines(state.Map.ToPixels(call.Points));
            if (call.What == Shape::Polygon)
                cairo_close_path(page);
            break;
        case Shape::Strokes: {
            const std::span<const POINT> ends = state.Map.ToPixels(call.Points);
            // Points come in pairs, one line for each pair; an odd last point is left out.
            for (size_t i = 0; i + 1 < ends.size(); i += 2) {
                cairo_move_to(page, ends[i].x, ends[i].y);
                cairo_line_to(page, ends[i + 1].x, ends[i + 1].y);
            }
            break;
        }
        case Shape::Rectangle:
        case Shape::Fill:
            AddBox(page, Box());
            break;
        case Shape::RoundRect:
            AddRoundBox();
            break;
        case Shape::Ellipse:
            AddEllipse(page, Box());
            break;
        case Shape::Arc:
            AddArc();
            break;
        case Shape::Pixel: {
            const POINT pixel = state.Map.ToPixels(call.Points[0]);
            // The square is one screen pixel wide, around the middle of the device pixel. At 600
            // pixels per inch, edge is 2.625, so it runs from x - 2.625 to x + 3.625.
            const double edge = (screenPixel - 1) / 2;
            cairo_rectangle(page, pixel.x - edge, pixel.y - edge, screenPixel, screenPixel);
            break;
        }
        case Shape::Text:
            break;
        }
    }

    void AddLines(std::span<const POINT> pixels)
    {
        for (size_t i = 0; i < pixels.size(); ++i) {
            // Fractions are parts of a logical unit, hence the scaling. When there are some, they
            // are read by the index of the point, so there must be no fewer of them than points.
            const Fraction beyond = call.Fractions.empty() ? Fraction{} : call.Fractions[i];
            // On an empty path, cairo_line_to acts as a move, so the first point needs no case of
            // its own.
            cairo_line_to(page, pixels[i].x + beyond.X * state.Map.ScaleX(),
                          pixels[i].y + beyond.Y * state.Map.ScaleY());
        }
    }

    // Right and lower edge are left out: an outline runs through the pixels before them.
    RECT Box() const
    {
        const POINT a = state.Map.ToPixels(call.Points[0]), b = state.Map.ToPixels(call.Points[1]);
        // The corners may come in any order. From 10 to 20, an outline makes the right edge 19,
        // and its line of one pixel covers 19 to 20, so the shape ends where it would without one.
        // An empty box stays empty and does not turn inside out.
        const RECT box = {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)};
        return {box.left, box.top, std::max(box.right - hasOutline, box.left),
                std::max(box.bottom - hasOutline, box.top)};
    }

    void AddRoundBox()
    {
        const RECT box = Box();
        // The third point is the size of the corner ellipse, so it is scaled and not mapped like a
        // place. Mirrored maps have a negative scale, hence the absolute value. A corner 300 wide
        // in a box 100 wide is cut to 100, which gives a radius of 50.
        const double width =
            std::min(std::abs(call.Points[2].x * state.Map.ScaleX()), double(box.right - box.left)) / 2;
        const double height =
            std::min(std::abs(call.Points[2].y * state.Map.ScaleY()), double(box.bottom - box.top)) / 2;
        const double left = box.left + width, right = box.right - width;
        const double top = box.top + height, bottom = box.bottom - height;
        // The corners must follow each other clockwise: cairo joins each arc to the one before by
        // a straight line, and these lines are the sides of the box.
        Ellipse(right, top, width, height).AddPart(page, -RightAngle, 0);
        Ellipse(right, bottom, width, height).AddPart(page, 0, RightAngle);
        Ellipse(left, bottom, width, height).AddPart(page, RightAngle, 2 * RightAngle);
        Ellipse(left, top, width, height).AddPart(page, 2 * RightAngle, 3 * RightAngle);
        cairo_close_path(page);
    }

    // Counter-clockwise from one ray to the other; the whole ellipse when they are the same.
    void AddArc()
    {
        const Ellipse ellipse(Box());
        const double start = ellipse.AngleOf(state.Map.ToPixels(call.Points[2]));
        double end = ellipse.AngleOf(state.Map.ToPixels(call.Points[3]));
        // AddPart runs clockwise, so the arc is drawn backwards, from the end ray to the start
        // ray. With the start at 0 and the end at 90 degrees, the end becomes -270 and three
        // quarters are drawn. Equal angles lie a full turn apart afterwards.
        if (end >= start)
            end -= 4 * RightAngle;
        ellipse.AddPart(page, end, start);
    }

    // In white, the difference to what lies below is its opposite.
    void UseColor(COLORREF color) { SetColor(page, inverts ? 0xFFFFFF : color); }

    void Fill()
    {
        const Brush &brush = tools.Brush;
        if (brush.Fill == Brush::Kind::Hollow)
            return;
        cairo_set_fill_rule(page, tools.PolyFillMode == WINDING ? CAIRO_FILL_RULE_WINDING
                                                                : CAIRO_FILL_RULE_EVEN_ODD);
        const bool hasDots = brush.Fill == Brush::Kind::Dots;
        const bool isHatched = brush.Fill == Brush::Kind::Hatch && brush.Hatch >= Brush::Horizontal &&
                               brush.Hatch <= Brush::DiagonalCross;
        // An inverted area is inverted as a whole, whatever the pattern. A hatch number outside
        // the known range is filled with the plain brush color.
        if (inverts || !(hasDots || isHatched)) {
            UseColor(brush.Color);
            cairo_fill_preserve(page);
            return;
        }
        // Opaque mode paints the ground between the lines or dots; otherwise what lies below stays
        // visible there.
        if (tools.BkMode == OPAQUE) {
            SetColor(page, tools.BkColor);
            cairo_fill_preserve(page);
        }
        // cairo_clip uses up the path, and the pattern builds paths of its own, so Stroke would
        // have nothing left without this copy.
        cairo_path_t *const shape = cairo_copy_path(page);
        {
            const PageGuard guard(page);
            cairo_clip(page);
            cairo_translate(page, -shift, -shift); // patterns do not depend on the pen
            if (hasDots)
                DrawDots();
            else
                DrawHatch();
        }
        // Done after the guard has ended: the copy holds coordinates from before the patterns
        // moved back by shift, so it must be added under that same matrix.
        cairo_new_path(page);
        cairo_append_path(page, shape);
        cairo_path_destroy(shape);
    }

    struct Area {
        double Left, Top, Right, Bottom;
    };
    Area ClippedArea() const
    {
        Area area = {};
        // The extents are in the page's pixels and limit how many pattern lines are drawn; the
        // clip itself cuts them to the shape.
        cairo_clip_extents(page, &area.Left, &area.Top, &area.Right, &area.Bottom);
        return area;
    }

    // Lines over the whole page, so that those of areas side by side meet.
    void DrawHatch()
    {
        const Area area = ClippedArea();
        // Lines are counted from the origin of the page and not from the edge of the area. With a
        // distance of 8, horizontal lines lie at 4, 12, 20; an area from 21 on starts its loop at
        // 16, which gives a line at 20 and then 28.
        const double distance = HatchDistance * screenPixel, middle = distance / 2;
        const auto eachLine = [distance](double first, double last, auto draw) {
            for (double place = std::floor(first / distance) * distance; place <= last; place += distance)
                draw(place);
        };
        const auto line = [this](double x1, double y1, double x2, double y2) {
            cairo_move_to(page, x1, y1);
            cairo_line_to(page, x2, y2);
        };
        const int hatch = tools.Brush.Hatch;
        if (hatch == Brush::Horizontal || hatch == Brush::Cross)
            eachLine(area.Top - middle, area.Bottom,
                     [&](double y) { line(area.Left, y + middle, area.Right, y + middle); });
        if (hatch == Brush::Vertical || hatch == Brush::Cross)
            eachLine(area.Left - middle, area.Right,
                     [&](double x) { line(x + middle, area.Top, x + middle, area.Bottom); });
        // Here x stands for the difference of both coordinates, the same all along a line that
        // falls to the right. An area 100 wide and 50 high at the origin needs values from -50 to
        // 100.
        if (hatch == Brush::ForwardDiagonal || hatch == Brush::DiagonalCross)
            eachLine(area.Left - area.Bottom, area.Right - area.Top,
                     [&](double x) { line(x + area.Top, area.Top, x + area.Bottom, area.Bottom); });
        // Along these lines it is the sum of both coordinates that stays the same.
        if (hatch == Brush::BackwardDiagonal || hatch == Brush::DiagonalCross)
            eachLine(area.Left + area.Top, area.Right + area.Bottom,
                     [&](double x) { line(x - area.Top, area.Top, x - area.Bottom, area.Bottom); });
        SetColor(page, tools.Brush.Color);
        cairo_set_line_width(page, screenPixel);
        cairo_stroke(page);
    }

    // Lines of long gaps and short dashes.
    void DrawDots()
    {
        const Area area = ClippedArea();
        const double distance = HatchDistance * screenPixel, size = 2 * screenPixel;
        const double dashes[] = {size, distance - size};
        // At 96 pixels per inch the distance is 8 and the size 2, so a row starts at -5 for an
        // area from 0. Dots cover 3 to 5, then 11 to 13, which puts them in the middle of fields
        // of 8. Dashes begin anew with each cairo_move_to, so the rows line up.
        const double left = std::floor(area.Left / distance) * distance - (distance + size) / 2;
        for (double y = std::floor(area.Top / distance) * distance; y <= area.Bottom; y += distance) {
            cairo_move_to(page, left, y + distance / 2);
            cairo_line_to(page, area.Right, y + distance / 2);
        }
        SetColor(page, tools.TextColor);
        cairo_set_line_width(page, size);
        cairo_set_dash(page, dashes, 2, 0);
        cairo_stroke(page);
    }

    // Where areas meet, smooth edges would let what lies below them shine through: each reaches a little
    // under the next.
    void CoverSeam()
    {
        // Fill has left the path and the brush color on the page, and both are used here. Half of
        // the line's width reaches outside the area.
        cairo_set_line_width(page, screenPixel);
        cairo_stroke(page);
    }

    void Stroke()
    {
        const Pen &pen = tools.Pen;
        const int width = state.PenWidth();
        cairo_set_line_width(page, std::max<double>(width, thinnest));
        // Wide solid pens get round ends and corners; the others keep cairo's square ends and
        // pointed corners.
        if (width > 1 && !pen.IsDashed()) {
            cairo_set_line_cap(page, CAIRO_LINE_CAP_ROUND);
            cairo_set_line_join(page, CAIRO_LINE_JOIN_ROUND);
        } else if (pen.IsDashed()) {
            // The whole line is drawn in the background color first, still without a dash pattern,
            // so that the gaps show it. The path is kept for the dashes on top.
            if (tools.BkMode == OPAQUE) {
                UseColor(tools.BkColor);
                cairo_stroke_preserve(page);
            }
            DashPattern pattern = DashesOf(pen);
            // Lengths are multiples of the pen's width, but at least of a screen pixel. At 600
            // pixels per inch, a pen of 1 pixel uses 6.25 and a pen of 10 pixels uses 10.
            for (double &length : pattern.Lengths)
                length *= std::max<double>(screenPixel, width);
            cairo_set_dash(page, pattern.Lengths, pattern.Count, 0);
        }
        UseColor(pen.Color);
        cairo_stroke(page);
    }

    void DrawText()
    {
        // The scales go in without their sign, so a mirrored map moves the text but does not
        // mirror its letters.
        const TextLine line = LayText(tools.Font, call.Text, tools.TextAlign, std::abs(state.Map.ScaleX()),
                                      std::abs(state.Map.ScaleY()));
        const auto fill = [this](const TextLine::Box &box, COLORREF color) {
            cairo_rectangle(page, box.Left, box.Top, box.Right - box.Left, box.Bottom - box.Top);
            SetColor(page, color);
            cairo_fill(page);
        };
        const POINT at = state.Map.ToPixels(call.Points[0]);
        // The layout is placed relative to the reference point, so the page moves there before it
        // turns. The angle comes in tenths of a degree, counter-clockwise, while cairo turns
        // clockwise: 450 becomes -45 degrees, a line rising to the right.
        cairo_translate(page, at.x, at.y);
        cairo_rotate(page, -tools.Font.Escapement() * RightAngle / 900);
        if (tools.BkMode == OPAQUE)
            fill(line.Cell, tools.BkColor);
        fill(line.Underline, tools.TextColor);
        // Cairo shows glyphs of one font at a time. Letters with the faces A, A, B, A make three
        // runs, and no run is empty, as next starts behind first.
        for (size_t first = 0, next; first < line.Letters.size(); first = next) {
            for (next = first + 1;
                 next < line.Letters.size() && line.Letters[next].Face == line.Letters[first].Face;)
                ++next;
            ShowLetters(line, line.Letters.subspan(first, next - first));
        }
    }

    // Letters of one face. The font file goes into the document, so that the text can be searched and copied.
    void ShowLetters(const TextLine &line, std::span<const PlacedLetter> letters)
    {
        const Typeface &face = *letters[0].Face;
        // Without a loaded font file, the letters of this run are left out.
        if (!face.File)
            return;
        FcPattern *file = FcPatternCreate();
        FcPatternAddString(file, FC_FILE, reinterpret_cast<const FcChar8 *>(face.FileName.c_str()));
        FcPatternAddInteger(file, FC_INDEX, face.Index);
        FcPatternAddBool(file, FC_EMBOLDEN, face.IsThickened);
        cairo_font_face_t *font = cairo_ft_font_face_create_for_pattern(file);
        // Cairo has its own copy of the pattern, and the page holds on to the font, so both can be
        // given up here.
        FcPatternDestroy(file);
        cairo_set_font_face(page, font);
        cairo_font_face_destroy(font);

        const double width = line.Size * line.Stretch;
        // Slanting adds a share of y to x. Points above the baseline have a negative y, so the
        // negative factor moves them to the right.
        const cairo_matrix_t matrix = {width,     0, face.IsSlanted ? -width * SlantOfLetters : 0,
                                       line.Size, 0, 0};
        cairo_set_font_matrix(page, &matrix);
        std::vector<cairo_glyph_t> glyphs;
        for (const PlacedLetter &letter : letters)
            glyphs.push_back({letter.Glyph, letter.X, letter.Y});
        SetColor(page, tools.TextColor);
        cairo_show_glyphs(page, glyphs.data(), int(glyphs.size()));
    }

    cairo_t *const page;
    const double screenPixel;
    const double thinnest; // a line that can still be seen on paper
    const ContextState &state;
    const DrawingState &tools;
    const DrawingCall &call;
    // These must stay declared before shift, whose initial value reads hasOutline, and after tools
    // and call, which they read themselves.
    const bool inverts, hasOutline;
    // Lines run through the middle of pixels; those of an even width reach one pixel farther up and to the
    // left.
    const double shift = hasOutline && state.PenWidth() % 2 ? 0.5 : 0;
};

} // namespace

void DrawOnPage(cairo_t *page, int pixelsPerInch, const ContextState &state, const DrawingCall &call)
{
    PageDrawing(page, pixelsPerInch, state, call).Draw();
}

void AddBox(cairo_t *page, const RECT &box)
{
    cairo_rectangle(page, box.left, box.top, box.right - box.left, box.bottom - box.top);
}

void AddEllipse(cairo_t *page, const RECT &box)
{
    // A full turn starting at the right. The path should have no current point before, or a line
    // from there to the start would be added.
    Ellipse(box).AddPart(page, 0, 4 * RightAngle);
    cairo_close_path(page);
}

void SetColor(cairo_t *page, COLORREF color, double opacity)
{
    constexpr double full = 255;
    cairo_set_source_rgba(page, Red(color) / full, Green(color) / full, Blue(color) / full, opacity);
}
