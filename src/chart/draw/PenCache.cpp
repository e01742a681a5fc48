// Pens and brushes of a drawing step. Charts ask for one at every data point; the caches bound how many
// different ones a picture holds.
#include "chart/RBaseEnt.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr size_t MostPens = 1199;
constexpr size_t MostBrushes = 399;
constexpr size_t MostHatchBrushes = 399;

// The entry of a full table with the nearest colour, compared as numbers, among those that may stand in.
template <typename Tool, typename MayReplace>
size_t FindNearest(const std::vector<Tool> &tools, const Tool &wanted, MayReplace mayReplace)
{
    size_t nearest = 0;
    long long least = 999999999;
    for (size_t place = tools.size(); place-- > 0;) {
        const long long difference = std::llabs((long long)(tools[place].Color) - (long long)(wanted.Color));
        if (difference < least && mayReplace(tools[place])) {
            least = difference;
            nearest = place;
        }
    }
    return nearest;
}

// The entry that equals the request, a new one, or what a full table has in its place.
template <typename Tool, typename MayReplace>
const Tool &Lookup(ToolTable<Tool> &table, size_t limit, const Tool &wanted, MayReplace mayReplace)
{
    std::vector<Tool> &tools = table.Tools;
    uint16_t &newest = table.NewestLike(wanted);
    if (newest < tools.size() && tools[newest] == wanted)
        return tools[newest];
    auto answer = table.Answers.find(wanted);
    if (answer == table.Answers.end()) {
        size_t place = tools.size();
        if (place < limit)
            tools.push_back(wanted);
        else
            place = FindNearest(tools, wanted, mayReplace);
        answer = table.Answers.emplace(wanted, uint16_t(place)).first;
    }
    newest = answer->second;
    return tools[newest];
}

// Pens by line type; every other type is a pen style of the platform, as wide as a thin line.
enum class Thickness { Thin, Thick };
struct LineRule {
    int Type;
    Thickness Base;
    float Factor;
    int LeastPixels;
};
constexpr LineRule lineRules[] = {
    {0, Thickness::Thin, 1, 1},     {5, Thickness::Thick, 1, 3},     {6, Thickness::Thick, 2, 5},
    {9, Thickness::Thick, 0.6f, 2}, {10, Thickness::Thick, 1.2f, 4}, {11, Thickness::Thick, 3, 6},
    {12, Thickness::Thin, 1, 1},    {13, Thickness::Thin, 0.5f, 1},
};

} // namespace

void RBaseEnt::AllocGdiCaches()
{
    FreeGdiCaches();
}

void RBaseEnt::FreeGdiCaches()
{
    GdiObjectCache = {};
}

Pen RBaseEnt::LineTypePen(int lineType, COLORREF color) const
{
    auto rule = std::find_if(std::begin(lineRules), std::end(lineRules),
                             [&](const LineRule &candidate) { return candidate.Type == lineType; });
    if (rule == std::end(lineRules))
        return {lineType, LineTypePen(0, color).Width, color}; // as wide as solid lines

    constexpr int largeImage = 2500;
    const int base = rule->Base == Thickness::Thin ? LineWidths.Thin : LineWidths.Thick;
    int width = std::max(int(float(base) * rule->Factor), rule->LeastPixels);
    if (PixelLineWidths && !ExportImageFlag && (HasWindow() || LogicalExtent.Width < largeImage))
        width = rule->LeastPixels;
    return {Pen::Solid, width, color};
}

Pen RBaseEnt::SelectCachedPen(DeviceContext &dc, int lineType, int width, COLORREF color)
{
    const Pen wanted = width ? Pen{lineType, width, color} : LineTypePen(lineType, color);
    const Pen pen = Lookup(GdiObjectCache.Pens, MostPens, wanted, [](const Pen &) { return true; });
    dc.SelectPen(pen);
    return pen;
}

Brush RBaseEnt::SelectCachedBrush(DeviceContext &dc, COLORREF color)
{
    const Brush brush = color == NoColor ? Brush::Hollow()
                                         : Lookup(GdiObjectCache.Brushes, MostBrushes, Brush::Solid(color),
                                                  [](const Brush &) { return true; });
    dc.SelectBrush(brush);
    return brush;
}

Brush RBaseEnt::SelectCachedHatchBrush(DeviceContext &dc, COLORREF color, int hatchStyle)
{
    const Brush brush =
        Lookup(GdiObjectCache.HatchBrushes, MostHatchBrushes, Brush::Hatched(color, hatchStyle),
               [&](const Brush &entry) { return entry.Hatch == hatchStyle; });
    dc.SelectBrush(brush);
    return brush;
}
