/*
 * Renders a chart to a bitmap of the wanted size, encodes it and passes the bytes to a file, the
 * clipboard or a memory block. Sizes are checked before anything is rendered. For bitmaps and the
 * clipboard CheckSize reports a refusal; MakeJpeg and MakePng answer one with empty bytes, which
 * HandOver turns into no block.
 */
#include "output/Pictures.h"

#include "chart/Diagnostics.h"
#include "chart/image/ImageKeeper.h"
#include "output/SaveFile.h"
#include "platform/gdi/ImageFiles.h"
#include "platform/user/Clipboard.h"

#include <algorithm>

namespace {

constexpr int LeastSide = 32, MostBitmapSide = 2000, MostClipboardSide = 4000, MostFileSide = 15000;

// Asked before HasAllowedAspect, because the ratio alone would let -100 by -100 pass as 1.
bool IsWithin(Extent size, int mostSide)
{
    return std::min(size.Width, size.Height) >= LeastSide && std::max(size.Width, size.Height) <= mostSide;
}

// Hosts learn why these are refused; files of the other formats are refused in silence.
bool CheckSize(Extent size, int mostSide)
{
    if (!IsWithin(size, mostSide))
        Report(Diagnostic::IllegalBitmapSize);
    else if (!HasAllowedAspect(size))
        Report(Diagnostic::IllegalExportAspect);
    else
        return true;
    return false;
}

// 0 on failure. The chart keeps its own image.
class Rendering {
public:
    Rendering(RBaseEnt &chart, Extent size)
    {
        // Ends with the constructor, before the bitmap is encoded.
        const ImageKeeper keeper(chart);
        Bitmap = chart.RenderToBitmap(size);
    }
    ~Rendering() { DeleteObject(Bitmap); }
    // A copy would delete the same bitmap twice.
    Rendering(const Rendering &) = delete;
    Rendering &operator=(const Rendering &) = delete;

    HBITMAP Bitmap = 0;
};

using Bytes = std::vector<unsigned char>;

Bytes MakeJpeg(RBaseEnt &chart, Extent size, bool progressive)
{
    const ChartCall call(chart);
    const int quality = std::clamp(chart.JpegQuality, 1, 100);
    if (!IsWithin(size, MostFileSide) || !HasAllowedAspect(size))
        return {};
    // The temporary lives to the end of the statement, so the bitmap exists while it is encoded
    // and is deleted right after.
    return EncodeJpeg(Rendering(chart, size).Bitmap, {.Quality = quality, .Progressive = progressive});
}

Bytes MakePng(RBaseEnt &chart, Extent size)
{
    if (!IsWithin(size, MostFileSide) || !HasAllowedAspect(size))
        return {};
    return EncodePng(Rendering(chart, size).Bitmap);
}

// Hosts expect a block that would hold the plain pixels.
std::optional<GlobalBlock> HandOver(Extent size, const Bytes &file)
{
    constexpr size_t bytesPerPixel = 3;
    if (file.empty())
        return std::nullopt;
    // A picture of 800 by 600 asks for 1440000 bytes, however short the encoded file is.
    return MakeGlobalBlock(file, size_t(size.Width) * size_t(size.Height) * bytesPerPixel);
}

} // namespace

bool HasAllowedAspect(Extent size)
{
    // A height of 0 gives infinity or NaN, and the comparisons refuse both. The limits themselves
    // are allowed.
    const float aspect = float(size.Width) / float(size.Height);
    return aspect >= NarrowestPicture && aspect <= WidestPicture;
}

bool CheckPageSize(Extent size)
{
    // The order decides what the host is told. 0 by 0 fails as an aspect, and so does -100 by 50;
    // -100 by -50 has the fine aspect 2 and is caught only by the test of the sign.
    if (size.Width != 0 && size.Height == 0)
        Report(Diagnostic::IllegalExportSize);
    else if (!HasAllowedAspect(size))
        Report(Diagnostic::IllegalExportAspect);
    else if (size.Width < 0)
        Report(Diagnostic::IllegalExportSize);
    else
        return true;
    return false;
}

bool CopyBitmapToFile(RBaseEnt &chart, Extent size, const std::string &fileName)
{
    const ChartCall call(chart);
    if (!CheckSize(size, MostBitmapSide))
        return false;
    if (fileName.empty()) {
        Report(Diagnostic::NullFileName);
        return false;
    }
    return SaveFile(chart, fileName, EncodeBmp(Rendering(chart, size).Bitmap));
}

bool CopyBitmapToClipboard(RBaseEnt &chart, Extent size)
{
    if (!CheckSize(size, MostBitmapSide))
        return false;
    // Has a name so that one rendering serves both formats.
    const Rendering image(chart, size);
    return SetClipboard({{PngFormat, EncodePng(image.Bitmap)}, {BmpFormat, EncodeBmp(image.Bitmap)}});
}

bool CopyJpegToFile(RBaseEnt &chart, Extent size, const std::string &fileName)
{
    const ChartCall call(chart);
    // Without a name nothing is rendered, since the right side is not evaluated.
    return !fileName.empty() && SaveFile(chart, fileName, MakeJpeg(chart, size, false));
}

bool CopyPngToFile(RBaseEnt &chart, Extent size, const std::string &fileName)
{
    const ChartCall call(chart);
    return !fileName.empty() && SaveFile(chart, fileName, MakePng(chart, size));
}

bool CopyPngToClipboard(RBaseEnt &chart, Extent size)
{
    // CheckSize comes first for the narrower limit and the report; what passes it also passes the
    // check in MakePng.
    return CheckSize(size, MostClipboardSide) && SetClipboard({{PngFormat, MakePng(chart, size)}});
}

std::optional<GlobalBlock> CopyJpegToHGlobal(RBaseEnt &chart, Extent size)
{
    return HandOver(size, MakeJpeg(chart, size, true));
}

std::optional<GlobalBlock> CopyPngToHGlobal(RBaseEnt &chart, Extent size)
{
    return HandOver(size, MakePng(chart, size));
}
