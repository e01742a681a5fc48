// Drawing of table annotations: frame, grid lines and cells. Tables in the image leave hot spots for their
// cells and handles for dragging them; a host can also draw one onto a device context of its own.
#include "chart/tables/PaintTable.h"
#include "chart/tables/PointColumns.h"

namespace {

// Paints one table annotation from the rectangle, text size and column widths already stored in
// it, and adds hot spots when the target is an image. The constructor settles colours and the two
// common fonts; Draw then lays down stripe, frame and grid lines before the cells, so that the
// texts end up on top. Cells take one of three routes: a wrapped text block, columns under the
// points of the X axis, or a plain grid, the last two meeting in DrawCell. PaintTable runs a
// painter for a single table, while DrawTableAnnotations picks the tables of a pass and their
// layers. The layout has to come first, since nothing here sets a column width or moves a
// rectangle.
class TablePainter {
public:
    // Members are initialised in the order of their declaration: table must precede cells, and
    // cells must precede followsPoints, because each is built from the one before. The number has
    // to be a valid index into Tables; it is not checked here.
    TablePainter(RBaseEnt &target, DeviceContext &context, int number, TableContent wanted, bool insideImage)
        : chart(target), dc(context), index(number), table(target.Tables[size_t(number)]),
          cells(target, table), content(wanted), inImage(insideImage), followsPoints(cells.FollowsPoints())
    {
        size = table.CellTextSize;
        // Stands in wherever the table or one of its cells leaves its colour Transparent, so it
        // has to suit the background at the table's location.
        foreColor = HasGraphColors(table.Location) ? chart.WorkingColors.GraphForeColor
                                                   : chart.WorkingColors.DeskForeColor;
        lineColor = table.ForeColor == Transparent ? foreColor : table.ForeColor;
        const FontSetting face{table.FontFace};
        FontSetting bold = face;
        // The weight comes from the label font: header cells are bold only if that font is.
        bold.Bold = chart.WorkingStyle.LabelFont.Bold;
        plainFont = chart.CreateChartFont(size, face);
        boldFont = chart.CreateChartFont(size, bold);
    }

    void Draw()
    {
        // Without a text height or an area there is nothing to draw, and no hot spots are left
        // either.
        if (size.Height < 1 || table.Rect.left >= table.Rect.right || table.Rect.top >= table.Rect.bottom)
            return;
        const StateGuard guard(dc);
        // Row labels drawn on their own must not repeat the frame, whose fill would cover cells
        // painted earlier.
        if (content != TableContent::RowLabels) {
            DrawHeaderStripe();
            DrawFrame();
            if (table.GridLines && table.Location != BelowGraph && !table.TextBlock)
                DrawGridLines();
        }
        // The handles enter the list ahead of the cells' spots, so a search from the end meets a
        // cell before the handle of the whole table.
        if (inImage && table.Location == FreeTable && table.Movable)
            AddDragHandles();
        if (table.TextBlock)
            DrawTextBlock();
        else if (followsPoints)
            DrawPointCells();
        else
            DrawGridCells();
    }

private:
    // Half-open: InBand itself counts, BesideBand no longer does.
    bool IsInBand() const { return table.Location >= InBand && table.Location < BesideBand; }

    // Frame and lines

    // Behind the row labels of a table beside the graph, so that no data shows through them.
    void DrawHeaderStripe()
    {
        const ColorSet &colors = chart.WorkingColors;
        const COLORREF color = HasGraphColors(table.Location) ? colors.GraphBackColor : colors.DeskBackColor;
        // A transparent graph background suppresses the stripe even where the colour of the desk
        // would have been used.
        if (colors.GraphBackColor == Transparent || color == Transparent || !table.HeaderColumn ||
            !IsAnchored(table.Location) || followsPoints)
            return;
        // The extra sixth of a line at the top covers header texts, which TextTop raises by 0.15
        // of a line: with a height of 60 the stripe starts 10 above the table and the text 9.
        dc.FillRect({chart.GraphRect.left + size.Width / 4, table.Rect.top - size.Height / 6,
                     table.Rect.right, table.Rect.bottom},
                    Brush::Solid(color));
    }

    void DrawFrame()
    {
        if (table.Location == BelowGraph)
            return;
        const FramedArea area = {
            .Pass = FramePass::TableFill, .Rect = table.Rect, .Table = index, .OutlineTransparent = true};
        if (inImage)
            chart.DrawFramedArea(dc, area);
        else
            chart.DrawFramedAreaDirect(dc, area);
    }

    void Line(int fromX, int fromY, int toX, int toY)
    {
        dc.MoveTo(fromX, fromY);
        dc.LineTo(toX, toY);
    }

