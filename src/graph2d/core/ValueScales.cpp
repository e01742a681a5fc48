/*
 * Writes X and Y values of a chart as text that matches their axis. XValueText and YValueText
 * collect exponent, logarithm, sign and ends of the axis in a ValueScale, and TextOf hands it to
 * ValueText. Dates on the bottom X axis leave this path early. The drawn scales must be up to
 * date, because the ends come from them.
 */
#include "graph2d/core/ValueScales.h"

#include "graph2d/core/ShownScales.h"

#include <utility>

namespace {

Range EndsOf(const DrawnScale &drawn)
{
    return {drawn.Min, drawn.Max};
}

ValueScale XValueScale(const BaseGrph &chart, bool top)
{
    // Polar charts get the default scale, without exponent, sign or ends.
    if (chart.ObjectType == QCPGRAPH) // its flag turns the angles around
        return {};
    const AxisScale &settings = top ? chart.TopXAxis : chart.XAxis;
    const DrawnScale &drawn = top ? chart.TopXDrawn : chart.XDrawn;
    return {.Exponent = chart.ObjectType == QCGRAPH ? 0 : settings.Exponent, // it counts its points
            .Log = drawn.Log != 0,
            .Negated = settings.NumbersNegated != 0,
            .Ends = EndsOf(drawn)};
}

std::string TextOf(const BaseGrph &chart, double value, ValueScale scale, PowerOfTen power)
{
    // The exponent moves from the scale into the numbers, so no letter is written. The ends are
    // converted along with the value, or the two would differ in unit.
    if (power == PowerOfTen::Digits) {
        const int exponent = std::exchange(scale.Exponent, 0);
        for (double *number : {&value, &scale.Ends.Min, &scale.Ends.Max})
            *number = HostsValue(chart, *number, exponent);
        if (exponent < 0) // the decimals of data would leave one digit of some thousandths
            scale.Classes = 1000;
    }
    return ValueText(chart, value, scale);
}

} // namespace

std::string XValueText(const BaseGrph &chart, double value, bool top, PowerOfTen power)
{
    // There are no dates in the room before the bars of 1900.
    const bool isDate = value >= 0 && HasDates(chart) && !top && chart.ObjectType != QCPGRAPH;
    return isDate ? chart.FormatDateTimeText(value) : TextOf(chart, value, XValueScale(chart, top), power);
}

ValueScale YValueScale(const BaseGrph &chart, int axis, AxisSide side)
{
    const bool left = side == AxisSide::Left;
    const AxisScale &settings = (left ? chart.LeftAxis : chart.RightAxis)[size_t(axis)];
    ValueScale scale = {.Exponent = chart.NumberExponent(axis, side),
                        .Log = settings.Log != 0,
                        .Negated = settings.NumbersNegated != 0};
    // Drawn scales are stored by position, so the axis number must be looked up first. An axis
    // that is not visible keeps the logarithm of its settings and the default ends.
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        if (int(chart.VisibleAxes[i]) != axis)
            continue;
        const DrawnScale &drawn = (left ? chart.LeftDrawn : chart.RightDrawn)[size_t(i)];
        scale.Log = drawn.Log != 0;
        scale.Ends = EndsOf(drawn);
    }
    return scale;
}

std::string YValueText(const BaseGrph &chart, double value, int axis, AxisSide side, PowerOfTen power)
{
    return TextOf(chart, value, YValueScale(chart, axis, side), power);
}
