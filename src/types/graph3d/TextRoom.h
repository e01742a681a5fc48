// How large the texts around the box are, and the room that they take from it.
#pragma once

#include "types/graph3d/SGraph3D.h"

inline CharSize SizeOf(const SGraph3D &chart, float factor)
{
    return {Scaled(chart.TextSize.Height, factor), Scaled(chart.TextSize.Width, factor)};
}

// Writes the numbers of all axes. The host may put words in their places, for which there has to be room,
// too.
void WriteNumbers(SGraph3D &chart);

// The numbers of an axis, or the names beside its bars. Long ones become smaller, and only they, before they
// take more than their part of the graph. Names may use what is free beyond it, see BarNames.h.
struct NumberFit {
    CharSize Size;
    int Width; // of the widest one
};
NumberFit FitNumbers(const SGraph3D &chart, DataCoordinate axis);
int RoomForTitle(const SGraph3D &chart, const BoxAxis &axis); // beyond them
std::string BarLabel(const SGraph3D &chart, DataCoordinate axis, int bar);

// The angle in the corner, when the host wants it.
inline int GapAboveAngle(const SGraph3D &chart)
{
    return chart.TextSize.Height / 4;
}
inline int HeightOfAngle(const SGraph3D &chart)
{
    return chart.ShowRotationAngle ? GapAboveAngle(chart) + SizeOf(chart, chart.GridNumberScale).Height : 0;
}

// False: there would be more with smaller texts.
bool HasRoomForBox(const SGraph3D &chart);

// Where the box turns, with its texts around it. They may take a part of a small image, not all of it.
RECT RoomForBox(const SGraph3D &chart);
