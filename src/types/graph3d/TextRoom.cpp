#include "types/graph3d/TextRoom.h"

#include "chart/Rounding.h"
#include "platform/kernel/Numbers.h"
#include "types/graph3d/BoxTicks.h"
#include "types/graph3d/LineAnnotations.h"

#include <algorithm>

namespace {

constexpr int Legible = 7;

// A quarter of the graph on each side.
Extent MostForTexts(const SGraph3D &chart)
{
    constexpr int part = 4;
    const RECT &graph = chart.GraphRect;
    return {(graph.right - graph.left) / part, (graph.bottom - graph.top) / part};
}

int WidthOf(const SGraph3D &chart, CharSize size, const std::string &text)
{
    return chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text});
}

std::string WidestNumber(const SGraph3D &chart, DataCoordinate coordinate)
{
    const BoxAxis &axis = chart.Axes[coordinate];
    std::string widest;
    if (HasBarLabels(chart, coordinate)) {
        for (int bar = 0; bar < TruncToInt(axis.Width); ++bar) {
            std::string label = BarLabel(chart, coordinate, bar);
            if (label.size() > widest.size())
                widest = std::move(label);
        }
        return widest;
    }
    int width = 0;
    for (const double end : {axis.DrawnSpan.Min, axis.DrawnSpan.Max}) {
        const double shown = TimesPowerOfTen(end, chart.ScaleDataInPlace ? 0 : -axis.Exponent);
        const std::string text = FormatNumber(axis.LabelFormat, shown) + chart.ExponentSuffix(axis.Exponent);
        const int needed = WidthOf(chart, SizeOf(chart, chart.GridNumberScale), text);
        if (needed > width) {
            width = needed;
            widest = text;
        }
    }
    return widest;
}

int RoomForTitle(const SGraph3D &chart, const BoxAxis &axis)
{
    const CharSize size = SizeOf(chart, chart.AxisTitleSizeFactor);
    return HasTitle(axis) ? size.Width + size.Height : 0;
}

struct TextRoom {
    int Beside = 0;
    int Above = 0;
    int Below = 0;
};
TextRoom RoomForTexts(const SGraph3D &chart)
{
    const CharSize numbers = SizeOf(chart, chart.GridNumberScale);
    TextRoom room = {.Above = HeightOfAngle(chart) + numbers.Height / 2};
    for (const DataCoordinate coordinate : {DataX, DataY, DataZ}) {
        const BoxAxis &axis = chart.Axes[coordinate];
        int width = WidestLineText(chart, coordinate);
        if (HasNumbers(axis)) {
            const int needed = WidthOf(chart, NumberSize(chart, coordinate), WidestNumber(chart, coordinate));
            width = std::max(width, std::min(needed, WidestNameOf(chart, coordinate)));
        }
        width += width ? numbers.Width : 0;
        room.Beside = std::max(room.Beside, width + RoomForTitle(chart, axis));
        if (coordinate != DataY)
            room.Below = std::max(room.Below, width);
    }
    return room;
}

} // namespace

std::string BarLabel(const SGraph3D &chart, DataCoordinate axis, int bar)
{
    return (axis == DataX ? chart.PointLabels : chart.SubsetLabels).GetLabel(bar);
}

int WidestNameOf(const SGraph3D &chart, DataCoordinate axis)
{
    constexpr int fewestCharacters = 4;
    // Behind a gap and before the title. The numbers of the floor may come to stand below the box.
    const Extent most = MostForTexts(chart);
    const int character = SizeOf(chart, chart.GridNumberScale).Width;
    const int beside = most.Width - RoomForTitle(chart, chart.Axes[axis]);
    const int room = (axis == DataY ? beside : std::min(beside, most.Height)) - character;
    return std::max(room, fewestCharacters * character);
}

CharSize NumberSize(const SGraph3D &chart, DataCoordinate axis)
{
    const CharSize wanted = SizeOf(chart, chart.GridNumberScale);
    const FontTextSpec widest = {wanted, chart.WorkingStyle.LabelFont, WidestNumber(chart, axis)};
    const CharSize fitting = chart.FitFontToWidth(widest, WidestNameOf(chart, axis));
    const int height = std::max(fitting.Height, std::min(Legible, wanted.Height));
    return height == wanted.Height ? wanted : CharSize{height, height * wanted.Width / wanted.Height};
}

bool HasRoomForBox(const SGraph3D &chart)
{
    const TextRoom texts = RoomForTexts(chart);
    const Extent most = MostForTexts(chart);
    return chart.TextSize.Height <= Legible ||
           (texts.Beside <= most.Width && std::max(texts.Above, texts.Below) <= most.Height);
}

RECT RoomForBox(const SGraph3D &chart)
{
    const RECT &graph = chart.GraphRect;
    const TextRoom texts = RoomForTexts(chart);
    const Extent most = MostForTexts(chart);
    const int beside = std::min(texts.Beside, most.Width);
    return {graph.left + beside, graph.top + std::min(texts.Above, most.Height), graph.right - beside,
            graph.bottom - std::min(texts.Below, most.Height)};
}
