// Moving a table annotation that stands free, and making one of wrapped text wider or narrower at its edges.
#include "chart/ChartCall.h"
#include "chart/Rounding.h"
#include "chart/interact/Drag.h"
#include "chart/tables/TableLocation.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace {

// Hosts read from the chart which table is dragged, by handle, and may end the drag there.
size_t PlaceOf(int handle)
{
    // WholeTable is the highest handle and gets place 0; the edges lie below it and get the places
    // after. OnLButtonUp adds the same place to NotifyTableDragged.
    return size_t(WholeTable - handle);
}

// One drag of one table by one handle. It keeps the index of the table and looks the table up anew
// at each use, as the host may change the tables between two mouse messages. Every move writes the
// new place into the table itself and rebuilds the picture; Cancel writes the old one back.
class TableDrag : public Drag {
public:
    TableDrag(RBaseEnt &owner, int dragged, int grabbed)
        : chart(owner), index(dragged), handle(grabbed), before(Place()), moved(before)
    {
    }

    bool Move(POINT client) override
    {
        ChartCall call(chart);
        // A 0 here means that the host has ended the drag.
        if (!chart.TableDragHandle[PlaceOf(handle)]) {
            CancelDrag(chart);
            return false;
        }
        if (Place() != moved) // the host may move it at any time
            before = Place();
        TableAnnotation &table = chart.Tables[size_t(index)];
        // The offset was measured from the left top corner, so the table does not jump when it is
        // grabbed. The right edge follows the mouse itself.
        const int x = client.x - chart.TableDragOffset.x;
        if (handle == WholeTable)
            MoveTo(table, {x, client.y - chart.TableDragOffset.y});
        else if (handle == LeftTableEdge)
            MoveLeftEdge(table, x);
        else
            MoveRightEdge(table, client.x);
        chart.SetMouseCursor(*Cursor());
        if (chart.NotifyParent(NotifyMouseMove))
            chart.RefreshAfterUserChange();
        // Recorded last, so that a later difference from Place() shows a change by the host and
        // not by the user.
        if (call.Alive())
            moved = Place();
        return true;
    }
    void Drop(int keys, POINT client) override { chart.OnLButtonUp(keys, client); }
    void Cancel() override
    {
        // Clears all handles before the refresh below, in which the host may look at them. If this
        // one was 0 already, the drag is over and the table stays where it is.
        const bool isEndedByHost = !std::exchange(chart.TableDragHandle, {})[PlaceOf(handle)];
        if (isEndedByHost || moved == before || Place() != moved)
            return;
        TableAnnotation &table = chart.Tables[size_t(index)];
        std::tie(table.Left, table.Top, table.FixedWidth) = before;
        chart.RefreshAfterUserChange();
    }
    std::optional<int> Cursor() const override
    {
        constexpr int westEast = 10;
        return handle == WholeTable ? chart.LoadedCursors[DragCursor] : westEast;
    }

private:
    using LeftTopWidth = std::tuple<int, int, int>;
    LeftTopWidth Place() const
    {
        const TableAnnotation &table = chart.Tables[size_t(index)];
        return {table.Left, table.Top, table.FixedWidth};
    }

    // The host places tables in window pixels.
    int Across(int units) const
    {
        return MapExtent(units, chart.ImageSize.Width, chart.GetChartClientRect().right);
    }
    int Down(int units) const
    {
        return MapExtent(units, chart.ImageSize.Height, chart.GetChartClientRect().bottom);
    }
    // Tables keep that distance from the edge of the image.
    int Margin() const { return Across(chart.TextSize.Width); }
    int Edge() const { return Across(chart.ImageSize.Width) - Margin(); }

    static int LeastWidth(const TableAnnotation &table)
    {
        constexpr int characters = 15;
        return characters * table.CellTextSize.Width;
    }

    void MoveTo(TableAnnotation &table, POINT corner) const
    {
        const int above = Down(chart.TextSize.Height / 2);
        const int lowest = Down(chart.ImageSize.Height - table.Size.Height) - above;
        // The upper bound is applied last and wins when the table is too wide: with a margin of 8,
        // an edge at 392 and a width of 390, Left becomes 2.
        table.Left = std::min(std::max<int>(corner.x, Margin()), Edge() - Across(table.Size.Width));
        table.Top = std::min(std::max<int>(corner.y, above), lowest);
    }
    void MoveLeftEdge(TableAnnotation &table, int x) const
    {
        const int right = Across(table.Rect.right);
        // The right edge stays in place while the width makes up for the left one. With that edge
        // at 300, a margin of 8 and a least width of 90, a mouse at 250 gives Left 210 and width
        // 90.
        table.Left = std::min(std::max(x, Margin()), right - Across(LeastWidth(table)));
        table.FixedWidth = right - table.Left;
    }
    void MoveRightEdge(TableAnnotation &table, int x) const
    {
        const int right = std::min(std::max(x, table.Left + Across(LeastWidth(table))), Edge());
        table.FixedWidth = right - table.Left;
    }

    // Members are initialised in this order: Place() reads `chart` and `index`, and `moved` copies
    // `before`.
    RBaseEnt &chart;
    const int index;
    const int handle;
    LeftTopWidth before, moved; // as the host has placed it, and the user
};

// The drag handle of a table at a point of the image; 0 none.
int FindHandle(const RBaseEnt &chart, int table, POINT at)
{
    const CHotSpotArray &spots = chart.HotSpotLists[DataSpots];
    for (int i = spots.GetSize() - 1; i >= 0; --i) {
        const HotSpot spot = spots.GetAt(i);
        // The type of a spot holds the index of its table, and negative ids mark the drag handles.
        // The search runs backwards because what was drawn last lies on top.
        if (spot.type == HotSpotTable + table && spot.id1 < 0 && Contains(spot, at))
            return spot.id1;
    }
    return 0;
}

} // namespace

bool RBaseEnt::BeginTableDrag(POINT client)
{
    const std::optional<POINT> at = ClientToLogical(client);
    if (!HasWindow() || !at || TableDragHandle != std::array<int, 3>{})
        return false;
    for (int i = int(Tables.size()) - 1; i >= 0; --i) {
        const TableAnnotation &table = Tables[size_t(i)];
        if (!table.Movable || table.Location != FreeTable)
            continue;
        const int handle = FindHandle(*this, i, *at);
        if (handle < RightTableEdge || handle > WholeTable)
            continue;
        BeginDrag(*this, std::make_shared<TableDrag>(*this, i, handle));
        // One more than the index, so that 0 can mean no drag. It is set after BeginDrag, since
        // the Cancel of an earlier TableDrag would clear it.
        TableDragHandle[PlaceOf(handle)] = i + 1;
        TableDragOffset = {client.x - table.Left, client.y - table.Top};
        return true;
    }
    return false;
}
