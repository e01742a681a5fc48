#include "frame/properties/Access.h"

#include <stdexcept>

int CheckedSize(std::int64_t size)
{
    constexpr std::int64_t LargestSize = 1 << 24;
    if (size < 0 || size > LargestSize)
        throw std::length_error("no list is that long");
    return int(size);
}

std::int64_t LastCell(const RBaseEnt &chart, int bound, int stored)
{
    switch (bound) {
    case UpToSubsets:
        return chart.SubsetCount - 1;
    case UpToPoints:
        return chart.PointCount - 1;
    case UpToData:
        return std::int64_t(chart.SubsetCount) * chart.PointCount - 1;
    case UpToStored:
        return stored - 1;
    case UpToAny:
        return std::numeric_limits<int>::max();
    }
    return bound;
}
