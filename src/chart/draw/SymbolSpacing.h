// The distance of the symbols that tell the lines of a monochrome chart apart.
#pragma once

#include "chart/Rounding.h"
#include "chart/Shapes.h"

#include <algorithm>
#include <cstdlib>

// In both directions. Without a branch, which crowded points would make hard to predict.
inline bool AreNear(POINT a, POINT b, int distance)
{
    return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)) <= distance;
}

// Thins out the symbols along a line.
class SymbolSpacing {
public:
    explicit SymbolSpacing(int leastDistance) : distance(leastDistance) {}

    // By the setting of hosts, 0 for far to 9 for near.
    static int DistanceOf(int setting, int imageWidth)
    {
        return TruncToInt((0.21f - 0.02f * float(setting)) * float(imageWidth));
    }

    // True when a symbol at this place stands far enough from the last one; it is then the last one.
    bool Takes(POINT place)
    {
        if (AreNear(place, last, distance))
            return false;
        last = place;
        return true;
    }

private:
    POINT last = {0, 0};
    int distance;
};

inline POINT Middle(POINT a, POINT b)
{
    return {TruncToInt((double(a.x) + b.x) / 2), TruncToInt((double(a.y) + b.y) / 2)};
}
