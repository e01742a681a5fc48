// The range of many values that lie one behind the other.
#pragma once

#include "chart/axes/Ranges.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>

inline constexpr size_t Lanes = 16;

// Compares many values side by side and without branches, as each comparison waits for the one before. Those
// left over in the end are not included.
template <typename Value> void IncludeBlocks(Range &range, std::span<const Value> values, Value none)
{
    constexpr Value beyond = std::numeric_limits<Value>::infinity();
    constexpr Value limit = std::numeric_limits<Value>::max() < LargestValue ? beyond : Value(LargestValue);
    Value low[Lanes], high[Lanes];
    std::fill_n(low, Lanes, beyond);
    std::fill_n(high, Lanes, -beyond);
    for (size_t block = 0; block + Lanes <= values.size(); block += Lanes) {
        for (size_t lane = 0; lane < Lanes; ++lane) {
            const Value value = values[block + lane];
            const bool counts = value != none && std::abs(value) < limit;
            const Value lowest = counts ? value : beyond, highest = counts ? value : -beyond;
            low[lane] = lowest < low[lane] ? lowest : low[lane];
            high[lane] = highest > high[lane] ? highest : high[lane];
        }
    }
    Include(range, *std::min_element(low, low + Lanes)); // which may be beyond, too
    Include(range, *std::max_element(high, high + Lanes));
}

template <typename Value> void IncludeAll(Range &range, std::span<const Value> values, double missing)
{
    const Value none = Value(missing);
    if (values.size() >= 4 * Lanes) {
        IncludeBlocks(range, values, none);
        values = values.last(values.size() % Lanes);
    }
    Range found = range; // not read back from memory for each value
    for (const Value value : values) {
        if (value != none)
            Include(found, value);
    }
    range = found;
}
