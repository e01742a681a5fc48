// Numbers that users type, as they are written in charts and where these users live.
#pragma once

#include "chart/RBaseEnt.h"

// Thousands may be separated and a letter may stand for a power of ten: 1,150.5 or 0.8M. None when the text
// is no number, or no usable one.
std::optional<double> TypedNumber(const RBaseEnt &chart, std::string text);
