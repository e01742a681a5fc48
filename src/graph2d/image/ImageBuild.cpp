// Builds the image of a Graph or an SGraph: finds the scales in use, lets the layout find the places, and has
// everything drawn. The chart types add their plotting methods and their own axes.
#include "graph2d/image/ImageBuild.h"

#include "chart/image/BuildFrame.h"
#include "graph2d/core/ScaleRange.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/image/PlotData.h"
#include "graph2d/layout/PlainLegendStyle.h"

#include <algorithm>
#include <optional>

namespace {

// What a partial build takes over from the image before: the scales that stand around the data, what they
// count and the room at the ends of the X axis.
struct AxesInUse {
    std::array<int, 14> Scales = {};
    std::array<int, 3> Stacking = {};
    std::array<double, 3> XEnds = {};

    explicit AxesInUse(const BaseGrph &chart)
        : Stacking{chart.StackedSide, chart.StackedPercentSide, chart.HistogramMode},
          XEnds{chart.PointAxisPad, chart.XAxis.RangeMin, chart.XAxis.RangeMax}
    {
        size_t next = 0;
        for (const DrawnScale *scale : {&chart.XDrawn, &chart.TopXDrawn})
            Scales[next++] = scale->Used;
        for (const auto *side : {&chart.LeftDrawn, &chart.RightDrawn}) {
            for (const DrawnScale &scale : *side)
                Scales[next++] = scale.Used;
        }
    }
    bool operator==(const AxesInUse &) const = default;
};

} // namespace

bool ImageBuild::Run(ImageAction wanted, Extent size)
{
    const bool isMarked = chart.NeedsResetImage; // BeginImage makes everything new then
    chart.AxesKept = FindAxes(wanted);
    if (!chart.AxesKept && !isMarked &&
        (wanted == ImageAction::LabelsAndData || wanted == ImageAction::LegendAndData))
        wanted = ImageAction::Full;
    const Extent sizeBefore = chart.ImageSize;
    action = chart.BeginImage(wanted, size);
    const bool isResized =
        sizeBefore.Width != chart.ImageSize.Width || sizeBefore.Height != chart.ImageSize.Height;
    if (isMarked || isResized) // the labels of the image before do not fit, although the user scrolls
        chart.RepaintGuard = 0;
    data = chart.LayerContext(chart.DataLayer);
    front = chart.LayerContext(chart.FrameLayer);

    PreparePlotting(chart);
    std::optional<PlainLegendStyle> besideBars; // horizontal ones begin at the top of the graph
    if (chart.HorizontalBarMode &&
        (chart.LegendStyle == LegendsInBands || chart.LegendStyle == LegendsAboveBands))
        besideBars.emplace(chart);
    if (data) {
        std::optional<WaitCursor> waiting;
        if (ValuesInView(chart) > chart.WaitCursorLimit)
            waiting.emplace();
        PrepareHotSpots();
        if (action != ImageAction::LegendAndData &&
            (chart.HorzScrollActive || chart.WorkingPlotSet.RandomPointsOn))
            chart.BuildVisiblePoints();
        if (!LayOut())
            return false;
        Draw();
    }
    chart.EndImage(action);
    return true;
}

// Finds the axes of what is shown now. True when the data can be drawn again between those of the last image.
bool ImageBuild::FindAxes(ImageAction wanted)
{
    const AxesInUse before(chart);
    const bool movesPoints = wanted == ImageAction::LabelsAndData;
    if (!movesPoints && chart.VertScrollActive)
        chart.BuildVisibleSubsets();
    SortByPriority(chart);
    FindScalesInUse(chart);
    if (chart.PointIndexX)
        ChoosePointAxisPad();
    LeaveRoomForBars(chart);
    chart.ChooseStacking();

    // The axes of a group stand on the layer that partial builds leave as it is, and so do the hot spots of
    // their numbers. The same goes for a grid in front, which has lines and texts at the points.
    const bool onKeptLayer = !chart.AxisGroupCounts.IsEmpty() || (movesPoints && gridInFront);
    // These scales follow the data; upright dates have as much room as those of the page need.
    const bool areMeasured = chart.UseVisibleLists || chart.HistogramMode ||
                             (movesPoints && chart.PointLabelsVertical && ShowsDates(chart));
    return !onKeptLayer && !areMeasured && AxesInUse(chart) == before;
}

// The numbers of redrawn axes get their hot spots and values again; titles keep theirs.
void ImageBuild::PrepareHotSpots()
{
    CHotSpotArray &titles = chart.HotSpotLists[TitlesAndNumbers];
    if (IsFull()) {
        // Labels that this image has no room for would otherwise keep the places of another one.
        for (const HotSpotList list : {TitlesAndNumbers, PointLabelSpots, SubsetLabelSpots})
            chart.HotSpotLists[list].RemoveAll();
    } else if (!gridInFront) {
        const std::vector<HotSpot> before(titles.begin(), titles.end());
        titles.RemoveAll();
        for (const HotSpot &spot : before) {
            if (spot.type < HotSpotLeftNumber || spot.type > HotSpotTopNumber)
                titles.Add(spot);
        }
    }
    if (IsFull() || !gridInFront) {
        chart.GridNumberValueCount = 0;
        chart.HotSpotLists[AxesAndSeparators].RemoveAll();
    }
}

