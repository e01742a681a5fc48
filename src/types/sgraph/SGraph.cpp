// A new SGraph: X values come from the data. And the table of its plotting methods.
#include "types/sgraph/SGraph.h"
#include "graph2d/image/PlotTable.h"
#include "types/sgraph/Contours.h"

SGraph::SGraph()
{
    ObjectType = QCSGRAPH;
    PointIndexX = 0;
    MouseWheelSetting = 1; // scrolls across
}

namespace {

// The code of stacked areas, which an SGraph has not.
constexpr PlotMethod Stick = PlotMethod::AreaStacked;

// Sticks are a form of line, so PlotLine does the work and only the LineForm differs.
void DrawSticks(BaseGrph &chart, const PlotCall &call)
{
    chart.PlotLine(call, LineForm::Sticks);
}

// Several methods share one function: the best fits, the splines and Bubble all go to DrawPoints,
// so this table does not tell them apart. Rows without ForComparison leave that member at its
// default. The Stick row must agree with StickRow in Menu.cpp.
constexpr PlotTableRow plotTable[] = {
    {PlotMethod::Line, DrawLines, ForComparison},
    {PlotMethod::Bar, DrawBars},
    {PlotMethod::Points, DrawPoints, ForComparison},
    {PlotMethod::Area, DrawAreas},
    {Stick, DrawSticks},
    {PlotMethod::BestFitLine, DrawPoints, ForComparison},
    {PlotMethod::HighLow, DrawHighLow},
    {PlotMethod::Bubble, DrawPoints},
    {PlotMethod::BestFitCurve, DrawPoints, ForComparison},
    {PlotMethod::PointsSpline, DrawPoints, ForComparison},
    {PlotMethod::Spline, DrawPoints, ForComparison},
    {PlotMethod::PointsLine, DrawPoints, ForComparison},
    {PlotMethod::Step, DrawSteps, ForComparison},
    {PlotMethod::Ribbon, DrawAreas, ForComparison},
    {PlotMethod::ContourLines, DrawContourLines},
    {PlotMethod::ContourColors, DrawContourColors},
    {PlotMethod::HighLowBars, DrawHighLow},
    {PlotMethod::HighLowSticks, DrawHighLow},
    {PlotMethod::HighLowClose, DrawHighLow},
    {PlotMethod::OpenHighLowClose, DrawHighLow},
    {PlotMethod::CandleStick, DrawHighLow},
};

} // namespace

// Adds nothing of its own: action and size go on unchanged, and the result of BuildImage is the
// result here.
bool SGraph::ResetImage(ImageAction action, Extent size)
{
    return BuildImage(action, size);
}

// The span points into a constexpr array of static lifetime, so it stays valid after the call and
// callers have nothing to free.
std::span<const PlotTableRow> SGraph::PlotTable() const
{
    return plotTable;
}
