// The legend that all chart types share: its items in even rows, in flowing rows, or in columns beside the
// graph. The chart types say what the items are and how many stand in a row or column.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"
#include "chart/legend/LegendCodes.h"
#include "chart/tables/Cells.h"

#include <algorithm>

namespace {

// An item with this sample code keeps its cell in PositionLegend but gets neither box nor label,
// so it serves as a gap in the grid.
constexpr int EmptySample = 900;

// A stored value outside 0 to 3 counts as LegendBelow, so the cast yields one of the four
// enumerators.
LegendPlace PlaceOf(const RBaseEnt &chart)
{
    const int place = chart.LegendLocation;
    return place >= LegendAbove && place <= LegendAtRight ? LegendPlace(place) : LegendBelow;
}

// Relies on the order of LegendPlace, where above (0) and below (1) come before the two sides (2
// and 3).
bool StandsInRows(const RBaseEnt &chart)
{
    return PlaceOf(chart) < LegendAtLeft;
}

// The row or column in which an item stands, and its place there; both from 0.
struct Cell {
    int Line = 0;
    int Place = 0;
};
std::optional<Cell> FindCell(const std::vector<int> &counts, int item)
{
    for (int line = 0; line < int(counts.size()); ++line) {
        const int count = counts[size_t(line)];
        if (item < count)
            return Cell{line, item};
        item -= count;
    }
    return std::nullopt;
}

int FirstOf(const std::vector<int> &counts)
{
    return counts.empty() ? 0 : counts.front();
}

// The context for the legend, with its colours and font. Empty hot-spot list, null without a legend to draw.
DeviceContext *BeginLegend(RBaseEnt &chart)
{
    // Emptied before the checks below, so that a legend that is no longer drawn leaves no spots of
    // an earlier drawing.
    chart.HotSpotLists[SubsetLabelSpots].RemoveAll();
    // The sizing functions leave both lists empty when no text size fits; that is how a legend
    // without room ends here.
    if (FirstOf(chart.LegendRowCounts[0]) < 1 && FirstOf(chart.LegendColumnCounts) < 1)
        return nullptr;
    DeviceContext *dc = chart.LayerContext(chart.LegendLayer);
    if (!dc)
        return nullptr;
    dc->SetBkColor(chart.WorkingColors.DeskBackColor);
    chart.SetTextColor(*dc, chart.WorkingColors.DeskForeColor);
    dc->SetBkMode(TRANSPARENT);
    dc->SetTextAlign(TA_CENTER | TA_TOP);
    dc->SelectFont(chart.CreateChartFont(chart.LegendTextSize, chart.WorkingStyle.LabelFont));
    return dc;
}

// Width that the tables on a side of the graph take from the legend there.
int TableRoom(const RBaseEnt &chart, int location)
{
    int room = 0;
    for (const TableAnnotation &table : chart.Tables) {
        const TableCells cells(chart, table);
        if (cells.IsShown() && table.Location == location)
            room += cells.RoomBesideGraph();
    }
    return room;
}

struct LegendSpot {
    POINT At;
    bool Shifted;
};

// Rows are counted upward from bottomY, two text heights apart: one for the sample, one for the
// label. With three rows, a height of 10 and bottomY 300 they lie at 260, 280 and 300.
LegendSpot PlaceInRow(const RBaseEnt &chart, const LegendItem &item, Cell cell, int bottomY)
{
    const std::vector<int> &rows = chart.LegendRowCounts[0];
    const RECT &graph = chart.GraphRect;
    const int y = bottomY - (int(rows.size()) - cell.Line - 1) * 2 * chart.LegendTextSize.Height;
    const int first = FirstOf(rows);
    if (first == 1 && rows[size_t(cell.Line)] == 1) {
        // It begins at the edge of the graph.
        const int inset = chart.LegendStyle == LabelBesideSample ? item.SampleWidth / 2 : 0;
        return {{graph.left + inset, y}, true};
    }
    constexpr int loneItemShare = 3;
    const int width = graph.right - graph.left;
    // The first row sets the pitch for all rows, so the entries of a shorter last row stand below
    // those of the first. With a width of 600 and three in the first row the pitch is 200 and the
    // centres are 100, 300 and 500 from the left.
    const int pitch = first < 1 ? 0 : width / (first == 1 ? loneItemShare : first);
    return {{graph.left + (cell.Place + 1) * pitch - pitch / 2, y}, false};
}

LegendSpot PlaceInColumn(const RBaseEnt &chart, Cell cell)
{
    const bool beside = chart.LegendStyle == LabelBesideSample;
    const int height = chart.LegendTextSize.Height, width = chart.TextSize.Width;
    const int columns = int(chart.LegendColumnCounts.size());
    const double pitch = chart.LegendColumnPitch;
    // Margins are percentages of a text height, which is derived here from the text width.
    auto margin = [&](int percent) { return TruncToInt(width / double(WidthPerHeight) * percent / 100); };

    LegendSpot spot = {{}, beside};
    // Entries take two text heights with the label under the sample, otherwise one. In the latter
    // case DrawLegendItem puts the label two heights above At, so the first label begins level
    // with the top of the graph.
    spot.At.y = chart.GraphRect.top + (chart.LegendStyle == LabelUnderSample ? 2 * height * (cell.Place + 1)
                                                                             : height * (cell.Place + 2));
    if (PlaceOf(chart) == LegendAtLeft) {
        const int room = TableRoom(chart, LeftMiddle) + margin(chart.ImageMargins.Left);
        // With labels beside samples x is where the item begins, and the shift in DrawLegendItem
        // moves the sample right by half its width. Otherwise x is the centre of the column: 40
        // and 120 from the room for a pitch of 80.
        spot.At.x = room + (beside ? width / 2 + TruncToInt(pitch * cell.Line)
                                   : TruncToInt(pitch * (cell.Line + 0.5)));
        return spot;
    }
    const int right =
        chart.LogicalExtent.Width - TableRoom(chart, RightMiddle) - margin(chart.ImageMargins.Right);
    // Columns on this side are counted back from the right edge, so the last one ends there
    // however many there are.
    if (beside)
        spot.At.x = right - width / 2 - TruncToInt(pitch * (columns - cell.Line));
    else
        spot.At.x = right - TruncToInt((columns - cell.Line - 0.5) * pitch);
    return spot;
}

SampleBox SampleOf(const RBaseEnt &chart, const LegendItem &item)
{
    SampleBox sample;
    sample.Code = item.Sample;
    sample.Color = item.Color;
    sample.LineColor = item.LineColor;
    if (item.HasSymbol)
        sample.Symbol = item.Symbol;
    if (item.HasHatch)
        sample.Hatch = item.Hatch;
    sample.Shaded = chart.ShadedBarSubsets.GetAt(item.Id) != 0;
    return sample;
}

// Samples cast shadows like the data that they stand for.
void DrawSampleShadow(RBaseEnt &chart, DeviceContext &dc, POINT at, SampleBox sample)
{
    if (!chart.WorkingStyle.DataShadows || chart.WorkingStyle.ViewingStyle)
        return;
    const int distance = std::max(Scaled(chart.LogicalExtent.Width, 0.002f), 1);
    // The sample is a copy, so blackening it for the shadow leaves the one that DrawLegendItem
    // draws afterwards in its colours. The shadow has to come first to lie behind it.
    sample.Color = sample.LineColor = 0;
    sample.Monochrome = true;
    chart.DrawShadedBox(dc, {at.x + distance, at.y + distance}, sample);
}

} // namespace

