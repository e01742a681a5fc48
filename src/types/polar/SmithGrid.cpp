#include "types/polar/SmithGrid.h"

#include "chart/Rounding.h"
#include "chart/draw/GridPen.h"
#include "types/polar/GridTexts.h"
#include "types/polar/PolarLayout.h"

#include <algorithm>
#include <cmath>

namespace {

// Where resistance and reactance of a value meet, as shares of the disc's radius from the end that all rings share.
struct Meeting {
    double Inward;
    double Up;
};
Meeting Meet(double resistance, double reactance)
{
    const double sum = resistance + 1, size = sum * sum + reactance * reactance;
    return {2 * sum / size, 2 * reactance / size};
}

class SmithGrid {
public:
    SmithGrid(PGraph &target, DeviceContext &context)
        : chart(target), dc(context), grid(target.PlotRect), mirrored(target.PolarMode == MirroredSmithView),
          end{mirrored ? grid.left : grid.right, (grid.top + grid.bottom) / 2}, across((grid.right - grid.left) / 2.0),
          down((grid.bottom - grid.top) / 2.0), gridLines(target.WorkingPlotSet.GridLines),
          labelSize{Scaled(target.PolarLabelSize.Height, target.FixedFontSize ? 0.95f : 0.85f),
                    Scaled(target.PolarLabelSize.Width, target.FixedFontSize ? 0.95f : 0.85f)}
    {
        for (const float value : target.DataArrays[DataZ]) {
            if (!(value > 0) || values.size() == mostValues)
                break;
            values.push_back(value);
        }
    }

    void Draw()
    {
        const StateGuard guard(dc);
        const COLORREF line = chart.WorkingColors.GraphForeColor, back = chart.WorkingColors.GraphBackColor;
        dc.SelectFont(chart.CreateChartFont(labelSize, chart.WorkingStyle.LabelFont));
        dc.SelectPen(GridPen(chart.GridLineStyle, chart.LineWidths, line));
        dc.SelectBrush(back == Transparent ? Brush::Hollow() : Brush::Solid(back));
        dc.SetBkMode(TRANSPARENT);
        dc.Ellipse(grid.left, grid.top, grid.right, grid.bottom);
        if (ShowsReactances()) {
            DrawMiddleLines();
            for (const double value : values) {
                DrawReactance(value);
                DrawReactance(-value);
            }
        }
        if (ShowsResistances())
            DrawResistances();
        const COLORREF numbers = chart.LeftAxis[0].Color;
        chart.SetTextColor(dc, numbers == Transparent ? line : numbers);
        for (const double value : values) {
            WriteReactance(value);
            WriteReactance(-value);
        }
    }

private:
    static constexpr size_t mostValues = 1000;
    enum { ResistancesOnly = 1, ReactancesOnly = 2 };
    bool ShowsResistances() const { return gridLines == AllGridLines || gridLines == ResistancesOnly; }
    bool ShowsReactances() const { return gridLines == AllGridLines || gridLines == ReactancesOnly; }

    POINT At(const Meeting &place) const
    {
        const double x = place.Inward * across, y = place.Up * down;
        return mirrored ? POINT{TruncToInt(end.x + x), TruncToInt(end.y + y)}
                        : POINT{TruncToInt(end.x - x), TruncToInt(end.y - y)};
    }

    void DrawMiddleLines()
    {
        const int x = (grid.left + grid.right) / 2;
        if (chart.SmithCenterLines > 0) {
            dc.MoveTo(grid.left, end.y);
            dc.LineTo(grid.right, end.y);
        }
        if (chart.SmithCenterLines > 1) {
            dc.MoveTo(x, grid.top);
            dc.LineTo(x, grid.bottom);
        }
    }

    // Arcs end at a ring of higher resistance, so that they do not fill the end that they share.
    double LastResistance(double value) const
    {
        constexpr double farAway = 10000;
        value = std::abs(value);
        if (!chart.SmithDetail)
            return farAway;
        return value < 1 ? 3 : value < 2 ? 5 : value < 5 ? 10 : farAway;
    }

