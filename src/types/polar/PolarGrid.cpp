/*
 * Draws the grid from the bottom up: a filled disc, the lines of the angles, the rings of both
 * scales and, in a stacked view, the hole that covers their inner ends. The parts share one
 * GridDrawing, which reads the middle, the half sizes and the pens from the chart once and turns a
 * direction and a share of the radius into a point. PlotRect and PolarLabelSize must have been
 * laid out before.
 */
#include "types/polar/PolarGrid.h"

#include "chart/Rounding.h"
#include "chart/draw/GridPen.h"
#include "types/polar/GridDrawing.h"
#include "types/polar/GridTexts.h"
#include "types/polar/PolarLayout.h"

#include <cmath>

namespace {

Pen LinePen(const PGraph &chart)
{
    return GridPen(chart.GridLineStyle, chart.LineWidths, chart.WorkingColors.GraphForeColor);
}

// Styles 1 to 5 are the chart's own; any other number, such as 0 or 6, falls back to the style of
// the major lines.
Pen MinorPen(const PGraph &chart)
{
    enum { ThinLine = 5 };
    const int own = chart.TickExtensionStyle, style = own < 1 || own > ThinLine ? chart.GridLineStyle : own;
    return GridPen(style, chart.LineWidths,
                   chart.GridLineColor == Transparent ? chart.WorkingColors.GraphForeColor
                                                      : chart.GridLineColor);
}

Pen Solid(Pen pen)
{
    pen.LineStyle = Pen::Solid;
    return pen;
}

// In the middle of a stacked polar chart, where the subsets begin: one text, or two on either side of the
// middle.
void DrawHole(const GridDrawing &grid)
{
    // FindRadii starts the stacked scale at -0.1 of the outer value, so 0 lies at 0.1 / 1.1, or 1
    // / 11, of the radius. This share is a little larger, so the disc reaches just past 0.
    constexpr double share = 1 / 10.95, roomForText = 0.9;
    PGraph &chart = grid.Chart;
    grid.Dc.SelectPen(grid.MajorMark);
    const auto [x, y] = grid.Center;
    grid.Disc(share);

    const std::string text = Readable(chart, chart.TableValueText);
    const size_t middle = text.find(chart.SeparatorCharacter());
    // Without a separator `middle` is npos, and substr then takes the whole text.
    const std::string first = text.substr(0, middle),
                      second = middle == std::string::npos ? "" : text.substr(middle + 1);
    const FontSetting &font = chart.WorkingStyle.LabelFont;
    const int room = TruncToInt(2 * grid.Across * share * roomForText);
    const CharSize one = chart.FitFontToWidth({chart.PolarLabelSize, font, first}, room),
                   other = chart.FitFontToWidth({chart.PolarLabelSize, font, second}, room);
    // The smaller of the two fitted sizes serves both texts, so that neither is too wide.
    const CharSize size = one.Height < other.Height ? one : other;
    grid.Dc.SelectFont(chart.CreateChartFont(size, font));
    if (middle == std::string::npos) {
        DrawGridLabel(chart, grid.Dc, {x, y - size.Height / 2}, TA_CENTER | TA_TOP, first, false);
    } else {
        DrawGridLabel(chart, grid.Dc, {x, y - size.Height}, TA_CENTER | TA_TOP, first, false);
        DrawGridLabel(chart, grid.Dc, {x, y}, TA_CENTER | TA_TOP, second, false);
    }
}

} // namespace

// Members are initialized in the order of their declaration: Area must stay before Center, Across
// and Down, and each pen before its solid mark. For an Area from 0 to 101, the middle is 50 and
// Across is 50, which puts the rim on 0 and 100.
GridDrawing::GridDrawing(PGraph &chart, DeviceContext &dc)
    : Chart(chart), Dc(dc),
      Area(chart.PlotRect), Center{(Area.left + Area.right) / 2, (Area.top + Area.bottom) / 2},
      Across((Area.right - Area.left - 1) / 2.0), Down((Area.bottom - Area.top - 1) / 2.0),
      Major(LinePen(chart)), MajorMark(Solid(Major)), Minor(MinorPen(chart)), MinorMark(Solid(Minor)),
      lines(chart.WorkingPlotSet.GridLines)
{
}

POINT GridDrawing::At(double degrees, double share) const
{
    const double angle = Radians(degrees);
    // Degrees run counterclockwise, but y grows downwards on the screen, so the sine is
    // subtracted.
    return {Center.x + TruncToInt(std::round(std::cos(angle) * Across * share)),
            Center.y - TruncToInt(std::round(std::sin(angle) * Down * share))};
}

void GridDrawing::Line(POINT from, POINT to) const
{
    Dc.MoveTo(from.x, from.y);
    Dc.LineTo(to.x, to.y);
}

RECT GridDrawing::Around(double share) const
{
    const int x = TruncToInt(std::round(Across * share)), y = TruncToInt(std::round(Down * share));
    // Right and bottom are exclusive; the added 1 keeps the circle even around the middle pixel.
    return {Center.x - x, Center.y - y, Center.x + x + 1, Center.y + y + 1};
}

void GridDrawing::Ring(double share) const
{
    // Equal start and end points make the arc a full circle.
    const POINT start = {Area.right, Center.y};
    Dc.Arc(Around(share), start, start);
}

void GridDrawing::Disc(double share) const
{
    const COLORREF back = Chart.WorkingColors.GraphBackColor;
    const RECT area = Around(share);
    Dc.SelectBrush(back == Transparent ? Brush::Hollow() : Brush::Solid(back));
    Dc.Ellipse(area.left, area.top, area.right, area.bottom);
}

void DrawPolarGrid(PGraph &chart, DeviceContext &dc)
{
    const StateGuard guard(dc);
    const GridDrawing grid(chart, dc);
    dc.SelectFont(chart.CreateChartFont(chart.PolarLabelSize, chart.WorkingStyle.LabelFont));
    dc.SetBkMode(TRANSPARENT);
    dc.SelectPen(grid.MajorMark);
    grid.Disc(1);
    if (ShowsPart(chart.XAxis))
        DrawAngles(grid);
    for (const AxisSide side : {AxisSide::Left, AxisSide::Right})
        DrawRadii(grid, side);
    if (chart.PolarMode == StackedPolarView)
        DrawHole(grid);
}
