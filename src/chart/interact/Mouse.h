#pragma once

#include "chart/RBaseEnt.h"

// The host lets the user change the chart with the mouse. Otherwise it is only told of events.
inline bool AnswersMouse(const RBaseEnt &chart)
{
    enum { MouseAndKeys = 1, MouseOnly = 2 };
    return chart.InteractionMode == MouseAndKeys || chart.InteractionMode == MouseOnly;
}
