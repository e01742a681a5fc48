// The hot spots that an image build leaves for the mouse, and lists of rectangles.
#pragma once

#include "qcgrpcs.h"

#include <vector>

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
