#pragma once

class PieChart;

// Takes its room from GraphRect. Before it takes much from the pie, its texts become smaller, and long names
// are cut.
void LayOutPieLegend(PieChart &chart);
