// The mouse over the chart: what lies under it, which cursor shows that, and what its buttons do. Every event
// is reported to the host after the chart has acted on it.
#include "chart/ChartCall.h"
#include "chart/tables/TableLocation.h"

#include <algorithm>
#include <cstdlib>

namespace {

bool AnswersMouse(const RBaseEnt &chart)
{
    enum { MouseAndKeys = 1, MouseOnly = 2 };
    return chart.InteractionMode == MouseAndKeys || chart.InteractionMode == MouseOnly;
}

void FindHotSpot(RBaseEnt &chart, POINT client)
{
    chart.LastHotSpot.type = 0;
    chart.HitTestHotSpots(client);
}

// The drag handle of a table at a point of the image: -1 to -3, 0 none.
int FindTableHandle(const RBaseEnt &chart, int table, POINT at)
{
    const CHotSpotArray &spots = chart.HotSpotLists[DataSpots];
    for (int i = spots.GetSize() - 1; i >= 0; --i) {
        const HotSpot spot = spots.GetAt(i);
        if (spot.type == HotSpotTable + table && spot.id1 <= -1 && spot.id1 >= -3 && Contains(spot, at))
            return spot.id1;
    }
    return 0;
}

bool IsZoomBoxLargeEnough(const RBaseEnt &chart)
{
    constexpr int largestPixelSize = 300; // larger minimum sizes count in logical units
    const Extent least = chart.ZoomBoxMinSize;
    POINT box = {std::abs(chart.ZoomBoxEnd.x - chart.ZoomBoxStart.x),
                 std::abs(chart.ZoomBoxEnd.y - chart.ZoomBoxStart.y)};
    if (least.Width > largestPixelSize || least.Height > largestPixelSize)
        box = chart.ClientToLogical(box).value_or(POINT{});
    return box.x > least.Width && box.y > least.Height;
}

// Separators between axis bands can be dragged; the lower edge of the graph only looks like one.
bool IsSeparator(const RBaseEnt &chart, const HotSpot &spot)
{
    return chart.SeparatorHotSpots && spot.type != HotSpotYAxis &&
           spot.top != chart.GraphRect.bottom - chart.TextSize.Height / 2;
}

using CursorChoice = int CursorSettings::*;

CursorChoice ChooseCursor(const RBaseEnt &chart, POINT client)
{
    if (chart.SeparatorDragActive)
        return &CursorSettings::Separator;
    if (chart.ZoomBoxActive) {
        if (chart.ZoomStyleFlag)
            return &CursorSettings::Default;
        return IsZoomBoxLargeEnough(chart) ? &CursorSettings::Zoom : &CursorSettings::ZoomTooSmall;
    }
    const std::optional<POINT> at = chart.ClientToLogical(client);
    if (!at)
        return &CursorSettings::Default;
    for (size_t list : {SubsetLabelSpots, PointLabelSpots, TitlesAndNumbers, AxesAndSeparators}) {
        const CHotSpotArray &spots = chart.HotSpotLists[list];
        const auto hit = std::find_if(spots.begin(), spots.end(),
                                      [&](const HotSpot &spot) { return Contains(spot, *at); });
        if (hit != spots.end())
            return list == AxesAndSeparators && IsSeparator(chart, *hit) ? &CursorSettings::Separator
                                                                         : &CursorSettings::HotSpot;
    }
    return &CursorSettings::Default;
}

} // namespace

void RBaseEnt::OnLButtonDown(int keys, POINT client)
{
    ChartCall call(*this);
    if (AnswersMouse(*this))
        BeginTableDrag(client);
    FindHotSpot(*this, client);
    if (AnswersMouse(*this) && GetFocus() != OutputWindow())
        SetFocus(OutputWindow());
    if (!call.Alive())
        return;
    ButtonKeyFlags = keys;
    NotifyParent(NotifyLButtonDown);
}

