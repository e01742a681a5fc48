// Parts of a Graph that are still being written. They draw nothing, or the simplest that lets a chart appear;
// the real operations take their place when they are linked.
#include "types/Graph.h"

#define PENDING __attribute__((weak))

PENDING void BaseGrph::PlotBars(const PlotCall &)
{
}
PENDING void BaseGrph::PlotHighLow(const PlotCall &)
{
}
PENDING void Graph::PlotStackedArea(const PlotCall &)
{
}
PENDING void Graph::DrawPointLabels(DeviceContext &, bool)
{
}
PENDING void Graph::DrawDataTable(DeviceContext &, bool)
{
}
PENDING void Graph::DrawTableAxisTitle(DeviceContext &)
{
}
PENDING void Graph::DrawHorzBarPointAxis(DeviceContext &, AxisPass)
{
}
PENDING void Graph::DrawHorzBarValueAxis(DeviceContext &, AxisSide, AxisPass)
{
}
PENDING void Graph::DrawDateTimeXAxis(DeviceContext &, AxisPass)
{
}
PENDING int Graph::MeasureDateTimeXAxis()
{
    return 0;
}

PENDING void BaseGrph::BuildLegendItems()
{
}
PENDING int BaseGrph::MeasureLegendItem(LegendItem &, const std::optional<std::string> &)
{
    return 0;
}
PENDING void BaseGrph::PositionLegend(int)
{
}
PENDING void BaseGrph::DrawLegend(int)
{
}
PENDING void BaseGrph::DrawTableAnnotation(int, HDC)
{
}
PENDING void BaseGrph::DrawAxisAnnotations(DeviceContext &, AnnotatedAxis)
{
}
PENDING void BaseGrph::DrawHorzLineAnnotations(DeviceContext &, LinePass)
{
}
PENDING void BaseGrph::DrawVertLineAnnotations(DeviceContext &, LinePass)
{
}
PENDING void BaseGrph::DrawGraphAnnotations(DeviceContext &)
{
}

PENDING LayoutResult BaseGrph::LayoutGraph()
{
    const CharSize text = TextSize;
    LeftStrips = RightStrips = {2 * text.Width, 6 * text.Width, text.Width};
    TopStrips = BottomStrips = {text.Height, text.Height, text.Height / 2};
    GraphRect.left += 9 * text.Width;
    GraphRect.right -= AnyRightAxisInUse ? 9 * text.Width : text.Width;
    GraphRect.bottom -= 4 * text.Height;
    PointLabelTextSize = {text.Height, text.Width};
    const int bands = VisibleAxes.GetSize(), height = GraphRect.bottom - GraphRect.top;
    for (int i = 0; i < bands; ++i) {
        RECT &band = AxisRects[size_t(i)];
        band = GraphRect;
        band.top = GraphRect.top + height * i / bands;
        band.bottom = GraphRect.top + height * (i + 1) / bands;
        AxisFrameRect[size_t(i)] = band;
        for (DrawnScale *scale : {&LeftDrawn[size_t(i)], &RightDrawn[size_t(i)]}) {
            scale->Length = band.bottom - band.top;
            scale->UnitsPerValue = scale->Length / scale->Width;
        }
    }
    for (DrawnScale *scale : {&XDrawn, &TopXDrawn}) {
        scale->Length = GraphRect.right - GraphRect.left;
        scale->UnitsPerValue = scale->Length / scale->Width;
    }
    ComputeAllAxisTicks();
    return LayoutResult::Done;
}
