// The help file of the host, and the numbers under which it explains the charts, their menus and dialogs.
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

class RBaseEnt;
// A MenuOffer, for buttons and menu entries: greyed while there is no file that could open.
int OfferHelp(const RBaseEnt &chart);
void ShowHelp(const RBaseEnt &chart, int topic);
