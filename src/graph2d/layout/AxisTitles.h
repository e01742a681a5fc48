#pragma once

#include "graph2d/BaseGrph.h"

// What stands along a value scale: the host's title, unless the chart shows shares or counts.
std::string YTitleText(const BaseGrph &chart, int axis, AxisSide side);

// What stands along the bottom X axis: a histogram has the values of its first Y axis there.
std::string XTitleText(const BaseGrph &chart);

// A short X title stands above the names of a data table's rows. What it takes there, with a margin.
int XTitleWidthBesideTable(const BaseGrph &chart, CharSize size);
