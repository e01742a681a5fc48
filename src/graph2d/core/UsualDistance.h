// How far the points of a chart usually stand apart, whatever lies between some of them: nights, gaps, or a
// second point at the same place.
#pragma once

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

// The distances between neighbours that are not at one place. Of many values, runs from all over the data
// stand for the rest. Those that are not finite are missing.
template <typename ValueAt> std::vector<double> NeighbourDistances(int count, const ValueAt &valueAt)
{
    constexpr int most = 4096, run = 64;
    std::vector<double> distances, values;
    const auto read = [&](int first, int end) {
        values.clear();
        for (int i = first; i < end; ++i) {
            const double value = valueAt(i);
            if (std::isfinite(value))
                values.push_back(value);
        }
        if (!std::is_sorted(values.begin(), values.end()))
            std::sort(values.begin(), values.end());
        for (size_t i = 1; i < values.size(); ++i) {
            if (values[i] > values[i - 1])
                distances.push_back(values[i] - values[i - 1]);
        }
    };
    for (int i = 0; count > most && i < most / run; ++i) {
        const int first = int(int64_t(count - run) * i / (most / run - 1));
        read(first, first + run);
    }
    if (distances.empty())
        read(0, count);
    return distances;
}

// The lower median; nothing when there are none.
inline std::optional<double> UsualDistance(std::vector<double> distances)
{
    if (distances.empty())
        return std::nullopt;
    const auto middle = distances.begin() + (distances.end() - distances.begin() - 1) / 2;
    std::nth_element(distances.begin(), middle, distances.end());
    return *middle;
}

template <typename ValueAt> std::optional<double> UsualDistance(int count, const ValueAt &valueAt)
{
    return UsualDistance(NeighbourDistances(count, valueAt));
}