// Ids from FirstHostItem on index the host's own labels, so 10002 reads its entry 2; lower ones
// are subset numbers.
std::string RBaseEnt::LegendLabel(const LegendItem &item) const
{
    return Readable(*this, item.Id < FirstHostItem ? SubsetLabels.GetLabel(item.Id)
                                                   : ExtraLegendLabels.GetAt(item.Id - FirstHostItem));
}

// Draws the even grid that MakeLegendRows or MakeLegendColumns counted out. bottomY matters for
// rows only; columns start from the top of GraphRect.
void RBaseEnt::PositionLegend(int bottomY)
{
    DeviceContext *dc = BeginLegend(*this);
    if (!dc)
        return;
    const bool inRows = StandsInRows(*this);
    const std::vector<int> &counts = inRows ? LegendRowCounts[0] : LegendColumnCounts;
    for (int i = 0; i < int(LegendItems.size()); ++i) {
        const LegendItem &item = LegendItems[size_t(i)];
        const std::optional<Cell> cell = FindCell(counts, i);
        // The counts may cover fewer items than are listed, as when SizeEntries cuts a long
        // legend. Later items have no cell either.
        if (!cell)
            break;
        if (item.Sample == EmptySample)
            continue;
        const LegendSpot spot =
            inRows ? PlaceInRow(*this, item, *cell, bottomY) : PlaceInColumn(*this, *cell);
        DrawLegendItem(*dc, spot.At, item, spot.Shifted, std::nullopt);
    }
}

