// Whole SGraphs, from settings to painted pixels: contours beside a line through as many points.
#include "ShownChart.h"

#include <benchmark/benchmark.h>

#include <cmath>
#include <vector>

namespace {

// Times SGraphs from reinitialisation to paint on a grid of 7,920 points, drawn as contours or as
// one line, and paints of crowded symbols with or without labels. Grid uses the same number of
// points for each method, so the line is the yardstick for the contours. CrowdedPoints
// reinitialises before its loop, so its rounds hold painting alone.
constexpr int Rows = 90, Columns = 88; // a chart takes 8,000 points

enum { Line = 0, ContourLines = 23, ContourColors = 24 };

void Grid(benchmark::State &state, int method)
{
    std::vector<float> x, y, z;
    for (int row = 0; row < Rows; ++row) {
        for (int column = 0; column < Columns; ++column) {
            // Each row is a subset: x counts the columns from 1 to 88, y is the row, and z is a
            // wave between 10 and 90.
            x.push_back(float(column + 1));
            y.push_back(float(row + 1));
            z.push_back(50 + 40 * std::sin(float(column) / 9) * std::cos(float(row) / 12));
        }
    }
    const ShownChart chart(QCSGRAPH, 800, 600);
    const bool line = method == Line;
    // The line takes the whole grid as one subset of 7,920 points, the contours as 90 subsets of
    // 88.
    QCnset(chart.Handle, QCP_nSUBSETS, line ? 1 : Rows);
    QCnset(chart.Handle, QCP_nPOINTS, line ? Rows * Columns : Columns);
    // Without this, x would jump back to 1 after every 88 points and the line would cross the
    // chart once per row.
    if (line) { // from left to right
        for (size_t i = 0; i < x.size(); ++i)
            x[i] = float(i + 1);
    }
    QCvset(chart.Handle, QCP_faXDATA, x.data(), int(x.size()));
    // The line has the heights on its y axis, since the row numbers would only make a staircase.
    QCvset(chart.Handle, QCP_faYDATA, line ? z.data() : y.data(), int(y.size()));
    QCvset(chart.Handle, QCP_faZDATA, z.data(), int(z.size()));
    QCnset(chart.Handle, QCP_nALLOWCONTOURCOLORS, 1);
    QCnset(chart.Handle, QCP_nAXISMETHOD, method);
    for (auto _ : state) {
        QCreinitialize(chart.Handle);
        chart.Paint();
    }
}
BENCHMARK_CAPTURE(Grid, Line, Line)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Grid, ContourLines, ContourLines)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Grid, ContourColors, ContourColors)->Unit(benchmark::kMicrosecond);

// Symbols of a crowded chart, alone and with their values.
void CrowdedPoints(benchmark::State &state, int points, bool labels)
{
    std::vector<float> x, y;
    for (unsigned i = 0, noise = 1; i < unsigned(points); ++i) {
        noise = noise * 1664525 + 1013904223;
        x.push_back(float(i + 1));
        // The sine spans 10 radians whatever the number of points; the noise adds 0 to 255.
        // Multiplying by 10.0 first keeps the division from being an integer one.
        y.push_back(float(200 * std::sin(10.0 * i / points) + double(noise >> 24)));
    }
    constexpr int symbols = 2;
    const ShownChart chart(QCSGRAPH, 800, 600);
    GlobalPropertiesRec counts; // takes more than 8,000 values
    // Read before it is changed, so that writing the record back alters only the two counts.
    QCgetglobal(chart.Handle, &counts);
    counts.Subsets = 1;
    counts.Points = points;
    QCsetglobal(chart.Handle, &counts);
    QCvset(chart.Handle, QCP_faXDATA, x.data(), points);
    QCvset(chart.Handle, QCP_faYDATA, y.data(), points);
    QCnset(chart.Handle, QCP_nAXISMETHOD, symbols);
    // The flag becomes 0 or 1 and sets both label properties, so the symbols case runs with
    // neither.
    QCnset(chart.Handle, QCP_nINCLUDEDATALABELS, labels);
    QCnset(chart.Handle, QCP_nDATALABELSALLOWED, labels);
    QCreinitialize(chart.Handle);
    for (auto _ : state)
        chart.Paint();
}
BENCHMARK_CAPTURE(CrowdedPoints, Symbols, 1000000, false)->Unit(benchmark::kMicrosecond);
// A hundredth of the points of the symbols case, so the two times are not directly comparable.
BENCHMARK_CAPTURE(CrowdedPoints, Labels, 10000, true)->Unit(benchmark::kMicrosecond);

} // namespace
