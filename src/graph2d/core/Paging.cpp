// Charts that show some subsets or points at a time: the positions of their scroll bars, and what a position
// shows. The bars move a zoomed range, too.
#include "graph2d/core/Paging.h"
#include "chart/Rounding.h"
#include "graph2d/core/ZoomWindows.h"

#include <algorithm>
#include <optional>

namespace {

// A scroll bar runs from 1 to its last position; without one it is hidden.
struct ScrollBar {
    int Last = 0;
    int Position = 0;
    int Page = 1;        // positions that are seen at once
    bool Drifts = false; // as the place of a zoomed range does in growing data
};

void SetScrollBar(const BaseGrph &chart, int bar, const ScrollBar &state)
{
    if (!chart.HasWindow())
        return;
    SetScrollRange(chart.Handle(), bar, state.Last ? 1 : 0, state.Last, state.Page, state.Drifts);
    if (state.Last)
        SetScrollPos(chart.Handle(), bar, state.Position);
}

// While subsets scroll, the chosen ones stay on every page.
std::vector<bool> StayingSubsets(BaseGrph &chart)
{
    std::vector<bool> staying(size_t(chart.SubsetCount));
    for (uint32_t subset : chart.ChosenPlotSet().RandomSubsetsToGraph) {
        if (subset < staying.size())
            staying[subset] = true;
    }
    return staying;
}

ScrollBar PrepareSubsetPages(BaseGrph &chart)
{
    int &perPage = chart.WorkingStyle.SubsetsPerPage;
    const std::vector<bool> staying = StayingSubsets(chart);
    const int moving = CountMovingSubsets(chart);
    perPage = std::min(perPage, moving);
    chart.SubsetPageCount = moving - perPage + 1;

    for (int subset = 0; chart.SubsetPageStarts.GetSize() < chart.SubsetPageCount; ++subset) {
        if (subset >= chart.SubsetCount || !staying[size_t(subset)])
            chart.SubsetPageStarts.Add(uint32_t(subset));
    }
    return {chart.SubsetPageCount, chart.SubsetPage, perPage};
}

// A window as wide as its axis fills the bar.
int PageOf(const ZoomWindow &window)
{
    return TruncToInt(window.Width() / window.Room() * ZoomPositions);
}

// The top of the bar shows the highest values.
ScrollBar PrepareValueZoom(BaseGrph &chart)
{
    const ZoomWindow window = ZoomedValueScales(chart).front();
    const double place = chart.HorizontalBarMode ? window.Place() : 1 - window.Place();
    return {.Last = ZoomPositions, .Position = ZoomPosition(place), .Page = PageOf(window), .Drifts = true};
}

ScrollBar PrepareXZoom(BaseGrph &chart)
{
    const ZoomWindow window = ZoomedXScales(chart).front();
    chart.PointPage = ZoomPosition(window.Place());
    return {.Last = ZoomPositions, .Position = chart.PointPage, .Page = PageOf(window), .Drifts = true};
}

// A scroll bar has room for 32000 positions; with more pages each position stands for several points.
ScrollBar PreparePointPages(BaseGrph &chart)
{
    constexpr int mostPositions = 32000, largestScale = 250;
    const int points = chart.PointCount, perPage = chart.WorkingPlotSet.PointsPerPage;
    const int lastPage = LastPointPage(chart);
    int scale = 1;
    if (chart.ObjectType == QCGRAPH && lastPage > mostPositions) {
        for (scale = 2; scale < largestScale && points / scale >= mostPositions;)
            ++scale;
    }
    const int positions = scale == 1 ? lastPage : points / scale - perPage / scale + 1;
    const bool positionHolds = chart.PointScrollPosition != 0 && chart.PointScrollPositions == positions;
    chart.PointScrollScale = scale;
    chart.PointScrollPositions = positions;

    if (chart.PointPage == 1 && chart.GoToLastPointPage == 1)
        chart.PointPage = lastPage;
    chart.PointPage = std::clamp(chart.PointPage, 1, lastPage);
    if (scale == 1)
        return {positions, chart.PointPage, perPage};
    if (chart.PointPage == 1)
        chart.PointScrollPosition = 1;
    else if (chart.PointPage == lastPage)
        chart.PointScrollPosition = positions;
    else if (!positionHolds)
        chart.PointScrollPosition = std::min((chart.PointPage - 1) / scale + 1, positions);
    return {positions, chart.PointScrollPosition, perPage / scale};
}

} // namespace

