// What drawing and measuring of an axis read: one view of a scale, its numbers, pens and ticks.
#pragma once

#include "graph2d/Graph2DRecord.h"
#include "graph2d/core/Methods.h"
#include "platform/gdi/Objects.h"

#include <optional>
#include <string>
#include <vector>

// How the numbers of one scale are written and under which name the host is asked about them.
struct GridNumberStyle {
    const std::string &Format;
    const std::string &Template;
    NumberLayout &Layout; // measuring switches Grouping on, drawing reads it
    int Exponent = 0;     // power of ten taken out of the numbers; 0 none
    bool Negated = false;
    bool OfferedToHost = false;
    int Kind = 0;  // as CustomGridNumberRec.Kind
    int Index = 0; // as CustomGridNumberRec.Axis
};

// One number to write: by the style's format, or from digits that a logarithmic axis has made.
struct GridNumber {
    double Value = 0;        // as shown: sign and exponent are applied
    std::string Digits;      // empty: Value in the style's format
    double FractionStep = 0; // above 0: decimals become a fraction in this step
    bool ExponentSuffix = true;
};

struct GridNumberLabel {
    std::string Text;
    double Value = 0; // with the exponent undone, as hosts and hot spots report it
};

// One value scale of one band. Settings go by axis number, drawn values by band position, and some settings
// by the edge where the scale stands, which is the other one while the sides are swapped.
struct YSide {
    int Position;
    int Axis;
    AxisSide Side;
    AxisSide Edge;
    AxisScale &Settings;           // of this side
    const AxisScale &EdgeSettings; // of the edge: tick style, title; exponent of a logarithmic axis
    const DrawnScale &Drawn;
    const DrawnScale &EdgeDrawn; // whether the range of a logarithmic axis is ready
    GridNumberStyle Numbers;
    RECT Band;
    int TickLength;  // logical units
    int GroupOffset; // room of earlier axes in the same band, logical units; not 0: frame layer
    bool TicksExtended;
    bool OwnsGrid; // draws the lines across the graph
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
    int TickLength; // logical units
    int LineY;      // logical units
    bool Log;
    bool AtTop;     // where it stands after swapping
    bool TicksOnly; // only marks, repeated along the base line of a band
    bool TicksExtended;
    bool OwnsGrid;
};

struct AxisPens {
    Pen Grid;
    Pen Axis;
    Pen Extension; // minor ticks that run across the graph
    Pen MinorTick;
};

struct AxisTick {
    double Value;  // axis units
    double Offset; // from the start of the axis, logical units
    bool Major;
};

struct DecadeTick {
    double Value;
    double Log;
    double Multiplier; // Value = Multiplier x 10^Decade
    int Decade;
    int Decimals; // of the multiplier
    bool Minor;
    bool Numbered;
};

// Ticks of a linear axis over a length in logical units; steps in hundredths of an axis unit. Nothing when
// they would be too many or too close to draw.
std::optional<std::vector<AxisTick>> LinearTicks(const DrawnScale &scale, double tickStep, double labelStep,
                                                 double length, bool fromMinimum);

// Ticks of a logarithmic axis; both ranges in log10 units. Narrow ranges get finer multipliers.
std::vector<DecadeTick> DecadeTicks(const Range &drawn, const Range &numbered);

struct DateLabelStyle {
    bool Vertical;
    bool Upward;
    bool HotSpots;
    bool KeptInImage; // the start label may not leave the image at the bottom
};
