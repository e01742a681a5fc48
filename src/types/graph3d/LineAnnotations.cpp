#include "types/graph3d/LineAnnotations.h"

#include "chart/Rounding.h"
#include "chart/draw/GridPen.h"
#include "chart/text/Parts.h"
#include "types/graph3d/BoxData.h"
#include "types/graph3d/EdgeTexts.h"

#include <cmath>

namespace {

// Line types with a meaning of their own. Their texts are coloured like those of the desk, or like the line.
enum LineLook { TickLine = 7, GridLine = 8, ColoredTickLine = 14, ColoredGridLine = 15 };

bool LooksLikeGrid(int type)
{
    return type == TickLine || type == GridLine || type == ColoredTickLine || type == ColoredGridLine;
}

class LinePainter {
public:
    LinePainter(const BoxScene &drawn, DataCoordinate index)
        : scene(drawn), chart(drawn.Chart), dc(drawn.Dc), coordinate(index), axis(drawn.Chart.Axes[index]),
          walls(drawn.View), size(TextSize())
    {
        dc.SetBkMode(TRANSPARENT);
        dc.SetTextAlign(TA_LEFT | TA_TOP);
    }

    void Draw(int index)
    {
        constexpr double farthest = 1.4 * BoxEnd; // beyond it a line would pass the eye
        const double value = axis.LineAnnotations.Values[index];
        const int type = int(axis.LineAnnotations.Types[index]);
        // Hosts give the value that the numbers show.
        const double place = InBox(axis, axis.NumbersNegated && coordinate != DataY ? -value : value);
        if (!(std::abs(place) <= farthest) || (LooksLikeGrid(type) && !scene.HasDetails()))
            return;
        const COLORREF color = ColorOf(index);
        const std::vector<BoxLine> lines = walls.LinesAt(coordinate, place);
        dc.SelectPen(LooksLikeGrid(type) ? GridPen(chart.GridLineStyle3D, chart.LineWidths, color)
                                         : chart.LineTypePen(type, color));
        for (const BoxLine &line : lines) {
            if (CrossesBox(type)) {
                Stroke(line, 0, 1);
            } else {
                constexpr double tick = 0.01;
                Stroke(line, 0, tick);
                Stroke(line, 1 - tick, 1);
            }
        }
        const bool ofDesk = (type == TickLine || type == GridLine) && !chart.WorkingStyle.ViewingStyle;
        chart.SetTextColor(dc, ofDesk ? chart.WorkingColors.DeskForeColor : color);
        WriteText(index, lines);
    }

private:
    CharSize TextSize() const
    {
        const double factor = chart.LineAnnotationTextSize / 100.0 * (coordinate == DataY ? 0.9 : 1);
        return {TruncToInt(chart.TextSize.Height * factor), TruncToInt(chart.TextSize.Width * factor)};
    }

    COLORREF ColorOf(int index) const
    {
        constexpr COLORREF black = 0, white = 0xFFFFFF;
        const COLORREF color = axis.LineAnnotations.Colors[index], grid = chart.WorkingColors.GraphForeColor;
        if (chart.WorkingStyle.ViewingStyle)
            return chart.WorkingColors.GraphBackColor == black ? white : black;
        return axis.LineAnnotations.Colors.IsEmpty() || color == Transparent ? grid : color;
    }

    bool CrossesBox(int type) const
    {
        enum { Both = 0, YOnly = 1, XOnly = 2 };
        const int grid = chart.WorkingPlotSet3D.GridLineControl3D;
        const bool shown = grid == Both || grid == (coordinate == DataY ? YOnly : XOnly);
        if (type == TickLine || type == ColoredTickLine)
            return axis.MinorGridLines && shown;
        return shown || !LooksLikeGrid(type);
    }

    void Stroke(const BoxLine &line, double from, double to)
    {
        const POINT points[] = {scene.View.At(line.At(from)), scene.View.At(line.At(to))};
        dc.Polyline(points);
    }

    // The first two characters may be a placement code of the 2-D charts.
    void WriteText(int index, const std::vector<BoxLine> &lines)
    {
        constexpr size_t codeLength = 2;
        std::string text = axis.LineAnnotations.Texts.GetAt(index);
        if (text.starts_with(chart.SeparatorCharacter()))
            text.erase(0, codeLength);
        int line = 0;
        for (const std::string_view part : SplitText(text, '\n')) {
            const std::string shown(part);
            const int width = chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, shown});
            PlacedText placed = PlaceAtLine(scene, coordinate, lines, {width, size.Height});
            placed.At.y += size.Height * line++;
            if (!shown.empty())
                DrawPlacedText(scene, placed, size, shown);
        }
    }

    const BoxScene &scene;
    SGraph3D &chart;
    DeviceContext &dc;
    const DataCoordinate coordinate;
    const BoxAxis &axis;
    const BoxWalls walls;
    const CharSize size;
};

} // namespace

void DrawLineAnnotations3D(const BoxScene &scene, DataCoordinate axis)
{
    const ValueAnnotations &lines = scene.Chart.Axes[axis].LineAnnotations;
    if (lines.Values.IsEmpty() || !(lines.Shown || scene.Chart.WorkingStyle.ShowAnnotations))
        return;
    const StateGuard guard(scene.Dc);
    LinePainter painter(scene, axis);
    for (int i = 0; i < lines.Values.GetSize(); ++i)
        painter.Draw(i);
}
