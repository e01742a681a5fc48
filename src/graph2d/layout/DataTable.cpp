// The data table under a Graph: its rows, its font, and its place together with the tables that the host
// joins to it.
#include "chart/Rounding.h"
#include "chart/legend/LegendCodes.h"
#include "chart/tables/Cells.h"
#include "chart/text/TextHeight.h"
#include "graph2d/layout/AxisTitles.h"
#include "graph2d/layout/TableColumns.h"
#include "platform/kernel/Numbers.h"

#include <algorithm>

namespace {

enum TablePlace { Left = 1, Center = 2, Right = 3, AbovePoints = 8 };

// Calls visit(table, cells) for the tables that stand below the graph, in the data table.
template <typename Visit> void ForJoinedTables(BaseGrph &chart, Visit visit)
{
    // ReserveDataTable and PlaceDataTable both come through here, so the tables whose heights are
    // added up are the ones that get a place, in the same order.
    for (TableAnnotation &table : chart.Tables) {
        const TableCells cells(chart, table);
        if (cells.IsShown() && table.Location == BelowGraph)
            visit(table, cells);
    }
}

// Characters around the numbers of the axis with the longest template.
int TemplateCharacters(const BaseGrph &chart)
{
    if (!chart.GridNumberFit)
        return 0;
    constexpr int gap = 2;
    int most = 0;
    for (const auto *scales : {&chart.LeftAxis, &chart.RightAxis}) {
        for (const AxisScale &scale : *scales)
            most = std::max(most, scale.Numbers.Characters + scale.Numbers.Grouping);
    }
    // A template of 3 characters with 1 for grouping gives 4 + 2 = 6. Without templates not even
    // the gap is added.
    return most ? most + gap : 0;
}

// Some values are written with a letter for their power of ten.
bool HasExponents(const BaseGrph &chart)
{
    return std::any_of(chart.VisibleAxes.begin(), chart.VisibleAxes.end(), [&chart](uint32_t axis) {
        return chart.NumberExponent(int(axis), AxisSide::Left) ||
               chart.NumberExponent(int(axis), AxisSide::Right);
    });
}

std::string LongestValue(const BaseGrph &chart)
{
    if (chart.HistogramMode)
        return FormatFixed(chart.HistogramTop, 0);
    // A text given for the widest value takes precedence over the value found in the data.
    const double widest =
        chart.TableValueText.empty() ? chart.WidestValue : ParseDouble(chart.TableValueText);
    const std::string value = FormatNumber(chart.NumberFormat, widest);
    const std::string percent = FormatNumber(chart.NumberFormat, 100);
    const bool onlyPercent = chart.VisibleAxes.Contains(uint32_t(chart.StackedAxis));
    // The text of 100 is measured if the stacked axis is visible or if that text is longer:
    // "100.00" wins over "45.00".
    return chart.StackedPercentSide && (onlyPercent || percent.size() > value.size()) ? percent : value;
}

// What the widest value takes, with a gap to the next one.
int ColumnWidth(const BaseGrph &chart, CharSize size)
{
    const FontSetting font = {chart.WorkingStyle.TableDataFace, chart.TableDataBold, chart.TableDataItalic,
                              chart.TableDataUnderline};
    constexpr int gap = 1;
    // Counted in characters: 6 for the template, one for the exponent letter and two for
    // percentages give 1 + 6 + 1 + 2 = 10.
    const int extra =
        gap + TemplateCharacters(chart) + (HasExponents(chart) ? 1 : 0) + (chart.StackedPercentSide ? 2 : 0);
    return chart.MeasureTextWidth({size, font, LongestValue(chart), extra});
}

// Smaller texts are legible nowhere, so that the table rather loses some of its columns.
CharSize LeastTextSize(const BaseGrph &chart)
{
    constexpr int windowImage = 2500;
    // Without a least size the result is empty, and ShrinkUntil may then go down to height 0.
    const bool hasLeast = chart.MinimumFontStep && chart.FixedFontSize &&
                          (chart.HasWindow() || chart.LogicalExtent.Width < windowImage);
    return hasLeast ? chart.TextSizeAt(chart.MinimumFontStep) : CharSize{};
}

void Shrink(CharSize &size)
{
    // Large texts lose a twentieth, 100 becoming 95, and small ones at least one unit, 10 becoming
    // 9. Rounding thus cannot hold the height in place and keep the callers' loops running.
    size.Height = std::min(Scaled(size.Height, 0.95f), size.Height - 1);
    size.Width = std::max(Scaled(size.Height, WidthPerHeight), 1);
}

// Shrinks texts until the columns fit, at most to the least legible size.
template <typename Fits> void ShrinkUntil(Fits fits, CharSize &size, CharSize least)
{
    // The test has to read the very variable passed as size, since that is what changes between
    // calls. When the least size is reached the loop ends, whether or not the columns fit.
    while (size.Height > 0 && !fits()) {
        Shrink(size);
        if (size.Height < least.Height || size.Width < least.Width) {
            size = least;
            return;
        }
    }
}

} // namespace

