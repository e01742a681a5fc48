#include "types/polar/StackedPolar.h"

#include "chart/Rounding.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/plot/PlaceMap.h"
#include "types/polar/GridTexts.h"
#include "types/polar/PolarLayout.h"

#include <cmath>

namespace {

class StackedPolar {
public:
    StackedPolar(PGraph &target, DeviceContext &context)
        : chart(target), dc(context), subsets(target.VisibleAxisSubsets[0]), widest(StackedBarWidth(target)),
          sums(size_t(target.VisiblePointList->GetSize()))
    {
    }

    void Draw()
    {
        const StateGuard guard(dc);
        dc.SelectFont(chart.CreateChartFont(chart.PolarLabelSize, chart.WorkingStyle.LabelFont));
        chart.SetTextColor(dc, chart.WorkingColors.DeskForeColor);
        dc.SetBkMode(TRANSPARENT);
        int shown = 0;
        for (int place = 0; place < subsets.GetSize() && !chart.DrawingAbortRequest; ++place) {
            if (chart.SpecialSubsetLists[0].Contains(subsets[place]))
                continue;
            const COLORREF color = chart.ColorInBand(0, place, MonochromeRule::Shades);
            constexpr COLORREF white = 0xFFFFFF;
            const bool invisible = chart.WorkingStyle.ViewingStyle != InColor && color == white;
            dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, invisible ? 0 : color});
            dc.SelectBrush(Brush::Solid(color));
            const double half = HalfWidth(place);
            if (chart.ShowLegend)
                DrawKey(int(subsets[place]), shown, half);
            DrawBars(int(subsets[place]), half);
            ++shown;
        }
    }

private:
    // Later subsets are wider, so that all stay visible where they meet; the first one is a line.
    double HalfWidth(int place) const
    {
        return subsets.GetSize() > 1 ? double(place) / (subsets.GetSize() - 1) * widest : 0;
    }

    void DrawBars(int subset, double half)
    {
        const SubsetAxes axes = chart.AxesOfSubset(0, subset);
        const PlaceMap map(chart, 0, axes);
        for (size_t i = 0; i < sums.size() && !chart.DrawingAbortRequest; ++i) {
            const int cell = chart.Cell(subset, int((*chart.VisiblePointList)[int(i)]));
            const double angle = chart.XAt(cell), value = chart.YAt(cell);
            if (value == chart.NullValue || !(value >= 0) || !(value < LargestValue) || !(std::abs(angle) < LargestValue))
                continue;
            const POINT inner = map.At(angle, sums[i]), outer = map.At(angle, sums[i] += value);
            // Across the line from the middle
            const double x = outer.x - Center().x, y = outer.y - Center().y, length = std::hypot(x, y);
            const POINT side = length > 0 ? POINT{TruncToInt(-y / length * half), TruncToInt(x / length * half)} : POINT{};
            DrawBar(inner, outer, side);
        }
    }
    POINT Center() const
    {
        const RECT &grid = chart.PlotRect;
        return {(grid.left + grid.right) / 2, (grid.top + grid.bottom) / 2};
    }

    void DrawBar(POINT inner, POINT outer, POINT side)
    {
        if (side.x == 0 && side.y == 0) {
            dc.MoveTo(inner.x, inner.y);
            dc.LineTo(outer.x, outer.y);
            return;
        }
        const POINT corners[] = {{outer.x - side.x, outer.y - side.y},
                                 {outer.x + side.x, outer.y + side.y},
                                 {inner.x + side.x, inner.y + side.y},
                                 {inner.x - side.x, inner.y - side.y}};
        dc.Polygon(corners);
    }

    // Samples as long as the grid allows, as wide as the bars, each with the name of its subset.
    void DrawKey(int subset, int index, double half)
    {
        constexpr int tallest = 3; // text heights
        const RECT &grid = chart.PlotRect;
        const CharSize text = chart.PolarLabelSize;
        const std::string name = chart.SubsetLabels.GetLabel(subset);
        const int count = std::max(subsets.GetSize(), 1), width = TruncToInt(half);
        if (IsKeyBeside(chart)) {
            const int step = std::min<int>((grid.bottom - grid.top) / count, tallest * text.Height);
            const int x = grid.right + chart.DegreeLabelWidth + 2 * text.Width + widest, y = grid.top + index * step;
            DrawBar({x, y}, {x, y + step}, {width, 0});
            DrawGridLabel(chart, dc, {x + widest + text.Width, y + (step - text.Height) / 2}, TA_LEFT | TA_TOP, name, false);
            return;
        }
        const int step = (grid.right - grid.left) / count;
        const int x = grid.left + index * step, y = grid.bottom + 9 * text.Height / 2 + widest;
        DrawBar({x, y}, {x + step, y}, {0, width});
        // Long names stand above and below in turn.
        const bool above = step < chart.StackedLegendTextWidth && index % 2 == 0;
        DrawGridLabel(chart, dc, {x + step / 2, above ? y - widest - text.Height : y + widest}, TA_CENTER | TA_TOP, name, false);
    }

    PGraph &chart;
    DeviceContext &dc;
    const NCUIntArray &subsets;
    const int widest;
    std::vector<double> sums; // of each point so far
};

} // namespace

void DrawStackedPolar(PGraph &chart, DeviceContext &dc)
{
    StackedPolar(chart, dc).Draw();
}
