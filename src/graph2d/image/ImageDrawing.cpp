// Draws the image in the order in which everything covers what lies below: backgrounds, the grid behind the
// data, the data, the desk around them, then titles, numbers, labels and the legend.
#include "chart/image/BuildFrame.h"
#include "chart/legend/LegendCodes.h"
#include "chart/tables/Cells.h"
#include "chart/tables/PaintTable.h"
#include "graph2d/annotations/ValueLines.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/image/ImageBuild.h"
#include "graph2d/image/PlotData.h"

#include <algorithm>
#include <optional>

// Each step paints over the ones before it, so the order of the calls decides what stays visible.
// Complete builds and partial ones both come through here; steps that need the front layer run
// only when there is one. Without a graph, the table area takes the place of the graph area.
void ImageBuild::Draw()
{
    if (chart.GraphAreaHotSpot && ShowsGraph() && !chart.HistogramMode) {
        const RECT &graph = chart.GraphRect;
        chart.HotSpotLists[DataSpots].Add(
            {graph.left, graph.top, graph.right, graph.bottom, HotSpotGraphArea, 0, 0});
    }
    ReserveBandEdges();
    // Partial builds plot the data again too, so they also have to start from the first colour.
    chart.SubsetColorIndex = 0;
    if (ShowsGraph()) {
        chart.ComputeAxisGaps();
        DrawBackgrounds();
        DrawBehindData();
        PlotBands();
    }
    // Otherwise DrawBehindData has drawn them already, below the data.
    if (chart.AnnotationsInFront)
        DrawAnnotations();

    const std::optional<RECT> below =
        Display() == GraphAndTable ? std::optional(chart.DataTableRect) : std::nullopt;
    // The desk goes over the data layer after plotting. Anything that belongs outside the graph,
    // such as numbers, titles and row labels, has to be drawn after this call or it would be
    // covered.
    chart.PaintDeskMargins(ShowsGraph() ? chart.GraphRect : chart.DataTableRect, below);
    if (ShowsGraph())
        DrawOverData();
    if (IsFull()) {
        chart.DrawTitles();
        chart.DrawTableAnnotations(TablePass::AroundGraph);
    }
    if (ShowsGraph())
        DrawInFront();
    if (Display() != GraphOnly)
        DrawDataTable();
    chart.DrawTableAnnotations(TablePass::Free);
}

// Labels of the data keep clear of the upper and lower edge of their band.
void ImageBuild::ReserveBandEdges()
{
    chart.ResetLabelAreas();
    chart.DataLabelAreas.Reset(chart.LogicalExtent, chart.GraphRect); // values are not cut at its edge
    // Bands that touch can spare only a tenth of a text line: a height of 25 reserves 2, separated
    // bands reserve all 25. The lower limit of 1 keeps the strip from vanishing with tiny texts.
    const int height = std::max(separated ? chart.TextSize.Height : chart.TextSize.Height / 10, 1);
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        const RECT &plot = chart.AxisRects[size_t(i)], &frame = chart.AxisFrameRect[size_t(i)];
        // The strip fills the space between frame and plot where there is any, else it lies just
        // outside the plot. With the plot beginning at 100, a frame from 80 reserves 80 to 100; a
        // frame that also begins at 100 reserves 98 to 100 for a height of 2.
        const int top = frame.top != plot.top ? frame.top : plot.top - height;
        const int bottom = frame.bottom != plot.bottom ? frame.bottom : plot.bottom + height;
        chart.LabelOccupancy.Add({plot.left, top, plot.right, plot.top});
        chart.LabelOccupancy.Add({plot.left, plot.bottom, plot.right, bottom});
    }
}

bool ImageBuild::HasBackground(size_t owner) const
{
    return chart.AxisGradient[owner].Style || chart.AxisBitmap[owner].Style;
}

void ImageBuild::DrawBackgrounds()
{
    // One group counts as single however many axes it has.
    const bool single = chart.VisibleAxes.GetSize() == 1 || chart.AxisGroupCounts.GetSize() == 1;
    if (separated)
        DrawFrames(FramePass::GraphFill, *data);
    for (const Band &band : bands)
        AddBackground(chart, chart.AxisFrameRect[band.Position], chart.AxisGradient[band.Owner],
                      chart.AxisBitmap[band.Owner], separated || single);
    if (!separated) {
        const bool painted = single && chart.WorkingColors.GraphBackColor == Transparent && HasBackground(0);
        chart.DrawFramedArea(*data, {.Pass = FramePass::GraphFill,
                                     .Rect = chart.GraphRect,
                                     .OutlineTransparent = true,
                                     .DrawOutline = !painted});
    }
}

