// Hosts fill charts value by value, so one call must cost next to nothing.
#include "frame/Charts.h"

#include <benchmark/benchmark.h>

namespace {

// A windowless chart of 80 subsets x 100 points.
class FullChart {
public:
    // Makes the chart object directly and registers it without a window; the handle that comes
    // back is what the QC functions take.
    explicit FullChart(int objectType) : handle(RegisterChart(MakeChart(objectType), {}))
    {
        QCnset(handle, QCP_nSUBSETS, 80);
        QCnset(handle, QCP_nPOINTS, 100);
    }
    // Ends the chart through its handle, so it must not be destroyed elsewhere.
    ~FullChart() { QCdestroy(handle); }
    // Lets the object stand wherever a QC function expects a handle.
    operator int() const { return handle; }

private:
    int handle;
};

void SetCell(benchmark::State &state)
{
    const FullChart chart(int(state.range(0)));
    const float value = 1;
    int cell = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(QCvsetcell(chart, QCP_faYDATA, cell, &value));
        // Walks through all 80 x 100 = 8,000 cells and returns from 7999 to 0, so the index stays
        // inside the chart's data.
        cell = (cell + 1) % 8000;
    }
}
BENCHMARK(SetCell)->Arg(QCGRAPH)->Arg(QCSGRAPH3D);

void SetCellBySubsetAndPoint(benchmark::State &state)
{
    const FullChart chart(QCGRAPH);
    const float value = 1;
    // The same cell each time, in the middle of the data.
    for (auto _ : state)
        benchmark::DoNotOptimize(QCvsetcellEx(chart, QCP_faYDATA, 40, 50, &value));
}
BENCHMARK(SetCellBySubsetAndPoint);

void SetInteger(benchmark::State &state)
{
    const FullChart chart(QCGRAPH);
    // The value stays the same, so rounds after the first set what is already there.
    for (auto _ : state)
        benchmark::DoNotOptimize(QCnset(chart, QCP_nYRANGEMODE, 3));
}
BENCHMARK(SetInteger);

} // namespace
