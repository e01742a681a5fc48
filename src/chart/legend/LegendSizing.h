// How much room a legend takes: its entries are divided into rows above or below the graph, or into columns
// beside it, and its texts become smaller until it fits. The results are the Legend... fields of the chart.
#pragma once

#include "chart/RBaseEnt.h"

// Starts anew, with the text size that the chart wants for its legend.
void ResetLegendLayout(RBaseEnt &chart);

// Lists the entries and measures them.
void ListLegendItems(RBaseEnt &chart);
// For BuildLegendItems; entries beyond the last possible one are left out.
void AddLegendItem(RBaseEnt &chart, LegendItem item);
void ShrinkLegend(RBaseEnt &chart, float factor);

// Even rows or columns, which take at most half of the image. `entries` may be more than are listed;
// without a text size that fits, none are made.
// Letters of the least height take more rows before they become smaller.
void MakeLegendRows(RBaseEnt &chart, int entries, const std::string &longestLabel, int width,
                    int leastText = 0);
void MakeLegendColumns(RBaseEnt &chart, int entries, const std::string &longestLabel, int height);

// Rows that entries fill one behind the other.
class FlowingRows {
public:
    FlowingRows(std::vector<int> &entriesOfRows, int rowWidth, int charWidth)
        : rows(entriesOfRows), width(rowWidth), gap(charWidth)
    {
        rows.clear();
    }
    void Add(const LegendItem &item);

private:
    std::vector<int> &rows;
    int width, gap;
    int used = 0; // of the last row
};