// One frame for every separated band, else one for the whole graph.
void ImageBuild::DrawFrames(FramePass pass, DeviceContext &dc)
{
    if (!separated) {
        chart.DrawFramedArea(dc, {.Pass = pass, .Rect = chart.GraphRect, .OutlineTransparent = true});
        return;
    }
    // A band with its own gradient or bitmap gets a transparent outline only in the last pass,
    // BorderWithoutShadow; a band without one gets it in any pass.
    for (const Band &band : bands)
        chart.DrawFramedArea(
            dc, {.Pass = pass,
                 .Rect = chart.AxisFrameRect[band.Position],
                 .OutlineTransparent = pass == FramePass::BorderWithoutShadow || !HasBackground(band.Owner)});
}

void ImageBuild::DrawBehindData()
{
    // The zones belong to the scale of the single values, not to that of a stack.
    if (!chart.HistogramMode && !chart.StackedSide && (chart.LimitZoneMode > 0 || chart.VertZoneMode > 0))
        chart.DrawLimitZones(*data);
    // Has to run before any Y axis is drawn, because it sets YNumbersOverlap. It runs for a grid
    // in front as well, whose axes follow only in DrawInFront.
    CheckYNumbers();
    if (!gridInFront) {
        DrawYAxes(AxisPass::BehindData);
        DrawXAxes(AxisPass::BehindData);
    }
    chart.DrawTableAnnotations(TablePass::InsideGraph);
    DrawAxisTables({InBand, AtBandEdge});
    if (!chart.AnnotationsInFront)
        DrawAnnotations();
}

// Numbers of bands that touch may overlap; drawing then leaves some out.
void ImageBuild::CheckYNumbers()
{
    // Cleared once for the whole image and not per axis, so that the numbers of one band can be
    // compared with those of the next. The early return below leaves the result at 0, as separated
    // bands do not touch.
    chart.YNumbersOverlap = 0;
    chart.YNumberBoxes.clear();
    if (separated || chart.MinorSpacingRule)
        return;
    // One overlap settles the question for the whole image, so the remaining positions are
    // skipped.
    for (int i = 0; i < chart.VisibleAxes.GetSize() && !chart.YNumbersOverlap; ++i) {
        for (AxisSide side : {AxisSide::Left, AxisSide::Right}) {
            const YSide axis = chart.ViewYAxis(i, side);
            if (!axis.Drawn.Used)
                continue;
            if (axis.Drawn.Log)
                chart.CheckLogYAxisOverlap(axis);
            else
                chart.CheckLinearYAxisOverlap(axis);
        }
    }
}

void ImageBuild::DrawYAxes(AxisPass pass)
{
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        for (AxisSide side : {AxisSide::Left, AxisSide::Right}) {
            const YSide axis = chart.ViewYAxis(i, side);
            // Axes that stand beside others lie on the desk, which is painted after the data.
            const bool onDesk = axis.GroupOffset && !gridInFront;
            // An axis on the desk is skipped in the pass behind the data and drawn whole in the
            // later one, when the desk is already painted. The front layer exists in complete
            // builds only; in partial ones dc is null for it and the axis stays as it was drawn
            // before.
            DeviceContext *const dc = gridInFront || onDesk ? front : data;
            if (axis.Drawn.Used && dc && !(onDesk && pass == AxisPass::BehindData))
                chart.DrawYAxis(*dc, axis, onDesk ? AxisPass::Whole : pass);
        }
    }
}

void ImageBuild::DrawXAxes(AxisPass pass)
{
    if (DeviceContext *const dc = gridInFront ? front : data)
        chart.DrawXAxes(*dc, pass);
}

// Tables at places that belong to an axis or its group; or the row labels of those that follow the points,
// which stand outside the graph.
void ImageBuild::DrawAxisTables(std::initializer_list<TableLocation> places, bool rowLabels)
{
    for (const Band &band : bands) {
        for (size_t i = 0; i < chart.Tables.size(); ++i) {
            const TableAnnotation &table = chart.Tables[i];
            // A location is the code of the place plus the owner of the band: a table beside the
            // band of owner 2 has BesideBand + 2. Asking for several places at once draws a table
            // once per band at most.
            const auto isHere = [&](int place) { return table.Location == place + int(band.Owner); };
            if (table.Shown && (table.HeaderColumn || !rowLabels) &&
                std::any_of(places.begin(), places.end(), isHere))
                chart.DrawTableAnnotations(TablePass::OneTable, int(i), rowLabels);
        }
    }
}

