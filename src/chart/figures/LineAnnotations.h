// Texts and lines at values of an axis, as hosts set them.
#pragma once

#include "chart/Rounding.h"
#include "chart/Shapes.h"
#include "containers/DataArrays.h"
#include "containers/LabelArray.h"

#include <string>
#include <vector>

// Texts at values of one axis, or lines across the graph. Entry i of each list belongs to annotation i.
struct ValueAnnotations {
    int Shown = 0;        // drawn even while ShowAnnotations is off
    int HotSpots = 0;     // 2-D types: they get hot spots
    NCDoubleArray Values; // place of each; gives their number
    NCLabelArray Texts;   // text of each
    NCDWordArray Colors;  // 1 graph foreground
    NCUIntArray Types;    // lines: line type; + OnRightScale by that one
    NCUIntArray Axes;     // lines: axis number; of vertical lines only kept in the stream
};

constexpr uint32_t OnRightScale = 1000;

// Types of lines that have no pen of their own: ticks at the edge, and lines that look like the grid. Their
// texts are coloured like those of the axes, or like the line.
enum LineLook : int { TickMark = 7, GridLikeLine = 8, TickMarkInColor = 14, GridLikeLineInColor = 15 };
constexpr bool LooksLikeGrid(int type)
{
    return type == TickMark || type == GridLikeLine || type == TickMarkInColor || type == GridLikeLineInColor;
}

// How far the ticks of such lines reach out of a 2-D graph; their shadow follows.
inline int GridLikeTick(CharSize text, bool isLevel)
{
    return isLevel ? text.Width : Scaled(text.Height, 0.6f);
}

struct LineText {
    char Place = 0;                 // letter that says where it stands; 0 none
    std::vector<std::string> Lines; // empty without a text
};
LineText ReadLineText(std::string_view text);
