// What the user of the export dialog can choose, and the export that follows.
#pragma once

#include "chart/RBaseEnt.h"

// The orders match the stored choices in ExportDefaults.
enum class ExportFormat : int { Metafile, Bmp, Jpeg, Png, EmbeddedObject, Text };
enum class ExportDestination : int { Clipboard, File, Printer };
enum class ExportSizeUnit : int { None, Millimetres, Inches, Points };

// Pictures made of pixels; their size has no other unit.
constexpr bool IsRaster(ExportFormat format)
{
    return format == ExportFormat::Bmp || format == ExportFormat::Jpeg || format == ExportFormat::Png;
}

struct ExportChoice {
    ExportFormat Format = ExportFormat::Metafile;
    ExportDestination Destination = ExportDestination::Clipboard;
    ExportSizeUnit Unit = ExportSizeUnit::None;
    float Width = 0;
    float Height = 0;
    std::string FileName;
};

// True when the picture reached its destination, or when the dialog for text or printer was opened.
bool ExportAs(RBaseEnt &chart, const ExportChoice &choice);
