// Word wrap of tables that are one block of text.
#include "chart/tables/Cells.h"
#include "platform/kernel/Characters.h"

#include <limits>

namespace {

// Length of the longest beginning of a text that is narrower than `limit`; at least one character.
size_t FittingLength(const Font &font, std::string_view text, int limit)
{
    const auto fits = [&](std::string_view part) { return font.TextWidth(part) < limit; };
    return std::max(LongestFitting(text, fits).size(), FirstLetter(text).size());
}

} // namespace

std::vector<TextRange> RBaseEnt::WrapTextBlock(const TableAnnotation &table, int width) const
{
    const std::string text = Readable(*this, table.CellTexts.GetAt(0));
    const Font font = CreateChartFont(table.CellTextSize, TableCells(*this, table).FontOf(0, 0));
    const int padding = table.BorderStyle == NoBorder ? 0 : table.CellTextSize.Width;
    const int limit = width - font.TextWidth("X") - padding;

    std::vector<TextRange> lines;
    size_t start = 0;            // of the line
    std::optional<size_t> blank; // the last one up to which the line fits
    auto part = [&](size_t end) { return std::string_view(text).substr(start, end - start); };
    const bool anyFits = width == std::numeric_limits<int>::max(); // nothing to measure
    auto fits = [&](size_t end) { return anyFits || font.TextWidth(part(end)) < limit; };
    auto endLine = [&](size_t end) {
        lines.push_back({start, end - start});
        start = end + 1;
        blank.reset();
    };
    // A word that is too long for a line has its lines for itself.
    auto endWord = [&](size_t end) {
        while (start < end && !anyFits) {
            const size_t length = FittingLength(font, part(end), limit);
            if (length >= end - start)
                break;
            lines.push_back({start, length});
            start += length;
        }
        endLine(end);
    };
    for (size_t at = 0; at < text.size(); ++at) {
        if (text[at] != ' ' && text[at] != '\n')
            continue;
        if (blank && !fits(at))
            endLine(*blank);
        if (text[at] == '\n' || !fits(at))
            endWord(at);
        else
            blank = at;
    }
    if (blank && !fits(text.size()))
        endLine(*blank);
    endWord(text.size());
    return lines;
}
