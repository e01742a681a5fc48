// Sizes of the table annotations, from their texts, and their places: around the graph, where they take room
// from it, inside it, or where the user put them.
#include "chart/Rounding.h"
#include "chart/tables/Cells.h"
#include "platform/kernel/Characters.h"

#include <array>
#include <limits>
#include <numeric>

namespace {

// Gives the shown tables of a pass their text size, column widths, overall size and rectangle. Run
// takes them in list order and places each one right after sizing it; tables around the graph cut
// their room off GraphRect, so the order decides who stands outermost and how much space is left
// for later ones. A text block is wrapped to a width found beforehand, whereas a grid is measured
// and its text shrunk until it fits or a limit is reached. Tables inside the graph and free ones
// leave GraphRect as it is, and those placed by the axes only receive a size here.
enum class Align { Low, Middle, High };

// The places around the graph, and those inside it.
constexpr struct {
    // Low is left or top, High is right or bottom. Rows are picked by Location around the graph
    // and by Location - FirstInsideGraph inside it, so their order has to match both groups of
    // constants; row 0 is centred at the top.
    Align Across, Down;
} places[] = {
    {Align::Middle, Align::Low},  {Align::Low, Align::Low},     {Align::Low, Align::Middle},
    {Align::Low, Align::High},    {Align::Middle, Align::High}, {Align::High, Align::High},
    {Align::High, Align::Middle}, {Align::High, Align::Low},
};

// Lives for one pass. What has been sized and how far the rows above and below reach is shared by
// the tables of that pass and starts afresh with the next object.
class TableLayout {
public:
    TableLayout(RBaseEnt &target, TableLayoutPass current, int width)
        : chart(target), pass(current), anchoredWidth(width)
    {
    }

    void Run()
    {
        // Size sets it again. Tables that follow the points are anchored and so belong to both
        // passes, which is why neither pass loses the mode by clearing it.
        chart.DataTableMode = 0;
        for (int i = 0; i < int(chart.Tables.size()); ++i) {
            if (!IsInPass(i))
                continue;
            // Place needs the final size, as rectangles are built from it.
            Size(i);
            Place(i);
        }
    }

private:
    TableAnnotation &Table(int i) { return chart.Tables[size_t(i)]; }
    TableCells Cells(int i) { return {chart, Table(i)}; }

    bool IsInPass(int i)
    {
        // Anchored tables and those with a negative location are measured in both passes; the
        // others belong to exactly one, depending on whether they stand around the graph.
        const int location = Table(i).Location;
        return Cells(i).IsShown() && (location < 0 || IsAnchored(location) ||
                                      IsAroundGraph(location) == (pass == TableLayoutPass::AroundGraph));
    }

    // Sizes

    // A table that shares its row with the next one needs that one's width first.
    void Size(int i)
    {
        // LeavesRowToNext may have sized this table already, while it was placing the one before.
        if (sized[size_t(i)])
            return;
        sized[size_t(i)] = true;
        TableAnnotation &table = Table(i);
        const TableCells cells = Cells(i);
        const bool followsPoints = cells.FollowsPoints();
        // A table at BelowGraph counts only while the style displays it; at other anchored places
        // being shown is enough.
        if (followsPoints && (table.Location != BelowGraph || chart.WorkingStyle.GraphTableDisplay))
            chart.DataTableMode = 1;
        // Texts under the points match the numbers of the axis, so TextSizePercent has no effect
        // on them.
        table.CellTextSize = followsPoints ? chart.GridNumberTextSize : TextSizeOf(table);
        table.HeaderRowHeight = 0;
        table.ColumnWidths.RemoveAll();
        table.ColumnWidths.SetSize(cells.Columns());
        if (table.TextBlock)
            SizeTextBlock(i);
        else
            SizeGrid(i);
    }

    CharSize TextSizeOf(const TableAnnotation &table) const
    {
        constexpr int largest = 1000; // larger texts are not measured
        auto scaled = [&](int size) {
            // Worked out in double, so that a large percentage cannot overflow the product: a size
            // of 12 at 150 percent gives 18.
            return std::clamp(TruncToInt(double(size) * table.TextSizePercent / 100), 0, largest);
        };
        return {scaled(chart.TextSize.Height), scaled(chart.TextSize.Width)};
    }

