// Contours over a grid: every subset is a row of nodes with X, Y and a height, its Z value.
#pragma once

#include "graph2d/plot/PlotCall.h"

// Draws the line of every level, some of them with their numbers.
void DrawContourLines(BaseGrph &chart, const PlotCall &call);

// Fills the band above every level with a colour of its own.
void DrawContourColors(BaseGrph &chart, const PlotCall &call);
