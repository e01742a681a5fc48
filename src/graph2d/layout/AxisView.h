// What drawing and measuring of an axis read: one view of a scale, its numbers, pens and ticks.
#pragma once

#include "chart/Rounding.h"
#include "graph2d/Graph2DRecord.h"
#include "graph2d/core/Methods.h"
#include "platform/gdi/Objects.h"

#include <optional>
#include <string>
#include <vector>

class BaseGrph;

// Places in HotSpotLists.
constexpr size_t TitlesAndNumbers = 3, AxesAndSeparators = 4;

// Directions of axis texts, as fonts take them.
enum TextDirection { LevelText = 0, UpwardText = 900, DownwardText = 2700 };

// What an axis shows, as hosts set it in AxisScale.Display.
constexpr bool ShowsTicks(int display)
{
    return display <= 3 || display == 6;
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

// Reads the texts around the numbers and their pattern from the host's template.
NumberLayout ReadNumberTemplate(const std::string &numberTemplate, char separator);

// How the numbers of one scale are written and under which name the host is asked about them.
struct GridNumberStyle {
    const std::string &Format;
    const std::string &Template;
    const NumberLayout &Layout;
    int Exponent = 0;        // power of ten taken out of the numbers; 0 none
    bool DataScaled = false; // the data already are divided by it
    bool Negated = false;
    bool Grouped = false; // thousands are separated
    bool OfferedToHost = false;
    int Kind = 0;  // as CustomGridNumberRec.Kind
    int Index = 0; // as CustomGridNumberRec.Axis

    // A value of the axis as its number shows it: sign and exponent applied.
    double Shown(double value) const;
};

// One number to write: by the style's format, or from digits that the caller has made.
struct GridNumber {
    double Value = 0;        // as shown, see GridNumberStyle::Shown
    std::string Digits = {}; // empty: Value in the style's format
    double FractionStep = 0; // above 0: decimals become a fraction in this step
    bool ExponentSuffix = true;
};

struct GridNumberLabel {
    std::string Text;
    double Value = 0; // with the exponent undone, as hosts and hot spots report it
};

// The pieces of a number that are drawn side by side. Most numbers are all Mantissa; a power of ten has an
// Exponent, which stands raised in a smaller font.
struct NumberPieces {
    std::string Prefix = {};
    std::string Mantissa = {};
    std::string Exponent = {};
    std::string Suffix = {};

    std::string OnBaseLine() const { return Prefix + Mantissa + Suffix; }
};
inline CharSize PowerSize(CharSize numbers) // of the raised exponent
{
    return {Scaled(numbers.Height, 0.7f), Scaled(numbers.Width, 0.7f)};
}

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
    bool Marked; // gets a mark; minor ones only while the axis has few decades
    bool Numbered;
};

// Ticks of a linear axis over a length in logical units; steps in hundredths of an axis unit. Nothing when
// they would be too many or too close to draw.
std::optional<std::vector<AxisTick>> LinearTicks(const DrawnScale &scale, double tickStep, double labelStep,
                                                 double length, bool fromMinimum);

// Ticks of a logarithmic axis; both ranges in log10 units, a numbered range of 0 to 0 is none. Narrow ranges
// get finer multipliers. Axes of markLimit decades and more have marks at powers of ten only.
std::vector<DecadeTick> DecadeTicks(const Range &drawn, const Range &numbered, int markLimit);

// How the labels of a date axis stand.
struct DateLabelStyle {
    TextDirection Direction;
    bool HotSpots;
};