    // Tables with columns like those of the table before can ask for its width.
    std::optional<int> WidthBefore(int i)
    {
        if (i == 0 || !Cells(i).WantsWidthBefore() || !Cells(i - 1).IsShown())
            return std::nullopt;
        auto total = [](const TableAnnotation &table) -> std::optional<uint64_t> {
            const NCUIntArray &widths = table.MinColumnWidths;
            // Widths must be given for exactly the declared number of columns, otherwise the table
            // has no total to compare.
            if (widths.GetSize() != table.Columns)
                return std::nullopt;
            // Summed in 64 bits, because the 32-bit widths of several columns could wrap around
            // and match by accident.
            return std::accumulate(widths.begin(), widths.end(), uint64_t(0));
        };
        const std::optional<uint64_t> own = total(Table(i));
        // Only the totals count: 10, 20, 30 matches 20, 20, 20. A table before without a total
        // differs from one that has it, so no width is taken over.
        if (!own || own != total(Table(i - 1)))
            return std::nullopt;
        return Table(i - 1).Size.Width;
    }

    void SizeTextBlock(int i)
    {
        TableAnnotation &table = Table(i);
        const int imageWidth = chart.ImageSize.Width, client = chart.GetChartClientRect().right;
        int width = 0;
        if (table.FixedWidth > 0) {
            // A fixed width counts window pixels: 200 in a window 500 wide becomes 400 in an image
            // 1000 wide.
            width = chart.HasWindow() && client != imageWidth
                        ? MapExtent(table.FixedWidth, client, imageWidth)
                        : table.FixedWidth;
        } else if (Cells(i).LeastCharacters(0) > 0) {
            width = chart.MeasureTextWidth(
                {table.CellTextSize, {table.FontFace}, "X", Cells(i).LeastCharacters(0)});
        } else {
            constexpr int mostShare = 3; // of the image, for a block whose width nobody gives
            // In an image 900 wide such a block gets at most 300, and longer lines are wrapped.
            width = std::min(WidthOfLines(i), imageWidth / mostShare);
        }
        width = std::min(width, imageWidth);
        // Overrides the widths chosen above, a fixed one included: these kinds follow the graph.
        if (IsAnchored(table.Location) && SpansGraph(Cells(i).Kind())) {
            // Inside the graph one character stays free on either side. Locations in the same
            // hundred as AtBandEdge count as inside too.
            const bool inGraph = table.Location < BesideBand || table.Location / 100 == AtBandEdge / 100;
            width = GraphWidth() - (inGraph ? 2 * table.CellTextSize.Width : 0);
        }
        // The width of the table before wins over all other choices. A graph narrower than the
        // gaps would give a negative width, which becomes 0.
        table.Size.Width = WidthBefore(i).value_or(std::max(width, 0));
        // Has to follow the final width, since the number of lines, and with it the height,
        // depends on it.
        const size_t lines = chart.WrapTextBlock(table, table.Size.Width).size();
        table.Size.Height = Held(double(lines) * table.CellTextSize.Height);
    }

    // Leaves each line of a text block whole.
    int WidthOfLines(int i)
    {
        const std::string text = Readable(chart, Table(i).CellTexts.GetAt(0));
        int widest = 0;
        // With no limit on the width, only breaks in the text itself end a line.
        for (const TextRange &line : chart.WrapTextBlock(Table(i), std::numeric_limits<int>::max())) {
            // The spare X, together with the character added at the end, leaves slack, so that
            // wrapping at the resulting width does not split the widest line.
            widest = std::max(widest, chart.MeasureTextWidth({Table(i).CellTextSize, Cells(i).FontOf(0, 0),
                                                              text.substr(line.Start, line.Length) + "X"}));
        }
        return widest + Table(i).CellTextSize.Width + 1;
    }

    // A length that sums and differences of lengths can still hold.
    static int Held(double length)
    {
        // Far enough below the limit of an int, about 2147 million, for many such lengths to be
        // added without overflow.
        constexpr double longest = 1000000;
        return TruncToInt(std::clamp(length, -longest, longest));
    }

    static bool SpansGraph(int kind) { return kind == 0 || kind == 4 || kind == 8 || kind == 9; }
    int GraphWidth() const { return chart.GraphRect.right - chart.GraphRect.left; }

