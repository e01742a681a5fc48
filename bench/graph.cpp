// A whole Graph of 8 subsets with 1,000 points, from new data to painted pixels, beside its lines alone,
// drawn by Qt.
#include "ShownChart.h"

#include <benchmark/benchmark.h>

#include <QImage>
#include <QPainter>

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

// Times a Graph from new values to a painted window and sets two lower bounds beside it: BareLines
// draws the same data with Qt, BarePixels writes the pixels itself. ShownGraph makes the settings
// once in its constructor, and its Build then runs data, reinitialisation and paint in that order.
// The other benchmarks reuse it for a million points and for cursor steps, while PngInMemory works
// on a chart without a window.
constexpr int Width = 800, Height = 600, Subsets = 8, Points = 1000;

// Gives the values subset after subset, so point i of a subset is at subset * Points + i. Each
// subset is a sine of height 200 with its own frequency, plus noise from 0 to 31.875.
std::vector<float> Measurements()
{
    std::vector<float> values;
    unsigned noise = 1;
    for (int subset = 0; subset < Subsets; ++subset) {
        for (int i = 0; i < Points; ++i) {
            // Unsigned overflow wraps by definition, so each call yields the same sequence. The
            // top 8 bits, divided by 8, become the noise.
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
            // Maps 1,000 points onto 800 columns: point 999 lands at 999 * 800 / 1000 = 799, the
            // last column. The rows lie between 69 and 500, so the whole line is inside the image.
            for (int i = 0; i < Points; ++i)
                line[size_t(i)] = {i * Width / Points, Height / 2 - int(values[size_t(subset * Points + i)])};
            painter.setPen(QColor::fromHsv(subset * 40, 255, 160));
            painter.drawPolyline(line.data(), Points);
        }
    }
}
BENCHMARK(BareLines)->Unit(benchmark::kMicrosecond);

// The least that drawing such lines takes: a loop that sets their pixels one by one.
void BarePixels(benchmark::State &state)
{
    const std::vector<float> values = Measurements();
    std::vector<uint32_t> pixels(size_t(Width) * Height);
    for (auto _ : state) {
        std::fill(pixels.begin(), pixels.end(), 0xFFFFFFFF);
        for (int subset = 0; subset < Subsets; ++subset) {
            const auto placeOf = [&](int i) {
                const int y = Height / 2 - int(values[size_t(subset * Points + i)]);
                // Keeps the row inside the image, because the loop below writes to the pixel array
                // without a check of its own.
                return std::pair{i * Width / Points, std::clamp(y, 0, Height - 1)};
            };
            for (int i = 1; i < Points; ++i) {
                const auto [x0, y0] = placeOf(i - 1);
                const auto [x1, y1] = placeOf(i);
                // One step per pixel along the longer direction. Neighbouring points can share a
                // pixel, as 1,000 points fall on 800 columns; the 1 then prevents a division by
                // zero. X never decreases, so it needs no abs.
                const int steps = std::max({x1 - x0, std::abs(y1 - y0), 1});
                // Positions are fixed-point numbers with 16 fractional bits. From (10, 300) to
                // (11, 308) there are 8 steps, with dx = 8192 and dy = 65536: y moves a whole
                // pixel per step, x an eighth. The end point is left to the next segment, which
                // starts there.
                const int dx = (x1 - x0) * 65536 / steps, dy = (y1 - y0) * 65536 / steps;
                for (int step = 0, x = x0 << 16, y = y0 << 16; step < steps; ++step, x += dx, y += dy)
                    pixels[size_t(y >> 16) * Width + size_t(x >> 16)] = 0xFF0000FFu + unsigned(subset);
            }
        }
        // Makes the pixels count as used, so that the compiler cannot drop the writes.
        benchmark::DoNotOptimize(pixels.data());
    }
}
BENCHMARK(BarePixels)->Unit(benchmark::kMicrosecond);

// A Graph with thin lines.
class ShownGraph : public ShownChart {
public:
    // Shares the same 8,000 values among the subsets: 8 subsets get 1,000 points each, a single
    // one gets all 8,000. The number of subsets should therefore divide 8,000.
    explicit ShownGraph(int method, int width = Width, int subsets = Subsets)
        : ShownChart(QCGRAPH, width, Height)
    {
        const unsigned thin[Subsets] = {};
        QCnset(Handle, QCP_nSUBSETS, subsets);
        QCnset(Handle, QCP_nPOINTS, Subsets * Points / subsets);
        QCvset(Handle, QCP_naSUBSETLINETYPES, thin, Subsets);
        QCnset(Handle, QCP_nNOSTACKING, 0);
        QCnset(Handle, QCP_nAXISMETHOD, method);
    }

    // The values must match the counts set before, subset after subset. Reinitialising comes after
    // the data and before the paint, so the new picture is built from the new values.
    void Build(const std::vector<float> &values) const
    {
        QCvset(Handle, QCP_faYDATA, values.data(), int(values.size()));
        QCreinitialize(Handle);
        Paint();
    }
};

