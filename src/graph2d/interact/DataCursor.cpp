// The data cursor: lines or a box over the window that mark a point of the data or follow the mouse. They are
// drawn in inverted pixels, so that drawing them again removes them and the picture stays as it is.
#include "graph2d/interact/DataCursor.h"
#include "chart/ChartCall.h"
#include "chart/FlagScope.h"
#include "chart/interact/Drag.h"
#include "chart/interact/Repaint.h"
#include "graph2d/core/ZoomWindows.h"
#include "graph2d/interact/Prompts.h"
#include "graph2d/interact/Scrolling.h"
#include "graph2d/plot/PlaceMap.h"

#include <algorithm>
#include <cmath>

namespace {

bool StandsAtPoint(int mode)
{
    return mode == LineAtPoint || mode == CrossAtPoint || mode == BoxAtPoint || mode == LineAtPointAndHeight;
}
// The subset counts, too.
bool StandsAtValue(int mode)
{
    return mode == CrossAtPoint || mode == BoxAtPoint;
}
bool HasVerticalLine(int mode)
{
    return mode != BoxAtPoint && mode != HorizontalLine;
}
bool HasHorizontalLine(int mode)
{
    return mode == CrossAtPoint || mode == LineAtPointAndHeight || mode == FreeCross ||
           mode == HorizontalLine;
}

int ItemAt(const NCUIntArray *list, int position)
{
    return list && position >= 0 && position < list->GetSize() ? int((*list)[position]) : 0;
}

// A Graph counts all points, others those that are shown.
int PointAt(const BaseGrph &chart, int position)
{
    return chart.ObjectType == QCGRAPH ? position : ItemAt(chart.VisiblePointList, position);
}
int PointPositions(const BaseGrph &chart)
{
    if (chart.ObjectType == QCGRAPH)
        return chart.PointCount;
    return chart.VisiblePointList ? chart.VisiblePointList->GetSize() : 0;
}
int SubsetPositions(const BaseGrph &chart)
{
    return chart.SubsetsInUse ? chart.SubsetsInUse->GetSize() : 0;
}

// The numbers that hosts read follow the positions; what follows the mouse stays.
void RefreshNumbers(BaseGrph &chart)
{
    DataCursor &cursor = chart.DataCursor;
    if (!StandsAtPoint(cursor.Mode))
        return;
    cursor.Point = PointAt(chart, cursor.PointPosition);
    if (cursor.Mode != LineAtPointAndHeight)
        cursor.Subset = ItemAt(chart.SubsetsInUse, cursor.SubsetPosition);
}

bool HasData(const BaseGrph &chart, int subsetPosition, int pointPosition)
{
    const int cell = chart.Cell(ItemAt(chart.SubsetsInUse, subsetPosition), PointAt(chart, pointPosition));
    return chart.YAt(cell) != chart.NullValue &&
           (chart.ObjectType == QCGRAPH || chart.XAt(cell) != chart.ScaledNullValue);
}

// A line across all subsets stands at the first one that has a value there.
bool FindData(BaseGrph &chart)
{
    DataCursor &cursor = chart.DataCursor;
    if (!StandsAtPoint(cursor.Mode))
        return true;
    if (StandsAtValue(cursor.Mode))
        return HasData(chart, cursor.SubsetPosition, cursor.PointPosition);
    for (int subset = 0; subset < SubsetPositions(chart); ++subset) {
        if (HasData(chart, subset, cursor.PointPosition)) {
            cursor.SubsetPosition = subset;
            return true;
        }
    }
    return false;
}

struct CursorStep {
    bool Subsets;  // else points
    int Direction; // in which missing values are skipped
    enum { ToFirst, ToLast, By } Kind;
    int Length = 0;
};

std::optional<CursorStep> StepOf(const BaseGrph &chart, CursorAction action)
{
    constexpr int fewSubsets = 5, pointActions = 6;
    if (action < CursorAction::FirstPoint || action > CursorAction::FiveSubsetsBack)
        return std::nullopt;
    int code = int(action);
    if (chart.HorizontalBarMode) // points lie one below the other
        code = (code + pointActions) % (2 * pointActions);
    const bool subsets = code >= pointActions;
    const int shown = chart.WorkingPlotSet.PointsPerPage;
    const int page = chart.ObjectType == QCGRAPH && shown ? std::min(chart.DataCursor.PageStep, shown)
                                                          : chart.DataCursor.PageStep;
    const int far = subsets ? fewSubsets : page;
    const CursorStep steps[] = {{subsets, 1, CursorStep::ToFirst}, {subsets, -1, CursorStep::ToLast},
                                {subsets, 1, CursorStep::By, 1},   {subsets, 1, CursorStep::By, far},
                                {subsets, -1, CursorStep::By, -1}, {subsets, -1, CursorStep::By, -far}};
    return steps[code % pointActions];
}

int Wrap(int position, int count)
{
    return position < 0 ? count - 1 : position >= count ? 0 : position;
}

void Step(BaseGrph &chart, const CursorStep &step)
{
    DataCursor &cursor = chart.DataCursor;
    const int points = PointPositions(chart), subsets = SubsetPositions(chart);
    const int count = step.Subsets ? subsets : points, savedPoint = cursor.PointPosition;
    int &position = step.Subsets ? cursor.SubsetPosition : cursor.PointPosition;
    if (count < 1)
        return;
    position = step.Kind == CursorStep::ToFirst  ? 0
               : step.Kind == CursorStep::ToLast ? count - 1
                                                 : position + step.Length;
    position = step.Subsets ? Wrap(position, count) : std::clamp(position, 0, count - 1);
    for (int tried = 0; tried < count; ++tried) {
        if (FindData(chart))
            return;
        position += step.Direction;
        if (step.Subsets)
            position = Wrap(position, count);
        else if (position < 0 || position >= count)
            break;
    }
    cursor.PointPosition = savedPoint; // there is nothing that way
}

// Where the cursor stands in the image; nothing when it is not shown.
std::optional<POINT> FindPlace(const BaseGrph &chart)
{
    const DataCursor &cursor = chart.DataCursor;
    if (!StandsAtPoint(cursor.Mode))
        return POINT{};
    if (!chart.VisiblePointList || !chart.SubsetsInUse || chart.WorkingStyle.GraphTableDisplay == TableOnly)
        return std::nullopt;
    const int subset = cursor.Mode == LineAtPointAndHeight ? 0 : cursor.Subset;
    int axis = 0;
    while (axis < chart.VisibleAxes.GetSize() &&
           !chart.VisibleAxisSubsets[size_t(axis)].Contains(uint32_t(subset)))
        ++axis;
    const bool isShown = axis < chart.VisibleAxes.GetSize();
    axis = isShown ? axis : 0;

    const SubsetAxes axes = chart.AxesOfSubset(axis, subset);
    PlaceMap map(chart, axis, axes);
    const int cell = chart.Cell(subset, cursor.Point);
    const double xValue =
        chart.PointIndexX ? cursor.PointPosition - ItemAt(chart.VisiblePointList, 0) + 1 : chart.XAt(cell);
    const double x =
        map.XUnits(chart.DailyWindowMode && !chart.PointIndexX ? chart.WithoutClosedHours(xValue) : xValue);
    const double y = map.YUnits(chart.YAt(cell));
    const POINT at = map.AtUnits(x, y);
    if (chart.ObjectType == QCPGRAPH)
        return std::isfinite(x) && std::isfinite(y) && Contains(chart.GraphRect, at) ? std::optional(at)
                                                                                     : std::nullopt;
    const auto inside = [](const DrawnScale &scale, double value) {
        return value >= scale.Min && value <= scale.Max;
    };
    if (StandsAtValue(cursor.Mode) && !(isShown && inside(axes.X, x) && inside(axes.Y, y)))
        return std::nullopt;
    return at;
}

void FindLines(BaseGrph &chart, POINT at)
{
    constexpr int half = 5;
    DataCursor &cursor = chart.DataCursor;
    const RECT client = chart.GetChartClientRect();
    const auto across = [&](int x) { return MapExtent(x, chart.LogicalExtent.Width, client.right); };
    const auto down = [&](int y) { return MapExtent(y, chart.LogicalExtent.Height, client.bottom); };
    if (cursor.Mode == BoxAtPoint) {
        const POINT center = {across(at.x), down(at.y)};
        cursor.Lines = {center.x - half, center.y - half, center.x + half + 1, center.y + half + 1};
        return;
    }
    cursor.Lines = {across(chart.GraphRect.left), down(chart.AxisRects[0].top), across(chart.GraphRect.right),
                    down(chart.GraphRect.bottom)};
    const bool hasPoint = StandsAtPoint(cursor.Mode),
               hasHeight = hasPoint && cursor.Mode != LineAtPointAndHeight;
    cursor.LineX = std::clamp(hasPoint ? across(at.x) : cursor.Point, cursor.Lines.left,
                              std::max(cursor.Lines.left, cursor.Lines.right));
    cursor.LineY = std::clamp(hasHeight ? down(at.y) : cursor.Subset, cursor.Lines.top,
                              std::max(cursor.Lines.top, cursor.Lines.bottom));
}

void InvertCursor(const DataCursor &cursor, bool lies, DeviceContext &dc)
{
    const RECT &lines = cursor.Lines;
    if (cursor.Mode == BoxAtPoint)
        return dc.InvertRect(lines);
    const bool turned = lies && cursor.Mode == LineAtPoint; // along the values, as upright
    if (HasVerticalLine(cursor.Mode) && !turned)
        InvertLines(dc, std::array<POINT, 2>{{{cursor.LineX, lines.top}, {cursor.LineX, lines.bottom}}});
    if (HasHorizontalLine(cursor.Mode) || turned)
        InvertLines(dc, std::array<POINT, 2>{{{lines.left, cursor.LineY}, {lines.right, cursor.LineY}}});
}

void DrawAt(BaseGrph &chart, DeviceContext &dc, POINT at)
{
    DataCursor &cursor = chart.DataCursor;
    if (StandsAtPoint(cursor.Mode) && cursor.Mode != LineAtPointAndHeight) {
        const int cell = chart.Cell(cursor.Subset, cursor.Point);
        cursor.XValue = chart.ObjectType != QCGRAPH ? chart.XAt(cell)
                        : chart.DateTimeMode        ? chart.DateOfPoint(cursor.Point)
                                                    : cursor.Point + 1;
        cursor.YValue = chart.YAt(cell);
        if (const std::string text = PointText(chart, cursor.Subset, cursor.Point, ValueUnit::Data);
            !text.empty())
            DrawPrompt(chart, dc, text, false);
    }
    FindLines(chart, at);
    InvertCursor(cursor, chart.HorizontalBarMode, dc);
    cursor.Drawn = 1;
}

// Turns the page of a Graph, or moves the X range of a zoomed SGraph, to where the cursor stands.
void KeepInView(BaseGrph &chart)
{
    const DataCursor &cursor = chart.DataCursor;
    if (!StandsAtPoint(cursor.Mode) || !chart.HorzScrollActive || !chart.VisiblePointList)
        return;
    if (chart.ObjectType == QCGRAPH) {
        const int first = ItemAt(chart.VisiblePointList, 0), shown = chart.VisiblePointList->GetSize();
        if (cursor.Point < first)
            ScrollToPage(chart, cursor.Point + 1);
        else if (cursor.Point >= first + shown)
            ScrollToPage(chart, cursor.Point - shown + 2);
        return;
    }
    if (chart.ObjectType != QCSGRAPH || !chart.Zoomed)
        return;
    const int subset = cursor.Mode == LineAtPointAndHeight ? 0 : cursor.Subset;
    const SubsetAxes axes = chart.AxesOfSubset(0, subset);
    const double value = chart.XAt(chart.Cell(subset, cursor.Point)),
                 x = axes.X.Log ? std::log10(value) : value;
    for (const ZoomWindow &window : ZoomedXScales(chart)) {
        if (window.Scale != &axes.X || !(window.Room() > 0) || (x >= axes.X.Min && x <= axes.X.Max))
            continue;
        // The point stands a tenth of the window away from its edge.
        const double margin = window.Width() / 10;
        const double low = x < axes.X.Min ? x - margin : x + margin - window.Width();
        ScrollToPlace(chart, (low - window.Whole.Min) / window.Room());
        return;
    }
}

} // namespace

