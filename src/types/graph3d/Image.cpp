// The image of a 3-D chart: the box with its axes around the data, from the back to the front.
#include "chart/ChartCall.h"
#include "chart/Rounding.h"
#include "chart/image/BuildFrame.h"
#include "chart/image/PartialImage.h"
#include "platform/kernel/Numbers.h"
#include "types/graph3d/BoxGrid.h"
#include "types/graph3d/BoxRanges.h"
#include "types/graph3d/BoxTexts.h"
#include "types/graph3d/Contours.h"
#include "types/graph3d/GraphAnnotations.h"
#include "types/graph3d/Legend.h"
#include "types/graph3d/LineAnnotations.h"
#include "types/graph3d/Movement.h"
#include "types/graph3d/Scatter.h"
#include "types/graph3d/Surface.h"
#include "types/graph3d/TextRoom.h"

namespace {

constexpr DataCoordinate AxisOrder[] = {DataX, DataY, DataZ};

// Must be asked after the layout, because the room for the box depends on what the layout has
// left. ResetImage therefore calls it within draw, not beforehand.
BoxView ViewOf(const SGraph3D &chart)
{
    return {chart.RotationAngle, chart.ViewingHeight, chart.ProjectionDepth, RoomForBox(chart)};
}

bool ShowsBox(const BoxScene &scene)
{
    enum { WhileRotating = 0, Always = 1 };
    const int mode = scene.Chart.BoundingBoxMode;
    return mode == Always || (mode == WhileRotating && scene.IsMoving);
}

// Pixels, so that it cannot hold for an image that is stretched.
class GraphClip {
public:
    // Decides once whether to clip, so that the destructor undoes exactly what was done here, even
    // if a flag of the chart changes during the drawing.
    GraphClip(const SGraph3D &target, DeviceContext &context)
        : image(target.ImageSize), dc(context),
          isOn(!target.IsScalable() && !target.DataClippingOff && !target.DataClippingSuspended)
    {
        const RECT &graph = target.GraphRect;
        // Rectangles of Windows leave out their right and bottom edge; the 1 keeps the last column
        // and row of GraphRect in the picture.
        if (isOn)
            dc.SetClipRect({graph.left, graph.top, graph.right + 1, graph.bottom + 1});
    }
    // Opens the clip to the whole image. It does not bring back a clip that was set earlier.
    ~GraphClip()
    {
        if (isOn)
            dc.SetClipRect({0, 0, image.Width, image.Height});
    }
    // A copy would have its own destructor, which would end the clipping while the original still
    // needs it.
    GraphClip(const GraphClip &) = delete;
    GraphClip &operator=(const GraphClip &) = delete;

private:
    const Extent image;
    DeviceContext &dc;
    const bool isOn;
};

// Later steps paint over earlier ones, so the order of the calls is the depth of the picture. The
// clip lives until the end of the function and holds for the texts and figures too.
void DrawScene(const BoxScene &scene)
{
    SGraph3D &chart = scene.Chart;
    const GraphClip clip(chart, scene.Dc);
    chart.GridNumberValueCount = 0;
    // Relies on the order of the PolyMode values: a mode from Surface to HostPolygons is drawn as
    // polygons, any other as scattered points.
    const bool hasPolygons = chart.PolyMode >= Surface && chart.PolyMode <= HostPolygons;
    chart.SetTextColor(scene.Dc, chart.WorkingColors.GraphForeColor);
    scene.Dc.SetBkMode(TRANSPARENT);
    scene.Dc.SetTextAlign(TA_LEFT | TA_TOP);
    DrawAngle(scene);
    if (hasPolygons && ShowsBox(scene))
        DrawBoxEdges(scene, BoxEdges::All);
    for (const DataCoordinate axis : AxisOrder) {
        DrawBoxGrid(scene, axis);
        DrawLineAnnotations3D(scene, axis);
    }
    DrawContourMap(scene, MapPass::BehindData);
    DrawGraphAnnotations3D(scene, FigureDepth::BehindData);
    if (hasPolygons)
        DrawPolygons(scene);
    else
        DrawScatter(scene, 0, chart.PointCount);
    // The polygons have just covered the edges in front of them, so these are drawn a second time.
    if (hasPolygons && ShowsBox(scene))
        DrawBoxEdges(scene, BoxEdges::BeforeData);
    DrawContourMap(scene, MapPass::BeforeData);
    // At some angles the data reach over the texts, which then stay readable.
    DrawBoxTexts(scene);
    DrawGraphAnnotations3D(scene, FigureDepth::BeforeData);
}

} // namespace

bool SGraph3D::ResetImage(ImageAction action, Extent size)
{
    if (action != ImageAction::Export)
        FollowViewSettings(*this);
    // A function, not a value: layout and drawing each ask for the state of that moment. An export
    // counts as standing still even while the box turns.
    const auto isMoving = [this] { return (RotationAnimating || InteractiveScrolling) && !ExportImageFlag; };
    bool isFirst = true; // with the largest texts
    // May run several times for one image. The numbers are written in the first run at most, but
    // the legend is laid out in each, because it takes its room from GraphRect before
    // HasRoomForBox looks at what is left.
    const auto layOut = [&] {
        if (isFirst && HasDetails(*this, isMoving()))
            WriteNumbers(*this);
        isFirst = false;
        LayOutLegend3D(*this);
        return HasRoomForBox(*this);
    };
    const auto draw = [&](DeviceContext &dc) { DrawScene({*this, dc, ViewOf(*this), isMoving()}); };
    return BuildSceneImage(*this, action, size,
                           {.LayOut = layOut, .Draw = draw, .DrawLegend = [this] { DrawLegend3D(*this); }});
}

bool SGraph3D::PartialResetImage(int firstPoint, int pointCount)
{
    if (BuildInProgress || !Drawable)
        return true;
    CheckSizes();
    // Only scattered points can be added over a finished picture. Other modes just mark the chart
    // for a full build later.
    if (PolyMode != Scatter) {
        NeedsReinitialize = NeedsResetImage = 1;
        return true;
    }
    const PointRange points = CutToPoints(*this, firstPoint, pointCount);
    DrawOverPicture(*this, [&](DeviceContext &dc, const RECT &client) {
        const RECT &graph = GraphRect;
        // GraphRect is in logical units, but the picture may have another size in the window, so
        // its edges are scaled to client pixels.
        const auto across = [&](int x) { return MapExtent(x, LogicalExtent.Width, client.right); };
        const auto down = [&](int y) { return MapExtent(y, LogicalExtent.Height, client.bottom); };
        if (!DataClippingOff)
            dc.SetClipRect({across(graph.left), down(graph.top), across(graph.right), down(graph.bottom)});
        DrawScatter({*this, dc, ViewOf(*this), false}, points.First, points.End);
        dc.RemoveClip();
    });
    return true;
}
