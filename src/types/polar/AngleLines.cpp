// The angles of a polar grid: ticks around the rim, lines to the middle, and degrees or names beside them.
#include "chart/Rounding.h"
#include "chart/axes/GridNumber.h"
#include "chart/text/ShortNames.h"
#include "platform/kernel/Numbers.h"
#include "types/polar/GridDrawing.h"
#include "types/polar/GridTexts.h"
#include "types/polar/PolarLayout.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int ClosestLines = 2; // widths of a line

struct RimLabel {
    std::string Text;
    RECT Area;
};

// Works with angles in degrees counted from the chart's own start direction, which is added only
// when a place on the grid is needed. Distances from the middle are shares of the radius, 0 in the
// middle and 1 at the rim.
class AngleLines {
public:
    explicit AngleLines(const GridDrawing &target)
        : grid(target), chart(target.Chart), steps(FindAngleSteps(chart)),
          start(chart.SeparatorStyleOrPolarAngle)
    {
    }

    void Draw()
    {
        // Fine lines take the place of the ticks. The major lines come after them and so lie on
        // top.
        const bool linesAtTicks = chart.XAxis.TickExtension && grid.ShowsAngles();
        if (linesAtTicks)
            DrawFineLines();
        else if (chart.XAxis.TickStyle != NoMinorTicks)
            DrawTicks();
        if (grid.ShowsAngles()) {
            grid.Dc.SelectPen(grid.Major);
            for (const double angle : Angles(steps.Major))
                Line(angle, StartOfMajorLine(angle));
        }
        if (ShowsDegrees(chart))
            WriteLabels();
    }

private:
    static std::vector<double> Angles(double step)
    {
        constexpr double nearlyFull = 1e-6;
        std::vector<double> angles;
        // Multiplying instead of adding up keeps rounding errors from growing. The full turn
        // itself is left out because it is angle 0 again: a step of 30 gives 12 angles, 0 to 330.
        // The step must be above zero, or the loop would not end.
        for (int i = 0; i * step < FullTurn - nearlyFull; ++i)
            angles.push_back(i * step);
        return angles;
    }
    static bool IsMultiple(double angle, double step)
    {
        const double count = angle / step;
        return std::abs(count - std::round(count)) < 1e-6;
    }

    void Line(double angle, double from)
    {
        grid.Line(grid.At(start + angle, from), grid.At(start + angle, 1));
    }

    void DrawTicks()
    {
        constexpr double inner = 0.98;
        // Above 1, minor marks would be too close even at the rim, so only the major ones are
        // drawn.
        const bool dense = LeastShare(steps.Minor) > 1;
        for (const double angle : Angles(steps.Minor)) {
            const bool major = IsMultiple(angle, steps.Major);
            if (!major && dense)
                continue;
            grid.Dc.SelectPen(major ? grid.MajorMark : grid.MinorMark);
            Line(angle, inner);
        }
    }

    // Fine lines begin where one can tell them apart.
    void DrawFineLines()
    {
        const double least = LeastShare(steps.Minor);
        if (least > 1)
            return;
        grid.Dc.SelectPen(grid.Minor);
        for (const double angle : Angles(steps.Minor)) {
            if (!IsMultiple(angle, steps.Major))
                Line(angle, std::max(StartOfFineLine(angle), least));
        }
    }
    double LeastShare(double step) const
    {
        // The share of the radius at which neighbouring lines are two line widths apart. For a
        // step of 5 degrees, a width of 1 and a smaller extent of 200 it is 2 / (0.0873 * 200),
        // about 0.11.
        return ClosestLines * std::max(grid.Minor.Width, 1) /
               (Radians(step) * std::min(grid.Across, grid.Down));
    }

    // Hosts may let lines begin at a radius; those at right angles always meet in the middle.
    enum LineKind { Fine, Major, Thirties };
    double StartOfFineLine(double angle) const
    {
        // A start of 0 means that none is set; the fine line then begins where a major line at
        // this angle would.
        const bool own = chart.DegreeLineStart[Fine] != 0 && !IsThirty(angle) && !IsMultiple(angle, 90);
        return own ? ShareOf(chart.DegreeLineStart[Fine]) : StartOfMajorLine(angle);
    }
    double StartOfMajorLine(double angle) const
    {
        return IsMultiple(angle, 90) ? 0 : ShareOf(chart.DegreeLineStart[IsThirty(angle) ? Thirties : Major]);
    }
    bool IsThirty(double angle) const
    {
        return chart.DegreeLineStart[Thirties] != 0 && IsMultiple(angle, 30);
    }
    double ShareOf(double radius) const
    {
        const DrawnScale &radii = chart.LeftDrawn[0];
        if (radius == 0 || !(radii.Width > 0))
            return 0;
        // On a logarithmic scale Min and Width are powers of ten, so the radius is converted
        // first. With Min 0 and Width 50 on a plain scale, a radius of 10 gives 0.2. A negative
        // radius has no logarithm, fails the comparison below and gives 0.
        const double units = radii.Log ? std::log10(radius) : radius;
        const double share = (units - radii.Min) / radii.Width;
        return share > 0 ? std::min(share, 1.0) : 0;
    }