    void DrawGridLines()
    {
        // Values of GridLines. Another non-zero value gets as far as selecting the pen and then
        // draws no line.
        enum { BetweenColumns = 1, BetweenRows = 2, Both = 3 };
        dc.SelectPen({Pen::Solid, chart.LineWidths.Thin, lineColor});
        if (table.GridLines == BetweenRows || table.GridLines == Both)
            DrawRowLines();
        if (table.GridLines == BetweenColumns || table.GridLines == Both)
            DrawColumnLines();
    }

    void DrawRowLines()
    {
        // For tables that follow the points HeaderColumnWidth is 0, so their lines start at the
        // rectangle itself.
        const int left = table.Rect.left + cells.HeaderColumnWidth();
        // A table without a border of its own closes the gap to the border of the graph.
        const bool joinsGraph =
            IsInBand() && table.BorderStyle == NoBorder && chart.GraphBorderStyle != NoBorder;
        // The line of a row runs along its top, and normally the first body row has none. With 4
        // rows and no header, rows 1 to 3 get a line; when joined to the graph, type 9 adds row 0,
        // the upper edge, and type 8 adds row 4, the lower edge.
        const int first = cells.HeaderRows() + (joinsGraph && table.Type == 9 ? 0 : 1);
        const int end = cells.Rows() + (joinsGraph && table.Type == 8 ? 1 : 0);
        for (int row = first; row < end; ++row)
            Line(left, RowTop(row), table.Rect.right, RowTop(row));
    }

    void DrawColumnLines()
    {
        // Column lines begin under the header rows; with a rotated header that is below its full
        // height.
        const int top = RowTop(cells.HeaderRows());
        if (followsPoints) {
            // Half steps give the place midway between two neighbouring points, so n points get n
            // - 1 lines and a single point gets none.
            const PointColumns columns(chart, table);
            for (int i = 0; i + 1 < columns.Count(); ++i)
                Line(columns.X(i + 0.5), top, columns.X(i + 0.5), table.Rect.bottom);
            return;
        }
        // Through the middle of the gaps; the frame lies beside a header column.
        int x = table.Rect.left + size.Width - cells.ColumnGap() / 2;
        // With characters 8 wide and a first column of 40, x starts at 4 from the left edge and
        // moves to 52. The column's text covers 8 to 48 and the next one begins at 56, so the line
        // halves the gap.
        for (int column = 0; column + 1 < cells.Columns(); ++column) {
            x += ColumnWidth(column) + cells.ColumnGap();
            if (column > 0 || !table.HeaderColumn)
                Line(x, top, x, table.Rect.bottom);
        }
    }

    // Cells

    int ColumnWidth(int column) const { return int(table.ColumnWidths.GetAt(column)); }
    int Padding() const { return table.BorderStyle == NoBorder ? 0 : size.Width; }
    // With a rotated header, row 0 yields the top of the last text line inside the tall header,
    // not the top of the table. For a line height of 12 and a header of 60, rows 0, 1 and 2 start
    // at 48, 60 and 72. DrawRotated relies on this to find the foot of its texts.
    int RowTop(int row) const
    {
        if (!table.HeaderRowHeight)
            return table.Rect.top + row * size.Height;
        return table.Rect.top + table.HeaderRowHeight + (row - 1) * size.Height;
    }
    int TextTop(int row) const
    {
        return RowTop(row) - (row < cells.HeaderRows() ? Scaled(size.Height, 0.15f) : 0);
    }

    enum Justify { Left, Centred, Right }; // values of CellJustify

    // What a cell is drawn with.
    struct Cell {
        int Row, Column;
        // Left edge and width for grid cells and row labels. A point cell has its middle in X and
        // a width of 0, which DrawSample has to cope with.
        int X, Width;
        unsigned Align; // of its text at X
        // The point that Align refers to: the left end, the middle or the right end of the text.
        int TextX;
    };

    void DrawGridCells()
    {
        const bool isLoneHeader = cells.Rows() == 1 && cells.HasRotatedHeader();
        for (int row = 0; row < cells.FilledRows(); ++row) {
            int x = table.Rect.left + size.Width;
            for (int column = 0; column < cells.Columns(); ++column) {
                const int width = ColumnWidth(column);
                // Column 0 ignores x: a header column starts at the rectangle's edge, another
                // first column after the padding, which is 0 without a border. Later columns keep
                // their places either way, because x still counts from one character in.
                const int left = column > 0 ? x
                                            : table.Rect.left + (table.HeaderColumn ? 0 : Padding()) +
                                                  (isLoneHeader ? size.Width : 0);
                DrawCell(Justified({row, column, left, width, TA_LEFT, left}));
                x += width + cells.ColumnGap();
            }
        }
    }

