#include "output/Metafiles.h"

#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "chart/image/BuildFrame.h"
#include "chart/image/ImageKeeper.h"
#include "output/Pictures.h"
#include "output/SaveFile.h"
#include "platform/gdi/Pictures.h"
#include "platform/user/Clipboard.h"

#include <algorithm>

namespace {

using Bytes = std::vector<unsigned char>;

bool HasDots(const RBaseEnt &chart)
{
    return chart.ResolutionOverride.x > 0 && chart.ResolutionOverride.y > 0;
}

// A metafile has no pixels: its units are the dots that the host wants, else hundredths of a millimetre. They
// are 16-bit numbers, with room for what lies beside the image.
Extent UnitsOf(const RBaseEnt &chart, Extent size)
{
    constexpr float unitsPerInch = 2540, shrink = 0.9f;
    constexpr int mostUnits = 14000, mostDots = 27000;
    const POINT perInch = chart.ResolutionOverride;
    const bool hasDots = HasDots(chart);
    if (hasDots)
        size = {TruncToInt(float(size.Width) / unitsPerInch * float(perInch.x)),
                TruncToInt(float(size.Height) / unitsPerInch * float(perInch.y))};
    while (std::max(size.Width, size.Height) > (hasDots ? mostDots : mostUnits))
        size = {Scaled(size.Width, shrink), Scaled(size.Height, shrink)};
    return size;
}

bool IsLight(COLORREF color)
{
    constexpr int leastBrightness = 160;
    return (Red(color) * 299 + Green(color) * 587 + Blue(color) * 114) / 1000 >= leastBrightness;
}

// A metafile has no gradients and bitmaps. What shows them through is white there, and its light texts and
// lines are black.
ColorSet WithoutBackdrops(ColorSet colors)
{
    constexpr COLORREF white = 0xFFFFFF, black = 0;
    const auto replace = [](COLORREF &fore, COLORREF &back) {
        if (back != Transparent)
            return;
        back = white;
        if (IsLight(fore))
            fore = black;
    };
    replace(colors.DeskForeColor, colors.DeskBackColor);
    replace(colors.GraphForeColor, colors.GraphBackColor);
    replace(colors.TableAreaForeColor, colors.TableAreaBackColor);
    return colors;
}

// What a chart has only while its metafile is built.
class MetafileSettings {
public:
    MetafileSettings(RBaseEnt &target, Extent units)
        : chart(target), colors(target.WorkingColors), targetSize(target.TargetImageSize)
    {
        if (chart.BitmapGradientStyles)
            chart.WorkingColors = WithoutBackdrops(colors);
        if (chart.FixedFontSize)
            chart.FixedFontReferenceWidth = chart.ImageSize.Width;
        // Fixed fonts keep their part of the picture that the chart has. On the host's dots, and without a
        // picture, they are as large as on a page.
        if (HasDots(chart) || (chart.FixedFontSize && !chart.ImageMetafile))
            chart.TargetImageSize = {units.Width, units.Height};
    }
    ~MetafileSettings()
    {
        chart.WorkingColors = colors;
        chart.FixedFontReferenceWidth = 0;
        chart.TargetImageSize = targetSize;
    }
    MetafileSettings(const MetafileSettings &) = delete;
    MetafileSettings &operator=(const MetafileSettings &) = delete;

private:
    RBaseEnt &chart;
    const ColorSet colors;
    const TargetImage targetSize;
};

// Empty on failure.
Bytes MakeMetafile(RBaseEnt &chart, Extent size)
{
    const ImageKeeper keeper(chart);
    if (chart.BuildInProgress || !ReinitializeIfMarked(chart))
        return {};
    const Extent units = UnitsOf(chart, size);
    const MetafileSettings settings(chart, units);
    const HMETAFILE picture = BuildExportPicture(chart, units);
    const Bytes file = PlaceableMetaFile(picture, size.Width, size.Height);
    DeleteMetaFile(picture);
    return file;
}

// Five numbers and the whole state of the chart.
Bytes NativeChartData(RBaseEnt &chart, Extent size)
{
    constexpr int signature = 0xDEDE, version = 1;
    Archive archive;
    for (const int number : {signature, version, chart.ObjectType, size.Width, size.Height}) {
        auto word = uint16_t(number);
        archive.Exchange(word);
    }
    chart.SerializeState(archive, StatePart::Full);
    return archive.Bytes();
}

} // namespace

bool CheckPictureSize(Extent size)
{
    if (size.Width != 0)
        return CheckPageSize(size);
    Report(Diagnostic::IllegalExportSize);
    return false;
}

bool CopyMetaToFile(RBaseEnt &chart, Extent size, const std::string &fileName)
{
    const ChartCall call(chart);
    if (!CheckPictureSize(size))
        return false;
    if (fileName.empty()) {
        Report(Diagnostic::NullFileName);
        return false;
    }
    return SaveFile(chart, fileName, MakeMetafile(chart, size));
}

bool CopyMetaToClipboard(RBaseEnt &chart, Extent size)
{
    return CheckPictureSize(size) && SetClipboard({{MetafileFormat, MakeMetafile(chart, size)}});
}

bool CopyOleToClipboard(RBaseEnt &chart, Extent size)
{
    const ChartCall call(chart);
    if (!CheckPictureSize(size))
        return false;
    Bytes picture = MakeMetafile(chart, size);
    if (picture.empty() || !call.Alive())
        return false;
    Bytes owner(40);
    std::ranges::copy(std::string_view("Test"), owner.begin());
    return SetClipboard({{MetafileFormat, std::move(picture)},
                         {"Native", NativeChartData(chart, size)},
                         {"OwnerLink", std::move(owner)}});
}
