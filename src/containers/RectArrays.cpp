#include "containers/RectArrays.h"

void CHotSpotArray::RemoveAll()
{
    for (const HotSpot &spot : spots) {
        if (IsRegionHotSpot(spot))
            DeleteObject(spot.left);
    }
    spots.clear();
}
