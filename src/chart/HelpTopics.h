// The numbers under which help files explain the charts, their menus and dialogs.
#pragma once

#include "qcgrpcs.h"

// The same thing has a topic for each kind of chart.
struct HelpTopics {
    int Graph;
    int Scattered; // SGraph and PGraph
    int Pie;
    int Solid; // 3-D chart

    constexpr int Of(int objectType) const
    {
        switch (objectType) {
        case QCPIECHART:
            return Pie;
        case QCSGRAPH:
        case QCPGRAPH:
            return Scattered;
        case QCSGRAPH3D:
            return Solid;
        default:
            return Graph;
        }
    }
};
constexpr HelpTopics ChartTopics = {10, 130, 220, 400};
