#include "types/polar/PolarGrid.h"

#include "chart/Rounding.h"
#include "chart/axes/Ticks.h"
#include "chart/draw/GridPen.h"
#include "types/polar/GridTexts.h"
#include "types/polar/PolarLayout.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr double FullTurn = 360;

struct Ring {
    double Value;
    double Share; // of the grid's radius
    bool Major;
};

class PolarGrid {
public:
    PolarGrid(PGraph &target, DeviceContext &context)
        : chart(target), dc(context), grid(target.PlotRect), center{(grid.left + grid.right) / 2,
                                                                    (grid.top + grid.bottom) / 2},
          across((grid.right - grid.left) / 2.0), down((grid.bottom - grid.top) / 2.0),
          gridLines(target.WorkingPlotSet.GridLines), stacked(target.PolarMode == StackedPolarView),
          pen(GridPen(target.GridLineStyle, target.LineWidths, target.WorkingColors.GraphForeColor)),
          solid{Pen::Solid, pen.Width, pen.Color}, minorPen(MinorPen()), minorSolid{Pen::Solid, minorPen.Width,
                                                                                   minorPen.Color}
    {
    }

    void Draw()
    {
        const StateGuard guard(dc);
        dc.SelectFont(chart.CreateChartFont(chart.PolarLabelSize, chart.WorkingStyle.LabelFont));
        dc.SetBkMode(TRANSPARENT);
        DrawDisc();
        const COLORREF names = chart.XAxis.Color;
        chart.SetTextColor(dc, names == Transparent ? pen.Color : names);
        if (ShowsPart(chart.XAxis))
            DrawAngles();
        for (const AxisSide side : {AxisSide::Left, AxisSide::Right})
            DrawRadii(side);
        if (stacked)
            DrawHole();
    }

private:
    static bool ShowsPart(const AxisScale &axis) { return axis.Display < 4; }
    bool ShowsAngles() const { return gridLines == AllGridLines || gridLines == AngleLines; }
    bool ShowsRings() const { return gridLines == AllGridLines || gridLines == RadiusLines; }
    enum { AngleLines = 1, RadiusLines = 2 };

    Pen MinorPen() const
    {
        enum { ThinLine = 5 };
        const COLORREF color = chart.GridLineColor == Transparent ? pen.Color : chart.GridLineColor;
        const int style = chart.TickExtensionStyle;
        return GridPen(style < 1 || style > ThinLine ? chart.GridLineStyle : style, chart.LineWidths, color);
    }

    POINT At(double degrees, double share) const
    {
        const double angle = degrees * std::numbers::pi / 180;
        return {TruncToInt(center.x + std::cos(angle) * across * share),
                TruncToInt(center.y - std::sin(angle) * down * share)};
    }
    void Line(POINT from, POINT to)
    {
        dc.MoveTo(from.x, from.y);
        dc.LineTo(to.x, to.y);
    }

    void DrawDisc()
    {
        const COLORREF back = chart.WorkingColors.GraphBackColor;
        dc.SelectPen(solid);
        dc.SelectBrush(back == Transparent ? Brush::Hollow() : Brush::Solid(back));
        dc.Ellipse(grid.left, grid.top, grid.right, grid.bottom);
    }

    // Angles

    struct AngleSteps {
        double Major = 45;
        double Minor = 5;
    };
    AngleSteps FindSteps() const
    {
        constexpr double least = 0.1; // finer lines would fill the disc
        if (!chart.XAxis.ManualSpacing)
            return {};
        const auto usable = [=](double step) { return step > 0 ? std::max(step, least) : 1.0; };
        return {usable(chart.XAxis.ManualMajorStep), usable(chart.XAxis.ManualMinorStep)};
    }
    static bool IsMultiple(double angle, double step)
    {
        const double steps = angle / step;
        return std::abs(steps - std::round(steps)) < 1e-6;
    }

    void DrawAngles()
    {
        const AngleSteps steps = FindSteps();
        const double start = chart.SeparatorStyleOrPolarAngle;
        const bool extended = chart.XAxis.TickExtension != 0;
        if ((!extended || !ShowsAngles()) && chart.XAxis.TickStyle != NoMinorTicks) {
            constexpr double tick = 0.98;
            for (int i = 0; i * steps.Minor < FullTurn - 1e-6; ++i) {
                const double angle = i * steps.Minor;
                dc.SelectPen(IsMultiple(angle, steps.Major) ? solid : minorSolid);
                Line(At(start + angle, tick), At(start + angle, 1));
            }
        }
        if (extended && ShowsAngles()) {
            dc.SelectPen(minorPen);
            for (int i = 0; i * steps.Minor < FullTurn - 1e-6; ++i) {
                if (!IsMultiple(i * steps.Minor, steps.Major))
                    DrawAngleLine(start, i * steps.Minor, false);
            }
        }
        dc.SelectPen(pen);
        for (int i = 0; i * steps.Major < FullTurn - 1e-6; ++i) {
            if (ShowsAngles())
                DrawAngleLine(start, i * steps.Major, true);
            if (chart.XAxis.Display == 0 || chart.XAxis.Display == 2)
                WriteAngle(start, i * steps.Major, i);
        }
    }

