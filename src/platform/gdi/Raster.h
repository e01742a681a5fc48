// Drawing pixel by pixel on a surface. Neighbours share no pixel and leave none
// between them, and nothing is allocated.
#pragma once

#include "platform/gdi/DrawingTarget.h"
#include "platform/gdi/Letters.h"
#include "platform/gdi/Surface.h"

#include <algorithm>
#include <cwchar>
#include <span>

// Farther away, products of distances would not fit into 64 bits.
constexpr int FarthestPixel = 1 << 28;
inline POINT Near(POINT pixel) // moved to there when it is farther
{
    return {std::clamp(pixel.x, -FarthestPixel, FarthestPixel),
            std::clamp(pixel.y, -FarthestPixel, FarthestPixel)};
}

constexpr uint32_t ColorBits = 0x00FFFFFF;
inline uint32_t PixelOf(COLORREF color)
{
    return 0xFF000000u | uint32_t(Red(color)) << 16 | uint32_t(Green(color)) << 8 | uint32_t(Blue(color));
}

// Pixels of one row, right exclusive.
struct RowPart {
    int Left, Right;
};
// Those whose middle lies in the ellipse. The first and last row have some, too.
RowPart EllipseRow(const RECT &box, int y);

// A rectangle, an ellipse that fills its box, or a rectangle with round corners.
struct Figure {
    RECT Box;
    POINT Corner = {}; // size of the ellipse that the corners are cut from

    RowPart Row(int y) const;
    Figure Grown(int before, int after) const; // pixels on the left and upper, and on the other sides
};

// Where an arc begins and ends, counter-clockwise: rays from the middle of its box, in half pixels, y
// upwards. Two equal rays make a full turn.
struct Sector {
    POINT Start, End;

    bool Contains(POINT fromMiddle) const;
    bool IsFull() const { return Start.x == End.x && Start.y == End.y; }
};

// The C library fills long runs with the widest stores that the processor has.
inline void FillPixels(uint32_t *pixels, int count, uint32_t color)
{
    static_assert(sizeof(wchar_t) == sizeof(uint32_t));
    constexpr int longRun = 16;
    if (count >= longRun) {
        std::wmemset(reinterpret_cast<wchar_t *>(pixels), wchar_t(color), size_t(count));
        return;
    }
    for (int i = 0; i < count; ++i)
        pixels[i] = color;
}

class Raster {
public:
    // The width of the pen is given in units of the output, all places in pixels.
    Raster(Surface &surface, const ContextState &state, int penWidth);

    // A thin line, of one unit, leaves out its last one; wider ones have round ends.
    void Polyline(std::span<const POINT> points);
    void DrawPolygon(std::span<const POINT> corners); // brush and pen
    // A polygon owns the pixels on its left and upper edges, not those on its right and lower ones.
    void FillPolygon(std::span<const POINT> corners);
    void FillRect(const RECT &rect);
    void SetPixels(const RECT &rect); // with the pen

    void Fill(const Figure &figure);
    void FillInside(const Figure &figure); // what its outline leaves free
    void Outline(const Figure &figure, const Sector *sector = nullptr);
    void DrawRectangle(const RECT &rect); // the most frequent figure: brush and solid pen in one go

    void FillPartly(const RECT &rect, COLORREF color, int cover); // of 255
    void PaintLetter(const LetterShape &shape, POINT place, COLORREF color);

    // What lies beyond the edge of the source is left as it is. Source and surface may be the same.
    void Copy(const RECT &to, Surface &source, POINT from);

private:
    // A colour, or a pattern of eight rows with eight pixels each.
    struct Paint {
        uint32_t Ink = 0;
        uint32_t Gap = 0;
        const uint8_t *Pattern = nullptr;
        bool FillsGaps = false;
        bool Inverts = false;
    };
    Paint BrushPaint() const;
    Paint PenPaint() const;

    RowPart ClipRow(int y) const;
    void PaintRow(int y, RowPart part, const Paint &paint)
    {
        if (y < bounds.top || y >= bounds.bottom)
            return;
        const int left = std::max(part.Left, bounds.left), right = std::min(part.Right, bounds.right);
        if (paint.Pattern || paint.Inverts || ellipse) {
            PaintSpecialRow(y, {left, right}, paint);
            return;
        }
        FillPixels(surface.Row(y) + left, right - left, paint.Ink);
    }
    void PaintSpecialRow(int y, RowPart part, const Paint &paint);
    template <class HasInk> void PaintPattern(uint32_t *row, RowPart part, const Paint &paint, HasInk hasInk);
    bool HatchesAt(int x, int y) const; // on a dense screen
    void PaintRect(const RECT &rect, const Paint &paint);
    // For areas under a line. False for a polygon that has to be filled row by row. An outline in the colour
    // of the area is drawn in the same go.
    bool FillColumns(std::span<const POINT> corners, bool withOutline);
    static constexpr int StripWidth = 8; // columns filled together
    void FillStrip(int left, const int *tops, const int *bottoms);
    template <class Visitor> void VisitRows(const Figure &figure, Visitor visit);

    template <class Ink> struct InEllipse;
    template <class Ink> void DrawThinLines(std::span<const POINT> points, Ink ink);
    template <class Ink> void DrawColumns(std::span<const POINT> points, Ink ink);
    template <class Ink> void FollowLines(std::span<const POINT> points, int line, Ink ink);
    void DrawWideLines(std::span<const POINT> points);
    void DrawWideDashes(std::span<const POINT> points);
    void DrawStrip(POINT from, POINT to, const Paint &paint);

    Surface &surface;
    const DrawingState &tools;
    const double density;
    const int thinLine;                // pixels
    const int penWidth, penBefore;     // pixels, and how many of them lie before the pen's place
    const std::optional<RECT> ellipse; // of the clip area
    RECT bounds;                       // of the clip area on the surface
};
