/*
 * Reads entries of the two lists of line annotations into ValueLine records and selects the pens
 * for them. An entry whose axis is hidden or whose value is off the scale yields nothing. For the
 * rest the distance comes first, then the direction, the look and the text. Index must be set
 * before the look is read, and IsLevel before the text, because the same letter means different
 * places for level and upright lines.
 */
#include "graph2d/annotations/ValueLines.h"

#include "graph2d/annotations/Places.h"

#include <algorithm>

namespace {

// The letter behind the bar at the beginning of a text, and what it means for values of Y and X axes, in
// upright charts and while bars lie.
struct PlaceCode {
    char Letter;
    LineTextPlace YLevel, YUpright, XUpright, XLevel;
};
using enum LineTextPlace;
// Letters differ by case. 'T' puts the text of a Y value before a level line, but turned above an
// upright one; 't' means the start for all four.
constexpr PlaceCode placeCodes[] = {
    {'c', Middle, Middle, Middle, Middle},
    {'r', End, End, End, End},
    {'t', Start, Start, Start, Start},
    {'b', Start, End, End, Start},
    {'L', Before, BeforeTurned, End, Start},
    {'R', After, AfterTurned, End, End},
    {'T', Before, BeforeTurned, BeforeTurned, After},
    {'B', After, AfterTurned, AfterTurned, Before},
    {'H', Before, Before, Before, After},
    {'h', After, After, After, Before},
};
// Stands for a text with no letter or an unknown one: upright lines of the X axis get their text
// at the end, the others at the start.
constexpr PlaceCode noCode = {0, Start, Start, End, Start};

const PlaceCode &FindPlace(char letter)
{
    const auto code = std::find_if(std::begin(placeCodes), std::end(placeCodes),
                                   [letter](const PlaceCode &row) { return row.Letter == letter; });
    return code == std::end(placeCodes) ? noCode : *code;
}

void ReadText(const std::string &text, bool ofYAxis, ValueLine &line)
{
    LineText read = ReadLineText(text);
    const PlaceCode &code = FindPlace(read.Place);
    line.Place =
        ofYAxis ? (line.IsLevel ? code.YLevel : code.YUpright) : (line.IsLevel ? code.XLevel : code.XUpright);
    line.TextLines = std::move(read.Lines);
}

void ReadLook(const BaseGrph &chart, const ValueAnnotations &list, int type, ValueLine &line)
{
    line.LineType = type;
    line.Kind = type == TickMark || type == TickMarkInColor           ? LineKind::AxisMark
                : type == GridLikeLine || type == GridLikeLineInColor ? LineKind::GridLine
                                                                      : LineKind::Line;
    line.Color = line.TextColor = AnnotationColor(chart, list.Colors, line.Index);
    // These two types color only the line or tick, and the text gets the default color. Their
    // InColor counterparts color both.
    if (type == TickMark || type == GridLikeLine)
        line.TextColor = AnnotationColor(chart, {}, 0);
}

} // namespace

std::optional<ValueLine> ReadHorzLine(const BaseGrph &chart, int index)
{
    const ValueAnnotations &list = chart.HorzLineAnnotations;
    const uint32_t type = list.Types[index];
    // The list names axes by number, while rectangles and drawn scales are found by drawing
    // position.
    const auto position = std::find(chart.VisibleAxes.begin(), chart.VisibleAxes.end(), list.Axes[index]);
    if (position == chart.VisibleAxes.end())
        return std::nullopt;

    ValueLine line = {};
    line.Index = index;
    line.Position = int(position - chart.VisibleAxes.begin());
    line.Side = type >= OnRightScale ? AxisSide::Right : AxisSide::Left;
    const DrawnScale &scale =
        (line.Side == AxisSide::Right ? chart.RightDrawn : chart.LeftDrawn)[size_t(line.Position)];
    const std::optional<double> distance = DistanceOnScale(scale, list.Values[index]);
    if (!scale.Used || !distance)
        return std::nullopt;
    line.Distance = *distance;
    line.IsLevel = !chart.HorizontalBarMode;
    // Types for the right scale are those of the left one plus OnRightScale. Taking it off lets
    // ReadLook treat both alike.
    ReadLook(chart, list, int(type >= OnRightScale ? type - OnRightScale : type), line);
    ReadText(Readable(chart, list.Texts.IsEmpty() ? std::string() : list.Texts.GetLabel(index)), true, line);
    return line;
}

std::optional<ValueLine> ReadVertLine(const BaseGrph &chart, int index)
{
    const ValueAnnotations &list = chart.VertLineAnnotations;
    const std::optional<double> distance = DistanceOnXAxis(chart, list.Values[index]);
    if (!distance)
        return std::nullopt;
    // Position stays 0, which the painter uses as the index for lines of the X axis.
    ValueLine line = {};
    line.Index = index;
    line.Distance = *distance;
    line.IsLevel = chart.HorizontalBarMode != 0;
    ReadLook(chart, list, int(list.Types[index]), line);
    ReadText(Readable(chart, list.Texts.IsEmpty() ? std::string() : list.Texts.GetLabel(index)), false, line);
    return line;
}

Pen SelectLinePen(BaseGrph &chart, DeviceContext &dc, const ValueLine &line, LinePart part)
{
    if (line.Kind == LineKind::Line)
        return chart.SelectCachedPen(dc, line.LineType, 0, line.Color);
    const AxisPens pens = chart.MakeAxisPens();
    const Pen &pen = part == LinePart::Tick ? pens.Axis : pens.Grid;
    // The axis and grid settings give style and width, but the color stays that of the annotation.
    // The width is at least 1.
    return chart.SelectCachedPen(dc, pen.LineStyle, std::max(pen.Width, 1), line.Color);
}