    // Lines may begin outside the middle, where they would crowd; right angles never do.
    void DrawAngleLine(double start, double angle, bool major)
    {
        enum { Fine, Major, Thirties };
        const auto &starts = chart.DegreeLineStart;
        const DrawnScale &radii = chart.LeftDrawn[0];
        double from = 0;
        if (!IsMultiple(angle, 90)) {
            const bool thirty = starts[Thirties] != 0 && IsMultiple(angle, 30);
            from = thirty                      ? starts[Thirties]
                   : !major && starts[Fine] != 0 ? starts[Fine]
                                                 : starts[Major];
        }
        const double share = from > 0 && radii.Width > 0 ? std::min(from / radii.Width, 1.0) : 0;
        Line(At(start + angle, share), At(start + angle, 1));
    }

    // Names of points take the places of the degrees; they follow each other counter-clockwise.
    std::string NameOf(double angle, int index)
    {
        if (!chart.PointLabels.IsEmpty())
            return chart.PointLabels.GetLabel(index);
        const double shown = chart.XAxis.NumbersNegated && angle > 0 ? FullTurn - angle : angle;
        const int decimals = std::abs(shown - std::round(shown)) < 1e-6 ? 0 : 1;
        constexpr int angles = 2;
        return GridLabel(chart, shown, decimals, angles, chart.XAxis.CustomNumbers != 0);
    }

    void WriteAngle(double start, double angle, int index)
    {
        const std::string text = NameOf(angle, index);
        const double direction = std::fmod(std::fmod(start + angle, FullTurn) + FullTurn, FullTurn);
        const bool level = direction == 0 || direction == 180, upright = direction == 90 || direction == 270;
        POINT at = At(direction, 1);
        const int gap = chart.PolarLabelSize.Width / 2, width = chart.MeasureTextWidth({chart.PolarLabelSize, chart.WorkingStyle.LabelFont, text});
        const int height = chart.PolarLabelSize.Height;
        const bool isLeft = direction > 90 && direction < 270, isAbove = direction > 0 && direction < 180;
        at.x = upright ? at.x - width / 2 : isLeft ? at.x - width - gap : at.x + gap;
        at.y = level ? at.y - height / 2 : isAbove ? at.y - height : at.y;

        const RECT area = {at.x, at.y, at.x + width, at.y + height};
        const auto meets = [&area](const RECT &other) {
            return area.left < other.right && other.left < area.right && area.top < other.bottom && other.top < area.bottom;
        };
        if (text.empty() || std::any_of(names.begin(), names.end(), meets))
            return;
        names.push_back(area);
        DrawGridLabel(chart, dc, at, TA_LEFT | TA_TOP, text, false);
    }

    // Radii

    std::vector<Ring> FindRings(const DrawnScale &radii) const
    {
        std::vector<Ring> rings;
        const double first = stacked ? 0 : radii.Min;
        const auto add = [&](double value, double place, bool major) {
            const double share = (place - radii.Min) / radii.Width;
            if (place > first - 1e-9 * radii.Width && (stacked || place > first) && share < 0.995)
                rings.push_back({value, share, major});
        };
        if (radii.Log) {
            constexpr int manyDecades = 7;
            for (const DecadeTick &tick : DecadeTicks({radii.Min, radii.Max}, {}, manyDecades))
                add(tick.Value, tick.Log, tick.Numbered);
            return rings;
        }
        const auto ticks = LinearTicks(radii, radii.MinorTickStep, radii.MajorTickStep, across, false);
        for (const AxisTick &tick : ticks.value_or(std::vector<AxisTick>{}))
            add(tick.Value, tick.Value, tick.Major);
        return rings;
    }

    void DrawRing(double share)
    {
        const POINT start = At(0, share);
        const int x = TruncToInt(across * share), y = TruncToInt(down * share);
        dc.Arc({center.x - x, center.y - y, center.x + x, center.y + y}, start, start);
    }

