// Scroll bars and wheel: one direction turns pages of subsets or moves the values of a zoomed chart, the
// other one turns pages of points or moves the X range of a zoomed SGraph. Horizontal bars exchange the
// scroll bars.
#include "graph2d/interact/Scrolling.h"
#include "chart/ChartCall.h"
#include "chart/FlagScope.h"
#include "chart/interact/Repaint.h"
#include "chart/interact/Scroll.h"
#include "chart/legend/LegendCodes.h"
#include "graph2d/core/Paging.h"
#include "graph2d/core/ZoomWindows.h"

#include <algorithm>

namespace {

void Show(BaseGrph &chart, ImageAction action, const std::function<void()> &invalidate)
{
    ChartCall call(chart);
    // Held until the function returns, so it covers the new image, the invalidation and the
    // immediate painting alike.
    const FlagScope repainting(chart.RepaintGuard);
    chart.ChangedByUser = 1;
    chart.ResetImage(action, {});
    // ResetImage may end the chart, and invalidate works on it, so this has to be asked in
    // between.
    if (!call.Alive())
        return;
    invalidate();
    // Paints at once instead of waiting for the message queue, so the image keeps up with the
    // thumb. A chart that draws into another window or has none is left out.
    if (!chart.AlternateTargetWindow && chart.HasWindow() && call.Alive())
        UpdateWindow(chart.Handle());
}

void ShowAnew(BaseGrph &chart)
{
    Show(chart, ImageAction::Full, [&] { chart.InvalidateImage(); });
}

// Everything beside the graph on the side of the legend.
RECT LegendStrip(const BaseGrph &chart)
{
    // Above and below, the strip takes the full width of the image; at the sides only the part
    // below the upper edge of the graph, down to the end of the image.
    const Extent image = chart.LogicalExtent;
    const RECT &graph = chart.GraphRect;
    switch (chart.LegendLocation) {
    case LegendAbove:
        return {0, 0, image.Width, graph.top};
    case LegendBelow:
        return {0, graph.bottom, image.Width, image.Height};
    case LegendAtLeft:
        return {0, graph.top, graph.left, image.Height};
    default:
        return {graph.right, graph.top, image.Width, image.Height};
    }
}

// Lays out the legend of the subsets that are shown now: true when the graph has to make room or gets some.
bool MovesGraph(BaseGrph &chart)
{
    if (chart.LegendStyle == LegendsInColumns) // as wide as its entries
        return true;
    // The old measures are kept before LayoutLegend replaces them. BuildVisibleSubsets has to run
    // in between, since the layout is made for the subsets of the new page.
    const auto heights = chart.LegendBandHeight;
    const int width = chart.LegendWidth;
    chart.BuildVisibleSubsets();
    chart.LayoutLegend(chart.GraphRect.right - chart.GraphRect.left);
    return chart.LegendBandHeight != heights || chart.LegendWidth != width;
}

void ShowSubsetPage(BaseGrph &chart, int page)
{
    // Set before MovesGraph, which lays out the legend for this page.
    chart.SubsetPage = page;
    // Any of these alters more than legend, graph and table, so the whole image is drawn anew.
    // MovesGraph stands last because it changes the layout and is needed only when the others do
    // not decide.
    if (chart.HistogramMode || chart.HorizontalBarMode || chart.BitmapGradientStyles || chart.DataTableMode ||
        MovesGraph(chart))
        return ShowAnew(chart);
    // Hot spots on the X axis call for a full image, though only the parts below are repainted.
    Show(chart, chart.XAxisHotSpots ? ImageAction::Full : ImageAction::LegendAndData, [&] {
        if (chart.ShowLegend)
            RepaintArea(chart, LegendStrip(chart));
        chart.InvalidateGraphArea(false);
        chart.InvalidateTableArea();
    });
}

void TakePointPage(BaseGrph &chart, int position)
{
    // With a scale above 1 a position stands for several pages, so it is kept beside the page that
    // PageAtPosition finds for it.
    if (chart.PointScrollScale > 1)
        chart.PointScrollPosition = position;
    chart.PointPage = PageAtPosition(chart, position);
}

void ShowPointPage(BaseGrph &chart, int position)
{
    TakePointPage(chart, position);
    // The quick way repaints graph, axis band and table only. A data table or a histogram does not
    // fit into that, and the host can switch it off.
    if (!chart.QuickHorizontalRepaint || chart.DataTableMode || chart.HistogramMode)
        return ShowAnew(chart);
    Show(chart, chart.XAxisHotSpots ? ImageAction::Full : ImageAction::LabelsAndData, [&] {
        chart.InvalidateGraphArea(true);
        chart.InvalidateTableArea();
    });
}

// A page moves a window by its own width.
ScrollSteps StepsOf(const ZoomWindow &window)
{
    constexpr float lineShare = 0.05f;
    // The width counts as a share of the way the window can go: 20 wide with a room of 80 gives
    // 0.25, so a page is a quarter of the bar and a line a twentieth of that. Without any room the
    // share is 0, which avoids a division by zero.
    const double width = window.Room() != 0 ? window.Width() / window.Room() : 0;
    const int page = ZoomPosition(width);
    return {.Last = ZoomPositions, .Line = ZoomPosition(width * lineShare), .Page = page, .Wheel = page / 10};
}

// Both ends of the bar show the very ends of the axes, when they are asked for.
double PlaceAt(int position, int code, bool topIsLast)
{
    // The flag itself becomes the place, 1 for the last end and 0 for the first; SB_BOTTOM gives
    // the opposite.
    if (code == SB_TOP)
        return topIsLast;
    if (code == SB_BOTTOM)
        return !topIsLast;
    return double(position) / ZoomPositions;
}

void MoveWindows(BaseGrph &chart, const std::vector<ZoomWindow> &windows, double place)
{
    // All windows get the same share of their own room, so scales with different ranges move
    // together.
    for (const ZoomWindow &window : windows)
        window.MoveTo(place);
    ShowAnew(chart);
}

void ScrollValues(BaseGrph &chart, const ScrollRole &role, const ScrollRequest &scroll)
{
    const std::vector<ZoomWindow> windows = ZoomedValueScales(chart);
    // There has to be at least one window, as front() reads it; the callers come here only while
    // the chart is zoomed.
    ScrollSteps steps = StepsOf(windows.front());
    // Lying values grow with the positions, upright ones against them.
    steps.TopIsLast = chart.HorizontalBarMode;
    Scroll(chart, role, scroll, steps, [&](int position) {
        const double place = PlaceAt(position, scroll.Code, steps.TopIsLast);
        // On an upright axis position 0 is the top of the bar and has to show the highest values,
        // so it becomes place 1. Lying bars take the place as it is.
        MoveWindows(chart, windows, steps.TopIsLast ? place : 1 - place);
    });
}

void ScrollXRange(BaseGrph &chart, const ScrollRole &role, const ScrollRequest &scroll)
{
    const std::vector<ZoomWindow> windows = ZoomedXScales(chart);
    Scroll(chart, role, scroll, StepsOf(windows.front()), [&](int position) {
        // While the X range scrolls, PointPage holds the position on the bar, not the number of a
        // page.
        chart.PointPage = position;
        MoveWindows(chart, windows, PlaceAt(position, scroll.Code, false));
    });
}

void ScrollPoints(BaseGrph &chart, const ScrollRole &role, const ScrollRequest &scroll)
{
    constexpr int leastTurn = 3; // of the wheel
    // Steps count in positions, not in points: 200 points per page at a scale of 4 make a page of
    // 50 positions, and the wheel turns 5. With 20 points at scale 1 a tenth would be 2, so
    // leastTurn makes it 3.
    const int scale = chart.PointScrollScale, page = chart.WorkingPlotSet.PointsPerPage / scale;
    const ScrollSteps steps = {.Last = scale == 1 ? LastPointPage(chart) : chart.PointScrollPositions,
                               .Page = page,
                               .Wheel = std::max(page / 10, leastTurn),
                               .NearEnd =
                                   scale > 1 && chart.PointPage != PageAtPosition(chart, scroll.Position)};
    // Clamped first, because the thumb position comes from outside and PageAtPosition should get
    // one that the bar has.
    if (scroll.Code == SB_THUMBTRACK) // the next image stands where the thumb does
        TakePointPage(chart, std::clamp(scroll.Position, steps.First, steps.Last));
    Scroll(chart, role, scroll, steps, [&](int position) { ShowPointPage(chart, position); });
}

// A host that scrolls inside a notification is not answered, or two charts that follow each other would never
// end.
void OfferToHost(BaseGrph &chart, const ScrollRole &role, int code, int thumb,
                 const std::function<void(const ScrollRequest &)> &act)
{
    if (chart.ScrollGuard)
        return;
    ChartCall call(chart);
    // Set before the host is asked, so that a scroll call out of its notification ends at the
    // check above. It is released on every way out.
    const FlagScope handling(chart.ScrollGuard);
    // Without a request from OfferScroll nothing moves.
    if (const std::optional<ScrollRequest> scroll = OfferScroll(chart, role, code, thumb))
        act(*scroll);
}

void ScrollSubsetDirection(BaseGrph &chart, int code, int thumb)
{
    if (!chart.VertScrollActive && !chart.VertZoomScrollActive)
        return;
    const ScrollRole role = {SubsetBar(chart), NotifyVertScroll};
    OfferToHost(chart, role, code, thumb, [&](const ScrollRequest &scroll) {
        // Zoomed values come before pages of subsets. The flags are read again in here because the
        // host has been asked since the first check and may have changed the chart.
        if (chart.VertZoomScrollActive && chart.Zoomed)
            return ScrollValues(chart, role, scroll);
        const ScrollSteps steps = {.Last = chart.SubsetPageCount, .Page = chart.WorkingStyle.SubsetsPerPage};
        if (chart.VertScrollActive)
            Scroll(chart, role, scroll, steps, [&](int page) { ShowSubsetPage(chart, page); });
    });
}

void ScrollPointDirection(BaseGrph &chart, int code, int thumb)
{
    if (!chart.HorzScrollActive)
        return;
    const ScrollRole role = {PointBar(chart), NotifyHorzScroll};
    OfferToHost(chart, role, code, thumb, [&](const ScrollRequest &scroll) {
        // Only a zoomed SGraph with DateZoomScroll moves its range; the other cases turn pages of
        // points, if that is still possible after the host was asked.
        if (chart.ObjectType == QCSGRAPH && chart.Zoomed && chart.DateZoomScroll)
            ScrollXRange(chart, role, scroll);
        else if (chart.HorzScrollActive)
            ScrollPoints(chart, role, scroll);
    });
}

} // namespace

