// The settings that a user may change on a pie only, for menu and pages.
#pragma once

#include "chart/state/UserSettings.h"
#include "types/pie/PieChart.h"

template <int PieSet::*Field> int &InPieSet(RBaseEnt &chart, SettingCopy copy)
{
    auto &pie = static_cast<PieChart &>(chart);
    return CopyOf(pie.WorkingPieSet, pie.DefaultPieSet, pie.CustomPieSet, copy).*Field;
}
