#include "platform/print/Printers.h"

#include "platform/kernel/Turn.h"
#include "qccodes.h"

#include <langinfo.h>
#include <locale.h>

#include <cmath>
#include <new>

namespace {

constexpr char FileDevice[] = "PDF";
constexpr int PixelsPerInch = 600;

// In millimetres, upright.
struct PaperSize {
    int Width = 210, Height = 297;
};

// As usual in the user's country.
PaperSize CommonPaper()
{
    PaperSize paper;
    if (const locale_t user = newlocale(LC_PAPER_MASK, "", locale_t())) {
        // The C library gives these numbers in the place of a pointer.
        const auto length = [user](nl_item item) { return int(intptr_t(nl_langinfo_l(item, user))); };
        paper = {length(_NL_PAPER_WIDTH), length(_NL_PAPER_HEIGHT)};
        freelocale(user);
    }
    return paper;
}

DeviceMetrics PageOf(PaperSize paper, Orientation orientation)
{
    if (orientation == Orientation::Landscape)
        std::swap(paper.Width, paper.Height);
    const auto pixels = [](int millimetres) { return int(std::lround(millimetres * PixelsPerInch / 25.4)); };
    return {pixels(paper.Width), pixels(paper.Height), PixelsPerInch, PixelsPerInch};
}

} // namespace

bool PrinterName::IsFile() const
{
    return Device == FileDevice;
}

PrinterTarget::PrinterTarget(PrinterName printer, Orientation orientation)
    : PageTarget(PageOf(CommonPaper(), orientation)), Printer(std::move(printer))
{
}

PrinterTarget *PrinterOf(DeviceContext &dc)
{
    return dynamic_cast<PrinterTarget *>(&dc.Target());
}

HDC CreateDCA(const char *driver, const char *device, const char *output, const DEVMODEA *mode)
try {
    const Turn turn;
    const auto text = [](const char *given) { return std::string(given ? given : ""); };
    const PrinterName printer = {text(device), text(driver), text(output)};
    if (!printer.IsFile() || printer.Port.empty())
        return 0;
    Orientation orientation = Orientation::OfPrinter;
    if (mode && mode->dmFields & DM_ORIENTATION)
        orientation =
            mode->dmOrientation == DMORIENT_LANDSCAPE ? Orientation::Landscape : Orientation::Portrait;
    return (new DeviceContext(std::make_unique<PrinterTarget>(printer, orientation)))->Handle();
} catch (const std::bad_alloc &) {
    return 0;
}
