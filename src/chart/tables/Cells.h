// The cells of a table annotation as its layout and its drawing see them: which there are, what they show,
// and in which font.
#pragma once

#include "chart/RBaseEnt.h"
#include "chart/tables/TableLocation.h"

#include <algorithm>
#include <limits>

class TableCells {
public:
    TableCells(const RBaseEnt &owner, const TableAnnotation &cells) : chart(owner), table(cells) {}

    bool IsShown() const { return chart.TablesShown && IsPresent(); }
    // Shown, unless the master switch hides all tables.
    bool IsPresent() const { return table.Shown && table.Rows > 0 && table.Columns > 0; }

    // Where an image build draws the table.
    const ImageLayer &Layer() const
    {
        if (table.Location == FreeTable)
            return chart.LabelLayer;
        return LiesOnFrameLayer(table.Location) ? chart.FrameLayer : chart.DataLayer;
    }

    // No image has room for more, whatever the host asks for.
    int Rows() const { return std::min(table.Rows, MostLines); }
    int Columns() const { return std::min(table.Columns, MostLines); }
    int HeaderRows() const { return std::clamp(table.HeaderRows, 0, Rows()); }
    // Rows from here on are empty.
    int FilledRows() const
    {
        const int cells = std::max(table.CellTexts.GetSize(), table.CellKinds.GetSize());
        return std::clamp(cells / table.Columns + (cells % table.Columns != 0), 1, Rows());
    }
    int IndexOf(int row, int column) const
    {
        const int64_t index = int64_t(row) * table.Columns + column;
        return index > std::numeric_limits<int>::max() ? -1 : int(index);
    }

    // The type without the wish to be as wide as the table before.
    int Kind() const { return table.Type >= SameWidth ? table.Type % SameWidth : table.Type; }
    bool WantsWidthBefore() const { return table.Type >= SameWidth; }
    // Its columns stand under the points of the X axis, which only 2-D charts have.
    bool FollowsPoints() const
    {
        return chart.VisiblePointList && IsAnchored(table.Location) && HasPointKind();
    }

    // Least width of a column, in characters; 0 none.
    int LeastCharacters(int column) const
    {
        return int(std::min(table.MinColumnWidths.GetAt(column), uint32_t(std::numeric_limits<int>::max())));
    }

    // Width that it takes from the graph when it stands on its side.
    int RoomBesideGraph() const
    {
        const int gaps = table.BorderStyle == InsetBorder ? 2 : 1;
        return table.Size.Width + ShadowRoom(table.ShadowDepth).Width + gaps * chart.TextSize.Width;
    }

    // Between the texts of two columns.
    int ColumnGap() const { return table.CellTextSize.Width; }
    // The header column lies outside the frame.
    int HeaderColumnWidth() const
    {
        return table.HeaderColumn && !table.TextBlock && !HasPointKind()
                   ? int(table.ColumnWidths.GetAt(0)) + ColumnGap()
                   : 0;
    }

    bool HasRotatedHeader() const { return table.HeaderRows == 1 && table.VerticalHeader; }
    bool IsHeader(int row, int column) const
    {
        return (column == 0 && table.HeaderColumn) || row < HeaderRows();
    }
    // A cell with a face of its own and a rotated one take their weight from the label font alone.
    FontSetting FontOf(int row, int column) const
    {
        const std::string &own = table.CellFonts.GetAt(IndexOf(row, column));
        const bool special = !own.empty() || (row == 0 && HasRotatedHeader());
        FontSetting font{own.empty() ? table.FontFace : own};
        font.Bold = chart.WorkingStyle.LabelFont.Bold && (special || IsHeader(row, column));
        return font;
    }

    static bool IsSymbolSample(int code) { return code >= 1 && code <= 36; }
    static bool IsLineSample(int code) { return (code >= 38 && code <= 44) || (code >= 87 && code <= 91); }
    // The point symbol on a sample: the last character of the cell's text, counted from '0'.
    static std::optional<int> SymbolOf(const std::string &text)
    {
        constexpr int lastSymbol = 150;
        const int symbol = text.empty() ? -1 : int(static_cast<unsigned char>(text.back())) - '0';
        return symbol >= 0 && symbol <= lastSymbol ? std::optional(symbol) : std::nullopt;
    }

private:
    bool HasPointKind() const { return Kind() == AbovePoints || Kind() == BelowPoints; }

    static constexpr int MostLines = 2000;
    static constexpr int SameWidth = 100;
    static constexpr int AbovePoints = 8, BelowPoints = 9;

    const RBaseEnt &chart;
    const TableAnnotation &table;
};
