// Regions serve hit tests only.
#include "platform/gdi/Regions.h"

#include "platform/gdi/Pictures.h"
#include "platform/kernel/Handles.h"
#include "platform/kernel/Lasting.h"
#include "platform/kernel/Turn.h"

namespace {

using Region = std::vector<POINT>; // its corners

HandleTable<Region> &Regions()
{
    return Lasting<HandleTable<Region>>();
}

// A point on a left or upper edge is inside, one on a right or lower edge is not. Where the outline crosses
// itself, what it surrounds twice is outside.
bool Contains(const Region &corners, POINT point)
{
    bool isInside = false;
    for (size_t i = 0, last = corners.size() - 1; i < corners.size(); last = i++) {
        const POINT a = corners[last], b = corners[i];
        if ((a.y > point.y) == (b.y > point.y))
            continue;
        const double x = a.x + (double(point.y) - a.y) * (double(b.x) - a.x) / (double(b.y) - a.y);
        if (x <= point.x)
            isInside = !isInside;
    }
    return isInside;
}

} // namespace

HRGN CreatePolygonRgn(std::span<const POINT> corners)
{
    return corners.size() < 3 ? 0 : Regions().Add(Region(corners.begin(), corners.end()));
}

bool DeleteRegion(HRGN region)
{
    return Regions().Take(region).has_value();
}

BOOL PtInRegion(HRGN region, int x, int y)
{
    const Turn turn;
    const Region *found = Regions().Find(region);
    return found && Contains(*found, {x, y});
}
