// The host's data without the power of ten that their axis has taken out of them.
#pragma once

#include "graph2d/BaseGrph.h"

enum class ScaledData { BottomX, TopX, LeftY, RightY };

// Multiplies the data of one scale in place; missing values stay. The axis counts for Y values only.
void MultiplyData(BaseGrph &chart, int axis, ScaledData target, double factor);

// The same for the totals of the stack, and for the Z values that it may stand on.
void MultiplyStack(BaseGrph &chart, double factor);
