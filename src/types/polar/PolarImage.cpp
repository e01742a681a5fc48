// The image of a polar or Smith chart: the grid takes the place of the axes, and the data lie over it.
#include "chart/Rounding.h"
#include "chart/image/BuildFrame.h"
#include "graph2d/annotations/ValueLines.h"
#include "graph2d/image/PlotData.h"
#include "graph2d/image/PlotTable.h"
#include "types/polar/PolarGrid.h"
#include "types/polar/PolarLayout.h"
#include "types/polar/SmithGrid.h"
#include "types/polar/StackedPolar.h"

#include <optional>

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

// Holds the steps of one build: LayOut finds the places and scales that Draw and DrawLegend then
// rely on. The wait cursor is a member so that it outlasts the layout and stays until the build
// ends.
class PolarImage {
public:
    explicit PolarImage(PGraph &target) : chart(target) {}

    bool LayOut()
    {
        if (chart.VertScrollActive)
            chart.BuildVisibleSubsets();
        PreparePlotting(chart);
        if (!waiting && ValuesInView(chart) > chart.WaitCursorLimit)
            waiting.emplace();
        chart.DataClippingSuspended = chart.PolarMode == StackedPolarView; // until the end of the build
        chart.HistogramMode = chart.StackedSide = chart.StackedPercentSide = 0;
        SortByPriority(chart);
        FindScalesInUse(chart);
        // X values are angles and have one scale. XDrawn also carries the radius scale's units
        // down the image, which FindRadii puts there.
        chart.XDrawn.Used = 1;
        chart.TopXDrawn.Used = 0;
        constexpr float leastBox = 0.05f; // of the image
        // Replaces the size set by the constructor. Both sides come from the width, so an image
        // 1000 units wide asks for a box of at least 50 by 50.
        chart.ZoomBoxMinSize.Width = chart.ZoomBoxMinSize.Height =
            Scaled(chart.LogicalExtent.Width, leastBox);
        return LayOutPolarChart(chart);
    }

    void Draw(DeviceContext &dc)
    {
        // Emptied before the early return, so that a chart without a grid keeps no spots or grid
        // numbers of an earlier drawing.
        chart.HotSpotLists[AxesAndSeparators].RemoveAll();
        chart.GridNumberValueCount = 0;
        // FindRadii leaves the width at 0 when it finds no ranges. Written with a negation, the
        // test also stops a width that is not a number.
        if (chart.PlotRect.right <= chart.PlotRect.left || !(chart.LeftDrawn[0].Width > 0))
            return;
        if (chart.GraphAreaHotSpot) {
            const RECT &graph = chart.GraphRect;
            chart.HotSpotLists[DataSpots].Add(
                {graph.left, graph.top, graph.right, graph.bottom, HotSpotGraphArea, 0, 0});
        }
        // A zoomed grid is larger than the graph and would otherwise run over the legend and
        // titles.
        ClipToGraph(dc);
        (IsSmith(chart.PolarMode) ? DrawSmithGrid : DrawPolarGrid)(chart, dc);
        DrawCircles(dc, LinePass::WithData);
        if (!chart.AnnotationsInFront)
            DrawAnnotations(dc);
        ClipToData(dc);
        if (chart.PolarMode == StackedPolarView)
            DrawStackedPolar(chart, dc);
        else
            PlotData(chart, dc, 0);
        if (chart.AnnotationsInFront)
            DrawAnnotations(dc);
        // Opens the clip to the whole image again, so that nothing drawn later is cut at the graph
        // or the rim.
        if (!chart.IsScalable())
            dc.SetClipRect({0, 0, chart.ImageSize.Width, chart.ImageSize.Height});
    }

    void DrawLegend()
    {
        // The layout has emptied the legend items in this view.
        if (chart.PolarMode == StackedPolarView)
            return;
        // TakeLegendRoom measures the legend under the same style; without it here, the legend
        // might not fit the room it was given.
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
        // The added pixel keeps the right and bottom edges inside the clip: 800 of 1000 units in
        // an image 500 pixels wide map to 400, and the clip ends at 401.
        return {MapExtent(area.left, from.Width, to.Width), MapExtent(area.top, from.Height, to.Height),
                MapExtent(area.right, from.Width, to.Width) + 1,
                MapExtent(area.bottom, from.Height, to.Height) + 1};
    }

    void ClipToGraph(DeviceContext &dc) const
    {
        if (!chart.IsScalable())
            dc.SetClipRect(ToPixels(chart.GraphRect));
    }

    // Hosts may keep the data within the rim.
    void ClipToData(DeviceContext &dc) const
    {
        ClipToGraph(dc);
        // If one of these conditions fails, the clip to the graph stays in force. That is the
        // usual case, since the constructor sets DataClippingOff.
        if (!chart.IsScalable() && !chart.DataClippingOff && !chart.DataClippingSuspended && !chart.Zoomed)
            dc.SetClipEllipse(ToPixels(chart.PlotRect));
    }

    // Values of the radius scale: marks beside the grid's own before the data, circles with the other
    // annotations.
    void DrawCircles(DeviceContext &dc, LinePass pass)
    {
        if (AreShown(chart, chart.HorzLineAnnotations))
            chart.DrawHorzLineAnnotations(dc, pass);
    }
    // Called once in a drawing, before or after the data as AnnotationsInFront says.
    void DrawAnnotations(DeviceContext &dc)
    {
        DrawCircles(dc, LinePass::OverAxes);
        if (chart.ShowGraphAnnotations ||
            (chart.WorkingStyle.ShowAnnotations && !chart.GraphAnnotationX.IsEmpty()))
            chart.DrawGraphAnnotations(dc);
    }

    PGraph &chart;
    std::optional<WaitCursor> waiting;
};

} // namespace

bool PGraph::ResetImage(ImageAction action, Extent size)
{
    // The steps below hold this local object by reference, so they must not be kept or called
    // after BuildSceneImage returns.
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
