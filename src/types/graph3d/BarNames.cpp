#include "types/graph3d/BarNames.h"

#include "chart/Rounding.h"
#include "chart/text/ShortNames.h"
#include "chart/text/TextHeight.h"
#include "types/graph3d/TextRoom.h"

#include <algorithm>
#include <cmath>

namespace {

using Place = BoxView::Place;

struct NamedLine {
    BoxTick Tick;
    Place End;
    Direction Outward; // in which the name goes on
    double Room = 0;   // across it, to the names beside this one
    std::string Name = {};
};

// Towards the far corner the lines run together, and along the edge. There the names turn away from the edge,
// all by the same angle, so that they are parallel or spread.
void TurnFromEdge(std::vector<NamedLine> &lines, double needed)
{
    double nearest = 1e9;
    for (size_t i = 1; i < lines.size(); ++i) {
        const Place &a = lines[i - 1].End, &b = lines[i].End;
        const double distance = std::hypot(b.X - a.X, b.Y - a.Y);
        lines[i].Room = distance;
        lines[i - 1].Room = i == 1 ? distance : std::min(lines[i - 1].Room, distance);
        nearest = std::min(nearest, distance);
    }
    constexpr double most = 0.8; // so that names still seem to belong to their lines
    const double steepness = needed < nearest * most ? needed / nearest : most;
    const Direction along = DirectionOf(lines.front().End, lines.back().End), away = {-along.Y, along.X};
    for (NamedLine &line : lines) {
        Direction &outward = line.Outward;
        double across = away.X * outward.X + away.Y * outward.Y; // sine of the angle to the edge
        if (std::abs(across) < steepness) {
            across = std::copysign(steepness, across);
            const double rest = std::copysign(std::sqrt(1 - steepness * steepness),
                                              along.X * outward.X + along.Y * outward.Y);
            outward = {across * away.X + rest * along.X, across * away.Y + rest * along.Y};
        }
        line.Room *= std::abs(across);
    }
}

// The host gave them no names: they count, as the numbers of other axes do.
bool AreNumbered(const SGraph3D &chart, DataCoordinate axis, const std::vector<NamedLine> &lines)
{
    const NCLabelArray &names = axis == DataX ? chart.PointLabels : chart.SubsetLabels;
    return std::all_of(lines.begin(), lines.end(),
                       [&](const NamedLine &line) { return names.IsGenerated(int(line.Tick.Value)); });
}

// Names go where not even letters of the least height fit. Numbers between others go first, at even steps.
void LeaveOutCrowded(std::vector<NamedLine> &lines, int height, int least, bool numbered)
{
    constexpr double tight = 0.8; // letters of such lines do not touch yet
    const size_t all = lines.size();
    size_t step = 1;
    if (numbered) {
        for (const NamedLine &line : lines)
            step = std::max(step, size_t(LabelStep(line.Room, height * Touching, all)));
        for (NamedLine &line : lines)
            line.Room *= double(step);
    }
    size_t count = 0;
    std::erase_if(lines, [&](const NamedLine &line) {
        return count++ % (numbered ? step : size_t(LabelStep(line.Room, least * tight, all))) != 0;
    });
}

// Those whose names can stand beside each other, from `least` text heights on.
std::vector<NamedLine> NamedLines(const BoxScene &scene, DataCoordinate axis, int height, int least)
{
    const BoxWalls walls(scene.View);
    std::vector<NamedLine> lines;
    for (const BoxTick &tick : TicksOf(scene.Chart, axis)) {
        const BoxLine line = OuterLine(scene, walls.LinesAt(axis, tick.Place));
        const Place end = scene.View.PlaceOf(line.At(TickEnd));
        lines.push_back({tick, end, DirectionOf(scene.View.PlaceOf(line.At(0.5)), end), double(height)});
    }
    if (lines.size() > 1)
        TurnFromEdge(lines, height * Touching);
    LeaveOutCrowded(lines, height, least, AreNumbered(scene.Chart, axis, lines));
    for (NamedLine &line : lines)
        line.Name = BarLabel(scene.Chart, axis, int(line.Tick.Value));
    return lines;
}

class NamePlacer {
public:
    NamePlacer(const BoxScene &drawn, DataCoordinate axis)
        : scene(drawn), roomForTitle(RoomForTitle(drawn.Chart, drawn.Chart.Axes[axis]))
    {
    }

    BarName Placed(const NamedLine &line, int height, const std::string &text) const
    {
        return {line.Tick, text, TextOfHeight(height), PlaceOf(line, height, text, 0)};
    }

    // With the title beyond it.
    bool IsInGraph(const NamedLine &line, int height, const std::string &text) const
    {
        return IsInside(scene.Chart.GraphRect, PlaceOf(line, height, text, roomForTitle));
    }

    // The largest one from `most` down to `least` at which all of a name is there.
    int FittingHeight(const NamedLine &line, int most, int least) const
    {
        while (most > least && !IsInGraph(line, most, line.Name))
            most = std::max(SmallerHeight(most), least);
        return most;
    }

private:
    PlacedText PlaceOf(const NamedLine &line, int height, const std::string &text, int beyond) const
    {
        const SGraph3D &chart = scene.Chart;
        const int width = chart.MeasureTextWidth({TextOfHeight(height), chart.WorkingStyle.LabelFont, text});
        return PlaceAtEnd(scene, line.End, line.Outward, {width + beyond, height});
    }

    const BoxScene &scene;
    const int roomForTitle;
};

} // namespace

std::vector<BarName> PlaceBarNames(const BoxScene &scene, DataCoordinate axis)
{
    const int wanted = SizeOf(scene.Chart, scene.Chart.GridNumberScale).Height,
              legible = std::min(LegibleHeight, wanted);
    const NamePlacer placer(scene, axis);
    const std::vector<NamedLine> lines = NamedLines(scene, axis, wanted, legible);

    // One long name makes the others a little smaller, not tiny.
    const int least = std::max(wanted * 2 / 3, legible);
    int usual = wanted;
    for (const NamedLine &line : lines)
        usual = placer.FittingHeight(line, usual, least);

    std::vector<int> heights;
    std::vector<std::string> texts;
    for (const NamedLine &line : lines) {
        const int most = std::clamp(TruncToInt(line.Room / Touching), legible, usual);
        heights.push_back(placer.FittingHeight(line, most, legible));
        texts.push_back(line.Name);
    }
    ShortenNames(texts, [&](size_t i, const std::string &text) {
        return placer.IsInGraph(lines[i], heights[i], text);
    });
    std::vector<BarName> names;
    for (size_t i = 0; i < lines.size(); ++i)
        names.push_back(placer.Placed(lines[i], heights[i], texts[i]));
    return names;
}
