/*
 * Turns two corners in the image into a part of the scales, and either shows that part or notes
 * its values for the host. The corners pick a run of axis positions and become shares from 0 to 1,
 * which CutOut applies to Min and Width of a scale; both ways use these steps. ZoomInto checks the
 * box before it changes the chart, then writes band heights, the list of shown axes, the zoom
 * windows and, for a Graph, the page of points. ShowPoints has to run before Zoomed is set,
 * because it saves the paging that LeaveZoom restores.
 */
#include "graph2d/interact/Zoom.h"

#include "chart/ChartCall.h"
#include "chart/Rounding.h"
#include "graph2d/core/ShownScales.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

// Parts of a length, from 0 to 1.
struct Shares {
    double Low = 0;
    double High = 1;
};

double ShareOf(int place, int from, int to)
{
    // from may be the larger one, as on upright value axes, which start at the bottom:
    // ShareOf(150, 200, 100) is 0.5. Places outside give 0 or 1, and a length of zero gives 0
    // instead of a division by it.
    return to == from ? 0 : std::clamp((double(place) - from) / (to - from), 0.0, 1.0);
}

double XShare(const BaseGrph &chart, POINT at)
{
    const RECT &graph = chart.GraphRect;
    return chart.HorizontalBarMode ? ShareOf(at.y, graph.top, graph.bottom)
                                   : ShareOf(at.x, graph.left, graph.right);
}

double ValueShare(const BaseGrph &chart, int position, POINT at)
{
    const RECT &band = chart.AxisRects[size_t(position)];
    return chart.HorizontalBarMode ? ShareOf(at.x, chart.GraphRect.left, chart.GraphRect.right)
                                   : ShareOf(at.y, band.bottom, band.top);
}

Shares XShares(const BaseGrph &chart, const ZoomCorners &corners)
{
    if (!ZoomsX(chart))
        return {};
    return {XShare(chart, corners.Lowest), XShare(chart, corners.Highest)};
}

// In the unit of the axis: a logarithm on logarithmic ones.
Range CutOut(const DrawnScale &scale, const Shares &shares)
{
    // Min 10 and Width 40 with the shares 0.25 and 0.75 give 20 to 40.
    return {scale.Min + shares.Low * scale.Width, scale.Min + shares.High * scale.Width};
}

void SetWindow(DrawnScale &scale, const Range &window)
{
    scale.ZoomMin = window.Min;
    scale.ZoomMax = window.Max;
}

// Ends that look the same in the numbers of the axis cannot be told apart.
bool IsThin(const BaseGrph &chart, const Range &window, int exponent)
{
    const bool small = std::abs(window.Min) < 1 && std::abs(window.Max) < 1;
    const double width = std::abs(window.Max - window.Min);
    // A window from 5 to 5.02 with the exponent 3 is 0.00002 wide in the numbers of the axis, less
    // than 0.00003, and so it is thin. With the exponent 0 it is not.
    return width * (chart.ScaleDataInPlace ? 1 : std::pow(10.0, -exponent)) <= (small ? 5e-6 : 3e-5);
}

bool SharesBand(const BaseGrph &chart, int position, int other)
{
    return chart.AxisRects[size_t(position)].bottom == chart.AxisRects[size_t(other)].bottom;
}

// The positions of the axes that a box meets. A box that reaches a little into the next band does not mean
// it.
struct Positions {
    int First;
    int Last;
};
std::optional<Positions> FindBands(const BaseGrph &chart, const ZoomCorners &corners)
{
    constexpr float slackShare = 0.04f;
    const int slack = TruncToInt(chart.LogicalExtent.Height * slackShare),
              last = chart.VisibleAxes.GetSize() - 1;
    if (chart.HorizontalBarMode || !ZoomsValues(chart))
        return Positions{0, last};
    Positions found = {0, 0};
    // With a slack of 20, a first band that ends at 300 is left out when the box starts below 280.
    while (found.First < last && corners.Highest.y > chart.AxisRects[size_t(found.First)].bottom - slack)
        ++found.First;
    while (found.Last < last && corners.Lowest.y > chart.AxisRects[size_t(found.Last) + 1].top + slack)
        ++found.Last;
    while (found.Last < last && SharesBand(chart, found.Last, found.Last + 1)) // a group of axes
        ++found.Last;
    // A box that stays within the slack on both sides of a border, as from 285 to 310 around 300,
    // moves First to 1 and leaves Last at 0: it means no band.
    return found.First <= found.Last ? std::optional(found) : std::nullopt;
}

// Axes that share a band lose the same part of their ranges.
Shares SharesAt(const BaseGrph &chart, int position, const Positions &bands, const ZoomCorners &corners)
{
    // The top band loses what is above the box, the bottom band what is below it, and bands
    // between keep 0 to 1. In a single band both cuts apply.
    Shares shares;
    if (ZoomsValues(chart) && SharesBand(chart, position, bands.First))
        shares.High = ValueShare(chart, position, corners.Highest);
    if (ZoomsValues(chart) && SharesBand(chart, position, bands.Last))
        shares.Low = ValueShare(chart, position, corners.Lowest);
    return shares;
}

