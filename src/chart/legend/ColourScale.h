// The legend of contour bands as a scale: boxes in their colours, one after the other, with the values at the
// borders between them.
#pragma once

#include "chart/RBaseEnt.h"

struct ColourScale {
    std::vector<COLORREF> Colors;    // from the lowest band
    std::vector<std::string> Values; // at the lower end of each band, and at the upper end of the last one

    // Without a value for the upper end when the host has written them.
    bool HasOwnValues = false;
};

// `bands` as TextsOfBands gives them; texts of the host take the place of their values.
ColourScale MakeColourScale(const RBaseEnt &chart, const std::vector<std::string> &bands,
                            std::vector<COLORREF> colors);

// The room that it takes: sets the Legend... fields of the layout.
void SizeColourScale(RBaseEnt &chart, const ColourScale &scale);

// Above or below the graph, `inset` shorter than it at both ends. `edge` is the side of the boxes towards it.
void DrawColourRow(RBaseEnt &chart, DeviceContext &dc, const ColourScale &scale, int edge, int inset = 0);
// Beside the graph, from `bottom` upward.
void DrawColourColumn(RBaseEnt &chart, DeviceContext &dc, const ColourScale &scale, int bottom, int length);
