// What hosts store in LegendLocation and LegendStyle.
#pragma once

enum LegendPlace { LegendAbove = 0, LegendBelow = 1, LegendAtLeft = 2, LegendAtRight = 3 };

enum LegendLook {
    LabelUnderSample = 0,
    LabelBesideSample = 1, // in flowing rows above and below the graph
    LegendsInBands = 2,    // from here on every band has its own
    LegendsAboveBands = 3,
    LegendsOverPlots = 4,
    LegendsInColumns = 5, // beside the bands
};
