/*
 * Paints a text in three layers: the background cell where it is opaque, then the underline, then
 * the letters over both. PaintText brings reference point and scales to pixels and has the text
 * laid out level; TextPainter turns it by the font's escapement. Boxes and letters are placed
 * around the reference point, turned first and moved to the surface last. Right angles work with
 * whole pixels, other directions with sine and cosine.
 */
#include "platform/gdi/TextPainting.h"

#include "platform/gdi/Fonts.h"
#include "platform/gdi/Letters.h"
#include "platform/gdi/Raster.h"

#include <array>
#include <cmath>
#include <numbers>

namespace {

constexpr int FullTurn = 4 * RightAngle;

// Rounded down, but for what only the computation has lost.
int Quarters(double pixels)
{
    // Counts in 64ths and adds one, so that up to a 64th may be missing: 0.2499 gives 15 + 1 = 16
    // and thus quarter 1, but 0.2 gives 13 and quarter 0.
    return (int(std::floor(pixels * 64)) + 1) >> 4;
}

// A text turns about the upper left corner of the pixel at its reference point.
class TextPainter {
public:
    TextPainter(Surface &pixels, const ContextState &context, POINT at, int escapement)
        : surface(pixels), state(context), reference(at),
          direction((escapement % FullTurn + FullTurn) % FullTurn), isUpright(direction % RightAngle == 0),
          cosine(std::cos(direction * std::numbers::pi / (2 * RightAngle))),
          sine(std::sin(direction * std::numbers::pi / (2 * RightAngle)))
    {
        state.Drawing.ROP2 = R2_COPYPEN;
    }

    void Draw(const TextLine &line)
    {
        const DrawingState &tools = state.Drawing;
        if (tools.BkMode == OPAQUE)
            Fill(line.Cell, tools.BkColor);
        Fill(line.Underline, tools.TextColor);
        Raster raster(surface, state, 1);
        for (const PlacedLetter &letter : line.Letters)
            DrawLetter(raster, letter, line);
    }

private:
    POINT OnSurface(POINT point) const { return {reference.x + point.x, reference.y + point.y}; }
    POINT Turned(double x, double y) const
    {
        // y grows downwards, so positive angles turn counterclockwise: at one RightAngle the point
        // (10, 0) comes to (0, -10), above the reference point.
        return {int(std::lround(x * cosine + y * sine)), int(std::lround(y * cosine - x * sine))};
    }
    RECT TurnedUpright(RECT pixels) const
    {
        for (int turn = 0; turn < direction / RightAngle; ++turn)
            pixels = QuarterTurned(pixels);
        return pixels;
    }

    void Fill(const TextLine::Box &box, COLORREF color)
    {
        state.Drawing.Brush = Brush::Solid(color);
        Raster raster(surface, state, 1);
        if (isUpright) {
            // Edges are rounded before the turns, which then work on whole pixels.
            const RECT rect = TurnedUpright({int(std::lround(box.Left)), int(std::lround(box.Top)),
                                             int(std::lround(box.Right)), int(std::lround(box.Bottom))});
            const POINT first = OnSurface({rect.left, rect.top}), last = OnSurface({rect.right, rect.bottom});
            raster.FillRect({first.x, first.y, last.x, last.y});
            return;
        }
        const std::array<POINT, 4> corners = {
            OnSurface(Turned(box.Left, box.Top)), OnSurface(Turned(box.Right, box.Top)),
            OnSurface(Turned(box.Right, box.Bottom)), OnSurface(Turned(box.Left, box.Bottom))};
        raster.FillPolygon(corners);
    }

    void DrawLetter(Raster &raster, const PlacedLetter &letter, const TextLine &line)
    {
        const double x = isUpright ? letter.X : letter.X * cosine + letter.Y * sine;
        const double y = isUpright ? std::round(letter.Y) : letter.Y * cosine - letter.X * sine;
        // The upper bits are the pixel and the lowest two the quarter in it, also left of zero: x
        // = -0.1 gives -1, which is pixel -1 and quarter 3.
        const POINT quarters = {Quarters(x), Quarters(y)};
        POINT place = {quarters.x >> 2, quarters.y >> 2};
        if (isUpright) {
            const RECT corner = TurnedUpright({place.x, place.y, place.x, place.y});
            place = {corner.left, corner.top};
        }
        place = OnSurface(place);
        const LetterLook look = {letter.Face,  letter.Glyph, line.Size,
                                 line.Stretch, direction,    {quarters.x & 3, quarters.y & 3}};
        // The bounds are the surface as seen from the letter's place.
        raster.PaintLetter(
            FindLetter(look, {-place.x, -place.y, surface.Width() - place.x, surface.Height() - place.y}),
            place, state.Drawing.TextColor);
    }

    Surface &surface;
    ContextState state;
    const POINT reference;
    // Must stay declared before isUpright, cosine and sine, whose initializers read it.
    const int direction;
    const bool isUpright; // turned by right angles only
    const double cosine, sine;
};

} // namespace

void PaintText(Surface &surface, const ContextState &state, const DrawingCall &text)
{
    const DrawingState &tools = state.Drawing;
    const double density = state.Map.Density;
    // Sizes take the scales without their signs, so a mirrored map gives no negative ones. The
    // call must have at least one point.
    TextPainter(surface, state, Near(state.Map.ToPixels(text.Points[0])), tools.Font.Escapement())
        .Draw(LayText(tools.Font, text.Text, tools.TextAlign, std::abs(state.Map.ScaleX()) * density,
                      std::abs(state.Map.ScaleY()) * density));
}
