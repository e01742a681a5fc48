// Reinitialising a 2-D chart: checked settings, lists and ranges. The time must grow with the number of
// cells.
#include "types/graph/Graph.h"
#include "types/sgraph/SGraph.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace {

// Times Reinitialize on chart objects without a window, with one template for Graph and SGraph.
// The arguments are subsets and points per subset; Sizes mixes few long subsets with many short
// ones, from 8,000 cells up to 800,000. Filling the arrays stays outside the timed loop.
template <typename Chart> void Reinitialize(benchmark::State &state)
{
    Chart chart;
    chart.InitDefaults();
    chart.SubsetCount = int(state.range(0));
    chart.PointCount = int(state.range(1));
    chart.ComparisonSubsetCounts[0] = chart.SubsetCount / 2;
    chart.NoStacking = 0;
    for (NCFloatArray &data : chart.DataArrays)
        data.SetSize(chart.SubsetCount * chart.PointCount);
    for (int i = 0; i < chart.DataArrays[DataY].GetSize(); ++i) {
        // X restarts in each subset: with 1,000 points, cell 999 gets 1000 and cell 1000 gets 1
        // again.
        chart.DataArrays[DataX].SetAt(i, float(i % chart.PointCount + 1));
        chart.DataArrays[DataY].SetAt(i, float(std::sin(i) * 100));
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(chart.Reinitialize());
    // Counts cells as items, so a steady rate of items across the sizes means that time grows
    // linearly.
    state.SetItemsProcessed(state.iterations() * state.range(0) * state.range(1));
}

void Sizes(benchmark::internal::Benchmark *benchmark)
{
    benchmark->Args({8, 1000})
        ->Args({4000, 2})
        ->Args({8, 100000})
        ->Args({40000, 2})
        ->Unit(benchmark::kMicrosecond);
}

} // namespace

BENCHMARK_TEMPLATE(Reinitialize, Graph)->Apply(Sizes);
BENCHMARK_TEMPLATE(Reinitialize, SGraph)->Apply(Sizes);