    // Expects a cell that is aligned left; values other than Centred and Right leave it so. Only
    // the anchor of the text moves, since samples and hot spots are placed by X and Width. With X
    // 100 and Width 40 the anchor becomes 120 or 140.
    Cell Justified(Cell cell) const
    {
        const int justify = int(table.CellJustify.GetAt(cells.IndexOf(cell.Row, cell.Column)));
        if (justify == Centred) {
            cell.Align = TA_CENTER;
            cell.TextX = cell.X + cell.Width / 2;
        } else if (justify == Right) {
            cell.Align = TA_RIGHT;
            cell.TextX = cell.X + cell.Width;
        }
        return cell;
    }

    void DrawPointCells()
    {
        const PointColumns columns(chart, table);
        for (int row = 0; row < cells.FilledRows(); ++row) {
            // Labels and point columns can be painted by separate calls, the one skipping what the
            // other draws; TableContent::Everything does both at once.
            if (table.HeaderColumn && content != TableContent::WithoutRowLabels)
                DrawCell(RowLabel(row));
            if (content == TableContent::RowLabels)
                continue;
            for (int i = 0; i < columns.Count(); ++i) {
                // A point without a column in the table leaves its place empty.
                if (const std::optional<int> column = columns.CellColumn(i))
                    DrawCell(PointCell(row, *column, columns.X(i)));
            }
        }
    }

    Cell PointCell(int row, int column, int middle) const
    {
        Cell cell = {row, column, middle, 0, TA_CENTER, middle};
        // Without stored justifications the cells stay centred under their points, and nothing is
        // measured.
        if (table.CellJustify.IsEmpty())
            return cell;
        // A point cell has no width of its own, so left and right are taken from the column's
        // least width. If that measures 60, left texts begin 30 before the point and right ones
        // end 30 after it.
        const int half =
            chart.MeasureTextWidth({size, {table.FontFace}, {}, cells.LeastCharacters(column)}) / 2;
        const int justify = int(table.CellJustify.GetAt(cells.IndexOf(row, column)));
        if (justify == Left) {
            cell.Align = TA_LEFT;
            cell.TextX -= half;
        } else if (justify == Right) {
            cell.Align = TA_RIGHT;
            cell.TextX += half;
        }
        return cell;
    }

    // Row labels end at the table, or begin at the edge of the image when they are too long for that.
    Cell RowLabel(int row) const
    {
        const int imageEdge = chart.MarginRect.left + Scaled(chart.LogicalExtent.Width, 0.002f);
        const int edge = table.Rect.left, width = size.Width, numberWidth = chart.GridNumberTextSize.Width;
        const bool inGraph = IsInBand(), below = table.Location == BelowGraph;
        // Lines of a borderless table in the band reach its left edge, so its labels move one
        // character closer to them.
        const int gap = inGraph && table.BorderStyle == NoBorder && table.GridLines ? 0 : width;
        const int justify =
            table.CellJustify.IsEmpty() ? int(Centred) : int(table.CellJustify.GetAt(cells.IndexOf(row, 0)));

        const Cell atImageEdge = {row, 0, imageEdge, ColumnWidth(0), TA_LEFT, imageEdge};
        // Centred labels move to the image edge only when they do not fit. With the table at 100,
        // a character and a gap of 10 each and the image edge at 5, a label of 70 starts at 10 and
        // stays, while one of 80 would start at 0 and moves.
        if (justify == Left || (justify == Centred && edge - ColumnWidth(0) - width - gap < imageEdge))
            return atImageEdge;
        int right = edge - width;
        if (below)
            right = edge - numberWidth - numberWidth / 2;
        else if (inGraph)
            right -= justify == Right ? width : gap;
        return {row, 0, right - ColumnWidth(0), ColumnWidth(0), TA_RIGHT, right};
    }

    void DrawCell(const Cell &cell)
    {
        const int at = cells.IndexOf(cell.Row, cell.Column);
        // A sample gets the stored text, not the readable one, because the last character of it
        // selects the point symbol.
        if (const int code = int(table.CellKinds.GetAt(at)))
            return DrawSample(cell, code, table.CellTexts.GetAt(at));
        const std::string text = Readable(chart, table.CellTexts.GetAt(at));
        // An empty cell leaves no hot spot, even if one is asked for.
        if (text.empty())
            return;
        else if (cell.Row == 0 && cells.HasRotatedHeader())
            DrawRotated(cell, text);
        else
            DrawText(cell, text);
    }

