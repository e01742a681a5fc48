// The radii of a polar grid: rings, or marks where another scale has them, and numbers beside them. A stacked
// polar chart repeats the scale below the grid, where no bars cover it.
#include "chart/axes/NumberWriter.h"
#include "chart/axes/Ticks.h"
#include "graph2d/annotations/ValueLines.h"
#include "types/polar/GridDrawing.h"
#include "types/polar/PolarLayout.h"

#include <algorithm>

namespace {

// One step of the scale. Tick keeps the value or decade it came from, so that NumberOf need not
// work it back from Share.
struct Ring {
    double Share; // of the grid's radius
    bool Major;
    DecadeTick Tick; // of a linear scale: its value alone
};

// The left scale runs from the middle to the right edge, the other one downwards. Numbers are
// placed outwards along that direction and the object remembers where the last one ended, so one
// object serves a single Draw.
class RadiusRings {
public:
    RadiusRings(const GridDrawing &target, const YSide &scale)
        : grid(target), chart(target.Chart), axis(scale), isLeft(scale.Side == AxisSide::Left),
          stacked(chart.PolarMode == StackedPolarView), text(chart.TextSize),
          numbers(chart, chart.PolarLabelSize, LevelText), circleTexts(CircleTextAreas(target.Chart))
    {
    }

    // A number follows its own ring and mark, because its background has to cover them.
    void Draw()
    {
        const COLORREF color = chart.LeftAxis[0].Color;
        chart.SetTextColor(grid.Dc, color == Transparent ? grid.Major.Color : color);
        const bool hasRings = axis.OwnsGrid && grid.ShowsRings();
        for (const Ring &ring : FindRings()) {
            // A scale that does not own the grid gets short marks only. One that owns it draws
            // major rings in full, and minor ones too if its ticks are extended.
            const bool full = hasRings && (ring.Major || axis.TicksExtended);
            grid.Dc.SelectPen(full ? (ring.Major ? grid.Major : grid.Minor)
                                   : (ring.Major ? grid.MajorMark : grid.MinorMark));
            if (full)
                grid.Ring(ring.Share);
            Mark(ring, full);
            if (ring.Major && chart.WorkingPlotSet.GridInFront)
                Write(ring);
        }
        if (stacked && isLeft) {
            grid.Dc.SelectPen(grid.MajorMark);
            const int y = ScaleBelow();
            grid.Line({PlaceOf(ShareOf(0)).x, y}, {grid.Area.right, y});
        }
    }

private:
    // On a logarithmic scale the units are logarithms. With Min -2 and Width 10, the value 0 lies
    // at 0.2, which is the edge of the hole in a stacked chart. Width must not be 0.
    double ShareOf(double units) const { return (units - axis.Drawn.Min) / axis.Drawn.Width; }
    POINT PlaceOf(double share) const { return grid.At(isLeft ? 0 : 270, share); }
    int ScaleBelow() const { return grid.Area.bottom + std::max(text.Height, chart.PolarLabelSize.Height); }

    // Between the middle and the rim. Rings so close to the rim would only thicken it.
    std::vector<Ring> FindRings() const
    {
        constexpr int nearRim = 4; // logical units
        const bool hasMinorRings = axis.TicksExtended && axis.OwnsGrid && grid.ShowsRings();
        // Minor rings need three pen widths between them: with a pen of 2 that is 6, with short
        // marks 3. If a linear scale has less room, its minor steps go and the major ones stay.
        const int closest = 3 * (hasMinorRings ? std::max(grid.Minor.Width, 1) : 1);
        const DrawnScale &radii = axis.Drawn;
        // An ordinary chart leaves out the centre, where a ring would be a dot. A stacked one
        // keeps the ring of 0, and the tiny allowance stops rounding from losing it.
        const double first = stacked ? ShareOf(0) - 1e-9 : 1e-9, last = 1 - nearRim / grid.Across;
        const bool dense = !radii.Log && radii.MinorTickStep / 100 * radii.UnitsPerValue < closest;
        const bool hasMinor = axis.Settings.TickStyle != NoMinorTicks && !dense;
        std::vector<Ring> rings;
        const auto add = [&](const Ring &ring) {
            if (ring.Share >= first && ring.Share <= last && (ring.Major || hasMinor))
                rings.push_back(ring);
        };
        // Decades are placed by their logarithm, as Min and Max are logarithms here. Only numbered
        // ticks count as major.
        if (radii.Log) {
            for (const DecadeTick &tick : DecadeTicks({radii.Min, radii.Max}, {0, 0}, chart.LogDecadeLimit)) {
                if (tick.Marked || tick.Numbered)
                    add({ShareOf(tick.Log), tick.Numbered, tick});
            }
            return rings;
        }
        // Without a usable set of ticks the list stays empty and Draw adds no rings.
        if (const auto ticks =
                LinearTicks(radii, radii.MinorTickStep, radii.MajorTickStep, grid.Across, false)) {
            for (const AxisTick &tick : *ticks)
                add({ShareOf(tick.Value), tick.Major, {.Value = tick.Value}});
        }
        return rings;
    }

