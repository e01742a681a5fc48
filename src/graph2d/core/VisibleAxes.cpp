// Which axes an image shows, with which subsets, and how they share its height. A zoom across the graph keeps
// the axes that it met.
#include "graph2d/core/ScaleRange.h"
#include "graph2d/core/SubsetRoles.h"

#include <algorithm>
#include <numeric>

namespace {

// Lists the subsets in use under their axis, in the order of SubsetsInUse, which must be set.
// Subsets with a negative axis or without a role are left out.
std::array<std::vector<uint32_t>, 6> SubsetsByAxis(const BaseGrph &chart)
{
    const std::vector<SubsetRole> roles = RolesOfSubsets(chart);
    std::array<std::vector<uint32_t>, 6> subsets;
    for (uint32_t subset : *chart.SubsetsInUse) {
        if (subset < roles.size() && roles[subset].Axis >= 0)
            subsets[size_t(roles[subset].Axis)].push_back(subset);
    }
    return subsets;
}

void SetZoomWindow(DrawnScale &drawn, const Range &window)
{
    drawn.ZoomMin = window.Min;
    drawn.ZoomMax = window.Max;
}

// While only X is zoomed, the axes follow the subsets in use and show their whole ranges.
void FollowSubsets(BaseGrph &chart, const std::array<std::vector<uint32_t>, 6> &subsets)
{
    chart.ZoomAxes.RemoveAll();
    chart.ZoomAxisProportions.RemoveAll();
    float sum = 0;
    for (size_t axis = 0; axis < subsets.size(); ++axis) {
        if (subsets[axis].empty())
            continue;
        // Drawn scales are filled without gaps: if axes 0 and 2 have subsets, they take slots 0
        // and 1. The slot is read before the axis is added, because adding changes the count.
        const size_t slot = size_t(chart.ZoomAxes.GetSize());
        DrawnScale &left = chart.LeftDrawn[slot], &right = chart.RightDrawn[slot];
        SetZoomWindow(left, {chart.LeftAxis[axis].RangeMin, chart.LeftAxis[axis].RangeMax});
        SetZoomWindow(right, {chart.RightAxis[axis].RangeMin, chart.RightAxis[axis].RangeMax});
        // The stacked side shows sums, which the range of the single subsets does not cover, so
        // its window is replaced.
        if (chart.StackedSide && int(axis) == chart.StackedAxis)
            SetZoomWindow(chart.StackedSide == StackAtRight ? right : left, RangeOfStack(chart));
        chart.ZoomAxes.Add(uint32_t(axis));
        sum += chart.AxisProportions[int(axis)];
    }
    // Scales the shares of the remaining axes to a sum of 1: of 0.5, 0.3 and 0.2, axes 0 and 2 get
    // about 0.71 and 0.29. Groups get no zoomed shares here.
    if (sum > 0 && chart.AxisGroupCounts.IsEmpty()) {
        for (uint32_t axis : chart.ZoomAxes)
            chart.ZoomAxisProportions.Add(chart.AxisProportions[int(axis)] / sum);
    }
}

void ListGroups(BaseGrph &chart)
{
    chart.VisibleGroups.RemoveAll();
    for (NCUIntArray &axes : chart.VisibleGroupAxes)
        axes.RemoveAll();
    for (size_t group = 0; group < chart.AxisGroupLists.size() && !chart.AxisGroupCounts.IsEmpty(); ++group) {
        // A group without visible axes adds nothing to its list and is not counted, so the next
        // group reuses the slot.
        NCUIntArray &shown = chart.VisibleGroupAxes[size_t(chart.VisibleGroups.GetSize())];
        for (uint32_t axis : chart.VisibleAxes) {
            if (chart.AxisGroupLists[group].Contains(axis))
                shown.Add(axis);
        }
        if (!shown.IsEmpty())
            chart.VisibleGroups.Add(uint32_t(group));
    }
}

// One for each axis or group. Groups beyond the last axis do not count, empty ones before it keep their
// number.
int CountBands(const BaseGrph &chart)
{
    if (chart.AxisGroupCounts.IsEmpty())
        return chart.AxisSubsetCounts.GetSize();
    int groups = int(chart.AxisGroupLists.size());
    while (groups > 0 && chart.AxisGroupLists[size_t(groups - 1)].IsEmpty())
        --groups;
    return groups;
}

// Shares that do not fit the bands are replaced by equal ones.
void CheckProportions(BaseGrph &chart)
{
    NCFloatArray &shares = chart.AxisProportions;
    const int bands = CountBands(chart);
    const float sum = std::accumulate(shares.begin(), shares.end(), 0.0f);
    // The sum may be off by a hundredth from rounding. A single band with share 1 fails the upper
    // limit, but the equal share that replaces it is 1 again.
    const bool valid = shares.GetSize() == bands && sum >= 0.99f && sum <= 1.01f &&
                       std::all_of(shares.begin(), shares.end(),
                                   [](float share) { return share >= 0.05f && share <= 0.95f; });
    if (valid)
        return;
    shares.RemoveAll();
    for (int i = 0; i < bands; ++i)
        shares.Add(1.0f / float(bands));
}

// Runs after CheckProportions, which leaves one share for each band. Zoomed shares come first,
// provided that their number matches the bands shown.
void DivideHeight(BaseGrph &chart)
{
    const NCUIntArray &shown = chart.AxisGroupCounts.IsEmpty() ? chart.VisibleAxes : chart.VisibleGroups;
    const NCFloatArray &zoomed = chart.ZoomAxisProportions;
    if (chart.Zoomed && !zoomed.IsEmpty() && zoomed.GetSize() == shown.GetSize()) {
        chart.DrawnAxisProportions = zoomed;
        return;
    }
    if (shown.GetSize() == chart.AxisProportions.GetSize()) {
        chart.DrawnAxisProportions = chart.AxisProportions;
        return;
    }
    // Hidden bands give their height to the others in proportion: with shares 0.5, 0.25 and 0.25,
    // hiding the last leaves 2/3 and 1/3.
    float sum = 0;
    for (uint32_t band : shown)
        sum += chart.AxisProportions[int(band)];
    chart.DrawnAxisProportions.RemoveAll();
    for (uint32_t band : shown)
        chart.DrawnAxisProportions.Add(chart.AxisProportions[int(band)] / sum);
}

} // namespace

