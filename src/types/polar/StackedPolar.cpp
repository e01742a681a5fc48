/*
 * Draws the subsets of a stacked polar chart as bars that point away from the middle, together
 * with the samples and names of its key. Subsets are taken in the order of the axis, and a running
 * sum for each point tells where the next bar begins, so changing that order changes the picture.
 * A bar and its sample in the key get the same colour and width. A request to abort is looked at
 * before each subset and each point, and the device context gets its former state back at the end.
 */
#include "types/polar/StackedPolar.h"

#include "chart/Rounding.h"
#include "chart/text/ShortNames.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/plot/PolarPlaces.h"
#include "types/polar/GridTexts.h"
#include "types/polar/PolarLayout.h"

#include <cmath>

namespace {

// Values are stacked by their place in the list of visible points, not by angle: two points at the
// same angle have separate sums.
class StackedPolar {
public:
    StackedPolar(PGraph &target, DeviceContext &context)
        : chart(target), dc(context), places(target, AxisSide::Left), subsets(target.VisibleAxisSubsets[0]),
          widest(StackedBarWidth(target)), sums(size_t(target.VisiblePointList->GetSize()))
    {
    }

    void Draw()
    {
        const StateGuard guard(dc);
        const COLORREF text = chart.LeftAxis[0].Color;
        dc.SelectFont(chart.CreateChartFont(chart.PolarLabelSize, chart.WorkingStyle.LabelFont));
        chart.SetTextColor(dc, text == Transparent ? chart.WorkingColors.GraphForeColor : text);
        // The names are prepared together before the loop, because they are shortened as a group.
        const std::vector<std::string> names = chart.ShowLegend ? KeyNames() : std::vector<std::string>();
        // Entries count only stacked subsets, while places count all of them. If the second of
        // three is not stacked, the third becomes entry 1 but keeps the colour and width of place
        // 2. KeyNames must skip the same subsets, or names and samples would no longer match.
        int entry = 0;
        for (int place = 0; place < subsets.GetSize() && !chart.DrawingAbortRequest; ++place) {
            const int subset = int(subsets[place]);
            if (!IsStacked(uint32_t(subset)))
                continue;
            const COLORREF color = chart.ColorInBand(0, place, MonochromeRule::Shades);
            constexpr COLORREF white = 0xFFFFFF, black = 0;
            // Without colours a white bar would vanish on white paper, so it gets a black outline.
            const bool isPaper = chart.WorkingStyle.ViewingStyle != InColor && color == white;
            dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, isPaper ? black : color});
            dc.SelectBrush(Brush::Solid(color));
            const double half = HalfWidth(place);
            if (chart.ShowLegend) {
                DrawKeyEntry(names[size_t(entry)], entry, half);
                ++entry;
            }
            DrawBars(subset, half);
        }
    }

