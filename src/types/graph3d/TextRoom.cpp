/*
 * Works out how much of the graph the texts around the box may take, and how small they have to
 * become for it. MostForTexts sets the limit. FitNumbers holds the widest text of an axis against
 * it, RoomForTexts joins the axes, and RoomForBox takes the result off the graph. WriteNumbers
 * fills the labels of the axes; where the host has its own words for them, it must run before
 * anything is measured, because WidestNumber reads those labels.
 */
#include "types/graph3d/TextRoom.h"

#include "chart/Rounding.h"
#include "chart/text/TextHeight.h"
#include "platform/kernel/Numbers.h"
#include "types/graph3d/BoxTicks.h"
#include "types/graph3d/LineAnnotations.h"

#include <algorithm>

namespace {

// A quarter of the graph on each side.
Extent MostForTexts(const SGraph3D &chart)
{
    // A graph of 400 by 300 allows 100 beside the box and 75 above or below it.
    constexpr int part = 4;
    const RECT &graph = chart.GraphRect;
    return {(graph.right - graph.left) / part, (graph.bottom - graph.top) / part};
}

struct MeasuredText {
    std::string Text;
    int Width = 0;
};
MeasuredText WidestNumber(const SGraph3D &chart, DataCoordinate coordinate)
{
    const BoxAxis &axis = chart.Axes[coordinate];
    const CharSize size = SizeOf(chart, chart.GridNumberScale);
    const auto widthOf = [&](const std::string &text) {
        return chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, text});
    };
    MeasuredText widest;
    // The name with the most characters stands for all, so only one text is measured. The value of
    // a tick is here the index of a bar.
    if (HasBarLabels(chart, coordinate)) {
        for (const BoxTick &tick : TicksOf(chart, coordinate)) {
            std::string label = BarLabel(chart, coordinate, int(tick.Value));
            if (label.size() > widest.Text.size())
                widest.Text = std::move(label);
        }
        widest.Width = widthOf(widest.Text);
        return widest;
    }
    const auto measure = [&](const std::string &text) {
        if (const int width = widthOf(text); width > widest.Width)
            widest = {text, width};
    };
    // Only the two ends of the span are measured, with the exponent suffix. With exponent 3, an
    // end of 5000 is shown as 5, unless the data were scaled in place and need no further
    // division.
    for (const double end : {axis.DrawnSpan.Min, axis.DrawnSpan.Max}) {
        const double shown = TimesPowerOfTen(end, chart.ScaleDataInPlace ? 0 : -axis.Exponent);
        measure(FormatNumber(axis.LabelFormat, shown) + chart.ExponentSuffix(axis.Exponent));
    }
    // Words of the host may be longer than both ends, so every one is measured.
    if (axis.CustomNumbers) {
        for (const GridNumberLabel &label : axis.NumberLabels)
            measure(label.Text);
    }
    return widest;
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
        if (HasNumbers(axis))
            width = std::max(width, FitNumbers(chart, coordinate).Width);
        // The gap of one character comes only with a text; an axis without any takes no room for
        // it.
        width += width ? numbers.Width : 0;
        // The largest need counts, not the sum, and RoomForBox uses it on both sides. Below the
        // box only the axes of the floor matter, so Y is left out.
        room.Beside = std::max(room.Beside, width + RoomForTitle(chart, axis));
        if (coordinate != DataY)
            room.Below = std::max(room.Below, width);
    }
    return room;
}

} // namespace

int RoomForTitle(const SGraph3D &chart, const BoxAxis &axis)
{
    // One character as gap and the height of a line. The length of the title plays no part.
    const CharSize size = SizeOf(chart, chart.AxisTitleSizeFactor);
    return HasTitle(axis) ? size.Width + size.Height : 0;
}

std::string BarLabel(const SGraph3D &chart, DataCoordinate axis, int bar)
{
    return Readable(chart, (axis == DataX ? chart.PointLabels : chart.SubsetLabels).GetLabel(bar));
}