void RBaseEnt::DrawLegend(int bottomY)
{
    DeviceContext *dc = BeginLegend(*this);
    if (!dc)
        return;
    const std::vector<int> &rows = LegendRowCounts[0];
    const int height = LegendTextSize.Height;
    int x = GraphRect.left;
    for (int i = 0; i < int(LegendItems.size()); ++i) {
        const LegendItem &item = LegendItems[size_t(i)];
        const std::optional<Cell> cell = FindCell(rows, i);
        if (!cell)
            break;
        if (cell->Place == 0)
            x = GraphRect.left;
        // DrawLegendItem sets the label two heights above the y that it gets, which is y + height
        // here. With a height of 20 and bottomY 400, y is 398 in the last row and its label
        // reaches from 378 to 398.
        const int y = bottomY - Scaled(height, 0.1f) - (int(rows.size()) - cell->Line - 1) * height;
        DrawLegendItem(*dc, {x + item.SampleWidth / 2, y + height}, item, true, std::nullopt);
        // Must be the same step that FlowingRows::Add counts for an entry, or rows that were found
        // to fit would run past the edge.
        x += item.SampleWidth + item.LabelWidth + 3 * LegendTextSize.Width;
    }
}

void RBaseEnt::DrawLegendItem(DeviceContext &dc, POINT at, const LegendItem &item, bool shifted,
                              const std::optional<std::string> &text)
{
    const std::string label = text ? *text : LegendLabel(item);
    const auto [height, width] = LegendTextSize;
    // In rows with labels beside the samples, callers already pass the middle of the sample, so a
    // shift would move it twice.
    const bool keepsPlace = LegendStyle == LabelBesideSample && StandsInRows(*this);
    const POINT sampleAt = {at.x + (shifted && !keepsPlace ? item.SampleWidth / 2 : 0), at.y};
    const SampleBox sample = SampleOf(*this, item);
    DrawSampleShadow(*this, dc, sampleAt, sample);
    DrawShadedBox(dc, sampleAt, sample);

    const StateGuard guard(dc);
    POINT labelAt = {sampleAt.x + item.SampleWidth / 2 + width, at.y - 2 * height};
    bool centred = false;
    if (LegendStyle == LabelUnderSample) {
        labelAt = {at.x, at.y - height};
        centred = !shifted;
    }
    dc.SetTextAlign((centred ? TA_CENTER : TA_LEFT) | TA_TOP);
    if (WantsTextShadow(WorkingStyle.LabelFont.Bold))
        DrawLabelShadow(
            dc, StandsInGraph(LegendStyle) ? WorkingColors.GraphForeColor : WorkingColors.DeskForeColor,
            labelAt.x, labelAt.y, label);
    dc.TextOut(labelAt.x, labelAt.y, label);

    if (LegendHotSpots && item.Id < FirstHostItem) {
        const int length = MeasureTextWidth({LegendTextSize, WorkingStyle.LabelFont, label});
        // The spot needs the true left edge, while centred text is given by its middle: at x 200 a
        // label 60 long covers 170 to 230.
        const int left = labelAt.x - (centred ? length / 2 : 0);
        HotSpotLists[SubsetLabelSpots].Add(
            {left, labelAt.y, left + length, labelAt.y + height, HotSpotSubsetLabel, item.Id, 0});
    }
}

// ListLegendItems calls this again after each change of text size and resets only
// WidestLegendItem, so a chart type that adds items has to empty LegendItems first.
void RBaseEnt::BuildLegendItems()
{
}

// Stores both widths in the item and raises WidestLegendItem, which ListLegendItems sets back to 0
// beforehand. With a sample of 30, a label of 50 and letters 6 wide the result is 92.
int RBaseEnt::MeasureLegendItem(LegendItem &item, const std::optional<std::string> &text)
{
    item.SampleWidth = SampleWidth(item.Sample, LegendTextSize.Width, item.HasSymbol);
    item.LabelWidth =
        MeasureTextWidth({LegendTextSize, WorkingStyle.LabelFont, text ? *text : LegendLabel(item)});
    const int width = item.SampleWidth + item.LabelWidth + 2 * LegendTextSize.Width;
    WidestLegendItem = std::max(WidestLegendItem, width);
    return width;
}
