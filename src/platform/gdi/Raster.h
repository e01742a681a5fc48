// Figures drawn pixel by pixel on a surface. Everything that has a brush or a pen of one pixel is drawn here:
// each pixel belongs to exactly one of two neighbours, none is touched twice, and nothing is allocated.
#pragma once

#include "platform/gdi/DrawingTarget.h"
#include "platform/gdi/Surface.h"

#include <span>

// Farther away, products of distances would not fit into 64 bits.
constexpr int FarthestPixel = 1 << 29;
POINT Near(POINT pixel); // moved to there when it is farther

// Pixels of one row, right exclusive.
struct RowPart {
    int Left, Right;
};

class Raster {
public:
    Raster(Surface &surface, const ContextState &state);

    // The points are pixels. A line leaves out its last pixel; a polygon owns the pixels on its left and
    // upper edges, not those on its right and lower ones.
    void Polyline(std::span<const POINT> points);
    void FillPolygon(std::span<const POINT> corners);
    void FillRect(const RECT &rect);
    void SetPixel(POINT pixel);

    // A figure given by its rows, which overlap each other: a rectangle, an ellipse, or one with round
    // corners. The rows from Top to Bottom say which pixels they have; the outline lies on those at the edge.
    struct Figure {
        RECT Box;
        POINT Corner = {}; // size of the corner ellipse; that of the box makes an ellipse
        RowPart Row(int y) const;
    };
    void Fill(const Figure &figure);
    void FillInside(const Figure &figure); // what the outline leaves free
    // Only the part of the outline that lies counter-clockwise from one ray to the other, when there are any.
    struct Sector {
        POINT Start, End; // from the middle of the box, in half pixels, y upwards
    };
    void Outline(const Figure &figure, const Sector *sector = nullptr);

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

    RowPart ClipRow(int y) const;
    void PaintRow(int y, RowPart part, const Paint &paint);
    void PutPen(int x, int y, uint32_t color);
    void DrawLine(POINT from, POINT to, unsigned &phase);
    template <class Visitor> void VisitRows(const Figure &figure, Visitor visit);

    Surface &surface;
    const DrawingState &tools;
    const std::optional<RECT> ellipse; // of the clip area
    RECT bounds;                       // of the clip area on the surface
};