    // Names of points stand in the places of the degrees, one after the other counter-clockwise.
    std::string TextAt(double angle, int index) const
    {
        if (!chart.PointLabels.IsEmpty())
            return chart.NameOfPoint(index);
        constexpr int mostDecimals = 2;
        // Counts the other way round, so 30 is shown as 330, while 0 stays 0 and does not become
        // 360.
        const double shown = chart.XAxis.NumbersNegated && angle > 0 ? FullTurn - angle : angle;
        int decimals = chart.XAxis.Numbers.MinDecimals;
        // Adds decimals until the number is exact: 22.5 gets one, 11.25 gets two.
        while (decimals < mostDecimals && !IsMultiple(shown, std::pow(10.0, -decimals)))
            ++decimals;
        const GridNumber number = {
            .Value = shown, .Digits = FormatFixed(shown, decimals), .ExponentSuffix = false};
        return GridNumberText(chart, chart.ViewXAxis(XAxisKind::Bottom).Numbers, number).Text;
    }

    double DirectionOf(double angle) const
    {
        // The second turn is added because fmod keeps the sign: -60 becomes 300. The results are
        // compared with 0, 90, 180 and 270 and must lie from 0 to below 360.
        return std::fmod(std::fmod(start + angle, FullTurn) + FullTurn, FullTurn);
    }
    int WidthOf(const std::string &text) const
    {
        return chart.MeasureTextWidth({chart.PolarLabelSize, chart.WorkingStyle.LabelFont, text});
    }

    // Names end at the edges of their area.
    int RoomAt(double angle) const
    {
        const double direction = DirectionOf(angle);
        const int x = grid.At(direction, 1).x;
        const int toLeft = x - chart.RimTextArea.left, toRight = chart.RimTextArea.right - x;
        // Labels straight above or below are centred, so the narrower side counts twice. The
        // others lose the half character that LabelAt leaves beside the rim, and a quarter more.
        if (direction == 90 || direction == 270)
            return 2 * std::min(toLeft, toRight);
        return (direction > 90 && direction < 270 ? toLeft : toRight) - chart.PolarLabelSize.Width * 3 / 4;
    }

    RimLabel LabelAt(double angle, const std::string &text) const
    {
        const CharSize size = chart.PolarLabelSize;
        const double direction = DirectionOf(angle);
        auto [x, y] = grid.At(direction, 1);
        const int width = WidthOf(text);
        if (direction == 90 || direction == 270)
            x -= width / 2;
        else if (direction > 90 && direction < 270)
            x -= width + size.Width / 2;
        else
            x += size.Width / 2;
        if (direction == 0 || direction == 180)
            y -= size.Height / 2;
        else
            y += direction < 180 ? size.Height / 8 - size.Height : 1; // letters have some air below them
        return {text, {x, y, x + width, y + size.Height}};
    }

    static bool Meet(const RimLabel &one, const RimLabel &other)
    {
        const RECT &a = one.Area, &b = other.Area;
        // Boxes that merely touch do not meet, and an empty text is in nobody's way.
        return !one.Text.empty() && !other.Text.empty() && a.left < b.right && b.left < a.right &&
               a.top < b.bottom && b.top < a.bottom;
    }

    // Every label, or every second and so on, until they stand clear of each other; best in even distances
    // all around.
    static int FindInterval(const std::vector<RimLabel> &labels)
    {
        const int count = int(labels.size());
        const auto standClear = [&](int interval) {
            for (int i = interval; i < count; i += interval) {
                if (Meet(labels[size_t(i - interval)], labels[size_t(i)]))
                    return false;
            }
            return true;
        };
        constexpr int fewest = 4;
        // First tries the divisors that leave at least four labels: for 12 labels these are 1, 2
        // and 3.
        for (int interval = 1; count / interval >= fewest; ++interval) {
            if (count % interval == 0 && standClear(interval))
                return interval;
        }
        int interval = 1;
        // Any interval will do now, even an uneven one. The search ends at the latest when the
        // interval reaches the number of labels, as no pair is left to compare.
        while (!standClear(interval))
            ++interval;
        return interval;
    }

    void WriteLabels()
    {
        const std::vector<double> angles = Angles(steps.Major);
        std::vector<std::string> texts;
        for (const double angle : angles)
            texts.push_back(TextAt(angle, int(texts.size())));
        if (!chart.PointLabels.IsEmpty())
            ShortenNames(
                texts, [&](size_t i, const std::string &text) { return WidthOf(text) <= RoomAt(angles[i]); });
        std::vector<RimLabel> labels;
        for (size_t i = 0; i < angles.size(); ++i)
            labels.push_back(LabelAt(angles[i], texts[i]));
        const COLORREF color = chart.XAxis.Color;
        chart.SetTextColor(grid.Dc, color == Transparent ? grid.Major.Color : color);
        const size_t interval = size_t(FindInterval(labels));
        for (size_t i = 0; i < labels.size(); i += interval) {
            // FindInterval does not compare the last label with the first, so that is done here,
            // and the last one gives way.
            const bool last = i > 0 && i + interval >= labels.size();
            if (!last || !Meet(labels[i], labels[0]))
                DrawGridLabel(chart, grid.Dc, {labels[i].Area.left, labels[i].Area.top}, TA_LEFT | TA_TOP,
                              labels[i].Text, false);
        }
    }

    const GridDrawing &grid;
    PGraph &chart;
    const AngleSteps steps;
    const double start; // direction of angle 0
};

} // namespace

void DrawAngles(const GridDrawing &grid)
{
    AngleLines(grid).Draw();
}
