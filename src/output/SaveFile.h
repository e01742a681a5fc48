// Files that users save: an error is shown, and they may try again.
#pragma once

#include "chart/RBaseEnt.h"

// Writes the whole file, or leaves what was there and returns false.
bool SaveFile(RBaseEnt &chart, const std::string &fileName, std::span<const unsigned char> bytes);
