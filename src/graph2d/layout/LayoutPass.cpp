// Lays out a 2-D image. A round takes the strips of titles, numbers, legend and tables from what the titles
// have left, divides the rest into bands, and then measures whether the strips were wide enough.
#include "graph2d/layout/LayoutPass.h"

#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "chart/legend/LegendCodes.h"
#include "chart/text/TextHeight.h"
#include "graph2d/BaseGrph.h"
#include "graph2d/core/ShownScales.h"
#include "graph2d/layout/AxisTitles.h"
#include "graph2d/layout/PointLabelLines.h"
#include "platform/kernel/Characters.h"

#include <algorithm>
#include <cmath>

namespace {

enum LabelOrientation { Automatic = 0, Vertical = 1, Slanted = 3 };

// Of the image's height for the graph, as long as texts stay legible, and at any price.
constexpr double FairShare = 0.36, LeastShare = 1 / 6.0;
// Above names that would stay level if all texts were a little smaller.
constexpr double ShareAboveTurnedNames = 0.42;

Extent GraphSize(const BaseGrph &chart)
{
    const RECT &graph = chart.GraphRect;
    return {graph.right - graph.left, graph.bottom - graph.top};
}

bool Grow(int &strip, int needed)
{
    if (needed <= strip)
        return false;
    strip = needed;
    return true;
}

} // namespace

int LeastTextHeight(const BaseGrph &chart)
{
    constexpr int smallSetting = 4; // on pages, where pixels are small
    return std::max(chart.TextSizeAt(smallSetting).Height, LegibleGraphHeight);
}

double LeastNameHeight(const BaseGrph &chart)
{
    return LeastTextHeight(chart) * double(LegibleName) / LegibleGraphHeight;
}

LayoutResult BaseGrph::LayoutGraph()
{
    return LayoutPass(*this).Run();
}

LayoutPass::LayoutPass(BaseGrph &target) : Chart(target), EntryRect(target.GraphRect)
{
}

LayoutResult LayoutPass::Run()
{
    constexpr int mostRounds = 34;
    Prepare();
    SizeStrips();
    Chart.LayoutLegend(0);
    for (Round = 0; Round < mostRounds; ++Round) {
        Chart.GraphRect = EntryRect;
        SizeStrips();
        ReserveDataTable();
        TakeMargins();
        const bool levelIfSmaller = Chart.PointLabelsVertical && HeightInTwoRows >= LeastNameHeight(Chart);
        if (!HasRoom(levelIfSmaller ? ShareAboveTurnedNames : FairShare)) {
            const bool mayShrink = Chart.TextSize.Height > LeastTextHeight(Chart);
            if (!mayShrink && CutPointNames())
                continue;
            if ((mayShrink || !HasRoom(LeastShare)) && ChooseSmallerTexts())
                return LayoutResult::TryAgain;
        }
        KeepAspectRatio();
        InsetPointAxis();
        Chart.XDrawn.Length = GraphSize(Chart).Width;
        Chart.LayoutTableAnnotations(TableLayoutPass::InsideGraph, Chart.XDrawn.Length);
        Chart.DivideIntoBands();
        if (!HasPlots() && ChooseSmallerTexts())
            return LayoutResult::TryAgain;
        PlaceDataTable();
        if (Settle())
            return CheckScales();
    }
    ScaleAxes(); // strips that do not come to rest stay as they are
    Chart.ComputeAllAxisTicks();
    return CheckScales();
}

// Once per run

void LayoutPass::Prepare()
{
    BaseGrph &c = Chart;
    c.TopStrips = c.BottomStrips = c.LeftStrips = c.RightStrips = {};
    c.LegendBandHeight.fill(0);
    c.DataTableHeight = 0;

    constexpr size_t longTitle = 18;
    c.LongXAxisTitle =
        CountCharacters(XTitleText(c)) >= longTitle && (c.HistogramMode || !c.HorizontalBarMode);
    CountTableRows();
    c.ChoosePointLabelStep();

    const auto read = [&c](const std::string &numberTemplate) {
        return ReadNumberTemplate(Readable(c, numberTemplate), c.SeparatorCharacter());
    };
    for (AxisScale *scale : {&c.XAxis, &c.TopXAxis})
        scale->Numbers = read(scale->NumberTemplate);
    for (size_t i = 0; i < c.LeftAxis.size(); ++i) {
        c.LeftAxis[i].Numbers = read(c.LeftAxis[i].NumberTemplate);
        c.RightAxis[i].Numbers = read(c.RightAxis[i].NumberTemplate);
    }
    for (size_t i = 0; i < c.ExtraAxes.size(); ++i) {
        c.ExtraNumbers[i] = read(c.ExtraAxisFormats[i] = c.ExtraAxes[i].Format);
        c.ExtraTopNumbers[i] = read(c.ExtraTopAxisFormats[i] = c.ExtraTopAxes[i].Format);
    }
    if (c.WorkingStyle.GraphTableDisplay != TableOnly)
        ReserveYAxes();
    ChoosePointLabels();
    MeasureSamples();
}

