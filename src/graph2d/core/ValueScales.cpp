#include "graph2d/core/ValueScales.h"

#include "graph2d/core/ShownScales.h"

namespace {

Range EndsOf(const DrawnScale &drawn)
{
    return {drawn.Min, drawn.Max};
}

ValueScale XValueScale(const BaseGrph &chart, bool top)
{
    if (chart.ObjectType == QCPGRAPH) // its flag turns the angles around
        return {};
    const AxisScale &settings = top ? chart.TopXAxis : chart.XAxis;
    const DrawnScale &drawn = top ? chart.TopXDrawn : chart.XDrawn;
    return {.Exponent = chart.ObjectType == QCGRAPH ? 0 : settings.Exponent, // it counts its points
            .Log = drawn.Log != 0,
            .Negated = settings.NumbersNegated != 0,
            .Ends = EndsOf(drawn)};
}

} // namespace

std::string XValueText(const BaseGrph &chart, double value, bool top)
{
    const bool isDate = HasDates(chart) && !top && chart.ObjectType != QCPGRAPH;
    return isDate ? chart.FormatDateTimeText(value) : ValueText(chart, value, XValueScale(chart, top));
}

ValueScale YValueScale(const BaseGrph &chart, int axis, AxisSide side)
{
    const bool left = side == AxisSide::Left;
    const AxisScale &settings = (left ? chart.LeftAxis : chart.RightAxis)[size_t(axis)];
    ValueScale scale = {.Exponent = chart.NumberExponent(axis, side),
                        .Log = settings.Log != 0,
                        .Negated = settings.NumbersNegated != 0};
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        if (int(chart.VisibleAxes[i]) != axis)
            continue;
        const DrawnScale &drawn = (left ? chart.LeftDrawn : chart.RightDrawn)[size_t(i)];
        scale.Log = drawn.Log != 0;
        scale.Ends = EndsOf(drawn);
    }
    return scale;
}

std::string YValueText(const BaseGrph &chart, double value, int axis, AxisSide side)
{
    return ValueText(chart, value, YValueScale(chart, axis, side));
}
