// The image of a polar or Smith chart: the grid takes the place of the axes, and the data lie over it.
#include "chart/Rounding.h"
#include "chart/image/BuildFrame.h"
#include "graph2d/image/PlotData.h"
#include "graph2d/image/PlotTable.h"
#include "types/polar/PolarGrid.h"
#include "types/polar/PolarLayout.h"
#include "types/polar/SmithGrid.h"
#include "types/polar/StackedPolar.h"

namespace {

constexpr PlotMethod Stick = PlotMethod::Bar; // has the code of bars, which a PGraph has not

void DrawSticks(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotLine(call, LineForm::Sticks);
}
constexpr PlotTableRow plotTable[] = {
    {PlotMethod::Line, DrawLines, ForComparison},
    {Stick, DrawSticks},
    {PlotMethod::Points, DrawPoints, ForComparison},
    {PlotMethod::PointsLine, DrawPoints, ForComparison},
};

class PolarImage {
public:
    explicit PolarImage(PGraph &target) : chart(target) {}

    bool LayOut()
    {
        PreparePlotting(chart);
        chart.HistogramMode = chart.StackedSide = chart.StackedPercentSide = 0;
        FindScalesInUse(chart);
        chart.XDrawn.Used = 1;
        chart.TopXDrawn.Used = 0;
        constexpr float leastBox = 0.05f; // of the image
        chart.ZoomBoxMinSize.Width = chart.ZoomBoxMinSize.Height = Scaled(chart.LogicalExtent.Width, leastBox);
        return LayOutPolarChart(chart);
    }

    void Draw(DeviceContext &dc)
    {
        if (chart.PlotRect.right <= chart.PlotRect.left || !(chart.LeftDrawn[0].Width > 0))
            return;
        chart.HotSpotLists[AxesAndSeparators].RemoveAll();
        chart.GridNumberValueCount = 0;
        if (chart.GraphAreaHotSpot) {
            const RECT &graph = chart.GraphRect;
            chart.HotSpotLists[DataSpots].Add({graph.left, graph.top, graph.right, graph.bottom, HotSpotGraphArea, 0, 0});
        }
        const bool clips = !chart.IsScalable();
        if (clips)
            dc.SetClipRect(ToPixels(chart.GraphRect));
        (IsSmith(chart.PolarMode) ? DrawSmithGrid : DrawPolarGrid)(chart, dc);
        if (clips && !chart.DataClippingOff && !chart.Zoomed && chart.PolarMode != StackedPolarView)
            dc.SetClipEllipse(ToPixels(chart.PlotRect));
        if (!chart.AnnotationsInFront)
            DrawAnnotations(dc);
        if (chart.PolarMode == StackedPolarView)
            DrawStackedPolar(chart, dc);
        else
            PlotData(chart, dc, 0);
        if (chart.AnnotationsInFront)
            DrawAnnotations(dc);
        if (clips)
            dc.SetClipRect({0, 0, chart.ImageSize.Width, chart.ImageSize.Height});
    }

    void DrawLegend()
    {
        if (chart.PolarMode == StackedPolarView)
            return;
        const PlainLegendStyle plain(chart);
        chart.AllocGdiCaches();
        if (chart.LegendStyle == LabelBesideSample && chart.LegendLocation <= LegendBelow)
            chart.DrawLegend(0);
        else
            chart.PositionLegend(0);
        chart.FreeGdiCaches();
    }

private:
    RECT ToPixels(const RECT &area) const
    {
        const Extent from = chart.LogicalExtent, to = chart.ImageSize;
        return {MapExtent(area.left, from.Width, to.Width), MapExtent(area.top, from.Height, to.Height),
                MapExtent(area.right, from.Width, to.Width) + 1, MapExtent(area.bottom, from.Height, to.Height) + 1};
    }

    void DrawAnnotations(DeviceContext &dc)
    {
        const bool all = chart.WorkingStyle.ShowAnnotations != 0;
        if (chart.HorzLineAnnotations.Shown || (all && !chart.HorzLineAnnotations.Values.IsEmpty())) {
            chart.DrawHorzLineAnnotations(dc, LinePass::WithData);
            chart.DrawHorzLineAnnotations(dc, LinePass::OverAxes);
        }
        if (chart.ShowGraphAnnotations || (all && !chart.GraphAnnotationX.IsEmpty()))
            chart.DrawGraphAnnotations(dc);
    }

    PGraph &chart;
};

} // namespace

bool PGraph::ResetImage(ImageAction action, Extent size)
{
    PolarImage image(*this);
    return BuildSceneImage(*this, action, size,
                           {.LayOut = [&] { return image.LayOut(); },
                            .Draw = [&](DeviceContext &dc) { image.Draw(dc); },
                            .DrawLegend = [&] { image.DrawLegend(); }});
}

std::span<const PlotTableRow> PGraph::PlotTable() const
{
    return plotTable;
}