void ScrollToPage(BaseGrph &chart, int page)
{
    const int scale = chart.PointScrollScale;
    // Turns a page into the position that contains it. At a scale of 4 the pages 1 to 4 give
    // position 1 and page 9 gives (9 - 1) / 4 + 1 = 3, never more than the bar has.
    ScrollToPosition(chart, scale == 1 ? page : std::min((page - 1) / scale + 1, chart.PointScrollPositions));
}

void ScrollToPosition(BaseGrph &chart, int position)
{
    // Goes the way of a released thumb, so the host is asked as it is for the user, and a call
    // from inside its own notification does nothing.
    ScrollPointDirection(chart, SB_THUMBPOSITION, position);
}

void BaseGrph::OnVScroll(int code, int thumb)
{
    (HorizontalBarMode ? ScrollPointDirection : ScrollSubsetDirection)(*this, code, thumb);
}

void BaseGrph::OnHScroll(int code, int thumb)
{
    (HorizontalBarMode ? ScrollSubsetDirection : ScrollPointDirection)(*this, code, thumb);
}

void BaseGrph::OnMouseWheel(int turn)
{
    enum { Subsets, Points, Nothing };
    // Other values than Points and Nothing turn subsets. The wheel chooses by direction of the
    // data, so horizontal bars do not exchange anything here.
    if (MouseWheelSetting != Nothing)
        (MouseWheelSetting == Points ? ScrollPointDirection : ScrollSubsetDirection)(*this, WheelCode(turn),
                                                                                     0);
}
