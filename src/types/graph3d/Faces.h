// What an eye sees of polygons: those that face it, how much light they get, and the order in which the
// nearer ones cover the farther ones.
#pragma once

#include "types/graph3d/BoxView.h"
#include "types/graph3d/Graph3DRecord.h"

#include <vector>

struct Face {
    int Polygon; // index in the list
    int Shade;   // 1 dark to 31 light
};

struct FaceRules {
    bool HideBacks = false; // polygons turned away are not seen; else they are dark
    bool IsGrid = false;    // rows and columns stand side by side, as in a mesh of the data
};

// From the back to the front. Polygons with other than 3 or 4 corners are left out.
std::vector<Face> FacesFromBack(const PolygonList &list, const BoxView &view, FaceRules rules);
