// Pies with labels, from new data to painted pixels. Two hundred slices may take twice as long as the lines
// of NewDataToPixels, which have 8,000 points.
#include "ShownChart.h"
#include "qcgrpcs.h"

#include <benchmark/benchmark.h>

#include <vector>

namespace {

void Pie(benchmark::State &state)
{
    std::vector<float> values;
    for (int i = 0; i < state.range(0); ++i)
        values.push_back(float(5 + i * 37 % 41));
    const ShownChart pie(QCPIECHART, 800, 600);
    QCnset(pie.Handle, QCP_nPOINTS, int(values.size()));
    QCnset(pie.Handle, QCP_nDATASHADOWS, int(state.range(1)));
    for (auto _ : state) {
        QCvset(pie.Handle, QCP_faXDATA, values.data(), int(values.size()));
        QCreinitialize(pie.Handle);
        pie.Paint();
    }
}
enum { Flat = 1, Tilted = 2 };
BENCHMARK(Pie)
    ->ArgNames({"slices", "style"})
    ->Args({5, Flat})
    ->Args({200, Flat})
    ->Args({200, Tilted})
    ->Unit(benchmark::kMicrosecond);

} // namespace
