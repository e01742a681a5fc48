// The legend of an image with a single scene: in rows above or below it, or in columns beside it.
#pragma once

#include "chart/Rounding.h"

struct ColourScale;
class RBaseEnt;

// Lists the entries, sizes them and takes their room from GraphRect. A scale takes their place. Texts are no
// higher than this.
void LayOutSceneLegend(RBaseEnt &chart, const ColourScale *scale = nullptr, int highestText = FarthestUnit);
void DrawSceneLegend(RBaseEnt &chart, const ColourScale *scale = nullptr);