// Values for QCP_nAXISMETHOD, passed on unchanged, so the numbers must stay those of the chart's
// interface.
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

// The values and the chart are made before the loop; a round covers handing over the data,
// reinitialising and painting. A window width other than the default shows how the cost grows with
// the picture.
void NewDataToPixels(benchmark::State &state, int method, int width = Width, int subsets = Subsets)
{
    const std::vector<float> values = Measurements();
    const ShownGraph graph(method, width, subsets);
    QImage ofHost(16, 16, QImage::Format_RGB32);
    for (auto _ : state) {
        ofHost.fill(Qt::white); // what Qt leaves behind must not slow down the chart
        graph.Build(values);
    }
}
BENCHMARK_CAPTURE(NewDataToPixels, Lines, Lines)->Unit(benchmark::kMicrosecond);
// One subset with all 8,000 points, to compare with eight lines of 1,000.
BENCHMARK_CAPTURE(NewDataToPixels, LongLine, Lines, Width, 1)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, Bars, Bars)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, BarsOnLargeScreen, Bars, 2560)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, StackedAreas, StackedAreas)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, StackedBars, StackedBars)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, HighLow, HighLow)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, Splines, Splines)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, FittedCurves, FittedCurves)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, Areas, Areas)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, WideAreas, Areas, 1024)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewDataToPixels, Symbols, Symbols)->Unit(benchmark::kMicrosecond);

// The series of a logger, with hundreds of points in each column of pixels.
void MillionPoints(benchmark::State &state, int width, unsigned lineType)
{
    constexpr int points = 1000000;
    std::vector<float> values;
    for (unsigned i = 0, noise = 1; i < points; ++i) {
        noise = noise * 1664525 + 1013904223;
        // Over a million points the sine runs through 10 radians, about one and a half waves, so
        // within a column of pixels the noise makes nearly all of the height.
        values.push_back(float(200 * std::sin(i * 0.00001) + double(noise >> 24) / 8));
    }
    const ShownGraph graph(Lines, width, 1);
    GlobalPropertiesRec counts; // takes more than 8,000 values
    // The record is read first and written back whole, so the settings that are not changed here
    // keep their values.
    QCgetglobal(graph.Handle, &counts);
    counts.Subsets = 1;
    counts.Points = points;
    QCsetglobal(graph.Handle, &counts);
    // Replaces the zero line type from the constructor for the one subset there is, which is how
    // Dashes differs from Line.
    QCvset(graph.Handle, QCP_naSUBSETLINETYPES, &lineType, 1);
    for (auto _ : state)
        graph.Build(values);
}
BENCHMARK_CAPTURE(MillionPoints, Line, Width, 0)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MillionPoints, Dashes, Width, 1)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MillionPoints, LineOnLargeScreen, 2560, 0)->Unit(benchmark::kMicrosecond);

// What a step of the data cursor costs beside NewDataToPixels, with the values in the corner.
void CursorMove(benchmark::State &state, int mode)
{
    // Modes above 4 are driven by mouse messages, the others by arrow keys. The chart is built
    // once before the loop, so a round holds one cursor step and the repaint it causes.
    const ShownGraph graph(Lines);
    QCnset(graph.Handle, QCP_nCURSORMODE, mode);
    QCnset(graph.Handle, QCP_nCURSORPROMPT, 3);
    QCnset(graph.Handle, QCP_nMOUSECURSORMOVES, 1);
    QCnset(graph.Handle, QCP_nMOUSEPROMPT, mode > 4);
    graph.Build(Measurements());
    int x = 100;
    for (auto _ : state) {
        // Sweeps from 100 to 700 and starts over. For the keys only the parity matters: odd values
        // go left and even ones right, so the cursor stays near its place.
        x = x < 700 ? x + 1 : 100;
        // WM_MOUSEMOVE carries x in the low word of lParam and y, here fixed at 300, in the high
        // word.
        if (mode > 4)
            SendMessageA(graph.Handle, WM_MOUSEMOVE, 0, LPARAM(x | 300 << 16));
        else
            SendMessageA(graph.Handle, WM_KEYDOWN, x % 2 ? VK_LEFT : VK_RIGHT, 0);
        UpdateWindow(graph.Handle); // to the screen
    }
}
BENCHMARK_CAPTURE(CursorMove, CrossAtPoint, 2)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(CursorMove, CrossAtMouse, 5)->Unit(benchmark::kMicrosecond);

// Times the export of a finished chart to PNG. Data and reinitialisation come before the loop, and
// no window or screen takes part.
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
        // The block belongs to the caller and is freed in each round; otherwise memory would grow
        // with the number of iterations. The result of the call is reported as the counter
        // "bytes".
        state.counters["bytes"] = QCcopypngtohglobal(chart, size, &block);
        GlobalFree(block);
    }
    QCdestroy(chart);
}
BENCHMARK(PngInMemory)->Unit(benchmark::kMicrosecond);

} // namespace