void RBaseEnt::OnLButtonUp(int keys, POINT)
{
    ChartCall call(*this);
    ButtonKeyFlags = keys;
    for (size_t handle = 0; handle < TableDragHandle.size(); ++handle) {
        if (!TableDragHandle[handle])
            continue;
        // The host reads from the handle which table it was.
        if (!NotifyParent(NotifyTableDragged + int(handle)))
            return;
        TableDragHandle[handle] = 0;
    }
    NotifyParent(NotifyLButtonUp);
}

void RBaseEnt::OnLButtonDblClk(int keys, POINT client)
{
    ChartCall call(*this);
    FindHotSpot(*this, client);
    if (AnswersMouse(*this) && ObjectType != QCSGRAPH3D && AllowCustomize && !LastHotSpot.type)
        ShowCustomizeDialog();
    if (!call.Alive())
        return;
    ButtonKeyFlags = keys;
    NotifyParent(NotifyDoubleClick);
}

void RBaseEnt::OnRButtonDown(int keys, POINT client)
{
    constexpr int lastPointCursor = 3; // the modes behind it draw lines that follow the mouse
    ChartCall call(*this);
    if (AnswersMouse(*this) && AllowPopupMenu) {
        SetFocus(OutputWindow());
        if (call.Alive() && DataCursor.Mode > lastPointCursor && KeepMemoryDC)
            RepaintOutput();
        if (call.Alive())
            ShowPopupMenu(client);
    } else if (AnswersMouse(*this)) {
        FindHotSpot(*this, client);
    }
    if (!call.Alive())
        return;
    ButtonKeyFlags = keys;
    NotifyParent(NotifyRButtonDown);
}

void RBaseEnt::OnRButtonUp(int keys)
{
    ButtonKeyFlags = keys;
    NotifyParent(NotifyRButtonUp);
}

void RBaseEnt::OnRButtonDblClk(int keys, POINT client)
{
    FindHotSpot(*this, client);
    ButtonKeyFlags = keys;
    NotifyParent(NotifyRButtonDblClk);
}

void RBaseEnt::OnMButtonDown(int keys)
{
    ButtonKeyFlags = keys;
    NotifyParent(NotifyMButtonDown);
}

void RBaseEnt::OnMButtonUp(int keys)
{
    ButtonKeyFlags = keys;
    NotifyParent(NotifyMButtonUp);
}

void RBaseEnt::OnMButtonDblClk(int keys)
{
    ButtonKeyFlags = keys;
    NotifyParent(NotifyMButtonDblClk);
}

void RBaseEnt::OnMouseMove(int, POINT client)
{
    LastMousePoint = client;
    const CursorChoice cursor = ChooseCursor(*this, client);
    SetMouseCursor(CursorSettings.*cursor);
    DefaultCursorShown = cursor == &::CursorSettings::Default;
    NotifyParent(NotifyMouseMove);
}

bool RBaseEnt::HitTestHotSpots(POINT client)
{
    const std::optional<POINT> at = ClientToLogical(client);
    if (!at)
        return false;
    for (size_t list : {SubsetLabelSpots, PointLabelSpots}) {
        for (const HotSpot &spot : HotSpotLists[list]) {
            if (Contains(spot, *at)) {
                LastHotSpot = spot;
                return true;
            }
        }
    }
    return false;
}

bool RBaseEnt::BeginTableDrag(POINT client)
{
    const std::optional<POINT> at = ClientToLogical(client);
    if (!HasWindow() || !at || TableDragHandle != std::array<int, 3>{})
        return false;
    for (int i = int(Tables.size()) - 1; i >= 0; --i) {
        const TableAnnotation &table = Tables[size_t(i)];
        if (!table.Movable || table.Location != FreeTable)
            continue;
        if (const int handle = FindTableHandle(*this, i, *at)) {
            TableDragHandle[size_t(-1 - handle)] = i + 1;
            TableDragOffset = {client.x - table.Left, client.y - table.Top};
            return true;
        }
    }
    return false;
}

void RBaseEnt::SetMouseCursor(int cursor)
{
    if (cursor)
        SetCursor(cursor);
}
