// The settings that a user may change on a 3-D chart only, for menu and pages.
#pragma once

#include "chart/state/UserSettings.h"
#include "types/graph3d/SGraph3D.h"

template <int PlotSet3D::*Field> int &InPlotSet3D(RBaseEnt &chart, SettingCopy copy)
{
    auto &solid = static_cast<SGraph3D &>(chart);
    return CopyOf(solid.WorkingPlotSet3D, solid.DefaultPlotSet3D, solid.CustomPlotSet3D, copy).*Field;
}
