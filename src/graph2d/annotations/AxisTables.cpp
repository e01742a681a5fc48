// Which table annotations a host may have drawn on request: those of an axis only while it is shown.
#include "chart/tables/TableLocation.h"
#include "graph2d/BaseGrph.h"

#include <algorithm>

// The base class does the drawing; here it is only decided whether the request goes through. An
// index outside the table list is dropped silently.
void BaseGrph::DrawTableAnnotation(int table, HDC target)
{
    if (!TablesShown || table < 0 || table >= int(Tables.size()))
        return;
    const int location = Tables[size_t(table)].Location;
    // An owner is an axis number or a group index, whichever isShown passes in.
    const auto standsAt = [location](int owner) {
        return location == InBand + owner || location == BesideBand + owner || location == AtBandEdge + owner;
    };
    const auto isShown = [&](uint32_t axis) {
        if (AxisGroupCounts.IsEmpty())
            return standsAt(int(axis));
        // Once groups exist, locations count groups, not axes: one visible axis in a group's list
        // is enough to show that group's table.
        for (int group = 0; group < AxisGroupCounts.GetSize() && group < int(AxisGroupLists.size());
             ++group) {
            if (AxisGroupLists[size_t(group)].Contains(axis) && standsAt(group))
                return true;
        }
        return false;
    };
    // Tables that are not anchored, or stand below the graph, depend on no axis, so neither their
    // Shown flag nor the visible axes are consulted.
    if (!IsAnchored(location) || location == BelowGraph ||
        (Tables[size_t(table)].Shown && std::any_of(VisibleAxes.begin(), VisibleAxes.end(), isShown)))
        RBaseEnt::DrawTableAnnotation(table, target);
}
