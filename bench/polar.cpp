// Whole polar and Smith charts, from settings to painted pixels, beside an SGraph with the same cells.
#include "ShownChart.h"

#include <benchmark/benchmark.h>

#include <cmath>
#include <vector>

namespace {

// Times reinitialising and painting of polar, Smith and stacked charts, with an SGraph on the same
// data as the yardstick. Build makes the data and settings once; its loop repeats only the last
// two calls. The chart type, the view and the plotting method come from the registrations at the
// end, which pair each SGraph case with polar ones.
constexpr int Subsets = 8, Points = 1000;

// Values for QCP_nPOLARMODE; those of Method go to QCP_nAXISMETHOD.
enum View { Polar = 0, Smith = 1, Stacked = 2 };
enum Method { Line = 0, Symbols = 2 };

void Build(benchmark::State &state, int type, int view, int method)
{
    std::vector<float> x, y;
    for (int subset = 0; subset < Subsets; ++subset) {
        for (int i = 0; i < Points; ++i) {
            // Each subset goes once around the circle in steps of 0.36, from 0.36 to 360.
            x.push_back(float(i + 1) * 360 / Points);
            // Between 10 and 90, so no value is negative; later subsets have more waves.
            y.push_back(50 + 40 * std::sin(float(i * (subset + 1)) / 90));
        }
    }
    const ShownChart chart(type, 800, 600);
    const unsigned thin[Subsets] = {};
    QCnset(chart.Handle, QCP_nSUBSETS, Subsets);
    QCnset(chart.Handle, QCP_nPOINTS, Points);
    QCvset(chart.Handle, QCP_naSUBSETLINETYPES, thin, Subsets);
    QCvset(chart.Handle, QCP_faXDATA, x.data(), int(x.size()));
    QCvset(chart.Handle, QCP_faYDATA, y.data(), int(y.size()));
    QCnset(chart.Handle, QCP_nAXISMETHOD, method);
    QCnset(chart.Handle, QCP_nPOLARMODE, view);
    for (auto _ : state) {
        QCreinitialize(chart.Handle);
        chart.Paint();
    }
}
// Passes 0 as the view, which matters only to the polar type.
BENCHMARK_CAPTURE(Build, SGraphLines, QCSGRAPH, 0, Line)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Build, PolarLines, QCPGRAPH, Polar, Line)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Build, SmithLines, QCPGRAPH, Smith, Line)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Build, SGraphSymbols, QCSGRAPH, 0, Symbols)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Build, PolarSymbols, QCPGRAPH, Polar, Symbols)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Build, StackedBars, QCPGRAPH, Stacked, Line)->Unit(benchmark::kMicrosecond);

} // namespace
