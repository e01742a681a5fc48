// Charts with data for the tests of the 2-D engine.
#pragma once

#include "types/graph/Graph.h"
#include "types/polar/PGraph.h"
#include "types/sgraph/SGraph.h"

#include <gtest/gtest.h>

#include <limits>
#include <vector>

constexpr double Missing = -12345;
constexpr double Infinity = std::numeric_limits<double>::infinity();
constexpr double NotANumber = std::numeric_limits<double>::quiet_NaN();

using Subsets = std::vector<std::vector<double>>;

inline void SetValues(BaseGrph &chart, const Subsets &subsets)
{
    chart.SubsetCount = int(subsets.size());
    chart.PointCount = int(subsets[0].size());
    chart.YDataDouble = 1;
    chart.NullValue = Missing;
    chart.YDataD.RemoveAll();
    for (const std::vector<double> &values : subsets) {
        for (double value : values)
            chart.YDataD.Add(value);
    }
}

// The same X values for every subset.
inline void SetXValues(BaseGrph &chart, const std::vector<double> &values)
{
    chart.XDataDouble = 1;
    chart.ScaledNullValue = Missing;
    chart.XDataD.RemoveAll();
    for (int subset = 0; subset < chart.SubsetCount; ++subset) {
        for (double value : values)
            chart.XDataD.Add(value);
    }
}

// A chart of the given type, with its defaults and one value list for each subset.
template <typename Chart> struct With : Chart {
    explicit With(const Subsets &subsets)
    {
        Chart::InitDefaults();
        SetValues(*this, subsets);
    }
};

inline std::vector<uint32_t> Items(const NCUIntArray &list)
{
    return {list.begin(), list.end()};
}

inline std::vector<float> Items(const NCFloatArray &list)
{
    return {list.begin(), list.end()};
}

using Indexes = std::vector<uint32_t>;