// Rebuilds the visible axes, their subsets, the groups and the shares of the height. False means
// that the zoom left no axis to show; VisibleAxes is then empty, while groups and shares keep
// their earlier state.
bool BaseGrph::ListVisibleAxes()
{
    const auto subsets = SubsetsByAxis(*this);
    VisibleAxes.RemoveAll();
    for (NCUIntArray &list : VisibleAxisSubsets)
        list.RemoveAll();
    // One group of fewer than two axes divides nothing, so the chart is treated as having no
    // groups.
    if (AxisGroupCounts.GetSize() == 1 && AxisGroupCounts[0] < 2)
        AxisGroupCounts.RemoveAll();

    const bool choosesAxes = Zoomed && ObjectType != QCPGRAPH; // a polar zoom shows a part of all
    if (!choosesAxes)
        ZoomAxisProportions.RemoveAll();
    else if (ZoomDirection == ZoomAcross)
        FollowSubsets(*this, subsets);
    else if (AxisSubsetCounts.GetSize() == 1)
        ZoomAxes = {0};

    // Takes an axis once, and only if it has subsets in use. Its subset list must go in before the
    // axis is added, as the count of visible axes is the slot of both.
    const auto show = [&](uint32_t axis) {
        if (axis >= subsets.size() || subsets[axis].empty() || VisibleAxes.Contains(axis))
            return;
        VisibleAxisSubsets[size_t(VisibleAxes.GetSize())].SetFromBuffer(subsets[axis].data(),
                                                                        int(subsets[axis].size()));
        VisibleAxes.Add(axis);
    };
    // With KeepZoomOnEmpty the chosen axes are passed over and each axis with subsets is shown in
    // order of number.
    if (choosesAxes && !KeepZoomOnEmpty && !ZoomAxes.IsEmpty()) {
        std::for_each(ZoomAxes.begin(), ZoomAxes.end(), show);
    } else {
        for (uint32_t axis = 0; axis < subsets.size(); ++axis)
            show(axis);
    }
    if (VisibleAxes.IsEmpty() && Zoomed && !KeepZoomOnEmpty)
        return false;
    // The order matters: the groups are built from the visible axes, and the division needs both
    // the groups and checked shares.
    ListGroups(*this);
    CheckProportions(*this);
    DivideHeight(*this);
    return true;
}