void BaseGrph::DrawDataCursor(HDC target, CursorDraw what)
{
    if (!DataCursor.Mode || !Drawable)
        return;
    RefreshNumbers(*this);
    const auto draw = [&](DeviceContext &dc) {
        if (what != CursorDraw::Paint && DataCursor.Drawn)
            InvertCursor(DataCursor, HorizontalBarMode, dc);
        DataCursor.Drawn = 0;
        const std::optional<POINT> at = what == CursorDraw::Erase ? std::nullopt : FindPlace(*this);
        if (at)
            DrawAt(*this, dc, *at);
    };
    if (DeviceContext *const dc = DeviceContext::Find(target))
        draw(*dc);
    else if (HasWindow())
        DrawOnWindow(*this, draw);

    const bool moved =
        DataCursor.Subset != DataCursor.NotifiedSubset || DataCursor.Point != DataCursor.NotifiedPoint;
    if (what != CursorDraw::Move || !moved)
        return;
    DataCursor.NotifiedSubset = DataCursor.Subset;
    DataCursor.NotifiedPoint = DataCursor.Point;
    NotifyParent(NotifyCursorPointChanged);
}

void BaseGrph::MoveDataCursor(CursorAction action)
{
    if (!DataCursor.Mode)
        return;
    ChartCall call(*this);
    if (const std::optional<CursorStep> step = StepOf(*this, action))
        Step(*this, *step);
    else
        FindData(*this);
    RefreshNumbers(*this);
    {
        // What the host sets now is only taken over.
        const FlagScope telling(DataCursor.MoveGuard);
        NotifyParent(NotifyCursorMoved);
    }
    if (!call.Alive())
        return;
    RefreshNumbers(*this);
    KeepInView(*this);
    if (call.Alive())
        DrawDataCursor(0, CursorDraw::Move);
}

