// The legend of an image with a single scene: in rows above or below it, or in columns beside it.
#pragma once

struct ColourScale;
class RBaseEnt;

struct LegendLimits {
    float Room = 0.5f;  // most that the entries take, a part of the image
    float TextSize = 1; // most of the size that the chart wants for them
};

// Lists the entries, sizes them and takes their room from GraphRect. A scale takes their place.
void LayOutSceneLegend(RBaseEnt &chart, const ColourScale *scale = nullptr, const LegendLimits &limits = {});
void DrawSceneLegend(RBaseEnt &chart, const ColourScale *scale = nullptr);