// Starts from TextSize on each call, so that rounds do not shrink the result of the round before.
// The width is settled first, then the height that usedHeight leaves.
void BaseGrph::FitDataTableFont(int usedHeight)
{
    CharSize &size = GridNumberTextSize;
    size = {Scaled(TextSize.Height, DataTableSizeFactor), Scaled(TextSize.Width, DataTableSizeFactor)};

    // The widest label is looked up once, at the starting size; the loop below measures only that
    // label again.
    const std::string rowLabel =
        Readable(*this, SubsetLabels.GetLabel(MeasureSubsetLabels(size, LabelledSubsets::All).Index));
    const int columns = HistogramMode          ? HistogramBins
                        : PointLabelCount != 0 ? PointLabelCount
                                               : VisiblePointList->GetSize();
    const int room = LogicalExtent.Width - ShadowDepth.Width - Scaled(LogicalExtent.Width, 0.01f);
    const auto fitsAcross = [&] {
        const int names = MeasureTextWidth({size, WorkingStyle.LabelFont, rowLabel});
        // One column more than there are points must fit: with 900 left beside the names, 11
        // columns may be 75 wide each. The product is taken in 64 bits because many points could
        // overflow an int.
        return room - names >= int64_t(columns + 1) * ColumnWidth(*this, size);
    };
    ShrinkUntil(fitsAcross, size, LeastTextSize(*this));
    // The least legible size does not stop this loop. With 100 units left and 9 rows, texts end at
    // height 10, as one spare row is counted.
    while (size.Height > 0 &&
           LogicalExtent.Height - usedHeight < int64_t(DataTableRowCount + 1) * size.Height)
        Shrink(size);
    if (size.Height <= 1)
        size = {}; // no table
}

void LayoutPass::CountTableRows()
{
    BaseGrph &c = Chart;
    // A reference, so that switching the table off here holds for all later steps of the layout,
    // which read the same setting.
    int &display = c.WorkingStyle.GraphTableDisplay;
    if (c.HorizontalBarMode)
        display = GraphOnly;
    // Without a table the count covers all subsets in use; the filter below applies only when a
    // table is displayed.
    c.DataTableRowCount = c.TableSubsetsInUse->GetSize();
    if (!display)
        return;
    c.DataTableRowCount =
        int(std::count_if(c.TableSubsetsInUse->begin(), c.TableSubsetsInUse->end(), [&c](uint32_t subset) {
            return !c.FlatSubsets.Contains(subset) &&
                   !(c.HistogramMode && c.RightAxisSubsetLists[0].Contains(subset));
        }));
    if (c.DataTableRowCount == 0)
        display = GraphOnly;
}

