// The pens and brushes that one drawing step may use. Their number is bounded: a full table hands out the
// entry of the nearest colour instead of a new one.
#pragma once

#include "platform/gdi/Objects.h"

#include <unordered_map>
#include <vector>

struct ToolHash {
    size_t operator()(const Pen &pen) const
    {
        return pen.Color ^ size_t(pen.Width) << 32 ^ size_t(pen.LineStyle) << 56;
    }
    size_t operator()(const Brush &brush) const { return brush.Color ^ size_t(brush.Hatch) << 32; }
};

template <typename Tool> struct ToolTable {
    std::vector<Tool> Tools;
    std::unordered_map<Tool, size_t, ToolHash> Answers; // places in Tools, by what was asked for
    size_t Last = 0;                                    // the newest answer
};

struct GdiObjectCache {
    ToolTable<Pen> Pens;
    ToolTable<Brush> Brushes;
    ToolTable<Brush> HatchBrushes;
};
