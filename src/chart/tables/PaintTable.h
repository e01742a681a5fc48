// One table annotation on any device context.
#pragma once

#include "chart/RBaseEnt.h"

// Row labels of tables that follow the points are drawn in a pass of their own, over the data.
enum class TableContent { Everything, WithoutRowLabels, RowLabels };

// `inImage`: the table leaves its hot spots, and its shadow to PaintBackground where that has to blend it.
void PaintTable(RBaseEnt &chart, DeviceContext &dc, int table, TableContent content, bool inImage);
