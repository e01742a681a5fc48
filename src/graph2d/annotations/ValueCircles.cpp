// Values of the radius axes of a PGraph, drawn as circles or marked on the lines through the centre.
#include "graph2d/annotations/Places.h"
#include "graph2d/annotations/ValueLines.h"

namespace {

CharSize TextSizeOf(const BaseGrph &chart)
{
    return PercentOfText(chart, chart.LineAnnotationTextSize);
}

// Where the first line of its text hangs: by its middle below a radius to the right, else by its beginning.
POINT TextPlace(const BaseGrph &chart, const ValueLine &line)
{
    const RECT &square = chart.PlotRect;
    const int width = square.right - square.left, height = square.bottom - square.top;
    const POINT center = {(square.left + square.right) / 2, (square.top + square.bottom) / 2};
    if (line.Side == AxisSide::Left)
        return {center.x + TruncToInt(line.Distance), center.y + chart.TextSize.Height / 5};
    // Distances are measured along the width. In a square 400 wide and 200 high, 100 across is 50
    // down; without a width the division is left out.
    const int down = width > 0 ? TruncToInt(line.Distance * height / width) : 0;
    return {center.x + chart.TextSize.Width, center.y + down - Scaled(chart.TextSize.Height, 0.4f)};
}

} // namespace

// Must follow DrawValueCircle: both take the place from TextPlace and step down by the same
// height. A change to the drawing of texts has to be made here as well.
std::vector<RECT> CircleTextAreas(const BaseGrph &chart)
{
    std::vector<RECT> areas;
    if (!AreShown(chart, chart.HorzLineAnnotations))
        return areas;
    const CharSize size = TextSizeOf(chart);
    for (int i = 0; i < chart.HorzLineAnnotations.Values.GetSize(); ++i) {
        const std::optional<ValueLine> line = ReadHorzLine(chart, i);
        // DrawValueCircle skips plain circles in the pass with the data, the one in which inside
        // texts are written.
        if (!line || (line->Kind == LineKind::Line && !IsOutside(line->Place)))
            continue; // such a circle has no text
        POINT at = TextPlace(chart, *line);
        for (const std::string &text : line->TextLines) {
            const int width = chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text});
            // The left scale centres its texts on the tick, as TA_CENTER does when they are drawn.
            const int left = line->Side == AxisSide::Left ? at.x - width / 2 : at.x;
            areas.push_back({left, at.y, left + width, at.y + size.Height});
            at.y += size.Height;
        }
    }
    return areas;
}

// Plain circles are drawn over the axes, circles like the grid and ticks with the data. Texts
// follow their place instead, so a tick and its text may come in different passes.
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

    // Values of the left scale never become grid circles; they get a tick on the horizontal
    // radius.
    const bool likeGrid =
        line.Kind == LineKind::GridLine && !isLeft && ShowsXGrid(chart.WorkingPlotSet.GridLines);
    const bool circle = isPlain || likeGrid;
    SelectLinePen(chart, dc, line, circle ? LinePart::Line : LinePart::Tick);
    // True for a plain circle over the axes and for one like the grid with the data. In the other
    // pass a grid circle draws nothing, as both branches below need the pass with the data.
    if (circle && isPlain == overAxes) {
        const POINT start = {square.right, center.y};
        // An arc that starts and ends at the same point is a full ellipse. The box excludes its
        // right and bottom edges: centre 200 and across 50 give 150 to 251.
        dc.Arc({center.x - across, center.y - down, center.x + across + 1, center.y + down + 1}, start,
               start);
    } else if (!overAxes && isLeft) {
        // A short upright stroke across the horizontal radius; the right scale gets a level one
        // across the vertical radius.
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
    const CharSize size = TextSizeOf(chart);
    dc.SelectFont(chart.CreateChartFont(size, chart.WorkingStyle.LabelFont));
    chart.SetTextColor(dc, line.TextColor);
    dc.SetBkColor(chart.WorkingColors.GraphBackColor);
    // An opaque background keeps circles and axes from running through the numbers, except where
    // the graph itself has no background color.
    dc.SetBkMode(chart.WorkingColors.GraphBackColor == Transparent ? TRANSPARENT : OPAQUE);
    dc.SetTextAlign((isLeft ? TA_CENTER : TA_LEFT) | TA_TOP);
    POINT at = TextPlace(chart, line);
    for (const std::string &text : line.TextLines) {
        chart.DrawLabelText(dc, at.x, at.y, text);
        at.y += size.Height;
    }
    // Later texts must not inherit the opaque background.
    dc.SetBkMode(TRANSPARENT);
}