void SetValueWindows(BaseGrph &chart, const Positions &bands, const ZoomCorners &corners)
{
    const bool oneBand = SharesBand(chart, bands.First, bands.Last);
    // Emptied first because its size is the slot written below: windows are packed from slot 0 in
    // the order of ZoomAxes, so positions 2 and 3 go to slots 0 and 1. Both sides of an axis need
    // the same slot, so Add comes after them.
    chart.ZoomAxes.RemoveAll();
    for (int position = bands.First; position <= bands.Last; ++position) {
        const int axis = int(chart.VisibleAxes[position]);
        const Shares shares = SharesAt(chart, position, bands, corners);
        for (const AxisSide side : {AxisSide::Left, AxisSide::Right}) {
            auto &scales = side == AxisSide::Right ? chart.RightDrawn : chart.LeftDrawn;
            const DrawnScale &scale = scales[size_t(position)];
            const Range window = CutOut(scale, shares);
            const bool thin =
                oneBand && IsThin(chart, window, scale.Log ? 0 : chart.NumberExponent(axis, side));
            SetWindow(scales[size_t(chart.ZoomAxes.GetSize())], thin ? Range{scale.Min, scale.Max} : window);
        }
        chart.ZoomAxes.Add(uint32_t(axis));
    }
}

// Each band keeps the height that its part of the box had, beside its legend and tables. While the same bands
// are shown, only the first one can become lower.
void ShareHeight(BaseGrph &chart, const Positions &bands, const ZoomCorners &corners)
{
    const NCFloatArray before =
        chart.ZoomAxisProportions.IsEmpty() ? chart.DrawnAxisProportions : chart.ZoomAxisProportions;
    std::vector<float> heights;
    float whole = 0;
    for (int position = bands.First; position <= bands.Last; ++position) {
        if (position > bands.First && SharesBand(chart, position, position - 1))
            continue;
        const RECT &plot = chart.AxisRects[size_t(position)], &band = chart.AxisFrameRect[size_t(position)];
        const Shares shares = SharesAt(chart, position, bands, corners);
        const int plotHeight = plot.bottom - plot.top, bandHeight = band.bottom - band.top;
        // The height beside the plot stays: half of a plot of 200 in a band of 250 needs 100 + 50
        // = 150.
        heights.push_back(float((shares.High - shares.Low) * plotHeight + bandHeight - plotHeight));
        whole += float(bandHeight);
    }
    for (size_t i = 0; i < heights.size(); ++i) {
        heights[i] /= whole;
        if (heights.size() > 1 && size_t(before.GetSize()) == heights.size())
            heights[i] = i == 0 ? std::min(heights[i], before[0]) : std::max(heights[i], before[int(i)]);
    }
    // The parts need not add up to 1 yet. Two bands of 250 with shares of 0.5, the first one cut
    // to 150, leave 0.3 and 0.5; divided by the sum of 0.8 they become 0.375 and 0.625.
    const float sum = std::accumulate(heights.begin(), heights.end(), 0.0f);
    chart.ZoomAxisProportions.RemoveAll();
    for (const float height : heights)
        chart.ZoomAxisProportions.Add(height / sum);
}

void SetXWindows(BaseGrph &chart, const Shares &shares)
{
    const Range window = CutOut(chart.XDrawn, shares);
    const bool thin = HasDates(chart)
                          ? window.Min == window.Max
                          : !chart.XAxis.CustomNumbers &&
                                IsThin(chart, window, chart.XDrawn.Log ? 0 : chart.XAxis.Exponent);
    const Shares kept = thin ? Shares{} : shares;
    // The same shares go to the lower, upper and extra scales, each with its own Min and Width, so
    // they stay aligned. ExtraTopDrawn needs at least as many entries as ExtraDrawn.
    for (DrawnScale *scale : {&chart.XDrawn, &chart.TopXDrawn})
        SetWindow(*scale, CutOut(*scale, kept));
    for (size_t i = 0; i < chart.ExtraDrawn.size(); ++i) {
        SetWindow(chart.ExtraDrawn[i], CutOut(chart.ExtraDrawn[i], kept));
        SetWindow(chart.ExtraTopDrawn[i], CutOut(chart.ExtraTopDrawn[i], kept));
    }
}

// A Graph shows whole points: those between the corners, as a page.
struct PointRange {
    int First;
    int Count;
};
PointRange PointsIn(const BaseGrph &chart, const Shares &shares)
{
    const Range window = CutOut(chart.XDrawn, shares);
    // Rounded inwards: 2.3 to 6.8 holds the points 3 to 6. Between 2.3 and 2.8 there is no point
    // and Count becomes 0, so ZoomInto checks it before ShowPoints.
    const int first = std::max(TruncToInt(std::ceil(window.Min)), 1);
    const int last = std::min(TruncToInt(std::floor(window.Max)), chart.VisiblePointList->GetSize());
    return {first, last - first + 1};
}

