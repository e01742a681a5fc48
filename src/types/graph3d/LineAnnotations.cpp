/*
 * Draws the host's lines at values of an axis and puts their texts at the ends. ReadLines picks
 * the lines that can be seen and finds their course along the box, PlaceTexts finds a place for
 * each row of text, and LinePainter draws both. PlacesOfLineTexts takes the same two steps without
 * drawing, so the places it reports are those where the texts appear. WidestLineText needs only
 * the chart and no scene, so it can be asked before there is a view.
 */
#include "types/graph3d/LineAnnotations.h"

#include "chart/Rounding.h"
#include "chart/draw/GridPen.h"
#include "chart/figures/Annotations.h"
#include "types/graph3d/BoxData.h"

#include <cmath>

namespace {

bool AreShown(const SGraph3D &chart, DataCoordinate axis)
{
    const ValueAnnotations &lines = chart.Axes[axis].LineAnnotations;
    return !lines.Values.IsEmpty() && (lines.Shown || chart.WorkingStyle.ShowAnnotations);
}

// LineAnnotationTextSize is a percentage of the chart's text size, and texts of the Y axis are a
// tenth smaller. At 80 percent a height of 20 becomes 14.4 on that axis, cut to 14.
CharSize TextSizeOf(const SGraph3D &chart, DataCoordinate axis)
{
    const double factor = chart.LineAnnotationTextSize / 100.0 * (axis == DataY ? 0.9 : 1);
    return {TruncToInt(chart.TextSize.Height * factor), TruncToInt(chart.TextSize.Width * factor)};
}

// Texts stand at the end of their line, whatever place they name.
std::vector<std::string> TextLines(const SGraph3D &chart, DataCoordinate axis, int index)
{
    return ReadLineText(Readable(chart, chart.Axes[axis].LineAnnotations.Texts.GetAt(index))).Lines;
}

// A line that the image shows.
struct ShownLine {
    // Place in the host's arrays, through which the colour and the text are found later.
    int Index;
    int Type;
    std::vector<BoxLine> Parts;
};
// Index, type and value come from arrays that run side by side, so the index is kept even when
// lines before it are left out.
std::vector<ShownLine> ReadLines(const BoxScene &scene, DataCoordinate coordinate)
{
    constexpr double farthest = 1.4 * BoxEnd; // beyond it a line would pass the eye
    std::vector<ShownLine> shown;
    if (!AreShown(scene.Chart, coordinate))
        return shown;
    const BoxAxis &axis = scene.Chart.Axes[coordinate];
    const ValueAnnotations &lines = axis.LineAnnotations;
    const BoxWalls walls(scene.View);
    for (int i = 0; i < lines.Values.GetSize(); ++i) {
        const int type = int(lines.Types[i]);
        // Hosts give the value that the numbers show.
        const bool negated = axis.NumbersNegated && coordinate != DataY;
        // With negated numbers a host's 5 stands at -5 in the data. The Y axis is never turned
        // round here.
        const double place = InBox(axis, negated ? -lines.Values[i] : lines.Values[i]);
        // A place that is not a number fails the comparison and drops out. Lines that look like
        // the grid also go when the scene is drawn without details.
        if (std::abs(place) <= farthest && (!LooksLikeGrid(type) || scene.HasDetails()))
            shown.push_back({i, type, walls.LinesAt(coordinate, place)});
    }
    return shown;
}

struct ShownText {
    std::string Text;
    PlacedText Place;
};
std::vector<ShownText> PlaceTexts(const BoxScene &scene, DataCoordinate coordinate, const ShownLine &line)
{
    const SGraph3D &chart = scene.Chart;
    const CharSize size = TextSizeOf(chart, coordinate);
    std::vector<ShownText> texts;
    int row = 0;
    for (const std::string &text : TextLines(chart, coordinate, line.Index)) {
        const int width = chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text});
        const PlacedText place = PlaceAtLine(scene, coordinate, line.Parts, {width, size.Height});
        // An empty row shows nothing but still counts: in a text of "a", nothing and "b", the last
        // stands two rows below the first.
        if (!text.empty())
            texts.push_back({text, MovedDown(place, row)});
        ++row;
    }
    return texts;
}

