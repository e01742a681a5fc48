// The scales that an image shows, and what they say at one of its places.
#pragma once

#include "graph2d/BaseGrph.h"

#include <algorithm>
#include <optional>

// The right scale counts where there is no left one. By drawing position.
inline AxisSide ShownSide(const BaseGrph &chart, size_t position)
{
    return chart.LeftDrawn[position].Used || !chart.RightDrawn[position].Used ? AxisSide::Left
                                                                              : AxisSide::Right;
}

// The top one counts where no subset belongs to the bottom one. In polar charts it is no X scale.
inline bool ShowsOnlyTopX(const BaseGrph &chart)
{
    return chart.TopXDrawn.Used && !chart.XDrawn.Used && chart.ObjectType != QCPGRAPH;
}
inline const DrawnScale &ShownXScale(const BaseGrph &chart)
{
    return ShowsOnlyTopX(chart) ? chart.TopXDrawn : chart.XDrawn;
}

// In date mode an SGraph shows numbers as long as its X axis has no dates: before the first data of a live
// chart, or for times alone. The room beside its bars may reach before the first date.
inline bool HasDates(const BaseGrph &chart)
{
    constexpr double firstDate = 2; // 1 January 1900
    const AxisScale &x = chart.XAxis;
    return chart.DateTimeMode &&
           (chart.ObjectType != QCSGRAPH || (x.SavedMin >= 0 && x.SavedMax >= firstDate));
}

// The classes of a histogram are numbers, whatever its points are, and a table alone has no axis.
inline bool ShowsDates(const BaseGrph &chart)
{
    return HasDates(chart) && !chart.HistogramMode && chart.WorkingStyle.GraphTableDisplay != TableOnly;
}

// A top X axis that no subset belongs to repeats the dates of the one below.
inline bool RepeatsDates(const BaseGrph &chart)
{
    const auto isMeasuredByTop = [](uint32_t method) { return ReadSubsetMethod(method).TopX; };
    return chart.ObjectType == QCSGRAPH && ShowsDates(chart) && chart.TopXDrawn.Used &&
           chart.LastSubsets.IsEmpty() &&
           std::none_of(chart.SubsetMethods.begin(), chart.SubsetMethods.end(), isMeasuredByTop);
}

// 0 for an axis that is not shown.
inline int PositionOfAxis(const BaseGrph &chart, int axis)
{
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        if (int(chart.VisibleAxes[i]) == axis)
            return i;
    }
    return 0;
}

// The band that shows a subset.
inline std::optional<int> PositionOfSubset(const BaseGrph &chart, int subset)
{
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        if (chart.VisibleAxisSubsets[size_t(i)].Contains(uint32_t(subset)))
            return i;
    }
    return std::nullopt;
}

struct ShownPlace {
    size_t Position; // of the band
    AxisSide Side;
    bool TopX; // the top X axis counts where there is no bottom one
    double X = 0, Y = 0;
};

// The values of a place in the image; none where a Smith chart is infinite.
std::optional<ShownPlace> ReadShownScales(const BaseGrph &chart, POINT at);

// The same by scales of the caller's choice. X and Y are logical units, and dates are those of the data.
// False over no value axis.
bool ReadPlace(const BaseGrph &chart, GraphPlace &place, AxisSide side, bool topX);
