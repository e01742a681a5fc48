/*
 * Decides which axes appear and turns their values into places between -10 and 10 in the box, one
 * tick for each bar or evenly stepped ones for numbers.
 */
#include "types/graph3d/BoxTicks.h"

#include "chart/Rounding.h"
#include "chart/axes/Ticks.h"
#include "types/graph3d/BoxRanges.h"

bool IsShown(const BoxScene &scene, DataCoordinate axis)
{
    constexpr int hidden = 5, lowestViewOfFloor = -10;
    return scene.HasDetails() && scene.Chart.Axes[axis].LabelMode < hidden &&
           (axis == DataY || scene.Chart.ViewingHeight >= lowestViewOfFloor);
}

bool HasBarLabels(const SGraph3D &chart, DataCoordinate axis)
{
    return chart.PolyMode == Bars && axis != DataY;
}

std::vector<BoxTick> TicksOf(const SGraph3D &chart, DataCoordinate coordinate)
{
    const BoxAxis &axis = chart.Axes[coordinate];
    std::vector<BoxTick> ticks;
    if (HasBarLabels(chart, coordinate)) {
        // A fixed range may have places for any number of bars. More ticks could not be told apart; every
        // other one goes, and then again, as with labels that would touch.
        constexpr int most = 8192;
        const double bars = TruncToInt(axis.Width);
        double step = 1;
        // 20000 bars need a step of 4, which leaves 5000 ticks.
        while (bars / step > most)
            step *= 2;
        // The half puts the tick in the middle of its bar: with 5 bars the scale is 4, and the
        // ticks lie at -8, -4, 0, 4 and 8.
        for (double bar = 0; bar < bars; bar += step)
            ticks.push_back({(bar + 0.5) * axis.BoxScale - BoxEnd, bar, true});
        return ticks;
    }
    constexpr double rounding = 0.01;
    DrawnScale scale;
    scale.Min = axis.DrawnSpan.Min;
    scale.UnitsPerValue = axis.BoxScale;
    // The scale starts at 0, so half the box is taken off each offset below. The small extra
    // length keeps a tick at the far end from being lost to rounding.
    const auto found =
        LinearTicks(scale, axis.MinorTickStep, axis.MajorTickStep, 2 * BoxEnd + rounding, false);
    for (const AxisTick &tick : found.value_or(std::vector<AxisTick>()))
        ticks.push_back({tick.Offset - BoxEnd, tick.Value, tick.Major});
    return ticks;
}

COLORREF GridColor(const SGraph3D &chart)
{
    const ColorSet &colors = chart.WorkingColors;
    return colors.GraphForeColor == Transparent ? colors.DeskForeColor : colors.GraphForeColor;
}
