/*
 * Turns the data of a chart into lines of text and hands them to the clipboard or to a file. The
 * chart supplies a function that yields the texts of one subset and point; a list writer or a
 * table writer calls it for the chosen indexes and passes the results to a line builder, which
 * sets delimiters, quotes and line ends.
 */
#include "output/TextExport.h"

#include "chart/ChartCall.h"
#include "output/SaveFile.h"
#include "platform/user/Clipboard.h"

#include <algorithm>
#include <numeric>

namespace {

using Indexes = std::vector<uint32_t>;

// Indexes that the chart does not have are dropped first, and a selection with nothing left means
// all. With a count of 4, {1, 7} gives {1}, but {7} gives {0, 1, 2, 3} just as an empty one does.
Indexes Chosen(const Indexes &selected, int count)
{
    Indexes chosen = selected;
    std::erase_if(chosen, [count](uint32_t index) { return index >= uint32_t(count); });
    if (chosen.empty()) {
        chosen.resize(size_t(std::max(count, 0)));
        std::iota(chosen.begin(), chosen.end(), 0u);
    }
    return chosen;
}

// Puts fields side by side. A field stands in quotes where readers would misunderstand it without them.
class Lines {
public:
    explicit Lines(char separator) : delimiter(separator) {}

    void Add(std::string_view field)
    {
        if (!isStart)
            text += delimiter;
        isStart = false;
        if (!NeedsQuotes(field)) {
            text += field;
            return;
        }
        text += '"';
        // Quotes within the field are doubled: with commas as delimiter, a"b becomes "a""b".
        for (const char c : field)
            text.append(c == '"' ? 2 : 1, c);
        text += '"';
    }
    void End()
    {
        text += "\r\n";
        isStart = true;
    }
    std::string Take() { return std::move(text); }

private:
    bool NeedsQuotes(std::string_view field) const
    {
        if (field.find_first_of("\r\n") != field.npos || field.find(delimiter) != field.npos)
            return true;
        // Between tabs a quote matters only at the start of a field, so 5" stays as it is there
        // but is quoted in a comma list.
        return delimiter == ',' ? field.find('"') != field.npos : field.starts_with('"');
    }

    const char delimiter;
    std::string text;
    bool isStart = true;
};

std::string WriteList(const RBaseEnt &chart, const TextExportDescriptor &choice, const ExportedCells &cells)
{
    Lines lines(choice.Delimiter == TextDelimiter::Comma ? ',' : '\t');
    const Indexes points = Chosen(choice.Points, chart.PointCount);
    std::vector<std::string> texts;
    for (const uint32_t subset : Chosen(choice.Subsets, chart.SubsetCount)) {
        for (const uint32_t point : points) {
            if (choice.WithLabels) {
                lines.Add(chart.SubsetName(int(subset)));
                lines.Add(chart.ExportedPointText(int(point)));
            }
            texts.clear();
            // One call may yield several texts, each a field of its own here, whereas a table
            // joins them in one cell.
            cells(int(subset), int(point), texts);
            for (const std::string &text : texts)
                lines.Add(text);
            lines.End();
        }
    }
    return lines.Take();
}

std::string WriteTable(const RBaseEnt &chart, const TextExportDescriptor &choice, const ExportedCells &cells)
{
    const bool rowsAreSubsets = choice.Rows == TableRows::Subsets;
    Indexes rows = Chosen(choice.Subsets, chart.SubsetCount),
            columns = Chosen(choice.Points, chart.PointCount);
    if (!rowsAreSubsets)
        std::swap(rows, columns);
    const auto label = [&](bool ofSubset, uint32_t index) {
        return ofSubset ? chart.SubsetName(int(index)) : chart.ExportedPointText(int(index));
    };

    Lines lines('\t');
    if (choice.WithLabels) {
        // Fills the corner above the row labels, so that each column label stands over its column.
        lines.Add(" ");
        for (const uint32_t column : columns)
            lines.Add(label(!rowsAreSubsets, column));
        lines.End();
    }
    std::vector<std::string> texts;
    for (const uint32_t row : rows) {
        if (choice.WithLabels)
            lines.Add(label(rowsAreSubsets, row));
        for (const uint32_t column : columns) {
            texts.clear();
            // The function takes the subset first, whichever of the two runs down the rows.
            cells(int(rowsAreSubsets ? row : column), int(rowsAreSubsets ? column : row), texts);
            std::string cell;
            // The first text is told by its address, not its value, so equal texts still get their
            // separators.
            for (const std::string &text : texts)
                cell += (&text == &texts.front() ? "" : ", ") + text;
            lines.Add(cell);
        }
        lines.End();
    }
    return lines.Take();
}

} // namespace

std::string WriteExportText(const RBaseEnt &chart, const TextExportDescriptor &choice)
{
    const ExportedCells cells = chart.ExportedData(choice.Kind, choice.Precision);
    if (!cells)
        return {};
    return (choice.Style == ExportStyle::List ? WriteList : WriteTable)(chart, choice, cells);
}

bool ExportTextData(RBaseEnt &chart, const TextExportDescriptor &choice,
                    const std::optional<std::string> &fileName)
{
    const ChartCall call(chart);
    std::string text;
    {
        // The block ends the wait cursor before SaveFile can ask the user anything.
        const WaitCursor waiting;
        text = WriteExportText(chart, choice);
    }
    if (!fileName)
        return !text.empty() && SetClipboardText(text, chart.ChartCharset);
    text = ForHost(chart, std::move(text)); // who reads the file expects the texts of the host
    return SaveFile(chart, *fileName, {reinterpret_cast<const unsigned char *>(text.data()), text.size()});
}
