/*
 * Carries out what was chosen in the export dialog. ExportAs passes text and printed metafiles to
 * dialogs of the chart; the rest goes to ExportPicture, which picks the function for format and
 * destination. SizeOf first brings the size to the unit that these functions expect.
 */
#include "output/Export.h"

#include "chart/ChartCall.h"
#include "chart/Rounding.h"
#include "output/Metafiles.h"
#include "output/Pictures.h"

#include <algorithm>

namespace {

// As the exports take it: pixels for pictures made of them, else hundredths of a millimetre.
Extent SizeOf(const ExportChoice &choice)
{
    float width = choice.Width, height = choice.Height;
    if (!IsRaster(choice.Format)) {
        constexpr float leastWithoutUnit = 1000;
        float factor = 1;
        // The factors lead to 0.01 mm: 4 inches become 10160, and a point is 2540 / 72.
        switch (choice.Unit) {
        case ExportSizeUnit::Inches:
            factor = 2540;
            break;
        case ExportSizeUnit::Millimetres:
            factor = 100;
            break;
        case ExportSizeUnit::Points:
            factor = 35.27777f;
            break;
        case ExportSizeUnit::None: // only the proportions are meant
            // Sides of 4 by 3 grow tenfold until the shorter reaches 1000, here to 4000 by 3000. A
            // side of 0 or less skips the loop, which could otherwise never end.
            while (width > 0 && height > 0 && std::min(width, height) * factor < leastWithoutUnit)
                factor *= 10;
            break;
        }
        width *= factor;
        height *= factor;
    }
    return {TruncToInt(width), TruncToInt(height)};
}

bool ExportPicture(RBaseEnt &chart, const ExportChoice &choice)
{
    const Extent size = SizeOf(choice);
    // Whatever is not the clipboard counts as a file below; an embedded object goes to the
    // clipboard in either case.
    const bool toClipboard = choice.Destination == ExportDestination::Clipboard;
    switch (choice.Format) {
    case ExportFormat::Metafile:
        return toClipboard ? CopyMetaToClipboard(chart, size) : CopyMetaToFile(chart, size, choice.FileName);
    case ExportFormat::Bmp:
        return toClipboard ? CopyBitmapToClipboard(chart, size)
                           : CopyBitmapToFile(chart, size, choice.FileName);
    case ExportFormat::Jpeg: // no program pastes one
        return toClipboard ? CopyBitmapToClipboard(chart, size)
                           : CopyJpegToFile(chart, size, choice.FileName);
    case ExportFormat::Png:
        return toClipboard ? CopyPngToClipboard(chart, size) : CopyPngToFile(chart, size, choice.FileName);
    case ExportFormat::EmbeddedObject:
        return CopyOleToClipboard(chart, size);
    case ExportFormat::Text:
        break;
    }
    return false; // not a picture
}

} // namespace

bool ExportAs(RBaseEnt &chart, const ExportChoice &choice)
{
    const ChartCall call(chart);
    if (choice.Format == ExportFormat::Text)
        return chart.LaunchTextExport(choice.Destination == ExportDestination::Clipboard
                                          ? std::nullopt
                                          : std::optional(choice.FileName));
    if (choice.Format == ExportFormat::Metafile && choice.Destination == ExportDestination::Printer)
        return chart.LaunchPrintDialog(SizeOf(choice), choice.Unit == ExportSizeUnit::None);
    const bool isExported = ExportPicture(chart, choice);
    // The chart may have ended during the export, so it is asked for before it is touched; the
    // result is already held in a local.
    if (call.Alive())
        chart.InvalidateOutput();
    return isExported;
}
