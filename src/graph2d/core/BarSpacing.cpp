#include "graph2d/core/BarSpacing.h"

#include "graph2d/core/MissingValues.h"
#include "graph2d/core/SubsetRoles.h"
#include "graph2d/core/UsualDistance.h"
#include "graph2d/plot/PlotCore.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

// The subsets of which the chart shows bars or high-low figures. While subsets scroll, those of all pages
// count, so that bars keep their width, unless the X axes change with the page.
std::vector<bool> SubsetsWithBars(const BaseGrph &chart, const std::vector<SubsetRole> &roles)
{
    std::vector<bool> found(roles.size());
    const auto isBar = [](PlotMethod method) { return TraitsOf(method).Ends == EndRoom::ForBars; };
    if (!AnyMethod(chart, chart.WorkingPlotSet.AxisMethod, isBar))
        return found;
    for (int position = 0; position < chart.VisibleAxes.GetSize(); ++position) {
        const auto mark = [&](uint32_t subset) {
            if (subset >= found.size()) // the host has less of them since
                return;
            const bool comparison = HasComparisonMethod(chart, roles[subset].Special);
            const PlotMethod method = chart.MethodOfSubset(position, int(subset), comparison);
            found[subset] = isBar(method) && FindPlotFunction(chart, method, comparison);
        };
        for (uint32_t subset : chart.VisibleAxisSubsets[size_t(position)])
            mark(subset);
        const bool hasMore = chart.VertScrollActive && !chart.UseVisibleLists;
        for (uint32_t subset = 0; hasMore && subset < roles.size(); ++subset) {
            if (!roles[subset].Special) // those are on no page
                mark(subset);
        }
    }
    return found;
}

// Of each subset: between its neighbouring points.
using SubsetDistances = std::vector<std::vector<double>>;

// Bars fill half of the usual distance. Where X grows, as 1, 2, 5, 10 do, they would meet: then the room
// decides that nine of ten points have, at least at one side. Each subset has its own distances.
std::optional<double> DistanceForBars(SubsetDistances subsets)
{
    std::vector<double> all, rooms;
    for (const std::vector<double> &distances : subsets)
        all.insert(all.end(), distances.begin(), distances.end());
    if (all.empty())
        return std::nullopt;
    constexpr double muchLess = 0.55;
    const double least = *std::min_element(all.begin(), all.end()), usual = *UsualDistance(std::move(all));
    if (least >= muchLess * usual)
        return usual;
    for (std::vector<double> &distances : subsets) {
        // Points that look like one, however thin their bars are, count as one.
        std::erase_if(distances, [usual](double distance) { return distance < usual / 15; });
        if (distances.empty())
            continue;
        rooms.insert(rooms.end(), {distances.front(), distances.back()});
        for (size_t i = 1; i < distances.size(); ++i)
            rooms.push_back(std::max(distances[i - 1], distances[i]));
    }
    if (rooms.empty())
        return usual;
    const auto narrow = rooms.begin() + (std::ssize(rooms) - 1) / 10;
    std::nth_element(rooms.begin(), narrow, rooms.end());
    return *narrow < muchLess * usual ? *narrow : usual;
}

// The width of an X axis without the room for bars, in the unit of their distances.
double WidthOfX(const BaseGrph &chart, bool top)
{
    const AxisScale &scale = top ? chart.TopXAxis : chart.XAxis;
    return !top && chart.DailyWindowMode
               ? chart.WithoutClosedHours(scale.SavedMax) - chart.WithoutClosedHours(scale.SavedMin)
               : scale.SavedMax - scale.SavedMin;
}

// From the unit of one X axis to that of the other.
double Converted(const BaseGrph &chart, double distance, bool toTop)
{
    return distance * (WidthOfX(chart, toTop) / WidthOfX(chart, !toTop)); // exact where both are the same
}

} // namespace

void FindBarSpacing(BaseGrph &chart)
{
    if (chart.ObjectType != QCSGRAPH)
        return;
    const std::vector<SubsetRole> roles = RolesOfSubsets(chart);
    const std::vector<bool> hasBars = SubsetsWithBars(chart, roles);
    const double missing = MissingValuesOf(chart).X;
    // Of the subsets by one of the X axes, until there are enough.
    const auto distanceOf = [&](bool bars, bool topX, size_t enough) {
        const AxisScale &scale = topX ? chart.TopXAxis : chart.XAxis;
        SubsetDistances distances;
        size_t count = 0;
        for (size_t subset = 0; subset < roles.size() && count < enough; ++subset) {
            if (roles[subset].TopX != topX || hasBars[subset] != bars)
                continue;
            distances.push_back(NeighbourDistances(chart.PointCount, [&](int point) {
                const double x = chart.XAt(chart.Cell(int(subset), point));
                return x == missing                     ? std::nan("")
                       : scale.Log                      ? std::log10(x)
                       : !topX && chart.DailyWindowMode ? chart.WithoutClosedHours(x)
                                                        : x;
            }));
            count += distances.back().size();
        }
        return DistanceForBars(std::move(distances));
    };

    // A single bar stands among the points of a line.
    constexpr size_t many = 4096;
    std::optional<double> bottom = distanceOf(true, false, many), top = distanceOf(true, true, many);
    if (!bottom && !top)
        (HasBottomX(roles) ? bottom : top) = distanceOf(false, !HasBottomX(roles), 1).value_or(2);
    chart.HalfXSpacing = (bottom ? *bottom : Converted(chart, *top, false)) / 2;
    chart.HalfTopXSpacing = (top ? *top : Converted(chart, *bottom, true)) / 2;
}

double HalfBarDistance(const BaseGrph &chart, bool onlyTopX)
{
    const double half = chart.BarsByTopX ? chart.HalfTopXSpacing : chart.HalfXSpacing;
    return bool(chart.BarsByTopX) == onlyTopX ? half : Converted(chart, half, onlyTopX);
}

double HalfBarGroup(const BaseGrph &chart, bool onlyTopX)
{
    const bool isSet = std::abs(chart.BarWidth) > 0; // false for NaN, too
    return (isSet ? chart.BarWidth : HalfBarDistance(chart, onlyTopX)) / 2;
}
