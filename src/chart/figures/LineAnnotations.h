// Texts and lines at values of an axis, as hosts set them.
#pragma once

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
    NCUIntArray Types;    // lines: line type; + 1000 by the right scale
    NCUIntArray Axes;     // lines: axis number; of vertical lines only kept in the stream
};

// Types of lines that have no pen of their own: ticks at the edge, and lines that look like the grid. Their
// texts are coloured like those of the axes, or like the line.
enum LineLook : int { TickMark = 7, GridLikeLine = 8, TickMarkInColor = 14, GridLikeLineInColor = 15 };
constexpr bool LooksLikeGrid(int type)
{
    return type == TickMark || type == GridLikeLine || type == TickMarkInColor || type == GridLikeLineInColor;
}

struct LineText {
    char Place = 0;                 // letter that says where it stands; 0 none
    std::vector<std::string> Lines; // empty without a text
};
LineText ReadLineText(std::string_view text);
