// What pie, texts and names leave to each other where an image has no room for all of them.
#pragma once

#include "chart/Shapes.h"

#include <vector>

class PieChart;

// What a label has for the value beside its name, in heights of its letters. Longer values have more.
constexpr float RoomForValue = 4;

struct PieTerms {
    CharSize Text = {};  // of the labels
    float TextSize = 1;  // by the wanted one, for the legend
    double PieSize = 1;  // the least radius, by that of a pie that has all the room
    float LabelEnd = 0;  // the rest of a longer label needs no room; in heights of its letters
    float LegendEnd = 0; // longer names in the legend are cut
};

// In the order in which they are tried: first the pie gives way, and more and more the texts, then the ends
// of names, of very long ones early, of the others when texts cannot become smaller. The steps are so small
// that a slightly different image looks nearly the same.
std::vector<PieTerms> ListPieTerms(const PieChart &chart, bool hasLegend);
