// Contour bands of a 3-D chart: their levels in the box, their colours, and the flat map of them on the top
// or bottom of the box.
#pragma once

#include "chart/axes/ContourLevels.h"
#include "types/graph3d/BoxScene.h"

// Contour2D
enum ContourMap : int { NoMap = 0, LinesOnTop = 1, LinesOnBottom = 2, ColorsOnTop = 3, ColorsOnBottom = 4 };

// Surface, map and legend share these levels.
ContourLevels ContourLevelsOf(const SGraph3D &chart);

// The bands are seen as colours, so that a legend can list them.
bool ShowsContourColors(const SGraph3D &chart);

class ContourBands {
public:
    ContourBands() = default;
    explicit ContourBands(const SGraph3D &chart);

    int Count() const { return levels.Bands; }
    double LevelInBox(int level) const { return lowest + level * step; }
    // -1 below the first one; there the lowest band goes on, unless the host has cut it off.
    int BandAt(double heightInBox) const;

private:
    ContourLevels levels;
    double lowest = 0, step = 1; // heights in the box
    bool isCut = false;
};

// Drawn before the data while the eye sees it behind them, else after them.
enum class MapPass { BehindData, BeforeData };
void DrawContourMap(const BoxScene &scene, MapPass pass);
