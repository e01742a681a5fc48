// The data cursor on the window: lines or a box in inverted pixels, so that drawing them again removes them
// and the picture stays as it is; and the values of its point.
#include "graph2d/interact/CursorFigure.h"
#include "chart/interact/Drag.h"
#include "chart/interact/Repaint.h"
#include "graph2d/annotations/Places.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/interact/DataCursor.h"
#include "graph2d/interact/Prompts.h"
#include "graph2d/plot/PlaceMap.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

constexpr int NoLine = -1; // a figure without lines is a box

// A stack shows the value of a subset on top of those below it.
double ShownValue(const BaseGrph &chart, int position, int subset, int point)
{
    const auto valueOf = [&](int item) { return chart.YAt(chart.Cell(item, point)); };
    const bool polarStack = chart.ObjectType == QCPGRAPH && chart.PolarMode == StackedPolarView;
    const auto stackOf = [&](int item) {
        const bool special = chart.SpecialSubsetLists[chart.VisibleAxes[position]].Contains(uint32_t(item));
        if (special)
            return StackKind::None;
        return polarStack ? StackKind::Bars : TraitsOf(chart.MethodOfSubset(position, item, false)).Stack;
    };
    const double own = valueOf(subset);
    const StackKind kind = stackOf(subset);
    if (kind == StackKind::None || (chart.NoStacking && !polarStack))
        return own;
    double height = own;
    for (uint32_t below : chart.VisibleAxisSubsets[size_t(position)]) {
        if (int(below) == subset)
            break;
        const double value = valueOf(int(below));
        if (stackOf(int(below)) == kind && value != chart.NullValue && (value < 0) == (own < 0))
            height += value;
    }
    if (!IsPercent(chart.MethodOfSubset(position, subset, false)))
        return height;
    const double total = size_t(point) < chart.StackedTotals.size() ? chart.StackedTotals[size_t(point)] : 0;
    return total > 0 ? std::abs(height) / total * 100 : 0;
}

// Where the point of the cursor lies in the image; nothing when it is not shown.
std::optional<POINT> FindPoint(const BaseGrph &chart)
{
    const DataCursor &cursor = chart.DataCursor;
    if (!chart.VisiblePointList || chart.VisibleAxes.IsEmpty() || chart.HistogramMode ||
        chart.WorkingStyle.GraphTableDisplay == TableOnly)
        return std::nullopt;
    const int subset = HasValues(cursor.Mode) ? cursor.Subset : 0;
    const std::optional<int> shown = PositionOfSubset(chart, subset);
    const int position = shown.value_or(0);

    const SubsetAxes axes = chart.AxesOfSubset(position, subset);
    const PlaceMap map(chart, position, axes);
    const double value =
        chart.PointIndexX ? cursor.PointPosition + 1.0 : chart.XAt(chart.Cell(subset, cursor.Point));
    const double shownX = ShownX(chart, value);
    // Only the bottom axis leaves hours out.
    const double x = map.XUnits(axes.TopX ? shownX : PlottedX(chart, shownX));
    const double y = map.YUnits(ShownValue(chart, position, subset, cursor.Point));
    const POINT at = map.AtUnits(x, y);
    if (chart.ObjectType == QCPGRAPH) {
        const bool inside = std::isfinite(x) && std::isfinite(y) && Contains(chart.GraphRect, at);
        return inside ? std::optional(at) : std::nullopt;
    }
    const auto isOn = [](const DrawnScale &scale, double units) {
        return units >= scale.Min && units <= scale.Max;
    };
    // A line across the subsets needs no height. Its point may be on another page.
    const bool hasHeight = CrossesSubsets(cursor.Mode) || (shown && isOn(axes.Y, y));
    return isOn(axes.X, x) && hasHeight ? std::optional(at) : std::nullopt;
}

int Brightness(COLORREF color)
{
    return (Red(color) * 30 + Green(color) * 59 + Blue(color) * 11) / 100;
}

