/*
 * Prints a chart as a document of one or more pages, each a metafile built for the paper and
 * played into its place. PrintGraph checks the host's wishes and reaches PrintPages, by way of
 * PrintOnDefault when the host gives no context. PrintPages opens the document, lets DrawDocument
 * fill it, closes it and sends the bytes to the queue or, through AddToFile, to a file. Chart and
 * context may end along the way, so the code holds on to the HDC, looks the printer up again and
 * asks whether the chart is alive.
 */
#include "output/Printing.h"

#include "chart/Diagnostics.h"
#include "chart/Rounding.h"
#include "chart/image/ImageKeeper.h"
#include "output/Pictures.h"
#include "output/SaveFile.h"
#include "platform/gdi/Pictures.h"
#include "platform/print/Documents.h"
#include "platform/print/Printers.h"
#include "platform/user/Dialog.h"

#include <algorithm>

namespace {

// The image build knows by this that it works for paper.
class TargetScope {
public:
    TargetScope(RBaseEnt &target, const PagePlace &place) : chart(target), before(target.TargetImageSize)
    {
        // Size and offset are in pixels of the page; the destructor puts back what was there, also
        // when the build fails.
        chart.TargetImageSize = {place.Size.Width, place.Size.Height, place.Offset.x, place.Offset.y};
    }
    ~TargetScope() { chart.TargetImageSize = before; }
    TargetScope(const TargetScope &) = delete;
    TargetScope &operator=(const TargetScope &) = delete;

private:
    RBaseEnt &chart;
    const TargetImage before;
};

// A pie shows one subset at a time.
int SubsetsPerPage(const RBaseEnt &chart)
{
    return chart.ObjectType == QCPIECHART ? 1 : chart.WorkingStyle.SubsetsPerPage;
}

// Goes through the subsets that scroll, and back to those that were shown.
class PageTurner {
public:
    explicit PageTurner(RBaseEnt &target) : call(target), chart(target), first(target.SubsetPage) {}
    ~PageTurner()
    {
        // A document of one page never turned, so the scroll bar is left alone.
        if (call.Alive() && chart.SubsetPage != first)
            Show(first, true);
    }
    PageTurner(const PageTurner &) = delete;
    PageTurner &operator=(const PageTurner &) = delete;

    // Stops at the last subset: with 10 subsets and 4 to a page, the pages start at 1, 5, 9 and
    // 10. CountFurtherPages counts the same steps.
    void Advance() { Show(std::min(chart.SubsetPage + SubsetsPerPage(chart), chart.SubsetPageCount), false); }

private:
    // While printing, the scroll bar moves without being redrawn; only the return to the first
    // page redraws it.
    void Show(int page, bool redraw)
    {
        chart.SubsetPage = page;
        if (chart.HasWindow())
            SetScrollPos(chart.Handle(), chart.HorizontalBarMode ? SB_HORZ : SB_VERT, page, redraw);
    }

