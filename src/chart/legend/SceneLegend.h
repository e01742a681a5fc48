// The legend of an image with a single scene: in rows above or below it, or in columns beside it.
#pragma once

struct ColourScale;
class RBaseEnt;

// Lists the entries, sizes them and takes their room from GraphRect, at most this part of it. A scale takes
// their place.
void LayOutSceneLegend(RBaseEnt &chart, const ColourScale *scale = nullptr, float most = 0.5f);
void DrawSceneLegend(RBaseEnt &chart, const ColourScale *scale = nullptr);