void LayoutPass::ReserveYAxes()
{
    BaseGrph &c = Chart;
    const CharSize text = c.TextSize, title = c.AxisTitleSize();
    if (c.HorizontalBarMode) {
        // The value scales run along the top and the bottom.
        const auto reserve = [&](AxisStrips &strips, int display) {
            const int numbers = std::max(text.Height, c.AxisNumberSize().Height);
            strips = {c.HasYTitle(display) ? title.Height : 0, HasNumberStrip(display) ? numbers : 0,
                      Scaled(text.Height, 0.6f)};
        };
        if (c.AnyLeftAxisInUse)
            reserve(c.TopStrips, c.LeftAxis[0].Display);
        if (c.AnyRightAxisInUse)
            reserve(c.BottomStrips, c.RightAxis[0].Display);
        return;
    }
    const auto reserve = [&](AxisStrips &strips, const std::array<AxisScale, 6> &scales, int tickWidth) {
        strips.Ticks = tickWidth;
        for (uint32_t axis : c.VisibleAxes) {
            const int display = scales[axis].Display;
            if (c.HasYTitle(display))
                strips.Title = title.Height;
        }
    };
    if (c.AnyLeftAxisInUse)
        reserve(c.LeftStrips, c.LeftAxis, text.Width);
    if (c.AnyRightAxisInUse)
        reserve(c.RightStrips, c.RightAxis, c.AxisNumberSize().Width);
}

// While the user scrolls, the labels keep their look.
void LayoutPass::ChoosePointLabels()
{
    BaseGrph &c = Chart;
    if (c.RepaintGuard)
        return;
    const int orientation = c.WorkingPlotSet.PointLabelOrientation;
    const bool upright = c.PointIndexX && !c.HorizontalBarMode;
    c.PointLabelTextSize = c.AxisNumberSize();
    c.PointNameBand = c.LongestPointName = 0;
    c.PointLabelsVertical = upright && (orientation == Vertical || orientation == Slanted);
    c.PointLabelsSlanted = upright && orientation == Slanted;
    c.TwoRowPointLabels = 0;
}

void LayoutPass::MeasureSamples()
{
    const BaseGrph &c = Chart;
    SampleRoom = {c.MeasureMarginSample(c.MarginSample1, c.HorzLineAnnotations),
                  c.MeasureMarginSample(c.MarginSample2, c.VertLineAnnotations),
                  c.MeasureMarginSample(c.MarginSample3, c.HorzLineAnnotations),
                  c.MeasureMarginSample(c.MarginSample4, c.VertLineAnnotations)};
}

// The strips around the graph

void LayoutPass::SizeStrips()
{
    BaseGrph &c = Chart;
    const CharSize title = c.AxisTitleSize(), number = c.AxisNumberSize();
    if (c.HorizontalBarMode) {
        c.LeftStrips.Ticks = c.TextSize.Width;
        c.LeftStrips.Title = ShowsTitle(c.XAxis.Display) ? title.Height : 0;
        Grow(c.LeftStrips.Labels, PointNameWidth());
    } else {
        const auto size = [&](AxisStrips &strips, const AxisScale &scale, const DrawnScale &drawn) {
            if (!drawn.Used)
                return;
            strips.Ticks = c.TextSize.Height;
            strips.Title = ShowsTitle(scale.Display) ? title.Height : 0;
            if (HasNumberStrip(scale.Display) && c.ObjectType != QCGRAPH)
                Grow(strips.Labels, number.Height + c.XNumberRoom());
        };
        size(c.BottomStrips, c.XAxis, c.XDrawn);
        size(c.TopStrips, c.TopXAxis, c.TopXDrawn);
        SizePointLabels();
    }
    Grow(c.LeftStrips.Labels, SampleRoom.left);
    Grow(c.TopStrips.Labels, SampleRoom.top);
    Grow(c.RightStrips.Labels, SampleRoom.right);
    Grow(c.BottomStrips.Labels, SampleRoom.bottom);
}

