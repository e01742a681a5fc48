// Which parts of a box axis are shown, and where its ticks lie.
#pragma once

#include "types/graph3d/BoxScene.h"

#include <vector>

// BoxAxis.LabelMode
inline bool HasLines(const BoxAxis &axis)
{
    return axis.LabelMode < 4;
}
inline bool HasNumbers(const BoxAxis &axis)
{
    return axis.LabelMode == 0 || axis.LabelMode == 2;
}
inline bool HasTitle(const BoxAxis &axis)
{
    return (axis.LabelMode < 2 || axis.LabelMode == 4) && !axis.Title.empty();
}

// X and Z stand on the floor, which would hide the data from far below. A moving box may do without axes.
bool IsShown(const BoxScene &scene, DataCoordinate axis);

// Bars have a label for each point or subset in place of the numbers.
bool HasBarLabels(const SGraph3D &chart, DataCoordinate axis);

struct BoxTick {
    double Place; // in the box
    double Value; // for bars, the index of the label
    bool Major;
};
std::vector<BoxTick> TicksOf(const SGraph3D &chart, DataCoordinate axis);

COLORREF GridColor(const SGraph3D &chart);
