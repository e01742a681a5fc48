// Turning 3-D charts, one frame after the other, beside lines through as many points: a surface of 89 x 89
// cells may cost ten times its line, a small one twice.
#include "ShownChart.h"

#include <benchmark/benchmark.h>

#include <cmath>
#include <vector>

namespace {

// Times single frames of a turning 3-D chart against a 2-D line through equally many points.
// Heights supplies a wavy surface of side x side values between 10 and 90 to both. Turning lays
// them on a grid and sends the chart one timer message per round, followed by an immediate
// repaint; LineOfAsManyPoints repaints its line instead. The argument is the side, so 89 stands
// for 7,921 points.
std::vector<float> Heights(int side)
{
    std::vector<float> heights;
    for (int i = 0; i < side * side; ++i)
        heights.push_back(50 +
                          40 * std::sin(float(i % side) * 6 / side) * std::cos(float(i / side) * 5 / side));
    return heights;
}

// Passed as QCP_nPOLYMODE, while the values of Method go to QCP_nAXISMETHOD.
enum Kind { Surface = 1, Bars = 2, Scatter = 4 };
enum Method { WireFrame = 0, Plain = 1, Shaded = 2, Contoured = 4 };

void Turning(benchmark::State &state, int kind, int method)
{
    const int side = int(state.range(0));
    std::vector<float> x, z;
    for (int i = 0; i < side * side; ++i) {
        // Row by row: with a side of 10, cell 23 gets x = 3 and z = 2. Heights uses the same
        // order, so each height belongs to its grid point.
        x.push_back(float(i % side));
        z.push_back(float(i / side));
    }
    const ShownChart chart(QCSGRAPH3D, 800, 600);
    QCnset(chart.Handle, QCP_nSUBSETS, side);
    QCnset(chart.Handle, QCP_nPOINTS, side);
    QCvset(chart.Handle, QCP_faXDATA, x.data(), side * side);
    // The temporary vector lives until the end of this statement, which is long enough for the
    // call only.
    QCvset(chart.Handle, QCP_faYDATA, Heights(side).data(), side * side);
    QCvset(chart.Handle, QCP_faZDATA, z.data(), side * side);
    QCnset(chart.Handle, QCP_nPOLYMODE, kind);
    QCnset(chart.Handle, QCP_nAXISMETHOD, method);
    QCnset(chart.Handle, QCP_nVIEWINGHEIGHT, 20);
    QCreinitialize(chart.Handle);
    constexpr WPARAM rotationTimer = 1;
    for (auto _ : state) {
        // Sending the message directly makes a frame due in each round, without waiting for a real
        // timer.
        SendMessageA(chart.Handle, WM_TIMER, rotationTimer, 0);
        UpdateWindow(chart.Handle);
    }
}
BENCHMARK_CAPTURE(Turning, Shaded, Surface, Shaded)->Arg(10)->Arg(89)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Turning, Wires, Surface, WireFrame)->Arg(10)->Arg(89)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Turning, Contours, Surface, Contoured)->Arg(10)->Arg(89)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Turning, Bars, Bars, Shaded)->Arg(10)->Arg(89)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Turning, Points, Scatter, WireFrame)->Arg(10)->Arg(89)->Unit(benchmark::kMicrosecond);

void LineOfAsManyPoints(benchmark::State &state)
{
    const int points = int(state.range(0) * state.range(0));
    const ShownChart chart(QCGRAPH, 800, 600);
    QCnset(chart.Handle, QCP_nSUBSETS, 1);
    QCnset(chart.Handle, QCP_nPOINTS, points);
    QCvset(chart.Handle, QCP_faYDATA, Heights(int(state.range(0))).data(), points);
    QCnset(chart.Handle, QCP_nAXISMETHOD, 0);
    QCreinitialize(chart.Handle);
    // Only the picture is rebuilt here; reinitialising was done once above, as in Turning.
    for (auto _ : state)
        chart.Paint();
}
BENCHMARK(LineOfAsManyPoints)->Arg(10)->Arg(89)->Unit(benchmark::kMicrosecond);

} // namespace