    const ChartCall call;
    RBaseEnt &chart;
    const int first;
};

// A context of the host may end whenever the host is called.
PrinterTarget *FindPrinter(HDC handle)
{
    // Null for a handle that is no longer known as well as for a context that is not a printer's.
    DeviceContext *const dc = DeviceContext::Find(handle);
    return dc ? PrinterOf(*dc) : nullptr;
}

void PaintPage(RBaseEnt &chart, DeviceContext &printer, const PagePlace &place, HMETAFILE picture)
{
    const RECT area = {place.Offset.x, place.Offset.y, place.Offset.x + place.Size.Width,
                       place.Offset.y + place.Size.Height};
    // Clip and background are given in pixels of the page, so they come before MapImage. Origin,
    // mapping mode and clip are reset at the end, as the next page on this context starts from
    // pixels again.
    printer.SetClipRect(area);
    chart.PaintBackground(printer, area);
    chart.MapImage(printer, place.Size);
    const POINT origin = printer.SetViewportOrg(place.Offset.x, place.Offset.y);
    printer.PlayMetaFile(picture);
    printer.SetViewportOrg(origin.x, origin.y);
    printer.SetMapMode(MM_TEXT);
    printer.RemoveClip();
}

// False when the chart has no image, or when chart or printer no longer exist.
bool PrintPage(RBaseEnt &chart, HDC printer, const PagePlace &place)
{
    const ChartCall call(chart);
    HMETAFILE picture;
    {
        // The scope closes before painting, so only the build sees the size of the paper.
        const TargetScope target(chart, place);
        picture = BuildExportPicture(chart, place.Size);
    }
    // Looked up after the build, not before, because a pointer from before might no longer be
    // valid.
    PrinterTarget *const target = FindPrinter(printer);
    const bool isReady = call.Alive() && picture && target;
    if (isReady) {
        PaintPage(chart, *DeviceContext::Find(printer), place, picture);
        target->EndPage();
    }
    // Reached on both paths, so a picture that could not be painted is freed too.
    DeleteMetaFile(picture);
    return isReady;
}

PrintResult DrawDocument(RBaseEnt &chart, HDC printer, const PagePlace &place, const PrintJob &job)
{
    const ImageKeeper keeper(chart);
    PageTurner pages(chart);
    // Without a callback nobody can cancel. Pages are told from 1.
    const auto goesOn = [&job](int page) { return !job.GoesOn || job.GoesOn(page); };
    for (int page = 0; page <= job.FurtherPages; ++page) {
        if (page > 0)
            pages.Advance();
        if (!goesOn(page + 1))
            return PrintResult::Cancelled;
        // Comes after the callback, which may have ended the chart.
        if (!keeper.Alive() || !PrintPage(chart, printer, place))
            return PrintResult::Failed;
    }
    // Asks about the last page a second time, so that a cancel while it was drawn still counts.
    return goesOn(job.FurtherPages + 1) ? PrintResult::Printed : PrintResult::Cancelled;
}

// A file holds what was printed on its context, and is whole after each document. One that was not saved does
// not come with the next.
PrintResult AddToFile(RBaseEnt &chart, HDC printer, const std::vector<unsigned char> &document)
{
    // A copy, since the printer may be gone once SaveFile has run.
    const std::string name = FindPrinter(printer)->Printer.Port;
    std::vector<unsigned char> file = JoinDocuments(FindPrinter(printer)->File, document);
    if (file.empty())
        return PrintResult::Failed;
    // The joined file replaces the kept one only after it was saved; otherwise the next document
    // would bring the unsaved one along.
    if (!SaveFile(chart, name, file))
        return PrintResult::NotSaved;
    // When the context has ended, there is nothing left to keep the bytes for, but the file is
    // written and counts as printed.
    if (PrinterTarget *const target = FindPrinter(printer))
        target->File = std::move(file);
    return PrintResult::Printed;
}

bool PrintOnDefault(RBaseEnt &chart, const PrintJob &job, int orientation)
{
    const ChartCall call(chart);
    const PrinterList printers = InstalledPrinters();
    const PrinterName printer = printers.Names[printers.Default];
    if (printer.IsFile()) // there is no default printer, and nobody to name a file
        return false;
    const auto abilities = AskPrinter(printer);
    // The chart may have ended while the printer was asked.
    if (!abilities || !call.Alive())
        return false;
    PageSetup setup = abilities->Usual;
    setup.IsLandscape = IsLandscape(orientation, setup.IsLandscape);
    // Deletes the context on the way out, after PrintPages has returned its result.
    const std::unique_ptr<DeviceContext, void (*)(DeviceContext *)> page(CreatePrinterContext(printer, setup),
                                                                         DeleteContext);
    return PrintPages(chart, *page, job) == PrintResult::Printed;
}

} // namespace

