// Pictures of a chart for files and memory. Each is an image of its own, built at the wanted size; the
// window's image is built again afterwards, because sizes and positions in the record belong to the last one.
#include "chart/ChartCall.h"
#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "platform/gdi/ImageFiles.h"
#include "platform/kernel/Files.h"
#include "platform/kernel/Resources.h"

#include <algorithm>
#include <utility>

namespace {

bool HasAllowedAspect(Extent size)
{
    constexpr float narrowest = 0.1f, widest = 10;
    const float aspect = float(size.Width) / float(size.Height);
    return aspect >= narrowest && aspect <= widest;
}

constexpr int LeastSide = 32, MostBitmapSide = 2000, MostFileSide = 15000; // pixels

bool IsWithin(Extent size, int mostSide)
{
    return std::min(size.Width, size.Height) >= LeastSide && std::max(size.Width, size.Height) <= mostSide;
}

bool IsImageSize(Extent size)
{
    return IsWithin(size, MostFileSide) && HasAllowedAspect(size);
}

// A metafile has no pixels: its units are the dots that the host wants, else hundredths of a millimetre. They
// are 16-bit numbers, with room for what lies beside the image.
Extent MetafileExtent(const RBaseEnt &chart, Extent size)
{
    constexpr float unitsPerInch = 2540, shrink = 0.9f;
    constexpr int mostUnits = 14000, mostDots = 27000;
    const POINT perInch = chart.ResolutionOverride;
    const bool hasDots = perInch.x > 0 && perInch.y > 0;
    if (hasDots)
        size = {TruncToInt(float(size.Width) / unitsPerInch * float(perInch.x)),
                TruncToInt(float(size.Height) / unitsPerInch * float(perInch.y))};
    while (std::max(size.Width, size.Height) > (hasDots ? mostDots : mostUnits))
        size = {Scaled(size.Width, shrink), Scaled(size.Height, shrink)};
    return size;
}

// Builds an image beside that of the window. The caller owns it; 0 on failure.
HMETAFILE BuildPicture(RBaseEnt &chart, Extent size)
{
    return chart.ResetImage(ImageAction::Export, size) ? std::exchange(chart.ExportMetafile, 0) : 0;
}

// A window that cannot be seen gets its image when it is painted.
void RestoreWindowImage(const ChartCall &call, RBaseEnt &chart)
{
    if (call.Alive() && chart.HasWindow() && (IsWindowVisible(chart.OutputWindow()) || !chart.AutoRebuild))
        chart.ResetImage(ImageAction::Full, {});
}

using Bytes = std::vector<unsigned char>;

// Writes the whole file or leaves what was there.
bool Save(RBaseEnt &chart, const std::string &fileName, const Bytes &bytes)
{
    const ChartCall call(chart);
    if (bytes.empty())
        return false;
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
    const ChartCall call(chart);
    RgbImage image;
    if (const HBITMAP bitmap = chart.RenderToBitmap(size)) {
        image = ReadBitmap(bitmap);
        DeleteObject(bitmap);
    }
    RestoreWindowImage(call, chart);
    return image;
}

Bytes MakeJpeg(RBaseEnt &chart, Extent size, bool progressive)
{
    const ChartCall call(chart);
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
    return MakeGlobalBlock(file, size_t(size.Width) * size_t(size.Height) * bytesPerPixel);
}

} // namespace

bool RBaseEnt::RunExport()
{
    return false;
}

HMETAFILE RBaseEnt::BuildExportMetafile(Extent size)
{
    const ChartCall call(*this);
    FixedFontReferenceWidth = FixedFontSize ? ImageSize.Width : 0;
    const HMETAFILE picture = BuildPicture(*this, MetafileExtent(*this, size));
    FixedFontReferenceWidth = 0;
    RestoreWindowImage(call, *this);
    return picture;
}

bool RBaseEnt::CopyMetaToFile(Extent size, const std::string &fileName)
{
    const ChartCall call(*this);
    const auto refuse = [](Diagnostic reason) {
        Report(reason);
        return false;
    };
    if (size.Width == 0 || size.Height == 0)
        return refuse(Diagnostic::IllegalExportSize);
    if (!HasAllowedAspect(size))
        return refuse(Diagnostic::IllegalExportAspect);
    if (fileName.empty())
        return refuse(Diagnostic::NullFileName);
    if (size.Width < 0)
        return refuse(Diagnostic::IllegalExportSize);

    const HMETAFILE picture = BuildExportMetafile(size);
    const Bytes bits = MetaFileBits(picture);
    DeleteMetaFile(picture);
    if (bits.empty())
        return false;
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

HBITMAP RBaseEnt::RenderToBitmap(Extent size)
{
    const HMETAFILE picture = BuildPicture(*this, size);
    const HBITMAP bitmap = picture ? CreateBitmap(size.Width, size.Height) : 0;
    if (bitmap) {
        DeviceContext *dc = CreateMemoryContext();
        const HBITMAP before = SelectBitmap(*dc, bitmap);
        RenderPicture(*dc, size, picture);
        SelectBitmap(*dc, before);
        DeleteContext(dc);
    }
    DeleteMetaFile(picture);
    return bitmap;
}

bool RBaseEnt::AskRetry(int textId)
{
    QCDebugOutput(textId);
    return AskRetryOrCancel(OutputWindow(), "Error", LoadString(textId));
}
