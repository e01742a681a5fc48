// What a host waits for most often: making and ending charts, and moving their state.
#include "ShownChart.h"
#include "frame/Charts.h"

#include <benchmark/benchmark.h>

namespace {

const RECT Place = {0, 0, 400, 300};

void CreateAndDestroyWindowless(benchmark::State &state)
{
    for (auto _ : state)
        QCdestroy(QCcreate(int(state.range(0)), 0, &Place, 0, 1));
}
BENCHMARK(CreateAndDestroyWindowless)->Arg(QCGRAPH)->Arg(QCPIECHART)->Arg(QCSGRAPH3D);

// With its first picture.
void CreateAndDestroyInWindow(benchmark::State &state)
{
    for (auto _ : state)
        ShownChart(QCGRAPH, 800, 600).Paint();
}
BENCHMARK(CreateAndDestroyInWindow)->Unit(benchmark::kMicrosecond);

void StoreAndLoad(benchmark::State &state)
{
    const int chart = QCcreate(QCGRAPH, 0, &Place, 0, 1);
    for (auto _ : state) {
        HGLOBAL block = 0;
        unsigned size = 0;
        QCstore(chart, &block, &size);
        benchmark::DoNotOptimize(QCload(chart, &block));
        GlobalFree(block);
    }
    QCdestroy(chart);
}
BENCHMARK(StoreAndLoad);

} // namespace
