// The places and scales of a polar or Smith chart.
#pragma once

#include "chart/text/TextHeight.h"
#include "graph2d/layout/AxisView.h"
#include "graph2d/layout/PlainLegendStyle.h"
#include "types/polar/PGraph.h"

#include <numbers>

constexpr double FullTurn = 360;
constexpr double Radians(double degrees)
{
    return degrees * std::numbers::pi / 180;
}

// Distances of the degree lines and of the ticks at the rim.
struct AngleSteps {
    double Major = 45;
    double Minor = 5;
};
AngleSteps FindAngleSteps(const PGraph &chart);

// The part of the grid that belongs to a scale; XAxis is that of the angles.
constexpr bool ShowsPart(const AxisScale &scale)
{
    return ShowsScale(scale.Display);
}
inline bool ShowsDegrees(const PGraph &chart)
{
    return ShowsPart(chart.XAxis) && HasNumberStrip(chart.XAxis.Display);
}

// Takes the legend's room from GraphRect and fits the grid into the rest. False: there is too little room.
bool LayOutPolarChart(PGraph &chart);

// Where the key of a stacked polar chart stands: beside the grid, or below it in high images.
bool IsKeyBeside(const PGraph &chart);

// Half the width of the widest bars of a stacked polar chart.
int StackedBarWidth(const PGraph &chart);