// The desk between separated bands covers what a table that is higher than its band has there.
void ImageBuild::ContinueTablesOverGaps(DeviceContext &dc)
{
    const Extent image = chart.ImageSize;
    for (size_t band = 1; separated && band < bands.size(); ++band) {
        // Relies on bands running from top to bottom. If one frame ends at 200 and the next begins
        // at 220, the gap runs from 201 to 220, and a table from 150 to 260 is painted again
        // there.
        const int top = chart.AxisFrameRect[bands[band - 1].Position].bottom + 1;
        const int bottom = chart.AxisFrameRect[bands[band].Position].top;
        const auto toPixels = [&](int y) { return MapExtent(y, chart.LogicalExtent.Height, image.Height); };
        for (size_t i = 0; i < chart.Tables.size(); ++i) {
            const TableAnnotation &table = chart.Tables[i];
            const bool isInside = table.Location >= FirstInsideGraph && table.Location < FreeTable;
            if (!isInside || !TableCells(chart, table).IsShown() || table.Rect.top >= bottom ||
                table.Rect.bottom <= top)
                continue;
            // The whole table is painted again, but the clip, given in pixels and not in logical
            // units, lets only the gap through. So the parts inside the bands, with the data over
            // them, stay untouched.
            dc.SetClipRect({0, toPixels(top), image.Width, toPixels(bottom)});
            PaintTable(chart, dc, int(i), TableContent::WithoutRowLabels, false);
            dc.RemoveClip();
        }
    }
}

void ImageBuild::PlotBands()
{
    const RECT image = {0, 0, chart.ImageSize.Width, chart.ImageSize.Height};
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        chart.ClipToBand(*data, i, image);
        PlotData(chart, *data, i);
    }
    // The clip of the last band would otherwise cut off everything drawn on this layer afterwards,
    // such as annotations and numbers.
    if (!chart.DataClippingOff && !chart.DataClippingSuspended)
        data->SetClipRect(image);
}

// Runs twice per image, with the data and again over the axes; the pass tells the drawing methods
// which of the two it is.
void ImageBuild::DrawLineAnnotations(LinePass pass)
{
    if (AreShown(chart, chart.HorzLineAnnotations))
        chart.DrawHorzLineAnnotations(*data, pass);
    if (AreShown(chart, chart.VertLineAnnotations))
        chart.DrawVertLineAnnotations(*data, pass);
}

void ImageBuild::DrawAnnotations()
{
    if (chart.HistogramMode)
        return;
    DrawLineAnnotations(LinePass::WithData);
    const bool all = chart.WorkingStyle.ShowAnnotations != 0;
    const auto isShown = [all](const ValueAnnotations &texts) {
        // The common switch shows only texts that have both values and wording; their own switch
        // works without this check.
        return texts.Shown || (all && !texts.Values.IsEmpty() && !texts.Texts.IsEmpty());
    };
    if (!chart.HorizontalBarMode) {
        if (isShown(chart.XAxisAnnotations))
            chart.DrawAxisAnnotations(*data, AnnotatedAxis::X);
        if (isShown(chart.YAxisAnnotations))
            chart.DrawAxisAnnotations(*data, AnnotatedAxis::Y);
    }
    if (chart.ShowGraphAnnotations || (all && !chart.GraphAnnotationX.IsEmpty()))
        chart.DrawGraphAnnotations(*data);
}

void ImageBuild::DrawOverData()
{
    // With the grid in front, DrawInFront does the same work on the front layer. The order matters
    // in both: separators and frames first, then the tables across the gaps, and the numbers last
    // so that nothing covers them.
    if (!gridInFront) {
        if (separated)
            chart.DrawAxisSeparators(*data);
        DrawAxisTables({BesideBand});
        DrawFrames(FramePass::GraphBorder, *data);
        ContinueTablesOverGaps(*data);
        DrawYAxes(AxisPass::InFrontOfData);
        DrawXAxes(AxisPass::InFrontOfData);
    }
    if (!chart.HistogramMode)
        DrawLineAnnotations(LinePass::OverAxes);
}

