// Legends that would stand in the bands of axes, for charts whose bands have no room for them.
#pragma once

#include "chart/legend/LegendCodes.h"
#include "graph2d/BaseGrph.h"

// While this lives, such styles count as the first one.
class PlainLegendStyle {
public:
    explicit PlainLegendStyle(BaseGrph &chart) : style(chart.LegendStyle), before(style)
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
