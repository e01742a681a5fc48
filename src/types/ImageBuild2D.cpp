// Builds the image of a Graph or an SGraph: finds the scales in use, lets the layout find the places, and
// draws everything in the order in which it covers what lies below. The chart types add their plotting
// methods and their own axes.
#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "chart/legend/LegendCodes.h"
#include "graph2d/BaseGrph.h"

#include <algorithm>
#include <optional>

namespace {

constexpr size_t DataHotSpotList = 2;
enum TableDisplay { GraphOnly = 0, TableOnly = 1, GraphAndTable = 2 };
constexpr int SeparatedBands = 1; // MultiAxisStyle

// Places of table annotations that belong to an axis or a group of axes: its number is added.
enum AxisTablePlace { InBand = 100, BesideBand = 200, AtBandEdge = 400 };
// Shares the number range of the places above: a table beside the band of owner 2 has 202. Owner
// numbers have to stay below 100, because 200 + 100 would read as the data table.
constexpr int InDataTable = 300;

// What holds for one build only. Every way out ends it, so that the next image starts clean.
class BuildScope {
public:
    // While the flag is set, BuildImage turns away a nested call for the same chart.
    explicit BuildScope(BaseGrph &target) : chart(target) { chart.BuildInProgress = 1; }
    ~BuildScope()
    {
        chart.BuildInProgress = 0;
        chart.DataClippingSuspended = 0;
        chart.SharedGdiCaches = 0;
        chart.ComparisonPass = 0;
    }
    BuildScope(const BuildScope &) = delete;
    BuildScope &operator=(const BuildScope &) = delete;

private:
    BaseGrph &chart;
};

// Neighbouring positions whose axes share the height of a band.
struct Band {
    size_t Position; // the first of them
    size_t Owner;    // group, or the axis alone: the index of its background and of its tables
};

class ImageBuild {
public:
    // Band style and grid position are read once and stay fixed for the build. The table is held
    // by reference and has to outlive this object.
    ImageBuild(BaseGrph &target, const std::vector<PlotTableRow> &table)
        : chart(target), methods(table), separated(target.MultiAxisStyle == SeparatedBands),
          gridInFront(target.WorkingPlotSet.GridInFront != 0)
    {
    }

    void Run(ImageAction wanted, Extent size);

private:
    // Goes by the action that BeginImage returned, which is not necessarily the one asked for.
    bool IsFull() const { return action == ImageAction::Full; }
    // The layout leaves out a table that would have no rows.
    int Display() const
    {
        return chart.ObjectType == QCGRAPH ? chart.WorkingStyle.GraphTableDisplay : GraphOnly;
    }
    bool ShowsGraph() const { return Display() != TableOnly; }
    long long ValuesShown() const;

    // Before the layout
    void PrepareHotSpots();
    void FindScalesInUse();
    void ChoosePointAxisPad();

    bool LayOut();
    void TakeBands();
    void ReserveBandEdges();

    // Drawing, from the back to the front
    void Draw();
    void DrawBackgrounds();
    void DrawBehindData();
    void PlotBands();
    void PlotBand(int position);
    void Plot(int position, int place, int runLength, StackBuild &bars, StackBuild &areas);
    void DrawAnnotations();
    void DrawOverData();
    void DrawInFront();
    void DrawLegend();
    void DrawDataTable();

    void DrawYAxes(AxisPass pass);
    void DrawXAxes(AxisPass pass);
    void CheckYNumbers();
    void DrawLineAnnotations(LinePass pass);
    void DrawAxisTables(std::initializer_list<int> places, bool rowLabels = false);
    void DrawFrames(FramePass pass, DeviceContext &dc);
    void AddBackground(const RECT &area, const Gradient &gradient, BackgroundBitmap &bitmap, bool outline);
    bool HasBackground(size_t owner) const;
    size_t OwnerOf(uint32_t axis) const;