void ImageBuild::DrawInFront()
{
    // IsFull also guards the use of front, which partial builds do not have. They leave that layer
    // with the grid of the image before.
    if (IsFull() && gridInFront) {
        if (separated) { // grid lines end at the gaps
            DrawXAxes(AxisPass::BehindData);
            chart.DrawAxisSeparators(*front);
        }
        DrawAxisTables({BesideBand});
        DrawFrames(FramePass::GraphBorder, *front); // with the shadow, on which ticks and numbers stand
        ContinueTablesOverGaps(*front);
        // Separated bands had their first pass above, before the separators, so only the second is
        // left; touching bands get both in one go.
        DrawXAxes(separated ? AxisPass::InFrontOfData : AxisPass::Whole);
        DrawYAxes(AxisPass::Whole);
    }
    if (DeviceContext *const dc = gridInFront ? front : data)
        DrawFrames(FramePass::BorderWithoutShadow, *dc);
    if (IsFull()) {
        chart.FitAxisTitleFont();
        chart.DrawAxisTitles(*front, AxisTitles::All);
    }
    DeviceContext *const labels = chart.LayerContext(chart.LabelLayer);
    if (labels && chart.PointIndexX && chart.PointLabelTextSize.Height && !chart.HorizontalBarMode &&
        !ShowsDates(chart))
        chart.DrawPointLabels(*labels, false);
    // Row labels stand outside the graph and therefore wait until the desk is painted.
    DrawAxisTables({InBand, BesideBand, AtBandEdge}, true);
    if (action != ImageAction::LabelsAndData)
        DrawLegend();
}

void ImageBuild::DrawLegend()
{
    // Labels beside their samples form rows depending on the location, up to LegendBelow; for
    // other styles the style itself decides.
    const bool inRows = chart.LegendStyle == LabelBesideSample ? chart.LegendLocation <= LegendBelow
                                                               : chart.LegendStyle >= LegendsInBands;
    DeviceContext *const legend = chart.LayerContext(chart.LegendLayer);
    // The caches serve whichever branch is taken below and are freed after it; a return in between
    // would skip that.
    chart.AllocGdiCaches();
    // Rows inside the bands have no room for a colour scale.
    const bool colourScale =
        chart.HasContourLegend() && chart.ContourLegendScale && chart.LegendStyle < LegendsInBands;
    // When the legend layer is not being drawn, a chart with a colour scale goes on to the
    // ordinary branches.
    if (colourScale && legend)
        chart.DrawContourLegend(*legend);
    else if (inRows)
        chart.DrawLegend(0);
    else
        chart.PositionLegend(0);
    chart.FreeGdiCaches();
}

void ImageBuild::DrawDataTable()
{
    const RECT &area = chart.DataTableRect;
    const bool painted = chart.TableGradient.Style || chart.TableBitmap.Style;
    // Transparent when exactly one of the two holds: a painted table that is not scalable, or a
    // plain one that is.
    chart.DrawFramedArea(
        *data,
        {.Pass = FramePass::TableFill, .Rect = area, .OutlineTransparent = painted != chart.IsScalable()});
    AddBackground(chart, area, chart.TableGradient, chart.TableBitmap, true);
    const auto drawTables = [&](bool rowLabels) {
        for (size_t i = 0; i < chart.Tables.size(); ++i) {
            const TableAnnotation &table = chart.Tables[i];
            if (table.Shown && table.Location == BelowGraph && (table.HeaderColumn || !rowLabels))
                chart.DrawTableAnnotations(TablePass::OneTable, int(i), rowLabels);
        }
    };
    // Row labels go below the cells and the border; the tables themselves follow at the very end,
    // on top of both.
    drawTables(true);

    const bool hasRows = chart.GridNumberTextSize.Height != 0;
    DeviceContext *const labels = chart.LayerContext(chart.LabelLayer);
    // Without a graph DrawInFront is not called, so the point labels have to be drawn here.
    if (Display() == TableOnly && labels && chart.PointIndexX && chart.PointLabelTextSize.Height &&
        !ShowsDates(chart))
        chart.DrawPointLabels(*labels, true);
    if (hasRows)
        chart.DrawDataTable(*data, action != ImageAction::LabelsAndData);
    chart.DrawFramedArea(*data,
                         {.Pass = FramePass::TableBorder, .Rect = area, .OutlineTransparent = !painted});
    if (IsFull() && hasRows) {
        // A long title is drawn here only if the table stands alone; beside a graph DrawInFront
        // has already drawn it with the other axis titles.
        if (chart.LongXAxisTitle && Display() == TableOnly)
            chart.DrawAxisTitles(*front, AxisTitles::XOnly);
        else if (!chart.LongXAxisTitle)
            chart.DrawTableAxisTitle(*front);
    }
    drawTables(false);
}