void ShowPoints(BaseGrph &chart, const PointRange &points)
{
    // A zoom within a zoom must not replace the paging from before the first one.
    if (!chart.Zoomed)
        chart.SavedPaging = {chart.PointPage, chart.DefaultPlotSet.PointsPerPage,
                             chart.CustomPlotSet.PointsPerPage};
    // While scrolling is active, points.First counts from the shown page: point 3 on a page that
    // starts at 11 is point 13.
    chart.PointPage = (chart.HorzScrollActive ? chart.PointPage : 1) + points.First - 1;
    chart.PointScrollPosition = 0;
    chart.DefaultPlotSet.PointsPerPage = chart.CustomPlotSet.PointsPerPage = points.Count;
}

// A host reads them with the values of the box.
void TellAxes(BaseGrph &chart, const Positions &bands)
{
    chart.ZoomTopAxis = int(chart.VisibleAxes[bands.First]);
    chart.ZoomBottomAxis = int(chart.VisibleAxes[bands.Last]);
}

double ValueAt(const DrawnScale &scale, double share)
{
    // Two equal shares make a window without width, whose Min is the value at that place. On a
    // logarithmic scale with Min 0 and Width 4, the share 0.5 gives 2, and so 100.
    const double value = CutOut(scale, {share, share}).Min;
    return scale.Log ? std::pow(10.0, value) : value;
}

} // namespace

void ZoomInto(BaseGrph &chart, const ZoomCorners &corners)
{
    constexpr int leastPoints = 3;
    const std::optional<Positions> bands = FindBands(chart, corners);
    const Shares across = XShares(chart, corners);
    const bool choosesPoints = chart.ObjectType == QCGRAPH && ZoomsX(chart);
    if (!bands || (choosesPoints && PointsIn(chart, across).Count < leastPoints))
        return;

    TellAxes(chart, *bands);
    ShareHeight(chart, *bands, corners);
    SetValueWindows(chart, *bands, corners);
    if (choosesPoints)
        ShowPoints(chart, PointsIn(chart, across));
    SetXWindows(chart, across);

    ChartCall call(chart);
    chart.Zoomed = 1;
    chart.ChangedByUser = 1;
    chart.RefreshAfterUserChange();
    if (call.Alive())
        chart.NotifyParent(NotifyZoomDone);
}

void MeasureZoom(BaseGrph &chart, const ZoomCorners &corners)
{
    const std::optional<Positions> bands = FindBands(chart, corners);
    if (!bands)
        return;
    TellAxes(chart, *bands);
    // A box over several bands ends on two scales: its high end is read in the first band, its low
    // end in the last one. The ends are not sorted, so Min can exceed Max for a line.
    const auto measure = [&](const DrawnScale &highest, const DrawnScale &lowest, const Shares &shares) {
        return Range{ValueAt(lowest, shares.Low), ValueAt(highest, shares.High)};
    };
    const Shares across = XShares(chart, corners);
    const Shares up = {SharesAt(chart, bands->Last, *bands, corners).Low,
                       SharesAt(chart, bands->First, *bands, corners).High};
    const size_t first = size_t(bands->First), last = size_t(bands->Last);
    chart.SavedRange1 = measure(chart.XDrawn, chart.XDrawn, across);
    chart.SavedRange2 = measure(chart.LeftDrawn[first], chart.LeftDrawn[last], up);
    chart.SavedRange3 = measure(chart.RightDrawn[first], chart.RightDrawn[last], up);
    chart.SavedRange4 = measure(chart.TopXDrawn, chart.TopXDrawn, across);
    if (chart.ObjectType == QCSGRAPH && chart.DailyWindowMode)
        chart.SavedRange1 = {chart.WithClosedHours(chart.SavedRange1.Min),
                             chart.WithClosedHours(chart.SavedRange1.Max)};
    if (chart.ObjectType == QCGRAPH && chart.HorzScrollActive) {
        chart.SavedRange1.Min += chart.PointPage - 1; // points count from the first one of the chart
        chart.SavedRange1.Max += chart.PointPage - 1;
    }
}

void LeaveZoom(BaseGrph &chart)
{
    // Without a zoom, SavedPaging holds nothing to go back to, or the values of an earlier zoom.
    if (!chart.Zoomed)
        return;
    chart.Zoomed = 0;
    const bool pagesPoints = chart.ObjectType == QCGRAPH;
    if (pagesPoints && ZoomsX(chart)) {
        chart.PointPage = chart.SavedPaging[0];
        chart.DefaultPlotSet.PointsPerPage = chart.SavedPaging[1];
        chart.CustomPlotSet.PointsPerPage = chart.SavedPaging[2];
    }
}