    BaseGrph &chart;
    const std::vector<PlotTableRow> &methods;
    const bool separated, gridInFront;
    ImageAction action = ImageAction::Full;
    std::vector<Band> bands;
    DeviceContext *data = nullptr;  // the layer that every build draws again
    DeviceContext *front = nullptr; // titles and a grid in front; complete builds only
};

void ImageBuild::Run(ImageAction wanted, Extent size)
{
    // The axes of a group stand on the layer that partial builds keep, and so do the hot spots of their
    // numbers.
    const bool partial = wanted == ImageAction::LegendAndData || wanted == ImageAction::LabelsAndData;
    if (partial && !chart.AxisGroupCounts.IsEmpty())
        wanted = ImageAction::Full;
    // From here on the returned action decides what is drawn. The layers are fetched afterwards,
    // and a null context means that this build leaves the layer alone.
    action = chart.BeginImage(wanted, size);
    data = chart.LayerContext(chart.DataLayer);
    front = chart.LayerContext(chart.FrameLayer);

    // Coordinates may run past the image by the margin on all four sides: a width of 800 with a
    // margin of 50 allows -50 to 850.
    chart.PlotClampMinX = chart.PlotClampMinY = float(-chart.PlotClipMargin);
    chart.PlotClampMaxX = float(double(chart.LogicalExtent.Width) + chart.PlotClipMargin);
    chart.PlotClampMaxY = float(double(chart.LogicalExtent.Height) + chart.PlotClipMargin);
    // Without a data layer nothing is laid out or drawn, yet EndImage still closes what BeginImage
    // opened.
    if (data) {
        if (action != ImageAction::LabelsAndData && chart.VertScrollActive)
            chart.BuildVisibleSubsets();
        // The optional keeps the cursor object alive until the end of this block, so that it spans
        // both layout and drawing. Below the limit none is created.
        std::optional<WaitCursor> waiting;
        if (ValuesShown() > chart.WaitCursorLimit)
            waiting.emplace();
        PrepareHotSpots();
        FindScalesInUse();
        if (chart.PointIndexX)
            ChoosePointAxisPad();
        if (action != ImageAction::LegendAndData &&
            (chart.HorzScrollActive || chart.WorkingPlotSet.RandomPointsOn))
            chart.BuildVisiblePoints();
        // When there is no room the drawing is left out, but the build still ends in the normal
        // way and BuildImage returns true.
        if (LayOut())
            Draw();
    }
    chart.EndImage(action);
}

long long ImageBuild::ValuesShown() const
{
    // Missing lists count as zero values. The product is formed in 64 bits: 100000 subsets of
    // 50000 points make 5000000000, too much for a 32-bit int.
    const int points = chart.VisiblePointList ? chart.VisiblePointList->GetSize() : 0;
    return chart.SubsetsInUse ? (long long)(chart.SubsetsInUse->GetSize()) * points : 0;
}

// The numbers of redrawn axes get their hot spots and values again; titles keep theirs.
void ImageBuild::PrepareHotSpots()
{
    CHotSpotArray &titles = chart.HotSpotLists[TitlesAndNumbers];
    if (IsFull()) {
        titles.RemoveAll();
    } else if (!gridInFront) {
        // The spots are copied first because the list is emptied before those to be kept go back
        // into it. The test below needs the codes of all axis numbers to lie between the left and
        // the top one.
        const std::vector<HotSpot> before(titles.begin(), titles.end());
        titles.RemoveAll();
        for (const HotSpot &spot : before) {
            if (spot.type < HotSpotLeftNumber || spot.type > HotSpotTopNumber)
                titles.Add(spot);
        }
    }
    // With the grid in front, a partial build does not draw the axes again, so the values and hot
    // spots of their numbers still hold and must stay.
    if (IsFull() || !gridInFront) {
        chart.GridNumberValueCount = 0;
        chart.HotSpotLists[AxesAndSeparators].RemoveAll();
    }
    chart.DataHotSpotsAllowed = ValuesShown() <= chart.DataHotSpotLimit;
}

// A scale is shown when a subset is measured by it, or when the host wants it beside the other one.
void ImageBuild::FindScalesInUse()
{
    DrawnScale &bottom = chart.XDrawn, &top = chart.TopXDrawn;
    // These are starting values. The loop below can switch the two x scales on, but not off.
    bottom.Used = chart.PointIndexX;
    top.Used = !chart.PointIndexX && chart.TopXAxis.ForceShown;
    chart.AnyLeftAxisInUse = chart.AnyRightAxisInUse = 0;
    chart.MainSubsetCount = {};
    // Runs over all slots and not just the visible axes, so that a scale does not stay in use at a
    // position that has no axis any more.
    for (size_t i = 0; i < chart.LeftDrawn.size(); ++i) {
        DrawnScale &left = chart.LeftDrawn[i], &right = chart.RightDrawn[i];
        left.Used = right.Used = 0;
        if (int(i) >= chart.VisibleAxes.GetSize())
            continue;
        // i is the position on the screen and axis the number of the axis. Numbers past the
        // settings share the last entry: with 6 entries, axis 9 reads entry 5.
        const size_t axis = std::min(size_t(chart.VisibleAxes[int(i)]), chart.RightAxis.size() - 1);
        for (uint32_t subset : chart.VisibleAxisSubsets[i]) {
            const SubsetAxes axes = chart.AxesOfSubset(int(i), int(subset));
            (axes.TopX ? top : bottom).Used = 1;
            (axes.Side == AxisSide::Right ? right : left).Used = 1;
            // Adds 1 for a subset outside the comparison list of its axis and 0 for one in it:
            // subsets 0, 1 and 2, with 2 in the list, count as 2.
            chart.MainSubsetCount[i] += !chart.SpecialSubsetLists[axis].Contains(subset);
        }
        // A histogram at the first position gets no right scale, not even when a subset or the
        // host asks for it.
        const bool histogram = i == 0 && chart.WorkingPlotSet.AxisMethod[0] == int(PlotMethod::Histogram);
        right.Used = (right.Used || chart.RightAxis[axis].ForceShown) && !histogram;
        chart.AnyLeftAxisInUse |= left.Used;
        chart.AnyRightAxisInUse |= right.Used;
    }
}

// Bars need half a spacing of room at both ends of a point axis, areas none. The widest need counts.
void ImageBuild::ChoosePointAxisPad()
{
    bool bars = false, lines = false, areas = false;
    const auto count = [&](PlotMethod method) {
        // The ranges rest on the order of the PlotMethod values. A method inserted between their
        // ends would be counted as a bar here, or as an area in the test below.
        const bool isBar = method == PlotMethod::Bar || method == PlotMethod::BarStacked ||
                           method == PlotMethod::BarStackedPercent || method == PlotMethod::HighLow ||
                           (method >= PlotMethod::HorzBar && method <= PlotMethod::HorzBarStackedPercent) ||
                           (method >= PlotMethod::HighLowBars && method <= PlotMethod::CandleStick);
        const bool isArea = method >= PlotMethod::Area && method <= PlotMethod::AreaStackedPercent;
        (isBar ? bars : isArea ? areas : lines) = true;
    };
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        for (uint32_t subset : chart.VisibleAxisSubsets[size_t(i)])
            count(chart.MethodOfSubset(i, int(subset), false));
    }
    // Bars win over lines and lines over areas. An area together with a line gets the room of
    // lines, and so does a chart with no visible subsets.
    chart.PointAxisPad = bars ? chart.BarXPad : lines || !areas ? chart.LineXPad : chart.AreaXPad;

