#include "graph2d/interact/Prompts.h"

#include "chart/Rounding.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/plot/PlotCore.h"

namespace {

enum Contents { XOnly = 1, YOnly = 2, Both = 3 }; // DataCursor.PromptContents

// Makes only the texts that are wanted.
template <typename XText, typename YText> std::string Join(const BaseGrph &chart, XText xText, YText yText)
{
    switch (chart.DataCursor.PromptContents) {
    case XOnly:
        return xText();
    case YOnly:
        return yText();
    case Both:
        return xText() + chart.Locale.ListSeparator + yText();
    default:
        return "";
    }
}

std::string AxisText(const BaseGrph &chart, double value, const AxisScale &scale, const DrawnScale &drawn)
{
    return ValueText(chart, scale.NumbersNegated ? -value : value, scale, drawn);
}

std::string XText(const BaseGrph &chart, double value, bool top)
{
    if (chart.ObjectType == QCPGRAPH) // its flag turns the angles around
        return ValueText(chart, value, chart.XAxis, chart.XDrawn);
    if (chart.DateTimeMode && !top)
        return chart.FormatDateTimeText(value);
    return top ? AxisText(chart, value, chart.TopXAxis, chart.TopXDrawn)
               : AxisText(chart, value, chart.XAxis, chart.XDrawn);
}

std::string YText(const BaseGrph &chart, double value, size_t axis, size_t position, AxisSide side)
{
    const bool right = side == AxisSide::Right;
    return AxisText(chart, value, (right ? chart.RightAxis : chart.LeftAxis)[axis],
                    (right ? chart.RightDrawn : chart.LeftDrawn)[position]);
}

int PositionOfSubset(const BaseGrph &chart, int subset)
{
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        if (chart.VisibleAxisSubsets[size_t(i)].Contains(uint32_t(subset)))
            return i;
    }
    return 0;
}

// The height that a contour chart has at a place: that of the next grid point.
std::string ContourText(const BaseGrph &chart, double x, double y)
{
    int subset = 0, point = 0;
    while (subset < chart.SubsetCount && chart.YAt(chart.Cell(subset, 0)) < y)
        ++subset;
    subset = subset == chart.SubsetCount ? 0 : subset;
    while (point < chart.PointCount && chart.XAt(chart.Cell(subset, point)) < x)
        ++point;
    const double height = chart.ZAt(chart.Cell(subset, point == chart.PointCount ? 0 : point));
    return chart.Locale.ListSeparator + ValueText(chart, height, {}, {});
}

// What the axes say at a place of the graph.
std::string PlaceText(const BaseGrph &chart)
{
    const GraphPositionRec &at = chart.GraphPosition;
    const size_t position = size_t(PositionOfAxis(chart, at.Axis));
    const std::string text = Join(
        chart, [&] { return XText(chart, at.X, ShowsTopX(chart)); },
        [&] { return YText(chart, at.Y, size_t(at.Axis), position, ShownSide(chart, position)); });
    const auto method = PlotMethod(chart.WorkingPlotSet.AxisMethod[0]);
    const bool contours = method == PlotMethod::ContourLines || method == PlotMethod::ContourColors;
    return contours ? text + ContourText(chart, at.X, at.Y) : text;
}

} // namespace

std::string PointText(const BaseGrph &chart, int subset, int point)
{
    const int position = PositionOfSubset(chart, subset), cell = chart.Cell(subset, point);
    const SubsetAxes axes = chart.AxesOfSubset(position, subset);
    return Join(
        chart,
        [&] {
            if (chart.ObjectType == QCGRAPH && chart.DateTimeMode)
                return chart.FormatDateTimeText(chart.DateOfPoint(point));
            return XText(chart, chart.PointIndexX ? point + 1 : chart.XAt(cell), axes.TopX);
        },
        [&] {
            return YText(chart, chart.YAt(cell), chart.VisibleAxes[position], size_t(position), axes.Side);
        });
}

std::optional<std::string> BaseGrph::GetPointPromptText(POINT client)
{
    LastHotSpot.type = 0;
    HitTestHotSpots(client);
    const int type = LastHotSpot.type;
    const std::optional<POINT> at = ClientToLogical(client);
    if (!at || !Contains(GraphRect, *at) || type == HotSpotGraphAnnotation || type == HotSpotXAnnotation ||
        type == HotSpotYAnnotation)
        return std::nullopt;
    const bool isPoint = type == HotSpotDataPoint && !HistogramMode;
    if (!isPoint)
        KeepGraphPosition(*at);
    std::string text = isPoint ? PointText(*this, LastHotSpot.id1, LastHotSpot.id2) : PlaceText(*this);
    return text.empty() ? std::nullopt : std::optional(std::move(text));
}

void DrawPrompt(const BaseGrph &chart, DeviceContext &dc, const std::string &text, bool atRight)
{
    constexpr int margin = 6, top = 3;
    constexpr double shareOfMenu = 1 / 1.5;
    const std::string blanks(8, ' ');
    const DrawingState before = dc.State();
    const COLORREF back = chart.WorkingColors.DeskBackColor;
    dc.SetBkMode(OPAQUE);
    dc.SetBkColor(back == Transparent ? 0 : back);
    dc.SetTextColor(back == Transparent ? 0xFFFFFF : chart.WorkingColors.DeskForeColor);
    const int height = TruncToInt(GetMenuHeight() * shareOfMenu * chart.PromptTextScale);
    dc.SelectFont(chart.CreateChartFont({height, 0}, {.Face = chart.WorkingStyle.LabelFont.Face}));
    dc.SetTextAlign(atRight ? TA_RIGHT : TA_LEFT);
    if (atRight)
        dc.TextOut(chart.GetChartClientRect().right - margin, top, blanks + text);
    else
        dc.TextOut(margin, top, text + blanks);
    dc.SetState(before);
}
