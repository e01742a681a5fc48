// Growing data: new points are drawn over the picture that the window shows, without a new image.
#pragma once

#include "chart/RBaseEnt.h"

#include <functional>

struct PointRange {
    int First, End;
};
// What hosts ask for, cut to the points that exist.
PointRange CutToPoints(const ChartRecord &chart, int first, int count);

// Has `draw` add to the picture, mapped like the image; it gets the size in pixels. A window that has not
// painted the image yet, or keeps no picture, builds it again with the new points.
void DrawOverPicture(RBaseEnt &chart, const std::function<void(DeviceContext &dc, const RECT &client)> &draw);
