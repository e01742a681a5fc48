// A step of the scroll bars beside a whole new picture, on 8 subsets with 1,000 points.
#include "ShownChart.h"

#include <benchmark/benchmark.h>

#include <cmath>
#include <vector>

namespace {

// Compares one step of a scroll bar with a full rebuild of the same picture. ScrolledGraph sets up
// a chart with scrolling in both directions and paints it once, so neither benchmark pays for the
// first picture. WholePicture then repeats Paint, while ScrollStep sends scroll messages to the
// window.
class ScrolledGraph : public ShownChart {
public:
    ScrolledGraph() : ShownChart(QCGRAPH, 800, 600)
    {
        constexpr int subsets = 8, points = 1000;
        std::vector<float> values;
        // The integer division lifts each subset by 20: subset 3 swings by 50 around 160.
        for (int i = 0; i < subsets * points; ++i)
            values.push_back(float(100 + i / points * 20 + 50 * std::sin(i * 0.03)));
        const unsigned thin[subsets] = {};
        QCnset(Handle, QCP_nSUBSETS, subsets);
        QCnset(Handle, QCP_nPOINTS, points);
        QCvset(Handle, QCP_naSUBSETLINETYPES, thin, subsets);
        QCvset(Handle, QCP_faYDATA, values.data(), int(values.size()));
        QCnset(Handle, QCP_nSCROLLSUBSETS, 7);
        // One less than the number of points, as the 7 above is one less than the number of
        // subsets.
        QCnset(Handle, QCP_nPOINTSPERPAGE, 999);
        QCnset(Handle, QCP_nPAGINGREDRAW, 1);
        QCreinitialize(Handle);
        Paint();
    }
};

void WholePicture(benchmark::State &state)
{
    const ScrolledGraph graph;
    for (auto _ : state)
        graph.Paint();
}
BENCHMARK(WholePicture)->Unit(benchmark::kMicrosecond);

// There and back, so that none ends at the end of its bar.
void ScrollStep(benchmark::State &state, UINT message)
{
    const ScrolledGraph graph;
    bool back = false;
    for (auto _ : state) {
        // The codes serve both bars, as SB_LINEUP equals SB_LINELEFT and SB_LINEDOWN equals
        // SB_LINERIGHT. SendMessageA returns only when the chart has handled the step.
        SendMessageA(graph.Handle, message, back ? SB_LINEUP : SB_LINEDOWN, 0);
        back = !back;
    }
}
BENCHMARK_CAPTURE(ScrollStep, Subsets, WM_VSCROLL)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ScrollStep, Points, WM_HSCROLL)->Unit(benchmark::kMicrosecond);

} // namespace
