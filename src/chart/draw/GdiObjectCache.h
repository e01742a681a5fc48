// The pens and brushes that one drawing step may use. Their number is bounded: a full table hands out the
// entry of the nearest colour instead of a new one.
#pragma once

#include "platform/gdi/Objects.h"

#include <array>
#include <cstdint>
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
    std::unordered_map<Tool, uint16_t, ToolHash> Answers; // places in Tools, by what was asked for
    // The newest of them, found without a search: in most pictures a few tools take turns.
    static constexpr int NewestBits = 6;
    std::array<uint16_t, 1 << NewestBits> Newest = {};

    uint16_t &NewestLike(const Tool &tool)
    {
        constexpr uint64_t spread = 0x9E3779B97F4A7C15;
        return Newest[ToolHash()(tool) * spread >> (64 - NewestBits)];
    }
};

struct GdiObjectCache {
    ToolTable<Pen> Pens;
    ToolTable<Brush> Brushes;
    ToolTable<Brush> HatchBrushes;
};
