// The maximized view: a copy of a chart on the whole screen. It is a small host of its own, so it stands
// here, above everything that a chart needs.
#pragma once

#include "platform/user/Dialog.h"

class RBaseEnt;

std::shared_ptr<Dialog> MakeMaximizedView(RBaseEnt &chart);
