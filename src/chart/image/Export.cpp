// Pictures of a chart for files and memory. Each is an image of its own, built at the wanted size.
#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "chart/image/ImageKeeper.h"
#include "platform/gdi/ImageFiles.h"
#include "platform/kernel/Files.h"
#include "platform/kernel/Resources.h"

#include <algorithm>

namespace {

// Both limits are allowed. The height must not be 0, so callers test the size first.
bool HasAllowedAspect(Extent size)
{
    constexpr float narrowest = 0.1f, widest = 10;
    const float aspect = float(size.Width) / float(size.Height);
    return aspect >= narrowest && aspect <= widest;
}

// The lower limit for a file in CopyBitmapToFile; JPEG and PNG may go up to MostFileSide.
constexpr int LeastSide = 32, MostBitmapSide = 2000, MostFileSide = 15000; // pixels

bool IsWithin(Extent size, int mostSide)
{
    // The shorter side is held against the least, the longer against the most, so both sides are
    // covered.
    return std::min(size.Width, size.Height) >= LeastSide && std::max(size.Width, size.Height) <= mostSide;
}

bool IsImageSize(Extent size)
{
    // The order matters: a height of 0 fails the first test and never reaches the division.
    return IsWithin(size, MostFileSide) && HasAllowedAspect(size);
}

// A metafile has no pixels: its units are the dots that the host wants, else hundredths of a millimetre. They
// are 16-bit numbers, with room for what lies beside the image.
Extent MetafileExtent(const RBaseEnt &chart, Extent size)
{
    constexpr float unitsPerInch = 2540, shrink = 0.9f;
    constexpr int mostUnits = 14000, mostDots = 27000;
    const POINT perInch = chart.ResolutionOverride;
    // Both directions are needed; with one missing, the size stays in hundredths of a millimetre.
    // With 300 dots per inch, 5080 units become 600 dots.
    const bool hasDots = perInch.x > 0 && perInch.y > 0;
    if (hasDots)
        size = {TruncToInt(float(size.Width) / unitsPerInch * float(perInch.x)),
                TruncToInt(float(size.Height) / unitsPerInch * float(perInch.y))};
    // Both sides shrink together, which keeps the proportions. A width of 16000 units goes over
    // about 14400 to about 12960, which is within the limit.
    while (std::max(size.Width, size.Height) > (hasDots ? mostDots : mostUnits))
        size = {Scaled(size.Width, shrink), Scaled(size.Height, shrink)};
    return size;
}

using Bytes = std::vector<unsigned char>;

// Writes the whole file or leaves what was there.
bool Save(RBaseEnt &chart, const std::string &fileName, const Bytes &bytes)
{
    const ChartCall call(chart);
    // No bytes means that no picture could be made. Returning here leaves an existing file
    // untouched.
    if (bytes.empty())
        return false;
    // Repeats until the file is written or the user gives up. The question names the cause: a file
    // that can be opened failed while being written. The host may destroy the chart while the
    // question stands, so that is checked before the next try.
    while (!WriteFile(fileName, bytes)) {
        constexpr int cannotOpen = 61735, cannotWrite = 61736;
        if (!chart.AskRetry(CanOpenForWriting(fileName) ? cannotWrite : cannotOpen) || !call.Alive())
            return false;
    }
    return true;
}

// The pixels of an image; none on failure.
RgbImage RenderPixels(RBaseEnt &chart, Extent size)
{
    const ImageKeeper keeper(chart);
    RgbImage image;
    if (const HBITMAP bitmap = chart.RenderToBitmap(size)) {
        // RenderToBitmap leaves the bitmap to its caller, so it is deleted once its pixels are
        // read.
        image = ReadBitmap(bitmap);
        DeleteObject(bitmap);
    }
    return image;
}

// A refused size gives no bytes and no report; Save then returns false and HandOver nothing.
Bytes MakeJpeg(RBaseEnt &chart, Extent size, bool progressive)
{
    const ChartCall call(chart);
    // A quality of 0 becomes 1, one of 150 becomes 100.
    const int quality = std::clamp(chart.JpegQuality, 1, 100);
    return IsImageSize(size)
               ? EncodeJpeg(RenderPixels(chart, size), {.Quality = quality, .Progressive = progressive})
               : Bytes();
}

Bytes MakePng(RBaseEnt &chart, Extent size)
{
    return IsImageSize(size) ? EncodePng(RenderPixels(chart, size)) : Bytes();
}

// Hosts expect a block that would hold the plain pixels.
std::optional<GlobalBlock> HandOver(Extent size, const Bytes &file)
{
    constexpr size_t bytesPerPixel = 3;
    if (file.empty())
        return std::nullopt;
    // An image of 400 by 300 asks for a block of 360000 bytes, however short the encoded file is.
    // A file with content implies that the size has passed IsImageSize.
    return MakeGlobalBlock(file, size_t(size.Width) * size_t(size.Height) * bytesPerPixel);
}

bool IsRaster(ExportFormat format)
{
    return format == ExportFormat::Bmp || format == ExportFormat::Jpeg || format == ExportFormat::Png;
}

// The size as the exports take it: pixels for pictures made of them, else hundredths of a millimetre.
Extent ExportSize(const ExportChoice &choice)
{
    float width = choice.Width, height = choice.Height;
    // Pixel formats ignore the unit: their numbers are taken as they stand. For the others, 3 by 2
    // inches become 7620 by 5080.
    if (!IsRaster(choice.Format)) {
        constexpr float leastWithoutUnit = 1000;
        float factor = 1;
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
            // 4 by 3 grows over 40 by 30 and 400 by 300 to 4000 by 3000, where the shorter side
            // reaches 1000. A side of 0 or less would never get there, so it skips the loop and is
            // left to the checks of the exports.
            while (width > 0 && height > 0 && std::min(width, height) * factor < leastWithoutUnit)
                factor *= 10;
            break;
        }
        width *= factor;
        height *= factor;
    }
    return {TruncToInt(width), TruncToInt(height)};
}

