// The slices themselves: flat ones, tilted ones with their sides, and the shadow under both.
#pragma once

#include "types/pie/PieLayout.h"

class DeviceContext;

// Draws the slices in the chart's colours and adds their hot spots.
void DrawSlices(PieChart &chart, DeviceContext &dc, const PieLayout &layout,
                std::span<const PieSlice> slices);
