/*
 * Draws a Smith chart's grid from a list of values, each of which serves both as a resistance and
 * as a reactance. The filled disc comes first, since it would hide anything drawn before it; then
 * follow arcs, rings and numbers. Positions on arcs and of numbers come from PolarPlaces, while
 * the rings are calculated from the disc itself. The numbers share one list of occupied areas, so
 * those written earlier keep their place and later ones that would overlap are left out.
 */
#include "types/polar/SmithGrid.h"

#include "chart/Rounding.h"
#include "chart/draw/GridPen.h"
#include "graph2d/plot/PolarPlaces.h"
#include "types/polar/GridTexts.h"
#include "types/polar/PolarLayout.h"

#include <algorithm>
#include <cmath>

namespace {

// The middle and the two radii are calculated from disc during construction, so disc has to stay
// declared before them.
class SmithGrid {
public:
    SmithGrid(PGraph &target, DeviceContext &context)
        : chart(target), dc(context), places(target, AxisSide::Left), disc(target.PlotRect),
          isMirrored(target.PolarMode == MirroredSmithView), middle{(disc.left + disc.right) / 2,
                                                                    (disc.top + disc.bottom) / 2},
          across((disc.right - disc.left - 1) / 2.0), down((disc.bottom - disc.top - 1) / 2.0),
          labelSize(LabelSize(target))
    {
        constexpr size_t mostValues = 1000;
        // The list ends at the first value that is zero, negative or not a number: 0.5, 1, 0, 2
        // gives 0.5 and 1. DrawReactance divides by these values and so depends on this.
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
        const int gridLines = chart.WorkingPlotSet.GridLines;
        dc.SelectFont(chart.CreateChartFont(labelSize, chart.WorkingStyle.LabelFont));
        dc.SelectPen(GridPen(chart.GridLineStyle, chart.LineWidths, line));
        dc.SelectBrush(back == Transparent ? Brush::Hollow() : Brush::Solid(back));
        dc.SetBkMode(TRANSPARENT);
        dc.Ellipse(disc.left, disc.top, disc.right, disc.bottom);
        // The choices count the rings as those of a Y axis and the arcs as those of an X axis.
        if (ShowsXGrid(gridLines)) {
            DrawMiddleLines();
            for (const double value : values) {
                // One arc above the middle line and its mirror image below it.
                DrawReactance(value);
                DrawReactance(-value);
            }
        }
        if (ShowsYGrid(gridLines)) {
            for (const double value : values)
                DrawResistance(value);
            // Resistances are written before reactances and so have first claim on the room.
            if (chart.WorkingPlotSet.GridInFront) {
                SetNumberColor(chart.XAxis);
                for (const double value : values)
                    WriteResistance(value);
            }
        }
        SetNumberColor(chart.LeftAxis[0]);
        for (const double sign : {1.0, -1.0}) { // all numbers above the middle line first
            // In the mirrored view negative reactances lie above the middle line, hence the
            // changed sign.
            for (const double value : values)
                WriteReactance(isMirrored ? -sign * value : sign * value);
        }
    }

private:
    static CharSize LabelSize(const PGraph &chart)
    {
        const float factor = chart.FixedFontSize ? 0.95f : 0.85f;
        const CharSize size = {Scaled(chart.PolarLabelSize.Height, factor),
                               Scaled(chart.PolarLabelSize.Width, factor)};
        // Where the reduced size would be too small to read, the numbers keep the full size of the
        // polar labels.
        return size.Height < LegibleNumber ? chart.PolarLabelSize : size;
    }

    // A reactance of 0 gives a point on the middle line, a resistance of 0 one on the rim.
    POINT At(double resistance, double reactance) const
    {
        const PolarPlaces::Place place = places.At({resistance, reactance});
        return {TruncToInt(place.X), TruncToInt(place.Y)};
    }

    void DrawMiddleLines()
    {
        if (chart.SmithCenterLines > 0) {
            dc.MoveTo(disc.left, middle.y);
            dc.LineTo(disc.right, middle.y);
        }
        if (chart.SmithCenterLines > 1) {
            dc.MoveTo(middle.x, disc.top);
            dc.LineTo(middle.x, disc.bottom);
        }
    }

    // All rings touch the disc where it stands for an open line.
    void DrawResistance(double value)
    {
        // A ring's radius is that of the disc divided by the resistance plus 1: with 200 across, a
        // resistance of 1 gives 100 and 3 gives 50. Width and height are separate because the disc
        // need not be exactly round.
        const int width = TruncToInt(std::round(across / (value + 1))),
                  height = TruncToInt(std::round(down / (value + 1)));
        const int left = isMirrored ? disc.left : disc.right - 1 - 2 * width;
        const POINT start = {disc.right, middle.y};
        // With equal start and end points Arc draws the whole ellipse, and unlike Ellipse it does
        // not fill it, so the lines inside remain.
        dc.Arc({left, middle.y - height, left + 2 * width + 1, middle.y + height + 1}, start, start);
    }