    // Measures, and while the table is too wide or too tall makes the text about a tenth smaller
    // and measures again. Tables that follow the points are measured once, because the axis
    // dictates their text size and columns.
    void SizeGrid(int i)
    {
        constexpr int mostRounds = 40;
        TableAnnotation &table = Table(i);
        // Taken once, at the initial text size; shrinking does not change the target.
        const int available = AvailableWidth(table);
        const std::optional<int> widthBefore = WidthBefore(i);
        for (int round = 0;; ++round) {
            MeasureGrid(i);
            // A width taken from the table before is final, so then only the height can call for
            // smaller text.
            const bool tooWide = !widthBefore && table.Size.Width > available;
            if (widthBefore)
                table.Size.Width = *widthBefore;
            // At the last round the measured size stands, even if it still does not fit. Measuring
            // comes before this test, so widths and text size agree on return.
            if (Cells(i).FollowsPoints() || round == mostRounds || !(tooWide || IsTooTall(i)))
                return;
            const CharSize measured = table.CellTextSize;
            CharSize &size = table.CellTextSize;
            if (size.Height == 0 && size.Width == 0)
                return; // cannot become smaller
            auto shrink = [&size] { size = {Scaled(size.Height, 0.9f), Scaled(size.Width, 0.9f)}; };
            // Widths follow the size: what is far too wide needs no measuring at the next one.
            auto isFarTooWide = [&] {
                const double across = double(size.Width) / measured.Width,
                             down = double(size.Height) / measured.Height;
                // The 0.8 allows for widths that do not shrink in exact proportion. A table of
                // 1000 where 500 are available is shrunk unmeasured while the size is above 0.625
                // of the measured one, as 0.8 * 1000 * 0.625 = 500.
                return tooWide && 0.8 * table.Size.Width * std::min(across, down) > available;
            };
            shrink();
            // Skipped measurements count as rounds. Stopping one short lets the outer loop arrive
            // exactly at mostRounds, where it measures a last time and returns.
            for (; round + 1 < mostRounds && isFarTooWide(); ++round)
                shrink();
        }
    }

    int AvailableWidth(const TableAnnotation &table) const
    {
        // A width handed to the layout takes precedence; without one the graph sets the limit,
        // less a character beside a header column.
        if (IsAnchored(table.Location))
            return anchoredWidth ? anchoredWidth
                                 : GraphWidth() - (table.HeaderColumn ? table.CellTextSize.Width : 0);
        constexpr int scalableWidth = 4980;
        const int image =
            chart.LogicalExtent.Width == chart.ImageSize.Width ? chart.ImageSize.Width : scalableWidth;
        // Above and below the graph a table may be as wide as the image.
        const bool isBeside = table.Location == LeftMiddle || table.Location == RightMiddle;
        const bool isInside = table.Location >= FirstInsideGraph && table.Location < FreeTable;
        // The shadow must fit into the limit as well, so its room is taken off.
        return (isBeside || isInside ? std::min(image, GraphWidth()) : image) -
               ShadowRoom(table.ShadowDepth).Width;
    }

    bool IsTooTall(int i)
    {
        const TableAnnotation &table = Table(i);
        // Heights are limited only for tables around and inside the graph.
        if (table.Location < 0 || table.Location >= FreeTable)
            return false;
        const int available =
            chart.GraphRect.bottom - chart.GraphRect.top - table.CellTextSize.Height * Cells(i).HeaderRows();
        // A difference of exactly 0 sets no limit, while a negative one counts as too tall.
        return available && available < table.Size.Height;
    }

    void MeasureGrid(int i)
    {
        TableAnnotation &table = Table(i);
        const TableCells cells = Cells(i);
        const auto [height, width] = table.CellTextSize;
        double sum = 0;
        for (int column = 0; column < cells.Columns(); ++column) {
            int widest = 0;
            for (int row = 0; row < cells.FilledRows(); ++row)
                widest = std::max(widest, CellWidth(table, cells, row, column));
            // Held before it is stored, so that the drawing can add up column positions in int.
            widest = Held(widest);
            table.ColumnWidths.SetAt(column, uint32_t(widest));
            sum += widest;
        }
        // One character at either side and a gap between columns, the same steps that
        // DrawGridCells takes. Columns of 40 and 60 with characters 8 wide give 100 + 16 + 8 =
        // 124.
        table.Size.Width = Held(sum + 2.0 * width + double(cells.Columns() - 1) * cells.ColumnGap());
        table.HeaderRowHeight = cells.HasRotatedHeader() ? LongestHeader(table, cells) : 0;
        // The height counts empty rows too, although only filled ones are measured. A rotated
        // header replaces one line: 5 rows of 12 with a header of 60 give 4 * 12 + 60 = 108.
        table.Size.Height = cells.HasRotatedHeader() ? (cells.Rows() - 1) * height + table.HeaderRowHeight
                                                     : cells.Rows() * height;
    }

