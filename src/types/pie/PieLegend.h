// The legend of a pie: its slices with their colours or hatches, in rows above or below the pie or in columns
// beside it.
#pragma once

class PieChart;

// Sizes the legend and takes its room from GraphRect; the slices must be grouped already.
void LayOutPieLegend(PieChart &chart);
void DrawPieLegend(PieChart &chart);
