// Where the subsets belong: the axis of each and the scales that measure it.
#pragma once

#include "graph2d/BaseGrph.h"

#include <algorithm>
#include <vector>

// The scale that measures its X or Y values.
template <typename Chart> auto &ScaleOf(Chart &chart, const SubsetRole &role, DataCoordinate data)
{
    if (data == DataX)
        return role.TopX ? chart.TopXAxis : chart.XAxis;
    return (role.Right ? chart.RightAxis : chart.LeftAxis)[size_t(std::max(role.Axis, 0))];
}

// The role of every subset, from the lists that Reinitialize builds and from the subsets' own methods.
inline std::vector<SubsetRole> RolesOfSubsets(const BaseGrph &chart)
{
    std::vector<SubsetRole> roles(size_t(std::max(chart.SubsetCount, 0)));
    const auto mark = [&roles](const NCUIntArray &subsets, auto &&setRole) {
        for (uint32_t subset : subsets) {
            if (subset < roles.size())
                setRole(roles[subset]);
        }
    };
    for (size_t axis = 0; axis < chart.AxisSubsetLists.size(); ++axis) {
        mark(chart.AxisSubsetLists[axis], [axis](SubsetRole &role) { role.Axis = int(axis); });
        mark(chart.RightAxisSubsetLists[axis], [](SubsetRole &role) { role.Right = true; });
        mark(chart.SpecialSubsetLists[axis], [](SubsetRole &role) { role.Special = true; });
    }
    mark(chart.LastSubsets, [](SubsetRole &role) { role.TopX = true; });

    for (size_t i = 0; i < std::min(roles.size(), size_t(chart.SubsetMethods.GetSize())); ++i) {
        const SubsetMethod own = ReadSubsetMethod(chart.SubsetMethods[int(i)]);
        roles[i].Right |= own.Right;
        roles[i].TopX |= own.TopX;
    }
    return roles;
}

// Whether the bottom X axis measures any of them. They all belong to the top one otherwise.
inline bool HasBottomX(const std::vector<SubsetRole> &roles)
{
    return std::any_of(roles.begin(), roles.end(), [](const SubsetRole &role) { return !role.TopX; });
}

// Comparison subsets have a method of their own, unless the user wants them like the others or each subset
// has one.
inline bool HasComparisonMethod(const BaseGrph &chart, bool isSpecial)
{
    return isSpecial && !chart.WorkingPlotSet.ComparisonAsNormal && chart.SubsetMethods.IsEmpty();
}

// How a subset is drawn: by its own method, or by that of its axis where none has one.
inline PlotMethod ChosenMethod(const BaseGrph &chart, int subset, const SubsetRole &role)
{
    const NCUIntArray &own = chart.SubsetMethods;
    return own.IsEmpty() ? PlotMethod(chart.ChosenPlotSet().AxisMethod[size_t(std::max(role.Axis, 0))])
                         : ReadSubsetMethod(own[subset]).Method;
}

// Whether a subset is drawn in such a way: by its own method, or by that of the axes where none has one.
template <typename Methods, typename Is>
bool AnyMethod(const BaseGrph &chart, const Methods &ofAxes, const Is &is)
{
    const auto fits = [&is](uint32_t stored) { return is(ReadSubsetMethod(stored).Method); };
    const NCUIntArray &own = chart.SubsetMethods;
    return own.IsEmpty() ? std::any_of(ofAxes.begin(), ofAxes.end(), fits)
                         : std::any_of(own.begin(), own.end(), fits);
}
