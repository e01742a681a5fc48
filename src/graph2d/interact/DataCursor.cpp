// The steps of the data cursor through points and subsets, by key, click and mouse, and the view that follows
// it.
#include "graph2d/interact/DataCursor.h"
#include "chart/ChartCall.h"
#include "chart/FlagScope.h"
#include "graph2d/annotations/Places.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/core/ZoomWindows.h"
#include "graph2d/interact/Scrolling.h"

#include <algorithm>
#include <cmath>

namespace {

// A missing list or a position outside it gives 0, which may also be a real item; callers that
// must tell them apart have to check the count first.
int ItemAt(const NCUIntArray *list, int position)
{
    return list && position >= 0 && position < list->GetSize() ? int((*list)[position]) : 0;
}

// A Graph counts all points, others those that are shown.
int PointAt(const BaseGrph &chart, int position)
{
    return chart.ObjectType == QCGRAPH ? position : ItemAt(chart.VisiblePointList, position);
}
// Has to count in the same way as PointAt: the positions it allows are those that PointAt turns
// into points.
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

// Takes positions, not item numbers. NaN fails the comparison with LargestValue and so counts as
// missing. X is not looked at for a Graph, whose points stand by their index.
bool HasData(const BaseGrph &chart, int subsetPosition, int pointPosition)
{
    const auto isValue = [](double value, double missing) {
        return value != missing && std::abs(value) < LargestValue;
    };
    const int cell = chart.Cell(ItemAt(chart.SubsetsInUse, subsetPosition), PointAt(chart, pointPosition));
    return isValue(chart.YAt(cell), chart.NullValue) &&
           (chart.ObjectType == QCGRAPH || isValue(chart.XAt(cell), chart.ScaledNullValue));
}

// A line across the subsets stands at the first one that has a value there.
bool FindData(BaseGrph &chart)
{
    // Modes that do not stand at a point have nothing to search for, so they succeed at once.
    DataCursor &cursor = chart.DataCursor;
    if (!StandsAtPoint(cursor.Mode))
        return true;
    if (!CrossesSubsets(cursor.Mode))
        return HasData(chart, cursor.SubsetPosition, cursor.PointPosition);
    for (int subset = 0; subset < SubsetPositions(chart); ++subset) {
        if (HasData(chart, subset, cursor.PointPosition)) {
            // This replaces the subset a step has just chosen, so in these modes a step through
            // subsets ends at the first one with a value again.
            cursor.SubsetPosition = subset;
            return true;
        }
    }
    return false;
}

// A move worked out from an action but not yet applied. Kind gives the place to land on, and
// Direction where to go on from there if it has no value; after ToLast the search therefore runs
// backward.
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
    // Swaps the two halves of the actions: code 2, one point on, becomes 8, one subset on, and 8
    // becomes 14 % 12 = 2. This needs the actions numbered from 0, points before subsets, each
    // half in the order of the table below.
    if (chart.HorizontalBarMode) // points lie one below the other
        code = (code + pointActions) % (2 * pointActions);
    const bool subsets = code >= pointActions;
    const int shown = chart.WorkingPlotSet.PointsPerPage;
    // A page step of 20 is cut to 12 when a page of a Graph shows 12 points; 0 points per page
    // means no such limit.
    const int page = chart.ObjectType == QCGRAPH && shown ? std::min(chart.DataCursor.PageStep, shown)
                                                          : chart.DataCursor.PageStep;
    const int far = subsets ? fewSubsets : page;
    const CursorStep steps[] = {{subsets, 1, CursorStep::ToFirst}, {subsets, -1, CursorStep::ToLast},
                                {subsets, 1, CursorStep::By, 1},   {subsets, 1, CursorStep::By, far},
                                {subsets, -1, CursorStep::By, -1}, {subsets, -1, CursorStep::By, -far}};
    return steps[code % pointActions];
}

// Does not carry the excess over: of 6 subsets, 8 gives 0 and -3 gives 5. A long step past the end
// thus stops at the first subset instead of jumping over it.
int Wrap(int position, int count)
{
    return position < 0 ? count - 1 : position >= count ? 0 : position;
}