void LayoutPass::SizePointLabels()
{
    BaseGrph &c = Chart;
    if (c.ObjectType != QCGRAPH || c.HorizontalBarMode)
        return;
    const int oneRow = c.AxisNumberSize().Height + c.XNumberRoom();
    if (!HasNumberStrip(c.XAxis.Display)) {
        const bool hasTitleInCorner = c.WorkingStyle.GraphTableDisplay && !c.LongXAxisTitle;
        if (hasTitleInCorner && ShowsTitle(c.XAxis.Display))
            Grow(c.BottomStrips.Labels, oneRow);
    } else if (ShowsDates(c)) { // rotated ones are measured once the axis has its scale
        Grow(c.BottomStrips.Labels, oneRow);
    } else {
        const int band = c.MeasurePointLabelBand();
        c.BottomStrips.Labels =
            std::max<int>(c.PointNameBand ? std::min(band, c.PointNameBand) : band, SampleRoom.bottom);
    }
}

// Legends of single bands take their room there.
int LayoutPass::LegendHeight() const
{
    return Chart.LegendStyle < LegendsInBands ? Chart.LegendBandHeight[0] : 0;
}

// Whether the room was right

bool LayoutPass::Settle()
{
    if (!FitPointLabels() || !UpdateLegend())
        return false;
    ScaleAxes();
    Chart.ComputeAllAxisTicks();
    return !GrowStrips() && SpacePointLabels() && KeepNamesApart() && FitTableColumns() &&
           FitTitleBesideTable();
}

// Labels that have once become smaller, been divided into two rows, or turned, stay so: the graph would
// follow them to and fro.
bool LayoutPass::FitPointLabels()
{
    BaseGrph &c = Chart;
    if (c.PointLabelsVertical || !c.PointIndexX || c.HorizontalBarMode || ShowsDates(c) || c.RepaintGuard)
        return true;
    const int twoRows = c.TwoRowPointLabels;
    const CharSize size = c.PointLabelTextSize;
    FitPointLabelFont();
    if (c.PointLabelsVertical)
        return false;
    c.TwoRowPointLabels |= twoRows;
    if (c.PointLabelTextSize.Height > size.Height)
        c.PointLabelTextSize = size;
    return c.TwoRowPointLabels == twoRows && c.PointLabelTextSize.Height == size.Height;
}

// Rows follow the width of the graph, columns its height.
bool LayoutPass::UpdateLegend()
{
    BaseGrph &c = Chart;
    const Extent size = GraphSize(c);
    if (size.Width == LegendGraphSize.Width && size.Height == LegendGraphSize.Height)
        return true;
    // Legend and graph might change places for ever: from some round on a legend that has room stays as it
    // is.
    constexpr int steadyFrom = 5;
    if (Round >= steadyFrom && size.Width >= LegendGraphSize.Width && size.Height >= LegendGraphSize.Height)
        return true;
    LegendGraphSize = size;
    const auto heights = c.LegendBandHeight;
    const int width = c.LegendWidth;
    c.LayoutLegend(size.Width);
    return c.LegendBandHeight == heights && c.LegendWidth == width;
}

void LayoutPass::ScaleAxes()
{
    BaseGrph &c = Chart;
    const auto scale = [](DrawnScale &drawn, int length) {
        if (drawn.Width != 0)
            drawn.UnitsPerValue = length / drawn.Width;
    };
    const int width = c.XDrawn.Length;
    if (c.HorizontalBarMode) {
        scale(c.XDrawn, c.LeftDrawn[0].Length);
        scale(c.LeftDrawn[0], width);
        scale(c.RightDrawn[0], width);
        return;
    }
    for (DrawnScale *drawn : {&c.XDrawn, &c.TopXDrawn})
        scale(*drawn, width);
    for (auto *axes : {&c.ExtraDrawn, &c.ExtraTopDrawn}) {
        for (DrawnScale &drawn : *axes) {
            drawn.UnitsPerValue = 0; // an axis without a range is only a line
            scale(drawn, width);
        }
    }
    for (size_t i = 0; i < size_t(c.VisibleAxes.GetSize()); ++i) {
        scale(c.LeftDrawn[i], c.LeftDrawn[i].Length);
        scale(c.RightDrawn[i], c.LeftDrawn[i].Length);
    }
}

