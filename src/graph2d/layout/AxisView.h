// What drawing and measuring of an axis read: one view of a scale, its numbers, pens and ticks.
#pragma once

#include "chart/axes/GridNumber.h"
#include "chart/axes/NumberWriter.h"
#include "graph2d/Graph2DRecord.h"
#include "graph2d/core/Methods.h"
#include "platform/gdi/Objects.h"

#include <optional>
#include <string>
#include <vector>

class BaseGrph;

// What an axis shows, as hosts set it in AxisScale.Display: 0 all, 1 no numbers, 2 no title, 3 neither, 4
// only the title, 5 nothing, 6 (Y axes) numbers inside the graph and no title.

// The codes of axes that lie outside the graph as a whole.
constexpr bool ShowsScale(int display)
{
    return display <= 3;
}
constexpr bool ShowsTicks(int display)
{
    return ShowsScale(display) || display == 6;
}
constexpr bool ShowsNumbers(int display)
{
    return display == 0 || display == 2 || display == 6;
}
// Numbers outside the graph take a strip beside it.
constexpr bool HasNumberStrip(int display)
{
    return display == 0 || display == 2;
}
// Major ticks then end at the axis line: there is no number that they would lead to.
constexpr bool WithoutNumbers(int display)
{
    return display == 1 || display == 3;
}
constexpr bool ShowsTitle(int display)
{
    return display == 0 || display == 1 || display == 4;
}
constexpr int HiddenAxis = 5;
constexpr int NumbersAtEdge = 6; // Y numbers stand inside the graph
// AxisScale.TickStyle
enum TickStyle { TicksInside = 0, TicksOutside = 1, NoMinorTicks = 2 };

// One value scale of one band. Settings go by axis number, drawn values by band position, and some settings
// by the edge where the scale stands, which is the other one while the sides are swapped.
struct YSide {
    int Position;
    int Axis;
    AxisSide Side;
    AxisSide Edge;
    AxisScale &Settings;           // of this side
    const AxisScale &EdgeSettings; // of the edge: tick style and title
    const DrawnScale &Drawn;
    int Display; // as AxisScale.Display
    GridNumberStyle Numbers;
    RECT Band;
    int TickLength;  // logical units
    int GroupOffset; // room of earlier axes in the same band, logical units; not 0: frame layer
    bool TicksExtended;
    bool OwnsGrid; // draws the lines across the graph

    double FractionStep() const; // for GridNumber; 0 while the numbers have decimals
    // At the right a tick would read as the sign of the number behind it.
    int GapAfterTick(const BaseGrph &chart) const;
};

// One X axis, ready to draw or to measure.
struct XSide {
    XAxisKind Kind;
    int Index; // of an extra axis, else 0
    const DrawnScale &Drawn;
    GridNumberStyle Numbers;
    int Display;    // as AxisScale.Display
    COLORREF Color; // 1 desk foreground
    int TickStyle;  // as AxisScale.TickStyle, of the place where the axis stands
    int LineY;      // logical units
    bool Log;
    bool AtTop;     // where it stands after swapping
    bool TicksOnly; // only marks, repeated along the base line of a band
    bool TicksExtended;
    bool OwnsGrid;

    bool IsExtra() const { return Kind == XAxisKind::ExtraBottom || Kind == XAxisKind::ExtraTop; }
};

// Size of horizontal numbers along an axis: smaller ones where the widest would not fit between two labels. A
// template with a comma asks for thousands separators, which the style then has.
CharSize FitNumbersAcross(BaseGrph &chart, const DrawnScale &drawn, GridNumberStyle &style);

struct AxisPens {
    Pen Grid;
    Pen Axis;
    Pen Extension; // minor ticks that run across the graph
    Pen MinorTick;
};

// How the labels of a date axis stand.
struct DateLabelStyle {
    TextDirection Direction;
    bool HotSpots;
    bool Above = false; // the graph
};
