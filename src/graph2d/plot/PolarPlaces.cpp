#include "graph2d/plot/PolarPlaces.h"

#include "graph2d/BaseGrph.h"

#include <cmath>
#include <numbers>

namespace {

constexpr double DegreesPerRadian = 180 / std::numbers::pi;

// Radii have a length across in their own scale, and one down in the place of an X scale.
const DrawnScale &RadiusAcross(const BaseGrph &chart, AxisSide side)
{
    return (side == AxisSide::Right ? chart.RightDrawn : chart.LeftDrawn)[0];
}
const DrawnScale &RadiusDown(const BaseGrph &chart, AxisSide side)
{
    return side == AxisSide::Right ? chart.TopXDrawn : chart.XDrawn;
}

} // namespace

PolarPlaces::PolarPlaces(const BaseGrph &chart, AxisSide side)
    : center{(double(chart.PlotRect.left) + chart.PlotRect.right) / 2,
             (double(chart.PlotRect.top) + chart.PlotRect.bottom) / 2},
      across(RadiusAcross(chart, side).UnitsPerValue), down(RadiusDown(chart, side).UnitsPerValue),
      start(chart.SeparatorStyleOrPolarAngle), clockwise(chart.XAxis.NumbersNegated != 0),
      smith(IsSmith(chart.PolarMode))
{
    // A mirrored chart is turned by half a circle.
    if (chart.PolarMode == MirroredSmithView)
        across = -across, down = -down;
}

PolarPlaces::Place PolarPlaces::AtAngle(const Values &values) const
{
    const double turn = (clockwise ? start - values.X : start + values.X) / DegreesPerRadian;
    return {center.X + std::cos(turn) * values.Y * across, center.Y - std::sin(turn) * values.Y * down};
}

// The reflection coefficient (z - 1) / (z + 1) of an impedance z is its place in the unit circle. An open
// line has no finite z and lies where large ones lead to.
PolarPlaces::Place PolarPlaces::AtImpedance(const Values &values) const
{
    const double sum = values.X + 1, size = sum * sum + values.Y * values.Y;
    if (!(size > 0) || std::isinf(size))
        return {center.X + across, center.Y};
    return {center.X + (1 - 2 * sum / size) * across, center.Y - 2 * values.Y / size * down};
}

std::optional<PolarPlaces::Values> PolarPlaces::ValuesAt(const Place &place) const
{
    constexpr double fullTurn = 360;
    const double right = (place.X - center.X) / across, up = (center.Y - place.Y) / down;
    if (!std::isfinite(right) || !std::isfinite(up))
        return std::nullopt;
    if (smith) {
        const double size = (1 - right) * (1 - right) + up * up;
        const Values found = {(1 - right * right - up * up) / size, 2 * up / size};
        return std::isfinite(found.X) && std::isfinite(found.Y) ? std::optional(found) : std::nullopt;
    }
    const double turn = std::atan2(up, right) * DegreesPerRadian;
    double angle = std::fmod(clockwise ? start - turn : turn - start, fullTurn);
    if (angle < 0)
        angle += fullTurn;
    return Values{angle < fullTurn ? angle : 0, std::hypot(right, up)};
}
