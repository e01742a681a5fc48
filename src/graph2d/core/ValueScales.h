// Values of 2-D charts as texts: in the unit and with the sign of their axis.
#pragma once

#include "chart/axes/ValueText.h"
#include "graph2d/BaseGrph.h"

// Of large and small values: told by a letter, as on the axis, or written out.
enum class PowerOfTen { Letter, Digits };

// X values are dates where the axis has them.
std::string XValueText(const BaseGrph &chart, double value, bool top, PowerOfTen power = PowerOfTen::Letter);

// By axis number.
std::string YValueText(const BaseGrph &chart, double value, int axis, AxisSide side,
                       PowerOfTen power = PowerOfTen::Letter);
ValueScale YValueScale(const BaseGrph &chart, int axis, AxisSide side);
