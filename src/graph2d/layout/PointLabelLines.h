#pragma once

#include "graph2d/BaseGrph.h"

#include <algorithm>

// Slanted point labels fall by 35 degrees.
constexpr int SlantedText = 3250;
constexpr double SlantSine = 0.573576, SlantCosine = 0.819152;

// How many lines a point label takes: as many as the host reserves, or more when a label has more.
inline int LinesOfPointLabels(const BaseGrph &chart)
{
    int lines = std::max(chart.MultiLinePointLabels, 1);
    for (int i = 0; chart.MultiLinePointLabels && i < chart.PointLabels.GetSize(); ++i) {
        const std::string label = Readable(chart, chart.PointLabels.GetLabel(i));
        lines = std::max(lines, 1 + int(std::count(label.begin(), label.end(), chart.SeparatorCharacter())));
    }
    return lines;
}
