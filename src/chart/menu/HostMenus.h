#pragma once

#include "chart/RBaseEnt.h"

// Appends the host's entries for one of the four places in a chart's menu, 0-3 from the top.
void AppendHostMenus(const RBaseEnt &chart, HMENU mainMenu, int place);