    // The columns of a table that follows the points are as wide as bars.
    constexpr float halfSpacing = 0.5f;
    const bool hasColumns =
        chart.TablesShown &&
        std::any_of(chart.Tables.begin(), chart.Tables.end(), [](const TableAnnotation &table) {
            // The last two digits alone decide, so that types 8, 108 and 208 are treated alike.
            const int type = table.Type % 100;
            return table.Shown && table.Rows && table.Columns && table.Location != InDataTable &&
                   (type == 8 || type == 9);
        });
    // A bar pad of 0.3 is raised to 0.5, while one of 0.7 stays. The limit lies slightly below one
    // half so that a value just short of it counts as enough.
    if (hasColumns)
        chart.PointAxisPad = chart.BarXPad >= 0.499f ? chart.BarXPad : halfSpacing;
    // One point with a pad of zero would give an axis of no width, on which nothing can be scaled.
    // Half a spacing at both ends makes it one spacing wide.
    if (chart.PointCount == 1 && chart.PointAxisPad <= 0) // the axis of one point has no other width
        chart.PointAxisPad = halfSpacing;
}

// Finds the places for everything; texts become smaller until there is room. False: there is none.
bool ImageBuild::LayOut()
{
    constexpr int mostPasses = 4, lowestBand = 10, smallText = 3, smallestText = 8;
    // A partial build keeps the places found by the last complete one. The bands still have to be
    // collected, because this object starts with none and the drawing goes by them.
    if (!IsFull()) {
        chart.BuildLegendItems();
        TakeBands();
        return true;
    }
    // A working copy, which the passes below may clear while the host's own setting stays.
    chart.FixedFontFlag = chart.FixedFontSize;
    int &fontStep = chart.WorkingStyle.FontSizeSetting;
    // Starts from the chosen style and not from the last image; otherwise texts made smaller once
    // would stay small after the window has grown. A setting outside 0 to 8, such as -1 or 12,
    // becomes 8.
    fontStep = (chart.StyleSetSelector ? chart.CustomStyleSet : chart.DefaultStyleSet).FontSizeSetting;
    if (fontStep < 0 || fontStep > smallestText)
        fontStep = smallestText;
    for (int pass = 0; pass < mostPasses; ++pass) {
        chart.ComputeFontSizes();
        chart.ReserveTitleSpace();
        chart.LayoutTableAnnotations(TableLayoutPass::AroundGraph, 0);
        chart.ChooseStacking();
        if (!chart.PrepareDrawRanges())
            return false;

        LayoutResult result = chart.LayoutGraph();
        // Has to follow LayoutGraph in each pass: the test below needs the new rectangles, and the
        // bands of the last pass are those that get drawn.
        TakeBands();
        const auto isTooLow = [this](const Band &band) {
            const RECT &rect = chart.AxisRects[band.Position];
            return rect.bottom - rect.top < lowestBand;
        };
        // A band lower than 10 units asks for another pass with the next font step, even if the
        // layout was content. A chart that shows just its table has no bands to judge.
        if (ShowsGraph() && std::any_of(bands.begin(), bands.end(), isTooLow)) {
            result = LayoutResult::TryAgain;
            ++fontStep;
        }
        if (result == LayoutResult::ZeroScale)
            return false;
        // An unsettled layout is good enough while the fonts are fixed, since another pass would
        // not be free to change them.
        if (result == LayoutResult::Done || (result == LayoutResult::Unsettled && chart.FixedFontFlag))
            return true;
        // From step 3 on the fonts are free again. Starting at step 1 with bands that stay too
        // low, the first pass leads to step 2 and the second to step 3, so two passes remain with
        // free sizes.
        if (fontStep >= smallText)
            chart.FixedFontFlag = 0;
    }
    return false;
}

