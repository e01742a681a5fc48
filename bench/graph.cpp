// A whole Graph of 8 subsets with 1,000 points, from new data to painted pixels, beside its lines alone,
// drawn by Qt.
#include "ShownChart.h"

#include <benchmark/benchmark.h>

#include <QImage>
#include <QPainter>

#include <cmath>
#include <vector>

namespace {

constexpr int Width = 800, Height = 600, Subsets = 8, Points = 1000;

std::vector<float> Measurements()
{
    std::vector<float> values;
    unsigned noise = 1;
    for (int subset = 0; subset < Subsets; ++subset) {
        for (int i = 0; i < Points; ++i) {
            noise = noise * 1664525 + 1013904223;
            values.push_back(float(200 * std::sin(i * 0.01 * (subset + 1)) + double(noise >> 24) / 8));
        }
    }
    return values;
}

void BareLines(benchmark::State &state)
{
    const std::vector<float> values = Measurements();
    QImage image(Width, Height, QImage::Format_RGB32);
    for (auto _ : state) {
        QPainter painter(&image);
        painter.fillRect(0, 0, Width, Height, Qt::white);
        std::vector<QPoint> line(Points);
        for (int subset = 0; subset < Subsets; ++subset) {
            for (int i = 0; i < Points; ++i)
                line[size_t(i)] = {i * Width / Points, Height / 2 - int(values[size_t(subset * Points + i)])};
            painter.setPen(QColor::fromHsv(subset * 40, 255, 160));
            painter.drawPolyline(line.data(), Points);
        }
    }
}
BENCHMARK(BareLines)->Unit(benchmark::kMicrosecond);

// A Graph with thin lines.
class ShownGraph : public ShownChart {
public:
    explicit ShownGraph(int method) : ShownChart(QCGRAPH, Width, Height)
    {
        const unsigned thin[Subsets] = {};
        QCnset(Handle, QCP_nSUBSETS, Subsets);
        QCnset(Handle, QCP_nPOINTS, Points);
        QCvset(Handle, QCP_naSUBSETLINETYPES, thin, Subsets);
        QCnset(Handle, QCP_nNOSTACKING, 0);
        QCnset(Handle, QCP_nAXISMETHOD, method);
    }

    void Build(const std::vector<float> &values) const
    {
        QCvset(Handle, QCP_faYDATA, values.data(), int(values.size()));
        QCreinitialize(Handle);
        Paint();
    }
};

enum {
    Lines = 0,
    Bars = 1,
    Symbols = 2,
    Areas = 3,
    StackedAreas = 4,
    StackedBars = 6,
    HighLow = 11,
    FittedCurves = 13,
    Splines = 16
};

void NewDataToPixels(benchmark::State &state, int method)
{
    const std::vector<float> values = Measurements();
    const ShownGraph graph(method);
    QImage ofHost(16, 16, QImage::Format_RGB32);
    for (auto _ : state) {
        ofHost.fill(Qt::white); // what Qt leaves behind must not slow down the chart
        graph.Build(values);
    }
}
BENCHMARK_CAPTURE(NewDataToPixels, Lines, Lines)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, Bars, Bars)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, StackedAreas, StackedAreas)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, StackedBars, StackedBars)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, HighLow, HighLow)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, Splines, Splines)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, FittedCurves, FittedCurves)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, Areas, Areas)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, Symbols, Symbols)->Unit(benchmark::kMicrosecond);

void PngInMemory(benchmark::State &state)
{
    const std::vector<float> values = Measurements();
    const RECT place = {0, 0, Width, Height};
    const int size[] = {Width, Height}, chart = QCcreate(QCGRAPH, 0, &place, 0, 1);
    const unsigned thin[Subsets] = {};
    QCnset(chart, QCP_nSUBSETS, Subsets);
    QCnset(chart, QCP_nPOINTS, Points);
    QCvset(chart, QCP_naSUBSETLINETYPES, thin, Subsets);
    QCvset(chart, QCP_faYDATA, values.data(), int(values.size()));
    QCreinitialize(chart);
    for (auto _ : state) {
        HGLOBAL block = 0;
        state.counters["bytes"] = QCcopypngtohglobal(chart, size, &block);
        GlobalFree(block);
    }
    QCdestroy(chart);
}
BENCHMARK(PngInMemory)->Unit(benchmark::kMicrosecond);

} // namespace