    void Mark(const Ring &ring, bool full)
    {
        const auto [x, y] = PlaceOf(ring.Share);
        const int half = isLeft ? text.Height / (ring.Major ? 8 : 10) : text.Width / (ring.Major ? 3 : 4);
        if (!full && isLeft)
            grid.Line({x, y - half}, {x, y + half + 1});
        else if (!full)
            grid.Line({x - half, y}, {x + half + 1, y});
        // The scale below has no rings of its own, so it gets a mark even where the grid has a
        // full ring.
        if (stacked && isLeft)
            grid.Line({x, ScaleBelow() - half}, {x, ScaleBelow() + half + 1});
    }

    NumberPieces NumberOf(const Ring &ring)
    {
        if (axis.Drawn.Log)
            return DecadeNumberText(chart, axis.Numbers, ring.Tick);
        return {.Mantissa = GridNumberText(chart, axis.Numbers,
                                           {.Value = axis.Numbers.Shown(ring.Tick.Value),
                                            .FractionStep = axis.FractionStep()})
                                .Text};
    }

    // Numbers stand clear of each other and of the rim. The first one of a stacked chart stands beside the
    // hole in its middle.
    void Write(const Ring &ring)
    {
        // From and to are measured along the scale: across for the left one, down for the other.
        // If a number begins at 100 and is 30 wide with characters of 8, free becomes 138, so a
        // number at 135 is dropped and one at 140 is written. This relies on the rings coming from
        // the inside outwards.
        const NumberPieces number = NumberOf(ring);
        const int width = numbers.Length(number), height = chart.PolarLabelSize.Height;
        const auto [x, y] = PlaceOf(ring.Share);
        const bool atHole = stacked && ring.Tick.Value == 0;
        const POINT at = !isLeft ? POINT{x + text.Width, y - height / 2}
                                 : POINT{atHole ? x + 2 : x - width / 2, y + text.Height / 5};
        const int from = isLeft ? at.x : at.y, to = from + (isLeft ? width : height);
        const RECT area = {at.x, at.y, at.x + width, at.y + height};
        const bool isCut = std::any_of(circleTexts.begin(), circleTexts.end(), [&](const RECT &name) {
            return HasArea(Intersection(name, area)); // the rest would read as another number
        });
        // A dropped number leaves free as it was, so the next one still has its chance.
        if (from >= free && to < (isLeft ? grid.Area.right : grid.Area.bottom) && !isCut) {
            free = to + (isLeft ? chart.PolarLabelSize.Width : 0);
            DrawNumber(number, at, true);
        }
        // The scale below keeps its own count, so it can show a number that the grid had no room
        // for.
        if (stacked && isLeft && x - width / 2 >= freeBelow) {
            freeBelow = x + width / 2 + chart.PolarLabelSize.Width;
            DrawNumber(number, {x - width / 2, ScaleBelow() + text.Height / 5}, false);
        }
    }

    // On the colour of the graph where lines cross it.
    void DrawNumber(const NumberPieces &number, POINT at, bool covers)
    {
        const COLORREF back = chart.WorkingColors.GraphBackColor;
        grid.Dc.SetTextAlign(TA_LEFT | TA_TOP);
        grid.Dc.SetBkColor(back);
        // The mode goes back to transparent afterwards, because the device context is shared with
        // the drawing that follows.
        grid.Dc.SetBkMode(covers && back != Transparent ? OPAQUE : TRANSPARENT);
        numbers.Draw(chart, grid.Dc, at, number);
        grid.Dc.SetBkMode(TRANSPARENT);
    }

    const GridDrawing &grid;
    PGraph &chart;
    // Only a reference: the scale has to outlive this object, as the local one in DrawRadii does.
    const YSide &axis;
    const bool isLeft, stacked;
    const CharSize text;
    const NumberWriter numbers;
    const std::vector<RECT> circleTexts;
    int free = 0, freeBelow = 0; // where the next numbers may begin
};

} // namespace

void DrawRadii(const GridDrawing &grid, AxisSide side)
{
    // The width is tested first because ShareOf divides by it.
    const YSide axis = grid.Chart.ViewYAxis(0, side);
    if (axis.Drawn.Used && ShowsPart(axis.Settings) && axis.Drawn.Width > 0)
        RadiusRings(grid, axis).Draw();
}
