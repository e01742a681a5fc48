#include "output/Printing.h"

#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "chart/image/ImageKeeper.h"
#include "output/Pictures.h"
#include "output/SaveFile.h"
#include "platform/gdi/Pictures.h"
#include "platform/print/Printers.h"

namespace {

// The image build knows by this that it works for paper.
class TargetScope {
public:
    TargetScope(RBaseEnt &target, const PagePlace &place)
        : call(target), chart(target), before(target.TargetImageSize)
    {
        chart.TargetImageSize = {place.Size.Width, place.Size.Height, place.Offset.x, place.Offset.y};
    }
    ~TargetScope() { chart.TargetImageSize = before; }
    TargetScope(const TargetScope &) = delete;
    TargetScope &operator=(const TargetScope &) = delete;

private:
    const ChartCall call;
    RBaseEnt &chart;
    const TargetImage before;
};

bool CheckSize(Extent size)
{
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

bool PrintOn(RBaseEnt &chart, DeviceContext &dc, std::optional<Extent> size)
{
    PrinterTarget *const printer = PrinterOf(dc);
    if (!printer || printer->HasDocument())
        return false;
    printer->BeginDocument(chart.MainTitle.empty() ? chart.Subtitle : chart.MainTitle, chart.ChartCharset);
    const bool isDrawn = DrawPage(chart, dc, PlaceOnPage(dc.Metrics(), size));
    printer->EndPage();
    const std::vector<unsigned char> document = printer->EndDocument();
    return isDrawn && SaveFile(chart, printer->Printer.Port, document);
}

} // namespace

PagePlace PlaceOnPage(const DeviceMetrics &page, std::optional<Extent> size)
{
    constexpr float margin = 0.02f;
    constexpr int unitsPerInch = 2540;
    if (!size) {
        const int left = Scaled(page.Width, margin), top = Scaled(page.Height, margin);
        return {{page.Width - 2 * left, page.Height - 2 * top}, {left, top}};
    }
    const Extent pixels = {TruncToInt(double(size->Width) * page.PixelsPerInchX / unitsPerInch),
                           TruncToInt(double(size->Height) * page.PixelsPerInchY / unitsPerInch)};
    return {pixels, {(page.Width - pixels.Width) / 2, (page.Height - pixels.Height) / 2}};
}

bool DrawPage(RBaseEnt &chart, DeviceContext &printer, const PagePlace &place)
{
    const ImageKeeper keeper(chart);
    HMETAFILE picture;
    {
        const TargetScope target(chart, place);
        picture = BuildExportPicture(chart, place.Size);
    }
    if (!keeper.Alive() || !picture) {
        DeleteMetaFile(picture);
        return false;
    }
    const RECT area = {place.Offset.x, place.Offset.y, place.Offset.x + place.Size.Width,
                       place.Offset.y + place.Size.Height};
    printer.SetClipRect(area);
    chart.PaintBackground(printer, area);
    chart.MapImage(printer, place.Size);
    const POINT origin = printer.SetViewportOrg(place.Offset.x, place.Offset.y);
    printer.PlayMetaFile(picture);
    printer.SetViewportOrg(origin.x, origin.y);
    printer.SetMapMode(MM_TEXT);
    printer.RemoveClip();
    DeleteMetaFile(picture);
    return true;
}

bool PrintGraph(RBaseEnt &chart, HDC hostPrinter, Extent size, int orientation)
{
    const ChartCall call(chart);
    const bool isFullPage = size.Width == 0 && size.Height == 0;
    if (!isFullPage && !CheckSize(size))
        return false;
    DeviceContext *const host = DeviceContext::Find(hostPrinter);
    return host && PrintOn(chart, *host, isFullPage ? std::nullopt : std::optional(size));
}
