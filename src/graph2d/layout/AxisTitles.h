#pragma once

#include "graph2d/BaseGrph.h"

// What stands along a value scale: the host's title, unless the chart shows shares or counts.
std::string YTitleText(const BaseGrph &chart, int axis, AxisSide side);
