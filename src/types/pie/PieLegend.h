#pragma once

class PieChart;

// Takes its room from GraphRect. Before it takes much from the pie, its texts become smaller, and long names
// are cut. They begin at this part of the size that the chart wants for them.
void LayOutPieLegend(PieChart &chart, float textSize);
