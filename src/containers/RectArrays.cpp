/*
 * Tests points against hot spots, asking GDI about those that hold a region, and deletes these
 * regions when the list is emptied.
 */
#include "containers/RectArrays.h"

bool Contains(const HotSpot &spot, POINT point)
{
    if (IsRegionHotSpot(spot))
        return PtInRegion(spot.left, point.x, point.y);
    return Contains(RECT{spot.left, spot.top, spot.right, spot.bottom}, point);
}

void CHotSpotArray::RemoveAll()
{
    for (const HotSpot &spot : spots) {
        if (IsRegionHotSpot(spot))
            DeleteObject(spot.left);
    }
    spots.clear();
}