// Bars need half a spacing of room at both ends of a point axis, areas none. The widest need counts.
void ImageBuild::ChoosePointAxisPad()
{
    std::array<bool, 3> needed = {}; // by EndRoom
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        for (uint32_t subset : chart.VisibleAxisSubsets[size_t(i)])
            needed[size_t(TraitsOf(chart.MethodOfSubset(i, int(subset), false)).Ends)] = true;
    }
    const bool onlyAreas = needed[size_t(EndRoom::ForAreas)] && !needed[size_t(EndRoom::ForLines)];
    chart.PointAxisPad = needed[size_t(EndRoom::ForBars)] ? chart.BarXPad
                         : onlyAreas                      ? chart.AreaXPad
                                                          : chart.LineXPad;

    // The columns of a table that follows the points are as wide as bars.
    constexpr float halfSpacing = 0.5f;
    const bool hasColumns =
        chart.TablesShown &&
        std::any_of(chart.Tables.begin(), chart.Tables.end(), [](const TableAnnotation &table) {
            const int type = table.Type % 100;
            return table.Shown && table.Rows && table.Columns && table.Location != BelowGraph &&
                   (type == 8 || type == 9);
        });
    if (hasColumns)
        chart.PointAxisPad = chart.BarXPad >= 0.499f ? chart.BarXPad : halfSpacing;
    if (chart.PointCount == 1 && chart.PointAxisPad <= 0) // the axis of one point has no other width
        chart.PointAxisPad = halfSpacing;
}

// Finds the places for everything; texts become smaller until there is room. False: there is none.
bool ImageBuild::LayOut()
{
    if (!IsFull()) {
        chart.BuildLegendItems();
        if (action == ImageAction::LabelsAndData && chart.ObjectType == QCGRAPH)
            chart.ChoosePointLabelStep(); // pages may begin within a step
        TakeBands();
        return true;
    }
    TakeChosenTextSize(chart);
    for (;;) {
        chart.ComputeFontSizes();
        chart.ReserveTitleSpace();
        chart.LayoutTableAnnotations(TableLayoutPass::AroundGraph, 0);
        chart.ChooseStacking();
        if (!chart.PrepareDrawRanges())
            return false;
        const LayoutResult result = chart.LayoutGraph();
        if (result == LayoutResult::TryAgain)
            continue;
        TakeBands();
        return result != LayoutResult::ZeroScale;
    }
}

void ImageBuild::TakeBands()
{
    bands.clear();
    chart.GraphRect.bottom = 0;
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        const RECT &frame = chart.AxisFrameRect[size_t(i)];
        chart.GraphRect.bottom = std::max(chart.GraphRect.bottom, frame.bottom);
        if (bands.empty() || frame.top != chart.AxisFrameRect[bands.back().Position].top)
            bands.push_back({size_t(i), OwnerOf(chart.VisibleAxes[i])});
    }
}

size_t ImageBuild::OwnerOf(uint32_t axis) const
{
    if (!chart.AxisGroupCounts.IsEmpty()) {
        for (size_t group = 0; group < chart.AxisGroupLists.size(); ++group) {
            if (chart.AxisGroupLists[group].Contains(axis))
                return group;
        }
    }
    return std::min(size_t(axis), chart.AxisGradient.size() - 1);
}

bool BaseGrph::BuildImage(ImageAction action, Extent size)
{
    return RunImageBuild(*this, [&] { return ImageBuild(*this).Run(action, size); });
}

void BaseGrph::ChooseStacking()
{
    HistogramMode = StackedSide = StackedPercentSide = 0;
}

void BaseGrph::DrawYAxis(DeviceContext &dc, const YSide &side, AxisPass pass)
{
    if (side.Drawn.Log)
        DrawLogYAxis(dc, side, pass);
    else
        DrawLinearYAxis(dc, side, pass);
}

void BaseGrph::DrawXAxes(DeviceContext &dc, AxisPass pass)
{
    if (!ShowsDates(*this))
        DrawXAxis(dc, ViewXAxis(XAxisKind::Bottom), pass);
    if (TopXDrawn.Used && !RepeatsDates(*this))
        DrawXAxis(dc, ViewXAxis(XAxisKind::Top), pass);

    // Extra axes cross no data: they are drawn at once.
    if (ObjectType != QCSGRAPH || pass == AxisPass::BehindData)
        return;
    for (XAxisKind kind : {XAxisKind::ExtraBottom, XAxisKind::ExtraTop}) {
        const bool above = kind == XAxisKind::ExtraTop;
        for (int i = 0; i < int(ExtraAxes.size()); ++i) {
            if ((above ? ExtraTopAxes : ExtraAxes)[size_t(i)].Placement != HiddenAxis)
                DrawXAxis(dc, ViewXAxis(kind, i), AxisPass::Whole);
        }
    }
}

void BaseGrph::DrawPointLabels(DeviceContext &, bool)
{
}

void BaseGrph::DrawDataTable(DeviceContext &, bool)
{
}

void BaseGrph::DrawTableAxisTitle(DeviceContext &)
{
}