// Other programs show a metafile on paper: what is transparent over a painted background becomes white there,
// and white texts black.
ColorSet ColorsOnPaper(ColorSet colors, bool inColor)
{
    constexpr COLORREF white = 0xFFFFFF, black = 0;
    // Only an exact match is replaced; a colour close to white stays.
    const auto replace = [](COLORREF &color, COLORREF from, COLORREF to) {
        if (color == from)
            color = to;
    };
    // Texts of desk and graph change only in colour, those of the table in any viewing style.
    if (inColor) {
        replace(colors.DeskForeColor, white, black);
        replace(colors.GraphForeColor, white, black);
    }
    replace(colors.TableAreaForeColor, white, black);
    for (COLORREF *back : {&colors.DeskBackColor, &colors.GraphBackColor, &colors.TableAreaBackColor})
        replace(*back, Transparent, white);
    return colors;
}

bool WriteForPaper(RBaseEnt &chart, Extent size, const std::string &fileName)
{
    const ImageKeeper keeper(chart);
    // The paper colours hold for this one export. The copy puts the chart's own colours back
    // afterwards.
    const ColorSet colors = chart.WorkingColors;
    if (chart.BitmapGradientStyles)
        chart.WorkingColors = ColorsOnPaper(colors, chart.WorkingStyle.ViewingStyle == InColor);
    const bool written = chart.CopyMetaToFile(size, fileName);
    chart.WorkingColors = colors;
    // What was built with paper colours must not be shown as the chart's current output.
    if (keeper.Alive())
        chart.InvalidateOutput();
    return written;
}

} // namespace

// The clipboard has no writer yet.
bool RBaseEnt::ExportAs(const ExportChoice &choice)
{
    const ChartCall call(*this);
    const Extent size = ExportSize(choice);
    const bool toClipboard = choice.Destination == ExportDestination::Clipboard;
    // Comes before the refusal of the clipboard below, because text can go there: no file name
    // stands for it.
    if (choice.Format == ExportFormat::Text)
        return LaunchTextExport(toClipboard ? std::nullopt : std::optional(choice.FileName));
    // The second argument tells the dialog that the size gives only proportions.
    if (choice.Format == ExportFormat::Metafile && choice.Destination == ExportDestination::Printer)
        return LaunchPrintDialog(size, choice.Unit == ExportSizeUnit::None);
    if (toClipboard)
        return false;
    switch (choice.Format) {
    case ExportFormat::Metafile:
        // The colours for paper are used on this way only; a direct call of CopyMetaToFile keeps
        // the chart's own.
        return WriteForPaper(*this, size, choice.FileName);
    case ExportFormat::Bmp:
        return CopyBitmapToFile(size, choice.FileName);
    case ExportFormat::Jpeg:
        return CopyJpegToFile(size, choice.FileName);
    case ExportFormat::Png:
        return CopyPngToFile(size, choice.FileName);
    default:
        return false;
    }
}

