// The entries of the line annotations, read from the host's lists, and the texts that stand at them.
#pragma once

#include "graph2d/BaseGrph.h"

#include <optional>
#include <string>
#include <vector>

// Where a text stands. Along a level line, the start is the left end of the graph; along an upright one, its
// top. Outside the graph, beyond an upright line, a text may be turned.
enum class LineTextPlace { Start, Middle, End, Before, After, BeforeTurned, AfterTurned };

// Texts outside the graph are written after the axes.
inline bool IsOutside(LineTextPlace place)
{
    return place >= LineTextPlace::Before;
}
inline bool IsAfter(LineTextPlace place)
{
    return place == LineTextPlace::After || place == LineTextPlace::AfterTurned;
}

enum class LineKind {
    Line,
    AxisMark, // a tick at the edge of the graph
    GridLine  // drawn like the grid lines, with a tick
};

struct ValueLine {
    int Index;
    int Position;    // drawing position of its axis
    AxisSide Side;   // scale of a value on a Y axis
    double Distance; // from the low end of the axis, logical units
    LineKind Kind;
    int LineType; // pen of a plain line
    COLORREF Color;
    COLORREF TextColor;
    bool IsLevel; // else it stands upright
    LineTextPlace Place;
    std::vector<std::string> TextLines; // empty without a text
};

inline bool AreShown(const BaseGrph &chart, const ValueAnnotations &lines)
{
    return lines.Shown || (chart.WorkingStyle.ShowAnnotations && !lines.Values.IsEmpty());
}

// An entry that the image shows; none for values beyond the axis.
std::optional<ValueLine> ReadHorzLine(const BaseGrph &chart, int index);
std::optional<ValueLine> ReadVertLine(const BaseGrph &chart, int index);

// Selects the pen of a line. What looks like the grid follows its settings, but ticks are solid.
enum class LinePart { Line, Tick };
Pen SelectLinePen(BaseGrph &chart, DeviceContext &dc, const ValueLine &line, LinePart part);

// Writes the text of a line at `at`, its place across; `reach` is how far its pen or tick extends on each
// side.
void DrawLineText(BaseGrph &chart, DeviceContext &dc, const ValueLine &line, int at, int reach);

// On a PGraph the values are radii: circles around the centre, with their texts.
void DrawValueCircle(BaseGrph &chart, DeviceContext &dc, const ValueLine &line, LinePass pass);
// What their texts cover.
std::vector<RECT> CircleTextAreas(const BaseGrph &chart);