    int CellWidth(const TableAnnotation &table, const TableCells &cells, int row, int column) const
    {
        const int index = cells.IndexOf(row, column), code = int(table.CellKinds.GetAt(index));
        const std::string &text = table.CellTexts.GetAt(index);
        auto measure = [&](const std::string &shown, int characters) {
            return chart.MeasureTextWidth({table.CellTextSize, cells.FontOf(row, column), shown, characters});
        };
        int width = 0;
        // A sample's width depends on the text size alone, and a rotated header cell is as wide as
        // a line is high. Under the points only the row labels in column 0 are measured.
        if (code)
            width = SampleCellWidth(code, text, table.CellTextSize.Width);
        else if (row == 0 && cells.HasRotatedHeader())
            width = table.CellTextSize.Height;
        else if (!text.empty() && (!cells.FollowsPoints() || column == 0)) // the X axis spaces the others
            width = IsAscii(text) ? measure(text, 0) : measure(Readable(chart, text), 0);
        // Under the points the least width does not widen a column; PointCell uses it to justify
        // the texts.
        const int least = cells.FollowsPoints() ? 0 : cells.LeastCharacters(column);
        return least ? std::max(width, measure({}, least)) : width;
    }

    // Widths in multiples of a character's width, so samples shrink along with the text when
    // SizeGrid makes it smaller.
    int SampleCellWidth(int code, const std::string &text, int width) const
    {
        if (TableCells::IsSymbolSample(code))
            return chart.LegendNoSymbolBox ? Scaled(width, 2.5f) : 4 * width;
        if (!TableCells::IsLineSample(code))
            return 4 * width;
        // Symbol 0 counts as none: a text ending in '0' or an empty one gets the narrower sample,
        // one ending in '3' the wider.
        const bool hasSymbol = TableCells::SymbolOf(text).value_or(0) > 0;
        if (chart.LegendLineSamples)
            return (hasSymbol ? 10 : 8) * width;
        return (hasSymbol ? 12 : 11) * width;
    }

    // Looks at row 0 only, where the index of a cell equals its column. The extra 0.3 of a line
    // has to agree with the offsets in TextTop and DrawRotated, or the longest text would leave
    // the table.
    int LongestHeader(const TableAnnotation &table, const TableCells &cells) const
    {
        int longest = 0;
        for (int column = 0; column < cells.Columns(); ++column) {
            const int length = chart.MeasureTextWidth({table.CellTextSize, cells.FontOf(0, column),
                                                       Readable(chart, table.CellTexts.GetAt(column))});
            longest = std::max(longest, Held(length));
        }
        // The texts stand that far above the row below.
        return longest + Scaled(table.CellTextSize.Height, 0.3f);
    }

    // Places

    void Place(int i)
    {
        TableAnnotation &table = Table(i);
        if (table.Location < 0 || table.Location > FreeTable)
            return; // the layout of the axes places it
        // Free and inside locations must be sorted out first; what remains is used directly as an
        // index into places.
        if (table.Location == FreeTable)
            PlaceFreely(table);
        else if (table.Location >= FirstInsideGraph)
            PlaceInside(table);
        else if (places[table.Location].Down == Align::Low)
            PlaceAbove(i);
        else if (places[table.Location].Down == Align::High)
            PlaceBelow(i);
        else
            PlaceBeside(table);
    }

    static void PutAt(TableAnnotation &table, int left, int top)
    {
        table.Rect = {left, top, left + table.Size.Width, top + table.Size.Height};
    }
    static void Shift(RECT &rect, int dx, int dy)
    {
        rect = {rect.left + dx, rect.top + dy, rect.right + dx, rect.bottom + dy};
    }

    int LeftAlong(const TableAnnotation &table) const
    {
        // Left and right follow the margins, but the middle is that of the whole image, not of a
        // graph that tables at its sides have pushed over.
        switch (places[table.Location].Across) {
        case Align::Low:
            return chart.MarginRect.left;
        case Align::Middle:
            return chart.LogicalExtent.Width / 2 - table.Size.Width / 2;
        default:
            return chart.MarginRect.right - RoomAtRight(table) - table.Size.Width;
        }
    }
    // Up to the edge of the image.
    int RoomAtRight(const TableAnnotation &table) const
    {
        return std::max(Scaled(chart.LogicalExtent.Width, 0.002f), ShadowRoom(table.ShadowDepth).Width);
    }

