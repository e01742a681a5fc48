// Draws the data of an axis with the plotting methods of its subsets.
#pragma once

#include "graph2d/BaseGrph.h"

// `position` is the drawing position of the axis.
void PlotData(BaseGrph &chart, DeviceContext &dc, int position);

// Brings the subsets in view, when they have methods of their own, into the order in which they are drawn:
// what covers most comes first. Their places, colours and figures follow it, so it comes before the layout.
void SortByPriority(BaseGrph &chart);

// Which scales the subsets in view are measured by, and how many subsets the axes have.
void FindScalesInUse(BaseGrph &chart);

long long ValuesInView(const BaseGrph &chart);

// Settles what plotting may leave out of the image: places far away and hot spots of very many points.
void PreparePlotting(BaseGrph &chart);
