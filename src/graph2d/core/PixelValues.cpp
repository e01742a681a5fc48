// Where a value lies in the window, and which values lie under a pixel, by the scales of the last image.
#include "graph2d/BaseGrph.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/plot/PlaceMap.h"
#include "platform/kernel/Numbers.h"

#include <cmath>
#include <numbers>

namespace {

double FromScale(const DrawnScale &scale, double units)
{
    const double value = units / scale.UnitsPerValue + scale.Min;
    return scale.Log ? std::pow(10.0, value) : value;
}

// A Graph counts its points from the first one of the chart, the image from the first one shown.
double FirstPointShown(const BaseGrph &chart)
{
    return chart.ObjectType == QCGRAPH && chart.VisiblePointList ? (*chart.VisiblePointList)[0] : 0;
}

// In a daylight-saving period the labels of a date axis run an hour ahead of its dates.
double ShownDate(const BaseGrph &chart, double serialDate)
{
    constexpr double oneHour = 0.04166667824107; // and a millisecond, against rounding
    if (!chart.DateTimeMode || !chart.DstEnabled || chart.PointIndexX)
        return serialDate;
    DateTimeRec date = {};
    QCdecipherserialdate(&serialDate, &date, chart.DateTimeMode);
    return chart.AdjustDaylightSaving(date) ? serialDate + oneHour : serialDate;
}

// The impedance of a reflection coefficient; both have a real and an imaginary part.
void SetImpedance(GraphPlace &place, double real, double imaginary)
{
    const double size = (1 - real) * (1 - real) + imaginary * imaginary;
    place.XValue = (1 - real * real - imaginary * imaginary) / size;
    place.YValue = 2 * imaginary / size;
}

// The values of a PGraph at a place of the image. False at the end of a Smith chart, where they are infinite.
bool ReadPolarPlace(const BaseGrph &chart, GraphPlace &place, AxisSide side)
{
    enum { SmithChart = 1, MirroredSmithChart = 3 };
    constexpr double fullTurn = 360;
    const RECT &square = chart.PlotRect;
    const double right = place.X - (double(square.left) + square.right) / 2;
    const double up = (double(square.top) + square.bottom) / 2 - place.Y;

    if (chart.PolarMode == SmithChart || chart.PolarMode == MirroredSmithChart) {
        const int direction = chart.PolarMode == SmithChart ? 1 : -1;
        SetImpedance(place, direction * right / chart.LeftDrawn[0].UnitsPerValue,
                     direction * up / chart.XDrawn.UnitsPerValue);
        return std::isfinite(place.XValue) && std::isfinite(place.YValue);
    }

    // The image may be higher than wide: the circles are ellipses then.
    const double width = square.right - square.left, height = square.bottom - square.top;
    const double turn = std::atan2(up * width, right * height) * 180 / std::numbers::pi;
    const double start = chart.SeparatorStyleOrPolarAngle;
    const double angle = std::fmod(chart.XAxis.NumbersNegated ? start - turn : turn - start, fullTurn);
    place.XValue = angle < 0 ? angle + fullTurn : angle;

    const bool rightScale = side == AxisSide::Right;
    const DrawnScale &radius = (rightScale ? chart.RightDrawn : chart.LeftDrawn)[0];
    const double down = (rightScale ? chart.TopXDrawn : chart.XDrawn).UnitsPerValue;
    place.YValue = FromScale(radius, std::hypot(right, up / down * radius.UnitsPerValue));
    return true;
}

// The values of a place in the image. False over no value axis.
bool ReadPlace(const BaseGrph &chart, GraphPlace &place, AxisSide side, bool topX)
{
    if (chart.ObjectType == QCPGRAPH)
        return ReadPolarPlace(chart, place, side);

    const double fromLeft = double(place.X) - chart.GraphRect.left; // hosts may ask for any place
    if (topX)
        place.XValue = FromScale(chart.TopXDrawn, fromLeft);
    else
        place.XValue = FromScale(chart.XDrawn, chart.HorizontalBarMode ? double(place.Y) - chart.GraphRect.top : fromLeft);
    place.XValue = ShownDate(chart, place.XValue) + FirstPointShown(chart);

    const int positions = chart.VisibleAxes.GetSize();
    int position = 0;
    while (position < positions &&
           (place.Y < chart.AxisRects[size_t(position)].top || place.Y > chart.AxisRects[size_t(position)].bottom))
        ++position;
    if (position == positions) {
        place.Axis = -1;
        return false;
    }
    if (chart.AxisGroupCounts.IsEmpty()) {
        place.Axis = int(chart.VisibleAxes[position]);
    } else {
        // Several axes share the band: the caller says which one counts.
        position = 0;
        for (int i = 0; i < positions; ++i) {
            if (int(chart.VisibleAxes[i]) == place.Axis)
                position = i;
        }
    }

    const auto &scales = side == AxisSide::Right ? chart.RightDrawn : chart.LeftDrawn;
    place.YValue = chart.HorizontalBarMode ? FromScale(scales[0], fromLeft)
                                     : FromScale(scales[size_t(position)],
                                                 double(chart.AxisRects[size_t(position)].bottom) - place.Y);
    return true;
}

} // namespace

