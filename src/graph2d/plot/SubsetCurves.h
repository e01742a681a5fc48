// The smooth curves of a subset as places in the image, close enough together to be joined by straight lines.
#pragma once

#include "graph2d/plot/PlotCore.h"

// The polynomial fitted to the points of the subset, across the whole axis; the method tells its degree and
// whether only the shown points count. Also keeps its coefficients for the host. Empty when there is no fit.
std::vector<RealPoint> FitPlaces(BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset);

// The spline through the shown points; empty for less than three.
std::vector<RealPoint> SplinePlaces(const BaseGrph &chart, const PlotCall &call, const PlottedSubset &subset);
