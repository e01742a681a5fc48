/*
 * Turns values of annotations into distances from the low end of a drawn scale, and limits where
 * annotations may be drawn. Logarithmic scales hold their ends as powers of ten, so a value is
 * converted before it is compared or measured. A value without a logarithm becomes NaN, fails both
 * comparisons and so counts as off the scale.
 */
#include "graph2d/annotations/Places.h"

#include "graph2d/core/PointPlaces.h"
#include "graph2d/core/ShownScales.h"

#include <cmath>
#include <limits>

namespace {

// NaN when the scale has no place for the value.
double UnitsOf(const DrawnScale &scale, double value)
{
    if (!scale.Log)
        return value;
    return value > 0 ? std::log10(value) : std::numeric_limits<double>::quiet_NaN();
}

} // namespace

double ShownX(const BaseGrph &chart, double x)
{
    return PlaceOfPoint(chart, x);
}

double PlottedX(const BaseGrph &chart, double x)
{
    return chart.DailyWindowMode && chart.ObjectType == QCSGRAPH ? chart.WithoutClosedHours(x) : x;
}

bool IsOnScale(const DrawnScale &scale, double value)
{
    const double units = UnitsOf(scale, value);
    return units >= scale.Min && units <= scale.Max;
}

std::optional<double> DistanceOnScale(const DrawnScale &scale, double value)
{
    if (!IsOnScale(scale, value))
        return std::nullopt;
    // On a logarithmic scale from 0 to 3 with 50 units per power, 100 becomes 2 and stands at 100
    // units.
    return (UnitsOf(scale, value) - scale.Min) * scale.UnitsPerValue;
}

std::optional<double> DistanceOnXAxis(const BaseGrph &chart, double x)
{
    const DrawnScale &scale = ShownXScale(chart);
    x = ShownX(chart, x);
    // The test uses the value as the axis counts it. Only then are closed hours taken out for the
    // distance.
    if (!IsOnScale(scale, x))
        return std::nullopt;
    return (UnitsOf(scale, PlottedX(chart, x)) - scale.Min) * scale.UnitsPerValue;
}

AnnotationClip::AnnotationClip(const BaseGrph &target, DeviceContext &context)
    : chart(target), dc(context), image{0, 0, target.ImageSize.Width, target.ImageSize.Height},
      isOn(!target.DataClippingOff && !target.DataClippingSuspended)
{
    if (isOn && chart.ObjectType == QCPGRAPH)
        dc.SetClipEllipse(chart.PlotRect);
}

AnnotationClip::~AnnotationClip()
{
    if (isOn && chart.ObjectType != QCPGRAPH)
        dc.SetClipRect(image);
}

void AnnotationClip::ToGraph()
{
    const RECT &graph = chart.GraphRect;
    // The right and bottom of a clip rectangle are exclusive, so one more keeps the last column
    // and row of the graph.
    if (isOn && chart.ObjectType != QCPGRAPH)
        dc.SetClipRect({graph.left, graph.top, graph.right + 1, graph.bottom + 1});
}

void AnnotationClip::ToBand(int position)
{
    if (chart.ObjectType != QCPGRAPH)
        chart.ClipToBand(dc, position, image);
}
