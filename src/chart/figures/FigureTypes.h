// The types of graph annotations: what each draws, with which pen, how large, and where the mouse finds it.
#pragma once

#include "chart/Shapes.h"
#include "platform/gdi/Objects.h"

struct ChartRecord;

enum class Figure {
    None,
    Symbol,
    Pointer, // from the text to the point
    LineStart,
    LineEnd,
    FirstCorner,
    SecondCorner,
    Rectangle, // this and the next two lie between the corners
    RoundRect,
    Ellipse,
    KeptFree,   // no text may stand between the corners
    FirstPoint, // of a polygon or polyline
    NextPoint,
    Polygon, // these two store a last point and draw all
    Polyline,
    FirstText, // of a text in several parts
    NextText,
    TextBlock // draws that text
};

enum class FigureSize { Text, Small, Medium, Large, Pointer, Marker };

enum class ClickArea { None, Box, Corners, Sides, Text, Segment };

struct FigurePen {
    int Style;
    float Thickness; // in thick lines; 0 is a thin one
};

struct FigureType {
    int First, Last; // codes without the choice of the scale
    Figure Shape;
    FigureSize Size;
    ClickArea Area;
    const FigurePen *Pens = nullptr; // one for every code of hollow figures; null: thin, and filled
    int FirstSymbol = 0;             // point symbol of the first code
};

const FigureType &FindFigureType(int code);

// Half the size of a figure in logical units.
Extent HalfSizeOf(FigureSize size, const ChartRecord &chart);

// Such entries prepare what later ones draw.
inline bool PreparesOthers(Figure shape)
{
    switch (shape) {
    case Figure::LineStart:
    case Figure::LineEnd:
    case Figure::FirstCorner:
    case Figure::SecondCorner:
    case Figure::FirstPoint:
    case Figure::NextPoint:
    case Figure::FirstText:
    case Figure::NextText:
        return true;
    default:
        return false;
    }
}
