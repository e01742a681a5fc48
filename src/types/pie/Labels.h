// What stands beside the slices and under the pie: values, point labels, and the note on grouped slices.
#pragma once

#include "types/pie/PieLayout.h"

#include <string>

struct TextRun {
    std::string Text;
    bool Bold = false;
};

// Left of the pie the value follows the text.
struct SliceLabel {
    std::string Value;
    std::vector<TextRun> Text;
    PieLabelWidth Width;
};

// The name of a point where all its letters look the same: without the marks for bold ones.
std::string PlainName(const PieChart &chart, const std::string &name);

// A value or a percentage of the pie, as the chart shows it.
std::string SliceValueText(const PieChart &chart, double value);

bool HasNamesBesideSlices(const PieChart &chart);

// One label for each slice; none when the chart shows none. They have no widths yet.
std::vector<SliceLabel> MakeSliceLabels(const PieChart &chart, std::span<const PieSlice> slices);
// Their widths, for the size that the chart gives them.
void MeasureSliceLabels(const PieChart &chart, std::span<SliceLabel> labels);

// Draws the labels with their lines, and adds their hot spots.
void DrawSliceLabels(PieChart &chart, DeviceContext &dc, const PieLayout &layout,
                     std::span<const PieSlice> slices, std::vector<SliceLabel> labels);

// Height that the note at the bottom of the graph area takes; 0 without one.
int GroupNoteHeight(const PieChart &chart);
void DrawGroupNote(PieChart &chart, DeviceContext &dc);
