// The host's data without the power of ten that their scales have taken out of them, and the limits of zones,
// which follow them.
#pragma once

#include "graph2d/BaseGrph.h"

// Takes a power of ten out of the data of one scale. Missing values stay. Returns the factor.
double TakeFromData(BaseGrph &chart, AxisScale &scale, int exponent);

// The totals of the stack, and the Z values that it may stand on, follow the data.
void MultiplyStack(BaseGrph &chart, double factor);

// Subsets that have changed their scale lose what the new one has taken, instead of what the old one had.
// When the host ends that, all data have theirs again.
void FollowScales(BaseGrph &chart);

// The host has given all data of one coordinate anew.
void GiveExponentsBack(BaseGrph &chart, DataCoordinate data);

// After loading: tells the powers of ten that the chart chose from those of its host.
void TakeLoadedExponents(BaseGrph &chart, StatePart part);
