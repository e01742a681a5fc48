// What the table annotations of one image cost: twenty tables of 300 cells, half of which must shrink to fit.
#include "chart/RBaseEnt.h"

#include <benchmark/benchmark.h>

#include <string>

namespace {

// Times laying out and drawing all table annotations of a chart that has no window. The
// constructor fills each table once; Build then repeats a whole image around them, from BeginImage
// to EndImage, with font sizes computed before the layout and the layout before the drawing.
class CrowdedChart : public RBaseEnt {
public:
    CrowdedChart()
    {
        InitDefaults();
        Reinitialize();
        ReinitializeCustoms();
        for (int i = 0; i < int(Tables.size()); ++i) {
            TableAnnotation &table = Tables[size_t(i)];
            table.Shown = 1;
            // Even tables get 10 rows of 30 cells, odd ones 30 rows of 10, so the cell count is
            // always 300.
            table.Rows = i % 2 ? 30 : 10;
            table.Columns = 300 / table.Rows;
            // Spreads the tables over the eight locations 8 to 15, so several share each one.
            table.Location = 8 + i % 8;
            table.GridLines = 3;
            // 7 and 300 share no factor, so each number from 0 to 299 appears once, out of order:
            // cell 43 reads "cell 1".
            for (int cell = 0; cell < 300; ++cell)
                table.CellTexts.Add("cell " + std::to_string(cell * 7 % 300));
        }
    }
    ~CrowdedChart() override { ReleaseImage(); }

    void Build()
    {
        const ImageAction action = BeginImage(ImageAction::Full, {1000, 700});
        ComputeFontSizes();
        LayoutTableAnnotations(TableLayoutPass::AroundGraph, 0);
        LayoutTableAnnotations(TableLayoutPass::InsideGraph, GraphRect.right - GraphRect.left);
        DrawTableAnnotations(TablePass::InsideGraph);
        // Takes the action that BeginImage returned, which need not be the one asked for.
        EndImage(action);
    }
};

void BuildTables(benchmark::State &state)
{
    CrowdedChart chart;
    for (auto _ : state)
        chart.Build();
}
BENCHMARK(BuildTables)->Unit(benchmark::kMillisecond);

} // namespace
