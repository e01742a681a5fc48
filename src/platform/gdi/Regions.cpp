// Regions serve hit tests only.
#include "platform/gdi/Regions.h"

#include "platform/gdi/Pictures.h"
#include "platform/kernel/Handles.h"
#include "platform/kernel/Lasting.h"
#include "platform/kernel/Turn.h"

#include <algorithm>
#include <variant>

namespace {

struct EllipseBox {
    RECT Box;
};
using Region = std::variant<RECT, EllipseBox, std::vector<POINT>>;

HandleTable<Region> &Regions()
{
    return Lasting<HandleTable<Region>>();
}

bool Contains(const RECT &rect, POINT point)
{
    return point.x >= rect.left && point.x < rect.right && point.y >= rect.top && point.y < rect.bottom;
}

bool Contains(const EllipseBox &ellipse, POINT point)
{
    const RECT &box = ellipse.Box;
    if (!Contains(box, point))
        return false;
    // The middle of the pixel against the ellipse, which is squeezed to a circle of radius 1.
    const double x = (2.0 * point.x + 1 - box.left - box.right) / (double(box.right) - box.left);
    const double y = (2.0 * point.y + 1 - box.top - box.bottom) / (double(box.bottom) - box.top);
    return x * x + y * y <= 1;
}

// A point on a left or upper edge is inside, one on a right or lower edge is not. Where the outline crosses
// itself, what it surrounds twice is outside.
bool Contains(const std::vector<POINT> &corners, POINT point)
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

RECT Normalized(const RECT &rect)
{
    return {std::min(rect.left, rect.right), std::min(rect.top, rect.bottom), std::max(rect.left, rect.right),
            std::max(rect.top, rect.bottom)};
}

} // namespace

HRGN CreateRectRgn(const RECT &rect)
{
    return Regions().Add(Normalized(rect));
}

HRGN CreatePolygonRgn(std::span<const POINT> corners)
{
    return corners.size() < 3 ? 0 : Regions().Add(std::vector<POINT>(corners.begin(), corners.end()));
}

HRGN CreateEllipticRgn(const RECT &box)
{
    return Regions().Add(EllipseBox{Normalized(box)});
}

bool DeleteRegion(HRGN region)
{
    return Regions().Take(region).has_value();
}

BOOL PtInRegion(HRGN region, int x, int y)
{
    const Turn turn;
    const Region *found = Regions().Find(region);
    return found && std::visit([&](const auto &area) { return Contains(area, {x, y}); }, *found);
}
