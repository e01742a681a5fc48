// The hot spots that an image build leaves for the mouse, and lists of rectangles.
#pragma once

#include "qcgrpcs.h"

#include <vector>

// What lies under the mouse. The two ids of a hot spot name it, as the comment says.
enum HotSpotType : int {
    HotSpotSubsetLabel = 1, // subset; in the legend or elsewhere
    HotSpotPointLabel = 2,  // point
    HotSpotGraphArea = 3,
    HotSpotDataTableCell = 4,
    HotSpotDataPoint = 5,       // subset, point
    HotSpotGraphAnnotation = 6, // annotation
    HotSpotXAnnotation = 7,
    HotSpotYAnnotation = 8,
    HotSpotHorzLine = 9,
    HotSpotVertLine = 10,
    HotSpotMainTitle = 11,  // 0, part: 0 left or whole text, 1 centre, 2 right
    HotSpotSubtitle = 12,   // 0, part
    HotSpotTopLine = 13,    // line, part
    HotSpotBottomLine = 14, // line, part
    HotSpotYTitle = 15,     // axis, side
    HotSpotXTitle = 16,     // 0 bottom or 1 top; 0 or extra axis + 1
    HotSpotYAxis = 17,      // axis, side
    HotSpotXAxisOrSeparator = 18,
    HotSpotLeftNumber = 19, // numbers: the second id is an index into GridNumberValues
    HotSpotRightNumber = 20,
    HotSpotBottomNumber = 21,
    HotSpotTopNumber = 22,
    HotSpotTable = 23, // + table index; row, column, or a TableHandle
    HotSpotZNumber = 43,
};
// First id of the handles by which a table is dragged.
enum TableHandle : int { WholeTable = -1, LeftTableEdge = -2, RightTableEdge = -3 };

bool Contains(const HotSpot &spot, POINT point);
inline bool Contains(const RECT &area, POINT point)
{
    return point.x >= area.left && point.x < area.right && point.y >= area.top && point.y < area.bottom;
}

class CHotSpotArray {
public:
    int GetSize() const { return int(spots.size()); }
    bool IsEmpty() const { return spots.empty(); }
    int Add(const HotSpot &spot)
    {
        spots.push_back(spot);
        return GetSize() - 1;
    }
    HotSpot GetAt(int index) const
    {
        return index >= 0 && index < GetSize() ? spots[size_t(index)] : HotSpot{};
    }
    // Deletes the regions that region hot spots own.
    void RemoveAll();

    auto begin() const { return spots.begin(); }
    auto end() const { return spots.end(); }

private:
    std::vector<HotSpot> spots;
};

// A region hot spot keeps its region's handle in left; 1, 2, 3 in the other edges mark it.
inline bool IsRegionHotSpot(const HotSpot &spot)
{
    return spot.top == 1 && spot.right == 2 && spot.bottom == 3;
}
inline HotSpot RegionHotSpot(HRGN region, int type, int id1, int id2)
{
    return {region, 1, 2, 3, type, id1, id2};
}

using CRectArray = std::vector<RECT>;
