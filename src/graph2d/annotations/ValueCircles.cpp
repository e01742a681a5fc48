// Values of the radius axes of a PGraph, drawn as circles or marked on the lines through the centre.
#include "graph2d/annotations/Places.h"
#include "graph2d/annotations/ValueLines.h"

void DrawValueCircle(BaseGrph &chart, DeviceContext &dc, const ValueLine &line, LinePass pass)
{
    const bool overAxes = pass == LinePass::OverAxes;
    const bool isPlain = line.Kind == LineKind::Line, isLeft = line.Side == AxisSide::Left;
    if (isPlain && !overAxes)
        return;

    const RECT &square = chart.PlotRect;
    const int width = square.right - square.left, height = square.bottom - square.top;
    const POINT center = {(square.left + square.right) / 2, (square.top + square.bottom) / 2};
    const int across = TruncToInt(line.Distance);
    const int down = width > 0 ? TruncToInt(line.Distance * height / width) : 0;

    const bool likeGrid =
        line.Kind == LineKind::GridLine && !isLeft && ShowsXGrid(chart.WorkingPlotSet.GridLines);
    const bool circle = isPlain || likeGrid;
    SelectLinePen(chart, dc, line, circle ? LinePart::Line : LinePart::Tick);
    if (circle && isPlain == overAxes) {
        const POINT start = {square.right, center.y};
        dc.Arc({center.x - across, center.y - down, center.x + across + 1, center.y + down + 1}, start,
               start);
    } else if (!overAxes && isLeft) {
        const int half = chart.TextSize.Height / 8;
        dc.MoveTo(center.x + across, center.y - half);
        dc.LineTo(center.x + across, center.y + half + 1);
    } else if (!overAxes) {
        const int half = chart.TextSize.Width / 3;
        dc.MoveTo(center.x - half, center.y + down);
        dc.LineTo(center.x + half + 1, center.y + down);
    }

    // On a PGraph this setting shows the numbers of the radii.
    if (line.TextLines.empty() || !chart.WorkingPlotSet.GridInFront || IsOutside(line.Place) != overAxes)
        return;
    const CharSize size = PercentOfText(chart, chart.LineAnnotationTextSize);
    dc.SelectFont(chart.CreateChartFont(size, chart.WorkingStyle.LabelFont));
    chart.SetTextColor(dc, line.TextColor);
    dc.SetBkColor(chart.WorkingColors.GraphBackColor);
    dc.SetBkMode(chart.WorkingColors.GraphBackColor == Transparent ? TRANSPARENT : OPAQUE);
    dc.SetTextAlign((isLeft ? TA_CENTER : TA_LEFT) | TA_TOP);
    POINT at = isLeft ? POINT{center.x + across, center.y + chart.TextSize.Height / 5}
                      : POINT{center.x + chart.TextSize.Width,
                              center.y + down - Scaled(chart.TextSize.Height, 0.4f)};
    for (const std::string &text : line.TextLines) {
        chart.DrawLabelText(dc, at.x, at.y, text);
        at.y += size.Height;
    }
    dc.SetBkMode(TRANSPARENT);
}