    // The left scale is read to the right of the middle, the right one below it.
    void DrawRadii(AxisSide side)
    {
        const YSide axis = chart.ViewYAxis(0, side);
        if (!axis.Drawn.Used || !ShowsPart(axis.Settings) || !(axis.Drawn.Width > 0))
            return;
        const bool isLeft = side == AxisSide::Left, alone = isLeft || !chart.LeftDrawn[0].Used;
        const COLORREF numbers = chart.LeftAxis[0].Color;
        chart.SetTextColor(dc, numbers == Transparent ? pen.Color : numbers);
        int free = 0; // where the next number may begin
        for (const Ring &ring : FindRings(axis.Drawn)) {
            const bool full = alone && ShowsRings() && (ring.Major || axis.Settings.TickExtension);
            if (!ring.Major && !full && axis.Settings.TickStyle == NoMinorTicks)
                continue;
            dc.SelectPen(ring.Major ? (full ? pen : solid) : (full ? minorPen : minorSolid));
            if (full)
                DrawRing(ring.Share);
            const POINT place = isLeft ? At(0, ring.Share) : At(270, ring.Share);
            MarkRadius(place, isLeft, ring.Major, full);
            if (ring.Major && chart.WorkingPlotSet.GridInFront)
                WriteRadius(axis, ring, place, free);
        }
    }

    void MarkRadius(POINT place, bool isLeft, bool major, bool full)
    {
        const CharSize text = chart.TextSize;
        const int half = isLeft ? text.Height / (major ? 8 : 10) : text.Width / (major ? 3 : 4);
        if (!full)
            isLeft ? Line({place.x, place.y - half}, {place.x, place.y + half + 1})
                   : Line({place.x - half, place.y}, {place.x + half + 1, place.y});
        if (stacked && isLeft)
            Line({place.x, ScaleY() - half}, {place.x, ScaleY() + half + 1});
    }

    void WriteRadius(const YSide &axis, const Ring &ring, POINT place, int &free)
    {
        const GridNumberLabel label =
            GridNumberText(chart, axis.Numbers, {.Value = axis.Numbers.Shown(ring.Value), .FractionStep = axis.FractionStep()});
        const CharSize size = chart.PolarLabelSize;
        const int width = chart.MeasureTextWidth({size, chart.WorkingStyle.LabelFont, label.Text});
        const bool isLeft = axis.Side == AxisSide::Left;
        const int from = isLeft ? place.x - width / 2 : place.y - size.Height / 2;
        if (from < free)
            return;
        free = isLeft ? from + width + size.Width : from + size.Height;
        if (isLeft)
            DrawGridLabel(chart, dc, {place.x, center.y + chart.TextSize.Height / 5}, TA_CENTER | TA_TOP, label.Text, true);
        else
            DrawGridLabel(chart, dc, {center.x + chart.TextSize.Width, place.y - size.Height / 2}, TA_LEFT | TA_TOP, label.Text, true);
        if (stacked && isLeft)
            DrawGridLabel(chart, dc, {place.x, ScaleY() + chart.TextSize.Height / 5}, TA_CENTER | TA_TOP, label.Text, false);
    }

    // Stacked polar charts

    int ScaleY() const { return grid.bottom + chart.TextSize.Height; }

    void DrawHole()
    {
        constexpr double share = 1 / 10.95;
        const int x = TruncToInt(across * share), y = TruncToInt(down * share);
        const COLORREF back = chart.WorkingColors.GraphBackColor;
        dc.SelectPen(solid);
        dc.SelectBrush(back == Transparent ? Brush::Hollow() : Brush::Solid(back));
        dc.Ellipse(center.x - x, center.y - y, center.x + x, center.y + y);
        Line({center.x + x, ScaleY()}, {grid.right, ScaleY()});

        // One text, or two on either side of the middle
        const std::string &text = chart.TableValueText;
        const size_t middle = text.find(chart.SeparatorCharacter());
        if (middle == std::string::npos) {
            DrawGridLabel(chart, dc, {center.x, center.y - chart.PolarLabelSize.Height / 2}, TA_CENTER | TA_TOP, text, false);
            return;
        }
        DrawGridLabel(chart, dc, center, TA_CENTER | TA_BOTTOM, text.substr(0, middle), false);
        DrawGridLabel(chart, dc, center, TA_CENTER | TA_TOP, text.substr(middle + 1), false);
    }

    PGraph &chart;
    DeviceContext &dc;
    const RECT grid;
    const POINT center;
    const double across, down; // radii of the grid
    const int gridLines;
    const bool stacked;
    const Pen pen, solid, minorPen, minorSolid;
    std::vector<RECT> names;
};

} // namespace

void DrawPolarGrid(PGraph &chart, DeviceContext &dc)
{
    PolarGrid(chart, dc).Draw();
}