void ImageBuild::TakeBands()
{
    bands.clear();
    // The bottom is found anew as that of the lowest frame; starting from the old value, the graph
    // could not become shorter.
    chart.GraphRect.bottom = 0;
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        const RECT &frame = chart.AxisFrameRect[size_t(i)];
        chart.GraphRect.bottom = std::max(chart.GraphRect.bottom, frame.bottom);
        // Axes with the same frame top as the band before them join it. Frame tops of 10, 10 and
        // 200 give two bands, with positions 0 and 2.
        if (bands.empty() || frame.top != chart.AxisFrameRect[bands.back().Position].top)
            bands.push_back({size_t(i), OwnerOf(chart.VisibleAxes[i])});
    }
}

size_t ImageBuild::OwnerOf(uint32_t axis) const
{
    // Inside a group the group's number is the owner. An axis in no group stands for itself,
    // limited to the last entry of the backgrounds so that the result can be used as an index.
    if (!chart.AxisGroupCounts.IsEmpty()) {
        for (size_t group = 0; group < chart.AxisGroupLists.size(); ++group) {
            if (chart.AxisGroupLists[group].Contains(axis))
                return group;
        }
    }
    return std::min(size_t(axis), chart.AxisGradient.size() - 1);
}

void ImageBuild::Draw()
{
    if (chart.GraphAreaHotSpot && ShowsGraph() && !chart.HistogramMode) {
        const RECT &graph = chart.GraphRect;
        chart.HotSpotLists[DataHotSpotList].Add(
            {graph.left, graph.top, graph.right, graph.bottom, HotSpotGraphArea, 0, 0});
    }
    ReserveBandEdges();
    chart.SubsetColorIndex = 0;
    if (ShowsGraph()) {
        chart.ComputeAxisGaps();
        DrawBackgrounds();
        DrawBehindData();
        PlotBands();
    }
    if (chart.AnnotationsInFront)
        DrawAnnotations();

    // Holds the table's rectangle when it stands below the graph, so that the margins are painted
    // around both.
    const std::optional<RECT> below =
        Display() == GraphAndTable ? std::optional(chart.DataTableRect) : std::nullopt;
    // Comes after the data and before titles, numbers and borders, which stand in the margins and
    // would be covered by a later painting.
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
    if (IsFull())
        chart.DrawTableAnnotations(TablePass::Free);
}