class LinePainter {
public:
    // Changes the state of the device context and does not restore it; the caller must hold a
    // StateGuard.
    LinePainter(const BoxScene &drawn, DataCoordinate index)
        : scene(drawn), chart(drawn.Chart), dc(drawn.Dc), coordinate(index), axis(drawn.Chart.Axes[index])
    {
        dc.SetBkMode(TRANSPARENT);
        dc.SetTextAlign(TA_LEFT | TA_TOP);
    }

    void Draw(const ShownLine &line)
    {
        const int type = line.Type;
        const COLORREF color = AnnotationColor(chart, axis.LineAnnotations.Colors, line.Index);
        dc.SelectPen(LooksLikeGrid(type) ? GridPen(chart.GridLineStyle3D, chart.LineWidths, color)
                                         : chart.LineTypePen(type, color));
        for (const BoxLine &part : line.Parts) {
            if (CrossesBox(type)) {
                Stroke(part, 0, 1);
            } else {
                // A share of the line's length: a hundredth at each end remains as a tick.
                constexpr double tick = 0.01;
                Stroke(part, 0, tick);
                Stroke(part, 1 - tick, 1);
            }
        }
        // Marks that pass for part of the axis have their text in the colour of the axis texts,
        // unless a ViewingStyle other than 0 is set.
        const bool ofDesk = (type == TickMark || type == GridLikeLine) && !chart.WorkingStyle.ViewingStyle;
        chart.SetTextColor(dc, ofDesk ? chart.WorkingColors.DeskForeColor : color);
        for (const auto &[text, place] : PlaceTexts(scene, coordinate, line))
            DrawPlacedText(scene, place, TextSizeOf(chart, coordinate), text);
    }

private:
    // Tells whether a line runs through or leaves only ticks. GridLineControl3D at 1 lets
    // grid-like lines of the Y axis through and shortens those of X and Z; at 2 it is the reverse,
    // at 3 all are short. Tick marks need MinorGridLines as well. Lines that do not look like the
    // grid run through in any case.
    bool CrossesBox(int type) const
    {
        enum { Both = 0, YOnly = 1, XOnly = 2 };
        const int grid = chart.WorkingPlotSet3D.GridLineControl3D;
        const bool shown = grid == Both || grid == (coordinate == DataY ? YOnly : XOnly);
        if (type == TickMark || type == TickMarkInColor)
            return axis.MinorGridLines && shown;
        return shown || !LooksLikeGrid(type);
    }

    // Takes shares from 0 to 1 and finds the points in the box before they are projected, so a
    // tick shrinks with its distance from the eye.
    void Stroke(const BoxLine &line, double from, double to)
    {
        const POINT points[] = {scene.View.At(line.At(from)), scene.View.At(line.At(to))};
        dc.Polyline(points);
    }

    const BoxScene &scene;
    SGraph3D &chart;
    DeviceContext &dc;
    const DataCoordinate coordinate;
    const BoxAxis &axis;
};

} // namespace

void DrawLineAnnotations3D(const BoxScene &scene, DataCoordinate axis)
{
    // Declared before the painter, which changes the text state in its constructor.
    const StateGuard guard(scene.Dc);
    LinePainter painter(scene, axis);
    for (const ShownLine &line : ReadLines(scene, axis))
        painter.Draw(line);
}

std::vector<PlacedText> PlacesOfLineTexts(const BoxScene &scene, DataCoordinate axis)
{
    std::vector<PlacedText> places;
    for (const ShownLine &line : ReadLines(scene, axis)) {
        for (const ShownText &text : PlaceTexts(scene, axis, line))
            places.push_back(text.Place);
    }
    return places;
}

// Measures also the lines that ReadLines would leave out for their place or type. Gives 0 when the
// axis shows none.
int WidestLineText(const SGraph3D &chart, DataCoordinate axis)
{
    int widest = 0;
    for (int i = 0; AreShown(chart, axis) && i < chart.Axes[axis].LineAnnotations.Values.GetSize(); ++i) {
        for (const std::string &text : TextLines(chart, axis, i))
            widest = std::max(widest, chart.MeasureTextWidth(
                                          {TextSizeOf(chart, axis), chart.WorkingStyle.LabelFont, text}));
    }
    return widest;
}
