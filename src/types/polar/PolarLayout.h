// The places and scales of a polar or Smith chart.
#pragma once

#include "chart/legend/LegendCodes.h"
#include "types/polar/PGraph.h"

enum PolarMode : int { PolarView = 0, SmithView = 1, StackedPolarView = 2, MirroredSmithView = 3 };
constexpr bool IsSmith(int mode)
{
    return mode == SmithView || mode == MirroredSmithView;
}

// A PGraph has no bands that could have legends of their own: while this lives, such styles count as the first one.
class PlainLegendStyle {
public:
    explicit PlainLegendStyle(PGraph &chart) : style(chart.LegendStyle), before(style)
    {
        if (style >= LegendsInBands)
            style = LabelUnderSample;
    }
    ~PlainLegendStyle() { style = before; }
    PlainLegendStyle(const PlainLegendStyle &) = delete;
    PlainLegendStyle &operator=(const PlainLegendStyle &) = delete;

private:
    int &style;
    const int before;
};

// Takes the legend's room from GraphRect and fits the grid into the rest. False: there is too little room.
bool LayOutPolarChart(PGraph &chart);

// Where the key of a stacked polar chart stands: beside the grid, or below it in high images.
bool IsKeyBeside(const PGraph &chart);

// Half the width of the widest bars of a stacked polar chart.
int StackedBarWidth(const PGraph &chart);
