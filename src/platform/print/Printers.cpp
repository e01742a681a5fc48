/*
 * Puts the system's print queues and a PDF file behind the same calls. Questions about queues are
 * passed on, while the file is answered here from a fixed list of papers. The PageSetup that
 * results sizes a PrinterTarget: lengths in hundredths of a millimetre become pixels, less the
 * margins. The target keeps printer and setup, and SendToQueue reads both back from it, so a
 * document goes out with the setup its pages were drawn for.
 */
#include "platform/print/Printers.h"

#include "platform/kernel/HostText.h"
#include "platform/kernel/Turn.h"
#include "platform/print/Queues.h"
#include "qccodes.h"

#include <QString>

#include <langinfo.h>
#include <locale.h>

#include <algorithm>
#include <cmath>
#include <new>
#include <utility>

namespace {

constexpr char FileDevice[] = "PDF";

Paper MakePaper(const char *name, int width, int height)
{
    Paper paper;
    paper.Name = paper.Keyword = name;
    paper.Width = width;
    paper.Height = height;
    return paper;
}

// In millimetres, upright, as usual in the user's country.
std::pair<int, int> CommonPaperSize()
{
    // A4 stays when the locale of the environment cannot be loaded.
    std::pair<int, int> size = {210, 297};
    if (const locale_t user = newlocale(LC_PAPER_MASK, "", locale_t())) {
        // The C library gives these numbers in the place of a pointer.
        const auto length = [user](nl_item item) { return int(intptr_t(nl_langinfo_l(item, user))); };
        size = {length(_NL_PAPER_WIDTH), length(_NL_PAPER_HEIGHT)};
        freelocale(user);
    }
    return size;
}

PrinterAbilities AskFile()
{
    const std::vector<Paper> papers = {MakePaper("A3", 29700, 42000),    MakePaper("A4", 21000, 29700),
                                       MakePaper("A5", 14800, 21000),    MakePaper("Letter", 21590, 27940),
                                       MakePaper("Legal", 21590, 35560), MakePaper("Tabloid", 27940, 43180)};
    // The locale counts in whole millimetres, so papers are rounded first: Letter, 21590 by 27940,
    // matches 216 by 279.
    const auto isCommon = [common = CommonPaperSize()](const Paper &paper) {
        return std::lround(paper.Width / 100.0) == common.first &&
               std::lround(paper.Height / 100.0) == common.second;
    };
    const auto usual = std::ranges::find_if(papers, isCommon);
    // An unlisted size falls back to the second entry, A4, so the order of the list matters.
    return {papers, {}, {usual == papers.end() ? papers[1] : *usual, {}}};
}

constexpr int PixelsPerInch = 600;

// From 0.01 mm to the nearest pixel: the 21000 of A4 are 4960.6 pixels and become 4961.
int ToPixels(int length)
{
    constexpr int unitsPerInch = 2540;
    return int(std::lround(double(length) * PixelsPerInch / unitsPerInch));
}

// A page may be turned to either side, so both margins are as wide as the wider one.
RECT MarginsOf(const PageSetup &setup)
{
    const RECT &upright = setup.Paper.Margins;
    // Upright margins of 300 at the sides, 500 at the top and 1000 at the bottom give a turned
    // page 236 pixels left and right and 71 above and below.
    const int across = ToPixels(std::max(upright.top, upright.bottom)),
              down = ToPixels(std::max(upright.left, upright.right));
    return setup.IsLandscape ? RECT{across, down, across, down}
                             : RECT{ToPixels(upright.left), ToPixels(upright.top), ToPixels(upright.right),
                                    ToPixels(upright.bottom)};
}

DeviceMetrics PrintableArea(const PageSetup &setup)
{
    const RECT margins = MarginsOf(setup);
    int width = ToPixels(setup.Paper.Width), height = ToPixels(setup.Paper.Height);
    // MarginsOf has already turned the margins, so the size must be turned before they are taken
    // off.
    if (setup.IsLandscape)
        std::swap(width, height);
    return {width - margins.left - margins.right, height - margins.top - margins.bottom, PixelsPerInch,
            PixelsPerInch};
}

} // namespace

bool PrinterName::IsFile() const
{
    return Device == FileDevice;
}

PrinterList InstalledPrinters()
{
    const Interlude others;
    PrinterList printers = FindQueues();
    // Behind all queues, so that their positions stay right. Without a default queue, Default is
    // the number of queues and thus now means this entry: with two queues, both are 2.
    printers.Names.push_back({FileDevice, FileDevice, FilePort});
    return printers;
}

std::optional<PrinterAbilities> AskPrinter(const PrinterName &printer)
{
    // The file needs no network, so no Interlude is opened for it.
    if (printer.IsFile())
        return AskFile();
    const Interlude others;
    return AskQueue(printer.Device);
}

// The base is initialised before the members, so both areas are worked out before setup is moved
// from.
PrinterTarget::PrinterTarget(PrinterName printer, PageSetup setup)
    : PageTarget(PrintableArea(setup), MarginsOf(setup)), Printer(std::move(printer)), Setup(std::move(setup))
{
}

DeviceContext *CreatePrinterContext(const PrinterName &printer, const PageSetup &setup)
{
    return new DeviceContext(std::make_unique<PrinterTarget>(printer, setup));
}

PrinterTarget *PrinterOf(DeviceContext &dc)
{
    return dynamic_cast<PrinterTarget *>(&dc.Target());
}

bool SendToQueue(const PrinterTarget &printer, const std::string &title, int charSet,
                 const std::vector<unsigned char> &document)
{
    // Copied before the Interlude: the host's code may end the context meanwhile, and nothing is
    // read from printer after this.
    const std::string text = DecodeText(title, charSet).toStdString(), queue = printer.Printer.Device;
    const PageSetup setup = printer.Setup;
    const Interlude others;
    return SendToQueue(queue, setup, text, document);
}

HDC CreateDCA(const char *driver, const char *device, const char *output, const DEVMODEA *mode)
try {
    const Turn turn;
    const auto text = [](const char *given) { return std::string(given ? given : ""); };
    const PrinterName printer = {text(device), text(driver), text(output)};
    const auto abilities = AskPrinter(printer);
    // A host must name the file, if only by FilePort; an empty port gives no context.
    if (!abilities || (printer.IsFile() && printer.Port.empty()))
        return 0;
    PageSetup setup = abilities->Usual;
    // Only the orientation is taken from mode, and only when its flag is set. Paper and source
    // stay the usual ones.
    if (mode && mode->dmFields & DM_ORIENTATION)
        setup.IsLandscape = mode->dmOrientation == DMORIENT_LANDSCAPE;
    return CreatePrinterContext(printer, setup)->Handle();
} catch (const std::bad_alloc &) {
    return 0;
}
