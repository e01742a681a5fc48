// Which of the scales that an image may have it shows.
#pragma once

#include "graph2d/BaseGrph.h"

// The top X axis counts where there is no bottom one.
inline bool ShowsTopX(const BaseGrph &chart)
{
    return !chart.XDrawn.Used && chart.ObjectType != QCPGRAPH;
}

// The right scale counts where there is no left one. By drawing position.
inline AxisSide ShownSide(const BaseGrph &chart, size_t position)
{
    return chart.LeftDrawn[position].Used || !chart.RightDrawn[position].Used ? AxisSide::Left : AxisSide::Right;
}

inline int PositionOfAxis(const BaseGrph &chart, int axis)
{
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        if (int(chart.VisibleAxes[i]) == axis)
            return i;
    }
    return 0;
}