// Labels of the data keep clear of the upper and lower edge of their band.
void ImageBuild::ReserveBandEdges()
{
    chart.ResetLabelAreas();
    // Separated bands reserve a whole line of text at each edge, others a tenth of it and at least
    // 1: a height of 25 gives 2, and a height of 8 gives 1.
    const int height = std::max(separated ? chart.TextSize.Height : chart.TextSize.Height / 10, 1);
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        const RECT &plot = chart.AxisRects[size_t(i)], &frame = chart.AxisFrameRect[size_t(i)];
        // Where the frame is larger than the plot, the strip between the two is reserved; where
        // their edges coincide, a strip of the height above stands in for it.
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

// Leaves gradient and bitmap of an area to PaintBackground.
void ImageBuild::AddBackground(const RECT &area, const Gradient &gradient, BackgroundBitmap &bitmap,
                               bool outline)
{
    enum Kind { GradientFill = 0, BitmapFill = 1 };
    BackgroundRegion region;
    region.Area = area;
    region.Outline = outline;
    // Gradient and bitmap may both be set; then two regions are added, the gradient first. The
    // second reuses the struct, and Kind tells the two apart.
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

void ImageBuild::DrawBackgrounds()
{
    const bool single = chart.VisibleAxes.GetSize() == 1 || chart.AxisGroupCounts.GetSize() == 1;
    // Separated bands are filled before their backgrounds are added. A graph in one piece gets its
    // fill after them, in a single frame around all bands.
    if (separated)
        DrawFrames(FramePass::GraphFill, *data);
    for (const Band &band : bands)
        AddBackground(chart.AxisFrameRect[band.Position], chart.AxisGradient[band.Owner],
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
    // Has to come before any y axis is drawn, because the drawing goes by the result. It runs here
    // for a grid in front as well, whose axes follow in DrawInFront.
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
    chart.YNumbersOverlap = 0;
    // The boxes collect over all bands of one build, so that numbers of neighbouring bands can be
    // compared; those of the last image must not take part.
    chart.YNumberBoxes.clear();
    if (separated || chart.MinorSpacingRule)
        return;
    // One overlap settles it for the whole chart, so the search ends there. Both sides of a band
    // are looked at before the flag is asked again.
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
            // An axis moved outwards in a group belongs to the front layer even when the grid lies
            // behind the data. That layer is there in complete builds alone, which is why Run
            // makes builds with groups complete.
            DeviceContext *const dc = gridInFront || axis.GroupOffset ? front : data;
            if (axis.Drawn.Used && dc)
                chart.DrawYAxis(*dc, axis, pass);
        }
    }
}

void ImageBuild::DrawXAxes(AxisPass pass)
{
    // With the grid in front, a partial build has no context here and keeps the axes that are
    // already on the front layer.
    if (DeviceContext *const dc = gridInFront ? front : data)
        chart.DrawXAxes(*dc, pass);
}

// Tables at places that belong to an axis or its group; or the row labels of those that follow the points,
// which stand outside the graph.
void ImageBuild::DrawAxisTables(std::initializer_list<int> places, bool rowLabels)
{
    for (const Band &band : bands) {
        for (size_t i = 0; i < chart.Tables.size(); ++i) {
            const TableAnnotation &table = chart.Tables[i];
            // A location is a place plus the owner of the band: with owner 2, InBand stands for
            // location 102 and AtBandEdge for 402.
            const auto isHere = [&](int place) { return table.Location == place + int(band.Owner); };
            if (table.Shown && (table.HeaderColumn || !rowLabels) &&
                std::any_of(places.begin(), places.end(), isHere))
                chart.DrawTableAnnotations(TablePass::OneTable, int(i), rowLabels);
        }
    }
}

void ImageBuild::PlotBands()
{
    const RECT image = {0, 0, chart.ImageSize.Width, chart.ImageSize.Height};
    for (int i = 0; i < chart.VisibleAxes.GetSize(); ++i) {
        chart.ClipToBand(*data, i, image);
        PlotBand(i);
    }
    // The last band's clipping would cut off the axes and numbers that follow on this layer. With
    // clipping off or suspended there is none to undo.
    if (!chart.DataClippingOff && !chart.DataClippingSuspended)
        data->SetClipRect(image);
}

void ImageBuild::PlotBand(int position)
{
    constexpr int manySubsets = 250;
    // The sums live as long as this band. All Plot calls below share them, so that subsets drawn
    // one after the other can stand on each other, while the next band starts from nothing.
    StackBuild bars, areas;
    if (chart.SubsetMethods.IsEmpty()) {
        Plot(position, PlotCall::AllSubsets, 1, bars, areas);
        if (!chart.WorkingPlotSet.ComparisonAsNormal) {
            // The flag makes Plot ask for the comparison method and take the comparison rows. It
            // has to be cleared before the next band draws its normal subsets.
            chart.ComparisonPass = 1;
            Plot(position, PlotCall::AllSubsets, 1, bars, areas);
            chart.ComparisonPass = 0;
        }
        return;
    }

    // What covers most is drawn first. The list stays in that order: places in it are places in the drawing.
    NCUIntArray &subsets = chart.VisibleAxisSubsets[size_t(position)];
    if (!chart.KeepSubsetOrder) {
        const auto priority = [&](uint32_t subset) {
            return chart.GetPlotMethodPriority(chart.MethodOfSubset(position, int(subset), false));
        };
        std::vector<uint32_t> order(subsets.begin(), subsets.end());
        // The highest priority comes first, and equal ones keep their order: subsets 0, 1 and 2
        // with priorities 1, 3 and 1 become 1, 0, 2. A copy is sorted and then written back.
        std::stable_sort(order.begin(), order.end(),
                         [&](uint32_t a, uint32_t b) { return priority(a) > priority(b); });
        subsets.SetFromBuffer(order.data(), int(order.size()));
    }
    // With more than 250 subsets the caches are set up once for the whole band and shared by its
    // Plot calls.
    if (subsets.GetSize() > manySubsets) {
        chart.AllocGdiCaches();
        chart.SharedGdiCaches = 1;
    }
    // Moves on by whole runs: a run of 3 at place 0 makes 3 the next place. SubsetsDrawnTogether
    // has to return at least 1, or the loop would not end.
    for (int place = 0; place < subsets.GetSize();) {
        const int together = chart.SubsetsDrawnTogether(position, place);
        Plot(position, place, together, bars, areas);
        place += together;
    }
    if (chart.SharedGdiCaches) {
        chart.SharedGdiCaches = 0;
        chart.FreeGdiCaches();
    }
}

void ImageBuild::Plot(int position, int place, int runLength, StackBuild &bars, StackBuild &areas)
{
    const NCUIntArray &subsets = chart.VisibleAxisSubsets[size_t(position)];
    const bool comparison = chart.ComparisonPass != 0;
    // A call for all subsets takes its method from the first one in the list, which then stands
    // for them all.
    const PlotMethod method = chart.MethodOfSubset(position, int(subsets[std::max(place, 0)]), comparison);
    const auto row = std::find_if(methods.begin(), methods.end(),
                                  [method](const PlotTableRow &r) { return r.Method == method; });
    // A method without a row is passed over silently, and so is a stacking one while stacking is
    // off. In the comparison pass the row must allow comparison too.
    if (row == methods.end() || (comparison && !row->ForComparison) ||
        (row->Stack != StackKind::None && chart.NoStacking))
        return;
    chart.SubsetColorIndex = 0;
    // Methods that do not stack are handed the bars' sums as well, because the call needs a
    // reference.
    row->Draw(chart, {.Target = *data,
                      .Stack = row->Stack == StackKind::Areas ? areas : bars,
                      .Points = *chart.VisiblePointList,
                      .Position = position,
                      .Method = method,
                      .SubsetPosition = place,
                      .RunLength = runLength,
                      .Comparison = comparison});
}

void ImageBuild::DrawLineAnnotations(LinePass pass)
{
    const bool all = chart.WorkingStyle.ShowAnnotations != 0;
    // Lines that are shown by themselves are drawn in any case; the switch of the style adds those
    // that have values.
    const auto isShown = [all](const ValueAnnotations &lines) {
        return lines.Shown || (all && !lines.Values.IsEmpty());
    };
    if (isShown(chart.HorzLineAnnotations))
        chart.DrawHorzLineAnnotations(*data, pass);
    if (isShown(chart.VertLineAnnotations))
        chart.DrawVertLineAnnotations(*data, pass);
}

void ImageBuild::DrawAnnotations()
{
    if (chart.HistogramMode)
        return;
    DrawLineAnnotations(LinePass::WithData);
    const bool all = chart.WorkingStyle.ShowAnnotations != 0;
    const auto isShown = [all](const ValueAnnotations &texts) {
        // The switch of the style needs values and texts together, since a place without text has
        // nothing to show.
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
    // With the grid in front all this waits for DrawInFront, where it goes to the front layer
    // instead.
    if (!gridInFront) {
        if (separated) {
            chart.DrawAxisSeparators(*data);
            DrawAxisTables({BesideBand});
        }
        DrawFrames(FramePass::GraphBorder, *data);
        DrawYAxes(AxisPass::InFrontOfData);
        DrawXAxes(AxisPass::InFrontOfData);
    }
    if (!chart.HistogramMode)
        DrawLineAnnotations(LinePass::OverAxes);
}

void ImageBuild::DrawInFront()
{
    if (IsFull()) {
        // The font has to be settled before the titles are drawn with it.
        chart.FitAxisTitleFont();
        chart.DrawAxisTitles(*front, AxisTitles::All);
        if (gridInFront) {
            if (separated) { // grid lines end at the gaps
                DrawXAxes(AxisPass::BehindData);
                chart.DrawAxisSeparators(*front);
                DrawAxisTables({BesideBand});
            }
            DrawFrames(FramePass::GraphBorder, *front); // with the shadow, on which ticks and numbers stand
            // For separated bands the part behind the data was drawn above, before the separators,
            // so the rest is enough here.
            DrawXAxes(separated ? AxisPass::InFrontOfData : AxisPass::Whole);
            DrawYAxes(AxisPass::Whole);
        }
    }
    DeviceContext *const labels = chart.LayerContext(chart.LabelLayer);
    if (labels && chart.PointIndexX && chart.PointLabelTextSize.Height && !chart.HorizontalBarMode &&
        !chart.DateTimeMode)
        chart.DrawPointLabels(*labels, false);
    if (IsFull())
        DrawAxisTables({InBand, BesideBand, AtBandEdge}, true);
    // When labels and data alone are built again, the legend on its own layer stays as it was.
    if (action != ImageAction::LabelsAndData)
        DrawLegend();
    // The border line is drawn once more at the end, because data and ticks may have covered it;
    // the shadow is left out so that it does not fall on them.
    if (DeviceContext *const dc = gridInFront ? front : data)
        DrawFrames(FramePass::BorderWithoutShadow, *dc);
}

void ImageBuild::DrawLegend()
{
    // One style is judged by the legend's place and the others by the style code. Both tests rest
    // on the numeric order of the codes.
    const bool inRows = chart.LegendStyle == LabelBesideSample ? chart.LegendLocation <= LegendBelow
                                                               : chart.LegendStyle >= LegendsInBands;
    DeviceContext *const legend = chart.LayerContext(chart.LegendLayer);
    chart.AllocGdiCaches();
    // A contour legend takes the place of the ordinary one. If its scale or the layer is missing,
    // the ordinary ways below are taken.
    if (chart.HasContourLegend() && chart.ContourLegendScale && legend)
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
    chart.DrawFramedArea(
        *data,
        {.Pass = FramePass::TableFill, .Rect = area, .OutlineTransparent = painted != chart.IsScalable()});
    AddBackground(area, chart.TableGradient, chart.TableBitmap, true);
    // Just complete builds draw these tables. The row labels come before the rows of the data
    // table, and the tables themselves after its border.
    const auto drawTables = [&](bool rowLabels) {
        for (size_t i = 0; IsFull() && i < chart.Tables.size(); ++i) {
            const TableAnnotation &table = chart.Tables[i];
            if (table.Shown && table.Location == InDataTable && (table.HeaderColumn || !rowLabels))
                chart.DrawTableAnnotations(TablePass::OneTable, int(i), rowLabels);
        }
    };
    drawTables(true);

    const bool hasRows = chart.GridNumberTextSize.Height != 0;
    if (IsFull() && hasRows) {
        // When the graph is shown too, DrawInFront has already drawn a long title together with
        // the other axis titles; drawing it here would repeat it.
        if (chart.LongXAxisTitle && Display() == TableOnly)
            chart.DrawAxisTitles(*front, AxisTitles::XOnly);
        else if (!chart.LongXAxisTitle)
            chart.DrawTableAxisTitle(*front);
    }
    DeviceContext *const labels = chart.LayerContext(chart.LabelLayer);
    // Beside a graph the labels come from DrawInFront, so they are drawn here when the table
    // stands alone.
    if (Display() == TableOnly && labels && chart.PointIndexX && chart.PointLabelTextSize.Height &&
        !chart.DateTimeMode)
        chart.DrawPointLabels(*labels, true);
    if (hasRows)
        chart.DrawDataTable(*data, action != ImageAction::LabelsAndData);
    chart.DrawFramedArea(*data,
                         {.Pass = FramePass::TableBorder, .Rect = area, .OutlineTransparent = !painted});
    drawTables(false);
}

} // namespace

bool BaseGrph::BuildImage(ImageAction action, Extent size, const std::vector<PlotTableRow> &methods)
{
    // Asked before the scope below is set up: its end would clear the flag while the outer build
    // is still at work.
    if (BuildInProgress)
        return false;
    ChartCall call(*this);
    const BuildScope building(*this);
    if (NeedsReinitialize && AutoRebuild) {
        Report(ObjectType == QCGRAPH ? Diagnostic::ForcedGraphReinitialize
                                     : Diagnostic::ForcedSGraphReinitialize);
        Reinitialize();
        if (!call.Alive())
            return false;
    }
    // Cleared before the work and not after it, so that a request raised during the build is kept
    // for the next one.
    NeedsResetImage = 0;
    if (!Drawable) {
        ImageChanged = 1;
        ReleaseImage();
        return false;
    }
    try {
        // An exception from layout or drawing skips EndImage. The unfinished image is then
        // released, and the caller gets false instead of the exception.
        ImageBuild(*this, methods).Run(action, size);
        return true;
    } catch (...) {
        ReleaseImage();
        return false;
    }
}

// The whole answer for a chart type that does not stack. Graph calls it first and then sets its
// own values.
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
    constexpr int lastDrawn = 3; // AxisScale.Display
    const auto draw = [&](const XSide &side, AxisPass part) {
        if (side.Log)
            DrawLogXAxis(dc, side, part);
        else
            DrawXAxis(dc, side, part);
    };
    // In date mode the bottom axis can be left out by its display setting, while a top scale in
    // use is still drawn after it.
    if (!DateTimeMode)
        draw(ViewXAxis(XAxisKind::Bottom), pass);
    else if (XAxis.Display <= lastDrawn)
        DrawDateTimeXAxis(dc, pass);
    if (TopXDrawn.Used)
        draw(ViewXAxis(XAxisKind::Top), pass);

    // Extra axes cross no data: they are drawn at once.
    if (ObjectType != QCSGRAPH || pass == AxisPass::BehindData)
        return;
    for (XAxisKind kind : {XAxisKind::ExtraBottom, XAxisKind::ExtraTop}) {
        const bool above = kind == XAxisKind::ExtraTop;
        for (int i = 0; i < int(ExtraAxes.size()); ++i) {
            // The loop counts by ExtraAxes for both kinds, so ExtraTopAxes needs at least as many
            // entries.
            if ((above ? ExtraTopAxes : ExtraAxes)[size_t(i)].Placement != HiddenAxis)
                draw(ViewXAxis(kind, i), AxisPass::Whole);
        }
    }
}

// Does nothing, so that a chart type without point labels can go through the same build without a
// version of its own.
void BaseGrph::DrawPointLabels(DeviceContext &, bool)
{
}

// Reached when a table is displayed, which Display() allows for QCGRAPH alone; other types can
// leave it empty.
void BaseGrph::DrawDataTable(DeviceContext &, bool)
{
}

void BaseGrph::DrawTableAxisTitle(DeviceContext &)
{
}
