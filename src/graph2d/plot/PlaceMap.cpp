#include "graph2d/plot/PlaceMap.h"

#include "graph2d/BaseGrph.h"

PlaceMap::PlaceMap(const BaseGrph &chart, int position, const SubsetAxes &axes)
    : xLog(axes.X.Log != 0), yLog(axes.Y.Log != 0), xLow(axes.X.Min), yLow(axes.Y.Min),
      xLength(axes.XUnitsPerValue), yLength(axes.Y.UnitsPerValue), left(chart.GraphRect.left),
      top(chart.GraphRect.top), bottom(chart.AxisRects[size_t(position)].bottom)
{
    // Sizes are added to places later: farther out they would leave the range of an int.
    constexpr float farthest = 1e9f;
    minX = std::max(chart.PlotClampMinX, -farthest);
    maxX = std::min(chart.PlotClampMaxX, farthest);
    minY = std::max(chart.PlotClampMinY, -farthest);
    maxY = std::min(chart.PlotClampMaxY, farthest);

    if (chart.ObjectType == QCPGRAPH) {
        enum { SmithChart = 1, MirroredSmithChart = 3 };
        view = chart.PolarMode == SmithChart           ? View::Smith
               : chart.PolarMode == MirroredSmithChart ? View::MirroredSmith
                                                       : View::Polar;
        xLog = false;
        square = chart.PlotRect;
        centerX = (double(square.left) + square.right) / 2;
        centerY = (double(square.top) + square.bottom) / 2;
        startAngle = chart.SeparatorStyleOrPolarAngle;
        clockwise = chart.XAxis.NumbersNegated != 0;
        innerAtCenter = chart.PolarClampBelowMin == 1;
        return;
    }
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

void PlaceMap::UseScreenAngles()
{
    startAngle = 0;
    clockwise = innerAtCenter = false;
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

POINT PlaceMap::AtOtherView(double x, double y) const
{
    switch (view) {
    case View::Lying:
        return Keep(left + (y - yLow) * yLength, top + (x - xLow) * xLength);
    case View::Polar:
        return AtAngle(x, y);
    default:
        return AtImpedance(x, y - yLow);
    }
}

POINT PlaceMap::AtAngle(double angle, double radius) const
{
    constexpr double degreesPerRadian = 57.29578018188477;
    double distance = std::isfinite(radius) ? radius - yLow : 0;
    if (innerAtCenter)
        distance = std::max(distance, 0.0);
    const double turn = (clockwise ? startAngle - angle : startAngle + angle) / degreesPerRadian;
    return Keep(centerX + std::cos(turn) * distance * yLength, centerY - std::sin(turn) * distance * xLength);
}

// The reflection coefficient (z - 1) / (z + 1) of an impedance z, from the right end of the chart.
POINT PlaceMap::AtImpedance(double resistance, double reactance) const
{
    const double sum = resistance + 1;
    const double size = sum * sum + reactance * reactance;
    const bool open = !(size > 0) || std::isinf(size); // an open line lies at the end itself
    const double inward = open ? 0 : 2 * sum / size, across = open ? 0 : 2 * reactance / size;
    if (view == View::MirroredSmith)
        return Keep(square.left + inward * yLength, centerY + across * xLength);
    return Keep(square.right - inward * yLength, centerY - across * xLength);
}
