// The bands of a 2-D contour chart, once its legend lists them, as a colour scale.
#pragma once

#include "chart/legend/ColourScale.h"
#include "graph2d/BaseGrph.h"

ColourScale ScaleOfContours(const BaseGrph &chart);
