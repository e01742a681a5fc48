// Texts at the edges of the box: they go on where a line across the box ends, or stand beside it.
#pragma once

#include "types/graph3d/BoxLines.h"
#include "types/graph3d/BoxScene.h"

#include <array>

struct PlacedText {
    int Angle = 0; // tenths of a degree, counter-clockwise
    POINT At = {}; // top left corner of the text
    std::array<BoxView::Place, 4> Corners = {};
};

// A direction on the image, of length 1.
struct Direction {
    double X = 1;
    double Y = 0; // down
};
Direction DirectionOf(const BoxView::Place &from, const BoxView::Place &to);

// A text of this size that begins at a place, in the middle of its height, and reads along a direction.
PlacedText PlaceReading(const BoxView::Place &start, Direction reading, Extent size);

// A text that goes on outward from the end of a line.
PlacedText PlaceAtEnd(const BoxScene &scene, const BoxView::Place &end, Direction outward, Extent size);

// Of the lines around both walls, the one that ends farther out.
const BoxLine &OuterLine(const BoxScene &scene, const std::vector<BoxLine> &lines);

// A text at the end of a line of an axis: along it on the floor, level beside a wall.
PlacedText PlaceAtLine(const BoxScene &scene, DataCoordinate axis, const std::vector<BoxLine> &lines,
                       Extent size);

// The same place so many lines further down.
PlacedText MovedDown(PlacedText text, int lines);

// How far the middles of two texts stand apart, across the direction in which the first one reads.
double LineDistance(const PlacedText &a, const PlacedText &b);

// Labels that would touch leave some out: every other one, and then again, so that the others stay while the
// box turns.
int LabelStep(double distance, double needed, size_t labels);
constexpr double Touching = 0.9; // text heights from line to line

bool IsInside(const RECT &area, const PlacedText &text);

// They would be hard to read; blank rows of their letters may meet.
bool CoverEachOther(const PlacedText &a, const PlacedText &b);

void DrawPlacedText(const BoxScene &scene, const PlacedText &placed, CharSize size, const std::string &text);