private:
    using Place = PolarPlaces::Place;

    bool IsStacked(uint32_t subset) const
    {
        const bool likeOthers =
            chart.WorkingPlotSet.ComparisonAsNormal && !chart.RightAxisSubsetLists[0].Contains(subset);
        return likeOthers || !chart.SpecialSubsetLists[0].Contains(subset);
    }

    // Later subsets are wider, so that all stay visible where they meet; the first one is a line.
    double HalfWidth(int place) const
    {
        // With five subsets and a widest half of 12, place 1 gets 3 and place 4 gets 12. The lower
        // limit of 1 avoids a division by zero when there is a single subset.
        return place == 0 ? 0 : double(place) / std::max(chart.SubsetCount - 1, 1) * widest;
    }

    void DrawBars(int subset, double half)
    {
        for (size_t i = 0; i < sums.size() && !chart.DrawingAbortRequest; ++i) {
            const int cell = chart.Cell(subset, int((*chart.VisiblePointList)[int(i)]));
            const double angle = chart.XAt(cell), value = chart.YAt(cell), low = chart.LeftDrawn[0].Min;
            // Missing, negative and excessive values add nothing to the sum, so the next subset
            // continues where the last valid bar ended. The negated comparisons also catch values
            // that are not numbers.
            if (value == chart.NullValue || !(value >= 0 && value < LargestValue) ||
                !(std::abs(angle) < LargestValue))
                continue;
            // Both ends are counted from the middle of the grid. With a minimum of -2, a sum of 3
            // and a value of 5, the bar runs from 5 to 10, so its inner end lies halfway to the
            // outer one.
            const double from = sums[i] - low, to = from + value;
            sums[i] += value;
            const Place outer = places.At({angle, to}), middle = places.Center();
            const double x = outer.X - middle.X, y = outer.Y - middle.Y, length = std::sqrt(x * x + y * y);
            // A bar that ends in the middle has no direction, and the divisions below would fail.
            if (!(length > 0))
                continue;
            const Place inner = {middle.X + x * from / to, middle.Y + y * from / to};
            // The side is the bar's direction turned by a right angle and brought to half the
            // width: for an outer end 30 right and 40 down and a half of 5 it is (-4, 3).
            DrawBar(inner, outer, {-y / length * half, x / length * half});
        }
    }

    // `side` leads from the line between the ends to the edge of the bar.
    void DrawBar(const Place &from, const Place &to, const Place &side)
    {
        const auto corner = [&](const Place &end, int direction) {
            return POINT{TruncToInt(end.X + direction * side.X), TruncToInt(end.Y + direction * side.Y)};
        };
        // The corners go round the outline in order; otherwise the polygon would cross itself.
        // Without a width, corners 2 and 1 are the two ends themselves.
        const POINT corners[] = {corner(to, -1), corner(to, 1), corner(from, 1), corner(from, -1)};
        if (side.X == 0 && side.Y == 0)
            dc.Polyline(std::array{corners[2], corners[1]});
        else
            dc.Polygon(corners);
    }

    int KeyStep() const
    {
        const RECT &grid = chart.PlotRect;
        const int length = IsKeyBeside(chart) ? grid.bottom - grid.top : grid.right - grid.left;
        // The length is shared among SubsetCount subsets, so those that are not stacked leave
        // their part unused at the end.
        return length / std::max(chart.SubsetCount, 1);
    }
    // Long names stand above and below in turn.
    bool TakeTurns() const { return KeyStep() < chart.StackedLegendTextWidth; }

    int RoomForName(int entry) const
    {
        if (IsKeyBeside(chart))
            return chart.StackedLegendTextWidth;
        const int step = KeyStep(), end = chart.PlotRect.left + (entry + 1) * step;
        // Names below the grid end at their sample's end and extend to the left. Taking turns
        // gives them two steps, but not beyond the graph's edge: with a step of 60, a grid at 50,
        // a graph at 0 and characters of 8, the first name gets 110 - 8 = 102.
        return std::min<int>(TakeTurns() ? 2 * step : step, end - chart.GraphRect.left) -
               chart.PolarLabelSize.Width;
    }

    std::vector<std::string> KeyNames() const
    {
        std::vector<std::string> names;
        for (const uint32_t subset : subsets) {
            if (IsStacked(subset))
                names.push_back(Readable(chart, chart.SubsetLabels.GetLabel(int(subset))));
        }
        ShortenNames(names, [&](size_t entry, const std::string &text) {
            return chart.MeasureTextWidth({chart.PolarLabelSize, chart.WorkingStyle.LabelFont, text}) <=
                   RoomForName(int(entry));
        });
        return names;
    }

    // The samples make one long bar beside or below the grid; each ends at the name of its subset.
    void DrawKeyEntry(const std::string &name, int entry, double half)
    {
        const RECT &grid = chart.PlotRect;
        const CharSize text = chart.PolarLabelSize;
        const int step = KeyStep();
        if (IsKeyBeside(chart)) {
            const int end = grid.top + (entry + 1) * step;
            const int x = grid.right + chart.DegreeLabelWidth + 2 * text.Width + widest / 2;
            DrawBar({double(x), double(end - step)}, {double(x), double(end)}, {half, 0});
            // The distance is based on the widest bar, so that the names line up whatever the
            // width of their samples.
            DrawGridLabel(chart, dc, {x + widest + text.Width, end}, TA_LEFT | TA_BOTTOM, name, false);
            return;
        }
        const int end = grid.left + (entry + 1) * step;
        const int y = grid.bottom + 9 * text.Height / 2 + widest / 2;
        DrawBar({double(end - step), double(y)}, {double(end), double(y)}, {0, half});
        // Even entries go above the bar and odd ones below, so neighbours in the same row are two
        // steps apart.
        const bool isAbove = TakeTurns() && entry % 2 == 0;
        DrawGridLabel(chart, dc, {end, isAbove ? y - widest - text.Height : y + widest + text.Height / 2},
                      TA_RIGHT | TA_TOP, name, false);
    }

    PGraph &chart;
    DeviceContext &dc;
    const PolarPlaces places;
    // A reference to the chart's own list, which must not change while the bars are drawn.
    const NCUIntArray &subsets;
    const int widest;         // half the width of the widest bar
    std::vector<double> sums; // of each point so far
};

} // namespace

void DrawStackedPolar(PGraph &chart, DeviceContext &dc)
{
    // A new object for each drawing, so that the sums begin at zero.
    StackedPolar(chart, dc).Draw();
}
