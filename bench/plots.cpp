// Plotting methods on 8 subsets of 1,000 points, beside the same lines drawn without a chart.
#include "graph2d_plot/PlotChart.h"
#include "types/graph/Graph.h"

#include <benchmark/benchmark.h>

#include <random>

namespace {

// Times the plotting methods of a Graph on eight random walks, without window or reinitialisation.
// Each benchmark lays out a PlotChart once and hands DrawPicture a function that draws;
// DrawPicture records its output, plays it onto a bitmap and times both together. BarePolylines
// goes the same way with points computed beforehand, so it shows what remains when the chart's own
// work is taken away.
constexpr Extent Size = {800, 600};
constexpr int SubsetsShown = 8, PointsShown = 1000;

// The fixed seed gives the same walks on each call. BarePolylines relies on this: its second call
// yields the values that the chart was laid out for.
std::vector<std::vector<double>> RandomWalks()
{
    std::mt19937 random(1);
    std::normal_distribution<> step;
    std::vector<std::vector<double>> walks(SubsetsShown);
    for (std::vector<double> &walk : walks) {
        double value = 0;
        // Each value is the sum of all steps so far, so neighbouring points lie close together, as
        // in a real series.
        for (int i = 0; i < PointsShown; ++i)
            walk.push_back(value += step(random));
    }
    return walks;
}

// Records a picture and plays it onto a surface, as a window's image is.
template <typename Draw> void DrawPicture(benchmark::State &state, const Draw &draw)
{
    DeviceContext *surface = CreateMemoryContext();
    const HBITMAP bitmap = CreateBitmap(Size.Width, Size.Height);
    SelectBitmap(*surface, bitmap);
    // The surface is kept for all rounds, but each round makes and deletes its own picture, so the
    // handles do not pile up.
    for (auto _ : state) {
        DeviceContext *recording = CreateMetaFile();
        draw(*recording);
        const HMETAFILE picture = CloseMetaFile(recording);
        surface->PlayMetaFile(picture);
        DeleteMetaFile(picture);
    }
    // Before the bitmap, which is still selected into this context.
    DeleteContext(surface);
    DeleteObject(bitmap);
}

void BarePolylines(benchmark::State &state)
{
    PlotChart<Graph> chart(RandomWalks());
    chart.LayOut(PlotMethod::Line, Size);
    // Made after LayOut, because it converts values to pixels by the chart's layout and axes.
    const PlaceMap map(chart, 0, chart.AxesOfSubset(0, 0));
    std::vector<std::vector<POINT>> lines;
    for (const std::vector<double> &walk : RandomWalks()) {
        std::vector<POINT> &line = lines.emplace_back();
        // Points are numbered from 1 on the x axis, so index 0 is placed at 1.
        for (size_t i = 0; i < walk.size(); ++i)
            line.push_back(map.At(double(i + 1), walk[i]));
    }
    DrawPicture(state, [&](DeviceContext &dc) {
        for (const std::vector<POINT> &line : lines)
            dc.Polyline(line);
    });
}
BENCHMARK(BarePolylines)->Unit(benchmark::kMicrosecond);

void Plot(benchmark::State &state, PlotMethod method, bool breaksLines)
{
    PlotChart<Graph> chart(RandomWalks());
    chart.SubsetLineTypes.SetFromBuffer(nullptr, SubsetsShown); // solid lines
    chart.BreakLineAtNulls = breaksLines;
    // Outside the timed part, so the methods are compared by their plotting alone. The settings
    // above come first, so that the layout can see them.
    chart.LayOut(method, Size);
    DrawPicture(state, [&](DeviceContext &dc) { chart.Plot(dc, method); });
}
BENCHMARK_CAPTURE(Plot, Lines, PlotMethod::Line, false)->Unit(benchmark::kMicrosecond);
// Differs from Lines only in BreakLineAtNulls, so the gap between the two is the price of that
// setting.
BENCHMARK_CAPTURE(Plot, BrokenLines, PlotMethod::Line, true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Plot, Steps, PlotMethod::Step, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Plot, Areas, PlotMethod::Area, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Plot, Points, PlotMethod::Points, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Plot, Bars, PlotMethod::Bar, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Plot, StackedBars, PlotMethod::BarStacked, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Plot, LyingBars, PlotMethod::HorzBar, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Plot, HighLow, PlotMethod::HighLow, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Plot, StackedAreas, PlotMethod::AreaStacked, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Plot, FittedCurves, PlotMethod::BestFitCurve, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Plot, Splines, PlotMethod::Spline, false)->Unit(benchmark::kMicrosecond);

} // namespace