void LayoutPass::ReserveDataTable()
{
    BaseGrph &c = Chart;
    const int display = c.WorkingStyle.GraphTableDisplay;
    if (!display && !c.DataTableMode)
        return;
    const int below = c.LogicalExtent.Height - EntryRect.bottom; // the lines at the bottom of the image
    // GraphRect has just been reset to EntryRect in this round, so its top is still the edge
    // before margins are taken.
    int used = c.GraphRect.top + below + (c.LongXAxisTitle ? c.BottomStrips.Title : 0);
    if (display == TableOnly)
        used += c.ShadowDepth.Height + c.BottomStrips.Labels;
    else
        used += (c.LegendStyle < LegendsInBands ? c.LegendBandHeight[0] : 0) + 2 * c.ShadowDepth.Height +
                c.BottomStrips.Labels + Scaled(c.LogicalExtent.Height, 0.2f);
    c.FitDataTableFont(used);
    // FitDataTableFont begins afresh in each round and would bring back the size that
    // FitTableColumns found too wide.
    if (LargestTableText && LargestTableText->Height < c.GridNumberTextSize.Height)
        c.GridNumberTextSize = *LargestTableText;

    const CharSize size = c.GridNumberTextSize;
    // With no data table displayed, only tables whose columns follow the points take over the
    // size.
    if (!display) {
        for (TableAnnotation &table : c.Tables) {
            const TableCells cells(c, table);
            if (cells.IsShown() && cells.FollowsPoints())
                table.CellTextSize = size;
        }
        return;
    }
    const WidestLabel widest = c.MeasureSubsetLabels(size, LabelledSubsets::All);
    FontSetting font = c.WorkingStyle.LabelFont;
    font.Bold = 1; // as some rows may be
    SubsetLabelWidth = c.MeasureTextWidth({size, font, Readable(c, c.SubsetLabels.GetLabel(widest.Index))});
    // Three rows of height 12 and a joined table of two rows make 60. If that table is of kind
    // AbovePoints, 24 of them also count as top rows.
    c.DataTableHeight = c.DataTableRowCount * size.Height;
    c.DataTableTopRows = 0;
    ForJoinedTables(c, [&](TableAnnotation &table, const TableCells &cells) {
        const int height = cells.Rows() * size.Height;
        table.CellTextSize = size;
        c.DataTableHeight += height;
        if (cells.Kind() == AbovePoints)
            c.DataTableTopRows += height;
    });
}

// Needs the graph's edges of this round, and the heights that ReserveDataTable added up with the
// same text size.
void LayoutPass::PlaceDataTable()
{
    BaseGrph &c = Chart;
    const int display = c.WorkingStyle.GraphTableDisplay;
    if (!display)
        return;
    const CharSize size = c.GridNumberTextSize;
    RECT &area = c.DataTableRect;
    area = TableEdges;
    area.top = display == TableOnly ? c.GraphRect.top + c.BottomStrips.Labels
                                    : c.GraphRect.bottom + c.BottomStrips.Ticks + c.BottomStrips.Labels;
    area.bottom = TruncToInt(size.Height / 2.5 + area.top + c.DataTableHeight);

    const int gap = TruncToInt(size.Height / 3.5);
    // Two positions run down the table: one for the rows on top, one for what follows the subsets.
    // With top 300, texts of 14, three subsets and 28 of top rows they start at 304 and 374.
    int above = area.top + gap;
    int below = above + c.DataTableRowCount * size.Height + c.DataTableTopRows;
    ForJoinedTables(c, [&](TableAnnotation &table, const TableCells &cells) {
        const int kind = cells.Kind(), width = table.Size.Width;
        // A reference, so that setting the bottom edge also moves the start of the next table of
        // this group.
        int &y = kind == AbovePoints ? above : below;
        table.CellTextSize = size;
        table.Rect.top = y;
        table.Rect.bottom = y += cells.Rows() * size.Height;
        const int left = area.left + size.Width, right = area.right - size.Width;
        table.Rect.left = left;
        table.Rect.right = left + width;
        // Kinds 5 to 7 are aligned like 1 to 3. AbovePoints becomes 4 and, like 0, takes the full
        // width between the margins.
        switch (kind > Right ? kind - 4 : kind) {
        case Left:
            break;
        case Center:
            table.Rect.left = (left + right - width) / 2;
            table.Rect.right = table.Rect.left + width;
            break;
        case Right:
            table.Rect.left = right - width;
            table.Rect.right = right;
            break;
        default:
            table.Rect.right = right;
            break;
        }
    });
}

