/*
 * Filters take the new and the old value and return what is to be stored; setters store by
 * themselves and can refuse; follow-ups run once the value is in place and get the element that
 * changed. Those that touch data go through WithData, which picks the float or double array by the
 * chart's own flag. NoteReadData and NoteGivenData share the records in HostAccesses, from which
 * the second decides when an axis gets its power of ten back.
 */
#include "frame/properties/Rules.h"

#include "chart/ChartCall.h"
#include "frame/properties/Access.h"
#include "frame/properties/PropertyTables.h"
#include "graph2d/core/ScaledData.h"
#include "types/graph3d/SGraph3D.h"

#include <cstdint>
#include <cstring>

namespace {

constexpr int DataValueLimit = 8000;

// The properties that hold one coordinate of the data. Which types have them differs.
struct CoordinateProperties {
    // The fields hold property numbers, not values: this one is the number of the flag, which is
    // read from the chart at each use.
    unsigned IsDouble;
    unsigned Floats;
    unsigned Doubles;
    unsigned NullValue;
};
constexpr CoordinateProperties XValues = {QCP_nDOUBLEXDATA, QCP_faXDATA, QCP_daXDATA, QCP_dNULLXVALUE};
constexpr CoordinateProperties YValues = {QCP_nDOUBLEYDATA, QCP_faYDATA, QCP_daYDATA, QCP_dNULLDATAVALUE};
constexpr CoordinateProperties ZValues = {QCP_nDOUBLEZDATA, QCP_faZDATA, QCP_daZDATA, QCP_dNULLZVALUE};

// Runs the body with the array that the chart reads the coordinate from.
template <typename Body> auto WithData(RBaseEnt &chart, const CoordinateProperties &values, const Body &body)
{
    // A type without the flag reads 0 and so uses its floats. The array's property must exist for
    // the type, as its place is used without a test. The body has to accept both kinds of array.
    const bool isDouble = ReadValue<int>(chart, values.IsDouble) != 0;
    void *const array = FindProperty(chart, isDouble ? values.Doubles : values.Floats)->Place(chart);
    return isDouble ? body(*static_cast<NCDoubleArray *>(array)) : body(*static_cast<NCFloatArray *>(array));
}

bool IsMissing(RBaseEnt &chart, const CoordinateProperties &values, int cell)
{
    // A type without a value for missing data has no missing points.
    if (!FindProperty(chart, values.NullValue))
        return false;
    const double missing = ReadValue<double>(chart, values.NullValue);
    return WithData(chart, values,
                    [=](const auto &array) { return ReadCell(array[cell], missing) == missing; });
}

// Never shrinks a list, so cells that the host has already filled stay.
template <typename List> void GrowTo(List &list, std::int64_t size)
{
    if (list.GetSize() < size)
        list.SetSize(int(size));
}

void ForgetBitmap(BackgroundBitmap &background)
{
    DeleteObject(background.Loaded);
    // The handle is dead after DeleteObject; zero keeps it from being used or deleted again.
    background.Loaded = 0;
}

int LimitCount(int count, int otherCount)
{
    // With 100 points, at most 80 subsets fit into 8000 values, so a wanted 90 is cut and
    // reported. A count that was raised to the minimum is not reported.
    const int fitting = RBaseEnt::FitCount(count, otherCount, DataValueLimit);
    if (fitting < count)
        Report(Diagnostic::TooManyValues, unsigned(fitting));
    return fitting;
}

template <size_t Size> void EndText(const RBaseEnt &chart, char (&text)[Size])
{
    // The text may fill its array without a zero, so the search for its end stops at Size. Cutting
    // to Size - 1 bytes leaves room for the zero.
    const std::string_view given(text, strnlen(text, Size));
    text[CutHostTextToBytes(given, Size - 1, EncodingOf(chart)).size()] = 0;
}

} // namespace

int LimitSubsets(const RBaseEnt &chart, int count, int)
{
    return LimitCount(count, chart.PointCount);
}

int LimitPoints(const RBaseEnt &chart, int count, int)
{
    return LimitCount(count, chart.SubsetCount);
}

int LimitPrecision(const RBaseEnt &chart, int decimals, int)
{
    return std::min(decimals, chart.MaxPrecisionOffered);
}

int LimitPointsPerPage(const RBaseEnt &chart, int points, int)
{
    // With 50 points, 50 stays as it is, while 51 and -1 become 0.
    return points < 0 || points > chart.PointCount ? 0 : points;
}