// Measures the numbers of all axes. True when some need more room than they have.
bool LayoutPass::GrowStrips()
{
    BaseGrph &c = Chart;
    if (c.HorizontalBarMode)
        return Grow(c.LeftStrips.Labels, PointNameWidth() + LegendColumnWidth());
    int left = std::max(YNumberWidth(AxisSide::Left), RowLabelWidth());
    int right = YNumberWidth(AxisSide::Right);
    (c.YAxisPositionsSwapped ? right : left) += LegendColumnWidth();
    bool grown = Grow(c.LeftStrips.Labels, left);
    grown |= Grow(c.RightStrips.Labels, right);
    grown |= Grow(c.BottomStrips.Labels, XNumberLength(false));
    grown |= Grow(c.TopStrips.Labels, XNumberLength(true));
    return grown;
}

// The column of legends stands between the titles and the numbers at the left, or beyond all axes of a group.
int LayoutPass::LegendColumnWidth() const
{
    const BaseGrph &c = Chart;
    if (c.LegendStyle != LegendsInColumns)
        return 0;
    const int gap = (c.AxisGroupCounts.IsEmpty() ? 2 : 6) * c.TextSize.Width;
    // It begins at the same place without a title.
    const int title = (c.YAxisPositionsSwapped && !c.HorizontalBarMode ? c.RightStrips : c.LeftStrips).Title;
    const int start = TruncToInt(c.TextSize.Width * (LegendColumnStart - c.LeftMarginFactor));
    return c.WidestLegendItem + std::max(gap, start - title);
}

// What the points of horizontal bars need beside the graph.
int LayoutPass::PointNameWidth() const
{
    BaseGrph &c = Chart;
    return HasNumberStrip(c.XAxis.Display) ? c.MeasurePointLabels().Width + c.AxisNumberSize().Width : 0;
}

// Height of the number strips above or below the graph with rotated numbers; others have theirs already.
int LayoutPass::XNumberLength(bool above)
{
    BaseGrph &c = Chart;
    if (!(c.ObjectType == QCGRAPH ? c.PointLabelsVertical && ShowsDates(c) : c.XNumbersVertical()))
        return 0;
    const auto measure = [&c](const XSide &side) {
        if (!HasNumberStrip(side.Display) || !(side.IsExtra() || side.Drawn.Used))
            return 0;
        const bool hasDates =
            side.Kind == XAxisKind::Bottom ? ShowsDates(c) : side.Kind == XAxisKind::Top && RepeatsDates(c);
        const int length = hasDates ? c.MeasureDateTimeXAxis() : c.MeasureXAxisLabels(side);
        return length + Scaled(c.TextSize.Height, 0.07f);
    };
    int longest = measure(c.ViewXAxis(above ? XAxisKind::Top : XAxisKind::Bottom));
    for (int i = 0; i < int(c.ExtraAxes.size()) && c.ObjectType == QCSGRAPH; ++i)
        longest =
            std::max(longest, measure(c.ViewXAxis(above ? XAxisKind::ExtraTop : XAxisKind::ExtraBottom, i)));
    return longest;
}

// Width of the number strips at one side, of all axes that share a band.
int LayoutPass::YNumberWidth(AxisSide side)
{
    BaseGrph &c = Chart;
    const bool left = side == AxisSide::Left;
    auto &widths = left ? c.LeftLabelWidths : c.RightLabelWidths;
    int widest = 0;
    for (int position = 0; position < c.VisibleAxes.GetSize(); ++position) {
        const YSide axis = c.ViewYAxis(position, side);
        int &width = widths[size_t(position)];
        width = !HasNumberStrip(axis.Display) ? 0
                : axis.Drawn.Log              ? c.MeasureLogAxisLabels(axis)
                                              : c.MeasureLinearAxisLabels(axis);
        int room = width;
        if (!c.AxisGroupCounts.IsEmpty() && axis.Drawn.Used) {
            const int display = axis.Display;
            room += c.RoomOfEarlierAxes(position, side);
            if (c.HasYTitle(display))
                room += c.AxisTitleSize().Height;
        }
        widest = std::max(widest, room);
    }
    return widest;
}

