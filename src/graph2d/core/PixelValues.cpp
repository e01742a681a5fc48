// Where a value lies in the window, and which values lie under a pixel, by the scales of the last image.
#include "chart/axes/ValueText.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/PointPlaces.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/plot/PlaceMap.h"

#include <cmath>

namespace {

// A logarithmic scale keeps exponents in Min, so the sum is taken before the power: Min 1 and a
// distance of 2 give 10^3 = 1000.
double FromLowEnd(const DrawnScale &scale, double distance)
{
    const double value = distance + scale.Min;
    return scale.Log ? std::pow(10.0, value) : value;
}
double FromScale(const DrawnScale &scale, double units)
{
    return FromLowEnd(scale, units / scale.UnitsPerValue);
}

// In a daylight-saving period the labels of a date axis run an hour ahead of its dates.
double TimeOnClock(const BaseGrph &chart, double serialDate)
{
    constexpr double oneHour = 0.04166667824107; // and a millisecond, against rounding
    if (!chart.DateTimeMode || !chart.DstEnabled || chart.PointIndexX)
        return serialDate;
    DateTimeRec date = {};
    // The date is split into calendar fields only for the daylight-saving test; the result remains
    // a serial date.
    QCdecipherserialdate(&serialDate, &date, chart.DateTimeMode);
    return chart.AdjustDaylightSaving(date) ? serialDate + oneHour : serialDate;
}

// False at the end of a Smith chart, where the values are infinite.
bool ReadPolarPlace(const BaseGrph &chart, GraphPlace &place, AxisSide side)
{
    // Only X and Y of the place are read. When there are no values, the place stays as the caller
    // passed it.
    const std::optional<PolarPlaces::Values> values =
        PolarPlaces(chart, side).ValuesAt({double(place.X), double(place.Y)});
    if (!values)
        return false;
    const DrawnScale &radius = (side == AxisSide::Right ? chart.RightDrawn : chart.LeftDrawn)[0];
    place.XValue = values->X;
    // On a Smith chart the second value is final. In the other views it is a distance that still
    // needs the low end of the radius scale, and the power if that is logarithmic.
    place.YValue = IsSmith(chart.PolarMode) ? values->Y : FromLowEnd(radius, values->Y);
    return true;
}

// Position of the first axis that is drawn at this height; -1 none.
int BandAt(const BaseGrph &chart, int y)
{
    // Both edges belong to a band, so a row shared by two bands goes to the earlier one.
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        const RECT &band = chart.AxisRects[size_t(i)];
        if (y >= band.top && y <= band.bottom)
            return i;
    }
    return -1;
}

double XValueAt(const BaseGrph &chart, POINT at, bool topX)
{
    const double fromLeft = double(at.x) - chart.GraphRect.left; // hosts may ask for any place
    if (topX)
        return PointAtPlace(chart, FromScale(chart.TopXDrawn, fromLeft));
    // Horizontal bars turn the chart: X is then measured downwards from the top of the graph
    // instead of from its left edge.
    const double value =
        FromScale(chart.XDrawn, chart.HorizontalBarMode ? double(at.y) - chart.GraphRect.top : fromLeft);
    const bool leavesHoursOut = chart.DailyWindowMode && chart.ObjectType == QCSGRAPH;
    return leavesHoursOut ? chart.WithClosedHours(value) : PointAtPlace(chart, value);
}

double YValueAt(const BaseGrph &chart, POINT at, size_t position, AxisSide side)
{
    const auto &scales = side == AxisSide::Right ? chart.RightDrawn : chart.LeftDrawn;
    // With horizontal bars the values run to the right along the first scale, whatever the
    // position. Otherwise they rise from the bottom of the band: with a bottom of 300, a y of 250
    // lies 50 units up.
    return chart.HorizontalBarMode
               ? FromScale(scales[0], double(at.x) - chart.GraphRect.left)
               : FromScale(scales[position], double(chart.AxisRects[position].bottom) - at.y);
}

} // namespace

