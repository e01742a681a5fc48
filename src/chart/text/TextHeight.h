// Sizes of texts, made from their height.
#pragma once

#include "chart/Rounding.h"
#include "chart/Shapes.h"

class RBaseEnt;

inline CharSize TextOfHeight(int height)
{
    return {height, Scaled(height, WidthPerHeight)};
}

// Where an image has no room for its texts they become smaller little by little, so that a small change of
// the image never makes a large one. They stay at least so many pixels high.
constexpr int LegibleHeight = 7;      // all texts of a pie or a 3-D chart
constexpr int LegibleGraphHeight = 8; // those of a 2-D graph
constexpr int LegibleName = 7;        // a name under a point of a graph, before it is turned
constexpr int LegibleTitle = 8;       // an axis title, which is cut then
constexpr int LegibleNumber = 8;      // a number among the rings and angles of a polar chart
constexpr int LegibleNote = 8;        // the names of joined slices below a pie, in several lines then
constexpr int LegibleBarName = 9;     // at 3-D bars, which have no legend: the rest of a name is cut then
constexpr int LegibleEntry = 6;       // in the legend of a pie or a 3-D chart, which then lists fewer

inline int SmallerHeight(int height)
{
    constexpr float smaller = 0.93f;
    return Scaled(height, smaller);
}

// That of an image's texts before it was rounded, for limits that a growing image should cross only once.
double ExactTextHeight(const RBaseEnt &chart);
