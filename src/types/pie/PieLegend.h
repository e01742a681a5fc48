#pragma once

class PieChart;

// Takes its room from GraphRect. False: all entries with this part of the wanted text size, and names up to
// this length in characters, need more than there is.
bool LayOutPieLegend(PieChart &chart, float textSize, float nameLength);
