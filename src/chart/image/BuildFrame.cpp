/*
 * Guards image builds and composes the image of a chart that shows one scene. RunImageBuild
 * refuses nested builds, reinitialises a marked chart, runs the build and releases the image if it
 * fails. BuildSceneImage runs inside it: it begins the image, lays out titles, tables and scene,
 * then draws from the graph area outwards. The steps share GraphRect, which each layout step
 * narrows, and SceneRoom, which keeps the room for later partial builds.
 */
#include "chart/image/BuildFrame.h"

#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "chart/text/TextHeight.h"

#include <algorithm>

namespace {

Diagnostic ForcedReinitialize(const RBaseEnt &chart)
{
    switch (chart.ObjectType) {
    case QCGRAPH:
        return Diagnostic::ForcedGraphReinitialize;
    case QCSGRAPH:
    case QCPGRAPH:
        return Diagnostic::ForcedSGraphReinitialize;
    default:
        return Diagnostic::ForcedPieReinitialize;
    }
}

// What holds for one build only. Every way out ends it, so that the next image starts clean.
class BuildScope {
public:
    // RunImageBuild tests the flag before it makes this object; after that the test would refuse
    // its own build.
    explicit BuildScope(RBaseEnt &target) : chart(target) { chart.BuildInProgress = 1; }
    ~BuildScope()
    {
        chart.BuildInProgress = 0;
        chart.DataClippingSuspended = 0;
        chart.SharedGdiCaches = 0;
    }
    BuildScope(const BuildScope &) = delete;
    BuildScope &operator=(const BuildScope &) = delete;

private:
    RBaseEnt &chart;
};

// Sets a lower limit for the next round of LayOut. False leaves the limit as it is and ends the
// loop, so the last layout stands even if the scene does not fit.
bool TakeSmallerTexts(RBaseEnt &chart)
{
    const int smaller = SmallerHeight(chart.TextSize.Height);
    if (smaller < LegibleHeight)
        return false;
    chart.TextHeightLimit = smaller;
    return true;
}

// The frame of the graph area and its shadow stand inside the image, whatever is missing around them.
void TakeMargins(RBaseEnt &chart)
{
    RECT &graph = chart.GraphRect;
    // A text height of 42 gives 8. The top is only raised to that margin if it lies above it,
    // while the other sides move in by it; right and bottom also give up the depth of the shadow.
    const int margin = std::max(chart.TextSize.Height / 5, 1);
    graph.left += margin;
    graph.top = std::max<int>(graph.top, margin);
    graph.right -= margin + chart.ShadowDepth.Width;
    graph.bottom -= margin + chart.ShadowDepth.Height;
}

// Titles, tables and texts of partial builds stay as they are, and so does the room that they leave.
void LayOut(RBaseEnt &chart, bool full, const Scene &scene)
{
    if (!full) {
        // Starts from the room before the scene took its legend from it; from GraphRect the legend
        // would be taken off again at each partial build.
        chart.GraphRect = chart.SceneRoom;
        scene.LayOut();
        return;
    }
    TakeChosenTextSize(chart);
    // Each round computes everything anew from the text size. The limit is lowered only after the
    // scene has refused, so a layout that fits keeps its sizes.
    do {
        chart.ComputeFontSizes();
        chart.ReserveTitleSpace();
        chart.LayoutTableAnnotations(TableLayoutPass::AroundGraph, 0);
        TakeMargins(chart);
        chart.SceneRoom = chart.GraphRect;
    } while (!scene.LayOut() && TakeSmallerTexts(chart));
}

void DrawGraphArea(RBaseEnt &chart, DeviceContext &dc)
{
    const Gradient &gradient = chart.AxisGradient[0];
    BackgroundBitmap &bitmap = chart.AxisBitmap[0];
    // The outline is then left to PaintBackground, which draws it over the gradient or bitmap;
    // `outline` is passed as true for that.
    const bool painted =
        chart.WorkingColors.GraphBackColor == Transparent && (gradient.Style || bitmap.Style);
    AddBackground(chart, chart.GraphRect, gradient, bitmap, true);
    chart.DrawFramedArea(dc, {.Pass = FramePass::GraphFill,
                              .Rect = chart.GraphRect,
                              .OutlineTransparent = true,
                              .DrawOutline = !painted});
}

} // namespace