int UnstackedMethod(const RBaseEnt &chart, int method, int)
{
    // The type is tested first because the cast holds only for 2-D charts.
    const bool isRefused = chart.ObjectType == QCGRAPH && static_cast<const BaseGrph &>(chart).NoStacking;
    return isRefused && NeedsStacking(PlotMethod(method)) ? int(PlotMethod::Line) : method;
}

int KnownPolarMode(const RBaseEnt &, int mode, int)
{
    // Relies on the modes being numbered without gaps from PolarView to MirroredSmithView.
    return mode < PolarView || mode > MirroredSmithView ? int(SmithView) : mode;
}

bool PlaceCursorSubset(RBaseEnt &chart, int subset)
{
    DataCursor &cursor = chart.DataCursor;
    if (cursor.Mode == 4 || cursor.Mode == 5 || cursor.Mode == 7) {
        cursor.Subset = subset;
        return true;
    }
    const auto *const graph = dynamic_cast<const BaseGrph *>(&chart);
    const NCUIntArray *const shown = graph ? graph->SubsetsInUse : nullptr;
    int position = shown ? shown->GetUpperBound() : 0;
    // Searches from the end for the place of the subset in the list. With 2, 5 and 7 shown, subset
    // 5 gives place 1, and subset 3, which is not shown, ends at place 0. An empty list starts at
    // -1, which the maximum below turns into 0.
    while (position > 0 && int(shown->GetAt(position)) != subset)
        --position;
    cursor.SubsetPosition = std::max(position, 0);
    return true;
}

bool PlaceCursorPoint(RBaseEnt &chart, int point)
{
    DataCursor &cursor = chart.DataCursor;
    if (cursor.Mode == 5 || cursor.Mode == 6) {
        cursor.Point = point;
        // While MoveGuard is set, the point is only stored and nothing is drawn.
        if (!cursor.MoveGuard)
            chart.DrawDataCursor(0, CursorDraw::Move);
        return true;
    }
    const int subset = cursor.Mode > 3 ? 0 : cursor.SubsetPosition;
    // Comes before the cell is computed, so that no index is made from a point or subset that the
    // chart does not have.
    if (point < 0 || point >= chart.PointCount || subset >= chart.SubsetCount)
        return false;
    const int cell = int(DataBlock(chart).Index(subset, point));
    // The X values of a Graph are only the places of its points, so there the Y value alone
    // decides.
    if (IsMissing(chart, YValues, cell) || (chart.ObjectType != QCGRAPH && IsMissing(chart, XValues, cell)))
        return false;
    cursor.PointPosition = point;
    if (!cursor.MoveGuard)
        chart.MoveDataCursor(CursorAction::Recheck);
    return true;
}

bool ApplyQuickStyle(RBaseEnt &chart, int style)
{
    chart.SetQuickStyle(style);
    return true;
}

void PresizeData(RBaseEnt &chart, int)
{
    // The product is taken in 64 bits because two large counts can exceed an int.
    const std::int64_t cells = std::int64_t(chart.SubsetCount) * chart.PointCount;
    if (cells < chart.FirstCellsInAdvance)
        return;
    // 20 subsets of 500 points make 10000 cells, of which 8000 are made in advance.
    const auto growData = [size = std::min<std::int64_t>(cells, DataValueLimit)](auto &array) {
        GrowTo(array, size);
    };
    WithData(chart, YValues, growData);
    // The X values of a Graph are the places of its points, so it needs their labels instead.
    if (chart.ObjectType == QCGRAPH)
        chart.PointLabels.MakeRoom(std::min(chart.PointCount, DataValueLimit));
    else
        WithData(chart, XValues, growData);
    if (chart.ObjectType == QCSGRAPH3D)
        WithData(chart, ZValues, growData);
}

void FitCountsToData(RBaseEnt &chart)
{
    int cells = DataValueLimit;
    for (const NCFloatArray &values : chart.DataArrays)
        cells = std::max(cells, values.GetSize());
    // FindProperty leaves out the coordinates that the type does not keep in double precision.
    for (const CoordinateProperties &values : {XValues, YValues, ZValues}) {
        if (const Property *const doubles = FindProperty(chart, values.Doubles))
            cells = std::max(cells, static_cast<const NCDoubleArray *>(doubles->Place(chart))->GetSize());
    }
    // Points are fitted first, as if there were one subset, and the subsets then share what is
    // left. With 20000 cells, 10000 points stay and at most 2 subsets fit.
    chart.PointCount = RBaseEnt::FitCount(chart.PointCount, 1, cells);
    chart.SubsetCount = RBaseEnt::FitCount(chart.SubsetCount, chart.PointCount, cells);
}

void ForgetDeskBitmap(RBaseEnt &chart, int)
{
    ForgetBitmap(chart.DeskBitmap);
}