    int Gap() const { return chart.TextSize.Height / 4; }
    // Height that a table takes from the graph.
    int RowHeight(const TableAnnotation &table) const
    {
        // With a text height of 20, a table of 60 without a shadow takes 60 + 5 = 65, or 75 with
        // an inset border.
        return table.Size.Height + ShadowRoom(table.ShadowDepth).Height + Gap() +
               (table.BorderStyle == InsetBorder ? chart.TextSize.Height / 2 : 0);
    }

    void PlaceAbove(int i)
    {
        TableAnnotation &table = Table(i);
        PutAt(table, LeftAlong(table), chart.GraphRect.top);
        // Keeps the lowest end among the tables of a row. If the first takes 50 and its neighbour
        // 30, the first leaves the graph's top where it is, and the neighbour then moves it down
        // by 50.
        upperRowsEnd = std::max(upperRowsEnd, chart.GraphRect.top + RowHeight(table));
        if (!LeavesRowToNext(i))
            chart.GraphRect.top = upperRowsEnd;
        else if (table.Location == TopMiddle)
            chart.GraphRect.top += Gap();
        if (table.BorderStyle != InsetBorder)
            return;
        const int inset = chart.TextSize.Width / 2;
        // Uses part of the half line that RowHeight reserves for an inset border, so the graph
        // need not move again.
        table.Rect.top += Gap();
        table.Rect.bottom += Gap();
        if (table.Location == TopLeft)
            table.Rect.left += inset;
        else if (table.Location == TopRight)
            table.Rect.right -= inset;
    }

    // Beside a table that fits into the same row, only that one moves the graph, below the higher of them.
    bool LeavesRowToNext(int i)
    {
        const int next = i + 1;
        // The master switch needs no second look: this table is being placed, so tables are shown.
        if (next == int(chart.Tables.size()) || !Cells(next).IsPresent())
            return false;
        const int location = Table(i).Location, neighbour = Table(next).Location;
        // Pairs count only in the order from left to right; in the opposite order the tables get
        // rows of their own.
        const bool isPair = (location == TopMiddle && neighbour == TopRight) ||
                            (location == TopLeft && (neighbour == TopMiddle || neighbour == TopRight));
        if (!isPair)
            return false;
        // Its width decides whether it fits, and its own turn in Run has not come yet.
        Size(next);
        const int end = neighbour == TopRight ? chart.MarginRect.right : chart.LogicalExtent.Width / 2;
        // Needs the rectangle that PlaceAbove has just set. With the right margin at 1000 and a
        // neighbour 300 wide, this table has to end before 700.
        return Table(i).Rect.right < end - Table(next).Size.Width;
    }

    void PlaceBelow(int i)
    {
        TableAnnotation &table = Table(i);
        const int left = LeftAlong(table), height = RowHeight(table);
        // A new row starts at the present lower edge of the graph and remembers the room of its
        // first table.
        if (!JoinsRowBefore(i, left))
            lowerRow = {chart.GraphRect.bottom, height};
        // A higher table than the first one of its row reaches farther up.
        const int top = lowerRow.Bottom - std::max(height, lowerRow.FirstHeight);
        // A later, lower table of the row must not give room back. In a row ending at 1000, tables
        // needing 50, 80 and 30 get their tops at 950, 920 and 950, and the graph ends at 920.
        chart.GraphRect.bottom = std::min<int>(chart.GraphRect.bottom, top);
        PutAt(table, left, top + Gap());
        if (table.BorderStyle == InsetBorder) {
            const int inset = chart.TextSize.Width / 2;
            // The whole rectangle moves, away from the margin and down, so the table keeps its
            // size.
            Shift(table.Rect,
                  table.Location == BottomLeft    ? inset
                  : table.Location == BottomRight ? -inset
                                                  : 0,
                  Gap());
        }
    }

    bool JoinsRowBefore(int i, int left)
    {
        if (i == 0 || !Cells(i - 1).IsPresent())
            return false;
        const int location = Table(i).Location, neighbour = Table(i - 1).Location;
        const int width = Table(i - 1).Size.Width;
        // The callers' tables lie below the graph, so this one is in the middle or at the right.
        // It joins if it begins beyond the right end of the table at the left margin.
        if (neighbour == BottomLeft && location != BottomLeft)
            return left > chart.MarginRect.left + width;
        return neighbour == BottomMiddle && location == BottomRight &&
               left > chart.LogicalExtent.Width / 2 + width;
    }