void PlaceDataCursor(BaseGrph &chart, POINT client)
{
    DataCursor &cursor = chart.DataCursor;
    const bool follows =
        StandsAtPoint(cursor.Mode) && cursor.Mode != LineAtPointAndHeight && cursor.FollowsMouse;
    if (!follows || chart.HistogramMode || chart.WorkingPlotSet.RandomPointsOn || !chart.SubsetsInUse)
        return;
    chart.LastHotSpot.type = 0;
    chart.HitTestHotSpots(client);
    const HotSpot hit = chart.LastHotSpot;
    if (hit.type != HotSpotDataPoint)
        return;
    const auto placeIn = [](const NCUIntArray &list, int item) {
        const auto found = std::find(list.begin(), list.end(), uint32_t(item));
        return found == list.end() ? 0 : int(found - list.begin());
    };
    cursor.SubsetPosition = placeIn(*chart.SubsetsInUse, hit.id1);
    cursor.PointPosition = chart.ObjectType == QCGRAPH ? hit.id2 : placeIn(*chart.VisiblePointList, hit.id2);
    chart.DrawDataCursor(0, CursorDraw::Move);
}

void FollowWithDataCursor(BaseGrph &chart, POINT client)
{
    DataCursor &cursor = chart.DataCursor;
    if (cursor.Mode < LineAtPointAndHeight)
        return;
    if (cursor.FollowsMouse && HasHorizontalLine(cursor.Mode))
        cursor.Subset = client.y;
    if (cursor.FollowsMouse && !StandsAtPoint(cursor.Mode) && HasVerticalLine(cursor.Mode))
        cursor.Point = client.x;
    chart.DrawDataCursor(0, CursorDraw::Move);
}
