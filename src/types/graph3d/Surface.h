// Draws the polygons of a surface, of bars or of the host: as wire frame, plain, shaded, as pixels or with
// the colours of contour bands.
#pragma once

#include "types/graph3d/BoxScene.h"

// PlotSet3D.PlottingMethod3D
enum SurfaceMethod : int {
    WireFrame = 0,
    PlainSurface = 1,
    ShadedSurface = 2,
    Pixels = 3,
    ContouredSurface = 4
};

void DrawPolygons(const BoxScene &scene);

// The colour of a polygon at a shade level from 0 to 31, towards white or in its own tone.
COLORREF ShadedColor(COLORREF color, int level, bool towardsWhite);