    void DrawReactance(double value)
    {
        constexpr double farthest = 32000;
        const double x = across / std::abs(value), y = down / std::abs(value);
        if (2 * x > farthest || 2 * y > farthest) // as straight as the middle line
            return;
        const bool above = (value > 0) != mirrored;
        const int middle = above ? -TruncToInt(y) : TruncToInt(y);
        const RECT circle = {end.x - TruncToInt(x), end.y + middle - TruncToInt(y), end.x + TruncToInt(x),
                             end.y + middle + TruncToInt(y)};
        const POINT rim = At(Meet(0, value)), inner = At(Meet(LastResistance(value), value));
        const bool rimFirst = above != mirrored; // arcs run counter-clockwise
        dc.Arc(circle, rimFirst ? rim : inner, rimFirst ? inner : rim);
    }

    void DrawResistances()
    {
        const COLORREF numbers = chart.XAxis.Color;
        chart.SetTextColor(dc, numbers == Transparent ? chart.WorkingColors.GraphForeColor : numbers);
        for (const double value : values) {
            const int width = TruncToInt(2 * across / (value + 1)), height = TruncToInt(down / (value + 1));
            const RECT ring = mirrored ? RECT{end.x, end.y - height, end.x + width, end.y + height}
                                       : RECT{end.x - width, end.y - height, end.x, end.y + height};
            dc.Arc(ring, end, end);
        }
        if (!chart.WorkingPlotSet.GridInFront)
            return;
        for (const double value : values)
            WriteResistance(value);
    }

    static int DecimalsOfValue(double value) { return value == std::floor(value) ? 0 : 1; }

    int WidthOf(const std::string &text) const
    {
        return chart.MeasureTextWidth({labelSize, chart.WorkingStyle.LabelFont, text});
    }

    // On the middle line, centred on the ring; towards the shared end they would cover each other.
    void WriteResistance(double value)
    {
        constexpr int resistances = 0;
        const std::string text =
            GridLabel(chart, value, DecimalsOfValue(value), resistances, chart.LeftAxis[0].CustomNumbers != 0);
        const POINT at = At(Meet(value, 0));
        const int half = WidthOf(text) / 2, gap = labelSize.Width / 2;
        const RECT area = {at.x - half - gap, at.y - labelSize.Height / 2, at.x + half + gap, at.y + labelSize.Height / 2};
        if (Reserve(area))
            DrawGridLabel(chart, dc, {at.x, area.top}, TA_CENTER | TA_TOP, text, true);
    }

    void WriteReactance(double value)
    {
        constexpr int reactances = 2;
        const std::string text =
            GridLabel(chart, value, DecimalsOfValue(value), reactances, chart.XAxis.CustomNumbers != 0);
        const POINT at = At(Meet(0, value));
        const int width = WidthOf(text), height = labelSize.Height, middle = (grid.left + grid.right) / 2;
        const int x = at.x < middle ? at.x - width : at.x, y = at.y < end.y ? at.y - height : at.y;
        if (Reserve({x, y, x + width, y + height}))
            DrawGridLabel(chart, dc, {x, y}, TA_LEFT | TA_TOP, text, false);
    }

    bool Reserve(const RECT &area)
    {
        const auto meets = [&area](const RECT &other) {
            return area.left < other.right && other.left < area.right && area.top < other.bottom &&
                   other.top < area.bottom;
        };
        if (std::any_of(taken.begin(), taken.end(), meets))
            return false;
        taken.push_back(area);
        return true;
    }

    PGraph &chart;
    DeviceContext &dc;
    const RECT grid;
    const bool mirrored;
    const POINT end; // where all rings meet
    const double across, down;
    const int gridLines;
    const CharSize labelSize;
    std::vector<double> values;
    std::vector<RECT> taken; // by numbers
};

} // namespace

void DrawSmithGrid(PGraph &chart, DeviceContext &dc)
{
    SmithGrid(chart, dc).Draw();
}
