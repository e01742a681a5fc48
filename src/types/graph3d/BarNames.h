// The names of the points and subsets beside 3-D bars: without them nobody knows what a bar stands for.
#pragma once

#include "types/graph3d/BoxTicks.h"
#include "types/graph3d/EdgeTexts.h"

#include <string>
#include <vector>

struct BarName {
    BoxTick Tick;
    std::string Text;
    CharSize Size;
    PlacedText Placed;
};
std::vector<BarName> PlaceBarNames(const BoxScene &scene, DataCoordinate axis);