    // Arcs end at a ring of higher resistance, so that they do not fill the end that they share.
    double LastResistance(double reactance) const
    {
        constexpr double farAway = 10000;
        if (!chart.SmithDetail)
            return farAway;
        // Takes the size without its sign. An arc of 0.5 ends at the resistance 3, one of 1 at 5,
        // one of 2 at 10, and from 5 on they run nearly to the shared end.
        return reactance < 1 ? 3 : reactance < 2 ? 5 : reactance < 5 ? 10 : farAway;
    }

    // Steps along the arc, because circles of small reactances are too large for metafiles.
    void DrawReactance(double value)
    {
        const double size = std::abs(value), radius = across / size;
        // Half the angle between a resistance and the shared end, seen from the middle of the circle
        const double first = std::atan(size), last = std::atan(size / (LastResistance(size) + 1));
        const double longestStep =
            std::max(std::sqrt(2 * radius), 1.0); // within a quarter of a unit from the circle
        // The angle at the middle of the circle is twice the one above. With a radius of 200 the
        // longest step is 20, and an arc of about 248 gets 12 steps. At least one is needed, as
        // the loop divides by their number.
        const int steps = std::max(TruncToInt(2 * (first - last) * radius / longestStep), 1);
        std::vector<RealPoint> points;
        for (int i = 0; i <= steps; ++i) {
            const double resistance = size / std::tan(first + (last - first) * i / steps) - 1;
            const PolarPlaces::Place place = places.At({resistance, value});
            points.push_back({place.X, place.Y});
        }
        dc.Polyline(points);
    }

    void SetNumberColor(const AxisScale &scale)
    {
        chart.SetTextColor(dc, scale.Color == Transparent ? chart.WorkingColors.GraphForeColor : scale.Color);
    }
    static int DecimalsOfValue(double value)
    {
        constexpr int most = 3;
        constexpr double nearly = 1e-4;
        int decimals = 0;
        // 0.25 becomes 2.5 and then 25, so it has 2 decimals; a third stops at 3. The tolerance
        // absorbs the error of values stored as float, such as 0.2.
        for (; decimals < most && std::abs(value - std::round(value)) > nearly; value *= 10)
            ++decimals;
        return decimals;
    }
    int WidthOf(const std::string &text) const
    {
        return chart.MeasureTextWidth({labelSize, chart.WorkingStyle.LabelFont, text});
    }

    // On the middle line, centred on the ring; towards the shared end they would cover each other. Without
    // the blanks the line would be read as a minus.
    void WriteResistance(double value)
    {
        constexpr int resistances = 0;
        const std::string text = GridLabel(chart, value, DecimalsOfValue(value), resistances,
                                           chart.LeftAxis[0].CustomNumbers != 0);
        const POINT at = At(value, 0);
        // The reserved area includes the blanks: a text 30 wide with characters of 8 takes 15 + 6
        // = 21 to either side.
        const int half = WidthOf(text) / 2 + labelSize.Width * 3 / 4, top = at.y - labelSize.Height / 2;
        if (Reserve({at.x - half, top, at.x + half, top + labelSize.Height}))
            DrawGridLabel(chart, dc, {at.x, top}, TA_CENTER | TA_TOP, ' ' + text + ' ', true);
    }

    void WriteReactance(double value)
    {
        constexpr int reactances = 2;
        const double size = std::abs(value);
        const std::string text = GridLabel(chart, size, DecimalsOfValue(size), reactances,
                                           chart.XAxis.CustomNumbers != 0, value < 0);
        const POINT at = At(0, value);
        const int width = WidthOf(text), height = labelSize.Height;
        // The number is moved away from the middle in both directions, so that it stands outside
        // the rim.
        const int x = at.x < middle.x ? at.x - width : at.x, y = at.y < middle.y ? at.y - height : at.y;
        if (Reserve({x, y, x + width, y + height}))
            DrawGridLabel(chart, dc, {x, y}, TA_LEFT | TA_TOP, text, false);
    }

    // An area that is refused is not recorded, so it blocks no later number.
    bool Reserve(const RECT &area)
    {
        if (std::any_of(taken.begin(), taken.end(),
                        [&](const RECT &other) { return HasArea(Intersection(area, other)); }))
            return false;
        taken.push_back(area);
        return true;
    }

    PGraph &chart;
    DeviceContext &dc;
    const PolarPlaces places;
    const RECT disc;
    const bool isMirrored;
    const POINT middle;
    const double across, down; // from the middle to the line around the disc
    const CharSize labelSize;
    std::vector<double> values;
    std::vector<RECT> taken; // by numbers
};

} // namespace

void DrawSmithGrid(PGraph &chart, DeviceContext &dc)
{
    SmithGrid(chart, dc).Draw();
}
