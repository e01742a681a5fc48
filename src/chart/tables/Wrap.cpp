// Word wrap of tables that are one block of text.
#include "chart/tables/Cells.h"

std::vector<TextRange> RBaseEnt::WrapTextBlock(const TableAnnotation &table, int width) const
{
    const std::string &text = table.CellTexts.GetAt(0);
    const Font font = CreateChartFont(table.CellTextSize, TableCells(*this, table).FontOf(0, 0));
    const int padding = table.BorderStyle == NoBorder ? 0 : table.CellTextSize.Width;
    const int limit = width - font.TextWidth("X") - padding;

    std::vector<TextRange> lines;
    size_t start = 0;            // of the line
    std::optional<size_t> blank; // the last one up to which the line fits
    auto fits = [&](size_t end) {
        return font.TextWidth(std::string_view(text).substr(start, end - start)) < limit;
    };
    auto endLine = [&](size_t end) {
        lines.push_back({start, end - start});
        start = end + 1;
        blank.reset();
    };
    for (size_t at = 0; at < text.size(); ++at) {
        if (text[at] != ' ' && text[at] != '\n')
            continue;
        if (blank && !fits(at))
            endLine(*blank);
        // A word that is too long by itself stands alone on its line.
        if (text[at] == '\n' || !fits(at))
            endLine(at);
        else
            blank = at;
    }
    if (blank && !fits(text.size()))
        endLine(*blank);
    endLine(text.size());
    return lines;
}
