#include "graph2d/plot/PlaceMap.h"

#include "graph2d/BaseGrph.h"

// A band ends in front of its right and lower edge. An inset border has a second line on the others.
RECT InsideFrame(const BaseGrph &chart, const RECT &band)
{
    const int line = std::max(chart.LineWidths.Thin, 1), inset = chart.GraphBorderStyle == InsetBorder;
    return {band.left + line + inset, band.top + line + inset, band.right - line - 1, band.bottom - line - 1};
}

PlaceMap::PlaceMap(const BaseGrph &chart, int position, const SubsetAxes &axes)
    : xLog(axes.X.Log != 0), yLog(axes.Y.Log != 0), xLow(axes.X.Min), yLow(axes.Y.Min),
      xLength(axes.XUnitsPerValue), yLength(axes.Y.UnitsPerValue), left(chart.GraphRect.left),
      top(chart.GraphRect.top), bottom(chart.AxisRects[size_t(position)].bottom),
      band(chart.AxisRects[size_t(position)])
{
    // Sizes are added to places later: farther out they would leave the range of an int.
    constexpr float farthest = 1e9f;
    minX = std::max(chart.PlotClampMinX, -farthest);
    maxX = std::min(chart.PlotClampMaxX, farthest);
    minY = std::max(chart.PlotClampMinY, -farthest);
    maxY = std::min(chart.PlotClampMaxY, farthest);

    if (chart.ObjectType == QCPGRAPH) {
        view = View::Polar;
        polar.emplace(chart, axes.Side);
        xLog = false;
        innerAtCenter = chart.PolarClampBelowMin == 1;
        if (IsSmith(chart.PolarMode)) { // their rings are no scale
            yLog = innerAtCenter = false;
            yLow = 0;
        }
        return;
    }
    inside = InsideFrame(chart, band);
    if (chart.HorizontalBarMode)
        view = View::Lying;
    base = BaseLine(chart, position, axes.Y);
}

void PlaceMap::KeepWithin(const RECT &rect)
{
    minX = float(rect.left);
    maxX = float(std::max(rect.left, rect.right));
    minY = float(rect.top);
    maxY = float(std::max(rect.top, rect.bottom));
}

// What lies outside the band stays there.
RealPoint PlaceMap::MoveBesideFrame(RealPoint place) const
{
    const auto move = [](double &at, int low, int high, int first, int last) {
        if (at >= low && at <= high && first <= last)
            at = std::clamp<double>(at, first, last);
    };
    move(place.x, band.left, band.right, inside.left, inside.right);
    move(place.y, band.top, band.bottom, inside.top, inside.bottom);
    return place;
}

// The line of value 0, or the end of the scale that is nearest to it.
int PlaceMap::BaseLine(const BaseGrph &chart, int position, const DrawnScale &scale) const
{
    const bool lies = view == View::Lying;
    const RECT &band = chart.AxisRects[size_t(position)];
    const int low = lies ? chart.GraphRect.left : band.bottom;
    const int high = lies ? chart.GraphRect.right : band.top;
    const uint32_t axis = chart.VisibleAxes[position];
    const bool fromZero = axis < chart.BarsFromZero.size() && chart.BarsFromZero[axis];
    if (!fromZero || scale.Log)
        return low;
    if (scale.Min <= 0 && scale.Max <= 0)
        return high;
    if (scale.Min >= 0 && scale.Max >= 0)
        return low;
    return TruncToInt(lies ? low - scale.Min * yLength : low + scale.Min * yLength);
}

RealPoint PlaceMap::AtOtherView(double x, double y) const
{
    if (view == View::Lying)
        return Keep<RealPoint>(left + (y - yLow) * yLength, top + (x - xLow) * xLength);
    const double distance = std::isfinite(y) ? y - yLow : 0; // what has no logarithm lies in the centre
    const PolarPlaces::Place place = polar->At({x, innerAtCenter ? std::max(distance, 0.0) : distance});
    return Keep<RealPoint>(place.X, place.Y);
}
