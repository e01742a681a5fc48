#pragma once

#include "graph2d/BaseGrph.h"

// A host that gives another number of subsets has new data, without the subsets that the chart had added. The
// chart takes back what it has set for them, unless the host has set it since.
void ForgetAddedSubsets(BaseGrph &chart);

// A stored chart does not say which subsets it had added. Their names and places tell.
void RecognizeAddedSubsets(BaseGrph &chart, StatePart part);