    void DrawSample(const Cell &cell, int code, const std::string &text)
    {
        const int at = cells.IndexOf(cell.Row, cell.Column), top = TextTop(cell.Row);
        dc.SetBkMode(table.BackColor == Transparent ? TRANSPARENT : OPAQUE);
        SampleBox sample;
        sample.Code = code;
        sample.Color = table.CellColors.GetAt(at);
        sample.LineColor = chart.WorkingColors.GraphForeColor;
        sample.Symbol = TableCells::SymbolOf(text);
        sample.Table = index;
        sample.CellWidth = cell.Width;
        chart.DrawShadedBox(dc, {cell.X, top + 2 * size.Height}, sample);

        // A line sample fills its cell, and so does its spot. Others get six characters around the
        // middle, which also works for a point cell of width 0: with X 200 and characters 8 wide,
        // 176 to 224.
        if (TableCells::IsLineSample(code) && cell.Width)
            AddCellHotSpot(cell, cell.X, top, cell.Width, size.Height);
        else
            AddCellHotSpot(cell, cell.X + cell.Width / 2 - 3 * size.Width, top, 6 * size.Width, size.Height);
    }

    Font MakeFont(const FontSetting &font, int angle = 0) const
    {
        // The two prepared fonts serve level text in the table's own face; anything else needs a
        // font made for it.
        if (angle || font.Face != table.FontFace)
            return chart.CreateChartFont(size, font, angle);
        return font.Bold ? boldFont : plainFont;
    }

    COLORREF TextColorOf(int at) const
    {
        // As soon as CellColors holds something, the table's ForeColor no longer counts for texts:
        // a Transparent entry falls back to foreColor.
        const COLORREF color = table.CellColors.IsEmpty() ? table.ForeColor : table.CellColors.GetAt(at);
        return color == Transparent ? foreColor : color;
    }

    // Font, colour and background mode must have been set before; y is the top of the text as the
    // font sees it.
    void Write(int x, int y, unsigned align, const std::string &text, bool isBold)
    {
        dc.SetTextAlign(align | TA_TOP);
        chart.DrawShadowedText(dc, x, y, text, isBold);
    }

    void DrawText(const Cell &cell, const std::string &text)
    {
        const FontSetting setting = cells.FontOf(cell.Row, cell.Column);
        const Font font = MakeFont(setting);
        const int top = TextTop(cell.Row);
        dc.SetBkMode(TRANSPARENT);
        dc.SelectFont(font);
        chart.SetTextColor(dc, TextColorOf(cells.IndexOf(cell.Row, cell.Column)));
        Write(cell.TextX, top, cell.Align, text, setting.Bold);
        if (!HasHotSpot(cell))
            return;
        const int width = font.TextWidth(text);
        // Leads from the anchor back to the left end: a centred text 30 wide at 100 gets a spot
        // from 85 to 115.
        const int before = cell.Align == TA_CENTER ? width / 2 : cell.Align == TA_RIGHT ? width : 0;
        AddCellHotSpot(cell, cell.TextX - before, top, width, size.Height);
    }

    // Upward, or downward from as far above.
    void DrawRotated(const Cell &cell, const std::string &text)
    {
        // Tenths of a degree, counted anticlockwise.
        constexpr int upward = 900, downward = 2700;
        const bool isDownward = table.VerticalHeader == 2;
        const FontSetting setting = cells.FontOf(cell.Row, cell.Column);
        dc.SelectFont(MakeFont(setting, isDownward ? downward : upward));
        chart.SetTextColor(dc, TextColorOf(cells.IndexOf(cell.Row, cell.Column)));
        const COLORREF back = chart.WorkingColors.GraphBackColor;
        // In the band the text brings the graph's background with it, unless there is none.
        dc.SetBkMode(IsInBand() && back != Transparent ? OPAQUE : TRANSPARENT);
        dc.SetBkColor(back);

        const int length = chart.MeasureTextWidth({size, setting, text});
        const int top = TextTop(cell.Row), column = Scaled(size.Width, 2.5f);
        const bool isCentred = cell.Align == TA_CENTER;
        // The foot of the texts lies 0.3 of a line above the first body row. With a line of 20 and
        // a longest text of 100 the header is 106 high: row 0 starts at 86, TextTop raises it to
        // 83, and 17 more give 100, so the longest text just reaches the top.
        const int bottom = top + Scaled(size.Height, 0.85f);
        int x = cell.X;
        if (isCentred)
            x += cell.Width / 2 - (isDownward ? size.Width : Scaled(size.Width, 1.5f));
        // Upward text runs from the foot and extends to the right of its anchor. Downward text
        // extends to the left of it, so it starts one column width further right and a text length
        // above the foot.
        Write(isDownward ? x + column : x, isDownward ? bottom - length : bottom, TA_LEFT, text,
              setting.Bold);
        AddCellHotSpot(cell, x, bottom - length, column, length);
    }

