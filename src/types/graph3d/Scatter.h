// Scattered points in the box: symbols, lines or curtains down to the floor, with their shadows and labels.
#pragma once

#include "types/graph3d/BoxScene.h"

// PlotSet3D.PlottingMethod3D of a scatter chart
enum ScatterMethod : int {
    ScatterPoints = 0,
    ScatterLines = 1,
    ScatterPointsAndLines = 2,
    ScatterCurtains = 3
};

// The method of a subset: the last ones may have another.
int ScatterMethodOf(const SGraph3D &chart, int subset);

// The colour of each subset. Curtains take that of the next one, because the first colour is their outline.
std::vector<COLORREF> ScatterColors(SGraph3D &chart);

// Points from `first` up to `end`; a line also gets the segment that leads to the first one.
void DrawScatter(const BoxScene &scene, int first, int end);
