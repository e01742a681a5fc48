#include "containers/RectArrays.h"

bool Contains(const HotSpot &spot, POINT point)
{
    if (IsRegionHotSpot(spot))
        return PtInRegion(spot.left, point.x, point.y);
    return point.x >= spot.left && point.x < spot.right && point.y >= spot.top && point.y < spot.bottom;
}

void CHotSpotArray::RemoveAll()
{
    for (const HotSpot &spot : spots) {
        if (IsRegionHotSpot(spot))
            DeleteObject(spot.left);
    }
    spots.clear();
}
