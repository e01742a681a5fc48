// Numbers that users type into dialogs.
#pragma once

#include "chart/RBaseEnt.h"

// With the decimal point of the locale or a plain one. None when the text is no number.
std::optional<double> TypedNumber(const RBaseEnt &chart, std::string text);