PagePlace PlaceOnPage(const DeviceMetrics &page, std::optional<Extent> size)
{
    constexpr float margin = 0.02f;
    constexpr int unitsPerInch = 2540;
    // Without a size the picture fills the page but for 2 % on each side: a page of 5000 by 7000
    // pixels leaves 4800 by 6720 at 100, 140.
    if (!size) {
        const int left = Scaled(page.Width, margin), top = Scaled(page.Height, margin);
        return {{page.Width - 2 * left, page.Height - 2 * top}, {left, top}};
    }
    // From 0.01 mm to pixels, for each direction by its own resolution: 10160 at 600 per inch are
    // 2400 pixels. On a page 5000 wide they start at 1300. A picture larger than the page gets a
    // negative offset and overhangs evenly.
    const Extent pixels = {TruncToInt(double(size->Width) * page.PixelsPerInchX / unitsPerInch),
                           TruncToInt(double(size->Height) * page.PixelsPerInchY / unitsPerInch)};
    return {pixels, {(page.Width - pixels.Width) / 2, (page.Height - pixels.Height) / 2}};
}

int CountFurtherPages(const RBaseEnt &chart)
{
    const int perPage = SubsetsPerPage(chart);
    // Hosts may have set any page.
    const int left = std::max(chart.SubsetPageCount, 0) - std::max(chart.SubsetPage, 1);
    // Rounds up, so a last page that is partly filled counts: 10 subsets from the first, 4 to a
    // page, leave 9 and give 3 further pages. A chart that does not scroll has none, and the test
    // of perPage also guards the division.
    return chart.VertScrollActive && perPage > 0 && left > 0 ? (left + perPage - 1) / perPage : 0;
}

PrintResult PrintPages(RBaseEnt &chart, DeviceContext &dc, const PrintJob &job)
{
    const ChartCall call(chart);
    // Outlives the reference: after drawing, the context is found again by this handle.
    const HDC handle = dc.Handle();
    // A context holds one document at a time.
    if (!PrinterOf(dc) || PrinterOf(dc)->HasDocument())
        return PrintResult::Failed;
    // Read once, so that the document is begun and sent with the same character set even if the
    // chart's changes in between.
    const int charSet = chart.ChartCharset;
    PrinterOf(dc)->BeginDocument(job.Title, charSet);
    const PrintResult result = DrawDocument(chart, handle, PlaceOnPage(dc.Metrics(), job.Size), job);
    PrinterTarget *const printer = FindPrinter(handle);
    if (!printer)
        return PrintResult::Failed;
    // Also ends a cancelled or failed document, whose bytes are then dropped, so that none stays
    // open on the context.
    const std::vector<unsigned char> document = printer->EndDocument();
    if (result != PrintResult::Printed)
        return result;
    if (document.empty() || !call.Alive())
        return PrintResult::Failed;
    if (printer->Printer.IsFile())
        return AddToFile(chart, handle, document);
    return SendToQueue(*printer, job.Title, charSet, document) ? PrintResult::Printed : PrintResult::Failed;
}

bool ChoosePrinterFile(HWND owner, PrinterName &printer)
{
    // Asks only when a printer that writes files has no name for one yet. A real printer or a name
    // already set passes unchanged; when no file is chosen, the port stays empty and the answer is
    // false.
    if (!printer.IsFile() || (!printer.Port.empty() && printer.Port != FilePort))
        return true;
    printer.Port = ChooseFileToWrite(owner, "PDF (*.pdf)", "pdf", "");
    return !printer.Port.empty();
}

bool PrintGraph(RBaseEnt &chart, HDC hostPrinter, Extent size, int orientation)
{
    const ChartCall call(chart);
    // Only 0 by 0 means the full page, and job.Size then stays unset for PlaceOnPage. A single 0
    // is refused by CheckPageSize.
    const bool isFullPage = size.Width == 0 && size.Height == 0;
    if (!isFullPage && !CheckPageSize(size))
        return false;
    PrintJob job = {.Title = NameOfChart(chart)};
    if (!isFullPage)
        job.Size = size;
    // The orientation matters only here; a context from the host is used as it is set up.
    if (!hostPrinter)
        return PrintOnDefault(chart, job, orientation);
    DeviceContext *const printer = DeviceContext::Find(hostPrinter);
    return printer && PrintPages(chart, *printer, job) == PrintResult::Printed;
}

bool IsLandscape(int orientation, bool usual)
{
    constexpr int ofPrinter = 0, portrait = 2;
    // 0 keeps what the printer usually does and 2 is upright; every other number, such as 1, means
    // landscape.
    return orientation == ofPrinter ? usual : orientation != portrait;
}