bool ReinitializeIfMarked(RBaseEnt &chart)
{
    const ChartCall call(chart);
    // Without AutoRebuild the chart stays marked, and the build goes on with what there is.
    if (chart.NeedsReinitialize && chart.AutoRebuild) {
        Report(ForcedReinitialize(chart));
        chart.Reinitialize();
    }
    return call.Alive();
}

bool RunImageBuild(RBaseEnt &chart, const std::function<bool()> &build)
{
    if (chart.BuildInProgress)
        return false;
    ChartCall call(chart);
    const BuildScope building(chart);
    // Runs with BuildInProgress set, so a request for an image made meanwhile is refused.
    if (!ReinitializeIfMarked(chart))
        return false;
    if (chart.NeedsResetImage && chart.HasWindow()) // whatever part is drawn, all may look different
        InvalidateRect(chart.Handle(), nullptr, false);
    if (!chart.Drawable) {
        // The request counts as settled, though there is no picture.
        chart.NeedsResetImage = 0;
        chart.ImageChanged = 1;
        chart.ReleaseImage();
        return false;
    }
    try {
        if (build())
            return true;
        // At another size, or with other settings, it may succeed. The window then keeps nothing of an
        // export.
        chart.NeedsResetImage = chart.ExportImageFlag && chart.HasWindow();
        chart.ReleaseImage();
        return false;
    } catch (...) {
        chart.ReleaseImage();
        return chart.FailToReinitialize();
    }
}

void TakeChosenTextSize(RBaseEnt &chart)
{
    constexpr int smallest = 8;
    // Drops the limit that the shrinking rounds of an earlier layout may have left.
    chart.TextHeightLimit = 0;
    int &step = chart.TextStep;
    step = chart.ChosenStyleSet().FontSizeSetting;
    // A setting outside 0 to 8 counts as 8: both -1 and 12 become 8, while 3 stays.
    if (step < 0 || step > smallest)
        step = smallest;
}

void AddBackground(RBaseEnt &chart, const RECT &area, const Gradient &gradient, BackgroundBitmap &bitmap,
                   bool outline)
{
    // The numbers must equal GradientRegion and BitmapRegion in Background.cpp, which reads them.
    enum Kind { GradientFill = 0, BitmapFill = 1 };
    BackgroundRegion region;
    region.Area = area;
    region.Outline = outline;
    if (gradient.Style) {
        region.Kind = GradientFill;
        region.StartColor = gradient.StartColor;
        region.EndColor = gradient.EndColor;
        region.Direction = gradient.Style;
        chart.AddBackgroundRegion(region);
    }
    if (bitmap.Style) {
        region.Kind = BitmapFill;
        region.Bitmap = chart.GetBackgroundBitmap(bitmap);
        region.BitmapStyle = bitmap.Style;
        chart.AddBackgroundRegion(region);
    }
}

bool BuildSceneImage(RBaseEnt &chart, ImageAction wanted, Extent size, const Scene &scene)
{
    return RunImageBuild(chart, [&] {
        // The answer may differ from what was wanted, so the rest goes by `action`.
        const ImageAction action = chart.BeginImage(wanted, size);
        const bool full = action == ImageAction::Full;
        if (full)
            chart.HotSpotLists[TitlesAndNumbers].RemoveAll();
        if (DeviceContext *const dc = chart.LayerContext(chart.DataLayer)) {
            LayOut(chart, full, scene);
            // Needs the final width of the graph, so it follows LayOut.
            chart.LayoutTableAnnotations(TableLayoutPass::InsideGraph,
                                         chart.GraphRect.right - chart.GraphRect.left);
            chart.ResetLabelAreas();
            DrawGraphArea(chart, *dc);
            // The scene covers the graph's fill, and the border is drawn later, so the scene
            // cannot hide it.
            scene.Draw(*dc);
            chart.PaintDeskMargins(chart.GraphRect, std::nullopt);
            chart.DrawFramedArea(
                *dc, {.Pass = FramePass::GraphBorder, .Rect = chart.GraphRect, .OutlineTransparent = true});
            if (full) {
                chart.DrawTitles();
                chart.DrawTableAnnotations(TablePass::AroundGraph);
            }
            scene.DrawLegend();
            chart.DrawTableAnnotations(TablePass::Free);
        }
        // Reached without a context too; the build then still counts as done.
        chart.EndImage(action);
        return true;
    });
}
