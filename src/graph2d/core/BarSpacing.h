// How much room the bars and high-low figures of an SGraph have at their X values.
#pragma once

#include "graph2d/BaseGrph.h"

// Finds how far apart those stand that are shown. To be called after a change of subsets, methods or ranges,
// so that bars are right at once.
void FindBarSpacing(BaseGrph &chart);

// Half their distance, and half the room that they take together at one X value: in the unit of the bottom X
// axis, or of the top one where nothing else is shown.
double HalfBarDistance(const BaseGrph &chart, bool onlyTopX);
double HalfBarGroup(const BaseGrph &chart, bool onlyTopX);