bool BaseGrph::ValueToPixel(GraphPlace &place, AxisSide side, bool topX) const
{
    constexpr int anywhere = 1'000'000'000;
    const bool polar = ObjectType == QCPGRAPH, right = side == AxisSide::Right;
    const DrawnScale &xScale = topX ? TopXDrawn : XDrawn;
    const DrawnScale &yScale = (right ? RightDrawn : LeftDrawn)[size_t(place.Axis)];
    const double xLength = (polar && right ? TopXDrawn : xScale).UnitsPerValue;
    PlaceMap map(*this, place.Axis, {xScale, yScale, xLength, topX, side});
    map.KeepWithin({-anywhere, -anywhere, anywhere, anywhere});

    const double x = map.XUnits(place.XValue) - FirstPointShown(*this), y = map.YUnits(place.YValue);
    if (!std::isfinite(x) || !std::isfinite(y))
        return false;
    const POINT at = map.AtUnits(x, y);
    const RECT client = GetChartClientRect();
    place.X = MapExtent(at.x, LogicalExtent.Width, client.right);
    place.Y = MapExtent(at.y, LogicalExtent.Height, client.bottom);
    place.XValue = polar ? x : x - xScale.Min;
    place.YValue = y - yScale.Min;
    return true;
}

bool BaseGrph::PixelToValue(GraphPlace &place, AxisSide side, bool topX) const
{
    const RECT client = GetChartClientRect();
    place.X = MapExtent(place.X, client.right, LogicalExtent.Width);
    place.Y = MapExtent(place.Y, client.bottom, LogicalExtent.Height);
    return ReadPlace(*this, place, side, topX);
}

void BaseGrph::KeepGraphPosition(POINT at)
{
    const bool top = ShowsTopX(*this);
    int position = 0;
    while (position < VisibleAxes.GetSize() &&
           (at.y < AxisRects[size_t(position)].top || at.y > AxisRects[size_t(position)].bottom))
        ++position;
    position = position < VisibleAxes.GetSize() ? position : 0;
    const AxisSide side = ShownSide(*this, size_t(position));
    const int axis = int(VisibleAxes[position]);

    GraphPlace place = {axis, at.x, at.y, 0, 0};
    if (!ReadPlace(*this, place, side, top))
        return;
    const auto scaled = [this](double value, int exponent) {
        return ScaleDataInPlace ? TimesPowerOfTen(value, exponent) : value;
    };
    GraphPosition.Axis = axis;
    GraphPosition.X = scaled(place.XValue, (top ? TopXAxis : XAxis).Exponent);
    GraphPosition.Y = scaled(place.YValue, NumberExponent(axis, side));
}