int CountMovingSubsets(BaseGrph &chart)
{
    const std::vector<bool> staying = StayingSubsets(chart);
    int moving = int(std::count(staying.begin(), staying.end(), false));
    for (uint32_t subset : chart.SpecialSubsetLists[0])
        moving -= subset < staying.size() && !staying[subset];
    return moving;
}

int PageAtPosition(const BaseGrph &chart, int position)
{
    if (chart.PointScrollScale == 1 || position <= 1)
        return position;
    if (position >= chart.PointScrollPositions)
        return LastPointPage(chart);
    return (position - 1) * chart.PointScrollScale + 1;
}

void BaseGrph::PreparePages()
{
    SubsetPageStarts.RemoveAll();
    SubsetPageCount = 0;
    VertScrollActive = WorkingStyle.SubsetsPerPage >= 1;
    const bool hasZoomedRange = Zoomed && ObjectType != QCPGRAPH; // a polar zoom leaves the radii as they are
    VertZoomScrollActive = !VertScrollActive && VertZoomScroll && hasZoomedRange;
    if (VertZoomScrollActive)
        SetScrollBar(*this, SubsetBar(*this), PrepareValueZoom(*this));
    else
        SetScrollBar(*this, SubsetBar(*this), VertScrollActive ? PrepareSubsetPages(*this) : ScrollBar{});

    const bool zoomedSGraph = ObjectType == QCSGRAPH && Zoomed;
    const bool movesXZoom = zoomedSGraph && DateZoomScroll;
    const bool pages = !WorkingPlotSet.RandomPointsOn && WorkingPlotSet.PointsPerPage != PointCount;
    HorzScrollActive = movesXZoom || pages;
    if (movesXZoom)
        SetScrollBar(*this, PointBar(*this), PrepareXZoom(*this));
    else if (pages)
        SetScrollBar(*this, PointBar(*this), PreparePointPages(*this));
    else if (!zoomedSGraph) // the host may use the bar of a zoomed one
        SetScrollBar(*this, PointBar(*this), {});

    if (VertScrollActive)
        BuildVisibleSubsets();
}

void BaseGrph::BuildVisibleSubsets()
{
    // The user moves the bar, so it knows the page as long as there is one.
    if (HasWindow())
        SubsetPage = GetScrollPos(Handle(), SubsetBar(*this));
    PageSubsetList.RemoveAll();
    const std::vector<bool> staying = StayingSubsets(*this);
    int subset = int(SubsetPageStarts[SubsetPage - 1]);
    for (int left = WorkingStyle.SubsetsPerPage; left > 0 && subset < SubsetCount; ++subset) {
        if (staying[size_t(subset)])
            continue;
        PageSubsetList.Add(uint32_t(subset));
        --left;
    }
    for (uint32_t chosen : ChosenPlotSet().RandomSubsetsToGraph)
        PageSubsetList.Add(chosen);
    VisibleAxisSubsets[0] = PageSubsetList; // only a single axis has pages
}

void BaseGrph::BuildVisiblePoints()
{
    if (ObjectType != QCGRAPH)
        return;
    const int perPage = WorkingPlotSet.PointsPerPage;
    if (HorzScrollActive) {
        if (HasWindow() && (PointScrollScale == 1 || PointPage <= 1))
            PointPage = PageAtPosition(*this, GetScrollPos(Handle(), PointBar(*this)));
        PointPage = std::clamp(PointPage, 1, std::max(LastPointPage(*this), 1));
        PagePointList.RemoveAll();
        for (int i = 0; i < perPage; ++i)
            PagePointList.Add(uint32_t(PointPage - 1 + i));
    }
    XDrawn.Min = 1 - PointAxisPad;
    XDrawn.Max = perPage + PointAxisPad;
}