// On a line of the grid an inverted one may look like what is beside that line, or like the line itself: then
// it must reach beyond it on both sides. PixelAt(aside, along) reads what is below the line and beside it.
template <typename PixelAt> int HalfWidth(COLORREF graphColor, int length, PixelAt pixelAt)
{
    constexpr int widestLine = 4;                // what is wider shows the cursor in its middle
    constexpr int leastContrast = 255 / 3;       // of a thin line
    std::array<int, widestLine + 1> needed = {}; // how often each half width is
    for (int along = 0; along < length; ++along) {
        const COLORREF below = pixelAt(0, along);
        if (below == graphColor)
            continue;
        const int line = Brightness(below);
        const auto at = [&](int aside) { return Brightness(pixelAt(aside, along)); };
        int half = 1;
        while (half <= widestLine && (at(-half) == line || at(half) == line))
            ++half;
        const auto isSeen = [line](int beside) { return std::abs(255 - line - beside) >= leastContrast; };
        if (half <= widestLine && !(isSeen(line) && isSeen(at(-half)) && isSeen(at(half))))
            ++needed[size_t(half)];
    }
    const auto most = std::ranges::max_element(needed);
    return 4 * *most > length ? int(most - needed.begin()) : 0; // dots and dashes leave gaps
}

// The lines reach from one side of the graph to the other. Horizontal bars lie in rows: there, the line of a
// point does so, too.
void PlaceFigure(BaseGrph &chart, POINT at)
{
    constexpr int half = 5;
    DataCursor &cursor = chart.DataCursor;
    const RECT client = chart.GetChartClientRect();
    const auto across = [&](int x) { return MapExtent(x, chart.LogicalExtent.Width, client.right); };
    const auto down = [&](int y) { return MapExtent(y, chart.LogicalExtent.Height, client.bottom); };
    const int x = across(at.x), y = down(at.y);
    cursor.LineX = cursor.LineY = NoLine;
    if (cursor.Mode == BoxAtPoint) {
        cursor.Lines = {x - half, y - half, x + half + 1, y + half + 1};
        return;
    }
    const RECT graph = {across(chart.GraphRect.left), down(chart.AxisRects[0].top),
                        across(chart.GraphRect.right), down(chart.GraphRect.bottom)};
    const auto lineX = [&](int place) {
        cursor.LineX = std::clamp(place, graph.left, std::max(graph.left, graph.right));
    };
    const auto lineY = [&](int place) {
        cursor.LineY = std::clamp(place, graph.top, std::max(graph.top, graph.bottom));
    };
    cursor.Lines = graph;
    switch (cursor.Mode) {
    case LineAtPoint:
        return chart.HorizontalBarMode ? lineY(y) : lineX(x);
    case CrossAtPoint:
        lineX(x);
        return lineY(y);
    case LineAtPointAndHeight:
        lineX(x);
        return lineY(cursor.Subset);
    case FreeCross:
        lineX(cursor.Point);
        return lineY(cursor.Subset);
    case VerticalLine:
        return lineX(cursor.Point);
    default:
        return lineY(cursor.Subset);
    }
}

// Reads what is below the lines from where they will be drawn.
void FindWidths(BaseGrph &chart, DeviceContext &dc)
{
    DataCursor &cursor = chart.DataCursor;
    cursor.HalfX = cursor.HalfY = 0;
    if (!StandsAtPoint(cursor.Mode)) // the others move on
        return;
    const COLORREF graphColor = chart.WorkingColors.GraphBackColor;
    const RECT &lines = cursor.Lines;
    if (cursor.LineX != NoLine)
        cursor.HalfX = HalfWidth(graphColor, lines.bottom - lines.top, [&](int aside, int along) {
            return dc.GetPixel(cursor.LineX + aside, lines.top + along);
        });
    if (cursor.LineY != NoLine)
        cursor.HalfY = HalfWidth(graphColor, lines.right - lines.left, [&](int aside, int along) {
            return dc.GetPixel(lines.left + along, cursor.LineY + aside);
        });
}

