// Lists of subsets or points that hosts and users choose.
#pragma once

#include "chart/Diagnostics.h"
#include "containers/DataArrays.h"

// Removes what the chart does not have. A list longer than the chart repeats itself: there everything counts
// once.
void DropBeyond(NCUIntArray &list, int count, Diagnostic diagnostic);