    // Tables on one side stand beside each other, the first one outermost.
    void PlaceBeside(TableAnnotation &table)
    {
        RECT &graph = chart.GraphRect;
        const int room = TableCells(chart, table).RoomBesideGraph();
        const int inset = table.BorderStyle == InsetBorder ? chart.TextSize.Width : 0;
        // With an image height of 1000 and a table of 200 the middle gives 400. A graph from 100
        // to 550 lowers that to 350, so that the table ends with the graph; if the table is higher
        // than the graph, the graph's top wins.
        const int middle = chart.LogicalExtent.Height / 2 - table.Size.Height / 2;
        // In the middle of the image, unless it would cover what lies above or below the graph there.
        const int top = std::max<int>(std::min<int>(middle, graph.bottom - table.Size.Height), graph.top);
        if (table.Location == LeftMiddle) {
            PutAt(table, graph.left, top);
            // An inset border sets the table half a character towards the graph; RoomBesideGraph
            // reserves a whole one more for it.
            Shift(table.Rect, inset / 2, 0);
            graph.left += room;
        } else {
            PutAt(table, graph.right - RoomAtRight(table) - table.Size.Width, top);
            Shift(table.Rect, -inset / 2, 0);
            graph.right -= room;
        }
    }

    void PlaceInside(TableAnnotation &table) const
    {
        // Takes nothing from the graph, so tables given the same place overlap.
        const auto [across, down] = places[table.Location - FirstInsideGraph];
        const RECT &graph = chart.GraphRect;
        const int sideGap = 2 * chart.TextSize.Width, gap = TruncToInt(chart.TextSize.Height / 1.5);
        const auto [height, width] = table.Size;
        auto choose = [](Align align, int low, int middle, int high) {
            return align == Align::Low ? low : align == Align::Middle ? middle : high;
        };
        // At the right and at the bottom the shadow is kept inside as well: with the graph's right
        // edge at 900, a gap of 20, a shadow of 5 and a width of 200 the table starts at 675.
        PutAt(table,
              choose(across, graph.left + sideGap, (graph.left + graph.right) / 2 - width / 2,
                     graph.right - sideGap - table.ShadowDepth.Width - width),
              choose(down, graph.top + gap, (graph.top + graph.bottom) / 2 - height / 2,
                     graph.bottom - height - table.ShadowDepth.Height - gap));
    }

    // The host gives the place in window pixels. A dragged table is held inside the image.
    void PlaceFreely(TableAnnotation &table) const
    {
        const Extent image = chart.ImageSize;
        const RECT client = chart.GetChartClientRect();
        const bool differs =
            chart.HasWindow() && (client.right != image.Width || client.bottom != image.Height);
        int left = table.Left, top = table.Top;
        if (differs) {
            // At 100 in a window 500 wide, the table stands at 200 in an image 1000 wide.
            left = MapExtent(left, client.right, image.Width);
            top = MapExtent(top, client.bottom, image.Height);
        }
        // Limited before PutAt adds width and height, which could otherwise overflow.
        PutAt(table, Held(left), Held(top));
        // All zeros mean that nothing is being dragged; the table then stays where the host put
        // it, even beyond the image.
        if (chart.TableDragHandle == std::array<int, 3>{})
            return;
        const int beyondRight = table.Rect.right - image.Width,
                  beyondBottom = table.Rect.bottom - image.Height;
        if (beyondRight > 0) {
            Shift(table.Rect, -beyondRight, 0);
            // Written back in the unit it came in, or the next layout would start from the place
            // outside again. With the sizes above, 800 in the image becomes 400.
            table.Left = differs ? MapExtent(table.Rect.left, image.Width, client.right) : table.Rect.left;
        }
        if (beyondBottom > 0) {
            Shift(table.Rect, 0, -beyondBottom);
            table.Top = differs ? MapExtent(table.Rect.top, image.Height, client.bottom) : table.Rect.top;
        }
    }

    RBaseEnt &chart;
    TableLayoutPass pass;
    // 0 if the caller sets no width; AvailableWidth then uses the graph's.
    int anchoredWidth;
    std::array<bool, 20> sized{};
    int upperRowsEnd = 0; // of the tables above the graph
    // The innermost row below the graph.
    struct {
        // Lower edge of the graph before the row took its room, so that all its tables are
        // measured from the same line.
        int Bottom = 0;
        int FirstHeight = 0; // room of its first table
    } lowerRow;
};

} // namespace

// GraphRect is input and result at once: the pass around the graph shrinks it, so tables inside
// are placed correctly only if their pass runs after that.
void RBaseEnt::LayoutTableAnnotations(TableLayoutPass pass, int availableWidth)
{
    TableLayout(*this, pass, availableWidth).Run();
}