    void DrawTextBlock()
    {
        const std::string text = Readable(chart, table.CellTexts.GetAt(0));
        const int padding = Padding(), left = table.Rect.left + padding;
        const int width = table.Rect.right - table.Rect.left - 2 * padding;
        const Cell cell = Justified({0, 0, left, width, TA_LEFT, left});
        const FontSetting setting = cells.FontOf(0, 0);
        dc.SelectFont(MakeFont(setting));
        dc.SetBkMode(TRANSPARENT);
        chart.SetTextColor(dc, TextColorOf(0));
        int y = TextTop(0);
        // The ranges count in the readable text. SizeTextBlock derives the height from the same
        // wrapping, so a different width here could give more lines than the table has room for.
        for (const TextRange &line : chart.WrapTextBlock(table, table.Rect.right - table.Rect.left)) {
            Write(cell.TextX, y, cell.Align, text.substr(line.Start, line.Length), setting.Bold);
            y += size.Height;
        }
        AddCellHotSpot(cell, left, TextTop(0), width, y - TextTop(0));
    }

    // Hot spots

    bool HasHotSpot(const Cell &cell) const
    {
        return inImage && table.CellHotSpots.GetAt(cells.IndexOf(cell.Row, cell.Column));
    }
    // For cells the two ids are row and column; for handles, the kind of handle and 0. The table's
    // index is part of the spot's type.
    void AddHotSpot(const RECT &area, int id1, int id2)
    {
        chart.HotSpotLists[DataSpots].Add(
            {area.left, area.top, area.right, area.bottom, HotSpotTable + index, id1, id2});
    }
    void AddCellHotSpot(const Cell &cell, int left, int top, int width, int height)
    {
        if (HasHotSpot(cell))
            AddHotSpot({left, top, left + width, top + height}, cell.Row, cell.Column);
    }

    // The edges come last: the search for a handle begins at the end.
    void AddDragHandles()
    {
        const auto [left, top, right, bottom] = table.Rect;
        AddHotSpot({left + size.Width, top, right - size.Width, bottom}, WholeTable, 0);
        if (!table.TextBlock)
            return;
        // At least 2 to either side, so that the edges can still be caught when the text is tiny.
        const int half = std::max(size.Width / 2, 2);
        AddHotSpot({left - half, top, left + half, bottom}, LeftTableEdge, 0);
        AddHotSpot({right - half, top, right + half, bottom}, RightTableEdge, 0);
    }

    RBaseEnt &chart;
    DeviceContext &dc;
    int index;
    // Refers into chart.Tables, which must not be resized while the painter lives.
    const TableAnnotation &table;
    TableCells cells;
    TableContent content;
    bool inImage;
    bool followsPoints;
    CharSize size;
    COLORREF foreColor;
    COLORREF lineColor;
    Font plainFont, boldFont;
};

// OneTable only tells which locations may be drawn singly; the caller compares the index.
bool IsInPass(TablePass pass, int location)
{
    switch (pass) {
    case TablePass::InsideGraph:
        return location >= FirstInsideGraph && !IsAnchored(location) && location != FreeTable;
    case TablePass::AroundGraph:
        return IsAroundGraph(location);
    case TablePass::OneTable:
        return !IsAroundGraph(location) && location != FreeTable;
    case TablePass::Free:
        return location == FreeTable;
    }
    return false;
}

} // namespace

// Does not look at the visibility of the table: callers test that, and the index, beforehand.
void PaintTable(RBaseEnt &chart, DeviceContext &dc, int table, TableContent content, bool inImage)
{
    TablePainter(chart, dc, table, content, inImage).Draw();
}

void RBaseEnt::DrawTableAnnotations(TablePass pass, int table, bool rowLabels)
{
    for (int i = 0; i < int(Tables.size()); ++i) {
        const TableCells cells(*this, Tables[size_t(i)]);
        const int location = Tables[size_t(i)].Location;
        if (!cells.IsShown() || !IsInPass(pass, location) || (pass == TablePass::OneTable && i != table) ||
            (rowLabels && !cells.FollowsPoints()))
            continue;
        // A layer without a context ends the whole loop, not just this table.
        DeviceContext *dc = LayerContext(cells.Layer());
        if (!dc)
            return;
        PaintTable(*this, *dc, i, rowLabels ? TableContent::RowLabels : TableContent::WithoutRowLabels, true);
    }
}
