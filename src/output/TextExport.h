// The data of a chart as text that spreadsheets read: a line for each value, or a table.
#pragma once

#include "chart/RBaseEnt.h"

enum class ExportStyle : int { List, Table };
enum class TextDelimiter : int { Tab, Comma };
enum class TableRows : int { Subsets, Points };

// What the user chose to export.
struct TextExportDescriptor {
    int Kind = 0;                       // place in the chart's ExportedKinds
    std::vector<uint32_t> Subsets = {}; // ascending; empty all
    std::vector<uint32_t> Points = {};  // the same
    bool WithLabels = true;
    ExportPrecision Precision = ExportPrecision::AsShown;
    ExportStyle Style = ExportStyle::List;
    TextDelimiter Delimiter = TextDelimiter::Tab; // of a list; tables have tabs
    TableRows Rows = TableRows::Subsets;          // of a table
};

// The lines of the export, each ended by CR and LF.
std::string WriteExportText(const RBaseEnt &chart, const TextExportDescriptor &choice);

// Writes them into a file, or into the clipboard when there is no name. True when they arrived.
bool ExportTextData(RBaseEnt &chart, const TextExportDescriptor &choice,
                    const std::optional<std::string> &fileName);