// What the outermost columns of the table need beside the graph.
int LayoutPass::RoomOfOuterColumns(int graphLength) const
{
    const BaseGrph &c = Chart;
    const double distance = c.XDrawn.UnitsPerValue;
    // Half a column reaches beyond the outermost point, less the pad inside the graph: width 40,
    // pad 0.5 and 20 units per value leave 20 - 10 = 10.
    if (HasColumnsUnderDates(c)) // also at the ends
        return std::max(ColumnWidth(c, c.GridNumberTextSize) / 2 - TruncToInt(c.PointAxisPad * distance), 0);
    constexpr float halfPoint = 0.5f;
    // With such a pad the outer half columns already lie inside the graph. Otherwise half the
    // distance of two labelled points is needed, at most a quarter of the graph at each side.
    if (c.PointAxisPad >= halfPoint)
        return 0;
    // Of two points the graph keeps the middle.
    return std::min(TruncToInt(c.XDrawn.MajorTickStep / 200 * distance), graphLength / 4);
}

// The columns are as far apart as the labelled points, whatever stands beside the graph.
bool LayoutPass::FitTableColumns()
{
    const BaseGrph &c = Chart;
    CharSize size = c.GridNumberTextSize;
    if (!c.WorkingStyle.GraphTableDisplay)
        return true;
    // MajorTickStep counts hundredths: a step of 200 at 30 units per value sets the columns 60
    // apart. ScaleAxes must have run before.
    const double distance = c.XDrawn.MajorTickStep / 100 * c.XDrawn.UnitsPerValue;
    ShrinkUntil([&] { return ColumnWidth(c, size) <= distance; }, size, LeastTextSize(c));
    // Also the way out when the texts already have their least size: another round could not
    // improve anything.
    if (size.Height >= c.GridNumberTextSize.Height)
        return true;
    // Only the limit is stored; the false result starts another round, in which ReserveDataTable
    // applies it.
    LargestTableText = size;
    return false;
}

// The X title stands above the names of the rows, or in a line of its own where it would not be legible
// there.
bool LayoutPass::FitTitleBesideTable()
{
    BaseGrph &c = Chart;
    if (!c.WorkingStyle.GraphTableDisplay || c.LongXAxisTitle || !ShowsTitle(c.XAxis.Display))
        return true;
    const int height = std::min(LegibleTitle, c.PointLabelTextSize.Height);
    const int room = c.DataTableRect.left - Scaled(c.LogicalExtent.Width, 0.01f);
    if (height && XTitleWidthBesideTable(c, TextOfHeight(height)) <= room)
        return true;
    // Stays set for the rest of the run, so this check passes from now on and ReserveDataTable
    // counts the title's strip as used height.
    c.LongXAxisTitle = 1;
    return false;
}

// Tables whose columns stand over or under the points have the names of their rows beside the graph.
int LayoutPass::RowLabelWidth() const
{
    BaseGrph &c = Chart;
    const int display = c.WorkingStyle.GraphTableDisplay;
    // Beside a graph, one and a half characters of the header column need no room of their own: a
    // column of 80 with texts 8 wide asks for 68.
    const int insideGraph = c.TextSize.Width + c.TextSize.Width / 2;
    int widest = 0;
    for (const TableAnnotation &table : c.Tables) {
        const TableCells cells(c, table);
        if (!cells.IsShown() || !table.HeaderColumn || !cells.FollowsPoints())
            continue;
        const bool joined = table.Location == BelowGraph;
        // Joined tables count unless the graph stands alone, others unless the data table does.
        // GrowStrips then widens the left strip to the larger of this width and that of the axis
        // numbers.
        if (joined ? display != GraphOnly : display != TableOnly)
            widest =
                std::max(widest, int(table.ColumnWidths.GetAt(0)) - (display == TableOnly ? 0 : insideGraph));
    }
    return widest;
}