void ForgetBandBitmap(RBaseEnt &chart, int band)
{
    ForgetBitmap(chart.AxisBitmap[size_t(band)]);
}

void ForgetTableBitmap(RBaseEnt &chart, int)
{
    ForgetBitmap(chart.TableBitmap);
}

void ForgetLegendStyles(RBaseEnt &chart, int)
{
    chart.RememberedSideLegendStyle = chart.RememberedInsideLegendStyle = -1;
}

void ForgetScrollPosition(RBaseEnt &chart, int)
{
    // The cast needs a 2-D chart, so only tables of such types may name this rule.
    static_cast<BaseGrph &>(chart).PointScrollPosition = 0;
}

void EndGridNumberText(RBaseEnt &chart, int)
{
    EndText(chart, chart.CustomGridNumber.Text);
}

void EndExtraAxisTexts(RBaseEnt &chart, int axis)
{
    auto &graph = static_cast<BaseGrph &>(chart);
    // One element number stands for two records, the axis below and the one above the graph.
    for (ExtraAxisRec *record : {&graph.ExtraAxes[size_t(axis)], &graph.ExtraTopAxes[size_t(axis)]}) {
        EndText(chart, record->Title);
        EndText(chart, record->Format);
    }
}

static std::optional<DataCoordinate> DataOf(unsigned id)
{
    // Indexed by DataX, DataY and DataZ, so the order here must match their values.
    constexpr CoordinateProperties coordinates[] = {XValues, YValues, ZValues};
    for (const DataCoordinate data : {DataX, DataY, DataZ}) {
        if (id == coordinates[data].Floats || id == coordinates[data].Doubles)
            return data;
    }
    return std::nullopt;
}

void NoteReadData(RBaseEnt &chart, unsigned id, int first, int count)
{
    if (const auto data = DataOf(id))
        chart.HostAccesses[*data].Read.Add(first, count, chart.SubsetCount * chart.PointCount);
}

void NoteGivenData(RBaseEnt &chart, unsigned id, int first, int count)
{
    const auto data = DataOf(id);
    if (!data || chart.ObjectType == QCPIECHART)
        return;
    HostAccess &access = chart.HostAccesses[*data];
    // Leaving here makes the step below happen once, in the call that completes the data.
    if (access.Given.AreAll) // they are new already
        return;
    access.Given.Add(first, count, chart.SubsetCount * chart.PointCount);
    // A host that has read all values may be writing back results based on the scaled ones, so the
    // power of ten must not return then.
    if (!access.Given.AreAll || access.Read.AreAll)
        return;
    // Pie charts have left above; what is not 3-D is taken for a 2-D chart with axes.
    if (chart.ObjectType == QCSGRAPH3D)
        static_cast<SGraph3D &>(chart).Axes[*data].GiveExponentBack();
    else
        GiveExponentsBack(static_cast<BaseGrph &>(chart), *data);
}

void ShowAppendedData(RBaseEnt &chart, int count)
{
    if (chart.ObjectType != QCGRAPH)
        return;
    auto &graph = static_cast<BaseGrph &>(chart);
    AppendMadeDates(graph, count);
    if (graph.NoQuickUpdate)
        return;
    // The chart may be gone after ResetImage, so `call` is set up before it and asked before
    // `graph` is touched again.
    const ChartCall call(chart);
    graph.ResetImage(ImageAction::LabelsAndData, {});
    if (!call.Alive())
        return;
    graph.InvalidateGraphArea(true);
    graph.InvalidateTableArea();
}

void *CountsOfHistogram(RBaseEnt &chart)
{
    auto &graph = static_cast<BaseGrph &>(chart);
    return graph.HistogramMode ? &graph.HistogramCounts : nullptr;
}

int ClientWidth(const RBaseEnt &chart)
{
    return chart.GetChartClientRect().right;
}

int ClientHeight(const RBaseEnt &chart)
{
    return chart.GetChartClientRect().bottom;
}

RECT InWindowPixels(const RBaseEnt &chart, const RECT &rect)
{
    const RECT client = chart.GetChartClientRect();
    Extent window = {client.right, client.bottom};
    // Both sides are replaced together, so that window and image sizes never mix. With a logical
    // width of 1000 and a window 500 wide, x = 200 becomes 100.
    if (window.Width == 0 || window.Height == 0)
        window = chart.ImageSize;
    const auto across = [&](int x) { return MapExtent(x, chart.LogicalExtent.Width, window.Width); };
    const auto down = [&](int y) { return MapExtent(y, chart.LogicalExtent.Height, window.Height); };
    return {across(rect.left), down(rect.top), across(rect.right), down(rect.bottom)};
}