HMETAFILE RBaseEnt::BuildExportMetafile(Extent size)
{
    const ImageKeeper keeper(*this);
    // Read before the export is built: with fixed fonts the present image width serves as the
    // reference. It returns to 0 afterwards, so that later builds do not take it for theirs.
    FixedFontReferenceWidth = FixedFontSize ? ImageSize.Width : 0;
    const HMETAFILE picture = BuildExportPicture(*this, MetafileExtent(*this, size));
    FixedFontReferenceWidth = 0;
    return picture;
}

bool RBaseEnt::CopyMetaToFile(Extent size, const std::string &fileName)
{
    const ChartCall call(*this);
    const auto refuse = [](Diagnostic reason) {
        Report(reason);
        return false;
    };
    // Must precede the aspect test, which divides by the height.
    if (size.Width == 0 || size.Height == 0)
        return refuse(Diagnostic::IllegalExportSize);
    if (!HasAllowedAspect(size))
        return refuse(Diagnostic::IllegalExportAspect);
    if (fileName.empty())
        return refuse(Diagnostic::NullFileName);
    // Two negative sides have a positive aspect and pass the test above; one alone gives a
    // negative aspect and is refused there.
    if (size.Width < 0)
        return refuse(Diagnostic::IllegalExportSize);

    const HMETAFILE picture = BuildExportMetafile(size);
    const Bytes bits = MetaFileBits(picture);
    // The bits are read already, so the picture can go before they are tested, on success and
    // failure alike.
    DeleteMetaFile(picture);
    if (bits.empty())
        return false;
    // The header takes the size that was asked for, not the one that MetafileExtent may have
    // reduced or turned into dots.
    const auto header = PlaceableHeader(size.Width, size.Height);
    Bytes file(header.begin(), header.end());
    file.insert(file.end(), bits.begin(), bits.end());
    return Save(*this, fileName, file);
}

bool RBaseEnt::CopyBitmapToFile(Extent size, const std::string &fileName)
{
    const ChartCall call(*this);
    const auto refuse = [](Diagnostic reason) {
        Report(reason);
        return false;
    };
    // Tested first, so the aspect is computed only for positive sides. 2000 by 150 passes here but
    // not below, as its aspect is above 10.
    if (!IsWithin(size, MostBitmapSide))
        return refuse(Diagnostic::IllegalBitmapSize);
    if (!HasAllowedAspect(size))
        return refuse(Diagnostic::IllegalExportAspect);
    if (fileName.empty())
        return refuse(Diagnostic::NullFileName);
    return Save(*this, fileName, EncodeBmp(RenderPixels(*this, size)));
}

bool RBaseEnt::CopyJpegToFile(Extent size, const std::string &fileName)
{
    const ChartCall call(*this);
    // The name is tested first, so no image is built without a place for it. Files get a plain
    // JPEG, memory blocks a progressive one.
    return !fileName.empty() && Save(*this, fileName, MakeJpeg(*this, size, false));
}

bool RBaseEnt::CopyPngToFile(Extent size, const std::string &fileName)
{
    const ChartCall call(*this);
    return !fileName.empty() && Save(*this, fileName, MakePng(*this, size));
}

std::optional<GlobalBlock> RBaseEnt::CopyJpegToHGlobal(Extent size)
{
    return HandOver(size, MakeJpeg(*this, size, true));
}

std::optional<GlobalBlock> RBaseEnt::CopyPngToHGlobal(Extent size)
{
    return HandOver(size, MakePng(*this, size));
}

// Records the chart as a metafile and plays it into a bitmap of `size` pixels. Returns 0 when
// either cannot be made; otherwise the caller has to delete the bitmap.
HBITMAP RBaseEnt::RenderToBitmap(Extent size)
{
    const HMETAFILE picture = BuildExportPicture(*this, size);
    const HBITMAP bitmap = picture ? CreateBitmap(size.Width, size.Height) : 0;
    if (bitmap) {
        DeviceContext *dc = CreateMemoryContext();
        const HBITMAP before = SelectBitmap(*dc, bitmap);
        RenderPicture(*dc, size, picture);
        // Takes the bitmap out of the context before that is deleted, so that it can be handed on.
        SelectBitmap(*dc, before);
        DeleteContext(dc);
    }
    DeleteMetaFile(picture);
    return bitmap;
}

// One number serves as diagnostic and as text resource, so a new one has to exist as both. Save
// tries again on true.
bool RBaseEnt::AskRetry(int textId)
{
    Report(Diagnostic(textId));
    return AskRetryOrCancel(OutputWindow(), "Error", LoadString(textId));
}
