// The mouse over the chart: what lies under it, which cursor shows that, and what its buttons do. Every event
// is reported to the host after the chart has acted on it.
#include "chart/interact/Mouse.h"
#include "chart/ChartCall.h"
#include "chart/interact/Drag.h"

#include <algorithm>

namespace {

// What was drawn last lies on top.
std::optional<HotSpot> FindTopSpot(const CHotSpotArray &spots, POINT at)
{
    for (int i = spots.GetSize() - 1; i >= 0; --i) {
        if (const HotSpot spot = spots.GetAt(i); Contains(spot, at))
            return spot;
    }
    return std::nullopt;
}

std::optional<HotSpot> FindFirstSpot(const CHotSpotArray &spots, POINT at)
{
    const auto hit = std::ranges::find_if(spots, [at](const HotSpot &spot) { return Contains(spot, at); });
    return hit == spots.end() ? std::nullopt : std::optional(*hit);
}

// Titles and axes go first. Labels go before the annotations and tables that lie over them.
std::optional<HotSpot> SpotAt(const RBaseEnt &chart, POINT at)
{
    for (size_t list : {TitlesAndNumbers, AxesAndSeparators}) {
        if (const auto spot = FindTopSpot(chart.HotSpotLists[list], at))
            return spot;
    }
    const std::optional<HotSpot> data = FindTopSpot(chart.HotSpotLists[DataSpots], at);
    if (data && (IsRegionHotSpot(*data) || data->type == HotSpotGraphArea ||
                 data->type == HotSpotDataTableCell || data->type == HotSpotDataPoint))
        return data;
    for (size_t list : {SubsetLabelSpots, PointLabelSpots}) {
        if (const auto spot = FindFirstSpot(chart.HotSpotLists[list], at))
            return spot;
    }
    return data;
}

// Separators between axis bands can be dragged; the lower edge of the graph only looks like one.
bool IsSeparator(const RBaseEnt &chart, const HotSpot &spot)
{
    return chart.SeparatorHotSpots && spot.type != HotSpotYAxis &&
           spot.top != chart.GraphRect.bottom - chart.TextSize.Height / 2;
}

int CursorOverData(const RBaseEnt &chart, const HotSpot &spot)
{
    const bool isTable = spot.type >= HotSpotTable && spot.type < HotSpotZNumber;
    if (isTable && spot.id1 == WholeTable)
        return chart.LoadedCursors[MoveCursor];
    constexpr int westEast = 10;
    const bool isEdge = isTable && (spot.id1 == LeftTableEdge || spot.id1 == RightTableEdge);
    return isEdge ? westEast : chart.CursorSettings.HotSpot;
}

// The cursor for what lies under the mouse; nothing for the default one.
std::optional<int> ChooseCursor(const RBaseEnt &chart, POINT client)
{
    if (chart.CurrentDrag)
        return chart.CurrentDrag->Cursor();
    const std::optional<POINT> at = chart.ClientToLogical(client);
    if (!at)
        return std::nullopt;
    const std::optional<HotSpot> data = FindTopSpot(chart.HotSpotLists[DataSpots], *at);
    // Where points have hot spots, the area behind them is none.
    if (data && !(data->type == HotSpotGraphArea && chart.DataHotSpots))
        return CursorOverData(chart, *data);
    for (size_t list : {SubsetLabelSpots, PointLabelSpots, TitlesAndNumbers}) {
        if (FindFirstSpot(chart.HotSpotLists[list], *at))
            return chart.CursorSettings.HotSpot;
    }
    const std::optional<HotSpot> axis = FindFirstSpot(chart.HotSpotLists[AxesAndSeparators], *at);
    if (!axis)
        return std::nullopt;
    return IsSeparator(chart, *axis) ? chart.CursorSettings.Separator : chart.CursorSettings.HotSpot;
}

} // namespace

void RBaseEnt::OnLButtonDown(int keys, POINT client)
{
    ChartCall call(*this);
    if (AnswersMouse(*this))
        BeginTableDrag(client);
    FindHotSpot(client);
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
    FindHotSpot(client);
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
        FindHotSpot(client);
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
    FindHotSpot(client);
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
    const std::optional<int> cursor = ChooseCursor(*this, client);
    SetMouseCursor(cursor.value_or(CursorSettings.Default));
    DefaultCursorShown = !cursor;
    NotifyParent(NotifyMouseMove);
}

HotSpot RBaseEnt::FindHotSpot(POINT client)
{
    const std::optional<POINT> at = ClientToLogical(client);
    const std::optional<HotSpot> spot = at ? SpotAt(*this, *at) : std::nullopt;
    if (!spot) {
        LastHotSpot.type = 0;
        return LastHotSpot;
    }
    LastHotSpot = *spot;
    if (spot->type == HotSpotGraphArea || spot->type == HotSpotYAxis || spot->type == HotSpotXAxisOrSeparator)
        KeepGraphPosition(*at);
    return LastHotSpot;
}

void RBaseEnt::SetMouseCursor(int cursor)
{
    if (cursor)
        SetCursor(cursor);
}