void WriteNumbers(SGraph3D &chart)
{
    for (const DataCoordinate coordinate : {DataX, DataY, DataZ}) {
        BoxAxis &axis = chart.Axes[coordinate];
        // The list is built apart and moved in at the end. An axis without numbers, or with names
        // at its bars, thus gets an empty list and keeps no old labels.
        std::vector<GridNumberLabel> labels;
        if (HasNumbers(axis) && !HasBarLabels(chart, coordinate)) {
            const NumberLayout noLayout;
            const std::string format = axis.LabelFormat;
            const GridNumberStyle style = {.Format = format,
                                           .Layout = noLayout,
                                           .Exponent = axis.Exponent,
                                           .DataScaled = chart.ScaleDataInPlace != 0,
                                           .Negated = axis.NumbersNegated != 0,
                                           .OfferedToHost = axis.CustomNumbers != 0,
                                           .Kind = int(coordinate)};
            for (const BoxTick &tick : TicksOf(chart, coordinate)) {
                // Minor ticks get no entry, so an index in NumberLabels counts major ticks only.
                if (tick.Major)
                    labels.push_back(GridNumberText(chart, style, {.Value = style.Shown(tick.Value)}));
            }
        }
        axis.NumberLabels = std::move(labels);
    }
}

NumberFit FitNumbers(const SGraph3D &chart, DataCoordinate axis)
{
    constexpr int fewestCharacters = 4;
    const CharSize wanted = SizeOf(chart, chart.GridNumberScale);
    // Behind a gap and before the title. The numbers of the floor may come to stand below the box.
    const Extent most = MostForTexts(chart);
    const int beside = most.Width - RoomForTitle(chart, chart.Axes[axis]);
    // With a graph of 400 by 300, characters 8 wide and no title, Y has 100 - 8 = 92 and the floor
    // axes min(100, 75) - 8 = 67. However small the graph is, four characters, here 32, remain.
    const int room = std::max((axis == DataY ? beside : std::min(beside, most.Height)) - wanted.Width,
                              fewestCharacters * wanted.Width);

    const auto [text, width] = WidestNumber(chart, axis);
    if (width <= room)
        return {wanted, width};
    const FontSetting &font = chart.WorkingStyle.LabelFont;
    CharSize size = chart.FitFontToWidth({wanted, font, text}, room);
    // The limit of legibility never exceeds the wanted height, so texts that are small already are
    // not enlarged.
    const int smallest = std::min(HasBarLabels(chart, axis) ? LegibleBarName : LegibleHeight, wanted.Height);
    // Keeps the proportions: wanted 12 high and 6 wide, a smallest height of 8 gives a width of 4.
    if (size.Height < smallest)
        size = {smallest, smallest * wanted.Width / wanted.Height};
    // At the smallest size the text may still be wider than its room. The width is then cut to the
    // room, so that the box does not shrink for it.
    return {size, std::min(chart.MeasureTextWidth({size, font, text}), room)};
}

bool HasRoomForBox(const SGraph3D &chart)
{
    const TextRoom texts = RoomForTexts(chart);
    const Extent most = MostForTexts(chart);
    // At the legible height the answer is true even if the texts need too much, because smaller
    // ones are no way out any more.
    return chart.TextSize.Height <= LegibleHeight ||
           (texts.Beside <= most.Width && std::max(texts.Above, texts.Below) <= most.Height);
}

RECT RoomForBox(const SGraph3D &chart)
{
    // Each side gives up a quarter at most, so a graph of 400 by 300 leaves the box at least 200
    // by 150.
    const RECT &graph = chart.GraphRect;
    const TextRoom texts = RoomForTexts(chart);
    const Extent most = MostForTexts(chart);
    const int beside = std::min(texts.Beside, most.Width);
    return {graph.left + beside, graph.top + std::min(texts.Above, most.Height), graph.right - beside,
            graph.bottom - std::min(texts.Below, most.Height)};
}
