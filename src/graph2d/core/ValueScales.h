// Values of 2-D charts as texts: in the unit and with the sign of their axis.
#pragma once

#include "chart/axes/ValueText.h"
#include "graph2d/BaseGrph.h"

// X values are dates where the axis has them.
std::string XValueText(const BaseGrph &chart, double value, bool top);

// By axis number.
std::string YValueText(const BaseGrph &chart, double value, int axis, AxisSide side);
ValueScale YValueScale(const BaseGrph &chart, int axis, AxisSide side);
