// Where a value lies in the window, and which values lie under a pixel, by the scales of the last image.
#include "graph2d/BaseGrph.h"

#include <cmath>

namespace {

double ToScale(const DrawnScale &scale, double value)
{
    return (scale.Log ? std::log10(value) : value) - scale.Min;
}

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

} // namespace

void BaseGrph::ValueToPixel(GraphPlace &place, AxisSide side, bool topX) const
{
    const DrawnScale &xScale = topX ? TopXDrawn : XDrawn;
    const size_t position = size_t(place.Axis);
    const DrawnScale &yScale = (side == AxisSide::Right ? RightDrawn : LeftDrawn)[position];
    place.XValue = ToScale(xScale, place.XValue) - FirstPointShown(*this);
    place.YValue = ToScale(yScale, place.YValue);

    const double along = place.XValue * xScale.UnitsPerValue, up = place.YValue * yScale.UnitsPerValue;
    if (HorizontalBarMode)
        PlaceInWindow(place, GraphRect.left + up, GraphRect.top + along);
    else
        PlaceInWindow(place, GraphRect.left + along, AxisRects[position].bottom - up);
}

void BaseGrph::PlaceInWindow(GraphPlace &place, double x, double y) const
{
    const RECT client = GetChartClientRect();
    place.X = MapExtent(TruncToInt(x), LogicalExtent.Width, client.right);
    place.Y = MapExtent(TruncToInt(y), LogicalExtent.Height, client.bottom);
}

void BaseGrph::PlaceInImage(GraphPlace &place) const
{
    const RECT client = GetChartClientRect();
    place.X = MapExtent(place.X, client.right, LogicalExtent.Width);
    place.Y = MapExtent(place.Y, client.bottom, LogicalExtent.Height);
}

bool BaseGrph::PixelToValue(GraphPlace &place, AxisSide side, bool topX) const
{
    PlaceInImage(place);
    const int fromLeft = place.X - GraphRect.left;
    if (topX)
        place.XValue = FromScale(TopXDrawn, fromLeft);
    else
        place.XValue = FromScale(XDrawn, HorizontalBarMode ? place.Y - GraphRect.top : fromLeft);
    place.XValue = ShownDate(*this, place.XValue) + FirstPointShown(*this);

    const int positions = VisibleAxes.GetSize();
    int position = 0;
    while (position < positions &&
           (place.Y < AxisRects[size_t(position)].top || place.Y > AxisRects[size_t(position)].bottom))
        ++position;
    if (position == positions) {
        place.Axis = -1;
        return false;
    }
    if (AxisGroupCounts.IsEmpty()) {
        place.Axis = int(VisibleAxes[position]);
    } else {
        // Several axes share the band: the caller says which one counts.
        position = 0;
        for (int i = 0; i < positions; ++i) {
            if (int(VisibleAxes[i]) == place.Axis)
                position = i;
        }
    }

    const auto &scales = side == AxisSide::Right ? RightDrawn : LeftDrawn;
    place.YValue = HorizontalBarMode
                       ? FromScale(scales[0], fromLeft)
                       : FromScale(scales[size_t(position)], AxisRects[size_t(position)].bottom - place.Y);
    return true;
}