// On entry place.Axis is an index into the drawn scales and XValue and YValue hold the values. On
// success X and Y receive the pixel, and both values are replaced by distances from the low end of
// their scales, except for a polar X, which is stored without subtracting Min.
bool BaseGrph::ValueToPixel(GraphPlace &place, AxisSide side, bool topX) const
{
    constexpr int anywhere = 1'000'000'000;
    const bool polar = ObjectType == QCPGRAPH, right = side == AxisSide::Right;
    const DrawnScale &xScale = topX ? TopXDrawn : XDrawn;
    const DrawnScale &yScale = (right ? RightDrawn : LeftDrawn)[size_t(place.Axis)];
    const double xLength = (polar && right ? TopXDrawn : xScale).UnitsPerValue;
    PlaceMap map(*this, place.Axis, {xScale, yScale, xLength, topX, side});
    map.KeepWithin({-anywhere, -anywhere, anywhere, anywhere});

    const bool leavesHoursOut = DailyWindowMode && ObjectType == QCSGRAPH && !topX;
    // The scale runs without the closed hours, so they are taken out before the value is measured
    // on it; XValueAt puts them back on the way from a pixel to a value.
    const double xValue = leavesHoursOut ? WithoutClosedHours(place.XValue) : place.XValue;
    const double x = PlaceOfPoint(*this, map.XUnits(xValue)), y = map.YUnits(place.YValue);
    // Nothing has been written to the place yet, so a failed call leaves the caller's values
    // intact.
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

// Expects X and Y in logical units, as PixelToValue prepares them. Outside the bands of a chart
// that is not polar it returns false with Axis -1, but XValue is already set and can be used.
bool ReadPlace(const BaseGrph &chart, GraphPlace &place, AxisSide side, bool topX)
{
    if (chart.ObjectType == QCPGRAPH)
        return ReadPolarPlace(chart, place, side);
    const POINT at = {place.X, place.Y};
    place.XValue = XValueAt(chart, at, topX);
    const int position = BandAt(chart, at.y);
    if (position < 0) {
        place.Axis = -1;
        return false;
    }
    // Where several axes share the band, the caller says which one counts.
    if (chart.AxisGroupCounts.IsEmpty())
        place.Axis = int(chart.VisibleAxes[position]);
    // VisibleAxes maps a position to an axis number; with grouped axes the way is reversed, from
    // the number the caller passed in Axis to the position of its scale.
    const int chosen = chart.AxisGroupCounts.IsEmpty() ? position : PositionOfAxis(chart, place.Axis);
    place.YValue = YValueAt(chart, at, size_t(chosen), side);
    return true;
}

std::optional<ShownPlace> ReadShownScales(const BaseGrph &chart, POINT at)
{
    // Between the bands the first one counts.
    const size_t position = size_t(std::max(BandAt(chart, at.y), 0));
    // The top X axis counts only when the bottom one is not in use.
    ShownPlace shown = {.Position = position,
                        .Side = ShownSide(chart, position),
                        .TopX = !chart.XDrawn.Used && chart.ObjectType != QCPGRAPH};
    if (chart.ObjectType == QCPGRAPH) {
        GraphPlace place = {0, at.x, at.y, 0, 0};
        if (!ReadPolarPlace(chart, place, shown.Side))
            return std::nullopt;
        shown.X = place.XValue;
        shown.Y = place.YValue;
    } else {
        shown.X = XValueAt(chart, at, shown.TopX);
        shown.Y = YValueAt(chart, at, position, shown.Side);
    }
    // A logarithmic scale can overflow and a scale without length divides by zero, so places
    // without finite values are dropped here.
    return std::isfinite(shown.X) && std::isfinite(shown.Y) ? std::optional(shown) : std::nullopt;
}

bool BaseGrph::PixelToValue(GraphPlace &place, AxisSide side, bool topX) const
{
    const RECT client = GetChartClientRect();
    // The place is converted from window pixels to the logical units of the image, the reverse of
    // ValueToPixel, and X and Y stay converted on return.
    place.X = MapExtent(place.X, client.right, LogicalExtent.Width);
    place.Y = MapExtent(place.Y, client.bottom, LogicalExtent.Height);
    const bool found = ReadPlace(*this, place, side, topX);
    if (!topX)
        place.XValue = TimeOnClock(*this, place.XValue);
    return found;
}

// Takes a point in logical units. Where no values can be read, the position kept before remains.
void BaseGrph::KeepGraphPosition(POINT at)
{
    const std::optional<ShownPlace> shown = ReadShownScales(*this, at);
    if (!shown)
        return;
    // The position among the visible axes is stored as an axis number, which NumberExponent below
    // needs as well.
    GraphPosition.Axis = ObjectType == QCPGRAPH ? 0 : int(VisibleAxes[int(shown->Position)]);
    GraphPosition.X = HostsValue(*this, shown->X, (shown->TopX ? TopXAxis : XAxis).Exponent);
    GraphPosition.Y = HostsValue(*this, shown->Y, NumberExponent(GraphPosition.Axis, shown->Side));
}
