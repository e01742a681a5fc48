// What a chart costs while nothing changes, and how labels find their places in a crowd.
#include "chart/RBaseEnt.h"

#include <benchmark/benchmark.h>

#include <random>

namespace {

// Measures two costs of the chart base class. PaintUnchanged records a picture into a
// PaintedChart, whose real window hands WM_PAINT straight to OnPaint, and then forces one repaint
// per round with the change flag off or on. PlaceLabels needs no window: it sets the layout fields
// by hand and fills an emptied set of label areas in each round.
class PaintedChart : public RBaseEnt {
public:
    explicit PaintedChart(Extent size)
    {
        InitDefaults();
        const WNDCLASSA windowClass = {0, DefWindowProcA, "paint-bench"};
        RegisterClassA(&windowClass);
        parent = CreateWindowExA(0, "paint-bench", "", WS_POPUP, 0, 0, size.Width, size.Height, 0, 0);
        Create("paint-bench", WS_CHILD | WS_VISIBLE, {0, 0, size.Width, size.Height}, parent, 1);
        // The parent is created hidden, and a child of a hidden window gets no WM_PAINT, so it
        // must be shown before the loop.
        ShowWindow(parent, SW_SHOW);
    }
    // Destroying the parent takes the chart's child window with it, while the base class still
    // exists to receive the last messages.
    ~PaintedChart() override { DestroyWindow(parent); }

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        if (message != WM_PAINT)
            return Window::WindowProc(message, wParam, lParam);
        OnPaint();
        return 0;
    }

private:
    HWND parent = 0;
};

// A picture of 100,000 short lines; only the first paint may draw them.
void PaintUnchanged(benchmark::State &state)
{
    PaintedChart chart({1000, 700});
    chart.BeginImage(ImageAction::Full, {});
    for (int i = 0; i < 100'000; ++i) {
        chart.DataLayer.DC->MoveTo(i % 1000, i % 700);
        chart.DataLayer.DC->LineTo((i * 7) % 1000, i % 700 + 5);
    }
    chart.EndImage(ImageAction::Full);
    for (auto _ : state) {
        // Set in each round, so that a paint that clears the flag cannot turn the changed case
        // into the unchanged one.
        chart.ImageChanged = state.range(0) != 0;
        InvalidateRect(chart.Handle(), nullptr, false);
        // Sends WM_PAINT at once instead of leaving it in the queue, so the paint falls into the
        // timed round.
        UpdateWindow(chart.Handle());
    }
}
BENCHMARK(PaintUnchanged)->ArgName("changed")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void PlaceLabels(benchmark::State &state)
{
    RBaseEnt chart;
    chart.InitDefaults();
    chart.LogicalExtent = {1000, 800};
    chart.TextSize = {20, 8};
    chart.GraphRect = {100, 100, 900, 700};
    for (auto _ : state) {
        // A new engine with the default seed gives each round the same points.
        std::minstd_rand random;
        chart.ResetLabelAreas();
        for (int i = 0; i < state.range(0); ++i) {
            const POINT point = {100 + int(random() % 800), 100 + int(random() % 600)};
            chart.PlaceLabelByAngle({point, {5, 5}, {60, 20}}, LabelPlacement::AnyCorner, 100, 700);
        }
    }
}
BENCHMARK(PlaceLabels)->Arg(200)->Arg(2000)->Unit(benchmark::kMillisecond);

} // namespace