void Step(BaseGrph &chart, const CursorStep &step)
{
    DataCursor &cursor = chart.DataCursor;
    const int points = PointPositions(chart), subsets = SubsetPositions(chart);
    const int count = step.Subsets ? subsets : points, savedPoint = cursor.PointPosition;
    // A reference into the cursor, because FindData tests the position that stands there.
    int &position = step.Subsets ? cursor.SubsetPosition : cursor.PointPosition;
    if (count < 1)
        return;
    position = step.Kind == CursorStep::ToFirst  ? 0
               : step.Kind == CursorStep::ToLast ? count - 1
                                                 : position + step.Length;
    position = step.Subsets ? Wrap(position, count) : std::clamp(position, 0, count - 1);
    // Each position is tried once at most. From point 2 of 5, a step of 1 goes to 4 if 3 has no
    // value; if 4 has none either, the search leaves the range and the cursor returns to 2.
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

// Turns the page of a Graph to the point.
void ShowPoint(BaseGrph &chart, int point)
{
    // The list must exist, which KeepInView has checked. Going back, the point becomes the first
    // of the page; going forward, it comes in near the end: with 10 shown from 0 and a scroll
    // scale of 1, point 10 asks for page 2.
    const int first = ItemAt(chart.VisiblePointList, 0), shown = chart.VisiblePointList->GetSize();
    if (point < first)
        ScrollToPage(chart, point + 1);
    else if (point >= first + shown)
        ScrollToPage(chart, point - shown + 2 * chart.PointScrollScale);
}

// Moves the X range of a zoomed SGraph, until the point stands a little inside.
void ShowZoomedPoint(BaseGrph &chart, int subset, int point)
{
    constexpr double marginShare = 0.1;
    const SubsetAxes axes = chart.AxesOfSubset(0, subset);
    const double own = chart.XAt(chart.Cell(subset, point)), value = axes.TopX ? own : PlottedX(chart, own);
    // Brought into the units of the scale limits before it is compared with them. Zero or a
    // negative value on a logarithmic scale gives no finite result and is skipped below.
    const double x = axes.X.Log ? std::log10(value) : value;
    for (const ZoomWindow &window : ZoomedXScales(chart)) {
        const bool isInView = x >= axes.X.Min && x <= axes.X.Max;
        // Windows are matched by the address of their scale. Room is a divisor further down, so it
        // must be above zero.
        if (window.Scale != &axes.X || isInView || !(window.Room() > 0) || !std::isfinite(x))
            continue;
        // A tenth of the view, in scroll positions: a view of 20 in a whole of 100 gives 0.02 of
        // ZoomPositions.
        const int margin =
            TruncToInt(window.Width() / (window.Whole.Max - window.Whole.Min) * ZoomPositions * marginShare);
        const auto positionOf = [&](double low) {
            return TruncToInt((low - window.Whole.Min) / window.Room() * ZoomPositions);
        };
        // A point to the left gets the low edge of the view a margin before it; one to the right
        // gets the high edge a margin behind it. Near the ends of the whole range the clamp below
        // uses up that margin.
        const int position =
            x < axes.X.Min ? positionOf(x) - margin : positionOf(x - window.Width()) + margin;
        return ScrollToPosition(chart, std::clamp(position, 0, ZoomPositions));
    }
}

void KeepInView(BaseGrph &chart)
{
    const DataCursor &cursor = chart.DataCursor;
    if (!StandsAtPoint(cursor.Mode) || !chart.HorzScrollActive || !chart.VisiblePointList)
        return;
    if (chart.ObjectType == QCGRAPH)
        ShowPoint(chart, cursor.Point);
    else if (chart.ObjectType == QCSGRAPH && chart.Zoomed)
        ShowZoomedPoint(chart, HasValues(cursor.Mode) ? cursor.Subset : 0, cursor.Point);
}

// Lines that follow the mouse are where it was last.
void TakeMousePlace(BaseGrph &chart)
{
    // In modes without values, Subset holds a height in pixels, and in FreeCross Point holds a
    // horizontal place; neither is an item number then.
    DataCursor &cursor = chart.DataCursor;
    if (!cursor.FollowsMouse || HasValues(cursor.Mode))
        return;
    cursor.Subset = chart.LastMousePoint.y;
    if (cursor.Mode == FreeCross)
        cursor.Point = chart.LastMousePoint.x;
}

} // namespace

// The positions are what the cursor keeps; the numbers follow from the lists and must be read
// again after either changes. Modes that hold pixels in these fields are left alone.
void RefreshNumbers(BaseGrph &chart)
{
    DataCursor &cursor = chart.DataCursor;
    if (StandsAtPoint(cursor.Mode))
        cursor.Point = PointAt(chart, cursor.PointPosition);
    if (HasValues(cursor.Mode))
        cursor.Subset = ItemAt(chart.SubsetsInUse, cursor.SubsetPosition);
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
    // Comes before the notification, so that the host reads the numbers of the new place.
    RefreshNumbers(*this);
    TakeMousePlace(*this);
    {
        // What the host sets now is only taken over.
        const FlagScope telling(DataCursor.MoveGuard);
        NotifyParent(NotifyCursorMoved);
    }
    // The host may have ended the chart while it was told, so nothing of the chart may be touched
    // before this check.
    if (!call.Alive())
        return;
    // The host may have set another position in the meantime; scrolling and drawing must use that
    // one.
    RefreshNumbers(*this);
    KeepInView(*this);
    if (call.Alive())
        DrawDataCursor(0, CursorDraw::Move);
}

void PlaceDataCursor(BaseGrph &chart, POINT client)
{
    DataCursor &cursor = chart.DataCursor;
    if (!cursor.FollowsMouse || !HasValues(cursor.Mode) || chart.HistogramMode ||
        chart.WorkingPlotSet.RandomPointsOn || !chart.SubsetsInUse || !chart.VisiblePointList)
        return;
    const HotSpot hit = chart.FindHotSpot(client);
    if (hit.type != HotSpotDataPoint)
        return;
    // The hot spot names items, while the cursor counts places in the lists. An item that is not
    // in its list falls back to the first place.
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
    // Relies on the order of the modes: those from LineAtPointAndHeight on have a line at a free
    // place.
    if (cursor.Mode < LineAtPointAndHeight)
        return;
    if (cursor.FollowsMouse && cursor.Mode != VerticalLine)
        cursor.Subset = client.y;
    // LineAtPointAndHeight is left out, since its Point still belongs to the data and only its
    // height follows the mouse.
    if (cursor.FollowsMouse && (cursor.Mode == FreeCross || cursor.Mode == VerticalLine))
        cursor.Point = client.x;
    chart.DrawDataCursor(0, CursorDraw::Move);
}
