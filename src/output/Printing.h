// Charts on paper: their image is built anew for each page, at its size and resolution.
#pragma once

#include "chart/RBaseEnt.h"

struct PrinterName;

// Where a picture stands on a page, in pixels of the printer.
struct PagePlace {
    Extent Size;
    POINT Offset = {};
};
// In the middle of the page. The size is in 0.01 mm; none takes the whole page but for narrow margins.
PagePlace PlaceOnPage(const DeviceMetrics &page, std::optional<Extent> size);

// How many pages follow while subsets scroll and the one that is shown is printed first.
int CountFurtherPages(const RBaseEnt &chart);

struct PrintJob {
    std::string Title;
    std::optional<Extent> Size = {}; // 0.01 mm
    int FurtherPages = 0;
    // Asked before each page, counted from 1, and once more after the last one; false cancels the job.
    std::function<bool(int page)> GoesOn = nullptr;
};
enum class PrintResult {
    Printed,
    Cancelled,
    NotSaved, // the user knows why
    Failed,
};
// Nothing is printed unless the whole document is ready. The chart has its image and its page back
// afterwards.
PrintResult PrintPages(RBaseEnt &chart, DeviceContext &printer, const PrintJob &job);

// Has the user name the file of a printer that writes one and has no name yet. False: he did not.
bool ChoosePrinterFile(HWND owner, PrinterName &printer);

// Prints one page without a dialog: on the host's printer, or on the default one in the given orientation.
// Width and height of 0 take the whole page.
bool PrintGraph(RBaseEnt &chart, HDC hostPrinter, Extent size, int orientation);
// Property values of an orientation: 0 that of the printer, 2 portrait, else landscape.
bool IsLandscape(int orientation, bool usual);
