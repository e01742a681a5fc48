// What a plotting method is asked to draw, and what the walk over subsets and points hands to it.
#pragma once

#include "graph2d/Graph2DRecord.h"
#include "graph2d/core/Methods.h"

#include <vector>

class BaseGrph;

// Running heights of one band's stack, one entry per shown point: see StackScale. The image build owns one
// for bars and one for areas, because a stack may take several plotting calls.
struct StackBuild {
    std::vector<double> Positive;
    std::vector<double> Negative;
    std::vector<std::vector<POINT>>
        Outlines;                           // areas: the upper edges so far, drawn when the stack is complete
    std::vector<std::vector<POINT>> Values; // the places on them that have a value
    bool Hangs = true;                      // areas: none lies above the zero line
};

// What one plotting call draws and where.
struct PlotCall {
    static constexpr int AllSubsets = -1;

    DeviceContext &Target;
    StackBuild &Stack;               // read and continued by stacked methods only
    const NCUIntArray &Points;       // points to draw, in order
    int Position;                    // band, an index into VisibleAxes
    PlotMethod Method;               // without the axis choice
    int SubsetPosition = AllSubsets; // place in the band's subset list of the first subset to draw
    int RunLength = 1;               // places drawn together from there on
    bool Comparison = false;         // draws the comparison subsets instead of the others
    bool Partial = false;            // redraws a range of points into an image that stays
};

using PlotFunction = void (*)(BaseGrph &chart, const PlotCall &call);

// A row of a chart type's table of methods. Methods without a row draw nothing.
struct PlotTableRow {
    PlotMethod Method;
    PlotFunction Draw;
    bool ForComparison = false; // comparison subsets may use it too
};

// The scales that a subset is drawn against.
struct SubsetAxes {
    const DrawnScale &X;
    const DrawnScale &Y;
    double XUnitsPerValue; // X's own, except for right-hand subsets of a PGraph
    bool TopX;
    AxisSide Side;
};

// Which setting replaces the shades of a monochrome chart by black or white once every subset has an entry.
enum class MonochromeRule { Shades, LineTypes, PointTypes };

struct PlottedSubset {
    int Subset;
    int Place; // in the band's subset list
    SubsetAxes Axes;
    COLORREF Color;
    bool OwnColors;  // its points take their colours from PointColors
    bool OwnSymbols; // its points take their symbols from PointSymbols
};

struct PlottedPoint {
    int Point;
    int Cell;      // index into the data arrays
    double XValue; // data values, before any logarithm
    double YValue;
    int X; // logical units, clamped
    int Y;
};

// Kept during one drawing pass, so that marks close to the last one are left out.
struct DataMarks {
    Extent MarkerSize;
    RECT LastHotSpot{0, 0, 1, 1};
    RECT LastLabelArea{0, 0, 1, 1};
};

// A place in the graph, in client pixels and in axis values.
struct GraphPlace {
    int Axis; // drawing position for value to pixel; axis number for pixel to value, -1 over none
    int X;
    int Y;
    double XValue;
    double YValue;
};