void InvertCursor(const DataCursor &cursor, DeviceContext &dc)
{
    if (!cursor.Drawn)
        return;
    const RECT &lines = cursor.Lines;
    const int x = cursor.LineX, y = cursor.LineY;
    if (x != NoLine)
        dc.InvertRect({x - cursor.HalfX, lines.top, x + cursor.HalfX + 1, lines.bottom});
    if (y != NoLine)
        dc.InvertRect({lines.left, y - cursor.HalfY, lines.right, y + cursor.HalfY + 1});
    if (cursor.LineX == NoLine && cursor.LineY == NoLine)
        dc.InvertRect(lines);
}

void InvertFigures(const BaseGrph &chart, DeviceContext &dc)
{
    InvertCursor(chart.DataCursor, dc);
    if (chart.CurrentDrag)
        chart.CurrentDrag->Invert(dc);
}

std::string ValuesAtCursor(BaseGrph &chart)
{
    DataCursor &cursor = chart.DataCursor;
    const int cell = chart.Cell(cursor.Subset, cursor.Point);
    cursor.XValue = chart.ObjectType != QCGRAPH ? chart.XAt(cell)
                    : chart.DateTimeMode        ? chart.DateOfPoint(cursor.Point)
                                                : cursor.Point + 1;
    cursor.YValue = chart.YAt(cell);
    const std::string text = PointText(chart, cursor.Subset, cursor.Point, PowerOfTen::Digits);
    return text.empty() ? text : text + std::string(8, ' ');
}

// The host has exchanged a cursor with values for another one. Prompts of the mouse replace them themselves.
bool HasOldValues(const BaseGrph &chart)
{
    const bool isOfMouse = chart.MousePrompt && CornerOfMousePrompt(chart) == WindowCorner::TopLeft;
    return !HasValues(chart.DataCursor.Mode) && !isOfMouse &&
           HasArea(chart.PromptAreas[size_t(WindowCorner::TopLeft)]);
}

} // namespace

void DrawBelowFigures(BaseGrph &chart, const std::function<void(DeviceContext &)> &draw)
{
    DrawOnWindow(chart, [&](DeviceContext &dc) {
        InvertFigures(chart, dc);
        draw(dc);
        InvertFigures(chart, dc);
    });
}

bool BaseGrph::HasCursorToDraw() const
{
    return DataCursor.Mode || DataCursor.Drawn || CurrentDrag || HasOldValues(*this);
}

void BaseGrph::DrawDataCursor(HDC target, CursorDraw what)
{
    if (!HasCursorToDraw())
        return;
    RefreshNumbers(*this);
    const auto draw = [&](DeviceContext &dc) {
        if (what != CursorDraw::Paint) // else the target has just been painted
            InvertFigures(*this, dc);
        const bool isAway = CurrentDrag && DataCursor.FollowsDrags();
        const bool isOn = DataCursor.Mode && Drawable && what != CursorDraw::Erase && !isAway;
        const std::optional<POINT> at = !isOn                            ? std::nullopt
                                        : StandsAtPoint(DataCursor.Mode) ? FindPoint(*this)
                                                                         : std::optional(POINT{});
        if (isOn && HasValues(DataCursor.Mode))
            ShowPrompt(*this, dc, at ? ValuesAtCursor(*this) : "", WindowCorner::TopLeft);
        else if (HasOldValues(*this))
            ShowPrompt(*this, dc, "", WindowCorner::TopLeft);
        DataCursor.Drawn = at.has_value();
        if (at) {
            PlaceFigure(*this, *at);
            FindWidths(*this, dc);
        }
        InvertFigures(*this, dc);
    };
    if (DeviceContext *const dc = DeviceContext::Find(target))
        draw(*dc);
    else if (HasWindow())
        DrawOnWindow(*this, draw);

    const bool moved =
        DataCursor.Subset != DataCursor.NotifiedSubset || DataCursor.Point != DataCursor.NotifiedPoint;
    if (what != CursorDraw::Move || !DataCursor.Mode || !moved)
        return;
    DataCursor.NotifiedSubset = DataCursor.Subset;
    DataCursor.NotifiedPoint = DataCursor.Point;
    NotifyParent(NotifyCursorPointChanged);
}
