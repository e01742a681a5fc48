// The legend of an image with a single scene: in rows above or below it, or in columns beside it.
#pragma once

#include "chart/Rounding.h"

struct ColourScale;
class RBaseEnt;

struct LegendText {
    int Highest = FarthestUnit;
    int Least = 0; // letters of this height take more rows before they become smaller
};

// Lists the entries, sizes them and takes their room from GraphRect. A scale takes their place.
void LayOutSceneLegend(RBaseEnt &chart, const ColourScale *scale = nullptr, LegendText text = {});
void DrawSceneLegend(RBaseEnt &chart, const ColourScale *scale = nullptr);