// Rotated labels may not be higher than the distance of two points.
bool LayoutPass::SpacePointLabels()
{
    BaseGrph &c = Chart;
    if (!c.PointLabelsVertical || !c.PointIndexX || ShowsDates(c) || c.XDrawn.Log)
        return true;
    constexpr float blankRows = 1.2f; // a cell is so much higher than its letters
    const double distance = c.XDrawn.MajorTickStep / 100 * c.XDrawn.UnitsPerValue * double(blankRows) *
                            (c.PointLabelsSlanted ? SlantSine : 1);
    if (distance >= c.PointLabelTextSize.Height)
        return true;
    const int height = TruncToInt(distance);
    c.PointLabelTextSize = TextOfHeight(height);
    return false;
}

// The end of the run

// Whether the graph has this share of the image's height, a quarter of its width, and bands that can hold a
// number. A data table alone needs its rows.
bool LayoutPass::HasRoom(double share) const
{
    const BaseGrph &c = Chart;
    const Extent graph = GraphSize(c), image = c.LogicalExtent;
    if (c.WorkingStyle.GraphTableDisplay == TableOnly) {
        const double row = c.TextSize.Height * double(c.DataTableSizeFactor);
        return graph.Height >= c.BottomStrips.Labels + (c.LongXAxisTitle ? c.BottomStrips.Title : 0) +
                                   (c.DataTableRowCount + 1) * row;
    }
    const int bands =
        std::max(c.VisibleGroups.IsEmpty() ? c.VisibleAxes.GetSize() : c.VisibleGroups.GetSize(), 1);
    const double lowestBand = std::max(15.0, c.TextSize.Height * 1.5);
    return graph.Width >= image.Width / 4.0 &&
           graph.Height >= std::max(bands * lowestBand, image.Height * share);
}

int LayoutPass::RoomMissingAboveNames() const
{
    return int(std::ceil(Chart.LogicalExtent.Height * FairShare)) - GraphSize(Chart).Height;
}

// Whether legends and tables leave a third of each band to the data, or something at least where texts cannot
// become smaller. A band may be low by itself.
bool LayoutPass::HasPlots() const
{
    constexpr double lowest = 10;
    const BaseGrph &c = Chart;
    const int height = GraphSize(c).Height;
    const bool mayShrink = c.TextSize.Height > LeastTextHeight(c);
    for (int position = 0; position < c.VisibleAxes.GetSize(); ++position) {
        const int band = std::max(c.BandOfAxis(int(c.VisibleAxes[position])), 0);
        const double share = c.DrawnAxisProportions[band] * height;
        const double least = mayShrink ? share / 3 : std::min(lowest, share / 2);
        if (c.LeftDrawn[size_t(position)].Length < least)
            return false;
    }
    return true;
}

// The next smaller texts. The sizes do not depend on the image, so that more room never leads to smaller
// ones.
bool LayoutPass::ChooseSmallerTexts()
{
    constexpr int smallest = 3;
    const int height = Chart.TextSize.Height;
    if (height <= smallest)
        return false;
    const int step = std::max(height / 10, 1);
    Chart.TextHeightLimit = (height - 1) / step * step;
    return true;
}

// Drawing divides by these.
LayoutResult LayoutPass::CheckScales() const
{
    const auto isFlat = [](const DrawnScale &drawn) { return drawn.Used && drawn.UnitsPerValue == 0; };
    bool flat = isFlat(Chart.XDrawn) || isFlat(Chart.TopXDrawn);
    for (size_t i = 0; i < size_t(Chart.VisibleAxes.GetSize()); ++i)
        flat |= isFlat(Chart.LeftDrawn[i]) || isFlat(Chart.RightDrawn[i]);
    if (!flat)
        return LayoutResult::Done;
    Report(Diagnostic::InvalidData);
    return LayoutResult::ZeroScale;
}
